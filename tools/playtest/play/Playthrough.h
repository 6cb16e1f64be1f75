#pragma once
// One player's game on a clock of its own, played step by step under a referee's eyes: after each step nothing may
// have been logged as an error, no count may be below 0 and no piece lost or doubled. Whatever plays by itself is
// written on top of this, and GetTrace() then plays the same game again.
//
//     Playthrough play({.setup = {.package = "build/content"}, .level = 30}, std::cout);
//     play.Begin();
//     play.Do("press Button_Bag");
#include <fstream>
#include <optional>

#include "tools/playtest/play/Holdings.h"
#include "tools/playtest/play/LogWatch.h"
#include "tools/playtest/play/Session.h"
#include "tools/playtest/play/Steps.h"

struct Beginning {
    Session::Setup setup;
    int level = 0;  // 0: the save in the data folder as it is, or a new player
    std::uint64_t seed = 1;
    std::optional<double> date;     // wall time of the start
    bool guide = false;             // the tutorial is not skipped
    std::string ToOptions() const;  // of the command line
};

class Playthrough {
public:
    Playthrough(const Beginning& beginning, std::ostream& out);
    ~Playthrough();

    // Each throws a PlayFailure.
    void Begin();
    void Do(const std::string& step);
    void CheckSave();  // the files hold what the game does; also done before each restart

    void WriteStepsTo(const std::filesystem::path& file);  // each before it is played
    const Beginning& GetBeginning() const { return beginning; }
    Session& GetGame() { return *game; }
    const std::vector<std::string>& GetTrace() const { return trace; }

private:
    void Check();

    Beginning beginning;
    double now = 0, deviceStart = 0;
    LogWatch log;
    std::optional<Session> game;
    std::optional<Steps> steps;
    std::ofstream diary;
    Pieces pieces;
    std::vector<std::string> trace;
};
