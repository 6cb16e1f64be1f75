#pragma once
// Presents one pet over whatever page is open.
#include "game/core/resources/PageSys.h"
#include "views/uipet/UIPetGainPanel.h"

class PetGainSys : public OverlapPageSys<PetGainSys, UIPetGainPanelView> {
public:
    static void Describe(Class<PetGainSys>& c);
    static void OpenPetGainSys(std::uint32_t petid);  // closes every other overlay

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    std::uint32_t petId = 0;
};
