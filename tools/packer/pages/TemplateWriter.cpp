/*
 * Writes a PageElement tree as XML text, all of it within the constructor of Writer. Write decides
 * how often an element appears, WriteOne puts out its tag, attributes and children, and both
 * append to one text while line follows the breaks written so far. The filling decides whether
 * examples replace the real values.
 */
#include "tools/packer/pages/TemplateWriter.h"

#include "engine/base/Strings.h"

namespace {
// A raw line break in an attribute would be read back as a space, and would upset the count in
// KeepLine.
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

class Writer {
public:
    Writer(const PageElement& root, PageFilling filling) : file(root.file), filling(filling) { Write(root); }
    std::string text;

private:
    // Elements of the page's own file keep their line, so that what the game says about them leads to the source.
    void KeepLine(const PageElement& element) {
        if (element.file != file || element.line <= line) return;
        text.append(std::size_t(element.line - line), '\n');
        line = element.line;
    }

    void Write(const PageElement& element) {
        const std::string* samples = element.Find("samples");
        const bool copied = samples && filling != PageFilling::Game;
        // A value that is no number counts as 1; 0 leaves the element out.
        for (std::int64_t left = copied ? ParseInt(*samples).value_or(1) : 1; left > 0; --left)
            WriteOne(element, copied);
    }

    void WriteOne(const PageElement& element, bool isExample) {
        KeepLine(element);
        text += "<" + element.kind;
        for (const auto& [name, value] : element.attributes) {
            if (name == "sample" || name == "longest" || name == "samples") continue;
            if (name == "hidden" && (isExample || GetExample(element))) continue;
            // The attribute that an example fills is held back and written after the loop, since
            // XML allows no attribute twice.
            if (name != FilledAttribute(element) || !GetExample(element)) WriteAttribute(name, value);
        }
        if (const std::string* example = GetExample(element)) WriteAttribute(FilledAttribute(element), *example);
        if (element.children.empty()) {
            text += "/>";
            return;
        }
        text += ">";
        for (const auto& child : element.children) Write(*child);
        text += "</" + element.kind + ">";
    }

    static std::string_view FilledAttribute(const PageElement& element) {
        return element.kind == "Text" ? "text" : element.kind == "RawImage" ? "texture" : "sprite";
    }
    const std::string* GetExample(const PageElement& element) const {
        if (filling == PageFilling::Game) return nullptr;
        // Without a longest text the sample serves, and an empty example counts as none.
        const std::string* longest = filling == PageFilling::Longest ? element.Find("longest") : nullptr;
        const std::string* example = longest ? longest : element.Find("sample");
        return example && !example->empty() ? example : nullptr;
    }
    void WriteAttribute(std::string_view name, std::string_view value) {
        text += " " + std::string(name) + "=\"" + Escape(value) + "\"";
    }

    std::shared_ptr<const XmlFile> file;
    PageFilling filling;
    int line = 1;
};
}  // namespace

std::string WriteTemplate(const PageElement& root, PageFilling filling) {
    return std::move(Writer(root, filling).text);
}
