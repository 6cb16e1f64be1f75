/*
 * Fills the settings page, stores what the player changes on it and registers the page's functions
 * by name. SysInit has to make the account before BindFunc runs, because BindLogin listens to that
 * account. The handlers of toggles and sliders write straight to GameSettings or Net(), so there
 * is no step of confirming. Draw decides which optional parts are visible and ends in UpdatePanel,
 * which writes the texts and runs again when the language is set. Between those calls SysUpdateOne
 * refreshes the clock alone.
 */
#include "game/features/account/settings/SettingSys.h"

#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "game/core/framework/CUility.h"
#include "game/core/framework/DebugConsole.h"
#include "game/core/framework/GameConstMgr.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/FileHelper.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/account/settings/ServerAccount.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/hud/MonthCardFrame.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/account/DeveloperGifts.h"
#include "game/player/platform/DeviceBaseControl.h"
#include "game/player/platform/GameSettings.h"
#include "game/player/platform/RemoteSetControl.h"
#include "views/uisetting/UISettingPage.h"

DESCRIBED(SettingSys);

namespace {
using View = UISettingPageView;
// Longer ids are cut to this many characters before the dots are added. The login panel shows the
// same id in full.
constexpr std::size_t shownOfDeviceId = 15;

namespace text {
constexpr int playerId = 10091, deviceId = 10092, online = 10093, firstDay = 10308, offline = 10200, now = 10225;
constexpr int withDays = 10032, lastBackup = 10495;
constexpr int cleaned = 100077, noCode = 100157, wrongCode = 100158, rightCode = 100159, copied = 804504;
constexpr int unstuck = 804508;
constexpr std::pair<MonthCardType, int> ofCard[] = {{MonthCardType::CardOne, 10870},
                                                    {MonthCardType::CardTwo, 10871},
                                                    {MonthCardType::CardThree, 10872},
                                                    {MonthCardType::CardForever, 10873}};
}  // namespace text

// Pairs a toggle of the view with the setting it shows and changes. BindSwitches walks this table,
// so a further plain switch needs only a row here. Music and sound effects are bound apart,
// because their state is kept through Net() and not in a SettingSwitch.
constexpr std::pair<Ref<Toggle> View::*, const SettingSwitch*> switches[] = {
    {&View::DamToggle, &GameSettings::DamToggle},
    {&View::MonsterBloodToggle, &GameSettings::MonsterBloodToggle},
    {&View::ShowEffeftToggle, &GameSettings::HitFxToggle},
    {&View::NeverSleepToggle, &GameSettings::NeverSleepToggle},
    {&View::SixHolesToggle, &GameSettings::SixHolesToggle},
    {&View::WhiteToggle, &GameSettings::WhiteToggle},
    {&View::GreenToggle, &GameSettings::GreenToggle},
    {&View::BlueToggle, &GameSettings::BlueToggle},
    {&View::PinkToggle, &GameSettings::PinkToggle},
    {&View::OrangeToggle, &GameSettings::OrangeToggle},
    {&View::RedToggle, &GameSettings::RedToggle},
    {&View::AutoWhiteToggle, &GameSettings::AutoWhiteToggle},
    {&View::AutoGreenToggle, &GameSettings::AutoGreenToggle},
    {&View::AutoBlueToggle, &GameSettings::AutoBlueToggle},
    {&View::AutoPinkToggle, &GameSettings::AutoPinkToggle},
};

void Close() { CGameRoot::CloseOverlapState(SystemEnum::Setting); }

// Stays empty when the card held is none of those in the table, so UpdatePanel can append the
// result to the player id without a check.
std::string CardText() {
    for (const auto& [card, pageText] : text::ofCard)
        if (card == Net().CheckHasAdMonthCard()) return PageText(pageText);
    return {};
}

// Days are mentioned only when there is at least one; a shorter time takes the wording with hours
// and minutes alone.
std::string LongestAwayText() {
    const GameDateTime time = GameItemHelper::MinutesToDate(Net().GetMaxOfflineTime(), true);
    const std::string hours = CUility::FormatTime(float(time.hour)), minutes = CUility::FormatTime(float(time.minute));
    return time.day > 0 ? PageText(text::withDays, time.day, hours, minutes)
                        : PageText(TextId::hoursAndMinutes, hours, minutes);
}

// A stored time is not enough: the backup file must still be on the disk. The error code keeps
// exists() from throwing, and a failed look at the file then counts as no backup.
std::string LastCopyText() {
    const std::int64_t copied = Net().GetLastFileCopyTime();
    std::error_code error;
    if (copied == 0 || !std::filesystem::exists(AssetPath::gameDBPathBackUp(), error))
        return PageText(TextId::noBackup);
    return PageText(text::lastBackup, DateTime::FromBinary(copied).Text());
}

// Only the Download folder goes; whatever else lies under the persistent path is kept.
void ClearVideoCache() {
    FileHelper::DeleteFolder(CUility::Combine(AssetPath::PersistDataPath(), "Download"));
    MessageTipSys::ShowMessage(text::cleaned);
}

// This page lies over him, so he would not be seen to move.
void UnstickHero() {
    MapSceneSys::Instance()->FixMapRoleBug();
    MessageTipSys::ShowMessage(text::unstuck);
}

// OpenLog is asked again at the press, because Draw sets the button's visibility only when the
// page is drawn and the remote value may change after that. The console itself may not exist.
void ToggleConsole() {
    if (RemoteSetControl::Instance()->OpenLog && DebugConsole::Instance()) DebugConsole::Instance()->Toggle();
}
}  // namespace

// Both are defined here and not in the header, because the unique_ptr member needs the complete
// ServerAccount, which the header only declares.
SettingSys::SettingSys() = default;
SettingSys::~SettingSys() = default;

// The lambdas reach through Instance() to the account without a check, so they may be called only
// after SysInit. The plus sign turns each one into an ordinary function pointer.
void SettingSys::Describe(Class<SettingSys>& c) {
    c.base<CGameSystem>()
        .function("OpenOrClosePanel", &OpenOrClosePanel)
        .function("ServerID", &ServerID)
        .function("ShowDropEffect", &GameSettings::ShowDropEffect)
        .function(
            "CheckAutoUpload", +[] { Instance()->account->CheckAutoUpload(); })
        .function(
            "BackupRequest", +[] { Instance()->account->BackupRequest(); })
        .function(
            "MoveRequest", +[] { Instance()->account->MoveRequest(); })
        .function(
            "Test", +[] { Instance()->account->Test(); })
        .function(
            "GetSoundOn", +[] { return Net().GetSoundOnOff(); })
        .method("BtnLoginClick", &SettingSys::BtnLoginClick)
        .method("OpenGMCode", &SettingSys::OpenGMCode)
        .method("CloseGMCode", &SettingSys::CloseGMCode);
}

void SettingSys::OpenOrClosePanel() {
    if (CGameRoot::SystemIsOn(SystemEnum::Setting)) return Close();
    CGameRoot::SwitchOverLapState(SystemEnum::Setting);
}

// Tolerates a call before the system or its account exists and answers 0 then, the same as without
// a login.
int SettingSys::ServerID() { return Instance() && Instance()->account ? Instance()->account->userInfo.accountid : 0; }

// A repeated call keeps the account, and with it the login data and the listeners that BindLogin
// attached.
void SettingSys::SysInit() {
    if (!account) account = std::make_unique<ServerAccount>();
}

// The texts are put together in code from numbered page texts, so they have to be built again for
// another language.
void SettingSys::AddListener() {
    scope.Listen(GameMsgID::E_Language_Set, [this] { UpdatePanel(); });
}

void SettingSys::BindFunc() {
    const View& v = *CtrlUI;
    Bind({{v.CloseBgImg, ClickSound::Close, Close},
          {v.CloseBtn, ClickSound::Close, Close},
          {v.BackToPos, ClickSound::Button, UnstickHero},
          {v.CopyBtn, ClickSound::Button, [this] { CopyIds(); }},
          {v.ClearADCache, ClickSound::None, ClearVideoCache},
          {v.BtnOpenLog, ClickSound::Close, ToggleConsole},
          {v.QQGroup, ClickSound::Button, [this] { JoinChatGroup(); }},
          {v.TapGroup, ClickSound::Button, [] { Device::OpenAddress(Settings::Text("CommunityPageUrl")); }},
          {v.CloseGM, ClickSound::None, [this] { CloseGMCode(); }},
          {v.GMShade, ClickSound::None, [this] { CloseGMCode(); }},
          {v.GMButton, ClickSound::Button, [this] { TakeGMCode(); }}});
    BindSwitches();
    BindLanguages();
    BindSliders();
    BindLogin();
}

void SettingSys::BindSwitches() {
    // The present value is set before the listener is attached, so filling the page cannot be
    // taken for a change by the player and written back.
    const auto bind = [this](Toggle& toggle, bool on, auto change) {
        toggle.SetOnSilently(on);
        scope.Listen(toggle.onValueChanged, change);
    };
    for (const auto& [widget, setting] : switches)
        bind(*((*CtrlUI).*widget), (*setting)(), [setting](bool on) { setting->Set(on); });
    bind(*CtrlUI->MusicToggle, Net().GetMusicOnOff(), [](bool on) { Net().OpenOrCloseMusic(on); });
    bind(*CtrlUI->EffectToggle, Net().GetSoundOnOff(), [](bool on) { Net().OpenOrCloseSound(on); });
}

// The position in the list is the stored number: Chinese is 1, Taiwan 2, English 3. Reordering the
// toggles would change the meaning of settings already saved.
void SettingSys::BindLanguages() {
    int number = 0;
    for (const Ref<Toggle>& toggle : {CtrlUI->ChineseToggle, CtrlUI->TaiwanToggle, CtrlUI->EnglishToggle}) {
        toggle->SetGroup(toggle->GetNode().GetParent()->Get<ToggleGroup>());
        // The number is raised inside the comparison, before the listener below copies it, so each
        // listener keeps the number of its own toggle.
        toggle->SetOnSilently(GameSettings::LanguageSetting() == ++number);
        scope.Listen(toggle->onValueChanged, [number](bool on) {
            // Choosing one toggle of a group also switches another off. Only the one going on may
            // write, or the language just left could be stored again.
            if (on) GameSettings::LanguageSetting.Set(number);
        });
    }
}

void SettingSys::BindSliders() {
    // The listener outlives this call. It therefore copies the label's Ref, while the reference to
    // the setting must name an object that lives at least as long, as those of GameSettings do.
    const auto bind = [this](Slider& slider, Ref<Text> label, const SettingNumber& setting, std::string (*words)(int)) {
        // The range comes first, so the stored value is not set against the limits of the slider's
        // previous range.
        slider.SetRange(float(setting.least), float(setting.most));
        slider.SetValueSilently(float(setting()));
        label->SetText(words(setting()));
        scope.Listen(slider.onValueChanged, [label, &setting, words](float value) {
            // The fraction is dropped, so 7.9 is stored as 7. The label is then written from the
            // setting and not from the slider, and shows what was really kept.
            setting.Set(int(value));
            label->SetText(words(setting()));
        });
    };
    bind(*CtrlUI->SliderDist, CtrlUI->TextDist, GameSettings::SkillDist, [](int value) { return ToText(value); });
    // This setting counts tenths: a stored 15 is shown as 1.5. The change to float before the
    // division keeps the fraction.
    bind(*CtrlUI->SliderInterval, CtrlUI->TextInterval, GameSettings::SkillInterval,
         [](int tenths) { return ToText(float(tenths) / 10); });
}

// Optional buttons follow their source: a group, community page or server without an address hides
// its button. The login and code panels are closed at each drawing, so neither is still open from
// an earlier visit.
void SettingSys::Draw() {
    const View& v = *CtrlUI;
    if (RemoteCfg::Instance()) RemoteCfg::Instance()->GetRemote();
    Show(v.BtnOpenLog, RemoteSetControl::Instance()->OpenLog);
    Show(v.QQGroup, !RemoteSetControl::Instance()->GetQQ(QQurl).empty());
    Show(v.TapGroup, !Settings::Text("CommunityPageUrl").empty());
    Show(v.BtnLogin, !GameConstMgr::serverIP().empty());
    Show(v.LanguageSet, CurrentPlatform() == GamePlatform::Platform_Overseas);
    Show(v.LoginPanel, false);
    Show(v.GMImg, false);
    // Without a record for the skin the picture stays as it is.
    if (const auto skin = GetRecordById<ResHeroSkinData>(Net().GetCurrentRoleSkinID()))
        SetPicture(v.HeadIcon, skin->data.icon);
    ShowMonthCardFrame(*v.MonthCard);
    UpdatePanel();
}

void SettingSys::UpdatePanel() {
    const View& v = *CtrlUI;
    const GameDateTime online = GameItemHelper::MinutesToDate(int(Net().GetOnlineTotal()), true);
    const DateTime first = Net().GetFirstTime();
    // None while the clock stands before the first start.
    const int days = std::max(0, int((PlatformTime::Now() - first) / DateTime::secondsADay));
    const bool fetched = RemoteCfg::Instance() && RemoteCfg::Instance()->hasInit;
    v.RoleLevel->SetText(LevelLabel(Net().GetLevel()));
    v.PlayerID->SetPlainText(PageText(text::playerId, AccountMag::Instance()->PlayerID()) + CardText());
    v.DeviceID->SetText(PageText(text::deviceId, DeviceBaseControl::DeviceUUID().substr(0, shownOfDeviceId) + "..."));
    v.TotalOnline->SetText(PageText(text::online, online.day, online.hour, online.minute));
    v.TotalTime->SetText(PageText(text::firstDay, first.Year(), first.Month(), first.Day(), days));
    v.TotalOffline->SetText(PageText(text::offline, LongestAwayText()));
    v.FileCopyTime->SetText(LastCopyText());
    // Green tells that the remote configuration has arrived, white that it has not. The colour is
    // chosen when the texts are written and does not change by itself when the answer comes later.
    v.Version->SetText(GameItemHelper::GetStrWithColor(PageText(TextId::version, Device::GetVersion()),
                                                       fetched ? TextColor::Normal_Green : TextColor::Quality_White));
    Show(v.AutoFenTitle, GameItemHelper::CheckFuncUnlock(FunctionId::bag));
    // Fills in the clock at once instead of leaving it to the next regular call.
    SysUpdateOne();
}

// The regular call may come while no page is there, hence the check.
void SettingSys::SysUpdateOne() {
    if (CtrlUI) CtrlUI->GameTime->SetText(PageText(text::now, PlatformTime::Now().Text()));
}

// Takes the texts as they stand on the page, so the clipboard holds the shortened device id and,
// after the player id, the name of the month card.
void SettingSys::CopyIds() {
    Device::SetClipboard(Format("{0}\n{1}\n{2}", CtrlUI->PlayerID->GetText(), CtrlUI->DeviceID->GetText(),
                                CtrlUI->TotalOnline->GetText()));
    MessageTipSys::ShowMessage(text::copied);
}

// Hands the last group to GetQQ and keeps the answer for the next press. Draw asks in the same way
// but stores nothing, so merely opening the page does not alter the group remembered.
void SettingSys::JoinChatGroup() {
    QQurl = RemoteSetControl::Instance()->GetQQ(QQurl);
    Device::OpenAddress(QQurl);
}

// Can be called by name while the page is closed, and does nothing then. Input and warning left
// from an earlier try are cleared.
void SettingSys::OpenGMCode() {
    if (!CtrlUI) return;
    Show(CtrlUI->GMImg, true);
    CtrlUI->PassWordField->SetText("");
    CtrlUI->WarnText->SetText("");
}

void SettingSys::CloseGMCode() {
    if (CtrlUI) Show(CtrlUI->GMImg, false);
}

// An empty input is refused first, so a build without a code takes none.
void SettingSys::TakeGMCode() {
    const std::string& typed = CtrlUI->PassWordField->GetText();
    if (typed.empty()) return CtrlUI->WarnText->SetText(PageText(text::noCode));
    // The comparison is exact, including case and spaces. After a refusal the panel stays open
    // with its warning, so another try is possible.
    if (typed != Settings::Text("GMAccessCode")) return CtrlUI->WarnText->SetText(PageText(text::wrongCode));
    MessageTipSys::ShowMessage(text::rightCode);
    DeveloperGifts::GrantForCode();
    // Closes the whole settings page and not just the code panel.
    Close();
}
