/*
 * Turns the text cells of one table row into numbers, rewards, dates, names and texts. Each cuts a
 * cell into items and wraps every item, cut again into parts, in an Item that the readers ask for
 * part 0, 1 and so on. A part that cannot be read comes back as zero and goes through Complain,
 * which clears the flag behind Good. Good therefore has to be asked after all cells of the row are
 * read, as a zero alone does not show a failure. The functions after the class have no row to mark
 * bad.
 */
#include "game/core/tables/Cells.h"

#include <cmath>
#include <limits>

#include "engine/base/Log.h"
#include "game/core/types/SGAttrData.h"

// Nothing sets good back to true, so one bad cell spoils the row whatever parses after it. Reading
// goes on all the same, and further bad cells of the row are logged too.
void Cells::Complain(std::string_view field, std::string_view text) {
    good = false;
    Log::Error("table {0}, row {1}: {2} holds \"{3}\", so the row is left out", table, row, field, text);
}

// The results are views, so the characters behind text must outlive them. " 5; ;7;" gives "5" and
// "7".
std::vector<std::string_view> Cells::Items(std::string_view text, char separator) {
    std::vector<std::string_view> items;
    while (!text.empty()) {
        std::size_t end = std::min(text.find(separator), text.size());
        if (std::string_view item = Trim(text.substr(0, end)); !item.empty()) items.push_back(item);
        // Behind the last item end equals text.size(), and end + 1 would exceed what remove_prefix
        // may be given.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return items;
}

Cells::Item::Item(Cells& cells, std::string_view field, std::string_view text, char separator)
    : cells(cells), field(field), text(text), parts(Split(text, separator)) {}

// The fallback counts only for a part that is absent. With a fallback of 5 for part 1, "1001"
// gives 5, but "1001;x" is a complaint and gives 0.
template <class T>
T Cells::Item::Read(int part, std::optional<T> otherwise) const {
    if (part >= Count() && otherwise) return *otherwise;
    if (part < Count()) {
        if constexpr (std::is_floating_point_v<T>) {
            auto number = ParseNumber(parts[std::size_t(part)]);
            if (number && std::isfinite(*number)) return T(*number);
        } else {
            auto number = ParseInt(parts[std::size_t(part)]);
            // The range is checked before the cast, which would turn -1 into 4294967295 for an
            // unsigned T.
            if (number && *number >= std::numeric_limits<T>::min() && *number <= std::numeric_limits<T>::max())
                return T(*number);
        }
    }
    // The first bad part sets isNamed, so an item with several bad parts is logged once, with its
    // whole text.
    if (!std::exchange(isNamed, true)) cells.Complain(field, text);
    return T();
}
std::uint32_t Cells::Item::Id(int part, std::optional<std::uint32_t> otherwise) const { return Read(part, otherwise); }
std::int32_t Cells::Item::Whole(int part, std::optional<std::int32_t> otherwise) const { return Read(part, otherwise); }
float Cells::Item::Number(int part, std::optional<float> otherwise) const { return Read(part, otherwise); }

List<std::uint32_t> Cells::Ids(std::string_view field, std::string_view text, char separator) {
    List<std::uint32_t> ids;
    Each(field, text, separator, '\0', [&](const Item& item) {
        // Each skips "0" only when there is a part separator, so zeros are dropped here. An
        // unreadable id is 0 as well and is left out after its complaint.
        if (std::uint32_t id = item.Id(0)) ids.push_back(id);
    });
    return ids;
}

SGReward Cells::Reward(std::string_view field, std::string_view text) {
    // All items are parsed and may complain, though only the first is returned.
    List<SGReward> rewards = Rewards(field, text);
    return rewards.empty() ? SGReward() : rewards[0];
}

List<SGReward> Cells::Rewards(std::string_view field, std::string_view text) {
    List<SGReward> rewards;
    // Only the quality may be missing and is then 0; "1001" without a count is a complaint.
    Each(field, text, '#', ';',
         [&](const Item& item) { rewards.emplace_back(item.Id(0), item.Whole(1), item.Id(2, 0)); });
    return rewards;
}

List<SGDropItem> Cells::Drops(std::string_view field, std::string_view text) {
    List<SGDropItem> drops;
    Each(field, text, '#', ';', [&](const Item& item) {
        // The cell has the rate last: "1001;3;0.5" gives maxNum 3 and rate 0.5.
        SGDropItem drop{.id = item.Id(0), .rate = item.Number(2), .minNum = 0, .maxNum = item.Id(1)};
        if (drop.id) drops.push_back(drop);
    });
    return drops;
}

// "5" gives {5, 5} and "3;7" gives {3, 7}. A lone "0" gives `empty`, so a pair of zeros is written
// "0;0" where `empty` is something else.
std::pair<int, int> Cells::Pair(std::string_view field, std::string_view text, std::pair<int, int> empty) {
    if (IsNone(text)) return empty;
    Item item(*this, field, text, ';');
    int least = item.Whole(0);
    return {least, item.Whole(1, least)};
}

std::pair<float, float> Cells::Range(std::string_view field, std::string_view text) {
    if (IsNone(text)) return {};
    Item item(*this, field, text, ';');
    float least = item.Number(0);
    return {least, item.Number(1, least)};
}

// Unlike in Pair, both parts are required: "5" alone is a complaint.
Vec2 Cells::Point(std::string_view field, std::string_view text, Vec2 empty) {
    if (IsNone(text)) return empty;
    Item item(*this, field, text, ';');
    return {item.Number(0), item.Number(1)};
}

DateTime Cells::Date(std::string_view field, std::string_view text) {
    if (IsNone(text)) return {};
    char separator = '#';
    // The last candidate that occurs in the text wins, and '#' remains for a text with none of
    // them.
    for (char candidate : {'/', '\\', ',', '-', '_'})
        if (text.find(candidate) != text.npos) separator = candidate;
    Item item(*this, field, text, separator);
    std::optional<DateTime> date = DateTime::Of(item.Whole(0), item.Whole(1), item.Whole(2));
    // A part that did not parse has already complained, so this is for three proper numbers that
    // make no date. As good covers the whole row, nothing is logged here after an earlier bad
    // cell.
    if (!date && good) Complain(field, text);
    return date.value_or(DateTime());
}

SGAttrEnum Cells::Attribute(std::string_view field, std::string_view text) {
    // Built once, at the first call, from the shared attribute list. A cell has to hold the name
    // with its "E_" in front.
    static const std::vector<std::pair<std::string, std::int64_t>> members = {
        {"E_none", 0},
#define ATTRIBUTE(id, name, type) {"E_" #name, id},
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    };
    return SGAttrEnum(FindName(field, text, members, 0));
}

// The comparison is exact, upper and lower case included. An unknown name returns `empty` just as
// an empty cell does, but with a complaint.
std::int64_t Cells::FindName(std::string_view field, std::string_view text,
                             const std::vector<std::pair<std::string, std::int64_t>>& members, std::int64_t empty) {
    if (IsNone(text)) return empty;
    for (const auto& [name, value] : members)
        if (name == Trim(text)) return value;
    Complain(field, text);
    return empty;
}

LocalText TrimmedText(std::string_view cn, std::string_view ft, std::string_view en) {
    return {std::string(Trim(cn)), std::string(Trim(ft)), std::string(Trim(en))};
}

LocalText TextsOf(std::string_view cell) {
    std::vector<std::string_view> texts = Split(cell, '|');
    // With any other number of parts the cell is kept whole and untrimmed: "a|b" reads "a|b" in
    // all three languages.
    return texts.size() == 3 ? TrimmedText(texts[0], texts[1], texts[2])
                             : LocalText{std::string(cell), std::string(cell), std::string(cell)};
}

// Without a slash the bundle is empty and the whole path is the asset. path must not point into
// bundle, which is overwritten before the asset is cut out.
void SplitPath(std::string_view path, std::string& bundle, std::string& asset) {
    std::size_t slash = path.rfind('/');
    bundle = slash == path.npos ? std::string_view() : path.substr(0, slash);
    asset = path.substr(slash == path.npos ? 0 : slash + 1);
}

List<int> TagsOf(std::string_view words) {
    List<int> tags;
    // A 0 from ParseTag counts as no tag and is dropped without a complaint, so the row stays
    // good.
    for (std::string_view word : Cells::Items(words, ';'))
        if (int tag = SGAttrData::ParseTag(word)) tags.push_back(tag);
    return tags;
}
