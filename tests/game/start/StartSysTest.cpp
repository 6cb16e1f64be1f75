/*
 * Goes through the title page by its buttons, from the agreements and the choice of language over
 * the story to the game. Each test begins with cleared preferences in a data folder of its own, so
 * the page behaves as on a first visit. The title is the real one, but the scene "_app" behind it
 * is replaced by an empty one, and reaching it counts as being in the game. Opening the title a
 * second time shows what was remembered.
 */
#include "game/start/StartSys.h"

#include "engine/device/Device.h"
#include "game/core/framework/LanguageSwitchers.h"
#include "game/core/records/SGPrefs.h"
#include "tests/OwnFolder.h"
#include "tests/engine/Harness.h"

namespace {
class StartSysTest : public PageTest {
protected:
    StartSysTest() {
        Device::SetPackageFolder(BUILD_FOLDER "/content");
        Device::SetDataFolder(OwnFolder("title"));
        SGPrefs::ClearAll();
        OpenTitle();
        // The game behind the title is another test's.
        loader = Scenes::SetLoader([this](std::string_view name) {
            // The member is read only when a scene is asked for. By then it holds the loader that
            // SetLoader gave back, so other names go there.
            return name == "_app" ? Template::Read("<Scene/>", "_app") : loader(name);
        });
    }
    ~StartSysTest() override {
        Scenes::SetLoader(loader);
        // Must come before the old folder is set again, or that one would be deleted.
        std::filesystem::remove_all(Device::GetDataFolder());
        Device::SetDataFolder(dataBefore);
    }
    void OpenTitle() {
        Scenes::Load("title");
        RunFrames(2);
        page = Scenes::Find("UIStart");
    }
    static bool IsInGame() { return Scenes::GetCurrent() == "_app"; }

    static constexpr const char *start = "BanFx/StartBtn", *reminder = "BanFx/MessageTip",
                                *check = "BanFx/Agreements/HasReadTog", *skip = "StoryPanel/CloseBtn";
    Scenes::Loader loader;
    // Initialised before the constructor's body runs, and so still the folder from before the
    // test.
    const std::filesystem::path dataBefore = Device::GetDataFolder();
};
}  // namespace

TEST_F(StartSysTest, StartsOnceTheAgreementsAreAccepted) {
    Press(start);
    EXPECT_TRUE(IsShown(reminder));
    EXPECT_FALSE(IsShown("StoryPanel"));
    Press("BanFx/Agreements/YinsiLink");
    Press("YinsiPanel/Sheet/Toggle");
    EXPECT_FALSE(IsShown(reminder));
    Press("YinsiPanel/Sheet/Close");
    EXPECT_TRUE(Get<Toggle>(check).IsOn());
    Press(start);
    EXPECT_TRUE(IsShown("StoryPanel"));
}

TEST_F(StartSysTest, AsksNobodyAbroad) {
    PlatformControl::Instance()->currentPlat = GamePlatform::Platform_Overseas;
    Press(start);
    EXPECT_TRUE(IsShown("StoryPanel"));
}

TEST_F(StartSysTest, TellsTheStoryOnce) {
    Press(check);
    Press(start);
    EXPECT_NE(Read("StoryPanel/StoryText"), "");
    // The skip button is missing at 2.8 seconds and there at 3.1. The story ends by itself between
    // 19.8 and 20.2.
    RunSeconds(2.8);
    EXPECT_FALSE(IsShown(skip));
    RunSeconds(0.3);
    EXPECT_TRUE(IsShown(skip));
    RunSeconds(16.7);
    EXPECT_FALSE(IsInGame());
    RunSeconds(0.4);
    EXPECT_TRUE(IsInGame());

    OpenTitle();
    // Neither the agreements nor the story come again.
    Press(start);
    RunFrame();
    EXPECT_TRUE(IsInGame());
}

TEST_F(StartSysTest, SkipsTheStory) {
    Press(check);
    Press(start);
    RunSeconds(3.1);
    Press(skip);
    RunFrame();
    EXPECT_TRUE(IsInGame());
}

TEST_F(StartSysTest, RemembersTheChosenLanguage) {
    Press("BanFx/LanguageBtn");
    Press("BanFx/LanguageBtn");
    EXPECT_EQ(CurrentLanguage(), Language::English);
    OpenTitle();
    EXPECT_EQ(PlatformControl::Instance()->currentLanguage, Language::English);
    // The language is global and would otherwise reach the tests that follow.
    SetCurrentLanguage(Language::Chinese);
}
