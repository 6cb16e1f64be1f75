#pragma once
// Which sprites a bundle will have, told from its sources without drawing them.
#include <set>
#include <string>

#include "tools/packer/Packer.h"

// An empty text when the sprite "uis/theme/panel" will exist, otherwise what is wrong.
std::string CheckSprite(PackJob& job, std::string_view path);

// The names of all sprites of "uis/theme", in lower case.
std::set<std::string> SpritesOf(PackJob& job, std::string_view bundle);
