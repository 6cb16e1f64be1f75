#pragma once
// Class descriptions. A class lists once what templates may set and scripts may call:
//
//     void TabTypeBtn::Describe(Class<TabTypeBtn>& c) {
//         c.base<Component>().field("Type", &TabTypeBtn::Type).method("SetState", &TabTypeBtn::SetState);
//     }
//     DESCRIBED(TabTypeBtn);   // in the source file: makes the class known by its name
//
// Enumerations: DESCRIBED_ENUM(AlighType, {{"None", 0}, {"Align_top", 1}});
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/scene/Value.h"

class Component;
class Node;

struct EnumInfo {
    std::string name;
    std::vector<std::pair<std::string, std::int64_t>> members;
    const std::int64_t* Find(std::string_view member) const;
    const std::string* NameOf(std::int64_t value) const;
};

struct FieldInfo {
    std::string name;
    ValueKind kind = ValueKind::None;      // what the field holds
    const std::type_info* type = nullptr;  // of an object, record or enumeration: the class it names
    bool isEnum = false;
    std::function<Value(void* self)> get;
    std::function<void(void* self, const Value&)> set;  // empty when scripts may only read it
};

struct MethodInfo {
    std::string name;
    std::function<Value(void* self, std::span<const Value> args)> call;  // self is null for static functions
    bool isStatic = false;
};

struct ClassInfo {
    std::string name;
    const std::type_info* type = nullptr;
    const std::type_info* baseType = nullptr;
    std::function<void*(void*)> toBase;  // the same object seen as its base class
    std::vector<FieldInfo> fields;
    std::vector<MethodInfo> methods;
    std::vector<std::pair<std::string, Value>> constants;
    std::function<Component*(Node&)> addTo;                  // components: adds one to a node
    std::function<Value(std::span<const Value> args)> make;  // plain classes that scripts may create

    const ClassInfo* Base() const;
};

// Everything that was described, found by name or by type.
class Classes {
public:
    static const ClassInfo* Find(std::string_view name);
    static const ClassInfo* Find(const std::type_info& type);
    static const EnumInfo* FindEnum(std::string_view name);
    static const EnumInfo* FindEnum(const std::type_info& type);
    static std::vector<const ClassInfo*> All();
    static std::vector<const EnumInfo*> AllEnums();

    static void Register(const char* name, const std::type_info& type, void (*describe)(ClassInfo&));
    static void RegisterEnum(EnumInfo info, const std::type_info& type);
};

// A field or method of the class or its bases, with the object moved to the class that declares it.
struct Member {
    const FieldInfo* field = nullptr;
    const MethodInfo* method = nullptr;
    void* self = nullptr;
};
Member FindMember(const ClassInfo& info, void* self, std::string_view name);

bool ReadColor(std::string_view text, Color& color);  // "#rrggbb" or "#rrggbbaa"
// Exactly so many numbers between blanks.
bool ReadNumbers(std::string_view text, float* out, int count);

// The node itself, or its first component of that class: what a field may refer to. An empty value when it has none.
Value SeeNodeAs(Node& node, const std::type_info& type);

// The value that a field takes from a text; nothing when the text does not fit.
std::optional<Value> ReadFieldText(const FieldInfo& field, std::string_view text);
// Sets a field from the text of a template attribute: numbers, texts, enumerator names, "x y", "#rrggbbaa".
// References to nodes and components are paths and set by the template loader. False when the text does not fit.
bool SetFieldFromText(const FieldInfo& field, void* self, std::string_view text);

template <class T>
class Class {
public:
    explicit Class(ClassInfo& info) : info(info) {}

    template <class B>
    Class& base() {
        info.baseType = &typeid(B);
        info.toBase = [](void* self) -> void* { return static_cast<B*>(static_cast<T*>(self)); };
        return *this;
    }
    template <class F, class C>
    Class& field(const char* name, F C::*member) {
        info.fields.push_back(Describe<F>(name));
        info.fields.back().get = [member](void* self) { return ToValue(static_cast<T*>(self)->*member); };
        info.fields.back().set = [member](void* self, const Value& value) {
            static_cast<T*>(self)->*member = FromValue<F>(value);
        };
        return *this;
    }
    // A value behind a getter and, when it may be written, a setter.
    template <class G, class S>
    Class& property(const char* name, G getter, S setter) {
        using F = std::remove_cvref_t<decltype(std::invoke(getter, std::declval<T&>()))>;
        readOnly(name, getter);
        info.fields.back().set = [setter](void* self, const Value& value) {
            std::invoke(setter, *static_cast<T*>(self), FromValue<F>(value));
        };
        return *this;
    }
    template <class G>
    Class& readOnly(const char* name, G getter) {
        using F = std::remove_cvref_t<decltype(std::invoke(getter, std::declval<T&>()))>;
        info.fields.push_back(Describe<F>(name));
        info.fields.back().get = [getter](void* self) { return ToValue(std::invoke(getter, *static_cast<T*>(self))); };
        return *this;
    }
    template <class R, class C, class... Args>
    Class& method(const char* name, R (C::*function)(Args...)) {
        return AddMethod<R, Args...>(name, [function](void* self, Args... args) -> R {
            return (static_cast<T*>(self)->*function)(std::forward<Args>(args)...);
        });
    }
    template <class R, class C, class... Args>
    Class& method(const char* name, R (C::*function)(Args...) const) {
        return AddMethod<R, Args...>(name, [function](void* self, Args... args) -> R {
            return (static_cast<T*>(self)->*function)(std::forward<Args>(args)...);
        });
    }
    // What scripts call on the object may also be a function that takes it first: [](Pet& pet, int count) { ... }.
    template <class F>
    requires(!std::is_member_function_pointer_v<F>) Class& method(const std::string& name, F function) {
        return AddMethodOf(name, std::function(std::move(function)));
    }
    template <class R, class... Args>
    Class& function(const char* name, R (*function)(Args...)) {
        AddMethod<R, Args...>(name,
                              [function](void*, Args... args) -> R { return function(std::forward<Args>(args)...); });
        info.methods.back().isStatic = true;
        return *this;
    }
    template <class V>
    Class& constant(const char* name, V value) {
        info.constants.emplace_back(name, ToValue(value));
        return *this;
    }
    // Lets scripts create one; the arguments are those of a constructor.
    template <class... Args>
    Class& constructor() {
        info.make = [](std::span<const Value> args) {
            return Build<Args...>(args, std::index_sequence_for<Args...>());
        };
        return *this;
    }

private:
    template <class F>
    static FieldInfo Describe(const char* name) {
        FieldInfo field;
        field.name = name;
        field.kind = KindOf<F>();
        field.type = TypeInside<F>();
        field.isEnum = std::is_enum_v<F>;
        return field;
    }
    template <class R, class Self, class... Args>
    Class& AddMethodOf(const std::string& name, std::function<R(Self, Args...)> function) {
        return AddMethod<R, Args...>(name, [function](void* self, Args... args) -> R {
            return function(*static_cast<T*>(self), std::forward<Args>(args)...);
        });
    }
    template <class R, class... Args, class F>
    Class& AddMethod(const std::string& name, F function) {
        info.methods.push_back({name, [function](void* self, std::span<const Value> args) {
                                    return Call<R, Args...>(function, self, args, std::index_sequence_for<Args...>());
                                }});
        return *this;
    }
    template <class R, class... Args, class F, std::size_t... I>
    static Value Call(const F& function, void* self, std::span<const Value> args, std::index_sequence<I...>) {
        static const Value missing;
        auto argument = [&](std::size_t i) -> const Value& { return i < args.size() ? args[i] : missing; };
        (void)argument;
        std::tuple<detail::Kept<Args>...> values{FromValue<detail::Kept<Args>>(argument(I))...};
        if constexpr (std::is_void_v<R>) {
            function(self, static_cast<Args>(std::get<I>(values))...);
            return {};
        } else {
            return ToValue(function(self, static_cast<Args>(std::get<I>(values))...));
        }
    }
    template <class... Args, std::size_t... I>
    static Value Build(std::span<const Value> args, std::index_sequence<I...>) {
        static const Value missing;
        auto argument = [&](std::size_t i) -> const Value& { return i < args.size() ? args[i] : missing; };
        (void)argument;
        return ToValue(Rec<T>::Make(FromValue<detail::Kept<Args>>(argument(I))...));
    }
    ClassInfo& info;
};

namespace detail {
template <class T>
void DescribeInto(ClassInfo& info);
struct ClassRegistration {
    ClassRegistration(const char* name, const std::type_info& type, void (*describe)(ClassInfo&)) {
        Classes::Register(name, type, describe);
    }
};
}  // namespace detail

#define DESCRIBED_JOIN2(a, b) a##b
#define DESCRIBED_JOIN(a, b) DESCRIBED_JOIN2(a, b)
// Makes a class known whose static member Describe lists it.
#define DESCRIBED(T)                                                                                  \
    [[maybe_unused]] static const ::detail::ClassRegistration DESCRIBED_JOIN(described, __COUNTER__)( \
        #T, typeid(T), [](ClassInfo& info) { ::detail::DescribeInto<T>(info); })
#define DESCRIBED_ENUM(T, ...)                                                      \
    [[maybe_unused]] static const bool DESCRIBED_JOIN(describedEnum, __COUNTER__) = \
        (Classes::RegisterEnum(EnumInfo{#T, __VA_ARGS__}, typeid(T)), true)

#include "engine/scene/Component.h"

namespace detail {
template <class T>
void DescribeInto(ClassInfo& info) {
    if constexpr (std::derived_from<T, Component> && !std::is_abstract_v<T>)
        info.addTo = [](Node& node) -> Component* { return node.Add<T>(); };
    Class<T> c(info);
    // What exists once is reached through its class: CNetSys.Instance().
    if constexpr (std::derived_from<T, Object> && requires {
                      { T::Instance() } -> std::convertible_to<Ref<T>>;
                  })
        c.function(
            "Instance", +[]() -> Ref<T> { return T::Instance(); });
    T::Describe(c);
}
}  // namespace detail
