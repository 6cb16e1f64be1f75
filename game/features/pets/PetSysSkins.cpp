// A pet's skins. The stand shows the one that it wears until the player taps another.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/tables/Pets.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "views/uipet/petskinitem.h"

namespace {
constexpr int lockText = 100223;

// A pet without a skin row gets an empty list, so the page shows no cells instead of failing.
List<PetSkinData> SkinsOf(const SGPetOneCS& pet) {
    const Rec<ResPetSkinData> row = PetRules::GetSkin(pet.pet_id);
    return row ? row->skins : List<PetSkinData>();
}
}  // namespace

void PetSys::BindSkins() {
    const PetSkinView& panel = *CtrlUI->PetSkinPanel;
    const auto goToAwakening = [this] {
        // The tab opens if AwakenFuncCheck agrees; otherwise the player stays here.
        if (AwakenFuncCheck()) innerTabs.Open(TabType::Pet_Awaken);
    };
    Bind({{panel.UsedBtn, click, [] {}},
          {panel.ChangeSkinBtn, click, [this] { Net().ChangeSkin(clicked_pet_id, clicked_skin_index); }},
          {panel.GotoAwakenPanelBtn, click, goToAwakening}});
}

// Redraws the cells and the button for clicked_skin_index, which must be set beforehand. A pet
// must be open, as it is used without a test.
void PetSys::UpdateSkinPanel() {
    const Rec<SGPetOneCS> pet = runningpet();
    const PetSkinView& panel = *CtrlUI->PetSkinPanel;
    const List<PetSkinData> skins = SkinsOf(*pet);
    PetCells::FillHead(*panel.Head, pet);
    panel.PetSkins->BindDataSource(skins.Count(), [this, pet, skins](Node& cell, int index) {
        const PetSkinData& skin = skins[index];
        PetSkinItemView& view = *cell.Get<PetSkinItemView>();
        UIManager::Instance()->LoadUITextrue(*view.SkinImg, skin.icon);
        view.SkinNameTxt->SetText(skin.name());
        view.LockTxt->SetText(PageText(lockText, skin.awaken_tier));
        // The unlocked skins are the first ones: with skin_unlock_topnum at 2, skins 0 and 1 are
        // open and 2 is locked.
        Show(view.LockedImg, index >= pet->skin_unlock_topnum);
        Show(view.UsedImg, index == pet->skin_index);
        Show(view.ClickImg, index == clicked_skin_index);
        OnPress(cell, [this, index] { SkinItemClick(index); });
    });
    // One button shows at a time: worn, can be put on, or still to be unlocked by awakening.
    const bool unlocked = clicked_skin_index < pet->skin_unlock_topnum;
    Show(panel.UsedBtn, unlocked && clicked_skin_index == pet->skin_index);
    Show(panel.ChangeSkinBtn, unlocked && clicked_skin_index != pet->skin_index);
    Show(panel.GotoAwakenPanelBtn, !unlocked);
}

// Tries a skin on the stand without changing what the pet wears, so locked skins can be looked at
// too.
void PetSys::SkinItemClick(int index) {
    const Rec<SGPetOneCS> pet = runningpet();
    if (!pet) return;
    clicked_skin_index = index;
    UpdateSkinPanel();
    // Must follow UpdateSkinPanel, which fills the head for the pet again; the tapped skin's model
    // goes on last.
    CtrlUI->PetSkinPanel->Head->Model->ShowModel(SkinsOf(*pet)[index].model_id);
}
