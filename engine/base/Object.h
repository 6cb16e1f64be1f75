#pragma once
// Base of everything that others may hold while it can go away: nodes, components, widgets, sounds.
// Objects belong to the main thread. Hold one by Ref<T>, which reads as empty as soon as the object is gone.
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

#include "engine/base/Error.h"

class Object;

namespace detail {
struct ObjectSlot {
    Object* object = nullptr;
    std::uint32_t generation = 0;
};
inline ObjectSlot* objectSlots = nullptr;
[[noreturn]] void ThrowGone(const char* type);
}  // namespace detail

class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // False from the moment the object was destroyed, although its memory lives until the end of the frame.
    bool IsAlive() const { return detail::objectSlots[slot].generation == generation; }
    // Unique while the process runs.
    std::uint64_t GetId() const { return (std::uint64_t(generation) << 32) | slot; }

protected:
    // Empties every Ref to this object at once; the owner frees the memory later.
    void Retire();
    // Empties every Ref to this object, which lives on as another one: for what is given back and handed out again.
    void Renew();

private:
    template <class T>
    friend class Ref;
    std::uint32_t slot;
    std::uint32_t generation;
};

// A weak handle of eight bytes. Test it before use; following an empty one throws a named Error.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) { Set(object); }
    Ref(T& object) { Set(&object); }
    template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
        : slot(other.slot), generation(other.generation) {}

    T* Get() const {
        const detail::ObjectSlot& entry = detail::objectSlots[slot];
        return entry.generation == generation ? static_cast<T*>(entry.object) : nullptr;
    }
    explicit operator bool() const { return detail::objectSlots[slot].generation == generation; }
    T* operator->() const {
        T* object = Get();
        if (!object) detail::ThrowGone(typeid(T).name());
        return object;
    }
    T& operator*() const { return *operator->(); }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return bool(*this) == bool(other) && (!*this || (slot == other.slot && generation == other.generation));
    }
    bool operator==(const Object* other) const { return static_cast<const Object*>(Get()) == other; }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class U>
    friend class Ref;
    void Set(T* object) {
        if (!object || !object->IsAlive()) return;
        const Object& base = *object;
        slot = base.slot;
        generation = base.generation;
    }
    std::uint32_t slot = 0;
    std::uint32_t generation = 1;  // slot 0 stays at generation 0, so a new handle is empty
};
