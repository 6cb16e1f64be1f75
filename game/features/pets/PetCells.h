#pragma once
// Fills the pieces that the panels of the pet page share. A pet that nobody owns is shown through Specimen.
//
//     PetCells::FillHead(*panel.Head, pet);
//     PetCells::FillTalents(*panel.Talents, pet, PetCells::EmptySlot::Locked);
#include <functional>
#include <string>

#include "game/player/pets/PetRules.h"

class Node;
class PetBonusGainView;
class PetBonusView;
class PetHeadView;
class PetSkillItemView;
class PetTalentItemView;
class PetThumbNailView;
class PriceView;

namespace PetCells {
// A new pet of the species, at level 1 and in its first skin; empty for an id that is no pet.
Rec<SGPetOneCS> Specimen(std::uint32_t petid);

// Without a pet, these show their empty look.
void FillHead(PetHeadView& head, const Rec<SGPetOneCS>& pet);
void FillThumbNail(PetThumbNailView& cell, const Rec<SGPetOneCS>& pet);
void FillStars(Node& row, int stars);  // the topmost stack, over what is left of the one before

using OnSkill = std::function<void(const SGSkillDataOneCS&)>;
void FillSkill(PetSkillItemView& cell, const Rec<SGSkillDataOneCS>& skill, bool showLevel);
void FillSkills(Node& row, const Rec<SGPetOneCS>& pet, bool showLevels, OnSkill onTap);

enum class EmptySlot { Locked, Hollow };
void FillTalent(PetTalentItemView& cell, const Rec<SGPetTalentOneCS>& talent, EmptySlot empty = EmptySlot::Locked);
// As many slots as the pet's quality allows. Empty ones are tapped too.
void FillTalents(Node& grid, const Rec<SGPetOneCS>& pet, EmptySlot empty, std::function<void(int slot)> onTap = {});

void FillBonus(PetBonusView& view, const SGPetOneCS& pet);
void FillGain(PetBonusGainView& view, const PetGrowth& growth);
void ShowStock(PriceView& view, std::uint32_t item, int needed);  // "459/460", red while short

// The format filled with the name of each base property and the value.
std::string OverProperties(std::string_view format, float value, std::string_view between = "");
std::string SkillName(std::uint32_t skill);
std::string SkillText(std::uint32_t skill, int level, std::string_view between = "\n");
std::string TalentName(const SGPetTalentOneCS& talent);  // in the colour of its quality
std::string TalentText(const SGPetTalentOneCS& talent);
}  // namespace PetCells
