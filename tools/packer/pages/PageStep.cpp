// Pages: content/pages/uibag/UIBag.xml becomes the template "uibag" of the bundle "uiprefabs/uibag".
#include "tools/packer/Packer.h"
#include "tools/packer/pages/PageTree.h"
#include "tools/packer/pages/TemplateWriter.h"

namespace {
void PackPages(PackJob& job) {
    // Each page gets its own reader, and one that yields no root is left out while the rest go on.
    for (const std::string& path : job.GetSources())
        if (std::unique_ptr<PageElement> root = PageReader(job).Read(path))
            job.Add(std::filesystem::path(path).filename().string(), WriteTemplate(*root));
}

// Passing "uiprefabs" instead of the source folder puts the bundles under that name.
const bool known =
    Packer::AddStep({.folder = "pages",
                     .ending = ".xml",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("uiprefabs", path); },
                     .pack = PackPages});
}  // namespace
