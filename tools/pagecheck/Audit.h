#pragma once
// Names what a player would curse on a page that is laid out: texts cut off, too small, hard to read or running into
// each other; buttons too small for a thumb or in each other's way; things off the screen; missing texts and pictures.
#include <string>
#include <vector>

#include "game/core/types/Language.h"

class Node;

// Sizes in page units. Every finding names the path of its node.
constexpr float smallestText = 20, smallestTarget = 72, leastContrast = 3;

std::vector<std::string> AuditPage(Node& root);
// A page in the running game: also the words of its texts and what code made clickable, but not what is faded out or
// lies behind a window of the page.
std::vector<std::string> AuditPlayedPage(Node& root, Language language);
