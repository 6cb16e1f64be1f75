/*
 * Copies slots and skill pages, updates them from others of their kind, and makes these operations
 * known to scripts. An update given null changes nothing.
 */
#include "game/core/records/SGSlotDataCS.h"

#include "game/core/records/DescribeTwin.h"
#include "twins/SGUtils.h"

void DescribeOperations(Class<SGSkillDataCS>& c) {
    c.method("Clone", &SGSkillDataCS::Clone).method("UpdateData", &SGSkillDataCS::UpdateData);
}

void DescribeOperations(Class<SGSlotDataCS>& c) {
    c.method("Clone", &SGSlotDataCS::Clone)
        .method("UpdateOneData", &SGSlotDataCS::UpdateOneData)
        .method("UpdateData", &SGSlotDataCS::UpdateData);
}

Rec<SGSkillDataCS> SGSkillDataCS::Clone() const {
    Rec<SGSkillDataCS> copy = SGUtils::Clone(*this);
    copy->suit_index = 0;
    return copy;
}

void SGSkillDataCS::UpdateData(const Rec<SGSkillDataCS>& data) {
    if (!data) return;
    // Works on a copy, because main and suit_index are exchanged below and `data` has to stay as
    // it is.
    Rec<SGSkillDataCS> from = data->Clone();
    *main = *from->main;  // whoever holds this page's main skill sees the change
    // Keeps this page's main object and suit_index through the assignment of the whole record;
    // without that, suit_index would become the 0 that Clone sets.
    from->main = main;
    from->suit_index = suit_index;
    *this = *from;
}

Rec<SGSlotDataCS> SGSlotDataCS::Clone(bool gem, bool skill) const {
    Rec<SGSlotDataCS> copy = SGUtils::Clone(*this);
    if (!gem) copy->gem_lst.clear();
    // Null unless a page is both wanted and there.
    copy->skill_lst = skill && skill_lst ? skill_lst->Clone() : nullptr;
    return copy;
}

void SGSlotDataCS::UpdateOneData(const Rec<SGSlotDataCS>& data, bool updateGem) {
    if (!data) return;
    one = SGItemOneCS::CloneItemOne(data->one);
    if (updateGem) gem_lst = data->gem_lst;
}

void SGSlotDataCS::UpdateData(const Rec<SGSlotDataCS>& data, bool updateGem, bool updateOne) {
    if (!data) return;
    slot = data->slot;
    level = data->level;
    suit_index = data->suit_index;
    if (updateOne) one = SGItemOneCS::CloneItemOne(data->one);
    if (updateGem) gem_lst = data->gem_lst;
}
