/*
 * Checks what pages rely on in their controller: finding widgets, listeners that end with a visit,
 * room at the edges of tall screens, and letting go of pictures. Most tests build a small page
 * from text with Make and drive the controller directly, while the first loads a real page from
 * the built content. The window opens without drawing, so layout works without a screen.
 */
#include "game/core/resources/BaseUICtrl.h"

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/ui/Text.h"
#include "tests/engine/Harness.h"
#include "views/uimessagetip/UIConfirmWin.h"

namespace {
class BaseUICtrlTest : public EngineTest {
protected:
    BaseUICtrlTest() {
        Window::Open(Window::Mode::NoDrawing);
        Device::SetPackageFolder(BUILD_FOLDER "/content");
    }
    // Wraps the given widgets in a page that fills its parent and has a canvas and the controller
    // on its root, so they can be found by name below it.
    static Ref<BaseUICtrl> Make(std::string_view inside) {
        auto page = Template::Read("<Node fill='0'><Canvas/><BaseUICtrl/>" + std::string(inside) + "</Node>", "page");
        return page->Make()->Get<BaseUICtrl>();
    }
};
}  // namespace

TEST_F(BaseUICtrlTest, AGeneratedViewFindsItsWidgetsAndACopyItsOwn) {
    auto page = Assets::Load<Prefab>(std::string("uiprefabs/") + UIConfirmWinView::pagePath);
    ASSERT_TRUE(page);
    // Under a hidden parent the page is not shown, and its widgets must be found all the same.
    Node* hidden = Node::Create("hidden");
    hidden->Show(false);
    auto* view = page->Make(hidden)->Get<UIConfirmWinView>();
    auto* copy = view->GetNode().Copy()->Get<UIConfirmWinView>();
    for (UIConfirmWinView* each : {view, copy}) {
        ASSERT_TRUE(each->OkContent_Label);
        // A copy that kept the pointers of the original would pass the check for null but fail
        // here.
        EXPECT_TRUE(each->OkContent_Label->GetNode().IsBelow(each->GetNode()));
        EXPECT_EQ(each->CloseBG, each->GetNode().Find("CloseBG"));
    }
}

TEST_F(BaseUICtrlTest, LeavingTakesListenersAwayAndEnteringShowsThePage) {
    Ref<BaseUICtrl> view = Make("<Button name='Ok'/><Toggle name='Tab'/>");
    Ref<Button> button = view->GetNode().Find("Ok")->Get<Button>();
    Ref<Toggle> toggle = view->GetNode().Find("Tab")->Get<Toggle>();
    std::string calls;
    view->AddBtnListener(button, [&] { calls += "a"; });
    view->AddBtnListener(button, [&] { calls += "b"; });  // alone from now on
    view->AddBtnClickListeners(button, [&] { calls += "c"; });
    view->AddTogListener(toggle, [&](bool on) { calls += on ? "+" : "-"; });
    view->AddBtnListener(button, nullptr);
    button->Click();
    toggle->SetOn(true);
    // The second AddBtnListener replaced "a", AddBtnClickListeners added "c" behind "b", and the
    // null listener changed nothing.
    EXPECT_EQ(calls, "bc+");

    view->UILeave();
    EXPECT_FALSE(view->GetNode().IsActive());
    view->UIEnter();
    EXPECT_TRUE(view->GetNode().IsActive());
    button->Click();
    toggle->SetOn(false);
    // Entering shows the page but does not bring the listeners back, so a view has to add them at
    // each visit.
    EXPECT_EQ(calls, "bc+");
}

TEST_F(BaseUICtrlTest, ContentClearsTheEdgesOfTallScreens) {
    struct Case {
        int width, height;
        AlighType align;
        float position, lowerEdge;
    } cases[] = {
        {1080, 1920, AlighType::Align_bottom, 0, 0},
        {1080, 2340, AlighType::Align_bottom, 60, 60},
        {1080, 2340, AlighType::Align_stretch, 30, 60},
        {1080, 2340, AlighType::Align_top, 0, 0},
    };
    // On the tall screen, content at the bottom moves up by 60 as a whole. Stretched content
    // raises only its lower edge by 60, so its middle moves by half of that, 30. Content at the
    // top has nothing to clear below.
    for (const Case& each : cases) {
        Window::Resize(each.width, each.height);
        Ref<BaseUICtrl> view = Make("<Node name='ViewRoot' fill='0'/>");
        view->alignType = each.align;
        // The size and the alignment must be set before this call, which works out the position
        // from them.
        view->InitOnce();
        EXPECT_FLOAT_EQ(view->RootRect->GetAnchoredPosition().y, each.position);
        EXPECT_FLOAT_EQ(view->RootRect->GetOffsetMin().y, each.lowerEdge);
    }
    Window::Resize(750, 1334);
}

TEST_F(BaseUICtrlTest, PicturesGoWhenAskedOrWithTheView) {
    Ref<BaseUICtrl> view = Make("<Image name='One'/><Image name='Two'/>");
    std::shared_ptr<Sprite> sprite = Sprite::Make(Texture::White(), {0, 0, 4, 4}, {});
    Ref<Image> one = view->GetNode().Find("One")->Get<Image>(), two = view->GetNode().Find("Two")->Get<Image>();
    one->SetSprite(sprite);
    two->SetSprite(sprite);
    view->loadImg = {one};
    view->UILeave();
    // The test and both images hold the sprite. Leaving the page alone releases nothing.
    EXPECT_EQ(sprite.use_count(), 3);
    view->UnLoadRes();
    // Only the image listed in loadImg gives up its sprite; the other keeps it until the page is
    // destroyed.
    EXPECT_EQ(sprite.use_count(), 2);
    view->GetNode().Destroy();
    RunFrame();
    EXPECT_EQ(sprite.use_count(), 1);
}
