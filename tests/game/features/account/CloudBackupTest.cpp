/*
 * Sends saves to a FakeServer and back, and checks that a run either completes or leaves the
 * player with a whole save. UploadOnePlayer stores a save, BecomeAnother starts a different player
 * against the same server, and after a download Restart shows whose save is on the disk. RunInto
 * puts a fault at one chosen request. The server works in real time while game time hardly moves
 * in Await, so limits counted in game time are passed with RunFrame.
 */
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/core/framework/GameUpdateUtil.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/Backups.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/resources/AssetPath.h"
#include "game/features/account/network/ArchiveSync.h"
#include "game/features/account/settings/ServerAccount.h"
#include "game/player/account/AccountMag.h"
#include "tests/game/features/account/FakeServer.h"
#include "tests/game/support/PlayerTest.h"

namespace {
using enum Command;
using Fault = FakeServer::Fault;
// The order in which the 23 records must be asked for. The upload of a record has an id 1000
// lower: what is sent as 1002 comes back as 2002.
constexpr int downloadOrder[] = {2002, 2008, 2021, 2015, 2007, 2006, 2009, 2014, 2017, 2005, 2001, 2019,
                                 2010, 2022, 2011, 2003, 2004, 2000, 2013, 2018, 2012, 2016, 2020};
constexpr int backupFailed = 100247, downloadFailed = 10876, backupRunning = 804501, mixedBackup = 804505;

class CloudBackupTest : public PlayerTest {
protected:
    // Reads the running game when it is made, so Player() means whoever plays now. Comparing it
    // with an earlier one tells whose save was loaded, and the coins tell two states of the same
    // player apart.
    struct Player {
        std::string id = AccountMag::Instance()->PlayerID();
        std::uint64_t coins = Net().GetCoin();
        bool operator==(const Player&) const = default;
    };

    // After each start of the game.
    void Connect() {
        Node& node = *Node::Create("Network");
        node.Add<GameUpdateUtil>();
        node.Add<ArchiveSync>();
        Reconnect();
        account = std::make_unique<ServerAccount>();
    }
    void Reconnect() {
        server->Launch();
        ASSERT_TRUE(Await(NetworkLite::IsConnected));
    }
    void LogIn(const char* name = "lampman7") {
        // Login returns before the server has answered; loginverity becomes true with the answer.
        account->Login(name, "密码 secret");
        ASSERT_TRUE(Await([&] { return account->userInfo.loginverity; }));
    }
    static ArchiveSync& Sync() { return *ArchiveSync::Instance(); }
    static bool IsIdle() { return !Sync().IsRunning(); }
    // Lifts the player to the first level that may back up, and gives coins by which his save can
    // be recognised.
    static void Grow(std::uint64_t coins) {
        Net().expCS->level = ServerAccount::firstBackupLevel;
        Net().AddMoney(CoinType::Gold, coins);
    }
    Player UploadOnePlayer() {
        Grow(777);
        Connect();
        LogIn();
        account->BackupRequest();
        // Tests that call this take the arrival of this request as the sign that the records are
        // stored.
        EXPECT_TRUE(Await([&] { return !server->Requests(CMD_BackupNumAdd).empty(); }));
        // Made here, after the coins were given, so it describes the uploaded save.
        return {};
    }
    // The server belongs to the fixture and not to the game, so it keeps the first player's
    // records through the new start.
    Player BecomeAnother() {
        StartAnew();
        Grow(5);
        Connect();
        return {};
    }
    std::map<std::string_view, std::string> Uploaded() {
        std::map<std::string_view, std::string> records;
        // State() locks for this statement alone, so the server can go on between two records. The
        // keys are views of the names in the record table.
        for (const RecordRow& row : CNetSys::GetRecords()) records[row.name] = State()->bodies[row.uploadId + 1000];
        return records;
    }
    // Uploaded by an earlier version, which saved each record when its turn came: so many seconds after the one before.
    void SpreadUpload(double seconds) {
        DateTime time = PlatformTime::Now();
        for (int id : downloadOrder) {
            // The result is used without a check, so each id in downloadOrder needs a row whose
            // uploadId is 1000 lower.
            const auto row = std::ranges::find(CNetSys::GetRecords(), id - 1000, &RecordRow::uploadId);
            const auto record = RecordCodec::Read(row->name, State()->bodies[id]);
            Pb::GameBaseCS& header = RecordCodec::HeaderOf(*record);
            // The time adds up: at 0.5 seconds the first record is half a second from now and the
            // last of the 23 is 11.5.
            header.set_cache_time((time = time.AddSeconds(seconds)).ToBinary());
            // The sum is taken over the record without its own sum, so the old one must go first.
            // It has to be computed after the time was changed, or the record would count as
            // damaged. The main record carries none.
            header.clear_md5();
            if (row->name != mainKeyRecord)
                header.set_md5(RecordCodec::GetDataMD5(record->SerializeAsString(), header.key()));
            State()->bodies[id] = record->SerializeAsString();
        }
    }
    // After a download, when the player has had time to read that it worked.
    bool EndsByItself() {
        // Each check adds a frame of 0.001 seconds. Await sleeps at least 50 microseconds a turn,
        // so in its 20 real seconds it could pass at most 400000 times 0.00001, or 4 seconds, of
        // game time by itself.
        return Await([this] { return RunFrame(0.001), FrameLoop::IsQuitting(); });
    }
    // Lets a run meet the fault at this id, and answers how often that was sent.
    std::size_t RunInto(Fault fault, int id, const std::function<void()>& start) {
        // Some faults end the link, so a run after them needs a new one. The list is cleared next,
        // so that the answer counts this run's requests alone.
        if (!NetworkLite::IsConnected()) Reconnect();
        State()->requests.clear();
        State()->fault = fault;
        State()->faultyId = id;
        start();
        if (fault == Fault::Stall) {
            EXPECT_TRUE(Await([&] { return !server->Requests(Command(id)).empty(); }));
            // The clock may jump only once the request has arrived. One second before the limit
            // the run must still be waiting; the next frame takes it one second past.
            RunFrame(NetworkLite::NetworkTimeOut - 1);
            EXPECT_FALSE(IsIdle());
            RunFrame(2);
        }
        // Await looks before it runs a frame, so start must leave the run already under way, or
        // this would end at once.
        EXPECT_TRUE(Await(IsIdle));
        State()->fault = Fault::None;
        return server->Requests(Command(id)).size();
    }
    // Needed because server-> is the arrow of the optional and reaches FakeServer's methods.
    // State()-> uses FakeServer's own arrow and reaches the locked state.
    FakeServer& State() { return *server; }

    // Optional so that a test can replace it by a secure one. It is declared before account and
    // therefore outlives it.
    std::optional<FakeServer> server{std::in_place};
    std::unique_ptr<ServerAccount> account;
};

// Runs the whole move twice, over a plain link and over a secure one.
class CloudMoveTest : public CloudBackupTest, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(PlainAndSecure, CloudMoveTest, testing::Bool());

TEST_P(CloudMoveTest, ASaveMovesToAnotherDeviceRecordForRecord) {
    // Must come before the first Connect, since the old server closes the network when it goes.
    server.emplace(GetParam());
    const Player first = UploadOnePlayer();
    const std::string key = AccountMag::Instance()->EntryKey();
    EXPECT_FALSE(ServerAccount::LastBackup().IsNil());
    EXPECT_EQ(server->Requests(CMD_BackupNumAdd)[0],
              (MsgEntity{202, 99, FakeServer::accountId, Uploaded()["AchieveCS"]}));

    ASSERT_NE(BecomeAnother().id, first.id);
    // With this the login is answered by status 2, and the login alone starts the download;
    // nothing here calls StartDownload.
    State()->moveAllowed = true;
    State()->requests.clear();
    account->Login("lampman7", "密码 secret");
    ASSERT_TRUE(EndsByItself());
    NetworkLite::CloseNetwork();
    // The link was closed just before, and the final message must still reach the server, exactly
    // once.
    ASSERT_TRUE(Await([&] { return server->Requests(CMD_TransferDown).size() == 1; }));
    std::vector<int> asked;
    // The loop walks over a copy, so the server is not locked out meanwhile.
    for (const MsgEntity& request : std::vector(State()->requests))
        if (ListenerOf(request.MsgID) == CommandListener::Download) asked.push_back(request.MsgID);
    EXPECT_TRUE(std::ranges::equal(asked, downloadOrder));

    Net().AddMoney(CoinType::Gold, 1);  // what the old game still does is not written
    Pump();
    Net().SaveQueued();
    // Uses the key read while the first player was playing, since the installed save must open
    // with his and not with that of the player it replaces.
    const RecordFolder saves{AssetPath::gameDBPath(), "", key, Settings::Text("records.key")};
    // One file for each of the 23 records; a leftover of the replaced player would raise the
    // number.
    EXPECT_EQ(saves.CountFiles(), 23);
    for (const auto& [name, bytes] : Uploaded()) EXPECT_EQ(ReadFile(saves.FileOf(name)), bytes) << name;
    Restart();
    EXPECT_EQ(Player(), first);
    EXPECT_EQ(AccountMag::Instance()->EntryKey(), key);
}

TEST_F(CloudBackupTest, AnUploadThatFailsAtAnyStepSaysSoAndTheNextIsWhole) {
    Connect();
    int completed = 0;
    const auto start = [&] { Sync().Sync(FakeServer::accountId, [&] { ++completed; }); };
    // Three faults at 23 records make 69 runs in one session, so whatever a failed run leaves
    // behind would upset the next.
    for (Fault fault : {Fault::Cut, Fault::Stall, Fault::Refuse})
        for (int id : downloadOrder) {
            SCOPED_TRACE(Format("fault {0} at {1}", int(fault), id - 1000));
            // A refused record is sent five times before the upload gives up; a broken or silent
            // link is not tried again.
            EXPECT_EQ(RunInto(fault, id - 1000, start), fault == Fault::Refuse ? 5u : 1u);
            ASSERT_TRUE(WasTold(backupFailed));
        }
    EXPECT_EQ(completed, 0);
    RunInto(Fault::None, 0, start);
    EXPECT_EQ(completed, 1);
    // RunInto cleared the list, so this counts the last run: each record went up once, with
    // nothing resumed from the failed ones.
    for (int id : downloadOrder) EXPECT_EQ(server->Requests(Command(id - 1000)).size(), 1u);
}

TEST_F(CloudBackupTest, ADownloadThatFailsAtAnyStepLeavesTheSaveAndResumesTheGame) {
    UploadOnePlayer();
    const Player own = BecomeAnother();
    const auto start = [&] {
        Sync().StartDownload(FakeServer::accountId, [] { ADD_FAILURE() << "installed"; });
        // The game must stand still as soon as the download starts, and each failure below must
        // set it going again.
        EXPECT_EQ(Clock::GetScale(), 0);
    };
    for (Fault fault : {Fault::Cut, Fault::Stall, Fault::Refuse, Fault::Empty, Fault::Damage})
        for (int id : downloadOrder) {
            SCOPED_TRACE(Format("fault {0} at {1}", int(fault), id));
            // Unlike an upload, a refused download is not repeated.
            EXPECT_EQ(RunInto(fault, id, start), 1u);
            ASSERT_TRUE(WasTold(downloadFailed));
            ASSERT_EQ(Clock::GetScale(), 1);
        }
    EXPECT_FALSE(FrameLoop::IsQuitting());
    Restart();
    EXPECT_EQ(Player(), own);
}

TEST_F(CloudBackupTest, TheRecordsOfTwoPlayersAreNotInstalled) {
    UploadOnePlayer();
    const Player own = BecomeAnother();
    // The cut request is not stored. The server now holds the second player's records up to that
    // point and the first player's for the rest.
    RunInto(Fault::Cut, int(CMD_MapCS_Save), [] { Sync().Sync(FakeServer::accountId, {}); });
    RunInto(Fault::None, 0, [] { Sync().StartDownload(FakeServer::accountId, {}); });
    EXPECT_TRUE(WasTold(downloadFailed));
    Restart();
    EXPECT_EQ(Player(), own);
}

TEST_F(CloudBackupTest, AnUploadThatBrokeOffLeavesNothingToInstall) {
    UploadOnePlayer();
    // Puts a minute between two uploads of the same player. The second breaks off, so the server
    // holds records of both, too far apart to be one backup.
    RunFrame(60);
    RunInto(Fault::Cut, int(CMD_MapCS_Save), [] { Sync().Sync(FakeServer::accountId, {}); });
    const Player own = BecomeAnother();
    RunInto(Fault::None, 0, [] { Sync().StartDownload(FakeServer::accountId, {}); });
    EXPECT_TRUE(WasTold(mixedBackup));
    Restart();
    EXPECT_EQ(Player(), own);
}

TEST_F(CloudBackupTest, ALinkThatBreaksAfterTheLastRecordFailsNothing) {
    const Player uploaded = UploadOnePlayer();
    BecomeAnother();
    // The server closes the link right after answering 2020, the last of the 23, when all the
    // records are there.
    State()->lastId = downloadOrder[22];
    Sync().StartDownload(FakeServer::accountId, {});
    ASSERT_TRUE(Await([] { return !NetworkLite::IsConnected(); }));
    ASSERT_TRUE(EndsByItself());
    EXPECT_FALSE(WasTold(backupFailed));
    EXPECT_EQ(Clock::GetScale(), 0) << "the old game does not go on";
    Restart();
    EXPECT_EQ(Player(), uploaded);
}

TEST_F(CloudBackupTest, AnUploadOfAnEarlierVersionIsInstalled) {
    const Player uploaded = UploadOnePlayer();
    // Records half a second apart still count as one upload, unlike those a minute apart in the
    // test above.
    SpreadUpload(0.5);
    BecomeAnother();
    Reconnect();
    Sync().StartDownload(FakeServer::accountId, {});
    ASSERT_TRUE(EndsByItself());
    Restart();
    EXPECT_EQ(Player(), uploaded);
}

TEST_F(CloudBackupTest, ASaveOfALaterVersionIsNotInstalled) {
    const std::string own = Device::GetVersion();
    // Holds for the upload alone. The game's own version is back before the other player starts,
    // so the stored save is from a later one than his.
    Settings::Set("app.version", "99.0.0");
    UploadOnePlayer();
    Settings::Set("app.version", own);
    BecomeAnother();
    RunInto(Fault::None, 0, [] { Sync().StartDownload(FakeServer::accountId, {}); });
    EXPECT_TRUE(WasTold(downloadFailed));
    EXPECT_FALSE(FrameLoop::IsQuitting());
}

TEST_F(CloudBackupTest, AnInstallThatIsKilledAnywhereLeavesTheOldSaveOrTheNew) {
    // A disk that dies after a given number of steps. With left at 2 two changes succeed and the
    // third brings left to -1 and does nothing, as do all after it. A negative left therefore
    // means that the install was cut short.
    struct Dying : Disk {
        int left = 0;
        bool Write(const Path& file, std::string_view bytes) override { return left-- > 0 && Disk::Write(file, bytes); }
        bool Move(const Path& from, const Path& to) override { return left-- > 0 && Disk::Move(from, to); }
        bool MakeFolder(const Path& folder) override { return left-- > 0 && Disk::MakeFolder(folder); }
        void Remove(const Path& path) override {
            if (left-- > 0) Disk::Remove(path);
        }
    } disk;
    const Player uploaded = UploadOnePlayer();
    Player own = BecomeAnother();
    // Cuts the install after 0, 1, 2 and more steps, until one run needs no more than it was
    // given. An install of ten steps would be cut ten times and finish with steps at 10 and left
    // at 0.
    for (int steps = 0, moves = 0; steps == 0 || disk.left < 0; ++steps) {
        // The old save must be on the disk in full before the install starts, or what is found
        // later could not be told from an unfinished save.
        Net().SaveQueued();
        Net().EndSaving();
        disk.left = steps;
        Backups(AssetPath::gameDBPathBackUp(), Settings::Text("records.key"), disk)
            .Install(Uploaded(), AssetPath::gameDBPath(), AssetPath::gameDBPathCache());
        Restart();
        // The old save is accepted only from an install that was cut short, and only until the new
        // one has first appeared: more steps must never lead back to the old.
        if (Player() == own && moves == 0 && disk.left < 0) continue;
        ASSERT_EQ(Player(), uploaded) << "killed after " << steps;
        // The new save has replaced the old, so the next round needs another player to overwrite.
        own = BecomeAnother();
        ++moves;
    }
}

TEST_F(CloudBackupTest, AnswersThatNobodyAskedForStartNothing) {
    Connect();
    Pb::LoginRetCS move;
    move.set_needarchivebackup(1);
    // Among these is a login answer with status 2 and the move allowed, which would start a
    // download had anyone logged in.
    for (const MsgEntity& answer : std::vector<MsgEntity>{{200, 0, 0, ""},
                                                          {205, 815, 0, ""},
                                                          {100, 0, 2, move.SerializeAsString()},
                                                          {1020, 0, 0, ""},
                                                          {2020, 0, 0, ""}}) {
        NetworkLite::Deliver(answer);
        EXPECT_TRUE(IsIdle() && !FrameLoop::IsQuitting()) << answer.MsgID;
    }
    // Nor does the answer to another step move a run on.
    NetworkLite::CloseNetwork();
    Sync().Sync(1, [] { ADD_FAILURE() << "completed"; });
    // Thirty is more than the 23 records, so a run that took each answer for its own would have
    // completed.
    for (int i = 0; i < 30; ++i) NetworkLite::Deliver({1020, 0, 0, ""});
    EXPECT_FALSE(IsIdle());
}

// Each refusal has its own text, and the obstacles are removed one at a time: level, login, a run
// under way, the wait and at last the link.
TEST_F(CloudBackupTest, ABackupNeedsTheLevelALoginAndTenMinutesSinceTheLastThatWorked) {
    Connect();
    const auto refusal = [&](int text) { return account->BackupRequest(), WasTold(text); };
    EXPECT_TRUE(refusal(100257));
    Grow(1);
    EXPECT_TRUE(refusal(100259));
    LogIn();
    const auto request = [&] {
        account->BackupRequest();
        // Waits until the run has begun, since RunInto would otherwise find the game idle and
        // return too early.
        ASSERT_TRUE(Await([] { return !IsIdle(); }));
        EXPECT_TRUE(refusal(backupRunning));
    };
    RunInto(Fault::Refuse, int(CMD_MapCS_Save), request);
    // A failed backup leaves no time behind, so the next may start at once.
    EXPECT_TRUE(ServerAccount::LastBackup().IsNil());
    RunInto(Fault::None, 0, request);
    // After 599 seconds the wait still holds; 1.01 more make 600.01 and end the ten minutes.
    RunFrame(599);
    EXPECT_TRUE(refusal(100258));
    RunFrame(1.01);
    RunInto(Fault::None, 0, request);
    // With the wait over, the closed link is the one reason left to refuse.
    RunFrame(601);
    NetworkLite::CloseNetwork();
    EXPECT_TRUE(refusal(NetworkLite::noLinkText));
}

TEST_F(CloudBackupTest, TheSilentCheckLogsInThenBacksUpAndThenWaitsTenMinutes) {
    Connect();
    LogIn();
    account->CheckAutoUpload();
    Grow(1);
    // The new object has not logged in and must do so with what was stored. That takes one check,
    // and the backup needs another.
    account = std::make_unique<ServerAccount>();  // as at the next start
    account->CheckAutoUpload();
    ASSERT_TRUE(Await([&] { return account->userInfo.loginverity; }));
    EXPECT_TRUE(server->Requests(CMD_Backup).empty()) << "the level was too low";
    account->CheckAutoUpload();
    ASSERT_TRUE(Await([] { return !ServerAccount::LastBackup().IsNil(); }));
    account->CheckAutoUpload();
    // Waiting for Test's tip gives a wrong second backup time to arrive before the requests are
    // counted.
    account->Test();
    ASSERT_TRUE(Await([] { return WasTold(100249); }));
    EXPECT_EQ(server->Requests(CMD_Backup).size(), 1u);
}

TEST_F(CloudBackupTest, ANewDeviceWithoutAnAllowedMoveAsksForItsStateAndKeepsItsSave) {
    Connect();
    State()->statuses[int(CMD_ArchiveStat)] = 3;
    account->Login("lampman7", "secret7");
    Pb::LoginRetCS body;
    body.set_accountid(FakeServer::accountId);
    // Delivered by hand, because FakeServer sends status 2 only together with an allowed move.
    NetworkLite::Deliver({int(CMD_Login), 0, 2, body.SerializeAsString()});
    ASSERT_TRUE(Await([&] { return account->IsMoving(); }));
    EXPECT_TRUE(WasTold(10885));
    EXPECT_TRUE(IsIdle());
}

TEST_F(CloudBackupTest, NamesAndPasswordsAreCheckedInOrder) {
    // Each row breaks a later rule than the one before. The name goes first: "abcde" is refused
    // although "123" is wrong as well. Five Chinese characters are refused and six accepted, so
    // characters count and not their bytes.
    const std::tuple<const char*, const char*, int> cases[] = {{"", "", 100251},
                                                               {"abcdef", "", 100252},
                                                               {"abcde", "123", 100253},
                                                               {"abcdef", "密码密码密", 100254},
                                                               {"abc_def", "123456", 100255},
                                                               {"abcdef", "密码密码密码", 0}};
    for (const auto& [name, password, text] : cases)
        EXPECT_EQ(ServerAccount::CheckNamePwd(name, password), text) << name;
}

TEST_F(CloudBackupTest, ThePasswordSurvivesARestartButIsNeverInTheClearAndARefusalIsFinal) {
    Connect();
    LogIn();
    // The fallback contains the word too, so this also fails if no password was stored at all.
    EXPECT_EQ(Preferences::GetString("UserPwd", "secret").find("secret"), std::string::npos);
    for (const LogLine& line : lines) EXPECT_EQ(line.text.find("secret"), std::string::npos);
    Restart();
    Connect();
    EXPECT_EQ(account->userInfo.pwd, "密码 secret");
    // The stored password is now wrong, so the login from storage is refused.
    State()->passwords["lampman7"] = "changed";
    account->LoginAsStored();
    ASSERT_TRUE(Await([] { return WasTold(100242); }));
    account->Test();
    ASSERT_TRUE(Await([] { return WasTold(100249); }));
    // The server's list survives the restart: one login before it and the refused one after. Test
    // must not have sent a third.
    EXPECT_EQ(server->Requests(CMD_Login).size(), 2u);
}

TEST_F(CloudBackupTest, AnAuditorFetchesAnAccountByItsName) {
    const Player uploaded = UploadOnePlayer();
    BecomeAnother();
    LogIn("auditor");
    // This number does not fit into 32 bits, whose largest is 4294967295.
    account->AuditResutlt(true, "99999999999");
    EXPECT_EQ(account->auditText, 10880);
    // No id is given, so the request below has to carry the one that belongs to the name.
    account->AuditDownload("", "lampman7");
    ASSERT_TRUE(EndsByItself());
    const auto request =
        Protocol::ProtoBufDeserialize<Pb::DownloadCS>(server->Requests(CMD_AuditDownload).at(0).MsgBody);
    EXPECT_EQ(request.targetid(), FakeServer::accountId);
    Restart();
    EXPECT_EQ(Player(), uploaded);
}
}  // namespace
