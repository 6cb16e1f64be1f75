#pragma once
// How much of a skill one enemy right before the hero takes in each cast, in strikes at full damage: an arrow with a
// burst of 60% makes 1.6. Worked out from the skill's events, so a new row needs nothing here; a new kind of flight
// that does not strike whom it meets just once needs a line in the source.
class CAttr;
struct ResSkillData;

float StrikesOfCast(const ResSkillData& skill, const CAttr& attributes);
