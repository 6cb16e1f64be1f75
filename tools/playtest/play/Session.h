#pragma once
// The real game, from its start on, on a clock that only the caller moves and without drawing. The same seed and the
// same calls give the same game. There is one session at a time.
//
//     Session game(clock, {.package = "build/content"});
//     game.Launch(30);
//     game.Restart(8 * 3600);
#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/draw/Picture.h"
#include "game/core/types/Language.h"

// What a player could not do, or what the game did wrong.
struct PlayFailure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The two times that the engine's clock reads, in seconds. Whoever owns them has made them its sources.
struct HandClock {
    double& now;          // real time since the program's start
    double& deviceStart;  // wall time at that start
};

class Session {
public:
    static constexpr double frame = 1.0 / 60;
    static constexpr double popupSeconds = 0.3;  // until a window has finished opening

    struct Setup {
        std::filesystem::path package;  // the packed content
        std::filesystem::path data;     // the player's files; without it an empty folder that goes with the session
        int width = 750, height = 1334;
        Language language = Language::None;  // None leaves what the preferences say
        int framesASecond = 60;              // from 12; fewer are played sooner, in the same fixed steps
    };
    Session(HandClock clock, const Setup& setup);
    ~Session();

    // Up to the first map. A level above 1 first makes a plausible player of it. Without the guide, all its steps count
    // as done and nothing is open over the battle screen.
    enum class Guide { Off, On };
    enum class Keepsakes { None, All };  // see Grow.h
    void Launch(int level = 1, Guide guide = Guide::Off, Keepsakes keepsakes = Keepsakes::None);
    void Start();                          // as the save is; what opens by itself at a start stays open
    void Restart(double awaySeconds = 0);  // the same, after an end with all saves written
    static bool IsPlaying();               // a map is entered, and neither loading page nor fade is up

    void RunFrame();
    void RunSeconds(double seconds);
    bool RunUntil(const std::function<bool()>& condition, double seconds);  // false when it did not come to hold
    void Sleep(double seconds) { clock.now += seconds; }                    // the device does, with the game open
    double GetTime() const { return clock.now; }
    Picture TakePicture();  // of the next frame

    std::vector<std::string> tips;  // every message that rose, until the caller takes it
    Signal<> onFrame;               // after each

private:
    HandClock clock;
    double frameSeconds;
    std::filesystem::path ownFolder, dataBefore;
    Object listener;
};
