#pragma once
// The list of the assist skills that fit one socket of the hero in use. The one that is in it comes first.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class UISkillItemReplaceView;
class UISkillReplacePanelView;

class SkillReplaceSys : public OverlapPageSys<SkillReplaceSys, UISkillReplacePanelView> {
public:
    SkillReplaceSys();
    ~SkillReplaceSys() override;
    static void Describe(Class<SkillReplaceSys>& c);

    static void OpenSkillReplace(int slot, int hole);  // in place of the other overlays

protected:
    void BindFunc() override;
    void Draw() override { UpdatePanel(true); }

private:
    void UpdatePanel(bool backToStart);
    void Fill(UISkillItemReplaceView& cell, int index);
    void PutOn(std::uint32_t skill);
    Ref<Node> FindButton(std::uint32_t skill) const;

    int equipSlot = 0, skillHole = 0;
    std::uint32_t guidedSkill = 0;  // leads the list, whatever the socket's colour
    List<ItemBase> m_cachelist;
};
