/*
 * Checks the page that pays for the time away: what it shows, what it pays, what videos add and
 * how the guide leads to it. ComeBackAfter empties the page before it restarts the game with the
 * clock moved on, so that just the chosen hours are counted. Shown reads an amount from the page's
 * list, and the tests compare it with what the stock in Net() gains.
 */
#include "game/features/modes/OfflineRewardSys.h"

#include "game/features/common/ItemGrid.h"
#include "game/features/guide/GuideSys.h"
#include "tests/game/features/modes/ModesTest.h"
#include "views/uiachieve/UIOfflineReward.h"

namespace {
constexpr std::uint32_t whetstone = 210001;  // one for each minute

class OfflineRewardSysTest : public ModesTest {
protected:
    void Open() {
        CGameRoot::CloseAllOverlapState();
        Tap("OfflineRewardBtn");
    }
    void ComeBackAfter(int hours) {
        Launch(30);
        Open();
        Tap("TakeBtn");
        Restart(hours * 3600);
        Open();
    }
    // An item without a cell counts as 0, so an empty page needs no case of its own.
    static std::int64_t Shown(std::uint32_t item) {
        for (const ItemBase& cell : OfflineRewardSys::Instance()->GetView()->ScrollLooper->GetItems())
            if (!cell.IsNullData() && cell.ItemID == item) return cell.ItemNum();
        return 0;
    }
};
}  // namespace

TEST_F(OfflineRewardSysTest, EightHoursAwayPayWhatThePageShowsOnce) {
    ComeBackAfter(8);
    Picture("offline");
    const std::int64_t coins = Shown(AppHelper::coin_stone), stones = Shown(whetstone);
    EXPECT_GT(coins, 0);
    EXPECT_EQ(stones, 8 * 60);
    // Aims before the stocks are read, to leave little time for the fight to add coins between the
    // reading and the payment.
    Aim("TakeBtn");
    const std::uint64_t coinsBefore = Net().GetCoin();
    const int stonesBefore = Net().GetItemNum(whetstone);
    Press("");
    // Asks for the rewards again right after the press. It must be refused, and a second payment
    // would show in the exact count of whetstones.
    OfflineRewardSys::Instance()->TakeRewards();
    EXPECT_TRUE(WasTold(100105));
    EXPECT_NEAR(double(Net().GetCoin() - coinsBefore), double(coins), 200) << "but for a kill meanwhile";
    EXPECT_EQ(Net().GetItemNum(whetstone) - stonesBefore, stones);

    Restart();
    Open();
    EXPECT_EQ(Shown(AppHelper::coin_stone), 0);
    Picture("offline-empty");
    Tap("WatchAdBtn");
    EXPECT_TRUE(WasTold(803354)) << "no video is spent on nothing";
}

TEST_F(OfflineRewardSysTest, VideosRaiseTheLimitAndAddAHalf) {
    ComeBackAfter(30);
    // Thirty hours exceed the limit, so the amount is cut off and can grow for the same absence
    // once a video raises the limit.
    const std::int64_t capped = Shown(AppHelper::coin_stone);
    Tap("AddTimeBtn");
    ASSERT_TRUE(RunUntil([capped] { return Shown(AppHelper::coin_stone) > capped; }, 30));
    WaitForVideo();
    const double coins = double(Shown(AppHelper::coin_stone));
    const std::uint64_t before = Net().GetCoin();
    Tap("WatchAdBtn");
    ASSERT_TRUE(RunUntil([] { return !IsOpen(SystemEnum::OfflineReward); }, 30));
    // With 1000 coins shown, 1500 are expected, give or take 10 for kills in the meantime.
    EXPECT_NEAR(double(Net().GetCoin() - before), 1.5 * coins, 0.01 * coins);
}

TEST_F(OfflineRewardSysTest, TheGuideLeadsFromTheTownToTheListOfMaps) {
    Launch(Guide::On);
    // Marks the first steps as done beforehand, so that the guide can be opened at 8001.
    for (const std::uint32_t step : {1001u, 1002u, 1003u}) Net().RecordGuidID(step);
    PassLamp(111010);
    Tap("Button_Fourt");
    GuideSys::OpenGuidePage(8001);
    for (const auto& [step, button] :
         {std::pair(8001u, "Button_Battle"), std::pair(8002u, "OfflineRewardBtn"), std::pair(8005u, "RefreshBtn")}) {
        ASSERT_TRUE(RunUntil([step = step] { return GuideSys::IsShowing(step); })) << step;
        // The guide's own button has to lie over the centre of the real one, so that the player is
        // led to the right place.
        const Area hole = Aim("Click_Button").GetRect()->GetWorldArea();
        EXPECT_TRUE(hole.Contains(Find(button)->GetRect()->GetWorldArea().Center())) << step;
        Tap("Click_Button");
        EXPECT_TRUE(RunUntil([step = step] { return Net().GuildIsDone(step); })) << step;
    }
}
