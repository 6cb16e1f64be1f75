/*
 * Picks the font for the chosen language and gives Text a lookup that turns numbers into page
 * texts; the first lookup also counts the characters of the whole page table and hands over the
 * most frequent ones.
 */
#include "game/core/widgets/PageTexts.h"

#include "engine/base/Strings.h"
#include "engine/ui/Text.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"

namespace {
constexpr std::size_t commonCount = 150;

// What occurs most in the texts of pages.
std::string FindCommonCharacters() {
    std::map<char32_t, int> counts;
    for (const Rec<ResPageValueData>& text : GetAllRecord<ResPageValueData>())
        for (const char32_t character : ToUtf32(text->content()))
            if (character > ' ') ++counts[character];
    std::vector<std::pair<int, char32_t>> ranked;
    // The count is negated so that an ascending sort puts the most frequent first: 5 and 3 become
    // -5 and -3. Equal counts go by code point.
    for (const auto& [character, count] : counts) ranked.emplace_back(-count, character);
    std::sort(ranked.begin(), ranked.end());
    std::string common;
    for (std::size_t i = 0; i < std::min(ranked.size(), commonCount); ++i) AppendUtf8(common, ranked[i].second);
    return common;
}
}  // namespace

void PageTexts::Use(Language language) {
    Text::SetPlainFont(language == Language::ComplexTaiWan ? FontRole::Traditional
                       : language == Language::English     ? FontRole::English
                                                           : FontRole::Simplified);
    // The table is read with the first text that needs it, not at the start.
    Text::SetLookup([counted = false](int id) mutable -> std::string {
        // The flag lives in the lambda, so the next call of Use starts with it unset.
        if (!std::exchange(counted, true)) Text::SetCommonCharacters(FindCommonCharacters());
        return GameItemHelper::GetPageValue(id);
    });
}
