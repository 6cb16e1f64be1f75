#pragma once
// The two sides of a battle.

namespace Res_Table {
enum class CampType : int {
    E_BLUE = 1,  // the hero and its pets
    E_RED = 2,   // monsters
};
}  // namespace Res_Table
using Res_Table::CampType;
