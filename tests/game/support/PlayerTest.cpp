/*
 * Gives each test a player whose saves, preferences and settings lie in a folder of its own, and
 * starts the player's authority on the packed tables. Start can run again within a test: Restart
 * keeps the folder and so the saves, while StartAnew deletes it first. Both clear the frame loop
 * beforehand, so that two games never run side by side.
 */
#include "tests/game/support/PlayerTest.h"

#include <unistd.h>

#include "engine/assets/Bundle.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/ads/AdController.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/OwnFolder.h"

PlayerTest::PlayerTest() : dataBefore(Device::GetDataFolder()) {
    folder = OwnFolder("player");
    remove_all(folder);
    Device::SetPackageFolder(BUILD_FOLDER "/content");
    Device::SetDataFolder(folder / "data");
    // Read again only now, after the data folder has changed, so that nothing from the former
    // folder remains.
    Preferences::Reload();
    Settings::Reload();
    std::shared_ptr<Bundle> bundle = Bundle::Open(BUILD_FOLDER "/content/gameassetbundle/tableres");
    // The lambda holds the bundle, which stays open for as long as this source is set.
    TableResMgr::Instance()->SetSource([bundle](const std::string& asset) { return bundle->Read(asset + ".bytes"); });
    AppHelper::CacheTab();
    Start();
}

PlayerTest::~PlayerTest() {
    // The game ends first, while its tables and folder still exist.
    FrameLoop::Clear();
    TableResMgr::Instance()->SetSource([](const std::string&) { return std::string(); });
    AppHelper::CacheTab();  // forgets the records too
    TableResMgr::Instance()->SetSource({});
    Device::SetDataFolder(dataBefore);
    Preferences::Reload();
    Settings::Reload();
    remove_all(folder);
}

void PlayerTest::Start() {
    Node& root = *Node::Create("Player");
    root.Add<RemoteSetControl>()->LoadCfg();
    root.Add<AdController>();
    CNetSys& net = *root.Add<CNetSys>();
    net._SysAwake();
    std::filesystem::create_directories(AssetPath::gameDBPath());
    net.LoadData();
    EXPECT_TRUE(net.CheckGameerror());
    net.WriteData();
    net.GameBegin();
    // Until here the first start has IsLogin answer false; after a restart the flag is still up
    // from before.
    FakeCore().login = true;
    Pump();
}

void PlayerTest::Pump() {
    // This bus goes first, so what its handlers queue on the other is delivered in the same call.
    NotifyNet::Event::Update();
    Notify::Event::Update();
}

void PlayerTest::Restart(double awaySeconds) {
    FrameLoop::Clear();
    // Restart(3600) lets the game start an hour later by the device's clock.
    deviceStart += awaySeconds;
    Start();
}

void PlayerTest::StartAnew() {
    FrameLoop::Clear();
    remove_all(folder);
    Preferences::Reload();
    Start();
}

bool PlayerTest::WasTold(int pageText) {
    const std::string& text = GameItemHelper::GetPageValue(pageText);
    const std::size_t open = text.find('{'), close = text.rfind('}');
    return std::ranges::any_of(std::exchange(FakePlayerPages().told, {}), [&](const std::string& told) {
        if (open == text.npos) return told == text;
        // Only the text before the first brace and after the last is compared: "Got {0} of {1}
        // coins" matches "Got 2 of 5 coins".
        return told.starts_with(text.substr(0, open)) && told.ends_with(text.substr(close + 1));
    });
}
