/*
 * Draws small pages offscreen and compares pixels, draw counts and shape versions with what
 * stacking, fading and cutting must give. A test builds a page from text, See runs a frame and
 * reads the screen back, and ColorAt turns a point of the page into a pixel's colour. Points count
 * from the middle of the page, so an image of size 200 in the middle reaches from -100 to 100.
 */
#include "engine/device/DrawPace.h"
#include "engine/draw/DrawOrder.h"
#include "engine/ui/Image.h"
#include "engine/ui/PageDrawing.h"
#include "tests/engine/Harness.h"

class DrawingTest : public PageTest {
protected:
    void SetUp() override {
        if (!Window::Open(Window::Mode::Offscreen, 375, 667)) GTEST_SKIP() << "no software GLES context here";
    }
    Picture See() {
        RunFrame();
        return RenderTarget::Screen().Read();
    }
    std::string ColorAt(const Picture& picture, Vec2 page) {
        const Vec2 point = Canvas::ToScreen(Vec3(page, 0));
        // The two count rows from opposite ends: in a picture 667 high, a screen y of 0 is row
        // 666.
        const std::uint8_t* p = picture.At(int(point.x), picture.height - 1 - int(point.y));
        return Format("{0} {1} {2}", p[0], p[1], p[2]);
    }
};

TEST_F(DrawingTest, LaterNodesLieOnTopAndCanvasesGoByOrder) {
    Node& root = *Node::Create("Root");
    const auto page =
        Template::Read(R"(<Node fill="0"><Canvas order="1"/><Image name="Low" size="300 300" color="#ff0000"/>
        <Image name="High" size="100 100" color="#00ff00"/><Image name="Own" size="200 200" color="#ffff00"><Canvas ownSorting="1" order="3"/></Image></Node>)",
                       "a");
    const auto other =
        Template::Read(R"(<Node fill="0"><Canvas order="2"/><Image size="400 50" color="#0000ff"/></Node>)", "b");
    // The page with the higher order is made first, so it can lie on top only by its order, not by
    // its place in the tree.
    Node* upper = other->Make(&root);
    Node* lower = page->Make(&root);
    Picture seen = See();
    EXPECT_EQ(ColorAt(seen, {0, 0}), "255 255 0") << "a canvas inside a page may lie above other pages";
    EXPECT_EQ(ColorAt(seen, {120, 0}), "0 0 255");
    EXPECT_EQ(ColorAt(seen, {120, 120}), "255 0 0");
    lower->Find("Own")->Show(false);
    upper->Get<Canvas>()->sortingOrder = 0;
    seen = See();
    EXPECT_EQ(ColorAt(seen, {0, 0}), "0 255 0");
    EXPECT_EQ(ColorAt(seen, {180, 0}), "0 0 255");
}

TEST_F(DrawingTest, ABackdropSparesWhatIsBelowOnlyWhileNothingShowsThrough) {
    Node& root = *Node::Create("Root");
    const auto make = [&](const char* text) { return Template::Read(text, "page")->Make(&root); };
    Node* below = make(R"(<Node fill="0"><Canvas order="1"/><Image fill="0" color="#ff0000"/></Node>)");
    Node* cover = make(R"(<Node fill="0"><Canvas order="2"/><CanvasGroup/>
        <Image name="Ground" fill="0" color="#000000"><Backdrop/></Image></Node>)");
    make(R"(<Node fill="0"><Canvas order="3"/><Image size="50 50" color="#0000ff"/></Node>)");
    EXPECT_EQ(ColorAt(See(), {0, 0}), "0 0 255");
    // The two draws are the black ground and the blue square; the red page under the full ground
    // is left out.
    EXPECT_EQ(Gpu::CountDraws(), 2);
    EXPECT_TRUE(DrawPace::IsWorldCovered());

    // The page below changes while it is spared, and a frame passes before the cover turns thin.
    // Black at 0.8 over the new green leaves 0.2 * 255 = 51; a stale picture would show red.
    below->GetBelow<Image>()->SetColor({0, 1, 0, 1});
    RunFrame();
    cover->Get<CanvasGroup>()->alpha = 0.8f;
    EXPECT_EQ(ColorAt(See(), {200, 0}), "0 51 0") << "with what changed meanwhile";
    EXPECT_FALSE(DrawPace::IsWorldCovered());
    cover->Get<CanvasGroup>()->alpha = 1;
    cover->Find("Ground")->SetLocalPosition({100, 0, 0});
    EXPECT_EQ(ColorAt(See(), {-350, 0}), "0 255 0") << "it slides in";
}

TEST_F(DrawingTest, GroupsFadeAndClipsCut) {
    Open(
        R"(<Node fill="0"><Node name="Clip" size="200 200"><ClipArea/><Image name="A" size="400 100" color="#ffffff"/></Node></Node>)");
    DrawOrder::SetBackground({0, 0, 0, 1});
    EXPECT_EQ(ColorAt(See(), {90, 0}), "255 255 255");
    EXPECT_EQ(ColorAt(See(), {110, 0}), "0 0 0");
    At("Clip").Add<CanvasGroup>()->alpha = 0.5f;
    EXPECT_EQ(ColorAt(See(), {90, 0}), "128 128 128");
    // A clip 300 wide has its edge at 150 instead of 100, so 110 comes into view, with the same
    // half of white over black: 128.
    At("Clip").GetRect()->SetWidth(300);
    EXPECT_EQ(ColorAt(See(), {110, 0}), "128 128 128");
}

TEST_F(DrawingTest, TheLastWidgetThatIsHiddenGoesAlsoAfterAHitTest) {
    Open(R"(<Node fill="0"><Image name="Only" size="100 100" color="#ffffff"/></Node>)");
    DrawOrder::SetBackground({0, 0, 0, 1});
    EXPECT_EQ(ColorAt(See(), {0, 0}), "255 255 255");
    At("Only").Show(false);
    // The hit test comes between the change and the frame. It must not use up the news that the
    // page is empty, or the white square would stay.
    Pointers::HitsAt({0, 0});
    EXPECT_EQ(ColorAt(See(), {0, 0}), "0 0 0");
}

// Pages are put together from parts that move, and effects raise what they stand on while it is shown.
TEST_F(DrawingTest, CanvasesFollowWhatIsAroundThem) {
    DrawOrder::SetBackground({0, 0, 0, 1});
    Open(R"(<Node fill="0"><Canvas/><Node name="Faded" fill="0"><CanvasGroup alpha="0.5"/>
        <Image name="Own" size="100 100" color="#ffffff"><Canvas ownSorting="1" order="3"/></Image></Node>
        <Image name="Part" size="300 300" color="#ff0000"><Canvas/></Image><Image name="Over" size="200 200" color="#0000ff"/></Node>)");
    // Own lies above Over by its order 3 and still takes the 0.5 of the group around it: half
    // white over blue.
    EXPECT_EQ(ColorAt(See(), {0, 0}), "128 128 255");
    // Own has to leave before Faded is destroyed, or it would go with its parent.
    At("Faded/Own").SetParent(&At(""));
    At("Faded").Destroy();
    RunFrame();
    EXPECT_EQ(ColorAt(See(), {0, 0}), "255 255 255");
    EXPECT_EQ(ColorAt(See(), {80, 0}), "0 0 255");
    At("Part").Get<Canvas>()->sortingOrder = 1;
    At("Part").Get<Canvas>()->ownSorting = true;
    EXPECT_EQ(ColorAt(See(), {80, 0}), "255 0 0");
    At("Part").Get<Canvas>()->ownSorting = false;
    EXPECT_EQ(ColorAt(See(), {80, 0}), "0 0 255");
}

namespace {
class Model : public Component, public DrawnInPage {
public:
    // Paints the whole window, so a widget still seen afterwards must have been drawn later. The
    // scissor is set first because a clear keeps to it.
    void DrawInPage(const PageView& view) override {
        Gpu::SetScissor(Area{0, 0, 375, 667});
        Gpu::Clear(Color{0, 1, 0, 1}, false);
        alpha = view.alpha;
    }
    float alpha = 0;
};
}  // namespace

TEST_F(DrawingTest, OtherThingsKeepTheirPlaceBetweenWidgets) {
    Open(
        R"(<Node fill="0"><Image fill="0" color="#ff0000"/><Node name="Model"/><Image name="Front" size="100 100" color="#0000ff"/></Node>)");
    auto* model = At("Model").Add<Model>();
    const Picture seen = See();
    EXPECT_EQ(ColorAt(seen, {0, 0}), "0 0 255");
    EXPECT_EQ(ColorAt(seen, {200, 200}), "0 255 0");
    EXPECT_TRUE(model->IsInPage());
    EXPECT_EQ(model->alpha, 1);
}

// The texture of characters begins anew when it is full; what is on the screen must come back.
TEST_F(DrawingTest, TextsOutliveAFullTextureOfCharacters) {
    Open(R"(<Node fill="0"><Text name="T" size="600 200" text="一个文字 Text" fontSize="80"/></Node>)");
    const Picture before = See();
    const std::uint32_t era = Fonts::GetEra();
    // Asks for large characters until the era changes. The limit keeps the loop finite; reaching
    // it would leave nothing to prove, hence the assertion.
    for (char32_t c = 0x4e00; Fonts::GetEra() == era && c < 0x9000; ++c) Fonts::Get({.size = 120}, c);
    ASSERT_NE(Fonts::GetEra(), era);
    EXPECT_EQ(See().pixels, before.pixels);
}

TEST_F(DrawingTest, TheTextureGrowsForAScreenFullOfCharacters) {
    auto draw = [] {
        for (char32_t c = 0x4e00; c < 0x4e00 + 1300; ++c) Fonts::Get({.size = 60}, c);
    };
    draw();
    draw();
    const std::uint32_t era = Fonts::GetEra();
    // The first two rounds may still begin the texture anew; by the third all 1300 characters must
    // fit at once, or each round would throw out what the next needs.
    draw();
    EXPECT_EQ(Fonts::GetEra(), era);
}

TEST_F(DrawingTest, AnUnchangedPageIsDrawnInFewCallsWithoutNewShapes) {
    std::string cells;
    for (int i = 0; i < 60; ++i)
        cells += Format("<Image color=\"#{0}0{0}0{0}0\"><Text text=\"{0}\" fill=\"0\"/></Image>", i % 10);
    Open(R"(<Node fill="0"><Node size="700 700"><GridGroup cell="60 60"/>)" + cells + "</Node></Node>");
    See();
    EXPECT_LE(Gpu::CountDraws(), 10) << "of 120 widgets";
    auto* text = page->GetBelow<Text>();
    // An equal version after three more frames shows that the text's shape was kept, not built
    // again.
    const std::uint32_t version = text->GetShapeVersion();
    RunFrames(3);
    EXPECT_EQ(text->GetShapeVersion(), version);
}
