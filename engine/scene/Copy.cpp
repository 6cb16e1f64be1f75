// Deep copies of node trees.
#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Updates.h"

namespace {
// A writable field with the way from an object to its part that declares it.
struct CopiedField {
    const FieldInfo* field;
    std::ptrdiff_t offset;
};

// Base classes first. Callbacks are left out: they belong to whoever set them on the original.
void Collect(const ClassInfo& info, char* object, void* self, std::vector<CopiedField>& out) {
    // self points to the part that info describes, and toBase moves it to the base's part. A base
    // that lies 16 bytes into the object gives its fields the offset 16.
    if (const ClassInfo* base = info.Base()) Collect(*base, object, info.toBase(self), out);
    // Fields without a setter cannot be written to the copy.
    for (const FieldInfo& field : info.fields)
        if (field.set && field.kind != ValueKind::Function) out.push_back({&field, static_cast<char*>(self) - object});
}

const std::vector<CopiedField>& FieldsOf(Component& component) {
    static auto* known = new std::unordered_map<const ComponentClass*, std::vector<CopiedField>>;
    // Worked out from the first component of a class and used for all others, since objects of one
    // class have the same layout. A class without a description keeps an empty list, and only
    // CopyFrom can carry its state over.
    auto [entry, isNew] = known->try_emplace(&component.GetClass());
    const ClassInfo* info = isNew ? component.GetClass().Info() : nullptr;
    if (info) {
        // The start of the whole object, whichever base the reference stands for; all offsets
        // count from here.
        char* object = static_cast<char*>(dynamic_cast<void*>(&component));
        Collect(*info, object, object, entry->second);
    }
    return entry->second;
}
}  // namespace

class NodeCopier : public CopyMap {
public:
    Node* CopyTree(const Node& original, Node* parent) {
        // The whole tree is built before any field is copied, so a reference to a node or
        // component further down already finds its counterpart. CopyFrom waits for a loop of its
        // own, because it may look at the fields of other copies.
        Node* copy = CopyNodes(original, parent);
        copy->held = true;
        for (auto [from, to] : components) CopyFields(*from, *to);
        for (auto [from, to] : components) Guard("copy", [&, from = from, to = to] { to->CopyFrom(*from, *this); });
        return copy;
    }

protected:
    Object* Find(Object* original) const override {
        auto found = copies.find(original);
        return found == copies.end() ? original : found->second;
    }

private:
    Node* CopyNodes(const Node& original, Node* parent);
    void CopyFields(Component& from, Component& to);
    void Repoint(Value& value) const;

    std::unordered_map<Object*, Object*> copies;
    std::vector<std::pair<Component*, Component*>> components;
};

Node* NodeCopier::CopyNodes(const Node& original, Node* parent) {
    auto* copy = new Node(original.name);
    // The const is cast away only to serve as a key; the original is not changed.
    copies[const_cast<Node*>(&original)] = copy;
    // The parent does not list the copy yet; Node::Copy passes the finished root to
    // SceneTree::Place.
    copy->parent = parent;
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->shown = original.shown;
    copy->localPosition = original.localPosition;
    copy->localRotation = original.localRotation;
    copy->localScale = original.localScale;
    for (const auto& component : original.components) {
        if (!component->IsAlive()) continue;
        Component* twin = copy->Attach(component->GetClass());
        copies[component.get()] = twin;
        // The pairs are kept for CopyTree, a node's own before those of its children.
        components.emplace_back(component.get(), twin);
    }
    for (const Node* child : original.children) copy->children.push_back(CopyNodes(*child, copy));
    return copy;
}

void NodeCopier::CopyFields(Component& from, Component& to) {
    char* source = static_cast<char*>(dynamic_cast<void*>(&from));
    char* target = static_cast<char*>(dynamic_cast<void*>(&to));
    // The twin was made from the same class, so one list of offsets fits both objects.
    for (const CopiedField& each : FieldsOf(from)) {
        Value value = each.field->get(source + each.offset);
        // Without this the copy would refer to parts of the original tree.
        Repoint(value);
        each.field->set(target + each.offset, value);
    }
}

void NodeCopier::Repoint(Value& value) const {
    // Lists may hold lists, so each item goes through the same steps.
    if (auto* list = value.As<ListValue>(); list && *list)
        for (Value& item : **list) Repoint(item);
    auto* reference = value.As<ObjectValue>();
    Object* original = reference ? reference->object.Get() : nullptr;
    Object* copy = original ? Find(original) : nullptr;
    // Equal in two cases: both are null, for a value that is no reference or an empty one, or the
    // object lies outside the tree and the copy shares it.
    if (copy == original) return;
    // Original and copy are of one class, so the wanted part lies at the same distance.
    std::ptrdiff_t offset = static_cast<char*>(reference->self) - reinterpret_cast<char*>(original);
    // self may point to an inner part: if that lies 24 bytes into the original, the new one points
    // 24 bytes into the copy. The type is read before the assignment replaces the value that
    // reference points into.
    value = ObjectValue{Ref<Object>(copy), reinterpret_cast<char*>(copy) + offset, reference->type};
}

Node* Node::Copy(Node* newParent) const {
    // A parent already destroyed counts as none.
    if (newParent && !newParent->IsAlive()) newParent = nullptr;
    // The copier and its maps last only for this line; the tree has all its fields before it is
    // placed.
    Node* built[] = {NodeCopier().CopyTree(*this, newParent)};
    SceneTree::Place(built);
    return built[0];
}
