#pragma once
// One text over a dark page until it is closed, while the player has to wait.
#include "game/core/resources/PageSys.h"
#include "views/uiprogress/UIMaskPage.h"

class UIMaskSys : public OverlapPageSys<UIMaskSys, UIMaskPageView> {
public:
    static void Describe(Class<UIMaskSys>& c);
    static void OpenSys(std::string text);
    static void CloseSys() { CGameRoot::CloseOverlapState(SystemEnum::UIMask); }

protected:
    void Draw() override { CtrlUI->Content_Text->SetText(m_content); }

private:
    std::string m_content;
};
