#pragma once
// What a sensible player does with what he has found, by the operations that his pages would call and only where they
// are open to him. He is no master: he goes by the strength that a piece shows, and spends whatever he can at once.
#include "game/core/types/TableEnums.h"

namespace Outfit {
int WearWhatIsBetter(Res_Table::EquipType weapon);  // answers how many pieces; he keeps to that kind once he has one
void TakeApartTheRest();
void OpenPackages();
void Spend();  // stones, skills, slots, gems, talents, titles, the monster book, pets
}  // namespace Outfit
