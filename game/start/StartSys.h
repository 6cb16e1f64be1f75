#pragma once
// The title page: both agreements, and the way into the game. A new player is told the story of the road first.
#include "views/uistart/UIStart.h"

class StartSys : public StartSysBase {
public:
    static void Describe(Class<StartSys>& c);

    // Any of the three toggles stands for both agreements.
    void OnOutToggleValue() { Accept(HasReadTog->IsOn()); }
    void OnYonghuToggleValue(bool on) { Accept(on); }
    void OnYinsiToggleValue(bool on) { Accept(on); }
    void OpenYonghuPanel() { XieYiPanel->Show(true); }
    void CloseYonghuPanel() { Close(XieYiPanel); }
    void OpenYinSiPanel() { YinsiPanel->Show(true); }
    void CloseYinSiPanel() { Close(YinsiPanel); }
    void StartGame();
    void ClosePage();  // the rest of the story
    void Request_Android();

    void Started() override;

private:
    void BindFunc();
    void Accept(bool on);
    void Close(const Ref<Node>& panel);
    void UseLanguage();
    void ChangeLanguage();
    Routine ShowStory();
};
