/*
 * Shows one picture until the real clock passes flowTime, then asks the root to close the overlay;
 * leaving forgets the picture but keeps flowTime, so each opening needs a new end.
 */
#include "game/core/resources/AchievementGainSys.h"

#include "engine/scene/Describe.h"

DESCRIBED(AchievementGainSys);

void AchievementGainSys::Describe(Class<AchievementGainSys>& c) {
    c.base<CGameSystem>()
        .field("iconPath", &AchievementGainSys::iconPath)
        .field("iconPathId", &AchievementGainSys::iconPathId)
        .field("flowTime", &AchievementGainSys::flowTime);
}

void AchievementGainSys::Draw() {
    Image& image = *CtrlUI->bgImage;
    // An id wins over a path, and no native size is set for it here.
    if (iconPathId != 0) return UIManager::Instance()->LoadUITextrue(image, iconPathId);
    if (iconPath.empty()) return;
    UIManager::Instance()->LoadUITextrue(image, iconPath);
    image.SetNativeSize();
}

void AchievementGainSys::SysUpdate() {
    if (CtrlUI && Clock::Real() > flowTime) CGameRoot::CloseOverlapState(SystemEnum::AchievementGain);
}

void AchievementGainSys::SysLeave() {
    iconPath.clear();
    iconPathId = 0;
    Page::SysLeave();
}
