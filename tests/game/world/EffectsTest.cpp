// What rows grant must be something that a rule reads, in the form in which it reads it.
#include <set>

#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/CAttr.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Skills.h"
#include "game/core/types/SGAttrData.h"
#include "tests/game/world/PackedWorld.h"

namespace {
using Effects = PackedWorld;
using enum SGAttrEnum;
using Attributes = std::set<SGAttrEnum>;

// Rows of ResAttrData with the attributes that a hero and a pet start from; ExpectAllCount looks
// there for an amount that a percentage can act on.
constexpr std::uint32_t heroRow = 60001, petRow = 50001;
// The rules take the sum of their percentages, and never an amount.
const Attributes percentOnly = {E_hurtPt, E_eleHurtPt, E_mosnterNum, E_dropExp, E_dropNum, E_dropRate, E_range};

Attributes AllOf(auto... ids) { return {ids...}; }

// No rule of the fight acts on these: all damage is physical or of an element; chill and shock come without a skill
// that could change them; and the ward's row has nothing that would last as long as `protectTime`.
const Attributes unread = AllOf(
    E_mDam, E_mDef, E_mDamSubPt, E_mDamImmune, E_mDamReflectPt, E_immuneReflectmDam, E_mdamEx2LightningPt,
    E_mdamEx2IcePt, E_mdamEx2FirePt, E_mdamEx2DarkPt, E_mdam2LightningPt, E_mdam2IcePt, E_mdam2FirePt, E_mdam2DarkPt,
    E_iceDamByTargetFrozenPt, E_iceDamByTargetIceSlowPt, E_fireDamByTargetBurningPt, E_lgtDamByTargetLgtingPt,
    E_hurtByTargetMockedPt, E_targetHurtByTargetMockedPt, E_cantAvoidAtkByTargetMockedPt, E_slayCrit_b, E_beSlay,
    E_castFlyTime, E_castSplitNumWithEnd, E_castSplitNumWithHit, E_castSplitNumWithBeHit, E_chainNum,
    E_hpPoolChangedToHp, E_mpPoolChangedToMp, E_ballGreen, E_ballBlue, E_ballRed, E_ballGreenMin, E_ballBlueMin,
    E_ballRedMin, E_protectTime, E_iceSlowEffPt, E_lightningDurPt);

// These act, and nobody has them.
const Attributes wouldShutOutWholeBuilds =
    AllOf(E_damImmune, E_eleDamImmune, E_curseImmune, E_bowImmune, E_matkImmune, E_atkImmune, E_damForbid, E_mDamForbid,
          E_eleDamForbid, E_atkCantBeAvioded, E_matkCantBeAvioded);
const Attributes wantSkillsMadeForThem =
    AllOf(E_repeatCount, E_skillDist, E_castSplitNum, E_chainSame, E_ballGreenMax, E_ballBlueMax, E_ballRedMax);
const Attributes countInHundredsWhatACastCosts = AllOf(E_atkHurtBy100HpUsed, E_matkHurtBy100MpUsed);
const Attributes haveBrothersEnough =
    AllOf(E_lightningEx2IcePt, E_lightningEx2DarkPt, E_lightning2IcePt, E_lightning2FirePt, E_lightning2DarkPt,
          E_iceEx2DarkPt, E_ice2FirePt, E_ice2DarkPt, E_fire2DarkPt, E_eleDamSuckPt, E_eleDamSuckmpPt, E_iceDamSuckPt,
          E_iceDamSuckmpPt, E_fireDamSuckPt, E_fireDamSuckmpPt, E_ligtDamSuckPt, E_ligtDamSuckmpPt, E_hpPool, E_mpPool);

// One granted attribute and where it comes from, as in "talent 12". The source is more than text
// for messages: AChanceToLayAStateCountsOnce tells skills from the rest by its first word.
struct Grant {
    std::string source;
    Rec<ResGroupData> group;
};

// Keeps the groups whose id is the number of an attribute. Zero and numbers from E_AttrCount up
// are left out, because a group's id can mean other things: an affix that lends an assist, for
// one, has the id of that skill there.
void Collect(List<Grant>& grants, const char* table, std::uint32_t id, const GroupList& groups) {
    for (const auto& group : groups)
        if (group->id != 0 && group->id < std::uint32_t(E_AttrCount))
            grants.Add({std::string(table) + " " + std::to_string(id), group});
}

// Fits rows that have `id` and `buffGroup` directly. Gems, bonuses and map affixes keep their id
// one level deeper, so their callers loop and use Collect.
template <class Row>
void CollectAll(List<Grant>& grants, const char* table) {
    for (const auto& row : GetAllRecord<Row>()) Collect(grants, table, row->id, row->buffGroup);
}

List<Grant> OfPetTalents(SkillTargetTypeEnum receiver) {
    List<Grant> grants;
    CollectAll<ResPetPropertyData>(grants, "pet talent");
    // A talent works either for the pet itself or for its friend, the hero, and each must be
    // judged against the attributes of the one who receives it.
    std::erase_if(grants, [&](const Grant& grant) { return grant.group->tgtType != receiver; });
    return grants;
}

List<Grant> ForTheHero() {
    List<Grant> grants = OfPetTalents(SkillTargetTypeEnum::E_Friend);
    CollectAll<ResEquipAffixData>(grants, "affix");
    CollectAll<ResSkillStoneData>(grants, "skill");
    CollectAll<ResTalentData>(grants, "talent");
    CollectAll<ResTitleData>(grants, "title");
    CollectAll<ResHeroSkinData>(grants, "skin");
    CollectAll<ResMonsterData>(grants, "monster book");
    // Title rows hold two lists: `buffGroup` was collected above with the other tables, and this
    // adds `equipGroup` under a name of its own.
    for (const auto& row : GetAllRecord<ResTitleData>()) Collect(grants, "worn title", row->id, row->equipGroup);
    for (const auto& row : GetAllRecord<ResGemData>()) Collect(grants, "gem", row->tab.id, row->buffGroup);
    for (const auto& row : GetAllRecord<ResAdBuffData>()) Collect(grants, "bonus", row->tab.id, row->buffGroup);
    for (const auto& row : GetAllRecord<ResSlotAttrData>())
        Collect(grants, "slot", std::uint32_t(row->slot), row->buffGroup);
    return grants;
}

List<Grant> ForAnybody() {
    List<Grant> grants = ForTheHero();
    // This brings the talents for the hero a second time, which does no harm: the tests that use
    // this list ask whether an attribute occurs, not how often.
    CollectAll<ResPetPropertyData>(grants, "pet talent");
    CollectAll<ResAttrFixedData>(grants, "set");
    CollectAll<ResBuffData>(grants, "buff");
    // A map affix has a single group instead of a list, hence the braces that make a list of one.
    for (const auto& row : GetAllRecord<ResMapAffixData>())
        Collect(grants, "map affix", row->data.id, {row->buffGroup});
    return grants;
}

// Some stand for several attributes.
void AddReached(Attributes& reached, const ResGroupData& group) {
    reached.insert(SGAttrEnum(group.id));
    CAttr sums;
    sums.Init({});
    // The group is added to sums that start empty, and whatever has moved afterwards is what it
    // reaches. Amounts and percentages rest at 0, but `more` is a factor and rests at 1, so each
    // is compared with its own neutral value.
    sums.CombineAffix(group, 1, {});
    for (int i = 1; i < int(E_AttrCount); ++i) {
        const auto at = [i](const SGAttrInfo& set) { return SGAttrData::GetAttrValue(set, SGAttrEnum(i)); };
        if (at(sums.Sums().fixData) != 0 || at(sums.Sums().precent) != 0 || at(sums.Sums().more) != 1)
            reached.insert(SGAttrEnum(i));
    }
}

// A percentage needs an amount to act on: of the bearer's row, of another grant, or one that the rules bring.
void ExpectAllCount(const List<Grant>& grants, std::uint32_t baseRow, Attributes amounts) {
    // An empty list would pass both loops without checking anything.
    ASSERT_FALSE(grants.empty());
    const SGAttrInfo& base = GetRecordById<ResAttrData>(baseRow)->attr;
    // All amounts are gathered before any percentage is judged, so the order of the tables does
    // not matter: an affix may give the percentage and a talent, collected later, the amount.
    for (const auto& [source, group] : grants)
        if (group->valueType == BuffValueEnum::E_Fixed) amounts.insert(SGAttrEnum(group->id));
    for (const auto& [source, group] : grants) {
        const auto id = SGAttrEnum(group->id);
        if (group->valueType == BuffValueEnum::E_Fixed)
            EXPECT_FALSE(percentOnly.contains(id)) << source << " gives an amount where only percentages count";
        else
            EXPECT_TRUE(percentOnly.contains(id) || amounts.contains(id) || SGAttrData::GetAttrValue(base, id) != 0)
                << source << " gives a percentage of nothing";
    }
}
}  // namespace

TEST_F(Effects, WhatAHeroIsGivenCounts) {
    const List<Grant> grants = ForTheHero();
    ExpectAllCount(
        grants, heroRow,
        {E_atkSpeed, E_bloodDam, E_poisonDam, E_burnDam, E_dotDamPt, E_dotDurPt, E_castFlySpeed, E_fogSpreadSpeed});
    for (const auto& [source, group] : grants) EXPECT_NE(SGAttrEnum(group->id), E_aim) << source << ": he never misses";
}

// No amounts are passed in here, so a pet's percentage must rest on its row or on an amount from
// another talent of its own.
TEST_F(Effects, WhatAPetIsGivenCounts) { ExpectAllCount(OfPetTalents(SkillTargetTypeEnum::E_Self), petRow, {}); }

// The fight adds up the hero's chance and that of his skill, which has all of his attributes but those tagged as his.
TEST_F(Effects, AChanceToLayAStateCountsOnce) {
    // A chance from anywhere but a skill must be tagged as the hero's, and one from a skill must
    // not be. Without the tag, 10% from an affix would also reach the skill, and the sum of both
    // would be 20%. The range below relies on the order of the enum from E_bloodRatePt to
    // E_lightningRatePt.
    constexpr int role = int(SGTagEnum::E_TagRole);
    for (const auto& [source, group] : ForTheHero())
        if (SGAttrEnum(group->id) >= E_bloodRatePt && SGAttrEnum(group->id) <= E_lightningRatePt)
            EXPECT_EQ(group->impact_tags.Contains(role), !source.starts_with("skill")) << source;
}

TEST_F(Effects, WhatNoRuleReadsIsGivenToNobody) {
    for (const auto& [source, group] : ForAnybody()) EXPECT_FALSE(unread.contains(SGAttrEnum(group->id))) << source;
}

// Each attribute outside `unread` must have a giver or stand in one of the four lists of reasons,
// and never both, for EXPECT_NE on two truths holds when exactly one is true. Whoever adds the
// first grant of a listed attribute must therefore take it off its list, and whoever removes the
// last giver must add a reason.
TEST_F(Effects, WhatRulesReadHasAGiverOrAReasonToHaveNone) {
    Attributes given, withoutGiver;
    // Groups are followed to all that they reach, so an attribute counts as given even if it comes
    // only through a group that stands for several.
    for (const auto& [source, group] : ForAnybody()) AddReached(given, *group);
    for (const auto& reason :
         {wouldShutOutWholeBuilds, wantSkillsMadeForThem, countInHundredsWhatACastCosts, haveBrothersEnough})
        withoutGiver.insert(reason.begin(), reason.end());
    for (int i = 1; i < int(E_AttrCount); ++i) {
        const auto id = SGAttrEnum(i);
        if (!unread.contains(id)) EXPECT_NE(given.contains(id), withoutGiver.contains(id)) << i;
    }
}

// Weapons and mails hold the main skills that strike.
TEST_F(Effects, AnAffixLendsOnlyAssistsThatEverySkillOfThePieceCanUse) {
    int lent = 0;
    for (const auto& affix : GetAllRecord<ResEquipAffixData>())
        for (const auto& group : affix->buffGroup) {
            // For this kind of group the id is that of the assist skill which the affix lends,
            // which is why it is looked up among the skill stones below.
            if (AppHelper::GetTriggerIdEnum(group->id) != TriggerIdEnum::E_TriggerAssetSkill) continue;
            ++lent;
            for (const ItemSlot slot : affix->need_slot)
                EXPECT_TRUE(slot == ItemSlot::E_Weapon || slot == ItemSlot::E_Body) << affix->id;
            const auto assist = GetRecordById<ResSkillStoneData>(group->id);
            for (const auto& main : GetAllRecord<ResSkillStoneData>())
                if (AppHelper::GetItemData(main->id)->sub_type == ItemType::E_SkillNormal)
                    EXPECT_TRUE(AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *main)) << main->id;
        }
    // The exact number shows that the loops above found something to check; it has to change
    // together with the affixes that lend a skill.
    EXPECT_EQ(lent, 4);
}

// Chains all seek the nearest enemy, and straight shots without an angle lie on each other.
TEST_F(Effects, AddedShotsHaveAWayOfTheirOwn) {
    constexpr std::uint32_t multishot = 3200005;
    const auto assist = GetRecordById<ResSkillStoneData>(multishot);
    int skills = 0;
    for (const auto& main : GetAllRecord<ResSkillStoneData>()) {
        const auto skill = GetRecordById<ResSkillData>(main->id);
        // Stones without a skill row of their own have no shots to look at, and main skills that
        // cannot take this assist never get more of them.
        if (!skill || !AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *main)) continue;
        ++skills;
        for (const auto& shot : skill->fly_list)
            EXPECT_TRUE(shot->data.fly_step > 0 || shot->fly_enum == SkillFlyEnum::E_FlyCircle) << main->id;
    }
    // A lower bound, so that the test cannot pass by finding no skill that takes the assist.
    EXPECT_GE(skills, 5);
}

// Stealing goes by the hero's own attributes, which an assist does not reach.
TEST_F(Effects, NoSkillPromisesToSteal) {
    // The attributes of stealing are taken as one stretch of the enum, from E_damSuckPt to
    // E_ligtDamSuckmpPt, so an entry put between them falls under this rule too. Groups aimed at
    // E_Self are let through.
    List<Grant> grants;
    CollectAll<ResSkillStoneData>(grants, "skill");
    for (const auto& [source, group] : grants)
        EXPECT_FALSE(SGAttrEnum(group->id) >= E_damSuckPt && SGAttrEnum(group->id) <= E_ligtDamSuckmpPt &&
                     group->tgtType != SkillTargetTypeEnum::E_Self)
            << source;
}

// A text with "+{0}" and a value of -5 would read "+-5".
TEST_F(Effects, NoTextHasTwoSigns) {
    for (const auto& [source, group] : ForTheHero())
        EXPECT_FALSE(group->value < 0 && group->desc().find("+{0}") != std::string::npos) << source;
}

TEST_F(Effects, ALevelOfASkillBuysMoreThanAHigherCost) {
    // One group that changes with the level is enough, and `value1` is that change. For the cost
    // in mana it must be negative: a stone whose levels bring nothing but a cost that grows by 2
    // fails.
    for (const auto& stone : GetAllRecord<ResSkillStoneData>())
        EXPECT_TRUE(std::ranges::any_of(stone->buffGroup, [](const auto& group) {
            return SGAttrEnum(group->id) == E_mpUse ? group->value1 < 0 : group->value1 != 0;
        })) << stone->id;
}

TEST_F(Effects, WhatALevelGivesBackOfALossHasItsSign) {
    constexpr std::uint32_t multishot = 3200005;  // its shots are weaker, at each level a little less
    // The expected texts are English, and the language is shared by all tests, so it is set back
    // to Chinese at the end. EXPECT goes on after a failure, so that last line is still reached.
    SetCurrentLanguage(Language::English);
    EXPECT_EQ(AppHelper::GetOneSkillDesc(multishot, nullptr), "Further projectiles +2\nDamage -20%");
    EXPECT_EQ(AppHelper::GetSkillNextLvAttr(multishot, nullptr).perLevel, "Damage +0.05%");
    SetCurrentLanguage(Language::Chinese);
}

TEST_F(Effects, ABreakthroughPromisesMoreThanNothing) {
    SetCurrentLanguage(Language::English);
    for (const auto& stone : GetAllRecord<ResSkillStoneData>()) {
        const auto owned = Rec<SGSkillDataOneCS>::Make();
        owned->level = 10;  // the first breakthrough
        const std::string promise = AppHelper::GetSkillNextLvAttr(stone->id, owned).perQuality;
        // The space before the zero matters: "Damage 10%" contains "0%" but not " 0%".
        EXPECT_EQ(promise.find(" 0%"), std::string::npos) << stone->id << ": " << promise;
    }
    SetCurrentLanguage(Language::Chinese);
}

TEST_F(Effects, EverySocketOfEveryMainSkillTakesSomeAssist) {
    const auto kindOf = [](const auto& stone) { return AppHelper::GetItemData(stone->id)->sub_type; };
    for (const auto& main : GetAllRecord<ResSkillStoneData>()) {
        // Main skills are one stretch of the item types, from E_SkillNormal to E_SkillCurse; a new
        // kind of main skill must lie within it to be checked.
        if (kindOf(main) < ItemType::E_SkillNormal || kindOf(main) > ItemType::E_SkillCurse) continue;
        std::set<std::uint32_t> colours;
        for (const auto& assist : GetAllRecord<ResSkillStoneData>())
            if (kindOf(assist) == ItemType::E_SkillAssist &&
                AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *main))
                colours.insert(AppHelper::GetItemData(assist->id)->quality);
        // The colour of an assist is the quality of its item. The sets must be equal, so an assist
        // of a fourth colour fails as well as a colour that no assist has.
        EXPECT_EQ(colours, (std::set<std::uint32_t>{2, 3, 6})) << main->id;  // green, blue and red
    }
}

// A guard's loot goes by the row's value, while the chest shows the one that was drawn.
TEST_F(Effects, AChestPromisesTheLootThatItsGuardsDrop) {
    // With a `value` of 20 and a `value1` of 30 the chest could show 27 while the loot went by 20;
    // when both are equal there is nothing to draw.
    for (const auto& affix : GetAllRecord<ResMapAffixData>())
        if (affix->affixTarget == AffixTargetEnum::E_AffixBox && percentOnly.contains(SGAttrEnum(affix->buffGroup->id)))
            EXPECT_EQ(affix->buffGroup->value, affix->buffGroup->value1) << affix->data.id;
}
