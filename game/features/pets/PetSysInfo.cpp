// The windows that only explain: a skill, a talent, all talents, the chances of recruiting, and pets as such.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Pets.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "views/uipet/recruitraterow.h"

namespace {
constexpr int talentKindText = 10923, commonTalentText = 10918, specialTalentText = 10919, talentLevelText = 10580;
constexpr int chanceText = 10921;
// Passed to GetStringColorByQuality only to tint the word for the kind; they say nothing about the
// talent's own quality.
constexpr int commonTalentColor = 3, specialTalentColor = 6;  // qualities
}  // namespace

void PetSys::BindInfo() {
    const UIPetView& page = *CtrlUI;
    Bind({{page.PetSysInfoBtn, click, [this] { Show(CtrlUI->InfoPetsysPanel, true); }},
          {page.PetLevelUpPanel->PetTalentInfoBtn, click, [this] { PetTalentInfoPanel(); }},
          {page.PetRefiningPanel->PetRefineTalentInfoBtn, click, [this] { PetTalentInfoPanel(); }},
          {page.RecruitPanel->RecruitInfoBtn, click, [this] { PetRecruitRateInfoPanel(); }}});
    // Each window closes by its button and by the ground behind it.
    BindClose(page.InfoPetsysPanel, page.InfoPetsysPanel->PetsysCloseBtn, page.InfoPetsysPanel->CloseBG);
    BindClose(page.InfoPettalentPanel, page.InfoPettalentPanel->PettalentCloseBtn, page.InfoPettalentPanel->CloseBG);
    BindClose(page.InfoRecruitRatePanel, page.InfoRecruitRatePanel->PetRecruitRateCloseBtn,
              page.InfoRecruitRatePanel->CloseBG);
    BindClose(page.SkillViewPanel, page.SkillViewPanel->SkillViewCloseBtn, page.SkillViewPanel->CloseBG);
    BindClose(page.TalentViewPanel, page.TalentViewPanel->TalentViewCloseBtn, page.TalentViewPanel->CloseBG);
}

void PetSys::ShowSkills(Node& row, const Rec<SGPetOneCS>& pet, bool showLevels) {
    PetCells::FillSkills(row, pet, showLevels, [this](const SGSkillDataOneCS& skill) { UpdateSkillView(skill); });
}

void PetSys::UpdateSkillView(const SGSkillDataOneCS& skill) {
    // A skill's name, icon and lore come from the item with the same id. Without such an item the
    // tip is not opened, and one already open keeps its content.
    const Rec<ResItemData> item = AppHelper::GetItemData(skill.id);
    if (!item) return;
    const PetSkillTipView& tip = *CtrlUI->SkillViewPanel;
    Show(CtrlUI->SkillViewPanel, true);
    SetItemIcon(tip.SkillViewIcon, skill.id);
    tip.SkillViewNameTxt->SetText(Format("{0} Lv.{1}", item->name(), skill.level));
    tip.SkillLoreTxt->SetText(item->desc());
    tip.SkillViewDescTxt->SetText(PetCells::SkillText(skill.id, int(skill.level)));
}

void PetSys::UpdateTalentDetailPanel(const Rec<SGPetTalentOneCS>& talent) {
    if (!talent) return;
    const PetTalentTipView& tip = *CtrlUI->TalentViewPanel;
    // A talent counts as special when SpcProperty has an entry for its id; this picks both the
    // word and its colour.
    const bool special = bool(SpcProperty(talent->id));
    const std::string kind = GameItemHelper::GetStringColorByQuality(
        PageText(special ? specialTalentText : commonTalentText), special ? specialTalentColor : commonTalentColor);
    Show(CtrlUI->TalentViewPanel, true);
    PetCells::FillTalent(*tip.TalentMainPopItem, talent);
    SetPicture(tip.TalentViewIcon, GameItemHelper::GetQualityFlagStr(talent->quality));
    tip.TalentViewNameTxt->SetText(PetCells::TalentName(*talent));
    tip.TalentViewTagTxt->SetText(PageText(talentKindText, kind));
    tip.TalentViewLevelTxt->SetText(PageText(talentLevelText, talent->level));
    tip.TalentViewDescTxt->SetText(PetCells::TalentText(*talent));
}

void PetSys::PetTalentInfoPanel() {
    const Rec<SGPetOneCS> pet = runningpet();
    // The window depends on the open pet, since the special talents come from its species' row.
    // Without a pet or a row nothing opens.
    const Rec<ResPetData> row = pet ? GetResPet(pet->pet_id) : nullptr;
    if (!row) return;
    List<std::uint32_t> special, common;
    for (const SGKeyValue& entry : row->spc_talent_lst) special.Add(entry.id);
    // The common talents are the whole property table, the same for every pet.
    for (const Rec<ResPetPropertyData>& talent : petPropertrices()) common.Add(talent->id);
    const PetTalentInfoView& window = *CtrlUI->InfoPettalentPanel;
    Show(CtrlUI->InfoPettalentPanel, true);
    // A species without special talents shows this note; its grid is then bound to zero cells.
    Show(window.TalentInfoNull, special.empty());
    ShowInEveryQuality(*window.TalentInfoCells1, special);
    ShowInEveryQuality(*window.TalentInfoCells2, common);
}

void PetSys::ShowInEveryQuality(GridLayoutHelper& grid, const List<std::uint32_t>& talents) {
    // The list is captured by copy, because the caller's lists are locals and a cell may be filled
    // after they are gone. An empty list asks for no cells, so the division by its count below is
    // not reached.
    grid.BindDataSource(talents.Count() * PetTalent_QualityMax, [this, talents](Node& cell, int index) {
        auto talent = Rec<SGPetTalentOneCS>::Make();
        // The grid runs through all talents in one quality before the next. With 4 talents, index
        // 3 is the fourth at quality 1, and index 4 gives 4 % 4 = 0 and 4 / 4 + 1 = 2, the first
        // talent at quality 2.
        talent->id = talents[index % talents.Count()];
        talent->quality = index / talents.Count() + 1;
        // These records are made up for display and do not belong to the player; each is shown at
        // the highest level. The tap handler holds the record, so the tip describes the same
        // talent as the cell.
        talent->level = TalentLevelMax;
        PetCells::FillTalent(*cell.Get<PetTalentItemView>(), talent);
        OnPress(cell, [this, talent] { UpdateTalentDetailPanel(talent); });
    });
}

void PetSys::PetRecruitRateInfoPanel() {
    int total = 0;
    // The weights need not add up to 100; the sum is taken once here and copied into the row
    // callback.
    for (const Weight& quality : petqualityweightMap) total += quality.weight;
    Show(CtrlUI->InfoRecruitRatePanel, true);
    CtrlUI->InfoRecruitRatePanel->RateRows->BindDataSource(
        int(std::size(petqualityweightMap)), [total](Node& row, int index) {
            const auto [quality, weight] = petqualityweightMap[index];
            // The casts keep the fraction that integer division would drop: a weight of 30 in a
            // total of 200 gives 0.15, shown as 15%.
            const std::string share = Format("{0}%", float(weight) / float(total) * 100);
            RecruitRateRowView& view = *row.Get<RecruitRateRowView>();
            SetPicture(view.RateImg, GameItemHelper::GetPetQualityTag(quality));
            // The picture takes the quality itself, the text colour one step higher: quality 3 has
            // tag 3 and colour 4.
            view.RateTxt->SetText(PageText(chanceText, GameItemHelper::GetStringColorByQuality(share, quality + 1)));
        });
}
