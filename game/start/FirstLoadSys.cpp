#include "game/start/FirstLoadSys.h"

#include <filesystem>

#include "engine/device/Device.h"
#include "game/account/RemoteSetControl.h"
#include "game/framework/AntiAddictionSys.h"
#include "game/framework/CUility.h"
#include "game/framework/DebugConsole.h"
#include "game/framework/GameTimeGlobal.h"
#include "game/framework/LuaManager.h"
#include "game/maps/MapSceneSys.h"
#include "game/player/AccountMag.h"
#include "game/player/CNetSys.h"
#include "game/records/Backups.h"
#include "game/records/SGPrefs.h"
#include "game/resources/AssetPath.h"
#include "game/resources/ConfirmWinSys.h"
#include "game/resources/LoadingSys.h"
#include "game/resources/ResMgr.h"
#include "game/rules/AppHelper.h"
#include "game/rules/GameItemHelper.h"
#include "game/start/UnlockWinSys.h"
#include "twins/account.h"

namespace {
namespace text {
constexpr int starting = 10795, settings = 400005, folders = 400004, device = 400006, version = 400011,
              records = 400029;
constexpr int migrating = 400035, scripts = 400036, entering = 400038;
constexpr int noTime = 400014, noDevice = 400007, oldVersion = 400012, scriptRefuses = 400207;
constexpr int errorReport = 400039, errorWindow = 400040, offerRestore = 10280;
}  // namespace text

constexpr double settingsSeconds = 3, timeSeconds = 5, deviceSeconds = 10;
constexpr int errorSeconds = 5;

const std::string& PageText(int id) { return GameItemHelper::GetPageValue(id); }
}  // namespace

const FirstLoadSys::Step FirstLoadSys::steps[] = {
    {text::settings, &FirstLoadSys::FetchSettings}, {text::settings, &FirstLoadSys::FetchTime},
    {text::folders, &FirstLoadSys::OfferRestore},   {text::device, &FirstLoadSys::Identify},
    {text::version, &FirstLoadSys::CheckVersions},  {text::records, &FirstLoadSys::LoadRecords},
    {text::migrating, &FirstLoadSys::Migrate},      {text::scripts, &FirstLoadSys::StartScripts},
    {text::scripts, &FirstLoadSys::Prepare},
};

std::vector<SaveMigration> FirstLoadSys::migrations = {
    {"2.0.1", "RerollOldEquip", nullptr},
    {"2.0.1", "ResetVersion0_5_53", nullptr},
    {"2.5.11", "ReCollectOldEquip", nullptr},
};

void FirstLoadSys::SysEnter() {
    ResMgr::UnloadAll(false);
    Page::SysEnter();
    WatchErrors();
    ShowText(PageText(text::starting));
    Go();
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

std::unique_ptr<Wait> FirstLoadSys::WaitUntil(std::function<bool()> condition, double seconds) {
    const double deadline = Clock::Unscaled() + seconds;
    return Until([condition = std::move(condition), deadline] { return condition() || Clock::Unscaled() >= deadline; });
}

void FirstLoadSys::StopWith(int text, ConfirmTitleStr first, ConfirmTitleStr second, std::function<void()> action) {
    stopped = true;
    if (!action) action = [] { FrameLoop::Quit(); };
    ConfirmWinSys::OpenSys({.content = PageText(text),
                            .first = first,
                            .second = second,
                            .onFirst = action,
                            .onSecond = action,
                            .onClose = action});
}

Routine FirstLoadSys::Go() {
    for (const Step& step : steps) {
        ShowText(PageText(step.text));
        CtrlUI->img_loadingBar->SetFill(float(&step - steps) / float(std::size(steps)));
        co_await NextFrame();
        co_await (this->*step.run)();
        if (stopped) co_return;
    }
    LetIn();
}

Routine FirstLoadSys::FetchSettings() {
    Ref<RemoteCfg> remote = RemoteCfg::Instance();
    if (!remote->hasInit) remote->GetRemote();
    // Without an answer the game goes on with what it has.
    co_await WaitUntil([remote] { return remote->hasInit; }, settingsSeconds);
}

Routine FirstLoadSys::FetchTime() {
    Ref<PlatformTime> time = PlatformTime::Instance();
    if (!time) {
        time = CGameRoot::Instance()->platform->Add<PlatformTime>();
        time->SetSource(PlatformTime::SourceOf(RemoteSetControl::Instance()->UseServerTime));
    }
    if (!time->HasGotServerTime()) time->ServerTime();
    timeDeadline = Clock::Unscaled() + timeSeconds;
    while (!time->HasGotServerTime()) {
        const bool asking = CGameRoot::SystemIsOn(SystemEnum::ConfirmWin);
        if (!asking && Clock::Unscaled() >= timeDeadline) AskToRetryTime();
        co_await NextFrame();
    }
}

void FirstLoadSys::AskToRetryTime() {
    ConfirmWinSys::OpenSys({.content = PageText(text::noTime),
                            .second = ConfirmTitleStr::Sure,
                            .onFirst = [] { FrameLoop::Quit(); },
                            .onSecond =
                                [this] {
                                    ConfirmWinSys::Close();
                                    timeDeadline = Clock::Unscaled() + timeSeconds;
                                    PlatformTime::Instance()->ServerTime();
                                }});
}

// A save folder that is gone while backups are there: the player chooses one, or begins anew.
Routine FirstLoadSys::OfferRestore() {
    const bool hasSave = std::filesystem::exists(AssetPath::gameDBPath());
    if (!hasSave && !CNetSys::GetBackups().List().empty()) {
        deciding = true;
        UnlockWinSys::OpenSys(Format(PageText(text::offerRestore), AccountMag::Instance()->BackupCode()),
                              [this] { deciding = false; });
        co_await Until([this] { return !deciding; });
    }
    for (const std::string& folder :
         {AssetPath::PersistDataPath(), AssetPath::gameDBPath(), AssetPath::gameDBPathCache()})
        std::filesystem::create_directories(folder);
}

Routine FirstLoadSys::Identify() {
    co_await WaitUntil([] { return !Device::GetId().empty(); }, deviceSeconds);
    if (Device::GetId().empty()) StopWith(text::noDevice, ConfirmTitleStr::Sure);
}

Routine FirstLoadSys::CheckVersions() {
    const std::string own = Device::GetVersion();
    const std::string& least = RemoteSetControl::Instance()->Version;
    Log::Info("version {0}, the least allowed is {1}", own, least);
    if (CUility::CheckVersionLower(own, least)) {
        StopWith(text::oldVersion, ConfirmTitleStr::Cancel);
        co_return;
    }
    AppHelper::CacheTab();
    co_await NextFrame();
}

Routine FirstLoadSys::LoadRecords() {
    RemoteSetControl::Instance()->LoadCfg();
    CNetSys::Instance()->LoadData();
    stopped = !CNetSys::Instance()->CheckGameerror();  // it has told the player
    co_await NextFrame();
}

Routine FirstLoadSys::Migrate() {
    const std::string saved = AccountMag::Instance()->file_version();
    Log::Info("存档版本号file_version={0}", saved);
    if (CUility::CheckVersionLower(Device::GetVersion(), saved)) {
        StopWith(text::oldVersion, ConfirmTitleStr::Sure);
        co_return;
    }
    for (const SaveMigration& migration : migrations) {
        if (!CUility::CheckVersionLower(saved, migration.before)) continue;
        Log::Info("the save is older than {0}: {1}", migration.before, migration.name);
        if (migration.run) migration.run();
        co_await NextFrame();
    }
}

Routine FirstLoadSys::StartScripts() {
    LuaManager::Instance()->InitLua();
    co_await NextFrame();
    if (!PassesRemoteScripts()) StopWith(text::scriptRefuses, ConfirmTitleStr::Sure);
}

bool FirstLoadSys::PassesRemoteScripts() {
    const RemoteSetControl& remote = *RemoteSetControl::Instance();
    return LuaManager::Instance()->PassesRemote(remote.LuaString, "CheckLimit") &&
           LuaManager::Instance()->PassesRemote(remote.LuaString2, "CheckLimit2");
}

Routine FirstLoadSys::Prepare() {
    login = PlatformTime::Now();
    CNetSys::Instance()->WriteData();
    CGameRoot::Instance()->LoadFileData();
    co_await NextFixedStep();
}

// A new player passes the age gate first, unless he is known to be adult.
void FirstLoadSys::LetIn() {
    const CNetSys& net = *CNetSys::Instance();
    if (!net.FirstGame || net.accountCS->is_adult) return BeginGame();
    AntiAddictionSys::Instance()->StartAnti([this](bool mayPlay) {
        if (mayPlay) BeginGame();
    });
}

void FirstLoadSys::BeginGame() {
    ShowText(PageText(text::entering));
    CNetSys::Instance()->GameBegin();
    SGPrefs::SetString("CacheLoginTime", login.Text());
    GameTimeGlobal::Instance()->InitData();
    CGameRoot::Instance()->EnterGame();
    MapSceneSys::Instance()->FirstEnterGame();
}

// Whatever goes wrong unnoticed is shown, and the game ends: a page that only stands still helps nobody.
void FirstLoadSys::WatchErrors() {
    const int listener = Log::AddListener([](const LogLine& line) {
        if (line.kind != LogKind::Exception) return;
        FrameLoop::Post([text = line.text, stack = line.stack] {
            if (Instance()) Instance()->ShowError(text, stack);
        });
    });
    FrameLoop::OnQuit([listener] { Log::RemoveListener(listener); });
}

void FirstLoadSys::ShowError(const std::string& text, const std::string& stack) {
    if (CNetSys::Instance()->IsappError) return;  // the first one says what began it
    CNetSys::Instance()->AppError();
    const std::string report = PageText(text::errorReport) + text + "\n" + stack;
    Device::SetClipboard(report);
    ConfirmWinSys::OpenByException(PageText(text::errorWindow) + report, errorSeconds);
}
