/*
 * Checks the solids that models are made of and the builder that turns XML into joints, markers,
 * vertices and clips. ExpectClosed judges a solid by its edges and its signed volume. The other
 * tests write XML into a temporary folder, call Build and read the outcome from model or from the
 * messages of job. Build replaces both, so a pointer from Joint holds only until the next call.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <map>

#include "tools/packer/Job.h"
#include "tools/packer/models/ModelBuilder.h"

using testing::ElementsAre;
using testing::HasSubstr;

// Every edge belongs to two faces that run along it in opposite directions, and the faces look outwards: then nothing
// is missing, doubled or inside out.
static void ExpectClosed(const Solid& solid, const char* what) {
    std::map<std::pair<int, int>, int> edges;
    float volume = 0;
    for (const std::vector<int>& face : solid.faces) {
        for (std::size_t i = 0; i < face.size(); ++i) {
            const int a = face[i], b = face[(i + 1) % face.size()];
            // An edge between two points at the same place has no length and is left out, as can
            // happen where a tube ends at radius 0.
            if (solid.points[std::size_t(a)] != solid.points[std::size_t(b)]) ++edges[{a, b}];
        }
        // Fans the face out from its first corner: four corners give the triangles 0 1 2 and 0 2
        // 3. The sum is six times the signed volume, of which only the sign matters here.
        for (std::size_t i = 1; i + 1 < face.size(); ++i)
            volume += glm::dot(solid.points[std::size_t(face[0])],
                               glm::cross(solid.points[std::size_t(face[i])], solid.points[std::size_t(face[i + 1])]));
    }
    for (const auto& [edge, count] : edges) {
        // Edges go by point index, so neighbouring faces must share their points and not hold
        // copies. A failed ASSERT leaves only this function, and the caller goes on with the next
        // solid.
        ASSERT_EQ(count, 1) << what;
        ASSERT_TRUE(edges.contains({edge.second, edge.first})) << what << " has a hole";
    }
    EXPECT_GT(volume, 0) << what << " is inside out";
}

TEST(ShapesTest, AreClosedAndLookOutwards) {
    const std::vector<Vec2> blade = {{-0.1f, 0}, {-0.1f, 0.8f}, {0, 1}, {0.1f, 0.8f}, {0.1f, 0}};
    // The blade runs clockwise, so its reverse tests that a plate looks outwards whichever way it
    // is drawn.
    const std::vector<Vec2> counterclockwise(blade.rbegin(), blade.rend());
    const std::pair<const char*, Solid> solids[] = {
        {"ball", MakeBall({1, 2, 3}, 7, 5)},
        {"box", MakeBox({1, 2, 3}, {0.5f, 0.8f}, 0)},
        {"bevelled box", MakeBox({1, 2, 3}, {0.5f, 0.8f}, 0.1f)},
        {"tube with a tip", MakeTube({{{0, 0, 0}, 0.3f}, {{0.2f, 1, 0}, 0.2f}, {{1, 1.5f, 0.5f}, 0}}, 6)},
        {"tube going down", MakeTube({{{0, 1, 0}, 0.3f}, {{0, 0, 0}, 0.2f}}, 5)},
        {"jar", MakeLathe({{0.4f, 0}, {0.6f, 0.5f}, {0.3f, 1}}, 8)},
        {"jar drawn from its rim", MakeLathe({{0.3f, 1}, {0.6f, 0.5f}, {0.4f, 0}}, 8)},
        {"plate", MakePlate(blade, 0.1f, 0, 0)},
        {"plate drawn the other way", MakePlate(counterclockwise, 0.1f, 0, 0)},
        {"blade", MakePlate(blade, 0.1f, 0.8f, 0)},
        {"cape", MakePlate(blade, 0.1f, 0, 40)},
    };
    for (const auto& [name, solid] : solids) {
        ExpectClosed(solid, name);
        Solid other = solid;
        // A mirrored solid is inside out unless the corner order of its faces is reversed too,
        // which the second check would notice.
        other.Mirror();
        ExpectClosed(other, name);
    }
}

class ModelTest : public testing::Test {
protected:
    ModelTest() { std::filesystem::create_directories(folder / "models/clips"); }
    ~ModelTest() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& path, const std::string& text) { std::ofstream(folder / path) << text; }
    bool Build(const std::string& path) {
        files = std::make_unique<ContentFiles>(std::vector{folder});
        job = std::make_unique<Job>(*files, "models");
        model = {};
        return ModelBuilder(*job).Build(path, model);
    }
    const ModelJoint* Joint(std::string_view name) {
        for (const ModelJoint& joint : model.mesh.joints)
            if (joint.name == name) return &joint;
        return nullptr;
    }
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("models" + std::to_string(getpid()));
    // Declared before job, which is made from it, so that it is destroyed after job.
    std::unique_ptr<ContentFiles> files;
    std::unique_ptr<Job> job;
    BuiltModel model;
};

TEST_F(ModelTest, ATwinIsTheOtherSide) {
    Write("models/a.xml", R"(<Model><Marker name="e_head" at="0 2 0"/><Bone name="hips" at="0 1 0">
        <Bone name="arm_r" at="0.5 0 0" turn="0 0 20" twin="1">
            <Box size="0.2 0.2 0.2" at="0.3 0 0"/> <Marker name="weapon" twin="weaponL"/> <Marker name="ring"/>
        </Bone></Bone></Model>)");
    ASSERT_TRUE(Build("models/a.xml"));
    ASSERT_TRUE(Joint("arm_l"));
    EXPECT_EQ(Joint("arm_l")->rest.position, Vec3(-0.5f, 0, 0));
    EXPECT_NEAR(Joint("arm_l")->rest.rotation.z, -Joint("arm_r")->rest.rotation.z, 1e-6f);
    EXPECT_NEAR(model.mesh.low.x, -model.mesh.high.x, 1e-4f);
    std::vector<std::string> markers;
    for (const ModelMarker& marker : model.mesh.markers) markers.push_back(marker.name);
    // The marker weapon names its twin and comes again as weaponL; ring names none and stays on
    // one side. The marker outside the bones is expected in rootMarkers instead.
    EXPECT_THAT(markers, ElementsAre("weapon", "ring", "weaponL"));
    EXPECT_EQ(model.rootMarkers.at(0).name, "e_head");
}

TEST_F(ModelTest, AVariantChangesColoursSizeAndParts) {
    Write("models/a.xml", R"(<Model><Colors skin="#ff0000"/><Bone name="body"><Box color="skin"/></Bone></Model>)");
    Write("models/b.xml", R"(<Model base="a" scale="2"><Colors skin="#0000ff"/>
        <Bone name="body"><Box size="0.1 0.1 0.1" at="0 1 0"/></Bone></Model>)");
    ASSERT_TRUE(Build("models/b.xml"));
    EXPECT_EQ(model.mesh.joints.size(), 1u);
    EXPECT_GT(model.mesh.vertices[0].color[2], 200);
    EXPECT_LT(model.mesh.vertices[0].color[0], 20);
    // The small box ends at 1 + 0.05, doubled to 2.1. The width of 1 is that of the base's box,
    // 0.5 * 2, so a bone of the same name adds parts and keeps the old ones.
    EXPECT_NEAR(model.mesh.high.y, 2.1f, 1e-4f);
    EXPECT_NEAR(model.mesh.high.x, 1, 1e-4f);
}

TEST_F(ModelTest, MistakesAreNamedWithTheirLine) {
    Write("models/a.xml", "<Model>\n<Box color=\"skim\"/>\n<Tube path=\"0 0 0\"/>\n<Use clips=\"none\"/></Model>");
    Build("models/a.xml");
    // All three come from one build, so the builder has to go on after a mistake.
    EXPECT_THAT(job->messages, ElementsAre(HasSubstr("a.xml:2"), HasSubstr("a.xml:3"), HasSubstr("none.xml")));
    // A model based on itself has to be refused instead of being followed round forever.
    Write("models/b.xml", "<Model base=\"b\"><Box/></Model>");
    EXPECT_FALSE(Build("models/b.xml"));
}

TEST_F(ModelTest, AClipThatTakesAnothersPlaceTakesItsNumber) {
    Write("models/clips/all.xml", R"(<Clips><Clip name="walk"/><Clip name="run" number="3"/>
        <Clip name="low" number="11"/><Clip name="high" length="3" number="13"/></Clips>)");
    Write("models/a.xml", R"(<Model><Box/><Use clips="all"/><Clip name="run" same="walk"/><Clip name="low" same="high"/>
        <Clip name="new" same="high"/></Model>)");
    ASSERT_TRUE(Build("models/a.xml"));
    std::map<std::string, int> numbers;
    for (const ModelClip& clip : model.clips.clips) numbers[clip.name] = clip.number;
    // The clip low takes the content of high but keeps 11, the number of the place it fills, and
    // not 13. The clip new replaces nothing and names no number, so it gets 0.
    EXPECT_EQ(numbers, (std::map<std::string, int>{{"walk", 0}, {"run", 3}, {"low", 11}, {"high", 13}, {"new", 0}}));
}

TEST_F(ModelTest, ClipsPassTheirKeysAndTheTwinFollowsLater) {
    Write("models/clips/walk.xml", R"(<Clips><Clip name="walk" length="1">
        <Joint name="leg_r" turn="0 -40 0 10, 0.5 40 0 10" twin="0.5"/></Clip>
        <Clip name="run" same="walk" length="0.5"/></Clips>)");
    Write("models/a.xml", R"(<Model><Box/><Use clips="walk"/></Model>)");
    ASSERT_TRUE(Build("models/a.xml"));
    ASSERT_EQ(model.clips.clips.size(), 2u);
    EXPECT_EQ(model.clips.clips[1].length, 0.5f);
    const ModelClip& walk = model.clips.clips[0];
    EXPECT_THAT(model.clips.joints, ElementsAre("leg_r", "leg_l"));
    const auto lean = [&](int track, int frame) {
        // Each frame has four numbers, the first being the sine of half the angle around x, scaled
        // by 32767. A turn of 40 degrees combined with 10 around z reads back as about 39.8, hence
        // the tolerance of 1.
        const std::int16_t* turn = &walk.turns[std::size_t(walk.tracks[std::size_t(track)].turns + frame) * 4];
        return 2 * std::asin(float(turn[0]) / 32767) * toDegrees;
    };
    EXPECT_NEAR(lean(0, 0), -40, 1);
    // Frame 15 is the key at 0.5 seconds, at 30 frames a second. Frame 30 ends the clip and is
    // back at the first key. The left leg runs half a second apart and so starts at 40.
    EXPECT_NEAR(lean(0, 15), 40, 1);
    EXPECT_NEAR(lean(0, 30), -40, 1);
    EXPECT_NEAR(lean(1, 0), 40, 1);
    EXPECT_LT(walk.turns[std::size_t(walk.tracks[1].turns) * 4 + 2], 0) << "outwards is the other way on the left";
}
