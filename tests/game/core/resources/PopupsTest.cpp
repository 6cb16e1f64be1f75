// The small shared windows.
#include "engine/draw/Particles.h"
#include "engine/script/Script.h"
#include "game/core/framework/GameCountDown.h"
#include "game/core/resources/AchievementGainSys.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/HandleWinSys.h"
#include "game/core/resources/MaskTransfer.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/resources/UICommonSys.h"
#include "game/core/resources/UIMaskSys.h"
#include "game/core/tables/TableResMgr.h"
#include "tests/game/SystemTest.h"

namespace {
// HandleWinSys and MessageTipSys have no row here; the tests use them without one.
struct PopupsTest : SystemTest {
    PopupsTest()
        : SystemTest({Row<UIMaskSys>(SystemEnum::UIMask), Row<UICommonSys>(SystemEnum::Common),
                      Row<AchievementGainSys>(SystemEnum::AchievementGain), Row<ConfirmWinSys>(SystemEnum::ConfirmWin),
                      Row<MaskTransfer>(SystemEnum::MaskTransfer)}) {}
};
}  // namespace

TEST_F(PopupsTest, MaskShowsTheLastText) {
    UIMaskSys::OpenSys("one");
    LookAt<UIMaskPageView>();
    // The window is already open, so the page looked at before has to take the new text.
    UIMaskSys::OpenSys("two");
    EXPECT_EQ(Read("BlackMask_Image/Content_Text"), "two");
    UIMaskSys::CloseSys();
    EXPECT_FALSE(IsShown(""));
}

TEST_F(PopupsTest, ActionButtonActsOnce) {
    int gathered = 0;
    HandleWinSys::OpenWin(HandleType::Collect, [&] { ++gathered; });
    LookAt<UIHandleWinView>();
    EXPECT_TRUE(Get<Image>("HandleBtn_Button/Icon_Image").GetSprite());
    Press("HandleBtn_Button");
    // The press has used up the action and closed the window, so this finds nothing to do and the
    // count stays 1.
    HandleWinSys::TryPickUp();
    EXPECT_EQ(gathered, 1);
    EXPECT_FALSE(IsShown(""));
    // The action opens the next window while the first is still being handled. The old action has
    // to be cleared before it runs; cleared afterwards, it would take the new one along and
    // gathered would stay 1.
    HandleWinSys::OpenWin(HandleType::Sleep, [&] { HandleWinSys::OpenWin(HandleType::Dig, [&] { gathered = 10; }); });
    HandleWinSys::TryPickUp();  // the next one opens from within
    HandleWinSys::TryPickUp();
    EXPECT_EQ(gathered, 10);
}

TEST_F(PopupsTest, BannerOpensForScriptsOnlyAndCloses) {
    AchievementGainSys::OpenSys("uis/windows/victory");
    EXPECT_FALSE(CGameRoot::SystemIsOn(SystemEnum::AchievementGain));
    // OpenSys has left the state closed. The fields are set by hand before the state is opened,
    // and flowTime is a moment on the real clock, not a length of time.
    AchievementGainSys& banner = *AchievementGainSys::Instance();
    banner.iconPath = "uis/windows/victory";
    banner.flowTime = Clock::Real() + 2;
    CGameRoot::OverlapState(SystemEnum::AchievementGain);
    LookAt<UIAchievementGainPageView>();
    EXPECT_TRUE(Get<Image>("ViewRoot/bgImage").GetSprite());
    RunSeconds(1.9);
    EXPECT_TRUE(CGameRoot::SystemIsOn(SystemEnum::AchievementGain));
    RunSeconds(0.2);
    EXPECT_FALSE(CGameRoot::SystemIsOn(SystemEnum::AchievementGain));
}

TEST_F(PopupsTest, EffectsLieAtTheirPlaceAndGoBack) {
    constexpr std::uint32_t levelUp = 11200019;
    // The lambda below holds the bundle by its shared_ptr, so the tables stay readable until the
    // source is replaced at the end.
    std::shared_ptr<Bundle> tables = Assets::Open("tableres");
    TableResMgr::Instance()->SetSource(
        [tables](const std::string& asset) { return std::optional(tables->Load<Bytes>(asset)->text); });
    Scenes::Find("CGameRoot")->Add<GameCountDown>();
    for (int place = 0; place <= 3; ++place) UICommonSys::ShowCommonUIFx(levelUp, EFxPos(place));
    LookAt<UICommonView>();
    for (const char* place : {"Top", "Center", "Bottom"}) EXPECT_EQ(At(place).GetChildren().size(), 1u) << place;
    // Top, Center and Bottom are three children, and the effect without a place of its own is the
    // fourth.
    EXPECT_EQ(page->GetChildren().size(), 4u);  // an unknown place is the page itself
    RunSeconds(3);
    GameCountDown::Instance()->UpdateImp();
    EXPECT_FALSE(page->GetBelow<Particles>(false));
    TableResMgr::Instance()->SetSource({});
}

TEST_F(PopupsTest, AScriptAsksFadesAndOffersAButton) {
    std::string said;
    Object listener;
    MessageTipSys::onShown.Add(&listener, [&](const std::string& text) { said += text + " "; });
    Script lua;
    // The script goes through three windows. The Ok button closes the question and starts a fade,
    // the fade calls its first function while input is off, which says "false", and then offer
    // opens the button whose press says "dug".
    ASSERT_TRUE(lua.Run(R"(
        local say = MessageTipSys.ShowMessage
        local function offer() HandleWinSys.OpenWin(HandleType.Dig, function() say("dug") end) end
        ConfirmWinSys.OpenSys("Go on?", function()
            ConfirmWinSys.Close()
            MaskTransfer.OnShow(function() say(tostring(CGameRoot.Instance().EnableUIEvent)) end, offer)
        end, 0))",
                        "popups"));
    LookAt<UIConfirmWinView>();
    RunSeconds(0.5);
    Press("ViewRoot/Tweener/BtnGrid/OkBtn_Button");
    RunSeconds(1);
    LookAt<UIHandleWinView>();
    Press("HandleBtn_Button");
    EXPECT_EQ(said, "false dug ");
}
