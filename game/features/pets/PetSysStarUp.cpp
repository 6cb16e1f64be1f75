// A pet gains stars from another of its kind: the two sides, the choice of the other, and the result.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/items/popups/ItemShowSys.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/pets/PetTexts.h"
#include "views/uipet/staruppettalent.h"

namespace {
constexpr int starRoseText = 100219, mostStarsText = 100261, warningStartText = 100266, warningEndText = 100271;
constexpr float improvedScale = 1.4f;

// A line for each thing that makes the pet worth keeping.
std::string ListMerits(const SGPetOneCS& pet) {
    // Each row has a text, the pet's value, and the highest value that still counts as ordinary.
    // The test is strict: a second page makes 2 > 1 and adds a line, while a single page adds
    // none. An empty result means that nothing sets the pet apart, and HighValuePet relies on
    // that.
    const struct {
        int text, value, ordinary;
    } merits[] = {{100267, pet.level, PetRules::highValuePet_Level},
                  {100268, pet.pages.Count(), 1},
                  {100269, pet.star, 1},
                  {100270, pet.awaken_level, 1}};
    std::string lines;
    for (const auto& merit : merits)
        if (merit.value > merit.ordinary) lines += PageText(merit.text, merit.value) + "\n";
    return lines;
}

// Tells what the star-up would add to the bonus, without doing it. The stars are added to a clone,
// as the pet's own record must stay as it is; a bonus of 10 that would become 12.5 gives a gain of
// 2.5.
std::string DescribeGain(const SGPetOneCS& pet, const SGPetOneCS& material) {
    const Rec<SGPetOneCS> fed = pet.Clone();
    fed->extra_bonus_star += PetRules::StarGain(pet, material);
    return PetCells::OverProperties("{0} +{1:0.##}%", fed->bonus() - pet.bonus(), "\n");
}

// Used for the pet and for its material. The material may be null, and then TalentsNull replaces
// the talents.
void ShowSide(StarupItemView& side, const Rec<SGPetOneCS>& pet) {
    PetCells::FillHead(*side.Head, pet);
    PetCells::FillTalents(*side.Talents, pet, PetCells::EmptySlot::Hollow);
    Show(side.Talents, bool(pet));
    Show(side.TalentsNull, !pet);
}
}  // namespace

// Tests the very lines that the warning prints, so a warning is never shown without a reason in
// it.
bool PetSys::HighValuePet(const SGPetOneCS& one) { return !ListMerits(one).empty(); }

std::string PetSys::HighValuePetTxt(const SGPetOneCS& one) {
    return PageText(warningStartText) + "\n" + ListMerits(one) + PageText(warningEndText) + "\n";
}

// Compares one slot. A slot that was empty and is now filled counts as better; one that is empty
// afterwards does not. A talent with the same quality and level is no improvement.
bool PetSys::BetterTalents(const PetTalents& before, const PetTalents& after, int index) {
    const Rec<SGPetTalentOneCS> was = RecordAt(before, index), is = RecordAt(after, index);
    return is && (!was || is->quality > was->quality || is->level > was->level);
}

// Binds the two sides, the window for choosing a material, and the result. The empty model on the
// right side is itself the button that opens the choice.
void PetSys::BindStarUp() {
    const PetStarUpView& panel = *CtrlUI->PetStarUpPanel;
    const PetMaterialsView& choice = *CtrlUI->StarupChoosePetPanel;
    const PetStarupResultView& result = *CtrlUI->StarupSuccessPanel;
    Show(panel.Anchor_R->ModelNull, true);
    Bind({{panel.Anchor_R->ModelNull, click, [this] { StarupChoosePanelEnter(); }},
          {panel.StarupBtn, click, [this] { StarupbtnClick(); }},
          {result.CloseBtn, click, [this] { CloseStarupSuccessPanel(); }},
          {result.StarupSuccessPanelBgCloseBtn, click, [this] { CloseStarupSuccessPanel(); }}});
    BindClose(CtrlUI->StarupChoosePetPanel, choice.StarupChoosePetPanelCloseBtn, choice.StarupChoosePetPanelBgCloseBtn);
    choice.StarupPetsPool->onCellInit = [](Ref<ScrollViewCell> cell, int) {
        const auto pet = cell->GetData<Rec<SGPetOneCS>>();
        StarupPetTalentView& view = *cell->GetNode().Get<StarupPetTalentView>();
        PetCells::FillThumbNail(*view.PetPos, pet);
        PetCells::FillTalents(*view.Talents, pet, PetCells::EmptySlot::Locked);
    };
    choice.StarupPetsPool->onCellClick = [this](Ref<ScrollViewCell> cell, int) {
        const std::int64_t uid = cell->GetData<Rec<SGPetOneCS>>()->id;
        PlayClick();
        // Here false means that the pet cannot be given. The player gets a message and the window
        // stays open for another choice.
        if (!Net().PetStarupAsMaterialInvalid(uid)) return MessageTipSys::ShowMessage(PetText::materialDeployed);
        Show(CtrlUI->StarupChoosePetPanel, false);
        UpdateStarupPanel(uid);
    };
}

// Shows the pet on the left and the chosen material on the right. An id that finds no pet leaves
// the right side empty, with the hint shown and no gain.
void PetSys::UpdateStarupPanel(std::int64_t chosen) {
    const PetStarUpView& panel = *CtrlUI->PetStarUpPanel;
    const Rec<SGPetOneCS> pet = runningpet(), material = Net().GetPetByUniqueID(chosen);
    const bool possible = Net().PetStarupRed(clicked_pet_id);
    star_choosen_pet_id = chosen;
    ShowSide(*panel.Anchor_L, pet);
    ShowSide(*panel.Anchor_R, material);
    // The red mark leads the player on: first to the empty side to choose a material, then to the
    // star-up button. Neither shows when no star-up is possible.
    Show(panel.Anchor_R->Red, possible && !material);
    Show(panel.StarupRed, possible && material);
    Show(panel.StarHint, !material);
    panel.StarAddPropertyTxt->SetText(pet && material ? DescribeGain(*pet, *material) : "");
}

// The star limit depends on quality and is tested before the window opens, so a pet with all its
// stars is not offered materials in vain.
void PetSys::StarupChoosePanelEnter() {
    const Rec<SGPetOneCS> pet = runningpet();
    if (!pet) return;
    if (pet->star >= StarLimit(pet->quality)) return MessageTipSys::ShowMessage(mostStarsText);
    const PetMaterialsView& choice = *CtrlUI->StarupChoosePetPanel;
    const PetList materials = Net().GetStarupMaterialPet(clicked_pet_id);
    Show(CtrlUI->StarupChoosePetPanel, true);
    choice.StarupPetsPool->BindDataSource(materials, true);
    Show(choice.StarupPetsNull, materials.empty());
}

// Checks the pet, its star limit and the material, in that order. An ordinary material is used at
// once; one with merits needs a second yes, since it is given away.
void PetSys::StarupbtnClick() {
    const Rec<SGPetOneCS> pet = runningpet(), material = Net().GetPetByUniqueID(star_choosen_pet_id);
    if (!pet) return;
    if (pet->star >= StarLimit(pet->quality)) return MessageTipSys::ShowMessage(mostStarsText);
    if (!material) return;
    if (!HighValuePet(*material)) return Starup(pet->id, material->id);
    // The answer comes later, so ids are captured instead of records, and Starup checks the origin
    // against the open pet again.
    ConfirmWinSys::OpenSys({.content = HighValuePetTxt(*material),
                            .second = ConfirmTitleStr::Sure,
                            .onSecond = [this, origin = pet->id, given = material->id] {
                                ConfirmWinSys::Close();
                                Starup(origin, given);
                            }});
}

void PetSys::Starup(std::int64_t origin, std::int64_t material) {
    if (origin != clicked_pet_id) return;  // the question has outlasted the page
    // Kept in a field because CloseStarupSuccessPanel needs the returns later. A null result means
    // that no star-up took place, and the page stays as it is.
    starup = Net().PetStarup(origin, material);
    if (!starup) return;
    innerTabs.Refresh();
    UpdateStarupSuccessPanel(*starup);
}

// Sets stars, gain and talents side by side from the records before and after.
void PetSys::UpdateStarupSuccessPanel(const PetGrowth& growth) {
    const PetStarupResultView& result = *CtrlUI->StarupSuccessPanel;
    Show(CtrlUI->StarupSuccessPanel, true);
    PetCells::FillStars(*result.BeforeStarPanel, growth.before->star);
    PetCells::FillStars(*result.AfterStarPanel, growth.after->star);
    PetCells::FillGain(*result.Gain, growth);
    PetCells::FillTalents(*result.SuccessTalents, growth.after, PetCells::EmptySlot::Locked);
    for (int slot = 0; slot < result.SuccessTalents->GetChildCount(); ++slot) {
        const bool improved = BetterTalents(growth.before->Get_Talents(), growth.after->Get_Talents(), slot);
        // The scale is set for each slot, also back to 1, or a talent enlarged for an earlier
        // result would stay large in the next.
        result.SuccessTalents->GetChild(slot)->SetLocalScale(improved ? improvedScale : 1);
    }
}

// The returns have been in the bag since the star-up; here the player only learns of them.
void PetSys::CloseStarupSuccessPanel() {
    // Takes the result out of the field at once, so a second tap on either close button finds null
    // and does not show the message and the returns again.
    const Rec<PetGrowth> growth = std::exchange(starup, nullptr);
    if (!growth) return;
    Show(CtrlUI->StarupSuccessPanel, false);
    MessageTipSys::ShowMessage(starRoseText);
    Announce(Pb::CNetMsgID::E_Pet);
    List<ItemBase> returns;
    for (const SGReward& line : growth->returns) returns.Add(ItemBase(line));
    // A star-up without returns ends with the message alone, with no empty window after it.
    if (!returns.empty()) ItemShowSys::OpenItemsShow(returns);
}
