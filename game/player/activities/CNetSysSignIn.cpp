// The sign-in calendar: 30 days, each of which can be signed from its own date on.
#include "game/core/tables/Rewards.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/SignInDays.h"
#include "game/player/items/ItemBase.h"
#include "twins/activities.h"

namespace {
// Keeps a calendar of 30 daily rewards, made as a whole and then signed day by day.
// ReStartNewMonth does nothing while the present lies within the calendar and otherwise builds a
// new one from the row for the player's map stage. MonthSignDay marks a day and raises the total,
// and TakeSignTotalReward records the milestones claimed. All of it lives in monthSignCS, which is
// saved after each change.
constexpr int signDays = 30;

bool CanSign(const SGMonthSignOneCS& day, DateTime now) { return !day.taked && HasBegun(day, now); }

void Changed(CNetSys& net) {
    net.LocalSaveMonthSignData();
    Notify::Event::Firedelay(GameMsgID::E_UpdateMonthSign);
}
}  // namespace

bool CNetSys::CheckHasNone() const {
    // The time is read once, so all days are judged by the same moment.
    return std::ranges::any_of(monthSignCS->list, [now = Now()](const auto& day) { return CanSign(*day, now); });
}

void CNetSys::CreateNewMonth(DateTime nowDay, std::uint32_t order) {
    monthSignCS->total_days = 0;
    monthSignCS->take_reward.clear();
    Rec<ResRewardData> row = GetRecordById<ResRewardData>(order);
    // Order is set to 1 inside the call, so sign_order below stores the row really used.
    if (!row) row = GetRecordById<ResRewardData>(order = 1);
    monthSignCS->sign_order = order;
    monthSignCS->list.clear();
    const int rewards = row ? row->rewards.Count() : 0;
    if (rewards < signDays) Log::Warning("reward row {0} has {1} of {2} days", order, rewards, signDays);
    for (int i = 0; i < signDays; ++i) {
        auto day = Rec<SGMonthSignOneCS>::Make();
        day->index = std::uint32_t(i);
        // The first day can be signed at once, the others count to their last second.
        day->mark_day = nowDay.Date().AddDays(i).AddSeconds(i == 0 ? 1 : DateTime::secondsADay - 1).Seconds();
        day->reward = Rec<SGKeyValue>::Make();
        if (rewards > 0) {
            // A short row repeats its last reward: with 28 entries, the days with index 28 and 29
            // both get entry 27.
            const SGReward& reward = row->rewards[std::size_t(std::min(i, rewards - 1))];
            day->reward->id = reward.id;
            day->reward->value = float(reward.count);
        }
        monthSignCS->list.Add(day);
    }
    LocalSaveMonthSignData();
}

bool CNetSys::CheckInSignDays() const {
    const auto& days = monthSignCS->list;
    return !days.empty() &&
           GameItemHelper::CompareDateTime(Now(), GameItemHelper::SecondsToDate(days.front()->mark_day),
                                           GameItemHelper::SecondsToDate(days.back()->mark_day));
}

void CNetSys::ReStartNewMonth() {
    if (CheckInSignDays()) return;
    // The stage is read only here, so moving on in the game does not change a calendar already
    // running.
    CreateNewMonth(Now(), std::uint32_t(GetMainMapStage()));
    Changed(*this);
}

// Index counts from 0. With grant false the day is signed and counted, but its item is not added.
void CNetSys::MonthSignDay(std::uint32_t index, bool grant) {
    const Rec<SGMonthSignOneCS> day = RecordWith(monthSignCS->list, &SGMonthSignOneCS::index, index);
    if (!day || !CanSign(*day, Now())) return;
    day->taked = true;
    ++monthSignCS->total_days;
    if (grant) AddItemOne(day->reward->id, std::int64_t(day->reward->value), 0, true, true);
    Changed(*this);
}

void CNetSys::TakeSignTotalReward(std::uint32_t milestone, const ItemBase& reward) {
    // Exactly one piece is given below, so a larger pile is refused. AddOnce comes last, so a
    // refused reward does not use up the milestone.
    if (reward.IsNullData() || reward.ItemNum() > 1 || !AddOnce(monthSignCS->take_reward, milestone)) return;
    AddItemOne(reward.ItemID, 1, 0, true, true);
    Changed(*this);
}

const List<Rec<SGMonthSignOneCS>>& CNetSys::GetSignRewards() const { return monthSignCS->list; }
std::uint32_t CNetSys::GetSignDays() const { return monthSignCS->total_days; }
bool CNetSys::CheckhasTakeReward(std::uint32_t milestone) const { return monthSignCS->take_reward.Contains(milestone); }
