// Puts new fakes above the floors before each test.
#include <gtest/gtest.h>

#include "game/core/framework/PlatformTime.h"
#include "game/core/resources/MessageTipSys.h"
#include "tests/game/support/FakeAboveCore.h"
#include "tests/game/support/FakeAboveFight.h"
#include "tests/game/support/FakeAbovePlayer.h"

namespace {
struct Fakes : Object {
    Fakes() {
        AboveCore::Use(&core);
        AbovePlayer::Use(&player);
        AboveFight::Use(&fight);
        MessageTipSys::onShown.Add(this, [this](const std::string& text) { player.told.push_back(text); });
    }
    FakeAboveCore core;
    FakeAbovePlayer player;
    FakeAboveFight fight;
};
std::unique_ptr<Fakes> fakes;

struct Renewal : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { fakes = std::make_unique<Fakes>(); }
    void OnTestEnd(const testing::TestInfo&) override {
        fakes.reset();
        AboveCore::Use(nullptr);
        AbovePlayer::Use(nullptr);
        AboveFight::Use(nullptr);
    }
};
const bool listening = (testing::UnitTest::GetInstance()->listeners().Append(new Renewal), true);
}  // namespace

FakeAboveCore& FakeCore() { return fakes->core; }
FakeAbovePlayer& FakePlayerPages() { return fakes->player; }
FakeAboveFight& FakeFightPages() { return fakes->fight; }

void FakeAboveCore::SetOfflineTime() { lastOnline = PlatformTime::Now(); }
