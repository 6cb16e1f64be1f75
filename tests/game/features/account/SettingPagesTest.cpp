/*
 * Plays through the settings page and the pages reached around it: login, notice, identity check,
 * community links and developer gifts. The tests press widgets by name and then look at the saved
 * settings, the texts shown, or what a FakeServer, a replaced web source or FakeAnalytics
 * received. Restart ends and relaunches the game on the same save, which shows what lasts.
 * Settings and replacements have to be in place before the page or request that uses them.
 */
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/net/Http.h"
#include "game/core/framework/CUility.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/features/account/NoticeSys.h"
#include "game/features/account/RealNameSys.h"
#include "game/features/account/network/ArchiveSync.h"
#include "game/features/account/settings/SettingSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/account/DeveloperGifts.h"
#include "game/player/platform/GameSettings.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/features/account/FakeServer.h"
#include "tests/game/support/FakeAnalytics.h"
#include "tests/game/support/GameTest.h"

namespace {
// Helpers that reach a widget by its name, which must be on an open page since the result of Find
// is used unchecked. The destructor takes back a web source that a test may have set.
class SettingPagesTest : public GameTest {
protected:
    ~SettingPagesTest() override { Http::SetSource({}); }
    static void Enter(std::string_view field, const char* text) { Find(field)->Get<InputField>()->SetText(text); }
    // Place 1 is the top of the list and 0 its end.
    static void ScrollTo(float place) { Find("Well")->GetBelow<ScrollView>()->SetPlace({0, place}); }
};

TEST_F(SettingPagesTest, SettingsActAtOnceAndLastAndTheShippedGameCallsNoServer) {
    Launch(30);
    EXPECT_EQ(NetworkLite::CurrentSocState(), 0);
    Tap("HeadImg");
    Picture("settings");
    for (const char* button : {"BtnLogin", "QQGroup", "TapGroup", "BtnOpenLog"}) EXPECT_FALSE(Sees(button)) << button;
    // Each check holds for a new player and must fail after one tap. Settings that start switched
    // off are negated, so one loop serves for both kinds.
    const std::pair<const char*, std::function<bool()>> rows[] = {
        {"MusicToggle", [] { return Net().GetMusicOnOff(); }},
        {"EffectToggle", [] { return Net().GetSoundOnOff(); }},
        {"NeverSleepToggle", [] { return !GameSettings::NeverSleepToggle(); }},
        {"DamToggle", GameSettings::DamToggle},
        {"MonsterBloodToggle", GameSettings::MonsterBloodToggle},
        {"ShowEffeftToggle", GameSettings::HitFxToggle},
        {"BlueToggle", [] { return GameSettings::ShowDropEffect(3); }},
        {"AutoPinkToggle", [] { return !GameSettings::AutoDecompose(4); }},
        {"SixHolesToggle", GameSettings::SixHolesToggle}};
    for (const auto& [toggle, asAtFirst] : rows) {
        // Rows from here on lie at the end of the list. The order of the table matters:
        // SixHolesToggle comes later and relies on this scrolling.
        if (StartsWith(toggle, "Auto")) ScrollTo(0);
        EXPECT_TRUE(asAtFirst()) << toggle;
        Tap(toggle);
        EXPECT_FALSE(asAtFirst()) << toggle;
    }
    EXPECT_FALSE(Sees("SliderDist") || Sees("SliderInterval")) << "no skill asks for them";
    Picture("settings-end");
    Tap("BackToPos");
    EXPECT_TRUE(WasTold(804508)) << "the page hides the hero whom it has moved";
    ScrollTo(1);
    Tap("EnglishToggle");
    RunFrames(2);
    EXPECT_EQ(TextOf("MusicToggle"), "Music");
    EXPECT_TRUE(StartsWith(TextOf("PlayerID"), "Player ID"));
    EXPECT_FALSE(Find("ChineseToggle")->Get<Toggle>()->IsOn());
    Picture("settings-en", 1625);

    Restart();
    CGameRoot::CloseAllOverlapState();
    Tap("HeadImg");
    // The same checks must still fail after the restart, which shows that the flipped values were
    // saved.
    for (const auto& [toggle, asAtFirst] : rows) EXPECT_FALSE(asAtFirst()) << toggle;
    EXPECT_FALSE(Find("DamToggle")->Get<Toggle>()->IsOn());
    EXPECT_EQ(TextOf("MusicToggle"), "Music");
    // The call toggles: the page is open here and closes, and the next call opens it again for the
    // other platform.
    SettingSys::OpenOrClosePanel();
    EXPECT_FALSE(IsOpen(SystemEnum::Setting));

    SetCurrentPlatform(GamePlatform::Platform_China);
    SettingSys::OpenOrClosePanel();
    EXPECT_TRUE(Sees("MusicToggle") && !Sees("LanguageSet"));
    // The platform is set back because it is not tied to the page and would go on into whatever
    // runs next.
    SetCurrentPlatform(GamePlatform::Platform_Overseas);
}

TEST_F(SettingPagesTest, MusicThatWasSwitchedOffIsSilentOnTheNextTitleToo) {
    Launch();
    Tap("HeadImg");
    // The first tap stores 0 and the second 1. The fallback of 0.5 equals neither, so a value that
    // was not stored is noticed.
    for (const float volume : {0.f, 1.f}) {
        Tap("MusicToggle");
        EXPECT_EQ(Preferences::GetFloat(AudioMgr::titleVolume, 0.5f), volume);
    }
}

TEST_F(SettingPagesTest, TheLanguageChangesThePagesBehindTheSettings) {
    Launch(30);
    for (SystemEnum behind : {SystemEnum::Battle, SystemEnum::MainCity}) {
        // The round before ended in English, so the language is set anew before the next page
        // opens.
        GameSettings::LanguageSetting.Set(1);
        CGameRoot::SwitchStateSington(behind);
        EXPECT_TRUE(RunUntil([] { return !Sees("EnterMap_Text"); }));
        SettingSys::OpenOrClosePanel();
        Tap("EnglishToggle");
        Tap("CloseBtn");
        // Goes through the open pages below the settings, since a text filled in before the change
        // could keep its old language.
        for (Node* open : Screen::GetPages()) {
            for (Text* text : open->GetAllBelow<Text>(false))
                EXPECT_TRUE(
                    std::ranges::none_of(ToUtf32(text->GetText()), [](char32_t c) { return c >= U'一' && c <= U'龥'; }))
                    << Screen::PathOf(text->GetNode()) << ": " << text->GetText();
        }
    }
}

TEST_F(SettingPagesTest, OnlyTheNoticeOfAStartLeadsOnToWhatHeEarnedAway) {
    Launch(30);
    // An hour away earns the offline reward, which the notice of the start leads on to. The same
    // notice opened from the city must end with its button.
    Restart(3600);
    Tap("OkBtn");
    EXPECT_TRUE(IsOpen(SystemEnum::OfflineReward));
    CGameRoot::SwitchStateSington(SystemEnum::MainCity);
    Tap("NoticeBtn");
    Tap("OkBtn");
    EXPECT_FALSE(IsOpen(SystemEnum::Notice) || IsOpen(SystemEnum::OfflineReward));
}

TEST_F(SettingPagesTest, TheWholeGameStartsOnADownloadedSave) {
    FakeServer server;
    server.Configure();
    Launch(30);
    const std::string uploader = AccountMag::Instance()->PlayerID();
    // Uploads the save first, so that the server has something to give back. The wait matters
    // because the local data is wiped next.
    ArchiveSync::Instance()->Sync(FakeServer::accountId, {});
    ASSERT_TRUE(Await([] { return !ArchiveSync::Instance()->IsRunning(); }));
    Net().EndSaving();
    CUility::ClearGameDataAndQuit();
    // Without its backup the game has nothing left to restore, and it starts as a new player.
    std::filesystem::remove_all(AssetPath::gameDBPathBackUp());
    Restart();
    // If the id were still the same, the last comparison would prove nothing about the download.
    ASSERT_NE(AccountMag::Instance()->PlayerID(), uploader);
    ArchiveSync::Instance()->StartDownload(FakeServer::accountId, {});
    ASSERT_TRUE(Await([] { return IsOpen(SystemEnum::ConfirmWin); }));
    Picture("DownloadFinished");
    // The window that announces the end is replaced, so no press on it can help. The game has to
    // quit by itself within 5.1 seconds, and the next start reads the downloaded save.
    ConfirmWinSys::OpenSys("another window takes its place", {});
    RunSeconds(5.1);
    ASSERT_TRUE(FrameLoop::IsQuitting());
    Restart();
    EXPECT_EQ(AccountMag::Instance()->PlayerID(), uploader);
    EXPECT_EQ(Net().GetLevel(), 30u);
}

TEST_F(SettingPagesTest, TheLoginPanelFollowsTheServersAnswers) {
    Launch();
    FakeServer server;
    server.Launch();
    ASSERT_TRUE(Await(NetworkLite::IsConnected));
    Tap("HeadImg");
    Tap("BtnLogin");
    Picture("login");
    // The blanks around the name must not keep the login from succeeding.
    Enter("AccountInput", " lampman7 ");
    Enter("PasswordInput", "secret7");
    Tap("LoginBtnOne");
    ASSERT_TRUE(Await([] { return Sees("BackupBtn"); }));
    EXPECT_EQ(TextOf("LastBackupTime"), PageText(10494));
    Picture("logged-in");
    // Status 3 makes the server refuse the transfer answer: the backup button goes and a warning
    // takes its place. With the statuses cleared, the check of the result brings the button back.
    server->statuses[int(Command::CMD_TransferArchive)] = 3;
    Tap("MoveRequestBtn");
    ASSERT_TRUE(Await([] { return !Sees("BackupBtn"); }));
    EXPECT_EQ(TextOf("WarnText2"), PageText(10885));
    server->statuses.clear();
    Tap("MoveResultCheckBtn");
    ASSERT_TRUE(Await([] { return Sees("BackupBtn"); }));

    Tap("ReLoginBtn");
    // This account gets the audit controls in place of the backup ones.
    Enter("AccountInput", "auditor");
    Tap("LoginBtnOne");
    ASSERT_TRUE(Await([] { return Sees("AuditYesBtn"); }));
    Enter("AccountNum", "12");
    Tap("AuditYesBtn");
    ASSERT_TRUE(Await([] { return TextOf("AuditInfo") == PageText(10877); }));
    Picture("audit");
    // Reads the request as the server got it, to see that the typed number and the "yes" button's
    // 1 were really sent.
    const auto audit = Protocol::ProtoBufDeserialize<Pb::AuditCS>(server.Requests(Command::CMD_AuditRet).at(0).MsgBody);
    EXPECT_EQ(audit.accountid(), 12);
    EXPECT_EQ(audit.auditret(), 1);

    server->statuses[int(Command::CMD_AuditDownload)] = 1;
    // The number is emptied and a name given instead, so the id found in the field afterwards can
    // only have been filled in from the answer.
    Enter("AccountNum", "");
    Enter("AccountName", "lampman7");
    Tap("AuditDownloadBtn");
    ASSERT_TRUE(Await([] { return TextOf("AuditInfo") == PageText(10875); }));
    EXPECT_EQ(Find("AccountNum")->Get<InputField>()->GetText(), ToText(FakeServer::accountId));
    Tap("CloseLogin");
    EXPECT_FALSE(Sees("AuditInfo"));
}

TEST_F(SettingPagesTest, APressBeforeTheConnectionStandsSaysThatItIsBeingMade) {
    Launch();
    FakeServer server;
    server.Configure();
    // Has to follow Configure and precede the launch, which would otherwise greet the server in
    // plain form and connect.
    Settings::Set("server.secure", "yes");  // it is not, so the two never finish greeting each other
    NetworkLite::LaunchNetwork("127.0.0.1", Settings::Whole("server.port"));
    EXPECT_FALSE(NetworkLite::RequireLink());
    EXPECT_TRUE(WasTold(804507));
}

TEST_F(SettingPagesTest, TheCommunitysButtonsOpenTheirAddresses) {
    Launch();
    Settings::Set("CommunityPageUrl", "https://forum.test");
    // Entries are split by semicolons, each a number and an address. The one marked 1 is passed
    // over and the one marked 0 is opened.
    Settings::Set("community.groups", "1,https://full.test;0,https://chat.test");
    std::vector<std::string> opened;
    // The comma records the address and then returns true, as if the page had opened. The opener
    // refers to a local, so it is taken back before the test ends.
    Device::SetAddressOpener([&](const std::string& address) { return opened.push_back(address), true; });
    Settings::Set("server.address", "127.0.0.1");
    RemoteSetControl::Instance()->OpenLog = true;
    SetLanguage(Language::English);
    Tap("HeadImg");
    EXPECT_TRUE(Sees("BtnLogin") && Sees("BtnOpenLog"));
    Picture("settings-links");
    Tap("TapGroup");
    Tap("QQGroup");
    Device::SetAddressOpener({});
    EXPECT_EQ(opened, (std::vector<std::string>{"https://forum.test", "https://chat.test"}));
}

TEST_F(SettingPagesTest, OnlyAConfirmedMatchPassesTheIdentityCheck) {
    // Stands before the launch so that the login report is caught. Take also empties the list,
    // which is why the later comparison has no login in it.
    FakeAnalytics analytics;
    Launch();
    const std::string player = AccountMag::Instance()->PlayerID();
    EXPECT_EQ(std::ranges::count(analytics.Take(), "login " + player), 1);
    Net().SetRealName(false, false);
    // Malformed replies share text 10161. The code is read as text or as number and outweighs the
    // result: "400" fails even with res "1".
    const std::pair<const char*, int> replies[] = {{"{}", 10161},
                                                   {"no json", 10161},
                                                   {R"({"result":[1]})", 10161},
                                                   {R"({"code":"400","result":{"res":"1"}})", 10164},
                                                   {R"({"code":20010})", 10162},
                                                   {R"({"result":{"res":"0"}})", 10165}};
    for (const auto& [reply, text] : replies) EXPECT_EQ(RealNameSys::CheckReply(reply), text) << reply;

    bool confirmed = false;
    RealNameSys::OpenRealPage([&] { confirmed = true; });
    Enter("NameField", "林灯");
    // The first number has month 13 in its birth date and is refused with 10159. The second gets
    // past that check but finds no usable reply, hence 10161.
    for (const auto& [number, text] : {std::pair{"110101199013010010", 10159}, {"110101199001010010", 10161}}) {
        Enter("PassWordField", number);
        Tap("OkButton");
        EXPECT_EQ(TextOf("WarnText"), PageText(text));
    }
    Picture("identity");
    EXPECT_FALSE(Net().GetHasCheckRealName());
    // With an address and a good reply in place, pressing the same button again confirms the name
    // and number still in the fields.
    RemoteSetControl::Instance()->ServerRealNameIP = "https://identity.test";
    Http::SetSource([](const HttpRequest&) { return HttpAnswer{200, R"({"code":"0","result":{"res":"1"}})"}; });
    Tap("OkButton");
    Tap("SuccessButton");
    EXPECT_TRUE(confirmed && Net().GetHasCheckRealName() && Net().GetIsAdult());
    EXPECT_EQ(analytics.Take(), (FakeAnalytics::Reports{"register " + player,
                                                        "role " + Settings::Text("analytics.rolePrefix") + player}));
    // An age of 17 leads to the page for minors.
    RealNameSys::OpenRealPage(17, {});
    EXPECT_TRUE(Sees("FailButton"));
    Picture("identity-young");
}

TEST_F(SettingPagesTest, DevelopersGetTheirGiftsAndNobodyElse) {
    Launch();
    NoticeSys::OpenNoticePage(RemoteSetControl::Instance()->GetNotice(), false);
    Picture("notice");
    Tap("OkBtn");
    const std::uint64_t diamonds = Net().GetDiamond();
    CGameRoot::OverlapState(SystemEnum::GM);
    // Blanks are dropped, so " 1 2 " is 12. 4294967299 is 2^32 + 3 and wraps to 3 in 32 bits. The
    // negative number and the word add nothing, which leaves 15 in all.
    for (const char* typed : {" 1 2 ", "4294967299", "-5", "many"}) {
        Enter("MoneyInputField", typed);
        Tap("DiamondButton");
    }
    EXPECT_EQ(Net().GetDiamond(), diamonds + 12 + 3);
    Enter("ItemIDInputField", "5101 01");
    Enter("ItemNumInputField", "2");
    // An empty quality counts as 1. Two rounds of two items make the four in the bag.
    for (const auto& [typed, quality] : {std::pair{"", 1u}, {"3", 3u}}) {
        Enter("ItemQualityInputField", typed);
        Tap("ItemButton");
        EXPECT_EQ(Net().bagEquipCS->array.back()->quality, quality);
    }
    EXPECT_EQ(Net().bagEquipCS->array.Count(), 4);
    Picture("developer");

    SettingSys::OpenOrClosePanel();
    SettingSys::Instance()->OpenGMCode();
    Tap("GMButton");
    EXPECT_EQ(TextOf("WarnText"), PageText(100157));
    Picture("code");
    Settings::Set("GMAccessCode", "123");
    for (const char* code : {"124", "123"}) {
        // Checked before each press: the second time round it shows that the wrong code gave
        // nothing. The right one then adds at least 3000.
        EXPECT_EQ(Net().GetDiamond(), diamonds + 15);
        Enter("PassWordField", code);
        Tap("GMButton");
    }
    EXPECT_GE(Net().GetDiamond(), diamonds + 3015);
    DeveloperGifts::GrantBundle();
    EXPECT_GE(Net().GetItemNum(AppHelper::enh_stone), 1100);
    DeveloperGifts::SetmbFull();
    EXPECT_EQ(Net().Getmblist().back()->lv, 100);
    DeveloperGifts::ImproveAllSkill();  // ends although most level-ups are refused
    EXPECT_GE(Net().GetRoleUnLockedSkillDataReal(3000001)->level, 10u);
}
}  // namespace
