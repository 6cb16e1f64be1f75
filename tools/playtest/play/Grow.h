#pragma once
// Makes a plausible player of a level out of a new one, by the authority's own operations: lamps lit, gear worn and
// spare, skills, stones, gems, pets, map items and tickets. He has left some of everything to spend, so that his pages
// have something to press. The game must start again afterwards.
class CNetSys;

void GrowPlayer(CNetSys& net, int level);
// What such a player has besides, and what opens more pages: titles, story tasks, a second hero, a month card.
// His skills cast themselves.
void AddKeepsakes(CNetSys& net);
