#pragma once
// One owned skill: of the player, a pet or a legacy role.
#include "twins/pets.h"

struct SGSkillDataOneCS : SGSkillDataOneCSData {
    Rec<SGSkillDataOneCS> Clone() const { return Rec<SGSkillDataOneCS>::Make(*this); }
    void UpdateData(const Rec<SGSkillDataOneCS>& data) { *this = *data; }
};
