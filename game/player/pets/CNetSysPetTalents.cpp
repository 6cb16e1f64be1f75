// A pet's talent pages, refining, awakening and skins. Every page has a talent for each hole, at the hole's level.
#include "game/core/names/SharedText.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Pets.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/pets/PetTexts.h"

namespace {
constexpr int unlockedByAwakening = 1;  // PetSkinData::unlock_type

// So many talents beside those held. When there are not as many, the player is told and the answer is empty.
std::optional<PetTalents> DrawTalents(const SGPetOneCS& pet, int count, const List<std::uint32_t>& held) {
    const Rec<ResPetData> row = PetRules::GetResPet(pet.pet_id);
    PetTalents drawn = row ? PetRules::GetMoreTalents(count, held, *row) : PetTalents();
    if (drawn.Count() == count) return drawn;
    MessageTipSys::ShowMessage(PetText::noTalentLeft);
    return {};
}

// Looks at the current page alone and answers -1 when the talent is not on it.
int FindHole(const SGPetOneCS& pet, std::uint32_t talentid) {
    const PetTalents& talents = pet.Get_Talents();
    const auto found = std::ranges::find_if(talents, [&](const auto& talent) { return talent->id == talentid; });
    return found != talents.end() ? int(found - talents.begin()) : -1;
}

bool HasTwice(const PetTalents& talents) {
    const List<std::uint32_t> ids = PetRules::IdsOf(talents);
    return std::set(ids.begin(), ids.end()).size() != ids.size();
}

// The second awakening opens the second skin, the third the third.
void UnlockSkins(SGPetOneCS& pet) {
    const Rec<ResPetSkinData> row = PetRules::GetSkin(pet.pet_id);
    for (int i = 0; row && i < row->skins.Count(); ++i) {
        const PetSkinData& skin = row->skins[i];
        const bool earned = !skin.default_unlock && skin.unlock_type == unlockedByAwakening;
        // With the second and third skin earned by awakening and a count of 1: awaken_level 1
        // changes nothing, since 1 is not below 1. Level 2 lifts the count to 2 at i = 1 and stops
        // there. Level 3 passes i = 1 with 2 and reaches 3 at i = 2.
        if (earned && pet.skin_unlock_topnum < pet.awaken_level) pet.skin_unlock_topnum = i + 1;
    }
}
}  // namespace

int CNetSys::GetPetTalentLevel(const SGPetOneCS& pet, std::uint32_t talentid) {
    const int hole = FindHole(pet, talentid);
    // A talent that is not on the page counts as level 1, the level of a new one.
    return hole >= 0 ? pet.Get_Talents()[hole]->level : 1;
}

void CNetSys::AddPetTalentPage(std::int64_t uid) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet) return;
    // The number that the new page will have, which also sets its price: a pet with one page buys
    // number 2.
    const int number = pet->pages.Count() + 1;
    if (number > PetRules::TalentPageMax)
        return MessageTipSys::ShowMessage(PetText::mostPages, {PetRules::TalentPageMax});
    // The answer comes later, so the question carries the id and the page number, not the pet, and
    // BuyPetTalentPage looks the pet up again.
    AbovePlayer::Get().Ask(
        Format(GameItemHelper::GetPageValue(SharedText::pagePrice), PetRules::AddTalentPageCost(number)),
        [uid, number] { Instance()->BuyPetTalentPage(uid, number); }, {});
}

// Only the page whose price the player has seen.
void CNetSys::BuyPetTalentPage(std::int64_t uid, int number) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    // If a page was added since the question, the number no longer fits. A late or repeated answer
    // then ends here and does not buy the next page at another price.
    if (!pet || pet->pages.Count() + 1 != number) return;
    // Drawn before the payment, so a species with too few talents costs the player nothing. As
    // many are needed as the pet has holes.
    const std::optional<PetTalents> talents = DrawTalents(*pet, pet->holeLevels.Count(), {});
    if (!talents || !Pay({{AppHelper::gold_stone, PetRules::AddTalentPageCost(number)}}, PetText::noDiamonds)) return;
    auto page = Rec<SGPetTalentPageCS>::Make();
    page->talents = *talents;
    // New talents come at level 1, but the level belongs to the hole, so the new page takes over
    // what the other pages have.
    for (int hole = 0; hole < talents->Count(); ++hole) page->talents[hole]->level = pet->holeLevels[hole];
    // Read before the page is added, the count is the index that the new page is about to get.
    pet->page_index = pet->pages.Count();
    pet->pages.Add(page);
    MessageTipSys::ShowMessage(SharedText::pageBought);
    PetsChanged();
}

void CNetSys::ChangePetTalentPage(std::int64_t uid, int targetIndex) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet || targetIndex == pet->page_index) return;
    if (!Known(HasIndex(pet->pages, targetIndex), "talent page of the pet", targetIndex)) return;
    pet->page_index = targetIndex;
    MessageTipSys::ShowMessage(SharedText::pageChosen, {targetIndex + 1});
    PetsChanged();
}

std::optional<PetTalents> CNetSys::PetRefining(std::int64_t uid, List<std::uint32_t> locked,
                                               List<std::uint32_t> refreshed, int costNum) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet || costNum < 0) return {};
    // Every talent of the current page must be named as locked or refreshed. A request made for
    // another page fails here, before anything is drawn or paid.
    for (const Rec<SGPetTalentOneCS>& talent : pet->Get_Talents())
        if (!locked.Contains(talent->id) && !refreshed.Contains(talent->id)) return {};
    // Just the locked talents are excluded, so a refreshed one can be drawn again. The pet itself
    // is not changed: the draw goes back to the caller and takes effect through
    // RefiningResultKeep.
    std::optional<PetTalents> drawn = DrawTalents(*pet, refreshed.Count(), locked);
    if (!drawn || !Pay({{AppHelper::PetRefiningStone, costNum}}, PetText::noRefiningStones)) return {};
    // Result and request go by place: the new talent at i shows the level of refreshed[i], so both
    // lists must keep their order.
    for (int i = 0; i < refreshed.Count(); ++i) (*drawn)[i]->level = GetPetTalentLevel(*pet, refreshed[i]);
    return drawn;
}

void CNetSys::RefiningResultKeep(std::int64_t uid, List<std::uint32_t> refreshed, PetTalents result,
                                 std::function<void()> callback) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    const auto isTalent = [](const Rec<SGPetTalentOneCS>& one) { return one && PetRules::Talent(one->id); };
    // result[i] replaces refreshed[i], so the lists must be equally long, and an entry that is
    // null or no talent refuses the whole result.
    if (!pet || refreshed.size() != result.size() || !std::ranges::all_of(result, isTalent)) return;
    // The work is done on a copy of the list, where entries are replaced and not altered, so a
    // refusal further down leaves the pet as it was.
    PetTalents page = pet->Get_Talents();
    for (int i = 0; i < refreshed.Count(); ++i) {
        const int hole = FindHole(*pet, refreshed[i]);
        if (hole < 0) continue;
        page[hole] = result[i]->Clone();
        // The level is taken from the hole, whatever level the handed-in result carries.
        page[hole]->level = pet->holeLevels[hole];
    }
    // The player may have changed pages between the draw and the keeping, so a new talent can meet
    // the same one already held.
    if (HasTwice(page)) return Log::Warning("refused: the pet would have a talent twice");
    pet->Get_Talents() = page;
    LocalSaveRolePlayerCS();
    // Not E_Pet, upon which the page forgets its locks.
    Announce(Pb::CNetMsgID::E_UpdatePet);
    MessageTipSys::ShowMessage(PetText::refined);
    if (callback) callback();
}

void CNetSys::PetAwaken(std::int64_t uid) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet) return;
    const Rec<ResPetAwakenData> row = PetRules::GetNextAwakening(*pet);
    if (!row) return MessageTipSys::ShowMessage(PetText::fullyAwake);
    // The price follows from awaken_level, so it is paid before that goes up.
    if (!Pay(PetRules::GetAwakenCost(*pet), PetText::noAwakenStones)) return;
    pet->awaken = true;
    ++pet->awaken_level;
    pet->extra_bonus_awaken = row->extraBonus;
    PetRules::AwakenSkill(*pet, *row);
    // Rows with skillPos 0 concern talents and not skills; AwakenSkill above does nothing for
    // them. addTalentNum is the new total of holes, not an amount to add.
    if (row->skillPos == 0 && row->addTalentNum != 0) {
        pet->talentNum = row->addTalentNum;
        // The hole that awakening grants costs no star. Stars that had found no use before are
        // spent afterwards, since the new hole gives them something to raise.
        PetRules::OpenTalent(*pet);
        PetRules::SpendStars(*pet);
    }
    UnlockSkins(*pet);
    MessageTipSys::ShowMessage(PetText::awakened);
    PetsChanged();
}

void CNetSys::ChangeSkin(std::int64_t uid, int skinIndex) {
    const Rec<SGPetOneCS> pet = GetPetByUniqueID(uid);
    if (!pet || skinIndex < 0 || skinIndex >= pet->skin_unlock_topnum) return;
    pet->skin_index = skinIndex;
    MessageTipSys::ShowMessage(PetText::skinChanged);
    PetsChanged();
}
