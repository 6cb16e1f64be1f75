// Content that needs no work: files that go into their bundle as they are.
#include "engine/base/Strings.h"
#include "tools/packer/Packer.h"

namespace {
void CopyFiles(PackJob& job) {
    for (const std::string& path : job.GetSources())
        job.Add(std::filesystem::path(path).filename().string(), job.Read(path).value_or(""));
}

// content/datas/comm/emoji.txt is the asset "emoji" of the bundle "datas/comm".
const bool datasKnown =
    Packer::AddStep({.folder = "datas",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("datas", path); },
                     .pack = CopyFiles});
// Settings are plain files beside the bundles; the build copies them.
const bool settingsKnown = Packer::AddStep({.folder = "settings", .bundleOf = [](std::string_view) { return ""; }});
}  // namespace
