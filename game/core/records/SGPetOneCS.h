#pragma once
// One pet and one talent of a pet, with the values that the pet rules read.
#include "twins/pets.h"

template <class T>
class Class;

struct SGPetTalentOneCS : SGPetTalentOneCSData {
    Rec<SGPetTalentOneCS> Clone() const { return Rec<SGPetTalentOneCS>::Make(*this); }
};

struct SGPetOneCS : SGPetOneCSData {
    int inherit() const;  // percentage of its properties that it passes on
    float bonus() const;
    // Talents of the current page, the page's own list; an empty one that nobody keeps when there is no such page.
    List<Rec<SGPetTalentOneCS>>& Get_Talents() const;
    Rec<SGPetOneCS> Clone() const;  // at every depth, without the talents of earlier versions

    static void Describe(Class<SGPetOneCS>& c);
};
