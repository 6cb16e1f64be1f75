#pragma once
// The workbench: spends stones on one piece of equipment and changes its main skill. The rules are in Stones.h.
#include <optional>

#include "game/features/common/TabSet.h"
#include "game/features/items/rebuild/Stones.h"
#include "game/features/items/rebuild/Workbench.h"

class UIEquipReBuildItemView;
class UIEquipRebuildView;

class EquipRebuildSys : public PageSys<EquipRebuildSys, UIEquipRebuildView> {
public:
    EquipRebuildSys();
    ~EquipRebuildSys() override;
    static void Describe(Class<EquipRebuildSys>& c);
    // Nothing for a piece that the player does not own. The callback runs when the page is left.
    static void OpenEquipRebuild(const ItemBase& piece, std::function<void()> callback = nullptr);

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;
    void SysLeave() override;

private:
    void BindWindows();
    void BindColors();
    void OfferGuideSteps();
    Routine CloseSoon();
    bool MayOpenSkills() const;

    void UpdatePanel();
    void UpdateRebuildPanel();
    void UpdateStonePanel();
    void UpdateExtraAttr();
    void FillAffix(UIEquipReBuildItemView& line, std::uint32_t affix);
    void SetColorStonePanel();

    void SetStoneCell(Stone stone);  // nothing when it is not listed
    Widget FindStoneCell(Stone stone) const;
    void Rebuild();
    void OpenAutoRebuild();

    ItemBase m_curEquip;
    std::function<void()> OnCallback;
    TabSet tabs;
    MainSkillPanel skills;
    List<Stone> m_cachedList;
    std::optional<Stone> m_selectStone;
    Stones::Colors colors{};
    Routine closing;       // after the guide's try, whose result is looked at first
    double btnCdTime = 0;  // seconds until the next stone may be used
};
