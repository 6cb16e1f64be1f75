#pragma once
// The window in which gems, chips of stones and materials are composed in batches.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"
#include "game/features/items/bag/Composition.h"

class UIGemCompPanelView;

class GemCompSys : public OverlapPageSys<GemCompSys, UIGemCompPanelView> {
public:
    GemCompSys();
    ~GemCompSys() override;
    static void Describe(Class<GemCompSys>& c);
    static void OpenGemComp() { CGameRoot::OverlapState(SystemEnum::GemComp); }
    static void OpenForChips();

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override { tabs.Open(TabType::Fusion_Gem); }

private:
    void DrawList(bool backToStart);

    TabSet tabs;
    List<Composition> m_cachelist;
};
