/*
 * Runs small effect and layout components for a given time and checks the numbers they leave in
 * materials, canvases and nodes. Most effects act on the material of a renderer on the same node,
 * for which Quad stands in without drawing anything. The expected values rest on simulated time,
 * so a changed speed, duration or default shows up here as another number.
 */
#include "game/core/widgets/spare/EffectWidgets.h"

#include "engine/ui/Canvas.h"
#include "game/core/widgets/ShaderWidgets.h"
#include "game/core/widgets/SmallWidgets.h"
#include "game/core/widgets/spare/StarLayoutHelpter.h"
#include "tests/engine/Harness.h"

namespace {
class Quad : public Renderer {
public:
    void Draw(DrawList&) override {}

protected:
    std::shared_ptr<Material> MakeMaterial() const override {
        // One material for all quads, on purpose: a component that changed it in place would also
        // change the quads of other nodes.
        static const auto shared = Material::Make("Effect");
        return shared;
    }
};
}  // namespace

class EffectsTest : public PageTest {};

TEST_F(EffectsTest, AFrameSheetShowsOneFrameAfterTheOther) {
    Node& node = *Node::Create("Effect");
    auto* quad = node.Add<Quad>();
    node.Add<UVScoll>();
    RunSeconds(1.1);
    EXPECT_EQ(quad->GetMaterial()->GetScale("_MainTex"), Vec2(0.25f));
    // A scale of 0.25 means a sheet of 4 by 4. The x offset is five steps of a quarter and is not
    // brought back below 1; y has gone one step down.
    EXPECT_EQ(quad->GetMaterial()->GetOffset("_MainTex"), Vec2(1.25f, -0.25f));
}

TEST_F(EffectsTest, AColourFollowsItsCurvesForSomePasses) {
    Node& node = *Node::Create("Effect");
    auto* quad = node.Add<Quad>();
    auto* curve = node.Add<ShaderAlphaCurve>();
    // The curve climbs to 2, well over 1, so that the limit set by strength is really reached: at
    // 0.9 seconds it stands at 1.8.
    curve->aCurve = Curve("0 0, 1 2");
    curve->strength = 0.5f;
    curve->loopNum = 2;
    // Hiding and showing starts the effect with the fields set above. Alpha must be 0 at once,
    // before a frame has run.
    node.Show(false);
    node.Show(true);
    const auto alpha = [quad] { return quad->GetMaterial()->GetColor("_TintColor").a; };
    EXPECT_EQ(alpha(), 0);
    RunSeconds(0.9);
    EXPECT_FLOAT_EQ(alpha(), 0.5f);  // never above its strength
    RunSeconds(0.2);
    EXPECT_LT(alpha(), 0.2f);  // the second pass
    // Both passes of one second are long over, and the value at the end of the curve stays.
    RunSeconds(5);
    EXPECT_FLOAT_EQ(alpha(), 0.5f);
    EXPECT_EQ(quad->GetMaterial()->GetColor("_TintColor").r, 1);

    auto* group = node.Add<ShaderAlphaGroup>();
    RunFrame();
    group->curEffectAlpha = 0.5f;
    RunFrame();
    // The group multiplies what the curve left: 0.5 * 0.5 = 0.25.
    EXPECT_FLOAT_EQ(alpha(), 0.25f);
}

TEST_F(EffectsTest, DepthAndQueueTouchOnlyTheirOwnTree) {
    Node& node = *Node::Create("Effect");
    auto* quad = node.Add<Quad>();
    auto* other = Node::Create("Other")->Add<Quad>();
    const int queue = other->GetMaterial()->GetQueue();
    node.Add<UIRenderQueue>();
    node.Add<UIDepth>()->order = 7;
    RunFrames(2);
    // 5 is the step that UIRenderQueue adds when nothing is set. The renderer must get a material
    // of its own for this, or the next check fails.
    EXPECT_EQ(quad->GetMaterial()->GetQueue(), queue + 5);
    EXPECT_EQ(other->GetMaterial()->GetQueue(), queue) << "though both had the same material";
    EXPECT_EQ(quad->GetSortingOrder(), 7);

    Open(R"(<Node fill="0"><Node name="Top"><UIDepth isUI="1" order="9"/></Node></Node>)");
    RunFrame();
    // The layout gives Top no Canvas, so with isUI the depth has to end in one that is there after
    // a frame.
    EXPECT_EQ(Get<Canvas>("Top").sortingOrder, 9);
}

TEST_F(EffectsTest, StarsBeyondTheMostAreBetterOnes) {
    Open(
        R"(<Node fill="0"><Node name="Stars"><StarLayoutHelpter/><Image name="0"/><Image name="1"/><Image name="2"/><Image name="3"/><Image name="4"/></Node></Node>)");
    auto& stars = Get<StarLayoutHelpter>("Stars");
    auto count = [&] {
        int shown = 0;
        for (Node* star : At("Stars").GetChildren()) shown += star->IsShown();
        return shown;
    };
    stars.BindDataSource(3, 5, true);
    EXPECT_EQ(count(), 3);
    EXPECT_TRUE(Get<Image>("Stars/0").IsGrey());
    // 7 stars with a most of 5 light the five children and no more; the last argument now leaves
    // them in colour.
    stars.BindDataSource(7, 5, false);
    EXPECT_EQ(count(), 5);
    EXPECT_FALSE(Get<Image>("Stars/4").IsGrey());
}

TEST_F(EffectsTest, APictureDriftsAndStretches) {
    Node& node = *Node::Create("Effect");
    auto* quad = node.Add<Quad>();
    auto* drift = node.Add<UVOffset>();
    drift->xoffsetSpeed = 0.5f;
    drift->tilingYSpeed = 1;
    RunSeconds(2);
    // 2 seconds at 0.5 move x by 1, and the tiling grows from 1 by 1 a second to 3. The tolerance
    // covers one frame of 1/60 second.
    EXPECT_NEAR(glm::distance(quad->GetMaterial()->GetOffset("_MainTex"), Vec2(1, 0)), 0, 0.02f);
    EXPECT_NEAR(glm::distance(quad->GetMaterial()->GetScale("_MainTex"), Vec2(1, 3)), 0, 0.02f);
}

TEST_F(EffectsTest, AidsForDevelopersCountFramesAndSpreadChildren) {
    Open(R"(<Node fill="0"><Node name="Rate"><ShowFPS/></Node>
        <Node name="Row"><Table width="2" offset="10"/><PrintChildrenLocation/><Node/><Node/><Node/></Node></Node>)");
    RunSeconds(1.2);
    EXPECT_EQ(Read("Rate"), "<color=\"white\">FPS:60.00</color>");
    // Set places the three children before Print logs one "x;y" line for each of them, so the
    // order of the two calls matters.
    Get<Table>("Row").Set();
    Get<PrintChildrenLocation>("Row").Print();
    EXPECT_TRUE(TookLine(LogKind::Info, "10;0\n10;0\n20;0"));
}
