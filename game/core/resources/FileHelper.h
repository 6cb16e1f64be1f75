#pragma once
// Files and folders. Nothing here throws: a failure is logged and answered as each operation says.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class FileHelper {
public:
    static std::string PathCombine(std::string_view first, std::string_view second);
    static bool FolderIsExist(const std::string& folder);
    static bool FileIsExist(const std::string& file);
    static bool CreateFolder(const std::string& folder);  // with missing parents
    static bool DeleteFile(const std::string& file);      // false when there was none
    static void DeleteFolder(const std::string& folder);  // with all that it holds
    static void ClearFolder(const std::string& folder);   // keeps the folder itself
    // Full paths of all files below, those of a folder before those of its sub-folders, by name.
    static std::vector<std::string> GetFolderAllFiles(const std::string& folder);
    // Names of the direct sub-folders, in order.
    static std::vector<std::string> GetSubFoldersNameWithoutPath(const std::string& folder);
    static std::optional<std::string> GetFileBytes(const std::string& file);
    // Whole KiB; 0 when the folder is missing, -1 when the file cannot be read.
    static std::int64_t GetFileSize(const std::string& folder, const std::string& file);

    enum CopyResult { Copied = 1, NoSource = -1, CopyFailed = -2 };
    static CopyResult CopyFile(const std::string& source, const std::string& target);  // replaces the target
    // Never replaces a file: at one of the same name it stops and answers false.
    static bool CopyFolder(const std::string& source, const std::string& target);
    // Between two folders that are there, replacing what has the same name.
    static bool CopyFilesDirectory(const std::string& source, const std::string& target);
};

class GzipHelper {
public:
    static std::string GzipCompress(std::string_view bytes);
    static std::optional<std::string> GzipDecompress(std::string_view bytes);  // nothing for damaged input
};
