// playtest: the real game, played without hands. Run without arguments, it says how.
#include <fstream>
#include <iostream>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "tools/playtest/play/LogWatch.h"
#include "tools/playtest/play/Steps.h"
#include "tools/playtest/program/Options.h"

namespace {
constexpr double usualStart = 1767268800;  // noon of 1 January 2026

// The game as the options want it, not yet started.
class Run {
public:
    explicit Run(const Options& options) : options(options), game(TakeClock(), options.setup) {}

    // A data folder without a level is played as it is.
    void Begin() {
        if (options.level == 0 && !options.setup.data.empty())
            game.Start();
        else
            game.Launch(options.level, options.guide ? Session::Guide::On : Session::Guide::Off);
        log.Check();
    }

private:
    // A save that stays may be played by hand as well, so it lives at the machine's own time.
    HandClock TakeClock() {
        const bool stays = !options.setup.data.empty();
        deviceStart = options.date.value_or(stays ? Clock::DeviceTime() : usualStart);
        const int offset = stays ? Clock::UtcOffset(deviceStart) : 0;
        Clock::SetSources([this] { return now; }, [this] { return deviceStart + now; },
                          [offset](double) { return offset; });
        Random::Seed(options.seed);
        return {now, deviceStart};
    }
    const Options& options;
    double now = 0, deviceStart = 0;

public:
    LogWatch log;
    Session game;
};

void RefuseToGrowAnOldSave(const Options& options) {
    if (options.level != 0 && !options.setup.data.empty() && exists(options.setup.data / "gameData"))
        throw PlayFailure(Format("{0} holds a save already", options.setup.data.string()));
}

std::vector<std::string> ReadLines(const std::string& path) {
    std::ifstream file(path == "-" ? "/dev/stdin" : path);
    if (!file) throw PlayFailure(Format("the steps \"{0}\" cannot be read", path));
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) lines.push_back(line);
    return lines;
}

bool MakeSave(const Options& options) {
    if (options.level == 0 || options.setup.data.empty()) throw PlayFailure("save needs --level and --data");
    Run(options).Begin();
    std::cout << "./play --data " << options.setup.data.string() << '\n';
    return true;
}

bool PlaySteps(const Options& options) {
    const std::vector<std::string> lines = ReadLines(options.path);
    Run run(options);
    run.Begin();
    Steps steps(run.game, std::cout);
    for (const std::string& line : lines) {
        try {
            steps.Play(line);
            for (const std::string& tip : std::exchange(run.game.tips, {})) std::cout << "told: " << tip << '\n';
            run.log.Check();
        } catch (const PlayFailure& failure) {
            std::cout << Format("line {0}, {1}: {2}\n", &line - lines.data() + 1, line, failure.what());
            run.log.Check();
            return false;
        }
    }
    return true;
}

struct Command {
    std::string_view name, use;
    bool (*run)(const Options&);
};
constexpr Command commands[] = {
    {"save", "--level N --data DIR         the save of a plausible player", MakeSave},
    {"steps", "FILE                        plays its lines; - reads them from the input", PlaySteps},
};

constexpr const char* commonOptions = R"(For all: --level N, --data DIR, --seed S, --language en|cn|tw, --size WxH, --date 2026-01-20,
  --guide (the tutorial is not skipped), --log (prints the game's log)
Steps:
)";
}  // namespace

int main(int count, char** words) {
    const auto command = std::ranges::find(commands, count > 1 ? words[1] : "", &Command::name);
    if (command == std::end(commands)) {
        for (const Command& one : commands) std::cout << "playtest " << one.name << ' ' << one.use << '\n';
        std::cout << commonOptions << Steps::Help();
        return 2;
    }
    try {
        Options options = Options::Read({words + 2, words + count});
        options.setup.package = BUILD_FOLDER "/content";
        Log::SetQuiet(!options.log);
        RefuseToGrowAnOldSave(options);
        return command->run(options) ? 0 : 1;
    } catch (const std::exception& failure) {
        std::cout << failure.what() << '\n';
        return 1;
    }
}
