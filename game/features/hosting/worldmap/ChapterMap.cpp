/*
 * Carries out what a player does with a chapter's map, against the records that Net() keeps. Open
 * pays with a map item and rolls affixes; Use checks through MayUse, takes the stones and then
 * applies their effect; Enter hands the affixes to the new run and clears them from the record.
 * Records are found by a row id made of chapter and quality, so a change of quality means working
 * on another record from then on.
 */
#include "game/features/hosting/worldmap/ChapterMap.h"

#include "game/core/framework/DebugX.h"
#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/names/Stages.h"
#include "game/features/common/names/TextId.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "twins/maps.h"

using namespace MapNumbers;

namespace {
constexpr int noMapText = 100023, tooFewToWashText = 10181;
constexpr int noFogHereText = 100143, thickestFogText = 100142;

constexpr std::uint32_t avoidedAffixes[] = {100004, 100005, 100006, 100007, 200004, 200005, 200006, 200007,
                                            200025, 200026, 200027, 200028, 800003, 800004, 800005, 800006};

// Answers false so that a condition can show its message and fail in one expression.
bool Refuse(int text) {
    MessageTipSys::ShowMessage(text);
    return false;
}
}  // namespace

ChapterMap ChapterMap::Find(int chapter) {
    const Rec<SGMapOneCS> opened = Net().GetMapDataByID(BaseRowOf(chapter));
    // The record's wave is its quality. It is checked before use, and a record with a bad one is
    // logged and passed over for the white map.
    if (opened && IsQuality(opened->wave)) return {chapter, opened->wave};
    if (opened) DebugX::LogError("the opened map {0} has the quality {1}", opened->id, opened->wave);
    return {chapter, white};
}

Rec<ResMapData> ChapterMap::GetRow() const { return GetRecordById<ResMapData>(GetRowId()); }

// A record with an invalid quality counts as none, so IsOpened, MayUse and MayEnter all treat such
// a map as not opened.
Rec<SGMapOneCS> ChapterMap::GetRecord() const {
    const Rec<SGMapOneCS> record = Net().GetAlienMapOne(GetRowId());
    return record && IsQuality(record->wave) ? record : nullptr;
}

bool ChapterMap::IsOpened() const {
    const Rec<SGMapOneCS> record = GetRecord();
    return record && !record->affix.empty();
}

int ChapterMap::GetFog() const { return IsOpened() ? Net().GetFogImpact(GetRowId()) : noFog; }

std::uint32_t ChapterMap::GetAvoidedAffix() const {
    // The order of the map's own affixes decides which is first, not the order of the table above.
    for (const Rec<SGKeyValue>& affix : Net().GetAlienMapAffixs(GetRowId()))
        if (std::ranges::count(avoidedAffixes, affix->id) > 0) return affix->id;
    return 0;
}

// The order matters to the page: it gives each stone its cell, and the first one is selected when
// the former choice no longer applies. An orange map offers Wash alone in chapter 12, but Wash and
// Blood from chapter 13.
List<MapStone> ChapterMap::GetStones() const {
    if (quality < pink) return {MapStone::Touch, MapStone::Wash};
    if (quality == orange && chapter >= firstFoggyChapter) return {MapStone::Wash, MapStone::Blood};
    return {MapStone::Wash};
}

ItemBase ChapterMap::GetPrice(MapStone stone) const {
    const int stage = GetItem().EquipStage();
    if (stone == MapStone::Touch)
        return {Stages::ItemOf(AppHelper::touch_stone_1, stage), GameItemHelper::GetTouchStoneNumBuQuality(quality)};
    if (stone == MapStone::Wash)
        return {Stages::ItemOf(AppHelper::map_wash_stone_1, stage), GameItemHelper::GetWashStoneNumBuQuality(quality)};
    return {AppHelper::blood_stone, 1};
}

// With 5 stones and a price of 2 the answer is 3; with 1 stone it is -1, which MayUse refuses.
int ChapterMap::CountSpare(MapStone stone) const {
    const ItemBase price = GetPrice(stone);
    return Net().GetItemNum(price.ItemID) - int(price.ItemNum());
}

bool ChapterMap::Open() {
    if (!GetRow() || IsOpened()) return false;
    // Payment is the last check, so no item is taken for a chapter without a row or a map that is
    // opened already.
    if (!Net().Pay({{ItemOf(chapter, quality), 1}})) return Refuse(noMapText);
    OpenPaid();
    return true;
}

// Makes no check and takes no payment: the caller must know that the chapter has a row, which Roll
// dereferences.
void ChapterMap::OpenPaid() { PutOnTop(false); }

bool ChapterMap::MayUse(MapStone stone) const {
    if (!GetRecord()) return false;
    // Asked before GetStones, which would also leave Blood out but without telling the player
    // about the chapter.
    if (stone == MapStone::Blood && chapter < firstFoggyChapter) return Refuse(noFogHereText);
    if (!GetStones().Contains(stone)) return false;
    if (CountSpare(stone) < 0) {
        MessageTipSys::ShowMessage(stone == MapStone::Wash ? tooFewToWashText : SharedText::tooFew,
                                   GetPrice(stone).ItemID, 0);
        return false;
    }
    // Fog matters to Blood alone: at fog 2 another use passes, at 3 it is refused.
    return stone != MapStone::Blood || GetFog() < thickestFog || Refuse(thickestFogText);
}

bool ChapterMap::Use(MapStone stone) {
    if (!MayUse(stone)) return false;
    // The price depends on the quality, which Touch changes below, so it is worked out first.
    const ItemBase price = GetPrice(stone);
    Net().ReduceItemOne(price.ItemID, price.ItemNum());
    switch (stone) {
        case MapStone::Wash:
            Roll(false);
            break;
        case MapStone::Blood:
            Net().AddFogImpact(GetRowId());
            break;
        case MapStone::Touch:
            // The old record must be cleared before quality changes, because GetRowId() names the
            // new row from then on. PutOnTop then rolls for the new quality.
            Net().CleanMapAffixs(GetRowId());
            quality = GameItemHelper::GetTouchItemQuality(quality);
            PutOnTop(true);
            break;
    }
    return true;
}

bool ChapterMap::MayEnter() const {
    return GetRecord() && (GetRowId() != MapSceneSys::Instance()->mapid || Refuse(TextId::alreadyHere));
}

bool ChapterMap::Enter() const {
    const Rec<SGMapOneCS> record = GetRecord();
    if (!record) return false;
    AnalyticsMgr::OnHardMapEvent(AccountMag::Instance()->Level(), Format("{0}-{1}", GetRow()->name(), quality));
    List<SGKeyValue> affixes;
    // The affixes are copied by value before CleanMapAffixs clears them, since EnterPlayMap still
    // needs them.
    for (const Rec<SGKeyValue>& affix : record->affix) affixes.Add(*affix);
    Net().CleanMapAffixs(GetRowId());
    EnterPlayMap(GetRowId(), affixes);
    return true;
}

// One that is opened already keeps what the player has put into it, and waits below the new one until that is entered.
void ChapterMap::PutOnTop(bool levelUp) const {
    if (IsOpened()) Net().mapCS->alien_map.Add(Rec<SGMapOneCS>::Make(SGMapOneCS{.id = GetRowId()}));
    Roll(levelUp);  // which also saves it
}

void ChapterMap::Roll(bool levelUp) const {
    // Quality sets the number of affixes, so it has to be final before this call.
    const int count = GameItemHelper::GetAffixNumByQuality(quality);
    Net().SetMapAffixs(GetRowId(), GetRowId(),
                       AppHelper::GetMapAffixList(GetRow()->level, std::uint32_t(quality), count, false, levelUp),
                       quality);
}
