/*
 * Keeps one table of described classes and enumerations for the whole program, and uses it to turn
 * text into field values. Registration stores a name, a type and a describe function; the first
 * lookup of a class runs that function, and later lookups return the same ClassInfo. FindMember
 * climbs from a class to its bases and moves the object pointer along, so the field and pointer it
 * returns can go straight to SetFieldFromText.
 */
#include "engine/scene/Describe.h"

#include <map>
#include <memory>
#include <typeindex>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"

const std::int64_t* EnumInfo::Find(std::string_view member) const {
    for (const auto& [memberName, value] : members)
        if (memberName == member) return &value;
    return nullptr;
}

const std::string* EnumInfo::NameOf(std::int64_t value) const {
    for (const auto& [memberName, memberValue] : members)
        if (memberValue == value) return &memberName;
    return nullptr;
}

// Null ends a climb through the bases: no base was named, or the named one was not registered.
const ClassInfo* ClassInfo::Base() const { return baseType ? Classes::Find(*baseType) : nullptr; }

namespace {
struct Registry {
    struct Entry {
        ClassInfo info;
        void (*describe)(ClassInfo&);
        bool described = false;
    };
    std::map<std::string, std::unique_ptr<Entry>, std::less<>> classes;
    // Does not own: these point at the heap entries held by classes, so an entry dropped there
    // must be dropped here too.
    std::map<std::type_index, Entry*> byType;
    std::map<std::string, std::unique_ptr<EnumInfo>, std::less<>> enums;
    std::map<std::type_index, EnumInfo*> enumsByType;
};
Registry& Known() {
    // Built on the first call, so static initialisers in any source file can register in whatever
    // order they run. It is never deleted, which keeps lookups working while other statics are
    // destroyed at exit.
    static Registry* registry = new Registry;
    return *registry;
}
// Classes are described at first use: static initialisation only collects their names.
const ClassInfo* Finished(Registry::Entry* entry) {
    if (!entry) return nullptr;
    if (!entry->described) {
        // Set before the call: a describe function that looks up its own class gets the partly
        // filled info instead of recursing without end.
        entry->described = true;
        entry->describe(entry->info);
    }
    return &entry->info;
}
}  // namespace

void Classes::Register(const char* name, const std::type_info& type, void (*describe)(ClassInfo&)) {
    auto entry = std::make_unique<Registry::Entry>();
    entry->info.name = name;
    entry->info.type = &type;
    entry->describe = describe;
    // The raw pointer is taken before the move below leaves entry empty.
    Known().byType[type] = entry.get();
    Known().classes[name] = std::move(entry);
}

void Classes::RegisterEnum(EnumInfo info, const std::type_info& type) {
    // Copied first, since info is moved from before the name serves as key.
    std::string name = info.name;
    auto entry = std::make_unique<EnumInfo>(std::move(info));
    Known().enumsByType[type] = entry.get();
    Known().enums[name] = std::move(entry);
}

const ClassInfo* Classes::Find(std::string_view name) {
    auto found = Known().classes.find(name);
    return found == Known().classes.end() ? nullptr : Finished(found->second.get());
}
const ClassInfo* Classes::Find(const std::type_info& type) {
    auto found = Known().byType.find(type);
    return found == Known().byType.end() ? nullptr : Finished(found->second);
}
const EnumInfo* Classes::FindEnum(std::string_view name) {
    auto found = Known().enums.find(name);
    return found == Known().enums.end() ? nullptr : found->second.get();
}
const EnumInfo* Classes::FindEnum(const std::type_info& type) {
    auto found = Known().enumsByType.find(type);
    return found == Known().enumsByType.end() ? nullptr : found->second;
}
std::vector<const ClassInfo*> Classes::All() {
    std::vector<const ClassInfo*> all;
    // Runs the describe functions still pending, so the list holds finished descriptions, in name
    // order.
    for (auto& [name, entry] : Known().classes) all.push_back(Finished(entry.get()));
    return all;
}
std::vector<const EnumInfo*> Classes::AllEnums() {
    std::vector<const EnumInfo*> all;
    for (auto& [name, entry] : Known().enums) all.push_back(entry.get());
    return all;
}

Member FindMember(const ClassInfo& start, void* self, std::string_view name) {
    for (const ClassInfo* info = &start; info; info = info->Base()) {
        // Fields go before methods and a class before its base, so a derived member hides a base
        // member of the same name.
        for (const FieldInfo& field : info->fields)
            if (field.name == name) return {&field, nullptr, self};
        for (const MethodInfo& method : info->methods)
            if (method.name == name) return {nullptr, &method, self};
        // The base part may lie at another address, and getters and setters cast self straight to
        // the declaring class. A null self stays null.
        if (self && info->toBase) self = info->toBase(self);
    }
    return {};
}

bool ReadNumbers(std::string_view text, float* out, int count) {
    int read = 0;
    for (std::size_t at = 0; at < text.size();) {
        // Without a further blank, find gives npos and min cuts it to the end. Two blanks in a row
        // give an empty piece, which is skipped.
        std::size_t end = std::min(text.find(' ', at), text.size());
        std::string_view piece = text.substr(at, end - at);
        at = end + 1;
        if (piece.empty()) continue;
        auto number = ParseNumber(piece);
        // A number too many fails here, before it is written past the end of out. On failure out
        // may already hold the leading numbers.
        if (!number || read == count) return false;
        out[read++] = float(*number);
    }
    return read == count;
}

bool ReadColor(std::string_view text, Color& color) {
    if (!StartsWith(text, "#") || (text.size() != 7 && text.size() != 9)) return false;
    // Alpha stays 255 when the text has only six digits.
    int bytes[4] = {0, 0, 0, 255};
    for (std::size_t i = 1; i < text.size(); ++i) {
        const char* digits = "0123456789abcdef";
        const char* digit = std::strchr(digits, text[i] | 0x20);
        if (!digit || !*digit) return false;
        int& byte = bytes[(i - 1) / 2];
        // Odd positions hold the high digit: in "#ff8000" position 3 stores 8 in bytes[1], and
        // position 4 makes it 8 * 16 + 0 = 128.
        byte = i % 2 ? int(digit - digits) : byte * 16 + int(digit - digits);
    }
    color = Color::FromBytes(bytes[0], bytes[1], bytes[2], bytes[3]);
    return true;
}

std::optional<Value> ReadFieldText(const FieldInfo& field, std::string_view text) {
    // A whole number skips the name lookup and goes on to the switch, with no check that an
    // enumerator has that value.
    if (field.isEnum && !ParseInt(text)) {
        const EnumInfo* names = Classes::FindEnum(*field.type);
        const std::int64_t* value = names ? names->Find(text) : nullptr;
        return value ? std::optional(Value(*value)) : std::nullopt;
    }
    auto given = [](auto parsed) { return parsed ? std::optional(Value(*parsed)) : std::nullopt; };
    float numbers[3];
    Color color;
    switch (field.kind) {
        case ValueKind::Bool:
            if (text != "0" && text != "1" && text != "true" && text != "false") return std::nullopt;
            return Value(text == "1" || text == "true");
        case ValueKind::Whole:
            return given(ParseInt(text));
        case ValueKind::Number:
            return given(ParseNumber(text));
        case ValueKind::Text:
            return Value(std::string(text));
        case ValueKind::Vec2:
            if (!ReadNumbers(text, numbers, 2)) return std::nullopt;
            return Value(Vec2(numbers[0], numbers[1]));
        case ValueKind::Vec3:
            if (!ReadNumbers(text, numbers, 3)) return std::nullopt;
            return Value(Vec3(numbers[0], numbers[1], numbers[2]));
        case ValueKind::Color:
            return ReadColor(text, color) ? std::optional(Value(color)) : std::nullopt;
        default:
            return std::nullopt;
    }
}

bool SetFieldFromText(const FieldInfo& field, void* self, std::string_view text) {
    // A read-only field fails before its text is parsed. self must point at the class that
    // declares the field, as FindMember returns it.
    std::optional<Value> value = field.set ? ReadFieldText(field, text) : std::nullopt;
    if (value) field.set(self, *value);
    return value.has_value();
}

Value SeeNodeAs(Node& node, const std::type_info& type) {
    if (type == typeid(Node)) return ToValue(Ref<Node>(node));
    for (Component* component : node.GetComponents()) {
        // The Component pointer may lie inside a larger object; dynamic_cast to void* gives the
        // address of the whole one.
        ObjectValue value{Ref<Object>(component), dynamic_cast<void*>(component), component->GetClass().type};
        if (detail::SeeAs(value, type)) return value;
    }
    return {};
}
