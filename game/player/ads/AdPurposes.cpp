#include "game/player/ads/AdPurposes.h"

#include <algorithm>

namespace {
using enum AdType;
using Account = SGAccountDataCS;
constexpr int noSweepsText = 100071, noBattlesText = 100072;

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
    {Reborn, "复活广告", &Account::reborn_last_adnum, 104},
    {AddDiamond, "每日150钻石", &Account::add_diamond_last_adnum, 108},
    {BoxSpeedUp, "宝箱加速", &Account::box_speedup_last_adnum, 111},
    {Activity, "活动大厅"},
    {EndScan, "无尽扫荡", &Account::end_scan_last_adnum, 124, noSweepsText},
    {AdBuff, "掉率buff", &Account::ad_buff_last_adnum, 112},
    {SuitUnlock, "套装解锁"},
    {OfflineHost, "在线托管", &Account::offline_host_last_adnum, 1007},  // the service knows both by one name
    {OnlineHost, "在线托管", &Account::online_host_last_adnum, 1010},
    {TalentReset, "天赋重置", &Account::talent_reset_last_adNum},
    {EndBattleNum, "无尽挑战重置", &Account::end_battle_ad_last_adnum, 0, noBattlesText},
    {TakeNoon, nullptr, &Account::noon_last_num},
    {TakeNight, nullptr, &Account::night_last_num},
    {FastReward, nullptr, &Account::fast_reward_last_num, 139},
    {HomeHost, nullptr, &Account::home_host_last_num, 1306},
    {BossArea, nullptr, &Account::boss_area_last_num, 2302},
    {PetFree, nullptr, &Account::pet_free_last_num, 143},
};
}  // namespace

std::span<const AdPurpose> AdPurpose::All() { return purposes; }

const AdPurpose& AdPurpose::Of(AdType type) {
    const auto found = std::ranges::find(purposes, type, &AdPurpose::type);
    return found != std::end(purposes) ? *found : purposes[0];
}
