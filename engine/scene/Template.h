#pragma once
// Node trees written as XML, made into nodes as often as needed. The packer has already expanded <Use> pieces and
// named styles, so what is read here is plain:
//
//     <Node name="Title" at="0 40" size="300 60">
//         <TabTypeBtn Type="3" Label="Caption"/>
//         <Text name="Caption" text="#10676"/>
//     </Node>
//
// An element with a builder (Node, Image, Text, Button …) is a child node; any other names a described component,
// which is added to the enclosing node with its fields as attributes. A field that refers to a node or component is a
// path: the nearest enclosing node that has it below wins; "." is the template's root.
//
// Every node knows name, tag, layer (a name; children take it over) and hidden="1"; then the attributes of the placer
// (engine/ui: at, size, fill …). Without a rectangle: at="x y z", turn="x y z" in degrees, scale="s" or "x y z".
// A scene is a <Scene> whose children become the roots, with its air: ambient, fog, fogStart, fogEnd, sky.
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

class Template {
public:
    // Null and a log line with file and line when it cannot be read. Unknown elements, attributes and values that do
    // not fit are logged and left out.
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
        virtual bool Has(std::string_view attribute) const = 0;  // without taking it
        // Sets the described fields of a component from the attributes that bear their names. What is read is kept, so
        // this is the fast way for the second tree on.
        virtual void Fill(Component& component) const = 0;
        virtual void Complain(std::string_view text) const = 0;  // logged with file and line
    };
    using Builder = std::function<void(Node& node, const Element& element)>;
    // Registered by the library that owns the widget, as in: static const bool known = Template::AddBuilder(…);
    static bool AddBuilder(std::string_view element, Builder builder);
    // Reads the place of every node (at, size, fill …) before its own builder runs.
    static bool SetPlacer(Builder placer);

private:
    friend class TemplateMaker;
    struct Content;
    std::shared_ptr<Content> content;
    Template();
};
