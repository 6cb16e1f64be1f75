/*
 * Parses template XML once into a flat list of parts and builds node trees from it as often as
 * asked. Read fills the list through Content::Add, parents before children. A TemplateMaker walks
 * it with MakePart, where builders and Fill take attributes and references are put aside; Finish
 * resolves these before the tree is placed and its hooks run. The makers of one template share its
 * parts, with the plans and marks that the first tree leaves there.
 */
#include "engine/scene/Template.h"

#include <pugixml.hpp>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TemplateMaker.h"
#include "engine/scene/Updates.h"

namespace {
// Both views point into Content::text. The mark stays set from one tree to the next, and Take
// answers a marked attribute again, so later trees get the same text.
struct Attribute {
    std::string_view name, text;
    bool taken = false;
};
// A field with its value, ready to be set on every object of the class.
struct Setting {
    const FieldInfo* field;
    std::ptrdiff_t offset;  // from the object to its part that declares the field
    Value value;
    std::string_view path;  // of a reference
};
struct Plan {
    const ClassInfo* info;
    std::vector<Setting> settings;
};
// Once Add has accepted a part, exactly one of builder and info is set, and parent is smaller than
// the part's own index.
struct Part {  // one element; parts stand in the order of the text
    std::string_view element;
    int parent;                        // -1 for the root
    const Template::Builder* builder;  // of a node
    const ClassInfo* info;             // of a component
    int line;
    std::vector<Attribute> attributes;
    std::vector<Plan> plans;
    bool checked = false;  // unknown attributes were reported
};

struct Builders {
    std::map<std::string, Template::Builder, std::less<>> byElement;
    Template::Builder placer;
};
Builders& Known() {
    static Builders* known = new Builders;
    return *known;
}

// Counts on from the place that was asked for last, so that a whole text is read only once.
class LineCounter {
public:
    explicit LineCounter(std::string_view text) : text(text) {}
    int LineAt(std::ptrdiff_t offset) {
        offset = std::clamp(offset, counted, std::ssize(text));
        line += int(std::count(text.begin() + counted, text.begin() + offset, '\n'));
        counted = offset;
        return line;
    }

private:
    std::string_view text;
    std::ptrdiff_t counted = 0;
    int line = 1;
};
}  // namespace

struct Template::Content {
    std::string file;
    std::string text;  // names and values of the parts lie in here
    std::vector<Part> parts;

    void Complain(int line, std::string_view what) const { Log::Error("{0}:{1}: {2}", file, line, what); }
    void Add(LineCounter& lines, const pugi::xml_node& element, int parent);
};

Template::Template() : content(std::make_shared<Content>()) {}
Template::~Template() = default;

bool Template::AddBuilder(std::string_view element, Builder builder) {
    Known().byElement[std::string(element)] = std::move(builder);
    return true;
}
bool Template::SetPlacer(Builder placer) {
    Known().placer = std::move(placer);
    return true;
}

std::shared_ptr<Template> Template::Read(std::string_view xml, std::string_view file) {
    std::shared_ptr<Template> result(new Template);
    Content& content = *result->content;
    content.file = file;
    content.text = xml;
    // Counts in the caller's text, since parsing in place writes into content.text and may
    // overwrite line breaks, such as one right after an element's name.
    LineCounter lines(xml);
    pugi::xml_document document;
    pugi::xml_parse_result parsed = document.load_buffer_inplace(content.text.data(), content.text.size());
    if (!parsed) {
        content.Complain(lines.LineAt(parsed.offset), parsed.description());
        return nullptr;
    }
    content.Add(lines, document.document_element(), -1);
    if (!content.parts.empty() && content.parts[0].builder) return result;
    content.Complain(1, "a template begins with a node");
    return nullptr;
}

// An element that is refused takes everything below it along, since its children are then not
// visited.
void Template::Content::Add(LineCounter& lines, const pugi::xml_node& element, int parent) {
    Part part{element.name(), parent, nullptr, nullptr, lines.LineAt(element.offset_debug()), {}, {}};
    auto builder = Known().byElement.find(part.element);
    if (builder != Known().byElement.end())
        part.builder = &builder->second;
    else
        part.info = Classes::Find(part.element);
    if (!part.builder && (!part.info || !part.info->addTo))
        return Complain(part.line, Format("<{0}> is neither a node nor a component", part.element));
    for (const pugi::xml_attribute& attribute : element.attributes())
        part.attributes.push_back({attribute.name(), attribute.value()});
    // Noted beforehand, because part is moved away and the recursion may make parts grow, after
    // which a reference into it would dangle.
    const int index = int(parts.size());
    const bool isNode = part.builder;
    parts.push_back(std::move(part));
    for (const pugi::xml_node& child : element.children()) {
        if (child.type() != pugi::node_element) continue;
        if (isNode)
            Add(lines, child, index);
        else
            Complain(lines.LineAt(child.offset_debug()), Format("<{0}> lies in a component", child.name()));
    }
}

Node* Template::Make(Node* parent) const {
    TemplateMaker maker(*this, parent);
    maker.MakeSome(INT32_MAX);
    return maker.Finish();
}

// ---- Making

class TemplateElement : public Template::Element {
public:
    TemplateElement(TemplateMaker& maker, int index) : maker(maker), index(index), part(maker.content->parts[index]) {}
    std::string_view GetName() const override { return part.element; }
    std::optional<std::string_view> Take(std::string_view name) const override {
        for (Attribute& attribute : part.attributes) {
            if (attribute.name != name) continue;
            attribute.taken = true;
            return attribute.text;
        }
        return std::nullopt;
    }
    bool Has(std::string_view name) const override {
        return std::any_of(part.attributes.begin(), part.attributes.end(),
                           [name](const Attribute& attribute) { return attribute.name == name; });
    }
    void Complain(std::string_view text) const override { maker.content->Complain(part.line, text); }
    void Fill(Component& component) const override;
    void ReportUnknown() const;

private:
    int FindPlan(const ClassInfo& info, void* self) const;
    void Read(Plan& plan, void* self, Attribute& attribute) const;

    TemplateMaker& maker;
    int index;
    Part& part;
};

void TemplateElement::Fill(Component& component) const {
    const ClassInfo* info = component.GetClass().Info();
    if (!info) return Complain(Format("{0} is not described", ReadableName(typeid(component).name())));
    // The cast to void* gives the start of the complete object, where the Component part need not
    // lie when a class has several bases. Offsets count from there: with the object at 1000 and
    // the declaring part at 1048 the offset is 48, in the next object of this class too.
    char* self = static_cast<char*>(dynamic_cast<void*>(&component));
    int number = FindPlan(*info, self);
    const std::vector<Setting>& settings = part.plans[std::size_t(number)].settings;
    for (std::size_t i = 0; i < settings.size(); ++i) {
        const Setting& setting = settings[i];
        // A reference waits until the tree stands, as its target may come later in the text. It is
        // noted by numbers, because a pointer into part.plans would not outlive the growth of that
        // vector.
        if (setting.field->kind != ValueKind::Object)
            setting.field->set(self + setting.offset, setting.value);
        else
            maker.references.push_back({&component, index, int(i), number});
    }
}

// Finds the plan of this class or makes it from the attributes not yet taken. When one element
// fills two classes, the one filled first therefore gets a name that both have. Later trees use
// the kept plan and do not parse the values again.
int TemplateElement::FindPlan(const ClassInfo& info, void* self) const {
    for (std::size_t i = 0; i < part.plans.size(); ++i)
        if (part.plans[i].info == &info) return int(i);
    Plan plan{&info, {}};
    for (Attribute& attribute : part.attributes)
        if (!attribute.taken) Read(plan, self, attribute);
    part.plans.push_back(std::move(plan));
    return int(part.plans.size()) - 1;
}

void TemplateElement::Read(Plan& plan, void* self, Attribute& attribute) const {
    Member member = FindMember(*plan.info, self, attribute.name);
    if (!member.field || !member.field->set) return;
    // Marked before the value is read, so a text that does not fit is not reported a second time
    // as unknown. No setting is kept for it, and the field stays as it is.
    attribute.taken = true;
    Setting setting{member.field, static_cast<char*>(member.self) - static_cast<char*>(self), {}, attribute.text};
    if (member.field->kind != ValueKind::Object) {
        std::optional<Value> value = ReadFieldText(*member.field, attribute.text);
        if (!value) return Complain(Format("{0}=\"{1}\" does not fit", attribute.name, attribute.text));
        setting.value = std::move(*value);
    }
    plan.settings.push_back(std::move(setting));
}

void TemplateElement::ReportUnknown() const {
    if (std::exchange(part.checked, true)) return;
    for (const Attribute& attribute : part.attributes)
        if (!attribute.taken && attribute.name != "bind")  // read by the generator of view classes
            Complain(Format("<{0}> has no attribute {1}", part.element, attribute.name));
}

namespace {
// Place of a node in the world, where no rectangle took these.
void ReadPlace(Node& node, const Template::Element& element) {
    // Tries three numbers, then two, then one. Two take z from missing, so scale="2 3" becomes 2,
    // 3, 1, while scale="2" becomes 2, 2, 2. Writing through the address of x needs x, y and z to
    // lie one after the other.
    auto read = [&](const char* name, Vec3 missing) -> std::optional<Vec3> {
        auto text = element.Take(name);
        if (!text) return std::nullopt;
        Vec3 value = missing;
        if (ReadNumbers(*text, &value.x, 3) || ReadNumbers(*text, &value.x, 2)) return value;
        if (ReadNumbers(*text, &value.x, 1)) return Vec3(value.x);
        element.Complain(Format("{0}=\"{1}\" does not fit", name, *text));
        return std::nullopt;
    };
    if (auto at = node.GetRect() ? std::nullopt : read("at", Vec3(0))) node.SetLocalPosition(*at);
    if (auto turn = read("turn", Vec3(0))) node.SetLocalEuler(*turn);
    if (auto scale = read("scale", Vec3(1))) node.SetLocalScale(*scale);
}
[[maybe_unused]] const bool nodeKnown = Template::AddBuilder("Node", [](Node&, const Template::Element&) {});
}  // namespace

TemplateMaker::TemplateMaker(const Template& source, Node* parent) : content(source.content), parent(parent) {
    nodes.resize(content->parts.size());
}

TemplateMaker::~TemplateMaker() {
    if (root) delete root;
}

float TemplateMaker::GetProgress() const { return float(done) / float(content->parts.size()); }

bool TemplateMaker::MakeSome(int count) {
    // Added in 64 bits, because a count of INT32_MAX, as Make passes, would overflow an int once
    // some parts are done.
    const int end = int(std::min<std::int64_t>(std::int64_t(done) + count, std::int64_t(content->parts.size())));
    for (; done < end; ++done) Guard(content->file.c_str(), [&] { MakePart(done); });
    return done == int(content->parts.size());
}

void TemplateMaker::MakePart(int index) {
    const Part& part = content->parts[std::size_t(index)];
    TemplateElement element(*this, index);
    Node* above = part.parent < 0 ? parent : nodes[std::size_t(part.parent)];
    if (part.info) {
        nodes[std::size_t(index)] = above;
        if (Component* component = part.info->addTo(*above)) element.Fill(*component);
        return element.ReportUnknown();
    }
    auto* node = new Node(std::string(element.Take("name").value_or(part.element)));
    nodes[std::size_t(index)] = node;
    // The root knows its parent from here on, but the parent does not list it yet, so a walk down
    // its children does not meet a half-built tree.
    node->parent = above;
    if (above) node->layer = above->layer;
    if (part.parent < 0) {
        root = node;
        node->held = true;
    } else {
        above->children.push_back(node);
    }
    if (auto tag = element.Take("tag")) node->tag = *tag;
    if (auto layer = element.Take("layer")) node->layer = Scenes::GetLayer(*layer);
    if (auto hidden = element.Take("hidden")) {
        node->shown = *hidden != "1";
        if (node->shown && *hidden != "0") element.Complain(Format("hidden=\"{0}\" is neither 0 nor 1", *hidden));
    }
    if (Known().placer) Known().placer(*node, element);
    (*part.builder)(*node, element);
    // Comes after the placer and the builder, since either may have given the node the rectangle
    // that ReadPlace asks about. Reporting is last, when everyone has had the chance to take an
    // attribute.
    ReadPlace(*node, element);
    element.ReportUnknown();
}

Node* TemplateMaker::Finish() {
    if (!root) return nullptr;
    // References are set before Place, so the first hooks already find them. Root is given up
    // before that call too, or the destructor would delete a tree in use.
    ResolveAll(*root);
    Node* built[] = {std::exchange(root, nullptr)};
    SceneTree::Place(built);
    return built[0];
}

void TemplateMaker::FinishScene() {
    if (!root || content->parts[0].element != "Scene") return void(Finish());
    // Done while the <Scene> node still joins its children, so that a component below one of them
    // can refer to a node below another.
    ResolveAll(*root);
    if (!root->components.empty()) content->Complain(content->parts[0].line, "a scene holds nodes only");
    // Taken off before the <Scene> node is deleted, so that it goes without them.
    std::vector<Node*> roots = std::move(root->children);
    root->children.clear();
    for (Node* each : roots) {
        each->parent = nullptr;
        each->held = true;
    }
    delete std::exchange(root, nullptr);
    SceneTree::Place(roots);
}

void TemplateMaker::ResolveAll(Node& top) {
    for (const Reference& reference : references) Guard(content->file.c_str(), [&] { Resolve(reference, top); });
}

void TemplateMaker::Resolve(const Reference& reference, Node& top) {
    Component* component = reference.component.Get();
    const Part& part = content->parts[std::size_t(reference.part)];
    const Setting& setting = part.plans[std::size_t(reference.plan)].settings[std::size_t(reference.setting)];
    if (!component || setting.path.empty()) return;
    Node* target = setting.path == "." ? &top : nullptr;
    // Climbs from the component's own node up to top and no further, so the search does not start
    // from nodes outside the template. A component on Title with the path Caption finds Title's
    // child at the first step.
    for (Node* at = &component->GetNode(); !target && at != top.parent; at = at->parent)
        target = at->Find(setting.path);
    // The first match decides: when that node lacks what the field wants, the search does not go
    // on further up, and the complaint is the same as for no match.
    Value value = target ? SeeNodeAs(*target, *setting.field->type) : Value();
    if (value.Kind() == ValueKind::None)
        return content->Complain(part.line, Format("{0}=\"{1}\" leads to no {2}", setting.field->name, setting.path,
                                                   ReadableName(setting.field->type->name())));
    setting.field->set(static_cast<char*>(dynamic_cast<void*>(component)) + setting.offset, value);
}
