/*
 * Runs the scene tree, in which nodes own their children and components. A change of visibility or
 * parent leads to Refresh, which works out whether the node is active, flips the subtree below it
 * and lets the affected components react. Changes of structure go through TellChildrenChanged,
 * which raises the version counters up to the root and then calls hooks. Hooks may move or destroy
 * nodes, so Ref handles are held across such calls and tested afterwards. The end of the code
 * describes Node to scripts.
 */
#include "engine/scene/Node.h"

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/scene/LeftOut.h"
#include "engine/scene/Updates.h"

Node::Node(std::string name) : name(std::move(name)) {}

Node::~Node() {
    // Children are owned through raw pointers, so deleting a node frees its whole subtree.
    for (Node* child : children) delete child;
}

Node* Node::Create(std::string name, Node* parent) {
    Node* node = SceneTree::New(std::move(name), parent);
    // There are no components yet, so this just settles active; Attach relies on it to refresh
    // components added later.
    node->Refresh();
    if (parent) parent->TellChildrenChanged();
    return node;
}

Node* SceneTree::New(std::string name, Node* parent) {
    auto* node = new Node(std::move(name));
    node->parent = parent;
    if (parent) node->layer = parent->layer;
    node->Siblings().push_back(node);
    return node;
}

// The passes must stay separate. All nodes are linked first, so FindParts hooks can reach others
// of the same batch, and held keeps Refresh from activating a node until those hooks are done.
// Each node's parent must be set beforehand, because Siblings reads it.
void SceneTree::Place(std::span<Node* const> built) {
    for (Node* node : built) node->Siblings().push_back(node);
    for (Node* node : built) FindParts(*node);
    for (Node* node : built) node->held = false;
    for (Node* node : built) {
        Ref<Node> parent = node->parent;
        node->Refresh();
        if (parent) parent->TellChildrenChanged();
    }
}

// Children go first, so a component's hook runs after those below it. Indexes are used because a
// hook may add children or components and make the vectors reallocate.
void SceneTree::FindParts(Node& node) {
    for (std::size_t i = 0; i < node.children.size(); ++i) FindParts(*node.children[i]);
    if (!(node.hooks & HookFindParts)) return;
    for (std::size_t i = 0; i < node.components.size(); ++i)
        if (node.components[i]->GetClass().hooks & HookFindParts)
            Hooks::Call(*node.components[i], &Component::FindParts, "FindParts");
}

Node* SceneTree::FindByTag(Node& top, std::string_view tag) {
    if (top.tag == tag) return &top;
    for (Node* child : top.children)
        if (Node* found = FindByTag(*child, tag)) return found;
    return nullptr;
}

// Roots form a sibling list too. The answer depends on parent, so a node must leave its old list
// before parent changes.
std::vector<Node*>& Node::Siblings() const { return parent ? parent->children : SceneTree::Roots(); }

void Node::SetLayer(int newLayer, bool wholeTree) {
    layer = newLayer;
    if (!wholeTree) return;
    for (Node* child : children) child->SetLayer(newLayer, true);
}

// ---- Shown and hidden

void Node::Show(bool on) {
    if (shown == on) return;
    shown = on;
    // Taken before Refresh, whose hooks may move or destroy this node; no member is read after it.
    Ref<Node> above = parent;
    Refresh();
    if (above) above->TellChildrenChanged();
}

// Hooks may change anything, so each component is asked again for its state when its turn comes. What waits for its
// turn lies on one stack that nested calls go on with: showing a page takes no memory.
void Node::Refresh() {
    bool on = shown && !held && !dying && IsAlive() && (!parent || parent->active);
    if (on == active) return;
    static std::vector<Ref<Component>> changed;
    std::size_t begin = changed.size();
    Flip(on, changed);
    // Fixed before hooks run. If this call queued entries 0 to 2 and a hook's nested Refresh
    // queues 3 and 4, that call handles them and shrinks the stack to 3 again before entry 1 has
    // its turn here.
    std::size_t end = changed.size();
    for (std::size_t i = begin; i < end; ++i)
        if (Component* component = changed[i].Get()) component->Refresh();
    changed.resize(begin);
}

// Sets active throughout the affected subtree before Refresh runs the first hook, so hooks see one
// consistent state. A child that is hidden, held or dying is left out with all below it.
void Node::Flip(bool on, std::vector<Ref<Component>>& changed) {
    active = on;
    for (const auto& component : components) changed.push_back(component.get());
    for (Node* child : children)
        if (child->active != on && child->shown && !child->held && !child->dying) child->Flip(on, changed);
}

// ---- Parents and children

Node* Node::GetChild(int index) const {
    return index >= 0 && index < int(children.size()) ? children[std::size_t(index)] : nullptr;
}

void Node::DestroyChildren() {
    for (Node* child : GetChildren()) child->Destroy();
}

bool Node::IsBelow(const Node& other) const {
    for (const Node* at = parent; at; at = at->parent)
        if (at == &other) return true;
    return false;
}

int Node::GetSiblingIndex() const {
    const std::vector<Node*>& siblings = Siblings();
    return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    std::vector<Node*>& siblings = Siblings();
    int now = GetSiblingIndex();
    index = std::clamp(index, 0, int(siblings.size()) - 1);
    // now equals the size when the search in GetSiblingIndex did not find the node.
    if (index == now || now == int(siblings.size())) return;
    auto from = siblings.begin() + now, to = siblings.begin() + index;
    // The nodes in between shift by one and keep their order. In A B C D, moving A to 2 gives B C
    // A D, and moving D to 1 gives A D B C.
    if (now < index)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    if (parent) parent->TellChildrenChanged();
}

void Node::SetParent(Node* newParent, bool keepWorld) {
    if (newParent == parent || !IsAlive()) return;
    // A node below itself would close a loop, and walks along parent would never end.
    if (newParent && (newParent == this || newParent->IsBelow(*this) || !newParent->IsAlive())) {
        Log::Error("{0} cannot be put below {1}", name, newParent->name);
        return;
    }
    Vec3 position = GetPosition(), scale = GetScale();
    Quat rotation = GetRotation();
    Ref<Node> self = this, oldParent = parent;
    std::erase(Siblings(), this);
    parent = newParent;
    kept = false;
    Siblings().push_back(this);
    Moved();
    if (keepWorld) {
        Vec3 above = parent ? parent->GetScale() : Vec3(1);
        // World scale 6 under a parent of scale 2 gives local scale 3. Where the parent's scale is
        // 0, the axis keeps its local scale.
        for (int i = 0; i < 3; ++i) localScale[i] = above[i] != 0 ? scale[i] / above[i] : localScale[i];
        SetRotation(rotation);
        SetPosition(position);
    }
    Refresh();
    // Hooks run by Refresh may have destroyed this node or the old parent, so both handles are
    // tested.
    if (self) TellParentChanged();
    if (oldParent) oldParent->TellChildrenChanged();
    if (self && parent) parent->TellChildrenChanged();
}

void Node::TreeChanged() {
    // Ancestors count too, so one node's version also tells of components added or children
    // changed further down.
    for (Node* at = this; at; at = at->parent) ++at->treeVersion;
}

void Node::TellChildrenChanged() {
    TreeChanged();
    if (!(hooks & HookChildrenChanged)) return;
    for (std::size_t i = 0; i < components.size(); ++i)
        if (components[i]->kind->hooks & HookChildrenChanged)
            Hooks::Call(*components[i], &Component::ChildrenChanged, "ChildrenChanged");
}

void Node::TellParentChanged() {
    if (hooks & HookParentChanged)
        for (std::size_t i = 0; i < components.size(); ++i)
            if (components[i]->kind->hooks & HookParentChanged)
                Hooks::Call(*components[i], &Component::ParentChanged, "ParentChanged");
    // Nodes further down have new ancestors as well, so the whole subtree is told.
    for (std::size_t i = 0; i < children.size(); ++i) children[i]->TellParentChanged();
}

// ---- The end

void Node::Destroy() {
    if (dying || !IsAlive()) return;
    // Set before Refresh, which then turns the subtree off; a hook that calls Destroy on this node
    // again returns at once.
    dying = true;
    Refresh();
    if (!IsAlive()) return;  // a hook destroyed a parent
    Ref<Node> above = parent;
    std::erase(Siblings(), this);
    std::vector<Component*> ended;
    // The whole subtree is retired before the first End runs. The pointers in ended are still used
    // after Bury, so Bury must not free the components at once.
    Retire(ended);
    SceneTree::Bury(*this);
    for (Component* component : ended) component->End(true);
    if (above) above->TellChildrenChanged();
}

void Node::Retire(std::vector<Component*>& ended) {
    Object::Retire();
    for (const auto& component : components)
        if (component->IsAlive()) {
            component->Retire();
            ended.push_back(component.get());
        }
    for (Node* child : children) child->Retire(ended);
}

// ---- Finding

Node* Node::Find(std::string_view path) const {
    std::size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    // Siblings may share a name: for "Panel/Title", a Panel without a Title is passed over and the
    // next Panel is tried.
    for (Node* child : children) {
        if (child->name != first) continue;
        if (slash == path.npos) return child;
        if (Node* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Node* Node::FindDeep(std::string_view wanted) const {
    // Unlike Find, the search includes the node itself.
    if (name == wanted) return const_cast<Node*>(this);
    for (Node* child : children)
        if (Node* found = child->FindDeep(wanted)) return found;
    return nullptr;
}

// ---- Components

Component* Node::Attach(const ComponentClass& kind) {
    // Holds this node while kind.make() runs. The former value is put back, also after an
    // exception, so an Attach nested in another leaves the outer one's node in place.
    Node* outer = std::exchange(detail::nodeOfNewComponent, this);
    std::unique_ptr<Component> made;
    try {
        made.reset(kind.make());
    } catch (...) {
        detail::nodeOfNewComponent = outer;
        throw;
    }
    detail::nodeOfNewComponent = outer;
    Component* component = made.get();
    component->kind = &kind;
    components.push_back(std::move(made));
    hooks |= kind.hooks;
    TreeChanged();
    // On an inactive node the component waits until Refresh queues it.
    if (active) component->Refresh();
    return component;
}

Component* Node::Add(std::string_view className) {
    const ClassInfo* info = Classes::Find(className);
    // DescribeInto sets addTo for concrete component classes, so other described classes end in
    // the error below.
    if (info && info->addTo) return info->addTo(*this);
    Log::Error("{0}: no component is called {1}", name, className);
    return nullptr;
}

std::vector<Component*> Node::GetComponents() const { return GetAll<Component>(); }

void Node::CancelTimers() {
    for (std::size_t i = 0; i < components.size(); ++i) components[i]->CancelTimers();
    for (std::size_t i = 0; i < children.size(); ++i) children[i]->CancelTimers();
}

void Node::Describe(Class<Node>& c) {
    // A script that leaves out keepWorld in SetParent gets true, through OnByDefault.
    c.property("Name", &Node::GetName, &Node::SetName)
        .property("Tag", &Node::GetTag, &Node::SetTag)
        .property("LocalPosition", &Node::GetLocalPosition, &Node::SetLocalPosition)
        .property("LocalEuler", &Node::GetLocalEuler, &Node::SetLocalEuler)
        .property("LocalScale", &Node::GetLocalScale, static_cast<void (Node::*)(Vec3)>(&Node::SetLocalScale))
        .property("Position", &Node::GetPosition, &Node::SetPosition)
        .property("Euler", &Node::GetEuler, &Node::SetEuler)
        .readOnly("Parent", &Node::GetParent)
        .method("IsShown", &Node::IsShown)
        .method("IsActive", &Node::IsActive)
        .method("Show", &Node::Show)
        .method("SetParent", [](Node& node, Node* parent, OnByDefault keepWorld) { node.SetParent(parent, keepWorld); })
        .method("GetChildCount", &Node::GetChildCount)
        .method("GetChild", &Node::GetChild)
        .method("SetAsLastSibling", &Node::SetAsLastSibling)
        .method("Find", &Node::Find)
        .method("FindDeep", &Node::FindDeep)
        .method("Add", static_cast<Component* (Node::*)(std::string_view)>(&Node::Add))
        .method("Copy", &Node::Copy)
        .method("Destroy", &Node::Destroy);
}

// For scripts, the node's component of a class or of one made from it: page:Find("Title"):Get("Text"). Nothing when it
// has none.
static Value GetComponent(void* self, std::span<const Value> args) {
    const std::string name = args.empty() ? "" : args[0].AsText();
    const ClassInfo* info = Classes::Find(name);
    // An unknown class name is logged, while a known class that the node lacks quietly gives an
    // empty value.
    if (!info) Log::Warning("refused: no class has the name {0}", name);
    return info ? SeeNodeAs(*static_cast<Node*>(self), *info->type) : Value();
}
// Written out instead of using DESCRIBED so that Get can be appended: GetComponent takes the raw
// argument span, which Class::method would unpack into typed parameters. The comma expression
// yields true to initialise the constant.
[[maybe_unused]] static const bool described = (Classes::Register("Node", typeid(Node),
                                                                  [](ClassInfo& info) {
                                                                      detail::DescribeInto<Node>(info);
                                                                      info.methods.push_back({"Get", &GetComponent});
                                                                  }),
                                                true);
