/*
 * Works out what pets cost, give back and grow into, from config values and the tables of species,
 * properties, awakenings and skins. Draws go by weight: a pet's quality is drawn before its
 * species, and a talent comes from those that the species allows and the held ones do not exclude.
 * A hole's level stands in holeLevels and again in its talent on each page, so opening and raising
 * change all pages together. Stars carry no mark of being spent: SpendStars compares them with
 * what the holes show, so stars and talentNum must be changed before it is called.
 */
#include "game/player/pets/PetRules.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"

namespace {
// The order matters, because the lookups below take a range from first to last: both kinds of
// talent are 2 to 3.
enum PropertyKind { baseProperty = 1, ordinaryTalent = 2, specialTalent = 3 };

constexpr int pageBasePrice = 2000, pagePriceStep = 3000;  // diamonds
constexpr int mostStars = 40, mostStarsOfHigh = 80;
constexpr int levelsInBand = 10;
constexpr int stonesPerLevel[] = {40, 60, 80, 100, 200};  // in the first band, by quality
constexpr float mostOfIt = 0.8f, resetShare = 0.9f, fedRecruitShare = 0.1f, fedLevelShare = 0.4f;

bool IsQuality(int quality) { return quality >= 1 && quality <= std::ssize(stonesPerLevel); }

// In single precision on purpose: 2340 × 0.9 is 2106 here, and 2105 in double.
int Share(int whole, float share) { return int(float(whole) * share); }

int PaidForLevels(const SGPetOneCS& pet) {
    int paid = 0;
    // Sums the steps from level 1 up to the current one, so a pet at level 1 has paid nothing and
    // one at level 3 has paid for two steps.
    for (int level = 1; level < pet.level; ++level) paid += PetRules::LvupCostNum(pet.quality, level);
    return paid;
}

List<Rec<ResPetPropertyData>> PropertiesOf(PropertyKind first, PropertyKind last) {
    List<Rec<ResPetPropertyData>> rows;
    for (const Rec<ResPetPropertyData>& row : GetAllRecord<ResPetPropertyData>())
        if (row->value_type >= first && row->value_type <= last) rows.Add(row);
    return rows;
}

Rec<ResPetPropertyData> FindProperty(std::uint32_t id, PropertyKind first, PropertyKind last) {
    const Rec<ResPetPropertyData> row = GetRecordById<ResPetPropertyData>(id);
    // An id of another kind answers null just as an unknown one does, so Talent can be used to
    // test whether an id is a talent.
    return row && row->value_type >= first && row->value_type <= last ? row : nullptr;
}

List<Rec<ResPetData>> PetsOf(int quality) {
    // A copy of the table's list, since the next line erases from it.
    List<Rec<ResPetData>> rows = PetRules::resPets();
    std::erase_if(rows, [&](const Rec<ResPetData>& row) { return row->quality != quality; });
    return rows;
}

// Of two qualities that are equally near, the lower serves.
Rec<ResPetData> AnyPetNear(int quality) {
    const Rec<ResPetData>* nearest = nullptr;
    const auto distance = [&](const Rec<ResPetData>& row) {
        // Pairs compare the distance first and the quality second. If 4 is wanted and just 3 and 5
        // exist, (1, 3) is smaller than (1, 5), so 3 serves.
        return std::pair(std::abs(row->quality - quality), row->quality);
    };
    for (const Rec<ResPetData>& row : PetRules::resPets())
        if (!nearest || distance(row) < distance(*nearest)) nearest = &row;
    // The nearest row only settles the quality; the pet is then picked among all of that quality.
    // Null comes back just for an empty table.
    return nearest ? PickAny(PetsOf((*nearest)->quality)) : nullptr;
}

int WeightFor(const ResPetData& pet, const ResPetPropertyData& talent) {
    if (talent.value_type == ordinaryTalent) return PetRules::CommonWeight;
    // A special talent has the weight that the species lists for it. One that is not listed keeps
    // 0 and is left out of the draw.
    int weight = 0;
    for (const SGKeyValue& listed : pet.spc_talent_lst)
        if (listed.id == talent.id) weight = listed.id2;
    return weight;
}

// Infers the spent stars: one for each hole beyond the first ones and those from awakening, and
// one for each level above 1. With one such hole and holes at levels 3, 1 and 2, that is 1 + 2 + 0
// + 1 = 4, so a pet with 6 stars has 2 idle.
int CountIdleStars(const SGPetOneCS& pet) {
    const int awakened = std::max(pet.talentNum - PetRules::TalentNumLimit1, 0);
    int spent = std::max(pet.holeLevels.Count() - PetRules::FirstTalents - awakened, 0);
    for (int level : pet.holeLevels) spent += level - 1;
    return std::max(pet.star - spent, 0);
}

bool RaiseAnyTalent(SGPetOneCS& pet) {
    const List<int> open = CNetSys::GetPetUnMaxTalentIndex(pet);
    if (open.empty()) return false;
    const int hole = PickAny(open);
    const int level = pet.Get_Talents()[hole]->level + 1;
    // The hole rises on every page and in holeLevels at once. If one were left out, changing pages
    // would change the level, and CountIdleStars would count wrongly.
    for (const Rec<SGPetTalentPageCS>& page : pet.pages) page->talents[hole]->level = level;
    pet.holeLevels[hole] = level;
    return true;
}
}  // namespace

const List<Rec<ResPetData>>& PetRules::resPets() { return GetAllRecord<ResPetData>(); }
const List<Rec<ResPetConnData>>& PetRules::resPetConns() { return GetAllRecord<ResPetConnData>(); }
const List<Rec<ResPetAwakenData>>& PetRules::resPetAwakens() { return GetAllRecord<ResPetAwakenData>(); }
const List<Rec<ResPetSkinData>>& PetRules::resPetSkins() { return GetAllRecord<ResPetSkinData>(); }
Rec<ResPetData> PetRules::GetResPet(std::uint32_t petid) { return GetRecordById<ResPetData>(petid); }
bool PetRules::PetExist(std::uint32_t petid) { return bool(GetResPet(petid)); }
List<Rec<ResPetData>> PetRules::GetAllTopPets() { return PetsOf(Top_Quality); }
Rec<ResPetConnData> PetRules::GetConnByUid(std::uint32_t connid) { return GetRecordById<ResPetConnData>(connid); }
Rec<ResPetSkinData> PetRules::GetSkin(std::uint32_t petid) { return GetRecordById<ResPetSkinData>(petid); }

std::uint32_t PetRules::GetModelId(const SGPetOneCS& pet) {
    const Rec<ResPetSkinData> row = GetSkin(pet.pet_id);
    // A pet whose species has no skin row, or whose skin_index is outside it, falls back to the
    // model of the species, and to 0 if that is gone too.
    if (row && HasIndex(row->skins, pet.skin_index)) return row->skins[pet.skin_index].model_id;
    const Rec<ResPetData> species = GetResPet(pet.pet_id);
    return species ? species->res_id : 0;
}

List<std::uint32_t> PetRules::GetPetSkills(std::uint32_t petid) {
    const Rec<ResPetData> row = GetResPet(petid);
    return row ? row->skills : List<std::uint32_t>();
}

List<Rec<SGSkillDataOneCS>> PetRules::GetPetBaseSkill(std::uint32_t petid) {
    List<Rec<SGSkillDataOneCS>> skills;
    for (std::uint32_t id : GetPetSkills(petid)) {
        auto skill = Rec<SGSkillDataOneCS>::Make();
        skill->id = id;
        skill->level = skill->quality = 1;
        skill->valid = true;
        skills.Add(skill);
    }
    return skills;
}

List<Rec<ResPetPropertyData>> PetRules::basePropertrices() { return PropertiesOf(baseProperty, baseProperty); }
List<Rec<ResPetPropertyData>> PetRules::petPropertrices() { return PropertiesOf(ordinaryTalent, ordinaryTalent); }
List<Rec<ResPetPropertyData>> PetRules::spcPropertrices() { return PropertiesOf(specialTalent, specialTalent); }
List<Rec<ResPetPropertyData>> PetRules::showupPropertrices() { return PropertiesOf(ordinaryTalent, specialTalent); }
Rec<ResPetPropertyData> PetRules::Property(std::uint32_t id) { return FindProperty(id, baseProperty, baseProperty); }
Rec<ResPetPropertyData> PetRules::Talent(std::uint32_t id) { return FindProperty(id, ordinaryTalent, specialTalent); }
Rec<ResPetPropertyData> PetRules::SpcProperty(std::uint32_t id) {
    return FindProperty(id, specialTalent, specialTalent);
}

int PetRules::GetRandomInt(std::span<const Weight> weights) {
    int total = 0;
    // Negative weights count as 0, so they can't shrink the total.
    for (const Weight& entry : weights) total += std::max(entry.weight, 0);
    const int picked = PickByWeight(weights, Random::Range(0, total) + 1, [](const Weight& w) { return w.weight; });
    // When nothing could be picked, the answer is 1. Callers that need to tell this apart must
    // check for an empty list first.
    return picked >= 0 ? weights[picked].key : 1;
}

Rec<ResPetData> PetRules::GetRandomPet() { return AnyPetNear(GetRandomInt(petqualityweightMap)); }

Rec<ResPetData> PetRules::GetTopQualityPet(std::uint32_t petid) {
    const Rec<ResPetData> named = GetResPet(petid);
    // A species given by id is used whatever its quality; without one, any pet of the top quality
    // or the nearest to it.
    return named ? named : AnyPetNear(Top_Quality);
}

int PetRules::GetRandomTalentQuality() { return GetRandomInt(weightTalentQuality); }

std::uint32_t PetRules::GetRandomTalentOneWithWeight(const List<std::uint32_t>& ignorelst, const ResPetData& pet) {
    // Talents of one mutex_group exclude each other. Group 0 means no group, so it is not
    // collected; otherwise one ungrouped talent would shut out all the others.
    List<int> takenGroups;
    for (std::uint32_t id : ignorelst)
        if (const Rec<ResPetPropertyData> held = Talent(id); held && held->mutex_group != 0)
            takenGroups.Add(held->mutex_group);
    List<Weight> open;
    for (const Rec<ResPetPropertyData>& talent : showupPropertrices()) {
        if (ignorelst.Contains(talent->id) || takenGroups.Contains(talent->mutex_group)) continue;
        if (const int weight = WeightFor(pet, *talent); weight > 0) open.Add({int(talent->id), weight});
    }
    // The empty case is caught here because GetRandomInt would answer 1, which would pass for a
    // talent id. GetOneTalent reads 0 as nothing left.
    return open.empty() ? 0 : std::uint32_t(GetRandomInt(open));
}

Rec<SGPetTalentOneCS> PetRules::GetOneTalent(const List<std::uint32_t>& ignorelst, const ResPetData& pet) {
    const std::uint32_t id = GetRandomTalentOneWithWeight(ignorelst, pet);
    if (id == 0) return nullptr;
    auto talent = Rec<SGPetTalentOneCS>::Make();
    talent->id = id;
    talent->level = 1;
    talent->quality = GetRandomTalentQuality();
    return talent;
}

PetTalents PetRules::GetNewPageTalent(int num, const ResPetData& pet) { return GetMoreTalents(num, {}, pet); }
PetTalents PetRules::GetTwoTalent(const ResPetData& pet) { return GetNewPageTalent(2, pet); }

PetTalents PetRules::GetMoreTalents(int num, List<std::uint32_t> held, const ResPetData& pet) {
    PetTalents talents;
    while (talents.Count() < num) {
        const Rec<SGPetTalentOneCS> talent = GetOneTalent(held, pet);
        // The species has run out, so fewer than num come back; callers that need the full number
        // have to count.
        if (!talent) break;
        // Each draw joins the held ones, so the next can repeat neither the talent nor its group.
        // The list is the function's own copy, and the caller's stays as it is.
        held.Add(talent->id);
        talents.Add(talent);
    }
    return talents;
}

// Within a band of ten levels every level costs so much more than the last; each band adds that step once more.
int PetRules::LvupCostNum(int quality, int currentLevel) {
    constexpr int firstLevelCost = 100;  // of every quality that can be recruited
    // An unknown quality pays the price of the first.
    const int step = stonesPerLevel[IsQuality(quality) ? quality - 1 : 0];
    // Levels 1 to 10 are band 1, 11 to 20 band 2. With a step of 40, level 10 gives 40 × 1 × 10 =
    // 400, level 11 gives 40 × 2 × (11 - 5) = 480 and level 12 gives 560, so the rise doubles
    // without a jump between the bands.
    const int band = (currentLevel + levelsInBand - 1) / levelsInBand;
    const int cost = step * band * (currentLevel - levelsInBand / 2 * (band - 1));
    // Moves the whole row so that level 1 costs 100 whatever the step: 40 + 100 - 40, or 60 + 100
    // - 60.
    return quality <= Top_Quality ? cost + firstLevelCost - step : cost;
}

int PetRules::ResetCost(int quality) { return quality * Config(ConfigId::petResetPrice); }
// Takes the number of the page being bought: the second costs 2000 + 3000 × 2 = 8000, the third
// 11000.
int PetRules::AddTalentPageCost(int pageNumber) { return pageBasePrice + pagePriceStep * pageNumber; }
int PetRules::RefiningMatNum(int locked) {
    return Config(ConfigId::petRefiningPrice) + locked * Config(ConfigId::petLockPrice);
}
int PetRules::GetAwakenlvupNum(int tolevel) { return 2 * tolevel + 1; }
// The price of the next awakening: from level 0 it is 2 × 1 + 1 = 3 stones, from level 1 it is 5.
int PetRules::AwakenMatNum(int awakenlevel) { return GetAwakenlvupNum(awakenlevel + 1); }
int PetRules::RefreshCost() { return Config(ConfigId::petRefreshPrice); }
int PetRules::StarLimit(int quality) { return quality >= HighQuality ? mostStarsOfHigh : mostStars; }
int PetRules::StarGain(const SGPetOneCS& pet, const SGPetOneCS& material) {
    // A material without stars still gives one. The gain stops at the limit: a pet at 38 of 40
    // that is fed one with 5 stars gains 2. A pet already at or over the limit gains 0.
    return std::clamp(StarLimit(pet.quality) - pet.star, 0, std::max(material.star, 1));
}

int PetRules::PetReturnRecruitStone(const SGPetOneCS& pet, bool returnall) {
    const Rec<ResPetData> row = GetResPet(pet.pet_id);
    return row ? Share(row->cost, returnall ? mostOfIt : fedRecruitShare) : 0;
}

int PetRules::PetReturnLvupStone(const SGPetOneCS& pet, bool returnall) {
    // The config ids of these amounts must follow each other in the order of the qualities,
    // starting with firstPetReturn. This part is added whole; the share applies to what the levels
    // cost.
    const int base = IsQuality(pet.quality) ? Config(ConfigId::firstPetReturn + pet.quality - 1) : 0;
    return base + Share(PaidForLevels(pet), returnall ? mostOfIt : fedLevelShare);
}

int PetRules::ExileReturnNum(const SGPetOneCS& pet) { return PetReturnLvupStone(pet, true); }
// Unlike exile, a reset returns no amount for the quality, since the player keeps the pet.
int PetRules::ResetReturnNum(const SGPetOneCS& pet) { return Share(PaidForLevels(pet), resetShare); }

int PetRules::GetAwakenReturnNum(int currentlevel) {
    int paid = 0;
    for (int level = 1; level <= currentlevel; ++level) paid += GetAwakenlvupNum(level);
    // The share is taken from the sum and cut once: at level 2, 3 + 5 = 8 stones were paid and 6
    // come back.
    return Share(paid, mostOfIt);
}

int PetRules::GetTalentPageReturnDiamond(int allPageNum) {
    int paid = 0;
    // Starts at the second page because the first comes with the pet. Diamonds return in full:
    // three pages give 8000 + 11000 = 19000.
    for (int page = 2; page <= allPageNum; ++page) paid += AddTalentPageCost(page);
    return paid;
}

// returnall changes the shares of recruit and level stones; awakening stones and diamonds are the
// same either way. Lines that come to nothing are taken out before the list is given back.
List<SGReward> PetRules::GetReturns(const SGPetOneCS& pet, bool returnall) {
    List<SGReward> returns = {{AppHelper::PetStone, PetReturnRecruitStone(pet, returnall)},
                              {AppHelper::PetLvupStone, PetReturnLvupStone(pet, returnall)},
                              {AppHelper::PetAwakenStone, pet.awaken ? GetAwakenReturnNum(pet.awaken_level) : 0},
                              {AppHelper::gold_stone, GetTalentPageReturnDiamond(pet.pages.Count())}};
    std::erase_if(returns, [](const SGReward& line) { return line.count <= 0; });
    return returns;
}

List<SGReward> PetRules::GetLevelupCost(const SGPetOneCS& pet) {
    return {{AppHelper::PetLvupStone, LvupCostNum(pet.quality, pet.level)}};
}
List<SGReward> PetRules::GetAwakenCost(const SGPetOneCS& pet) {
    return {{AppHelper::PetAwakenStone, AwakenMatNum(pet.awaken_level)}};
}

Rec<ResPetAwakenData> PetRules::GetNextAwakening(const SGPetOneCS& pet) {
    // awaken_level counts the awakenings done, so it is also the index of the next row. Both the
    // fixed limit and the length of the table end the series.
    const bool more = pet.awaken_level >= 0 && pet.awaken_level < std::min(awaken_level_max, resPetAwakens().Count());
    return more ? resPetAwakens()[pet.awaken_level] : nullptr;
}

List<std::uint32_t> PetRules::IdsOf(const PetTalents& talents) {
    List<std::uint32_t> ids;
    for (const Rec<SGPetTalentOneCS>& talent : talents) ids.Add(talent->id);
    return ids;
}

bool PetRules::OpenTalent(SGPetOneCS& pet) {
    const Rec<ResPetData> row = GetResPet(pet.pet_id);
    if (!row) return false;
    PetTalents drawn;
    // Each page excludes its own talents alone, so two pages may hold the same one.
    for (const Rec<SGPetTalentPageCS>& page : pet.pages) drawn.Add(GetOneTalent(IdsOf(page->talents), *row));
    // All pages are drawn for before any is changed. If one finds nothing, the pet stays as it
    // was, since a hole on just some pages would break the match with holeLevels.
    if (drawn.Contains(nullptr)) return false;
    for (int page = 0; page < drawn.Count(); ++page) pet.pages[page]->talents.Add(drawn[page]);
    pet.holeLevels.Add(1);
    return true;
}

bool PetRules::SpendStars(SGPetOneCS& pet) {
    // The idle stars are counted once, and each turn uses up one of them by opening a hole or
    // raising a talent.
    for (int stars = CountIdleStars(pet); stars > 0; --stars) {
        // Opening goes before raising. When no talent can be drawn for the hole, the star raises
        // one instead.
        const bool opened = pet.Get_Talents().Count() < pet.talentNum && OpenTalent(pet);
        // Stars without a use are not lost: they stay idle in the count and are tried again at the
        // next call.
        if (!opened && !RaiseAnyTalent(pet)) return false;
    }
    return true;
}

void PetRules::AwakenSkill(SGPetOneCS& pet, const ResPetAwakenData& row) {
    const List<std::uint32_t> ids = GetPetSkills(pet.pet_id);
    // skillPos counts from 1, and 0 marks a row that is not about a skill.
    if (row.skillPos < 1 || row.skillPos > ids.Count()) return;
    // The level is set and not added to, so ResetSkills can apply the same rows again and arrive
    // at the same levels.
    for (const Rec<SGSkillDataOneCS>& skill : pet.skills)
        if (skill->id == ids[row.skillPos - 1]) skill->level = std::uint32_t(row.skillLv);
}

PetRules::TalentGroups PetRules::GetTalentGroups(const SGPetOneCS& pet, SkillTargetTypeEnum receiver) {
    TalentGroups groups;
    for (const Rec<SGPetTalentOneCS>& talent : pet.Get_Talents()) {
        const auto property = talent->id ? FindRow<ResPetPropertyData>("pet property", talent->id) : nullptr;
        if (!property) continue;
        for (const Rec<ResGroupData>& group : property->buffGroup) {
            // A group meant for self and friend reaches whichever receiver is asked for, so it
            // turns up in the answer for both.
            const bool reaches = group->tgtType == receiver || group->tgtType == SkillTargetTypeEnum::E_SelfAndFriend;
            // Groups that wait for a trigger are left out. The value depends on the talent's level
            // as well as its quality.
            if (reaches && group->id != 0 && group->trigger == SGTriggerEnum::E_none)
                groups.Add({group, group->Getvalue(talent->level, talent->quality)});
        }
    }
    return groups;
}
