// New pets, and the three offers from which the player recruits them.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Pets.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/pets/PetTexts.h"

namespace {
constexpr int offers = 3;
constexpr int topOffersBeforeChosen = 6;

Rec<SGPetOneCS> MakePet(const Rec<ResPetData>& row) {
    // A missing row passes through as null, and MakeOffer passes it on in the same way.
    if (!row) return nullptr;
    auto pet = Rec<SGPetOneCS>::Make();
    pet->id = CNetSys::GenerateIntId();
    pet->pet_id = row->id;
    pet->quality = row->quality;
    // skin_unlock_topnum is a count, so 1 leaves just skin 0 to choose in ChangeSkin.
    pet->level = pet->skin_unlock_topnum = 1;
    pet->talentNum = PetRules::FirstTalents;
    pet->skills = PetRules::GetPetBaseSkill(row->id);
    auto page = Rec<SGPetTalentPageCS>::Make();
    page->talents = PetRules::GetTwoTalent(*row);
    // One level for each talent really drawn, which keeps the holes and the page equally long even
    // if fewer than two were found.
    pet->holeLevels.assign(page->talents.size(), 1);
    pet->pages.Add(page);
    return pet;
}

Rec<SGFreshPetOneCS> MakeOffer(const Rec<SGPetOneCS>& pet) {
    if (!pet) return nullptr;
    auto offer = Rec<SGFreshPetOneCS>::Make();
    offer->one = pet;
    offer->cost = PetRules::GetResPet(pet->pet_id)->cost;
    return offer;
}

bool IsTop(const Rec<SGFreshPetOneCS>& offer) { return offer->one->quality >= PetRules::Top_Quality; }
bool IsSpecies(std::uint32_t petid) { return Known(PetRules::PetExist(petid), "pet species", petid); }
}  // namespace

std::int64_t CNetSys::GenerateIntId() {
    // Drawn in a statement of its own, because two draws within one expression may run in either
    // order and a seed would then not fix the id.
    const std::uint64_t high = Random::Bits();
    const auto id = std::int64_t(high << 32 | Random::Bits());
    // A run that is given the seed of an earlier one draws that run's numbers again.
    const bool taken = Instance() && Instance()->rolePlayerCS && Instance()->GetPetByUniqueID(id);
    // 0 stands for no pet in GetPetByUniqueID, so it can't be an id. A refused number leads to a
    // fresh draw.
    return id == 0 || taken ? GenerateIntId() : id;
}

Rec<SGPetOneCS> CNetSys::GetNewPetOneCS() { return MakePet(PetRules::GetRandomPet()); }
Rec<SGPetOneCS> CNetSys::GetTopPetOneCS(std::uint32_t petid) { return MakePet(PetRules::GetTopQualityPet(petid)); }
Rec<SGFreshPetOneCS> CNetSys::GetNewFreshPetOneCS() { return MakeOffer(GetNewPetOneCS()); }
Rec<SGFreshPetOneCS> CNetSys::GetTopQualityPetOneCS(std::uint32_t petid) { return MakeOffer(GetTopPetOneCS(petid)); }

void CNetSys::FreshPetRecruitPoolOnly() {
    // With an empty table each offer would be null, and IsTop reads through the offer.
    if (PetRules::resPets().empty()) return;
    SGPetCS& pets = *rolePlayerCS->pet;
    List<Rec<SGFreshPetOneCS>>& pool = pets.recruit_pools;
    pool.clear();
    while (pool.Count() < offers) pool.Add(GetNewFreshPetOneCS());
    if (std::ranges::none_of(pool, IsTop)) {
        // Refreshes without a top pet are counted up to the limit. The next one that has none
        // either falls through and gets a top pet in place of its first offer.
        if (pets.notoppet_num < PetRules::TopQuality_NumLimit) {
            ++pets.notoppet_num;
            return;
        }
        pool.RemoveAt(0);
        pool.Add(GetTopQualityPetOneCS(0));
    }
    pets.notoppet_num = 0;
    // The old count is compared, then raised. Refreshes with a top pet find 0 to 5 and return six
    // times; the seventh finds 6 and goes on to the wish.
    if (pets.top_num++ != topOffersBeforeChosen) return;
    // The count starts anew even when no wish is set, so a wish made later waits for the next
    // round of seven.
    pets.top_num = 0;
    if (const std::uint32_t wish = GetMustPetId()) pool.back() = GetTopQualityPetOneCS(wish);
}

void CNetSys::FreshPetRecruitPool(bool isAdFresh, std::uint32_t itemId, int costNum) {
    // A refresh for an ad skips the payment. A negative price is refused before Pay can see it.
    if (!isAdFresh && (costNum < 0 || !Pay({{itemId, costNum}}, PetText::noMaterial))) return;
    FreshPetRecruitPoolOnly();
    PetsChanged();
}

void CNetSys::RecruitPet(int index) {
    const Rec<SGFreshPetOneCS> offer = Known(GetRecruitPetByIndex(index), "pet offer", index);
    // Payment is the last test, so an unknown offer or one already taken costs nothing.
    if (!offer || offer->taked || !Pay({{AppHelper::PetStone, offer->cost}}, PetText::noMaterial)) return;
    // The pool receives the offer's own pet record, and this mark keeps it from being added a
    // second time.
    offer->taked = true;
    rolePlayerCS->pet->pet_pools.Add(offer->one);
    AddUnlockPetPool(offer->one->pet_id);
    MessageTipSys::ShowMessage(PetText::recruited);
    PetsChanged();
}

const List<Rec<SGFreshPetOneCS>>& CNetSys::GetRecruitPets() const { return rolePlayerCS->pet->recruit_pools; }

Rec<SGFreshPetOneCS> CNetSys::GetRecruitPetByIndex(int index) const { return RecordAt(GetRecruitPets(), index); }

void CNetSys::AddUnlockPetPool(std::uint32_t petid) {
    if (!IsSpecies(petid)) return;
    AddOnce(rolePlayerCS->pet->unlock_petids, petid);
    LocalSaveRolePlayerCS();
}

bool CNetSys::PetUnlock(std::uint32_t petid) const { return GetUnlockPetids().Contains(petid); }
const List<std::uint32_t>& CNetSys::GetUnlockPetids() const { return rolePlayerCS->pet->unlock_petids; }
int CNetSys::PetNotTopRefreshNum() const { return rolePlayerCS->pet->notoppet_num; }
std::uint32_t CNetSys::GetMustPetId() const {
    const std::uint32_t wish = rolePlayerCS->pet->must_petid;
    return PetRules::PetExist(wish) ? wish : 0;  // one that has left the table is no wish
}

void CNetSys::MustPet(std::uint32_t petid, std::function<void()> callback) {
    // 0 is let through on purpose: it clears the wish.
    if (petid != 0 && !IsSpecies(petid)) return;
    rolePlayerCS->pet->must_petid = petid;
    LocalSaveRolePlayerCS();
    if (callback) callback();
}

void CNetSys::GMWINResetPetPool() {
    // The main pet leaves its place while it can still be found by id, so that E_UpdatePet is
    // announced before the pool is emptied.
    SetPetDeployValue(PetRules::noPlace, GetPetMainId());
    rolePlayerCS->pet->pet_pools.clear();
    rolePlayerCS->pet->pet_books.clear();
    LocalSaveRolePlayerCS();
}

void CNetSys::PetsChanged() {
    LocalSaveRolePlayerCS();
    Announce(Pb::CNetMsgID::E_Pet);
}

void CNetSys::InitPetCS() {
    // Fills the offers without a price; unlike FreshPetRecruitPool, it neither saves nor
    // announces.
    rolePlayerCS->pet->recruit_freefreshnum_today = 0;
    FreshPetRecruitPoolOnly();
}
