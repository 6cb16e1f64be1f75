/*
 * Enters maps with a look of their own and checks their props, sun, ground and fog. The first test
 * compares many maps with each other; the second goes from such a place to the plain road, where
 * the usual land must be back.
 */
#include "game/fight/maps/MapLook.h"

#include <set>

#include "engine/assets/Assets.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ModelView.h"
#include "engine/draw/Scenery.h"
#include "tests/game/fight/maps/MapTest.h"

namespace {
class MapLookTest : public MapTest {
protected:
    static constexpr std::uint32_t ruins = 211004, tower = 212009, tree = 213001, firstLamps = 110001;

    // Gives the path of the model drawn in place of a prop, or an empty text where the prop is
    // left out.
    static std::string Shown(const std::string& prop) {
        return Scenes::Find("map/root/props")->Get<Scenery>()->GetShown("models/props/" + prop);
    }
};

TEST_F(MapLookTest, EveryChapterAndPlaceLooksLikeNoOtherAndShowsOnlyPropsThatExist) {
    std::vector<std::uint32_t> maps{ruins, tower, tree, monument, stair};
    // Chapter 2 gives 112001 and chapter 22 gives 132001, so 26 maps are entered with the five
    // places.
    for (std::uint32_t chapter = 2; chapter <= 22; ++chapter) maps.push_back(firstLamps + 1000 * chapter);
    std::set<std::string> looks;
    for (const std::uint32_t map : maps) {
        SCOPED_TRACE(map);
        Enter(map);
        const MapLook* look = Scenes::FindFirst<MapLook>(false);
        ASSERT_TRUE(look);
        // Inserting a name a second time fails, which shows two maps sharing one look.
        EXPECT_TRUE(looks.insert(look->GetNode().GetName()).second);
        EXPECT_EQ(&Sun::GetCurrent()->GetNode(), look->GetNode().Find("sun"));
        for (const char* prop : {"pond", "tree", "pine", "menhir", "rock", "bush", "gorse", "stone", "flower"})
            EXPECT_TRUE(Shown(prop).empty() || Assets::Load<Model>(Shown(prop))) << prop;
    }
}

TEST_F(MapLookTest, NothingOfAPlaceStaysOnTheLandThatItLayIn) {
    // Read before the place is entered, as the value to which the fog must return.
    const float clearFor = Scenes::GetSurroundings().fogEnd;
    const auto ground = [] { return Scenes::Find("map/root/ground")->Get<ModelView>()->GetMaterial()->GetShader(); };
    Enter(tree);
    EXPECT_EQ(Shown("tree_autumn"), "models/props/bough");
    EXPECT_EQ(ground(), "Paving");

    Enter(road);
    EXPECT_FALSE(Scenes::FindFirst<MapLook>(false));
    EXPECT_EQ(Shown("tree_autumn"), "models/props/tree_autumn");
    EXPECT_EQ(ground(), "Ground");
    EXPECT_EQ(Scenes::GetSurroundings().fogEnd, clearFor);
}
}  // namespace
