/*
 * Shows the running gift and exchange activities on one page, with a menu to switch between them.
 * InitCachedData copies the running ones out of Net(), UpdatePanel looks up the chosen one by type
 * and version, and CreateMenu builds the tabs; they must run in this order, since each uses the
 * result of the one before. Notices of changed gifts, exchanges, map or day repeat all three. The
 * cache is kept up even while the page is closed, because red dots and questions about open
 * activities are answered from it.
 */
#include "game/features/activities/ActivitySys.h"

#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/tables/Activities.h"
#include "game/features/activities/Goals.h"
#include "game/features/activities/events/ActivityRedRainSys.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/RemoteSetControl.h"
#include "views/uibag/UIBagItem.h"
#include "views/uishop/UIActivityItem.h"
#include "views/uishop/UIActivityMaterial.h"
#include "views/uishop/UIActivityMenu.h"
#include "views/uishop/UIActivityPage.h"

namespace {
constexpr int exchangedText = 10318, ownedText = 10391;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::Activity); }

// A gift is taken in up to two steps, first the normal award and then the one for a video. Below
// the goal only the lock shows; after that come TakeButton, AdTakeButton and at last HasGet. The
// reward row changes to the video's awards once the normal one is taken, provided there are any.
void FillGift(UIActivityItemView& view, const Rec<ActivityOneData>& gift) {
    const bool reached = gift->reach_condition(), videoIsNext = gift->took_normal && !gift->awards_ad.empty();
    view.LockFlag->Show(!reached);
    view.TakeButton->Show(reached && !gift->took_normal);
    view.AdTakeButton->Show(reached && gift->took_normal && !gift->take_flag());
    view.HasGet->Show(reached && gift->take_flag());
    view.Title->SetText(gift->title);
    view.Desc->SetText(GameItemHelper::GetStrWithColor(gift->current_condition(),
                                                       reached ? TextColor::Normal_Green : TextColor::Normal_Gray));
    view.Rewards->Show(videoIsNext ? gift->awards_ad : gift->awards, {.taken = gift->take_flag()});
    // The flag tells the steps apart: true takes the normal award, false the one for the video.
    // Each handler holds the gift's Rec, so the entry outlives a rebuilt cache.
    OnPress(view.TakeButton, [gift] { Net().TakeActivityGift(*gift, true); });
    OnPress(view.AdTakeButton, [gift] { Net().TakeActivityGift(*gift, false); });
}

void FillMaterial(UIActivityMaterialView& view, const ItemBase& material) {
    const std::int64_t held = Net().GetNum(material.ItemID), needed = material.ItemNum();
    RewardRow::Fill(*view.UIBagItem, material);
    // The icon's own number is hidden because NumText below shows held and needed together: 3 of 5
    // falls short, 5 of 5 is enough.
    Show(view.UIBagItem->Num_Text, false);
    view.NumText->SetText(GreenOrRed(Format("{0}/{1}", ShortNumber(held), ShortNumber(needed)), held >= needed));
}

void FillExchange(UIActivityItemView& view, const Rec<ActivitySwapOneData>& exchange) {
    const bool owned = exchange->desc() == ActivitySwapDescType::HasOwn, open = exchange->IsOffered();
    view.Title->SetText(exchange->m_data ? exchange->m_data->title() : "");
    view.Desc->SetText(GreenOrRed(
        owned ? PageText(ownedText) : PageText(exchangedText, exchange->day_count, exchange->day_max), open));
    view.ExchangeButton->Show(open);
    for (std::size_t i = 0; i < view.Materials.size(); ++i) {
        // The view has a fixed row of slots. The index is tested before the material is read, so
        // with three slots and two materials the third is just hidden.
        const bool isUsed = i < exchange->materials.size() && !exchange->materials[i].IsNullData();
        Show(view.Materials[i], isUsed);
        if (isUsed) FillMaterial(*view.Materials[i], exchange->materials[i]);
    }
    RewardRow::Fill(*view.ResultCell, exchange->award);
    OnPress(view.ExchangeButton, [exchange] { Net().TakeActivitySwap(exchange->swap_version, *exchange); });
}
}  // namespace

ActivitySys::ActivitySys() = default;
ActivitySys::~ActivitySys() = default;

// The choice is stored before the page opens, because Draw looks it up through UpdatePanel.
void ActivitySys::OpenSys(ActivityType type, std::uint32_t version) {
    if (type == ActivityType::None) return;
    Instance()->currentActivityType = type;
    Instance()->currentActivityVersion = version;
    CGameRoot::OverlapState(SystemEnum::Activity);
}

// Compares the version alone. Gifts stand before exchanges in the cache, so a gift is found first.
Rec<ActivityData> ActivitySys::GetActivityData(std::uint32_t version) {
    if (!Instance()) return {};
    for (const Rec<ActivityData>& activity : Instance()->m_cacheActivitys)
        if (activity->version() == version) return activity;
    return {};
}

bool ActivitySys::GetActivityIsOpen(std::uint32_t version) {
    const Rec<ActivityData> activity = GetActivityData(version);
    return activity && activity->InActivity();
}

// Stays off until the goals are unlocked, whatever the activities themselves report.
bool ActivitySys::ActivityRed() {
    return Instance() && AreGoalsUnlocked() &&
           std::ranges::any_of(Instance()->m_cacheActivitys, [](auto& one) { return one->redNode(); });
}

// The daily counters are reset even when this system does not exist; only the refresh and the
// schedule need an instance.
void ActivitySys::NewDayCome() {
    Net().ResetTotalDiamondCost();
    Net().ResetDayItemGetNum();
    // Its own listener may have heard of the day before the gifts were renewed.
    if (!Instance()) return;
    Instance()->HandleRefreshPanel();
    Instance()->FollowSchedule();
}

// The game may run for weeks without a start.
Routine ActivitySys::FollowSchedule() {
    constexpr double waitSeconds = 65;  // for the answer, and because activities begin a minute after midnight
    if (RemoteCfg::Instance()) RemoteCfg::Instance()->GetRemote();
    // The page may be closed or opened anew during this wait. That does no harm, as the refresh
    // afterwards checks for the view itself.
    co_await RealSeconds(waitSeconds);
    Net().RefreshGiftActivitys();
    Net().RefreshSwapActivitys();
    // Renewed records are saved first and then copied into the cache, which does not follow them
    // by itself.
    Net().LocalSaveShopData();
    HandleRefreshPanel();
    WelfareSys::AddWheelTickets();
}

void ActivitySys::SysInit() {
    using enum Pb::CNetMsgID;
    // Ends the listeners of an earlier call, so a repeated start does not handle each notice
    // twice.
    lifeScope.End();
    for (const Pb::CNetMsgID notice : {E_ChangeMap, E_Activity_GiftUpdate, E_Activity_SwapUpdate, E_Time_NewDay})
        lifeScope.Listen(notice, [this] { HandleRefreshPanel(); });
    lifeScope.Listen(GameMsgID::E_Newyear_Redrain, [] {
        Log::Info("红包雨来临");
        ActivityRedRainSys::OpenSys();
    });
    InitCachedData();
}

// Builds the list from nothing, so activities that have ended drop out and later changes in the
// records get in. Version 0 marks an empty record.
void ActivitySys::InitCachedData() {
    m_cacheActivitys.clear();
    for (const Rec<SGActivityGiftOneCS>& gifts : Net().GetActivityGiftDatas())
        if (gifts->version != 0 && Net().CheckIsInActivity(gifts->start_time, gifts->end_time))
            m_cacheActivitys.Add(Rec<ActivityData>::Make(gifts));
    for (const Rec<SGActivitySwapOneCS>& swaps : Net().GetActivitySwapDatas())
        if (swaps->swap_version != 0 && Net().CheckIsInActivity(swaps->swap_start_time, swaps->swap_end_time))
            m_cacheActivitys.Add(Rec<ActivityData>::Make(swaps));
}

// The list keeps its scroll position here, unlike in Draw and Choose, because a notice may arrive
// while the player is reading.
void ActivitySys::HandleRefreshPanel() {
    InitCachedData();
    UpdatePanel(false);
    CreateMenu();
}

void ActivitySys::BindFunc() {
    Bind({{CtrlUI->BackBtn, ClickSound::Close, Close}});
    CtrlUI->ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int) {
        UIActivityItemView& view = *cell->GetNode().Get<UIActivityItemView>();
        // The kind is asked for each cell, and both panels are set either way, so a cell that
        // showed the other kind comes out right. It also decides how the cell's data is read, so
        // it must agree with the list that UpdatePanel bound.
        const bool isGift = currentActivityType == ActivityType::GiftActivity;
        view.TakeRewardPanel->Show(isGift);
        view.ExchangeRewardPanel->Show(!isGift);
        if (isGift)
            FillGift(view, cell->GetData<Rec<ActivityOneData>>());
        else
            FillExchange(view, cell->GetData<Rec<ActivitySwapOneData>>());
    };
}

void ActivitySys::Draw() {
    PlayClick(SoundId::tab);
    InitCachedData();
    UpdatePanel(true);
    CreateMenu();
}

// Type and version are compared together, as a gift and an exchange may bear the same number. If
// the chosen activity has ended, nothing is found and the page closes; CreateMenu then returns
// early, because m_cachedDt is empty.
void ActivitySys::UpdatePanel(bool backToStart) {
    if (!CtrlUI) return;
    const auto found = std::ranges::find_if(m_cacheActivitys, [this](const Rec<ActivityData>& activity) {
        return activity->activityType == currentActivityType && activity->version() == currentActivityVersion;
    });
    m_cachedDt = found == m_cacheActivitys.end() ? nullptr : *found;
    if (!m_cachedDt) return Close();
    SetPicture(CtrlUI->Valmire, m_cachedDt->activity_bg());
    CtrlUI->Name->SetText(PageText(int(m_cachedDt->menu_txt())));
    CtrlUI->RefreshTimeText->SetText(m_cachedDt->dateMsg());
    if (m_cachedDt->giftData)
        CtrlUI->ScrollLooper->BindDataSource(m_cachedDt->giftData->awards, backToStart);
    else
        CtrlUI->ScrollLooper->BindDataSource(m_cachedDt->swapData->awards, backToStart);
}

void ActivitySys::CreateMenu() {
    if (!CtrlUI || !m_cachedDt) return;
    CtrlUI->MenuContent->BindDataSource(m_cacheActivitys.Count(), nullptr);
    std::vector<TabSet::Row> tabs;
    for (const Rec<ActivityData>& activity : m_cacheActivitys) {
        // The number of tabs made so far is the index of the next node: 0 for the first activity,
        // 1 for the second. BindDataSource has to come before, so that there is a node for each.
        Node& tab = *CtrlUI->MenuContent->Find(int(tabs.size()));
        UIActivityMenuView& view = *tab.Get<UIActivityMenuView>();
        SetPicture(view.BtnIcon, activity->menu_icon());
        view.NormalText->SetText(PageText(int(activity->menu_txt())));
        tabs.push_back({TabType(activity->msg_id()), tab.Get<TabTypeBtn>(), nullptr,
                        [this, activity] { Choose(*activity); }, [activity] { return activity->redNode(); }});
    }
    // The old tabs' listeners must end before the new ones are bound to the same scope.
    menuScope.End();
    menu.Bind(menuScope, std::move(tabs));
    menu.Open(TabType(m_cachedDt->msg_id()));
}

// A tab for the activity already shown does nothing, so its scroll position is kept. Only type and
// version are taken from the tab's copy; UpdatePanel finds the current entry in the cache.
void ActivitySys::Choose(const ActivityData& activity) {
    if (activity.msg_id() == m_cachedDt->msg_id()) return;
    currentActivityType = activity.activityType;
    currentActivityVersion = activity.version();
    UpdatePanel(true);
}

// Ends only the menu's listeners. Those in lifeScope stay, so the cache goes on following the
// notices.
void ActivitySys::SysLeave() {
    menuScope.End();
    m_cachedDt = nullptr;
    Page::SysLeave();
}
