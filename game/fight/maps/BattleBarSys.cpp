/*
 * Drives the fight step by step: SysUpdate runs the clock, asks whether the wave is over, and then
 * either leaves for the map named in the save or goes on with the next wave. Waves are announced
 * through E_Respawn, which this system also hears itself to reset its boss and legion state.
 * MapChanged resets the clock and the wave state for a new map and ends the hold that Changemap
 * took.
 */
#include "game/fight/maps/BattleBarSys.h"

#include "game/core/framework/DebugX.h"
#include "game/core/resources/UIManager.h"
#include "game/core/tables/Maps.h"
#include "game/fight/AboveFight.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/RoleManager.h"
#include "game/player/CNetSys.h"
#include "game/player/items/CDropTempCS.h"
#include "views/uibattlebar/UIBattleBar.h"

namespace {
constexpr int legionSeconds = 5;  // from the start of a wave until its fallen rise

}  // namespace

void BattleBarSys::SysAwake() {
    GameSys::SysAwake();
    GetNode().Add<BattleCourse>();
}

void BattleBarSys::SysInit() {
    NotifyNet::Event::Register(Pb::CNetMsgID::E_ChangeMap, this, [this] { MapChanged(); });
}

void BattleBarSys::SysEnter() {
    if (!CtrlUI && UIManager::Instance())
        CtrlUI = UIManager::Instance()->GetUI<UIBattleBarView>(UIBattleBarView::pagePath);
    Notify::Event::Register(GameMsgID::E_Respawn, this, [this] { Respawn(); });
    Notify::Event::Register(GameMsgID::E_LeaveMap, this, [this] { updateCallBack = nullptr; });
}

void BattleBarSys::SysLeave() {
    // The field is emptied before the page leaves, so whatever runs during UILeave already finds
    // no page here.
    if (const Ref<UIBattleBarView> view = std::exchange(CtrlUI, nullptr)) view->UILeave();
    Notify::Event::Degister(this);
}

void BattleBarSys::SysUpdate() {
    UpdateRule();
    if (const auto call = updateCallBack) call();  // a copy: it may replace itself
}

Ref<Node> BattleBarSys::BarCanva() const { return CtrlUI ? CtrlUI->BoodBarCanva : nullptr; }

void BattleBarSys::OpenOrClosePanel(bool shown) {
    if (CtrlUI) CtrlUI->GetNode().Show(shown);
}

// ---- The clock

void BattleBarSys::MapChanged() {
    leaving.End();
    isBattleOver = isBossCalled = legionRevive = false;
    legionInterval = legionSeconds;
    // Cleared first because SetCountdown ignores 0 or less: a map without a time limit would
    // otherwise keep the seconds of the one before.
    mapCountdown = 0;
    if (Maps().mapTab) SetCountdown(Maps().mapTab->map_time);
}

void BattleBarSys::SetCountdown(int seconds) {
    if (seconds <= 0) return;
    mapCountdown = seconds;
    lastTick = Clock::Game();
}

// Takes at most one second off per call, however long the frame was. It returns true only on the
// step from 1 to 0, and the first test then stops it, so a countdown runs out once.
bool BattleBarSys::RunClock() {
    if (mapCountdown < 1 || isBattleOver || Clock::Game() - lastTick < 1 - Clock::tolerance) return false;
    lastTick = Clock::Game();
    return --mapCountdown == 0;
}

int BattleBarSys::GetElapsed() const { return Maps().mapTab->map_time - mapCountdown; }

// ---- Waves

void BattleBarSys::UpdateRule() {
    if (!MapSceneSys::Instance() || !Maps().HasEnterMap() || isBattlePause) return;
    if (RunClock()) return NotifyNet::Event::Fire(Pb::CNetMsgID::E_CountOver);
    // CheckMapOver stands first so that the legion's turn is played even when isBattleOver is
    // already set. That turn fires events whose listeners may pause the fight, hence the second
    // look at the pause; isBattleOver then stays set until the pause ends.
    const bool isOver = CheckMapOver() || isBattleOver;
    if (!isOver || isBattlePause) return;
    isBattleOver = false;
    const std::uint32_t savedMap = Net().GetCurMapId();
    if (savedMap != Maps().mapid) return Changemap(savedMap);
    BattleCourse::Instance()->FightOn();
    if (!MapKind::Current().wavesByNpc) NextWave();
}

bool BattleBarSys::CheckMapOver() {
    const bool isCleared = RoleManager::Instance()->GetRolesByCamp(CampType::E_RED).empty();
    switch (MapKind::Current().over) {
        case MapKind::Over::Cleared:
            return isCleared;
        case MapKind::Over::ClearedWhileSpawning:
            return isCleared && (!SceneLoader::Layout() || SceneLoader::Layout()->CanSpawn);
        case MapKind::Over::Legion:
            RunLegion();
            return false;
        case MapKind::Over::Never:
            return false;
    }
    return false;
}

void BattleBarSys::NextWave() {
    // Only waves before the boss is ready are counted. The question is asked again afterwards, so
    // if the new count changes the answer, the boss is called in this same step. Once he has been
    // called, the next cleared wave leads to an ordinary respawn.
    if (!BattleCourse::IsBossOk()) Net().SetMapWave(Maps().mapid);
    if (!BattleCourse::IsBossOk() || isBossCalled) return Notify::Event::Firedelay(GameMsgID::E_Respawn);
    isBossCalled = true;
    BattleCourse::Instance()->SearchBoss();
}

void BattleBarSys::Respawn() {
    isBossCalled = false;
    if (!MapKind::Current().legion) return;
    legionRevive = false;
    // In whole seconds of the map: a wave that starts at 12 gives 17, and as RunLegion asks for
    // less than the elapsed time, the fallen rise at 18.
    legionInterval = GetElapsed() + legionSeconds;
}

void BattleBarSys::RunLegion() {
    // The monsters are counted once a frame, and several steps may run in one.
    if (legionFrame == Clock::FrameCount()) return;
    legionFrame = Clock::FrameCount();
    const RoleManager& roles = *RoleManager::Instance();
    const bool anyAlive = roles.GetLeftNum(CampType::E_RED) > 0;
    const bool anyFallen = roles.GetLeftNumExceptFakeDead(CampType::E_RED) > 0;
    // While some still stand, the revival waits for legionInterval; when all are down but some can
    // rise, it comes at once. After it, or with nobody left to rise, an empty field brings the
    // next wave.
    if (!legionRevive && (anyAlive ? legionInterval < GetElapsed() : anyFallen)) {
        DebugX::Log("军团复活并刷新");
        legionRevive = true;
        Notify::Event::Fire(GameMsgID::E_LegionRevive);
    } else if (!anyAlive) {
        MapSpawn();
        DebugX::Log("军团刷新");
    }
}

void BattleBarSys::MapSpawn() {
    Net().SetMapWave(Maps().mapid);
    Notify::Event::Fire(GameMsgID::E_Respawn);
}

void BattleBarSys::Map20Spawn() {
    CNetSys& net = Net();
    net.SetMapWave(Maps().mapid);
    // The wave has just been counted, so with auto_boss at 10 the tenth still spawns and the
    // eleventh ends the map as won.
    if (net.GetCurMapWave() <= Maps().mapTab->auto_boss) return Notify::Event::Fire(GameMsgID::E_Respawn);
    net.SetExitMap(Maps().mapid, true);
    IsBattleWin = true;
}

// ---- The end

void BattleBarSys::SetBattleOver() {
    mapCountdown = 0;
    FightHold::EndThoseOfFight(FightHold::Rules);
    isBattleOver = true;
}

void BattleBarSys::Changemap(std::uint32_t mapId) {
    leaving.Take(FightHold::Rules);
    CDropTempCS& bag = CDropTempCS::Current();
    // Read before TakeAll hands the bag out, and sorted so that lines of the same item and quality
    // lie together on the result page.
    List<SGReward> loot = bag.GetGivenToday();
    std::ranges::sort(loot, {}, [](const SGReward& line) { return std::pair(line.id, line.quality); });
    bag.TakeAll(false);
    AboveFight::Get().ShowBattleResult(
        loot, IsBattleWin, Maps().WhileOnThisMap([mapId] { Maps().ChangeMap(mapId, EMapLoadType::E_Reload); }));
}
