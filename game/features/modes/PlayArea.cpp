/*
 * Turns a player's choice of stage and level into a map to enter and a ticket to pay. The
 * constructor picks a row of settings by system, and everything else works from that row. Levels
 * are numbered through all stages, three to a stage, or five in all where there is no stage key.
 * The choice lives in SGPrefs and is checked at each read, so the getters may also write. Enter
 * runs from the unlock check through the price to the map.
 */
#include "game/features/modes/PlayArea.h"

#include "game/core/records/SGPrefs.h"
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

namespace {
constexpr int levelsInStage = 3, levelsWithoutStages = 5;
constexpr int noTicketText = 10059;

// PlayArea keeps a reference to its row, so the table has to live as long as the program.
constexpr AreaSettings areas[] = {
    {SystemEnum::DremwickArea, AppHelper::PlayMud_GuJi, 2000, "DremwickAreaStage", "DremwickAreaLevel",
     AnalyticsMgr::OnDremwickAreaEvent, "Ruins"},
    {SystemEnum::SkarnowArea, AppHelper::PlayMud_Miwang, 2100, "SkarnowAreaStage", "SkarnowAreaLevel",
     AnalyticsMgr::OnSkarnowAreaEvent, "Tower"},
    {SystemEnum::GodArea, AppHelper::PlayMud_ShenQi, 2200, "GodAreaStage", "GodAreaLevel", AnalyticsMgr::OnGodAreaEvent,
     "Monument"},
    {SystemEnum::AncientTree, AppHelper::AncientTree, 2000, nullptr, "AncientTreeLevel",
     AnalyticsMgr::OnAncientTreeEvent, "Tree"},
};

const AreaSettings& SettingsOf(SystemEnum system) {
    const auto found = std::ranges::find(areas, system, &AreaSettings::system);
    if (found == std::end(areas)) throw Error("this system is no area");
    return *found;
}

// Hands the value back, so that a getter can correct the stored choice and return it in one
// expression.
int Store(const char* key, int value) {
    SGPrefs::SetInt(key, value);
    return value;
}
}  // namespace

std::string MapDifficultyData::difficultyName() const { return GameItemHelper::GetMapDifficultyName(mapType); }
std::uint32_t MapDifficultyData::icon() const { return GameItemHelper::GetMapDifficultyIcon(mapType); }

// The level is added to the area's base: level 4 with base 2100 asks about function 2104.
bool MapDifficultyData::FuncOpen(std::uint32_t base) const {
    return !GameItemHelper::CheckFuncUnlock(base + std::uint32_t(mapType));
}

void MapDifficultyData::ShowMsg(std::uint32_t base) const {
    MessageTipSys::ShowMessage(GameItemHelper::GetFuncUnlockTip(base + std::uint32_t(mapType)));
}

PlayArea::PlayArea(SystemEnum system) : settings(SettingsOf(system)) {}

Rec<ResPlayData> PlayArea::GetPlayRow() const { return GetRecordById<ResPlayData>(settings.playRow); }
int PlayArea::CountLevels() const { return HasStages() ? levelsInStage : levelsWithoutStages; }
// Stage 3 starts at (3 - 1) * 3 + 1 = 7 and holds 7 to 9. Without stages selectStage gives 1, so
// the first level is 1.
int PlayArea::GetFirstLevel() const { return (selectStage() - 1) * levelsInStage + 1; }

int PlayArea::selectStage() const {
    if (!HasStages()) return 1;
    const int stage = SGPrefs::GetInt(settings.stageKey, 1);
    return stage >= 1 && stage <= Stages::count ? stage : Store(settings.stageKey, 1);
}

// A level outside the chosen stage, or one that Find does not know, is replaced by the stage's
// first: with stage 2 a stored 2 becomes 4. The first level is not looked up itself, so
// GetSelected can still come back empty.
int PlayArea::selectLevel() const {
    const int level = SGPrefs::GetInt(settings.levelKey, 1), first = GetFirstLevel();
    return level >= first && level < first + CountLevels() && Find(level) ? level : Store(settings.levelKey, first);
}

List<MapDifficultyData> PlayArea::GetLevels() const {
    List<MapDifficultyData> levels;
    for (int place = 0; place < CountLevels(); ++place) levels.Add({GetFirstLevel() + place});
    return levels;
}

// With stages a degree names its level, and the last that does counts; without, its place in the row does.
std::optional<RewardAndWords> PlayArea::Find(int level) const {
    const Rec<ResPlayData> row = GetPlayRow();
    // Places count from 1 and are walked from the end, which lets the last match win. A missing
    // row gives no places and so no result.
    for (int place = row ? row->degree.Count() : 0; place > 0; --place) {
        const ResDegreeData& degree = row->degree[std::size_t(place - 1)];
        if ((HasStages() ? int(degree.data.degree) : place) != level) continue;
        // A degree whose map is not in the table is passed over, and the search goes on to earlier
        // ones.
        if (RewardAndWords found(degree); found.mapData) return found;
    }
    return {};
}

std::uint32_t PlayArea::GetTicket() const {
    const Rec<ResPlayData> row = GetPlayRow();
    return row ? Stages::ItemOf(row->ticket.id, selectStage()) : 0;
}

// Not a silent test: a locked level also puts a message on the screen, so call it only in answer
// to the player.
bool PlayArea::MayPlay(int level) const {
    const MapDifficultyData cell{level};
    const bool locked = cell.FuncOpen(settings.unlockBase);
    if (locked) cell.ShowMsg(settings.unlockBase);
    return !locked;
}

std::optional<RewardAndWords> PlayArea::AskForSelected() const {
    return MayPlay(selectLevel()) ? GetSelected() : std::nullopt;
}

void PlayArea::ChooseLevel(int level) {
    if (MayPlay(level)) Store(settings.levelKey, level);
}

void PlayArea::TurnStage(int step) {
    const int stage = selectStage() + step;
    if (!HasStages() || stage < 1 || stage > Stages::count) return;
    // Only a step forward is measured against the stage reached on the main map; going back is
    // free. Steps past either end are dropped without a message.
    if (step > 0 && stage > Net().GetMainMapStage()) return MessageTipSys::ShowMessage(TextId::stageNotReached);
    Store(settings.stageKey, stage);
    // The stage has to be stored first, because GetFirstLevel reads it back. From stage 1 to 2
    // this stores level 4; in the other order it would store 1.
    Store(settings.levelKey, GetFirstLevel());
}

void PlayArea::Enter() {
    const std::optional<RewardAndWords> level = AskForSelected();
    if (!level) return;
    if (level->mapId == MapSceneSys::Instance()->mapid) return MessageTipSys::ShowMessage(TextId::alreadyHere);
    // The play row can be used without a test here, since a level was found in it above.
    const List<SGReward> price = {{GetTicket(), GetPlayRow()->ticket.count}};
    // Holds copies of the price, the level and the report function, so it needs neither this
    // object nor the choice as it stands later. The ticket is paid inside, so nothing is taken
    // unless LeaveMapFor runs it, and a failed payment stops the entry.
    const auto enter = [price, level = *level, report = settings.report] {
        if (!Net().Pay(price, noTicketText)) return;
        report(AccountMag::Instance()->Level(), level.mapData->name());
        EnterPlayMap(level.mapId, level.affixs);
    };
    LeaveMapFor(enter, price);
}
