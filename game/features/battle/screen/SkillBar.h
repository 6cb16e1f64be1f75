#pragma once
// A button for each skill of the hero: a press casts it, holding it down opens its description.
#include "game/core/framework/Scope.h"
#include "game/features/battle/screen/Figures.h"
#include "game/fight/skills/RoleSkill.h"

class UIBattleView;
class UISkillCellView;
class UISkillDescView;

class SkillBar {
public:
    explicit SkillBar(UIBattleView& view);
    void Update();

private:
    struct Button {
        Ref<SkillInstance> skill;
        Ref<UISkillCellView> cell;
        LastShown<float> seconds;
    };
    void Rebuild(const SkillList& skills);
    void FillCell(UISkillCellView& cell, Ref<SkillInstance> skill);
    static void UpdateButton(Button& button, int mp);
    void Press(Ref<SkillInstance> skill);
    void Describe(Ref<SkillInstance> skill, const Node& above);
    void BindDistance(const SkillInstance& skill);

    UIBattleView& view;
    UISkillDescView& desc;
    std::vector<Button> buttons;
    Scope sliderScope;
};
