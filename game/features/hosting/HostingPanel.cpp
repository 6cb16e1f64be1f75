/*
 * Gives a hosting window its shared behaviour between Open and Close. Open binds the buttons,
 * hides the battle screen's own and listens for map changes through the window's scope;
 * UpdateAdBuff is called repeatedly to refresh the two buff buttons. SetCloseScreen switches
 * picture, drawing pace and sound together. `view` marks the panel as open, so calls outside that
 * span do nothing.
 */
#include "game/features/hosting/HostingPanel.h"

#include "engine/device/DrawPace.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/battle/UIBattleSys.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/hud/AdBuffTimer.h"
#include "game/features/shop/AdBuffSys.h"
#include "game/fight/display/CameraMotion.h"
#include "game/player/CNetSys.h"
#include "views/uimap/UIHostPanel.h"

namespace {
constexpr int endFirstText = 100134;

void ShowBuff(const Ref<UIAdBuffButtonView>& button, AdBuffTypeEnum kind) {
    // A locked buff is hidden, and its time is not drawn.
    Show(button, IsAdBuffUnlocked(kind));
    if (IsAdBuffUnlocked(kind)) ShowAdBuffTime(*button, kind);
}

void OpenBattleButtons(bool open) { UIBattleSys::Instance()->OpenOrCloseBtnPanel(open); }
}  // namespace

HostingPanel::HostingPanel() = default;
HostingPanel::~HostingPanel() = default;

void HostingPanel::Open(Scope& scope, Ref<UIHostPanelView> panel) {
    view = panel;
    using enum AdBuffTypeEnum;
    // The background is bound as a button only to answer taps with a message.
    buttons.Bind({{view->MohuBgImg, ClickSound::Close, [] { MessageTipSys::ShowMessage(endFirstText); }},
                  {view->BtnAdBuff->Press, ClickSound::Button, [] { AdBuffSys::OpenSys(E_AttrBuff); }},
                  {view->BtnAdDropBuff->Press, ClickSound::Button, [] { AdBuffSys::OpenSys(E_DropBuff); }},
                  {view->CloseScreenBtn, ClickSound::Button, [this] { SetCloseScreen(true); }},
                  {view->BackBtn, ClickSound::Button, [this] { SetCloseScreen(false); }}});
    // A change of map brings the picture and the battle screen's buttons back.
    scope.Listen(GameMsgID::E_EnterMap, [this] {
        if (!view) return;
        OpenBattleButtons(false);
        // The flag is still set after the change, so darkness is applied in full once more.
        if (isCloseScreen) SetCloseScreen(true);
    });
    view->BlackMask->Show(false);
    OpenBattleButtons(false);
    UpdateAdBuff();
}

void HostingPanel::Close() {
    if (!view) return;
    // Must come before `view` is dropped, since SetCloseScreen uses it.
    if (isCloseScreen) SetCloseScreen(false);
    OpenBattleButtons(true);
    buttons.Release();
    view = nullptr;
}

void HostingPanel::UpdateAdBuff() {
    if (!view) return;
    ShowBuff(view->BtnAdBuff, AdBuffTypeEnum::E_AttrBuff);
    ShowBuff(view->BtnAdDropBuff, AdBuffTypeEnum::E_DropBuff);
}

void HostingPanel::SetCloseScreen(bool dark) {
    isCloseScreen = dark;
    view->BlackMask->Show(dark);
    DrawPace::SetResting(dark);
    if (const auto camera = CameraMotion::Instance()) camera->ShowMap(!dark);
    // Light brings back only what the player's settings allow: with music off and sound on, just
    // the sound returns.
    AudioMgr::TurnOnBgAudio(!dark && Net().GetMusicOnOff());
    AudioMgr::TurnOnAudio(!dark && Net().GetSoundOnOff());
}
