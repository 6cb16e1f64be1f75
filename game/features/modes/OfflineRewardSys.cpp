/*
 * Shows what the time away has earned and pays it out once in an opening. UpdatePanel draws the
 * map, the time and the cells and stores the package behind them; events and the clock check lead
 * back to it. Both ways of taking end in Take, which pays the stored package or, for the bonus, a
 * newly calculated one. The takeReward flag, cleared on entering, stops a second payment and any
 * redraw after the first.
 */
#include "game/features/modes/OfflineRewardSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Maps.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/RedDots.h"
#include "game/features/common/hud/MonthCardFrame.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hosting/OfflineMapSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "game/player/maps/MapEccectItem.h"
#include "views/uiachieve/UIOfflineReward.h"

namespace {
constexpr std::uint32_t mapListStep = 8005;
constexpr int leastCells = 25;
constexpr int expText = 10394, coinText = 10395, recordText = 10396, awayText = 10397, noCardText = 10425;
constexpr int nothingYetText = 803354;
constexpr std::pair<MonthCardType, int> cardTexts[] = {{MonthCardType::CardOne, 10421},
                                                       {MonthCardType::CardTwo, 10422},
                                                       {MonthCardType::CardThree, 10423},
                                                       {MonthCardType::CardForever, 10424}};

void Close() { CGameRoot::CloseOverlapState(SystemEnum::OfflineReward); }
void OpenMapList() { OfflineMapSys::OpenOfflineMap(OfflineRewards::CreateMapsList()); }

// The division is done on whole numbers before the cast, so 135 minutes give 2 and 15. Hours are
// not folded into days: 1500 minutes give 25 and 0.
std::string TimeText(int minutes) {
    return PageText(TextId::hoursAndMinutes, CUility::FormatTime(float(minutes / 60)),
                    CUility::FormatTime(float(minutes % 60)));
}

int GetCardText() {
    for (const auto& [card, text] : cardTexts)
        if (card == GetShownMonthCard()) return text;
    // Reached when the shown card is none of those in the table.
    return noCardText;
}

List<SGReward> DrawPackage(bool withBonus) {
    return Net().offlineRewards.CalculateRewardsPackage(OfflineRewards::GetCurMapData(), withBonus);
}
}  // namespace

DESCRIBED(OfflineRewardSys);

OfflineRewardSys::OfflineRewardSys() = default;
OfflineRewardSys::~OfflineRewardSys() = default;

void OfflineRewardSys::Describe(Class<OfflineRewardSys>& c) {
    c.base<CGameSystem>()
        .function("OpenOfflineSys", &OpenOfflineSys)
        .function(
            "IsInOffMap", +[] { return MapSceneSys::Instance()->MapType() == MapTypeEnum::E_OffMap; })
        .method("TakeRewards", &OfflineRewardSys::TakeRewards)
        .method("UpdatePanel", &OfflineRewardSys::UpdatePanel);
}

void OfflineRewardSys::OpenOfflineSys(bool withMapList) {
    CGameRoot::OverlapState(SystemEnum::OfflineReward);
    if (withMapList) Instance()->OpenMapListSoon();
}

// Waits a frame after the overlay was asked for, then opens the list only if the page has its
// view. A page without one by then gets no list.
Routine OfflineRewardSys::OpenMapListSoon() {
    co_await NextFrame();
    if (CtrlUI) OpenMapList();
}

void OfflineRewardSys::SysEnter() {
    Net().offlineRewards.RecordOffMap(false);
    // Must come before the base enters: UpdatePanel returns at once while the flag is set, so a
    // drawing started from there would show the state of the last opening.
    takeReward = false;
    Page::SysEnter();
}

void OfflineRewardSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_UpdateOfflineTime, [this] { UpdatePanel(); });
    // The texts are put together when drawn, so a change of language needs a full redraw.
    scope.Listen(GameMsgID::E_Language_Set, [this] { UpdatePanel(); });
}

void OfflineRewardSys::BindFunc() {
    Bind({{CtrlUI->CloseBgImg, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->RefreshBtn, ClickSound::Button, OpenMapList},
          {CtrlUI->AddTimeBtn, ClickSound::Button, [this] { RaiseLimit(); }},
          {CtrlUI->WatchAdBtn, ClickSound::Button, [this] { TakeWithBonus(); }},
          {CtrlUI->TakeBtn, ClickSound::Close, [this] { TakeRewards(); }}});
    RedDots::Show(scope, {{CtrlUI->NewChapterRed, {OfflineMapSys::HasNewChapter}}});
    GuideSteps::Offer(scope, {{mapListStep, CtrlUI->RefreshBtn}});
}

void OfflineRewardSys::Draw() { UpdatePanel(); }

void OfflineRewardSys::SysUpdateOne() { FollowClock(); }

// Taking ends the time away, so the package must hold all of it, also when the device slept with the page open.
void OfflineRewardSys::FollowClock() {
    // Time is compared in whole minutes, so the package is calculated again only when the minute
    // count has moved, not at each call.
    if (Net().offlineRewards.GetOfflineTime() != shownMinutes) UpdatePanel();
}

void OfflineRewardSys::UpdatePanel() {
    // Once the reward is taken, a late event or clock check must not fill the package again or
    // change what the page shows.
    if (!CtrlUI || takeReward) return;
    // Without a map, or with one that has no table row, the map's picture and texts stay as they
    // were, while the time and the package are still brought up to date.
    if (const Rec<MapEccectItem> map = OfflineRewards::GetCurMapData(); map && map->mapData) DrawMap(*map);
    DrawTime();
    // The minutes and the package have to be renewed together, since FollowClock takes equal
    // minutes to mean that the package is current.
    shownMinutes = Net().offlineRewards.GetOfflineTime();
    package = DrawPackage(false);
    List<ItemBase> items;
    for (const SGReward& line : package)
        if (line.count > 0) items.Add(ItemBase(line));
    CtrlUI->ScrollLooper->Show(std::move(items), {.padTo = leastCells});
}

void OfflineRewardSys::DrawMap(const MapEccectItem& map) {
    const UIOfflineRewardView& v = *CtrlUI;
    SetPicture(v.MapImg, map.GetImagePath());
    v.MapTitle->SetText(ChapterTitle(*map.mapData));
    v.MapDesc->SetText(map.mapData->map_desc());
    v.RecordText->SetText(PageText(recordText, map.monsterNum));
    v.ExpRewardText->SetText(PageText(expText, ShortNumber(map.exp), ShortNumber(map.ExpEfficiency())));
    v.CoinRewardText->SetText(PageText(coinText, ShortNumber(map.coin), ShortNumber(map.CoinEfficiency())));
}

void OfflineRewardSys::DrawTime() {
    const int away = Net().offlineRewards.GetOfflineTime(), limit = Net().GetMaxOfflineTime();
    CtrlUI->OfflineExpText->SetText(PageText(awayText, TimeText(away), TimeText(limit)));
    // The bar is capped at full, so 600 minutes against a limit of 480 fill it to 1 rather than
    // 1.25. A limit of zero gives an empty bar and avoids the division.
    CtrlUI->TimeFill->SetFill(limit > 0 ? std::min(float(away) / float(limit), 1.0f) : 0);
    CtrlUI->AdRewardText->SetText(PageText(GetCardText()));
    CtrlUI->AddTimeBtn->Show(!Net().CheckOverMaxTime());
}

void OfflineRewardSys::RaiseLimit() {
    // The limit is raised whether or not the page is still there; only the redraw depends on it.
    AdController::Instance()->ShowPosAds(AdType::MaxOffTime, [self = Ref<OfflineRewardSys>(this)] {
        Net().AddOfflineMaxTime();
        if (self) self->UpdatePanel();
    });
}

// The video pays also when the page was closed meanwhile.
void OfflineRewardSys::TakeWithBonus() {
    // Asked before the video starts, so that nobody watches one for an empty package.
    if (Net().offlineRewards.GetOfflineTime() <= 0) return MessageTipSys::ShowMessage(nothingYetText);
    AdController::Instance()->ShowPosAds(AdType::OffTimeEx, [self = Ref<OfflineRewardSys>(this)] {
        if (self) self->Take(true);
    });
}

void OfflineRewardSys::TakeRewards() { Take(false); }

// FollowClock first brings the shown package up to the current minute. Without a view UpdatePanel
// draws nothing, so the package is calculated here instead; a bonus is always calculated here,
// because the page shows the amounts without it.
void OfflineRewardSys::Take(bool withBonus) {
    FollowClock();
    if (withBonus || !CtrlUI) package = DrawPackage(withBonus);
    // Tests and sets the flag in one step, before anything is paid. A second tap, or a video that
    // ends after a plain take, gets only the message.
    if (std::exchange(takeReward, true)) return MessageTipSys::ShowMessage(TextId::takenAlready);
    // The package is moved out of the field, so nothing of it is left behind for a later call.
    Net().offlineRewards.TakeRewards(std::exchange(package, {}));
    Close();
}
