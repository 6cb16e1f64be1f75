#pragma once
// Changes the main skill of one piece, and closes.
#include "game/features/items/rebuild/Workbench.h"

class UISkillRebuildView;

class SkillRebuildSys : public PageSys<SkillRebuildSys, UISkillRebuildView> {
public:
    SkillRebuildSys();
    ~SkillRebuildSys() override;
    static void Describe(Class<SkillRebuildSys>& c);
    // Nothing for an empty item. The callback runs when the page is left.
    static void OpenSkillRebuild(const ItemBase& piece, std::function<void()> callback = nullptr);

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    ItemBase m_curEquip;
    std::function<void()> OnCallback;
    MainSkillPanel skills;
};
