#pragma once
// Four buffs of one kind, of which a video starts the chosen one. The offer stays until a buff is taken, so closing and
// opening draws no better one. The slots and their rules are AdInfo.
#include <map>

#include "game/core/resources/PageSys.h"
#include "game/core/types/TableEnums.h"
#include "views/uibag/uiadbuff.h"

struct ResAdBuffData;

class AdBuffSys : public OverlapPageSys<AdBuffSys, UIAdBuffView> {
public:
    static void Describe(Class<AdBuffSys>& c);
    // While the slot of the kind holds a buff, no page opens: the video extends that one.
    static void OpenSys(AdBuffTypeEnum adtype);

protected:
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;

private:
    struct AdBuffCfg {
        List<Rec<ResAdBuffData>> showCfg;
        int index = 0;  // of the selected one
    };
    static void Close();
    void Takeon(AdBuffTypeEnum kind, const Rec<ResAdBuffData>& buff);
    Rec<ResAdBuffData> Selected();
    void Select(int index);

    std::map<AdBuffTypeEnum, AdBuffCfg> adBuffDict;
    AdBuffTypeEnum m_currentType = AdBuffTypeEnum::E_AttrBuff;
    double closeTime = 0;  // unscaled time
};
