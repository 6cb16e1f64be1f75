#pragma once
// One full set of a role's 209 attributes, and their ids.
#include <cstdint>

struct SGAttrInfo {
#define ATTRIBUTE(id, name, type) type name = 0;
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    bool operator==(const SGAttrInfo&) const = default;
};

enum class SGAttrEnum : int {
    E_none = 0,
#define ATTRIBUTE(id, name, type) E_##name = id,
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    E_AttrCount = 210,
};
