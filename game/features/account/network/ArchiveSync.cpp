/*
 * Moves the save to and from the server as a chain of steps, one record each. Sync takes a
 * snapshot of all records first, while StartDownload fills the same map reply by reply. SendStep
 * sends the current step and sets its deadline; the reply handlers check the answer and call
 * NextStep, which sends the next one or reports the end. Then FinishUpload or Install completes
 * the run. Refusals, silence and a broken link end in Fail, and `run` tells late replies from
 * awaited ones.
 */
#include "game/features/account/network/ArchiveSync.h"

#include "game/core/records/Backups.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/features/account/network/NetworkLite.h"
#include "game/features/common/names/TextId.h"
#include "game/player/CNetSys.h"
#include "schema/net/rank.pb.h"

DESCRIBED(ArchiveSync);

namespace {
constexpr int endSeconds = 5;  // to read that a download worked
constexpr int runningText = 804501, uploadedText = 804502, downloadedText = 804503, mixedText = 804505,
              closingText = 804506;
// MapCS serves as the sample for all records: Command.h sets every download id 1000 above its save
// id.
constexpr int downloadAboveUpload = int(Command::CMD_MapCS_Download) - int(Command::CMD_MapCS_Save);

// Sorted once and kept as pointers, so the rows must stay where they are. Upload and download need
// the same order, because IsOlderThanTheOneBefore compares neighbours.
const std::vector<const RecordRow*>& Steps() {
    static const std::vector<const RecordRow*> steps = [] {
        std::vector<const RecordRow*> rows;
        for (const RecordRow& row : CNetSys::GetRecords()) rows.push_back(&row);
        std::ranges::sort(rows, {}, &RecordRow::name);
        return rows;
    }();
    return steps;
}

bool IsWhole(std::string_view name, std::string_view bytes) {
    const auto record = RecordCodec::Read(name, bytes);
    return record && RecordCodec::Verify(*record, bytes);
}

// Only for bytes that IsWhole has accepted, since the result of Read is used without a test.
DateTime SavedAt(std::string_view name, std::string_view bytes) {
    return DateTime::FromBinary(RecordCodec::HeaderOf(*RecordCodec::Read(name, bytes)).cache_time());
}
}  // namespace

void ArchiveSync::Describe(Class<ArchiveSync>& c) {
    c.base<Component>().method("Sync", &ArchiveSync::Sync).method("StartDownload", &ArchiveSync::StartDownload);
}

void ArchiveSync::Created() {
    TUSingleton::Created();
    // A second instance must not listen, or replies would be handled twice.
    if (Instance() != this) return;
    NetworkLite::Listen(scope, CommandListener::Upload, [this](const MsgEntity& reply) { HandleSync(reply); });
    NetworkLite::Listen(scope, CommandListener::Download, [this](const MsgEntity& reply) { HandleDownload(reply); });
    scope.Listen(NetworkLite::linkBroken, [this] {
        // After an installation the link no longer matters, as only quitting is left.
        if (run == Run::Upload || run == Run::Download) Fail("the link broke");
    });
}

void ArchiveSync::Frame() {
    // The deadline limits the wait for one answer and, once installed, the time until the game
    // quits. It is in real time because a download stops the game's time.
    if (!IsRunning() || Clock::Real() <= deadline) return;
    if (run == Run::Installed) return FrameLoop::Quit();
    Fail("the server does not answer");
}

bool ArchiveSync::RefuseWhileRunning() const {
    if (IsRunning()) MessageTipSys::ShowMessage(runningText);
    return IsRunning();
}

void ArchiveSync::Sync(int accountId, std::function<void()> completed) {
    if (RefuseWhileRunning()) return;
    Begin(Run::Upload, accountId, std::move(completed));
    if (!TakeSnapshot()) return Fail("a record could not be sealed now");
    SendStep();
}

void ArchiveSync::StartDownload(int targetId, std::function<void()> installed) {
    if (RefuseWhileRunning()) return;
    Begin(Run::Download, targetId, std::move(installed));
    stopped.Take(0);
    SendStep();
}

void ArchiveSync::Begin(Run kind, int accountId, std::function<void()> done) {
    run = kind;
    step = 0;
    tries = 0;
    account = accountId;
    callback = std::move(done);
}

// All records of one moment: a piece that moves from the bag to the warehouse between two steps would be in both. While
// the disk refuses new records, the game configuration keeps its former state.
bool ArchiveSync::TakeSnapshot() {
    for (const RecordRow* row : Steps()) {
        Notify::Event::Fire(row->request);  // saving gives the record its digest
        records[row->name] = row->encode(Net());
        // One bad record ends the attempt before anything is sent.
        if (!IsWhole(row->name, records[row->name])) return false;
    }
    // All records must carry the time of the main one; a single record with another time makes the
    // snapshot fail.
    const DateTime moment = SavedAt(mainKeyRecord, records[mainKeyRecord]);
    return std::ranges::all_of(records, [&](const auto& each) { return SavedAt(each.first, each.second) == moment; });
}

// Earlier versions saved each record when its turn came, so their times rise.
bool ArchiveSync::IsOlderThanTheOneBefore() const {
    if (step == 0) return false;
    const std::string_view before = Steps()[step - 1]->name;
    // Equal times pass, as a snapshot gives them to all records. 10:00 followed by 9:58 is
    // refused.
    return SavedAt(Step().name, records.at(Step().name)) < SavedAt(before, records.at(before));
}

const RecordRow& ArchiveSync::Step() const { return *Steps()[step]; }
int ArchiveSync::StepId() const { return Step().uploadId + (run == Run::Download ? downloadAboveUpload : 0); }

bool ArchiveSync::NextStep() {
    // `step` stays on the last record, so Step() remains valid for the code that ends the run.
    if (step + 1 == Steps().size()) return false;
    ++step;
    tries = 0;
    SendStep();
    return true;
}

void ArchiveSync::SendStep() {
    ++tries;
    deadline = Clock::Real() + NetworkLite::NetworkTimeOut;
    if (run == Run::Upload)
        return NetworkLite::SendNetworkMsg({StepId(), NetworkLite::usualTimeStamp, account, records[Step().name]});
    // Account 0 leaves the target out of the request.
    Pb::DownloadCS request;
    if (account != 0) request.set_targetid(account);
    NetworkLite::SendNetworkMsg(Command(StepId()), request);
}

void ArchiveSync::HandleSync(const MsgEntity& reply) {
    // Drops replies that belong to an ended run or to another step.
    if (run != Run::Upload || reply.MsgID != StepId()) return;
    // SendStep counts the tries, so a refused record is sent up to five times in all. Silence is
    // not retried; Frame ends the run.
    if (reply.Reserved != 0) return tries < mostTries ? SendStep() : Fail("the server refuses it");
    if (!NextStep()) FinishUpload();
}

void ArchiveSync::HandleDownload(const MsgEntity& reply) {
    if (run != Run::Download || reply.MsgID != StepId()) return;
    if (reply.Reserved != 0) return Fail("the server refuses it");
    // Must come before the version and time checks, which read the record without testing it.
    if (!IsWhole(Step().name, reply.MsgBody)) return Fail("it is empty or damaged");
    if (RecordCodec::IsOfLaterVersion(*RecordCodec::Read(Step().name, reply.MsgBody)))
        return Fail("a later version of the game wrote it");
    // Stored before the comparison, which looks up both records in the map.
    records[Step().name] = reply.MsgBody;
    if (IsOlderThanTheOneBefore()) return Fail("it is older than the record before it", mixedText);
    if (!NextStep()) Install();
}

void ArchiveSync::FinishUpload() {
    // Sent before End, which clears the records. Nobody listens for a reply to this command, so
    // the run does not wait for one.
    NetworkLite::SendNetworkMsg(
        {int(Command::CMD_BackupNumAdd), NetworkLite::usualTimeStamp, account, records["AchieveCS"]});
    MessageTipSys::ShowMessage(uploadedText);
    if (const auto completed = End()) completed();
}

void ArchiveSync::Install() {
    CNetSys& net = Net();
    net.SaveQueued();  // what is replaced is kept, up to the last change
    if (!CNetSys::GetBackups().Install(records, AssetPath::gameDBPath(), AssetPath::gameDBPathCache()))
        return Fail("the set cannot be installed");
    // Only once the set is in place: after a failed installation the game goes on and must still
    // save.
    net.EndSaving();
    if (const auto installed = End()) installed();
    // Set after End, which resets `run` to None. From here RefuseWhileRunning turns new runs away
    // until the game quits.
    run = Run::Installed;
    deadline = Clock::Real() + endSeconds;  // also when another window takes the place of this one
    const auto quit = [] { FrameLoop::Quit(); };
    ConfirmWinSys::OpenSys(
        {.content = GameItemHelper::GetPageValue(downloadedText) + GameItemHelper::GetPageValue(closingText),
         .first = ConfirmTitleStr::Sure,
         .onFirst = quit,
         .onClose = quit,
         .seconds = endSeconds});
}

void ArchiveSync::Fail(std::string_view reason, int text) {
    // Read before End resets `run`, because the message at the bottom still depends on it.
    const bool download = run == Run::Download;
    Log::Warning("the {0} ends at {1}: {2}", download ? "download" : "backup", Step().name, reason);
    End();
    stopped.End();
    MessageTipSys::ShowMessage(text != 0 ? text : download ? TextId::downloadFailed : TextId::uploadFailed);
}

std::function<void()> ArchiveSync::End() {
    run = Run::None;
    records.clear();
    // The callback is moved out, so it can run at most once and may itself start a new run. Fail
    // discards it.
    return std::exchange(callback, {});
}
