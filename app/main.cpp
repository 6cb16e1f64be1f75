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
#include <fcntl.h>
#include <unistd.h>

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
#include "engine/scene/Template.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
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

constexpr const char* title = "Tarnholt";
constexpr const char* alreadyRunning = "游戏已经在运行。\n\n遊戲已經在執行。\n\nThe game is already running.";
constexpr const char* filesMissing =
    "游戏文件缺失，请重新安装。存档没有改动。\n\n"
    "遊戲檔案缺失，請重新安裝。存檔沒有改動。\n\n"
    "The game's files are missing. Please install it again. Your save is untouched.";
constexpr int smallestSide = 100, largestSide = 8192;  // pixels

// Set by a signal that asks the program to end. It then ends as it does when the window is closed.
volatile std::sig_atomic_t askedToEnd = 0;
bool GoesOn() { return !askedToEnd && !FrameLoop::IsQuitting() && !Window::WantsToClose(); }

void ListenToSignals() {
    const auto end = [](int) { askedToEnd = 1; };
    for (int signal : {SIGTERM, SIGINT}) std::signal(signal, end);
    if (std::signal(SIGHUP, end) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // started by nohup
}

// Whoever starts the game may have closed them. A save file would take their place, and the log would go into it.
void OpenMissingChannels() {
    int file = 0;
    while (file >= 0 && file <= STDERR_FILENO) file = open("/dev/null", O_RDWR);
    if (file >= 0) close(file);
}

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

bool OpenWindow(const Options& options) { return Window::Open(options.mode, options.width, options.height, title); }

// Nobody needs more than 60 frames a second. While nobody watches, the same frames are run several at a time: waking
// up costs more than a frame does.
void PlayShown(double seconds) {
    constexpr double frame = 1 / 60.0;
    constexpr int framesInOneGo = 6;
    const double end = seconds > 0 ? Clock::Real() + seconds : 1e18;
    for (double now = Clock::Real(); GoesOn() && now < end; now = Clock::Real()) {
        FrameLoop::RunPassedTime();
        const int frames = DrawPace::IsWatched() ? 1 : framesInOneGo;
        const double left = now + frames * frame - Clock::Real();
        if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
}

// For when there is no game to show it. The system's own boxes lack Chinese letters, so they are the last resort.
void Tell(const char* text, const Options& options) {
    constexpr const char* page = R"(
        <Node fill="0"><Canvas/><Text name="Text" size="670 400" at="0 100" fontSize="30" wrap="1"/>
          <Button name="Close" size="220 80" at="0 -180" color="#5b6b7c"><Text fill="0" fontSize="30" text="OK"/></Button>
        </Node>)";
    std::fprintf(stderr, "%s\n", text);
    if (options.mode != Window::Mode::Shown) return;
    if (!Window::HasContext() && !OpenWindow(options)) return Window::Alert(title, text);
    Node& note = *Template::Read(page, "note")->Make();
    note.Find("Text")->Get<Text>()->SetText(text);
    note.Find("Close")->Get<Button>()->onClick.Add(&note, [] { FrameLoop::Quit(); });
    PlayShown(0);
    FrameLoop::Clear();
}

// Without a window, time passes as fast as the frames can be made.
double unseenTime = 0;
void CountTimeByFrames() {
    const double start = Clock::DeviceTime();
    Clock::SetSources([] { return unseenTime; }, [start] { return start + unseenTime; }, nullptr);
}

void PlayUnseen(const Options& options) {
    const auto play = [](double seconds) {
        constexpr double frame = 1 / 60.0;
        for (const double end = unseenTime + seconds; unseenTime < end && GoesOn(); unseenTime += frame)
            FrameLoop::Run(frame);
    };
    play(options.seconds);
    if (options.picture.empty()) return;
    Window::Open(Window::Mode::Offscreen, options.width, options.height);
    play(0.05);  // some frames: what is made ready while drawing shows from the next one on
}

void Play(const Options& options) {
    options.mode == Window::Mode::Shown ? PlayShown(options.seconds) : PlayUnseen(options);
    if (CountKills() < options.leastKills) Log::Error("only {0} monsters fell", CountKills());
    if (FrameLoop::IsQuitting() && options.seconds > 0) Log::Error("the game ended by itself");
    if (!options.picture.empty()) RenderTarget::Screen().Read().Save(options.picture);
}

// False when the scene is not there. The first frame opens it.
bool Start(const std::string& scene) {
    StartGame(scene);
    FrameLoop::Run(0);
    return !Scenes::GetCurrent().empty();
}
}  // namespace

int main(int count, char** words) {
    OpenMissingChannels();
    std::signal(SIGPIPE, SIG_IGN);  // that nobody reads the log any more ends no game
    const Options options = Read(count, words);
    if (!options.valid) {
        std::puts(
            "tarnholt [--offscreen | --no-drawing] [--size WxH] [--data FOLDER] [--seconds N] [--picture FILE.png] "
            "[--scene NAME] [--least-kills N]");
        return 2;
    }
    if (!options.data.empty()) Device::SetDataFolder(options.data);
    ListenToSignals();
    if (!Device::LockDataFolder()) return Tell(alreadyRunning, options), 1;
    if (!OpenWindow(options)) return 1;
    if (options.mode == Window::Mode::Shown)
        SoundDevice::Open();
    else
        CountTimeByFrames();
    Random::Seed(std::uint64_t(Clock::DeviceTime() * 1000));
    const bool started = Start(options.scene);
    if (started) Play(options);
    EndGame();
    if (!started) Tell(filesMissing, options);
    SoundDevice::Close();
    Window::Close();
    return Log::Count(LogKind::Error) + Log::Count(LogKind::Exception) == 0 ? 0 : 1;
}
