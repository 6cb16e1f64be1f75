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
    // Without a parent the node belongs to the current scene.
    static Node* Create(std::string name, Node* parent = nullptr);
    ~Node() override;
    // Runs the hooks of everything below and empties all references at once; memory follows at the end of the frame.
    void Destroy();

    const std::string& GetName() const { return name; }
    void SetName(std::string newName);
    const std::string& GetTag() const { return tag; }
    void SetTag(std::string newTag);
    int GetLayer() const { return layer; }
    void SetLayer(int newLayer, bool wholeTree = false);

    bool IsShown() const { return shown; }    // its own switch
    bool IsActive() const { return active; }  // shown, like all its parents
    void Show(bool on);

    Node* GetParent() const { return parent; }
    // Keeps the place in the world, or the local one.
    void SetParent(Node* newParent, bool keepWorld = true);
    int GetChildCount() const { return int(children.size()); }
    Node* GetChild(int index) const;  // null outside the range
    const std::vector<Node*>& GetChildren() const { return children; }
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsLastSibling();
    bool IsBelow(const Node& other) const;

    // By path of exact names ("ViewRoot/Title [old]/Text"), hidden nodes included.
    Node* Find(std::string_view path) const;
    Node* FindDeep(std::string_view name) const;  // depth first by name

    // Places. Local values are relative to the parent.
    Vec3 GetLocalPosition() const { return localPosition; }
    void SetLocalPosition(Vec3 value);
    Quat GetLocalRotation() const { return localRotation; }
    void SetLocalRotation(Quat value);
    Vec3 GetLocalEuler() const;  // degrees: turned about z, then x, then y
    void SetLocalEuler(Vec3 degrees);
    Vec3 GetLocalScale() const { return localScale; }
    void SetLocalScale(Vec3 value);
    void SetLocalScale(float value) { SetLocalScale(Vec3(value)); }
    Vec3 GetPosition() const;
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
    const Mat4& GetMatrix() const;  // local to world
    Vec3 ToWorld(Vec3 local) const;
    Vec3 ToLocal(Vec3 world) const;
    // Rises whenever the place in the world may have changed.
    std::uint32_t GetPlaceVersion() const;
    // The rectangle of an interface node, null elsewhere; in constant time.
    Rect* GetRect() const { return rect; }

    // Components.
    template <class T> T* Add();
    Component* Add(std::string_view className);  // by described name; null and a log line when there is none
    template <class T> T* Get() const;           // the first of that class, or null
    template <class T> T* GetOrAdd();
    // Below this node, itself included, depth first in child order.
    template <class T> T* GetBelow(bool hiddenToo = true) const;
    template <class T> std::vector<T*> GetAllBelow(bool hiddenToo = true) const;
    template <class T> T* GetAbove() const;  // on this node or its nearest parent that has one
    const std::vector<std::unique_ptr<Component>>& GetComponents() const { return components; }

    // A deep copy: settings kept, references inside it re-pointed. Placed below `newParent` with its local place.
    Node* Copy(Node* newParent = nullptr) const;

private:
    friend class Component;
    friend class Rect;
    friend class SceneTree;
    friend class Template;
    Node(std::string name);
    Component* Attach(std::unique_ptr<Component> component, std::uint8_t hooks);
    template <class T> void Collect(bool hiddenToo, std::vector<T*>& out) const;

    std::string name, tag;
    int layer = 0;
    bool shown = true, active = false;
    Node* parent = nullptr;
    Rect* rect = nullptr;
    std::vector<Node*> children;
    std::vector<std::unique_ptr<Component>> components;
    Vec3 localPosition{0}, localScale{1};
    Quat localRotation{1, 0, 0, 0};
    mutable Mat4 matrix{1};
    mutable std::uint32_t placeVersion = 1, matrixVersion = 0;
};

// Which hooks a class overrides, found at compile time.
enum HookBits : std::uint8_t { HookFixedStep = 1, HookFrame = 2, HookLateFrame = 4, HookStarted = 8 };
template <class T> constexpr std::uint8_t HooksOf() {
    using Base = void (Component::*)();
    std::uint8_t bits = 0;
    if constexpr (!std::is_same_v<decltype(&T::FixedStep), Base>) bits |= HookFixedStep;
    if constexpr (!std::is_same_v<decltype(&T::Frame), Base>) bits |= HookFrame;
    if constexpr (!std::is_same_v<decltype(&T::LateFrame), Base>) bits |= HookLateFrame;
    if constexpr (!std::is_same_v<decltype(&T::Started), Base>) bits |= HookStarted;
    return bits;
}

template <class T> T* Node::Add() {
    auto component = std::make_unique<T>();
    T* result = component.get();
    Attach(std::move(component), HooksOf<T>());
    return result;
}
template <class T> T* Node::Get() const {
    for (const auto& component : components)
        if (component->IsAlive())
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}
template <class T> T* Node::GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
}
template <class T> T* Node::GetBelow(bool hiddenToo) const {
    if (!hiddenToo && !IsActive()) return nullptr;
    if (T* found = Get<T>()) return found;
    for (Node* child : children)
        if (T* found = child->GetBelow<T>(hiddenToo)) return found;
    return nullptr;
}
template <class T> void Node::Collect(bool hiddenToo, std::vector<T*>& out) const {
    if (!hiddenToo && !IsActive()) return;
    for (const auto& component : components)
        if (component->IsAlive())
            if (auto* found = dynamic_cast<T*>(component.get())) out.push_back(found);
    for (Node* child : children) child->Collect<T>(hiddenToo, out);
}
template <class T> std::vector<T*> Node::GetAllBelow(bool hiddenToo) const {
    std::vector<T*> out;
    Collect<T>(hiddenToo, out);
    return out;
}
template <class T> T* Node::GetAbove() const {
    for (const Node* at = this; at; at = at->parent)
        if (T* found = at->Get<T>()) return found;
    return nullptr;
}
