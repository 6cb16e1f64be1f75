#pragma once
// The authority of a new player on the real tables, without any page. The clock moves only with the test.
//
//     TEST_F(PlayerTest, …) { Net().AddCoin(5); Restart(); EXPECT_EQ(Net().GetCoin(), 5); }
#include "game/player/CNetSys.h"
#include "tests/engine/Harness.h"
#include "tests/game/support/FakeAboveCore.h"
#include "tests/game/support/FakeAbovePlayer.h"

class PlayerTest : public PageTest {
protected:
    PlayerTest();
    ~PlayerTest() override;

    static void Pump();  // delivers what is queued on both buses
    // Ends the game with its queued saves written, and starts it from the files so many seconds later.
    void Restart(double awaySeconds = 0);
    void StartAnew();                   // as a new player
    static bool WasTold(int pageText);  // by a tip or a window since the last call; arguments of the text aside

private:
    void Start();
    std::filesystem::path folder, dataBefore;
};
