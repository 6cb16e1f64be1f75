#pragma once
// The book of all skills: which the player has learned, their one-time rewards, and which can be raised. The lists
// themselves are SkillCatalogue's.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"

class UISkillBookPageView;

class SkillBookSys : public PageSys<SkillBookSys, UISkillBookPageView> {
public:
    SkillBookSys();
    ~SkillBookSys() override;
    static void Describe(Class<SkillBookSys>& c);
    static void OpenSkillBookPanel() { CGameRoot::OverlapState(SystemEnum::SkillBook); }

    static void UpdateSkillBookRedNode();
    static bool SkillBookRedNode() { return Instance() && !Instance()->redTabs.empty(); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override { tabs.Open(TabType::SkillBook_Normal); }

private:
    void UpdateSkillBook();
    void FillCell(Node& cell, const ResItemData& skill);

    TabSet tabs;
    List<TabType> redTabs;  // where a reward waits or a skill can be raised; Null for a skill that is on no tab
};
