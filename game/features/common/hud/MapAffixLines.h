#pragma once
// The affixes of a map in words: "△" and a line for each, without a break after the last. Unknown ones are left out.
#include <optional>
#include <string>

#include "game/core/types/SGReward.h"
#include "game/core/types/TextColor.h"

std::string GetMapAffixLines(const List<SGKeyValue>& affixes, std::optional<TextColor> valueColor = {});
std::string GetMapAffixLines(const List<Rec<SGKeyValue>>& affixes, std::optional<TextColor> valueColor = {});
