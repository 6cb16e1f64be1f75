#pragma once
// The main skills of the pieces that the hero wears, and what a change of equipment would do to them. A skill works
// only with its kind of weapon.
#include <cstdint>

#include "engine/base/Rec.h"
#include "game/core/types/TableEnums.h"

class ItemBase;

namespace WornSkills {
// Whether the worn weapon serves the skill. One that knows no weapon always works.
bool WorksNow(std::uint32_t skill);
// Whether the piece's skill would work, were the piece worn: a weapon brings the kind itself. True without a skill.
bool WouldWork(const ItemBase& piece);
// Those of the other slots that work now and would not with this weapon.
List<std::uint32_t> FindSilenced(const ItemBase& weapon);
// The slot that holds the skill, besides the one that is asked for; E_Null when there is none. Only one of two pieces
// with the same skill casts it.
ItemSlot FindHolder(std::uint32_t skill, ItemSlot besides);
// The same for the piece's own skill, if that would work.
ItemSlot FindTwin(const ItemBase& piece);
// Whether the hero has a skill more with the piece than without it.
bool AddsSkill(const ItemBase& piece);
}  // namespace WornSkills
