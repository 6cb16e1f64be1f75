/*
 * Puts map affixes into words, one line each; the two overloads differ only in how the list holds
 * its entries.
 */
#include "game/features/common/hud/MapAffixLines.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Maps.h"

namespace {
void AddLine(std::string& lines, const SGKeyValue& affix, std::optional<TextColor> valueColor) {
    const Rec<ResMapAffixData> row = AppHelper::GetMapAffixData(affix.id);
    // Left before the line break is written, so an unknown affix leaves no blank line.
    if (!row) return;
    lines += lines.empty() ? "△" : "\n△";
    // The color goes around the placeholder rather than the finished line, so it is meant for the
    // value alone.
    lines += row->InWords(affix.value, valueColor ? GameItemHelper::GetStrWithColor("{0}", *valueColor) : "{0}");
}
}  // namespace

std::string GetMapAffixLines(const List<SGKeyValue>& affixes, std::optional<TextColor> valueColor) {
    std::string lines;
    for (const SGKeyValue& affix : affixes) AddLine(lines, affix, valueColor);
    return lines;
}

std::string GetMapAffixLines(const List<Rec<SGKeyValue>>& affixes, std::optional<TextColor> valueColor) {
    std::string lines;
    for (const Rec<SGKeyValue>& affix : affixes) AddLine(lines, *affix, valueColor);
    return lines;
}
