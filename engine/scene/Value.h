/*
 * Holds the data of templates and scripts in one variant and converts it by branches chosen at
 * compile time. KindOf maps a C++ type to a ValueKind; ToValue and FromValue choose by it, call
 * themselves for pointers and list items, and leave functions to FunctionConversion. A value that
 * does not hold the wanted alternative goes to Refuse, which may throw or return, and after a
 * return the reader yields an empty T. Objects and records carry the type_info of the class they
 * were stored as, from which SeeAs finds the way to a wanted base.
 */
#pragma once
// A value of any kind that a template or a script can hold, and its conversion to and from C++ types.
#include <functional>
#include <limits>
#include <memory>
#include <span>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Object.h"
#include "engine/base/Rec.h"

// The order must match the alternatives of the variant below, because Kind() casts the variant's
// index to this type. A new kind has to be put at the same position in both.
enum class ValueKind { None, Bool, Whole, Number, Text, Vec2, Vec3, Color, Object, Record, List, Function };

class Value;

// An object of the engine, held weakly, with the class it is to be seen as.
struct ObjectValue {
    // Test this before using `self`: the raw pointer is not cleared when the object goes.
    Ref<Object> object;
    void* self = nullptr;  // the object as `type`
    const std::type_info* type = nullptr;
};
// A plain record, held strongly.
struct RecordValue {
    // Points at a `type`. The shared_ptr remembers how to destroy the record although its own type
    // is void.
    std::shared_ptr<void> record;
    const std::type_info* type = nullptr;
};
using ListValue = std::shared_ptr<std::vector<Value>>;
using FunctionValue = std::shared_ptr<std::function<Value(std::span<const Value>)>>;

class Value : public std::variant<std::monostate, bool, std::int64_t, double, std::string, Vec2, Vec3, Color,
                                  ObjectValue, RecordValue, ListValue, FunctionValue> {
public:
    using variant::variant;
    ValueKind Kind() const { return ValueKind(index()); }
    // Gives null when another alternative is held. Nothing is converted: As<double>() on a whole
    // number is null, while AsNumber() reads it.
    template <class T>
    const T* As() const {
        return std::get_if<T>(static_cast<const variant*>(this));
    }
    bool AsBool() const;
    std::int64_t AsWhole() const;  // numbers are cut towards zero, texts are read
    double AsNumber() const;
    std::string AsText() const;
};

namespace detail {
// Sorts the wrapper types for KindOf: 0 is a type that is none of these, 1 a Ref, 2 a Rec, 3 a
// list and 4 a function. `Inner` is the wrapped type, or void where there is no single one.
template <class T>
struct Unwrap {
    using Inner = void;
    static constexpr int kind = 0;
};
template <class T>
struct Unwrap<Ref<T>> {
    using Inner = T;
    static constexpr int kind = 1;
};
template <class T>
struct Unwrap<Rec<T>> {
    using Inner = T;
    static constexpr int kind = 2;
};
template <class T>
struct Unwrap<List<T>> {
    using Inner = T;
    static constexpr int kind = 3;
};
template <class T>
struct Unwrap<std::vector<T>> {
    using Inner = T;
    static constexpr int kind = 3;
};
template <class R, class... Args>
struct Unwrap<std::function<R(Args...)>> {
    using Inner = void;
    static constexpr int kind = 4;
};
template <class T>
struct FunctionConversion;
}  // namespace detail

// The order of the tests matters. A bool is also integral, so it comes first, and a const char* is
// also a pointer, so the test for texts comes before the one for objects. FunctionValue is a
// shared_ptr that Unwrap does not know and is therefore named. None marks a type that ToValue and
// FromValue reject at compile time.
template <class T>
constexpr ValueKind KindOf() {
    constexpr int wrapped = detail::Unwrap<T>::kind;
    if constexpr (std::is_same_v<T, bool>)
        return ValueKind::Bool;
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
        return ValueKind::Whole;
    else if constexpr (std::is_floating_point_v<T>)
        return ValueKind::Number;
    else if constexpr (std::is_convertible_v<T, std::string_view>)
        return ValueKind::Text;
    else if constexpr (std::is_same_v<T, Vec2>)
        return ValueKind::Vec2;
    else if constexpr (std::is_same_v<T, Vec3>)
        return ValueKind::Vec3;
    else if constexpr (std::is_same_v<T, Color>)
        return ValueKind::Color;
    else if constexpr (wrapped == 1 || std::is_pointer_v<T>)
        return ValueKind::Object;
    else if constexpr (wrapped == 2)
        return ValueKind::Record;
    else if constexpr (wrapped == 3)
        return ValueKind::List;
    else if constexpr (wrapped == 4 || std::is_same_v<T, FunctionValue>)
        return ValueKind::Function;
    else
        return ValueKind::None;
}

// The class that a reference, record or enumeration names.
template <class T>
const std::type_info* TypeInside() {
    // Null for types such as plain numbers, texts and functions. Refuse follows the pointer for
    // objects and records alone, and for those kinds it is set.
    if constexpr (std::is_enum_v<T>)
        return &typeid(T);
    else if constexpr (std::is_pointer_v<T>)
        return &typeid(std::remove_cv_t<std::remove_pointer_t<T>>);
    else if constexpr (!std::is_void_v<typename detail::Unwrap<T>::Inner>)
        return &typeid(typename detail::Unwrap<T>::Inner);
    else
        return nullptr;
}

// Declared ahead because FunctionConversion calls both templates and they call it in turn.
template <class T>
Value ToValue(const T& value);
template <class T>
T FromValue(const Value& value);

namespace detail {
// What an argument is kept as while a described function is called: a view needs a text behind it.
template <class T>
using Kept =
    std::conditional_t<std::is_same_v<std::remove_cvref_t<T>, std::string_view>, std::string, std::remove_cvref_t<T>>;

// The object seen as the wanted class; null when it is of another one.
void* SeeAs(const ObjectValue& value, const std::type_info& wanted);
std::shared_ptr<void> SeeAs(const RecordValue& value, const std::type_info& wanted);

// For a value that its reader cannot take: it ends a script's call (Arguments.h), and else reads as nothing.
void Refuse(const Value& value, ValueKind wanted, const std::type_info* type);
// For a whole number outside the range; both ends belong to it.
void Refuse(const Value& value, std::int64_t least, std::int64_t most);

// What a T is made of, if the value holds that.
template <class T, class Held>
const Held* Read(const Value& value) {
    const Held* held = value.As<Held>();
    // Refuse can return, so callers must be ready for null.
    if (!held) Refuse(value, KindOf<T>(), TypeInside<T>());
    return held;
}
// An enumeration is checked against the range of its underlying type, not against its named
// values.
template <class T>
T ReadWhole(const Value& value) {
    using Plain = typename std::conditional_t<std::is_enum_v<T>, std::underlying_type<T>, std::type_identity<T>>::type;
    using Limits = std::numeric_limits<Plain>;
    constexpr std::int64_t greatest = std::numeric_limits<std::int64_t>::max();
    // The limits are compared as int64. For std::uint8_t they are 0 and 255. std::uint64_t has 64
    // digits, so its upper limit is lowered to the greatest int64, which AsWhole cannot exceed.
    constexpr std::int64_t least = Limits::min(), most = Limits::digits > 63 ? greatest : std::int64_t(Limits::max());
    const std::int64_t whole = value.AsWhole();
    if (whole < least || whole > most) Refuse(value, least, most);
    return T(whole);
}

// A function kept as it came, so that the same one can be found again.
template <>
struct FunctionConversion<FunctionValue> {
    // An empty function becomes None, so that a null pointer does not pass as a value of kind
    // Function.
    static Value To(const FunctionValue& function) { return function ? Value(function) : Value(); }
    static FunctionValue From(const Value& value) {
        const FunctionValue* function = Read<FunctionValue, FunctionValue>(value);
        return function ? *function : FunctionValue();
    }
};

template <class R, class... Args>
struct FunctionConversion<std::function<R(Args...)>> {
    static Value To(const std::function<R(Args...)>& function) {
        if (!function) return {};
        // The wrapper has its own copy of `function` and can be called after the original is gone.
        return std::make_shared<std::function<Value(std::span<const Value>)>>([function](std::span<const Value> args) {
            return Spread(function, args, std::index_sequence_for<Args...>());
        });
    }
    static std::function<R(Args...)> From(const Value& value) {
        const FunctionValue* function = Read<std::function<R(Args...)>, FunctionValue>(value);
        if (!function || !*function) return {};
        // The captured shared_ptr keeps the function alive for as long as the returned
        // std::function or a copy of it exists.
        return [call = *function](Args... args) -> R {
            // An array cannot have zero elements, so one empty Value is added for functions
            // without parameters. The span leaves it out.
            const Value list[] = {ToValue(args)..., Value()};
            Value result = (*call)(std::span<const Value>(list, sizeof...(Args)));
            if constexpr (!std::is_void_v<R>) return FromValue<std::remove_cvref_t<R>>(result);
        };
    }
    template <std::size_t... I>
    static Value Spread(const std::function<R(Args...)>& function, std::span<const Value> args,
                        std::index_sequence<I...>) {
        // Static because `argument` returns a reference to it. With two arguments for three
        // parameters the third reads as None; arguments beyond the parameters are ignored.
        static const Value missing;
        auto argument = [&](std::size_t i) -> const Value& { return i < args.size() ? args[i] : missing; };
        (void)argument;
        // What FromValue returns lives until the call is over, so a string_view parameter can look
        // into the std::string that Kept chose for it.
        if constexpr (std::is_void_v<R>) {
            function(FromValue<Kept<Args>>(argument(I))...);
            return {};
        } else {
            return ToValue(function(FromValue<Kept<Args>>(argument(I))...));
        }
    }
};
}  // namespace detail

template <class T>
Value ToValue(const T& value) {
    constexpr ValueKind kind = KindOf<T>();
    static_assert(kind != ValueKind::None, "this type cannot be described");
    if constexpr (std::is_enum_v<T>)
        return Value(std::int64_t(value));
    else if constexpr (std::is_same_v<T, std::uint64_t>)  // the upper half would be negative
        return Value(std::int64_t(std::min<T>(value, std::numeric_limits<std::int64_t>::max())));
    else if constexpr (kind == ValueKind::Whole)
        return Value(std::int64_t(value));
    else if constexpr (kind == ValueKind::Number)
        return Value(double(value));
    else if constexpr (kind == ValueKind::Text)
        return Value(std::string(std::string_view(value)));
    else if constexpr (std::is_pointer_v<T>)
        return ToValue(Ref<std::remove_pointer_t<T>>(value));
    else if constexpr (kind == ValueKind::Object) {
        using Inner = typename detail::Unwrap<T>::Inner;
        Inner* object = value.Get();
        if (!object) return {};
        // `self` has to be the Inner pointer to agree with typeid(Inner); the same object seen as
        // Object may have another address.
        return ObjectValue{Ref<Object>(static_cast<Object*>(object)), object, &typeid(Inner)};
    } else if constexpr (kind == ValueKind::Record) {
        if (!value) return {};
        return RecordValue{value.Shared(), &typeid(typename detail::Unwrap<T>::Inner)};
    } else if constexpr (kind == ValueKind::List) {
        auto list = std::make_shared<std::vector<Value>>();
        // The items are converted one by one into a new list, so later changes to the source do
        // not reach it.
        for (const typename detail::Unwrap<T>::Inner& item : value) list->push_back(ToValue(item));
        return list;
    } else if constexpr (kind == ValueKind::Function)
        return detail::FunctionConversion<T>::To(value);
    else
        return Value(value);
}

// The nearest value of that type; its empty value when nothing fits. An argument of a script must fit (Arguments.h).
template <class T>
T FromValue(const Value& value) {
    // Bools, numbers and texts are read through the As... methods, which convert between kinds.
    // The other kinds must be held as they are: a Vec3 is not cut down to a Vec2.
    constexpr ValueKind kind = KindOf<T>();
    static_assert(kind != ValueKind::None, "this type cannot be described");
    if constexpr (kind == ValueKind::Bool)
        return value.AsBool();
    else if constexpr (kind == ValueKind::Whole)
        return detail::ReadWhole<T>(value);
    else if constexpr (kind == ValueKind::Number)
        return T(value.AsNumber());
    else if constexpr (std::is_same_v<T, std::string>)
        return value.AsText();
    else if constexpr (kind == ValueKind::Text)
        static_assert(!sizeof(T), "take std::string, a view would dangle");
    else if constexpr (std::is_pointer_v<T>)
        return FromValue<Ref<std::remove_pointer_t<T>>>(value).Get();
    else if constexpr (kind == ValueKind::Object) {
        using Inner = typename detail::Unwrap<T>::Inner;
        const ObjectValue* object = detail::Read<T, ObjectValue>(value);
        // SeeAs has already moved the pointer to the Inner part, which is what makes the cast from
        // void valid. A null from it becomes an empty reference.
        return object ? T(static_cast<Inner*>(detail::SeeAs(*object, typeid(Inner)))) : T();
    } else if constexpr (kind == ValueKind::Record) {
        using Inner = typename detail::Unwrap<T>::Inner;
        const RecordValue* record = detail::Read<T, RecordValue>(value);
        return record ? T(std::static_pointer_cast<Inner>(detail::SeeAs(*record, typeid(Inner)))) : T();
    } else if constexpr (kind == ValueKind::List) {
        T list;
        // A refused or null list leaves the result empty. Items are read where they lie in the
        // held list, not from copies, so a misread can still be traced to its item by address.
        if (const ListValue* items = detail::Read<T, ListValue>(value); items && *items)
            for (const Value& item : **items) list.push_back(FromValue<typename detail::Unwrap<T>::Inner>(item));
        return list;
    } else if constexpr (kind == ValueKind::Function)
        return detail::FunctionConversion<T>::From(value);
    else {
        const T* held = detail::Read<T, T>(value);
        return held ? *held : T();
    }
}
