/*
 * Answers whether the content has an asset of a given name, and checks lists of ids that the code
 * asks for against the rows of the tables. A bundle's names are gathered at the first question
 * about it and kept, so later questions are only lookups; bundles and names are compared in lower
 * case. The id lists are the job's .txt sources: a line names a table and then single ids or
 * ranges, and an id without a row is a complaint at that line.
 */
#include <algorithm>
#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "tools/packer/icons/SpriteNames.h"
#include "tools/packer/tables/TableRows.h"

bool KnownAssets::Has(std::string_view bundle, std::string_view name) {
    auto [known, isNew] = bundles.try_emplace(Lower(bundle));
    if (isNew) known->second = NamesIn(known->first);
    return known->second.contains(Lower(name));
}

std::set<std::string> KnownAssets::NamesIn(const std::string& bundle) const {
    if (StartsWith(bundle, "uis/")) return SpritesOf(job, bundle);
    std::string name = bundle.substr(bundle.rfind('/') + 1);
    // A scene with an .xml has just two names: "scenes/town" gives "town" and "town_layout".
    if (StartsWith(bundle, "scenes/") && job.Has(bundle + ".xml")) return {name, name + "_layout"};
    std::set<std::string> names;
    for (const std::string& path : job.List(bundle, ""))
        names.insert(Lower(std::filesystem::path(path).stem().string()));
    return names;
}

namespace {
class RequiredIds {
public:
    RequiredIds(PackJob& job, const TableRows& rows, const std::string& path) : job(job), rows(rows), path(path) {}

    void Check() {
        std::string text = job.Read(path).value_or("");
        for (std::string_view full : Split(text, '\n')) {
            ++line;
            // What follows # is dropped. Several blanks in a row leave empty words, which are
            // erased next.
            std::vector<std::string_view> words = Split(Trim(full.substr(0, full.find('#'))), ' ');
            std::erase(words, "");
            if (words.empty()) continue;
            const SourceTable* table = rows.Find(words[0]);
            if (!table) {
                job.Complain(path, line, Format("no table has the name {0}", words[0]));
                continue;
            }
            for (std::size_t i = 1; i < words.size(); ++i) CheckRange(*table, words[i]);
        }
    }

private:
    void CheckRange(const SourceTable& table, std::string_view word) {
        std::size_t cut = word.find('-');
        // A word that is no number counts as 0 and is refused below. "20-25" gives 20 and 25, "7"
        // gives 7 twice, and "5-3" is refused because it runs backwards.
        std::int64_t first = ParseInt(word.substr(0, cut)).value_or(0);
        std::int64_t last = cut == word.npos ? first : ParseInt(word.substr(cut + 1)).value_or(0);
        if (first <= 0 || last < first)
            return job.Complain(path, line, Format("\"{0}\" is neither an id nor a range", word));
        for (std::int64_t id = first; id <= last; ++id)
            if (!table.keys.contains(std::uint64_t(id)))
                job.Complain(path, line, Format("the code asks for {0} {1}, and no row has this id", table.asset, id));
    }

    PackJob& job;
    const TableRows& rows;
    const std::string& path;
    int line = 0;
};
}  // namespace

void CheckRequiredIds(PackJob& job, const TableRows& rows) {
    for (const std::string& path : job.GetSources())
        if (EndsWith(path, ".txt")) RequiredIds(job, rows, path).Check();
}
