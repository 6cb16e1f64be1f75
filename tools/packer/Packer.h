#pragma once
// Packs content/ into the bundles that the game opens. Each kind of content has a step: it names the bundle that a
// source file belongs to, and turns the sources of one bundle into entries. The packer finds the files, runs the
// steps on all cores, writes the bundles that changed and the manifest with their dependencies.
//
//     static const bool known = Packer::AddStep({.folder = "tables", .ending = ".txtpb",
//                                                .bundleOf = [](std::string_view) { return "tableres"; },
//                                                .pack = PackTables});
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a step sees of one bundle. Paths are those below the content folder: "tables/ResItem.txtpb".
// Steps run on worker threads: data that several bundles share is made once behind a lock.
class PackJob {
public:
    virtual ~PackJob() = default;
    virtual const std::string& GetBundle() const = 0;
    virtual const std::vector<std::string>& GetSources() const = 0;  // this step's files for the bundle, sorted

    // The bundle is packed again when one of these answers would change. Read complains about a missing file.
    virtual std::optional<std::string> Read(std::string_view path) = 0;
    virtual bool Has(std::string_view path) = 0;
    virtual std::vector<std::string> List(std::string_view folder, std::string_view ending) = 0;

    // An entry is found by its name in lower case; its ending tells its kind.
    virtual void Add(std::string_view entry, std::string bytes) = 0;
    virtual void NeedBundle(std::string_view bundle) = 0;  // something in here refers to an asset of that bundle

    // Printed as "content/PATH:LINE: TEXT". A complaint fails the build and keeps the bundle from being written.
    virtual void Complain(std::string_view path, int line, std::string_view text) = 0;
    virtual void Warn(std::string_view path, int line, std::string_view text) = 0;
};

struct PackStep {
    std::string folder;  // below the content folder, with everything in it
    std::string ending;  // empty takes every file that no other step of the folder wants
    std::function<std::string(std::string_view path)> bundleOf;  // lower case; empty for files that others read
    std::function<void(PackJob& job)> pack;
};

struct PackResult {
    bool good = true;
    std::vector<std::string> messages;  // complaints and warnings, by file and line
    int bundles = 0, written = 0;
};

class Packer {
public:
    static bool AddStep(PackStep step);

    // Later folders are laid over earlier ones: a file of the same path replaces the earlier one.
    // Bundles are written to `out`/BUNDLENAME without an ending; those without sources are removed.
    static PackResult Pack(const std::vector<std::filesystem::path>& content, const std::filesystem::path& out);

    // "pages/uibag/UIBag.xml" in "uiprefabs" is "uiprefabs/uibag": the usual answer of bundleOf.
    static std::string FolderBundle(std::string_view root, std::string_view path);
};
