// The boxes of the loaded map, and the stones that change one before it is opened. A box's row ends in its quality.
#include "game/core/resources/AudioMgr.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Maps.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/items/ItemBase.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "twins/maps.h"

namespace {
// Rebuild searches this by the kind of stone, not by the stone that paid. A stone with no entry
// here changes the box without a sound.
constexpr struct {
    std::uint32_t stone, sound;
} stoneSounds[] = {
    {AppHelper::green_stone_1, StoneSound::green},    {AppHelper::touch_stone_1, StoneSound::touch},
    {AppHelper::blue_stone_1, StoneSound::blue},      {AppHelper::pink_stone_1, StoneSound::pink},
    {AppHelper::map_wash_stone_1, StoneSound::chaos}, {AppHelper::recast_stone_1, StoneSound::recast},
};

AffixLines Roll(const CNetSys& net, const ResMapBoxData& row, int count) {
    // The scene's map sets the level of the affixes, and GetSceneMapId falls back to the main map
    // when none is loaded. If that map has no row, level 1 is used.
    const auto map = FindRow<ResMapData>("map", net.GetSceneMapId());
    return AppHelper::GetMapAffixList(map ? map->level : 1, row.quality, count, true, false);
}

AffixLines RollAll(const CNetSys& net, const ResMapBoxData& row) {
    return Roll(net, row, GameItemHelper::GetAffixNumByQuality(int(row.quality)));
}

void Changed(CNetSys& net) {
    net.LocalSaveMapData();
    Announce(Pb::CNetMsgID::E_UpdateBox);
}

enum class Work {
    Wash,   // new affixes of that row
    Turn,   // the same, and the box becomes that row
    Raise,  // it becomes that row and gains one affix
};

// Pays and changes the box. `kind` is the stone by which the work is known, whatever grade pays for it.
void Rebuild(CNetSys& net, int uid, std::uint32_t rowId, SGReward cost, std::uint32_t kind, Work work) {
    const Rec<SGMapBoxOneCS> box = net.GetMapBox(uid);
    const auto row = GetRecordById<ResMapBoxData>(rowId);
    // Payment has to stay the last test: the conditions run from left to right, so a missing box,
    // an unknown row or a count below 1 ends the call before anything is charged. Past this line
    // nothing returns early.
    if (!box || !row || cost.count < 1 || !net.Pay({cost})) return;
    // With Wash the box keeps its own id, and the row serves just to roll the new affixes.
    if (work != Work::Wash) box->id = rowId;
    // Wash and Turn replace the whole list, while Raise keeps the affixes there are and appends
    // one rolled for the new row.
    if (work != Work::Raise)
        box->affix = RollAll(net, *row);
    else
        std::ranges::copy(Roll(net, *row, 1), std::back_inserter(box->affix));
    AnalyticsMgr::OnBoxRebuildEvent(kind);
    for (const auto& [stone, sound] : stoneSounds)
        if (stone == kind) AudioMgr::PlaySound(sound);
    Changed(net);
}
}  // namespace

Rec<SGMapBoxOneCS> CNetSys::GetMapBox(int uid) const { return RecordWith(mapCS->mapBox, &SGMapBoxOneCS::uid, uid); }

// An unknown box id returns an empty record and leaves the stored boxes alone. A uid that is
// already stored is reused: its row and affixes are overwritten, and nothing is charged.
Rec<SGMapBoxOneCS> CNetSys::SetMapBox(int uid, std::uint32_t boxId) {
    const auto row = KnownRow<ResMapBoxData>("box", boxId);
    if (!row) return {};
    const Rec<SGMapBoxOneCS> box = FindOrAdd(mapCS->mapBox, &SGMapBoxOneCS::uid, uid);
    box->id = boxId;
    box->affix = RollAll(*this, *row);
    Changed(*this);
    return box;
}

void CNetSys::BoxChaos(int uid, std::uint32_t boxId, const ItemBase& stone) {
    Rebuild(*this, uid, boxId, stone.ToReward(), AppHelper::map_wash_stone_1, Work::Wash);
}

void CNetSys::BoxTouch(int uid, const ResMapBoxData& box, const ItemBase& stone) {
    const auto quality = std::uint32_t(GameItemHelper::GetTouchEquipQuality(int(box.quality)));
    // Integer division clears the last digit and the new quality takes its place: id 1203 with a
    // new quality of 4 gives 1200 + 4 = 1204.
    Rebuild(*this, uid, box.tab.id / 10 * 10 + quality, stone.ToReward(), AppHelper::touch_stone_1, Work::Turn);
}

void CNetSys::BoxTouch(int uid, std::uint32_t boxId, const ItemBase& stone) {
    if (const auto row = KnownRow<ResMapBoxData>("box", boxId)) BoxTouch(uid, *row, stone);
}

void CNetSys::BoxQualityUp(std::uint32_t stoneId, std::int64_t count, int uid, std::uint32_t boxId) {
    // As the last digit is the quality, adding 1 names the same box one quality higher, 1203
    // becoming 1204. If there is no such row, Rebuild stops before it takes the stone.
    Rebuild(*this, uid, boxId + 1, {stoneId, count}, stoneId, Work::Raise);
}

void CNetSys::BoxRecast(int uid, std::uint32_t boxId) {
    // The last three digits are cleared and 1 is added, so 12034 goes back to 12001. The affixes
    // are rolled afresh for that row.
    const std::uint32_t stone = AppHelper::recast_stone_1, firstOfFamily = boxId / 1000 * 1000 + 1;
    Rebuild(*this, uid, firstOfFamily, {stone, 1}, stone, Work::Turn);
}

void CNetSys::ClearMapBox(int uid) {
    std::erase_if(mapCS->mapBox, [&](const Rec<SGMapBoxOneCS>& box) { return box->uid == uid; });
    LocalSaveMapData();
}

void CNetSys::ClearMapBoxAll() {
    // SetExitMap calls this whenever a map is left, so an empty list is not worth a save.
    if (mapCS->mapBox.empty()) return;
    mapCS->mapBox.clear();
    LocalSaveMapData();
}
