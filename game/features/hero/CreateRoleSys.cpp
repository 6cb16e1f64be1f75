/*
 * Manages the player's suits on two panels that take turns. One shows the suit in `currentRole`
 * with its name, gear, talents and book page; the other picks a hero for a new suit by
 * `currentIndex` in `createHeroDatas`. PressPosition decides what a tap on a place does: show its
 * suit, offer the next place for sale or open the second panel. Changes go through Net, and the
 * message about suits then draws the first panel again.
 */
#include "game/features/hero/CreateRoleSys.h"

#include "game/core/names/SharedText.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/MonsterBook.h"
#include "game/core/types/Lists.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/features/items/books/UImbAttrSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/CNetSys.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/heroes/SuitPlaces.h"
#include "views/uirole/CreateRoleCell.h"
#include "views/uirole/SkillHoleCell.h"
#include "views/uirole/UICreateRolePage.h"
#include "views/uirole/WearEquipCell.h"

DESCRIBED(CreateRoleSys);

namespace {
// The question before a place is bought, which takes the price, the title of a talent page, which
// takes its number, and the notice that there is no further place.
constexpr int buyPositionText = 10586, talentPageText = 10587, noRoomText = 803993;
constexpr int lettersOnACell = 6;
// The distance from card to card in the row of heroes, and the scale of the chosen one.
constexpr float cardStep = 186, centerScale = 1.2f;
constexpr double moveDuration = 0.3;

// 0 means that the place is open and can take a suit.
std::uint32_t PriceOf(int position) { return Net().GetRolePospRice(position); }

// What is kept of a typed name. Whoever keeps the suggested one goes by his hero's name, also when the wardrobe or the
// language changes it.
std::string NameToKeep(const std::string& typed, const ResHeroData& hero) { return typed == hero.name() ? "" : typed; }

// Tells the player when the place does not exist, so callers need no message of their own.
bool CheckLimit(int position) {
    if (SuitPlaces::Exists(position)) return true;
    MessageTipSys::ShowMessage(noRoomText);
    return false;
}

// Sells the first locked place, whichever was pressed, so places open in order. The number is
// fixed here, and question, check and unlocking all speak of the same place.
void OfferNextPosition() {
    const int position = SuitPlaces::FirstLocked();
    Purchase{.cost = {{AppHelper::gold_stone, PriceOf(position)}},
             .question = PageText(buyPositionText, PriceOf(position)),
             .shortText = SharedText::placeTooDear,
             .allowed = [position] { return CheckLimit(position); },
             .apply = [position] { Net().UnLockRolePos(position); },
             .applyPays = true}
        .Offer();
}
}  // namespace

CreateRoleSys::CreateRoleSys() = default;
CreateRoleSys::~CreateRoleSys() = default;

void CreateRoleSys::Describe(Class<CreateRoleSys>& c) {
    c.base<CGameSystem>().function("OpenCreateRolePanel", &CreateRoleSys::OpenCreateRolePanel);
}

// Both are filled before the base enters the page, since all drawing here relies on them. The page
// opens on the suit that fights.
void CreateRoleSys::SysEnter() {
    currentRole = Net().GetRolePlayer();
    createHeroDatas = CreateHeroData::ListAll();
    Page::SysEnter();
}

void CreateRoleSys::AddListener() {
    // This also leads back from the choice of a hero, because UpdateCreateRolePanel hides that
    // panel. Create therefore does not close it itself.
    scope.Listen(Pb::CNetMsgID::E_UpdateEquipSuit, [this] { UpdateCreateRolePanel(); });
    scope.Listen(CtrlUI->RoleName->onEndEdit, [this](const std::string& name) {
        const auto hero = GetRecordById<ResHeroData>(currentRole->hero_id);
        // An edit that ends with the name already shown sends nothing. If the suit's hero has no
        // row, there is no suggested name to compare with and the typed one is kept.
        if (name != SuitCells::NameOf(*currentRole))
            Net().ChangeRoleName(currentRole->index, hero ? NameToKeep(name, *hero) : name);
    });
}

void CreateRoleSys::BindFunc() {
    // This and the next function read `currentRole` when the button is pressed, so they need not
    // be bound again when another suit is chosen.
    const auto showTalents = [this] { TalentSys::Open({}, {}, true, currentRole->talent_id); };
    const auto showBook = [this] {
        UImbAttrSys::OpenSys(true, Net().MonsterBookRecord(), Net().GetRolePlayerCs(), currentRole->monster_book_id);
    };
    Bind({{CtrlUI->PageBackBtn, ClickSound::Close, [] { CGameRoot::SwitchStateSington(SystemEnum::RoleEquip); }},
          {CtrlUI->CreateBackBtn, ClickSound::Close, [this] { UpdateCreateRolePanel(); }},
          {CtrlUI->BattleBtn, ClickSound::Button, [this] { Net().ChangeRole(currentRole->index); }},
          {CtrlUI->TalentBtn, ClickSound::Button, showTalents},
          {CtrlUI->MonsterBookBtn, ClickSound::Button, showBook},
          {CtrlUI->HeroLeftBtn, ClickSound::Button, [this] { SwitchHero(currentIndex - 1); }},
          {CtrlUI->HeroRightBtn, ClickSound::Button, [this] { SwitchHero(currentIndex + 1); }},
          {CtrlUI->CreateRoleBtn, ClickSound::Button, [this] { Create(); }}});
    // Each place gets a function with its own number; what lies there is looked up when it is
    // pressed.
    for (int position = 0; position < CtrlUI->Places.Count(); ++position)
        Bind({{CtrlUI->Places[std::size_t(position)]->ClickBgImg, ClickSound::Button,
               [this, position] { PressPosition(position); }}});
}

// Draws everything that depends on `currentRole`, and so has to follow each change of it. It is
// also the way back from the panel for a new suit.
void CreateRoleSys::UpdateCreateRolePanel() {
    CtrlUI->CreateRolePanel->Show(false);
    CtrlUI->RolePagePanel->Show(true);
    // The suit that fights already gets a mark in place of the button.
    const bool fights = currentRole == Net().GetRolePlayer();
    CtrlUI->BattleBtn->Show(!fights);
    CtrlUI->Fighting->Show(fights);
    for (int position = 0; position < CtrlUI->Places.Count(); ++position) RefreshCreateCell(position);
    DrawEquipment();
    CtrlUI->RoleName->SetTextSilently(SuitCells::NameOf(*currentRole));
    SetPicture(CtrlUI->TalentPageImg, GameItemHelper::GetNumImg(currentRole->talent_id));
    // Pages count from 0 but are shown from 1: talent_id 0 reads as 1.
    CtrlUI->TalentName->SetText(PageText(talentPageText, currentRole->talent_id + 1));
    SetPicture(CtrlUI->MonsterBookPageImg, GameItemHelper::GetNumImg(currentRole->monster_book_id));
    const int bookPage = currentRole->monster_book_id;
    const auto page = Net().GetMonsterBookPageByIndex(bookPage);
    // A book page without a record gets an empty title.
    SuitCells::ShowTyped(*CtrlUI->MonsterBookName, page ? MonsterBook::TitleOf(page->page_name, bookPage) : "");
    SuitCells::ShowHero(*CtrlUI->model, SuitCells::ModelOf(*currentRole), *currentRole);
}

void CreateRoleSys::RefreshCreateCell(int position) {
    CreateRoleCellView& cell = *CtrlUI->Places[std::size_t(position)];
    // Empty when no suit lies at this position; the cell then shows what it takes to open the
    // place.
    const auto suit = RecordAt(Net().GetAllRolePlayers(), position);
    cell.SelectedState->Show(suit == currentRole);
    cell.NormalState->Show(bool(suit));
    cell.CreateState->Show(!suit);
    if (suit) {
        SuitCells::ShowTyped(*cell.RoleName, SuitCells::NameOf(*suit), lettersOnACell);
        cell.Fighting->Show(suit == Net().GetRolePlayer());
        return SetPicture(cell.HeadIcon, SuitCells::PortraitOf(*suit));
    }
    // An open place shows the plus, a locked one its price.
    cell.Plus->Show(PriceOf(position) == 0);
    cell.DiamondCell->Show(PriceOf(position) != 0);
    cell.DiamondCost->SetText(ToText(PriceOf(position)));
    SetItemIcon(cell.CostImg, AppHelper::gold_stone);
}

// A new suit always takes the first empty position, so that one has to be open, whichever was pressed.
void CreateRoleSys::PressPosition(int position) {
    // A place with a suit is selected. Otherwise, if either the pressed place or the first empty
    // one still costs something, the next locked place is offered. Suppose suits lie at 0 and 1,
    // place 2 is open and 3 is locked: pressing 2 leads on to the heroes, while pressing 4 offers
    // place 3.
    if (const auto suit = RecordAt(Net().GetAllRolePlayers(), position)) {
        // Pressing the suit that is already shown changes nothing, so the redraw is spared.
        if (std::exchange(currentRole, suit) != suit) UpdateCreateRolePanel();
    } else if (PriceOf(position) != 0 || PriceOf(SuitPlaces::FirstEmpty()) != 0) {
        OfferNextPosition();
    } else if (CheckLimit(SuitPlaces::FirstEmpty())) {
        UpdateSelectRolePanel();
    }
}

void CreateRoleSys::DrawEquipment() {
    for (WearEquipCellView* cell : CtrlUI->SuitEquipCells->GetAllBelow<WearEquipCellView>()) {
        SuitCells::SetSlotEquipView(*cell, *currentRole, false);
        // The record is looked up now and kept by the press, so the slots must be drawn again when
        // the suit or its gear changes. An empty slot gets a function that does nothing.
        OnPress(cell->ImageClick, [record = SuitCells::FindSlot(*currentRole, EquipSlot::Of(*cell))] {
            if (record) ItemTipSys::OpenItemTip(ItemBase(record), TipFlags::Suit());
        });
    }
    // Built once from the suit and shared by all the holes.
    const HeroDataCache cache(currentRole);
    for (const Ref<SkillHoleCellView>& cell : CtrlUI->SkillHoles) SuitCells::SetSkillHoleView(*cell, cache);
}

void CreateRoleSys::UpdateSelectRolePanel() {
    CtrlUI->RolePagePanel->Show(false);
    CtrlUI->CreateRolePanel->Show(true);
    SwitchHero(0);
}

// Needs at least one hero in the list. At the first card the left arrow asks for -1 and gets 0;
// with five heroes the right arrow at 4 asks for 5 and stays at 4.
void CreateRoleSys::SwitchHero(int index) {
    currentIndex = std::clamp(index, 0, createHeroDatas.Count() - 1);
    CtrlUI->CreatHeroContent->BindDataSource(createHeroDatas.Count(), [this](Node& card, int each) {
        const CreateHeroData& hero = createHeroDatas[std::size_t(each)];
        HeroCard{hero.heroData->name(), hero.heroData->data.icon, hero.Price() == 0, each == currentIndex,
                 [this, each] { SwitchHero(each); }}
            .Fill(card);
        // Cards stand at fixed places in the row, and the row itself moves the other way. For
        // index 2 the card is at 372 and the row goes to -372, which brings the card to the
        // centre.
        card.GetRect()->SetAnchoredPosition({cardStep * float(each), 0});
        // Stops a movement that is still running from an earlier press, so that two do not pull at
        // the same card.
        Tween::StopAll(card);
        Tween::Scale(card, Vec3(each == currentIndex ? centerScale : 1), moveDuration);
    });
    Rect& row = *CtrlUI->CreatHeroContent->GetNode().GetRect();
    Tween::StopAll(row);
    Tween::Move(row, {-cardStep * float(currentIndex), 0}, moveDuration);

    const CreateHeroData& chosen = createHeroDatas[std::size_t(currentIndex)];
    CtrlUI->HeroName->SetText(chosen.heroData->name());
    // Each switch suggests the new hero's name and replaces what was typed before.
    CtrlUI->NewName->SetTextSilently(chosen.heroData->name());
    CtrlUI->HeroDesc->SetText(chosen.heroData->desc());
    CtrlUI->UnlockDiamondCost->ShowPriceOrFree(AppHelper::gold_stone, chosen.Price());
    SuitCells::ShowHero(*CtrlUI->NewModel, chosen.heroData->data.model_id, *currentRole);
}

void CreateRoleSys::Create() {
    // A copy, so that the purchase keeps to this hero even if the row is moved on before it goes
    // through.
    const CreateHeroData chosen = createHeroDatas[std::size_t(currentIndex)];
    Purchase{.cost = {{AppHelper::gold_stone, chosen.Price()}},
             .shortText = SharedText::placeTooDear,
             .allowed = [] { return CheckLimit(SuitPlaces::FirstEmpty()) && PriceOf(SuitPlaces::FirstEmpty()) == 0; },
             .apply =
                 [chosen, name = NameToKeep(CtrlUI->NewName->GetText(), *chosen.heroData)] {
                     // A hero that still has a price is unlocked before the suit that he is to
                     // play is made. For one at 0 this is skipped.
                     if (chosen.Price() > 0) Net().UnLockHero(chosen.heroData);
                     Net().CreateNewRole(chosen.heroData->id, name);
                 }}
        .Offer();
}
