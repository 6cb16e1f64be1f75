/*
 * Puts scene components on nodes, lets the frame loop run, and compares what the nodes then show,
 * say or where they stand. The current language is global state, so the fixture sets Chinese both
 * before and after a test, and a test that ends in English leaves nothing behind for the next.
 * Components react to the language event or to a frame, not to the setter alone, which is why
 * checks come after Switch or after frames have run.
 */
#include "game/core/framework/SceneHelpers.h"

#include "engine/draw/Flats.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/core/framework/LanguageSwitchers.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/widgets/PageTexts.h"
#include "game/core/widgets/TextEffects.h"
#include "tests/game/core/resources/BundleFolder.h"
#include "tests/game/core/rules/TestTables.h"

namespace {
struct SceneHelpersTest : BundleFolderTest {
    Node* node = Node::Create("object");
    SceneHelpersTest() { SetCurrentLanguage(Language::Chinese); }
    ~SceneHelpersTest() override { SetCurrentLanguage(Language::Chinese); }
    // The language is set before the event is fired, so a listener that asks for the current
    // language gets the new one.
    void Switch(Language language) {
        SetCurrentLanguage(language);
        Notify::Event::Fire(GameMsgID::E_Language_Set);
        RunFrames(2);
    }
};
}  // namespace

TEST_F(SceneHelpersTest, ObjectsFollowTheLanguage) {
    auto* set = node->Add<LanguageObjSet>();
    Node* chinese = Node::Create("cn", node);
    Node* english = Node::Create("en", node);
    set->CN_Obj = chinese;
    set->EN_Obj = english;
    const auto shown = [&] { return std::pair(chinese->IsShown(), english->IsShown()); };
    RunFrames(2);
    EXPECT_EQ(shown(), std::pair(true, false));
    Switch(Language::English);
    EXPECT_EQ(shown(), std::pair(false, true));
    Switch(Language::Japanese);  // none of the three: as it was
    EXPECT_EQ(shown(), std::pair(false, true));
    // The language changes while the node is hidden. Shown again, the set has to catch up, from
    // (false, true) back to (true, false).
    node->Show(false);
    Switch(Language::Chinese);
    node->Show(true);
    RunFrames(2);
    EXPECT_EQ(shown(), std::pair(true, false));
}

TEST_F(SceneHelpersTest, SceneTakesTheStoredLanguage) {
    SGPrefs::ClearAll();
    // Zero stores nothing, so it shows the default only as the first call after ClearAll; after
    // languageOf(2) it would find the stored 2.
    const auto languageOf = [](int stored) {
        if (stored) SGPrefs::SetInt("LanguageSetting", stored);
        Node* scene = Node::Create("title");
        auto* control = scene->Add<PlatformControl>();
        auto* text = scene->Add<Text>();
        auto* local = scene->Add<LanguageLocal>();
        local->chineseTxt = "cn";
        local->taiWanTxt = "tw";
        local->englishTxt = "en";
        FrameLoop::Run(frame);
        // The pair copies the text out before Destroy takes the component that holds it.
        const auto result = std::pair(control->currentLanguage, text->GetText());
        scene->Destroy();
        return result;
    };
    EXPECT_EQ(languageOf(0), std::pair(Language::Chinese, std::string("cn")));
    EXPECT_EQ(languageOf(2), std::pair(Language::ComplexTaiWan, std::string("tw")));
    EXPECT_EQ(languageOf(3), std::pair(Language::English, std::string("en")));
}

TEST_F(SceneHelpersTest, NewsRunsThroughAndBeginsAgain) {
    Node* line = Node::Create("line", node);
    auto* news = node->Add<ScrollInformation>();
    news->Information = line->GetOrAdd<Rect>();
    // A speed of 600 makes 10 a frame, so from 0 the line goes -10, -20 and on to -50. That is the
    // first place beyond OverPos, -45, and the next frame puts it at StartPos, 50, without moving
    // it further.
    news->Speed = 600;
    news->StartPos = 50;
    news->OverPos = -45;
    std::vector<long> places;
    for (int i = 0; i < 7; ++i) {
        RunFrame();
        places.push_back(std::lround(news->Information->GetAnchoredPosition().x));
    }
    EXPECT_EQ(places, (std::vector<long>{-10, -20, -30, -40, -50, 50, 40}));
}

TEST_F(SceneHelpersTest, CirclesAndFacesTheMiddle) {
    Node* middle = Node::Create("CameraRoot", Node::Create("CGameRoot"));
    // Seen from above, the node stands 3 behind the middle. One second at 90 degrees a second is a
    // quarter circle, to x = 1 - 3 = -2 and z = 0. The height stays the node's own 2, not the 9 of
    // the middle, and from there the middle lies along +x.
    middle->SetPosition(Vec3(1, 9, 0));
    node->SetPosition(Vec3(1, 2, -3));
    auto* rotate = node->Add<ObjRotate>();
    rotate->isSelfRotate = false;
    rotate->speed = 90;
    RunSeconds(1);
    EXPECT_NEAR(glm::distance(node->GetPosition(), Vec3(-2, 2, 0)), 0, 0.1f) << node->GetPosition().x;
    EXPECT_NEAR(glm::dot(node->GetForward(), Vec3(1, 0, 0)), 1, 0.01f);
}

TEST_F(SceneHelpersTest, ANumberedTextChangesItsWordsAndItsSpacing) {
    TestTables tables({{"PageValue", "list { id: 5 chinese: '灯' english: 'Lamp' }"}});
    PageTexts::Use(Language::Chinese);
    auto* text = node->Add<Text>();
    auto* spacing = node->Add<ETextSpacing>();
    node->Add<LanguageSet>()->id = 5;
    RunFrame();
    EXPECT_EQ(text->GetText(), "灯");
    EXPECT_TRUE(spacing->IsEnabled());
    // Nothing but the switch tells the text to change: the same id 5 now gives the English column,
    // and the extra spacing goes off with the Chinese.
    Switch(Language::English);
    EXPECT_EQ(text->GetText(), "Lamp");
    EXPECT_FALSE(spacing->IsEnabled());
}

TEST_F(SceneHelpersTest, FollowersGoAndTurnWithTheCamera) {
    Node* camera = Node::Create("CameraRoot", Node::Create("CGameRoot"));
    camera->SetPosition(Vec3(4, 9, 0));
    camera->SetForward(Vec3(1, 0, 0));
    // Following takes x and z from the camera and keeps the node's own height: (0, 2, 7) becomes
    // (4, 2, 0).
    node->SetPosition(Vec3(0, 2, 7));
    node->Add<ObjFollow>();
    node->Add<FaceToTargetForward>()->target = camera;
    Node* sign = Node::Create("sign");
    sign->SetPosition(Vec3(4, 9, -3));
    auto* look = sign->Add<LookAtCam>();
    look->cam = camera;
    const auto faces = [](Node* turned, Vec3 way) { return glm::distance(turned->GetForward(), way) < 0.001f; };
    RunFrames(2);
    EXPECT_EQ(node->GetPosition(), Vec3(4, 2, 0));
    EXPECT_TRUE(faces(node, {1, 0, 0}));
    EXPECT_TRUE(faces(sign, {1, 0, 0}));
    // Until here the sign copied the camera's direction, +x. With UsePosition it looks away from
    // the camera's place instead: (4, 9, -3) minus (4, 9, 0) points along -z.
    look->UsePosition = true;
    RunFrame();
    EXPECT_TRUE(faces(sign, {0, 0, -1}));
}

TEST_F(SceneHelpersTest, AGroundMarkOpensAndFillsWithoutTouchingOthers) {
    const auto sector = Template::Read(R"(<Node><GroundMark look="MarkRing"/></Node>)", "mark");
    // Both marks come from one template, so a value written to a shared material would show up in
    // the other one too.
    auto *mark = sector->Make(node)->Get<GroundMark>(), *other = sector->Make()->Get<GroundMark>();
    const float before = other->GetMaterial()->GetFloat("_Fill");
    auto* indicator = node->Add<IndicatorMgr>();
    indicator->SetWidth(2);
    // The 91 ends as exactly 0.25, where 91 / 360 would be 0.2528: the angle is not passed on in
    // proportion.
    indicator->SetAngle(91);
    indicator->SetProgress(0.4f);
    EXPECT_EQ(node->GetLocalScale(), Vec3(2, 1, 7));
    EXPECT_FLOAT_EQ(mark->GetMaterial()->GetFloat("_Expand"), 0.25f);
    EXPECT_FLOAT_EQ(mark->GetMaterial()->GetFloat("_Fill"), 0.4f);
    EXPECT_EQ(other->GetMaterial()->GetFloat("_Fill"), before);
}

TEST_F(SceneHelpersTest, ParticlesAreScaledFromTheirFirstSize) {
    auto* particles = node->Add<Particles>();
    particles->startSize = {2, 2};
    auto* scale = node->Add<ParticleScale>();
    scale->offset = 0.5f;
    // The second call must give 3 again, which fits 2 * 3 * 0.5; reckoned from the size the first
    // call left, it would be 4.5.
    for (int i = 0; i < 2; ++i) scale->SetScale(3);
    EXPECT_EQ(particles->startSize.high, 3);
}
