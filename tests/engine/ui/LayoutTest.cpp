/*
 * Builds pages from text, changes them and compares the world areas of their nodes with sums done
 * by hand. An area is its lower left corner and its size, with 0 0 in the middle of the page and y
 * going up. Places that hang on anchors can be read right after a change, while groups and fitters
 * work later: a test runs a frame or calls Layout::Now before it reads what they set.
 */
#include "engine/ui/Layout.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "tests/engine/Harness.h"

class LayoutTest : public PageTest {
protected:
    Area AreaOf(std::string_view path) {
        const Area area = At(path).GetRect()->GetWorldArea();
        auto round = [](float value) { return std::round(value * 100) / 100; };
        return {round(area.x), round(area.y), round(area.width), round(area.height)};
    }
};
void PrintTo(const Area& area, std::ostream* out) {
    *out << area.x << " " << area.y << " " << area.width << " " << area.height;
}

TEST_F(LayoutTest, RectanglesFollowTheirParents) {
    Open(R"(<Node fill="0"><Node name="P" size="200 100" at="50 0">
        <Node name="Fill" fill="10 20 30 40"/>
        <Node name="Corner" anchor="top right" size="20 10" at="-5 -5"/>
        <Node name="Bar" anchor="bottom wide" size="-20 8"/>
    </Node></Node>)");
    // P spans x from -50 to 150 and y from -50 to 50. Fill has its margins as left, bottom, right,
    // top: 200 - 10 - 30 = 160 wide, 100 - 20 - 40 = 40 high.
    EXPECT_EQ(AreaOf("P"), (Area{-50, -50, 200, 100}));
    EXPECT_EQ(AreaOf("P/Fill"), (Area{-40, -30, 160, 40}));
    EXPECT_EQ(AreaOf("P/Corner"), (Area{125, 35, 20, 10}));
    EXPECT_EQ(AreaOf("P/Bar"), (Area{-40, -50, 180, 8}));
    At("P").GetRect()->SetSize({400, 100});
    EXPECT_EQ(AreaOf("P/Fill"), (Area{-140, -30, 360, 40}));
    EXPECT_EQ(AreaOf("P/Corner"), (Area{225, 35, 20, 10}));

    Rect& corner = *At("P/Corner").GetRect();
    corner.GetNode().SetLocalPosition({0, 0, 0});
    // Corner's top right point now lies in the middle of P, half of 400 by 100 from its anchor.
    // With P 200 wide again the anchor is at x 150, and the area begins at 150 - 200 - 20 = -70.
    EXPECT_EQ(corner.GetAnchoredPosition(), Vec2(-200, -50)) << "a move of the node counts";
    At("P").GetRect()->SetSize({200, 100});
    EXPECT_EQ(AreaOf("P/Corner"), (Area{-70, -10, 20, 10})) << "and is kept when the parent changes";
    Rect& fill = *At("P/Fill").GetRect();
    // Only the lower edge moves, and past the upper one: 100 - 80 - 40 gives -20, which is kept as
    // it is.
    fill.SetOffsetMin(fill.GetOffsetMin() + Vec2(0, 60));
    EXPECT_EQ(fill.GetOffsetMax(), Vec2(-30, -40));
    EXPECT_EQ(fill.GetHeight(), -20);
}

TEST_F(LayoutTest, ANewParentKeepsThePlaceAskedFor) {
    Open(
        R"(<Node fill="0"><Node name="A" size="200 100" at="50 0"><Node name="X" anchor="left" size="20 20" at="10 0"/></Node><Node name="B" size="100 100" at="-100 0"/></Node>)");
    Node& x = At("A/X");
    const Area before = AreaOf("A/X");
    x.SetParent(&At("B"));
    EXPECT_EQ(AreaOf("B/X"), before);
    At("B").GetRect()->SetSize({200, 100});
    // X is 110 from B's left edge at -150. B grows about its middle, so that edge goes to -200 and
    // takes X along. Passing false below keeps the 110, not the place.
    EXPECT_EQ(AreaOf("B/X").x, before.x - 50) << "it hangs on the new parent's edge now";
    x.SetParent(&At("A"), false);
    EXPECT_EQ(x.GetRect()->GetAnchoredPosition().x, 110) << "as far from the edge as it was";
}

TEST_F(LayoutTest, RowsShareTheirRoom) {
    Open(
        R"(<Node fill="0"><Node name="Row" size="320 60"><HorizontalGroup gap="10 0" padding="5 5 5 5" align="0.5 0.5"/>
        <Node name="A" size="40 20"/><Node name="B" size="60 20"/><Node name="C" size="60 20" hidden="1"/>
    </Node></Node>)");
    // 40 + 10 + 60 is 110 wide, centred from -55; hidden C takes neither room nor gap. Once shown,
    // it makes the row 180 wide, from -90.
    EXPECT_EQ(AreaOf("Row/A"), (Area{-55, -10, 40, 20}));
    EXPECT_EQ(AreaOf("Row/B"), (Area{-5, -10, 60, 20}));
    At("Row/C").Show(true);
    RunFrame();
    EXPECT_EQ(AreaOf("Row/A"), (Area{-90, -10, 40, 20})) << "a shown child takes its place";
    auto& group = Get<HorizontalGroup>("Row");
    group.sizesWidth = group.fillsWidth = group.sizesHeight = group.fillsHeight = true;
    group.Changed();
    Layout::Now(*At("Row").GetRect());
    // Padding takes 10 and two gaps take 20, which leaves 290 of 320 for three equal parts.
    EXPECT_NEAR(AreaOf("Row/C").width, 290 / 3.0, 0.01);
    EXPECT_EQ(AreaOf("Row/C").height, 50);
}

// Several pages fill a column and read its height a frame later.
TEST_F(LayoutTest, AColumnGrowsWithItsTexts) {
    Open(R"(<Node fill="0"><Node name="Column" anchor="top" size="200 10">
        <VerticalGroup gap="0 10" sizesWidth="1" fillsWidth="1" sizesHeight="1"/><SizeFitter/>
        <Text name="A" text="一二三" fontSize="20"/><Node name="Box"><LayoutElement wanted="-1 50"/></Node><Text name="B" text="x" fontSize="20"/>
    </Node></Node>)");
    const float line = 25;
    // Two lines, the box of 50 and two gaps of 10 make 120. A second line in A adds 25; without
    // the box one gap goes too, leaving 60.
    EXPECT_NEAR(At("Column").GetRect()->GetHeight(), line * 2 + 50 + 20, 0.1);
    Get<Text>("Column/A").SetText("一二三四五六七八九十一二三");  // one more than fits
    RunFrame();
    EXPECT_NEAR(At("Column").GetRect()->GetHeight(), line * 3 + 50 + 20, 0.1);
    EXPECT_NEAR(AreaOf("Column/B").y, AreaOf("Column").y, 0.1);
    Get<Text>("Column/A").SetText("一");
    Layout::Now(*At("Column").GetRect());
    EXPECT_NEAR(At("Column").GetRect()->GetHeight(), line * 2 + 50 + 20, 0.1);
    At("Column/Box").Destroy();
    RunFrame();
    EXPECT_NEAR(At("Column").GetRect()->GetHeight(), line * 2 + 10, 0.1);
}

// A list whose entries are as high as their own contents.
TEST_F(LayoutTest, AColumnKnowsTheNewSizeOfWhatFitsItself) {
    Open(R"(<Node fill="0"><ScrollView name="List" size="300 300" content="Content">
        <Node name="Content" anchor="top wide" size="0 10"><VerticalGroup gap="0 10"/><SizeFitter/>
            <Node name="A" size="300 10"><VerticalGroup gap="0 5"/><SizeFitter/><Node name="X" size="50 50"/><Node size="50 70"/></Node>
            <Node name="B" size="300 10"><VerticalGroup/><SizeFitter/><Node size="50 30"/></Node>
    </Node></ScrollView></Node>)");
    // A is 50 + 5 + 70 = 125 high. When X grows by 50, A has to be measured before Content in the
    // same frame, or Content would still count the old 125.
    EXPECT_EQ(AreaOf("List/Content").height, 125 + 10 + 30);
    At("List/Content/A/X").GetRect()->SetHeight(100);
    RunFrame();
    EXPECT_EQ(AreaOf("List/Content").height, 175 + 10 + 30);
    EXPECT_EQ(AreaOf("List/Content/B").y, AreaOf("List/Content").y);
}

TEST_F(LayoutTest, ADivisionByZeroDoesNotStay) {
    Open(
        R"(<Node fill="0"><Slider name="S" size="220 40" handle="Knob"><Image name="Knob" size="20 40"/></Slider></Node>)");
    const Area before = AreaOf("S/Knob");
    Rect& knob = *At("S/Knob").GetRect();
    const float nothing = 0;
    // The slider takes this without a word, while each of the three calls on the knob leaves an
    // error and no change. 20 / 0 is infinite and refused as well.
    Get<Slider>("S").SetValue(nothing / nothing);
    EXPECT_TRUE(lines.empty()) << "none of nothing is none";
    knob.SetWidth(20 / nothing);
    knob.SetAnchoredPosition({nothing / nothing, 0});
    knob.GetNode().SetLocalPosition(glm::normalize(Vec3(nothing)));
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(TookError("Knob was to get a place or size that is no number"));
    EXPECT_EQ(AreaOf("S/Knob"), before);
}

TEST_F(LayoutTest, GridsFillRowByRow) {
    std::string cells;
    for (int i = 0; i < 7; ++i) cells += Format("<Node name=\"{0}\"/>", i);
    Open(
        R"(<Node fill="0"><Node name="G" size="330 10" anchor="top"><GridGroup cell="100 50" gap="10 5"/><SizeFitter/>)" +
        cells + "</Node></Node>");
    // Three cells and two gaps need 320 of 330, so seven cells make three rows: 3 * 50 + 2 * 5 =
    // 160. Cell 4 is in the second row, its lower edge 50 + 5 + 50 = 105 below the top.
    EXPECT_EQ(At("G").GetRect()->GetHeight(), 160);
    const Area grid = AreaOf("G");
    EXPECT_EQ(AreaOf("G/4"), (Area{grid.x + 110, grid.y + 160 - 105, 100, 50}));
    EXPECT_EQ(AreaOf("G/6").x, grid.x);
}

TEST_F(LayoutTest, PagesCoverEveryScreen) {
    Open(R"(<Node><Canvas/><Node name="Top" anchor="top wide" size="0 100"/></Node>)");
    struct {
        int width, height;
        Vec2 page;
    } const screens[] = {
        {750, 1334, {750, 1334}}, {1080, 1920, {750, 1333.3f}}, {1080, 2340, {750, 1625}}, {1334, 1334, {1334, 1334}}};
    // 1080 pixels over 750 units are 1.44 a unit, so 2340 pixels make 1625. The square screen
    // keeps one pixel a unit; 750 across would leave it just 750 high.
    for (const auto& screen : screens) {
        Window::Resize(screen.width, screen.height);
        RunFrame();
        EXPECT_NEAR(At("").GetRect()->GetWidth(), screen.page.x, 0.1);
        EXPECT_NEAR(At("").GetRect()->GetHeight(), screen.page.y, 0.1);
        EXPECT_NEAR(AreaOf("Top").y + 100, screen.page.y / 2, 0.1);
    }
}

TEST_F(LayoutTest, ACopyStandsOnItsOwn) {
    Open(
        R"(<Node fill="0"><Node name="Cell" size="100 80" at="30 40"><Text name="T" fill="5" text="a"/></Node></Node>)");
    Node* copy = At("Cell").Copy(&At(""));
    // A name of its own lets the paths below tell the copy from Cell.
    copy->SetName("Copy");
    EXPECT_EQ(AreaOf("Copy"), AreaOf("Cell"));
    EXPECT_EQ(AreaOf("Copy/T"), AreaOf("Cell/T"));
    copy->GetRect()->SetSize({50, 50});
    EXPECT_EQ(AreaOf("Copy/T").width, 40);
    EXPECT_EQ(AreaOf("Cell/T").width, 90);
    EXPECT_EQ(Read("Copy"), "a");
}
