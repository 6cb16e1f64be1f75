// A pet's awakenings: those that it has reached, those ahead, and what the next one costs.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Pets.h"
#include "game/core/types/Lists.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "views/uipet/awakenitem.h"

namespace {
constexpr int awakeText = 100209, asleepText = 100210, needsStarsText = 100211, conditionText = 100213;
constexpr int skillRisesText = 100214, newTalentText = 100215, moreTalentsText = 100216, talentCountText = 100217;
constexpr int bonusText = 100218;

void FillAwakening(AwakenItemView& view, const SGPetOneCS& pet, int index) {
    const ResPetAwakenData& row = *PetRules::resPetAwakens()[index];
    // awaken_level counts the awakenings done, while index starts at 0. At awaken_level 2 the rows
    // 0 and 1 are reached, and row 2 is still locked and names awakening 3 as its condition.
    const bool reached = index < pet.awaken_level;
    // skillPos counts from 1, so position 1 reads skills[0]. Where this finds no skill, the row
    // may announce a new talent instead.
    const Rec<SGSkillDataOneCS> skill = RecordAt(pet.skills, row.skillPos - 1);
    const bool opensTalent = !skill && row.addTalentNum != 0;
    std::string title, gain;
    if (skill) {
        title = PetCells::SkillName(skill->id);
        // The empty separator replaces the default line break, and the final one puts the bonus on
        // a line of its own. With neither skill nor talent, the bonus stands alone under an empty
        // title.
        gain = PageText(skillRisesText) + PetCells::SkillText(skill->id, row.skillLv, "") + "\n";
    } else if (opensTalent) {
        title = PageText(newTalentText);
        gain = PageText(moreTalentsText) + PageText(talentCountText, row.addTalentNum) + "\n";
    }
    const std::string bonus = PetCells::OverProperties(" <color=#FFD700>{0} +{1}%</color>", float(row.extraBonus));
    view.TitleTxt->SetText(title);
    view.ContentTxt->SetText(gain + PageText(bonusText) + bonus);
    view.ConditionTxt->SetText(reached ? "" : PageText(conditionText, index + 1));
    SetPicture(view.BackgroundImg, GameItemHelper::GetAwakenStr(reached));
    PetCells::FillSkill(*view.PetSkillItem, skill, true);
    // Both parts are set on every call, shown or hidden, so a view filled for another row before
    // keeps nothing of it.
    Show(view.PetSkillItem, bool(skill));
    Show(view.NullTalentItem, opensTalent);
    Show(view.LockTag, !reached);
}
}  // namespace

void PetSys::BindAwaken() {
    Bind({{CtrlUI->AwakenPanel->AwakenBtn, click, [this] { Net().PetAwaken(clicked_pet_id); }}});
    CtrlUI->AwakenPanel->AwakenListContent->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        // The pet is fetched for each cell as it is filled; if it is gone by then, the cell is
        // left alone.
        if (const Rec<SGPetOneCS> pet = runningpet())
            FillAwakening(*cell->GetNode().Get<AwakenItemView>(), *pet, index);
    };
}

// Needs an open pet: the record is read without a test, so the tab's check has to come first.
void PetSys::UpdateAwakenPanel() {
    const Rec<SGPetOneCS> pet = runningpet();
    const PetAwakenView& panel = *CtrlUI->AwakenPanel;
    PetCells::FillHead(*panel.Head, pet);
    panel.AwakenStatTxt->SetText(PageText(pet->awaken ? awakeText : asleepText));
    panel.AwakenAddTxt->SetText(PetCells::OverProperties(" {0} +{1:0.##}%", float(pet->extra_bonus_awaken)));
    panel.AwakenListContent->BindDataSource(resPetAwakens(), false);
    PetCells::ShowStock(*panel.AwakenMat, AppHelper::PetAwakenStone, AwakenMatNum(pet->awaken_level));
    panel.AwakenConditionTxt->SetText(PageText(needsStarsText, pet->star));
    // The button and the star condition exclude each other: at PetStarMax the button shows, below
    // it the text.
    Show(panel.AwakenBtn, pet->star >= PetStarMax);
    Show(panel.AwakenConditionTxt, pet->star < PetStarMax);
}
