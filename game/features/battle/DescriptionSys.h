#pragma once
// Tells the player once, for a few seconds, of the curse that lies on the road from a certain map on.
#include "game/core/resources/PageSys.h"

class UIDescriptionView;

class DescriptionSys : public OverlapPageSys<DescriptionSys, UIDescriptionView> {
public:
    DescriptionSys();
    ~DescriptionSys() override;
    static void Describe(Class<DescriptionSys>& c);

    // Closes the other overlays. Nothing for a map where no curse begins, or whose curse he has seen.
    static void OpenCurse(std::uint32_t mapId);
    static void OpenReachedCurse();  // the same for the last one that the main line has reached

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    std::uint32_t curseID = 0;
};
