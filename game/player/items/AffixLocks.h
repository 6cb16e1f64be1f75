#pragma once
// The affixes of a piece that are locked, and so outlast a chaos stone. Every change is saved where the piece lies.
#include <cstdint>

class ItemBase;

namespace AffixLocks {
int GetLimit(const ItemBase& piece);
bool HasAffix(const ItemBase& piece, std::uint32_t affix);  // only then does its lock count
// The lock stones that a chaos stone takes besides: one for each locked affix, of the second kind when the affix has
// several groups.
struct Stones {
    int single = 0, several = 0;
};
Stones CountStones(const ItemBase& piece);
bool Toggle(const ItemBase& piece, std::uint32_t affix);  // false, and told, at the limit
// The lock of an affix that a blight has ruined would still be paid for.
void DropIdle(const ItemBase& piece);
}  // namespace AffixLocks
