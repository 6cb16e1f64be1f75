#pragma once
// Whole files at once. Failures are answered, never thrown; the caller says what was to be read or written.
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> ReadFile(const std::filesystem::path& path);
// Flushed to the disk, but a crash before it returns may leave a part of it.
bool WriteFile(const std::filesystem::path& path, std::string_view bytes);
// Names that were made, changed or removed in a folder are safe once it is flushed.
void FlushFolder(const std::filesystem::path& path);
// Writes beside the file, flushes to the disk and renames over it: after a crash the old or the new one is there.
bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes);
