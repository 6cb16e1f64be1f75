#pragma once
// Names what a player would curse on a page that is laid out: texts cut off, too small, hard to read or running into
// each other; buttons too small for a thumb or in each other's way; things off the screen; missing texts and pictures.
#include <string>
#include <vector>

class Node;

// Sizes in page units. Every finding names the path of its node.
constexpr float smallestText = 20, smallestTarget = 72, leastContrast = 3;

std::vector<std::string> AuditPage(Node& root);
