/*
 * Leads the fight on a map from its first kill to its end. Notices about the boss and the clock
 * start its routines: Search clears the field, Arrive shows the boss, End plays out the result.
 * Every decision goes through BattleOver, which sets decided, and IsOpen then turns later notices
 * away until BeginMap or FightOn clears it. The member hold keeps roles or rules still across
 * several methods, so whoever stops a routine has to consider who releases it. Kills and entries
 * lost by a fall are remembered here, so that a win can give them back.
 */
#include "game/fight/maps/course/BattleCourse.h"

#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/names/SharedId.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/resources/PageSys.h"
#include "game/core/rules/CNav.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Counts.h"
#include "game/fight/AboveFight.h"
#include "game/fight/Directions.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/items/CDropTempCS.h"
#include "twins/maps.h"

namespace {
constexpr std::uint32_t arrivalSound = 11300134, wonSound = 11300202;
// Seconds of game time. The first two of an ending pass in slow motion.
constexpr double beforeSearch = 0.5, arrivalSeconds = 2, beforeBanner = 0.2, slowBanner = 0.8, afterBanner = 1;
// At half speed the 0.2 and 0.8 seconds of game time last 2 seconds for the player; the second
// after them runs at full speed.
constexpr double slowMotion = 0.5;
constexpr int timeOverText = 801749;
constexpr std::uint32_t arrivalEffect = 11201101;
constexpr float risingPace = 0.7f;  // of his clip: it fills the second in which he is born

BattleBarSys& Rules() { return *BattleBarSys::Instance(); }
bool IsWatched() { return CGameRoot::SystemIsOn(SystemEnum::Battle); }

bool IsHeard() { return CGameRoot::GetState() != SystemEnum::MainCity; }  // the town keeps its own music

// The layers of the endless stair are the maps that follow the one of its degree.
std::uint32_t EndlessLayer() {
    const Rec<ResPlayData> stair = GetRecordById<ResPlayData>(AppHelper::PlayMud_Wujin);
    // If the stair's own map were 5000, map 5012 would be layer 12. Without a row for the stair
    // the layer is 0.
    return stair && !stair->degree.empty() ? Maps().mapid - stair->degree[0].data.map_id : 0;
}

void ShowRising(RoleBase& boss) {
    AudioMgr::PlaySound(arrivalSound);
    PlayEffectAt(arrivalEffect, boss.m_position);
    // Sound and effect come in any case, but the clip is played only while he is still being born,
    // so that it cannot cut into a later action.
    if (boss.m_roleStateMgr->IsInState(EState::E_Born)) boss.m_roleAnim->PlayAnimation(RoleAnimation::born, risingPace);
}

void Cheer() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    // Only an idle hero cheers; one who is busy or dead keeps his animation.
    if (hero && hero->m_roleStateMgr->IsInState(EState::E_Idle)) hero->m_roleAnim->PlayAnimation(RoleAnimation::win, 1);
}

void BringBefore(Hero& hero, Vec3 bossPlace) {
    hero.m_mainAttack->Interrupt();
    hero.StopMotion();
    hero.m_roleMove->SetEnable(false);
    // Aims one unit inside the allowed distance. Were that 6, he would be sent to 5 from the boss;
    // a result at 9 means that he could not get near, and a point within 6 of the boss is sampled
    // instead.
    Vec3 place = CNav::GetReachPosition(hero.m_position, bossPlace, AppHelper::bossAppearDistance - 1);
    if (GroundDistance(place, bossPlace) > AppHelper::bossAppearDistance)  // no path leads there
        place = CNav::SampleNavPosition(bossPlace, AppHelper::bossAppearDistance);
    hero.SetPosition(place);
    hero.LookAtPoint(bossPlace);
    hero.m_roleMove->SetEnable(true);
    if (const Ref<CameraMotion> camera = CameraMotion::Instance())
        camera->RotateCamFollow(hero.GetNode().GetEuler().y, 0);
}
}  // namespace

void BattleCourse::Created() {
    TUSingleton::Created();
    using enum Pb::CNetMsgID;
    NotifyNet::Event::Register(E_BossAppear, this, [this] { OnBossAppear(); });
    NotifyNet::Event::Register(E_BossKill, this, [this] { OnBossKill(); });
    NotifyNet::Event::Register(E_CountOver, this, [this] { OnCountOver(); });
    NotifyNet::Event::Register(E_Time_NewDay, this, [this] { paidEntries = 0; });  // he has all of them again
    // When the old map is left, not when the new one is entered: its hero may be ready before that.
    Notify::Event::Register(GameMsgID::E_LeaveMap, this, [this] { BeginBattleTimer = {}; });
}

// A boss who was planted with the map stays the boss, but his arrival is cut short and the clock is the map's.
void BattleCourse::BeginMap() {
    // Has to be cleared before StopBattle, which leaves the hold in place while a fight counts as
    // decided; the roles would stay frozen on the new map.
    decided = hasPaidEntry = false;
    StopBattle();
    maxBoxNum = lostKills = 0;
    damage = {};
    revives = {MapKind::Current().revives};
    killsChanged.Raise();
}

void BattleCourse::FightOn() {
    // Works once for each decision; without one there is nothing to resume.
    if (!std::exchange(decided, false)) return;
    hold.End();
    if (const Ref<Hero> hero = RoleManager::Instance()->mainRole; hero && hero->mIsDead) hero->HeroRevive();
    // Decide has stopped the music, so it is started again.
    if (IsHeard()) Maps().PlaySceneMusic();
}

void BattleCourse::StopBattle() {
    bossMusic = false;
    // End may be stopped before it reaches its own slow.End().
    slow.End();
    for (Routine* routine : {&search, &arrival, &ending}) routine->Stop();
    // After a decision the roles stay held, even when the ending is cut short.
    if (!decided) hold.End();
    ShowBanner(Banner::None);
}

void BattleCourse::ShowBanner(Banner shown) {
    // Showing the same banner again neither moves the camera nor raises the event.
    if (banner == shown) return;
    banner = shown;
    if (const Ref<CameraMotion> camera = CameraMotion::Instance()) {
        // The view is locked only for an arriving boss who is known; all other banners, None
        // included, release it.
        if (shown == Banner::BossArrives && GetBoss())
            camera->LockBossView(*GetBoss());
        else
            camera->UnlockBossView();
    }
    bannerChanged.Raise();
}

// ---- Kills

int BattleCourse::GetKillsNeeded() const {
    return MapSceneSys::Instance() && Maps().mapTab ? Maps().mapTab->boss_kill_num : 0;
}

// Kills taken by a fall still count here: 30 saved ones become 0 saved and 30 lost, and the result
// stays 30.
int BattleCourse::GetKills() const { return Net().mapCS->road_kills + lostKills; }

void BattleCourse::CountKill() {
    ++allKills;
    Net().offlineRewards.SetOffKillNum();
    // A map that asks for no kills still adds to the total and to the offline count above.
    if (GetKillsNeeded() < 1 || !Maps().HasEnterMap()) return;
    AddToCount(Net().mapCS->road_kills, 1);  // saved with the next wave
    killsChanged.Raise();
    if (GetKills() >= GetKillsNeeded()) AboveFight::Get().ShowGuide(Maps().mapTab->data.challenge_guide_id);
}

BattleCourse::Challenge BattleCourse::ChallengeMainMap() {
    const Rec<ResMapData> next = GetRecordById<ResMapData>(Net().GetMainMapId());
    // A next_id of 0 marks the end of the road, and that is answered before the kills are looked
    // at.
    if (!next || next->next_id == 0) return Challenge::RoadEnds;
    if (GetKills() < GetKillsNeeded()) return Challenge::TooFewKills;
    // The save comes first, because the load reads the affixes of the save's current map.
    Net().SetPlayMapEnter(next->data.id);
    Maps().ChangeMap(next->data.id, true);
    return Challenge::Started;
}

// ---- The boss

bool BattleCourse::IsBossOk() {
    if (!MapSceneSys::Instance() || !Maps().mapTab) return false;
    const int bossWave = Maps().mapTab->auto_boss;
    // With auto_boss at 10 the boss is due from wave 10 on; 0 means that he never comes by
    // himself.
    return bossWave > 0 && Net().GetCurMapWave() >= bossWave;
}

// The cast holds because OnBossAppear, which sets boss, takes it from a Ref<Monster>.
Ref<Monster> BattleCourse::GetBoss() const { return boss ? static_cast<Monster*>(boss.Get()) : nullptr; }

void BattleCourse::SearchBoss() { search = Search(); }

// At its end the rules go on: they start the wave that plants the boss. The roles stand still until he has come.
Routine BattleCourse::Search() {
    hold.Take(FightHold::Roles);
    // A local hold, which ends with the routine whether it finishes or is stopped. The one on the
    // roles is a member and lasts until Arrive or StopBattle ends it.
    FightHold rules(FightHold::Owner::Fight);
    rules.Take(FightHold::Rules);
    co_await Seconds(beforeSearch);
    SkillEvtMgr::Instance().ReleaseRedCamp();
    RoleManager::Instance()->KillAllMonsterExceptBoss();
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    // The boss is not planted yet, so his place is taken from the layout.
    if (hero && SceneLoader::Layout()) BringBefore(*hero, SceneLoader::Layout()->BossSpawnPos);
    co_await NextFrame();
}

void BattleCourse::OnBossAppear() {
    const Ref<Monster> arrived = RoleManager::Instance()->GetBoss();
    if (!arrived || ending.IsRunning()) return;
    // Kept even when the map is not entered yet: a boss planted during the load is known, but has
    // no arrival.
    boss = arrived.Get();
    bossChanged.Raise();
    arrival.Stop();
    if (IsOpen()) arrival = Arrive();
}

Routine BattleCourse::Arrive() {
    if (IsWatched()) ShowRising(*GetBoss());
    ShowBanner(Banner::BossArrives);
    // Set before PlaySceneMusic, which asks the course whether to play the boss's music.
    bossMusic = true;
    AudioMgr::RewindBgAudio(SharedId::bossMusic);
    if (IsHeard()) Maps().PlaySceneMusic();
    co_await Seconds(arrivalSeconds);
    ShowBanner(Banner::None);
    // The boss's clock starts after his arrival, so the two seconds of show do not cost the player
    // time.
    Rules().SetCountdown(Maps().mapTab->boss_time);
    hold.End();
}

// ---- The end

// Once a change of map has been asked for, the save belongs to the next one.
bool BattleCourse::IsOpen() const { return !decided && MapSceneSys::Instance() && Maps().HasEnterMap(); }

void BattleCourse::OnBossKill() {
    // A second notice of the same kill stops here, before the win could be recorded twice.
    if (!IsOpen()) return;
    RecordWin();
    Decide(true);
}

void BattleCourse::OnCountOver() {
    // On maps that are won by lasting out, the end of the clock takes the same path as a kill.
    if (MapKind::Current().wonOnTime) return OnBossKill();
    if (!IsOpen()) return;
    // Before Decide, which clears hasPaidEntry: an entry already paid at a fall would otherwise be
    // charged again.
    ChargeEndlessTry();
    MessageTipSys::ShowMessage(timeOverText);
    Decide(false);
}

void BattleCourse::Decide(bool won) {
    // The order matters. StopBattle lets go of the hold and BattleOver takes it anew; the ending
    // starts last, since StopBattle would stop it too.
    StopBattle();
    BattleOver(won);
    if (IsHeard()) AudioMgr::StopBgAudio();  // the fanfare stands alone
    ending = End(won);
}

void BattleCourse::RecordWin() {
    const MapKind& kind = MapKind::Current();
    if (kind.goalOnWin != AchieveEnum{})
        Net().ReportProgress(kind.goalOnWin, 1, kind.goalOnWin == AchieveEnum::E_Chapter ? Maps().mapid : 0);
    if (const Ref<Hero> hero = RoleManager::Instance()->mainRole; hero && kind.loot == MapKind::Loot::Gathered)
        MapDrops::OnDropShow2(CDropTempCS::Current().list, hero->GetNode());
    if (!BeginBattleTimer.IsNil()) {
        // Taking the start time out keeps it from being used twice. If the clock was set back by 5
        // seconds, the result of -5 is recorded as 0.
        const double seconds = PlatformTime::Now() - std::exchange(BeginBattleTimer, {});
        Net().SetMapComplete(EndlessLayer(), kind.type, std::uint32_t(std::max(seconds, 0.0)));
    }
    if (kind.recordsKills) Net().offlineRewards.SetOffMap();
}

void BattleCourse::BattleOver(bool won) {
    decided = true;
    // Before the two resets below, because it reads both values.
    if (won) TakeBackFall();
    lostKills = 0;
    hasPaidEntry = false;
    if (won) AboveFight::Get().ShowGuide(Maps().mapTab->data.guide_id);
    Net().SetExitMap(Maps().mapid, won);
    Rules().SetWin(won);
    boss = nullptr;
    bossChanged.Raise();
    hold.Take(FightHold::Both);
    // Raised last, so that listeners find the result, the boss and the hold settled.
    fightDecided.Raise();
}

Routine BattleCourse::End(bool won) {
    slow.Take(slowMotion);
    co_await Seconds(beforeBanner);
    // When the battle screen is not on, the banner, its sound and its 0.8 seconds are left out.
    if (IsWatched()) {
        ShowBanner(won ? Banner::Won : Banner::Failed);
        AudioMgr::PlaySound(won ? wonSound : SharedId::gongSound);
        co_await Seconds(slowBanner);
        if (won) Cheer();
    }
    slow.End();
    co_await Seconds(afterBanner);
    ShowBanner(Banner::None);
    if (!won)
        Maps().ChangeMap(Net().GetCurMapId(), EMapLoadType::E_Reload);
    else if (MapKind::Current().showsDamage && damage.GetallHurt() > 0)
        AboveFight::Get().ShowDamageSums(Maps().WhileOnThisMap([this] { CloseAsWon(); }));
    else
        CloseAsWon();
}

void BattleCourse::CloseAsWon() {
    if (MapKind::Current().bossRises) SetBossAreaBattle();
    Rules().SetBattleOver();
    Rules().SetWin(true);
}

void BattleCourse::BtnExitPlayMap() {
    if (!MapSceneSys::Instance() || !Maps().HasEnterMap()) return;
    // Also stops a running ending, so CloseAsWon does not follow this exit.
    StopBattle();
    if (!decided) BattleOver(false);  // leaving during its ending does not undo a win
    Rules().SetBattleOver();
}

void BattleCourse::RecordGiveUp() {
    if (IsOpen()) ChargeEndlessTry();
    if (MapKind::Current().bossRises) SetBossAreaBattle();
}

void BattleCourse::ChargeEndlessTry() {
    const MapKind& kind = MapKind::Current();
    // The exchange stands last on purpose: the entry is marked as paid only on a timed map whose
    // layer has no record yet.
    if (!kind.timesClear || Net().GetEndMapOneCs(EndlessLayer(), kind.type) || std::exchange(hasPaidEntry, true))
        return;
    const int entries = Net().GetAdCounter(AdCounter::EndBattleLastAdNum);
    Net().ChangeAdCounter(AdCounter::EndBattleLastAdNum, -1);
    // Notes what was really taken: 3 entries going to 2 gives 1, while a counter that did not move
    // gives 0, and then nothing is given back.
    paidEntries = entries - Net().GetAdCounter(AdCounter::EndBattleLastAdNum);
}

void BattleCourse::ChargeFall() {
    if (!IsOpen() || MapKind::Current().givingUpRevives) return;
    if (MapKind::Current().type == MapTypeEnum::E_NormalMap) {  // a lamp's fight, which uses them up
        // The kills move from the save to lostKills and are saved at once, so closing the game
        // does not keep them.
        lostKills = std::exchange(Net().mapCS->road_kills, 0);
        Net().LocalSaveMapData();
    }
    ChargeEndlessTry();
}

void BattleCourse::TakeBackFall() {
    if (std::exchange(hasPaidEntry, false)) Net().ChangeAdCounter(AdCounter::EndBattleLastAdNum, paidEntries);
    if (lostKills == 0) return;
    // Added, not set: 30 lost kills and 4 made since then give 34.
    AddToCount(Net().mapCS->road_kills, std::exchange(lostKills, 0));  // beside those of his pet
    Net().LocalSaveMapData();
}

void BattleCourse::SetBeginBattleTimer() {
    // On other maps the timer stays nil, and RecordWin then records no time.
    if (MapKind::Current().timesClear) BeginBattleTimer = PlatformTime::Now();
}

// A fight that began before midnight was with the boss of the day before.
void BattleCourse::SetBossAreaBattle() {
    if (Maps().mapid != Net().GetBossAreaBossMap()) return;
    Net().SetBossAreaMaxBox(maxBoxNum);
    Net().SetBossAreaMaxDmg(damage.GetallHurt());
}
