// A pet's level and stars, and what comes back when it is reset, fed to another or given up.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Pets.h"
#include "game/player/CNetSys.h"
#include "game/player/pets/PetTexts.h"

namespace {
constexpr int levelsPerSkillStep = 5;  // the two skills take turns
enum StarupChoice { opensTalent = 1, raisesTalent = 2 };

// Answers the index of the skill that the new level raised, or -1. Awakening may have put it higher already.
int RaiseSkill(SGPetOneCS& pet) {
    // Every fifth level is a step, and steps alternate between the skills. Level 5 gives step 0,
    // so skill 0 goes to level 2; level 10 gives step 1, so skill 1 goes to 2; level 15 gives step
    // 2, so skill 0 goes to 3.
    if (pet.level % levelsPerSkillStep != 0) return -1;
    const int step = pet.level / levelsPerSkillStep - 1;
    const int index = step % 2;
    const auto level = std::uint32_t(step / 2 + 2);
    if (index >= pet.skills.Count() || pet.skills[index]->level >= level) return -1;
    pet.skills[index]->level = level;
    return index;
}

void ResetSkills(SGPetOneCS& pet) {
    // Awakening also sets skill levels, so after the fall to 1 the rows of the awakenings already
    // passed are applied again in order. The bound holds when the table has fewer rows than the
    // pet's awaken_level.
    for (const Rec<SGSkillDataOneCS>& skill : pet.skills) skill->level = 1;
    const List<Rec<ResPetAwakenData>>& awakenings = PetRules::resPetAwakens();
    for (int i = 0; i < std::min(pet.awaken_level, awakenings.Count()); ++i) PetRules::AwakenSkill(pet, *awakenings[i]);
}

// False when a star found no talent to open or to raise.
bool AddStars(SGPetOneCS& pet, int gain) {
    pet.star += gain;
    pet.extra_bonus_star += gain;
    // Awakening can put talentNum above this limit. Without the check, the cap on the next line
    // would pull such a pet back down.
    if (pet.talentNum < PetRules::TalentNumLimit1)
        pet.talentNum = std::min(pet.talentNum + (gain > 1 ? 2 : 1), PetRules::TalentNumLimit1);
    return PetRules::SpendStars(pet) || gain == 0;
}
}  // namespace

Rec<PetGrowth> CNetSys::PetLevelup(std::int64_t uid) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet) return nullptr;
    if (pet->level >= PetRules::LevelMax) {
        MessageTipSys::ShowMessage(PetText::highestLevel);
        return nullptr;
    }
    // The price depends on the current level, so it has to be paid before the level goes up.
    if (!Pay(PetRules::GetLevelupCost(*pet), PetText::noMaterial)) return nullptr;
    auto growth = Rec<PetGrowth>::Make();
    // The pet is changed in place, so the states before and after are kept as clones for the
    // caller to compare.
    growth->before = pet->Clone();
    ++pet->level;
    growth->skillIndex = RaiseSkill(*pet);
    growth->after = pet->Clone();
    MessageTipSys::ShowMessage(PetText::levelRose);
    PetsChanged();
    return growth;
}

void CNetSys::PetResetLv(std::int64_t uid) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet || !Pay({{AppHelper::gold_stone, PetRules::ResetCost(pet->quality)}}, PetText::noDiamonds)) return;
    // Counted from the levels paid for, so it must be read before the level drops to 1.
    const int stones = PetRules::ResetReturnNum(*pet);
    pet->level = 1;
    ResetSkills(*pet);
    if (stones > 0) AddItems({SGReward(AppHelper::PetLvupStone, stones)}, true);
    LocalSaveBagData();
    PetsChanged();
}

Rec<PetGrowth> CNetSys::PetStarup(std::int64_t origin, std::int64_t add) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(origin), material = GetPetByUniqueID(add);
    if (!pet || !material || pet == material || pet->pet_id != material->pet_id) return nullptr;
    if (!PetStarupAsMaterialInvalid(add)) {
        MessageTipSys::ShowMessage(PetText::materialDeployed);
        return nullptr;
    }
    auto growth = Rec<PetGrowth>::Make();
    growth->before = pet->Clone();
    // A star that finds no use makes the feeding count as exhausted, and the material then returns
    // the larger shares. A feeding that gains no star is not treated so.
    const bool exhausted = !AddStars(*pet, PetRules::StarGain(*pet, *material));
    growth->after = pet->Clone();
    growth->returns = PetRules::GetReturns(*material, exhausted);
    rolePlayerCS->pet->pet_pools.Remove(material);
    AddItems(growth->returns, false);
    LocalSaveBagItemData();
    LocalSaveRolePlayerCS();
    return growth;
}

// Both choices can stand in the answer together: a hole may still be unopened while another talent
// is below its top level.
List<int> CNetSys::PetStarupChoices(const SGPetOneCS& pet) {
    List<int> choices;
    if (pet.Get_Talents().Count() < pet.talentNum) choices.Add(opensTalent);
    if (!GetPetUnMaxTalentIndex(pet).empty()) choices.Add(raisesTalent);
    return choices;
}

// The answer holds hole indexes on the current page. They serve for every page, since a hole has
// the same level on all of them.
List<int> CNetSys::GetPetUnMaxTalentIndex(const SGPetOneCS& pet) {
    List<int> holes;
    const PetTalents& talents = pet.Get_Talents();
    for (int hole = 0; hole < talents.Count(); ++hole)
        if (talents[hole]->level < PetRules::TalentLevelMax) holes.Add(hole);
    return holes;
}

bool CNetSys::FullTalentFullLevel(const SGPetOneCS& pet) {
    return pet.talentNum == pet.Get_Talents().Count() &&
           std::ranges::all_of(pet.holeLevels, [](int level) { return level >= PetRules::TalentLevelMax; });
}

PetList CNetSys::GetStarupMaterialPet(std::int64_t uid) const {
    PetList materials;
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet) return materials;
    for (const Rec<SGPetOneCS>& other : GetPets())
        if (other != pet && other->pet_id == pet->pet_id && !PetFighting(other->pos) && !FullTalentFullLevel(*other))
            materials.Add(other);
    return materials;
}

// True means that the pet can serve as material: it exists and holds no fighting place.
bool CNetSys::PetStarupAsMaterialInvalid(std::int64_t uid) const {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    return pet && !PetFighting(pet->pos);
}

void CNetSys::PetExile(std::int64_t uid, std::function<void()> callback) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet) return;
    // The place is given up while the pet is still in the pool, because SetPetDeployValue finds it
    // by its id. If the main pet leaves, this is also what announces it.
    SetPetDeployValue(PetRules::noPlace, uid);
    rolePlayerCS->pet->pet_pools.Remove(pet);
    AddItems(PetRules::GetReturns(*pet, true), true);
    LocalSaveBagData();
    PetsChanged();
    if (callback) callback();
}
