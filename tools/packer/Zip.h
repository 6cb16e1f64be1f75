#pragma once
// Writes a zip file whose bytes depend on its entries only, so that unchanged content gives an unchanged bundle.
#include <filesystem>
#include <map>
#include <string>

using ZipEntries = std::map<std::string, std::string>;  // name in lower case, content

// An empty text when it was written, otherwise what went wrong.
std::string WriteZip(const std::filesystem::path& file, const ZipEntries& entries);
