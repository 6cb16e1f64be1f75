#include "tests/game/support/GameTest.h"
#include "twins/activities.h"

namespace {
class ClosingTest : public GameTest {};
}  // namespace

// The day's kills are saved by the fifty while the game runs.
TEST_F(ClosingTest, NoKillIsForgotten) {
    Launch();
    const auto kills = [] { return Net().GetAchieveOne(AchieveEnum::E_KillMonster, true)->own; };
    Net().ReportProgress(AchieveEnum::E_KillMonster, 7);
    const int before = kills();
    Restart();
    EXPECT_GE(kills(), before);
}
