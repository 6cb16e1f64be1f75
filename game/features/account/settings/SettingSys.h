#pragma once
// The settings page: who plays, the switches of GameSettings, a few helps, and the login panel of the backup server.
#include "game/core/resources/PageSys.h"

class ServerAccount;
class UISettingPageView;

class SettingSys : public OverlapPageSys<SettingSys, UISettingPageView> {
public:
    SettingSys();
    ~SettingSys() override;
    static void Describe(Class<SettingSys>& c);

    static void OpenOrClosePanel();
    static int ServerID();  // the player's account on the server; 0 without a login
    ServerAccount& GetAccount() const { return *account; }

    // The panel that takes the developers' code. Nothing on the page opens it.
    void OpenGMCode();
    void CloseGMCode();

protected:
    void SysInit() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;

private:
    void BindSwitches();
    void BindLanguages();
    void BindSliders();
    void UpdatePanel();
    void CopyIds();
    void JoinChatGroup();
    void TakeGMCode();

    // The login panel (SettingSysLogin.cpp).
    void BindLogin();
    void BtnLoginClick();
    void Fresh();  // shows the panel
    void DrawLogin();
    void ShowLoginForm();

    std::unique_ptr<ServerAccount> account;
    std::string QQurl;  // the chat group that was offered last
};
