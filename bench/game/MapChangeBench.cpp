#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/scene/Scene.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/start/GameStart.h"

namespace {
// From one land to another behind the loading page, in the whole game. Frames follow each other at once, so the page's
// fixed waits cost only their few frames.
void MapChange(benchmark::State& state) {
    constexpr double frame = 1 / 60.0;
    constexpr int mostFrames = 3600;
    constexpr std::uint32_t maps[] = {111001, 121001};
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "bench-map-change";
    static double now = 0;
    const auto playUntilEntered = [] {
        for (int frames = 0; frames < mostFrames; ++frames) {
            now += frame;
            FrameLoop::Run(frame);
            if (MapSceneSys::Instance() && MapSceneSys::Instance()->HasEnterMap()) return true;
        }
        return false;
    };
    std::filesystem::remove_all(folder);
    Device::SetPackageFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    Device::SetDataFolder(folder);
    Log::SetQuiet(true);
    Clock::SetSources([] { return now; }, [start = Clock::DeviceTime()] { return start + now; }, nullptr);
    Window::Open(Window::Mode::NoDrawing);
    StartGame("_app");
    if (!playUntilEntered()) state.SkipWithError("the game did not start");
    std::size_t turn = 0;
    for (auto _ : state) {
        const std::uint32_t map = maps[turn++ % std::size(maps)];
        CNetSys::Instance()->SetPlayMapEnter(map);
        MapSceneSys::Instance()->ChangeMap(map, true);
        playUntilEntered();
    }
    EndGame();
    Clock::Reset();
    std::filesystem::remove_all(folder);
}
BENCHMARK(MapChange)->Unit(benchmark::kMillisecond);
}  // namespace
