#pragma once
// What the skill pages ask about the hero in use. Sockets count from 0.
#include "game/core/types/TextColor.h"
#include "game/player/items/ItemBase.h"
#include "game/player/items/ItemKinds.h"

struct SGSkillDataOneCS;

namespace SkillRules {

constexpr int mainHole = mainSocket;

// The skill in a socket: id 0 for an empty one, level 0 for a skill that is not learned.
Rec<SGSkillDataOneCS> SkillIn(int slot, int hole);
bool CanImprove(int slot, int hole);
bool CanImproveAny(int slot);
SkillHoleColor ColorOf(int slot, int hole);

// The assists that could go into a socket, the best first. None for the main skill, which is changed by rebuilding.
List<ItemBase> Candidates(int slot, int hole);
// The socket of a position that raising all skills answers: 0 is the main skill, n the n-th filled socket.
int HoleOfPosition(int slot, int position);

}  // namespace SkillRules
