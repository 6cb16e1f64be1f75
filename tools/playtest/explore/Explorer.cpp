/*
 * Runs lives in a loop, each a fresh Playthrough with its own seed, and hands every turn to a
 * callback. A turn asks Look for choices and presses one through Use, which tells the atlas first
 * and then sends text steps through Do. Trouble travels as exceptions up to Explore, which charges
 * the last move, ends the life and begins another on the next pass. A listener called in each
 * frame notes beside this which systems' pages were entered.
 */
#include "tools/playtest/explore/Explorer.h"

#include <ostream>

#include "engine/scene/Scene.h"
#include "engine/ui/ScrollView.h"
#include "game/core/framework/CGameRoot.h"

namespace {
constexpr int pressesOfALife = 1500, pressesToGetHome = 250;
constexpr double longestWait = 90;  // seconds in which nothing can be pressed
constexpr std::size_t stepsPrinted = 12;
constexpr std::uint64_t seedsOfARun = 10000;

constexpr const char* typed[] = {
    "7", "0", "-1", "99999999999", "Ann", "守夜人", "{0} <b>#10676 %s", "a name far too long for any field"};

// The player has ended the game, which is his right.
struct GameQuit {};

bool LooksLikeWayOut(const Node& widget) {
    constexpr const char* words[] = {"Close", "BackBtn", "Cancel", "Button_Battle"};
    return std::ranges::any_of(words,
                               [&](const char* word) { return widget.GetName().find(word) != std::string::npos; });
}

// In one line; the short waits between presses and repeats of a step are left out.
void PrintLastSteps(const std::vector<std::string>& trace, std::ostream& out) {
    // Has to be formatted just as Wait does it, or the comparison with the trace would fail.
    const std::string shortWait = Format("wait {0}", Session::popupSeconds);
    std::vector<std::string> last;
    for (auto step = trace.rbegin(); step != trace.rend() && last.size() < stepsPrinted; ++step)
        if (*step != shortWait && (last.empty() || *step != last.back())) last.push_back(*step);
    out << "  after:";
    for (auto step = last.rbegin(); step != last.rend(); ++step) out << ' ' << *step << ';';
    out << '\n';
}
}  // namespace

std::string WithoutDigits(std::string text) {
    // Failures that differ only in numbers become one kind: "Cell#3 of level 12" and "Cell#4 of
    // level 15" both end as "Cell of level ". The "#" goes too.
    std::erase_if(text, [](char c) { return (c >= '0' && c <= '9') || c == '#'; });
    return text;
}

Explorer::Explorer(const Exploration& exploration, std::ostream& out)
    : out(out), atlas(exploration.focus), exploration(exploration), dice(std::uint32_t(exploration.beginning.seed)) {}

void Explorer::BeginLife() {
    Beginning beginning = exploration.beginning;
    // Gives each life its own seed: with seed 3 the first life gets 30000 and the third 30002.
    // Runs with neighbouring seeds stay apart for 10000 lives.
    beginning.seed = beginning.seed * seedsOfARun + lives++;
    // Has to come before diary is set again, since it deletes the file that diary names.
    EndLife();
    play = std::make_unique<Playthrough>(beginning, out);
    if (!exploration.traces.empty()) {
        diary = exploration.traces / Format("level-{0}-seed-{1}.steps", beginning.level, beginning.seed);
        play->WriteStepsTo(diary);
    }
    play->GetGame().onFrame.Add(&listener, [this] { NotePages(); });
    atlas.LoseWay();
    pressesAtBirth = presses;
    pressesSinceHome = 0;
    play->Begin();
    if (prepare) prepare(*play);
}

void Explorer::EndLife() {
    play.reset();
    // Report empties diary when it prints a new failure, so that file stays; those of other lives
    // are deleted here.
    if (!diary.empty()) remove(std::exchange(diary, {}));
}

void Explorer::Explore(const std::function<bool()>& turn) {
    for (bool more = true; more;) {
        try {
            if (!play || presses - pressesAtBirth >= pressesOfALife) BeginLife();
            more = turn();
            // The save is checked when the run stops or the life has reached its limit. A failure
            // in it is caught below like one in the turn.
            if (play && (!more || presses - pressesAtBirth >= pressesOfALife)) play->CheckSave();
        } catch (const GameQuit&) {
            // Quitting is not reported, but the move that caused it becomes costly, so that later
            // lives choose it less.
            atlas.Avoid();
            EndLife();
        } catch (const PlayFailure& failure) {
            Report(failure.what());
            more = more && presses > pressesAtBirth;  // or every life would fail like this one
            atlas.Avoid();
            EndLife();
        }
    }
}

void Explorer::Report(const std::string& failure) {
    // Only the first line counts, without digits. A repeat returns before diary is emptied, so
    // EndLife deletes its steps.
    if (!kindsOfFailure.insert(WithoutDigits(failure.substr(0, failure.find('\n')))).second) return;
    failures.push_back(failure);
    out << "FAILURE: " << failure << '\n';
    if (!play) return;
    const std::vector<std::string>& trace = play->GetTrace();
    PrintLastSteps(trace, out);
    if (diary.empty()) return;
    out << Format("  all {0} steps again: playtest steps {1} {2}\n", trace.size(), std::exchange(diary, {}).string(),
                  play->GetBeginning().ToOptions());
}

// In every frame, since some pages are gone within a moment. Each start makes the systems anew.
void Explorer::NotePages() {
    if (!CGameRoot::Instance()) return;
    if (!root) {
        root = CGameRoot::Instance();
        unseen.clear();
        for (CGameSystem* system :
             CGameRoot::GetSystem(SystemEnum::CNet)->GetNode().GetParent()->GetAllBelow<CGameSystem>())
            if (system->HasPage() && !pages[system->GetNode().GetName()]) unseen.push_back(system);
    }
    std::erase_if(unseen, [this](const Ref<CGameSystem>& system) {
        // The assignment inside the condition marks the page as entered in the same pass that
        // drops its system from the list.
        return system->IsSysEnter() && (pages[system->GetNode().GetName()] = true);
    });
}

std::vector<std::string> Explorer::GetUnreachedPages() const {
    std::vector<std::string> names;
    for (const auto& [name, entered] : pages)
        if (!entered) names.push_back(name);
    return names;
}

void Explorer::PrintUnreached() const {
    for (const std::string& page : GetUnreachedPages()) out << "not reached: " << page << '\n';
    for (const std::string& button : atlas.GetUnpressed())
        if (atlas.IsInFocus(button.substr(0, button.find('/')))) out << "not pressed: " << button << '\n';
}

void Explorer::Do(const std::string& step) {
    play->Do(step);
    play->GetGame().tips.clear();
    // Thrown after the step was played, so control leaves the turn at once and Explore begins a
    // new life.
    if (FrameLoop::IsQuitting()) throw GameQuit();
    if (step.starts_with("away")) atlas.LoseWay();
}

bool Explorer::IsAtHome() {
    return Session::IsPlaying() && CGameRoot::GetState() == SystemEnum::Battle && !Screen::GetBlocker();
}

const std::vector<Choice>& Explorer::Look() {
    // Pauses grow from 0.25 to 0.5, 1 and then 2 seconds. Only these pauses count towards
    // longestWait, not what SeeBusyScreen does.
    for (double waited = 0, pause = 0.25; waited < longestWait; waited += pause, pause = std::min(2 * pause, 2.0)) {
        if (Pointers::IsEnabled())
            if (const std::vector<Choice>& choices = atlas.Look(); !choices.empty()) {
                if (!IsAtHome()) return choices;
                pressesSinceHome = 0;
                // Has to follow the look and precede the next Made, so that coming home is
                // credited to the press that led there.
                atlas.SeeHome();
                return choices;
            }
        SeeBusyScreen();
        Wait(pause);
    }
    const Node* blocker = Screen::GetBlocker();
    throw PlayFailure(Format("there is no way out: nothing can be pressed for {0} seconds{1}", longestWait,
                             blocker ? " on " + Screen::PageOf(*blocker)->GetName() : ""));
}

void Explorer::Drag(const std::string& widget, const ScrollView* list) {
    constexpr const char* ways[] = {"0 500", "0 900", "0 -700", "600 0", "-500 0", "40 60"};
    // The first three ways are vertical and the next two horizontal, matching the list's
    // direction. One drag in four, or any without a list, takes one of all six, including the
    // short slanting one.
    const int way = !list || Roll(4) == 0 ? Roll(int(std::size(ways))) : list->vertical ? Roll(3) : 3 + Roll(2);
    Do(Format("drag {0} {1}", widget, ways[way]));
}

void Explorer::Use(const Choice& chosen, std::string_view verb) {
    const Choice choice = chosen;
    const std::string widget = Screen::NameOf(*choice.target.node);
    // Recorded before the step is played: if that throws, Avoid then charges this move and not the
    // one before it.
    atlas.Made(choice);
    ++presses;
    ++pressesSinceHome;
    if (choice.target.kind == Target::Kind::Drag || verb == "drag")
        return Drag(widget, choice.target.node->Get<ScrollView>());
    Do(Format(verb == "hold" ? "{0} {1} 0.6" : "{0} {1}", verb, widget));
    if (choice.target.kind != Target::Kind::Type) return;
    Do(Format("type {0}", typed[Roll(int(std::size(typed)))]));
    if (Roll(2) == 0) Do("key Return");
}

// The less made of two.
const Choice& Explorer::PickRarelyMade(const std::vector<Choice>& choices) {
    // Both draws may hit the same choice, and a tie goes to the first. The list must not be empty,
    // since Roll divides by its size.
    const Choice& one = choices[std::size_t(Roll(int(choices.size())))];
    const Choice& other = choices[std::size_t(Roll(int(choices.size())))];
    return atlas.TimesMade(one) <= atlas.TimesMade(other) ? one : other;
}

// By what is named like a way out, by the known way, else by anything; what was pressed on this way already comes
// later. A window may also go by itself after a while.
void Explorer::GoHome() {
    std::map<int, int> pressed;  // by move
    for (int tries = 0; tries < pressesToGetHome; ++tries) {
        const std::vector<Choice>& choices = Look();
        if (IsAtHome()) return;
        const Choice* known = atlas.FindWayHome();
        const Choice& next = *std::ranges::min_element(choices, {}, [&](const Choice& one) {
            // The pointer comparison works because FindWayHome points into the very list that Look
            // returned. A "Close" pressed twice ranks level with the known way at 2, and one
            // pressed seven times falls behind an untouched widget at 6.
            return pressed[one.move] + (LooksLikeWayOut(*one.target.node) ? 0 : &one == known ? 2 : 6);
        });
        ++pressed[next.move];
        Use(next);
        Wait(tries % 10 == 9 ? 3 : Session::popupSeconds);
    }
    throw PlayFailure("there is no way out of " + Screen::PageOf(*Look().front().target.node)->GetName());
}
