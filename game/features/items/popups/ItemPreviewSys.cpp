/*
 * Shows rewards in a popup and grants them in one of three ways: plain, doubled for a video, or as
 * a sweep. OpenItemsPreview packs items, source and callback into a shared Opening, and the
 * buttons lead to Pay with it. A video may end long after its button was pressed, so its callback
 * holds the Opening it was asked for; `opening` may by then be another one.
 */
#include "game/features/items/popups/ItemPreviewSys.h"

#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/items/popups/RewardPopup.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/ads/AdController.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "views/uibag/UIItemsPreview.h"

DESCRIBED(ItemPreviewSys);
DESCRIBED_ENUM(ItemPreviewType, {{"TotalDayReward", 1},
                                 {"IntervalDayReward", 2},
                                 {"EndlessAreaScanReward", 3},
                                 {"SignReward", 4},
                                 {"TurnTable", 5}});

namespace {

void ReportDiamonds(const List<SGReward>& rewards, const std::string& reason) {
    const auto diamonds = std::ranges::find(rewards, AppHelper::gold_stone, &SGReward::id);
    if (diamonds != rewards.end()) AnalyticsMgr::AddDiamond(diamonds->count, reason);
}
}  // namespace

struct ItemPreviewSys::Opening {
    ItemPreviewType currentType;
    List<ItemBase> items;
    std::string path;
    Claim callback;
    bool paid = false;

    bool IsSweep() const { return currentType == ItemPreviewType::EndlessAreaScanReward; }
    // Only the plain take keeps the quality that was shown; the others grant that of the item's row.
    List<SGReward> GetRewards(Way way) const {
        // A stack of 5 gives 5 for Once and Sweep and 10 for Twice; empty items are left out.
        List<SGReward> rewards;
        for (const ItemBase& item : items)
            if (!item.IsNullData())
                rewards.emplace_back(item.ItemID, item.ItemNum() * (way == Way::Twice ? 2 : 1),
                                     way == Way::Once ? item.ItemQuality() : 0);
        return rewards;
    }
};

ItemPreviewSys::ItemPreviewSys() = default;
ItemPreviewSys::~ItemPreviewSys() = default;

void ItemPreviewSys::Describe(Class<ItemPreviewSys>& c) {
    c.base<CGameSystem>().function(
        "OpenItemsPreview",
        +[](ItemPreviewType ptype, List<ItemBase> data, std::string type, std::function<void()> callback) {
            // Scripts hand over a callback without an answer, so theirs does not stop the grant.
            OpenItemsPreview(ptype, data, std::move(type), [callback] {
                if (callback) callback();
                return true;
            });
        });
}

void ItemPreviewSys::OpenItemsPreview(ItemPreviewType ptype, const List<ItemBase>& data, std::string type,
                                      Claim callback) {
    const Ref<ItemPreviewSys> popup = Instance();
    if (!popup) return;
    if (!RewardPopup::HasAny(data)) {
        if (callback) callback();
        return;
    }
    // A new object, rather than the old one overwritten, since a video may still hold that.
    popup->opening = std::make_shared<Opening>(Opening{ptype, data, std::move(type), std::move(callback)});
    if (CGameRoot::SystemIsOn(SystemEnum::ItemPreview))
        popup->Draw();
    else
        CGameRoot::OverlapState(SystemEnum::ItemPreview);
}

void ItemPreviewSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->TakeBtn, ClickSound::Button, [this] { Pay(opening, Way::Once); }},
          {CtrlUI->DoubleTakeBtn, ClickSound::Button, [this] { TakeTwice(); }},
          {CtrlUI->ScanTakeBtn, ClickSound::Button, [this] { Sweep(); }}});
}

void ItemPreviewSys::Draw() {
    if (!CtrlUI) return;
    if (!opening) return Close();
    const bool closes = opening->currentType != ItemPreviewType::TurnTable;
    // The instance serves openings of several types, so the press on the background is bound anew
    // at each draw, to nothing for the turntable.
    Bind({closes ? ButtonRow(CtrlUI->CloseBgImg, ClickSound::Close, Close)
                 : ButtonRow(CtrlUI->CloseBgImg, ClickSound::None, nullptr)});
    CtrlUI->CloseBtn->Show(closes);
    CtrlUI->TakeBtn->Show(!opening->IsSweep());
    CtrlUI->ScanTakeBtn->Show(opening->IsSweep());
    RewardPopup::Fill(*CtrlUI->ScrollLooper, opening->items);
}

// The controller of videos counts the sweep that a video pays for.
void ItemPreviewSys::TakeTwice() {
    if (opening->IsSweep() && !CheckSweepLeft()) return;
    // Remembered so that Sweep can call off the doubling.
    if (opening->IsSweep()) doubledSweep = opening;
    AdController::Instance()->ShowPosAds(opening->IsSweep() ? AdType::EndScan : AdType::DoubleReward,
                                         [this, paying = opening] { Pay(paying, Way::Twice); });
}

void ItemPreviewSys::Sweep() {
    if (!CheckSweepLeft()) return;
    // With one sweep left and a video running, this brings the counter to 0; the video's opening
    // is then marked as paid below, and the video grants nothing.
    Pay(opening, Way::Sweep);
    // A video that is still on its way has no sweep left to double.
    if (doubledSweep && Net().GetAdCounter(AdCounter::EndScanLastAdNum) <= 0) doubledSweep->paid = true;
}

bool ItemPreviewSys::CheckSweepLeft() {
    if (Net().GetAdCounter(AdCounter::EndScanLastAdNum) > 0) return true;
    MessageTipSys::ShowMessage(SharedText::noSweepsLeft);
    Close();
    return false;
}

void ItemPreviewSys::Pay(std::shared_ptr<Opening> paying, Way way) {
    // A late video must not close the popup of another opening.
    if (paying == opening) Close();
    // Marked before the callback runs, so a second press or a late video stops here; an opening
    // whose callback refuses stays marked too.
    if (std::exchange(paying->paid, true)) return;
    if (paying->callback && !paying->callback()) return;
    CNetSys& net = Net();
    const List<SGReward> rewards = paying->GetRewards(way);
    net.AddItems(rewards, true);
    if (way == Way::Sweep) net.ChangeAdCounter(AdCounter::EndScanLastAdNum, -1);
    ReportDiamonds(rewards, paying->path + (way == Way::Once ? "-普通单倍" : way == Way::Twice ? "-广告双倍" : ""));
}
