#pragma once
// An XML source file that knows the line of each of its elements.
#include <memory>
#include <pugixml.hpp>
#include <string>

#include "tools/packer/Packer.h"

class XmlFile {
public:
    // Null and a complaint when the file is missing or not well formed.
    static std::shared_ptr<const XmlFile> Read(PackJob& job, std::string_view path);
    static std::shared_ptr<const XmlFile> Parse(PackJob& job, std::string_view path, std::string text);

    pugi::xml_node GetRoot() const { return document.document_element(); }
    const std::string& GetPath() const { return path; }
    int GetLine(pugi::xml_node node) const { return LineAt(node.offset_debug()); }
    void Complain(PackJob& job, pugi::xml_node node, std::string_view text) const {
        job.Complain(path, GetLine(node), text);
    }

private:
    int LineAt(std::ptrdiff_t offset) const;
    std::string path, text;
    pugi::xml_document document;
};
