#pragma once
// Joins the parts of the game and opens its first scene.
#include <string>

void StartGame(const std::string& scene);
void EndGame();  // writes what is queued; nothing of the game is left
