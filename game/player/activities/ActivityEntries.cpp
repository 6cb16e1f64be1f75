/*
 * Joins a stored gift or exchange with its table row into the object that a page shows. The
 * constructors copy marks, counts and rewards, so these age until UpdateData runs again for a gift
 * or an exchange is built anew. Conditions and ownership are not copied: reach_condition,
 * current_condition and desc ask Net() at each call. A missing row leaves a gift whose condition
 * is not met and an exchange without an award.
 */
#include "game/player/activities/ActivityEntries.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Maps.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/activities/YearMonster.h"
#include "twins/activities.h"
#include "twins/heroes.h"

using enum ActivityConditionEnum;

namespace {
constexpr int mapReachedText = 10196, roadLitText = 10943, diamondsSpentText = 10392;
// What the year monster's activity offers only once, beside titles, whose id is that of their item.
constexpr std::uint32_t firstPetItem = 430002, lastPetItem = 430010, firstPet = 800001;

// The field mapid has two meanings: an amount of diamonds for E_DayCostDiamond and a map's id for
// E_MapChapter. A map of chapter 3 and gate 5 puts "3-5" into the title; an unknown map puts in an
// empty text.
std::string TitleOf(const ResActivityGiftData& row) {
    if (row.condition == E_DayCostDiamond) return Format(row.name(), row.tab_data.mapid);
    if (row.condition != E_MapChapter) return row.name();
    const auto map = FindRow<ResMapData>("map", row.tab_data.mapid);
    const std::string gate = map ? Format("{0}-{1}", map->data.chapter, map->data.gate) : "";
    return Format(row.name(), GameItemHelper::GetStrWithColor(gate, TextColor::Quality_Orange));
}

bool OwnsPet(std::uint32_t petId) {
    return Net().CheckHasPet(petId) || RecordWith(Net().rolePlayerCS->pet->pet_pools, &SGPetOneCS::pet_id, petId);
}
}  // namespace

ActivityOneData::ActivityOneData(std::uint32_t version, Rec<SGActivityGiftItemCS> stored)
    : version(version),
      id(stored->id),
      giftOneCs(stored),
      awards(ItemBase::FromRewards(ToRewards(stored->items))),
      awards_ad(ItemBase::FromRewards(ToRewards(stored->items_ad))) {
    // Runs after the initialisers because it finds the row by id.
    UpdateData(stored);
}

void ActivityOneData::UpdateData(Rec<SGActivityGiftItemCS> stored) {
    took_normal = stored->has_take_normal == 1;
    took_ad = stored->has_take_ad == 1;
    takeDay = DateTime::FromBinary(stored->set_time);
    // Without a row the title keeps what it had before.
    gift_tab = FindRow<ResActivityGiftData>("gift", id);
    if (gift_tab) title = TitleOf(*gift_tab);
}

bool ActivityOneData::reach_condition() const {
    switch (gift_tab ? gift_tab->condition : E_NullType) {
        case E_DateTime:
            return PlatformTime::Now() >= takeDay;
        case E_MapChapter:
            // The player must be past the gift's map: for map 12, standing on 12 is not enough.
            return Net().GetMainMapId() > gift_tab->tab_data.mapid;
        case E_DayCostDiamond:
            return Net().GetGiftTotalCostNum(version) >= gift_tab->tab_data.mapid;
        default:
            return false;
    }
}

std::string ActivityOneData::current_condition() const {
    const ActivityConditionEnum condition = gift_tab ? gift_tab->condition : E_NullType;
    if (condition == E_DayCostDiamond)
        return Format(GameItemHelper::GetPageValue(diamondsSpentText), Net().GetGiftTotalCostNum(version));
    const auto map = GetRecordById<ResMapData>(Net().GetMainMapId());
    if (condition != E_MapChapter || !map) return {};
    if (map->next_id == 0) return GameItemHelper::GetPageValue(roadLitText);  // it stands behind the last lamp
    return Format(GameItemHelper::GetPageValue(mapReachedText), map->data.chapter, map->data.gate);
}

// The early returns leave the award empty, by which TakeActivitySwap recognises an exchange that
// cannot be made.
ActivitySwapOneData::ActivitySwapOneData(std::uint32_t version, int place, Rec<SGActivitySwapItemCS> stored) {
    if (!stored) return;
    m_data = GetRecordById<ResActivitySwapData>(stored->id);
    if (!m_data) LogOnce("No ID:{0} in ActivitySwap Tab", stored->id);
    if (!m_data || m_data->reward.empty() || m_data->reward[0].id == 0 || m_data->reward[0].count == 0) return;
    index = place;
    swap_version = version;
    id = stored->id;
    day_max = stored->day_limit;
    day_count = stored->day_count;
    for (const SGReward& line : m_data->material)
        if (line.id != 0 && line.count != 0) materials.Add(ItemBase(line.id, line.count));
    // Further rewards of the row are not used.
    award = ItemBase(m_data->reward[0]);
}

ActivitySwapDescType ActivitySwapOneData::desc() const {
    const std::uint32_t item = award.ItemID;
    const bool isTitle = award.Type() == ItemType::E_Title, isPet = item >= firstPetItem && item <= lastPetItem;
    if (swap_version != YearMonster::activity || !(isTitle || isPet)) return ActivitySwapDescType::Normal;
    // Pet items and pets are numbered in step, so item 430005 stands for pet 800004. A title or
    // pet counts as owned while its item is still unused, too.
    const bool owned = Net().GetItemNum(item) > 0 ||
                       (isTitle ? bool(Net().GetTitleOne(item)) : OwnsPet(firstPet + item - firstPetItem));
    return owned ? ActivitySwapDescType::HasOwn : ActivitySwapDescType::Normal;
}
