// viewgen SOURCE OUT: writes OUT/views/FOLDER/PAGE.{h,cpp} for each page of SOURCE/content/pages.
#include <cstdio>

#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "tools/packer/Job.h"
#include "tools/viewgen/ViewWriter.h"

namespace {
// An unchanged file keeps its time, so that nothing is compiled again.
void WriteChanged(const std::filesystem::path& path, const std::string& text) {
    std::filesystem::create_directories(path.parent_path());
    // A file that does not exist yet gives an empty optional, which differs from any text, so it
    // is written.
    if (ReadFile(path) != text) WriteFileSafely(path, text);
}

// Returns the name of the page's view, or an empty string if the page could not be read or has
// none.
std::string WriteViews(Job& job, const Headers& headers, const std::string& file, const std::filesystem::path& out) {
    std::unique_ptr<PageElement> root = PageReader(job).Read(file);
    if (!root) return {};
    // "pages/uibag/UIBag.xml" becomes "uibag/UIBag".
    std::string page = file.substr(std::string("pages/").size());
    page.resize(page.size() - std::string(".xml").size());
    ViewWriter writer(job, headers, *root, page);
    WriteChanged(out / "views" / (page + ".h"), writer.GetHeader());
    WriteChanged(out / "views" / (page + ".cpp"), writer.GetSource());
    return root->view;
}
}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "viewgen SOURCE OUT\n");
        return 2;
    }
    std::filesystem::path source = arguments[1], out = arguments[2];
    ContentFiles files({source / "content"});
    // Built once for all pages, since it reads the headers of the whole source tree.
    Headers headers(source);
    Job job(files, "views");
    std::map<std::string, std::string> pageOfView;
    for (const std::string& file : files.List("pages", ".xml")) {
        std::string view = WriteViews(job, headers, file, out);
        // The first page keeps the name and later ones are reported. Pages without a view share
        // the empty name, which is no clash.
        auto [other, isNew] = pageOfView.emplace(view, file);
        if (!view.empty() && !isNew) job.Complain(file, 1, other->second + " has a view of the same name");
    }
    // Complaints are printed after all pages, so one run shows them all; the exit code then tells
    // the build whether it failed.
    for (const std::string& message : job.messages) std::fprintf(stderr, "%s\n", message.c_str());
    return job.good ? 0 : 1;
}
