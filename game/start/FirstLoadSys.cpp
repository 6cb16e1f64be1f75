/*
 * Takes the game from launch to the first map behind the loading page. SysEnter starts Go, which
 * awaits the entries of the steps table one after another and gives up as soon as one of them has
 * set stopped, leaving the player with a window or a message. When all have passed, LetIn sends a
 * new player through the age check if needed, and BeginGame enters the game. Beside this, a
 * listener on the log hands exceptions to ShowError, which halts the sequence and quits after a
 * few seconds.
 */
#include "game/start/FirstLoadSys.h"

#include <filesystem>

#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "game/core/framework/AntiAddictionSys.h"
#include "game/core/framework/CUility.h"
#include "game/core/framework/DebugConsole.h"
#include "game/core/framework/GameTimeGlobal.h"
#include "game/core/framework/LuaManager.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/names/SharedText.h"
#include "game/core/records/Backups.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/ABUpdate.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/LoadingSys.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Catalogue.h"
#include "game/core/types/LocalText.h"
#include "game/core/widgets/ShaderWidgets.h"
#include "game/features/common/Widgets.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/platform/DeviceBaseControl.h"
#include "game/player/platform/PlatformIP.h"
#include "game/player/platform/RemoteSetControl.h"
#include "game/start/UnlockWinSys.h"
#include "twins/account.h"

namespace {
namespace text {
constexpr int starting = 10795, settings = 400005, folders = 400004, device = 400006, version = 400011,
              records = 400029, checking = 400016, migrating = 400035, scripts = 400036, entering = 400038;
constexpr int damagedSave = 400034;
constexpr int noTime = 400014, noFolder = 400106, noDevice = 400007, deleteSave = 400208, scriptRefuses = 400207;
constexpr int errorReport = 400039, errorWindow = 400040, offerRestore = 10280;
}  // namespace text

constexpr double settingsSeconds = 3, addressSeconds = 1, timeSeconds = 5, deviceSeconds = 10;
constexpr int errorSeconds = 5;
constexpr const char* missedMigrations = "MissedMigrations";
constexpr const char* versionWithNewSaves = "0.2.8";  // reads none that is older
// Stands here, since the table of texts may be the damaged one.
const LocalText damagedTables{"游戏文件已损坏（{0}），请重新安装。存档没有改动。",
                              "遊戲檔案已損壞（{0}），請重新安裝。存檔沒有改動。",
                              "The game's files are damaged ({0}). Please install it again. Your save is untouched."};
}  // namespace

// The order carries dependencies: the tables are checked after new bundles are in place,
// CheckVersions compares with the remote settings that FetchSettings waited for, and CheckSave and
// Migrate need the save that LoadRecords has read.
const FirstLoadSys::Step FirstLoadSys::steps[] = {
    {text::starting, &FirstLoadSys::UpdateBundles}, {text::starting, &FirstLoadSys::CheckTables},
    {text::settings, &FirstLoadSys::FetchSettings}, {text::settings, &FirstLoadSys::FindAddress},
    {text::settings, &FirstLoadSys::FetchTime},     {text::folders, &FirstLoadSys::OfferRestore},
    {text::device, &FirstLoadSys::Identify},        {text::version, &FirstLoadSys::CheckVersions},
    {text::records, &FirstLoadSys::LoadRecords},    {text::checking, &FirstLoadSys::CheckSave},
    {text::migrating, &FirstLoadSys::Migrate},      {text::scripts, &FirstLoadSys::StartScripts},
    {text::scripts, &FirstLoadSys::PrepareShaders}, {text::scripts, &FirstLoadSys::Prepare},
};

// A save of 2.0.0 runs all four, one of 2.5.11 only the last. The names are also looked up in text
// stored in the preferences, so renaming an entry breaks that match.
std::vector<SaveMigration> FirstLoadSys::migrations = {
    {"2.0.1", "RerollOldEquip", [] { Net().RerollOldEquip(); }},
    {"2.0.1", "ResetVersion0_5_53", [] { Net().ResetVersion0_5_53(); }},
    {"2.5.11", "ReCollectOldEquip", [] { Net().ReCollectOldEquip(); }},
    {"2.5.12", "CompleteOldEquip", [] { Net().CompleteOldEquip(); }},
};

void FirstLoadSys::SysEnter() {
    // Comes first, so that an exception in the rest of the start is already shown.
    WatchErrors();
    ResMgr::UnloadAll(false);
    Page::SysEnter();
    ShowText(PageText(text::starting));
    // Kept in a member so that ShowError can stop it.
    sequence = Go();
}

void FirstLoadSys::SysLeave() {
    Page::SysLeave();
    UIManager::Instance()->UnloadUI(UILoadingView::pagePath);
}

void FirstLoadSys::BindFunc() {
    CtrlUI->BtnOpenLog->Show(RemoteSetControl::Instance()->OpenLog);
    Bind({{CtrlUI->BtnOpenLog, ClickSound::Button, [] {
               if (DebugConsole::Instance()) DebugConsole::Instance()->Toggle();
           }}});
}

void FirstLoadSys::Draw() {
    LoadingSys::ShowPicture(*CtrlUI, 1);
    LoadingSys::ShowTip(*CtrlUI);
}

void FirstLoadSys::ShowText(const std::string& text) {
    if (CtrlUI) CtrlUI->TextDesc->SetText(text);
}

// Does not tell whether the condition held or the time ran out. A caller that cares must look
// again, as Identify does with the device id.
std::unique_ptr<Wait> FirstLoadSys::WaitUntil(std::function<bool()> condition, double seconds) {
    const double deadline = Clock::Unscaled() + seconds;
    return Until([condition = std::move(condition), deadline] { return condition() || Clock::Unscaled() >= deadline; });
}

// Only sets the flag and opens the window. Go notices the flag when the running step returns, so a
// step has to return after calling this or it would carry on behind the window.
void FirstLoadSys::StopWith(std::string text, ConfirmTitleStr first, ConfirmTitleStr second,
                            std::function<void()> onSecond) {
    stopped = true;
    const auto quit = [] { FrameLoop::Quit(); };
    ConfirmWinSys::OpenSys({.content = std::move(text),
                            .first = first,
                            .second = second,
                            .onFirst = quit,
                            .onSecond = std::move(onSecond),
                            .onClose = quit});
}

void FirstLoadSys::AskForUpdate() {
    const std::string store = Settings::Text("store.page");
    // Without a configured store page the window offers no second button, and the only way on is
    // to quit.
    StopWith(PageText(SharedText::oldVersion), ConfirmTitleStr::Cancel,
             store.empty() ? ConfirmTitleStr::None : ConfirmTitleStr::Update, [store] { Device::OpenAddress(store); });
}

Routine FirstLoadSys::Go() {
    for (const Step& step : steps) {
        ShowText(PageText(step.text));
        // The bar shows the share of steps already done: CheckVersions, the eighth of 14, begins
        // at 7/14 = 0.5, and the last one at 13/14.
        CtrlUI->img_loadingBar->SetFill(float(&step - steps) / float(std::size(steps)));
        co_await NextFrame();
        co_await (this->*step.run)();
        if (stopped) co_return;
    }
    LetIn();
}

// Fetches new bundles first of all, so that whatever opens later comes from them.
Routine FirstLoadSys::UpdateBundles() {
    if (!ABUpdate::HasSource()) co_return;
    const Ref<ABUpdate> update = GetNode().Add<ABUpdate>();
    // m_bLoaded is set after a failed update too, so this loop does not hang on a bad connection;
    // it lasts as long as the downloads do.
    while (!update->m_bLoaded) {
        ShowText(update->mDownloadDesc);
        co_await NextFrame();
    }
    update->Destroy();
}

// With a table empty, the rules would drop from the save whatever they no longer know.
Routine FirstLoadSys::CheckTables() {
    const std::vector<std::string> damaged = FindDamagedTables();
    if (!damaged.empty()) StopWith(Format(damagedTables(), damaged.front()), ConfirmTitleStr::Sure);
    // Nothing is awaited here, but a coroutine needs at least one co_return or co_await to be one.
    co_return;
}

Routine FirstLoadSys::FetchSettings() {
    Ref<RemoteCfg> remote = RemoteCfg::Instance();
    if (!remote->hasInit) remote->GetRemote();
    // Without an answer the game goes on with what it has.
    co_await WaitUntil([remote] { return remote->hasInit; }, settingsSeconds);
}

// The address is only logged here, so a launch without one goes on after the short wait.
Routine FirstLoadSys::FindAddress() {
    const Ref<PlatformIP> address = PlatformIP::Instance();
    if (!address->StartIP()) co_return;
    co_await WaitUntil([address] { return !address->IP.empty(); }, addressSeconds);
    Log::Info("IP={0}", address->IP);
}

Routine FirstLoadSys::FetchTime() {
    Ref<PlatformTime> time = PlatformTime::Instance();
    // An instance that already exists keeps its source. For a new one, useLocalTime on the root
    // overrides the remote setting.
    if (!time) {
        const Ref<CGameRoot> root = CGameRoot::Instance();
        time = root->platform->Add<PlatformTime>();
        time->SetSource(PlatformTime::SourceOf(root->useLocalTime ? 0 : RemoteSetControl::Instance()->UseServerTime));
    }
    if (!time->HasGotServerTime()) time->ServerTime();
    timeDeadline = Clock::Unscaled() + timeSeconds;
    // Unlike the other waits this one has no end: the launch does not go on without the server's
    // time. After five seconds the player is asked, and while that window is open the deadline is
    // not looked at, but an answer that arrives meanwhile still ends the loop.
    while (!time->HasGotServerTime()) {
        const bool asking = CGameRoot::SystemIsOn(SystemEnum::ConfirmWin);
        if (!asking && Clock::Unscaled() >= timeDeadline) AskToRetryTime();
        co_await NextFrame();
    }
    ConfirmWinSys::Close();  // the answer may come while he is still asked
}

void FirstLoadSys::AskToRetryTime() {
    ConfirmWinSys::OpenSys({.content = PageText(text::noTime),
                            .second = ConfirmTitleStr::Sure,
                            .onFirst = [] { FrameLoop::Quit(); },
                            .onSecond =
                                [this] {
                                    ConfirmWinSys::Close();
                                    // Has to move together with closing the window. With the old
                                    // deadline the loop would open the window again in the next
                                    // frame.
                                    timeDeadline = Clock::Unscaled() + timeSeconds;
                                    PlatformTime::Instance()->ServerTime();
                                }});
}

// When the save folder is gone or emptied while backups are there: the player chooses one, or begins anew.
Routine FirstLoadSys::OfferRestore() {
    if (!DeviceBaseControl::CheckHasExternalPermission()) {
        DeviceBaseControl::RequestStoragePermission();
        co_await NextFrame();  // and on, whatever he answers
    }
    const bool hasSave = RecordFolder{AssetPath::gameDBPath()}.CountFiles() > 1;  // more than the main-key record
    const Backups backups = CNetSys::GetBackups();
    // Backups in the old folder are taken over only when there is neither a save nor a newer
    // backup, and they are filed under yesterday's date. The list is read again below because this
    // may have filled it.
    if (!hasSave && backups.List().empty())
        backups.Adopt(AssetPath::oldbackupFolderPath(), PlatformTime::Now().AddDays(-1).DayText());
    if (!hasSave && !backups.List().empty()) {
        deciding = true;
        UnlockWinSys::OpenSys(PageText(text::offerRestore, AccountMag::Instance()->BackupCode()),
                              [this] { deciding = false; });
        // No time limit here, since the player may take as long as he likes. The window's callback
        // clears the flag.
        co_await Until([this] { return !deciding; });
    }
    for (const std::string& folder :
         {AssetPath::PersistDataPath(), AssetPath::gameDBPath(), AssetPath::gameDBPathCache()}) {
        std::error_code error;
        // A folder that already exists is no error, so an ordinary launch passes through here
        // unchanged.
        std::filesystem::create_directories(folder, error);
        if (!error) continue;
        Log::Error("{0} cannot be made: {1}", folder, error.message());
        StopWith(PageText(text::noFolder, folder), ConfirmTitleStr::Sure);
        co_return;
    }
}

Routine FirstLoadSys::Identify() {
    co_await WaitUntil([] { return !Device::GetId().empty(); }, deviceSeconds);
    if (Device::GetId().empty()) StopWith(PageText(text::noDevice), ConfirmTitleStr::Sure);
}

bool FirstLoadSys::IsTooOld() {
    return CUility::CheckVersionLower(Device::GetVersion(), RemoteSetControl::Instance()->Version);
}

Routine FirstLoadSys::CheckVersions() {
    const std::string own = Device::GetVersion();
    const std::string &scenes = CGameRoot::Instance()->version, &least = RemoteSetControl::Instance()->Version;
    Log::Info("version {0}, scenes of {1}, the least allowed is {2}", own, scenes.empty() ? own : scenes, least);
    // Scenes without a version of their own are accepted; otherwise it must equal the game's
    // exactly, newer or older.
    if (!scenes.empty() && scenes != own) {
        Log::Error("当前版本{0},CgameRoot设置版本{1},右键先设置CGameRoot版本号", own, scenes);
        AskForUpdate();
        co_return;
    }
    if (IsTooOld()) {
        AskForUpdate();
        co_return;
    }
    AppHelper::CacheTab();
    co_await NextFrame();
}

Routine FirstLoadSys::LoadRecords() {
    RemoteSetControl::Instance()->LoadCfg();
    Net().LoadData();
    // Sets the flag directly instead of calling StopWith, which would open a second window.
    stopped = !Net().CheckGameerror();  // it has told the player
    if (stopped) ShowText(PageText(text::damagedSave));
    co_await NextFrame();
}

Routine FirstLoadSys::CheckSave() {
    const std::string own = Device::GetVersion(), saved = AccountMag::Instance()->file_version();
    Log::Info("存档版本号file_version={0}", saved);
    // A save from a newer version is not played: the game at 2.4.0 stops at a save of 2.5.12. The
    // second case concerns version 0.2.8 alone, where a returning player with a save of 0.2.7 may
    // have it deleted; cancelling quits and leaves it as it is.
    if (CUility::CheckVersionLower(own, saved))
        StopWith(PageText(SharedText::oldVersion), ConfirmTitleStr::Sure);
    else if (own == versionWithNewSaves && !Net().FirstGame && CUility::CheckVersionLower(saved, own))
        StopWith(PageText(text::deleteSave), ConfirmTitleStr::Cancel, ConfirmTitleStr::Sure,
                 [] { CUility::ClearGameDataAndQuit(); });
    co_return;
}

// Some versions stamped a save without migrating it, and left the names of what they missed in the preferences.
Routine FirstLoadSys::Migrate() {
    // Read once before the loop, so that all entries are compared with the version the save came
    // with, even if a migration should change it.
    const std::string saved = AccountMag::Instance()->file_version();
    const std::string missed = SGPrefs::GetString(missedMigrations, "");
    for (const SaveMigration& migration : migrations) {
        // The closing semicolon keeps a name from matching the beginning of a longer one.
        const std::string mark = Format("{0};", migration.name);
        // Either reason is enough. With a save of 2.5.11 and "RerollOldEquip;" in the preferences,
        // RerollOldEquip runs because it was missed and CompleteOldEquip because of the version,
        // while the two between them are skipped.
        if (!CUility::CheckVersionLower(saved, migration.before) && missed.find(mark) == missed.npos) continue;
        Log::Info("the save is older than {0}: {1}", migration.before, migration.name);
        migration.run();
        co_await NextFrame();
    }
    // Cleared only after the whole loop, so a launch that breaks off in between finds the names
    // again.
    if (!missed.empty()) SGPrefs::SetString(missedMigrations, "");
}

Routine FirstLoadSys::StartScripts() {
    LuaManager::Instance()->InitLua();
    co_await NextFrame();
    if (!PassesRemoteScripts()) StopWith(PageText(text::scriptRefuses), ConfirmTitleStr::Sure);
}

// Both scripts must pass; when the first refuses, the second is not run.
bool FirstLoadSys::PassesRemoteScripts() {
    const RemoteSetControl& remote = *RemoteSetControl::Instance();
    return LuaManager::Instance()->PassesRemote(remote.LuaString, "CheckLimit") &&
           LuaManager::Instance()->PassesRemote(remote.LuaString2, "CheckLimit2");
}

// Compiles the shaders now, so that none is compiled during a fight.
Routine FirstLoadSys::PrepareShaders() {
    const Ref<GopoolRes> shaders = ResMgr::CreateGoRes(ABBelong::material, "doshader");
    // Without the object the step is skipped, as the launch does not depend on it.
    if (!shaders) co_return;
    shaders->GetComponent<ShaderLoader>()->PreloadShader();
    ResMgr::UnloadCreate(shaders);
    co_await NextFrame();
}

Routine FirstLoadSys::Prepare() {
    // Taken once, before the age check, and handed to GameloginOK in BeginGame, so the time spent
    // on that check does not shift the login.
    login = PlatformTime::Now();
    // Must stay behind CheckSave and Migrate, so that nothing is written over a save that was
    // refused or not yet migrated.
    Net().WriteData();
    CGameRoot::Instance()->LoadFileData();
    co_await NextFixedStep();
}

// A new player passes the age gate first, unless he is known to be adult.
void FirstLoadSys::LetIn() {
    const CNetSys& net = Net();
    if (!net.FirstGame || net.accountCS->is_adult) return BeginGame();
    ShowText(LocalText{"开始实名认证!", "開始實名認證!", "Checking your age"});
    AntiAddictionSys::Instance()->StartAnti([this](bool mayPlay) {
        // An exception may have set stopped while the check was open, and then the game must not
        // begin behind the error window.
        if (mayPlay && !stopped) BeginGame();
    });
}

void FirstLoadSys::BeginGame() {
    if (IsTooOld()) return AskForUpdate();  // the remote settings may have answered only now
    ShowText(PageText(text::entering));
    Net().GameBegin();
    Net().GameloginOK(login);
    GameTimeGlobal::Instance()->InitData();
    CGameRoot::Instance()->EnterGame();
    MapSceneSys::Instance()->FirstEnterGame();
    NotifyNet::Event::Update();  // a midnight that was missed clears the day's tasks before the login counts for them
    Net().ReportProgress(AchieveEnum::E_DailyLogin);
}

// Whatever goes wrong unnoticed is shown, and the game ends: a page that only stands still helps nobody.
void FirstLoadSys::WatchErrors() {
    // SysEnter may run more than once, but a second listener would report each exception twice.
    if (errorListener) return;
    errorListener = Log::AddListener([](const LogLine& line) {
        if (line.kind != LogKind::Exception) return;
        // The listener copies the texts, since the line is only lent to it, and leaves the window
        // to the frame loop instead of opening it in the middle of a log call. The page may be
        // gone by then, hence the check of Instance.
        FrameLoop::Post([text = line.text, stack = line.stack] {
            if (Instance()) Instance()->ShowError(text, stack);
        });
    });
}
void FirstLoadSys::Destroyed() { Log::RemoveListener(errorListener); }

void FirstLoadSys::ShowError(const std::string& text, const std::string& stack) {
    if (Net().IsappError) return;  // the first one says what began it
    Net().AppError();
    stopped = true;
    sequence.Stop();
    // Not awaited: the countdown runs beside the lines below and is started before any of them can
    // fail.
    WaitforQuit();
    const std::string report = PageText(text::errorReport) + "\n" + text + "\n" + stack;
    // The whole report goes to the clipboard, so the player can still pass it on after the game
    // has closed.
    Device::SetClipboard(report);
    ConfirmWinSys::OpenByException(PageText(text::errorWindow) + "\n" + report, errorSeconds);
}

// Ends the game without waiting for the error window, since the error may be that of the window itself.
Routine FirstLoadSys::WaitforQuit() {
    co_await RealSeconds(errorSeconds);
    QuitGame();
}
