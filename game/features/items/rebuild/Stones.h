#pragma once
// The stones that rebuild a piece of equipment: which ones it takes, how many, and what using one does. No page.
//
//     for (Stone stone : Stones::ListFor(piece)) Show(Stones::Cost(stone, piece));
//     Stones::Use(Stone::Wave, piece);
#include <array>

#include "game/player/items/ItemBase.h"

enum class Stone { Touch, Chaos, Wave, Blight, Hole, Color, Time };

namespace Stones {

using Colors = std::array<int, 3>;  // how many red, green and blue sockets the player dyes for

List<Stone> ListFor(const ItemBase& piece);         // none for what is not equipment of stage 1 to 3
SGReward Cost(Stone stone, const ItemBase& piece);  // the item of the piece's stage, and how many one use takes
std::string Explain(Stone stone, const ItemBase& piece);

// Tells the player why not. False when the piece or its locks forbid it; true also when only this stone is short.
bool Use(Stone stone, const ItemBase& piece, const Colors& colors = {});

std::array<SGReward, 2> LockCost(const ItemBase& piece);  // of the locked affixes (AffixLocks), one line for each kind

}  // namespace Stones
