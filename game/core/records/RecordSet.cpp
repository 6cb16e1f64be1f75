#include "game/core/records/RecordSet.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/core/records/RecordCodec.h"

namespace fs = std::filesystem;

namespace {
constexpr const char* listName = ".set";

// A line for each file: its digest, whether the old one is kept, its names in the cache folder and the data folder.
std::string ListOf(std::span<const RecordFile> files, const fs::path& data) {
    std::string list;
    for (const RecordFile& each : files)
        list += Format("{0} {1} {2} {3}\n", RecordCodec::GetMD5(each.bytes), int(each.keepOld),
                       each.cacheCopy.filename().string(), each.file.lexically_relative(data).string());
    return list;
}

bool Holds(const fs::path& file, const std::string& digest) {
    const std::optional<std::string> bytes = ReadFile(file);
    return bytes && RecordCodec::GetMD5(*bytes) == digest;
}

bool WriteInto(Disk& disk, const fs::path& file, std::string_view bytes) {
    return disk.Write(file, bytes) || (disk.MakeFolder(file.parent_path()) && disk.Write(file, bytes));
}

// In their order, also after a loss of power: a folder is flushed before the next one is begun.
bool PutInPlace(Disk& disk, std::span<RecordFile> files) {
    for (auto each = files.begin(); each != files.end(); ++each) {
        const fs::path folder = each->file.parent_path();
        const auto move = [&] { return disk.Move(each->cacheCopy, each->file); };
        if (std::exchange(each->keepOld, false)) disk.Move(each->file, fs::path(each->file) += ".damaged");
        if (!move() && !(disk.MakeFolder(folder) && move())) return false;
        if (each + 1 == files.end() || each[1].file.parent_path() != folder) disk.Flush(folder);
    }
    return true;
}

// The list goes last: a copy without it could be read in the place of a record that has no file yet.
void Drop(Disk& disk, std::span<const RecordFile> files, const fs::path& list) {
    for (const RecordFile& each : files) disk.Remove(each.cacheCopy);
    disk.Remove(list);
}
}  // namespace

bool RecordSet::Write(Disk& disk, std::span<RecordFile> files) {
    if (files.empty()) return true;
    const fs::path cache = files[0].cacheCopy.parent_path(), list = cache / listName;
    // A set that is half in place has its other half only in the copies, which this one would write over.
    if (!Finish(disk, cache)) return false;
    // The preferences go last: the title may change them before a start has completed the set.
    std::ranges::partition(files,
                           [&](const RecordFile& each) { return each.file.parent_path() != cache.parent_path(); });
    const bool listed = files.size() > 1;
    const auto stage = [&](const RecordFile& each) { return WriteInto(disk, each.cacheCopy, each.bytes); };
    if ((listed && !WriteInto(disk, list, ListOf(files, cache.parent_path()))) || !std::ranges::all_of(files, stage))
        return Drop(disk, files, list), false;
    if (listed) disk.Flush(cache);
    if (!PutInPlace(disk, files)) return false;
    if (listed) disk.Remove(list);
    return true;
}

bool RecordSet::IsUnfinished(const fs::path& cache) {
    std::error_code error;
    return fs::exists(cache / listName, error);
}

bool RecordSet::Finish(Disk& disk, const fs::path& cache) {
    const fs::path list = cache / listName;
    const std::optional<std::string> text = ReadFile(list);
    if (!text) return true;
    std::vector<RecordFile> staged;
    bool counts = text->find("..") == text->npos;  // no name leads out of the data folder
    std::istringstream lines(*text);
    std::string digest, cacheName, name;
    for (bool keepOld; lines >> digest >> keepOld >> cacheName >> name;) {
        const RecordFile each{{},
                              cache.parent_path() / fs::path(name).relative_path(),
                              cache / fs::path(cacheName).filename(),
                              {},
                              keepOld};
        if (Holds(each.cacheCopy, digest))
            staged.push_back(each);
        else
            counts &= Holds(each.file, digest);
    }
    if (!counts) return Drop(disk, staged, list), true;
    if (!PutInPlace(disk, staged)) return Log::Error("the last save in {0} cannot be completed", cache.string()), false;
    disk.Remove(list);
    return true;
}
