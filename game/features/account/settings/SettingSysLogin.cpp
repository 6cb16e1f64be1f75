/*
 * Runs the login panel that lies inside the settings page. Buttons hand the typed texts to
 * ServerAccount, which reports back through its events, and the panel is then drawn from the
 * account's state. Fresh picks between the login form and the view after login, and DrawLogin
 * fills the latter. The panel keeps no state of its own.
 */
#include "game/features/account/settings/ServerAccount.h"
#include "game/features/account/settings/SettingSys.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/player/platform/DeviceBaseControl.h"
#include "views/uisetting/UISettingPage.h"

namespace {
constexpr int deviceText = 10887, lastBackupText = 10888;

// The number 0 stands for no message and must not be looked up as a page text.
std::string TextOrNothing(int pageText) { return pageText != 0 ? PageText(pageText) : ""; }
}  // namespace

// Requires the account made in SysInit. The lambdas hold their own Ref to the panel view.
void SettingSys::BindLogin() {
    const Ref<UILoginPanelView> v = CtrlUI->LoginPanel;
    const auto hide = [v] { Show(v, false); };
    const auto audit = [this, v](bool approved) { account->AuditResutlt(approved, v->AccountNum->GetText()); };
    constexpr ClickSound silent = ClickSound::None;
    Bind({{CtrlUI->BtnLogin, silent, [this] { BtnLoginClick(); }},
          {v->CloseLogin, silent, hide},
          {v->LoginShade, silent, hide},
          {v->LoginBtnOne, silent,
           [this, v] { account->Login(v->AccountInput->GetText(), v->PasswordInput->GetText()); }},
          {v->ReLoginBtn, silent, [this] { ShowLoginForm(); }},
          {v->MoveRequestBtn, silent, [this] { account->MoveRequest(); }},
          {v->MoveResultCheckBtn, silent, [this] { account->MoveRequest(); }},
          {v->BackupBtn, silent, [this] { account->BackupRequest(); }},
          {v->AuditDownloadBtn, silent,
           [this, v] { account->AuditDownload(v->AccountNum->GetText(), v->AccountName->GetText()); }},
          {v->AuditYesBtn, silent, [audit] { audit(true); }},
          {v->AuditNoBtn, silent, [audit] { audit(false); }}});
    // An answer goes through Fresh and so opens the panel even if it was hidden meanwhile, while
    // onChanged only rewrites its contents.
    scope.Listen(account->onAnswered, [this] { Fresh(); });
    scope.Listen(account->onChanged, [this] { DrawLogin(); });
    scope.Listen(account->onFoundId, [v](int id) { v->AccountNum->SetText(ToText(id)); });
}

// The known state is shown first; the stored login then brings its result through onAnswered.
void SettingSys::BtnLoginClick() {
    if (!CtrlUI) return;
    Fresh();
    account->LoginAsStored();
}

void SettingSys::Fresh() {
    Show(CtrlUI->LoginPanel, true);
    if (!account->userInfo.loginverity) return ShowLoginForm();
    Show(CtrlUI->LoginPanel->EmptyState, false);
    Show(CtrlUI->LoginPanel->AfterLogin, true);
    DrawLogin();
}

// Also serves ReLoginBtn: the form appears with the stored name and password, and the present
// login data stays untouched.
void SettingSys::ShowLoginForm() {
    const UILoginPanelView& v = *CtrlUI->LoginPanel;
    Show(v.EmptyState, true);
    Show(v.AfterLogin, false);
    v.AccountInput->SetText(account->userInfo.name);
    v.PasswordInput->SetText(account->userInfo.pwd);
}

void SettingSys::DrawLogin() {
    const UILoginPanelView& v = *CtrlUI->LoginPanel;
    const DateTime backup = ServerAccount::LastBackup();
    Show(v.AuditObj, account->userInfo.IsAuditor());
    Show(v.NormalObj, !account->userInfo.IsAuditor());
    v.UserName->SetPlainText(account->userInfo.name);
    v.BindDeviceID->SetText(PageText(deviceText) + DeviceBaseControl::DeviceUUID());
    v.LastBackupTime->SetText(backup.IsNil() ? PageText(TextId::noBackup) : PageText(lastBackupText) + backup.Text());
    v.WarnText2->SetText(TextOrNothing(account->StateText()));
    v.AuditInfo->SetText(TextOrNothing(account->auditText));
    // While a move is under way the usual functions give place to the check button, which sends
    // the same MoveRequest.
    Show(v.AfterLoginFuncs, !account->IsMoving());
    Show(v.MoveResultCheckBtn, account->IsMoving());
}
