#include "tools/playtest/road/Wayfarer.h"

#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/names/Stages.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/features/modes/PlayArea.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/CNetSys.h"
#include "game/player/maps/MapEccectItem.h"
#include "tools/playtest/road/Income.h"
#include "tools/playtest/road/Openings.h"
#include "tools/playtest/road/Outfit.h"
#include "tools/playtest/road/Tutorial.h"

namespace {
constexpr double minute = 60, hour = 3600, wholeDay = 24 * hour;
constexpr double firstMinutes = 60, visitMinutes = 10;
constexpr double recordSeconds = 65;
constexpr std::uint32_t liv = 70002, livsSkin = 10011;
constexpr double visitHours[] = {8, 13, 21};
constexpr double glance = 1;                 // seconds until he answers a window
constexpr double longestFight = 8 * minute;  // then he leaves
constexpr int lampsAChapter = 10, placeLevels = 9;
constexpr SystemEnum places[] = {SystemEnum::DremwickArea, SystemEnum::SkarnowArea};

BattleCourse& Course() { return *BattleCourse::Instance(); }
Rec<ResMapData> NextLamp() { return GetRecordById<ResMapData>(Net().GetMainMapId()); }
bool IsAtTheEnd() { return NextLamp()->next_id == 0; }
bool IsResting() {
    return Session::IsPlaying() && Maps().MapType() == MapTypeEnum::E_OffMap && Net().GetCurMapId() == Maps().mapid;
}
double ShareOfLife(RoleBase& role) {
    const auto& data = *role.m_roleData;
    return double(data.HP) / double(std::max<std::int64_t>(data.maxHP(), 1));
}
// The newest chapter has none, or an older one still earns more.
bool LacksRecord() {
    const Rec<MapEccectItem> newest = OfflineRewards::CreateMapsList().back();
    return !newest->hasPass() || OfflineRewards::GetMostRewardData()->mapid != newest->mapid;
}
bool IsAsked() { return Session::IsPlaying() && CGameRoot::IsOverSysOn(); }
}  // namespace

int Wayfarer::CountLamps() {
    return int(NextLamp()->data.chapter - 1) * lampsAChapter + int(NextLamp()->data.gate) - 1;
}
double Wayfarer::Now() const { return Clock::DeviceTime(); }

std::string Wayfarer::GetSummary() const {
    return Format("day {0}, lamp {1}, longest wait {2:0.0} days", day, lamps, longestWait / wholeDay);
}

// ---- Days

void Wayfarer::Walk(int days) {
    if (habits.playsLiv) Net().UseSkin(liv, livsSkin);
    while (day < days && !IsAtTheEnd()) {
        ++day;
        LiveDay();
        TellDay();
    }
}

void Wayfarer::LiveDay() {
    if (day == 1) return Visit(firstMinutes);
    for (const double when : visitHours) {
        GoAway(when);
        Visit(visitMinutes);
    }
}

void Wayfarer::GoAway(double untilHour) {
    Income::StartHosting();
    play.Do("wait 1");
    play.Do(Format("away {0}", int(std::fmod(untilHour * hour - std::fmod(Now(), wholeDay) + wholeDay, wholeDay))));
    Settle();
    Income::TakeTimeAway();
    Income::EndHosting();
}

void Wayfarer::TellDay() {
    std::string news;
    for (const auto& [opening, name] : openingNames)
        if (IsOpen(opening) && opened.insert(name).second)
            news += Format("{0} {1}", news.empty() ? ", opened:" : ",", name);
    out << Format("day {0}: level {1}, lamp {2}, {3} lost, {4} coins, {5} diamonds, longest wait {6:0.0} days", day,
                  Net().GetLevel(), lamps, std::exchange(losses, 0), Net().GetCoin(), Net().GetDiamond(),
                  longestWait / wholeDay);
    if (day == 1) out << Format(", longest lull {0} s", int(longestLull));
    out << news << '\n';
}

void Wayfarer::Visit(double minutes, int untilLamp) {
    if (began < 0) began = lastLamp = lastNews = Now();
    const double end = Now() + minutes * minute;
    const auto hasTime = [&] { return Now() + (LacksRecord() ? recordSeconds : 0) < end; };
    Settle();
    for (bool lost = false; hasTime() && !IsAtTheEnd() && (untilLamp == 0 || lamps < untilLamp);) {
        LookAfterHero();
        if (std::exchange(lost, false) && (PlayPlace() || PlayMap())) continue;
        lost = !TryLamp();
    }
    LookAfterHero();
    if (LacksRecord()) SetRecord();
}

void Wayfarer::NoteNews(int betterPieces) {
    const int lit = CountLamps(), learned = Net().GetSkillBookList().Count();
    longestWait = std::max(longestWait, Now() - lastLamp);
    if (lastNews < began + hour) longestLull = std::max(longestLull, std::min(Now(), began + hour) - lastNews);
    if (lit > lamps) lastLamp = Now();
    if (lit > lamps || learned > skills || betterPieces > 0) lastNews = Now();
    lamps = lit;
    skills = learned;
}

// ---- Between fights

// The referee looks between the steps, so that what a piece was taken apart for is not spent before he has seen it.
void Wayfarer::LookAfterHero() {
    Income::SignIn();
    Income::ClaimGoals(play);
    Outfit::OpenPackages();
    NoteNews(Outfit::WearWhatIsBetter(habits.weapon));
    play.Do("wait 1");
    Outfit::TakeApartTheRest();
    play.Do("wait 1");
    Outfit::Spend();
    play.Do("wait 1");
    Settle();
    play.GetGame().tips.clear();
}

// Answers what is open until he stands on the lit road with nothing over the battle screen.
void Wayfarer::Settle() {
    Session& game = play.GetGame();
    for (double limit = Now() + longestFight;
         !IsResting() || IsAsked() || CGameRoot::GetState() != SystemEnum::Battle;) {
        if (Now() > limit + minute) throw PlayFailure(Format("he does not get back from map {0}", Maps().mapid));
        if (Now() > limit) Course().BtnExitPlayMap();
        if (const std::uint32_t step = Tutorial::GetShownStep()) {
            if (beforeGuideStep) beforeGuideStep(step);
            Tutorial::TakeStep(play);
            limit = Now() + longestFight;
        } else {
            game.RunSeconds(glance);
            Answer();
        }
        NoteNews();
    }
}

// Closing is his answer to everything: he takes no revive and has no word for those he meets.
void Wayfarer::Answer() {
    if (!Session::IsPlaying() || Tutorial::GetShownStep() != 0) return;
    if (IsAsked()) CGameRoot::CloseAllOverlapState();
    if (Session::IsPlaying() && CGameRoot::GetState() != SystemEnum::Battle)
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
}

// ---- Fights

// Of the map that he has just asked for.
void Wayfarer::FightItOut() {
    const std::uint32_t map = Net().GetCurMapId();
    const double start = Now();
    const std::int64_t kills = Course().allKills;
    double bossSeconds = 0, leastLife = 1, bossLife = 1;
    Object watcher;
    play.GetGame().onFrame.Add(&watcher, [&] {
        if (!Session::IsPlaying() || Maps().mapid != map) return;
        if (const Ref<Hero> hero = RoleManager::Instance()->mainRole)
            leastLife = std::min(leastLife, ShareOfLife(*hero));
        if (const Ref<Monster> boss = Course().GetBoss()) {
            bossSeconds += Session::frame;
            bossLife = ShareOfLife(*boss);
        }
    });
    Settle();
    if (!habits.tellsFights) return;
    out << Format("  map {0}: {1} s, {2} kills, boss {3} s to {4}%, hero down to {5}%; level {6}, weapon {7}+{8}\n",
                  map, int(Now() - start), Course().allKills - kills, int(bossSeconds), int(100 * bossLife),
                  int(100 * leastLife), Net().GetLevel(),
                  ItemBase(Net().GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))).PutLevel(),
                  Net().GetRoleSlotEnhanceLv(int(ItemSlot::E_Weapon)));
}

bool Wayfarer::TryLamp() {
    const int before = CountLamps();
    if (!play.GetGame().RunUntil([] { return Course().monsterKillNum >= Course().GetKillsNeeded(); }, longestFight))
        throw PlayFailure(Format("he cannot clear map {0} for the next lamp", Maps().mapid));
    Settle();
    if (CountLamps() == before && Course().ChallengeMainMap() == BattleCourse::Challenge::Started) FightItOut();
    losses += CountLamps() == before;
    return CountLamps() > before;
}

// The last thing before he leaves, when he is strongest.
void Wayfarer::SetRecord() {
    Net().offlineRewards.RecordOffMap(true);
    EnterPlayMap(OfflineRewards::CreateMapsList().back()->mapData->next_id);
    FightItOut();
}

// The hardest level that is open and for which he has a ticket.
bool Wayfarer::PlayPlace() {
    constexpr int levelsAStage = placeLevels / Stages::count;
    if (!IsOpen(Opening::Places)) return false;
    for (const SystemEnum place : places) {
        PlayArea area(place);
        int level = placeLevels;
        while (level > 0 && MapDifficultyData{level}.FuncOpen(area.settings.unlockBase)) --level;
        if (level == 0) continue;
        area.TurnStage((level - 1) / levelsAStage + 1 - area.selectStage());
        area.ChooseLevel(level);
        if (Net().GetItemNum(area.GetTicket()) < 1) continue;
        area.Enter();
        FightItOut();
        return true;
    }
    return false;
}

bool Wayfarer::PlayMap() {
    const List<ItemBase> items = BagLists::GetAllMaps(lamps);
    if (!IsOpen(Opening::Maps) || items.empty()) return false;
    ChapterMap map(MapNumbers::ChapterOfItem(items[0].ItemID), MapNumbers::QualityOfItem(items[0].ItemID));
    if (!map.Open() || !map.Enter()) return false;
    FightItOut();
    return true;
}
