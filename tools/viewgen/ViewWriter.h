#pragma once
// Writes the C++ class of a page's bindings: a member for each bound widget, found by its path when the page is made.
#include <set>
#include <string>
#include <vector>

#include "tools/packer/pages/PageTree.h"
#include "tools/viewgen/Headers.h"

class ViewWriter {
public:
    // `page` is the path below content/pages without its ending: "uibag/UIBag".
    ViewWriter(PackJob& job, const Headers& headers, const PageElement& root, std::string page);
    std::string GetHeader() const;
    std::string GetSource() const;

private:
    struct Member {
        std::string type, name, path;
        bool isList = false;
    };
    void Collect(const PageElement& element, const std::string& path);
    void AddMember(const PageElement& element, const std::string& path);
    std::string GetClass() const { return root.own.empty() ? root.view : root.view + "Base"; }
    std::string GetType(const Member& member) const;
    void NeedHeader(const PageElement& element, const std::string& type);

    PackJob& job;
    const Headers& headers;
    const PageElement& root;
    std::string page;
    std::vector<Member> members;
    std::vector<std::string> given;     // images whose pictures the view gives back
    std::set<std::string> includes;     // of the header
    std::set<std::string> ownIncludes;  // hand-written views, which may include this one
    std::set<std::string> declared;
};
