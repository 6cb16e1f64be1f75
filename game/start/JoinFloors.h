#pragma once
// The game's answers to what each floor asks of those above it.

void JoinCore();
void JoinPlayer();
void JoinFight();
