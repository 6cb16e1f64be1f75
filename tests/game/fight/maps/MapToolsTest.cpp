// The components for whoever builds a map, as a template sets them up.
#include "game/fight/maps/spare/MapTools.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Flats.h"
#include "engine/world/Collider.h"
#include "game/fight/effects/SmallEffects.h"
#include "tests/game/support/FightTest.h"

namespace {
class MapToolsTest : public FightTest {
protected:
    static Node& Make(std::string_view xml) { return *Template::Read(xml, "tool.xml")->Make(); }
};

TEST_F(MapToolsTest, TilesLieInRowsAreUsedAgainAndAllGo) {
    Node& node = Make(R"(<Node name="map"><MapRoot mapParent="tiles" objMap="pictures" colume="2"/>
        <Node name="tiles"><Node name="stray"/></Node>
        <Node name="pictures">
            <MapCfg spriteContainsCfg="uis/common/time uis/common/empty uis/common/time"/></Node></Node>)");
    MapRoot& root = *node.Get<MapRoot>();
    root.SpreadMaps();
    const Ref<Node> last = node.Find("tiles/map0,1");
    ASSERT_TRUE(last);
    // The third picture has index 2, so with 2 columns it falls in column 0 of row 1; the name
    // gives the column before the row. Cells are 10.24 in size and rows run downwards.
    EXPECT_EQ(last->GetLocalPosition(), Vec3(0, -10.24f, 0));
    EXPECT_EQ(node.Find("tiles/map1,0")->Get<SpriteView>()->GetSprite()->GetName(), "empty");
    // One picture is named twice and the count is still 3, so duplicates are kept as tiles of
    // their own. A copied node must bring the list with it.
    EXPECT_EQ(node.Find("pictures")->Copy()->Get<MapCfg>()->Count(), 3);
    root.colume = 3;
    root.SpreadMaps();
    // With 3 columns the same index 2 is column 2 of row 0, hence x = 2 * 10.24. That the old
    // reference has moved there shows the tile was used again, not replaced.
    EXPECT_EQ(last->GetLocalPosition(), Vec3(20.48f, 0, 0));
    // The stray and three tiles: spreading again adds none and spares foreign children, whereas
    // Delete below empties the parent altogether.
    EXPECT_EQ(node.Find("tiles")->GetChildren().size(), 4);
    root.Delete();
    EXPECT_TRUE(node.Find("tiles")->GetChildren().empty());
    root.objMap = nullptr;
    root.SpreadMaps();
    EXPECT_TRUE(TookError("objMap"));
}

TEST_F(MapToolsTest, ACameraJumpsToThePlayerAndThenGlidesAfterHim) {
    Pacify();
    Node& camera = Make(R"(<Node name="eye"><Camera orthographic="1" size="4"/><CameraFollow speed="6"/></Node>)");
    const Vec2 screen = camera.Get<Camera>()->GetTargetSize();
    EXPECT_FLOAT_EQ(camera.Get<CameraFollow>()->width, 4 * screen.x / screen.y);
    RunFrames(2);
    const Vec3 before = hero->m_position;
    EXPECT_LT(glm::distance(camera.GetPosition(), before), 0.001);
    hero->SetPosition(before + Vec3(5, 0, 0));
    RunFrame();
    // The gap is 5 and one frame closes about 0.5 of it, so by now the camera glides; the jump
    // belongs to its first frames.
    EXPECT_NEAR(camera.GetPosition().x - before.x, 0.5, 0.01);
}

TEST_F(MapToolsTest, TheCheckSetsPlacesOnItsGroundAndLeavesOneColliderToEachThing) {
    Node& layout = Make(R"(<Node name="layout"><MapCheckTool layer="Ground"/>
        <Node name="box"><RoundCollider/><Node name="lid"><BoxCollider/></Node></Node>
        <Node name="npc"><Node name="body"><BoxCollider/></Node></Node></Node>)");
    MapCheckTool& tool = *layout.Get<MapCheckTool>();
    const Vec3 ground = Ground({0, 0}), sky = ground + Vec3(0, 200, 0);
    layout.SetPosition(ground + Vec3(0, 3, 0));  // in the way of the ray, but no ground
    EXPECT_NEAR(tool.CheckRay(ground + Vec3(0, 2, 0)).y, ground.y + 0.5, 0.2);
    // From 200 above, the ray finds no ground and the point comes back unchanged.
    EXPECT_EQ(tool.CheckRay(sky), sky);
    EXPECT_EQ(layout.Copy()->Get<MapCheckTool>()->CheckRay(ground), tool.CheckRay(ground));
    tool.Start2();
    // The box has a collider of its own, so the one on its lid goes; the npc has none itself, so
    // the one on its body stays.
    EXPECT_EQ(layout.GetAllBelow<Collider>(), (std::vector<Collider*>{layout.Find("box")->Get<RoundCollider>(),
                                                                      layout.FindDeep("body")->Get<Collider>()}));
}

TEST_F(MapToolsTest, AStepOnTheGridCostsItsOwnLengthAndTheRestIsEstimated) {
    AStarPathFinding& grid = *Make(R"(<Node name="grid"><AStarPathFinding/></Node>)").Get<AStarPathFinding>();
    grid.end_pos = Rec<PathItem>::Make();
    // The large G would show in the sum if the way travelled so far were added to the step.
    const PathItem from{.x = 2, .y = 3, .parent = {}, .G = 100};
    // From 2,3 to 3,4 is one diagonal step at 1.4, to 2,6 three straight ones. The estimate adds
    // the distances along both axes to the end at 0,0: 3 + 4 = 7, and for -1,3 it is 1 + 3 = 4.
    for (const auto& [x, y, sum] : {std::tuple(3, 4, 1.4f + 7), {2, 6, 3.f + 8}, {-1, 3, 3.f + 4}}) {
        PathItem next{.x = x, .y = y, .parent = {}};
        grid.CalculateG(from, next);
        grid.CalculateH(next);
        grid.CalculateF(next);
        EXPECT_FLOAT_EQ(next.F, sum);
    }
}

TEST_F(MapToolsTest, AGeneratorLaysUnturnedCopiesOfItsPlotOnAGrid) {
    Make(
        R"(<Node name="field" at="10 0 0" turn="0 90 0"><MapGenerator plot="plot" mapSizeX="3" mapSizeY="2" plotSpacing="2"/>
        <Node name="plot" hidden="1"/></Node>)");
    std::vector<Vec3> places;
    for (const Node* root : Scenes::GetRoots()) {
        // The copies are roots of the scene, while the plot they are taken from stays below the
        // field and is not counted. They are active although that plot is hidden.
        if (root->GetName() != "plot") continue;
        places.push_back(root->GetPosition());
        EXPECT_TRUE(root->IsActive());
        EXPECT_NEAR(root->GetForward().z, 1, 0.001);
    }
    // From the field's place x and z grow in steps of 2, z running fastest. The field's quarter
    // turn affects neither the grid nor the copies.
    EXPECT_EQ(places, (std::vector<Vec3>{{10, 0, 0}, {10, 0, 2}, {12, 0, 0}, {12, 0, 2}, {14, 0, 0}, {14, 0, 2}}));
}
}  // namespace
