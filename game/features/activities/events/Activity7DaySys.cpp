/*
 * Shows the gifts of the first week and pays them. Each row of the reward range is one day, with
 * its level as the day number. Today's gift is free and a missed one costs an advertisement; both
 * go through Claim to GetReward, which marks the day, pays and redraws. Which days have passed or
 * were claimed is kept by Net(), and the page remembers only the day it last drew.
 */
#include "game/features/activities/events/Activity7DaySys.h"

#include "game/core/framework/PlatformTime.h"
#include "game/features/activities/RewardRange.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "views/uiactivity/UI7DayItem.h"
#include "views/uiactivity/UI7DayPage.h"

namespace {
// There are seven gifts to collect within fifteen days, which leaves time to catch up on missed
// ones.
constexpr int giftDays = 7, openDays = 15;

void Claim(const Rec<ResRewardData>& row) {
    Activity7DaySys::GetReward(int(row->data.level), row);
    Notify::Event::Firedelay(GameMsgID::E_Redpoint);
}

void ShowFirstReward(UI7DayItemView& view, const ResRewardData& row) {
    const List<SGReward> rewards = GetPaidRewards(row);
    const ItemBase item = rewards.empty() ? ItemBase() : ItemBase(rewards[0]);
    // A row without a usable reward hides the picture and returns below, before the item is used.
    Show(view.FxImg, !item.IsNullData());
    view.ItemName->SetText(item.IsNullData() ? "" : ItemCells::ColoredName(item));
    if (item.IsNullData()) return;
    SetItemIcon(view.ItemIcon, item.ItemID);
    SetPicture(view.FxImg, GameItemHelper::GetShopQualityPath(int(item.ItemQuality())));
    view.NumText->SetText(Format("x{0}", rewards[0].count));
    OnPress(view.FxImg, [item] { ItemTipSys::OpenItemTip(item, TipFlags::Reward()); });
}

void FillDay(UI7DayItemView& view, const Rec<ResRewardData>& row) {
    const int day = int(row->data.level), today = Net().GetActivity7DaysPassedDays();
    const bool claimed = Net().CheckActivity7DaysOne(day);
    ShowFirstReward(view, *row);
    view.PriceTxt->SetText(PageText(TextId::day, day));
    view.On->Show(day == today);
    view.SaleOut->Show(claimed);
    // On day 3, unclaimed days 1 and 2 offer the advertisement, day 3 the free button, and later
    // days neither.
    view.AdGo->Show(!claimed && day < today);
    view.GetGo->Show(!claimed && day == today);
    OnPress(view.GetGo, [row] { Claim(row); });
    // The claim runs as the callback given to the advertisement. Should the day have been claimed
    // by then, GetReward pays nothing.
    OnPress(view.AdGo, [row] { AdController::Instance()->ShowPosAds(AdType::Activity, [row] { Claim(row); }); });
}
}  // namespace

Activity7DaySys::Activity7DaySys() = default;
Activity7DaySys::~Activity7DaySys() = default;

bool Activity7DaySys::CheckOpen() {
    // The page closes for good once all gifts are taken, even inside the fifteen days.
    if (Net().GetActivity7DaysHadGetTotalDays() >= giftDays) return false;
    const int today = Net().GetActivity7DaysPassedDays();
    return today >= 1 && today <= openDays;
}

bool Activity7DaySys::CheckRedpoint() {
    return CheckOpen() && !Net().CheckActivity7DaysOne(Net().GetActivity7DaysPassedDays());
}

std::string Activity7DaySys::GetTimeLeft() {
    // Counts to the midnight that ends the last day: on day 1 it is 15 days ahead, on day 15 it is
    // 1, the coming midnight.
    const int daysLeft = openDays + 1 - Net().GetActivity7DaysPassedDays();
    return GameItemHelper::GetPartyLastTime(PlatformTime::Now().Date().AddDays(daysLeft));
}

void Activity7DaySys::GetReward(int day, Rec<ResRewardData> tab) {
    // This guard makes a second claim of the same day harmless, whether it comes from a button, an
    // advertisement or a script. It does not check that the day has come; the buttons see to that.
    if (!tab || Net().CheckActivity7DaysOne(day)) return;
    Net().SetActivity7Day(day);
    Net().AddItems(GetPaidRewards(*tab), true);
    // Scripts can claim without the page, so there may be no instance to redraw.
    if (Instance()) Instance()->UpdateGroup();
}

// A gift begins a second after the midnight that is told.
void Activity7DaySys::SysUpdateOne() {
    // Redraws when the day number changes while the page is open, so the buttons move on to the
    // new day.
    if (shownDay != Net().GetActivity7DaysPassedDays()) UpdateGroup();
}

void Activity7DaySys::BindFunc() {
    Bind({{CtrlUI->BackBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Activity7Days); }}});
}

void Activity7DaySys::UpdateGroup() {
    if (!CtrlUI) return;
    shownDay = Net().GetActivity7DaysPassedDays();
    const List<Rec<ResRewardData>> rows = GetRewardRange(RewardRows::firstWeek);
    // The rows are captured by value, so the list stays alive for cells that are filled after this
    // function has returned.
    CtrlUI->Days->BindDataSource(rows.Count(), [rows](Node& cell, int index) {
        FillDay(*cell.Get<UI7DayItemView>(), rows[std::size_t(index)]);
    });
}
