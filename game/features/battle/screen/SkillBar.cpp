/*
 * Mirrors the hero's used skills as a row of buttons and describes one on a long press. Update
 * compares the row with the hero's list, rebuilds it when they differ, and then sets each button's
 * mask, mana sign and seconds from its skill. A press casts or stops a skill through the hero. The
 * description also holds the switch for automatic use and the slider for the distance, which is
 * kept in the preferences under the skill's id.
 */
#include "game/features/battle/screen/SkillBar.h"

#include "engine/device/Preferences.h"
#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Skills.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Rounding.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/CNetSys.h"
#include "views/uibattle/UIBattle.h"
#include "views/uibattle/UISkillCell.h"
#include "views/uibattle/UISkillDesc.h"

namespace {
constexpr int keepsGoingText = 10086, reservesText = 10087, costsText = 10088, freeText = 10089;
constexpr float leastDistance = 1, firstDistanceShare = 0.8f;
constexpr float descMargin = 12;
constexpr float noTime = -1, endlessTime = -2;  // what a button shows in place of seconds
// An aura runs for hours: under the dark mask it would look switched off.
constexpr Color coolingMask{0.03f, 0.02f, 0.02f, 0.72f}, runningMask{1, 0.9f, 0.55f, 0.3f};

std::string GetSkillName(const ResItemData& item, std::uint32_t id) {
    // An id in the skill table gives the plain name. Others are looked up among the learned skills
    // and bear their level, or 0 if not learned.
    if (GetRecordById<ResSkillData>(id)) return item.name();
    const Rec<SGSkillDataOneCS> learned = Net().GetRoleUnLockedSkillData(id);
    return Format("{0}(Lv.{1})", item.name(), learned ? learned->level : 0);
}

std::string GetCostText(const SkillInstance& skill) {
    // A cost of at least 1 comes first, then mana held in reserve; a skill with neither is called
    // free.
    if (skill.mp >= 1) return PageText(costsText, skill.mp);
    return skill.mpstay > 0 ? PageText(reservesText, skill.mpstay) : PageText(freeText);
}
}  // namespace

SkillBar::SkillBar(UIBattleView& view) : view(view), desc(*view.SkillDescPanel) { Rebuild({}); }

void SkillBar::Update() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return;
    const SkillList& skills = hero->m_roleSkill->GetUsedSkills();
    // Order counts as well as content, so two skills that change places also rebuild the row.
    if (!std::ranges::equal(skills, buttons, {}, {}, &Button::skill)) Rebuild(skills);
    for (Button& button : buttons) UpdateButton(button, hero->m_roleData->MP);
}

void SkillBar::Rebuild(const SkillList& skills) {
    // The open description may belong to a skill that is about to leave the row.
    Show(desc.GetNode(), false);
    buttons.clear();
    // The grid only makes the cells here; they are filled below, where each is also paired with
    // its skill for UpdateButton.
    view.SkillTab->BindDataSource(skills.Count(), [](Node&, int) {});
    for (int i = 0; i < skills.Count(); ++i) {
        buttons.push_back({skills[std::size_t(i)], view.SkillTab->Find(i)->Get<UISkillCellView>()});
        FillCell(*buttons.back().cell, buttons.back().skill);
    }
}

void SkillBar::FillCell(UISkillCellView& cell, Ref<SkillInstance> skill) {
    const Rec<ResItemData> item = AppHelper::GetItemData(skill->skillid);
    // A skill without an item record keeps its place but stays hidden, so cells and buttons still
    // share their index.
    cell.GetNode().Show(bool(item));
    if (!item) return;
    SetItemIcon(cell.SkillIcon, skill->skillid);
    SetPicture(cell.SkillType, GameItemHelper::GetBattleSkillType(*item));
    UIEventListener& listener = *UIEventListener::Get(cell.ClickBtn);
    listener.onClick = [this, skill] { Press(skill); };
    listener.onLongPress = [this, skill](Node& pressed) { Describe(skill, pressed); };
}

void SkillBar::UpdateButton(Button& button, int mp) {
    const SkillInstance& skill = *button.skill;
    const UISkillCellView& cell = *button.cell;
    const bool cools = skill.IsValid && skill.IsInCD();
    // Cooling goes before running, and an invalid skill does neither, so at most one of the two is
    // true.
    const bool runs = skill.IsValid && !cools && skill.Isusing;
    cell.SkillIcon->SetGrey(!skill.IsValid);
    cell.AutoSkill->Show(skill.IsValid && skill.isAuto());
    cell.mp->Show(skill.IsValid && !cools && !runs && skill.mp > mp);
    cell.CDMask->SetColor(runs ? runningMask : coolingMask);
    // With 3 of 12 seconds left a quarter is covered. A running skill is covered whole, under the
    // lighter colour; otherwise the mask is empty.
    cell.CDMask->SetFill(cools && skill.TotalCD > 0 ? skill.CD() / skill.TotalCD : runs ? 1 : 0);

    // The marks for no time and endless time are negative, so they cannot be taken for seconds
    // left. Rounding first keeps the text unchanged between two shown values.
    const float time = cools ? RoundSecondsLeft(skill.CD()) : runs && skill.IsContinueSkill() ? endlessTime : noTime;
    if (button.seconds.Take(time)) cell.CDTime->SetText(time == noTime ? "" : time == endlessTime ? "∞" : ToText(time));
}

void SkillBar::Press(Ref<SkillInstance> skill) {
    Show(desc.GetNode(), false);
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!skill || !hero) return;
    // Told before the cooldown is looked at, so a press with the wrong weapon gets its message
    // even while the skill cools.
    if (!skill->IsValid) return MessageTipSys::ShowMessage(SharedText::wrongWeapon);
    if (skill->IsInCD()) return;
    // A second press ends a skill that keeps going; in all other cases the hero walks into reach
    // and casts.
    if (skill->IsContinueSkill() && skill->Isusing)
        hero->m_roleSkill->StopSkill(skill);
    else
        hero->m_roleAi->MoveToAndCastSkill(skill);
}

void SkillBar::Describe(Ref<SkillInstance> skill, const Node& above) {
    if (!skill) return;
    // The item must exist: FillCell sets the long press only after it has found one.
    const ResItemData& item = *AppHelper::GetItemData(skill->skillid);
    desc.AdNameText->SetText(GetSkillName(item, skill->skillid));
    desc.AdCDText->SetText(skill->IsContinueSkill() ? PageText(keepsGoingText)
                                                    : PageText(TextId::cooldown, Format("{0:0.0}", skill->TotalCD)));
    desc.AdMpCost->SetText(GetCostText(*skill));
    desc.AdDescText->SetText(item.desc());
    desc.OnState->Show(skill->isAuto());
    desc.OffState->Show(!skill->isAuto());
    // The slot and the wished state are fixed when the description opens. The press closes it, so
    // the next opening reads the state afresh.
    OnPress(desc.AutoBg, [this, slot = skill->slot(), on = !skill->isAuto()] {
        Net().OpenOrCloseAutoSkill(slot, on);
        Show(desc.GetNode(), false);
    });
    BindDistance(*skill);

    Rect& panel = *desc.GetNode().GetRect();
    // The panel stays inside the view: widths of 1920 and 600 leave (1920 - 600) / 2 - 12 = 648 to
    // either side of the middle.
    const float room = (view.GetNode().GetRect()->GetWidth() - panel.GetWidth()) / 2 - descMargin;
    panel.SetAnchoredPosition({std::clamp(above.GetPosition().x, -room, room), panel.GetAnchoredPosition().y});
    Show(desc.GetNode(), true);
}

// How near to its target the hero goes for this skill. The preference bears the skill's id.
void SkillBar::BindDistance(const SkillInstance& skill) {
    // At least 1, so that the slider's range cannot turn round for a skill of very short reach.
    const float most = std::max(Float1(skill.skilldist), leastDistance);
    // A stored 9 is cut to 7 if the skill now reaches only 7. A missing preference reads as 0 and
    // is not written.
    if (Preferences::GetFloat(skill.id_str, 0) > most) Preferences::SetFloat(skill.id_str, most);
    // The former listener writes under the former skill's id, so it must end before the slider is
    // set for this one.
    sliderScope.End();
    desc.SliderDist->SetRange(leastDistance, most);
    // Without a preference the slider starts at 0.8 of the reach, 8 for a skill of 10. Setting it
    // silently stores nothing until the player moves it.
    desc.SliderDist->SetValueSilently(Preferences::GetFloat(skill.id_str, firstDistanceShare * most));
    desc.TextDist->SetText(ToText(Float1(desc.SliderDist->GetValue())));
    sliderScope.Listen(desc.SliderDist->onValueChanged, [this, key = skill.id_str](float value) {
        Preferences::SetFloat(key, Float1(value));
        desc.TextDist->SetText(ToText(Float1(value)));
    });
}
