#pragma once
// The face of the hero and skin in use.
#include "game/features/common/Widgets.h"

void ShowHeroFace(const Ref<Image>& image);
