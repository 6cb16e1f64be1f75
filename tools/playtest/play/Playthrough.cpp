#include "tools/playtest/play/Playthrough.h"

#include <chrono>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/Scene.h"
#include "game/player/CNetSys.h"

namespace {
constexpr double usualStart = 1767268800;  // noon of 1 January 2026

void Refuse(const std::string& fault) {
    if (!fault.empty()) throw PlayFailure(fault);
}
}  // namespace

std::string Beginning::ToOptions() const {
    constexpr const char* languages[] = {"cn", "tw", "en"};
    std::string options = Format("--level {0} --seed {1}", std::max(level, 1), seed);
    if (setup.language != Language::None) options += Format(" --language {0}", languages[int(setup.language)]);
    if (setup.width != Session::Setup().width || setup.height != Session::Setup().height)
        options += Format(" --size {0}x{1}", setup.width, setup.height);
    if (setup.framesASecond != Session::Setup().framesASecond) options += Format(" --fps {0}", setup.framesASecond);
    if (date) {
        const std::chrono::year_month_day day{std::chrono::sys_days(std::chrono::days(int(*date / 86400)))};
        options += Format(" --date {0}-{1}-{2}", int(day.year()), unsigned(day.month()), unsigned(day.day()));
    }
    return options + (guide ? " --guide" : "");
}

// A save that stays may be played by hand as well, so it lives at the machine's own time.
Playthrough::Playthrough(const Beginning& beginning, std::ostream& out) : beginning(beginning) {
    const bool stays = !beginning.setup.data.empty();
    if (stays && beginning.level != 0 && exists(beginning.setup.data / "gameData"))
        throw PlayFailure(Format("{0} holds a save already", beginning.setup.data.string()));
    Clock::Reset();
    deviceStart = beginning.date.value_or(stays ? Clock::DeviceTime() : usualStart);
    const int offset = stays ? Clock::UtcOffset(deviceStart) : 0;
    game.emplace(HandClock{now, deviceStart}, beginning.setup);
    steps.emplace(*game, out);
    Clock::SetSources([this] { return now; }, [this] { return deviceStart + now; },
                      [offset](double) { return offset; });
    Random::Seed(beginning.seed);
}

Playthrough::~Playthrough() {
    game.reset();
    Clock::Reset();
}

void Playthrough::Begin() {
    try {
        if (beginning.level == 0 && !beginning.setup.data.empty())
            game->Start();
        else
            game->Launch(beginning.level, beginning.guide ? Session::Guide::On : Session::Guide::Off,
                         Session::Keepsakes::All);
    } catch (const PlayFailure&) {
        log.Check();  // the log knows more
        throw;
    }
    Check();
}

void Playthrough::WriteStepsTo(const std::filesystem::path& file) {
    create_directories(file.parent_path());
    diary.open(file);
    diary << "# " << beginning.ToOptions() << std::endl;
}

void Playthrough::Do(const std::string& step) {
    trace.push_back(step);
    if (diary.is_open()) diary << step << std::endl;
    if (step.starts_with("away")) CheckSave();
    try {
        steps->Play(step);
    } catch (const PlayFailure&) {
        log.Check();
        throw;
    }
    Check();
}

void Playthrough::Check() {
    log.Check();
    if (FrameLoop::IsQuitting()) return;  // the player may have wiped or replaced his save
    const CNetSys& net = Net();
    const Pieces before = std::exchange(pieces, Pieces(net));
    Refuse(pieces.FindDoubled());
    Refuse(pieces.FindLost(before, true));
    Refuse(FindCountBelowZero(net));
}

void Playthrough::CheckSave() {
    if (!FrameLoop::IsQuitting()) Refuse(FindFaultInSave(Net()));
}
