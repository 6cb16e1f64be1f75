#include "tools/playtest/play/Session.h"

#include <unistd.h>

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "engine/draw/Gpu.h"
#include "engine/scene/Scene.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/start/GameStart.h"
#include "tools/playtest/play/Grow.h"

namespace {
constexpr double longestStart = 30;
constexpr const char* languageKey = "LanguageSetting";  // counts from 1

// In memory where that can be had: a long run writes many thousand saves.
std::filesystem::path MakeOwnFolder() {
    const std::filesystem::path memory = "/dev/shm";
    const auto folder =
        (exists(memory) ? memory : std::filesystem::temp_directory_path()) / Format("tarnholt-{0}", getpid());
    remove_all(folder);
    return folder;
}

void UseDataFolder(const std::filesystem::path& folder) {
    Device::SetDataFolder(folder);
    Preferences::Reload();
    Settings::Reload();
}
}  // namespace

Session::Session(HandClock clock, const Setup& setup)
    : clock(clock), frameSeconds(1.0 / setup.framesASecond), dataBefore(Device::GetDataFolder()) {
    if (setup.data.empty()) ownFolder = MakeOwnFolder();
    Device::SetPackageFolder(setup.package);
    UseDataFolder(setup.data.empty() ? ownFolder / "data" : setup.data);
    if (!setup.data.empty() && !Device::LockDataFolder()) throw PlayFailure("a running game uses that data folder");
    if (setup.language != Language::None) Preferences::SetInt(languageKey, int(setup.language) + 1);
    Device::SetAddressOpener([](const std::string&) { return true; });
    Window::Open(Window::Mode::NoDrawing, setup.width, setup.height);
    MessageTipSys::onShown.Add(&listener, [this](const std::string& text) { tips.push_back(text); });
}

Session::~Session() {
    EndGame();
    Pointers::SetEnabled(true);
    SetCurrentLanguage(Language::Chinese);
    Device::SetAddressOpener(nullptr);
    UseDataFolder(dataBefore);
    if (!ownFolder.empty()) remove_all(ownFolder);
}

void Session::Start() {
    StartGame("_app");
    if (!RunUntil(IsPlaying, longestStart)) throw PlayFailure("the game did not start");
}

void Session::Launch(int level, Guide guide, Keepsakes keepsakes) {
    Start();
    if (guide == Guide::Off)
        for (const auto& step : GetAllRecord<ResGuideData>()) Net().RecordGuidID(step->tab_data.id);
    if (level > 1) {
        GrowPlayer(Net(), level);
        if (keepsakes == Keepsakes::All) AddKeepsakes(Net());
        Restart();
        tips.clear();
    }
    if (guide == Guide::On) return;
    CGameRoot::CloseAllOverlapState();
    RunFrame();
}

void Session::Restart(double awaySeconds) {
    EndGame();
    // What a new process would not inherit.
    Pointers::SetEnabled(true);
    clock.deviceStart += awaySeconds;
    Start();
}

bool Session::IsPlaying() {
    return MapSceneSys::Instance() && MapSceneSys::Instance()->HasEnterMap() && Pointers::IsEnabled();
}

void Session::RunFrame() {
    clock.now += frameSeconds;
    FrameLoop::Run(frameSeconds);
    onFrame.Raise();
}

void Session::RunSeconds(double seconds) {
    for (long left = std::lround(seconds / frameSeconds); left > 0; --left) RunFrame();
}

bool Session::RunUntil(const std::function<bool()>& condition, double seconds) {
    for (const double end = clock.now + seconds; !condition(); RunFrame())
        if (clock.now >= end) return false;
    return true;
}

Picture Session::TakePicture() {
    const int width = Window::GetWidth(), height = Window::GetHeight();
    if (!Window::Open(Window::Mode::Offscreen, width, height)) throw PlayFailure("no picture can be drawn here");
    RunFrame();
    RunFrame();  // what is made ready while drawing shows from the second frame on
    Picture picture = RenderTarget::Screen().Read();
    Window::Open(Window::Mode::NoDrawing, width, height);
    return picture;
}
