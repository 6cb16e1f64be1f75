/*
 * Sells diamonds, packs and cards on four tabs that work alike. BindFunc gives each tab a draw
 * function, which fetches the goods and hands them to ShowList with the function that fills one
 * cell. A press on a cell calls the matching purchase on Net(), with the price or the card's type
 * as the key. The E_Recharge notice redraws the open tab.
 */
#include "game/features/shop/RechargeSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/shop/CardLooks.h"
#include "game/player/CNetSys.h"
#include "twins/settings.h"
#include "views/uirecharge/DateGiftCell.h"
#include "views/uirecharge/DiamondCell.h"
#include "views/uirecharge/PrivilegeCell.h"

DESCRIBED(RechargeSys);

namespace {
constexpr int cardWithDaysText = 805728, cardIsLitText = 805729;
constexpr int diamondPictures = 6;

// A row missing from the table gives an empty list, so the tab shows no goods instead of failing.
List<ConditionRewards> StepsOf(std::uint32_t rowId) {
    const auto row = FindRow<ResRechargeData>("recharge", rowId);
    return row ? row->condition_rewards : List<ConditionRewards>();
}

// Shows the items in the list, each by fill(cell's view, item, index).
template <class View, class Item, class Fill>
void ShowList(ScrollViewLooper& list, const List<Item>& items, Fill fill) {
    if (!GameItemHelper::CheckFuncUnlock(FunctionId::events)) return;
    // The fill function is copied into the handler, because cells can still be filled after
    // ShowList has returned. It must therefore not refer to locals of its caller.
    list.onCellInit = [fill](Ref<ScrollViewCell> cell, int index) {
        fill(*cell->GetNode().Get<View>(), cell->GetData<Item>(), index);
    };
    list.BindDataSource(items, true);
}

void FillDiamonds(DiamondCellView& cell, const ConditionRewards& tier, int index) {
    // Index 0 takes picture 1 and index 5 picture 6; later tiers repeat picture 6.
    UIManager::Instance()->LoadUITextrue(*cell.Icon,
                                         Format("uis/market/diamonds{0}", std::min(index + 1, diamondPictures)));
    cell.NameText->SetText(tier.desc());
    cell.PriceTxt->SetText(GameItemHelper::PlatMoneyStr(tier.condition));
    // The price is copied, since the tier is only lent for the filling of the cell. It also tells
    // the purchase which tier is meant.
    OnPress(cell.Btn, ClickSound::Close, [price = tier.condition] { Net().BuyDiamondCallBack(price); });
}

void ShowPacks(ScrollViewLooper& list, const DatePacks& set) {
    using Pack = MarketEntry<SGDateGiftOneCS>;
    // The set is captured by reference and must outlive the cells; the callers pass the static
    // weekly and daily ones.
    ShowList<DateGiftCellView>(list, set.GetPacks(), [&set](DateGiftCellView& cell, const Pack& pack, int) {
        const bool taken = pack.stored->taked;
        cell.TitleTxt->SetText(pack.terms->desc());
        cell.ConditionTxt->SetText(GameItemHelper::PlatMoneyStr(pack.terms->condition));
        cell.Rewards->Show(pack.terms->rewards);
        cell.TakeFlag->Show(taken);
        cell.Btn->Show(!taken);
        OnPress(cell.Btn, [&set, price = pack.terms->condition] { (Net().*set.buy)(price); });
    });
}

// The marks wait for the next redraw, so a tip tells that the card was granted.
void BuyCard(MonthCardType type, const std::string& name) {
    CNetSys& net = Net();
    // Both values have to be read before the purchase, which changes them.
    const DateTime before = net.GetNoAdEndTime();
    const bool ran = net.CheckIsNoAd();
    net.BuyPrivilege(type);
    // The purchase reports nothing back here, so its effect is read from the end time. If no card
    // ran before, the tip is shown in any case; if one did, only when its end has moved later.
    if (!ran || net.GetNoAdEndTime() > before) MessageTipSys::ShowMessage(PageText(cardIsLitText, name));
}

void FillCard(PrivilegeCellView& cell, const ConditionRewards& step, int index) {
    // The card is found by its price step, not by its place in monthCards. The result is used
    // without a check, so every index that ShowCards lets through needs a card with that step.
    const MonthCardTerms& card = *std::ranges::find(monthCards, index, &MonthCardTerms::priceStep);
    const std::string name = step.desc();
    UIManager::Instance()->LoadUITextrue(*cell.Icon, GetCardPicture(card.type));
    cell.NameText->SetText(card.type == MonthCardType::CardForever ? name
                                                                   : PageText(cardWithDaysText, name, card.days));
    cell.Terms->SetText(DescribeCard(card));
    cell.PriceTxt->SetText(GameItemHelper::PlatMoneyStr(step.condition));
    // The order of the card types counts as rank: the card that is held marks itself and every
    // lower type as taken.
    cell.TakeFlag->Show(Net().GetAdMonthCardType() >= card.type);
    OnPress(cell.Btn, ClickSound::Close, [type = card.type, name] { BuyCard(type, name); });
}

void ShowCards(ScrollViewLooper& list) {
    List<ConditionRewards> prices = StepsOf(AppHelper::PRIVILEGECARD);
    // With five prices and four cards, the last price is dropped, as FillCard would find no card
    // for it. A shorter list keeps its length.
    prices.resize(std::min(prices.size(), std::size(monthCards)));
    ShowList<PrivilegeCellView>(list, prices, FillCard);
}
}  // namespace

void RechargeSys::Describe(Class<RechargeSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("RedPoint", &RedPoint);
}

void RechargeSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Recharge, [this] { tabs.Refresh(); });
}

void RechargeSys::BindFunc() {
    const UIRechargeView& v = *CtrlUI;
    Bind({{v.CloseBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Recharge); }}});
    // Weekly and daily packs share the list v.Gifts, so each draw sets its handler and data anew.
    // The goods are fetched inside the draw functions and so are current at each opening.
    tabs.Bind(scope, {{TabType::BuyDiamond, v.DiamondTab, v.Diamonds,
                       [&v] { ShowList<DiamondCellView>(*v.Diamonds, StepsOf(AppHelper::BUYDIAMOND), FillDiamonds); }},
                      {TabType::WeeklyGift, v.WeeklyTab, v.Gifts, [&v] { ShowPacks(*v.Gifts, DatePacks::weekly); }},
                      {TabType::DayGift, v.DayTab, v.Gifts, [&v] { ShowPacks(*v.Gifts, DatePacks::daily); }},
                      {TabType::Privilege, v.PrivilegeTab, v.Cards, [&v] { ShowCards(*v.Cards); }}});
}
