// playtest: the real game, played without hands. Run without arguments, it says how.
#include <fstream>
#include <iostream>

#include "tools/playtest/explore/RandomPlayer.h"
#include "tools/playtest/explore/Tour.h"
#include "tools/playtest/listen/Recording.h"
#include "tools/playtest/listen/SoundCheck.h"
#include "tools/playtest/program/Options.h"

namespace {
std::vector<std::string> ReadLines(const std::string& path) {
    // A "-" reads the standard input to its end, so steps piped in are played after the last of
    // them has arrived.
    std::ifstream file(path == "-" ? "/dev/stdin" : path);
    if (!file) throw PlayFailure(Format("the steps \"{0}\" cannot be read", path));
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) lines.push_back(line);
    return lines;
}

std::vector<std::string> ReadAlso(const Options& options) {
    // Without --also there are no lines; an empty name must not reach ReadLines, which would try
    // to open it.
    return options.also.empty() ? std::vector<std::string>() : ReadLines(options.also);
}

// Tour and random both get their setup here, so the refusal of --data holds for both and comes
// before either is built.
Exploration ExplorationOf(const Options& options) {
    if (!options.beginning.setup.data.empty())
        throw PlayFailure("it plays many lives, so it takes --level, not --data");
    return {options.beginning, options.only, BUILD_FOLDER "/playtest"};
}

bool MakeSave(const Options& options) {
    const Beginning& beginning = options.beginning;
    // Options::Read takes no level below 1, so 0 can only mean that --level was not given.
    if (beginning.level == 0 || beginning.setup.data.empty()) throw PlayFailure("save needs --level and --data");
    Playthrough play(beginning, std::cout);
    play.Begin();
    play.CheckSave();
    std::cout << "./play --data " << beginning.setup.data.string() << '\n';
    return true;
}

bool PlaySteps(const Options& options) {
    // Read before the game is begun, so a missing file fails at once.
    const std::vector<std::string> lines = ReadLines(options.path);
    Playthrough play(options.beginning, std::cout);
    play.Begin();
    for (const std::string& line : lines) {
        try {
            play.Do(line);
        } catch (const PlayFailure& failure) {
            // Adds the step to the message and passes it on, which ends the run: later lines are
            // not played and the save is not checked. The number is the length of the play's
            // trace. Other exceptions go straight to main.
            throw PlayFailure(Format("line {0}, {1}: {2}", play.GetTrace().size(), line, failure.what()));
        }
        // exchange leaves the session's list empty, so each message is printed once, after the
        // line during which it rose. Those from Begin come out after the first line.
        for (const std::string& tip : std::exchange(play.GetGame().tips, {})) std::cout << "told: " << tip << '\n';
    }
    play.CheckSave();
    return true;
}

bool MakeTour(const Options& options) {
    Tour tour(ExplorationOf(options), options.path, std::cout);
    tour.Run(ReadAlso(options));
    if (options.unreached) tour.PrintUnreached();
    std::cout << tour.GetSummary() << '\n';
    // Findings count as well as failures: either makes the command end with 1.
    return tour.findings.empty() && tour.failures.empty();
}

bool PressAtRandom(const Options& options) {
    RandomPlayer player(ExplorationOf(options), std::cout);
    // Must be set before Run. The lines are read once, and the function keeps them, so every call
    // plays the same steps without opening the file again.
    player.prepare = [steps = ReadAlso(options)](Playthrough& play) {
        for (const std::string& step : steps) play.Do(step);
    };
    player.Run(options.presses);
    if (options.unreached) player.PrintUnreached();
    std::cout << player.GetSummary() << '\n';
    return player.failures.empty();
}

bool WalkRoad(const Options& options) {
    Beginning beginning = options.beginning;
    // Overrides --guide in both directions: a road from level 1 has the guide, one from a higher
    // level does not.
    beginning.guide = beginning.level <= 1;
    Playthrough play(beginning, std::cout);
    play.Begin();
    Wayfarer player(play, options.habits, std::cout);
    player.Walk(options.days);
    play.CheckSave();
    std::cout << player.GetSummary() << '\n';
    return true;
}

// Early the hero fights alone, and later among the most that a map can hold.
bool MeasureSounds(const Options& options) {
    Beginning beginning = options.beginning;
    SoundCheck check(SOURCE_FOLDER "/content/sounds", std::cout);
    bool good = true;
    for (const int level : {1, 60, 200}) {
        beginning.level = level;
        // CheckFight stands before &&, so a bad fight does not keep the later levels from being
        // measured. Turned round, the first failure would skip the rest; the same goes for
        // CheckSounds below.
        good = check.CheckFight(beginning) && good;
    }
    return check.CheckSounds() && good;
}

// run gives true for a good result, which main turns into the exit code.
struct Command {
    std::string_view name, use;
    bool (*run)(const Options&);
};
// Both the lookup in main and the printed usage go through this table, so a new command needs just
// a row and its function.
constexpr Command commands[] = {
    {"save", "--level N --data DIR    the save of a plausible player", MakeSave},
    {"steps", "FILE                   plays its lines; - reads them from the input", PlaySteps},
    {"tour", "[DIR]                   audits every page and tab; with DIR, leaves their pictures and all.png",
     MakeTour},
    {"random", "--presses N           presses whatever it can, and prints the steps to each failure", PressAtRandom},
    {"sounds", "                      how loud each sound is beside its aim, and a fight in all", MeasureSounds},
    {"road", "--days N                a sensible player walks the road; a line a day", WalkRoad},
};

constexpr const char* moreOptions = R"(For all: --level N, --seed S, --language en|cn|tw, --size WxH, --date 2026-01-20,
  --fps N (frames a second; 15 is played sooner than 60),
  --guide (the tutorial is not skipped), --log (prints the game's log), --sound FILE.wav (what is heard meanwhile).
For steps: --data DIR.
For tour and random: --only WORD (pages with it in their name), --unreached (names what is left),
  --also FILE (steps that follow the tour, or begin each life of the random player).
For road: --weapon sword|bow|staff, --liv (the second hero), --fights (a line for each).
Steps:
)";
}  // namespace

int main(int count, char** words) {
    // Without arguments the empty name is searched for; no command has it, so the usage is printed
    // and the exit code is 2.
    const auto command = std::ranges::find(commands, count > 1 ? words[1] : "", &Command::name);
    if (command == std::end(commands)) {
        for (const Command& one : commands) std::cout << "playtest " << one.name << ' ' << one.use << '\n';
        std::cout << moreOptions << Steps::Help();
        return 2;
    }
    // Flushes after every output, so what was printed before a crash is not lost in a buffer.
    std::cout << std::unitbuf;
    try {
        // A command was found, so count is at least 2 and words + 2 is at most the end; with no
        // further words the span is empty.
        Options options = Options::Read({words + 2, words + count});
        options.beginning.setup.package = BUILD_FOLDER "/content";
        Log::SetQuiet(!options.log);
        // Declared outside the if so that a recording lasts until the command has returned or
        // thrown.
        std::optional<Recording> sound;
        if (!options.sound.empty()) sound.emplace(options.sound);
        return command->run(options) ? 0 : 1;
    } catch (const std::exception& failure) {
        std::cout << failure.what() << '\n';
        return 1;
    }
}
