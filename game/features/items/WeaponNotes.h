#pragma once
// What a player should read before he wears a piece: skills that would then not be cast (WornSkills).
#include <string>

#include "game/core/types/TableEnums.h"

class ItemBase;

namespace WeaponNotes {
constexpr int wrongWeaponText = 10305;           // behind the name of a skill
std::string OnItsOwn();                          // the same words without the blank before them
std::string BehindSkill(const ItemBase& piece);  // " (wrong weapon)" behind the name of its main skill, or nothing
std::string HeldBy(ItemSlot holder);             // that this slot has the skill already, or nothing for no slot
// Names the skills on other worn pieces that a weapon would switch off; else the slot that has the same skill.
std::string Silenced(const ItemBase& piece);
}  // namespace WeaponNotes
