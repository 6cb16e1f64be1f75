#pragma once
// Joins the parts of the game and opens its first scene.
#include <cstdint>
#include <string>

void StartGame(const std::string& scene);
std::int64_t CountKills();  // monsters that have fallen since the start
void EndGame();             // writes what is queued; nothing of the game is left
