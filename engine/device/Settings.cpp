/*
 * Answers lookups from one map of texts, filled at the first use from the .txt files in the
 * package's settings folder. Numbers and flags are worked out from the text at each call. What Set
 * puts in lasts until Reload, after which the next lookup reads the files again.
 */
#include "engine/device/Settings.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"

namespace {
using Values = std::map<std::string, std::string, std::less<>>;

void ReadLines(const std::filesystem::path& file, Values& values) {
    const std::optional<std::string> text = ReadFile(file);
    if (!text) return Log::Error("{0} cannot be read", file.string());
    int number = 0;
    for (std::string_view line : Split(*text, '\n')) {
        ++number;
        line = Trim(line);
        if (line.empty() || line[0] == '#') continue;
        // Only the first '=' divides the line, so a value may contain more of them.
        const std::size_t middle = line.find('=');
        if (middle == line.npos) {
            Log::Error("{0}:{1}: expected \"name = value\"", file.string(), number);
            continue;
        }
        const std::string_view name = Trim(line.substr(0, middle));
        const std::string value = Replace(Trim(line.substr(middle + 1)), "\\n", "\n");
        if (!values.emplace(name, value).second) Log::Error("{0}:{1}: {2} is set twice", file.string(), number, name);
    }
}

Values ReadAll() {
    const std::filesystem::path folder = Device::GetPackageFolder() / "settings";
    std::vector<std::filesystem::path> files;
    std::error_code error;
    // With `error` given, a missing folder yields no entries instead of throwing, and is reported
    // below.
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    if (files.empty()) Log::Error("no settings in {0}", folder.string());
    // A directory is listed in no certain order. Sorting settles which file counts when two set
    // the same name: the first, since ReadLines does not replace.
    std::sort(files.begin(), files.end());
    Values values;
    for (const std::filesystem::path& file : files) ReadLines(file, values);
    return values;
}

std::optional<Values>& Loaded() {
    static std::optional<Values> values;
    return values;
}
Values& All() {
    if (!Loaded()) Loaded() = ReadAll();
    return *Loaded();
}
}  // namespace

std::string Settings::Text(std::string_view name) {
    auto found = All().find(name);
    if (found != All().end()) return found->second;
    Log::Error("the setting {0} is missing", name);
    // Remembered as empty, so the error is logged once and not at each lookup. From then on Has
    // answers true for this name.
    Set(name, "");
    return {};
}

double Settings::Number(std::string_view name) {
    const std::string text = Text(name);
    const std::optional<double> number = ParseNumber(text);
    // An empty text gives 0 without a word here; a missing setting was already reported by Text.
    if (!number && !text.empty()) Log::Error("the setting {0} is no number: {1}", name, text);
    return number.value_or(0);
}

// Cuts the fraction off: 2.9 gives 2.
int Settings::Whole(std::string_view name) { return int(Number(name)); }
bool Settings::Flag(std::string_view name) { return Text(name) == "yes"; }
bool Settings::Has(std::string_view name) { return All().contains(name); }
void Settings::Set(std::string_view name, std::string_view value) { All().insert_or_assign(std::string(name), value); }
void Settings::Reload() { Loaded().reset(); }
