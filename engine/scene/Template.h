#pragma once
// Node trees written as XML, made into nodes as often as needed. The packer has already expanded <Use> pieces and
// named styles, so what is read here is plain:
//
//     <Node name="Title" at="0 40" size="300 60">
//         <TabTypeBtn Type="3"/>
//         <Text name="Caption" text="#10676"/>
//     </Node>
//
// An element with a builder (Node, Image, Text, Button …) is a child node; any other names a described component,
// which is added to the enclosing node with its fields as attributes. A field that refers to a node or component is
// a path below the template's root, or "." for the root.
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

class Template {
public:
    // Null and a log line with file and line when it is broken.
    static std::shared_ptr<Template> Read(std::string_view xml, std::string_view file);
    ~Template();

    // Hooks run once the whole tree stands. Below a hidden parent, or with hidden="1", they wait until it is shown.
    Node* Make(Node* parent = nullptr) const;

    // One element while its node is built. Attributes that nobody asked for are reported as unknown.
    class Element {
    public:
        virtual ~Element() = default;
        virtual std::string_view GetName() const = 0;
        virtual std::optional<std::string_view> Take(std::string_view attribute) const = 0;
        virtual void Complain(std::string_view text) const = 0;  // logged with file and line
    };
    using Builder = std::function<void(Node& node, const Element& element)>;
    // Registered by the library that owns the widget, as in: static const bool known = Template::AddBuilder(…);
    static bool AddBuilder(std::string_view element, Builder builder);
    // Reads the place of every node (at, size, fill …) before its own builder runs.
    static bool SetPlacer(Builder placer);

private:
    struct Content;
    std::unique_ptr<Content> content;
    Template();
};
