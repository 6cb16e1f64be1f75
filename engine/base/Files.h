#pragma once
// Whole files at once. Failures are answered, never thrown; the caller says what was to be read or written.
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> ReadFile(const std::filesystem::path& path);
// Writes beside the file, flushes to the disk and renames over it: after a crash the old or the new one is there.
bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes);
