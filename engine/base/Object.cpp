/*
 * Keeps the table of slots through which a Ref finds its object. A new object takes a freed slot
 * or appends one, and copies the slot's generation. Retire and Renew raise that number, so Refs
 * made earlier no longer match.
 */
#include "engine/base/Object.h"

#include <string>
#include <vector>

namespace {
struct SlotTable {
    // Slot 0 is taken from the start, so no object ever gets the slot that empty Refs point to.
    std::vector<detail::ObjectSlot> slots{1};
    std::vector<std::uint32_t> free;
    SlotTable() { detail::objectSlots = slots.data(); }
};
// Never destroyed: objects with static life may outlast every other static.
SlotTable& Table() {
    static SlotTable* table = new SlotTable;
    return *table;
}
// A Ref may be tested before the first object exists.
[[maybe_unused]] const bool ready = (Table(), true);
}  // namespace

Object::Object() {
    SlotTable& table = Table();
    if (table.free.empty()) {
        slot = std::uint32_t(table.slots.size());
        table.slots.push_back({});
        // Growing may have moved the array that every Ref reads through.
        detail::objectSlots = table.slots.data();
    } else {
        slot = table.free.back();
        table.free.pop_back();
    }
    detail::ObjectSlot& entry = table.slots[slot];
    entry.object = this;
    // A new slot gives its first object 1; Retire makes it 2, and the next object there gets 3.
    generation = ++entry.generation;
}

Object::~Object() {
    // Does nothing if the owner retired the object earlier. The slot is reusable only from here
    // on, not from Retire.
    Retire();
    Table().free.push_back(slot);
}

void Object::Retire() {
    if (!IsAlive()) return;
    detail::ObjectSlot& entry = detail::objectSlots[slot];
    entry.object = nullptr;
    ++entry.generation;
}

void Object::Renew() {
    if (IsAlive()) generation = ++detail::objectSlots[slot].generation;
}

namespace detail {
void ThrowGone(const char* type) {
    throw Error("a reference to a " + ReadableName(type) + " that is gone was followed");
}
}  // namespace detail
