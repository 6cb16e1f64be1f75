/*
 * Checks how CAttr gathers bonus groups and turns them into final attributes. Groups enter through
 * CombineAffix and are summed by value type, as Sums() shows. CalattrFinal then moves damage from
 * one kind to another, raises it by the percentages and leaves the results in data. Loops over
 * case tables call Init before each case, because groups would otherwise pile up on those of the
 * case before.
 */
#include "game/core/rules/CAttr.h"

#include <gtest/gtest.h>

#include "game/core/tables/TableResMgr.h"
#include "game/core/types/SGAttrData.h"

using enum SGAttrEnum;
using enum BuffValueEnum;

namespace {
// Attributes without display rows are neither rounded nor held between bounds.
class CAttrTest : public testing::Test {
protected:
    void SetUp() override {
        // Any table that is asked for comes back as empty text, so no row can change the numbers
        // expected here.
        TableResMgr::Instance()->SetSource([](const std::string&) { return std::string(); });
        attr.Init(SGAttrInfo());
    }
    CAttr attr;
};

// The case tables hold spans, which do not own their numbers. These arrays live as long as the
// program, so the spans stay valid.
constexpr int role[] = {int(SGTagEnum::E_TagRole)}, sword[] = {int(SGTagEnum::E_TagSword)};
constexpr int spell[] = {int(SGTagEnum::E_TagSpell)};
constexpr int fireSword[] = {int(SGTagEnum::E_TagSword), int(SGTagEnum::E_TagFire)};
constexpr int fireAttack[] = {int(SGTagEnum::E_TagAtk), int(SGTagEnum::E_TagFire)};
}  // namespace

TEST_F(CAttrTest, ValueTypeDecidesWhereAGroupCounts) {
    attr.CombineAffix(E_hp, 50, E_Fixed);
    attr.CombineAffix(E_hp, 20, E_Percent);
    attr.CombineAffix(E_hp, 50, E_Percent, true);
    EXPECT_FLOAT_EQ(attr.Getvalue(E_hp), 50 * 1.2f * 1.5f);
    EXPECT_FLOAT_EQ(attr.Getvalue(50, E_hp), 100 * 1.2f * 1.5f);

    // Removal needs the same value, value type and is_more as the group that was added. Taking out
    // the "more" factor leaves 50 * 1.2 = 60.
    ResGroupData more;
    more.id = int(E_hp), more.value = 50, more.valueType = E_Percent, more.is_more = true;
    attr.RemoveAffix(more, {});
    EXPECT_FLOAT_EQ(attr.Getvalue(E_hp), 60);
}

// E_block lands in matkBlock and leaves block at 0, E_defLimit reaches darkDefLimit among others,
// and E_dotDurPt arrives in burnDur with its sign turned. Slay does not add up: of 30.7 and 20 it
// keeps 30.7, cut to 30.
TEST_F(CAttrTest, SomeIdsStandForSeveralAttributes) {
    attr.CombineAffix(E_block, 10, E_Fixed);
    attr.CombineAffix(E_defLimit, 5, E_Fixed);
    attr.CombineAffix(E_dotDurPt, 10, E_Percent);
    attr.CombineAffix(E_slay, 30.7f, E_Fixed);
    attr.CombineAffix(E_slay, 20, E_Fixed);
    EXPECT_EQ(attr.Sums().fixData.block, 0);
    EXPECT_EQ(attr.Sums().fixData.matkBlock, 10);
    EXPECT_EQ(attr.Sums().fixData.darkDefLimit, 5);
    EXPECT_EQ(attr.Sums().precent.burnDur, -10);
    EXPECT_EQ(attr.Sums().fixData.slay, 30);  // the highest counts
}

// Impact tags say what a group is meant for, the other list says what the receiver is. Without
// receiver tags the group is taken. A sword fails a group that also asks for fire, while a role
// takes it. Bleeding follows only if the impact tags are empty or name attacks, so fireSword on a
// role gives 20 damage and 0 bleeding.
TEST_F(CAttrTest, TagsDecideWhomAGroupActsOn) {
    struct Case {
        const char* what;
        std::span<const int> impact, tags;
        float dam, bloodDam;
    } cases[] = {
        {"no tags at all", {}, {}, 20, 20},
        {"spells do not bleed", spell, {}, 20, 0},
        {"attacks do", fireAttack, {}, 20, 20},
        {"a sword without fire", fireSword, sword, 0, 0},
        {"a role takes everything", fireSword, role, 20, 0},
    };
    for (const Case& c : cases) {
        attr.Init(SGAttrInfo());
        attr.CombineAffix(E_dam, 20, E_Percent, false, c.impact, c.tags);
        EXPECT_EQ(attr.Sums().precent.dam, c.dam) << c.what;
        EXPECT_EQ(attr.Sums().precent.bloodDam, c.bloodDam) << c.what;
    }
}

// Rates that ask for more than all the damage are scaled down: 80 and 70 make 150, so fire gets
// 100 * 80 / 150 = 53.3 and ice 46.7. A negative rate counts as nothing and does not lower that
// total. Lightning is passed on after it has received its share, so 100 arrive and 50 of them go
// on to ice.
TEST_F(CAttrTest, DamageMovesByShares) {
    struct Case {
        const char* what;
        std::vector<std::pair<SGAttrEnum, float>> rates;
        float dam, lightning, ice, fire;
    } cases[] = {
        {"two halves", {{E_dam2LightningPt, 50}, {E_dam2FirePt, 50}}, 0, 50, 0, 50},
        {"more than all of it", {{E_dam2FirePt, 80}, {E_dam2IcePt, 70}}, 0, 0, 100 * 70 / 150.f, 100 * 80 / 150.f},
        {"extra damage takes nothing away", {{E_damEx2LightningPt, 50}}, 100, 50, 0, 0},
        {"in two steps", {{E_dam2LightningPt, 100}, {E_lightning2IcePt, 50}}, 0, 50, 50, 0},
        {"two halves of what arrived",
         {{E_dam2LightningPt, 100}, {E_lightning2IcePt, 50}, {E_lightning2FirePt, 50}},
         0,
         0,
         50,
         50},
        {"a negative rate gives nothing back", {{E_dam2FirePt, 120}, {E_dam2IcePt, -40}}, 0, 0, 0, 100},
    };
    for (const Case& c : cases) {
        attr.Init(SGAttrInfo());
        attr.CombineAffix(E_dam, 100, E_Fixed);
        for (auto [rate, value] : c.rates) attr.CombineAffix(rate, value, E_Fixed);
        attr.CalattrFinal();
        EXPECT_FLOAT_EQ(attr.data.dam, c.dam) << c.what;
        EXPECT_FLOAT_EQ(attr.data.lightningDam, c.lightning) << c.what;
        EXPECT_FLOAT_EQ(attr.data.iceDam, c.ice) << c.what;
        EXPECT_FLOAT_EQ(attr.data.fireDam, c.fire) << c.what;
    }
}

// The raises add up along the way and do not multiply. Half the damage stays lightning, 50 * 1.1 =
// 55. The other half was lightning and became ice, so it gets 10 % + 10 %: 50 * 1.2 = 60, not
// 60.5.
TEST_F(CAttrTest, ConvertedDamageIsRaisedByEveryKindItWas) {
    attr.CombineAffix(E_dam, 100, E_Fixed);
    attr.CombineAffix(E_dam2LightningPt, 100, E_Fixed);
    attr.CombineAffix(E_lightning2IcePt, 50, E_Fixed);
    attr.CombineAffix(E_lightningDam, 10, E_Percent);
    attr.CombineAffix(E_iceDam, 10, E_Percent);
    attr.CalattrFinal();
    EXPECT_FLOAT_EQ(attr.data.lightningDam, 55);
    EXPECT_FLOAT_EQ(attr.data.iceDam, 60);
}

// Of 100 damage 30 go to fire, and both parts rise by 10 %: 70 * 1.1 = 77 and 30 * 1.1 = 33.
// Bleeding is 30 % of the damage that stayed behind.
TEST_F(CAttrTest, TheFinalPassGivesTheSameEachTime) {
    attr.CombineAffix(E_dam, 100, E_Fixed);
    attr.CombineAffix(E_dam2FirePt, 30, E_Fixed);
    attr.CombineAffix(E_hurtPt, 10, E_Percent);
    attr.CalattrFinal();
    const SGAttrInfo first = attr.data;
    EXPECT_FLOAT_EQ(first.dam, 77);
    EXPECT_FLOAT_EQ(first.fireDam, 33);
    EXPECT_FLOAT_EQ(first.bloodDam, 70 * 0.3f * 1.1f);
    EXPECT_FLOAT_EQ(attr.Getvalue(E_dam), 77);  // what pets inherit

    // Asks for another full pass. If it started from its own results, 77 would shrink again to 77
    // * 0.7 * 1.1 = 59.3.
    attr.needReCal = true;
    attr.CalattrFinal();
    EXPECT_TRUE(attr.data == first);

    // A later group adds to what was there before the pass, not to its results.
    attr.CombineAffix(E_dam, 100, E_Fixed);
    // GetattrFinal brings the results up to date by itself, with no call of CalattrFinal in
    // between: 200 * 0.7 * 1.1 = 154.
    EXPECT_FLOAT_EQ(attr.GetattrFinal(E_dam), 154);
    EXPECT_FLOAT_EQ(attr.GetattrFinal(E_fireDam), 66);
}

// With a damage skill set, the result is scaled by 50 % and cut to a whole number: 105.7 * 0.5 =
// 52.85 becomes 52.
TEST_F(CAttrTest, AHitWorksOnACopyAndKeepsTheSkillsScaling) {
    attr.CombineAffix(E_dam, 105.7f, E_Fixed);
    attr.CombineAffix(E_hurtEffectPt, 50, E_Fixed);
    attr.SetDamageOf(3000020);
    attr.CalattrFinal();
    EXPECT_EQ(attr.data.dam, 52);
    // The copy carries the unrounded sums and the scaling along. Doubling gives 105.7 * 2 * 0.5,
    // cut to 105; starting from the rounded 52 would give 104. The original must not change, as
    // the last check shows.
    CAttr hit = attr;
    hit.CombineAffix(E_dam, 100, E_Percent);
    hit.CalattrFinal();
    EXPECT_EQ(hit.data.dam, 105);
    EXPECT_EQ(attr.data.dam, 52);
}
