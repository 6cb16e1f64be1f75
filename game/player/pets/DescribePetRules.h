/*
 * Publishes the pet rules to scripts by describing constants, weight lists and functions on a
 * class that the caller supplies, so one set can stand under several script names. Weights cross
 * over as plain lists of numbers, and a list that a script hands back for a draw gets its keys
 * again from the places. Rules that take a pet or a species by reference are wrapped in small
 * functions that take the record handle and look through it, so a script has to pass a real record
 * there.
 */
#pragma once
// The pet rules as functions for scripts, which find them both under PetRules and under the pet page's system.
#include "engine/scene/Describe.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/tables/Pets.h"
#include "game/player/ScriptValues.h"
#include "game/player/pets/PetRules.h"

// Weights as scripts see them: a list in which the place is the key.
inline List<int> WeightsOf(std::span<const PetRules::Weight> weights) {
    // The keys are dropped here, so a list means the same as its weights just when their keys run
    // 1, 2, 3 in order.
    List<int> list;
    for (const PetRules::Weight& each : weights) list.Add(each.weight);
    return list;
}
inline int DrawByWeight(List<int> list) {
    std::vector<PetRules::Weight> weights;
    // The size is read before the entry is added, so keys begin at 1: from 50, 30, 20 the last
    // becomes key 3 with weight 20.
    for (int weight : list) weights.push_back({int(weights.size()) + 1, weight});
    return PetRules::GetRandomInt(weights);
}

// T serves only to name the class being described; no member of it is used, so any described class
// can carry the rules.
template <class T>
void DescribePetRules(Class<T>& c) {
// The script name is made from the C++ name itself, so renaming a constant in PetRules also
// renames it for scripts.
#define CONSTANT(name) c.constant(#name, PetRules::name)
    CONSTANT(PetAssist1UnlockLevel), CONSTANT(PetAssist2UnlockLevel), CONSTANT(highValuePet_Level);
    CONSTANT(TalentLevelMax), CONSTANT(LevelMax), CONSTANT(TalentPageMax), CONSTANT(CommonWeight);
    CONSTANT(HighQuality), CONSTANT(PetQualityMax), CONSTANT(PetStarMax), CONSTANT(Top_Quality);
    CONSTANT(mainINT), CONSTANT(assist1INT), CONSTANT(assist2INT), CONSTANT(PetTalent_QualityMax);
    CONSTANT(awaken_level_max), CONSTANT(TopQuality_NumLimit), CONSTANT(TalentNumLimit1), CONSTANT(TalentNumLimit2);
#undef CONSTANT
    // A second name for the value already published as TalentLevelMax; scripts may use either.
    c.constant("talentMaxLevel", PetRules::TalentLevelMax);
    c.constant("petqualityweightMap", WeightsOf(PetRules::petqualityweightMap));
    c.constant("weightTalentQuality", WeightsOf(PetRules::weightTalentQuality));
    // Scripts pass a plain list and not keyed weights, so the draw goes through DrawByWeight under
    // the rule's own name.
    c.function("GetRandomInt", &DrawByWeight);
    using Pet = Rec<SGPetOneCS>;
    using Species = Rec<ResPetData>;
    using Ids = List<std::uint32_t>;
    c.function("resPets", &PetRules::resPets)
        .function("resPetConns", &PetRules::resPetConns)
        .function("resPetAwakens", &PetRules::resPetAwakens)
        .function("resPetSkins", &PetRules::resPetSkins)
        .function("GetResPet", &PetRules::GetResPet);
    c.function("PetExist", &PetRules::PetExist)
        .function("GetAllTopPets", &PetRules::GetAllTopPets)
        .function("GetConnByUid", &PetRules::GetConnByUid)
        .function("GetSkin", &PetRules::GetSkin)
        .function("GetPetSkills", &PetRules::GetPetSkills);
    c.function("GetPetBaseSkill", &PetRules::GetPetBaseSkill)
        .function("basePropertrices", &PetRules::basePropertrices)
        .function("petPropertrices", &PetRules::petPropertrices)
        .function("spcPropertrices", &PetRules::spcPropertrices);
    c.function("showupPropertrices", &PetRules::showupPropertrices)
        .function("Property", &PetRules::Property)
        .function("Talent", &PetRules::Talent)
        .function("SpcProperty", &PetRules::SpcProperty);
    c.function("GetRandomPet", &PetRules::GetRandomPet)
        .function("GetTopQualityPet", &PetRules::GetTopQualityPet)
        .function("GetRandomTalentQuality", &PetRules::GetRandomTalentQuality);
    // The plus sign turns the lambda into an ordinary function pointer, the same kind of thing as
    // the addresses given above.
    c.function(
        "GetRandomTalentOneWithWeight",
        +[](Ids held, Species row) { return PetRules::GetRandomTalentOneWithWeight(held, *row); });
    c.function(
        "GetOneTalent", +[](Ids held, Species row) { return PetRules::GetOneTalent(held, *row); });
    c.function(
        "GetNewPageTalent", +[](int num, Species row) { return PetRules::GetNewPageTalent(num, *row); });
    c.function("LvupCostNum", &PetRules::LvupCostNum)
        .function("ResetCost", &PetRules::ResetCost)
        .function("AddTalentPageCost", &PetRules::AddTalentPageCost)
        .function("RefiningMatNum", &PetRules::RefiningMatNum);
    c.function("GetAwakenlvupNum", &PetRules::GetAwakenlvupNum)
        .function("AwakenMatNum", &PetRules::AwakenMatNum)
        .function("GetAwakenReturnNum", &PetRules::GetAwakenReturnNum);
    c.function("GetTalentPageReturnDiamond", &PetRules::GetTalentPageReturnDiamond);
    // With all set, the larger shares are returned, as for an exiled pet; otherwise the smaller
    // ones of a pet that was fed.
    c.function(
        "PetReturnRecruitStone", +[](Pet pet, bool all) { return PetRules::PetReturnRecruitStone(*pet, all); });
    c.function(
        "PetReturnLvupStone", +[](Pet pet, bool all) { return PetRules::PetReturnLvupStone(*pet, all); });
    c.function(
        "ExileReturnNum", +[](Pet pet) { return PetRules::ExileReturnNum(*pet); });
    c.function(
        "ResetReturnNum", +[](Pet pet) { return PetRules::ResetReturnNum(*pet); });
}
