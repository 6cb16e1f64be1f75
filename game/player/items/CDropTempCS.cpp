/*
 * Holds loot that has not reached the player's bags, in two lists: Merge puts new drops into
 * `list`, and `waiting` keeps what found no room. TakeAll empties both into the real bags, the
 * best first, and puts the rest back as waiting. Each change of the lists ends in Save, which
 * writes them as JSON text to the preferences. Current reads that text once and then keeps the one
 * bag in Net().
 */
#include "game/player/items/CDropTempCS.h"

#include <nlohmann/json.hpp>

#include "game/core/records/SGPrefs.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Counts.h"
#include "game/core/types/Lists.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "game/player/platform/GameSettings.h"

namespace {
constexpr int waitingText = 803623;

List<SGReward> ReadRows(const nlohmann::json& bag, const char* name) {
    List<SGReward> rows;
    for (const auto& row : bag.value(name, nlohmann::json::array()))
        rows.Add({row.value("id", 0u), row.value("count", std::int64_t(0)), row.value("quality", 0u)});
    return rows;
}

// By hand, since every drop comes here.
void WriteRows(std::string& text, const char* name, const List<SGReward>& rows) {
    text.append("\"").append(name).append("\":[");
    for (const SGReward& row : rows) {
        if (&row != rows.data()) text += ',';
        text.append(R"({"id":)").append(std::to_string(row.id));
        text.append(R"(,"count":)").append(std::to_string(row.count));
        text.append(R"(,"quality":)").append(std::to_string(row.quality)).append("}");
    }
    text += ']';
}

// Rows with the same id and quality become one: 3 and 2 more make a row of 5. A count of 0 or less
// is dropped, so TakeAll can pass its remainder without a test.
void AddRow(List<SGReward>& rows, const SGReward& added) {
    if (added.count <= 0) return;
    const auto same = std::ranges::find_if(
        rows, [&](const SGReward& row) { return row.id == added.id && row.quality == added.quality; });
    if (same == rows.end())
        rows.Add(added);
    else
        AddUpTo(same->count, added.count);
}

// A good piece must not wait behind plain ones for ever.
void SortBestFirst(List<SGReward>& rows) {
    // The sort goes upwards, hence the minus signs: quality 5 at level 10 gives (-5, -10) and
    // comes before quality 4 at level 60.
    SortByKey(rows, [](const SGReward& row) {
        const ItemBase item(row);
        return std::pair(-int(item.ItemQuality()), -int(item.ItemLevel()));
    });
}

// How much of a row the bag takes in. What the player's settings take apart needs no place.
std::int64_t CountFitting(const SGReward& row) {
    // An item in no table and whatever is not equipment pass in full. A row with quality 0 is
    // judged by the quality in its table.
    const auto item = AppHelper::GetItemData(row.id);
    if (!item || item->type != ItemType::E_Equip ||
        GameSettings::AutoDecompose(row.quality ? row.quality : item->quality))
        return row.count;
    return std::clamp<std::int64_t>(Net().GetLastBagEquipCapacity(), 0, row.count);
}
}  // namespace

CDropTempCS& CDropTempCS::Current() {
    std::unique_ptr<CDropTempCS>& bag = Net().dropTemp;
    if (!bag) bag = std::make_unique<CDropTempCS>(Get());
    return *bag;
}

CDropTempCS CDropTempCS::Get() {
    const std::string text = SGPrefs::GetString(AppHelper::DropPref, "");
    CDropTempCS bag;
    if (text.empty()) return bag;
    try {
        const auto json = nlohmann::json::parse(text);
        bag.list = ReadRows(json, "list");
        bag.waiting = ReadRows(json, "waiting");
    } catch (const nlohmann::json::exception& fault) {
        Log::Warning("the temporary bag cannot be read and begins empty: {0}", fault.what());
        // The first list may have been read before the second one failed, so both are reset.
        bag = {};
    }
    return bag;
}

void CDropTempCS::Save() const {
    std::string text = "{";
    WriteRows(text, "list", list);
    // Left out when empty; ReadRows takes a missing list as an empty one.
    if (!waiting.empty()) WriteRows(text += ',', "waiting", waiting);
    SGPrefs::SetString(AppHelper::DropPref, text + "}");
}

void CDropTempCS::Merge(const List<SGReward>& rewards) {
    for (const SGReward& reward : rewards) AddRow(list, reward);
    Save();
}

void CDropTempCS::TakeAll(bool show) {
    if (list.empty() && waiting.empty()) return;
    Preferences::Hold();  // for the set of the records, so that a kill leaves the loot in exactly one bag
    // Both lists are emptied before the loop, since it fills `waiting` again with what does not
    // fit. Older waiting pieces join ahead of the new drops.
    List<SGReward> loot = std::exchange(waiting, {});
    Append(loot, std::exchange(list, {}));
    SortBestFirst(loot);
    List<ItemBase> granted;
    for (SGReward& row : loot) {
        // Asked anew for each row, because the rows before it have used up places. With 3 places,
        // rows of 2 and 4 pieces give 2 and 1, and 3 pieces wait.
        const std::int64_t fitting = CountFitting(row);
        AddRow(waiting, {row.id, row.count - fitting, row.quality});
        if (fitting > 0) Append(granted, Net().AddItemsReturn({{row.id, fitting, row.quality}}, false));
    }
    Save();
    if (show && !granted.empty()) AbovePlayer::Get().ShowItems(granted);
}

void CDropTempCS::Clean() {
    list.clear();
    Save();
}

List<SGReward> CDropTempCS::GetGivenToday() const {
    List<SGReward> given = list;
    // Works on a copy, so the bag keeps its rows. What remains are those for which CheckItemDayNum
    // answers false.
    std::erase_if(given, [](const SGReward& row) { return Net().CheckItemDayNum(row.id); });
    return given;
}

std::int64_t CDropTempCS::CountWaiting() const {
    std::int64_t pieces = 0;
    for (const SGReward& row : waiting) AddUpTo(pieces, row.count);
    return pieces;
}

bool CDropTempCS::HasRoomForWaiting() const {
    // One piece that fits is enough, as TakeAll can split a row.
    return std::ranges::any_of(waiting, [](const SGReward& row) { return CountFitting(row) > 0; });
}

std::string CDropTempCS::TellWaiting() const {
    return waiting.empty() ? "" : Format(GameItemHelper::GetPageValue(waitingText), CountWaiting());
}
