#pragma once
// The page between maps. It drops what the old map held, loads through an empty scene and ends in the battle.
#include "game/core/resources/TransitionSys.h"
#include "views/uiloading/UILoading.h"

class LoadingSys : public TransitionSys<LoadingSys, UILoadingView> {
public:
    static void OnShow3(std::function<void()> first, std::function<Routine()> load, std::function<void()> finish);

    // Of the four paintings, "uisprites/uiloading/0" to "3". Also for the page of the start.
    static void ShowPicture(UILoadingView& page, int picture);
    static void ShowTip(UILoadingView& page);  // one of the loading tips

    void Frame() override;

protected:
    void SysEnter() override;
    void Draw() override;

private:
    Routine Change();
    float fillAmount = 0;
};
