#include "game/core/framework/SceneHelpers.h"

#include "engine/draw/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/core/framework/LanguageSwitchers.h"
#include "game/core/records/SGPrefs.h"
#include "tests/game/core/resources/BundleFolder.h"

namespace {
struct SceneHelpersTest : BundleFolderTest {
    Node* node = Node::Create("object");
    SceneHelpersTest() { SetCurrentLanguage(Language::Chinese); }
    ~SceneHelpersTest() override { SetCurrentLanguage(Language::Chinese); }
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
    node->Show(false);
    Switch(Language::Chinese);
    node->Show(true);
    RunFrames(2);
    EXPECT_EQ(shown(), std::pair(true, false));
}

TEST_F(SceneHelpersTest, SceneTakesTheStoredLanguage) {
    SGPrefs::ClearAll();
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
    middle->SetPosition(Vec3(1, 9, 0));
    node->SetPosition(Vec3(1, 2, -3));
    auto* rotate = node->Add<ObjRotate>();
    rotate->isSelfRotate = false;
    rotate->speed = 90;
    RunSeconds(1);
    EXPECT_NEAR(glm::distance(node->GetPosition(), Vec3(-2, 2, 0)), 0, 0.1f) << node->GetPosition().x;
    EXPECT_NEAR(glm::dot(node->GetForward(), Vec3(1, 0, 0)), 1, 0.01f);
}
