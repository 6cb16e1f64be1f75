#pragma once
// What a player must have for the guide's steps to do what they say. He may have changed his weapon, spent his stones
// or played his map since the boss left them to him.
#include <cstdint>
#include <optional>

namespace GuideNeeds {
// Nothing while the player has what the step needs. Else the step at which its chain goes on, or 0 for its end.
std::optional<std::uint32_t> FindWayRound(std::uint32_t step);
}  // namespace GuideNeeds
