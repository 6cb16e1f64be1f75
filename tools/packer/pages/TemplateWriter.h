#pragma once
// Writes a page's tree as the template that the game reads. Texts and pictures that the game fills in are given as
// examples in the page: sample="…", longest="…" for the longest text that has to fit, and samples="8" on an element
// that is copied as often as there is something to show. Only pictures and checks of pages show these, hidden or not.
#include <string>

#include "tools/packer/pages/PageTree.h"

enum class PageFilling { Game, Sample, Longest };

std::string WriteTemplate(const PageElement& root, PageFilling filling = PageFilling::Game);
