// A pet's first tab: its level, skills and talent pages, and the questions before it is reset or given up.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"

namespace {
// These are ids, not texts: each goes through PageText or MessageTipSys::ShowMessage before the
// player sees it.
constexpr int deployedText = 100205, exileReturnText = 100206, firstLevelText = 100207, resetReturnText = 100208;
constexpr int levelText = 100239, slotOfAwakeningText = 100260;

// Fills the part of the result window that tells of one skill. The skill must not be null, so
// ShowLevelupResult calls this after testing for it.
void ShowRaisedSkill(LevelupSkillView& view, const Rec<SGSkillDataOneCS>& skill) {
    const Rec<ResSkillStoneData> stone = GetRecordById<ResSkillStoneData>(skill->id);
    // A skill without a stone row gets an empty tag line. Otherwise each separator becomes a
    // space, so "a;b" is shown as "a b".
    std::string tags = stone ? stone->tag() : "";
    std::ranges::replace(tags, ';', ' ');
    PetCells::FillSkill(*view.PetSkillItem, skill, false);
    view.SkillNameTxt->SetText(PetCells::SkillName(skill->id));
    view.SkillLevelTxt->SetText(PageText(levelText, skill->level));
    view.SkillTagTxt->SetText(tags);
    view.SkillDesTxt->SetText(PetCells::SkillText(skill->id, int(skill->level)));
}

// Sets the two levels and the gain side by side from the records before and after the level-up.
// The skill is looked up in the later record, so its new level is shown; when skillIndex finds
// none, UpgradeNullTxt takes its place.
void ShowLevelupResult(PetLevelupResultView& window, const PetGrowth& growth) {
    const Rec<SGSkillDataOneCS> raised = RecordAt(growth.after->skills, growth.skillIndex);
    Show(window.GetNode(), true);
    window.BeforeLevelPanel->SetText(PageText(levelText, growth.before->level));
    window.AfterLevelPanel->SetText(PageText(levelText, growth.after->level));
    PetCells::FillGain(*window.Gain, growth);
    Show(window.UpgradeNullTxt, !raised);
    Show(window.LevelupSkillafter, bool(raised));
    if (raised) ShowRaisedSkill(*window.LevelupSkillafter, raised);
}
}  // namespace

void PetSys::BindLevelUp() {
    const UIPetView& page = *CtrlUI;
    const PetLevelUpView& panel = *page.PetLevelUpPanel;
    // The question is hidden before the request goes out, so a second tap cannot confirm the same
    // question again.
    const auto confirmReset = [this] {
        Show(CtrlUI->ResetPanel, false);
        Net().PetResetLv(clicked_pet_id);
    };
    // The level and refining tabs have their own exile and reset buttons but share the handlers,
    // so a rule changed there holds for both tabs. The handlers read clicked_pet_id when tapped,
    // not when bound, so one binding serves whichever pet is open. A confirmed exile closes the
    // whole detail page from its callback, since the pet that it showed is given up.
    Bind({{panel.LevelupBtn, click, [this] { LevelupbtnClick(); }},
          {panel.UnlockPageBtn, click, [this] { Net().AddPetTalentPage(clicked_pet_id); }},
          {panel.ExileBtn, click, [this] { ExilebtnClick(); }},
          {panel.ResetBtn, click, [this] { ResetbtnClick(); }},
          {page.PetRefiningPanel->ExileBtn2, click, [this] { ExilebtnClick(); }},
          {page.PetRefiningPanel->ResetBtn2, click, [this] { ResetbtnClick(); }},
          {page.ExilePanel->ConfirmExileBtn, click,
           [this] { Net().PetExile(clicked_pet_id, [this] { ClosePetDetailPanel(); }); }},
          {page.ExilePanel->CancelExileBtn, click, [this] { Show(CtrlUI->ExilePanel, false); }},
          {page.ResetPanel->ConfirmResetBtn, click, confirmReset},
          {page.ResetPanel->CancelResetBtn, click, [this] { Show(CtrlUI->ResetPanel, false); }}});
    BindClose(page.ExilePanel, page.ExilePanel->CloseBtn, page.ExilePanel->ExilePanelBgCloseBtn);
    BindClose(page.ResetPanel, page.ResetPanel->CloseBtn, page.ResetPanel->ResetPanelBgCloseBtn);
    BindClose(page.LevelupSuccessPanel, page.LevelupSuccessPanel->CloseBtn, page.LevelupSuccessPanel->BackgroundObj);
}

// Redraws the tab from the current record. The pet is used without a test, so runningpet() must
// find one before this is called. The price depends on quality and present level, so it has to be
// drawn again after each level-up.
void PetSys::UpdateLvupPanel() {
    const Rec<SGPetOneCS> pet = runningpet();
    const PetLevelUpView& panel = *CtrlUI->PetLevelUpPanel;
    PetCells::FillHead(*panel.Head, pet);
    PetCells::FillBonus(*panel.Bonus, *pet);
    ShowSkills(*panel.PetLevelupSkills, pet);
    PetLvupTalents(pet);
    PetCells::ShowStock(*panel.LvupMat, AppHelper::PetLvupStone, LvupCostNum(pet->quality, pet->level));
    Show(panel.LvupRed, Net().PetLvupRed(pet->id));
}

// Shows the talent pages as tabs, and the talents with their taps. One tab more than the pet owns
// is offered as long as the limit allows: with 2 pages and a limit of 3 there are 3 tabs, and with
// 3 pages the minimum keeps it at 3.
void PetSys::PetLvupTalents(const Rec<SGPetOneCS>& pet) {
    const PetLevelUpView& panel = *CtrlUI->PetLevelUpPanel;
    const int pages = pet->pages.Count();
    const PageTabs::Pages tabs{.owned = pages, .open = pet->page_index, .shown = std::min(pages + 1, TalentPageMax)};
    panel.TalentPage->Show(tabs, [pet](int page) {
        // Pages count from 0, so an index equal to the number owned is the extra tab: with 2
        // pages, tapping index 2 asks for a new page, while 0 and 1 turn to an existing one.
        if (page == pet->pages.Count())
            Net().AddPetTalentPage(pet->id);
        else
            Net().ChangePetTalentPage(pet->id, page);
    });
    // A pet below HighQuality sees neither the tabs nor the unlock button. The button also goes
    // once the last page is owned.
    Show(panel.TalentPage, pet->quality >= HighQuality);
    Show(panel.UnlockPageBtn, pet->quality >= HighQuality && pages < TalentPageMax);
    PetCells::FillTalents(*panel.PetLevelupTalents, pet, PetCells::EmptySlot::Hollow, [this, pet](int slot) {
        // RecordAt gives null for an empty slot. From TalentNumLimit1 on, such a slot also brings
        // a message; the detail panel is updated in either case.
        const Rec<SGPetTalentOneCS> talent = RecordAt(pet->Get_Talents(), slot);
        if (!talent && slot >= TalentNumLimit1) MessageTipSys::ShowMessage(slotOfAwakeningText);
        UpdateTalentDetailPanel(talent);
    });
}

// A null growth means that the level-up did not happen, and then no result window opens.
void PetSys::LevelupbtnClick() {
    if (const Rec<PetGrowth> growth = Net().PetLevelup(clicked_pet_id))
        ShowLevelupResult(*CtrlUI->LevelupSuccessPanel, *growth);
}

// Opens the question and shows what would come back; the pet is given up later, by
// ConfirmExileBtn. A pet for which PetFighting holds is turned away before the window opens.
void PetSys::ExilebtnClick() {
    const Rec<SGPetOneCS> pet = runningpet();
    if (!pet) return;
    if (CNetSys::PetFighting(pet->pos)) return MessageTipSys::ShowMessage(deployedText);
    const PetExileView& window = *CtrlUI->ExilePanel;
    // Read once, so that the number shown and the choice to show its line agree. At 0 the line is
    // hidden.
    const int awakenStones = GetAwakenReturnNum(pet->awaken_level);
    Show(CtrlUI->ExilePanel, true);
    window.ExileReturn->Count->SetText(PageText(exileReturnText, ExileReturnNum(*pet)));
    window.ExileReturnAwake->Count->SetText(PageText(exileReturnText, awakenStones));
    Show(window.ExileReturnAwake, awakenStones > 0);
}

// Asks before a reset, in the same way as ExilebtnClick. A pet at level 1 has no levels to give
// back and gets a message instead, so the window opens from level 2 on.
void PetSys::ResetbtnClick() {
    const Rec<SGPetOneCS> pet = runningpet();
    if (!pet) return;
    if (pet->level <= 1) return MessageTipSys::ShowMessage(firstLevelText);
    const PetResetView& window = *CtrlUI->ResetPanel;
    Show(CtrlUI->ResetPanel, true);
    window.ResetReturn->Count->SetText(PageText(resetReturnText, ResetReturnNum(*pet)));
    // The price follows from quality alone, so two pets of one quality pay the same whatever their
    // levels.
    window.ResetMatDia->ShowText(AppHelper::gold_stone, Format("x{0}", ResetCost(pet->quality)));
}
