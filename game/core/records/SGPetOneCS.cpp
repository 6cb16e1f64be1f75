/*
 * Derives a pet's values from its fields on each call, so they need no updating, and shows them to
 * scripts as read-only.
 */
#include "game/core/records/SGPetOneCS.h"

#include "engine/scene/Describe.h"
#include "game/core/names/Qualities.h"
#include "twins/SGUtils.h"

int SGPetOneCS::inherit() const {
    return quality >= Qualities::green && quality <= Qualities::orange ? 70 + quality * 5 : 75;
}

float SGPetOneCS::bonus() const {
    // Level 11, quality 4, two stars and one awakening give 1 + 4 + 0.8 + 1 = 6.8.
    return float(level - 1) * 0.1f + float(quality) + float(extra_bonus_star) * 0.4f + float(extra_bonus_awaken);
}

List<Rec<SGPetTalentOneCS>>& SGPetOneCS::Get_Talents() const {
    static List<Rec<SGPetTalentOneCS>> none;
    // The list is shared by all pets and callers can change it, so it is emptied before each use.
    none.clear();
    return page_index >= 0 && page_index < pages.Count() ? pages[std::size_t(page_index)]->talents : none;
}

Rec<SGPetOneCS> SGPetOneCS::Clone() const {
    Rec<SGPetOneCS> copy = SGUtils::Clone(*this);
    // Only the pet's own list is emptied; the talents in its pages stay in the copy.
    copy->talents.clear();
    return copy;
}

void SGPetOneCS::Describe(Class<SGPetOneCS>& c) {
    c.readOnly("inherit", &SGPetOneCS::inherit)
        .readOnly("bonus", &SGPetOneCS::bonus)
        .method("Clone", &SGPetOneCS::Clone)
        .readOnly("Talents", [](const SGPetOneCS& pet) { return pet.Get_Talents(); });
}
