#pragma once
// The list of the assist skills that fit one socket of the hero in use. The one that is in it comes first.
// Scripts may show skills of slots in the same window, only to be looked at.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class SkillCache;
class UISkillItemReplaceView;
class UISkillReplacePanelView;
struct SGSkillDetailDataCS;

// The main skill of one slot, with its damage as the hero in use casts it.
struct SkillReplaceInfo {
    SkillReplaceInfo(int index, Rec<SGSkillDetailDataCS> detail, bool used);
    static void Describe(Class<SkillReplaceInfo>& c);

    int index;
    Rec<SGSkillDetailDataCS> skillDataCs;
    Rec<SkillCache> skillData;
    ItemBase itemBase;
    bool used;
};

class SkillReplaceSys : public OverlapPageSys<SkillReplaceSys, UISkillReplacePanelView> {
public:
    SkillReplaceSys();
    ~SkillReplaceSys() override;
    static void Describe(Class<SkillReplaceSys>& c);

    static void OpenSkillReplace(int slot, int hole);  // in place of the other overlays
    // The same with these skills; the one whose `index` is `startIndex` is marked.
    static void OpenSkillReplace(const List<Rec<SkillReplaceInfo>>& skills, int startIndex);

protected:
    void BindFunc() override;
    void Draw() override { UpdatePanel(true); }

private:
    enum class SkillReplaceType { SkillEdit = 1, RoleEquip = 2 };  // for a socket, or the list of a script

    void UpdatePanel(bool backToStart);
    void ListCandidates();
    void FillCandidate(UISkillItemReplaceView& cell, const ItemBase& skill);
    void FillListed(UISkillItemReplaceView& cell, const SkillReplaceInfo& skill) const;
    void PutOn(std::uint32_t skill);
    Ref<Node> FindFirstButton() const;  // that puts an assist in

    SkillReplaceType m_type = SkillReplaceType::SkillEdit;
    int equipSlot = 0, skillHole = 0;
    std::uint32_t guidedSkill = 0;  // leads the list if it is there
    List<ItemBase> m_cachelist;
    List<Rec<SkillReplaceInfo>> m_skilllist;
    int origan_index = 0;
};
