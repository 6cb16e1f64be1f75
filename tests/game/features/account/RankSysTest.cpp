/*
 * Drives the ranking pages with lists and a hero built from the running game. The builders'
 * serialized messages go into the bodies of a FakeServer under their command ids; the pages ask
 * for them, and the tests compare both the texts shown and the requests received. Bodies have to
 * be in place before the page asks. The last test needs no socket: it pushes damaged frames
 * through FrameParser into NetworkLite::Deliver and then checks that the save is unharmed.
 */
#include <random>

#include "game/core/framework/LuaManager.h"
#include "game/features/account/network/ArchiveSync.h"
#include "game/features/account/ranks/RankRoleSys.h"
#include "game/features/account/ranks/RankSys.h"
#include "game/features/account/settings/ServerAccount.h"
#include "game/features/account/settings/SettingSys.h"
#include "game/features/common/ModelSlot.h"
#include "game/player/account/AccountMag.h"
#include "tests/game/features/account/FakeServer.h"
#include "tests/game/support/GameTest.h"
#include "twins/SGUtils.h"
#include "twins/rank.h"

namespace {
using enum Command;

// Builds the server's answers from the state of the running game, so the helpers need a launched
// game and copy what it holds at the moment of the call.
class RankSysTest : public GameTest {
protected:
    // Copies of the one who plays; the one in this place has the account of FakeServer.
    static Pb::RankCS Ranks(int count, int ownPlace, int firstScore) {
        Pb::RankCS ranks;
        for (int place = 1; place <= count; ++place) {
            Pb::RankOneCS& row = *ranks.add_list();
            // Other rows have their place as id, which is how a later request shows whose details
            // were asked for. An ownPlace of 0 leaves the player out of the list.
            row.set_id(place == ownPlace ? FakeServer::accountId : place);
            row.set_nickname(Format("Wanderer{0}", place));
            // Scores fall by one per place: from 120, place 4 has 117. From 420022, 22 rows run
            // down to 420001, which serves as a list of chapters with the newest first.
            row.set_int1(firstScore + 1 - place);
            row.set_int2(340 - place);
            // The three rows at the top carry a role, from which their models are made.
            if (place <= 3) *row.mutable_roleplayercs() = SGUtils::SafeTo(*Net().rolePlayerCS);
        }
        return ranks;
    }
    static Pb::RankRoleOneCS Hero() {
        return SGUtils::SafeTo(SGRankRoleOneCS{Net().GetLevel(), Net().accountCS, Net().rolePlayerCS,
                                               Net().talentTreeCS, Net().monsterBookCS, Net().mapCS});
    }
    static bool HasModel(std::string_view widget) { return bool(Find(widget)->GetBelow<ModelSlot>()->GetModel()); }
};

TEST_F(RankSysTest, WithoutAServerThePageIsEmptyAndSaysWhy) {
    Launch(30);
    EXPECT_FALSE(Sees("RankBtn"));
    // The button is hidden without a server, so the page is opened by a direct call.
    RankSys::OpenSys();
    EXPECT_EQ(TextOf("TOP1/Plate"), "虚位以待");
    EXPECT_EQ(TextOf("MyRankNo"), "未上榜");
    EXPECT_EQ(TextOf("NoLink"), PageText(NetworkLite::noLinkText));
    Picture("ranks-empty");
    Tap("ChapterRankTab");
    Picture("chapters-empty");
    Tap("BackBtn");
    EXPECT_TRUE(IsOpen(SystemEnum::Battle));
}

TEST_F(RankSysTest, AScriptAsksTheServerAndReadsItsAnswer) {
    Launch();
    FakeServer server;
    server->bodies[int(CMD_EndlessRank100)] = Ranks(5, 0, 120).SerializeAsString();
    server.Launch();
    LuaManager& lua = *LuaManager::Instance();
    // The script keeps the answer in a global that Heard returns. Until the callback has run that
    // is nil, which reads as empty text and keeps the wait below going.
    ASSERT_TRUE(lua.CallString(R"(
        function Heard() return heard end
        NetworkLite.Listen(300, CNetSys.Instance(), function(answer)
            heard = answer.TimeStamp .. " " .. pb.decode("Pb.RankCS", answer.MsgBody).list[5].nickname
        end)
        NetworkLite.SendNetworkMsgLua(300, pb.encode("Pb.LoginCS", {uuid = "u"}), 7))",
                               "test"));
    const auto heard = [&] { return (*lua.GetLuaFunction("Heard"))({}).AsText(); };
    ASSERT_TRUE(Await([&] { return !heard().empty(); }));
    EXPECT_EQ(heard(), "815 Wanderer5");
    // The body is protobuf for uuid = "u": tag 1a (field 3, length-delimited), length 1, then the
    // letter. The script's 7 arrives in the second field.
    EXPECT_EQ(server.Requests(CMD_EndlessRank100), (std::vector<MsgEntity>{{300, 7, 0, "\x1a\x01u"}}));
}

TEST_F(RankSysTest, BothListsShowWhatTheServerSends) {
    Launch(30);
    // These marks must be set before Hero() is serialized below, or the role page would have no
    // title and no frame to show.
    Net().accountCS->buy_forever = true;
    Net().accountCS->title_lst = {Rec<SGTitleOneCS>::Make()};
    Net().accountCS->title_lst[0]->id = GetAllRecord<ResTitleData>().back()->id;
    Net().accountCS->title_lst[0]->is_wear = true;
    FakeServer server;
    Pb::RankCS endless = Ranks(100, 57, 120);
    // Index 1 is the second place. Its role index 99 yields no model, and the markup in its name
    // must appear as typed.
    endless.mutable_list(1)->mutable_roleplayercs()->set_index(99);
    endless.mutable_list(1)->set_nickname("<b>#10676");
    server->bodies[int(CMD_EndlessRank100)] = endless.SerializeAsString();
    server->bodies[int(CMD_AllChapterTop)] = Ranks(22, 0, 420022).SerializeAsString();
    server->bodies[int(CMD_Chapter100)] = Ranks(2, 2, 0).SerializeAsString();
    server->bodies[int(CMD_SearchRankStar)] = Hero().SerializeAsString();
    server.Configure();
    // The restarted game connects by the settings that Configure has just made.
    Restart();
    CGameRoot::CloseAllOverlapState();
    ASSERT_TRUE(Await(NetworkLite::IsConnected));
    ASSERT_TRUE(Await([&] { return !server.Requests(CMD_LastLoginTime).empty(); }));
    SettingSys::Instance()->GetAccount().Login("lampman7", "secret7");
    ASSERT_TRUE(Await(SettingSys::ServerID));

    server->faultyId = int(CMD_EndlessRank100);
    server->fault = FakeServer::Fault::Stall;
    Tap("RankBtn");
    // Once the request is in and its answer held back, the page is surely waiting. It may then
    // claim neither an empty list nor a missing link.
    ASSERT_TRUE(Await([&] { return !server.Requests(CMD_EndlessRank100).empty(); }));
    EXPECT_FALSE(Sees("NoPlaces") || Sees("NoLink")) << "nobody knows yet";
    server->fault = FakeServer::Fault::None;
    // Closing and opening the page makes it ask again, this time with the fault gone.
    Tap("BackBtn");
    Tap("RankBtn");
    ASSERT_TRUE(Await([] { return TextOf("MyRankNo") == "57"; }));
    EXPECT_TRUE(HasModel("TOP1"));
    EXPECT_FALSE(HasModel("TOP2"));
    EXPECT_EQ(TextOf("TOP2/Plate"), "<b>#10676");
    // The first cell below the three plates is place 4: 120 + 1 - 4 = 117.
    EXPECT_EQ(TextOf("Cell/Score"), "117阶");
    RunSeconds(2);
    Picture("ranks");

    const auto lastChapter = [&] {
        // The own place is "2" in every chapter, so the text may still be that of the chapter
        // before. The second gives the new choice time to settle and send its request.
        RunSeconds(1);
        EXPECT_TRUE(Await([] { return TextOf("MyRankNo") == "2"; }));
        return server.Requests(CMD_Chapter100).back().Reserved;
    };
    Tap("ChapterRankTab");
    EXPECT_EQ(lastChapter(), 420022);
    EXPECT_EQ(TextOf("Chapter3/TOPPlayerName"), "Wanderer1");
    EXPECT_EQ(TextOf("TOP3/TOP3/Plate"), "虚位以待");
    Tap("Chapter2");  // to the left of the last chapter comes the first
    EXPECT_EQ(lastChapter(), 420001);
    EXPECT_EQ(TextOf("Chapter3/ChapterNo"), "1章");
    Aim("ChapterLoopListSlide");
    Drag("", {-300, 0});
    EXPECT_GT(lastChapter(), 420019);
    // One request each for the start, the tap and the drag: chapters that merely slide past are
    // not asked for.
    EXPECT_EQ(server.Requests(CMD_Chapter100).size(), 3u);
    SetLanguage(Language::English);
    Tap("Chapter4");
    lastChapter();
    Picture("chapters", 1625);
    // The checks further down compare Chinese texts.
    SetLanguage(Language::Chinese);

    Tap("EndlessRankTab");
    Tap("CheckPlayerDetail");
    ASSERT_TRUE(Await([&] { return !server.Requests(CMD_SearchRankStar).empty(); }));
    // The third field is the id of the row, 4 for the first cell.
    EXPECT_EQ(server.Requests(CMD_SearchRankStar)[0], (MsgEntity{401, 99, 4, ""}));
    ASSERT_TRUE(Await([] { return IsOpen(SystemEnum::RankRoleInfo); }));
    EXPECT_EQ(TextOf("Top/Head/LevelImg"), "30");
    EXPECT_TRUE(HasModel("ModelPanel") && Sees("CardFrameForever") && Sees("TheTItleIcon"));
    EXPECT_TRUE(StartsWith(TextOf("WeaponSkill/Words/DamText"), "每击"));
    Picture("ranked");
    Picture("ranked-tall", 1625);
    Tap("WeaponCell");
    EXPECT_TRUE(IsOpen(SystemEnum::ItemTip));
    Picture("ranked-tip");
    CGameRoot::CloseOverlapState(SystemEnum::ItemTip);
    Tap("TalentBtn");
    EXPECT_FALSE(IsOpen(SystemEnum::RankRoleInfo));
    Tap("Header/CloseBtn");
    EXPECT_EQ(TextOf("Top/Head/LevelImg"), "30");

    // Nothing of him is left for the next one.
    Tap("CloseRoleViewBtn");
    // These bytes are no valid message: "n" is 0x6E, whose wire type 6 does not exist. The page
    // opens all the same, with the values of the hero before cleared.
    server->bodies[int(CMD_SearchRankStar)] = "no record";
    Tap("TOP1");
    ASSERT_TRUE(Await([] { return IsOpen(SystemEnum::RankRoleInfo); }));
    EXPECT_FALSE(HasModel("ModelPanel") || Sees("TheTItleIcon"));
    EXPECT_EQ(TextOf("WeaponSkill/Words/DamText"), "秒伤:0");
    Picture("ranked-empty");
    Tap("TalentBtn");
}

// RANDOM_FRAMES=100000 makes it a long run, and RANDOM_SEED another one.
TEST_F(RankSysTest, RandomAndDamagedFramesHarmNeitherGameNorSave) {
    // Text that is no number counts as 0, since atoi is used.
    const auto number = [](const char* name, int usual) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : usual;
    };
    Launch(30);
    const std::string player = AccountMag::Instance()->PlayerID();
    std::map<int, std::string> sound{{int(CMD_SearchRankStar), Hero().SerializeAsString()}};
    for (Command list : {CMD_EndlessRank100, CMD_AllChapterTop, CMD_Chapter100})
        sound[int(list)] = Ranks(8, 0, 420022).SerializeAsString();
    std::map<std::string_view, int> downloads;  // in the order of the steps
    Net().SaveQueued();
    // A download's id is the upload id plus 1000. The map sorts by record name, and the loop below
    // sends the steps in that order.
    for (const RecordRow& row : CNetSys::GetRecords())
        sound[downloads[row.name] = row.uploadId + 1000] = row.encode(Net());
    // With a byte missing, this record keeps any download from completing. A completed one would
    // replace the save and break the comparison of players at the end.
    sound[int(CMD_YearMonsterCS_Download)].pop_back();  // no download is ever whole

    const google::protobuf::LogSilencer quiet;  // about damaged texts
    std::mt19937 dice(unsigned(number("RANDOM_SEED", 1)));
    FrameParser parser;
    auto step = downloads.begin();
    RankSys::OpenSys();
    for (int left = number("RANDOM_FRAMES", 1500); left > 0; --left) {
        // Begins a new transfer when none runs or the steps are used up, three times in four a
        // download. It also keeps step dereferenceable below.
        if (!ArchiveSync::Instance()->IsRunning() || step == downloads.end()) {
            Notify::Event::Fire(NetworkLite::linkBroken);
            dice() % 4 ? ArchiveSync::Instance()->StartDownload(1, {}) : ArchiveSync::Instance()->Sync(1, {});
            step = downloads.begin();
        }
        // Five kinds of id: the step due next, one of the lists 300 to 302, the hero, some known
        // command, and any number below 40000.
        const int ids[] = {step->second, 300 + int(dice() % 3), 401, int(commands[dice() % std::size(commands)].id),
                           int(dice() % 40000)};
        const std::size_t kind = dice() % std::size(ids);
        if (kind == 0) ++step;
        // An id without a sound body gets an empty one, as the map's operator[] inserts it.
        std::string frame =
            ServerFrame({ids[kind], int(dice()), kind == 0 ? 0 : int(dice() % 8) - 3, sound[ids[kind]]});
        // Fifteen of sixteen due steps stay intact, so that transfers get far. Other frames have
        // none to three bytes overwritten.
        for (unsigned hits = kind == 0 && dice() % 16 ? 0 : dice() % 4; hits > 0; --hits)
            frame[dice() % frame.size()] = char(dice());
        std::vector<MsgEntity> read;
        // A damaged length can leave the parser waiting for bytes that never come, and it would
        // swallow the following frames. A fresh one starts at the next frame.
        if (parser.RecvResponse(frame, read) != FrameParser::Result::Read || read.empty()) parser = {};
        for (MsgEntity& message : read) NetworkLite::Deliver(std::move(message));
        // Frames run after one message in eight, so several messages often meet within a single
        // frame.
        if (dice() % 8 == 0) RunFrame();
        if (IsOpen(SystemEnum::RankRoleInfo) && dice() % 8 == 0) {
            Node& pressed = *Find(dice() % 3 == 0 ? "TalentBtn" : dice() % 2 ? "MonsterBtn" : "WeaponCell/ImageClick");
            Pointers::Send(&pressed, {});
        }
        for (SystemEnum page :
             {SystemEnum::Talent, SystemEnum::MonsterBookAttr, SystemEnum::ItemTip, SystemEnum::RankRoleInfo})
            CGameRoot::CloseOverlapState(page);
        ASSERT_FALSE(FrameLoop::IsQuitting());
        // Keeps a long run from piling up log lines, while exceptions stay on record.
        if (lines.size() > 1000)
            std::erase_if(lines, [](const LogLine& line) { return line.kind != LogKind::Exception; });
    }
    // One frame longer than the timeout lets open waits expire; time must then run at its normal
    // rate again.
    RunFrame(NetworkLite::NetworkTimeOut + 1);
    EXPECT_EQ(Clock::GetScale(), 1);
    Restart();
    EXPECT_EQ(AccountMag::Instance()->PlayerID(), player);
    EXPECT_GE(Net().GetLevel(), 30u);
}
}  // namespace
