// The three places beside the hero, the cards of all pets, and the window that fills a place.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/types/Lists.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "game/player/pets/PetOrder.h"

namespace {
constexpr int comeIntoText = 10905, comeOutText = 10906, bonusText = 100200;
constexpr int levelTooLowText = 100238, levelText = 100239;

// What is fixed about a place; who stands in it comes from Net().
struct Place {
    int nameText;
    std::uint32_t heroLevel;  // from which it is open
};
// The row number is the place index that PetClick, ShowPlace and GetDeployPet share, so the order
// of rows must not change. A heroLevel of 0 keeps the first place open from the start.
constexpr Place placeRows[PetRules::places] = {
    {100195, 0}, {100196, PetRules::PetAssist1UnlockLevel}, {100197, PetRules::PetAssist2UnlockLevel}};

// Takes the first list by value, so the caller's group stays as it was. Sorting after joining
// ranks both groups as one; sorting each alone would leave the best of the second behind the worst
// of the first.
PetList Joined(PetList first, const PetList& second) {
    first.insert(first.end(), second.begin(), second.end());
    PetOrder::SortBestFirst(first);
    return first;
}
}  // namespace

void PetSys::BindPlaces() {
    const PetListView& list = *CtrlUI->PetPanel;
    const PetDeployView& window = *CtrlUI->PetDeployDetailPanel;
    // One action serves both buttons, for an empty place and for a taken one. It reads deployIndex
    // and deploy_choosen_petid at the tap, so PetClick and UpdateDeployPanel must have set them by
    // then.
    const auto deploy = [this] { Net().PetFightComeIn(deployIndex, deploy_choosen_petid); };
    Bind({{list.Main, click, [this] { PetClick(0); }},
          {list.Assist1, click, [this] { PetClick(1); }},
          {list.Assist2, click, [this] { PetClick(2); }},
          {window.AlreadyInBtn, click, [] {}},
          {window.StandupBtn, click, deploy},
          {window.ExchangeBtn, click, deploy}});
    BindClose(CtrlUI->PetDeployDetailPanel, window.ClosePetFightDetailPanelBtn, window.CloseBG);
    window.StandByPetsCards->onCellInit = [this](Ref<ScrollViewCell> cell, int) {
        const auto pet = cell->GetData<Rec<SGPetOneCS>>();
        PetThumbNailView& view = *cell->GetNode().Get<PetThumbNailView>();
        PetCells::FillThumbNail(view, pet);
        Show(view.FightingTag, pet->pos == mainINT);
        // The mark compares with deploy_choosen_petid as the cell is filled, so a new choice shows
        // once the cells are filled again.
        Show(view.ClickObj, pet->id == deploy_choosen_petid);
    };
    window.StandByPetsCards->onCellClick = [this](Ref<ScrollViewCell> cell, int) {
        PlayClick();
        UpdateDeployPanel(cell->GetData<Rec<SGPetOneCS>>()->id);
    };
}

// Redraws the whole list page: the three places, then the two lists of cards with their counts,
// then the summed bonus.
void PetSys::UpdateDefaultUI() {
    const PetListView& list = *CtrlUI->PetPanel;
    ShowPlace(*list.Main, 0);
    ShowPlace(*list.Assist1, 1);
    ShowPlace(*list.Assist2, 2);

    const PetGroups groups = Net().PetSplit();
    // PetSplit hands out four groups, but the page has two lists, so each list is made of two
    // groups.
    const PetList comeinto = Joined(groups.comeinto_fight, groups.comeinto_other);
    const PetList comeout = Joined(groups.comeout_nofight, groups.comeout_other);
    list.ComeIntoTxt->SetText(PageText(comeIntoText, comeinto.Count()));
    list.ComeOutTxt->SetText(PageText(comeOutText, comeout.Count()));
    ShowCards(*list.ComeIntoCards, comeinto);
    ShowCards(*list.ComeOutCards, comeout);
    Show(list.Cards, !comeinto.empty());
    Show(list.NoPets, comeinto.empty());

    // Adds up the bonus of the pets in the first list alone; those under ComeOutCards add nothing.
    // Bonuses of 1.5 and 2 make 3.5.
    float bonus = 0;
    for (const Rec<SGPetOneCS>& pet : comeinto) bonus += pet->bonus();
    list.AddDetailTxt->SetText(PageText(bonusText) + PetCells::OverProperties(" {0}:{1:0.##}%", bonus));
}

// Fills one place from its row and its occupant. A hero exactly at heroLevel is let in, as the
// test is strictly less.
void PetSys::ShowPlace(PetPlaceView& place, int index) {
    const Place& row = placeRows[index];
    const bool locked = Net().GetLevel() < row.heroLevel;
    PetCells::FillHead(*place.Head, Net().GetDeployPet(index));
    place.PlaceTxt->SetText(PageText(row.nameText));
    place.LimitTxt->SetText(PageText(levelText, row.heroLevel));
    Show(place.Limit, locked);
    // Must follow FillHead, which fills the same head: a locked place shows its limit and not also
    // a sign that it is vacant.
    if (locked) Show(place.Head->Vacant, false);
}

void PetSys::ShowCards(GridLayoutHelper& cards, const PetList& pets) {
    // The callback keeps its own copy of the list, so it does not depend on the caller's list,
    // which ends with UpdateDefaultUI. Each card's press handler holds the pet's id rather than a
    // position, which sorting could change.
    cards.BindDataSource(pets.Count(), [this, pets](Node& card, int index) {
        const std::int64_t uid = pets[index]->id;
        PetThumbNailView& view = *card.Get<PetThumbNailView>();
        PetCells::FillThumbNail(view, pets[index]);
        Show(view.Red, Net().PetRed(uid));
        OnPress(card, [this, uid] { OpenPetDetailPanel(uid); });
    });
}

// Opens the window for one place, with its present occupant as the first choice. A locked place
// answers with the level that it needs.
void PetSys::PetClick(int index) {
    const Place& place = placeRows[index];
    if (Net().GetLevel() < place.heroLevel) return MessageTipSys::ShowMessage(levelTooLowText, {place.heroLevel});
    const PetDeployView& window = *CtrlUI->PetDeployDetailPanel;
    // Has to be set before UpdateDeployPanel below, which looks up the occupant by it.
    deployIndex = index;
    Show(CtrlUI->PetDeployDetailPanel, true);
    window.FightTagTxt->SetText(PageText(place.nameText));
    PetList pets = Net().GetPets();
    PetOrder::SortBestFirst(pets);
    window.StandByPetsCards->BindDataSource(pets, true);
    Show(window.NoPets, pets.empty());
    UpdateDeployPanel(Net().GetDeployId(index));
}

// Shows the chosen pet and decides which button it gets. It runs on opening and again for each
// tapped card. An id that finds no pet leaves all three buttons hidden.
void PetSys::UpdateDeployPanel(std::int64_t chosen) {
    const PetDeployView& window = *CtrlUI->PetDeployDetailPanel;
    const Rec<SGPetOneCS> pet = Net().GetPetByUniqueID(chosen), occupant = Net().GetDeployPet(deployIndex);
    // Set before the cells are updated further down, as their mark is drawn from it.
    deploy_choosen_petid = chosen;
    PetCells::FillThumbNail(*window.FightPet, pet);
    ShowSkills(*window.FightPetSkill, pet);
    PetCells::FillTalents(*window.FightPetTalent, pet, PetCells::EmptySlot::Locked, [this, pet](int slot) {
        if (pet) UpdateTalentDetailPanel(RecordAt(pet->Get_Talents(), slot));
    });
    window.StandByPetsCards->UpdateView();
    // At most one of the three shows: the pet already stands here, the place is empty, or another
    // pet stands here and would be exchanged.
    Show(window.AlreadyInBtn, pet && pet == occupant);
    Show(window.StandupBtn, pet && !occupant);
    Show(window.ExchangeBtn, pet && occupant && pet != occupant);
}
