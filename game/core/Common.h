#pragma once
// Headers that most sources above the core include, compiled once. A source still includes what it uses. Only what
// seldom changes belongs here: a change compiles the whole game again.
#include <deque>
#include <filesystem>
#include <numeric>
#include <unordered_set>

#include "engine/base/Clock.h"
#include "engine/base/Common.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Rec.h"
#include "engine/base/Signal.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/heroes.h"
#include "twins/items.h"
#include "twins/maps.h"
#include "twins/pets.h"
#include "twins/settings.h"
