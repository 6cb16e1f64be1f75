#pragma once
// One equipment slot of a role player, and its skill page. Several role players may wear the same piece: each slot
// holds a copy of its own and keeps its own skills on it.
#include "twins/heroes.h"

struct SGSkillDetailDataCS : SGSkillDetailDataCSData {
    Rec<SGSkillDetailDataCS> Clone() const { return Rec<SGSkillDetailDataCS>::Make(*this); }
    void UpdateData(const Rec<SGSkillDetailDataCS>& data) { *this = *data; }
};

struct SGRoleSlotDataCS : SGRoleSlotDataCSData {
    // The same slot for another role player; without `gem` or `skill` it keeps those of a fresh slot.
    Rec<SGRoleSlotDataCS> Clone(int index, bool gem, bool skill) const;
    // Takes over a copy of the item in `data`, but keeps the skills that this slot has on its own.
    void UpdateOneData(const Rec<SGRoleSlotDataCS>& data, bool resetSkill);
    // Builds the skill page anew from the item, with `mainid` as the main skill when `resetMain` is set.
    void ResetSkillLst(bool resetMain, int mainid);
};
