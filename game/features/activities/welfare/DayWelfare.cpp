/*
 * Decides what the daily diamonds, sweep and meals offer at the moment, and pays for diamonds and
 * meals. Counts come from the ad counters in Net() and hours from PlatformTime, so the queries are
 * static; an object holds only the meals that RollMeals drew, which must run before a meal is
 * shown or served. The red points reuse the queries for what is left. Rewards for a video are paid
 * in the callback given to AdController.
 */
#include "game/features/activities/welfare/DayWelfare.h"

#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/activities/welfare/StageDrop.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/modes/EndLessAreaSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/ads/AdController.h"
#include "game/player/platform/AnalyticsMgr.h"

namespace {
constexpr std::uint32_t firstDiamondsValue = 109, moreDiamondsValue = 110;
constexpr int leastDiamonds = 150, tooManyDiamonds = 600;
constexpr int notMealTimeText = 10384, nothingToSweepText = 100145, wrongAmountText = 805140;

// The rows stand in the order of DayWelfare::Meal, which RowOf uses as an index.
constexpr struct MealRow {
    int freeFrom, videoFrom;  // hours
    AdCounter left;
    AdType purpose;
    std::uint32_t drop;
} mealRows[] = {
    {11, 14, AdCounter::NoonLastNum, AdType::TakeNoon, 94004},
    {18, 21, AdCounter::NightLastNum, AdType::TakeNight, 94005},
};

const MealRow& RowOf(DayWelfare::Meal meal) { return mealRows[std::size_t(meal)]; }

// Looks at the clock alone and never answers Taken; GetServing adds that. For the noon row, 10:59
// is NotYet, 11:00 to 13:59 is Free, and 14:00 until midnight is ForVideo.
DayWelfare::Serving ServingByHour(const MealRow& row) {
    using enum DayWelfare::Serving;
    const int hour = PlatformTime::Now().Hour();
    return hour < row.freeFrom ? NotYet : hour < row.videoFrom ? Free : ForVideo;
}

void Serve(const MealRow& row, const List<SGReward>& rewards) {
    Net().AddItems(rewards, true);
    Net().ChangeAdCounter(row.left, -1);
}

// Amounts below 150 are raised to 150, and those from 600 up are refused: 90 pays 150, 599 pays
// 599, and 600 pays nothing and leaves the confirm window open.
void PayDiamonds(int promised) {
    if (promised >= tooManyDiamonds) return MessageTipSys::ShowMessage(wrongAmountText);
    const int amount = std::max(promised, leastDiamonds);
    Net().AddMoney(CoinType::Diamond, std::uint64_t(amount), true);
    AnalyticsMgr::AddDiamond(amount, Format("固定广告{0}钻石", amount));
    CGameRoot::CloseOverlapState(SystemEnum::ConfirmWin);
}
}  // namespace

bool DayWelfare::IsRed() { return IsDiamondRed() || IsSweepRed() || IsMealRed(Meal::Noon) || IsMealRed(Meal::Night); }

int DayWelfare::GetDiamondViewsLeft() { return Net().GetAdCounter(AdCounter::AddDiamondLastAdNum); }

// The first view of a day pays the first value, and each view already used adds the second one.
// With five views a day and three left, the second value is added twice.
int DayWelfare::GetNextDiamonds() {
    const auto value = GameItemHelper::GetConfigValueInt;
    return value(firstDiamondsValue) +
           value(moreDiamondsValue) * (value(ConfigId::diamondVideos) - GetDiamondViewsLeft());
}

bool DayWelfare::IsDiamondRed() {
    return GetDiamondViewsLeft() > 0 &&
           GameItemHelper::BeyondNow(PlatformTime::Now(), Net().GetAdLastDieTime(), double(Net().GetASpawnInterval()));
}

void DayWelfare::WatchForDiamonds() {
    // The amount is fixed before the video starts, so a counter that changes meanwhile does not
    // alter what was promised.
    AdController::Instance()->ShowPosAds(AdType::AddDiamond, [promised = GetNextDiamonds()] { PayDiamonds(promised); });
}

bool DayWelfare::IsSweepOpen() { return GameItemHelper::CheckFuncUnlock(FunctionId::tower); }
int DayWelfare::GetSweepsLeft() { return Net().GetAdCounter(AdCounter::EndScanLastAdNum); }
bool DayWelfare::IsSweepRed() { return IsSweepOpen() && GetSweepsLeft() > 0 && Net().GetEndlayer() > 1; }

void DayWelfare::OfferSweep() { EndLessAreaSys::OfferSweep(nothingToSweepText); }

void DayWelfare::RollMeals() {
    // Uses the same index for `meals` and `mealRows`, so both must keep the order of the enum.
    for (std::size_t meal = 0; meal < meals.size(); ++meal) meals[meal] = RollStageDrop(mealRows[meal].drop);
}

int DayWelfare::GetMealsLeft(Meal meal) { return Net().GetAdCounter(RowOf(meal).left); }

DayWelfare::Serving DayWelfare::GetServing(Meal meal) {
    // An empty counter wins over the clock, so a meal that was eaten reads Taken at any hour.
    return GetMealsLeft(meal) > 0 ? ServingByHour(RowOf(meal)) : Serving::Taken;
}

bool DayWelfare::IsMealRed(Meal meal) {
    const Serving serving = GetServing(meal);
    return serving == Serving::Free || serving == Serving::ForVideo;
}

void DayWelfare::TakeMeal(Meal meal) const {
    // The hour is checked first and brings a message; a meal that is already gone in its free
    // hours is passed over in silence.
    if (ServingByHour(RowOf(meal)) != Serving::Free) return MessageTipSys::ShowMessage(notMealTimeText);
    if (GetMealsLeft(meal) > 0) Serve(RowOf(meal), GetMeal(meal));
}

void DayWelfare::WatchForMeal(Meal meal) const {
    if (ServingByHour(RowOf(meal)) != Serving::ForVideo) return MessageTipSys::ShowMessage(notMealTimeText);
    // The callback keeps its own list of rewards and not `this`, so it depends neither on this
    // object's lifetime nor on a later roll.
    AdController::Instance()->ShowPosAds(RowOf(meal).purpose,
                                         [meal, rewards = GetMeal(meal)] { Serve(RowOf(meal), rewards); });
}
