/*
 * Shows the skills of one equipment slot and lets the player raise them, switch auto-casting or go
 * on to the pages that change them. Nearly everything hangs on equipSlot: OpenSys sets it, a press
 * on a tab changes it, and the drawing and the button handlers read it afresh. Changes go out
 * through Net(), and update messages lead back to Draw or, for bag and coins, to DrawCells alone.
 * The red mark is worked out by UpdateRedNode and kept, so SkillRedNode only reads it.
 */
#include "game/features/hero/skills/SkillSys.h"

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/Flight.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/skills/SkillCells.h"
#include "game/features/hero/skills/SkillInfoSys.h"
#include "game/features/hero/skills/SkillReplaceSys.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/WeaponNotes.h"
#include "game/fight/roles/RoleSys.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/items/WornSkills.h"
#include "views/uibag/UIBagItem.h"
#include "views/uiskill/UISkill.h"
#include "views/uiskill/UISkillHole.h"
#include "views/uiskill/UISkillItemWear.h"

DESCRIBED(SkillSys);

namespace {
using SkillRules::mainHole;
constexpr int noSkillText = 10017, howToGetSkillText = 803935;
constexpr std::uint32_t risenEffect = 11000004;
constexpr int slotsWithSkills = 5;
constexpr std::uint32_t socketSteps[] = {5017, 5019};  // of the guide, for the first two sockets

void PlayFx(Node& parent) { Flight::PlayFx(parent, risenEffect, parent.GetPosition(), 1); }
}  // namespace

SkillSys::SkillSys() = default;
SkillSys::~SkillSys() = default;

void SkillSys::Describe(Class<SkillSys>& c) {
    c.base<CGameSystem>()
        .function("OpenSys", &SkillSys::OpenSys)
        .function("CheckAccountRex", &SkillSys::CheckAccountRex)
        .function("UpdateRedNode", &SkillSys::UpdateRedNode)
        .function("SkillRedNode", &SkillSys::SkillRedNode);
}

void SkillSys::OpenSys(int equipSlot) {
    // The slot goes in before the page is switched to, since drawing reads it.
    Instance()->equipSlot = equipSlot;
    CGameRoot::SwitchStateSington(SystemEnum::RoleSkill);
}

void SkillSys::UpdateRedNode() {
    if (!Instance()) return;
    Instance()->m_skillRed = std::ranges::any_of(Net().GetCurrentRoleUsedSkillLst(false, true), [](const auto& worn) {
        return SkillRules::CanImproveAny(worn->slot);
    });
}

bool SkillSys::SkillRedNode() { return Instance() && Instance()->m_skillRed; }

bool SkillSys::CheckAccountRex(const std::string& name) {
    constexpr std::size_t longest = 6;
    // Counted in UTF-32 because such a character takes three bytes in UTF-8, so six of them would
    // count as 18.
    const std::u32string letters = ToUtf32(name);
    return !letters.empty() && letters.size() <= longest &&
           std::ranges::all_of(letters, [](char32_t letter) { return letter >= U'一' && letter <= U'龥'; });
}

// The damage is read when RoleSys says that it has worked it out anew.
void SkillSys::AddListener() {
    scope.Listen(GameMsgID::E_UpdateHero, [this] { Draw(); });
    scope.Listen(GameMsgID::E_UpdateAttr, [this] { UpdateSkillDPS(); });
    scope.Listen(Pb::CNetMsgID::E_UpdateBagItem, [this] { DrawCells(); });
    scope.Listen(Pb::CNetMsgID::E_UpdateCoin, [this] { DrawCells(); });
}

void SkillSys::BindFunc() {
    // Makes the press handler for either raise-all button. The slot is read at the press, not when
    // binding, so it follows the tab chosen since. NoSkill, which DrawTexts sets, tells whether
    // there is a skill to raise.
    const auto raise = [this](List<int> (CNetSys::*all)(int)) {
        return [this, all] {
            if (CtrlUI->NoSkill->IsShown()) return MessageTipSys::ShowMessage(howToGetSkillText);
            ShowRisen((Net().*all)(equipSlot));
        };
    };
    Bind({{CtrlUI->BtnLvUpAll, SoundId::level, raise(&CNetSys::SkillLvUpAll)},
          {CtrlUI->BtnQualityUpAll, SoundId::breakthrough, raise(&CNetSys::SkillQualityUpAll)},
          {CtrlUI->MainSkillSwap, ClickSound::Button, [this] { OpenMainSkill(); }},
          {CtrlUI->AutoBg, ClickSound::Button, [this] { SwitchAutoCast(); }}});
    // The step at index 0 opens socket 0 and the one at index 1 socket 1, so the page needs at
    // least two socket cells.
    for (std::size_t hole = 0; hole < std::size(socketSteps); ++hole)
        GuideSteps::Offer(scope, {{socketSteps[hole], CtrlUI->Holes[hole]->BtnClick,
                                   [this, hole] { SkillReplaceSys::OpenSkillReplace(equipSlot, int(hole)); }}});
}

void SkillSys::Draw() {
    ShowPlayerId(*CtrlUI->PlayerIDText);
    DrawCells();
    DrawTexts();
    UpdateSkillDPS();
}

// Leaves the texts and the damage alone, which lets the bag and coin messages call it without a
// full Draw.
void SkillSys::DrawCells() {
    UpdateRedNode();
    for (int hole = 0; hole < CtrlUI->Holes.Count(); ++hole)
        SkillCells::SetMainSkillItemInfoView(*CtrlUI->Holes[std::size_t(hole)], equipSlot, hole);
    ItemCells::Fill(*CtrlUI->UIBagItem, ItemBase(SkillRules::SkillIn(equipSlot, mainHole)->id, 1), {.showOne = false});
    CtrlUI->MainRed->Show(SkillRules::CanImprove(equipSlot, mainHole));
    const auto layout = Net().GetCurrentRoleSlotSkillData(equipSlot);
    CtrlUI->OnState->Show(layout && layout->isauto);
    // A slot without a layout counts as off, so one of the two pictures is shown in any case.
    CtrlUI->OffState->Show(!CtrlUI->OnState->IsShown());
    DrawTabs();
}

void SkillSys::DrawTabs() {
    auto skills = Net().GetCurrentRoleUsedSkillLst(false, true);
    // Pads with null entries but never cuts: 3 skills make 5 cells and 7 make 7. A null entry
    // becomes an empty tab that ignores presses.
    skills.resize(std::size_t(std::max(skills.Count(), slotsWithSkills)));
    CtrlUI->WearSkills->BindDataSource(skills.Count(), [this, skills](Node& item, int index) {
        const auto& worn = skills[std::size_t(index)];
        UISkillItemWearView& cell = *item.Get<UISkillItemWearView>();
        SkillCells::SetSkillItemWearInfoView(cell, worn);
        cell.SelectBg->Show(worn && worn->slot == equipSlot);
        OnPress(cell.NormalBg, [this, worn] {
            if (!worn) return;
            equipSlot = worn->slot;
            Draw();
            // Takes the description that was scrolled for the previous skill back to its start.
            CtrlUI->ArraySkillGrid->content->SetAnchoredPosition(Vec2(0));
        });
    });
}

void SkillSys::DrawTexts() {
    const auto skill = SkillRules::SkillIn(equipSlot, mainHole);
    const ItemBase item(skill->id, 1);
    // An id with no stone row counts as no skill. The return below keeps the tag from being read
    // through a null pointer, and showing NoSkill also makes the raise buttons answer with a hint.
    const bool known = bool(item.skillStoneTab);
    for (const Widget part :
         {Widget(CtrlUI->StageImage), Widget(CtrlUI->OriganSkillText), Widget(CtrlUI->ArraySkillGrid)})
        part->Show(known);
    CtrlUI->NoSkill->Show(!known);
    if (!known) return CtrlUI->SkillNameText->SetText(PageText(noSkillText));
    const bool suitsWeapon = WornSkills::WorksNow(skill->id);
    // The warning joins the name before colouring, so both take the colour of the skill's quality.
    const std::string name = item.ItemName() + (suitsWeapon ? "" : PageText(WeaponNotes::wrongWeaponText));
    CtrlUI->SkillNameText->SetText(GameItemHelper::GetStringColorByQuality(name, int(item.ItemQuality())));
    CtrlUI->MainLvText->SetText(SkillCells::StageOf(*skill));
    CtrlUI->OriganSkillText->SetText(PageText(TextId::skillLevel, skill->level));
    CtrlUI->SkillTagText->SetText(PageText(TextId::skillType, SuitCells::TagWords(item.skillStoneTab->tag())));
    CtrlUI->SkillAttrText->SetText(AppHelper::GetSkillsDesc(*Net().GetCurrentRoleSlotSkillData(equipSlot)));
}

void SkillSys::UpdateSkillDPS() {
    CtrlUI->DPSText->SetText(SuitCells::DamageLine(RoleSys::Instance()->GetSkillData(equipSlot)));
}

void SkillSys::ShowRisen(const List<int>& positions) {
    for (const int position : positions) {
        // Positions count filled sockets, so they must be turned into socket numbers before a cell
        // is picked. The main skill has no cell among Holes, and its effect plays on the swap
        // button instead.
        const int hole = SkillRules::HoleOfPosition(equipSlot, position);
        if (hole < CtrlUI->Holes.Count())
            PlayFx(hole == mainHole ? *CtrlUI->MainSkillSwap : *CtrlUI->Holes[std::size_t(hole)]->skillupfx);
    }
}

void SkillSys::OpenMainSkill() { SkillInfoSys::OpenSkillInfo(equipSlot, mainHole, true, true, false); }

// Asks for the opposite of the stored flag and leaves the pictures to DrawCells. A slot without a
// layout is ignored.
void SkillSys::SwitchAutoCast() {
    if (const auto layout = Net().GetCurrentRoleSlotSkillData(equipSlot))
        Net().OpenOrCloseAutoSkill(equipSlot, !layout->isauto);
}
