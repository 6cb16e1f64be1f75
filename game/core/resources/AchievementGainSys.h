#pragma once
// A banner with one picture, for some seconds. Gaining a title opens none: OpenSys is what is called then, and it is
// quiet. A script that wants the banner sets the picture and the end, and opens overlay 1004.
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/UIAchievementGainPage.h"

class AchievementGainSys : public OverlapPageSys<AchievementGainSys, UIAchievementGainPageView> {
public:
    static void Describe(Class<AchievementGainSys>& c);
    static void OpenSys(std::string_view iconPath) {}
    static void OpenSys(std::uint32_t iconPathId) {}

    std::string iconPath;
    std::uint32_t iconPathId = 0;  // instead of the path, unless 0
    double flowTime = 0;           // real time since the start at which it closes

protected:
    void Draw() override;
    void SysUpdate() override;
    void SysLeave() override;
};
