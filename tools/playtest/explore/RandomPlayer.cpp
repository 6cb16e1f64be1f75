/*
 * Plays by chance until a wanted number of presses is reached. Each turn first puts the player
 * where he can go on, may watch a fight, then takes the choices on the screen, presses one of them
 * and may throw in something that disturbs the game. The choice comes from the atlas's advice or,
 * during a short stroll, from the moves made least. Watching and save checks fall due by the count
 * of presses, not by time.
 */
#include "tools/playtest/explore/RandomPlayer.h"

#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/start/GameStart.h"

namespace {
constexpr int pressesBetweenSaveChecks = 25, pressesBetweenWatches = 120, mostPressesAway = 300;
constexpr int longestStroll = 4;
constexpr int longestStandstill = 180;  // seconds; longer than any fight with a boss

// What comes between two presses, and how often in a thousand.
struct Interruption {
    const char* step;
    int rate;
};
constexpr Interruption interruptions[] = {{"wait 2", 15},  {"wait 20", 2}, {"key Escape", 5}, {"sleep 10m", 2},
                                          {"sleep 1d", 2}, {"away 5", 1},  {"away 9h", 1},    {"away 6d", 1}};
constexpr int blindTapRate = 25;

// A wave that was declined waits until the hero is walked to its keeper.
bool IsWaveHeldBack() {
    return MapKind::Current().wavesByNpc && SceneLoader::Layout() && !SceneLoader::Layout()->CanSpawn;
}
}  // namespace

void RandomPlayer::Run(int wantedPresses) {
    Explore([&] {
        if (presses < wantedPresses) Turn();
        return presses < wantedPresses;
    });
    EndLife();
}

void RandomPlayer::Turn() {
    if (pressesSinceHome > mostPressesAway) GoHome();
    if (!Session::IsPlaying() || (Screen::GetBlocker() && Roll(20) == 0)) TapAnywhere();
    // A watch that falls due away from home stays due until a turn begins at home.
    if (presses >= nextWatch && IsAtHome()) WatchFight();

    const std::vector<Choice>& choices = Look();
    // The counter falls on every turn and runs on below zero, which still means no stroll. It is
    // set anew only after advice was followed and the atlas holds no goal, so a stroll does not
    // break off a way already begun.
    const Choice* advised = strolling-- > 0 ? nullptr : atlas.Advise(false, std::size_t(Roll(INT32_MAX)));
    Press(advised ? *advised : PickRarelyMade(choices));
    if (advised && !atlas.HasGoal() && Roll(3) == 0) strolling = 1 + Roll(longestStroll);

    Interrupt();
    if (presses < nextSaveCheck) return;
    nextSaveCheck = presses + pressesBetweenSaveChecks;
    play->CheckSave();
}

// Mostly as a player does; now and then in a hurry.
void RandomPlayer::Press(const Choice& choice) {
    const int way = Roll(100);
    // Of a hundred presses 10 are doubled, 3 held, 2 dragged and 85 plain taps.
    Use(choice, way < 10 ? "twice" : way < 13 ? "hold" : way < 15 ? "drag" : "tap");
    // One press in eight goes without the pause, so the next one meets whatever is still opening.
    if (Roll(8) > 0) Wait(Session::popupSeconds);
}

void RandomPlayer::Interrupt() {
    int roll = Roll(1000);
    // Each rate is taken off the roll until it drops below zero. A roll of 16 is 1 after "wait 2"
    // and -1 after "wait 20", so the latter is done.
    for (const Interruption& one : interruptions)
        if ((roll -= one.rate) < 0) return Do(one.step);
    // The table has taken 29 off by now, so first rolls of 29 to 53 tap blindly and higher ones do
    // nothing.
    if (roll < blindTapRate) TapAnywhere();
}

void RandomPlayer::TapAnywhere() {
    const int x = Roll(Window::GetWidth()), y = Roll(Window::GetHeight());
    Do(Format("tap @{0},{1}", x, y));
}

// A monster falls, the map changes or a page opens.
void RandomPlayer::WatchFight() {
    // Set before the loop, so that a watch that ends early also puts off the next one.
    nextWatch = presses + pressesBetweenWatches;
    const std::int64_t kills = CountKills();
    const std::uint32_t map = MapSceneSys::Instance()->mapid;
    for (int waited = 0; CountKills() == kills && IsAtHome() && MapSceneSys::Instance()->mapid == map; ++waited) {
        if (IsWaveHeldBack()) return;
        if (waited == longestStandstill)
            throw PlayFailure(Format("the fight stands still: no kill for {0} seconds on map {1}", waited, map));
        Wait(1);
    }
}

std::string RandomPlayer::GetSummary() const {
    return Format("{0} presses, {1} of {2} pages, {3} of {4} buttons, {5} failures", presses,
                  pages.size() - GetUnreachedPages().size(), pages.size(),
                  atlas.CountButtons() - int(atlas.GetUnpressed().size()), atlas.CountButtons(), failures.size());
}
