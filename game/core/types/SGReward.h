#pragma once
// Lines that all subsystems pass around: a reward or cost, a key with a value, an entry of a drop list.
#include <cstdint>

#include "engine/base/Rec.h"

struct SGReward;

// An affix of a piece of equipment, an attribute value, or a reward as the save files hold it.
struct SGKeyValue {
    std::uint32_t id = 0;  // item, affix or attribute
    std::int32_t id2 = 0;  // in an affix list: index of the attribute group within its affix
    float value = 0;
    bool fixed_value = false;  // a fixed amount, not a percentage
    std::uint32_t level = 0;   // quality of a reward, rolled level of an affix
    bool is_more = false;
    bool equip_only = false;
    List<std::int32_t> impact_tags;  // SGTagEnum
    bool is_rot = false;             // written by corrupting the equipment

    SGKeyValue() = default;
    SGKeyValue(std::uint32_t id, float value) : id(id), value(value) {}
    explicit SGKeyValue(const SGReward& reward);
    void Clear() { *this = SGKeyValue(); }
    Rec<SGKeyValue> Clonenew() const { return Rec<SGKeyValue>::Make(*this); }
    bool operator==(const SGKeyValue&) const = default;
};

struct SGReward {
    std::uint32_t id = 0;
    std::int64_t count = 0;
    std::uint32_t quality = 0;

    SGReward() = default;
    SGReward(std::uint32_t id, std::int64_t count, std::uint32_t quality = 0)
        : id(id), count(count), quality(quality) {}
    explicit SGReward(const SGKeyValue& line);
    bool operator==(const SGReward&) const = default;
};

struct SGDropItem {
    std::uint32_t id = 0;
    float rate = 0;
    std::uint32_t minNum = 0;
    std::uint32_t maxNum = 0;
    bool operator==(const SGDropItem&) const = default;
};
