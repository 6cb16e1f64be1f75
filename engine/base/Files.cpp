/*
 * Reads and writes whole files through POSIX calls, carrying on after interrupted or partial ones.
 * WriteFileSafely builds on the others: it writes a second file, renames it over the target and
 * then flushes the folder.
 */
#include "engine/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    std::string bytes;
    char block[65536];
    ssize_t count;
    // Ends with 0 at the end of the file or -1 on a real error. An error drops what was read,
    // while an empty file gives an empty string.
    while ((count = read(file, block, sizeof block)) > 0 || (count < 0 && errno == EINTR))
        if (count > 0) bytes.append(block, std::size_t(count));
    close(file);
    if (count < 0) return {};
    return bytes;
}

namespace {
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t count = write(file, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) return false;
        // write may take only a part, so the rest goes into the next round.
        bytes.remove_prefix(std::size_t(count));
    }
    return fsync(file) == 0;
}
}  // namespace

bool WriteFile(const std::filesystem::path& path, std::string_view bytes) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    const bool written = WriteAll(file, bytes);
    // close stands first so that it also runs after a failed write.
    return close(file) == 0 && written;
}

void FlushFolder(const std::filesystem::path& path) {
    // The parent of a bare name such as "save.dat" is empty and means the current folder.
    int folder = open(path.empty() ? "." : path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return;
    fsync(folder);
    close(folder);
}

bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes) {
    std::filesystem::path beside = path;
    // The same folder means the same file system, which rename needs to replace the target in one
    // step.
    beside += ".new";
    if (!WriteFile(beside, bytes) || rename(beside.c_str(), path.c_str()) != 0) {
        unlink(beside.c_str());
        return false;
    }
    FlushFolder(path.parent_path());
    return true;
}
