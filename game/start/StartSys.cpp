/*
 * Runs the title page: it applies the language, keeps the agreement toggles in step with the
 * stored answer, and leads into the scene "_app". Started wires the buttons and restores the
 * stored state. StartGame goes in directly if the story has been shown before; otherwise ShowStory
 * plays it, and either its end or ClosePage enters the game. What has to outlast a run goes
 * through SGPrefs.
 */
#include "game/start/StartSys.h"

#include "engine/scene/Describe.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/LanguageSwitchers.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/widgets/PageTexts.h"
#include "game/player/platform/DeviceBaseControl.h"
#include "game/start/TitleStage.h"

DESCRIBED(StartSys);

namespace {
constexpr const char *accepted = "HasReadXieyi", *storyShown = "ShowStory", *languageSetting = "LanguageSetting";
constexpr double skipAfter = 3, storySeconds = 20;
constexpr int languageCount = 3;

void EnterGame() { Scenes::Load("_app"); }
}  // namespace

void StartSys::Describe(Class<StartSys>& c) { c.base<StartSysBase>(); }

void StartSys::Started() {
    UseLanguage();
    BindFunc();
    Accept(SGPrefs::GetBool(accepted, false));
    // Nobody is asked for a right that he gave already.
    fileRequest->GetNode().Show(!DeviceBaseControl::CheckHasExternalPermission());
}

void StartSys::BindFunc() {
    AddTogListener(HasReadTog, [this](bool) { OnOutToggleValue(); });
    // Goes through SetOn and not SetOnSilently: the toggle's listener has to run, since that is
    // how a tap here reaches Accept.
    UIEventListener::Get(IHaveRead)->onClick = [this] { HasReadTog->SetOn(!HasReadTog->IsOn()); };
    AddTogListener(XieyiReadTog, [this](bool on) { OnYonghuToggleValue(on); });
    AddTogListener(YinsiReadTog, [this](bool on) { OnYinsiToggleValue(on); });
    AddBtnListener(XieyiLink, [this] { OpenYonghuPanel(); });
    AddBtnListener(XieyiClose, [this] { CloseYonghuPanel(); });
    AddBtnListener(YinsiLink, [this] { OpenYinSiPanel(); });
    AddBtnListener(YinsiClose, [this] { CloseYinSiPanel(); });
    AddBtnListener(StartBtn, [this] { StartGame(); });
    AddBtnListener(CloseBtn, [this] { ClosePage(); });
    AddBtnListener(fileRequest, [this] { Request_Android(); });
    AddBtnListener(LanguageBtn, [this] { ChangeLanguage(); });
}

void StartSys::Accept(bool on) {
    SGPrefs::SetBool(accepted, on);
    // Silently, or the toggles would call Accept again through their listeners.
    for (const Ref<Toggle>& toggle : {HasReadTog, XieyiReadTog, YinsiReadTog}) toggle->SetOnSilently(on);
    if (on) MessageTip->Show(false);
}

void StartSys::Close(const Ref<Node>& panel) {
    panel->Show(false);
    MessageTip->Show(false);
}

void StartSys::UseLanguage() {
    const Ref<PlatformControl> control = PlatformControl::Instance();
    if (!control) return;
    SetCurrentLanguage(control->currentLanguage);
    PageTexts::Use(control->currentLanguage);
}

void StartSys::ChangeLanguage() {
    const Ref<PlatformControl> control = PlatformControl::Instance();
    control->currentLanguage = Language((int(control->currentLanguage) + 1) % languageCount);
    // Saved one higher than the enum value: from 2 the next is (2 + 1) % 3 = 0, which is stored as
    // 1.
    SGPrefs::SetInt(languageSetting, int(control->currentLanguage) + 1);
    UseLanguage();
}

void StartSys::StartGame() {
    const bool mustAccept = PlatformControl::Instance()->currentPlat == GamePlatform::Platform_China;
    if (mustAccept && !SGPrefs::GetBool(accepted, false)) return MessageTip->Show(true);
    if (SGPrefs::GetBool(storyShown, false)) return EnterGame();
    ShowStory();
}

Routine StartSys::ShowStory() {
    BanFx->Show(false);
    StoryPanel->Show(true);
    // Set at the beginning, so a player who skips the story or quits during it is not shown it
    // again.
    SGPrefs::SetBool(storyShown, true);
    // Tell is not awaited: it runs beside the waits below, whose 3 + 17 seconds equal the length
    // of its four chapters. Without a stage the page waits just as long and then enters.
    if (auto* stage = Scenes::FindFirst<TitleStage>()) stage->Tell(StoryText, Curtain);
    co_await RealSeconds(skipAfter);
    CloseBtn->GetNode().Show(true);
    co_await RealSeconds(storySeconds - skipAfter);
    EnterGame();
}

void StartSys::ClosePage() {
    StopRoutines();  // the story's end would enter again
    EnterGame();
}

void StartSys::Request_Android() {
    if (!DeviceBaseControl::CheckHasExternalPermission()) DeviceBaseControl::RequestStoragePermission();
    fileRequest->GetNode().Show(!DeviceBaseControl::CheckHasExternalPermission());
}
