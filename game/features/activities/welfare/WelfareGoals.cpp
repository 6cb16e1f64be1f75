/*
 * Builds the day's two lists of goals and lets the player claim from them. Build picks the table
 * rows for the current stage and level, and Append numbers them as it goes. That number is what
 * Net() is asked about when a goal is shown or taken, so the order of a list is part of its
 * meaning. Online goals are claimed through a preview, video goals at once.
 */
#include "game/features/activities/welfare/WelfareGoals.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/RewardRange.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/items/popups/ItemPreviewSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"

namespace {
constexpr int mostMinutesInTitle = 90;
constexpr int minutesText = 10378, hoursText = 10379, videosText = 10382;
constexpr int notEarnedText = 100144, takenMeanwhileText = 805141;

template <class Goal>
void Append(List<Goal>& goals, const Rec<ResRewardData>& row) {
    // The place is read before the goal is added, so it equals the goal's position. The inner
    // braces fill the base struct, which works only while these types stay aggregates.
    Goal goal{{.index = goals.Count(), .info = row}};
    for (const SGReward& line : GetPaidRewards(*row)) goal.rewards.emplace_back(line.id, line.count);
    goals.Add(goal);
}

bool CheckWaiting(const auto& goal) {
    if (goal.CanTake() && !goal.TakedFlag()) return true;
    // Reached goals that get here were taken already; the others are not earned yet.
    MessageTipSys::ShowMessage(goal.CanTake() ? TextId::takenAlready : notEarnedText);
    return false;
}
}  // namespace

int WelfareGoal::GetNeeded() const { return int(info->data.level); }

bool WelfareOnlineData::TakedFlag() const { return Net().HasTakeOnlineWelfare(index); }
bool WelfareOnlineData::CanTake() const { return Net().GetOnlineToday() >= info->data.level; }

std::string WelfareOnlineData::GetTitle() const {
    // 90 minutes still read as minutes; a goal of 120 shows the hour that MinutesToDate gives.
    if (GetNeeded() <= mostMinutesInTitle) return PageText(minutesText, GetNeeded());
    return PageText(hoursText, GameItemHelper::MinutesToDate(GetNeeded(), true).hour);
}

void WelfareOnlineData::Offer(std::function<void()> onTaken) const {
    if (!CheckWaiting(*this)) return;
    // Copies the place and the callback instead of keeping the goal, because Build may clear the
    // list while the preview is open.
    const auto claim = [place = index, onTaken] {
        // Asks again at the moment of the claim, since the check above was made before the preview
        // opened. On a refusal `onTaken` does not run and no progress is reported.
        if (!Net().TakeOnlineWelfare(place)) {
            MessageTipSys::ShowMessage(takenMeanwhileText);
            return false;
        }
        Net().ReportProgress(AchieveEnum::E_ReceiveOnlineRewards);
        onTaken();
        return true;
    };
    ItemPreviewSys::OpenItemsPreview(ItemPreviewType::IntervalDayReward, rewards,
                                     Format("在线{0}分钟在线奖励", GetNeeded()), claim);
}

bool WelfareAdData::TakedFlag() const { return Net().HasTakeAdWelfare(index); }
bool WelfareAdData::CanTake() const { return AdController::Instance()->TotalDayRealAd() >= GetNeeded(); }
std::string WelfareAdData::GetTitle() const { return PageText(videosText, GetNeeded()); }

void WelfareAdData::Take() const {
    // The goal is marked as taken before anything is paid, and a refusal there ends the call
    // without a reward.
    if (!CheckWaiting(*this) || !Net().TakeAdWelfare(index)) return;
    List<SGReward> lines;
    for (const ItemBase& item : rewards)
        if (!item.IsNullData()) lines.Add(item.ToReward());
    Net().AddItems(lines, true);
}

void WelfareGoals::Build() {
    online.clear();
    videos.clear();
    const int stage = Net().GetMainMapStage();
    const std::uint32_t level = Net().GetLevel();
    for (const Rec<ResRewardData>& row : GetAllRecord<ResRewardData>()) {
        const ResRewardData::Row& data = row->data;
        // Both level bounds are included.
        if (data.stage != stage || level < data.level_min || level > data.level_max) continue;
        if (RewardRows::IsForMinutesToday(data.id)) Append(online, row);
        if (RewardRows::videosToday.Has(data.id)) Append(videos, row);
    }
    AddWheelTickets();
}

void WelfareGoals::AddWheelTickets() {
    if (!ActivitySys::GetActivityIsOpen(ActivityVersion::diamonds)) return;
    for (WelfareAdData& goal : videos)
        if (goal.rewards.size() == goal.info->rewards.size()) goal.rewards.emplace_back(AppHelper::table_item, 1);
}

bool WelfareGoals::IsOnlineRed() const {
    return std::ranges::any_of(online, [](const auto& goal) { return goal.CanTake() && !goal.TakedFlag(); });
}

bool WelfareGoals::IsVideoRed() const {
    for (const WelfareAdData& goal : videos) {
        // Ends at the first goal out of reach, which relies on the rows coming in rising order of
        // videos.
        if (!goal.CanTake()) return false;
        if (!goal.TakedFlag()) return true;
    }
    return false;
}
