/*
 * Builds the game's systems from a table, opens and closes them as pages, and drives them from the
 * frame loop. SetSystems has to come before Created, which reads the table once; LoadFileData then
 * inits the systems, EnterGame enters those that are always on, and FixedStep updates them all
 * while the player is logged in. What is open lives in one static state: a current page, a list of
 * overlays and one independent system. The order of bookkeeping and calls matters, because a
 * system may open or close others while it enters or leaves.
 */
#include "game/core/framework/CGameRoot.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Pointers.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/framework/DebugConsole.h"
#include "game/core/framework/DebugX.h"
#include "game/core/framework/GameCountDown.h"
#include "game/core/framework/Notify.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/widgets/PageTexts.h"

namespace {
// EnterGame enters these without noting them as page or overlay, so closing all overlays does not
// touch them.
constexpr SystemEnum alwaysOn[] = {SystemEnum::BattleBar, SystemEnum::MessageTip, SystemEnum::Input, SystemEnum::Role};
// A new page or map does not end a video, so its cover stays, and nobody starts another meanwhile.
constexpr SystemEnum videoCover = SystemEnum::AdMask;
constexpr double onlineMarkSeconds = 60;
constexpr double firstBackupSeconds = 60;  // after the start: short visits get their backup of the day too
// Kept apart from the state, which Created resets after the table was set.
std::vector<SystemRow> systemRows;

// A moment on the game clock, not a length: at 300 with a draw of 500 it gives 800. Each call
// draws anew.
double NextBackup() {
    return Clock::Game() + Random::Range(AppHelper::BackupFileDuration, AppHelper::BackupFileDurationMax);
}
}  // namespace

CGameRoot::States CGameRoot::state;

DESCRIBED(CGameRoot);
DESCRIBED_ENUM(GamePlatform,
               {{"Platform_China", 1}, {"Platform_Overseas", 2}, {"Platform_Hongkong", 3}, {"Platform_Taiwan", 4}});

DESCRIBED_ENUM(Language,
               {{"Chinese", 0}, {"ComplexTaiWan", 1}, {"English", 2}, {"Japanese", 3}, {"Korean", 4}, {"None", 31}});

namespace {
// Each line of the list is turned into a pair, SYSTEM(X, 7) into {"X", 7}, so names and ids follow
// the enum's own source.
std::vector<std::pair<std::string, std::int64_t>> ListSystemIds() {
    return {
#define SYSTEM(name, id) {#name, id},
#include "game/core/framework/SystemEnum.inc"
#undef SYSTEM
    };
}
DESCRIBED_ENUM(SystemEnum, ListSystemIds());
}  // namespace

void CGameRoot::Describe(Class<CGameRoot>& c) {
    c.base<Component>()
        .field("firstSystem", &CGameRoot::firstSystem)
        .field("currentPlat", &CGameRoot::currentPlat)
        .field("version", &CGameRoot::version)
        .field("gameSysParent", &CGameRoot::gameSysParent)
        .field("platform", &CGameRoot::platform)
        .method("SetLanguage", &CGameRoot::SetLanguage)
        .readOnly("IsGamePause", &CGameRoot::IsGamePause)
        .readOnly(
            "language", +[](CGameRoot&) { return CurrentLanguage(); })
        .property(
            "EnableUIEvent", [](CGameRoot&) { return Pointers::IsEnabled(); },
            [](CGameRoot&, bool on) { Pointers::SetEnabled(on); })
        .readOnly("IsPointOnUI", [](CGameRoot&) { return Pointers::IsOverPage(); })
        .readOnly("PointPosition",
                  [](CGameRoot&) { return Pointers::GetTouches().empty() ? Vec2(0) : Pointers::GetPosition(); })
        .function("IsOverSysOn", &CGameRoot::IsOverSysOn)
        .function(
            "GetSystem", +[](SystemEnum id) { return Ref<CGameSystem>(GetSystem(id)); })
        .function("GetState", &CGameRoot::GetState)
        .function("SwitchState", &CGameRoot::SwitchState)
        .function("SwitchStateSington", &CGameRoot::SwitchStateSington)
        .function("OverlapState", &CGameRoot::OverlapState)
        .function("SwitchOverLapState", &CGameRoot::SwitchOverLapState)
        .function("CloseOverlapState", &CGameRoot::CloseOverlapState)
        .function("CloseAllOverlapState", &CGameRoot::CloseAllOverlapState)
        .function("OpenIndependentState", &CGameRoot::OpenIndependentState)
        .function("CloseIndependentState", &CGameRoot::CloseIndependentState)
        .function("SystemIsOn", &CGameRoot::SystemIsOn);
}

void CGameRoot::SetSystems(std::span<const SystemRow> rows) { systemRows.assign(rows.begin(), rows.end()); }

void CGameRoot::Created() {
    TUSingleton::Created();
    // A second root stops here; it would otherwise wipe the shared state and create the systems
    // again.
    if (Instance() != this) return;
    Scenes::Keep(GetNode());
    // Static, so it outlives a root: pages and systems of an earlier one are dropped.
    state = {};
    DebugX::openLog = bool(DebugConsole::Instance());
    GetNode().GetOrAdd<AudioMgr>();
    SetCurrentPlatform(currentPlat);
    ReadLanguage();
    CreateSystems();
}

// The saved numbers are not the enum's values: 3 means English, which is 2 there. Without a saved
// number 1 applies; an unknown one leaves the language as it is.
void CGameRoot::ReadLanguage() {
    switch (SGPrefs::GetInt("LanguageSetting", 1)) {
        case 1:
            SetLanguage(Language::Chinese);
            break;
        case 2:
            SetLanguage(Language::ComplexTaiWan);
            break;
        case 3:
            SetLanguage(Language::English);
            break;
        default:
            break;
    }
}

void CGameRoot::CreateSystems() {
    Node* parent = gameSysParent ? gameSysParent.Get() : &GetNode();
    for (const SystemRow& row : systemRows) {
        Node* node = Node::Create(row.name, parent);
        CGameSystem* system = row.add(*node);
        // Listed only after it woke: in _SysAwake, GetSystem finds just the systems of earlier
        // rows. The row order is also the order of init and update.
        system->_SysAwake();
        state.systems.emplace_back(row.id, system);
    }
}

void CGameRoot::Started() {
    // With 0 no page opens at the start.
    if (firstSystem) SwitchState(SystemEnum(firstSystem));
}

void CGameRoot::SetLanguage(Language language) {
    SetCurrentLanguage(language);
    PageTexts::Use(language);
    // Raised last, so that listeners already find the new language and its texts, and raised even
    // if the language is the same.
    ChangeLanguage.Raise(language);
}

bool CGameRoot::IsGamePause() const {
    const Ref<PlatformTime> clock = PlatformTime::Instance();  // a test may do without
    // Counts as paused until the server time has arrived.
    return AboveCore::Get().IsPaused() || (clock && !clock->HasGotServerTime());
}

void CGameRoot::LoadFileData() {
    for (auto& [id, system] : state.systems) system->_SysInit(float(Clock::fixedStep));
}

void CGameRoot::EnterGame() {
    for (SystemEnum id : alwaysOn)
        if (CGameSystem* system = GetSystem(id)) system->_SysEnter();
    nextOnlineMark = Clock::Game() + onlineMarkSeconds;
    nextBackup = Clock::Game() + firstBackupSeconds;
}

void CGameRoot::FixedStep() {
    // Before the login only the two event queues are updated; no system is, and no time is marked.
    if (!AboveCore::Get().IsLogin()) {
        Notify::Event::Update();
        NotifyNet::Event::Update();
        return;
    }
    if (GameCountDown::Instance()) GameCountDown::Instance()->UpdateImp();
    GopoolMgr::UpdateImp();
    NotifyNet::Event::Update();
    Notify::Event::Update();
    for (auto& [id, system] : state.systems) Guard(system->luaScriptName.c_str(), [&] { system->_SysUpdate(); });
    if (Clock::Game() >= nextOnlineMark) {
        // Counted from now, not from the missed moment: due at 60 but reached at 200, it marks
        // once and is next due at 260.
        nextOnlineMark = Clock::Game() + onlineMarkSeconds;
        AboveCore::Get().MarkOnline();
    }
    if (Clock::Game() >= nextBackup) {
        // Moved on before the call, so a backup that throws is not tried again at the very next
        // step.
        nextBackup = NextBackup();
        AboveCore::Get().Backup();
    }
}

void CGameRoot::Frame() {
    if (!AboveCore::Get().IsLogin()) return;
    AboveCore::Get().UpdateRoles();
}

// Null for an id without a row and for a system already destroyed, so callers have to test it.
CGameSystem* CGameRoot::GetSystem(SystemEnum id) {
    auto found = std::ranges::find(state.systems, id, &std::pair<SystemEnum, Ref<CGameSystem>>::first);
    return found == state.systems.end() ? nullptr : found->second.Get();
}

// Only tells the system to leave; the callers keep the state in order.
void CGameRoot::Close(SystemEnum id) {
    if (CGameSystem* system = GetSystem(id)) system->_SysLeave();
}

void CGameRoot::SwitchState(SystemEnum id) {
    CGameSystem* next = GetSystem(id);
    if (id == state.current || !next) return;
    if (state.current != SystemEnum::None) {
        SystemEnum left = state.current;
        Close(left);
        state.previous = left;
        if (Instance()) Instance()->stateLeaveCallback.Raise();
        // Then the switch starts over. If C became current while A was left for B, C is left as
        // well and B still ends up open, with C as the previous page.
        if (state.current != left) return SwitchState(id);  // it opened another page on its way out
    }
    // Set before it enters, so that SystemIsOn is already true for it there.
    state.current = id;
    next->_SysEnter();
    if (Instance()) Instance()->stateEnterCallback.Raise();
}

// Overlays leave while the old page is still current, and they close even if the page asked for is
// already open.
void CGameRoot::SwitchStateSington(SystemEnum id) {
    // Oldest first. A system that is left may open or close others: a copy of the list is walked.
    for (SystemEnum overlay : std::vector(state.overlays))
        if (overlay != videoCover) CloseOverlapState(overlay);
    SwitchState(id);
}

void CGameRoot::OverlapState(SystemEnum id) {
    CGameSystem* system = GetSystem(id);
    // An id stands in the list once at most; opening it again only logs a warning and does not
    // enter it twice.
    if (std::ranges::count(state.overlays, id)) {
        Log::Warning("该系统已经打开，或者未正常关闭!!{0}", system ? system->GetNode().GetName() : "");
        return;
    }
    state.overlays.push_back(id);  // before it enters, so that it may close itself there
    if (system) system->_SysEnter();
}

// An overlay that is already open is left and entered anew.
void CGameRoot::SwitchOverLapState(SystemEnum id) {
    CloseAllOverlapState();
    OverlapState(id);
}

void CGameRoot::CloseOverlapState(SystemEnum id) {
    // Taken off the list before it leaves, so that closing itself again on the way out does
    // nothing. An id that is not open gets no _SysLeave.
    if (!std::erase(state.overlays, id)) return;
    Close(id);
}

void CGameRoot::CloseAllOverlapState() {
    // Newest first: of A, B, C it closes C, then B, then A. The copy leaves out what opens
    // meanwhile, so that stays open.
    const std::vector<SystemEnum> open = state.overlays;
    for (auto at = open.rbegin(); at != open.rend(); ++at)
        if (*at != videoCover) CloseOverlapState(*at);
}

void CGameRoot::OpenIndependentState(SystemEnum id) {
    if (id == state.independent) return;
    // Noted outside the page and the overlays, so switching those does not close it.
    state.independent = id;
    if (CGameSystem* system = GetSystem(id)) system->_SysEnter();
}

void CGameRoot::CloseIndependentState(SystemEnum id) {
    state.independent = SystemEnum::None;  // first: what is left may open the next
    Close(id);
}

// Looks at the page and the overlays only; being the independent system or always on does not
// count.
bool CGameRoot::SystemIsOn(SystemEnum id) { return id == state.current || std::ranges::count(state.overlays, id) > 0; }
