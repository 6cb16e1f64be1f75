/*
 * Shows what the player owns and what things cost, and carries out purchases. StockView redraws
 * itself on messages, whereas PriceView draws only when called and returns whether the stock is
 * enough. Purchase runs from Offer through an optional question to Complete, testing the
 * conditions again at each stage.
 */
#include "game/features/common/Prices.h"

#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"

DESCRIBED(StockView);
DESCRIBED(PriceView);

namespace {
constexpr int enoughText = 10045;
constexpr int tooFewText = 10046;
constexpr int notEnoughText = 10356;
constexpr int freeText = 803996;
constexpr std::string_view shortColor = "ff6a5a";  // as in tooFewText

std::int64_t Owned(std::uint32_t item) { return PlayerState::Current().GetNum(item); }
}  // namespace

void StockView::Describe(Class<StockView>& c) {
    c.base<Component>().field("item", &StockView::item).method("SetItem", &StockView::SetItem);
}

void StockView::SetItem(std::uint32_t id) {
    item = id;
    Draw();
}

void StockView::Enabled() {
    scope.Listen(Pb::CNetMsgID::E_UpdateCoin, [this] { Draw(); });
    scope.Listen(Pb::CNetMsgID::E_UpdateBagItem, [this] { Draw(); });
    // Redrawn for the language too, since the count is written out as text.
    scope.Listen(GameMsgID::E_Language_Set, [this] { Draw(); });
    Draw();
}

void StockView::Draw() {
    if (item == 0 || !UIManager::Instance()) return;  // pictures of pages are taken without a game
    SetItemIcon(PartOf(*this, "Icon").Get<Image>(), item);
    PartOf(*this, "Count").Get<Text>()->SetText(ShortNumber(Owned(item)));
}

void PriceView::Describe(Class<PriceView>& c) {
    c.base<Component>()
        .method("ShowPrice", &PriceView::ShowPrice)
        .method("ShowStock", &PriceView::ShowStock)
        .method("ShowText", &PriceView::ShowText);
}

bool PriceView::ShowPrice(std::uint32_t item, std::int64_t needed) {
    const bool enough = Owned(item) >= needed;
    const std::string number = ShortNumber(needed);
    // With 50 owned and 80 needed, the 80 is coloured and the result is false.
    ShowText(item, enough ? number : GameItemHelper::GetStrWithColor(number, shortColor));
    return enough;
}

bool PriceView::ShowStock(std::uint32_t item, std::int64_t needed) {
    const std::int64_t owned = Owned(item);
    ShowText(item, StockText(needed, owned));
    return owned >= needed;
}

void PriceView::ShowPriceOrFree(std::uint32_t item, std::int64_t needed) {
    // A price of 0 or less hides the icon and puts the free text in place of the number.
    PartOf(*this, "Icon").Show(needed > 0);
    if (needed > 0)
        ShowPrice(item, needed);
    else
        ShowText(item, PageText(freeText));
}

std::string StockText(std::int64_t needed, std::int64_t owned) {
    // The needed amount is the text's first value and the owned amount its second.
    return PageText(owned >= needed ? enoughText : tooFewText, ShortNumber(needed), ShortNumber(owned));
}

void PriceView::ShowText(std::uint32_t item, std::string text) {
    SetItemIcon(PartOf(*this, "Icon").Get<Image>(), item);
    PartOf(*this, "Count").Get<Text>()->SetText(std::move(text));
}

void Purchase::Offer() const {
    // Without a question there is no test here, because Complete tests by itself.
    if (question.empty()) return Complete();
    if (!Test()) return;
    // The window gets a copy, since this purchase may be gone by the time the player answers.
    ConfirmWinSys::OpenSys({.content = question, .second = ConfirmTitleStr::Sure, .onSecond = [purchase = *this] {
                                // The stock can change while the question is open, so the first
                                // test is not enough.
                                if (!purchase.Test()) return;  // the question stays
                                ConfirmWinSys::Close();
                                purchase.Complete();
                            }});
}

bool Purchase::Test() const {
    // A refusal by allowed shows no message here; only a missing item does.
    if (allowed && !allowed()) return false;
    const std::uint32_t missing = Net().GetShortItem(cost);
    if (missing != 0) MessageTipSys::ShowMessage(shortText != 0 ? shortText : notEnoughText, missing, 0);
    return missing == 0;
}

void Purchase::Complete() const {
    // With applyPays set, Pay is skipped and apply has to take the cost. Otherwise apply runs only
    // after Pay has succeeded.
    if (Test() && (applyPays || Net().Pay(cost))) apply();
}
