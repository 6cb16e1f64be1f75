// Damage, healing, what comes back by itself, and where attributes come from.
#include "game/core/framework/Notify.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/support/FightTest.h"
#include "twins/maps.h"

using enum MapTypeEnum;
using enum MonsterTypeEnum;

// Sets up roles with known figures, applies blows, heals, pools, buffs and bonuses, and compares
// the resulting numbers. The constructor calls Pacify() before the test's own body runs, so that
// fighting does not disturb the sums. Tests that write to attrTab must call ReBuildData()
// afterwards, because the figures in use are worked out from it only then.
class RoleNumbers : public FightTest {
protected:
    RoleNumbers() { Pacify(); }
    static MonsterData& DataOf(Ref<Monster> monster) { return static_cast<MonsterData&>(*monster->m_roleData); }
    // This refers to the role's own figures, which change with a rebuild. A test that compares
    // before and after has to keep a copy.
    static const SGAttrInfo& AttrOf(Ref<RoleBase> role) { return role->m_roleData->attrBase(); }
};

TEST_F(RoleNumbers, AShieldTakesTheBlowFirstAndTheSumsCountItWhole) {
    StartOn(E_DamTestMap);
    const Ref<Monster> dummy = AddDummy({3, 0}, 1000);
    RoleData& data = *dummy->m_roleData;
    dummy->m_roleHurt->ShieldAdd(180);
    // The shield of 180 swallows the whole 80, so no HP is lost and 100 of it remains. maxShield
    // stays at 180 as long as some is left.
    EXPECT_EQ(dummy->m_roleHurt->OnHurtDot(80, {}), 0);
    EXPECT_EQ(data.maxShield, 180);
    // Each part loses its fraction first: 300 + 50 = 350. The remaining 100 of the shield come
    // off, which leaves 250 for the HP, from 1000 to 750.
    EXPECT_EQ(dummy->m_roleHurt->OnHurt(300.9f, 0, 50.9f, 0, {}, true), 250);
    EXPECT_EQ(std::tuple(data.HP, data.mShield, data.maxShield), std::tuple(750, 0, 0));
    const DamageSums& sums = BattleCourse::Instance()->damage;
    // The sums hold the blows as dealt, including the 180 that the shield took.
    EXPECT_EQ(std::tuple(sums.dam, sums.mDam, sums.eleDam, sums.dotDam), std::tuple(300, 0, 50, 80));

    // Amounts beyond any integer, and one that is no number, must still end in a plain death.
    dummy->m_roleHurt->OnHurt(1e30f, 1e30f, NAN, 0, {}, false);
    EXPECT_TRUE(dummy->mIsDead);
}

TEST_F(RoleNumbers, HealsAreRoundedToTheEvenNeighbourAndHeldAtTheMaximum) {
    // The maximum is this high so that the heal of five thousand million fits below it.
    const Ref<Monster> dummy = AddDummy({3, 0}, 1e10f);
    const std::int64_t most = dummy->m_roleData->maxHP();
    // A half goes to the even side: 2.5 gives 2 and 3.5 gives 4. An amount too large for the
    // integer is held at its highest value.
    for (const auto& [amount, healed] : {std::pair<float, std::int64_t>{2.5f, 2},
                                         {3.5f, 4},
                                         {-0.4f, 0},
                                         {-7, -7},
                                         {5e9f, 5'000'000'000},
                                         {1e30f, INT64_MAX}}) {
        dummy->m_roleData->HP = 10;
        EXPECT_EQ(dummy->m_roleHurt->HpAdd(amount, false), healed);
        // The answer is the rounded amount, not what was gained: -7 is answered with -7 although
        // the HP stays at 10, and the largest heal stops at the maximum.
        EXPECT_EQ(dummy->m_roleData->HP, 10 + std::clamp<std::int64_t>(healed, 0, most - 10));
    }
    EXPECT_EQ(dummy->m_roleData->mpRate(), 0);
}

TEST_F(RoleNumbers, HpComesBackRoundedDownAndMpRoundedUp) {
    const Ref<Monster> dummy = AddDummy({3, 0}, 50);
    MonsterData& data = DataOf(dummy);
    data.attrTab.mp = 50;
    data.attrTab.hpReply = data.attrTab.mpReply = 1;  // half a point a second
    data.ReBuildData();
    data.HP = 20;
    RunSeconds(2.1);
    // In 2.1 seconds 1.05 points come back. The HP takes the whole 1 of it, from 20 to 21, and
    // keeps the rest for later.
    EXPECT_EQ(std::pair(data.HP, data.MP), std::pair(std::int64_t(21), 2));
    RunSeconds(18);
    // After 20.1 seconds it is 10.05 points in all, so the HP stands at 30.
    EXPECT_EQ(std::pair(data.HP, data.MP), std::pair(std::int64_t(30), 10));
}

TEST_F(RoleNumbers, StolenLifeFlowsFromItsPoolAndIsLostAtFullHp) {
    const Ref<Monster> dummy = AddDummy({3, 0}, 1000);
    MonsterData& data = DataOf(dummy);
    // The pool may hold 50 percent of the maximum HP, so the 9999 below is cut to 500.
    data.attrTab.hpPoolReplacedByHp = 50;
    data.ReBuildData();
    data.HP = 800;
    data.SetHpPool(9999);
    EXPECT_EQ(data.hpPool(), 500);
    RunSeconds(1);  // a fifth of the pool
    // A fifth of 500 is 100, which takes the HP from 800 to 900.
    EXPECT_NEAR(data.HP, 900, 2);
    EXPECT_TRUE(dummy->IsBuffContain(BuffId::hpPool));
    EXPECT_FALSE(dummy->IsBuffContain(BuffId::hpFull));
    RunSeconds(4.2);
    // Only 200 were missing, yet all 500 have left the pool: it goes on draining when the HP is
    // full.
    EXPECT_EQ(data.hpPool(), 0);
    EXPECT_FALSE(dummy->IsBuffContain(BuffId::hpPool));
    EXPECT_TRUE(dummy->IsBuffContain(BuffId::hpFull));
}

TEST_F(RoleNumbers, StolenManaFlowsFromItsPoolUntilThatIsEmpty) {
    const Ref<Monster> dummy = AddDummy({3, 0});
    MonsterData& data = DataOf(dummy);
    SGAttrInfo& attr = data.attrTab;
    // The pool holds 10 percent of 1000, so 100, and gives 20 percent of that a second. With
    // mpReply at 0 nothing else adds mana.
    attr.mp = 1000, attr.mpPoolReplacedByMp = 10, attr.mpReplyRatePt = 100, attr.mpSuckReplyPt = 20, attr.mpReply = 0;
    data.ReBuildData();
    data.MP = 0;
    data.SetMpPool(9999);
    RunSeconds(1);
    EXPECT_NEAR(data.MP, 20, 1);
    RunSeconds(5);
    // Exactly what the pool held, and no more once it is empty.
    EXPECT_EQ(data.MP, 100);
    EXPECT_FALSE(dummy->IsBuffContain(BuffId::mpPool));
}

TEST_F(RoleNumbers, TheHeroKeepsNoMoreLifeOrManaThanHisGearAllows) {
    RoleData& data = *hero->m_roleData;
    data.HP = data.MaxTotalHP() + 500;
    data.MP = data.MaxTotalMP() + 50;
    RoleSys::Instance()->OnUpdateHero();
    EXPECT_EQ(data.HP, data.maxHP());
    EXPECT_EQ(data.MP, data.maxMP());
    // The update only cuts what is too much. It must not fill up a hero who is low.
    data.HP = 1;
    RoleSys::Instance()->OnUpdateHero();
    EXPECT_EQ(data.HP, 1);
}

TEST_F(RoleNumbers, TheKindOfMapChoosesAMonstersTableRow) {
    // The second number is added to the level to find the row: level 12 on a boss map reads row
    // 20012.
    for (const auto& [map, first] : {std::pair{E_NormalMap, 0}, {E_AlineMap, 40000}, {E_BossMap, 20000}}) {
        StartOn(map);
        const Ref<Monster> monster = AddMonster(tusker, {5, 0});
        EXPECT_EQ(monster->level, MapSceneSys::Instance()->mapTab->level);
        EXPECT_EQ(DataOf(monster).attrTab.dam, GetRecordById<ResAttrData>(first + monster->level)->attr.dam);
    }
}

TEST_F(RoleNumbers, RanksAndBuffsAreLayersOverTheRowAndARebuildKeepsHp) {
    const Ref<Monster> plain = AddMonster(tusker, {20, 0}), elite = AddMonster(tusker, {22, 0}, E_Elite);
    EXPECT_EQ(elite->tags(), "强壮-迅捷");
    EXPECT_NEAR(AttrOf(elite).hp / AttrOf(plain).hp, 4, 0.25);  // both are rounded

    const SGAttrInfo before = AttrOf(elite);
    // A loss of 7 makes a refill visible: the buff's coming and its going both rebuild the
    // figures, and neither may restore it.
    elite->ChangeHP(-7);
    const std::int64_t hp = elite->m_roleData->HP;
    const auto armour = Rec<ResGroupData>::Make();
    armour->id = std::uint32_t(SGAttrEnum::E_def), armour->value = 100, armour->last_time = 1;
    armour->valueType = BuffValueEnum::E_Fixed;
    elite->m_buffMgr->AddBuff(elite, {}, armour);
    RunSeconds(0.5);
    EXPECT_EQ(AttrOf(elite).def, before.def + 100);
    RunSeconds(1);
    // The buff lasts 1 second and 1.5 have passed, so its layer is gone and the figures are the
    // old ones to the last field.
    EXPECT_TRUE(AttrOf(elite) == before);
    EXPECT_EQ(elite->m_roleData->HP, hp);
}

TEST_F(RoleNumbers, AGuardGetsTheAffixesOfItsBoxAndNoneWhenThatIsGone) {
    constexpr std::uint32_t moreLife = 300002, moreLoot = 800011;
    const auto box = Rec<SGMapBoxOneCS>::Make();
    box->uid = 7;
    // The box gives 100 percent more life, and for the loot a value that is easy to recognise.
    box->affix = {Rec<SGKeyValue>::Make(moreLife, 100.f), Rec<SGKeyValue>::Make(moreLoot, 999.f)};
    Net().mapCS->mapBox.Add(box);
    const auto guardOf = [&](int uid) {
        Monster2D& spawn = *Node::Create("spawn")->Add<Monster2D>();
        // The uid ties the guard to its box. Box 7 is in the map's record and box 8 is not.
        spawn.parentUID = uid;
        return RoleManager::BuildMonster(tusker, spawn.GetNode(), E_Normal, MonsterBornEnum::E_MonsterBornBox, spawn);
    };
    const MonsterData &guard = DataOf(guardOf(7)), &late = DataOf(guardOf(8));
    EXPECT_NEAR(guard.HP, 2 * late.HP, 1);
    // The loot bonus is the one in the affix table and not the 999 from the box. The three drop
    // figures are added up so that it does not matter which of them it went to.
    EXPECT_EQ(guard.dropExp + guard.dropNum + guard.dropRate, AppHelper::GetMapAffixData(moreLoot)->buffGroup->value);
    EXPECT_EQ(late.dropExp + late.dropNum + late.dropRate, 0);
}

TEST_F(RoleNumbers, RemoteTuningTellsTheMainLineFromOtherMaps) {
    RemoteSetControl::Instance()->GlobalDR_play = 30;
    EXPECT_EQ(AttrOf(AddMonster(tusker, {5, 0})).damSubPt, 0);
    // The same setting is still in force. Only the kind of map has changed, and now the monster
    // gets it.
    StartOn(E_AlineMap);
    EXPECT_EQ(AttrOf(AddMonster(tusker, {5, 0})).damSubPt, 30);
}

TEST_F(RoleNumbers, TheYearMonsterCountsBlowsNotDamage) {
    const Ref<Monster> nian = AddMonster(90072, {20, 0}, E_Elite, MonsterBornEnum::E_MonsterBornYear);
    EXPECT_EQ(nian->m_roleData->HP, 12);
    // Two million points of damage count as one blow and cost one of the twelve HP.
    EXPECT_EQ(nian->m_roleHurt->OnHurt(1e6f, 1e6f, 0, 0, {}, true), 1);
    EXPECT_EQ(nian->m_roleData->HP, 11);
}

TEST_F(RoleNumbers, ANewLevelRefillsTheHeroAndOtherRebuildsDoNot) {
    int told = 0;
    Object page;
    Notify::Event::Register(GameMsgID::E_UpdateAttr, &page, [&] { ++told; });
    hero->ChangeHP(-10);
    // The notice waits for the Pump(), and the page must then hear of it once.
    NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_Pet);
    Pump();
    EXPECT_EQ(told, 1);
    // The rebuild after the notice must leave the 10 lost points missing.
    EXPECT_EQ(hero->m_roleData->subHp(), 10);

    const std::int64_t before = hero->m_roleData->maxHP();
    Net().SetExp(5000);
    Pump();
    EXPECT_GT(hero->m_roleData->maxHP(), before);
    // The maximum has grown and nothing is missing from it, so the 10 points from before were
    // refilled too.
    EXPECT_EQ(hero->m_roleData->subHp(), 0);
}

TEST_F(RoleNumbers, AVideosBonusCountsOnceHoweverOftenItIsLaidAndEndsOnTime) {
    RunSeconds(0.1);
    const SGAttrInfo plain = AttrOf(hero);
    const Rec<ResAdBuffData> bonus = GetAllRecord<ResAdBuffData>()[0];
    AdInfo::UseAdBuff(bonus->typeEnum, bonus);
    RunSeconds(0.1);
    const SGAttrInfo once = AttrOf(hero);
    EXPECT_FALSE(once == plain);

    AdInfo::UseAdBuff(bonus->typeEnum, bonus);
    RunSeconds(0.1);
    EXPECT_TRUE(AttrOf(hero) == once);
    StartOn(E_NormalMap);
    RunSeconds(0.1);
    EXPECT_TRUE(AttrOf(hero) == once);
    // A single frame that is one second longer than the time left carries the clock past the end
    // of the bonus.
    RunFrame(AdInfo(bonus->typeEnum).leftTime() + 1);
    RunSeconds(0.1);
    EXPECT_TRUE(AttrOf(hero) == plain);
}

TEST_F(RoleNumbers, APetInheritsItsShareOfTheHero) {
    const Ref<RoleBase> pet = AddPet();
    const float own = static_cast<PetData&>(*pet->m_roleData).attrTab.hp;
    const float share = Net().GetMainPetInHerit()[0].value / 100;
    // With a share of 0 the sum below would hold even if nothing were inherited.
    ASSERT_GT(share, 0);
    // Talents would add to the figures. Without them only the pet's own row and the share remain.
    Net().GetPetMain()->Get_Talents().clear();
    pet->m_roleData->ReBuildData();
    // A pet with 200 of its own and a share of 0.3 of a hero with 1000 would have 500.
    EXPECT_NEAR(AttrOf(pet).hp, own + share * hero->m_roleData->cattr->Getvalue(SGAttrEnum::E_hp), 1);
}

TEST(RoleNotifyTest, AMessageIsDeliveredOnceInThePlaceOfItsLastFiring) {
    Object owner;
    RoleNotify notify;
    std::string heard;
    notify.Register(RoleMsgID::E_UpdateBuff, owner, [&] { heard += "buff "; });
    // This handler fires its own message again while it is being delivered. That must not lead to
    // a second call within the same update.
    notify.Register(RoleMsgID::E_ChangeWeapon, owner,
                    [&] { heard += "weapon ", notify.Fire(RoleMsgID::E_ChangeWeapon); });
    // The buff message is fired first and again last. The later firing moves it behind the weapon
    // message instead of adding a second delivery.
    for (RoleMsgID id : {RoleMsgID::E_UpdateBuff, RoleMsgID::E_ChangeWeapon, RoleMsgID::E_UpdateBuff}) notify.Fire(id);
    notify.OnUpdate();
    EXPECT_EQ(heard, "weapon buff ");
}
