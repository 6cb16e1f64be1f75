/*
 * Answers what the sign-in month offers at this moment, keeping nothing of its own: signed days,
 * rewards and taken milestones are read through Net() at each call, and the day is judged by
 * PlatformTime. GetState sorts a day into one of four states, and that state decides whether
 * OfferToday or WatchForMissed is the fitting way to sign it. Both end in MonthSignDay, with false
 * for the ordinary signing and true for the one after an ad. The milestones hang on the number of
 * signed days alone, not on which days they were.
 */
#include "game/features/activities/signin/SignCalendar.h"

#include "game/core/framework/PlatformTime.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/items/popups/ItemPreviewSys.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/SignInDays.h"
#include "game/player/ads/AdController.h"
#include "twins/activities.h"

namespace {
constexpr std::uint32_t gemFamilies[] = {110, 120, 130, 140, 150, 160, 170, 180, 190, 200, 201, 202};
constexpr std::uint32_t idsOfFamily = 1000;
}  // namespace

bool SignMilestone::IsReached() const { return Net().GetSignDays() >= days; }
bool SignMilestone::IsTaken() const { return Net().CheckhasTakeReward(index); }

List<SGReward> SignMilestone::GetGems() const {
    List<SGReward> gems;
    // The item id is the family times 1000 plus the level, so the first milestone, of level 8,
    // offers 110008, 120008 and so on up to 202008.
    for (std::uint32_t family : gemFamilies) gems.emplace_back(family * idsOfFamily + gemLevel, 1, 1);
    return gems;
}

SignCalendar::DayState SignCalendar::GetState(const SGMonthSignOneCS& day) {
    const DateTime now = PlatformTime::Now();
    // The order of the tests matters: a day still ahead is Locked before its date is compared, so
    // what falls through to the last line has begun, is unsigned, and is either today or past.
    if (!HasBegun(day, now)) return DayState::Locked;
    if (day.taked) return DayState::Signed;
    return now.Date() == GameItemHelper::SecondsToDate(day.mark_day).Date() ? DayState::Today : DayState::Missed;
}

int SignCalendar::CountBegun() {
    // The clock is read once, so that the whole month is counted against the same moment even
    // across midnight.
    return int(std::ranges::count_if(Net().GetSignRewards(),
                                     [now = PlatformTime::Now()](const auto& day) { return HasBegun(*day, now); }));
}

SGReward SignCalendar::GetReward(const SGMonthSignOneCS& day) { return SGReward(*day.reward); }

bool SignCalendar::IsAnythingWaiting() {
    return GameItemHelper::CheckFuncUnlock(FunctionId::signIn) &&
           (Net().CheckHasNone() || std::ranges::any_of(milestones, &SignMilestone::IsWaiting));
}

void SignCalendar::OfferToday(const SGMonthSignOneCS& day) {
    ItemPreviewSys::OpenItemsPreview(ItemPreviewType::SignReward, {ItemBase(GetReward(day))}, "每日签到",
                                     [index = day.index] {
                                         // Success is read from the number of signed days: if it
                                         // went from 6 to 7 the signing counted, and if it stayed
                                         // at 6 the preview is told false. The index is copied
                                         // because the callback runs after this method has
                                         // returned.
                                         const std::uint32_t before = Net().GetSignDays();
                                         Net().MonthSignDay(index, false);
                                         return Net().GetSignDays() > before;
                                     });
}

void SignCalendar::WatchForMissed(const SGMonthSignOneCS& day) {
    AdController::Instance()->ShowPosAds(AdType::SignUp, [index = day.index] { Net().MonthSignDay(index, true); });
}
