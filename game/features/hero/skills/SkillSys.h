#pragma once
// The skill page. Skills live on equipment: each worn piece that carries one is a tab, and the chosen one stands among
// the sockets for its assists.
#include "game/core/resources/PageSys.h"

class UISkillView;

class SkillSys : public PageSys<SkillSys, UISkillView> {
public:
    SkillSys();
    ~SkillSys() override;
    static void Describe(Class<SkillSys>& c);

    static void OpenSys(int equipSlot);
    static void UpdateRedNode();
    static bool SkillRedNode();  // a worn skill or assist could rise, as of the last UpdateRedNode
    static bool CheckAccountRex(const std::string& name);  // one to six Chinese characters

protected:
    void SysInit() override { UpdateRedNode(); }
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void DrawCells();
    void DrawTabs();
    void DrawTexts();
    void UpdateSkillDPS();
    void ShowRisen(const List<int>& positions);
    void OpenMainSkill();
    void SwitchAutoCast();

    int equipSlot = 0;
    bool m_skillRed = false;
};
