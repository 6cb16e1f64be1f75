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

// A line for each file: its digest, whether the old one is kept, its names in the cache folder and the save folder.
std::string ListOf(std::span<const RecordFile> files) {
    std::string list;
    for (const RecordFile& each : files)
        list += Format("{0} {1} {2} {3}\n", RecordCodec::GetMD5(each.bytes), int(each.keepOld),
                       each.cacheCopy.filename().string(), each.file.filename().string());
    return list;
}

bool Holds(const fs::path& file, const std::string& digest) {
    const std::optional<std::string> bytes = ReadFile(file);
    return bytes && RecordCodec::GetMD5(*bytes) == digest;
}

bool WriteInto(Disk& disk, const fs::path& file, std::string_view bytes) {
    return disk.Write(file, bytes) || (disk.MakeFolder(file.parent_path()) && disk.Write(file, bytes));
}

bool PutInPlace(Disk& disk, std::span<RecordFile> files, const fs::path& saves) {
    bool all = true;
    for (RecordFile& each : files) {
        if (std::exchange(each.keepOld, false)) disk.Move(each.file, fs::path(each.file) += ".damaged");
        all &= disk.Move(each.cacheCopy, each.file) || (disk.MakeFolder(saves) && disk.Move(each.cacheCopy, each.file));
    }
    disk.Flush(saves);
    return all;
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
    const bool listed = files.size() > 1;
    const auto stage = [&](const RecordFile& each) { return WriteInto(disk, each.cacheCopy, each.bytes); };
    if ((listed && !WriteInto(disk, list, ListOf(files))) || !std::ranges::all_of(files, stage))
        return Drop(disk, files, list), false;
    if (listed) disk.Flush(cache);
    if (!PutInPlace(disk, files, files[0].file.parent_path())) return false;
    if (listed) disk.Remove(list);
    return true;
}

void RecordSet::Finish(Disk& disk, const fs::path& saves, const fs::path& cache) {
    const fs::path list = cache / listName;
    const std::optional<std::string> text = ReadFile(list);
    if (!text) return;
    std::vector<RecordFile> staged;
    bool counts = true;
    std::istringstream lines(*text);
    std::string digest, cacheName, name;
    for (bool keepOld; lines >> digest >> keepOld >> cacheName >> name;) {
        const RecordFile each{
            {}, saves / fs::path(name).filename(), cache / fs::path(cacheName).filename(), {}, keepOld};
        if (Holds(each.cacheCopy, digest))
            staged.push_back(each);
        else
            counts &= Holds(each.file, digest);
    }
    if (!counts) return Drop(disk, staged, list);
    if (!PutInPlace(disk, staged, saves)) return Log::Error("the last save in {0} cannot be completed", cache.string());
    disk.Remove(list);
}
