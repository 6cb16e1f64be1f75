/*
 * Turns what happens in the game into named analytics events and hands them to the Analytics
 * service. Most reporting methods pick a constant Event and pass its values to Send, which pairs
 * them with the event's keys by position; those about played areas go through SendPlay, which
 * first replaces the level by a range. Start, registration, login and unlocked achievements call
 * the service directly, with ids taken from AccountMag where a player is concerned. Nothing is
 * stored here between calls. Describe offers the reports to scripts.
 */
#include "game/player/platform/AnalyticsMgr.h"

#include "engine/device/Analytics.h"
#include "engine/device/Service.h"
#include "engine/device/Settings.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/GameConfig.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/account/AccountMag.h"
#include "game/player/ads/AdPurposes.h"
#include "game/player/platform/PlatformIP.h"

DESCRIBED(AnalyticsMgr);

namespace {
// The service shows names and keys as they are, so they are not translated.
struct Event {
    const char* name;
    // Keys that an event does not list stay null, so an event must not be sent with more values
    // than it has keys.
    const char* keys[3];
};
// Ad point, error code and method. The ad events share these constants so that the same detail has
// the same key in each of them.
constexpr const char *adPoint = "广告点", *errorCode = "错误码", *adMethod = "方法";
constexpr Event adAsked{"广告模块-请求", {adPoint}};
constexpr Event adNotLoaded{"广告模块-加载失败", {adPoint, errorCode}};
constexpr Event adLoaded{"广告模块-加载成功", {adPoint}};
constexpr Event adNotPlayed{"广告模块-播放失败", {adPoint, adMethod, errorCode}};
constexpr Event adPlayed{"广告模块-播放成功", {adPoint, adMethod}};
constexpr Event adClicked{"广告模块-点击广告", {adPoint, "点击IP"}};
constexpr Event adRewarded{"广告模块-拿到奖励", {adPoint, "广告位ID"}};
constexpr Event dremwickPlayed{"失落的古迹", {"level", "mode"}};
constexpr Event treePlayed{"远古神树", {"level", "mode"}};
constexpr Event godPlayed{"神祁之碑", {"level", "mode"}};
constexpr Event skarnowPlayed{"迷惘之塔", {"level", "mode"}};
constexpr Event bossPlayed{"御者之殿", {"level", "mode"}};
constexpr Event mapPlayed{"幻界", {"level", "map"}};
constexpr Event equipRebuilt{"装备改造", {"stone"}};
constexpr Event boxRebuilt{"宝箱改造", {"stone"}};
constexpr Event mapRebuilt{"幻界改造", {"stone"}};
constexpr Event shopRefreshed{"商城刷新", {"Num"}};
constexpr Event dealRefreshed{"商旅刷新", {"Num"}};
// The position is the box number that OnDayTaskEvent takes: 0 is the box for 20 points, 4 the one
// for 100. Reordering the rows would report the wrong box.
constexpr Event scoreBoxes[] = {{"达成20成就", {"Flag"}},
                                {"达成40成就", {"Flag"}},
                                {"达成60成就", {"Flag"}},
                                {"达成80成就", {"Flag"}},
                                {"达成100成就", {"Flag"}}};

Analytics& Client() { return Service<Analytics>::Get(); }

// Values must come in the order of the event's keys and must not outnumber them, because the key
// pointer advances with each value and is not checked. For adNotPlayed that means ad point,
// method, error code.
void Send(const Event& event, std::initializer_list<std::string> values) {
    Analytics::Details details;
    const char* const* key = event.keys;
    for (const std::string& value : values) details[*key++] = value;
    Client().Send(event.name, details);
}

// `what` goes under the event's second key, which is "mode" for the areas and "map" for mapPlayed.
void SendPlay(const Event& event, std::uint32_t level, const std::string& what) {
    Send(event, {AnalyticsMgr::GetLevelRange(level), what});
}

// A purpose without a reported name is sent as "空" (empty), because a std::string must not be
// built from a null pointer.
std::string PointOf(AdType type) {
    const char* name = AdPurpose::Of(type).reportedAs;
    return name ? name : "空";
}

// An item without a row is reported by its number, so the event is still sent: id 1234 becomes
// "1234".
std::string NameOf(std::uint32_t itemId) {
    const Rec<ResItemData> item = GetRecordById<ResItemData>(itemId);
    return item ? item->name() : std::to_string(itemId);
}

// Wraps one box number into a function without parameters, since the scripts have a separate name
// for each box. `box` is the index into scoreBoxes, not the score.
template <int box>
void OnScoreBox() {
    AnalyticsMgr::OnDayTaskEvent(box);
}
}  // namespace

void AnalyticsMgr::Started() { Client().Start(Settings::Text("analytics.key"), GameConfig::Android_APPID_DEVICE()); }

void AnalyticsMgr::RegisterInGame(int) {
    AccountMag& account = *AccountMag::Instance();
    Client().Register(account.Identify(), account.PlayerID());
    // The prefix from the settings is put before the player id, so the role's name differs from
    // the bare id that Register gets.
    Client().CreateRole(Settings::Text("analytics.rolePrefix") + account.PlayerID());
}
// Sends the same pair of ids as RegisterInGame, but creates no role.
void AnalyticsMgr::LogInGame() {
    Client().LogIn(AccountMag::Instance()->Identify(), AccountMag::Instance()->PlayerID());
}

void AnalyticsMgr::OnAdReqEvent(AdType type) { Send(adAsked, {PointOf(type)}); }
void AnalyticsMgr::OnAdLoadFailEvent(AdType type, const std::string& code) { Send(adNotLoaded, {PointOf(type), code}); }
void AnalyticsMgr::OnAdLoadSuccessEvent(AdType type) { Send(adLoaded, {PointOf(type)}); }
void AnalyticsMgr::OnAdPlayFailEvent(AdType type, const std::string& method, int code) {
    Send(adNotPlayed, {PointOf(type), method, std::to_string(code)});
}
void AnalyticsMgr::OnAdPlaySuccessEvent(AdType type, const std::string& method) {
    Send(adPlayed, {PointOf(type), method});
}
// The address is sent as an empty text while there is no PlatformIP instance, so the click itself
// is still counted.
void AnalyticsMgr::OnAdClickEvent(AdType type) {
    Send(adClicked, {PointOf(type), PlatformIP::Instance() ? PlatformIP::Instance()->IP : ""});
}
void AnalyticsMgr::OnAdTakeRewardEvent(AdType type, const std::string& unit) {
    Send(adRewarded, {PointOf(type), unit});
}

void AnalyticsMgr::OnDremwickAreaEvent(std::uint32_t level, const std::string& mode) {
    SendPlay(dremwickPlayed, level, mode);
}
void AnalyticsMgr::OnAncientTreeEvent(std::uint32_t level, const std::string& mode) {
    SendPlay(treePlayed, level, mode);
}
void AnalyticsMgr::OnGodAreaEvent(std::uint32_t level, const std::string& mode) { SendPlay(godPlayed, level, mode); }
void AnalyticsMgr::OnSkarnowAreaEvent(std::uint32_t level, const std::string& mode) {
    SendPlay(skarnowPlayed, level, mode);
}
// The mode is a number here, not a text as in the other areas, and is sent in decimal digits.
void AnalyticsMgr::OnBossAreaEvent(std::uint32_t level, std::uint32_t mode) {
    SendPlay(bossPlayed, level, std::to_string(mode));
}
void AnalyticsMgr::OnHardMapEvent(std::uint32_t level, const std::string& map) { SendPlay(mapPlayed, level, map); }

// Rounds the level up to a multiple of ten and names the ten levels that end there. Level 11 gives
// (11 + 9) / 10 * 10 = 20, so "10-20"; 20 gives the same, 21 gives "20-30" and 400 gives
// "390-400". The lower number thus belongs to the range before.
std::string AnalyticsMgr::GetLevelRange(std::uint32_t level) {
    // Also catches level 0, for which `upper` would be 0 and the unsigned `upper - 10` would wrap
    // round to a huge number.
    if (level <= 10) return "1-10";
    if (level > 400) return "400-500";
    const std::uint32_t upper = (level + 9) / 10 * 10;
    return Format("{0}-{1}", upper - 10, upper);
}

void AnalyticsMgr::OnEquipRebuildEvent(std::uint32_t stone) { Send(equipRebuilt, {NameOf(stone)}); }
// The count is joined to the name under the one key "stone", so 3 of a stone named X are sent as
// "X-3". A count of 0 sends nothing.
void AnalyticsMgr::OnEquipRebuildEvent2(std::uint32_t stone, std::int64_t count) {
    if (count != 0) Send(equipRebuilt, {Format("{0}-{1}", NameOf(stone), count)});
}
void AnalyticsMgr::OnBoxRebuildEvent(std::uint32_t stone) { Send(boxRebuilt, {NameOf(stone)}); }
void AnalyticsMgr::OnMapRebuildEvent(std::uint32_t stone) { Send(mapRebuilt, {NameOf(stone)}); }

// Sends 1 for each refresh, not a running total.
void AnalyticsMgr::OnShopRefreshEvent() { Send(shopRefreshed, {"1"}); }
void AnalyticsMgr::OnDealRefreshEvent() { Send(dealRefreshed, {"1"}); }
// Only 0 to 4 are sent; a box outside the table, such as -1 or 5, is dropped. std::ssize is
// signed, so the comparison with `box` stays signed too.
void AnalyticsMgr::OnDayTaskEvent(int box) {
    if (box >= 0 && box < std::ssize(scoreBoxes)) Send(scoreBoxes[box], {"1"});
}
// Goes to the service as an unlock for this player, not as an event with details. An empty name is
// dropped.
void AnalyticsMgr::OnTotalTaskEvent(const std::string& name) {
    if (!name.empty()) Client().Unlock(AccountMag::Instance()->PlayerID(), name);
}

// The strings are the names that scripts call, so they must stay when a C++ method is renamed.
// OnDayTaskEvent is offered only as its five wrappers, whose names carry the score:
// OnDayTaskEvent60 reports box 2.
void AnalyticsMgr::Describe(Class<AnalyticsMgr>& c) {
    c.base<Component>()
        .function("RegisterInGame", &RegisterInGame)
        .function("LogInGame", &LogInGame)
        .function("OnAdReqEvent", &OnAdReqEvent)
        .function("OnAdLoadFailEvent", &OnAdLoadFailEvent)
        .function("OnAdLoadSuccessEvent", &OnAdLoadSuccessEvent)
        .function("OnAdPlayFailEvent", &OnAdPlayFailEvent)
        .function("OnAdPlaySuccessEvent", &OnAdPlaySuccessEvent)
        .function("OnAdClickEvent", &OnAdClickEvent)
        .function("OnAdTakeRewardEvent", &OnAdTakeRewardEvent)
        .function("OnDremwickAreaEvent", &OnDremwickAreaEvent)
        .function("OnAncientTreeEvent", &OnAncientTreeEvent)
        .function("OnGodAreaEvent", &OnGodAreaEvent)
        .function("OnSkarnowAreaEvent", &OnSkarnowAreaEvent)
        .function("OnBossAreaEvent", &OnBossAreaEvent)
        .function("OnHardMapEvent", &OnHardMapEvent)
        .function("GetLevelRange", &GetLevelRange)
        .function("OnEquipRebuildEvent", &OnEquipRebuildEvent)
        .function("OnEquipRebuildEvent2", &OnEquipRebuildEvent2)
        .function("OnBoxRebuildEvent", &OnBoxRebuildEvent)
        .function("OnMapRebuildEvent", &OnMapRebuildEvent)
        .function("OnShopRefreshEvent", &OnShopRefreshEvent)
        .function("OnDealRefreshEvent", &OnDealRefreshEvent)
        .function("OnDayTaskEvent20", &OnScoreBox<0>)
        .function("OnDayTaskEvent40", &OnScoreBox<1>)
        .function("OnDayTaskEvent60", &OnScoreBox<2>)
        .function("OnDayTaskEvent80", &OnScoreBox<3>)
        .function("OnDayTaskEvent100", &OnScoreBox<4>)
        .function("OnTotalTaskEvent", &OnTotalTaskEvent);
}
