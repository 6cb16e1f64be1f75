// Which pets fight, what the collection lends the hero, the rewards of connections, and the red dots.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Pets.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/pets/PetOrder.h"
#include "game/player/pets/PetTexts.h"

namespace {
bool IsPlace(int index) { return index >= 0 && index < PetRules::places; }
// Place 0 is the main one and has the highest pos; each further place is one lower.
// GetPetDeployIndex turns it back with the same subtraction.
int PosOf(int index) { return PetRules::mainINT - index; }

// Takes the pets of a species out of the list, in their order.
PetList TakeSpecies(PetList& pets, std::uint32_t petid) {
    const auto isOfIt = [&](const Rec<SGPetOneCS>& pet) { return pet->pet_id == petid; };
    PetList taken;
    // The copy has to come before the erase, which drops the same pets from the list.
    std::ranges::copy_if(pets, std::back_inserter(taken), isOfIt);
    std::erase_if(pets, isOfIt);
    return taken;
}

List<SGKeyValue> ForBaseProperties(float value) {
    List<SGKeyValue> lines;
    for (const Rec<ResPetPropertyData>& property : PetRules::basePropertrices()) lines.Add({property->id, value});
    return lines;
}

}  // namespace

// Callers get a reference, so an empty list that outlives the call stands in while no player is
// loaded.
const PetList& CNetSys::GetPets() const {
    static const PetList none;
    return rolePlayerCS ? rolePlayerCS->pet->pet_pools : none;
}

Rec<SGPetOneCS> CNetSys::GetPetByUniqueID(std::int64_t uid) const {
    // Id 0 means no pet. GetPetPosId answers 0 for an empty place, so its answer can be passed on
    // here without a check.
    return uid != 0 ? RecordWith(GetPets(), &SGPetOneCS::id, uid) : nullptr;
}

Rec<SGPetOneCS> CNetSys::GetTopPetByPetid(std::uint32_t petid) const {
    Rec<SGPetOneCS> best;
    // RankOf looks at pos first, so a pet in a higher place beats a resting one with more stars.
    // Of equals, the earlier in the pool stays.
    for (const Rec<SGPetOneCS>& pet : GetPets())
        if (pet->pet_id == petid && (!best || PetOrder::RankOf(pet) < PetOrder::RankOf(best))) best = pet;
    return best;
}

Rec<SGPetOneCS> CNetSys::GetPosPet(int pos) const { return RecordWith(GetPets(), &SGPetOneCS::pos, pos); }

std::int64_t CNetSys::GetPetPosId(int pos) const {
    const Rec<SGPetOneCS> pet = GetPosPet(pos);
    return pet ? pet->id : 0;
}

Rec<SGPetOneCS> CNetSys::GetDeployPet(int index) const { return IsPlace(index) ? GetPosPet(PosOf(index)) : nullptr; }
std::int64_t CNetSys::GetDeployId(int index) const { return IsPlace(index) ? GetPetPosId(PosOf(index)) : 0; }
bool CNetSys::PetFighting(int pos) { return pos >= PetRules::assist2INT && pos <= PetRules::mainINT; }

int CNetSys::GetPetDeployIndex(std::int64_t uid) const {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    // A resting pet and an unknown id both answer noPlace, which SetPetDeployValue in turn takes
    // as the order to rest.
    return pet && PetFighting(pet->pos) ? PetRules::mainINT - pet->pos : PetRules::noPlace;
}

// Main pet first. Empty places are skipped, so an index into this queue is not a place index: with
// place 1 empty, the pet of place 2 stands at 1.
PetList CNetSys::GetFightPetQueue() const {
    PetList queue;
    for (int index = 0; index < PetRules::places; ++index)
        if (const Rec<SGPetOneCS> pet = GetDeployPet(index)) queue.Add(pet);
    return queue;
}

Rec<SGSkillDataOneCS> CNetSys::GetPetMainSkillData(std::uint32_t skillId) const {
    const Rec<SGPetOneCS> pet = GetPetMain();
    return pet ? RecordWith(pet->skills, &SGSkillDataOneCS::id, skillId) : nullptr;
}

void CNetSys::PetFightComeIn(int targetIndex, std::int64_t uid) {
    if (!Known(IsPlace(targetIndex), "pet place", targetIndex)) return;
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid), occupant = GetDeployPet(targetIndex);
    if (!pet || pet == occupant) return;
    // Two pets of one species may not fight together. The occupant is left out of the test because
    // it gives up the target place, so a pet can take over from another of its own species.
    for (const Rec<SGPetOneCS>& other : GetFightPetQueue())
        if (other != pet && other != occupant && other->pet_id == pet->pet_id)
            return MessageTipSys::ShowMessage(PetText::speciesDeployed);
    // The occupant gets the place that the newcomer leaves. This comes first, while the newcomer's
    // old index can still be read: a pet going from 2 to 0 sends the occupant of 0 to 2. If the
    // newcomer was resting, the index is noPlace and the occupant rests.
    if (occupant) SetPetDeployValue(GetPetDeployIndex(uid), occupant->id);
    SetPetDeployValue(targetIndex, uid);
    PetsChanged();
}

void CNetSys::SetPetDeployValue(int deployIndex, std::int64_t uid) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet) return;
    // Tested against the old pos, which the next line overwrites. Otherwise a main pet that leaves
    // its place would go unannounced.
    if (deployIndex == 0 || pet->pos == PetRules::mainINT) Announce(Pb::CNetMsgID::E_UpdatePet);
    pet->pos = IsPlace(deployIndex) ? PosOf(deployIndex) : 0;
}

// Parts the pets into those whose bonus counts and those whose bonus does not. With A fighting,
// another A resting, and two resting B of 5 and 3 stars but equal quality, the fighter and the
// better B count, while the second A and the lesser B do not.
PetGroups CNetSys::PetSplit() const {
    PetGroups groups;
    PetList resting;
    for (const Rec<SGPetOneCS>& pet : GetPets()) (PetFighting(pet->pos) ? groups.comeinto_fight : resting).Add(pet);
    // Resting pets of a fighting species go first. If they stayed in the list, the loop below
    // would pick the best of them and count that species twice.
    for (const Rec<SGPetOneCS>& fighter : groups.comeinto_fight)
        for (const Rec<SGPetOneCS>& pet : TakeSpecies(resting, fighter->pet_id)) groups.comeout_nofight.Add(pet);
    // Each round takes out at least the front pet, so the list empties and the loop ends.
    while (!resting.empty()) {
        PetList species = TakeSpecies(resting, resting.front()->pet_id);
        PetOrder::SortBestFirst(species);
        groups.comeinto_other.Add(species.front());
        groups.comeout_other.insert(groups.comeout_other.end(), species.begin() + 1, species.end());
    }
    return groups;
}

// A species adds its bonus once, through its fighter or its best resting pet; further copies add
// nothing. The sum is then given to each base property alike.
List<SGKeyValue> CNetSys::PetAdd() const {
    const PetGroups groups = PetSplit();
    float bonus = 0;
    for (const PetList* counted : {&groups.comeinto_fight, &groups.comeinto_other})
        for (const Rec<SGPetOneCS>& pet : *counted) bonus += pet->bonus();
    return ForBaseProperties(bonus);
}

List<SGKeyValue> CNetSys::GetPetInHerit(std::int64_t uid) const {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    return pet ? ForBaseProperties(float(pet->inherit())) : List<SGKeyValue>();
}
List<SGKeyValue> CNetSys::GetMainPetInHerit() const { return GetPetInHerit(GetPetMainId()); }

void CNetSys::GetPetConnRewards(int index) {
    if (!Known(HasIndex(PetRules::resPetConns(), index), "pet connection", index)) return;
    const ResPetConnData& connection = *PetRules::resPetConns()[index];
    if (!PetConnComplete(connection)) return MessageTipSys::ShowMessage(PetText::connectionIncomplete);
    if (PetConnRewardGetted(connection.id)) return MessageTipSys::ShowMessage(PetText::connectionTaken);
    // A connection without an entry in pet_books counts as not taken, so the entry may have to be
    // made here. Once it is marked, PetConnRewardGetted turns away a second claim.
    FindOrAdd(rolePlayerCS->pet->pet_books, &SGPetBookCS::releate_id, connection.id)->taked = true;
    AddItems(connection.rewards, true);
    LocalSaveBagData();
    PetsChanged();
}

// Asks for species that were unlocked, not for pets still owned. Feeding or exiling a pet leaves
// unlock_petids as it is, so a complete connection stays complete.
bool CNetSys::PetConnComplete(const ResPetConnData& connection) const {
    return std::ranges::all_of(connection.pet_ids, [this](std::uint32_t petid) { return PetUnlock(petid); });
}

bool CNetSys::PetConnRewardGetted(std::uint32_t connid) const {
    const Rec<SGPetBookCS> entry = RecordWith(rolePlayerCS->pet->pet_books, &SGPetBookCS::releate_id, connid);
    return entry && entry->taked;
}

bool CNetSys::PetLvupRed(std::int64_t uid) const {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    return pet && pet->level < PetRules::LevelMax && !GetShortItem(PetRules::GetLevelupCost(*pet));
}

// The dot needs all three: room below the star limit, a talent still to open or raise, and a pet
// that could be fed.
bool CNetSys::PetStarupRed(std::int64_t uid) const {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    return pet && pet->star < PetRules::StarLimit(pet->quality) && !FullTalentFullLevel(*pet) &&
           !GetStarupMaterialPet(uid).empty();
}

bool CNetSys::PetRefiningRed(std::int64_t uid) const {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    // Measured against the price with no talent locked; each lock adds to it.
    return pet && pet->star >= PetRules::PetStarMax &&
           GetItemNum(AppHelper::PetRefiningStone) >= PetRules::RefiningMatNum(0);
}

bool CNetSys::PetAwakenRed(std::int64_t uid) const {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    return pet && pet->quality >= PetRules::HighQuality && pet->star >= PetRules::PetStarMax &&
           PetRules::GetNextAwakening(*pet) && !GetShortItem(PetRules::GetAwakenCost(*pet));
}

bool CNetSys::PetRed(std::int64_t uid) const {
    return PetLvupRed(uid) || PetStarupRed(uid) || PetRefiningRed(uid) || PetAwakenRed(uid);
}

bool CNetSys::PetLstred() const {
    return std::ranges::any_of(GetPets(), [this](auto& pet) { return PetRed(pet->id); });
}

bool CNetSys::PetRecruitRed() const { return GetAdCounter(AdCounter::PetFreeLastNum) > 0; }

// Uses the same two tests as GetPetConnRewards, so the dot shows when a reward can be taken.
bool CNetSys::PetrelationRed() const {
    return std::ranges::any_of(PetRules::resPetConns(), [this](auto& connection) {
        return PetConnComplete(*connection) && !PetConnRewardGetted(connection->id);
    });
}

bool CNetSys::PetRed() const { return PetLstred() || PetRecruitRed() || PetrelationRed(); }
