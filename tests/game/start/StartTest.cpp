// The whole way from launch to the first map, on a clock that only the test moves.
#include <filesystem>

#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/device/Service.h"
#include "engine/device/Settings.h"
#include "engine/draw/ModelView.h"
#include "engine/net/Http.h"
#include "game/core/framework/GameTimeGlobal.h"
#include "game/core/framework/LuaManager.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/Backups.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/records/RecordFolder.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/platform/PlatformIP.h"
#include "game/player/platform/RemoteSetControl.h"
#include "game/start/FirstLoadSys.h"
#include "game/start/GameStart.h"
#include "game/start/UnlockWinSys.h"
#include "schema/records/account.pb.h"
#include "tests/OwnFolder.h"
#include "tests/engine/Harness.h"
#include "tests/game/core/resources/SigningKey.h"
#include "tools/packer/Zip.h"
#include "twins/account.h"
#include "twins/settings.h"

namespace {
// Answers with what a test wants to be tuned.
class TunedRemote : public RemoteConfiguration {
public:
    explicit TunedRemote(Values values) : values(std::move(values)) {}
    bool Start() override { return true; }
    // Answers within the call itself, so the values are there before the start goes on.
    void Fetch(std::span<const std::string>, std::function<void(bool, Values)> told) override { told(true, values); }

private:
    Values values;
};

// Answers when the test lets it.
class SlowRemote : public RemoteConfiguration {
public:
    explicit SlowRemote(std::function<void(bool, Values)>& answer) : answer(answer) {}
    bool Start() override { return true; }
    // Keeps the callback in a variable of the test, which calls it when it likes. That variable
    // has to live as long as the callback can be stored.
    void Fetch(std::span<const std::string>, std::function<void(bool, Values)> told) override { answer = told; }

private:
    std::function<void(bool, Values)>& answer;
};

class StartTest : public PageTest {
protected:
    // The backups lie beside the data folder and not in it, so they have to be removed on their
    // own.
    StartTest() : folder(OwnFolder("start")) {
        std::filesystem::remove_all(folder.string() + "-backup");
        Device::SetPackageFolder(BUILD_FOLDER "/content");
        Install();
    }
    // The game is stopped first, while the services and folders it uses are still there. The
    // sources and services set by a test are global and would otherwise stay for the next one.
    ~StartTest() override {
        Stop();
        Http::SetSource(nullptr);
        Settings::Reload();
        Service<RemoteConfiguration>::Use(nullptr);
        Device::SetAddressOpener(nullptr);
        std::filesystem::remove_all(folder);
        std::filesystem::remove_all(folder.string() + "-backup");
    }
    // As on a device that never had the game, but for the shared storage.
    void Install() {
        // Only the data folder is emptied. The backups stay, as they would on a device where the
        // game is installed again. The preferences are reloaded last, so that none of the old
        // folder remain in memory.
        std::filesystem::remove_all(folder);
        Device::SetDataFolder(folder);
        Preferences::Reload();
    }
    // Runs frames until the map is entered, the game wants to quit or the time is up. It reports
    // nothing, so the caller must ask which of these came. A start that waits before a window uses
    // the whole time, which is why some tests give it only a few seconds.
    void Launch(double seconds = 20) {
        StartGame("_app");
        for (double passed = 0; passed < seconds && !IsPlaying() && !FrameLoop::IsQuitting(); passed += frame)
            RunFrame();
    }
    void Stop() { EndGame(); }
    // The map system does not exist early in the start, so the pointer is asked first.
    static bool IsPlaying() { return MapSceneSys::Instance() && MapSceneSys::Instance()->HasEnterMap(); }
    // The text of the open confirm window; empty when none is open.
    std::string Asked() {
        // Also turns page to the confirm window, so the paths given to Press and Read afterwards
        // are sought there. With no window open, page stays where it was. A test that presses a
        // button of this window has to call Asked first.
        if (!CGameRoot::SystemIsOn(SystemEnum::ConfirmWin)) return "";
        page = ConfirmWinSys::Instance()->GetView()->GetNode();
        return Read("ViewRoot/Tweener/Content_Label");
    }
    static std::string PageText(int id) { return GameItemHelper::GetPageValue(id); }
    // Plays once with another version of the application, which leaves its stamp on the save.
    void PlayWith(const char* version) {
        // The version holds for this one launch. The reload at the end takes it back, together
        // with all else that was set by hand, so a test makes its own settings after this call.
        Settings::Set("app.version", version);
        Launch();
        EXPECT_TRUE(IsPlaying());
        Stop();
        Settings::Reload();
    }
    std::filesystem::path folder;
};
}  // namespace

TEST_F(StartTest, ANewPlayerReachesTheFirstMapAndFindsHisSaveAgain) {
    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_EQ(CGameRoot::GetState(), SystemEnum::Battle);
    EXPECT_TRUE(Net().FirstGame);
    EXPECT_TRUE(Scenes::FindFirst<ModelView>());
    Net().expCS->coin = 4711;
    // Without this the new number would be only in memory, and the second launch is meant to find
    // it in the folder.
    Net().LocalSaveExpData();
    Stop();

    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_FALSE(Net().FirstGame);
    EXPECT_EQ(Net().expCS->coin, 4711u);
}

TEST_F(StartTest, StandsBeforeAWindowWhenItCannotGoOn) {
    struct Case {
        const char* what;
        std::function<void()> prepare;
        int text;
    };
    // Stamps the save with a version above the real one. The second case lives on this, and the
    // third sets the same version so that the save is no longer in the way.
    PlayWith("9.0.0");
    Settings::Set("store.page", "https://example.com/game");
    std::string opened;
    Device::SetAddressOpener([&](const std::string& address) { return opened = address, true; });
    // The order matters, as each case takes over the services and settings of the one before.
    const Case cases[] = {
        {"an application that is too old",
         [] {
             Service<RemoteConfiguration>::Use(
                 std::make_unique<TunedRemote>(RemoteConfiguration::Values{{"Version", {RemoteValue::Text, "99.0"}}}));
         },
         400012},
        {"a save of a newer application", [] { Service<RemoteConfiguration>::Use(nullptr); }, 400012},
        {"a script of the remote settings that refuses",
         [] {
             Settings::Reload();
             Service<RemoteConfiguration>::Use(std::make_unique<TunedRemote>(RemoteConfiguration::Values{
                 {"LuaString", {RemoteValue::Text, "function CheckLimit() return false end"}}}));
             // Set after the reload, which would take it back. The application is now as new as
             // the save, so the script alone holds up the start.
             Settings::Set("app.version", "9.0.0");
         },
         400207},
        {"no trusted time",
         [] {
             Settings::Set("time.PlatformTime_TB", "http://127.0.0.1:1/");
             // An empty answer to each request leaves the game without a time. The script that
             // refuses is still in place, so this also shows that the question of the time comes
             // first.
             Http::SetSource([](const HttpRequest&) { return HttpAnswer{}; });
         },
         400014},
    };
    for (const Case& each : cases) {
        each.prepare();
        Launch();
        EXPECT_FALSE(IsPlaying()) << each.what;
        EXPECT_EQ(Asked(), PageText(each.text)) << each.what;
        // Only a window that offers this text on its OK button is confirmed. That must open the
        // page of the store and leave the game running; Cancel then ends it.
        if (Read("ViewRoot/Tweener/BtnGrid/OkBtn_Button") == PageText(10841))
            Press("ViewRoot/Tweener/BtnGrid/OkBtn_Button");
        EXPECT_FALSE(FrameLoop::IsQuitting());
        Press("ViewRoot/Tweener/BtnGrid/CancelBtn_Button");
        EXPECT_TRUE(FrameLoop::IsQuitting()) << each.what;
        Stop();
    }
    EXPECT_EQ(opened, "https://example.com/game");
}

// As on a disk that may only be read.
TEST_F(StartTest, ASaveFolderThatCannotBeMadeIsNamedBeforeTheGameEnds) {
    // A plain file under the folder's name keeps the folder from being made, even for a user whom
    // missing rights would not stop.
    const std::filesystem::path saves = folder / "gameData";
    ASSERT_TRUE(WriteFile(saves, "in its place"));
    Launch();
    EXPECT_FALSE(IsPlaying());
    // The text has a place for the path, so the player learns which folder is meant.
    EXPECT_EQ(Asked(), Format(PageText(400106), saves.string()));
    Press("ViewRoot/Tweener/BtnGrid/CancelBtn_Button");
    EXPECT_TRUE(FrameLoop::IsQuitting());
}

TEST_F(StartTest, TheLeastVersionHoldsAlsoWhenItComesAfterItsCheck) {
    std::function<void(bool, RemoteConfiguration::Values)> answer;
    Service<RemoteConfiguration>::Use(std::make_unique<SlowRemote>(answer));
    StartGame("_app");
    // The settings of the game are loaded only after the first look at the version, so an answer
    // from here on comes too late for it. The bound of 1000 frames keeps a broken start from
    // hanging the test.
    const auto isLoaded = [] { return CNetSys::Instance() && Net().gameCfg; };
    for (int frames = 0; frames < 1000 && !isLoaded(); ++frames) RunFrame();
    // Fetch has put the callback here during the start. Had it not been called, the empty function
    // would throw.
    answer(true, {{"Version", {RemoteValue::Text, "99.0"}}});
    RunSeconds(10);
    EXPECT_FALSE(IsPlaying());
    EXPECT_EQ(Asked(), PageText(400012));
}

// Version 0.2.8 reads no older saves. Only a clear yes deletes one.
TEST_F(StartTest, AnOldSaveIsDeletedOnlyWhenThePlayerAgrees) {
    // A least version of 0.1 lets both 0.2.7 and 0.2.8 pass, so the question about the old save is
    // the only window to expect.
    Service<RemoteConfiguration>::Use(
        std::make_unique<TunedRemote>(RemoteConfiguration::Values{{"Version", {RemoteValue::Text, "0.1"}}}));
    PlayWith("0.2.7");
    Settings::Set("app.version", "0.2.8");
    // The two refusals come first, and each new round begins by finding the save still there. Only
    // the last button agrees. The game ends after all three, so each needs a launch of its own.
    for (const char* button : {"BgImg_Image/CloseBtn", "BtnGrid/CancelBtn_Button", "BtnGrid/OkBtn_Button"}) {
        ASSERT_TRUE(std::filesystem::exists(folder / "gameData")) << button;
        Launch();
        ASSERT_EQ(Asked(), PageText(400208));
        Press(std::string("ViewRoot/Tweener/") + button);
        EXPECT_TRUE(FrameLoop::IsQuitting());
        Stop();
    }
    EXPECT_FALSE(std::filesystem::exists(folder / "gameData"));
    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_TRUE(Net().FirstGame);
}

TEST_F(StartTest, BackupsOfAnOlderVersionAreFoundAndMayBeLeft) {
    const std::filesystem::path backups = AssetPath::gameDBPathBackUp();
    Launch();
    Net().expCS->level = 9;
    Net().BackupAll();
    Stop();
    // Puts the backups where an older version kept them, and leaves nothing in the present place.
    std::filesystem::rename(backups, AssetPath::oldbackupFolderPath());
    // Loses the save, so that the start has only the backups to offer.
    Install();
    Settings::Set("device.refuses", "storage");
    // Two seconds are enough, as the start stops before the window of backups.
    Launch(2);
    ASSERT_TRUE(CGameRoot::SystemIsOn(SystemEnum::UnlockGame));
    EXPECT_EQ(CNetSys::GetBackups().List().size(), 1u);
    page = UnlockWinSys::Instance()->GetView()->GetNode();
    Press("ViewRoot/BtnGrid/CancelBtn_Button");
    // Leaving the backups takes a second yes before a new game begins.
    ASSERT_EQ(Asked(), PageText(100116));
    Press("ViewRoot/Tweener/BtnGrid/OkBtn_Button");
    RunSeconds(10);
    ASSERT_TRUE(IsPlaying());
    EXPECT_TRUE(Net().FirstGame);
}

TEST_F(StartTest, ScriptsComeFromTheBundleThatWasJustDownloaded) {
    const std::filesystem::path source = folder / "source";
    std::filesystem::create_directories(source / "lua");
    ASSERT_EQ(WriteZip(source / "lua/lua", {{"Main.lua", "function Main() end function Patched() end"}}), "");
    // Read back from the disk, since the list must give the checksum and size of the packed file
    // and not of the script in it.
    const std::string bundle = ReadFile(source / "lua/lua").value_or("");
    // The first line holds the version with a letter behind it. Each further line names a bundle
    // with its checksum and size.
    const std::string list =
        Format("version,{0}a\nlua/lua,{1},{2}\n", Device::GetVersion(), RecordCodec::GetMD5(bundle), bundle.size());
    WriteFileSafely(source / "assetbundleConfig_Android", list);
    // The signature is made over exactly the text written above, so a change to the list needs a
    // new one.
    WriteFileSafely(source / "assetbundleConfig_Android.sig", SigningKey().Sign(list));
    Settings::Set("update.source", source.string());
    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_TRUE(LuaManager::Instance()->CallFunction("Patched"));
    Stop();

    // With the source gone, the second launch can find Patched only in the bundle kept from the
    // first.
    std::filesystem::remove_all(source);
    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_TRUE(LuaManager::Instance()->CallFunction("Patched"));
    Stop();
    // The path of the bundles is global. It is cleared so that later tests do not read the
    // downloaded script.
    AssetPath::InitBundlepath({});
}

TEST_F(StartTest, ADamagedTableStopsTheStartAndLeavesTheSaveAlone) {
    // Reads the whole save folder into a map from path to content, so that a file that is new,
    // missing or altered makes two readings unequal.
    const auto readSave = [] {
        std::map<std::filesystem::path, std::optional<std::string>> files;
        for (const auto& file : std::filesystem::directory_iterator(AssetPath::gameDBPath()))
            files[file] = ReadFile(file);
        return files;
    };
    PlayWith(Device::GetVersion().c_str());
    const auto save = readSave();
    const std::shared_ptr<Bundle> bundle = Bundle::Open(BUILD_FOLDER "/content/gameassetbundle/tableres");
    // A table that is missing, one that cannot be read, and the table of the page texts itself.
    // Without the last the window cannot look up its own words and must still name the table.
    const std::pair<std::string, std::optional<std::string>> cases[] = {
        {"Pet", std::nullopt}, {"Item", "\xff no rows"}, {"PageValue", std::nullopt}};
    for (const auto& damaged : cases) {
        StartGame("_app");
        // Replaced before the first frame that the test runs. Tables other than the damaged one
        // still come from the real bundle.
        TableResMgr::Instance()->SetSource([=](const std::string& asset) {
            return asset == damaged.first ? damaged.second : bundle->Read(asset + ".bytes");
        });
        RunSeconds(5);
        EXPECT_NE(Asked().find(damaged.first), std::string::npos) << Asked();
        Press("ViewRoot/Tweener/BtnGrid/CancelBtn_Button");
        EXPECT_TRUE(FrameLoop::IsQuitting());
        Stop();
        EXPECT_TRUE(readSave() == save) << damaged.first;
    }
}

// The list is out of reach, the address is not, and neither ends the way.
TEST_F(StartTest, AsksForNewBundlesAndTheAddressWhereTheSettingsNameSomebody) {
    std::vector<std::string> asked;
    Settings::Set("update.source", "https://example.com/bundles");
    Settings::Set("download.key", std::string(43, 'A') + "=");
    Settings::Set("address.lookup", "https://example.com/cityjson?ie=utf-8");
    // Notes each address before answering. The lookup of the address succeeds, and all else is
    // answered with 404.
    Http::SetSource([&](const HttpRequest& request) {
        asked.push_back(request.url);
        return request.url.ends_with("utf-8") ? HttpAnswer{200, R"(var a = {"cip": "203.0.113.7", "cid": "1"};)"}
                                              : HttpAnswer{404};
    });
    Launch();
    EXPECT_TRUE(IsPlaying());
    // Compares the whole list, so a repeated or an extra request would fail as well.
    EXPECT_EQ(asked, (std::vector<std::string>{"https://example.com/bundles/assetbundleConfig_Android",
                                               "https://example.com/cityjson?ie=utf-8"}));
    EXPECT_EQ(PlatformIP::Instance()->IP, "203.0.113.7");
}

TEST_F(StartTest, WaitsForTheTrustedTimeAndGoesOn) {
    Settings::Set("time.PlatformTime_TB", "http://127.0.0.1:1/");
    Http::SetSource([](const HttpRequest&) { return HttpAnswer{}; });
    // Long enough for the window to open, while the start goes on waiting behind it.
    Launch(8);
    ASSERT_EQ(Asked(), PageText(400014));
    Settings::Set("time.PlatformTime_TB", "");
    // OK makes the start ask for the time again in the same run, without a restart.
    Press("ViewRoot/Tweener/BtnGrid/OkBtn_Button");
    RunSeconds(10);
    EXPECT_TRUE(IsPlaying());
}

TEST_F(StartTest, AnOldSaveRunsItsMigrationsOnce) {
    std::vector<std::string> ran;
    // The list is static, so the test keeps a copy and puts it back at the end.
    const std::vector<SaveMigration> own = FirstLoadSys::migrations;
    // The lambda takes its copy of the migration before run is replaced. So real.run is still the
    // first function and does not call itself.
    for (SaveMigration& migration : FirstLoadSys::migrations)
        migration.run = [&ran, real = migration] {
            ran.push_back(real.name);
            real.run();
        };
    // A new player has no old save, and nothing is migrated. Each further launch goes from the
    // stamp of the one before: from 1.9.9 to 2.1.0 four migrations run, from there to 2.5.12 only
    // two, and from 2.5.12 to itself none.
    PlayWith("1.9.9");
    EXPECT_TRUE(ran.empty());
    PlayWith("2.1.0");
    // The exchange also empties the list, so the next launch is judged by itself.
    EXPECT_EQ(std::exchange(ran, {}), (std::vector<std::string>{"RerollOldEquip", "ResetVersion0_5_53",
                                                                "ReCollectOldEquip", "CompleteOldEquip"}));
    PlayWith("2.5.12");
    EXPECT_EQ(std::exchange(ran, {}), (std::vector<std::string>{"ReCollectOldEquip", "CompleteOldEquip"}));
    PlayWith("2.5.12");
    EXPECT_TRUE(ran.empty());
    FirstLoadSys::migrations = own;
}

// Before 2.5.11 a save lacked some records, which its migrations fill.
TEST_F(StartTest, AMigrationMayBeCutShortAnywhere) {
    PlayWith("2.1.0");
    const RecordFolder saves{folder / "gameData", "", AccountMag::Instance()->EntryKey(),
                             Settings::Text("records.key")};
    // The save was written by today's code and has all records. Those that 2.1.0 did not know are
    // deleted, so the migrations meet a save as it was then.
    for (std::string_view record : recordNames)
        if (!SavesOfVersionHave("2.1.0", record)) std::filesystem::remove(saves.FileOf(record));
    // The first round stops after one frame, the second after two, and so on until one gets into
    // the game. Each round starts from the save that the last one left, so the cuts fall at ever
    // later places and also on work half done.
    for (int frames = 1; !IsPlaying(); ++frames) {
        StartGame("_app");
        RunFrames(frames);
        EXPECT_EQ(Asked(), "") << frames;
        if (IsPlaying()) break;
        Stop();
        // A record may still be missing after a cut, but one that is there must be readable as a
        // whole.
        for (std::string_view record : recordNames)
            EXPECT_TRUE(!saves.Has(record) || saves.Read(record)) << record << " after " << frames;
        // A start that fails for good would otherwise keep the loop going without end.
        if (HasFailure()) break;
    }
}

TEST_F(StartTest, AMigrationThatAnEarlierVersionMissedRunsOnce) {
    const std::vector<SaveMigration> own = FirstLoadSys::migrations;
    int ran = 0;
    PlayWith("2.5.12");
    // A note of what was missed, as names that each end in a semicolon. The save already bears the
    // version 2.5.12, so by its stamp alone nothing would run.
    Preferences::SetString("MissedMigrations", "CompleteOldEquip;");
    Preferences::Save();
    // CompleteOldEquip is the last in the list. A counter takes its place, so no equipment is
    // needed.
    FirstLoadSys::migrations.back().run = [&] { ++ran; };
    PlayWith("2.5.12");
    PlayWith("2.5.12");
    // Of the two launches only the first runs it, so the note must have been used up.
    EXPECT_EQ(ran, 1);
    FirstLoadSys::migrations = own;
}

TEST_F(StartTest, ADamagedRecordIsToldAndNeverReplacedByAnEmptyOne) {
    Launch();
    Stop();
    std::vector<std::string> damaged;
    for (const auto& entry : std::filesystem::directory_iterator(folder / "gameData")) {
        std::string bytes = ReadFile(entry.path()).value_or("");
        // The smallest records are left whole. The assertion after the loop makes sure that at
        // least one was damaged.
        if (bytes.size() < 200) continue;
        // The length stays the same and the byte surely changes, as XOR with a number other than 0
        // cannot give the old value.
        bytes[bytes.size() / 2] ^= 0x55;
        WriteFileSafely(entry.path(), bytes);
        damaged.push_back(bytes);
    }
    ASSERT_FALSE(damaged.empty());
    Launch();
    EXPECT_FALSE(IsPlaying());
    EXPECT_NE(Asked(), "");
    Stop();
    // The damaged files may have been moved or renamed. What counts is that their exact bytes are
    // still somewhere below the folder, so that they are not lost to the player.
    std::set<std::string> left;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) left.insert(ReadFile(entry.path()).value_or(""));
    for (const std::string& bytes : damaged) EXPECT_TRUE(left.contains(bytes));
}

TEST_F(StartTest, ADamagedRecordIsMadeGoodByABackup) {
    Launch();
    Net().expCS->level = 3;
    Net().expCS->coin = 4711;
    Net().LocalSaveExpData();
    Net().BackupAll();
    // The first 16 characters hold date, hour and minute. The seconds are left off, as the offer
    // need not show them.
    const std::string saved = PlatformTime::Now().Text().substr(0, 16);  // to the minute
    Stop();
    const std::filesystem::path backups = AssetPath::gameDBPathBackUp(), away = folder / "away";
    // Cuts each record in half, so none of them can stand in for the others.
    for (const auto& file : std::filesystem::directory_iterator(folder / "gameData"))
        std::filesystem::resize_file(file, file.file_size() / 2);

    Launch();
    const std::string offer = Asked();
    EXPECT_NE(offer.find(saved), offer.npos) << offer;
    // Half a second after each press lets the next window open before it is asked for.
    const auto press = [&](const char* button) {
        Press(Format("ViewRoot/Tweener/BtnGrid/{0}", button));
        RunSeconds(0.5);
    };
    std::filesystem::rename(backups, away);  // the card with the backups was taken out while he read
    press("OkBtn_Button");
    EXPECT_EQ(Asked(), PageText(400103));
    std::filesystem::rename(away, backups);
    // Cancel leads from the message back to the offer and not out of the game, so the failed
    // attempt can be repeated.
    press("CancelBtn_Button");
    EXPECT_EQ(Asked(), offer);
    // The backups are back in their place, and this time the same button succeeds.
    press("OkBtn_Button");
    EXPECT_EQ(Asked(), PageText(400105));
    EXPECT_FALSE(At("ViewRoot/Tweener/BtnGrid/OkBtn_Button").IsShown()) << "there is nothing to choose";
    CGameRoot::CloseAllOverlapState();  // the game ends whatever closes the window
    RunFrame();
    EXPECT_TRUE(FrameLoop::IsQuitting());
    Stop();
    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_EQ(Net().expCS->coin, 4711u);
}

// The support can let in a player whose records do not pass the check.
TEST_F(StartTest, APlayerOnTheRemoteListIsNotChecked) {
    Launch();
    Stop();
    const std::string player = AccountMag::Instance()->PlayerID();
    const RecordFolder saves{folder / "gameData", "", AccountMag::Instance()->EntryKey(),
                             Settings::Text("records.key")};
    // Decodes the real record, changes the coins and writes the bare message without the codec.
    // The file can be read, but the start refuses it, as the first launch below shows.
    auto record = RecordCodec::Read("ExpCS", ReadFile(saves.FileOf("ExpCS")).value_or(""));
    ASSERT_TRUE(record);
    static_cast<Pb::ExpCS&>(*record).set_coin(4711);
    ASSERT_TRUE(WriteFileSafely(saves.FileOf("ExpCS"), record->SerializeAsString()));
    Launch();
    EXPECT_FALSE(IsPlaying());
    Stop();
    // The list is one text with stars between the players. This one stands in the middle, so he
    // has to be found among others.
    Service<RemoteConfiguration>::Use(std::make_unique<TunedRemote>(
        RemoteConfiguration::Values{{"CheckFileDBUsers", {RemoteValue::Text, "1*" + player + "*2"}}}));
    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_EQ(Net().expCS->coin, 4711u);
}

TEST_F(StartTest, AnErrorIsShownAndEndsTheGame) {
    Launch();
    // Thrown from within a frame of the running game and not from the test itself.
    FrameLoop::Post([] { throw Error("something is missing"); });
    RunSeconds(0.5);
    EXPECT_TRUE(TookException("something is missing"));
    EXPECT_NE(Asked().find("something is missing"), std::string::npos);
    // Nobody presses anything: the window stays for some seconds and the game then ends by itself.
    RunSeconds(6);
    EXPECT_TRUE(FrameLoop::IsQuitting());
}

TEST_F(StartTest, MidnightResetsTheDayOnce) {
    // Whether the day was reset since the last call.
    const auto wasReset = [] {
        // Puts a 1 where the reset of the day puts a 0. A 0 found here means that a reset came
        // after the last call, and the new 1 waits for the next.
        const bool reset = std::exchange(Net().gameCfg->day_online_reward_num, 1) == 0;
        // Saved at once, or a restart would bring back the old number and the answer would be
        // wrong.
        Net().LocalSaveGameCfg();
        return reset;
    };
    deviceStart = 1767225600 + 86400 - 30;  // half a minute before midnight
    Launch();
    // The answer does not matter here. The call only sets the mark for the first time.
    wasReset();
    // More than the 30 seconds left, so midnight passes while the game runs.
    RunSeconds(35);
    EXPECT_TRUE(wasReset());
    RunSeconds(35);
    EXPECT_FALSE(wasReset());
    // Ten minutes back lead to the evening before, and 700 seconds forward to 100 seconds after
    // the first start. This day has had its reset, so neither launch may bring another.
    for (double seconds : {-600.0, 700.0}) {  // the clock is set back over midnight, and passes it again
        Stop();
        deviceStart += seconds;
        Launch();
        RunSeconds(1);
        EXPECT_FALSE(wasReset());
    }
    Stop();
    // Days without a visit bring one reset together, and a further launch on the same day brings
    // none.
    deviceStart += 3 * 86400.0;
    Launch();
    RunSeconds(1);
    EXPECT_TRUE(wasReset());
    Stop();
    Launch();
    RunSeconds(1);
    EXPECT_FALSE(wasReset());
}

TEST_F(StartTest, AnErrorDuringTheStartEndsItAndStaysOnTheScreen) {
    StartGame("_app");
    RunFrames(3);
    // Guard takes the exception and hands it to the game's own handling, so it does not leave the
    // test.
    Guard("a step", [] { throw Error("broken"); });
    RunSeconds(3);
    EXPECT_TRUE(TookException("broken"));
    EXPECT_NE(Asked().find("broken"), std::string::npos);
    // The frames after the error must not have carried the start on to the login.
    EXPECT_FALSE(Net().IsLogin);
}

TEST_F(StartTest, ALostSaveIsOfferedFromItsBackups) {
    Launch();
    Net().expCS->coin = 4711;
    Net().SaveExpData();
    Stop();
    const RecordFolder saves{folder / "gameData", "", AccountMag::Instance()->EntryKey(),
                             Settings::Text("records.key")};
    // Two backups of the same save under different days. Either would bring back the 4711 coins.
    for (const char* day : {"2025-12-29", "2025-12-30"}) ASSERT_TRUE(CNetSys::GetBackups().Make(saves, day));
    // A folder with no records in it. It is the newest by name, yet the list below must show only
    // the two that can be used.
    std::filesystem::create_directories(std::filesystem::path(AssetPath::gameDBPathBackUp()) / "2025-12-31");
    std::filesystem::remove_all(saves.path);

    // Beginning anew takes a second yes, and leaves the backup alone.
    const auto look = [this] { page = UnlockWinSys::Instance()->GetView()->GetNode(); };
    Launch(2);
    look();
    Press("ViewRoot/BtnGrid/CancelBtn_Button");
    EXPECT_EQ(Asked(), PageText(100116));
    RunSeconds(0.5);
    Press("ViewRoot/Tweener/BtnGrid/CancelBtn_Button");
    look();
    // The rows are named by the test so that a path can reach each of them. The newest backup
    // stands first.
    At("ViewRoot/Days/Content").GetChild(0)->SetName("newest");
    At("ViewRoot/Days/Content").GetChild(1)->SetName("older");
    EXPECT_EQ(At("ViewRoot/Days/Content").GetChildren().size(), 2u);
    // The arrows mark the chosen day. The newest is chosen at first, and a press on the other row
    // moves them there.
    EXPECT_EQ(Read("ViewRoot/Days/Content/newest"), "➡<color=#00ff00>2025-12-30</color>⬅");
    Press("ViewRoot/Days/Content/older");
    EXPECT_EQ(Read("ViewRoot/Days/Content/older"), "➡<color=#00ff00>2025-12-29</color>⬅");
    EXPECT_EQ(Read("ViewRoot/Days/Content/newest"), "<color=#00ff00>2025-12-30</color>");
    Press("ViewRoot/BtnGrid/OkBtn_Button");
    EXPECT_EQ(Asked(), PageText(400105));
    Press("ViewRoot/Tweener/BtnGrid/CancelBtn_Button");
    RunFrame();
    // Once a backup is brought back the game ends, and only the next launch reads the records.
    EXPECT_TRUE(FrameLoop::IsQuitting());
    Stop();

    Launch();
    ASSERT_TRUE(IsPlaying());
    EXPECT_EQ(Net().expCS->coin, 4711u);
}

// A visit of a minute has its backup.
TEST_F(StartTest, BackupsOfOneDayAreToldApart) {
    // Plays a little over a minute, which is enough for a backup. The level and the time of the
    // first login are written into the save beforehand, so the two visits count as different
    // games.
    const auto play = [this](std::uint32_t level, std::int64_t begun) {
        Launch();
        Net().expCS->level = level;
        Net().gameCfg->first_login_record = begun;
        Net().SaveExpData();
        Net().SaveGameCfg();
        RunSeconds(61);
        Stop();
    };
    play(60, 1);
    play(18, 2);
    // Only the save goes. The backups lie outside this folder, and with nothing to load the next
    // start offers them.
    std::filesystem::remove_all(folder / "gameData");
    Launch(2);
    page = UnlockWinSys::Instance()->GetView()->GetNode();
    At("ViewRoot/Days/Content").GetChild(0)->SetName("first");  // the newest
    At("ViewRoot/Days/Content").GetChild(1)->SetName("second");
    // Each row must show the level of its own backup. Both are of the same day, so the date would
    // not tell them apart.
    EXPECT_NE(Read("ViewRoot/Days/Content/first").find("18"), std::string::npos);
    EXPECT_NE(Read("ViewRoot/Days/Content/second").find("60"), std::string::npos);
}
