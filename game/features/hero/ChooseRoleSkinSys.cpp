/*
 * Lets the player look through heroes and their skins, then wear or buy one. Draw begins with the
 * pair in use, and each press on a card goes through Choose, which stores the pair, shows the
 * model and redraws the panel. Ownership, price and buttons all follow from that stored pair.
 * Wearing and buying go through Net, and the page redraws when the messages about suits and coins
 * arrive.
 */
#include "game/features/hero/ChooseRoleSkinSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/types/Lists.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hero/SuitCells.h"
#include "game/player/CNetSys.h"
#include "views/uirole/UIChooseSkinPage.h"

DESCRIBED(ChooseRoleSkinSys);

namespace {
// Shown when the hero of a skin has to be bought first, when the diamonds do not suffice, and when
// a skin is put on.
constexpr int heroFirstText = 100184, tooDearText = 100186, wornText = 100187;

bool IsMain(const ResHeroSkinData& skin) { return skin.data.main_skin == 1; }
}  // namespace

ChooseRoleSkinSys::ChooseRoleSkinSys() = default;
ChooseRoleSkinSys::~ChooseRoleSkinSys() = default;

void ChooseRoleSkinSys::Describe(Class<ChooseRoleSkinSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &ChooseRoleSkinSys::OpenSys);
}

void ChooseRoleSkinSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_UpdateEquipSuit, [this] { UpdatePanel(); });
    // Coins change neither the cards nor the names, so the price and the buttons are enough.
    scope.Listen(Pb::CNetMsgID::E_UpdateCoin, [this] { UpdateHeroPrice(); });
}

void ChooseRoleSkinSys::BindFunc() {
    Bind({{CtrlUI->PageBackBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::ChooseSkin); }},
          {CtrlUI->UseBtn, ClickSound::Button, [this] { Use(); }},
          {CtrlUI->BuyBtn, ClickSound::Button, [this] { Buy(); }}});
}

// Needs at least one hero: if the one in use is not in the list, the first stands in.
void ChooseRoleSkinSys::Draw() {
    const List<CreateHeroData> heroes = CreateHeroData::ListAll();
    const auto inUse = std::ranges::find(heroes, Net().GetCurrentRoleHeroID(),
                                         [](const CreateHeroData& hero) { return hero.heroData->id; });
    const CreateHeroData& hero = inUse != heroes.end() ? *inUse : heroes[0];
    // A skin that does not belong to this hero is not found in his list, and Choose then takes his
    // first.
    Choose(hero, RecordWith(hero.heroSkinLst, &ResHeroSkinData::id, Net().GetCurrentRoleSkinID()));
}

// Both values are stored before anything is drawn, because UpdatePanel and what it calls read them
// from the members.
void ChooseRoleSkinSys::Choose(const CreateHeroData& hero, Rec<ResHeroSkinData> skin) {
    currentSelectHero = hero;
    currentSelectSkin = skin ? skin : RecordAt(hero.heroSkinLst, 0);
    // A hero without skins is shown with his own model.
    const std::uint32_t model = currentSelectSkin ? currentSelectSkin->data.model_id : hero.heroData->data.model_id;
    SuitCells::ShowHero(*CtrlUI->model, model, *Net().GetRolePlayer());
    UpdatePanel();
}

void ChooseRoleSkinSys::UpdatePanel() {
    const List<CreateHeroData> heroes = CreateHeroData::ListAll();
    // The list goes into the function by value, so filling a card does not depend on this local.
    // The press keeps its own copy of the hero for the same reason.
    CtrlUI->HeroContent->BindDataSource(heroes.Count(), [this, heroes](Node& card, int index) {
        const CreateHeroData& hero = heroes[std::size_t(index)];
        // A price of 0 marks a hero as a skin is marked that he owns.
        HeroCard{hero.heroData->name(), hero.heroData->data.head_icon, hero.Price() == 0,
                 hero.heroData == currentSelectHero.heroData, [this, hero] { Choose(hero, nullptr); }}
            .Fill(card);
    });
    CtrlUI->SkinContent->BindDataSource(currentSelectHero.heroSkinLst.Count(), [this](Node& card, int index) {
        const Rec<ResHeroSkinData> skin = currentSelectHero.heroSkinLst[std::size_t(index)];
        HeroCard{skin->name(), skin->data.icon, Owns(*skin), skin == currentSelectSkin,
                 [this, skin] { Choose(currentSelectHero, skin); }}
            .Fill(card);
    });
    // Trimmed first, so a description of nothing but blanks also reads as nothing.
    const std::string gives(currentSelectSkin ? Trim(currentSelectSkin->attrdesc()) : "");
    CtrlUI->SkinName->SetText(currentSelectSkin ? currentSelectSkin->name() : currentSelectHero.heroData->name());
    CtrlUI->RoleAttr->SetText(gives.empty() ? PageText(TextId::nothing) : gives);
    UpdateHeroPrice();
}

// A main skin comes with its hero and need not be recorded itself. The hero asked about is the
// chosen one, so the skin has to be one of his.
bool ChooseRoleSkinSys::Owns(const ResHeroSkinData& skin) const {
    return Net().GetIfOwnSkin(skin.id) || (IsMain(skin) && Net().GetIfOwnHero(currentSelectHero.heroData->id));
}

// The main skin stands for its hero.
std::uint32_t ChooseRoleSkinSys::Price() const {
    // Needs a chosen skin; callers see to that first.
    return IsMain(*currentSelectSkin) ? currentSelectHero.heroData->data.price : currentSelectSkin->data.price;
}

// An owned skin that is not worn can be put on, the worn one shows neither button, and one not
// owned can be bought. Without a skin both buttons and the flag are hidden, and the cost keeps its
// last text.
void ChooseRoleSkinSys::UpdateHeroPrice() {
    const bool owned = currentSelectSkin && Owns(*currentSelectSkin);
    CtrlUI->OwnFlag->Show(owned);
    CtrlUI->UseBtn->Show(owned && currentSelectSkin->id != Net().GetCurrentRoleSkinID());
    CtrlUI->BuyBtn->Show(currentSelectSkin && !owned);
    if (currentSelectSkin) CtrlUI->UnlockDiamondCost->ShowPrice(AppHelper::gold_stone, Price());
}

// Relies on UpdateHeroPrice, which shows this button only for a chosen skin that is owned and not
// worn.
void ChooseRoleSkinSys::Use() {
    MessageTipSys::ShowMessage(wornText, {currentSelectSkin->name()});
    Net().UseSkin(currentSelectHero.heroData->id, currentSelectSkin->id);
}

void ChooseRoleSkinSys::Buy() {
    // Copied, so the purchase applies to the pair that was offered even if another card is chosen
    // meanwhile.
    const Rec<ResHeroData> hero = currentSelectHero.heroData;
    const Rec<ResHeroSkinData> skin = currentSelectSkin;
    if (Owns(*skin)) return;
    // A main skin passes, since buying it is how its hero is bought.
    if (!IsMain(*skin) && !Net().GetIfOwnHero(hero->id)) return MessageTipSys::ShowMessage(heroFirstText);
    // Price and `apply` make the same choice by IsMain, so what is charged belongs to what is
    // unlocked.
    Purchase{.cost = {{AppHelper::gold_stone, Price()}},
             .shortText = tooDearText,
             .apply = [hero, skin] { IsMain(*skin) ? Net().UnLockHero(hero) : Net().UnLockSkin(skin->id); }}
        .Offer();
}
