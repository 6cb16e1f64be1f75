/*
 * Draws a prize by weight, turns the wheel to it and keeps it until it is claimed. Spin chooses
 * the field before the wheel moves, so the turning only shows a settled result. StartTurnTable
 * then waits, takes the ticket and stores the prize, and OfferPrize opens the preview whose claim
 * clears it. While spinning or waitingPrize is set, no new spin can start.
 */
#include "game/features/activities/events/TurnTableSys.h"

#include "engine/base/Random.h"
#include "engine/ui/Tween.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/activities/RewardRange.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/Widgets.h"
#include "game/features/items/popups/ItemPreviewSys.h"
#include "game/player/CNetSys.h"
#include "views/uiactivity/UITurnTablePage.h"
#include "views/uibag/UIBagItem.h"

namespace {
constexpr int totalRate = 225;
constexpr int fullTurns = 3;
constexpr double spinSeconds = 2.5;
constexpr int noTicketText = 100150;
constexpr std::string_view waitingRowKey = "waitingWheelPrize";

int CountTickets() { return Net().GetItemNum(AppHelper::table_item); }
}  // namespace

TurnTableSys::TurnTableSys() = default;
TurnTableSys::~TurnTableSys() = default;

void TurnTableSys::SysInit() {
    InitData();
    // Needs the list from InitData. KeepPrize stores 0 for no prize, so no field may have the row
    // id 0.
    const auto won = std::ranges::find(tablist, SGPrefs::GetInt(waitingRowKey, 0), &TurnTableData::index);
    waitingPrize = won == tablist.end() ? nullptr : Rec<SGReward>::Make(won->prize);
    // Ended first, so that a second SysInit does not listen twice.
    lifeScope.End();
    lifeScope.Listen(Pb::CNetMsgID::E_UpdateBagItem, [this] { hasTicket = CountTickets() > 0; });
}

void TurnTableSys::InitData() {
    tablist.clear();
    int nextNumber = 0;
    for (const Rec<ResRewardData>& row : GetRewardRange(RewardRows::wheel)) {
        // Each row gives its last number: levels 50 and 120 make the ranges 0 to 50 and 51 to 120.
        // A row without rewards still uses up its range, and a draw that falls there ends in the
        // warning in Spin.
        const int last = int(row->data.level), first = std::exchange(nextNumber, last + 1);
        if (!row->rewards.empty())
            tablist.Add({int(row->data.id), first, last, int(row->data.level_min), int(row->data.level_max),
                         GetPaidRewards(*row)[0]});
    }
}

void TurnTableSys::BindFunc() {
    const auto close = [] { CGameRoot::CloseOverlapState(SystemEnum::ActivityTurnTable); };
    Bind({{CtrlUI->BlackImage, ClickSound::Close, close},
          {CtrlUI->CloseBtn, ClickSound::Close, close},
          {CtrlUI->GoBtn, ClickSound::Button, [this] { Spin(); }}});
}

void TurnTableSys::RefreshPanel() {
    if (!CtrlUI) return;
    const bool busy = spinning || waitingPrize;
    CtrlUI->MaskImage->Show(busy);
    CtrlUI->GoBtn->Show(!busy);
    if (!busy) {
        // A tween still running would turn the wheel away from 0 again.
        Tween::StopAll(*CtrlUI->TurnTabelImg);
        CtrlUI->TurnTabelImg->SetLocalEuler(Vec3(0));
    }
    for (std::size_t i = 0; i < std::min(tablist.size(), CtrlUI->Prizes.size()); ++i)
        RewardRow::Fill(*CtrlUI->Prizes[i], ItemBase(tablist[i].prize.id, tablist[i].prize.count));
    CtrlUI->CoinNum->SetText(ToText(CountTickets()));
}

void TurnTableSys::Spin() {
    if (spinning || waitingPrize) return;
    if (CountTickets() < 1) return MessageTipSys::ShowMessage(noTicketText);
    // The second bound is excluded, so this draws 1 to 225.
    const int number = Random::Range(1, totalRate + 1);
    const auto field = std::ranges::find_if(
        tablist, [number](const TurnTableData& row) { return row.minRate <= number && number <= row.maxRate; });
    if (field == tablist.end()) return Log::Warning("no field of the lucky wheel has the number {0}", number);
    // Whole turns do not change where the wheel stops: 60 becomes -1020, three turns back from 60.
    const int angle = Random::Range(field->minAngel, field->maxAngel) - 360 * fullTurns;
    Tween::Rotate(*CtrlUI->TurnTabelImg, {0, 0, float(angle)}, spinSeconds).Ease(EaseKind::OutCubic);
    StartTurnTable(*field);
}

// The field is passed by value because the routine outlives the call in Spin, and InitData may
// rebuild the list meanwhile.
Routine TurnTableSys::StartTurnTable(TurnTableData field) {
    spinning = true;
    RefreshPanel();
    co_await RealSeconds(spinSeconds);
    spinning = false;
    // The ticket goes only now, so a spin that is cut short costs nothing; without payment there
    // is no prize.
    if (Net().Pay({{AppHelper::table_item, 1}})) KeepPrize(&field);
    RefreshPanel();
    OfferPrize();
}

void TurnTableSys::KeepPrize(const TurnTableData* field) {
    waitingPrize = field ? Rec<SGReward>::Make(field->prize) : nullptr;
    Preferences::Hold();  // for the set in which the ticket goes or the prize comes
    SGPrefs::SetInt(waitingRowKey, field ? field->index : 0);
}

// Whatever has closed the preview, the open wheel offers its prize again.
void TurnTableSys::SysUpdate() {
    if (!CGameRoot::SystemIsOn(SystemEnum::ItemPreview)) OfferPrize();
}

void TurnTableSys::OfferPrize() {
    if (!waitingPrize) return;
    const auto claim = [this, prize = waitingPrize] {
        // Only the prize this preview was opened for can be claimed, and only once: after the
        // first claim waitingPrize is empty and a second call returns false.
        if (prize != waitingPrize) return false;
        KeepPrize(nullptr);
        RefreshPanel();
        return true;
    };
    ItemPreviewSys::OpenItemsPreview(ItemPreviewType::TurnTable, {ItemBase(waitingPrize->id, waitingPrize->count)},
                                     "幸运转盘", claim);
}
