/*
 * Plays whole days with the other helpers of the road. Walk cuts a day into stays, and each stay
 * becomes a Visit, which alternates between looking after the hero and trying the next lamp, or a
 * GoOut, which plays the outings first and gives the rest to a Visit. Every fight runs inside
 * Settle, which lets the game go on and answers its windows until he is back on the lit road.
 * NoteNews keeps the times of the last lamp and the last news, and TellDay prints the day's
 * counters and sets them back to zero.
 */
#include "tools/playtest/road/Wayfarer.h"

#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "game/player/maps/MapEccectItem.h"
#include "tools/playtest/road/Income.h"
#include "tools/playtest/road/Market.h"
#include "tools/playtest/road/Openings.h"
#include "tools/playtest/road/Outfit.h"
#include "tools/playtest/road/Outings.h"
#include "tools/playtest/road/Tutorial.h"

namespace {
constexpr double minute = 60, hour = 3600, wholeDay = 24 * hour;
constexpr double firstMinutes = 60, visitMinutes = 10;
constexpr double recordSeconds = 65;
constexpr std::uint32_t liv = 70002;
constexpr double morning = 8, noon = 13, evening = 21;
constexpr double glance = 1;                 // seconds until he answers a window
constexpr double longestFight = 9 * minute;  // then he leaves; the last boss has seven and a half
constexpr int lampsAChapter = 10;
constexpr double nearlyFelled = 0.15;  // of a boss's life: he tries again at once

BattleCourse& Course() { return *BattleCourse::Instance(); }
Rec<ResMapData> NextLamp() { return GetRecordById<ResMapData>(Net().GetMainMapId()); }
bool IsAtTheEnd() { return NextLamp()->next_id == 0; }
// Both maps must agree: while a change is under way the loaded map and the one on his account can
// differ.
bool IsResting() {
    return Session::IsPlaying() && Maps().MapType() == MapTypeEnum::E_OffMap && Net().GetCurMapId() == Maps().mapid;
}
// The floor of 1 keeps the division valid for a role whose full life is still 0.
double ShareOfLife(RoleBase& role) {
    const auto& data = *role.m_roleData;
    return double(data.HP) / double(std::max<std::int64_t>(data.maxHP(), 1));
}
// The newest chapter has none, or an older one still earns more.
bool LacksRecord() {
    const Rec<MapEccectItem> newest = OfflineRewards::CreateMapsList().back();
    return !newest->hasPass() || OfflineRewards::GetMostRewardData()->mapid != newest->mapid;
}
std::string DescribeHero() {
    constexpr int weapon = int(ItemSlot::E_Weapon);
    const auto skill = std::uint32_t(Net().GetCurrentRoleSlotSkillIDByHole(weapon, SkillRules::mainHole));
    return Format("level {0}, weapon {1}+{2}, skill {3}+{4}", Net().GetLevel(),
                  ItemBase(Net().GetCurrentRoleSlotData(weapon)).PutLevel(), Net().GetRoleSlotEnhanceLv(weapon), skill,
                  Net().GetRoleUnLockedSkillLv(skill));
}
// The keeper of the Monument takes silence for a yes.
bool IsKeeperSpeaking() { return Maps().MapType() == MapTypeEnum::E_Map20 && CGameRoot::SystemIsOn(SystemEnum::Story); }
bool IsAsked() { return Session::IsPlaying() && CGameRoot::IsOverSysOn(); }
}  // namespace

// Counts from the lamp that comes next: chapter 3, gate 4 gives 2 * 10 + 4 - 1 = 23 lit.
int Wayfarer::CountLamps() {
    return int(NextLamp()->data.chapter - 1) * lampsAChapter + int(NextLamp()->data.gate) - 1;
}
double Wayfarer::Now() const { return Clock::DeviceTime(); }

std::string Wayfarer::GetSummary() const {
    return Format("day {0}, lamp {1}, longest wait {2:0.0} days", day, lamps, longestWait / wholeDay);
}

// ---- Days

void Wayfarer::Walk(int days) {
    // The day is kept between calls, so days is a total: Walk(30) after Walk(10) adds twenty.
    while (day < days && !IsAtTheEnd()) {
        ++day;
        LiveDay();
        TellDay();
    }
}

void Wayfarer::LiveDay() {
    if (day == 1) return Stay(firstMinutes, false);
    for (const double when : {morning, noon, evening}) {
        GoAway(when);
        Stay(visitMinutes, when == noon);
    }
}

// What he takes on arrival counts against the visit as well. After 180 seconds too many, a visit
// of ten minutes allows 420; if it lasts 500, 80 are carried on. A debt larger than the visit
// makes the allowance negative, and the remainder passes to the next one.
void Wayfarer::Stay(double minutes, bool goesOut) {
    const double start = Now(), allowed = minutes * minute - overstayed;
    if (day > 1) TakeWhatWaits();
    const double minutesLeft = (start + allowed - Now()) / minute;
    goesOut ? GoOut(minutesLeft) : Visit(minutesLeft);
    played += Now() - start;
    overstayed = std::max(0.0, Now() - start - allowed);
}

// What is left of the visit goes to the road.
void Wayfarer::GoOut(double minutes) {
    const double end = Now() + minutes * minute;
    Settle();
    // He dresses before the outings, so that he fights them with what the time away has brought.
    LookAfterHero();
    if (Outings::EnterBossGrounds()) FightItOut();
    Outings::RepeatBossGrounds();
    Settle();
    PlayPlace();
    // The stair ends with the time, with a refused entry or with the first layer that he does not
    // win.
    while (Now() < end && Outings::EnterStair() && FightItOut().won) {
    }
    Outings::SweepStair(play);
    Visit((end - Now()) / minute);
}

void Wayfarer::GoAway(double untilHour) {
    Income::StartHosting();
    play.Do("wait 1");
    // Adding a day before the last remainder brings a time that has passed today to tomorrow. At
    // 21:10 the way to 8 is 28800 - 76200 + 86400 = 39000 seconds; at 8:10 the way to 13 is 17400.
    play.Do(Format("away {0}", int(std::fmod(untilHour * hour - std::fmod(Now(), wholeDay) + wholeDay, wholeDay))));
}

void Wayfarer::TakeWhatWaits() {
    Settle();
    Income::TakeTimeAway();
    Income::EndHosting();
    Settle();
    if (IsSavingForLiv()) Market::BuyHero(liv);
    // Asked again, because the purchase just above may have ended the saving; then this visit can
    // already buy fast rewards.
    if (!IsSavingForLiv()) Market::BuyFastRewards(play);
}

bool Wayfarer::IsSavingForLiv() const { return habits.playsLiv && !Net().GetIfOwnHero(liv); }

void Wayfarer::TellDay() {
    std::string news;
    // Only the first insertion of a name succeeds, so each opening is told once, on the day that
    // he first has it.
    for (const auto& [opening, name] : openingNames)
        if (IsOpen(opening) && opened.insert(name).second)
            news += Format("{0} {1}", news.empty() ? ", opened:" : ",", name);
    if (Net().GetIfOwnHero(liv) && opened.insert("Liv").second) news += ", bought Liv";
    out << Format("day {0}: level {1}, lamp {2}, {3} lost, {4} of {5} outings won, stair {6}, ", day, Net().GetLevel(),
                  lamps, std::exchange(losses, 0), std::exchange(outingsWon, 0), std::exchange(outings, 0),
                  Net().GetEndlayer() - 1);
    out << Format("{0} coins, {1} diamonds, {2:0} minutes, longest wait {3:0.0} days", Net().GetCoin(),
                  Net().GetDiamond(), std::exchange(played, 0) / minute, longestWait / wholeDay);
    if (day == 1) out << Format(", longest lull {0} s", int(longestLull));
    out << news << '\n';
}

void Wayfarer::Visit(double minutes, int untilLamp) {
    // A negative value marks that no visit has begun yet. All three clocks start together, so that
    // the first wait is not measured from zero.
    if (began < 0) began = lastLamp = lastNews = Now();
    const double end = Now() + minutes * minute;
    // While a record is lacking, 65 seconds are held back for it: with a minute left he starts
    // nothing new.
    const auto hasTime = [&] { return Now() + (LacksRecord() ? recordSeconds : 0) < end; };
    Settle();
    for (bool lost = false; hasTime() && !IsAtTheEnd() && (untilLamp == 0 || lamps < untilLamp);) {
        LookAfterHero();
        // The loss is cleared as it is read. After an outing the round begins anew, so he looks
        // after the hero before the lamp; if neither outing is to be had, he tries the lamp at
        // once.
        if (std::exchange(lost, false) && (PlayPlace() || PlayMap())) continue;
        lost = !TryLamp();
    }
    LookAfterHero();
    if (LacksRecord()) SetRecord();
}

// The order matters: both spans are measured before their clocks move, and lamps and skills are
// updated last because the comparisons need the old counts. Measuring at each call lets a wait
// count that has not ended yet.
void Wayfarer::NoteNews(int betterPieces) {
    const int lit = CountLamps(), learned = Net().GetSkillBookList().Count();
    longestWait = std::max(longestWait, Now() - lastLamp);
    // Cut off at the end of the first hour: with the last news at 3000 seconds and now at 4000,
    // the lull is 600.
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
    Income::TakeGifts();
    Settle();
    Income::ClaimGoals(play);
    Outfit::OpenPackages();
    NoteNews(Outfit::WearWhatIsBetter(habits.weapon));
    play.Do("wait 1");
    Outfit::TakeApartTheRest();
    play.Do("wait 1");
    Market::BuyForCoins();
    Outfit::Spend();
    Market::SmeltSurplus();
    play.Do("wait 1");
    Settle();
    play.GetGame().tips.clear();
}

// Answers what is open until he stands on the lit road with nothing over the battle screen.
void Wayfarer::Settle() {
    Session& game = play.GetGame();
    // After nine minutes he asks to leave the map, and a minute later the run fails. Each guide
    // step starts the time anew, so a long row of steps is no failure.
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
    // He stays still while the game loads, while the guide points somewhere, since closing the
    // window could take its spot away, and while the keeper speaks.
    if (!Session::IsPlaying() || Tutorial::GetShownStep() != 0 || IsKeeperSpeaking()) return;
    if (IsAsked()) {
        CGameRoot::CloseAllOverlapState();
        play.GetGame().RunSeconds(Session::popupSeconds);  // the guide may have waited for that
    }
    // Asked again, since time may have passed above and the game need not be playing any more.
    if (Session::IsPlaying() && CGameRoot::GetState() != SystemEnum::Battle)
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
}

// ---- Fights

Wayfarer::Fight Wayfarer::FightItOut() {
    // The map is noted at once, because Settle returns only when he is on another one.
    const std::uint32_t map = Net().GetCurMapId();
    const double start = Now();
    const std::int64_t kills = Course().allKills;
    double bossCame = 0, bossSeconds = 0;
    Fight fight;
    Object watcher;
    // The values are gathered frame by frame, since they can no longer be read once the map is
    // left. Frames on another map are passed over, so the road before and after leaves no trace in
    // the result.
    play.GetGame().onFrame.Add(&watcher, [&] {
        if (!Session::IsPlaying() || Maps().mapid != map) return;
        fight.won = BattleBarSys::Instance()->IsBattleWin;
        if (const Ref<Hero> hero = RoleManager::Instance()->mainRole)
            fight.leastLife = std::min(fight.leastLife, ShareOfLife(*hero));
        // Without a boss in sight bossLife keeps its last value, which is 1 if none ever came.
        if (const Ref<Monster> boss = Course().GetBoss()) {
            if (bossCame == 0) bossCame = Now();
            bossSeconds = Now() - bossCame;
            fight.bossLife = ShareOfLife(*boss);
        }
    });
    Settle();
    fight.seconds = Now() - start;
    if (habits.tellsFights)
        out << Format("  map {0} {1}: {2} s, {3} kills, boss {4} s to {5}%, hero down to {6}%; {7}\n", map,
                      fight.won ? "won" : "lost", int(fight.seconds), Course().allKills - kills, int(bossSeconds),
                      int(100 * fight.bossLife), int(100 * fight.leastLife), DescribeHero());
    return fight;
}

// False when he should do something else first.
bool Wayfarer::TryLamp() {
    // Lamps are counted before and after, and that decides, not the fight's own result.
    const int before = CountLamps();
    Fight fight;
    if (!play.GetGame().RunUntil([] { return Course().GetKills() >= Course().GetKillsNeeded(); }, longestFight))
        throw PlayFailure(Format("he cannot clear map {0} for the next lamp", Maps().mapid));
    Settle();
    if (CountLamps() == before && Course().ChallengeMainMap() == BattleCourse::Challenge::Started) fight = FightItOut();
    losses += CountLamps() == before;
    // With the boss down to 12% the try still counts as a loss, but the answer is true, so Visit
    // goes straight to the lamp again. When no fight began, bossLife is 1 and the answer is false.
    return CountLamps() > before || fight.bossLife < nearlyFelled;
}

// The last thing before he leaves, when he is strongest.
void Wayfarer::SetRecord() {
    // He enters the map that follows the last of the list, not that map itself.
    Net().offlineRewards.RecordOffMap(true);
    EnterPlayMap(OfflineRewards::CreateMapsList().back()->mapData->next_id);
    FightItOut();
}

// The places in turn.
bool Wayfarer::PlayPlace() {
    // nextPlace moves on with each try, refused ones too, and is kept between calls, so the turn
    // passes round. At 6 it picks 6 % 4 = 2, the third place. One call asks each place once at
    // most.
    for (std::size_t tried = 0; tried < std::size(Outings::places); ++tried) {
        if (!Outings::EnterPlace(Outings::places[nextPlace++ % std::size(Outings::places)])) continue;
        ++outings;
        outingsWon += FightItOut().won;
        return true;
    }
    return false;
}

bool Wayfarer::PlayMap() {
    if (!Outings::HostMap(play)) return false;
    ++outings;
    outingsWon += FightItOut().won;
    return true;
}
