// Pages: content/pages/uibag/UIBag.xml becomes the template "uibag" of the bundle "uiprefabs/uibag".
#include "engine/base/Strings.h"
#include "tools/packer/Packer.h"
#include "tools/packer/pages/PageTree.h"

namespace {
std::string Escape(std::string_view text) {
    std::string out;
    for (char c : text) {
        if (c == '&')
            out += "&amp;";
        else if (c == '<')
            out += "&lt;";
        else if (c == '"')
            out += "&quot;";
        else if (c == '\n')
            out += "&#10;";
        else
            out += c;
    }
    return out;
}

// Elements of the page's own file keep their line, so that what the game says about them leads to the source.
class TemplateWriter {
public:
    explicit TemplateWriter(const PageElement& root) : file(root.file) { Write(root); }
    std::string text;

private:
    void Write(const PageElement& element) {
        if (element.file == file && element.line > line) {
            text.append(std::size_t(element.line - line), '\n');
            line = element.line;
        }
        text += "<" + element.kind;
        for (const auto& [name, value] : element.attributes) text += " " + name + "=\"" + Escape(value) + "\"";
        if (element.children.empty()) {
            text += "/>";
            return;
        }
        text += ">";
        for (const auto& child : element.children) Write(*child);
        text += "</" + element.kind + ">";
    }
    std::shared_ptr<const XmlFile> file;
    int line = 1;
};

void PackPages(PackJob& job) {
    for (const std::string& path : job.GetSources()) {
        std::unique_ptr<PageElement> root = PageReader(job).Read(path);
        if (root) job.Add(std::filesystem::path(path).filename().string(), TemplateWriter(*root).text);
    }
}

const bool known =
    Packer::AddStep({.folder = "pages",
                     .ending = ".xml",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("uiprefabs", path); },
                     .pack = PackPages});
}  // namespace
