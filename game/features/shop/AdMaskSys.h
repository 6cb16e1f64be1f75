#pragma once
// Covers the game while a video loads and plays, and tells how far the next free one is. The controller of the videos
// opens and closes it; for a video that never reports back it closes by itself.
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/UIAdMask.h"

class AdMaskSys : public OverlapPageSys<AdMaskSys, UIAdMaskView> {
public:
    static void Describe(Class<AdMaskSys>& c);
    static void OpenAdMask();
    static void CloseAdMask();
    Routine OpenAdMaskEditor();  // for development: completes the request in hand without a video

protected:
    void Draw() override;
    void SysUpdate() override;
    void SysLeave() override;

private:
    void ShowTime();
    double startTime = 0;  // unscaled, since the video stands still as well while the device sleeps
};
