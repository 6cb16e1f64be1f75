/*
 * Shows a single pet in an overlay, with its model and its name coloured by quality.
 * OpenPetGainSys keeps the id on the instance and requests the overlay; Draw later looks the pet
 * up from that id. Fog on the map is off from Draw until SysLeave turns it on again.
 */
#include "game/features/pets/PetGainSys.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Pets.h"
#include "game/features/battle/UIBattleSys.h"
#include "game/features/common/Widgets.h"
#include "game/player/pets/PetRules.h"

DESCRIBED(PetGainSys);

void PetGainSys::Describe(Class<PetGainSys>& c) { c.base<CGameSystem>().function("OpenPetGainSys", &OpenPetGainSys); }

void PetGainSys::OpenPetGainSys(std::uint32_t petid) {
    Instance()->petId = petid;
    CGameRoot::CloseAllOverlapState();
    CGameRoot::OverlapState(SystemEnum::PetGain);
}

void PetGainSys::BindFunc() {
    const auto close = [] { CGameRoot::CloseOverlapState(SystemEnum::PetGain); };
    Bind({{CtrlUI->CloseBG, ClickSound::None, close}, {CtrlUI->CloseBtn, ClickSound::Close, close}});
}

void PetGainSys::Draw() {
    const Rec<ResPetData> row = PetRules::GetResPet(petId);
    const Rec<ResItemData> item = AppHelper::GetItemData(petId);
    // An id without a pet row shows model 0. The name also needs the item row, which supplies the
    // quality.
    CtrlUI->model->ShowModel(row ? row->res_id : 0);
    CtrlUI->PetNames->SetText(row && item ? GameItemHelper::GetStringColorByQuality(row->name(), item->quality) : "");
    UIBattleSys::SetmapFog(false);
}

void PetGainSys::SysLeave() {
    UIBattleSys::SetmapFog(true);
    Page::SysLeave();
}
