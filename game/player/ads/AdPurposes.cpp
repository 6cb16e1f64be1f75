/*
 * Holds the table that tells the purposes of videos apart: how each is reported, which counter
 * limits it, what refills that counter and what a refusal says. Callers get either the whole table
 * or the row of one type, and never need to check for a missing one.
 */
#include "game/player/ads/AdPurposes.h"

#include "game/core/names/SharedText.h"
#include "game/player/ConfigIds.h"

#include <algorithm>

namespace {
using enum AdType;

// The row of All must stay first, because Of falls back to the first row. The order of the others
// is free, as they are found by type. Columns left out take the defaults of the struct: no
// counter, a refill of once a day and the usual refusal.
constexpr AdPurpose purposes[] = {
    {All, nullptr},
    {MaxOffTime, "离线挂机时长"},
    {OffTimeEx, "离线50%额外收益"},
    {BattleBuff, "战斗Buff"},
    {BagCellCount, "背包格子"},
    {WareHouseCellCount, "仓库格子"},
    {ShopBuy, "商城购买"},
    {DoubleReward, "双倍奖励"},
    {SignUp, "签到补签"},
    {Reborn, "复活广告", AdCounter::RebornLastAdNum, ConfigId::reviveVideos},
    {AddDiamond, "每日150钻石", AdCounter::AddDiamondLastAdNum, ConfigId::diamondVideos},
    {BoxSpeedUp, "宝箱加速", AdCounter::BoxSpeedUpLastAdNum, ConfigId::boxVideos},
    {Activity, "活动大厅"},
    {EndScan, "无尽扫荡", AdCounter::EndScanLastAdNum, ConfigId::sweepVideos, SharedText::noSweepsLeft},
    {AdBuff, "掉率buff", AdCounter::AdBuffLastAdNum, ConfigId::buffVideos},
    {SuitUnlock, "套装解锁"},
    {OfflineHost, "在线托管", AdCounter::OfflineHostLastAdNum,
     ConfigId::offlineHostVideos},  // the service knows both by one name
    {OnlineHost, "在线托管", AdCounter::OnlineHostLastAdNum, ConfigId::onlineHostVideos},
    {TalentReset, "天赋重置", AdCounter::TalentResetLastAdNum},
    {EndBattleNum, "无尽挑战重置", AdCounter::EndBattleAdLastAdNum, 0, SharedText::noStairEntriesLeft},
    {TakeNoon, nullptr, AdCounter::NoonLastNum},
    {TakeNight, nullptr, AdCounter::NightLastNum},
    {FastReward, nullptr, AdCounter::FastRewardLastAdNum, ConfigId::fastRewardVideos},
    {HomeHost, nullptr, AdCounter::HomeHostLastNum, ConfigId::homeHostVideos},
    {BossArea, nullptr, AdCounter::BossAreaLastNum, ConfigId::bossVideos},
    {PetFree, nullptr, AdCounter::PetFreeLastNum, ConfigId::petVideos},
};

}  // namespace

std::span<const AdPurpose> AdPurpose::All() { return purposes; }

// Searches by type and not by position, so a number that is no purpose, such as 99, gives the row
// of All instead of reading past the end.
const AdPurpose& AdPurpose::Of(AdType type) {
    const auto found = std::ranges::find(purposes, type, &AdPurpose::type);
    return found != std::end(purposes) ? *found : purposes[0];
}
