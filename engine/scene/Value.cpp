/*
 * Converts a `Value` to plain C++ kinds, turns stored object and record pointers into pointers to
 * a wanted class, and reports what could not be read. A reader that fails calls Miss, which looks
 * for the value by its address among the thread's current `arguments`. Found there, it ends in a
 * thrown misread that names the place; otherwise Miss returns and the reader gives its empty
 * result. An Arguments object sets that span for as long as it lives.
 */
#include "engine/scene/Value.h"

#include "engine/base/Strings.h"
#include "engine/scene/Arguments.h"
#include "engine/scene/Describe.h"

namespace {
// The span owns nothing, so the values must outlive the Arguments object that set it.
thread_local std::span<const Value> arguments;

// Where a value, or a part of one, lies among these and in their lists; nothing when it is not there.
std::string PlaceOf(const void* value, std::span<const Value> values, std::string_view name) {
    const auto* first = reinterpret_cast<const char*>(values.data());
    const auto* at = static_cast<const char*>(value);
    // std::less orders even pointers into different arrays, which a plain < does not promise. A
    // part such as the ObjectValue inside a Value lies within its bytes, so the division still
    // gives the index of the whole Value.
    if (!std::less()(at, first) && std::less()(at, first + values.size_bytes()))
        return Format("{0} {1}", name, std::size_t(at - first) / sizeof(Value) + 1);
    for (const Value& each : values) {
        const ListValue* list = each.As<ListValue>();
        const std::string place = list && *list ? PlaceOf(value, **list, "item") : "";
        // The second item of a list passed first gives "item 2 of argument 1".
        if (!place.empty()) return Format("{0} of {1}", place, PlaceOf(&each, values, name));
    }
    return {};
}

// For a value, or a part of one, that could not be read.
void Miss(const void* value, const std::string& wanted) {
    const std::string place = PlaceOf(value, arguments, "argument");
    if (!place.empty()) throw Arguments::Misread(place, wanted);
}
}  // namespace

// Nested calls put back the span they found, so these objects must end in the reverse order of
// their making.
Arguments::Arguments(std::span<const Value> values) : before(std::exchange(arguments, values)) {}
Arguments::~Arguments() { arguments = before; }

// Texts other than 1 and true (in upper or lower case) are false, while a list is true even when
// empty.
bool Value::AsBool() const {
    if (auto* flag = As<bool>()) return *flag;
    if (auto* text = As<std::string>()) return *text == "1" || Lower(*text) == "true";
    if (auto* whole = As<std::int64_t>()) return *whole != 0;
    if (auto* number = As<double>()) return *number != 0;
    return Kind() != ValueKind::None;
}

std::int64_t Value::AsWhole() const {
    if (auto* whole = As<std::int64_t>()) return *whole;
    // The bound lies just under 2^63, about 9.223e18, from where the cast would be undefined. NaN
    // fails the comparison as well, and both end in Miss.
    if (auto* number = As<double>(); number && std::abs(*number) < 9.2e18) return std::int64_t(*number);
    if (auto* flag = As<bool>()) return *flag;
    const std::string* text = As<std::string>();
    const auto read = text ? ParseInt(*text) : std::nullopt;
    if (!read && Kind() != ValueKind::None) Miss(this, "a whole number");
    return read.value_or(0);
}

double Value::AsNumber() const {
    if (auto* number = As<double>()) return *number;
    const std::string* text = As<std::string>();
    // A bool gives 1 or 0 this way, and None gives 0.
    if (!text) return double(AsWhole());
    const auto read = ParseNumber(*text);
    if (!read) Miss(this, "a number");
    return read.value_or(0);
}

std::string Value::AsText() const {
    if (auto* text = As<std::string>()) return *text;
    if (auto* whole = As<std::int64_t>()) return ToText(*whole);
    if (auto* number = As<double>()) return ToText(*number);
    if (auto* flag = As<bool>()) return *flag ? "true" : "false";
    if (Kind() != ValueKind::None) Miss(this, "a text");
    return {};
}

namespace {
// Walks from the class that a pointer was stored as up to the wanted one.
void* Climb(void* self, const std::type_info* type, const std::type_info& wanted) {
    while (self && type) {
        if (*type == wanted) return self;
        const ClassInfo* info = Classes::Find(*type);
        if (!info || !info->toBase) return nullptr;
        // A base may lie at another address inside the object, so the pointer has to move together
        // with the type.
        self = info->toBase(self);
        type = info->baseType;
    }
    return nullptr;
}

std::string NameOf(const std::type_info& type) {
    const ClassInfo* info = Classes::Find(type);
    return "a " + (info ? info->name : "thing of that kind");
}

std::string NameOf(ValueKind kind) {
    switch (kind) {
        case ValueKind::Vec2:
            return "a table with x and y alone";
        case ValueKind::Vec3:
            return "a table with x, y and z";
        case ValueKind::Color:
            return "a table with r, g and b";
        case ValueKind::List:
            return "a list";
        case ValueKind::Function:
            return "a function";
        default:
            return "a value of that kind";
    }
}
}  // namespace

void* detail::SeeAs(const ObjectValue& value, const std::type_info& wanted) {
    if (wanted == typeid(Object)) return value.object.Get();  // no description names it as a base
    void* self = value.object ? Climb(value.self, value.type, wanted) : nullptr;
    // An object that has gone gives null without a misread; a living one of another class is
    // refused.
    if (!self && value.object) Miss(&value, NameOf(wanted));
    return self;
}

std::shared_ptr<void> detail::SeeAs(const RecordValue& value, const std::type_info& wanted) {
    void* self = Climb(value.record.get(), value.type, wanted);
    if (!self) Miss(&value, NameOf(wanted));
    // Shares ownership with the stored record but points at its base part, so the whole record
    // stays alive.
    return self ? std::shared_ptr<void>(value.record, self) : nullptr;
}

void detail::Refuse(const Value& value, ValueKind wanted, const std::type_info* type) {
    const bool* flag = value.As<bool>();
    // None and false both pass as nothing, so a script may give either where an object or a list
    // is wanted.
    if (value.Kind() == ValueKind::None || (flag && !*flag)) return;
    Miss(&value, wanted == ValueKind::Object || wanted == ValueKind::Record ? NameOf(*type) : NameOf(wanted));
}

void detail::Refuse(const Value& value, std::int64_t least, std::int64_t most) {
    // An unsigned 64-bit type has this upper end and is described as "a whole number from 0 on".
    const bool open = most == std::numeric_limits<std::int64_t>::max();
    Miss(&value,
         open ? Format("a whole number from {0} on", least) : Format("a whole number from {0} to {1}", least, most));
}
