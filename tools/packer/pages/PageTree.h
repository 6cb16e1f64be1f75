#pragma once
// A page or cell from content/pages as one plain tree: shared pieces put in place, named styles and colours filled in,
// rows and columns written out. The packer writes it as a template, the view generator makes a class of its bindings.
//
//     <Use template="button" name="OkBtn" bind="">      the piece content/theme/pieces/button.xml, or a page by its
//     path
//         <Text name="Ok_Label" text="#10838"/>         fills the piece's slot="1" of that kind, or joins its children
//         <Set path="Icon/Num" text="3"/>               changes an element inside the piece
//         <Bind path="Icon/Num" as="IconNum"/>          binds an element inside the piece
//     </Use>
//     <Row gap="12" padding="8" align="0.5 0.5">        also Column and Grid (cell="100 100" columns="5")
//
// In a piece, text="$title" takes the attribute `title` of the <Use> and columns="$columns=5" has a default; the node
// with holds="1" takes the children of the <Use> in place of the piece's root.
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "tools/packer/Theme.h"
#include "tools/packer/Xml.h"

struct PageElement {
    std::string kind;  // of a node: Node, Image, Text …; of a component: its class
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<std::unique_ptr<PageElement>> children;
    std::shared_ptr<const XmlFile> file;
    int line = 0;
    bool isNode = true;

    // The class that the node's bindings make, the header of a hand-written one, and the page that makes it.
    std::string view, own, viewPage;
    std::optional<std::string> bind;  // "" the node's widget, "Node", or a component's class
    std::string as;                   // the member's name, where it is not the node's; "Name[]" adds to a list
    bool gives = false;               // loads="1": the view gives its picture back when it is left

    const std::string* Find(std::string_view attribute) const;
    void Set(std::string_view attribute, std::string value);
    std::string Take(std::string_view attribute);  // removes it; empty when it was not there
    std::string GetName() const;
    PageElement* FindPath(std::string_view path);
};

class PageReader {
public:
    explicit PageReader(PackJob& job) : job(job), theme(Theme::Read(job)) {}
    // Null after a complaint.
    std::unique_ptr<PageElement> Read(const std::string& path);

private:
    std::unique_ptr<PageElement> Build(const std::shared_ptr<const XmlFile>& file, pugi::xml_node source);
    std::unique_ptr<PageElement> Use(const std::shared_ptr<const XmlFile>& file, pugi::xml_node source);
    void ReadAttributes(PageElement& element, pugi::xml_node source, std::span<const std::string> except = {});
    void ApplyStyle(PageElement& element, const std::string& style, int depth = 0);
    void AddChild(PageElement& parent, const std::shared_ptr<const XmlFile>& file, pugi::xml_node child,
                  PageElement* holder = nullptr);
    PageElement* FindPlace(PageElement& parent, const PageElement& child);
    void Merge(PageElement& into, PageElement& from);
    void ChangeInside(PageElement& parent, const std::shared_ptr<const XmlFile>& file, pugi::xml_node change);
    std::string FindPiece(const std::string& name, const std::string& from);

    void Finish(PageElement& element);
    void FinishAttributes(PageElement& element);
    void FinishGroup(PageElement& element);
    void FinishView(PageElement& element, bool isRoot);
    void Complain(const PageElement& at, std::string_view text) { job.Complain(at.file->GetPath(), at.line, text); }

    PackJob& job;
    std::shared_ptr<const Theme> theme;
    std::vector<std::string> open;  // pieces being read, against one that uses itself
};
