#pragma once
// The one way to take a figure, weapon or wing from its pool. Whatever it was last used for, it comes at the origin of
// its parent, idle, and with its agent off: only a monster or follower on the map may be moved by that.
#include <optional>

#include "engine/base/Object.h"
#include "game/core/types/TableEnums.h"

class GopoolRes;
class Node;

struct ModelPlace {
    Node* parent = nullptr;  // without one it stays below the pools
    std::optional<int> layer = {};
    float scale = 1;
};

// Both answer nothing when there is no such model.
Ref<GopoolRes> TakeModel(std::uint32_t resourceId, const ModelPlace& place);
Ref<GopoolRes> PlaceModel(Ref<GopoolRes> model, const ModelPlace& place);

// What a piece of equipment looks like in the hand.
struct WeaponLook {
    static WeaponLook Of(std::uint32_t equipId);  // the plain weapon for 0, and for a piece that is in no table
    std::uint32_t model;
    E_RolePos hand;
};
