/*
 * Holds the two actions handed to Ask and runs the one whose button is pressed. Ask stores them in
 * the single instance before the window opens, so a later Ask replaces both. Draw reads the card
 * and its remaining skips from the player's data, not from the caller.
 */
#include "game/features/shop/AdMonthCardSys.h"

#include "game/features/common/Widgets.h"
#include "game/features/shop/CardLooks.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"

DESCRIBED(AdMonthCardSys);

namespace {
constexpr int skipsLeftText = 10429;

struct CardLook {
    MonthCardType card;
    int text;
};
constexpr CardLook cardLooks[] = {
    {MonthCardType::CardOne, 10426},
    {MonthCardType::CardTwo, 10427},
    {MonthCardType::CardThree, 10428},
};
}  // namespace

void AdMonthCardSys::Describe(Class<AdMonthCardSys>& c) {
    // Callers by name go through Choose rather than Ask, so the decision whom to ask is made for
    // them too.
    c.base<CGameSystem>().function("OpenWin", &AdController::Choose);
}

void AdMonthCardSys::Ask(Action watch, Action useCard) {
    Instance()->BtnOneClick = std::move(watch);
    Instance()->BtnTwoClick = std::move(useCard);
    CGameRoot::OverlapState(SystemEnum::AdSelect);
}

void AdMonthCardSys::Close() { CGameRoot::CloseOverlapState(SystemEnum::AdSelect); }

// The action is taken by value, so it stays whole even if it calls Ask and replaces the stored
// ones. Closing comes first, or a window opened by the action would be closed again.
void AdMonthCardSys::Answer(Action chosen) {
    Close();
    if (chosen) chosen();
}

void AdMonthCardSys::BindFunc() {
    Bind({{CtrlUI->MohuBgImg, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->WatchAdBtn, ClickSound::Button, [this] { Answer(BtnOneClick); }},
          {CtrlUI->FreeAdBtn, ClickSound::Button, [this] { Answer(BtnTwoClick); }}});
}

void AdMonthCardSys::Draw() {
    const CNetSys& net = Net();
    // A type that is not in the table, such as CardForever, gives an empty text and leaves the
    // picture as it was.
    const auto look = std::ranges::find(cardLooks, net.GetAdMonthCardType(), &CardLook::card);
    const bool known = look != std::end(cardLooks);
    CtrlUI->Content->SetText(known ? PageText(look->text) : "");
    if (known) UIManager::Instance()->LoadUITextrue(*CtrlUI->CardIcon, GetCardPicture(look->card));
    CtrlUI->AdFreeNumTxt->SetText(PageText(skipsLeftText, net.GetMonthCardFreeNum()));
}
