// The mask, the card's window and the page of ad buffs, in the started game and with the local video.
#include "engine/device/Device.h"
#include "game/core/framework/LuaManager.h"
#include "game/core/tables/Buffs.h"
#include "game/features/shop/AdBuffSys.h"
#include "game/player/ads/AdController.h"
#include "game/player/ads/AdInfo.h"
#include "tests/game/support/FakeVideo.h"
#include "tests/game/support/GameTest.h"

namespace {
// Ids of page texts with a gap for a number; Format fills the gap before the comparison.
constexpr int untilFreeText = 10387, skipsLeftText = 10429;

class VideoPages : public GameTest {
protected:
    VideoPages() {
        Device::SetReachable(false);  // the local video needs no network
        Launch();
    }
    // Reachability is set through a static call and outlives the fixture, so an empty value in
    // place of true or false ends what this test had chosen.
    ~VideoPages() override { Device::SetReachable({}); }

    // Each payment raises the counter, which lets a test tell a paid request from one that was
    // merely closed.
    void Ask() {
        AdController::Instance()->ShowPosAds(AdType::SignUp, [this] { ++paid; });
    }
    // Time passes in steps of one second, followed by six short frames for what is still to be
    // settled. Those six must stay well below a second together, or the limits tested to the
    // second would shift.
    void Wait(int seconds) {
        for (int i = 0; i < seconds; ++i) RunFrame(1);
        RunFrames(6);
    }
    // A failed ASSERT leaves only this helper and the calling test goes on, so the first failure
    // reported is the one to read.
    void WatchToTheEnd() {
        ASSERT_TRUE(IsOpen(SystemEnum::AdMask));
        Wait(17);
        ASSERT_FALSE(IsOpen(SystemEnum::AdMask));
        RunFrame(46);  // the pause
    }
    // Counts the cells in use from zero, so 2 is the third. The page must be open, since the cells
    // are taken from its view.
    static Node& Cell(int index) {
        return AdBuffSys::Instance()->GetView()->SkillFrame->GetCellsInUse()[index]->GetNode();
    }

    int paid = 0;
};

TEST_F(VideoPages, TheMaskShowsTimePassAndCountsDownToTheFreeOne) {
    Ask();
    Wait(6);
    EXPECT_EQ(TextOf("TipFreeText"), Format(PageText(untilFreeText), 3));
    EXPECT_NEAR(Find("Time/Fill")->Get<Image>()->GetFill(), 0.4, 0.05);
    Picture("mask");
    WatchToTheEnd();
    Ask();
    WatchToTheEnd();
    SetLanguage(Language::English);
    Ask();
    EXPECT_TRUE(Sees("NextFreeFlag") && !Sees("TipFreeFlag"));
    Picture("mask-free");
    WatchToTheEnd();
    // After three watched videos the fourth request opens no mask and pays within a few frames: 3
    // + 1 = 4.
    Ask();
    EXPECT_FALSE(IsOpen(SystemEnum::AdMask));
    RunFrames(6);
    EXPECT_EQ(paid, 4);
}

TEST_F(VideoPages, TheMaskOfASilentVideoGoesAfterAMinute) {
    const FakeVideo silent;
    // With the network there, the request goes to the fake, which tells nothing here, neither a
    // load nor an end.
    Device::SetReachable(true);
    Ask();
    // 59 seconds leave the mask open and 61 find it closed, which puts the limit between them.
    Wait(59);
    EXPECT_TRUE(IsOpen(SystemEnum::AdMask));
    Wait(2);
    EXPECT_FALSE(IsOpen(SystemEnum::AdMask));
    EXPECT_EQ(paid, 0);
}

TEST_F(VideoPages, ADevelopersScriptPaysASilentVideoAfterTwoSeconds) {
    FakeVideo video;
    Device::SetReachable(true);
    Ask();
    // The video reports its loading and then nothing more, so the payment below can come only from
    // the script.
    video.Tell(VideoNews::Loaded);
    Wait(14);
    LuaManager::Instance()->CallString("AdMaskSys.OpenAdMaskEditor()", "test");
    // One second after the script nothing is paid, after three it is; the two seconds count from
    // the call and not from the request.
    Wait(1);
    EXPECT_EQ(paid, 0);
    Wait(2);
    EXPECT_EQ(paid, 1);
    EXPECT_FALSE(IsOpen(SystemEnum::AdMask));
}

TEST_F(VideoPages, ACardHolderDeclinesSkipsOrWatches) {
    Net().BuyMonthCard(MonthCardType::CardTwo);
    Ask();
    EXPECT_EQ(TextOf("AdFreeNumTxt"), Format(PageText(skipsLeftText), 50));
    Picture("card");
    // Closing the window costs no skip and pays nothing. The free button takes one of the 50, and
    // watching takes none, hence two payments and 49 skips at the end.
    Tap("CloseBtn");
    Ask();
    Tap("FreeAdBtn");
    RunFrames(6);
    EXPECT_EQ(paid, 1);
    // The pause that WatchToTheEnd lets pass by itself has to be waited out by hand after a skip.
    RunFrame(46);
    SetLanguage(Language::English);
    Ask();
    Picture("card-en", 1624);
    Tap("WatchAdBtn");
    EXPECT_FALSE(IsOpen(SystemEnum::AdSelect));
    WatchToTheEnd();
    EXPECT_EQ(std::pair(paid, Net().GetMonthCardFreeNum()), std::pair(2, 49));
}

TEST_F(VideoPages, TheChosenBuffStartsWhateverThePageDoesMeanwhileAndIsThenExtended) {
    // The slot is made before a buff runs and is asked again at the end, so it has to give the
    // present state and not that of its making.
    const AdInfo slot(AdBuffTypeEnum::E_AttrBuff);
    PassLamp(111007);
    Tap("BtnAdBuff");
    const std::string first = TextOf("AdNameText");
    Tap(Cell(2));
    const std::string chosen = TextOf("AdNameText");
    EXPECT_NE(chosen, first);
    Picture("buffs");
    // Left alone, the page closes by itself within this time, yet the choice must be there when it
    // is opened again.
    Wait(21);
    EXPECT_FALSE(IsOpen(SystemEnum::AdBuff));
    AdBuffSys::OpenSys(slot.adType);
    EXPECT_EQ(TextOf("AdNameText"), chosen);
    Tap("TakeBtn");
    // Another kind of buff is opened while the video runs. The reward must still go to the kind
    // for which the button was pressed.
    AdBuffSys::OpenSys(AdBuffTypeEnum::E_DropBuff);
    WatchToTheEnd();
    EXPECT_FALSE(IsOpen(SystemEnum::AdBuff));
    EXPECT_EQ(slot.buffTab()->name(), chosen);

    // With the buff running, the same button goes straight to a video and opens no page.
    Tap("BtnAdBuff");
    EXPECT_FALSE(IsOpen(SystemEnum::AdBuff));
    WatchToTheEnd();
    EXPECT_GT(slot.leftTime(), 3000);
    SetLanguage(Language::English);
    AdBuffSys::OpenSys(AdBuffTypeEnum::E_DropBuff);
    Picture("buffs-en", 1624);
}
}  // namespace
