#include <gtest/gtest.h>

#include "engine/scene/Describe.h"
#include "game/core/types/SGAttrInfo.h"

TEST(RulesInScripts, AttributesAndFixedIdsHaveTheirNames) {
    SGAttrInfo attr;
    const ClassInfo* info = Classes::Find("SGAttrInfo");
    ASSERT_TRUE(info);
    EXPECT_EQ(info->fields.size(), 209u);
    const Member castNum = FindMember(*info, &attr, "castNum");
    castNum.field->set(castNum.self, Value(2.9));
    EXPECT_EQ(attr.castNum, 2);
    EXPECT_EQ(*Classes::FindEnum("SGAttrEnum")->Find("E_ballRedMin"), 209);
    EXPECT_EQ(*Classes::FindEnum("SGTriggerEnum")->Find("E_hitTgt"), 4);
    const auto& constants = Classes::Find("AppHelper")->constants;
    EXPECT_TRUE(std::any_of(constants.begin(), constants.end(), [](const auto& constant) {
        return constant.first == "chaos_stone_3" && constant.second.AsWhole() == 212009;
    }));
}
