#include "engine/scene/Value.h"

#include "engine/base/Strings.h"
#include "engine/scene/Arguments.h"
#include "engine/scene/Describe.h"

namespace {
thread_local std::span<const Value> arguments;

// For a value, or a part of one, that could not be read.
void Miss(const void* value, const std::string& wanted) {
    const auto* first = reinterpret_cast<const char*>(arguments.data());
    const auto* at = static_cast<const char*>(value);
    if (!std::less()(at, first) && std::less()(at, first + arguments.size_bytes()))
        throw Arguments::Misread(std::size_t(at - first) / sizeof(Value) + 1, wanted);
}
}  // namespace

Arguments::Arguments(std::span<const Value> values) : before(std::exchange(arguments, values)) {}
Arguments::~Arguments() { arguments = before; }

bool Value::AsBool() const {
    if (auto* flag = As<bool>()) return *flag;
    if (auto* text = As<std::string>()) return *text == "1" || Lower(*text) == "true";
    if (auto* whole = As<std::int64_t>()) return *whole != 0;
    if (auto* number = As<double>()) return *number != 0;
    return Kind() != ValueKind::None;
}

std::int64_t Value::AsWhole() const {
    if (auto* whole = As<std::int64_t>()) return *whole;
    if (auto* number = As<double>()) return std::abs(*number) < 9.2e18 ? std::int64_t(*number) : 0;
    if (auto* flag = As<bool>()) return *flag;
    const std::string* text = As<std::string>();
    const auto read = text ? ParseInt(*text) : std::nullopt;
    if (!read && Kind() != ValueKind::None) Miss(this, "a whole number");
    return read.value_or(0);
}

double Value::AsNumber() const {
    if (auto* number = As<double>()) return *number;
    const std::string* text = As<std::string>();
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
        self = info->toBase(self);
        type = info->baseType;
    }
    return nullptr;
}

void MissClass(const void* value, const std::type_info& wanted) {
    const ClassInfo* info = Classes::Find(wanted);
    Miss(value, "a " + (info ? info->name : "thing of that kind"));
}
}  // namespace

void* detail::SeeAs(const ObjectValue& value, const std::type_info& wanted) {
    if (wanted == typeid(Object)) return value.object.Get();  // no description names it as a base
    void* self = value.object ? Climb(value.self, value.type, wanted) : nullptr;
    if (!self && value.object) MissClass(&value, wanted);
    return self;
}

std::shared_ptr<void> detail::SeeAs(const RecordValue& value, const std::type_info& wanted) {
    void* self = Climb(value.record.get(), value.type, wanted);
    if (!self) MissClass(&value, wanted);
    return self ? std::shared_ptr<void>(value.record, self) : nullptr;
}
