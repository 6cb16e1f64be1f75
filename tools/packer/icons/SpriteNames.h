#pragma once
// Which sprites a bundle will have, told from its sources without drawing them.
#include <string>

#include "tools/packer/Packer.h"

// An empty text when the sprite "uis/theme/panel" will exist, otherwise what is wrong.
std::string CheckSprite(PackJob& job, std::string_view path);
