#pragma once
// What a player should read before he wears a piece: skills that the weapon would then not serve (WornSkills).
#include <string>

class ItemBase;

namespace WeaponNotes {
constexpr int wrongWeaponText = 10305;           // behind the name of a skill
std::string OnItsOwn();                          // the same words without the blank before them
std::string BehindSkill(const ItemBase& piece);  // " (wrong weapon)" behind the name of its main skill, or nothing
std::string Silenced(const ItemBase& weapon);    // names the skills on other worn pieces that it would switch off
}  // namespace WeaponNotes
