/*
 * Answers what packing steps ask about the content and keeps each answer with its question, so
 * that a later run can compare them. ContentFiles lists all files once and shares its answers
 * among jobs under a lock. A Job passes the questions of a step on to it, and gathers the entries,
 * needed bundles and messages that the step produces. Read, Has and List record their question
 * before they look, so that a failed look is remembered too.
 */
#include "tools/packer/Job.h"

#include <zlib.h>

#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

// Checksum and length together, such as "0-0" for no bytes.
std::string Fingerprint(std::string_view bytes) {
    std::uint32_t sum = std::uint32_t(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
    return Format("{0}-{1}", sum, bytes.size());
}

ContentFiles::ContentFiles(const std::vector<std::filesystem::path>& folders) {
    for (const auto& folder : folders) {
        std::error_code ignored;
        // With the error code, a folder that cannot be opened adds no files instead of throwing.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, ignored)) {
            if (!entry.is_regular_file() || StartsWith(entry.path().filename().string(), ".")) continue;
            // Assigning replaces an entry of the same path, which is how later folders are laid
            // over earlier ones.
            files[entry.path().lexically_relative(folder).generic_string()] = entry.path();
        }
        if (firstFolder.empty()) firstFolder = folder.string();
    }
}

std::string ContentFiles::Where(std::string_view path) const {
    auto found = files.find(path);
    // An unknown file is shown below the first folder, so that a complaint about a missing file
    // still has a path.
    return found == files.end() ? firstFolder + "/" + std::string(path) : found->second.string();
}

std::optional<std::string> ContentFiles::Read(std::string_view path) const {
    auto found = files.find(path);
    return found == files.end() ? std::nullopt : ReadFile(found->second);
}

std::vector<std::string> ContentFiles::List(std::string_view folder, std::string_view ending) const {
    std::vector<std::string> found;
    // The slash keeps "models" from matching "models2/a.xml". As the map is sorted, all paths with
    // this start lie side by side, those in deeper folders included.
    std::string start = std::string(folder) + "/";
    for (auto at = files.lower_bound(start); at != files.end() && StartsWith(at->first, start); ++at)
        if (EndsWith(at->first, ending)) found.push_back(at->first);
    return found;
}

std::string ContentFiles::Answer(const std::string& question) const {
    {
        std::lock_guard guard(lock);
        auto known = answers.find(question);
        if (known != answers.end()) return known->second;
    }
    // Found without the lock, so that reading a file does not hold up other threads. Two of them
    // may work out the same answer, and the later one then overwrites its equal.
    std::string answer = FindAnswer(question);
    std::lock_guard guard(lock);
    return answers[question] = std::move(answer);
}

std::string ContentFiles::FindAnswer(const std::string& question) const {
    std::vector<std::string_view> words = Split(question, '\t');
    // A question may have fewer than three words; the missing ones become empty, so that the
    // indexes below exist.
    words.resize(3);
    if (words[0] == "has") return files.contains(words[1]) ? "yes" : "no";
    // A missing file has an answer as well, which changes once the file appears.
    if (words[0] == "read") return Fingerprint(Read(words[1]).value_or("missing"));
    std::string all;
    // Just the names count here: a file that is added or removed changes the answer, new contents
    // do not.
    for (const std::string& path : List(words[1], words[2])) all += path + "\n";
    return Fingerprint(all);
}

void Job::Run(const PackStep& step, const std::vector<std::string>& stepSources) {
    // Set before the step runs, because Add and the complaint below name the first source. The
    // list must therefore not be empty.
    sources = stepSources;
    if (!Guard("packing", [&] { step.pack(*this); })) Complain(sources.front(), 0, "the packer failed here");
}

void Job::Remember(std::string question) {
    if (packed.answers.contains(question)) return;
    std::string answer = files.Answer(question);
    packed.answers.emplace(std::move(question), std::move(answer));
}

std::optional<std::string> Job::Read(std::string_view path) {
    Remember("read\t" + std::string(path));
    std::optional<std::string> bytes = files.Read(path);
    if (!bytes) Complain(path, 0, "there is no such file");
    return bytes;
}

bool Job::Has(std::string_view path) {
    Remember("has\t" + std::string(path));
    return files.All().contains(path);
}

std::vector<std::string> Job::List(std::string_view folder, std::string_view ending) {
    Remember("list\t" + std::string(folder) + "\t" + std::string(ending));
    return files.List(folder, ending);
}

void Job::Add(std::string_view entry, std::string bytes) {
    // Names are compared in lower case, so "A.png" and "a.png" collide. emplace keeps the first
    // entry and drops the second.
    if (!entries.emplace(Lower(entry), std::move(bytes)).second)
        Complain(sources.front(), 0, Format("the bundle {0} already has an entry {1}", bundle, entry));
}

void Job::NeedBundle(std::string_view other) {
    // A bundle does not need itself, and the set keeps repeated needs single.
    if (other != bundle) packed.needs.insert(std::string(other));
}

void Job::Complain(std::string_view path, int line, std::string_view text) {
    // This is what sets a complaint apart from a warning: the job is no longer good, though the
    // step runs on and can report more.
    good = false;
    Say(path, line, std::string("error: ") + std::string(text));
}

void Job::Warn(std::string_view path, int line, std::string_view text) {
    Say(path, line, std::string("warning: ") + std::string(text));
}

void Job::Say(std::string_view path, int line, std::string_view text) {
    messages.push_back(line > 0 ? Format("{0}:{1}: {2}", files.Where(path), line, text)
                                : Format("{0}: {1}", files.Where(path), text));
}
