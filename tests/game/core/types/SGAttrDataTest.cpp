/*
 * Checks attribute access by id, arithmetic on whole attribute sets, and the parsing of tag and
 * trigger words from tables. Values travel as float while some attributes are integers, so
 * rounding and range limits matter throughout.
 */
#include "game/core/types/SGAttrData.h"

#include <gtest/gtest.h>

TEST(SGAttrData, ReadsAndWritesById) {
    SGAttrInfo attr;
    // The call returns the value passed in, although the integer field keeps only 3.
    EXPECT_EQ(SGAttrData::SetAttrValue(attr, SGAttrEnum::E_castNum, 3.9f), 3.9f);
    SGAttrData::AddAttrValue(attr, SGAttrEnum::E_castNum, 0.6f);
    // 3 + 0.6 is cut to 3; had the fraction of 3.9 survived, the sum 4.5 would give 4.
    EXPECT_EQ(attr.castNum, 3);
    SGAttrData::SetAttrValue(attr, SGAttrEnum::E_castNum, -2.7f);
    EXPECT_EQ(attr.castNum, -2);
    SGAttrData::SetAttrValue(attr, SGAttrEnum::E_ballRedMin, 1e20f);
    // Values too large for the field stop at its maximum, since converting such a float directly
    // is undefined in C++.
    EXPECT_EQ(attr.ballRedMin, INT32_MAX);

    SGAttrInfo before;
    SGAttrData::ClearAttrInfo(before, 1);
    EXPECT_EQ(before.agile10ToIceDam, 1);
    // These ids name no attribute: writes are ignored and reads give 0. The loop below confirms
    // that no 9 landed in a neighbouring field.
    for (int outside : {0, 210, -3}) {
        SGAttrData::SetAttrValue(before, SGAttrEnum(outside), 9);
        EXPECT_EQ(SGAttrData::GetAttrValue(before, SGAttrEnum(outside)), 0);
    }
    for (int id = 1; id < int(SGAttrEnum::E_AttrCount); ++id)
        EXPECT_EQ(SGAttrData::GetAttrValue(before, SGAttrEnum(id)), 1) << id;
}

TEST(SGAttrData, AddsWholeSets) {
    SGAttrInfo base, grow, sum;
    base.hp = 100, grow.hp = 0.5f;
    base.castNum = 1, grow.castNum = 2;
    // The sum is base + grow * 3: 100 + 0.5 * 3 = 101.5 and 1 + 2 * 3 = 7.
    SGAttrData::CalTabAttr(sum, base, grow, 3);
    EXPECT_EQ(sum.hp, 101.5f);
    EXPECT_EQ(sum.castNum, 7);
    // Subtracts the second operand from the first: 101.5 - 100 and 7 - 1.
    SGAttrData::CompareAttr(sum, sum, base);  // the target may be an operand
    EXPECT_EQ(sum.hp, 1.5f);
    EXPECT_EQ(sum.castNum, 6);
}

TEST(SGAttrData, ReadsTagsAndTriggers) {
    // Tags are known by their Chinese word or given as a number, with spaces allowed. Unknown
    // words and numbers too large to hold give 0, while 99 is passed through.
    struct Case {
        const char* word;
        int id;
    } tags[] = {{"剑", 8}, {"Sword", 0}, {"12", 12}, {" 7 ", 7}, {"99", 99}, {"", 0}, {"99999999999", 0}};
    for (const Case& c : tags) EXPECT_EQ(SGAttrData::ParseTag(c.word), c.id) << c.word;
    // A group word expands to its member weapons, and a plain tag stays as it is.
    EXPECT_EQ(SGAttrData::ParseTagType("近战武器;法术"), "剑;拳;斧;法术");
    EXPECT_EQ(SGAttrData::GetSkillTagDesc("装备", Language::ComplexTaiWan), "裝備");
    EXPECT_EQ(SGAttrData::GetSkillTagDesc("斧", Language::English), "Axe");
    EXPECT_EQ(SGAttrData::GetSkillTagDesc("nothing", Language::English), "");
    // ParseTrigger takes the Chinese word, ParseTriggerEnum the enum name or its number.
    EXPECT_EQ(SGAttrData::ParseTrigger("冰缓中"), SGTriggerEnum::E_iceSlowing);
    EXPECT_EQ(SGAttrData::ParseTriggerEnum("E_spikeing"), SGTriggerEnum::E_spikeing);
    EXPECT_EQ(SGAttrData::ParseTriggerEnum("4"), SGTriggerEnum::E_hitTgt);
    EXPECT_EQ(SGAttrData::ParseTriggerEnum("E_nonsense"), SGTriggerEnum::E_none);
}
