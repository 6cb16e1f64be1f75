#pragma once
// The packer's side of a PackJob: remembers every question that a step asked about the content, with the answer, so
// that the next run knows whether the bundle would come out the same.
#include <map>
#include <mutex>
#include <set>

#include "tools/packer/Packer.h"
#include "tools/packer/Zip.h"

// All files below the content folders, by their path below them.
class ContentFiles {
public:
    explicit ContentFiles(const std::vector<std::filesystem::path>& folders);
    const std::map<std::string, std::filesystem::path, std::less<>>& All() const { return files; }
    std::string Where(std::string_view path) const;  // for messages
    // "read PATH", "has PATH" or "list FOLDER ENDING", answered in a few letters and remembered: pages ask the same.
    std::string Answer(const std::string& question) const;
    std::vector<std::string> List(std::string_view folder, std::string_view ending) const;
    std::optional<std::string> Read(std::string_view path) const;

private:
    std::string FindAnswer(const std::string& question) const;
    std::map<std::string, std::filesystem::path, std::less<>> files;
    std::string firstFolder;
    mutable std::mutex lock;
    mutable std::map<std::string, std::string> answers;
};

std::string Fingerprint(std::string_view bytes);

struct PackedBundle {   // what is remembered from run to run
    std::string steps;  // which steps took which sources
    std::map<std::string, std::string> answers;
    std::set<std::string> needs;
};

class Job : public PackJob {
public:
    Job(const ContentFiles& files, std::string bundle) : files(files), bundle(std::move(bundle)) {}
    void Run(const PackStep& step, const std::vector<std::string>& stepSources);

    const std::string& GetBundle() const override { return bundle; }
    const std::vector<std::string>& GetSources() const override { return sources; }
    std::optional<std::string> Read(std::string_view path) override;
    bool Has(std::string_view path) override;
    std::vector<std::string> List(std::string_view folder, std::string_view ending) override;
    void Add(std::string_view entry, std::string bytes) override;
    void NeedBundle(std::string_view other) override;
    void Complain(std::string_view path, int line, std::string_view text) override;
    void Warn(std::string_view path, int line, std::string_view text) override;

    PackedBundle packed;
    ZipEntries entries;
    std::vector<std::string> messages;
    bool good = true;

private:
    void Remember(std::string question);
    void Say(std::string_view path, int line, std::string_view text);
    const ContentFiles& files;
    std::string bundle;
    std::vector<std::string> sources;
};
