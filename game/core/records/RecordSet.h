#pragma once
// Replaces several record files so that all of them change or none, wherever the program ends. Each is written to the
// cache folder and renamed from there. Before the first, a list of all with their digests is laid into that folder: the
// set counts from the moment when every listed file is whole. A single file needs no list.
#include <filesystem>
#include <span>
#include <string>

#include "game/core/records/Disk.h"

struct RecordFile {
    std::string record;
    std::filesystem::path file, cacheCopy;  // of one set: in one data folder and one cache folder within it
    std::string bytes;
    bool keepOld = false;  // what lies there is damaged: it is moved aside instead of being replaced
};

namespace RecordSet {
// False when the disk refuses. The set is then to be written again.
bool Write(Disk& disk, std::span<RecordFile> files);
// Before the first record is read: completes a set that was cut short after it counted, and drops any other.
// False when the disk refuses to complete it.
bool Finish(Disk& disk, const std::filesystem::path& cache);
bool IsUnfinished(const std::filesystem::path& cache);
}  // namespace RecordSet
