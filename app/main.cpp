// tarnholt [options]
//   --no-drawing           plays without a window; only a picture is drawn
//   --offscreen            plays without a window and draws each frame, which takes minutes without a graphics card
//   --size WIDTHxHEIGHT    of the window, 750x1334 without it
//   --data FOLDER          where the player's files lie
//   --seconds N            ends after so many seconds of play; without a window they pass as fast as they can
//   --picture FILE.png     what the screen shows at the end
//   --scene NAME           begins with this scene instead of the title
//   --least-kills N        it is an error when fewer monsters fell
// Ends with 1 when an error was logged.
#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/DrawPace.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundDevice.h"
#include "game/start/GameStart.h"

namespace {
struct Options {
    Window::Mode mode = Window::Mode::Shown;
    int width = 750, height = 1334;
    double seconds = 0;
    std::int64_t leastKills = 0;
    std::string data, picture, scene = "title";
    bool valid = true;
};

constexpr const char* alreadyRunning = "游戏已经在运行。\n遊戲已經在執行。\nThe game is already running.";
constexpr int smallestSide = 100, largestSide = 8192;  // pixels

// Set by a signal that asks the program to end. It then ends as it does when the window is closed.
volatile std::sig_atomic_t askedToEnd = 0;
bool GoesOn() { return !askedToEnd && !FrameLoop::IsQuitting() && !Window::WantsToClose(); }

bool ReadSize(std::string_view text, Options& options) {
    const std::vector<std::string_view> sides = Split(text, 'x');
    if (sides.size() != 2) return false;
    const std::int64_t width = ParseInt(sides[0]).value_or(0), height = ParseInt(sides[1]).value_or(0);
    options.width = int(width);
    options.height = int(height);
    return std::min(width, height) >= smallestSide && std::max(width, height) <= largestSide;
}

bool ReadSeconds(std::string_view text, Options& options) {
    options.seconds = ParseNumber(text).value_or(0);
    return options.seconds > 0 && std::isfinite(options.seconds);
}

Options Read(int count, char** words) {
    Options options;
    for (int i = 1; i < count && options.valid; ++i) {
        const std::string_view word = words[i];
        const std::string value = i + 1 < count ? words[i + 1] : "";
        if (word == "--offscreen")
            options.mode = Window::Mode::Offscreen;
        else if (word == "--no-drawing")
            options.mode = Window::Mode::NoDrawing;
        else if (value.empty())
            options.valid = false;
        else if (++i; word == "--size")
            options.valid = ReadSize(value, options);
        else if (word == "--data")
            options.data = value;
        else if (word == "--seconds")
            options.valid = ReadSeconds(value, options);
        else if (word == "--least-kills")
            options.valid = (options.leastKills = ParseInt(value).value_or(0)) > 0;
        else if (word == "--picture")
            options.picture = value;
        else if (word == "--scene")
            options.scene = value;
        else
            options.valid = false;
    }
    return options;
}

// Nobody needs more than 60 frames a second. While nobody watches, the same frames are run several at a time: waking
// up costs more than a frame does.
void PlayShown(double seconds) {
    constexpr double frame = 1 / 60.0;
    constexpr int framesInOneGo = 6;
    const double end = seconds > 0 ? Clock::Real() + seconds : 1e18;
    int frames = 1;
    for (double now = Clock::Real(); GoesOn() && now < end; now = Clock::Real()) {
        FrameLoop::RunPassedTime(frames);
        frames = DrawPace::IsWatched() ? 1 : framesInOneGo;
        const double left = now + frames * frame - Clock::Real();
        if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
}

// Time passes as fast as the frames can be made.
void PlayUnseen(const Options& options) {
    static double now = 0;
    const double start = Clock::DeviceTime();
    Clock::SetSources([] { return now; }, [start] { return start + now; }, nullptr);
    const auto play = [](double seconds) {
        constexpr double frame = 1 / 60.0;
        for (const double end = now + seconds; now < end && GoesOn(); now += frame) FrameLoop::Run(frame);
    };
    play(options.seconds);
    if (options.picture.empty()) return;
    Window::Open(Window::Mode::Offscreen, options.width, options.height);
    play(0.05);  // some frames: what is made ready while drawing shows from the next one on
}
}  // namespace

int main(int count, char** words) {
    const Options options = Read(count, words);
    if (!options.valid) {
        std::puts(
            "tarnholt [--offscreen | --no-drawing] [--size WxH] [--data FOLDER] [--seconds N] [--picture FILE.png] "
            "[--scene NAME] [--least-kills N]");
        return 2;
    }
    if (!options.data.empty()) Device::SetDataFolder(options.data);
    if (!Device::LockDataFolder()) {
        std::fprintf(stderr, "%s\n", alreadyRunning);
        if (options.mode == Window::Mode::Shown) Window::Alert("Tarnholt", alreadyRunning);
        return 1;
    }
    for (int signal : {SIGTERM, SIGINT, SIGHUP}) std::signal(signal, [](int) { askedToEnd = 1; });
    if (!Window::Open(options.mode, options.width, options.height, "Tarnholt")) return 1;
    if (options.mode == Window::Mode::Shown) SoundDevice::Open();
    Random::Seed(std::uint64_t(Clock::DeviceTime() * 1000));
    StartGame(options.scene);
    if (options.mode == Window::Mode::Shown)
        PlayShown(options.seconds);
    else
        PlayUnseen(options);
    if (CountKills() < options.leastKills) Log::Error("only {0} monsters fell", CountKills());
    bool good = Log::Count(LogKind::Error) + Log::Count(LogKind::Exception) == 0;
    if (FrameLoop::IsQuitting() && options.seconds > 0) {
        Log::Error("the game ended by itself");
        good = false;
    }
    if (!options.picture.empty()) good = RenderTarget::Screen().Read().Save(options.picture) && good;
    EndGame();
    SoundDevice::Close();
    Window::Close();
    return good || options.seconds == 0 ? 0 : 1;
}
