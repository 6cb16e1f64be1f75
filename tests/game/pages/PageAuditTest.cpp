// Every page and cell there is, in three languages, on the smallest and on a tall screen, with short and long contents.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Window.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "tools/pagecheck/Audit.h"
#include "tools/pagecheck/PageStage.h"

namespace {
struct Case {
    std::string name;
    PageView view;
};
// Gives 3 languages x 2 screens x 2 fillings = 12 cases. Their order matters to the report, which
// names the first case that shows a finding, so "Chinese, 720 x 1280, short" comes before the
// others.
std::vector<Case> AllCases() {
    constexpr std::pair<const char*, Language> languages[] = {
        {"Chinese", Language::Chinese}, {"Taiwan", Language::ComplexTaiWan}, {"English", Language::English}};
    constexpr std::pair<int, int> screens[] = {{720, 1280}, {750, 1625}};
    std::vector<Case> cases;
    for (const auto& [name, language] : languages)
        for (const auto& [width, height] : screens)
            for (const PageFilling filling : {PageFilling::Sample, PageFilling::Longest})
                cases.push_back({Format("{0}, {1} x {2}, {3}", name, width, height,
                                        filling == PageFilling::Longest ? "long" : "short"),
                                 {width, height, language, filling}});
    return cases;
}

// Opens the window without drawing and collects the log lines that are not of kind Info, so that a
// test can count what a page logs among its findings.
class PageAuditTest : public testing::Test {
protected:
    PageAuditTest() {
        Window::Open(Window::Mode::NoDrawing);
        Log::SetQuiet(true);
        listener = Log::AddListener([this](const LogLine& line) {
            if (line.kind != LogKind::Info) logged.push_back(line.text);
        });
    }
    // The listener holds a pointer to this fixture, so it has to go before the fixture does.
    ~PageAuditTest() override {
        Log::RemoveListener(listener);
        Log::SetQuiet(false);
    }
    // Grows over the whole test. Whoever wants the lines of a single page must clear it before
    // showing that page.
    std::vector<std::string> logged;

private:
    int listener;
};
}  // namespace

TEST_F(PageAuditTest, NoPageIsCursed) {
    const std::filesystem::path source = SOURCE_FOLDER;
    PageStage stage({source / "content", source / "tests/content"}, BUILD_FOLDER "/content");
    std::vector<std::string> pages = stage.GetPages();
    // Without pages the loop below would check nothing and the test would pass.
    ASSERT_FALSE(pages.empty());
    for (const std::string& page : pages) {
        // The finding's text is the key and emplace() keeps the first entry, so a fault that shows
        // in all 12 cases is reported once.
        std::map<std::string, std::string> seen;  // the first case that shows it
        for (const Case& each : AllCases()) {
            logged.clear();
            Node* root = stage.Show(page, each.view);
            // A page that could not be shown has no tree to audit; what was logged meanwhile is
            // then its only finding.
            std::vector<std::string> findings = root ? AuditPage(*root) : std::vector<std::string>();
            findings.insert(findings.end(), logged.begin(), logged.end());
            for (const std::string& finding : findings) seen.emplace(finding, each.name);
        }
        // ADD_FAILURE() does not leave the test, so the remaining pages are still audited.
        for (const auto& [finding, where] : seen) ADD_FAILURE() << page << " (" << where << "): " << finding;
    }
}

// The audit itself, on a page where everything is wrong.
TEST_F(PageAuditTest, FindsWhatPlayersCurse) {
    PageStage stage({}, BUILD_FOLDER "/content");
    // The positions in the page below are made for this width: Out is placed at 400, beyond the
    // half width of 375.
    Window::Resize(750, 1334);
    auto page = Template::Read(R"(<Node name="Page" fill="0"><Canvas/>
        <Image name="Dark" color="#202020" fill="0"/>
        <Text name="Cut" size="100 30" at="0 600" text="a text that is far too long for its room"/>
        <Text name="Tiny" size="200 30" at="0 500" fontSize="12" text="tiny"/>
        <Text name="Dim" size="200 40" at="0 400" color="#303030" text="dim"/>
        <Text name="Lost" size="200 40" at="0 300" text="#123456"/>
        <Text name="Out" size="200 40" at="400 200" text="outside"/>
        <Text name="Under" size="300 40" at="0 100" text="one of two"/>
        <Text name="Over" size="300 40" at="10 105" text="the other"/>
        <Button name="Small" size="40 90" at="0 0"/>
        <Button name="Left" size="200 90" at="-50 -200"/>
        <Button name="Right" size="200 90" at="50 -200"/>
        <Button name="Large" size="400 90" at="0 -400"><Button name="Fine" size="80 80"/></Button>
        <Image name="White" size="50 50" at="0 -500"/>
        <Button name="Hidden" hidden="1" size="10 10"/></Node>)",
                               "wrong page");
    Node* root = page->Make();
    FrameLoop::Run(1.0 / 60);
    using testing::HasSubstr;
    // The nine findings must be all there are. Hidden with its 10 x 10, and Fine, which lies
    // inside Large, are there to be passed over: a finding about either would be a tenth and fail
    // the test. Texts without HasSubstr must match in full.
    EXPECT_THAT(
        AuditPage(*root),
        testing::UnorderedElementsAre(
            HasSubstr("Cut cuts off its text"), "Tiny has letters of 12 units", HasSubstr("Dim is hard to tell"),
            HasSubstr("Lost shows the number of a text that is missing"), "Out is off the screen",
            "the texts Under and Over run into each other", "Small is too small for a thumb: 40 x 90",
            "Left and Right are in each other's way", HasSubstr("White is a plain white box")));
}
