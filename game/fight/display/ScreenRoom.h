#pragma once
// Finds words that hang over the fight a place where they cover no others. All lengths are those of a page.
//
//     ScreenRoom room;
//     box.middle.y += room.GetRise(box);
//     room.Take(box);
#include <optional>
#include <vector>

#include "engine/base/Math.h"

class RoleBase;

struct ScreenBox {
    Vec2 middle{0}, half{0};
    bool Overlaps(const ScreenBox& other) const {
        return std::abs(middle.x - other.middle.x) < half.x + other.half.x &&
               std::abs(middle.y - other.middle.y) < half.y + other.half.y;
    }
    // As the player sees them; nothing without a camera.
    static std::optional<ScreenBox> Of(const RoleBase& role);
    static std::optional<ScreenBox> OfHero();
};

class ScreenRoom {
public:
    void Clear() { taken.clear(); }
    void Take(const ScreenBox& box) { taken.push_back(box); }
    float GetRise(ScreenBox box) const;  // to the first free place straight above; 0 when it is free where it is

private:
    std::vector<ScreenBox> taken;
};
