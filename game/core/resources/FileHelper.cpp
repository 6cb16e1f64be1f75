/*
 * The folder half wraps std::filesystem through its error_code overloads, and most operations pass
 * the outcome to Report, which logs a failure and turns it into a bool. Listings share Entries,
 * which reads a whole folder and sorts it before anyone acts on it. The gzip half drives both
 * directions of zlib through one loop, Pump, set between the matching init and end calls.
 */
#include "game/core/resources/FileHelper.h"

#include <zlib.h>

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace fs = std::filesystem;

namespace {
// Logs what went wrong; answers whether nothing did.
bool Report(const char* what, const std::string& path, const std::error_code& error) {
    if (error) Log::Warning("{0} {1}: {2}", what, path, error.message());
    return !error;
}

// Entries by name: the order of a folder differs from disk to disk.
std::vector<fs::directory_entry> Entries(const std::string& folder) {
    std::vector<fs::directory_entry> entries;
    std::error_code error;
    // An error ends the loop, and the entries read up to then are still returned.
    for (fs::directory_iterator at(folder, error), end; !error && at != end; at.increment(error))
        entries.push_back(*at);
    // A missing folder counts as an empty one and is not logged.
    if (error != std::errc::no_such_file_or_directory) Report("reading the folder", folder, error);
    std::sort(entries.begin(), entries.end());
    return entries;
}

// An entry whose type cannot be read counts as no folder, so AddFiles lists it as a file.
bool IsFolder(const fs::directory_entry& entry) {
    std::error_code error;
    return entry.is_directory(error);
}

void AddFiles(const std::string& folder, std::vector<std::string>& files) {
    std::vector<fs::directory_entry> entries = Entries(folder);
    // Two passes over one sorted list put files first: with a file "b" and a sub-folder "a"
    // holding "c", the result is "b", then "a/c".
    for (const fs::directory_entry& entry : entries)
        if (!IsFolder(entry)) files.push_back(entry.path().string());
    for (const fs::directory_entry& entry : entries)
        if (IsFolder(entry)) AddFiles(entry.path().string(), files);
}

// A failure leaves in place what was copied before it.
bool CopyAll(const std::string& source, const std::string& target, fs::copy_options options) {
    std::error_code error;
    fs::copy(source, target, options | fs::copy_options::recursive, error);
    return Report("copying", source + " to " + target, error);
}
}  // namespace

std::string FileHelper::PathCombine(std::string_view first, std::string_view second) {
    return Format("{0}/{1}", first, second);
}
bool FileHelper::FolderIsExist(const std::string& folder) {
    std::error_code error;
    return fs::is_directory(folder, error);
}
bool FileHelper::FileIsExist(const std::string& file) {
    std::error_code error;
    return fs::exists(file, error) && !fs::is_directory(file, error);
}

bool FileHelper::CreateFolder(const std::string& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    // The error decides, not the result of create_directories, which is false for a folder that
    // was already there; here that counts as success.
    return Report("making the folder", folder, error);
}

bool FileHelper::DeleteFile(const std::string& file) {
    // fs::remove would also delete an empty folder, so folders are turned away first.
    if (!FileIsExist(file)) return false;
    std::error_code error;
    fs::remove(file, error);
    return Report("deleting", file, error);
}

void FileHelper::DeleteFolder(const std::string& folder) {
    std::error_code error;
    // A path that does not exist is no error for remove_all, and a single file is removed like a
    // folder; ClearFolder relies on the latter.
    fs::remove_all(folder, error);
    Report("deleting the folder", folder, error);
}

void FileHelper::ClearFolder(const std::string& folder) {
    // Entries has finished reading before the first deletion, so no iterator walks a folder that
    // is changing.
    for (const fs::directory_entry& entry : Entries(folder)) DeleteFolder(entry.path().string());
}

std::vector<std::string> FileHelper::GetFolderAllFiles(const std::string& folder) {
    std::vector<std::string> files;
    AddFiles(folder, files);
    return files;
}

std::vector<std::string> FileHelper::GetSubFoldersNameWithoutPath(const std::string& folder) {
    std::vector<std::string> names;
    for (const fs::directory_entry& entry : Entries(folder))
        if (IsFolder(entry)) names.push_back(entry.path().filename().string());
    return names;
}

std::optional<std::string> FileHelper::GetFileBytes(const std::string& file) {
    // A missing file gives nothing silently; only one that exists but cannot be read is logged.
    if (!FileIsExist(file)) return std::nullopt;
    std::optional<std::string> bytes = ReadFile(file);
    if (!bytes) Log::Warning("{0} cannot be read", file);
    return bytes;
}

std::int64_t FileHelper::GetFileSize(const std::string& folder, const std::string& file) {
    if (!FolderIsExist(folder)) return 0;
    std::error_code error;
    std::uintmax_t size = fs::file_size(fs::path(folder) / file, error);
    // The division rounds down: 1023 bytes give 0 and 2047 give 1. The size means nothing after an
    // error, so Report is asked first.
    return Report("size of", file, error) ? std::int64_t(size / 1024) : -1;
}

FileHelper::CopyResult FileHelper::CopyFile(const std::string& source, const std::string& target) {
    // Both failures are non-zero, so a caller must compare with Copied instead of testing the
    // result as a bool.
    if (!FileIsExist(source)) return NoSource;
    std::error_code error;
    fs::copy_file(source, target, fs::copy_options::overwrite_existing, error);
    return Report("copying", source + " to " + target, error) ? Copied : CopyFailed;
}

bool FileHelper::CopyFolder(const std::string& source, const std::string& target) {
    // The order matters: the target is created only once the source is known to exist.
    return FolderIsExist(source) && CreateFolder(target) && CopyAll(source, target, fs::copy_options::none);
}

bool FileHelper::CopyFilesDirectory(const std::string& source, const std::string& target) {
    if (!FolderIsExist(source) || !FolderIsExist(target)) return false;
    return CopyAll(source, target, fs::copy_options::overwrite_existing);
}

// ---- gzip

namespace {
constexpr int gzipWindow = 15 + 16;  // the largest window, with a gzip header

// Runs one direction to its end; `step` is deflate or inflate.
template <class Step>
bool Pump(z_stream& stream, std::string_view in, std::string& out, Step step) {
    // zlib's field is not const, but the input is only read.
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(in.data()));
    stream.avail_in = uInt(in.size());
    char chunk[16384];
    int state;
    // Output of any length passes through the one chunk: 40000 bytes arrive as 16384, 16384 and
    // 7232.
    do {
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        state = step(&stream);
        out.append(chunk, sizeof chunk - stream.avail_out);
    } while (state == Z_OK);
    return state == Z_STREAM_END;
}
}  // namespace

std::string GzipHelper::GzipCompress(std::string_view bytes) {
    z_stream stream{};
    std::string out;
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY);
    // Z_FINISH says that all the input is already there; deflate then answers Z_OK as long as
    // output is still waiting.
    Pump(stream, bytes, out, [](z_stream* s) { return deflate(s, Z_FINISH); });
    deflateEnd(&stream);
    return out;
}

std::optional<std::string> GzipHelper::GzipDecompress(std::string_view bytes) {
    z_stream stream{};
    std::string out;
    inflateInit2(&stream, gzipWindow);
    bool whole = Pump(stream, bytes, out, [](z_stream* s) { return inflate(s, Z_NO_FLUSH); });
    inflateEnd(&stream);
    // inflate checks the gzip checksum and length before it reports the end, so partial or damaged
    // output is dropped here.
    return whole ? std::optional(std::move(out)) : std::nullopt;
}
