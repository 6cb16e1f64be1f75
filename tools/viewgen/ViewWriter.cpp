/*
 * Turns a page tree into the text of a C++ class. The constructor walks the tree once and gathers
 * members, includes and paths; GetHeader and GetSource only read these, so their order is free.
 * Bindings with bad names, unreachable paths or clashing names are reported to the job and left
 * out. A page whose root has no view gets files without a class.
 */
#include "tools/viewgen/ViewWriter.h"

#include "engine/base/Format.h"
#include "engine/base/Strings.h"

namespace {
bool IsIdentifier(std::string_view text) {
    if (text.empty() || (text[0] >= '0' && text[0] <= '9')) return false;
    return std::all_of(text.begin(), text.end(), [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
    });
}
std::string Quote(std::string_view text) { return "\"" + Replace(Replace(text, "\\", "\\\\"), "\"", "\\\"") + "\""; }
}  // namespace

ViewWriter::ViewWriter(PackJob& job, const Headers& headers, const PageElement& root, std::string page)
    : job(job), headers(headers), root(root), page(std::move(page)) {
    // The root is not collected itself, so paths begin with the names of its children.
    for (const auto& child : root.children) Collect(*child, child->GetName());
}

void ViewWriter::Collect(const PageElement& element, const std::string& path) {
    // This ends the walk for everything below the element too.
    if (!element.isNode) return;
    if (element.bind) AddMember(element, path);
    if (element.gives) given.push_back(path);
    for (const auto& child : element.children) Collect(*child, path + "/" + child->GetName());
}

void ViewWriter::AddMember(const PageElement& element, const std::string& path) {
    auto complain = [&](std::string_view text) { job.Complain(element.file->GetPath(), element.line, text); };
    Member member{*element.bind, element.as.empty() ? element.GetName() : element.as, path};
    // An empty binding takes the element's view as its type, or else its kind.
    if (member.type.empty()) member.type = element.view.empty() ? element.kind : element.view;
    member.isList = EndsWith(member.name, "[]");
    // "icons[]" becomes a list member named icons.
    if (member.isList) member.name.resize(member.name.size() - 2);
    if (!IsIdentifier(member.name))
        return complain(Format("\"{0}\" cannot name a member: give one with as=", member.name));
    // Parts are looked up by path, so an element is refused if the path leads to another one.
    if (const_cast<PageElement&>(root).FindPath(path) != &element)
        return complain(Format("there is another \"{0}\" before this one", path));
    // A name may repeat only between lists of the same type, which then share one member.
    for (const Member& other : members)
        if (other.name == member.name && !(other.isList && member.isList && other.type == member.type))
            return complain(Format("{0} is already bound to \"{1}\"", member.name, other.path));
    NeedHeader(element, member.type);
    members.push_back(std::move(member));
}

void ViewWriter::NeedHeader(const PageElement& element, const std::string& type) {
    // A hand-written view may include the header generated here, so that header only declares the
    // class and the source includes it. Generated views and other classes are included directly.
    if (type == element.view && !element.own.empty()) {
        ownIncludes.insert(element.own);
        declared.insert(type);
    } else if (type == element.view) {
        includes.insert("views/" + element.viewPage + ".h");
    } else if (std::string header = headers.Find(type); !header.empty()) {
        includes.insert(header);
    } else {
        job.Complain(element.file->GetPath(), element.line, Format("no header declares the class {0}", type));
    }
}

// A member may have the name of a class, which then hides it.
std::string ViewWriter::GetType(const Member& member) const {
    const bool hidden = std::ranges::any_of(members, [&](const Member& other) { return other.name == member.type; });
    return hidden ? "::" + member.type : member.type;
}

std::string ViewWriter::GetHeader() const {
    std::string out = Format("#pragma once\n// The page content/pages/{0}.xml, as tools/viewgen read it.\n", page);
    if (root.view.empty()) return out;
    // A set, so BaseUICtrl.h appears once even if a member already needed it.
    std::set<std::string> all = includes;
    all.insert("game/core/resources/BaseUICtrl.h");
    for (const std::string& header : all) out += "#include \"" + header + "\"\n";
    out += "\n";
    for (const std::string& name : declared) out += "class " + name + ";\n";
    out += Format("class {0} : public BaseUICtrl {\npublic:\n", GetClass());
    out += Format("    static constexpr const char* pagePath = {0};\n", Quote(page));
    out += Format("    static void Describe(Class<{0}>& c);\n    void FindParts() override;\n\n", GetClass());
    // Several bindings to one list give a single declaration here, but a TakePart call each in
    // GetSource.
    std::set<std::string> written;
    for (const Member& member : members)
        if (written.insert(member.name).second)
            out += Format(member.isList ? "    List<Ref<{0}>> {1};\n" : "    Ref<{0}> {1};\n", GetType(member),
                          member.name);
    return out + "};\n";
}

std::string ViewWriter::GetSource() const {
    std::string out = Format("#include \"views/{0}.h\"\n", page);
    if (root.view.empty()) return out;
    for (const std::string& header : ownIncludes) out += "#include \"" + header + "\"\n";
    out += "#include \"engine/scene/Describe.h\"\n\n";
    out += Format("void {0}::Describe(Class<{0}>& c) { c.base<BaseUICtrl>(); }\n", GetClass());
    // If a hand-written class exists, the one generated here is only its base, named with "Base",
    // and gets no DESCRIBED line.
    if (root.own.empty()) out += Format("DESCRIBED({0});\n", GetClass());
    out += Format("void {0}::FindParts() {\n    BaseUICtrl::FindParts();\n", GetClass());
    for (const Member& member : members) out += Format("    TakePart({0}, {1});\n", member.name, Quote(member.path));
    for (const std::string& path : given) out += Format("    TakeGiven({0});\n", Quote(path));
    return out + "}\n";
}
