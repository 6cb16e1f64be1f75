/*
 * Checks the figures that the hero cache works out from worn pieces, skills, talents and the state
 * of a fight. Most tests change the player's records, call a reload and compare attributes or
 * damage, since the cache doesn't follow such changes until it is rebuilt. A cache can also be
 * built from another suit or from a ranked player's record, and then the live player must not show
 * through. The last test fills in the attributes by hand to check the damage formula alone.
 */
#include "game/player/heroes/HeroDataCache.h"

#include "game/core/rules/BattleRole.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Skills.h"
#include "tests/game/player/items/GoodsTest.h"
#include "twins/SGUtils.h"
#include "twins/rank.h"

namespace {
// A hero without any condition or buff of its own, so that the groups a test puts into the fight
// are what changes the sums.
struct CalmHero : BattleRole {
    bool IsDead() const override { return false; }
    float GetBuffValue(int) const override { return 0; }
    bool HasMockedBuff() const override { return false; }
    bool HasBloodingBuff() const override { return false; }
    bool HasPalsyBuff() const override { return false; }
    bool HasFrozenBuff() const override { return false; }
    bool HasIceSlowBuff() const override { return false; }
    bool HasBurningBuff() const override { return false; }
    bool HasLgtingBuff() const override { return false; }
};

class HeroDataCacheTest : public GoodsTest {
protected:
    static void Arm() {
        Wear(WithSockets(Make(sword, pink), 2));
        Net().PutOnSkill(weaponSlot, -1, earthsplitter);
    }
    static float SumOf(const GroupList& groups, std::uint32_t id) {
        float sum = 0;
        for (const auto& group : groups) sum += group->id == id ? group->value : 0;
        return sum;
    }
    CalmHero hero;
    HeroDataCache cache{Net().GetRolePlayer()};
};
}  // namespace

TEST_F(HeroDataCacheTest, ARebuildReachesThoseWhoHoldTheAttributes) {
    // These handles are taken before the rebuild and read after it. The reload has to write into
    // the same objects, or whoever holds them would keep the old figures.
    const Rec<CAttr> heroAttr = cache.cattr, attackAttr = cache.GetSkillData(AppHelper::baseSkill)->cattr;
    const float heroBefore = heroAttr->data.dam, attackBefore = attackAttr->data.dam;
    EXPECT_GT(attackBefore, 0);
    Arm();
    cache.ReloadHero(false);
    EXPECT_GT(heroAttr->data.dam, heroBefore);
    EXPECT_GT(attackAttr->data.dam, attackBefore);
    const auto skill = cache.GetSkillDataBySlot(weaponSlot);
    const std::uint64_t unassisted = skill->HURT;
    EXPECT_EQ(skill->attrData().skillCD, skill->resData->data.cd);
    Net().PutOnSkill(weaponSlot, 1, might);
    cache.ReloadSkill();
    EXPECT_TRUE(skill->IsContain(might));
    EXPECT_GT(skill->HURT, unassisted);
    // The new suit wears nothing, so a single skill remains and the damage falls back to its first
    // value.
    ChangeToNewSuit();
    cache.ReloadHero(true);
    EXPECT_EQ(cache.skillList.Count(), 1);
    EXPECT_EQ(heroAttr->data.dam, heroBefore);
}

TEST_F(HeroDataCacheTest, OfTwoPiecesWithOneSkillTheOneWithAssistsCountsAndThenTheOneOnAuto) {
    Arm();
    const int mailSlot = Wear(WithSockets(Make(mail, pink), 2)).slotCS->slot;
    Net().PutOnSkill(mailSlot, -1, earthsplitter);
    const auto counted = [&] {
        cache.ReloadHero(false);
        return cache.GetSkillData(earthsplitter)->skillCS;
    };
    // Neither piece has an assist yet, so the piece whose skill was put on auto last is the one
    // that counts, whichever slot it is in.
    for (const int slot : {weaponSlot, mailSlot}) {
        Net().OpenOrCloseAutoSkill(slot, false);
        EXPECT_FALSE(counted()->isauto);
        Net().PutOnSkill(slot, -1, earthsplitter);  // which turns it on there
        EXPECT_EQ(counted()->slot, slot);
    }
    // An assist outweighs auto: the loop ended with the mail counted, and might in the weapon's
    // socket turns that round although the weapon isn't on auto.
    Net().PutOnSkill(weaponSlot, 1, might);
    Net().OpenOrCloseAutoSkill(mailSlot, false);
    EXPECT_EQ(counted()->slot, weaponSlot);
    EXPECT_FALSE(counted()->isauto);
}

TEST_F(HeroDataCacheTest, AnotherSuitAndARankedPlayerAreWorkedOutFromTheirOwnRecords) {
    Arm();
    Give(earthsplitter, 1);
    Net().GetRoleUnLockedSkillDataReal(earthsplitter)->level = 9;
    Net().SetNewTalentPage();
    Net().SetChangeTalentPage(1);
    for (const auto& talent : GetAllRecord<ResTalentData>()) Net().SetUnlockTalentOne(1, talent->id);
    cache.ReloadHero(false);
    const auto ranked = Rec<SGRankRoleOneCS>::Make();
    ranked->level = 1;
    // Copies, because the live records are changed and then started anew below. The ranked figures
    // have to stay the same through both.
    ranked->rolePlayerCS = SGUtils::Clone(*Net().rolePlayerCS);
    ranked->talent = SGUtils::Clone(*Net().talentTreeCS);
    const std::uint64_t rankedDps = HeroDataCache({}, ranked).GetSkillData(earthsplitter)->DPS;
    ChangeToNewSuit();
    // Suit 0 is no longer the current one. Its figures must still equal those the cache worked out
    // while it was, talent page included.
    const HeroDataCache other(Net().GetRolePlayer(0));
    EXPECT_TRUE(other.roleAttr() == cache.roleAttr());
    EXPECT_EQ(other.GetSkillData(earthsplitter)->DPS, cache.GetSkillData(earthsplitter)->DPS);
    StartAnew();
    EXPECT_EQ(HeroDataCache({}, ranked).GetSkillData(earthsplitter)->DPS, rankedDps);
    EXPECT_TRUE(HeroDataCache({}).skillList.empty());
}

TEST_F(HeroDataCacheTest, TheFightAddsItsGroupsOnlyWhileTheyLast) {
    const SGAttrInfo before = cache.roleAttr();
    const auto ball = GetRecordById<ResAttrFixedData>(1002)->buffGroup[0];
    const auto buff = ball->Clonenew();
    const float plain = SumOf(cache.heroAffixs, ball->id);
    HeroInFight fight;
    fight.balls = {0, 2, 0};
    fight.buffs = {buff};
    cache.ReloadHero(false, fight);
    EXPECT_TRUE(cache.roleAttr() == before);  // no hero is on the map
    fight.hero = &hero;
    // Reloading twice shows that nothing piles up: two balls and one buff give plain + 3 * value
    // both times. The buff's own value must stay as it was passed in.
    for (int i = 0; i < 2; ++i) cache.ReloadHero(false, fight);
    EXPECT_FLOAT_EQ(SumOf(cache.heroAffixs, ball->id), plain + 3 * ball->value);
    EXPECT_EQ(buff->value, ball->value);
    cache.ReloadHero(false);
    EXPECT_TRUE(cache.roleAttr() == before);
}

TEST_F(HeroDataCacheTest, MapAffixesCountWithTheirRolledValueAndPetTalentsOnlyWhenAimedAtFriends) {
    const auto affix = *std::ranges::find_if(GetAllRecord<ResMapAffixData>(), [](auto& row) {
        return row->affixTarget == AffixTargetEnum::E_AffixSelf && row->buffGroup;
    });
    HeroInFight fight;
    // The rolled -12 has to replace the value in the table, which serves as a template here.
    fight.mapAffixes = {Rec<SGKeyValue>::Make(affix->data.id, -12.f)};
    GroupList groups;
    HeroDataCache::Getmap(groups, fight);
    EXPECT_EQ(SumOf(groups, affix->buffGroup->id), -12);

    fight.hero = &hero;
    const auto pet = fight.pets.emplace_back(Rec<SGPetOneCS>::Make());
    const auto page = pet->pages.emplace_back(Rec<SGPetTalentPageCS>::Make());
    const auto talent = page->talents.emplace_back(Rec<SGPetTalentOneCS>::Make());
    talent->level = 3;
    talent->quality = 2;
    // One talent is aimed anew for the length of this test.
    const auto property = GetAllRecord<ResPetPropertyData>().back();
    // A reference into the table itself, so the target has to be put back at the end. The checks
    // in the loop are EXPECT, which lets the test reach that line even when one fails.
    ResGroupData& given = *property->buffGroup[0];
    const SkillTargetTypeEnum original = given.tgtType;
    talent->id = property->id;
    using enum SkillTargetTypeEnum;
    for (const auto& [aim, helps] :
         {std::pair(E_Self, false), {E_Enemy, false}, {E_Friend, true}, {E_SelfAndFriend, true}}) {
        given.tgtType = aim;
        groups.clear();
        HeroDataCache::GetBuffHoleAffix(groups, fight);
        EXPECT_EQ(SumOf(groups, given.id), helps ? given.Getvalue(3, 2) : 0) << int(aim);
    }
    given.tgtType = original;
}

TEST_F(HeroDataCacheTest, DamageFiguresLeaveOutWhatIsForbidden) {
    SkillCache& skill = *cache.skillList[0];
    // Works on a copy, so that the changes to duration and strikes don't reach the table.
    skill.resData = Rec<ResSkillData>::Make(*skill.resData);
    skill.resData->data.duration = 1;
    SGAttrInfo& attr = skill.cattr->data = {};
    attr.dam = 100, attr.mDam = 20, attr.fireDam = 30, attr.darkDam = 50.5f;
    attr.atkSpeed = 2, attr.crit = 50, attr.critDam = 100;
    const auto figures = [&] {
        skill.CalDPS();
        return std::pair(int(skill.HURT), int(skill.DPS));
    };
    // 100 + 20 + 30 + 50.5 = 200.5 a hit. Half the hits are critical for twice the damage, a
    // factor of 1.5, and speed 2 gives two casts a second: 200.5 * 1.5 * 2 = 601.5, cut to 601.
    EXPECT_EQ(figures(), std::pair(200, 601));
    // Four strikes, and a cool-down behind the half second of the cast.
    skill.resData->fire_count = 4, attr.skillCD = 1.5f;
    // Four hits in 0.5 + 1.5 = 2 seconds are again two a second.
    EXPECT_EQ(figures(), std::pair(200, 601));
    skill.resData->fire_count = 1, attr.skillCD = 0;
    attr.damForbid = attr.mDamForbid = attr.eleDamForbid = 1;
    // Dark damage isn't covered by the three bans, so 50.5 remains, and 50.5 * 1.5 * 2 = 151.5.
    EXPECT_EQ(figures(), std::pair(50, 151));
    skill.resData->data.duration = 0;
    EXPECT_EQ(figures(), std::pair(50, 0));
    skill.resData->data.is_loop = true;
    skill.resData->data.fire_interval = 0.5f;
    // A loop goes by its interval instead of the duration: 0.5 / 2 = 0.25 seconds, four hits a
    // second, 50.5 * 1.5 * 4 = 303.
    EXPECT_EQ(figures(), std::pair(50, 303));
    attr.darkDam = 0.7f;
    // Damage below 1 counts as none; otherwise 0.7 would still give a DPS of 4.
    EXPECT_EQ(figures(), std::pair(0, 0));
}
