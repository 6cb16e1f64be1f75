#pragma once
// An object of a scene: a place, children and components. Parents own their children; hold others by Ref<Node>.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Object.h"
#include "engine/scene/Component.h"

class Rect;

class Node : public Object {
public:
    static void Describe(Class<Node>& c);
    // Without a parent the node belongs to the current scene.
    static Node* Create(std::string name, Node* parent = nullptr);
    ~Node() override;
    // Runs the hooks of everything below and empties all references at once; memory follows at the end of the frame.
    void Destroy();
    void DestroyChildren();

    const std::string& GetName() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    const std::string& GetTag() const { return tag; }
    void SetTag(std::string newTag) { tag = std::move(newTag); }
    int GetLayer() const { return layer; }
    void SetLayer(int newLayer, bool wholeTree = false);

    bool IsShown() const { return shown; }    // its own switch
    bool IsActive() const { return active; }  // shown, like all its parents
    void Show(bool on);

    Node* GetParent() const { return parent; }
    // Keeps the place in the world, or the local one. Null makes it a root of the current scene.
    void SetParent(Node* newParent, bool keepWorld = true);
    int GetChildCount() const { return int(children.size()); }
    Node* GetChild(int index) const;  // null outside the range
    // A list of their own: children may be destroyed or moved while it is walked.
    std::vector<Node*> GetChildren() const { return children; }
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }
    bool IsBelow(const Node& other) const;
    // Rises with every change of the tree below: nodes and components added or removed, order, shown or hidden.
    std::uint32_t GetTreeVersion() const { return treeVersion; }

    // By path of exact names ("ViewRoot/Title [old]/Text"), hidden nodes included.
    Node* Find(std::string_view path) const;
    Node* FindDeep(std::string_view name) const;  // depth first by name, this node included

    // Places. Local values are relative to the parent.
    Vec3 GetLocalPosition() const { return localPosition; }
    void SetLocalPosition(Vec3 value) {
        if (localPosition == value || !IsNumber(value)) return;
        localPosition = value;
        Moved();
    }
    Quat GetLocalRotation() const { return localRotation; }
    void SetLocalRotation(Quat value);
    Vec3 GetLocalEuler() const;  // degrees from 0 up to 360: turned about z, then x, then y
    void SetLocalEuler(Vec3 degrees);
    Vec3 GetLocalScale() const { return localScale; }
    void SetLocalScale(Vec3 value);
    void SetLocalScale(float value) { SetLocalScale(Vec3(value)); }
    Vec3 GetPosition() const { return Vec3(GetMatrix()[3]); }
    void SetPosition(Vec3 value);
    Quat GetRotation() const;
    void SetRotation(Quat value);
    Vec3 GetEuler() const;
    void SetEuler(Vec3 degrees);
    Vec3 GetScale() const;
    Vec3 GetForward() const { return GetRotation() * Vec3(0, 0, 1); }
    void SetForward(Vec3 direction);  // up stays up
    Vec3 GetRight() const { return GetRotation() * Vec3(1, 0, 0); }
    Vec3 GetUp() const { return GetRotation() * Vec3(0, 1, 0); }
    const Mat4& GetMatrix() const {  // local to world
        if (placeDirty) UpdatePlace();
        return matrix;
    }
    Vec3 ToWorld(Vec3 local) const { return Vec3(GetMatrix() * Vec4(local, 1)); }
    Vec3 ToLocal(Vec3 world) const;
    // Rises whenever the place in the world may have changed.
    std::uint32_t GetPlaceVersion() const {
        if (placeDirty) UpdatePlace();
        return placeVersion;
    }
    // The rectangle of an interface node, null elsewhere; in constant time.
    Rect* GetRect() const { return rect; }

    // Components. A class asked for may also be an interface that components implement.
    template <class T>
    T* Add();
    Component* Add(std::string_view className);  // by described name; null and a log line when there is none
    template <class T>
    T* Get() const;  // the first of that class, or null
    template <class T>
    T* GetOrAdd();
    template <class T>
    std::vector<T*> GetAll() const;  // on this node alone
    // Below this node, itself included, depth first in child order.
    template <class T>
    T* GetBelow(bool hiddenToo = true) const;
    template <class T>
    std::vector<T*> GetAllBelow(bool hiddenToo = true) const;
    template <class T>
    T* GetAbove() const;  // on this node or its nearest parent that has one
    std::vector<Component*> GetComponents() const;
    void CancelTimers();  // of all components here and below

    // A deep copy: settings kept, references inside it re-pointed. Placed below `newParent` with its local place.
    Node* Copy(Node* newParent = nullptr) const;

private:
    friend class Component;
    friend class Rect;
    friend class NodeCopier;
    friend class SceneTree;
    friend class TemplateMaker;
    Node(std::string name);
    Component* Attach(const ComponentClass& kind);
    template <class T>
    void Collect(bool hiddenToo, std::vector<T*>& out) const;

    // Refuses the outcome of a division by zero, which would stay in all places that build on this one.
    template <class T>
    bool IsNumber(const T& value) const {
        return value - value == T(0) || ReportNoNumber();
    }
    bool ReportNoNumber() const;  // false
    void Moved();                 // marks its place and all below as out of date
    void UpdatePlace() const;
    void Refresh();  // brings `active` of the whole tree in line and runs the hooks
    void Flip(bool on, std::vector<Ref<Component>>& changed);
    void Retire(std::vector<Component*>& ended);
    void TreeChanged();
    void TellChildrenChanged();
    void TellParentChanged();
    std::vector<Node*>& Siblings() const;

    std::string name, tag;
    int layer = 0;
    bool shown = true, active = false;
    bool held = false;  // being built: nothing below is active before the whole tree stands
    bool dying = false, kept = false;
    std::uint8_t hooks = 0;          // of all its components together
    mutable bool placeDirty = true;  // then all below are, too
    Node* parent = nullptr;
    Rect* rect = nullptr;
    std::vector<Node*> children;
    std::vector<std::unique_ptr<Component>> components;  // destroyed ones stay until the end of the frame
    Vec3 localPosition{0}, localScale{1};
    Quat localRotation{1, 0, 0, 0};
    mutable Mat4 matrix{1};
    mutable std::uint32_t placeVersion = 0;
    std::uint32_t treeVersion = 0;
};

// Which hooks a class overrides, found at compile time.
enum HookBits : std::uint8_t {
    HookFixedStep = 1,
    HookFrame = 2,
    HookLateFrame = 4,
    HookStarted = 8,
    HookFindParts = 16,
    HookParentChanged = 32,
    HookChildrenChanged = 64,
};
template <class T>
constexpr std::uint8_t HooksOf() {
    using Base = void (Component::*)();
    std::uint8_t bits = 0;
    if constexpr (!std::is_same_v<decltype(&T::FixedStep), Base>) bits |= HookFixedStep;
    if constexpr (!std::is_same_v<decltype(&T::Frame), Base>) bits |= HookFrame;
    if constexpr (!std::is_same_v<decltype(&T::LateFrame), Base>) bits |= HookLateFrame;
    if constexpr (!std::is_same_v<decltype(&T::Started), Base>) bits |= HookStarted;
    if constexpr (!std::is_same_v<decltype(&T::FindParts), Base>) bits |= HookFindParts;
    if constexpr (!std::is_same_v<decltype(&T::ParentChanged), Base>) bits |= HookParentChanged;
    if constexpr (!std::is_same_v<decltype(&T::ChildrenChanged), Base>) bits |= HookChildrenChanged;
    return bits;
}
template <class T>
const ComponentClass& ComponentClassOf() {
    static const ComponentClass kind{&typeid(T), HooksOf<T>(), []() -> Component* { return new T; }, {}};
    return kind;
}

template <class T>
T* Node::Add() {
    return static_cast<T*>(Attach(ComponentClassOf<T>()));
}
template <class T>
T* Node::Get() const {
    for (const auto& component : components)
        if (T* found = CastTo<T>(*component)) return found;
    return nullptr;
}
template <class T>
T* Node::GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
}
template <class T>
std::vector<T*> Node::GetAll() const {
    std::vector<T*> out;
    for (const auto& component : components)
        if (T* found = CastTo<T>(*component)) out.push_back(found);
    return out;
}
template <class T>
T* Node::GetBelow(bool hiddenToo) const {
    if (!hiddenToo && !active) return nullptr;
    if (T* found = Get<T>()) return found;
    for (Node* child : children)
        if (T* found = child->GetBelow<T>(hiddenToo)) return found;
    return nullptr;
}
template <class T>
void Node::Collect(bool hiddenToo, std::vector<T*>& out) const {
    if (!hiddenToo && !active) return;
    for (const auto& component : components)
        if (T* found = CastTo<T>(*component)) out.push_back(found);
    for (Node* child : children) child->Collect<T>(hiddenToo, out);
}
template <class T>
std::vector<T*> Node::GetAllBelow(bool hiddenToo) const {
    std::vector<T*> out;
    Collect<T>(hiddenToo, out);
    return out;
}
template <class T>
T* Node::GetAbove() const {
    for (const Node* at = this; at; at = at->parent)
        if (T* found = at->Get<T>()) return found;
    return nullptr;
}
