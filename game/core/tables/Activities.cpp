/*
 * Turns the rows of the activity tables into the records that the game keeps. A row is read by a
 * constructor; where several rows share a t_id, the first one builds the record and Combine
 * appends one list element for each further row. Cells parses dates and rewards and remembers
 * whether a cell was bad, which decides whether a step is kept. Recharge and date gift amounts are
 * fixed for the current platform while loading, whereas a war order keeps all its prices and
 * chooses when asked.
 */
#include "game/core/tables/Activities.h"

#include "game/core/tables/RowParts.h"
#include "game/core/types/GamePlatform.h"
#include "schema/tables/activities.pb.h"

namespace {
// Picks the column of the current platform, so the record holds one amount and no trace of the
// others. The 0 at the end is reached only for a platform that has no case here.
float Amount(const Res_Table::ResRechargeInfo& row) {
    switch (CurrentPlatform()) {
        case GamePlatform::Platform_China:
            return row.condition();
        case GamePlatform::Platform_Overseas:
            return row.condition_oversea();
        case GamePlatform::Platform_Hongkong:
            return row.condition_hongkong();
        case GamePlatform::Platform_Taiwan:
            return row.condition_taiwan();
    }
    return 0;
}
// Overseas alone has a column of its own; every other platform reads money().
float Amount(const Res_Table::ResDateGiftInfo& row) {
    return CurrentPlatform() == GamePlatform::Platform_Overseas ? row.money_overseas() : row.money();
}

// The step is built before Good() is asked, because parsing its rewards is what can spoil the
// cells. A bad further row therefore costs the record that one step and leaves the earlier ones
// alone.
template <class Row>
void AddStep(List<ConditionRewards>& steps, const Row& row, Cells& cells) {
    ConditionRewards step{
        Amount(row), {row.desc(), row.desc_ft(), row.desc_en()}, cells.Rewards("rewards", row.rewards())};
    if (cells.Good()) steps.push_back(std::move(step));
}
}  // namespace

ResDealData::ResDealData(const Res_Table::ResDealInfo& row, Cells&)
    : data{.id = row.id(),
           .good_id = row.good_id(),
           .good_num_min = row.good_num_min(),
           .good_num_max = row.good_num_max(),
           .group = row.group(),
           .deal_id = row.deal_id(),
           .deal_price = row.deal_price(),
           .per_good_num = row.per_good_num()} {}

// tab_data is filled by position, so its values must follow the order of Row's members. Most of
// them are plain numbers, and two that trade places would still compile.
ResActivityGiftData::ResActivityGiftData(const Res_Table::ResActivityGiftInfo& row, Cells&)
    : condition(ActivityConditionEnum(row.condition())),
      name(TextsOf(row.name())),
      reward(RewardsOf(row.reward())),
      reward_ad(RewardsOf(row.reward_ad())),
      tab_data{row.id(), row.mapid(), row.menu_icon(), row.menu_txt(), row.activity_bg(), row.msg_id()} {}

ResActivitySwapData::ResActivitySwapData(const Res_Table::ResActivitySwapInfo& row, Cells&)
    : title(TextsOf(row.title())),
      material(RewardsOf(row.material())),
      reward(RewardsOf(row.reward())),
      tab_data{row.id(), row.max(), row.menu_icon(), row.menu_txt(), row.activity_bg(), row.msg_id()} {}

ResRechargeData::ResRechargeData(const Res_Table::ResRechargeInfo& row, Cells& cells)
    : id(row.id()),
      activity_id(row.t_id()),
      start_time(cells.Date("start_time", row.start_time())),
      end_time(cells.Date("end_time", row.end_time())),
      icon_id(row.icon_id()) {
    // The table calls Combine only from the second row of a key on, so the constructor must add
    // the step of the first row itself.
    Combine(row, cells);
}
// Only the steps grow: id, dates and icon stay as the first row gave them, even if later rows
// differ.
void ResRechargeData::Combine(const Res_Table::ResRechargeInfo& row, Cells& cells) {
    AddStep(condition_rewards, row, cells);
}

ResDateGiftData::ResDateGiftData(const Res_Table::ResDateGiftInfo& row, Cells& cells)
    : activity_id(row.t_id()), dategift_type(row.dategift_type()) {
    Combine(row, cells);
}
void ResDateGiftData::Combine(const Res_Table::ResDateGiftInfo& row, Cells& cells) { AddStep(rewards, row, cells); }

ResTermData::ResTermData(const Res_Table::ResTermInfo& row, Cells& cells)
    : id(row.id()),
      desc(TextsOf(row.desc())),
      icon(row.icon()),
      type(row.type()),
      map(row.map()),
      need_num(row.need_num()),
      rewards(cells.Rewards("rewards", row.rewards())) {}

// Rows (1, 11), (1, 12) and (1, 13) of t_id and termid give day 1 the termids 11, 12, 13, in row
// order and with duplicates kept.
ResDayTermData::ResDayTermData(const Res_Table::ResDayTermInfo& row, Cells&) : day(row.t_id()), termids{row.termid()} {}
void ResDayTermData::Combine(const Res_Table::ResDayTermInfo& row, Cells&) { termids.push_back(row.termid()); }

ResFestivalData::ResFestivalData(const Res_Table::ResFestivalInfo& row, Cells& cells)
    : activityid(row.t_id()),
      desc(TextsOf(row.desc())),
      start_time(cells.Date("start_time", row.start_time())),
      end_time(cells.Date("end_time", row.end_time())),
      icon_id(row.icon_id()),
      days{row.day()} {}
void ResFestivalData::Combine(const Res_Table::ResFestivalInfo& row, Cells&) { days.push_back(row.day()); }

ResFestivalRewardData::ResFestivalRewardData(const Res_Table::ResFestivalRewardInfo& row, Cells& cells)
    : activityid(row.t_id()) {
    Combine(row, cells);
}
void ResFestivalRewardData::Combine(const Res_Table::ResFestivalRewardInfo& row, Cells& cells) {
    // Same order as in AddStep: parse the rewards first, then ask whether the cells are still
    // good.
    ScoreRewardData step{row.score(), row.icon(), cells.Rewards("rewards", row.rewards())};
    if (cells.Good()) scoreRewards.push_back(std::move(step));
}

ResWarorderData::ResWarorderData(const Res_Table::ResWarorderInfo& row, Cells& cells)
    : id(row.id()),
      activity_id(row.t_id()),
      warorder_type(row.warorder_type()),
      lastdays(row.lastdays()),
      money_china(float(row.money())),
      money_overseas(row.money_overseas()),
      money_hongkong(row.money_hongkong()),
      money_taiwan(row.money_taiwan()),
      desc(TextsOf(row.desc())),
      start_time(cells.Date("start_time", row.start_time())),
      end_time(cells.Date("end_time", row.end_time())),
      icon_id(row.icon_id()),
      endcontinue(row.endcontinue() == 1) {
    Combine(row, cells);
}
// Nothing is parsed through the cells here, so the step is added without a check. It holds only
// the number of a reward row, not the rewards.
void ResWarorderData::Combine(const Res_Table::ResWarorderInfo& row, Cells&) {
    condition_rewards.push_back({row.condition(), row.reward_id()});
}

// Asks for the platform at each call. China and any platform without a case get money_china,
// unlike Amount for recharges, which falls back to 0.
float ResWarorderData::money() const {
    switch (CurrentPlatform()) {
        case GamePlatform::Platform_Overseas:
            return money_overseas;
        case GamePlatform::Platform_Hongkong:
            return money_hongkong;
        case GamePlatform::Platform_Taiwan:
            return money_taiwan;
        default:
            return money_china;
    }
}

ResWarorderRewardData::ResWarorderRewardData(const Res_Table::ResWarorderRewardInfo& row, Cells& cells)
    : id(row.id()), bases(cells.Rewards("bases", row.bases())), more(cells.Rewards("more", row.more())) {}
