// What the legends trigger, each worn as the player wears it.
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/SGAttrData.h"
#include "game/fight/buffs/BuffIds.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/skills/RoleTrigger.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/items/ItemBase.h"
#include "tests/game/support/SkillTest.h"
#include "twins/account.h"

namespace {
class LegendsTest : public SkillTest {
protected:
    // In the order of content/tables/equipment.lua.
    enum Legend : std::uint32_t {
        millersReckoning = 519003,
        messengersBoots = 519005,
        eelCatchersGrip = 519013,
        bellsTongue = 519016,
        bogMansJerkin = 519022,
        throatOfTheNight = 519027,
        captainsGreatcoat = 519028,
    };

    // Set before any item is put on, as the items ask for a level.
    LegendsTest() { Net().expCS->level = 220; }  // to wear them all
    void Wear(Legend legend) {
        constexpr std::uint32_t orange = 5;
        Net().PutOnEquip(ItemBase(Net().AddNewEquipMed(legend, 1, orange, 100)));
        // Putting on changes the account alone; this carries it over to the hero in the fight.
        RoleSys::Instance()->OnUpdateHero();
        Pacify();
    }
    const SGAttrInfo& Attributes() const { return hero->m_roleData->attrBase(); }

    // Hurts the hero a little and surely: the knife gets attributes of its own, with a damage of 5
    // that cannot be avoided, so neither his dodging nor the level of the thief matters.
    void Wound() {
        const Ref<Monster> thief = AddMonster(lampThief, {0, 1.5f});
        const Ref<SkillInstance> knife = thief->m_roleSkill->GetUsedSkills()[0];
        knife->cattr = CAttr::Getnew();
        SGAttrInfo attr;
        attr.dam = 5;
        attr.atkCantBeAvioded = 1;
        knife->cattr->Init(attr);
        // The attributes just given take effect through this last calculation, so it has to come
        // before the hit.
        knife->cattr->CalattrFinal();
        Hit(knife, {hero});
        // Removed at once, or he would go on stabbing while the callers let time pass.
        thief->RoleClear();
    }
    void Kill() {
        const auto victim = AddTarget({0, 2});
        victim->m_roleData->HP = 1;
        Hit(Teach(strike), {victim});
        // A failed ASSERT leaves this helper only, and the calling test runs on.
        ASSERT_TRUE(victim->mIsDead);
    }
    Ref<SkillInstance> TeachCritical() {
        return Teach(strike, [](SGAttrInfo& attr) { attr.crit = 100; });
    }
    // Measures one attribute before, shortly after and 5.1 seconds after the event. The upper
    // bound leaves one percent of room: for a gain of 6 the value must stay below 1.07 times the
    // old one, so a bonus applied twice is noticed. The exact comparison at the end asks for a
    // buff that leaves no trace.
    void ExpectBriefGain(float SGAttrInfo::*attribute, float percent, const std::function<void()>& event) {
        const float before = Attributes().*attribute;
        event();
        RunFrames(3);
        EXPECT_GT(Attributes().*attribute, before);
        EXPECT_LT(Attributes().*attribute, before * (1.01f + percent * 0.01f));
        RunSeconds(5.1);
        EXPECT_EQ(Attributes().*attribute, before);
    }
};
}  // namespace

TEST_F(LegendsTest, WhatEachOfThemGrantsReachesTheHero) {
    constexpr std::uint32_t firstOwnAffix = 6000, orange = 5;
    // Lines above this id are the legend's own, as opposed to the ordinary ones an item may also
    // carry.
    const auto isOwn = [](const Rec<SGKeyValue>& line) { return line->id > firstOwnAffix; };
    const auto attributes = [] {  // of a skill, which has all of the hero's but what is his alone
        const HeroDataCache& role = *RoleSys::Instance()->GetRole();
        const AttrSums& sums = role.skillList[0]->cattr->Sums();
        std::vector<float> values;
        // Compares the hero's attributes and the three separate sums of his first skill, so a
        // bonus shows up wherever it is added.
        for (const SGAttrInfo* part : {&role.roleAttr(), &sums.fixData, &sums.precent, &sums.more})
            for (int i = 1; i < int(SGAttrEnum::E_AttrCount); ++i)
                values.push_back(SGAttrData::GetAttrValue(*part, SGAttrEnum(i)));
        return values;
    };
    int legends = 0;
    for (const auto& row : GetAllRecord<ResEquipData>()) {
        if (row->fixed_affixs.empty()) continue;
        ++legends;
        Net().PutOnEquip(ItemBase(Net().AddNewEquipMed(row->id, 1, orange, 100)));
        // A reference to the list of the worn item itself, so erasing from it really takes the
        // line away from the hero.
        auto& lines = Net().GetCurrentRoleSlotData(int(row->slot))->one->equip_attr;
        EXPECT_TRUE(std::ranges::any_of(lines, isOwn)) << row->id;
        while (true) {
            const auto own = std::ranges::find_if(lines, isOwn);
            if (own == lines.end()) break;
            // Looked up before the erase, after which the iterator is no longer valid.
            const auto group = AppHelper::GetEquipBuffGroupCache((*own)->id, (*own)->id2);
            RoleSys::Instance()->OnUpdateHero();
            const auto with = attributes();
            lines.erase(own);
            RoleSys::Instance()->OnUpdateHero();
            // A line without a trigger must change some number when it goes. One with a trigger
            // must change none, since it waits for its event.
            EXPECT_EQ(with == attributes(), group->trigger != SGTriggerEnum::E_none) << row->id << group->desc();
        }
    }
    EXPECT_GE(legends, 36);
}

TEST_F(LegendsTest, AKillAWoundOrABlockStrengthensForFiveSeconds) {
    Wear(millersReckoning);
    ExpectBriefGain(&SGAttrInfo::dam, 6, [&] { Kill(); });
    Wear(messengersBoots);
    ExpectBriefGain(&SGAttrInfo::moveSpeed, 10, [&] { Wound(); });
    Wear(bogMansJerkin);
    EXPECT_EQ(Attributes().atkBlock, 4);
    // Fires the trigger directly, as a block chance of 4 would make a real block a matter of
    // patience.
    ExpectBriefGain(&SGAttrInfo::def, 20, [&] { hero->m_roleTrigger->OnRoleTrigger(SGTriggerEnum::E_getBlock); });
}

TEST_F(LegendsTest, TheGripHoldsWhoIsHitCritically) {
    Wear(eelCatchersGrip);
    const auto first = AddTarget({0, 2}), second = AddTarget({1, 2});
    Hit(TeachCritical(), {first});
    // Hit right after the first, within the pause of the legend, so the second goes free although
    // his hit is critical too.
    Hit(TeachCritical(), {second});
    EXPECT_TRUE(first->HasPalsyBuff());
    EXPECT_FALSE(second->HasPalsyBuff()) << "only every eight seconds";
    RunSeconds(1.6);
    EXPECT_FALSE(first->HasPalsyBuff());
}

TEST_F(LegendsTest, TheBellTauntsAndStrikesHarderWhoSuffersFromNothingElse) {
    Wear(bellsTongue);
    const auto sound = AddTarget({1, 2}), bleeding = AddTarget({-1, 2});
    bleeding->m_buffMgr->AddHeroBuff(BuffId::bleeding);
    // Takes the last recorded hurt at once, before the 4.1 seconds in which the bleeding could add
    // hurts of its own.
    const auto damageTo = [&](const Ref<Monster>& target) {
        Hit(TeachCritical(), {target});
        EXPECT_TRUE(target->HasMockedBuff());
        const auto damage = HurtsOf(target).back();
        RunSeconds(4.1);
        return double(damage);
    };
    const double whileBleeding = damageTo(bleeding);
    // The one who already bleeds gets the plain damage, the other a fifth more.
    EXPECT_NEAR(damageTo(sound), 1.2 * whileBleeding, 2);
}

TEST_F(LegendsTest, NothingHurtsWhoIsNearDeathUntilHeRecovers) {
    Wear(throatOfTheNight);
    RoleData& data = *hero->m_roleData;
    // Tells a hurt by the loss of life, so a blow that is taken but costs nothing counts as none.
    const auto isHurt = [&] {
        const std::int64_t before = data.HP;
        Wound();
        return data.HP < before;
    };
    // Writes the life directly and then gives the legend two frames to notice the new share.
    const auto sinkTo = [&](double share) {
        data.HP = std::int64_t(share * double(data.MaxTotalHP()));
        RunFrames(2);
    };
    EXPECT_TRUE(isHurt());
    sinkTo(0.15);
    EXPECT_FALSE(isHurt());
    sinkTo(0.5);
    EXPECT_TRUE(isHurt());
    sinkTo(0.15);
    EXPECT_TRUE(isHurt()) << "only once a minute";
    // He has to recover as well as wait: the protection is set off by sinking again, not by the
    // passing of the minute.
    sinkTo(0.5);
    RunSeconds(60);
    sinkTo(0.15);
    EXPECT_FALSE(isHurt());
    // His life is still low, so it is the end of the protection's short time that lets the blow
    // through.
    RunSeconds(2.1);
    EXPECT_TRUE(isHurt());
}

TEST_F(LegendsTest, AKillHealsTheCaptain) {
    Wear(captainsGreatcoat);
    RoleData& data = *hero->m_roleData;
    // Half of his life leaves room for the whole gain: 50% and the tenth from the kill make 60%.
    data.HP = data.MaxTotalHP() / 2;
    Kill();
    EXPECT_NEAR(double(data.HP), 0.6 * double(data.MaxTotalHP()), 2);
}
