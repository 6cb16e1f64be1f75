/*
 * Joins the title table with the player's own title records into one sorted list, and answers what
 * can be done with an entry. A family of levels gives one entry, a gift or an egg one per row.
 */
#include "game/features/hero/TitleData.h"

#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"

namespace {
using enum TitleEnum;

bool HasLevels(TitleEnum kind) { return kind != E_TitleGift && kind != E_TitleEgg; }

TitleData FromRecord(const Rec<SGTitleOneCS>& one) {
    // An id of 0 means there is no such level, and leaves tab or nextTab empty.
    const auto row = [](std::uint32_t id) { return id != 0 ? GetRecordById<ResTitleData>(id) : nullptr; };
    return {row(one->id), row(one->next_id), one};
}
}  // namespace

List<TitleData> TitleData::ListAll() {
    const CNetSys& net = Net();
    List<TitleData> titles;
    for (const auto& row : GetAllRecord<ResTitleData>()) {
        const bool family = HasLevels(row->titleEnum);
        // A family is entered through its first row alone, or it would be listed once per level.
        if (family && !row->data.is_first) continue;
        const auto one = family ? net.GetTitleOne(row->titleEnum) : net.GetTitleOne(row->id);
        const TitleData own = one ? FromRecord(one) : TitleData();
        if (own.tab || own.nextTab)
            titles.Add(own);
        else if (row->titleEnum != E_TitleGift)
            titles.Add(family ? TitleData{.nextTab = row} : TitleData{.tab = row});
    }
    SortByKey(titles, [](const TitleData& title) {
        const bool owned = title.one && title.tab;
        // False sorts before true: owned titles first, then unearned families, then unearned
        // single ones, by id within each group.
        return std::tuple(!owned, !owned && !title.IsFamily(), title.Row().id);
    });
    return titles;
}

bool TitleData::IsFamily() const { return HasLevels(Row().titleEnum); }

bool TitleData::IsSame(const TitleData& other) const {
    return IsFamily() ? Row().titleEnum == other.Row().titleEnum : Row().id == other.Row().id;
}

bool TitleData::isUnlock() const { return one && tab && one->unlock; }
bool TitleData::isWear() const { return one && one->is_wear; }
bool TitleData::isLvUp() const { return one && nextTab && one->exp >= nextTab->exp; }

float TitleData::LvProgress() const {
    if (!one || !nextTab) return 0;
    // The isLvUp test comes first and caps the bar: 30 of 120 gives 0.25, 150 of 120 gives 1.
    return isLvUp() ? 1 : float(one->exp) / float(nextTab->exp);
}

std::string TitleData::LvProgressStr() const {
    return nextTab ? Format("{0}/{1}", one ? one->exp : 0, nextTab->exp) : "";
}
