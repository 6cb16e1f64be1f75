/*
 * Turns named texts from the remote configuration into the fields of RemoteSetControl. RemoteCfg
 * signs in, fetches the keys of one table and, on a good answer, runs each key's setter, renews
 * the video limits, may catch up on backups and compares versions. A key that is absent or of the
 * wrong kind gets the table's own text, which can differ from the value the field started with, so
 * even a partial answer can change fields it does not mention. A failed fetch changes none of
 * them.
 */
#include "game/player/platform/RemoteSetControl.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/device/Service.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/framework/CUility.h"
#include "game/core/names/SharedText.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/account/MonthCardTerms.h"
#include "game/player/ads/AdController.h"

DESCRIBED(RemoteSetControl);
DESCRIBED(RemoteCfg);

namespace {
using Remote = RemoteSetControl;
constexpr int builtInNoticeText = 801200;

// Activities of the years before the first release are over; the remote answer names those that run.
constexpr const char* builtInActivities =
    "100|2022-1-17 00:01|2023-2-5 23:58|2023-2-5 23:59&200|2022-1-17 00:01|2083-2-5 23:58|2083-2-5 23:59&"
    "300|2024-8-2 00:01|2024-8-31 23:58|2024-8-31 23:59";
// Used when an answer comes without a fitting ActivityTime, whereas a run without any answer keeps
// builtInActivities. The two differ only in the span of entry 300. Entries are parted by "&",
// their fields by "|".
constexpr const char* unansweredActivities =
    "100|2022-1-17 00:01|2023-2-5 23:58|2023-2-5 23:59&200|2022-1-17 00:01|2083-2-5 23:58|2083-2-5 23:59&"
    "300|2023-9-28 00:01|2023-10-16 23:58|2023-10-16 23:59";
constexpr const char* builtInSwaps =
    "10000|2022-6-2 00:01|2022-6-12 23:59&20000|2022-9-8 00:01|2022-9-23 23:59&21000|2022-9-8 00:01|2023-1-18 14:35&"
    "22000|2022-9-8 00:01|2022-10-15 23:59&23000|2022-12-24 00:01|2023-1-10 23:59&24000|2022-12-24 00:01|2023-1-10 "
    "23:59&25000|2024-8-2 00:01|2024-8-31 23:59&26000|2023-4-28 00:01|2023-5-24 23:59";

// An empty text gives an empty list, so callers can rely on the number of parts. The parts are
// views into the text, which must outlive them.
std::vector<std::string_view> SplitList(std::string_view text, char separator) {
    return text.empty() ? std::vector<std::string_view>() : Split(text, separator);
}

// Anything but three parts changes nothing, and a part that is no number keeps its field's present
// value. "15;300;5" sets the limit to 15, the interval to 300 and the confirmed limit to 5;
// "20;x;5" leaves the interval alone.
void SetClicks(Remote& to, const std::string& text) {
    const auto parts = SplitList(text, ';');
    if (parts.size() != 3) return;
    to.DayAdClickLimit = int(ParseInt(parts[0]).value_or(to.DayAdClickLimit));
    to.DayAdClickInterval = int(ParseInt(parts[1]).value_or(to.DayAdClickInterval));
    to.DayAdConfirmClickLimit = int(ParseInt(parts[2]).value_or(to.DayAdConfirmClickLimit));
}

// Fewer than two parts change nothing. Unlike the click limits, an unreadable number becomes 1
// rather than keeping the old value: "2;x" gives a rate of 2 and a number of 1.
void SetDrops(Remote& to, const std::string& text) {
    const auto parts = SplitList(text, ';');
    if (parts.size() < 2) return;
    to.GlobalDropRate = float(ParseNumber(parts[0]).value_or(1));
    to.GlobalDropNum = float(ParseNumber(parts[1]).value_or(1));
}

// Both times are set or both are emptied; a text without "|" never leaves half a span.
void SetRedrain(Remote& to, const std::string& text) {
    const auto parts = SplitList(text, '|');
    to.RedrainBeginTime = parts.size() >= 2 ? parts[0] : "";
    to.RedrainEndTime = parts.size() >= 2 ? parts[1] : "";
}

// For everybody, or for the players whose ids the text names.
void SetOpenLog(Remote& to, const std::string& text) {
    to.OpenLog = text.find("all") != text.npos || text.find(AccountMag::Instance()->PlayerID()) != text.npos;
}

// A remote key: its kind, what counts when the answer lacks it, and where it goes.
struct Key {
    const char* name;
    RemoteValue::Kind kind;
    // Goes through the same setter as a remote value, so it must be written in the remote format.
    const char* missing;
    std::function<void(Remote&, const std::string&)> set;
};

// Makes a setter that reads the text according to the member's type. A bool is true for "true" in
// any case or for "1", and false for everything else, "yes" included. An int keeps its present
// value if the text is no number. A string is taken as it is.
template <class T>
std::function<void(Remote&, const std::string&)> To(T Remote::*member) {
    return [member](Remote& to, const std::string& text) {
        if constexpr (std::is_same_v<T, bool>)
            to.*member = Lower(text) == "true" || text == "1";
        else if constexpr (std::is_same_v<T, int>)
            to.*member = int(ParseInt(text).value_or(to.*member));
        else
            to.*member = text;
    };
}

// The one table behind both directions: GetRemote asks for these names and Apply walks the same
// rows, so a new row is fetched and applied without further code. The kind must match the one the
// service reports, or the fallback counts.
const std::vector<Key>& Keys() {
    using enum RemoteValue::Kind;
    static const std::vector<Key> keys = {
        {"DayAdMaxNum", Int, "", [](Remote&, const std::string&) {}},  // month cards decide
        {"DayAdCD", Int, "45", To(&Remote::DayAdCD)},
        {"RefreshSeconds", Int, "600", To(&Remote::RefreshSeconds)},
        {"CodeONSet", Int, "6", To(&Remote::CodeONSet)},
        {"Notice", Text, "", To(&Remote::Notice)},
        {"QQ", Text, "", To(&Remote::QQ)},
        {"Version", Text, "0.5.42", To(&Remote::Version)},
        {"LuaString", Text, "", To(&Remote::LuaString)},
        {"LuaString2", Text, "", To(&Remote::LuaString2)},
        {"CloseAd", Bool, "false", To(&Remote::CloseAd)},
        {"FuncClose", Bool, "false", To(&Remote::FuncClose)},
        {"ActivityTime", Text, unansweredActivities, To(&Remote::ActivityTime)},
        {"ActivitySwapTime", Text, builtInSwaps, To(&Remote::ActivitySwapTime)},
        {"ActivityOpen", Bool, "true", To(&Remote::ActivityOpen)},
        {"AbnormalAd", Int, "1", To(&Remote::AbnormalAd)},
        {"OpenFileBackup", Bool, "true", To(&Remote::OpenFileBackup)},
        {"OpenBackupLimit", Bool, "true", To(&Remote::OpenBackupLimit)},
        {"CheckFileDB", Bool, "true", To(&Remote::CheckFileDB)},
        {"CheckFileDBUsers", Text, "", To(&Remote::CheckFileDBUsers)},
        {"DayAdClickLimit", Text, "15;300;5", SetClicks},
        {"OpenLog", Text, "", SetOpenLog},
        {"Activity_RedrainOpenTime", Text, "2023-2-4 00:01|2023-2-10 23:59", SetRedrain},
        {"UseServerTime", Int, "1", To(&Remote::UseServerTime)},
        {"GlobalDrop", Text, "1;1", SetDrops},
        {"MoneyPlatform", Int, "2", To(&Remote::MoneyPlatform)},
    };
    return keys;
}

// Walks the table and not the answer, so keys that were not sent are set too. CodeONSet, for
// example, starts at 10 and becomes 6 after an answer that lacks it. Names that only the answer
// has are ignored.
void Apply(Remote& to, const RemoteConfiguration::Values& answer) {
    for (const Key& key : Keys()) {
        const auto found = answer.find(key.name);
        const bool fits = found != answer.end() && found->second.kind == key.kind;
        key.set(to, fits ? found->second.text : key.missing);
    }
}
}  // namespace

// These three need more than a plain initial value in the class. The level limits are still 0
// after this, until LoadCfg runs.
RemoteSetControl::RemoteSetControl()
    : ActivityTime(builtInActivities),
      ActivitySwapTime(builtInSwaps),
      ServerRealNameIP(Settings::Text("identity.address")) {}

void RemoteSetControl::Describe(Class<RemoteSetControl>& c) {
    // DayAdMaxNum is lopsided for scripts: writing sets the plain field, but reading goes through
    // TodayMaxAd. While a month card counts, a script therefore reads the card's number and not
    // the one it wrote.
    c.base<Component>()
        .field("LevelLimit", &RemoteSetControl::LevelLimit)
        .field("VersionLevelLimit", &RemoteSetControl::VersionLevelLimit)
        .field("VersionMonsterLimit", &RemoteSetControl::VersionMonsterLimit)
        .field("MoneyPlatform", &RemoteSetControl::MoneyPlatform)
        .field("FuncClose", &RemoteSetControl::FuncClose)
        .field("ActivityOpen", &RemoteSetControl::ActivityOpen)
        .field("CloseAd", &RemoteSetControl::CloseAd)
        .property("DayAdMaxNum", &RemoteSetControl::TodayMaxAd, [](Remote& to, int videos) { to.DayAdMaxNum = videos; })
        .readOnly("TodayMaxAd", &RemoteSetControl::TodayMaxAd)
        .field("DayAdCD", &RemoteSetControl::DayAdCD)
        .field("UseServerTime", &RemoteSetControl::UseServerTime)
        .field("CodeONSet", &RemoteSetControl::CodeONSet)
        .field("GlobalDropRate", &RemoteSetControl::GlobalDropRate)
        .field("GlobalDropNum", &RemoteSetControl::GlobalDropNum)
        .field("GlobalDR_normal", &RemoteSetControl::GlobalDR_normal)
        .field("GlobalDR_play", &RemoteSetControl::GlobalDR_play)
        .field("GlobalHurt_normal", &RemoteSetControl::GlobalHurt_normal)
        .field("GlobalHurt_play", &RemoteSetControl::GlobalHurt_play)
        .field("RefreshSeconds", &RemoteSetControl::RefreshSeconds)
        .field("Notice", &RemoteSetControl::Notice)
        .field("Version", &RemoteSetControl::Version)
        .field("VersionDelete", &RemoteSetControl::VersionDelete)
        .field("ActivityTime", &RemoteSetControl::ActivityTime)
        .field("ActivitySwapTime", &RemoteSetControl::ActivitySwapTime)
        .field("DayAdClickLimit", &RemoteSetControl::DayAdClickLimit)
        .field("DayAdClickInterval", &RemoteSetControl::DayAdClickInterval)
        .field("DayAdConfirmClickLimit", &RemoteSetControl::DayAdConfirmClickLimit)
        .field("OpenFileBackup", &RemoteSetControl::OpenFileBackup)
        .field("OpenBackupLimit", &RemoteSetControl::OpenBackupLimit)
        .field("CheckFileDB", &RemoteSetControl::CheckFileDB)
        .field("CheckFileDBUsers", &RemoteSetControl::CheckFileDBUsers)
        .field("AbnormalAd", &RemoteSetControl::AbnormalAd)
        .field("OpenLog", &RemoteSetControl::OpenLog)
        .field("RedrainBeginTime", &RemoteSetControl::RedrainBeginTime)
        .field("RedrainEndTime", &RemoteSetControl::RedrainEndTime)
        .field("LuaString", &RemoteSetControl::LuaString)
        .field("LuaString2", &RemoteSetControl::LuaString2)
        .field("QQ", &RemoteSetControl::QQ)
        .field("ServerRealNameIP", &RemoteSetControl::ServerRealNameIP)
        .method("InitData", &RemoteSetControl::InitData)
        .method("GetNotice", &RemoteSetControl::GetNotice)
        .method("GetQQ", &RemoteSetControl::GetQQ)
        .method("LoadCfg", &RemoteSetControl::LoadCfg)
        .method("GetActivityDate", &RemoteSetControl::GetActivityDate)
        .method("GetActivitySwapDate", &RemoteSetControl::GetActivitySwapDate)
        .method("JumpFileDBUsers", &RemoteSetControl::JumpFileDBUsers);
}

// LevelLimit is one above the version's limit, here 221 for 220. No remote key leads to these
// three, so an answer leaves them alone.
void RemoteSetControl::LoadCfg() {
    VersionLevelLimit = 220;
    LevelLimit = VersionLevelLimit + 1;
    VersionMonsterLimit = 495;
}

// A remote text may write "^" for the space between day and time. The built-in texts have real
// spaces and pass unchanged.
std::string RemoteSetControl::GetActivityDate() const { return Replace(ActivityTime, "^", " "); }
std::string RemoteSetControl::GetActivitySwapDate() const { return Replace(ActivitySwapTime, "^", " "); }

// Compares whole ids: "12*34" exempts players 12 and 34, but not player 1. An empty list exempts
// nobody.
bool RemoteSetControl::JumpFileDBUsers() const {
    const std::vector<std::string_view> exempt = SplitList(CheckFileDBUsers, '*');
    return std::find(exempt.begin(), exempt.end(), AccountMag::Instance()->PlayerID()) != exempt.end();
}

// A month card counts only once CNetSys reports that it is initialised; until then, and without a
// card, DayAdMaxNum holds. The card's number replaces that value and is not added to it.
int RemoteSetControl::TodayMaxAd() const {
    const Ref<CNetSys> net = CNetSys::Instance();
    const MonthCardTerms* card = net && net->InitOk() ? MonthCardTerms::Of(net->CheckHasAdMonthCard()) : nullptr;
    return card ? card->videosADay : DayAdMaxNum;
}

void RemoteSetControl::InitData() {
    if (AdController::Instance()) AdController::Instance()->InitMaxCount();
}

// Here "^" stands for a line break, not for a space as in the activity times. The replacement also
// covers the built-in page text, which is used when no notice was sent.
std::string RemoteSetControl::GetNotice() const {
    return Replace(Notice.empty() ? GameItemHelper::GetPageValue(builtInNoticeText) : Notice, "^", "\n");
}

// With "0,a;1,b;0,c" the open links are a and c. Somebody holding a keeps it, somebody holding b
// gets a or c, and if no group is open the current link is returned even though it is not in the
// list.
std::string RemoteSetControl::GetQQ(const std::string& current) const {
    const std::string groups = QQ.empty() ? Settings::Text("community.groups") : QQ;
    List<std::string> open;
    for (std::string_view group : SplitList(groups, ';')) {
        const auto parts = Split(group, ',');
        // The parsed number is optional, and an absent one does not equal 0. An entry with
        // unreadable text before the comma is therefore skipped, as is one with an empty link.
        if (parts.size() >= 2 && ParseInt(Trim(parts[0])) == 0 && !Trim(parts[1]).empty())
            open.Add(std::string(Trim(parts[1])));
    }
    return open.empty() || open.Contains(current) ? current : PickAny(open);
}

void RemoteCfg::Describe(Class<RemoteCfg>& c) {
    c.base<Component>().field("hasInit", &RemoteCfg::hasInit).method("GetRemote", &RemoteCfg::GetRemote);
}

// Remembers only success: after a failed start the next call tries again, and after a good one
// Start is not repeated.
bool RemoteCfg::Open() {
    if (!open) open = Service<RemoteConfiguration>::Get().Start();
    return open;
}

void RemoteCfg::Started() {
    if (!Open()) return Log::Info("remote settings: nobody serves them");
    // The fetch waits for the sign-in to finish but does not depend on its success. The component
    // may be gone by the time the reply arrives, so the callback tests self first.
    Service<RemoteConfiguration>::Get().SignIn(Settings::Text("remote.user"), [self = Ref<RemoteCfg>(this)](bool good) {
        if (!good) Log::Warning("remote settings: no access token; they are asked for without one");
        if (self) self->GetRemote();
    });
}

// May be called repeatedly. Each good answer runs the whole table again, so values that scripts
// wrote into keyed fields can be overwritten.
void RemoteCfg::GetRemote() {
    if (!Open()) return;
    std::vector<std::string> names;
    for (const Key& key : Keys()) names.push_back(key.name);
    Service<RemoteConfiguration>::Get().Fetch(
        names, [self = Ref<RemoteCfg>(this)](bool good, const RemoteConfiguration::Values& answer) {
            Log::Info("remote settings: {0}", good ? "answered" : "no answer");
            const Ref<RemoteSetControl> settings = RemoteSetControl::Instance();
            // Leaves before anything is touched, so the fields keep their built-in values or those
            // of an earlier answer, and hasInit is not reset.
            if (!good || !self || !settings) return;
            self->hasInit = true;
            // Has to be read before Apply overwrites the flag. It starts true, so the first answer
            // normally does not lead to BackupAll; a later one does if backups had been switched
            // off and a player is logged in.
            const bool couldBackUp = settings->OpenFileBackup;
            // The order matters: InitData lets the video limits follow the new values, and
            // CheckVersion needs the Version that was just applied.
            Apply(*settings, answer);
            settings->InitData();
            // Those that fell due meanwhile were left out.
            if (!couldBackUp && AboveCore::Get().IsLogin()) CNetSys::Instance()->BackupAll();
            self->CheckVersion(settings->Version);
        });
}

// A version that is not lower than the required one only has the cached answer removed. A lower
// one keeps the cache, and a player who is already logged in gets a message whose callback quits
// the game.
void RemoteCfg::CheckVersion(const std::string& least) {
    if (!CUility::CheckVersionLower(Device::GetVersion(), least)) {
        DeleteFileCache();
        return;
    }
    // While the game starts, its own gate follows, which also offers the update.
    if (AboveCore::Get().IsLogin())
        AbovePlayer::Get().Tell(GameItemHelper::GetPageValue(SharedText::oldVersion), [] { FrameLoop::Quit(); });
}

// No answer is to outlive the run, not even in the cache that a service's client may keep.
Routine RemoteCfg::DeleteFileCache() {
    co_await RealSeconds(1);
    // With an error code, remove reports a failure by returning false instead of throwing. It also
    // returns false when there is no such file, so the log line appears only if one was really
    // deleted.
    std::error_code ignored;
    if (std::filesystem::remove(Device::GetDataFolder() / "RemoteConfigCache.json", ignored))
        Log::Info("DeleteRemoteCache");
}
