/*
 * The filesystem calls take an error code, so a refusal comes back as false, or is passed over in
 * Remove, instead of being thrown.
 */
#include "game/core/records/Disk.h"

#include "engine/base/Files.h"

bool Disk::Write(const Path& file, std::string_view bytes) { return WriteFile(file, bytes); }

bool Disk::Move(const Path& from, const Path& to) {
    std::error_code error;
    std::filesystem::rename(from, to, error);
    return !error;
}

// A folder that is already there counts as success, since the library sets no error for it.
bool Disk::MakeFolder(const Path& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return !error;
}

void Disk::Remove(const Path& path) {
    std::error_code error;
    std::filesystem::remove_all(path, error);
}

void Disk::Flush(const Path& folder) { FlushFolder(folder); }
