/*
 * Does arithmetic on whole attribute sets, reads and changes single attributes by id, and
 * translates the words of tags and triggers. The lists in the .inc files drive it: each function
 * defines the macro its own way and includes the list, which expands to one statement or case per
 * attribute. An entry added there reaches all these functions at once. The word tables are built
 * likewise and searched from the front, so the first match wins.
 */
#include "game/core/types/SGAttrData.h"

#include "game/core/tables/Attributes.h"

#include <limits>
#include <type_traits>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"

namespace {
// Whole-number attributes wrap around instead of overflowing.
template <class T>
T Plus(T a, T b) {
    // Whole numbers are added as unsigned, where overflow is defined: for a 32-bit int, 2147483647
    // plus 1 gives -2147483648.
    if constexpr (std::is_floating_point_v<T>)
        return a + b;
    else
        return T(std::make_unsigned_t<T>(a) + std::make_unsigned_t<T>(b));
}
template <class T>
T Times(T a, int b) {
    if constexpr (std::is_floating_point_v<T>)
        return a * T(b);
    else
        return T(std::make_unsigned_t<T>(a) * std::make_unsigned_t<T>(T(b)));
}
template <class T>
T Minus(T a, T b) {
    // Multiplying by -1 wraps too, so subtraction follows the same overflow rule as Plus.
    return Plus(a, Times(b, -1));
}

template <class T>
T From(float value) {
    if constexpr (std::is_floating_point_v<T>) return value;
    if (std::isnan(value)) return 0;
    // The limit is tested with >= because float rounds 2147483647 up to 2147483648; a value equal
    // to that would not fit the cast below.
    if (value >= float(std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
    if (value <= float(std::numeric_limits<T>::lowest())) return std::numeric_limits<T>::lowest();
    return T(value);
}

struct TagWord {
    SGTagEnum id;
    std::string_view word, traditional, english;
};
constexpr TagWord tagWords[] = {
#define TAG(id, name, word, traditional, english) {SGTagEnum::name, word, traditional, english},
#include "game/core/types/Tags.inc"
#undef TAG
};

struct TriggerWord {
    SGTriggerEnum id;
    std::string_view name, phrase;
};
constexpr TriggerWord triggerWords[] = {
#define TRIGGER(id, name, phrase) {SGTriggerEnum::name, #name, phrase},
#include "game/core/types/Triggers.inc"
#undef TRIGGER
};

const TagWord* FindTag(std::string_view word) {
    for (const TagWord& tag : tagWords)
        if (tag.word == word) return &tag;
    return nullptr;
}

std::optional<int> ParseInt32(std::string_view text) {
    auto number = ParseInt(text);
    // A number that changes when cut to 32 bits is refused; 4294967296 would otherwise turn into
    // 0.
    if (!number || *number != std::int32_t(*number)) return {};
    return int(*number);
}
}  // namespace

void SGAttrData::ClearAttrInfo(SGAttrInfo& target, int value) {
#define ATTRIBUTE(id, name, type) target.name = type(value);
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
}

void SGAttrData::CombineAttr(SGAttrInfo& target, const SGAttrInfo& a, const SGAttrInfo& b) {
// Each field is read before it is written, so target may be the same object as a or b.
#define ATTRIBUTE(id, name, type) target.name = Plus(a.name, b.name);
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
}

SGAttrInfo& SGAttrData::CombineTabAttr(SGAttrInfo& target, const SGAttrInfo& a, const ResAttrData& row) {
    CombineAttr(target, a, row.attr);
    return target;
}

void SGAttrData::CompareAttr(SGAttrInfo& target, const SGAttrInfo& a, const SGAttrInfo& b) {
// The result is a minus b: 12 against 5 gives 7, the reverse -7.
#define ATTRIBUTE(id, name, type) target.name = Minus(a.name, b.name);
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
}

void SGAttrData::CalTabAttr(SGAttrInfo& target, const SGAttrInfo& base, const SGAttrInfo& grow, int level) {
// Growth counts from level 1 on: base 100 and grow 5 give 115 at level 3, and the bare base only
// at level 0.
#define ATTRIBUTE(id, name, type) target.name = Plus(base.name, Times(grow.name, level));
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
}

// Large whole numbers can lose their last digits, as float is exact only up to 16777216. An
// unknown id reads as 0.
float SGAttrData::GetAttrValue(const SGAttrInfo& attr, SGAttrEnum id) {
    switch (id) {
#define ATTRIBUTE(id, name, type) \
    case SGAttrEnum::E_##name:    \
        return float(attr.name);
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
        default:
            return 0;
    }
}

// For a whole-number attribute the fraction is cut off before the addition, so adding 0.5 twice
// changes nothing. The return value is the amount passed in, not the new total, even for an
// unknown id.
float SGAttrData::AddAttrValue(SGAttrInfo& attr, SGAttrEnum id, float value) {
    switch (id) {
#define ATTRIBUTE(id, name, type)                       \
    case SGAttrEnum::E_##name:                          \
        attr.name = Plus(attr.name, From<type>(value)); \
        break;
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
        default:
            break;
    }
    return value;
}

// Returns the value as passed in: a whole-number attribute set to 2.9 holds 2, yet 2.9 comes back.
float SGAttrData::SetAttrValue(SGAttrInfo& attr, SGAttrEnum id, float value) {
    switch (id) {
#define ATTRIBUTE(id, name, type)      \
    case SGAttrEnum::E_##name:         \
        attr.name = From<type>(value); \
        break;
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
        default:
            break;
    }
    return value;
}

// The group word for melee weapons becomes three words joined by ";", so a later split yields more
// entries than the cell shows.
std::string SGAttrData::ParseTagType(std::string_view text) { return Replace(text, "近战武器", "剑;拳;斧"); }

int SGAttrData::ParseTag(std::string_view word) {
    // Numbers pass through without a check that such a tag exists; an unknown word gives 0.
    if (auto number = ParseInt32(word)) return *number;
    const TagWord* tag = FindTag(word);
    return tag ? int(tag->id) : 0;
}

std::string SGAttrData::GetSkillTagDesc(std::string_view word, Language language) {
    // The search goes by the simplified Chinese word, whatever language is wanted. Languages other
    // than English and ComplexTaiWan get that word back.
    const TagWord* tag = FindTag(word);
    if (!tag) return {};
    if (language == Language::ComplexTaiWan) return std::string(tag->traditional);
    return std::string(language == Language::English ? tag->english : tag->word);
}

SGTriggerEnum SGAttrData::ParseTrigger(std::string_view phrase) {
    phrase = Trim(phrase);
    // The whole trimmed phrase must match. Unlike ParseTriggerEnum, an unknown one gives E_none
    // without a warning.
    for (const TriggerWord& trigger : triggerWords)
        if (trigger.phrase == phrase) return trigger.id;
    return SGTriggerEnum::E_none;
}

SGTriggerEnum SGAttrData::ParseTriggerEnum(std::string_view name) {
    // An empty cell is a valid "no trigger" and must not reach the warning below.
    if (name.empty() || name == "E_none") return SGTriggerEnum::E_none;
    for (const TriggerWord& trigger : triggerWords)
        if (trigger.name == name) return trigger.id;
    auto number = ParseInt32(name);
    // E_Count is the bound and itself no trigger, so it is refused like a negative number.
    if (number && *number >= 0 && *number < int(SGTriggerEnum::E_Count)) return SGTriggerEnum(*number);
    Log::Warning("unknown trigger name \"{0}\"", name);
    return SGTriggerEnum::E_none;
}
