/*
 * Works out two rewards from the best offline map, one for diamonds and one for a video, and pays
 * them on a press. UpdatePanel fills coins and adcoins together with the texts, and Buy and
 * WatchVideo pay from these lists without reckoning again. Both do nothing while their list is
 * empty.
 */
#include "game/features/activities/events/FastRewardSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/Wordings.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "game/player/items/ItemKinds.h"
#include "game/player/maps/MapEccectItem.h"
#include "views/uiactivity/UIFastRewardPage.h"

namespace {
constexpr std::uint32_t priceValue = 141;
constexpr double videoRate = 1.5;
constexpr int experienceText = 10401, coinsText = 10402, leftText = 10404, noneLeftText = 100154;

// Never below 0, since Buy turns it into an unsigned number and a negative price would become a
// huge one.
int Price() { return std::max(0, GameItemHelper::GetConfigValueInt(priceValue)); }

List<Rec<SGKeyValue>> HourOn(const MapEccectItem& map, double rate) {
    // With 200 coins an hour the plain list holds 200 and the video's list 300.
    return {Rec<SGKeyValue>::Make(AppHelper::exp_stone, float(double(map.ExpEfficiency()) * rate)),
            Rec<SGKeyValue>::Make(AppHelper::coin_stone, float(double(map.CoinEfficiency()) * rate))};
}
}  // namespace

FastRewardSys::FastRewardSys() = default;
FastRewardSys::~FastRewardSys() = default;

void FastRewardSys::BindFunc() {
    const auto close = [] { CGameRoot::CloseOverlapState(SystemEnum::ActivityFastReward); };
    Bind({{CtrlUI->BlackImage, ClickSound::Close, close},
          {CtrlUI->CloseBtn, ClickSound::Close, close},
          {CtrlUI->TakeBtn, ClickSound::Button, [this] { Buy(); }},
          {CtrlUI->WatchAdBtn, ClickSound::Button, [this] { WatchVideo(); }}});
}

void FastRewardSys::UpdatePanel() {
    if (!CtrlUI) return;
    ShowTakesLeft();
    // Emptied before the map is looked up, so that no reward of an earlier map can still be paid
    // when there is none now.
    coins.clear();
    adcoins.clear();
    const Rec<MapEccectItem> map = OfflineRewards::GetMostRewardData();
    if (!map || !map->mapData) return;
    coins = HourOn(*map, 1);
    adcoins = HourOn(*map, videoRate);
    SetPicture(CtrlUI->MapImg, map->GetImagePath());
    CtrlUI->MapTitle->SetText(ChapterTitle(*map->mapData));
    CtrlUI->MapDesc->SetText(map->mapData->map_desc());
    CtrlUI->ExpRewardText->SetText(PageText(experienceText, ShortNumber(map->ExpEfficiency())));
    CtrlUI->CoinRewardText->SetText(PageText(coinsText, ShortNumber(map->CoinEfficiency())));
}

// Also each second: midnight may pass while the window is open.
void FastRewardSys::ShowTakesLeft() {
    if (!CtrlUI) return;
    CtrlUI->DiamondTxt->ShowPrice(AppHelper::gold_stone, Price());
    CtrlUI->FreeDayLast->SetText(PageText(leftText, Net().GetAdCounter(AdCounter::FreeRewardLastAdNum)));
    CtrlUI->AdDayLast->SetText(PageText(leftText, Net().GetAdCounter(AdCounter::FastRewardLastAdNum)));
}

void FastRewardSys::Buy() {
    if (coins.empty()) return;
    // The count is checked before any diamonds go, and it drops only once they are paid, so a
    // failed payment costs no turn.
    if (Net().GetAdCounter(AdCounter::FreeRewardLastAdNum) < 1) return MessageTipSys::ShowMessage(noneLeftText);
    if (!Net().ReduceMoney(CoinType::Diamond, std::uint64_t(Price()))) return;
    Net().ChangeAdCounter(AdCounter::FreeRewardLastAdNum, -1);
    Net().AddItems(coins, true);
    UpdatePanel();
}

void FastRewardSys::WatchVideo() {
    if (adcoins.empty()) return;
    // The list is copied into the callback: UpdatePanel may refill adcoins while the video runs,
    // and the player gets what was offered when he pressed.
    AdController::Instance()->ShowPosAds(AdType::FastReward, [rewards = adcoins] {
        Net().AddItems(rewards, true);
        Instance()->UpdatePanel();
    });
}
