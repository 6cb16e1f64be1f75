#pragma once
// An equipment slot and a skill page as earlier versions kept them.
#include "twins/heroes.h"

struct SGSkillDataCS : SGSkillDataCSData {
    // Without the suit it belongs to.
    Rec<SGSkillDataCS> Clone() const;
    void UpdateData(const Rec<SGSkillDataCS>& data);
};

struct SGSlotDataCS : SGSlotDataCSData {
    Rec<SGSlotDataCS> Clone(bool gem, bool skill) const;
    void UpdateOneData(const Rec<SGSlotDataCS>& data, bool updateGem);
    void UpdateData(const Rec<SGSlotDataCS>& data, bool updateGem, bool updateOne);
};
