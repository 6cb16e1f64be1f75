#include "engine/scene/Value.h"

#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"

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
    if (auto* text = As<std::string>()) return ParseInt(*text).value_or(0);
    return 0;
}

double Value::AsNumber() const {
    if (auto* number = As<double>()) return *number;
    if (auto* text = As<std::string>()) return ParseNumber(*text).value_or(0);
    return double(AsWhole());
}

std::string Value::AsText() const {
    if (auto* text = As<std::string>()) return *text;
    if (auto* whole = As<std::int64_t>()) return ToText(*whole);
    if (auto* number = As<double>()) return ToText(*number);
    if (auto* flag = As<bool>()) return *flag ? "true" : "false";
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
}  // namespace

void* detail::SeeAs(const ObjectValue& value, const std::type_info& wanted) {
    if (wanted == typeid(Object)) return value.object.Get();  // no description names it as a base
    return value.object ? Climb(value.self, value.type, wanted) : nullptr;
}

std::shared_ptr<void> detail::SeeAs(const RecordValue& value, const std::type_info& wanted) {
    void* self = Climb(value.record.get(), value.type, wanted);
    return self ? std::shared_ptr<void>(value.record, self) : nullptr;
}
