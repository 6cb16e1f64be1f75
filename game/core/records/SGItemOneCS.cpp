/*
 * Copies and exchanges the contents of items, never the references to them, so whoever holds an
 * item sees its new data.
 */
#include "game/core/records/SGItemOneCS.h"

#include "game/core/records/DescribeTwin.h"
#include "twins/SGUtils.h"

void DescribeOperations(Class<SGItemOneCS>& c) {
    c.function("CloneItemData", &SGItemOneCS::CloneItemData)
        .function("CloneItemOne", &SGItemOneCS::CloneItemOne)
        .function("SwapItems", &SGItemOneCS::SwapItems);
}

// Neither may be null. The clone comes first, so the target gets nested objects of its own.
void SGItemOneCS::CloneItemData(const Rec<SGItemOneCS>& target, const Rec<SGItemOneCS>& source) {
    *target = *SGUtils::Clone(*source);
}

Rec<SGItemOneCS> SGItemOneCS::CloneItemOne(const Rec<SGItemOneCS>& source) {
    return source ? SGUtils::Clone(*source) : nullptr;
}

void SGItemOneCS::SwapItems(const Rec<SGItemOneCS>& first, const Rec<SGItemOneCS>& second) {
    if (first != second) std::swap(*first, *second);
}
