// New players who tap where the guide points, each in a game of his own and with habits that it does not reckon with.
// By hand, GAMES=80 plays so many and tells how many were shown each step, by their habits.
#include <gmock/gmock.h>

#include <iostream>
#include <map>
#include <random>
#include <sstream>

#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/play/Screen.h"
#include "tools/playtest/road/Tutorial.h"
#include "tools/playtest/road/Wayfarer.h"

namespace {
constexpr int lampsWalked = 12;
constexpr std::uint32_t lampOfLastChain = 114001;  // too far to walk
// The item for a green map. FollowGuideTo may take one from a player who broke off, so that the
// guide can no longer count on it.
constexpr std::uint32_t greenMap = MapNumbers::ItemOf(1, MapNumbers::green);

// Looks the slot up on each call, so a check made after a step sees the weapon worn by then.
SGItemOneCS& Weapon() { return *Net().GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))->one; }
bool IsOn(SystemEnum page) { return CGameRoot::SystemIsOn(page) || CGameRoot::GetState() == page; }
bool IsOnMap(MapTypeEnum type) { return MapSceneSys::Instance()->MapType() == type; }

// With an assist of the socket's colour.
bool IsFilled(int socket) {
    // The weapon must have this socket: at() throws for one that is missing instead of reading
    // past the end.
    const ItemBase assist(Weapon().use_skill.at(std::size_t(socket)), 1);
    const auto color = SkillHoleColor(Weapon().hole_color.at(std::size_t(socket)));
    return !assist.IsNullData() && int(assist.ItemQuality()) == GameItemHelper::GetEquialQualityColor(color);
}

// What a step says must be so once it was tapped.
struct Before {
    // The defaults are read when the object is made, so making one before a tap is all it takes to
    // record the state.
    std::uint32_t skill = Weapon().equip_skill;
    int sockets = Weapon().equip_hole;
    std::int64_t touchstones = Net().GetItemNum(AppHelper::touch_stone_1);
};
// Keyed by the number of the step. A step without an entry is still tapped, but no promise of its
// own is checked.
const std::map<std::uint32_t, bool (*)(const Before&)> promises = {
    {2001, [](const Before&) { return IsOn(SystemEnum::RoleEquip); }},
    {2002, [](const Before&) { return IsOn(SystemEnum::EquipReplace); }},
    {2003, [](const Before&) { return Weapon().id != 0; }},
    {4003, [](const Before&) { return IsOn(SystemEnum::EquipRebuild); }},
    {4006, [](const Before& was) { return Net().GetItemNum(AppHelper::touch_stone_1) < was.touchstones; }},
    {5003, [](const Before&) { return IsOn(SystemEnum::EquipRebuild); }},
    {5007, [](const Before& was) { return Weapon().equip_skill != was.skill; }},
    {5011, [](const Before&) { return Weapon().equip_hole == 2; }},
    {5013, [](const Before&) { return Weapon().hole_color.at(0) == std::uint32_t(SkillHoleColor::red); }},
    {5014, [](const Before&) { return !IsOn(SystemEnum::EquipRebuild); }},
    {5015, [](const Before&) { return IsOn(SystemEnum::RoleSkill); }},
    {5018, [](const Before&) { return IsFilled(0); }},
    {5020, [](const Before&) { return IsFilled(1); }},
    {6004, [](const Before&) { return bool(Screen::Find("LockStones")); }},
    {7003, [](const Before&) { return IsOn(SystemEnum::MapInfo); }},
    {7005, [](const Before&) { return ChapterMap::Find(1).IsOpened(); }},
    {7010, [](const Before&) { return MapNumbers::ChapterOfRow(Net().GetCurMapId()) == 1; }},
    {8002, [](const Before&) { return IsOn(SystemEnum::OfflineReward); }},
    {8005, [](const Before&) { return IsOn(SystemEnum::OfflineMap); }},
    {8007, [](const Before&) { return IsOnMap(MapTypeEnum::E_RecordMap) || !Session::IsPlaying(); }},
};
// The best weapon that the stone of a chain works on. The other chains are for everybody.
const std::map<std::uint32_t, std::uint32_t> bestQuality = {{4001, 3}, {6001, 4}};

// Follows next_guide_id until it is 0 and gives the last step, or the chain itself if it has one
// step. The assignment inside the lookup is what moves on. It needs a row for each step and would
// not end if the steps formed a ring.
std::uint32_t LastOf(std::uint32_t chain) {
    for (auto step = GetRecordById<ResGuideData>(chain); step->tab_data.next_guide_id != 0;)
        step = GetRecordById<ResGuideData>(chain = step->tab_data.next_guide_id);
    return chain;
}

enum class Habit { None, ChangesWeapons, BreaksOff };
// Must match the number of values above: it turns a game's number into a habit and sizes the table
// of counts.
constexpr int habits = 3;

class Newcomer {
public:
    Newcomer(std::uint64_t seed, Habit habit)
        : habit(habit),
          dice(unsigned(seed)),
          play({.setup = {.package = BUILD_FOLDER "/content", .framesASecond = 15},
                .level = 1,
                .seed = seed,
                .guide = true},
               told) {
        play.Begin();
        // Copies the weapon on each frame of a normal map, so the last copy outlasts the fight.
        // CheckChain judges by it, since the steps of the guide may change the weapon afterwards.
        play.GetGame().onFrame.Add(&watcher, [this] {
            if (Session::IsPlaying() && IsOnMap(MapTypeEnum::E_NormalMap)) weaponInFight = Weapon();
        });
    }

    void Walk() {
        for (int lamp = 1; lamp <= lampsWalked; ++lamp) {
            // Read before the visit, because winning moves the main map on, while the chain to
            // check hangs on the map he started from.
            const std::uint32_t map = Net().GetMainMapId();
            if (habit == Habit::ChangesWeapons && lamp > 1) PutOnAnotherWeapon();
            FollowGuideTo(lamp, map);
        }
        // Sets him behind the map of the last chain without walking there, so that the chain can
        // be checked as well.
        Net().SetMainMap(GetRecordById<ResMapData>(lampOfLastChain)->next_id);
        play.Do("away 60");
        FollowGuideTo(lampsWalked, lampOfLastChain);
    }

    std::set<std::uint32_t> shown;
    std::vector<std::string> faults;

private:
    void FollowGuideTo(int lamp, std::uint32_t map) {
        Wayfarer player(play, {.weapon = weapon}, told);
        player.beforeGuideStep = [this](std::uint32_t) { TakeSteps(); };
        player.Visit(120, lamp);
        // A player who pressed skip goes away and comes back for a second visit before the chain
        // is judged. The exchange clears the flag for the next lamp.
        if (std::exchange(skipped, false)) {
            if (dice() % 2 && Net().GetItemNum(greenMap) > 0) Net().ReduceItemOne(greenMap, 1);  // he has played it
            play.Do("away 60");
            player.Visit(120, lamp);
        }
        brokeOff = false;
        if (const std::uint32_t chain = GetRecordById<ResMapData>(map)->data.guide_id) CheckChain(chain);
    }

    void TakeSteps() {
        while (const std::uint32_t step = Tutorial::GetShownStep()) {
            shown.insert(step);
            // The dice are rolled for this habit alone. Each shown step has one chance in three
            // until he breaks off, which he does at most once for each lamp, by skipping or by
            // leaving for a while.
            if (habit == Habit::BreaksOff && !brokeOff && dice() % 3 == 0) {
                brokeOff = true;
                skipped = dice() % 2;
                return play.Do(skipped ? "press JumpBtn" : "away 60");
            }
            // Has to come right before the tap, or the comparison would take in changes that the
            // step did not make.
            const Before before;
            Tutorial::TakeStep(play);
            const auto promise = promises.find(step);
            if (promise != promises.end() && !promise->second(before))
                faults.push_back(Format("step {0} does not do what it says", step));
            // Checked for all steps that are tapped, with or without a promise: none may leave the
            // weapon with fewer sockets.
            if (Weapon().equip_hole < before.sockets) faults.push_back(Format("step {0} takes a socket", step));
        }
    }

    // Even a chain he broke off must count as done by now, up to its last step.
    void CheckChain(std::uint32_t chain) {
        if (!Net().GuildIsDone(LastOf(chain))) faults.push_back(Format("chain {0} hangs", chain));
        const auto best = bestQuality.find(chain);
        // Missing a chain is excused when the weapon is too good for its stone. For 4001 a quality
        // of 4 excuses it, and 3 does not. Chains outside bestQuality have no excuse.
        if (!shown.contains(chain) && (best == bestQuality.end() || weaponInFight.quality <= best->second))
            faults.push_back(Format("chain {0} is kept from him", chain));
        if (chain == 5015 && !shown.contains(5019) && weaponInFight.equip_hole > 1)
            faults.push_back("his second socket stays empty");
    }

    // As the road may drop it.
    void PutOnAnotherWeapon() {
        using enum Res_Table::EquipType;
        weapon = std::array{E_Sword, E_Bow, E_Rod}[dice() % 3];
        std::vector<std::uint32_t> fitting;
        for (const auto& row : GetAllRecord<ResItemData>()) {
            const ItemBase piece(row);
            const int levelsBehind = int(Net().GetLevel()) - piece.PutLevel();
            // Takes weapons of the drawn kind that do not belong to a boss and are at most nine
            // levels behind him. At level 15 that is a piece for level 6 to 15.
            if (piece.Slot() == ItemSlot::E_Weapon && piece.EquipType() == weapon && piece.BossLevel() == 0 &&
                levelsBehind >= 0 && levelsBehind < 10)
                fitting.push_back(row->id);
        }
        if (fitting.empty()) return;
        Net().AddItemOne(fitting[dice() % fitting.size()], 1, 1 + dice() % 5);
        // Relies on the new piece being the last in the bag, so nothing may be added between these
        // two lines.
        Net().PutOnEquip(ItemBase(Net().bagEquipCS->array.back()), true);
    }

    Habit habit;
    std::mt19937 dice;
    // Stands before the playthrough, which is given it in the constructor: members are made in
    // this order and destroyed in reverse, so the stream is there for as long as the playthrough
    // is.
    std::ostringstream told;
    Playthrough play;
    Object watcher;
    Res_Table::EquipType weapon = Res_Table::EquipType::E_Sword;
    SGItemOneCS weaponInFight;
    bool brokeOff = false, skipped = false;  // in this chain
};
}  // namespace

TEST(NewcomersTest, TheGuideKeepsItsWordWhateverTheyWearAndWhereverTheyBreakOff) {
    const char* wanted = std::getenv("GAMES");
    // Three games by default, one for each habit. With GAMES set, the counts are printed at the
    // end too; a text that is no number gives 0 and plays nothing.
    const int games = wanted ? std::atoi(wanted) : 3;
    std::map<std::uint32_t, std::array<int, habits>> shown;
    Log::SetQuiet(true);
    for (int game = 0; game < games; ++game) {
        // The seed depends on the game's number alone and is named in a failure, so the same game
        // can be played again: game 4 has seed 7004 and habit 1.
        const std::uint64_t seed = 7000 + std::uint64_t(game);
        SCOPED_TRACE(seed);
        const int habit = game % habits;
        Newcomer player(seed, Habit(habit));
        player.Walk();
        EXPECT_THAT(player.faults, testing::IsEmpty());
        // A step seen for the first time starts with zeros for all habits. As shown is a set, a
        // player counts once for a step however often it came up.
        for (const std::uint32_t step : player.shown) ++shown[step][std::size_t(habit)];
    }
    Log::SetQuiet(false);
    if (!wanted) return;
    for (const auto& [step, players] : shown)
        std::cout << Format("step {0}: {1} who follow, {2} with other weapons, {3} who break off\n", step, players[0],
                            players[1], players[2]);
}
