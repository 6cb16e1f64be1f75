#pragma once
// The whole game on an empty device, without drawing. Frames follow each other at once, on a clock that they move.
#include <filesystem>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/scene/Scene.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/start/GameStart.h"

class RunningGame {
public:
    explicit RunningGame(const char* name) : folder(std::filesystem::temp_directory_path() / name) {
        std::filesystem::remove_all(folder);
        Device::SetPackageFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
        Device::SetDataFolder(folder);
        Log::SetQuiet(true);
        Clock::SetSources([] { return now; }, [start = Clock::DeviceTime()] { return start + now; }, nullptr);
        Window::Open(Window::Mode::NoDrawing);
        StartGame("_app");
    }
    ~RunningGame() {
        EndGame();
        Clock::Reset();
        std::filesystem::remove_all(folder);
    }

    void RunFrame() {
        now += frame;
        FrameLoop::Run(frame);
    }
    // False when none is entered within a minute.
    bool WaitForMap() {
        for (int frames = 0; frames < mostFrames; ++frames) {
            RunFrame();
            if (MapSceneSys::Instance() && MapSceneSys::Instance()->HasEnterMap()) return true;
        }
        return false;
    }
    void GoToMap(std::uint32_t map) {  // behind the loading page
        Net().SetPlayMapEnter(map);
        MapSceneSys::Instance()->ChangeMap(map, true);
        WaitForMap();
    }

private:
    static constexpr double frame = 1 / 60.0;
    static constexpr int mostFrames = 3600;
    inline static double now = 0;
    std::filesystem::path folder;
};
