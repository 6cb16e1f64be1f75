/*
 * Packs a small set of models and one scene into a temporary folder, then runs the engine on it
 * and checks animation, cameras, drawing, particles, navigation and materials. Tests that look at
 * pixels open an offscreen window first and skip themselves if that fails; then they build nodes,
 * run a frame and read the screen back. The nodes, the navigation data, the window and the asset
 * folder are shared by the whole process, so the fixture puts them back after each test.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/device/DrawPace.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/EffectPictures.h"
#include "engine/draw/Flats.h"
#include "engine/draw/ModelView.h"
#include "engine/draw/Particles.h"
#include "engine/draw/WorldPainter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/world/Nav.h"
#include "engine/world/NavAgent.h"
#include "tests/engine/Harness.h"
#include "tools/packer/Packer.h"

// A little content of its own: a figure with an arm that lifts, and a hilly scene with posts in the way.
class WorldTest : public EngineTest {
protected:
    // Runs once for the suite, because packing is the slow part and the tests only read its
    // result. The process id in the folder name keeps test programs running at the same time out
    // of each other's files.
    static void SetUpTestSuite() {
        folder = std::filesystem::temp_directory_path() / ("world" + std::to_string(getpid()));
        const auto write = [](const std::string& path, const std::string& text) {
            std::filesystem::create_directories((folder / "in" / path).parent_path());
            std::ofstream(folder / "in" / path) << text;
        };
        // The weapon marker rests at height 1 + 0.5 = 1.5 above the figure's origin, and the lift
        // clip turns the arm by 90 degrees around x. The animation test below counts on these
        // numbers.
        write("models/test/figure.xml", R"(<Model><Bone name="body"><Box size="1 1 1" color="#ff0000" vary="0"/>
            <Bone name="arm" at="0 1 0"><Marker name="weapon" at="0 0.5 0"/></Bone></Bone>
            <Clip name="idle" length="1" number="1"><Joint name="arm" turn="0 0 0 0"/></Clip>
            <Clip name="lift" length="0.5" loop="0" number="2"><Joint name="arm" turn="0 0 0 0, 1 90 0 0"/></Clip>
            <NavAgent radius="0.4"/></Model>)");
        write("models/test/post.xml", R"(<Model solid="0.5"><Box size="1 2 1"/></Model>)");
        write("scenes/field.xml", R"(<Scene ambient="#808080"><Ground size="60" walk="24" seed="2"><Waves height="1.5"/>
            <Path points="-30 0, 30 0" width="3"/></Ground>
            <Props model="test/post" count="40" apart="3" path="1"/>
            <Node name="map"><Land/></Node> <Node name="gate" at="10 0" above="0.5"/>
            <Layout name="Field_layout"><Node name="spawn" at="-5 2"/></Layout></Scene>)");
        const PackResult packed = Packer::Pack({folder / "in"}, folder / "out");
        // Each message of the packer counts as a failure, so broken content shows up here and not
        // as a puzzling result in a later test.
        for (const std::string& message : packed.messages) ADD_FAILURE() << message;
    }
    static void TearDownTestSuite() { std::filesystem::remove_all(folder); }
    WorldTest() { Assets::SetFolder(folder / "out"); }
    // The nodes go first, while the window and the assets they were made with are still in place.
    // Opening a 100 by 100 window without drawing also undoes the size a test has chosen, so the
    // order of tests does not matter.
    ~WorldTest() override {
        FrameLoop::Clear();
        Nav::RemoveAll();
        Window::Open(Window::Mode::NoDrawing, 100, 100);
        Assets::SetFolder({});
    }
    // The node is not the caller's to delete: the frame loop is cleared after each test and takes
    // it along.
    static Node* MakeFigure(Vec3 place = Vec3(0)) {
        Node* node = Assets::Load<Prefab>("models/test/figure")->Make();
        node->SetPosition(place);
        return node;
    }
    static Camera* MakeCamera(Vec3 place, Vec3 forward) {
        Node* node = Node::Create("eye");
        node->SetPosition(place);
        node->SetForward(forward);
        return node->Add<Camera>();
    }
    static inline std::filesystem::path folder;
};

TEST_F(WorldTest, StatesFadeIntoEachOtherAndCarryWhatHangsOnTheirJoints) {
    Node* figure = MakeFigure({5, 0, 0});
    Animator* animator = figure->Get<Animator>();
    // Hung on the marker, the sword shows where the animated joint has carried it.
    Node* sword = Node::Create("sword", figure->FindDeep("weapon"));
    RunFrame();
    EXPECT_EQ(animator->GetState(), "idle");
    EXPECT_NEAR(sword->GetPosition().y, 1.5f, 1e-3f);

    // An unknown state is refused and leaves the running one untouched.
    EXPECT_FALSE(animator->Play("swim"));
    EXPECT_EQ(animator->GetState(), "idle");
    // The value picks the clip with the same number in the model, here number 2, lift.
    animator->SetInteger("animvalue", 2);
    EXPECT_EQ(animator->GetState(), "lift");
    // At double speed the half second clip takes 0.25 seconds, so it still runs after 0.2 and is
    // over after 0.4.
    animator->SetSpeed(2);
    RunSeconds(0.2);
    EXPECT_FALSE(animator->IsOver());
    EXPECT_GT(sword->GetPosition().z, 0.1f);
    RunSeconds(0.2);
    EXPECT_TRUE(animator->IsOver());
    // A quarter turn around x swings the marker, 0.5 from the joint, from straight up to straight
    // ahead: the height falls from 1.5 to 1, z grows from 0 to 0.5, and x stays at the figure's 5.
    EXPECT_NEAR(sword->GetPosition().y, 1, 0.02f);
    EXPECT_NEAR(sword->GetPosition().z, 0.5f, 0.02f);
    EXPECT_NEAR(sword->GetPosition().x, 5, 1e-3f);
}

TEST_F(WorldTest, CameraFindsPlacesOnTheScreenAndBack) {
    Window::Open(Window::Mode::NoDrawing, 200, 400);
    // The same checks hold for both projections, because the middle, the depth and the way back do
    // not depend on how things shrink with distance.
    for (bool flat : {false, true}) {
        Camera* camera = MakeCamera({3, 2, -10}, {0, 0, 1});
        camera->orthographic = flat;
        // A point straight ahead lands in the middle of the 200 by 400 window, and its z is the
        // distance from the camera, 0 - (-10) = 10.
        const Vec3 middle = camera->WorldToScreen({3, 2, 0});
        EXPECT_NEAR(middle.x, 100, 0.1f);
        EXPECT_NEAR(middle.y, 200, 0.1f);
        EXPECT_NEAR(middle.z, 10, 0.01f);
        // One unit right and 1.5 up from the camera's axis must give larger x and y, so screen y
        // grows upwards.
        const Vec3 place{4, 3.5f, 5}, point = camera->WorldToScreen(place);
        EXPECT_GT(point.x, 100);
        EXPECT_GT(point.y, 200);
        EXPECT_LT(glm::distance(camera->ScreenToWorld(point), place), 0.01f);
        const Ray ray = camera->GetRay({point.x, point.y});
        // For a direction of length one, the length of the cross product is the distance of the
        // place from the ray's line.
        EXPECT_LT(glm::length(glm::cross(place - ray.from, ray.direction)), 0.01f);
        EXPECT_TRUE(camera->IsInView(place));
        // This point lies two units behind the camera, hence the negative depth two lines on.
        EXPECT_FALSE(camera->IsInView({3, 2, -12}));
        EXPECT_LT(camera->WorldToScreen({3, 2, -12}).z, 0);
    }
}

TEST_F(WorldTest, DrawsFiguresWithLightAndShadowInOneCallAKind) {
    if (!Window::Open(Window::Mode::Offscreen, 200, 200)) GTEST_SKIP() << "no software GLES context here";
    Node* floor = Node::Create("floor");
    floor->SetLocalScale({40, 0.1f, 40});
    floor->Add<ModelView>()->SetModel(Assets::Load<Model>("models/test/post"));
    Node* sun = Node::Create("sun");
    sun->SetForward({1, -1, 0});
    sun->Add<Sun>();
    // Looks straight down; the tiny z tips the view just enough to settle which way is up in the
    // picture.
    MakeCamera({0, 12, 0}, {0, -1, 0.001f});
    const auto draw = [&] {
        RunFrame();
        return RenderTarget::Screen().Read();
    };
    const auto bright = [](const Picture& picture, int x, int y) {
        return picture.At(x, y)[0] + picture.At(x, y)[1] + picture.At(x, y)[2];
    };
    // The picture and the number of draw calls without figures are what the later ones are
    // measured against, so both must be taken before the first figure is made.
    const Picture empty = draw();
    const int calls = Gpu::CountDraws();
    // Thirty figures in nearly one place still have to share their calls; drawn one by one they
    // would add dozens.
    for (int i = 0; i < 30; ++i) MakeFigure({0, 1, float(i % 2) * 0.01f});
    const Picture seen = draw();
    EXPECT_EQ(Gpu::CountDraws(), calls + 2) << "one for the picture, one for the shadows";
    EXPECT_GT(seen.At(100, 100)[0], seen.At(100, 100)[1] + 60) << "the red box in the middle";
    const int shade = 100 + 24;  // the sun comes from the left
    EXPECT_LT(bright(seen, shade, 100), bright(empty, shade, 100) * 0.8f);
    // The side towards the sun must stay exactly as it was, which shows that the darker spot is a
    // shadow and not a change of the whole picture.
    EXPECT_EQ(bright(seen, 100 - 24, 100), bright(empty, 100 - 24, 100));
}

// The sun stands low on the left, behind a wall of land and a post that are both out of sight.
TEST_F(WorldTest, WhatIsOutOfSightStillCastsItsShadowIntoThePicture) {
    if (!Window::Open(Window::Mode::Offscreen, 200, 200)) GTEST_SKIP() << "no software GLES context here";
    // The bounds are given by hand and must reach up to 4, the height of the wall. The grid has 61
    // * 61 = 3721 vertices, few enough for the 16 bit indices.
    ModelData land{.low = {-30, 0, -30}, .high = {30, 4, 30}};
    constexpr int side = 61;
    for (int z = -30; z <= 30; ++z)
        for (int x = -30; x <= 30; ++x) {
            const int at = int(land.vertices.size());
            // The wall is one raised row of vertices at x = -9, and only where z is above 0, so
            // the ground at negative z stays free of its shadow.
            land.vertices.push_back({.place = Vec3(x, x == -9 && z > 0 ? 4 : 0, z)});
            // The last column and the last row have no neighbour to form a square with.
            if (x == 30 || z == 30) continue;
            // Two triangles for each square: one step in x is the next vertex, one step in z is a
            // whole row of 61 further on.
            for (const int corner : {0, side, side + 1, 0, side + 1, 1})
                land.triangles.push_back(std::uint16_t(at + corner));
        }
    Node::Create("land")->Add<ModelView>()->SetModel(std::make_shared<Model>(land));
    Node* post = Node::Create("post");
    // The light falls 0.3 for each unit of x. A ray that meets the ground at x = 0 passed x = -7
    // at height 2.1, close to the post's place at height 2.
    post->SetPosition({-7, 2, -2.5f});
    post->Add<ModelView>()->SetModel(Assets::Load<Model>("models/test/post"));
    Node* sun = Node::Create("sun");
    // With this slope the wall, 4 high at x = -9, still shades up to 4 - 9 * 0.3 = 1.3 above the
    // ground at x = 0.
    sun->SetForward({1, -0.3f, 0});
    sun->Add<Sun>();
    const Camera* camera = MakeCamera({0, 12, 0}, {0, -1, 0.001f});
    RunFrame();
    const Picture seen = RenderTarget::Screen().Read();
    // Brightness of the ground at x = 0. Screen y counts from the bottom and the rows of a picture
    // from the top, hence 199 minus y.
    const auto red = [&](float z) {
        const Vec3 point = camera->WorldToScreen({0, 0, z});
        return float(seen.At(int(point.x), 199 - int(point.y))[0]);
    };
    // The ground at z = -1 lies between the two shadows and serves as the lit reference for both.
    EXPECT_LT(red(3), red(-1) * 0.9f) << "the wall's";
    EXPECT_LT(red(-2.5f), red(-1) * 0.9f) << "the post's";
}

// Draws each picture twice, once whole and once cut to the area said to hold all that shows, and
// compares the pixels. Had the cut taken away something visible, the two would differ.
TEST_F(WorldTest, WhatIsLeftOutOfAnEffectPictureIsEmptyAtAnySize) {
    // The two ways may differ by one step of a color channel, which rounding can cause.
    constexpr int side = 160, rounded = 1;
    if (!Window::Open(Window::Mode::Offscreen, side, side)) GTEST_SKIP() << "no software GLES context here";
    const std::shared_ptr<Material> material = EffectPictures::GetMaterial();
    // The view spans -1 to 1 over 160 pixels, so a half size of 1 fills the target and 0.06 gives
    // a picture about 10 pixels wide.
    const CameraView view(Mat4(1), glm::ortho(-1.0f, 1.0f, -1.0f, 1.0f, -1.0f, 1.0f));
    const auto draw = [&](const Area& uv, const Area& shown, float half) {
        DrawList list;
        list.Begin(view, nullptr);
        list.BeginEffect(material, 0, Vec3(0));
        list.AddPicture(Vec3(0), {half, 0, 0}, {0, half, 0}, uv, Tint(Color{1, 1, 1, 1}), 0, false, shown);
        RenderTarget target(side, side, {});
        target.Begin();
        // Both drawings need the same opaque black ground, or the comparison would measure what
        // was there before.
        Gpu::Clear(Color{0, 0, 0, 1}, true);
        WorldPainter::Draw(list, WorldLight::OfPages());
        target.End();
        return target.Read().pixels;
    };
    for (const char* name : {"glow", "dot", "spark", "star", "smoke", "ring", "shock", "slash", "streak", "leaf",
                             "flake", "shard", "rune", "crack", "forks", "beam", "arrow", "plus", "swirl"}) {
        const Area uv = EffectPictures::Find(name), shown = EffectPictures::FindShown(*material, uv);
        // Small sizes matter as much as large ones, since a shrunken picture is sampled more
        // coarsely and may spread beyond a tight cut.
        for (const float half : {0.06f, 0.2f, 1.0f}) {
            const auto whole = draw(uv, {0, 0, 1, 1}, half), part = draw(uv, shown, half);
            int most = 0;
            // The largest difference over all pixels and channels decides, so one wrong pixel is
            // enough to fail.
            for (std::size_t i = 0; i < whole.size(); ++i) most = std::max(most, std::abs(whole[i] - part[i]));
            EXPECT_LE(most, rounded) << name << " " << half;
        }
    }
    const Area uv = EffectPictures::Find("leaf");
    // Without this, an area that is simply the whole picture would pass the loop above.
    EXPECT_LT(EffectPictures::FindShown(*material, uv).width, 0.6f);
    const std::shared_ptr<Material> moved = material->Copy();
    // Once the texture is shifted, the area found for the resting picture no longer fits, so the
    // whole of it has to be drawn.
    moved->SetOffset("_MainTex", {0.5f, 0});
    EXPECT_EQ(EffectPictures::FindShown(*moved, uv), (Area{0, 0, 1, 1}));
}

// Where an opaque bar hides the lower end of the screen, the world need not be drawn. The test
// finds the exact row where that ends and then two cases in which nothing may be spared.
TEST_F(WorldTest, ABarAcrossTheLowerEndSparesTheWorldBehindItAndNoMore) {
    if (!Window::Open(Window::Mode::Offscreen, 375, 667)) GTEST_SKIP() << "no software GLES context here";
    MakeCamera({0, 0, -60}, {0, 0, 1})->background = {0, 0, 1, 1};
    Node* figure = MakeFigure({0, -25, 0});
    figure->SetLocalScale(50);
    Node* page = Template::Read(R"(<Node fill="0"><Canvas/><CanvasGroup/><Image name="Bar" anchor="bottom wide"
        size="0 100" color="#00ff00"><Backdrop/></Image></Node>)",
                                "page.xml")
                     ->Make();
    // Runs a frame and tells whether red prevails at a row counted from the bottom of the screen.
    const auto seesFigure = [&](int row) {
        RunFrame();
        const Picture seen = RenderTarget::Screen().Read();
        const std::uint8_t* pixel = seen.At(180, 666 - row);
        return pixel[0] > pixel[1] && pixel[0] > pixel[2];
    };
    // The bar's 100 page units cover 50 pixels in this window: row 49 is the last one hidden and
    // row 50 the first that must show the figure. One row too many would leave a gap above the
    // bar.
    EXPECT_FALSE(seesFigure(49));
    EXPECT_TRUE(seesFigure(50));
    EXPECT_EQ(DrawPace::GetCoveredEnd(), 50);
    // The group's alpha lies above the bar in the page, so the bar's own opaque color is not
    // enough to judge by.
    page->Get<CanvasGroup>()->alpha = 0.5f;
    RunFrame();
    EXPECT_EQ(DrawPace::GetCoveredEnd(), 0) << "the world shows through";
    page->Get<CanvasGroup>()->alpha = 1;
    // Away from its place at the edge, the bar no longer counts as a cover.
    page->Find("Bar")->SetLocalPosition({0, 10, 0});
    RunFrame();
    EXPECT_EQ(DrawPace::GetCoveredEnd(), 0) << "it slides in";
}

// Seen from above, ahead is up: a quarter of a disc, half filled.
TEST_F(WorldTest, AMarkIsCutToItsSectorAndFillsFromItsMiddle) {
    if (!Window::Open(Window::Mode::Offscreen, 200, 200)) GTEST_SKIP() << "no software GLES context here";
    Node* node = Node::Create("mark");
    node->SetLocalScale({4, 1, 4});
    GroundMark* mark = node->Add<GroundMark>();
    Camera* camera = MakeCamera({0, 10, 0}, {0, -1, 0.0001f});
    camera->orthographic = true;
    // The size is half the height of the view: 200 pixels show 10 units.
    camera->size = 5;  // 20 pixels a unit
    // Red at a place on the ground, measured from the middle of the picture; rows count downwards,
    // so z is subtracted.
    const auto red = [&](float x, float z) {
        RunFrame();
        return int(RenderTarget::Screen().Read().At(100 + int(x * 20), 100 - int(z * 20))[0]);
    };
    // This corner is about 6.4 units from the middle, outside the mark, and gives the bare
    // ground's value.
    const int ground = red(4.5f, 4.5f);
    EXPECT_GT(red(0, -2), ground + 20) << "a whole disc";
    Material& look = mark->OwnMaterial();
    // An angle of 90 leaves 45 degrees on either side of straight ahead, so the places behind and
    // to the right fall back to bare ground. Half the duration fills half the way outwards: z = 1
    // is brighter than z = 3, which still shows the unfilled mark.
    look.SetFloat("_Sector", 1), look.SetFloat("_Angle", 90), look.SetFloat("_Duration", 0.5f);
    EXPECT_EQ(red(0, -2), ground);
    EXPECT_EQ(red(2, 0), ground);
    EXPECT_GT(red(0, 3), ground + 20);
    EXPECT_GT(red(0, 1), red(0, 3) + 20);
    // The sector follows the node: turned to the right, it covers what was empty before and frees
    // what it covered.
    node->SetForward({1, 0, 0});
    EXPECT_GT(red(2, 0), ground + 20);
    EXPECT_EQ(red(0, 2), ground);
}

// The stage sits between two images in the page, so the figure must be drawn after the first and
// before the second, though it is a model and they are flat widgets.
TEST_F(WorldTest, AFigureStandsBetweenTheWidgetsOfItsPage) {
    if (!Window::Open(Window::Mode::Offscreen, 375, 667)) GTEST_SKIP() << "no software GLES context here";
    Node* page = Template::Read(R"(<Node fill="0"><Canvas/><Image fill="0" color="#0000ff"/><Node name="Stage"/>
        <Image size="100 100" at="0 100" color="#00ff00"/></Node>)",
                                "page.xml")
                     ->Make();
    // Scaled by 200, the box reaches from -100 to 100 in page units. The green picture covers 50
    // to 150 in height, so they overlap at 90, only the box is at 0, and only the blue is left at
    // 250.
    Node* figure = Assets::Load<Prefab>("models/test/figure")->Make(page->Find("Stage"));
    figure->SetLocalScale(200);
    MakeCamera({0, 0, -10}, {0, 0, 1});  // does not see it
    RunFrame();
    const Picture seen = RenderTarget::Screen().Read();
    const auto at = [&](float x, float y) {
        const Vec2 point = Canvas::ToScreen({x, y, 0});
        return seen.At(int(point.x), seen.height - 1 - int(point.y));
    };
    EXPECT_GT(at(0, 0)[0], 100) << "the red box covers the blue";
    EXPECT_LT(at(0, 0)[2], 60);
    EXPECT_GT(at(0, 90)[1], 200) << "the green picture covers the box";
    EXPECT_GT(at(0, 250)[2], 200);
}

// Pools hand the same figures to pages and to the world.
TEST_F(WorldTest, AFigureThatHasStoodInAPageIsSeenInTheWorldAgain) {
    if (!Window::Open(Window::Mode::Offscreen, 200, 200)) GTEST_SKIP() << "no software GLES context here";
    Node* page = Template::Read(R"(<Node fill="0"><Canvas/><Node name="Stage"/></Node>)", "page.xml")->Make();
    Node* figure = MakeFigure();
    figure->SetParent(page->Find("Stage"), false);
    MakeCamera({0, 0, -5}, {0, 0, 1});
    // This frame has to run while the figure hangs in the page; without it nothing of the page
    // could stick to the figure, and the test would prove nothing.
    RunFrame();

    figure->SetParent(Node::Create("World"), false);
    RunFrame();
    const Picture seen = RenderTarget::Screen().Read();
    EXPECT_GT(seen.At(100, 100)[0], seen.At(100, 100)[1] + 60) << "the red box in the middle";
}

TEST_F(WorldTest, ACameraDrawsAPictureThatAPageShowsUpright) {
    if (!Window::Open(Window::Mode::Offscreen, 375, 667)) GTEST_SKIP() << "no software GLES context here";
    MakeFigure({0, 1, 0});
    Camera* camera = MakeCamera({0, 0, -10}, {0, 0, 1});
    // A size of 2 shows 4 units on 64 pixels, 16 to a unit, so a point one unit up is at 32 + 16 =
    // 48. The window's 667 rows would give a different number.
    camera->orthographic = true, camera->size = 2;
    auto target = std::make_shared<RenderTarget>(64, 64, RenderTarget::Settings{.samples = 4});
    camera->SetTarget(target);
    EXPECT_NEAR(camera->WorldToScreen({0, 1, 0}).y, 48, 0.1f) << "in pixels of its own picture";
    Node* page = Template::Read(R"(<Node fill="0"><Canvas/><Image fill="0" color="#0000ff"/>
        <RawImage name="look" size="400 400"/></Node>)",
                                "page.xml")
                     ->Make();
    // At 400 page units the picture shows 100 for each unit of the world, which puts the box, one
    // unit up, at y = 100. Upside down it would appear at -100.
    page->Find("look")->Get<RawImage>()->SetTexture(target->GetTexture());
    Picture seen;
    // Each look runs a frame first, so a camera still switched on would redraw its picture before
    // the pixel is read.
    const auto at = [&](float x, float y) {
        RunFrame();
        const Vec2 point = Canvas::ToScreen({x, y, 0});
        seen = RenderTarget::Screen().Read();
        return seen.At(int(point.x), seen.height - 1 - int(point.y));
    };
    EXPECT_GT(at(0, 100)[0], 100) << "the red box stands in the upper half";
    EXPECT_EQ(at(0, -100)[0], 0);
    EXPECT_GT(at(0, -100)[2], 200) << "the page shines through where nothing stands";
    camera->SetEnabled(false);
    // From here the box would appear one unit below the middle, so red at its old place proves
    // that the picture was not drawn again.
    camera->GetNode().SetPosition({0, 2, -10});
    EXPECT_GT(at(0, 100)[0], 100) << "switched off, it leaves its picture alone";
}

TEST_F(WorldTest, ABurstComesOnceUnlessItsParticlesLoop) {
    // Rounds of 0.21 seconds begin at 0, 0.21 and 0.42 within the half second: three bursts of 5
    // make 15 when looping, and a single one makes 5 otherwise.
    for (const auto& [loops, count] : {std::pair(false, 5), {true, 15}}) {
        Particles* sparks = Node::Create("sparks")->Add<Particles>();
        sparks->rate = 0, sparks->loops = loops, sparks->bursts = {{0, 5}}, sparks->duration = 0.21f;
        RunSeconds(0.5);
        EXPECT_EQ(sparks->GetCount(), count);
    }
}

TEST_F(WorldTest, ParticlesComeByRateAndBurstAndLeaveTheGamesChanceAlone) {
    Particles* sparks = Node::Create("sparks")->Add<Particles>();
    // With both ends of the life at 0.3, the moment each particle ends does not hang on chance.
    sparks->rate = 0, sparks->loops = false, sparks->bursts = {{0, 5}, {0.5f, 7}}, sparks->life = {0.3f, 0.3f};
    // Notes the first number after seeding and then seeds again. If the particles took even one
    // number from the game's generator, the later call would return another.
    const std::uint32_t next = (Random::Seed(9), Random::Bits());
    Random::Seed(9);
    RunFrames(2);
    EXPECT_EQ(sparks->GetCount(), 5);
    // After 0.4 seconds the first burst has outlived its 0.3 and the second, due at 0.5, has not
    // come.
    RunSeconds(0.4);
    EXPECT_EQ(sparks->GetCount(), 0);
    // Now a little past 0.5, so the second burst is there and still young.
    RunSeconds(0.15);
    EXPECT_EQ(sparks->GetCount(), 7);
    EXPECT_EQ(Random::Bits(), next);
    RunSeconds(1);
    EXPECT_TRUE(sparks->IsOver());

    // The burst asks for 500, and the maximum holds it at 20. The restart is needed because the
    // run before is over.
    sparks->bursts = {{0, 500}}, sparks->maximum = 20;
    sparks->Restart();
    RunFrames(2);
    EXPECT_EQ(sparks->GetCount(), 20);
}

TEST_F(WorldTest, ASceneLaysItsNodesOnTheGroundAndItsMeshAroundWhatIsSolid) {
    Scenes::Load("field");
    RunFrame();
    // The search starts at height 0 and takes the nearest point within 5, as the waves make the
    // real height unknown here.
    const float ground = Nav::FindNearest({10, 0, 0}, 5).value().y;
    EXPECT_NEAR(Scenes::Find("gate")->GetPosition().y, ground + 0.5f, 0.15f);
    Node* layout = Assets::Load<Prefab>("scenes/field/field_layout")->Make();
    // The spawn node is written with two numbers, x and z, and gets its height from the ground
    // although its layout is loaded as a prefab of its own.
    EXPECT_NEAR(layout->Find("spawn")->GetPosition().y, Nav::FindNearest({-5, 0, 2}, 5).value().y, 0.15f);
    EXPECT_FALSE(Nav::FindNearest({29, 0, 0}, 2)) << "beyond the walkable part";

    std::set<std::string> blocked;
    NavPath path;
    // Tries nine parallel lanes across the field. A straight way has two corners, its start and
    // its end, so more than two means it had to bend; at least four lanes must.
    for (int z = -16; z <= 16; z += 4)
        if (Nav::FindPath({-18, 0, float(z)}, {18, 0, float(z)}, path) == NavPath::Result::Full &&
            path.corners.size() > 2)
            blocked.insert(std::to_string(z));
    EXPECT_GT(blocked.size(), 3u) << "posts must be walked around";
}

// Where everybody is after a minute of roaming; drawn or not, it must be the same.
TEST_F(WorldTest, TheSameSeedGivesTheSameWalkWithAndWithoutDrawing) {
    // Plays the whole minute from a fresh start and returns the final places, or nothing if the
    // window cannot be opened in this mode. Clearing, seeding and loading come in the same order
    // both times, since each may affect what follows.
    const auto walk = [&](Window::Mode mode) -> std::vector<Vec3> {
        if (!Window::Open(mode, 120, 200)) return {};
        FrameLoop::Clear();
        Random::Seed(77);
        Scenes::Load("field");
        RunFrame();
        std::vector<NavAgent*> agents;
        for (int i = 0; i < 12; ++i) {
            agents.push_back(MakeFigure(Nav::FindNearest({float(i) - 6, 0, 0}, 9).value())->Get<NavAgent>());
            // The particles run along to show that their chance does not disturb the walk.
            agents.back()->GetNode().Add<Particles>();
        }
        MakeCamera({0, 20, -10}, {0, -1, 0.5f});
        for (int i = 0; i < 3600; ++i) {
            // New goals come from the one shared generator, in the order of the agents. If a
            // single agent arrived one frame earlier in one of the runs, all later goals would
            // shift, so small differences grow large by the end.
            for (NavAgent* agent : agents)
                if (!agent->IsMoving())
                    agent->SetDestination({Random::Range(-20.0f, 20.0f), 0, Random::Range(-20.0f, 20.0f)});
            // Draws every 300th frame, 12 of the 3600, which keeps the test quick but still mixes
            // drawing into the walk.
            Window::Open(i % 300 == 0 ? mode : Window::Mode::NoDrawing, 120, 200);
            RunFrame();
        }
        std::vector<Vec3> places;
        for (NavAgent* agent : agents) places.push_back(agent->GetNode().GetPosition());
        return places;
    };
    const std::vector<Vec3> drawn = walk(Window::Mode::Offscreen);
    if (drawn.empty()) GTEST_SKIP() << "no software GLES context here";
    // Compared exactly, without a tolerance: the smallest rounding difference between the two runs
    // counts as a failure.
    EXPECT_EQ(walk(Window::Mode::NoDrawing), drawn);
}

TEST_F(WorldTest, PartsMergeIntoOneFigureOnItsJoints) {
    const auto figure = Assets::Load<Model>("models/test/figure"), post = Assets::Load<Model>("models/test/post");
    // Each part names the area of the shared picture it may use: the figure the left half, the
    // post the right one.
    const Model::Part parts[] = {{figure, {0, 0, 0.5f, 1}}, {post, {0.5f, 0, 0.5f, 1}}};
    const std::shared_ptr<Model> merged = figure->Merge(parts);
    EXPECT_EQ(merged->GetIndexCount(), figure->GetIndexCount() + post->GetIndexCount());
    EXPECT_EQ(merged->GetJoints().size(), figure->GetJoints().size());
    // The last vertex comes from the post, and its uv has been moved into the right half, which
    // begins at 0.5.
    EXPECT_EQ(merged->GetData().vertices.back().uv.x, 0.5f);
    std::vector<Area> places;
    const std::shared_ptr<Texture> pictures[] = {Texture::Make(256, 256, Texture::Format::Rgba, {}),
                                                 Texture::Make(128, 128, Texture::Format::Rgba, {})};
    EXPECT_EQ(PackPictures(pictures, 512, 512, places)->GetWidth(), 512);
    // The first picture is 256 wide in a page of 512, hence one half.
    EXPECT_EQ(places.at(0).width, 0.5f);
    EXPECT_FALSE(places[0].Overlaps(places.at(1)));
}

TEST_F(WorldTest, ARendererOfItsOwnLookLeavesTheOthersAlone) {
    ModelView *a = MakeFigure()->Get<ModelView>(), *b = MakeFigure()->Get<ModelView>();
    EXPECT_EQ(a->GetMaterial(), b->GetMaterial());
    // Asking for a material of its own parts this view from the shared one; setting the color on
    // the shared material would tint each figure of the kind.
    a->OwnMaterial().SetColor("_Color", {1, 0, 0, 1});
    EXPECT_EQ(b->GetMaterial()->GetColor("_Color"), Color());
    EXPECT_TRUE(a->GetMaterial()->Has("_MainTex"));
    EXPECT_FALSE(a->GetMaterial()->Has("_Sector"));
    // The copy keeps the changed color but gets a material of its own, so changing one later does
    // not reach the other.
    Node* copy = a->GetNode().Copy();
    EXPECT_EQ(copy->Get<ModelView>()->GetMaterial()->GetColor("_Color").g, 0);
    EXPECT_NE(copy->Get<ModelView>()->GetMaterial(), a->GetMaterial());
}

TEST(CurveTest, PassesItsKeysAndKeepsStillBeyondThem) {
    const Curve curve("0.5 2, 1 4, 2 0");
    // Before the first key, at 0.5, the curve keeps that key's value 2, and beyond the last one it
    // keeps 0.
    EXPECT_EQ(curve.At(0), 2);
    EXPECT_EQ(curve.At(1), 4);
    EXPECT_GT(curve.At(0.75f), 2.5f);
    EXPECT_EQ(curve.At(9), 0);
    EXPECT_EQ(curve.GetEnd(), 2);
    // Writing the curve as text and reading it back must not change what lies between the keys
    // either.
    EXPECT_EQ(Curve(curve.ToText()).At(0.75f), curve.At(0.75f));
    // A quarter of the way from red to blue leaves 0.75 of the red.
    EXPECT_NEAR(Gradient("0 #ff0000, 1 #0000ff").At(0.25f).r, 0.75f, 0.01f);
}
