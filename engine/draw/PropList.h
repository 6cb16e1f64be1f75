#pragma once
// Where the copies of a scene's models stand, as the packer writes it into the scene's ".props" entry.
#include "engine/draw/ModelData.h"

struct PropPlace {
    Vec3 position{0};
    float turn = 0, tilt = 0, scale = 1;  // degrees about the vertical axis, after those about x
    float light = 1;                      // some are a little darker than others
};
struct PropGroup {
    std::string model;  // path of the model
    float reach = 0;    // farther ones are left out; 0 shows all
    bool castsShadow = true;
    std::vector<PropPlace> places;
};

constexpr std::uint32_t propsMark = 0x31505250;

inline std::string ToBytes(const std::vector<PropGroup>& groups) {
    ByteStream out;
    out.Put(propsMark);
    out.Put(std::uint32_t(groups.size()));
    for (const PropGroup& group : groups)
        out.Put(group.model), out.Put(group.reach), out.Put(group.castsShadow), out.Put(group.places);
    return out.bytes;
}
inline std::optional<std::vector<PropGroup>> ReadProps(std::string bytes) {
    ByteStream in(std::move(bytes));
    std::uint32_t mark = 0, count = 0;
    in.Take(mark), in.Take(count);
    std::vector<PropGroup> groups;
    while (!in.failed && groups.size() < count) {
        PropGroup& group = groups.emplace_back();
        in.Take(group.model), in.Take(group.reach), in.Take(group.castsShadow), in.Take(group.places);
    }
    return in.failed || mark != propsMark ? std::nullopt : std::optional(std::move(groups));
}
