// The book: pets that belong together, the rewards for finding them all, and a closer look at each.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Pets.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "views/uipet/connpet2.h"
#include "views/uipet/petbookname.h"

namespace {
constexpr int neverSeenText = 100226, incompleteText = 100262;
}  // namespace

void PetSys::BindBook() {
    const PetBookPreviewView& preview = *CtrlUI->PetBookPreviewPanel;
    BindClose(CtrlUI->PetBookPreviewPanel, preview.ClosePBPreviewPanelBtn, preview.CloseBG);
    CtrlUI->PetBookPanel->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        ShowConnection(*cell->GetNode().Get<ConnPet2View>(), index);
    };
}

void PetSys::UpdatePetBookUI() { CtrlUI->PetBookPanel->BindDataSource(resPetConns(), false); }

void PetSys::ShowConnection(ConnPet2View& view, int index) {
    const Rec<ResPetConnData> row = resPetConns()[index];
    view.Models->itemPrefab = view.Pet;
    // row and petid are captured by copy, since the tap handler runs after ShowConnection has
    // returned.
    view.Models->BindDataSource(row->pet_ids.Count(), [this, row](Node& cell, int place) {
        const std::uint32_t petid = row->pet_ids[place];
        PetBookNameView& entry = *cell.Get<PetBookNameView>();
        PetCells::FillHead(*entry.Head, PetCells::Specimen(petid));
        // Comes after FillHead, so that the specimen's level 1 is not shown for a mere species.
        entry.Head->LevelTxt->SetText("");
        Show(entry.NoGet, !Net().PetUnlock(petid));
        OnPress(cell, [this, petid] { UpdateBookDetailPanel(petid); });
    });
    const auto found = std::ranges::count_if(row->pet_ids, [](std::uint32_t petid) { return Net().PetUnlock(petid); });
    const bool complete = Net().PetConnComplete(*row), taken = Net().PetConnRewardGetted(row->id);
    // With three pets in the row and two of them unlocked, the name is followed by (2/3).
    view.ConnTxt->SetText(Format("{0}({1}/{2})", row->conn_name(), int(found), row->pet_ids.Count()));
    view.Rewards->Show(row->rewards, {.taken = taken});
    // Exactly one of the three shows: incomplete, ready to take, or taken. The last two both
    // require a complete row, so a taken mark alone does not hide the first button.
    Show(view.GetNoBtn, !complete);
    Show(view.GetBtn, complete && !taken);
    Show(view.TakedObj, complete && taken);
    // The request carries the row's index in the table, whereas the check for a taken reward above
    // uses row->id. The two are not interchangeable.
    OnPress(view.GetBtn, [index] { Net().GetPetConnRewards(index); });
    OnPress(view.GetNoBtn, [] { MessageTipSys::ShowMessage(incompleteText); });
}

// The player's best of the species lends its numbers; the model wears the first skin.
void PetSys::UpdateBookDetailPanel(std::uint32_t petid) {
    const Rec<SGPetOneCS> specimen = PetCells::Specimen(petid), owned = Net().GetTopPetByPetid(petid);
    // An id that is no pet returns before the window is shown.
    if (!specimen) return;
    const Rec<SGPetOneCS> pet = owned ? owned : specimen;
    const PetBookPreviewView& preview = *CtrlUI->PetBookPreviewPanel;
    Show(CtrlUI->PetBookPreviewPanel, true);
    PetCells::FillHead(*preview.Head, pet);
    // Follows FillHead to replace the model of the owned pet, which may wear another skin.
    preview.Head->Model->ShowModel(GetModelId(*specimen));
    // Without an owned pet the numbers are the specimen's, so its level gives way to nothing, or
    // to a notice if the species was never unlocked. Skill levels are left out below for the same
    // reason.
    if (!owned) preview.Head->LevelTxt->SetText(Net().PetUnlock(petid) ? "" : PageText(neverSeenText));
    PetCells::FillBonus(*preview.Bonus, *pet);
    ShowSkills(*preview.PBPetSkills, pet, bool(owned));
}
