/*
 * Puts a UI root and a game root with the given systems on top of the player that PlayerTest has
 * started, and offers real presses, pages of the test's own and pictures. Tap and Picture first
 * run frames for as long as a window takes to open, so that neither meets one half open.
 */
#include "tests/game/support/FeatureTest.h"

#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "game/core/resources/UIManager.h"
#include "game/core/widgets/PageTexts.h"
#include "tools/packer/Job.h"
#include "tools/packer/pages/PageTree.h"
#include "tools/packer/pages/TemplateWriter.h"

namespace {
constexpr double popupSeconds = 0.3;
}

FeatureTest::FeatureTest(const std::vector<SystemRow>& rows) {
    Window::Resize(720, 1280);
    CGameRoot::SetSystems(rows);
    Node* root = Node::Create("CGameRoot");
    root->Add<UIManager>();
    root->Add<CGameRoot>();
    CGameRoot::Instance()->LoadFileData();
    SetLanguage(Language::Chinese);
}

// Runs before ~PlayerTest, so the language is put back while the tables can still be read.
FeatureTest::~FeatureTest() {
    SetLanguage(Language::Chinese);
    CGameRoot::SetSystems({});
    Pointers::SetEnabled(true);
}

void FeatureTest::Tap(Widget widget) {
    SCOPED_TRACE(widget->GetName());
    RunSeconds(popupSeconds);
    const Ref<Node> before = std::exchange(page, widget);
    // In the window of 1280 pixels, a widget 1279 pixels high or more counts as a ground; the one
    // pixel allows for rounding in the scale.
    if (widget->GetRect()->GetHeight() * Canvas::GetScale() < float(Window::GetHeight() - 1)) {
        Press("");
    } else {
        const Vec2 corner(2, 2);
        Window::Push({.kind = InputEvent::Kind::Press, .position = corner});
        RunFrame();
        Release(corner);
    }
    page = before;
}

Node& FeatureTest::OpenWithPieces(std::string_view xml) {
    const std::filesystem::path own = Device::GetDataFolder() / "content";
    create_directories(own / "pages");
    WriteFileSafely(own / "pages/test.xml", xml);
    ContentFiles files({std::filesystem::path(SOURCE_FOLDER) / "content", own});
    Job job(files, "pages");
    const std::unique_ptr<PageElement> tree = PageReader(job).Read("pages/test.xml");
    // Whatever the packer reports about the XML fails the test, but the page is still opened.
    for (const std::string& message : job.messages) ADD_FAILURE() << message;
    return Open(WriteTemplate(*tree));
}

void FeatureTest::Picture(std::string_view name) {
    const char* pictures = std::getenv("PICTURES");
    if (!pictures) return;
    RunSeconds(popupSeconds);
    std::filesystem::create_directories(pictures);
    EXPECT_TRUE(TakePicture(Format("{0}/{1}.png", pictures, name), Window::GetWidth(), Window::GetHeight()));
}

// Both are needed: the current language, and the texts that pages take from PageTexts.
void FeatureTest::SetLanguage(Language language) {
    SetCurrentLanguage(language);
    PageTexts::Use(language);
}
