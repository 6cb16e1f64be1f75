#include "game/player/ads/AdPurposes.h"

#include <algorithm>

namespace {
using enum AdType;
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
    {Reborn, "复活广告", AdCounter::RebornLastAdNum, 104},
    {AddDiamond, "每日150钻石", AdCounter::AddDiamondLastAdNum, 108},
    {BoxSpeedUp, "宝箱加速", AdCounter::BoxSpeedUpLastAdNum, 111},
    {Activity, "活动大厅"},
    {EndScan, "无尽扫荡", AdCounter::EndScanLastAdNum, 124, noSweepsText},
    {AdBuff, "掉率buff", AdCounter::AdBuffLastAdNum, 112},
    {SuitUnlock, "套装解锁"},
    {OfflineHost, "在线托管", AdCounter::OfflineHostLastAdNum, 1007},  // the service knows both by one name
    {OnlineHost, "在线托管", AdCounter::OnlineHostLastAdNum, 1010},
    {TalentReset, "天赋重置", AdCounter::TalentResetLastAdNum},
    {EndBattleNum, "无尽挑战重置", AdCounter::EndBattleAdLastAdNum, 0, noBattlesText},
    {TakeNoon, nullptr, AdCounter::NoonLastNum},
    {TakeNight, nullptr, AdCounter::NightLastNum},
    {FastReward, nullptr, AdCounter::FastRewardLastAdNum, 139},
    {HomeHost, nullptr, AdCounter::HomeHostLastNum, 1306},
    {BossArea, nullptr, AdCounter::BossAreaLastNum, 2302},
    {PetFree, nullptr, AdCounter::PetFreeLastNum, 143},
};

constexpr AdCardGifts cardGifts[] = {
    {MonthCardType::CardOne, 250, 2101, 100175, 2001},
    {MonthCardType::CardTwo, 350, 2102, 100176, 2002},
    {MonthCardType::CardThree, 500, 2103, 100177, 2003},
    {MonthCardType::CardForever, 1000, 2104, 100178, 2004},
};
}  // namespace

std::span<const AdPurpose> AdPurpose::All() { return purposes; }

const AdPurpose& AdPurpose::Of(AdType type) {
    const auto found = std::ranges::find(purposes, type, &AdPurpose::type);
    return found != std::end(purposes) ? *found : purposes[0];
}

const AdCardGifts* AdCardGifts::Of(MonthCardType card) {
    const auto found = std::ranges::find(cardGifts, card, &AdCardGifts::card);
    return found != std::end(cardGifts) ? found : nullptr;
}
