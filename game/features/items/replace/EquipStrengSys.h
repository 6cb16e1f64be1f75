#pragma once
// Shows for a moment the attributes of a set that are not 0, as gains and losses. Only scripts open it.
#include "game/core/resources/PageSys.h"
#include "game/core/types/SGAttrInfo.h"

class UIEquipStrengPanelView;

class EquipStrengSys : public OverlapPageSys<EquipStrengSys, UIEquipStrengPanelView> {
public:
    EquipStrengSys();
    ~EquipStrengSys() override;
    static void Describe(Class<EquipStrengSys>& c);
    static void OpenEquipStreng(const SGAttrInfo& attr);  // nothing when all are 0; an open window starts anew

protected:
    void Draw() override;
    void SysLeave() override;

private:
    List<std::pair<SGAttrEnum, float>> attrs;
};
