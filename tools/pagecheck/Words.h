#pragma once
// What can be wrong with the words of a text, whatever its place and size.
#include <optional>
#include <string>
#include <string_view>

#include "game/core/types/Language.h"

std::string WithoutTags(std::string_view text);  // as it is read
// A number in place of a text, a gap that was not filled, a value that is none, Chinese on an English page.
std::optional<std::string> FindFaultInWords(std::string_view text, Language language);
