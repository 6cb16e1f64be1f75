// Before each test: puts new fakes above the floors, and takes back what a game chooses once for its whole run, so that
// the order of the tests does not matter.
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Text.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/resources/ABManager.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/types/GamePlatform.h"
#include "game/core/types/Language.h"
#include "tests/game/support/FakeAboveCore.h"
#include "tests/game/support/FakeAboveFight.h"
#include "tests/game/support/FakeAbovePlayer.h"

namespace {
struct Fakes : Object {
    Fakes() {
        AboveCore::Use(&core);
        AbovePlayer::Use(&player);
        AboveFight::Use(&fight);
        // Tips join the texts of windows in one list, in the order they come, so
        // PlayerTest::WasTold finds either kind.
        MessageTipSys::onShown.Add(this, [this](const std::string& text) { player.told.push_back(text); });
    }
    FakeAboveCore core;
    FakeAbovePlayer player;
    FakeAboveFight fight;
};
// Null between tests. The accessors at the end of the file dereference it, so they may be called
// only while a test runs, its fixture's constructor and destructor included.
std::unique_ptr<Fakes> fakes;

void ForgetTheLastGame() {
    Device::SetPackageFolder(BUILD_FOLDER "/content");
    Settings::Reload();
    ABManager::TryReLoadManifest();
    // FeatureTest and FightTest set their own systems afterwards, in their constructors.
    CGameRoot::SetSystems({});
    SetCurrentLanguage(Language::Chinese);
    SetCurrentPlatform(GamePlatform::Platform_China);
    Text::SetPlainFont(FontRole::Simplified);
    Pointers::SetEnabled(true);
}

struct Renewal : testing::EmptyTestEventListener {
    // gtest calls this before it constructs the fixture, so PlayerTest's constructor already finds
    // FakeCore() in place.
    void OnTestStart(const testing::TestInfo&) override {
        ForgetTheLastGame();
        fakes = std::make_unique<Fakes>();
    }
    void OnTestEnd(const testing::TestInfo&) override {
        fakes.reset();
        AboveCore::Use(nullptr);
        AbovePlayer::Use(nullptr);
        AboveFight::Use(nullptr);
    }
};
// Append runs while static objects are initialized, before any test; the comma then yields true as
// the value. gtest's list of listeners owns and deletes the Renewal.
const bool listening = (testing::UnitTest::GetInstance()->listeners().Append(new Renewal), true);
}  // namespace

FakeAboveCore& FakeCore() { return fakes->core; }
FakeAbovePlayer& FakePlayerPages() { return fakes->player; }
FakeAboveFight& FakeFightPages() { return fakes->fight; }

void FakeAboveCore::SetOfflineTime() { lastOnline = PlatformTime::Now(); }
