/*
 * Copies save records into dated backup sets, lists and checks those sets, and brings one back.
 * New content is built in a dot folder and takes its final name by a move: Make goes through Copy,
 * NameFor and Replace, while Restore and Install fill a folder by Copy or Write and hand it to
 * SwapIn, which ends in FinishRestore. MendReplaced among the backups and FinishRestore beside the
 * save folder also settle what an interrupted run left behind. Records other than the main-key
 * record need the entry key that it holds, so it is read first.
 */
#include "game/core/records/Backups.h"

#include <algorithm>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/RecordCodec.h"
#include "schema/records/account.pb.h"
#include "schema/records/settings.pb.h"

namespace fs = std::filesystem;

namespace {
constexpr std::string_view replacedMark = ".replaced.";  // in front of the name of a backup that is being replaced

bool Exists(const fs::path& path) {
    std::error_code error;
    return fs::exists(path, error);
}
// Dot folders are among the names, which MendReplaced relies on; other callers filter by date. A
// root that cannot be opened gives an empty list.
std::vector<std::string> FoldersIn(const fs::path& root) {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(root, error))
        if (entry.is_directory(error)) names.push_back(entry.path().filename().string());
    return names;
}
// Beside a folder, out of the player's sight.
fs::path Beside(const fs::path& folder, std::string_view ending) {
    // For a folder "saves" and the ending ".staged" this is ".saves.staged" in the same parent, so
    // a move between the two is a rename within one folder.
    return folder.parent_path() / ("." + folder.filename().string() + std::string(ending));
}

// What a set tells of the save that it was made of.
struct Progress {
    Backups::Hero hero;
    std::uint32_t minutes = 0;  // of play
    DateTime saved;
    DateTime backedUp;  // when the last set before it was made

    // Tells whether a save grew out of the older set. If that set was saved at 10:00 with 60
    // minutes played, a save with 90 minutes whose last backup was at 10:05 continues it. A save
    // brought back from an earlier set carries an earlier backup time and does not, so it gets a
    // folder of its own.
    bool Continues(const Progress& older) const {
        return hero == older.hero && minutes >= older.minutes && backedUp >= older.saved;
    }
};
Progress ProgressOf(const RecordFolder& set) {
    const auto record = set.Read("GameCfgCS"), account = set.Read("AccountDataCS");
    // The empty result has no player, so a set that cannot be read is not taken for an older state
    // of a known hero.
    if (!record || !account) return {};
    const auto& game = static_cast<const Pb::GameCfgCS&>(*record);
    return {{game.basecs().playerid(), game.first_login_record()},
            game.online_total(),
            DateTime::FromBinary(game.basecs().cache_time()),
            DateTime::FromBinary(static_cast<const Pb::AccountDataCS&>(*account).file_copy_time())};
}
}  // namespace

Backups::Backups(fs::path root, std::string mainKey, Disk& disk)
    : root(std::move(root)), mainKey(std::move(mainKey)), disk(disk) {}

bool Backups::Make(const RecordFolder& saves, const std::string& day) const {
    MendReplaced();
    const fs::path staged = root / ".staged";
    const RecordFolder set = saves.In(staged, "_Copy");
    // NameFor reads the staged copy, so it must come after Copy. A single absent record lowers the
    // count and stops the backup before an existing set is touched.
    if (Copy(saves, set) == recordNames.size() && Replace(staged, NameFor(day, set))) return true;
    disk.Remove(staged);
    return false;
}

// Answers how many records there were; none when one is damaged. Each copy is read again before it counts.
std::size_t Backups::Copy(const RecordFolder& from, const RecordFolder& to) const {
    // Clears what an interrupted run left, so that old files do not mix with the new ones.
    disk.Remove(to.path);
    if (!disk.MakeFolder(to.path)) return Log::Error("{0} cannot be made", to.path.string()), 0;
    std::size_t copied = 0;
    for (std::string_view record : recordNames) {
        const fs::path file = from.FileOf(record);
        if (!Exists(file)) {
            Log::Warning("{0} is not in {1}", record, from.path.string());
            // An absent record is no failure here. Make insists on the full count, while Restore
            // has already let IsWhole decide which records may be absent.
            continue;
        }
        const std::optional<std::string> bytes = ReadFile(file);
        if (!bytes || !disk.Write(to.FileOf(record), *bytes) || !to.Read(record))
            return Log::Error("{0} of {1} is damaged or cannot be copied", record, from.path.string()), 0;
        ++copied;
    }
    disk.Flush(to.path);
    return copied;
}

// The day's set that this one continues, the last of them if there are several; otherwise a name that is free.
std::string Backups::NameFor(const std::string& day, const RecordFolder& set) const {
    const Progress progress = ProgressOf(set);
    std::string continued;
    DateTime last;
    for (const std::string& name : FoldersIn(root)) {
        if (Split(name, '_')[0] != day) continue;
        const Progress older = ProgressOf(Open(name));
        if (!progress.Continues(older) || (!continued.empty() && older.saved < last)) continue;
        continued = name;
        last = older.saved;
    }
    if (!continued.empty()) return continued;
    std::string name = day;
    // If "2024-05-03" is taken by a set that this one does not continue, the next names tried are
    // "2024-05-03_2" and "2024-05-03_3".
    for (int number = 2; Exists(root / name); ++number) name = Format("{0}_{1}", day, number);
    return name;
}

// The old set steps aside before the new one moves in, so at each moment one of them is on disk.
// If the program ends between the two moves, the next MendReplaced gives the old set its name
// back; the call at the end does the same when the second move fails.
bool Backups::Replace(const fs::path& staged, const std::string& name) const {
    const fs::path old = root / (std::string(replacedMark) + name);
    if (Exists(root / name) && !disk.Move(root / name, old)) return false;
    const bool moved = disk.Move(staged, root / name);
    disk.Flush(root);
    MendReplaced();
    return moved;
}

// Gives a backup its name back when the new one never came, and forgets it otherwise.
void Backups::MendReplaced() const {
    for (const std::string& folder : FoldersIn(root)) {
        if (!StartsWith(folder, replacedMark)) continue;
        const fs::path name = root / folder.substr(replacedMark.size());
        if (Exists(name))
            disk.Remove(root / folder);
        else
            disk.Move(root / folder, name);
    }
}

// The part after the underscore is dropped, so "2024-05-03_2" has the same date as "2024-05-03".
DateTime Backups::DateOf(const std::string& name) { return DateTime::Parse(Split(name, '_')[0]).value_or(DateTime()); }

std::vector<std::string> Backups::List() const {
    MendReplaced();
    std::vector<std::string> names = FoldersIn(root);
    std::erase_if(names, [this](const std::string& name) {
        // The main-key record is looked up without an entry key, so this test need not open the
        // set.
        return DateOf(name) == DateTime() ||
               !Exists(RecordFolder{root / name, "_Copy", {}, mainKey}.FileOf(mainKeyRecord));
    });
    std::map<std::string, DateTime> saved;  // read only where a day has several
    const auto savedOf = [&](const std::string& name) {
        // Sorting compares a name many times; the map makes sure that its records are read once.
        const auto [entry, isNew] = saved.try_emplace(name);
        if (isNew) entry->second = ProgressOf(Open(name)).saved;
        return entry->second;
    };
    std::ranges::sort(names, [&](const std::string& a, const std::string& b) {
        if (DateOf(a) != DateOf(b)) return DateOf(a) > DateOf(b);
        // Within a day the later save comes first. Equal times fall back to the name, which keeps
        // the order strict, as sorting requires.
        return savedOf(a) == savedOf(b) ? a < b : savedOf(a) > savedOf(b);
    });
    return names;
}

std::uint32_t Backups::LevelOf(const std::string& name) const {
    const auto exp = Open(name).Read("ExpCS");
    return exp ? static_cast<const Pb::ExpCS&>(*exp).level() : 0;
}

std::string Backups::CaptionOf(const std::string& name) const {
    // The sample is 16 characters long, which cuts off what follows the minutes.
    constexpr std::size_t minutesEnd = std::string_view("2024-05-03 23:59").size();
    const DateTime saved = ProgressOf(Open(name)).saved;
    return saved.IsNil() ? DateOf(name).DayText() : saved.Text().substr(0, minutesEnd);
}

void Backups::Adopt(const fs::path& older, const std::string& day) const {
    const fs::path staged = root / ".adopted";
    std::error_code error;
    disk.Remove(staged);
    if (!Exists(older) || !disk.MakeFolder(staged)) return;
    fs::copy(older, staged, fs::copy_options::recursive, error);
    if (error) Log::Error("the backups in {0} cannot be copied: {1}", older.string(), error.message());
    // Sets that the root already has win over adopted ones of the same name.
    for (const std::string& set : FoldersIn(staged))
        if (!error && !Exists(root / set)) disk.Move(staged / set, root / set);
    if (!error && !fs::is_empty(staged, error) && !Exists(root / day)) disk.Move(staged, root / day);
    disk.Remove(staged);
}

// Works in two steps: the main-key record opens with the main key alone, and the key inside it
// then serves the others. If that record cannot be read, the entry key stays empty.
RecordFolder Backups::Open(const std::string& name) const {
    RecordFolder folder{root / name, "_Copy", {}, mainKey};
    if (auto record = folder.Read(mainKeyRecord))
        folder.entryKey = static_cast<const Pb::MainDBKeyCS&>(*record).main_key();
    return folder;
}

bool Backups::IsOfLaterVersion(const std::string& name) const {
    const auto main = Open(name).Read(mainKeyRecord);
    return main && RecordCodec::IsOfLaterVersion(*main);
}

bool Backups::IsWhole(const RecordFolder& set) const {
    const auto main = set.Read(mainKeyRecord);
    if (!main) return false;
    const std::string version = RecordCodec::HeaderOf(*main).file_version();
    if (RecordCodec::IsOfLaterVersion(*main))
        return Log::Warning("the backup {0} is of a later version of the game", set.path.string()), false;
    return std::ranges::all_of(recordNames, [&](std::string_view record) {
        // A record that is there must be readable; one that is absent is excused if saves of the
        // set's version do not have it.
        const bool fine = set.Has(record) ? bool(set.Read(record)) : !SavesOfVersionHave(version, record);
        if (!fine) Log::Warning("{0} of the backup {1} is damaged or lost", record, set.path.string());
        return fine;
    });
}

// A backup that was made while the clock stood ahead keeps the latest date, but not the most minutes of play. For the
// same reason a date after today does not tell who played last.
std::string Backups::FindWhole(Hero hero) const {
    struct Set {
        std::string name;
        Progress progress;
    };
    std::vector<Set> sets;
    for (const std::string& name : List()) sets.push_back({name, ProgressOf(Open(name))});
    // A set that cannot be read tells no hero.
    const auto isOwn = [&](const Set& set) { return !hero.player.empty() && set.progress.hero == hero; };
    // A date ahead of the clock counts as no date, so such a set loses to those with a believable
    // one.
    const auto playedUntil = [now = PlatformTime::Now()](const Set& set) {
        return set.progress.saved > now ? DateTime() : set.progress.saved;
    };
    while (!sets.empty()) {
        // isOwn refers to hero, so this assignment changes whom the search below prefers. It
        // happens when no set of the present hero is left.
        if (std::ranges::none_of(sets, isOwn)) hero = std::ranges::max_element(sets, {}, playedUntil)->progress.hero;
        // Own sets rank before others, and among them the most minutes win. With sets of 300 and
        // 200 minutes for the wanted hero and 500 for another, the order of trial is 300, 200,
        // 500. Ties go to the first, which is the newest in List's order.
        const auto best = std::ranges::max_element(
            sets, {}, [&](const Set& set) { return std::pair(isOwn(set), isOwn(set) ? set.progress.minutes : 0); });
        if (IsWhole(Open(best->name))) return best->name;
        // Dropping the failed set leads to the next best one and makes the loop end.
        sets.erase(best);
    }
    return {};
}

bool Backups::Restore(const std::string& name, const fs::path& saves, const fs::path& cache) const {
    const RecordFolder set = Open(name);
    // Checked before the save folder is touched, so a refused set leaves everything in place.
    if (!IsWhole(set)) return Log::Error("恢复存档报错{0} is not whole", name), false;
    if (SwapIn([&](const fs::path& staged) { return Copy(set, set.In(staged, "")) > 0; }, saves, cache)) return true;
    return Log::Error("恢复存档报错{0}", name), false;
}

bool Backups::Install(const std::map<std::string_view, std::string>& records, const fs::path& saves,
                      const fs::path& cache) const {
    return SwapIn([&](const fs::path& staged) { return Write(records, staged); }, saves, cache);
}

// The files are named with the key of the set's own main-key record. Each is read again before it counts.
bool Backups::Write(const std::map<std::string_view, std::string>& records, const fs::path& folder) const {
    constexpr std::size_t keyLength = 8;
    RecordFolder to{folder, "", {}, mainKey};
    std::set<std::string> players;
    disk.Remove(folder);
    if (!disk.MakeFolder(folder)) return Log::Error("{0} cannot be made", folder.string()), false;
    for (std::string_view name : recordNames) {  // the main-key record comes first
        const auto bytes = records.find(name);
        const auto record =
            bytes != records.end() && disk.Write(to.FileOf(name), bytes->second) ? to.Read(name) : nullptr;
        if (!record) return Log::Error("{0} is missing, damaged or cannot be written", name), false;
        if (name == mainKeyRecord)
            to.entryKey = static_cast<const Pb::MainDBKeyCS&>(*record).main_key();
        else if (const std::string& player = RecordCodec::HeaderOf(*record).playerid(); !player.empty())
            players.insert(player);
        // Takes effect right after the main-key record, before another file is written under an
        // unusable key.
        if (to.entryKey.size() != keyLength) return Log::Error("the set has no usable key"), false;
    }
    disk.Flush(folder);
    if (players.size() > 1) Log::Error("the records belong to {0} players", players.size());
    // Records without a player id are not counted, so a set passes with one id or none; two
    // different ids refuse it.
    return players.size() <= 1;
}

bool Backups::SwapIn(const std::function<bool(const fs::path& staged)>& stage, const fs::path& saves,
                     const fs::path& cache) const {
    const fs::path staged = Beside(saves, ".staged"), restored = Beside(saves, ".restored");
    disk.Remove(restored);
    // The move to ".restored" marks the folder as complete. If the program ends before it,
    // FinishRestore finds nothing to do and the old saves stay; if it ends after it, FinishRestore
    // can carry on from there.
    if (stage(staged) && disk.Move(staged, restored) && FinishRestore(saves, cache)) return true;
    disk.Remove(staged);
    disk.Remove(restored);
    return false;
}

bool Backups::FinishRestore(const fs::path& saves, const fs::path& cache) const {
    const fs::path restored = Beside(saves, ".restored");
    // With nothing waiting there is nothing to finish, which counts as success, so this can be
    // called at each start.
    if (!Exists(restored)) return true;
    fs::path replaced = Beside(saves, ".replaced");
    // Saves set aside by earlier restores are kept: after ".replaced" come ".replaced2",
    // ".replaced3" and so on.
    for (int number = 2; Exists(replaced); ++number) replaced = Beside(saves, Format(".replaced{0}", number));
    // The save folder may already be gone if an earlier run ended between the two moves; then just
    // the second is left to do.
    if (Exists(saves) && !disk.Move(saves, replaced)) return false;
    disk.Remove(cache);  // its copies belong to the set that went
    const bool moved = disk.Move(restored, saves);
    // Puts the former saves back, so that a failed move does not leave the player without any.
    if (!moved) disk.Move(replaced, saves);
    disk.Flush(saves.parent_path());
    return moved;
}
