/*
 * Tests how the player's code deals with the world around the game: remote settings and what they
 * switch, the chat group on offer, the reports to analytics and the settings kept on the device.
 * The remote service is replaced by one that merely stores the callback of a fetch. A test
 * therefore has to start a fetch through RemoteCfg first and then plays the server by calling that
 * callback with its own values.
 */
#include <fstream>

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/device/Service.h"
#include "game/core/records/Backups.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/player/ads/AdController.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "game/player/platform/GameSettings.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/support/FakeAnalytics.h"
#include "tests/game/support/PlayerTest.h"
#include "twins/account.h"

namespace {
constexpr int oldVersionText = 400012;

// Signing in fails at once, so a fetch has to come without a token. Fetch answers nothing itself:
// it keeps the callback, and a later fetch replaces it. The member is static because the service
// owns the object and the tests need to reach the callback without it.
struct FakeRemote : RemoteConfiguration {
    bool Start() override { return true; }
    void SignIn(const std::string&, std::function<void(bool)> told) override { told(false); }
    void Fetch(std::span<const std::string>, std::function<void(bool, Values)> told) override { answer = told; }
    inline static std::function<void(bool, Values)> answer;
};

class Platform : public PlayerTest {
protected:
    Platform() { Service<RemoteConfiguration>::Use(std::make_unique<FakeRemote>()); }
    ~Platform() override {
        Service<RemoteConfiguration>::Use(nullptr);
        // The callback belongs to this test's fetcher and must not be left for the next test to
        // call.
        FakeRemote::answer = {};
    }
    static RemoteSetControl& Remote() { return *RemoteSetControl::Instance(); }
};

TEST_F(Platform, AnAnswerReachesTheVideosAndALaterOneCanEndAnOldVersion) {
    const std::filesystem::path cache = Device::GetDataFolder() / "RemoteConfigCache.json";
    RemoteCfg& fetcher = *Node::Create("Remote")->Add<RemoteCfg>();
    RunFrame();
    ASSERT_TRUE(FakeRemote::answer) << "asked also without a token";
    std::ofstream(cache) << "{}";
    FakeRemote::answer(true, {{"DayAdCD", {RemoteValue::Int, "7"}}, {"Notice", {RemoteValue::Text, "a^^b"}}});
    RunSeconds(1.1);
    EXPECT_EQ(AdController::Instance()->adCdNum, 7);
    EXPECT_EQ(Remote().GetNotice(), "a\n\nb");
    EXPECT_FALSE(exists(cache));
    EXPECT_FALSE(WasTold(oldVersionText));

    // The cache file is put back, as the first answer removed it. An answer that ends an old
    // version must leave it alone.
    std::ofstream(cache) << "{}";
    fetcher.GetRemote();  // never answered
    fetcher.GetRemote();
    FakeRemote::answer(true, {{"Version", {RemoteValue::Text, "99.0"}}});
    RunSeconds(1.1);
    EXPECT_TRUE(WasTold(oldVersionText));
    EXPECT_TRUE(exists(cache));
    // The second answer names neither of the two settings, so the 7 and the notice of the first
    // must give way to the built-in values.
    EXPECT_EQ(AdController::Instance()->adCdNum, 45);
    EXPECT_GT(Remote().GetNotice().size(), 20u) << "the built-in one";
}

TEST_F(Platform, ABackupIsMadeAsSoonAsTheSettingsAllowOnesAgain) {
    RemoteCfg& fetcher = *Node::Create("Remote")->Add<RemoteCfg>();
    Net().expCS->level = 3;
    // Fetches, answers and saves, in that order, then counts the backups. Both calls use the same
    // fetcher, so the earlier "false" must not stick.
    const auto answer = [&](const char* allowed) {
        fetcher.GetRemote();
        FakeRemote::answer(true, {{"OpenFileBackup", {RemoteValue::Bool, allowed}}});
        Net().SaveQueued();
        return CNetSys::GetBackups().List().size();
    };
    EXPECT_EQ(answer("false"), 0u);
    EXPECT_EQ(answer("true"), 1u);
}

TEST_F(Platform, APlayerKeepsHisChatGroupWhileItHasRoom) {
    EXPECT_EQ(Remote().GetQQ(""), "");
    // Entries end at a semicolon and hold a flag and a group; blanks and line breaks around them
    // do not count. Flag 0 means room, so a and c are open and b is full. The entries with x,
    // without a comma or without a group are passed over.
    Remote().QQ = " 0 , a ;1,b;\n0,c;x,d;e;0, ;";
    std::set<std::string> offered;
    for (int i = 0; i < 50; ++i) {
        offered.insert(Remote().GetQQ("b"));
        EXPECT_EQ(Remote().GetQQ("c"), "c");
    }
    EXPECT_EQ(offered, (std::set<std::string>{"a", "c"}));
    // With no open group left he keeps the one he has, though the list does not name it.
    Remote().QQ = "1,a";
    EXPECT_EQ(Remote().GetQQ("b"), "b");
}

TEST_F(Platform, EventsCarryTheirValuesUnderTheKeysOfTheService) {
    FakeAnalytics analytics;
    AnalyticsMgr::OnAdPlayFailEvent(AdType::Reborn, "OnRewardVerify(false)", 7);
    AnalyticsMgr::OnAdReqEvent(AdType::PetFree);
    AnalyticsMgr::OnHardMapEvent(20, "m-3");
    // A count of 0 must give no report, and the three boxes below give one between them: eight
    // calls, five reports.
    AnalyticsMgr::OnEquipRebuildEvent2(AppHelper::PetStone, 0);
    AnalyticsMgr::OnEquipRebuildEvent2(AppHelper::PetStone, 3);
    for (int box : {-1, 4, 5}) AnalyticsMgr::OnDayTaskEvent(box);
    EXPECT_EQ(analytics.Take(),
              (FakeAnalytics::Reports{"广告模块-播放失败 广告点=复活广告 方法=OnRewardVerify(false) 错误码=7",
                                      "广告模块-请求 广告点=空", "幻界 level=10-20 map=m-3",
                                      "装备改造 stone=" + AppHelper::GetItemData(AppHelper::PetStone)->name() + "-3",
                                      "达成100成就 Flag=1"}));
    // The upper end belongs to its band: 10 is still in 1-10, and 11 opens 10-20. Above 400 the
    // bands are a hundred wide.
    const std::pair<std::uint32_t, const char*> bands[] = {
        {0, "1-10"}, {10, "1-10"}, {11, "10-20"}, {400, "390-400"}, {401, "400-500"}};
    for (const auto& [level, band] : bands) EXPECT_EQ(AnalyticsMgr::GetLevelRange(level), band);
}

TEST_F(Platform, SettingsAnswerByQualityAndStayWithinTheirBounds) {
    GameSettings::BlueToggle.Set(false);
    GameSettings::AutoPinkToggle.Set(true);
    // Runs over both ends of the qualities to show that each toggle touches one of them: 3 loses
    // its drop effect, 4 is decomposed.
    for (std::uint32_t quality = 0; quality <= 7; ++quality) {
        EXPECT_EQ(GameSettings::ShowDropEffect(quality), quality != 3);
        EXPECT_EQ(GameSettings::AutoDecompose(quality), quality == 4);
    }
    GameSettings::SkillDist.Set(99);
    EXPECT_EQ(GameSettings::SkillDist(), 50);
    // Written past the setter, so reading has to cope with a stored number out of range.
    Preferences::SetInt("LanguageSetting", 31);
    EXPECT_EQ(GameSettings::LanguageSetting(), 1);
}
}  // namespace
