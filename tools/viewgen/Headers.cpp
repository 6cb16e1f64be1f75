/*
 * Reads the .h files below three source folders once, in the constructor, and maps each class name
 * to its header for Find.
 */
#include "tools/viewgen/Headers.h"

#include "engine/base/Files.h"
#include "engine/base/Strings.h"

Headers::Headers(const std::filesystem::path& source) {
    for (const char* folder : {"engine/scene", "engine/ui", "game"}) {
        // With an error code, a missing folder yields no entries instead of throwing.
        std::error_code ignored;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(source / folder, ignored))
            if (entry.path().extension() == ".h")
                Read(entry.path(), entry.path().lexically_relative(source).generic_string());
    }
}

void Headers::Read(const std::filesystem::path& file, const std::string& name) {
    std::string text = ReadFile(file).value_or("");
    for (std::string_view line : Split(text, '\n')) {
        if (!StartsWith(line, "class ") || EndsWith(line, ";")) continue;
        std::string_view rest = line.substr(6);
        // "class Foo : public Bar {" gives "Foo". The first header read wins, as emplace keeps
        // existing entries.
        byClass.emplace(rest.substr(0, rest.find_first_of(" :{")), name);
    }
}

std::string Headers::Find(const std::string& className) const {
    auto found = byClass.find(className);
    return found == byClass.end() ? "" : found->second;
}
