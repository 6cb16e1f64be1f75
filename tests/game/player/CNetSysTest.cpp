// The save half of the authority: starts, ends, lost files, full disks, and what older saves hold.
#include "game/player/CNetSys.h"

#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "engine/scene/Scene.h"
#include "game/core/records/Backups.h"
#include "game/core/records/RecordFolder.h"
#include "game/core/resources/AssetPath.h"
#include "game/player/account/AccountMag.h"
#include "game/player/ads/AdController.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/OwnFolder.h"
#include "tests/game/core/records/FailingDisk.h"
#include "tests/game/core/rules/TestTables.h"
#include "tests/game/support/FakeAbovePlayer.h"
#include "twins/SGUtils.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/heroes.h"
#include "twins/items.h"
#include "twins/maps.h"
#include "twins/settings.h"

namespace {

// The first test expects 480, 60, 20 and 3 again in what a new player holds, so a change here must
// be followed there.
constexpr const char* config = R"(
    list { id: 107 control_val: 480 } list { id: 146 control_val: 8 } list { id: 147 control_val: 5 }
    list { id: 201 control_val: 60 } list { id: 205 control_val: 20 } list { id: 1001 control_val: 600 }
    list { id: 1008 control_val: 3600 } list { id: 2200 control_val: 6 } list { id: 2201 control_val: 100 }
    list { id: 2204 control_val: 400 } list { id: 2301 control_val: 3 })";

// Plays whole sessions on real record files in a folder of the test's own. Start() and End() can
// alternate as often as a test likes: the files and the preferences stay between them, while the
// clock, the disk and the table contents are the test's to change.
class Authority : public testing::Test {
protected:
    Authority() {
        root = OwnFolder("authority");
        std::filesystem::remove_all(root);
        Device::SetDataFolder(root / "data");
        Preferences::Reload();
        // FileOf() uses the same word, and the two must stay equal for a test to find the files
        // that the game writes.
        Settings::Set("records.key", "Tallowin");
        // The sources read the members at each call, so a test moves the clock by assigning to now
        // or real. They hold this, which is why the destructor puts empty ones back.
        Clock::SetSources([this] { return real; }, [this] { return now - *DateTime::Of(1970, 1, 1); },
                          [](double) { return 0; });
        Log::SetQuiet(true);
    }
    // The session ends first, while the test's clock and folder are still in force. A FailingDisk
    // is local to its test and already gone by now, so tests that set one call End() themselves
    // before they return.
    ~Authority() override {
        End();
        Log::SetQuiet(false);
        Clock::SetSources({}, {}, {});
        CNetSys::disk = nullptr;
        Settings::Reload();
        Device::SetDataFolder(dataBefore);
        Preferences::Reload();
        std::filesystem::remove_all(root);
    }

    // From the program's start to the first frame of play; false when the check of the records stops it.
    bool Start() {
        // Makes a second Start() a restart on the files the last session left.
        End();
        Node::Create("Remote")->Add<RemoteSetControl>()->LoadCfg();
        Node::Create("Videos")->Add<AdController>();
        sys = Node::Create("CNetSys")->Add<CNetSys>();
        sys->_SysAwake();
        // The constructor removes the folder, and so do some tests between two starts.
        std::filesystem::create_directories(AssetPath::gameDBPath());
        sys->LoadData();
        // A stop comes before WriteData(), so the files stay as they were found. The system stays
        // in sys, and a test can go on to question it or answer its page.
        if (!sys->CheckGameerror()) return false;
        sys->WriteData();
        sys->GameBegin();
        return true;
    }
    // Runs no further frame, so whatever is still waiting to be saved has to be written while the
    // node is destroyed. With no session running it just clears the frame loop.
    void End() {
        if (sys) sys->GetNode().Destroy();
        sys = nullptr;
        FrameLoop::Clear();
    }
    // Moves only the running seconds, in steps of 0.1, and pumps the event bus after each frame.
    // The calendar time in now stands still unless the test moves it. Play(0.1) is a single frame.
    void Play(double seconds) {
        for (double step = 0.1; seconds > 0; seconds -= step) {
            real += step;
            FrameLoop::Run(step);
            Notify::Event::Update();
        }
    }
    // Uses the entry key that the account has at the moment of the call, so a path needed after
    // the account is lost must be fetched before.
    std::filesystem::path FileOf(std::string_view record) {
        return RecordFolder{AssetPath::gameDBPath(), "", AccountMag::Instance()->EntryKey(), "Tallowin"}.FileOf(record);
    }

    // Member initializers run before the constructor's body, so dataBefore still gets the folder
    // that was set before this test.
    std::filesystem::path root, dataBefore = Device::GetDataFolder();
    // Text 400102 is cut down to its argument and a question mark. The tests on backups look for
    // just that, a backup's time followed by "?", to see which one the player is offered.
    TestTables tables{{{"ControlVal", config},
                       {"Exp", "list { id: 1 exp: 600 }"},
                       {"Hero", "list { t_id: 70001 skins: '10001;10002' }"},
                       {"Reward", "list { id: 1 rewards: '210006;5#210008;7' }"},
                       {"PageValue", "list { id: 400102 chinese: '{0}?' }"}}};
    DateTime now = *DateTime::Of(2024, 5, 3, 12);
    double real = 1000;
    Ref<CNetSys> sys;
    // What the player was told, oldest first. It belongs to the fake pages, as does answer, which
    // stands for his consent to the question now open.
    std::vector<std::string>& told = FakePlayerPages().told;
    AbovePlayer::Action& answer = FakePlayerPages().sure;
};

TEST_F(Authority, GivesANewPlayerWhatHeStartsWith) {
    ASSERT_TRUE(Start());
    EXPECT_TRUE(sys->FirstGame);
    EXPECT_EQ(sys->GetLevel(), 1u);
    EXPECT_EQ(sys->expCS->levelUp_exp, 600u);
    EXPECT_EQ(sys->bagEquipCS->capacity, 60);
    EXPECT_EQ(sys->warehouseCS->capacity, 20);
    EXPECT_EQ(sys->mapCS->main_map->id, 111001u);
    EXPECT_EQ(sys->mapCS->free_boss_num, 3);
    EXPECT_EQ(sys->accountCS->max_offline_time, 480);
    EXPECT_EQ(sys->talentTreeCS->pages[0]->list[0]->id, 1001u);
    const SGRolePlayerOneCS& hero = *sys->GetRolePlayer(0);
    EXPECT_EQ(hero.role_name, "player");
    EXPECT_EQ(hero.skin_id, 10001u);
    EXPECT_EQ(hero.slot_lst.Count(), 8);
    EXPECT_EQ(sys->rolePlayerCS->get_skill.Count(), 4);
    EXPECT_EQ(sys->rolePlayerCS->role_pose, (List<std::uint32_t>{0, 0, 100, 0, 0, 400}));
    const auto& days = sys->monthSignCS->list;
    ASSERT_EQ(days.Count(), 30);
    // The first day is marked one second after midnight and the last one second before the next: 3
    // May and 29 days are 1 June.
    EXPECT_EQ(DateTime::FromSeconds(days[0]->mark_day).Text(), "2024-05-03 00:00:01");
    EXPECT_EQ(DateTime::FromSeconds(days[29]->mark_day).Text(), "2024-06-01 23:59:59");
    // The Reward row holds two entries, 210006 and 210008, for a calendar of 30 days.
    EXPECT_EQ(days[29]->reward->id, 210008u) << "a short row repeats its last reward";
    EXPECT_EQ(sys->gameCfg->hangup_record, now.ToBinary());
}

TEST_F(Authority, FindsEverythingAgain) {
    ASSERT_TRUE(Start());
    sys->expCS->coin = 12345;
    sys->LocalSaveExpData();
    const std::string player = AccountMag::Instance()->PlayerID();
    End();  // an ordinary end, without another pump of the bus

    Preferences::Wipe();  // the main-key record alone must lead back
    ASSERT_TRUE(Start());
    EXPECT_FALSE(sys->FirstGame);
    // Counts both starts, the first one included.
    EXPECT_EQ(sys->expCS->coin, 12345u);
    EXPECT_EQ(sys->gameCfg->login_count, 2u);
    EXPECT_EQ(AccountMag::Instance()->PlayerID(), player);
}

TEST_F(Authority, SavesARecordOnceHoweverOftenItIsAsked) {
    ASSERT_TRUE(Start());
    // Finishes the first session's writes before the disk is exchanged, which happens between
    // sessions so that the count covers one session alone.
    sys->SaveQueued();
    FailingDisk counting(FailingDisk::Full, 1000);
    End();
    CNetSys::disk = &counting;
    ASSERT_TRUE(Start());
    sys->SaveQueued();
    // Taken after the queue has run empty, so the writes of the start itself do not count.
    const int before = counting.GetWrites();
    // LocalSaveExpData() only asks for a save. The ten requests fall into the same frame and must
    // end as one write, whereas SaveExpData() tells at once whether the record was taken.
    for (int i = 0; i < 10; ++i) sys->LocalSaveExpData();
    Play(0.1);
    sys->SaveQueued();
    EXPECT_EQ(counting.GetWrites() - before, 1);
    End();
}

TEST_F(Authority, TellsOfAFullDiskAndSavesOnceThereIsRoom) {
    FailingDisk full(FailingDisk::Full, 100000);
    CNetSys::disk = &full;
    ASSERT_TRUE(Start());
    sys->SaveQueued();
    sys->expCS->coin = 7;
    full.SetLeft(0);
    EXPECT_FALSE(sys->SaveExpData());
    EXPECT_FALSE(sys->SaveMapData());
    // Two records were refused, yet the player gets one message for both.
    Play(0.2);
    EXPECT_EQ(told.size(), 1u);
    Play(125);  // he is reminded every minute
    // The first message and two reminders, after about 60 and 120 seconds.
    EXPECT_EQ(told.size(), 3u);
    // Changed after the refusals and without a new request. A later write must take the record as
    // it is then, so that 8 comes back and not 7.
    sys->expCS->coin = 8;
    full.SetLeft(100000);
    Play(6);            // tried again
    sys->SaveQueued();  // the disk's thread may need longer than the minutes of a test
    // Longer than the minute between reminders: a record still waiting would bring a fourth
    // message.
    Play(70);
    EXPECT_EQ(told.size(), 3u);
    End();
    ASSERT_TRUE(Start());
    EXPECT_EQ(sys->expCS->coin, 8u);
    End();
}

TEST_F(Authority, HeldPreferencesWaitForTheRecordsThatTheDiskRefused) {
    // Reads the file itself, because Preferences would answer from what it holds in memory. No
    // file counts as an empty one.
    const auto stored = [] { return ReadFile(Device::GetDataFolder() / "preferences.txt").value_or(""); };
    FailingDisk full(FailingDisk::Full, 100000);
    CNetSys::disk = &full;
    ASSERT_TRUE(Start());
    sys->SaveQueued();
    full.SetLeft(0);
    // From here on changes to the preferences are kept back until the records are saved. Otherwise
    // a game cut short could remember the prize as taken while its records do not contain it.
    Preferences::Hold();
    Preferences::SetString("prize", "taken");
    EXPECT_FALSE(sys->SaveExpData());
    Preferences::SetString("later", "change");
    Play(2);
    EXPECT_EQ(stored().find("taken"), std::string::npos);
    sys->SaveQueued();
    full.SetLeft(100000);
    // The save that succeeds lets out everything held, also "later", which was set after the
    // refused attempt.
    EXPECT_TRUE(sys->SaveExpData());
    EXPECT_NE(stored().find("change"), std::string::npos);
    // The hold ended with that save, so this change reaches the file at once.
    Preferences::SetString("free", "again");
    EXPECT_NE(stored().find("again"), std::string::npos);
    End();
}

TEST_F(Authority, WritesNoRefusedRecordIntoTheSaveThatTookItsPlace) {
    FailingDisk full(FailingDisk::Full, 100000);
    CNetSys::disk = &full;
    ASSERT_TRUE(Start());
    sys->SaveQueued();
    full.SetLeft(0);
    EXPECT_FALSE(sys->SaveExpData());
    Play(0.1);
    // There is room again, so a late attempt to write the refused record would succeed and show in
    // the file.
    full.SetLeft(100000);
    ASSERT_TRUE(WriteFile(FileOf("ExpCS"), "downloaded"));
    // Has to come before End(), which would otherwise write what is still waiting over the file
    // that was put there.
    sys->EndSaving();
    End();
    EXPECT_EQ(ReadFile(FileOf("ExpCS")), "downloaded");
}

TEST_F(Authority, SavesEverythingAnewWhenTheFolderVanishesDuringPlay) {
    ASSERT_TRUE(Start());
    sys->accountCS->max_offline_time = 77;
    ASSERT_TRUE(sys->SaveAccountData());
    // Takes the preferences along with the records. Only ExpCS is asked for afterwards, but a
    // folder with that record alone would be no whole save, so the account record with its 77,
    // saved before and unchanged since, must be written again too.
    std::filesystem::remove_all(root / "data");
    sys->expCS->coin = 8;
    sys->LocalSaveExpData();
    End();
    ASSERT_TRUE(Start());
    EXPECT_EQ(sys->expCS->coin, 8u);
    EXPECT_EQ(sys->accountCS->max_offline_time, 77);
}

TEST_F(Authority, OffersTheLastWholeBackupForADamagedRecord) {
    ASSERT_TRUE(Start());
    sys->expCS->level = 3;
    sys->expCS->coin = 50;
    sys->LocalSaveExpData();
    sys->BackupAll();
    sys->SaveQueued();
    Play(0.1);
    EXPECT_EQ(sys->accountCS->file_copy_time, now.ToBinary());
    // Newer than the backup. One damaged record brings back the whole backup, so the test ends
    // with 50 coins and not 60.
    sys->expCS->coin = 60;
    sys->LocalSaveExpData();
    End();

    ASSERT_TRUE(WriteFile(FileOf("MapCS"), "garbage"));
    EXPECT_FALSE(Start());
    ASSERT_EQ(told.size(), 1u);
    // The first 16 characters give the time to the minute, "2024-05-03 12:00".
    EXPECT_NE(told[0].find(now.Text().substr(0, 16) + "?"), std::string::npos) << told[0];

    // Backups lie beside the data folder, by device and day, and so outlive the loss of that
    // folder.
    const std::filesystem::path copy = root / "data-backup" / Device::GetIdentifier() / "2024-05-03";
    std::filesystem::rename(copy, root / "away");  // the storage was taken out while he read
    answer();
    // The test tables have no such text, so its number is shown in its place.
    EXPECT_EQ(told.back(), "#400103");
    std::filesystem::rename(root / "away", copy);
    answer();
    ASSERT_EQ(told.size(), 3u) << "he is asked again once he has read why it failed";
    answer();  // restores and ends the game, which must not write over what it restored
    // A save asked for after the restore must not reach the files; the next start would then not
    // find the 50 coins.
    sys->LocalSaveExpData();
    ASSERT_TRUE(Start());
    EXPECT_EQ(sys->expCS->coin, 50u);
    EXPECT_EQ(sys->mapCS->main_map->id, 111001u);
}

TEST_F(Authority, SaysThatABackupOfALaterVersionNeedsThatVersion) {
    const std::string own = Device::GetVersion();
    // Lets the backup be made by a version above the one that later tries to restore it. The
    // refusal has to come with a message as well as the false.
    Settings::Set("app.version", "99.0");
    ASSERT_TRUE(Start());
    sys->expCS->level = 3;
    sys->BackupAll();
    End();
    Settings::Set("app.version", own);
    ASSERT_TRUE(Start());
    EXPECT_FALSE(sys->RestoreAll("2024-05-03"));
    EXPECT_EQ(told.back(), "#400012");
}

TEST_F(Authority, OffersNoStaleBackupThatAWrongClockHasDated) {
    const DateTime today = now;
    // The first backup is made with the clock 900 days ahead, the second on the true day. The
    // later date thus belongs to the older save, and choosing by date alone would offer it.
    for (const int days : {900, 0}) {
        now = today.AddDays(days);
        ASSERT_TRUE(Start());
        sys->expCS->level = 3;
        sys->gameCfg->online_total += 10;
        sys->BackupAll();
        End();
    }
    EXPECT_EQ(CNetSys::GetBackups().List().size(), 2u);
    ASSERT_TRUE(WriteFile(FileOf("MapCS"), "garbage"));
    EXPECT_FALSE(Start());
    EXPECT_NE(told.back().find(today.Text().substr(0, 16) + "?"), std::string::npos) << told.back();
}

// The same player and the same day, but each time another save, which later backups must not write over.
TEST_F(Authority, BackupsOfOneDayKeepTheSaveBeforeABeginningAndTheOneBeforeARestore) {
    // One stretch of play: adds the minutes to the online total, backs up, then moves the calendar
    // on by as much. All stretches together take 103 minutes from noon, so the day never changes.
    const auto play = [this](std::uint32_t minutes) {
        sys->expCS->level = 3;
        sys->gameCfg->online_total += minutes;
        sys->LocalSaveGameCfg();
        sys->BackupAll();
        sys->SaveQueued();
        now = now.AddSeconds(minutes * 60);
        Play(0.2);
    };
    const auto list = [] { return CNetSys::GetBackups().List(); };
    using Names = std::vector<std::string>;
    ASSERT_TRUE(Start());
    play(33);
    End();
    // The records go but the backup stays, and the next start begins a new save. Its five backups
    // share one name, "_2", and leave the 33 minutes of the first alone.
    std::filesystem::remove_all(AssetPath::gameDBPath());
    ASSERT_TRUE(Start());
    for (int backup = 0; backup < 5; ++backup) play(10);
    EXPECT_EQ(list(), (Names{"2024-05-03_2", "2024-05-03"}));

    ASSERT_TRUE(sys->RestoreAll("2024-05-03"));
    ASSERT_TRUE(Start());
    EXPECT_EQ(sys->GetOnlineTotal(), 33u);
    // The restored save goes its own way from 33 to 53 minutes. It needs a third name, since "_2"
    // still holds the 50 minutes that are restored next.
    for (int backup = 0; backup < 2; ++backup) play(10);
    EXPECT_EQ(list(), (Names{"2024-05-03_3", "2024-05-03_2", "2024-05-03"}));
    ASSERT_TRUE(sys->RestoreAll("2024-05-03_2"));
    ASSERT_TRUE(Start());
    EXPECT_EQ(sys->GetOnlineTotal(), 50u);
    End();

    ASSERT_TRUE(WriteFile(FileOf("MapCS"), "garbage"));
    EXPECT_FALSE(Start());
    // The damaged save came from "_2", so that one is offered, although "_3" was made later and
    // holds more minutes.
    EXPECT_NE(told.back().find(CNetSys::GetBackups().CaptionOf("2024-05-03_2") + "?"), std::string::npos)
        << told.back();
}

TEST_F(Authority, BreaksDownTheGradesOfStonesThatNoLongerExist) {
    tables.Set("Item", "list { id: 210001 } list { id: 210048 }");
    ASSERT_TRUE(Start());
    for (const auto& [item, count] : {std::pair(210001u, 5), {211001, 2}, {212001, 1}, {212048, 2}})
        sys->AddItemMed(item, count, 0);
    sys->LocalSaveBagItemData();
    for (int start = 0; start < 2; ++start) {
        ASSERT_TRUE(Start());
        // The table knows only the lowest grade, so the higher ones are paid out in it: 5, 2 x 4
        // and 1 x 16 make 29. Stones ending in 48 break into threes, so two of them two grades up
        // give 2 x 9 = 18. The second start must find nothing left to convert and the same
        // numbers.
        EXPECT_EQ(sys->GetItemNum(210001), 5 + 2 * 4 + 16);
        EXPECT_EQ(sys->GetItemNum(210048), 2 * 9);
        EXPECT_EQ(sys->bagItemCS->array.Count(), 2);
    }
}

TEST_F(Authority, StopsRatherThanBeginAnewWhenTheKeyIsLost) {
    ASSERT_TRUE(Start());
    End();
    // Fetched while the account is intact, because FileOf() depends on its key.
    const std::filesystem::path main = FileOf("MainDBKeyCS");
    const std::optional<std::string> bytes = ReadFile(main);
    ASSERT_TRUE(WriteFile(main, "garbage"));
    // The preferences still know it: only the main-key record is made anew.
    ASSERT_TRUE(Start());
    EXPECT_FALSE(sys->FirstGame);
    End();
    ASSERT_TRUE(WriteFile(main, "garbage"));
    // Now both places that knew the key are lost. The other records still exist, so the game must
    // stop and not take this for a new player.
    Preferences::Wipe();
    EXPECT_FALSE(Start());
    RemoteSetControl::Instance()->CheckFileDB = false;
    EXPECT_FALSE(sys->CheckGameerror()) << "also while the digests are not checked";
    End();
    // With the old bytes back the save opens again, which shows that the refused starts left the
    // other records usable.
    ASSERT_TRUE(WriteFile(main, *bytes));
    ASSERT_TRUE(Start());
    EXPECT_FALSE(sys->FirstGame);
}

TEST_F(Authority, StopsWhenAFinishedSaveHasLostARecord) {
    ASSERT_TRUE(Start());
    sys->expCS->coin = 5;
    End();
    // Takes away one record at a time and puts it back after End(). Each round, and the last
    // start, therefore needs the files that the refused starts before it have left in place.
    for (std::string_view record : std::span(recordNames).subspan(1)) {
        std::filesystem::rename(FileOf(record), root / "away");
        EXPECT_FALSE(Start()) << record;
        End();
        std::filesystem::rename(root / "away", FileOf(record));
    }
    EXPECT_TRUE(Start());
}

TEST_F(Authority, AFirstStartThatWasCutShortStartsAgain) {
    // Cuts the first start short at 40 points, 0 to 117. Even numbers meet a full disk and odd
    // ones a killed game, so the two take turns.
    for (int steps = 0; steps < 120; steps += 3) {
        FailingDisk failing(steps % 2 ? FailingDisk::Killed : FailingDisk::Full, steps);
        CNetSys::disk = &failing;
        ASSERT_TRUE(Start());
        End();
        CNetSys::disk = nullptr;
        // With a working disk the half-written first save must be taken up or begun again, not
        // refused as a finished save that lost a record.
        EXPECT_TRUE(Start()) << "after " << steps;
        End();
        // The next round has to be a first start again.
        std::filesystem::remove_all(AssetPath::gameDBPath());
        std::filesystem::remove_all(AssetPath::gameDBPathCache());
    }
}

TEST_F(Authority, NoFlippedBitOfTheMainKeyRecordChangesKeyOrPlayer) {
    ASSERT_TRUE(Start());
    const std::string player = AccountMag::Instance()->PlayerID(), key = AccountMag::Instance()->EntryKey();
    End();
    const std::string good = *ReadFile(FileOf("MainDBKeyCS"));
    // Flips the lowest bit of every second byte, each time in a fresh copy of the good record, so
    // that no damage adds up.
    for (std::size_t at = 0; at < good.size(); at += 2) {
        std::string bytes = good;
        bytes[at] ^= 1;
        ASSERT_TRUE(WriteFile(FileOf("MainDBKeyCS"), bytes));
        ASSERT_TRUE(Start()) << "byte " << at;
        EXPECT_FALSE(sys->FirstGame);
        EXPECT_EQ(AccountMag::Instance()->PlayerID(), player);
        EXPECT_EQ(sys->mainDbKeyCS->main_key, key);
        End();
    }
}

// A player of an early version: two suits, the second of them empty, and pets in a plain list.
TEST_F(Authority, CarriesOldSavesOver) {
    ASSERT_TRUE(Start());
    sys->expCS->level = 5;
    sys->rolePlayerCS->new_init = false;
    auto role = Rec<SGRoleOneCS>::Make();
    // The start has to bring this back into range: index ends as 1, the last of the two heroes.
    role->suit_index = 9;  // beyond its suits
    // Item 0 makes the second suit an empty one. It is dropped, so the three suits become two
    // heroes, and the third suit lands at index 1.
    for (std::uint32_t item : {500001u, 0u, 500002u}) {
        auto suit = Rec<SGSuitOneCS>::Make();
        suit->suit_name = "suit " + ToText(item);
        for (std::uint32_t number : {1u, 2u, 3u}) {
            auto slot = Rec<SGSlotDataCS>::Make();
            slot->slot = number;
            slot->one = Rec<SGItemOneCS>::Make();
            // Only slot 3 holds a piece. Slots count from 1 here and from 0 in the new list, so
            // the piece is expected in slots[2], and the gem and skill page of slot 2 in slots[1].
            slot->one->id = number == 3 ? item : 0;
            slot->gem_lst = {number};
            suit->slot_lst.Add(slot);
            auto page = Rec<SGSkillDataCS>::Make();
            page->page_index = int(number);
            page->main = Rec<SGSkillDataOneCS>::Make();
            page->main->id = 3000100 + number;
            page->array.Add(page->main);
            suit->skill_lst.Add(page);
        }
        role->suit_lst.Add(suit);
    }
    sys->roleCS->roles.Add(role);
    sys->accountCS->petlist = {800001, 800002};
    sys->accountCS->pet = 1;
    sys->LocalSaveRoleCS();
    sys->LocalSaveRolePlayerCS();
    sys->LocalSaveExpData();
    sys->LocalSaveAccountData();

    // Pet 800001 is not in the table and falls away, which leaves one of the two.
    tables.Set("Pet", "list { id: 800002 }");
    ASSERT_TRUE(Start());
    ASSERT_EQ(sys->rolePlayerCS->roleplayers.Count(), 2);
    EXPECT_EQ(sys->GetRolePlayer(0)->role_name, "player");
    EXPECT_EQ(sys->GetRolePlayer(1)->role_name, "suit 500002");
    EXPECT_EQ(sys->rolePlayerCS->index, 1);
    const auto& slots = sys->GetRolePlayer(1)->slot_lst;
    EXPECT_EQ(slots[2]->one->id, 500002u);
    EXPECT_EQ(slots[1]->gem_lst, List<std::uint32_t>{2});
    EXPECT_EQ(slots[1]->skill_lst->main, 3000102);
    EXPECT_NE(slots[2]->skill_lst->main, 3000103) << "hands carry no skills";
    ASSERT_EQ(sys->rolePlayerCS->pet->pet_pools.Count(), 1);
    EXPECT_EQ(sys->rolePlayerCS->pet->pet_pools[0]->pos, 10);
    // Emptied once carried over, so that a later start does not add the pets again.
    EXPECT_TRUE(sys->accountCS->petlist.empty());
}

TEST_F(Authority, BuysBackAPetThatAnOldSaveHoldsTwice) {
    tables.Set("Pet", "list { id: 800009 }");
    tables.Set("Item", "list { id: 220024 type: 6 }");
    ASSERT_TRUE(Start());
    sys->accountCS->petlist = {800009, 800009};
    sys->LocalSaveAccountData();
    for (int start = 0; start < 2; ++start) {
        ASSERT_TRUE(Start());
        EXPECT_EQ(sys->rolePlayerCS->pet->pet_pools.Count(), 1);
        // One of the two stays a pet and the other turns into 100 of this item. After the second
        // start it is still 100, so the exchange happens once.
        EXPECT_EQ(sys->GetNum(220024), 100);
    }
}

TEST_F(Authority, StartsANewSignInCalendarOnlyWhenTheOldOneIsDone) {
    ASSERT_TRUE(Start());
    for (auto& day : sys->monthSignCS->list) day->taked = true;
    // All days are taken, but one of the rewards, number 3, is still open. That keeps the old
    // calendar alive even 40 days later; taking it makes the next start begin a new one on 12
    // June.
    sys->monthSignCS->take_reward = {0, 1, 2};
    sys->LocalSaveMonthSignData();
    now = now.AddDays(40);
    ASSERT_TRUE(Start());
    EXPECT_EQ(sys->monthSignCS->take_reward.Count(), 3);
    sys->monthSignCS->take_reward.Add(3);
    sys->LocalSaveMonthSignData();
    ASSERT_TRUE(Start());
    EXPECT_TRUE(sys->monthSignCS->take_reward.empty());
    EXPECT_EQ(DateTime::FromSeconds(sys->monthSignCS->list[0]->mark_day).DayText(), "2024-06-12");
}

TEST_F(Authority, CopiesASlotForAnotherHero) {
    ASSERT_TRUE(Start());
    SGRoleSlotDataCS& slot = *sys->GetRolePlayer(0)->slot_lst[0];
    slot.one->id = 500001;
    slot.one->equip_skill = 42;
    slot.one->use_skill = {1, 2, 3};
    slot.gem_lst = {7};
    // Builds the slot's skills from the piece in it: equip_skill becomes main, and use_skill is
    // filled up with -1 to five places.
    slot.ResetSkillLst(false, 0);
    EXPECT_EQ(slot.skill_lst->main, 42);
    EXPECT_EQ(slot.skill_lst->array, (List<std::int32_t>{1, 2, 3, -1, -1}));

    // The piece comes along in both copies; gems and skills only in the one made with true.
    Rec<SGRoleSlotDataCS> bare = slot.Clone(3, false, false), whole = slot.Clone(3, true, true);
    EXPECT_EQ(bare->index, 3);
    EXPECT_EQ(bare->one->id, 500001u);
    EXPECT_TRUE(bare->gem_lst.empty());
    EXPECT_NE(bare->skill_lst->main, 42);
    EXPECT_EQ(whole->gem_lst, slot.gem_lst);
    // A copy must own its skills, or this would change the slot it was made from.
    whole->skill_lst->main = 1;
    EXPECT_EQ(slot.skill_lst->main, 42);

    // Another piece comes in, the slot's own skills stay on it.
    bare->one->id = 500002;
    bare->one->equip_skill = 9;
    // The new piece brings equip_skill 9, yet base_skill and main must both be 42, the skill that
    // the slot already had.
    slot.UpdateOneData(bare, true);
    EXPECT_EQ(slot.one->id, 500002u);
    EXPECT_EQ(slot.one->base_skill, 42u);
    EXPECT_EQ(slot.skill_lst->main, 42);
}

}  // namespace
