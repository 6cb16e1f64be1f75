/*
 * Looks after the pets: recruits first, so that newcomers take part in the ranking, then fields
 * the best, levels them all as far as possible and collects the rewards for complete groups.
 */
#include "tools/playtest/road/Menagerie.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Pets.h"
#include "game/player/CNetSys.h"
#include "twins/heroes.h"

namespace Menagerie {
namespace {
constexpr std::uint32_t placeLevels[PetRules::places] = {0, PetRules::PetAssist1UnlockLevel,
                                                         PetRules::PetAssist2UnlockLevel};
constexpr int keptWhistles = 20;

// He saves up for a new kind that is on offer, and else calls others.
void Recruit() {
    for (;;) {
        for (int index = 0; index < Net().GetRecruitPets().Count(); ++index) {
            const auto offer = Net().GetRecruitPetByIndex(index);
            if (offer->taked || Net().PetUnlock(offer->one->pet_id)) continue;
            if (Net().GetNum(AppHelper::PetStone) >= offer->cost) Net().RecruitPet(index);
        }
        const auto isWanted = [](const auto& offer) { return !Net().PetUnlock(offer->one->pet_id); };
        // Stops while a kind that he lacks is still on offer, because a refresh would lose it, or
        // when fewer than 20 stones are left.
        if (std::ranges::any_of(Net().GetRecruitPets(), isWanted) || Net().GetNum(AppHelper::PetStone) < keptWhistles)
            return;
        Net().FreshPetRecruitPool(false, AppHelper::PetStone, PetRules::RefreshCost());
    }
}
}  // namespace

void Keep() {
    Recruit();
    PetList pets = Net().GetPets();
    // Best first: quality decides, then level, then pet_id, so equal pets keep a settled order.
    std::ranges::sort(pets, std::greater(),
                      [](const auto& pet) { return std::tuple(pet->quality, pet->level, pet->pet_id); });
    for (int place = 0; const Rec<SGPetOneCS>& pet : pets) {
        // place goes on counting past the last place, so the bound must be tested before
        // placeLevels is read.
        const bool hasPlace = place < PetRules::places && Net().GetLevel() >= placeLevels[place];
        if (hasPlace && Net().GetPetDeployIndex(pet->id) != place) Net().PetFightComeIn(place, pet->id);
        // The condition does the work; a refused level ends the loop.
        while (Net().PetLvupRed(pet->id) && Net().PetLevelup(pet->id)) {
        }
        ++place;
    }
    // index counts skipped rows too, since the reward is asked for by position and not by id.
    for (int index = 0; const Rec<ResPetConnData>& friends : PetRules::resPetConns()) {
        if (Net().PetConnComplete(*friends) && !Net().PetConnRewardGetted(friends->id)) Net().GetPetConnRewards(index);
        ++index;
    }
}
}  // namespace Menagerie
