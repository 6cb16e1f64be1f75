/*
 * Checks how RoleDataHelper builds a hero's attributes from tables and player records. Equip gives
 * a FakePlayer one entry or more from each source, and Build takes the two through the
 * calculation. The tests then compare the sums for the current player, for a player of the rank
 * list and for records with unknown ids. The last test covers what map progress does to heroes and
 * monsters.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "game/core/rules/RoleDataHelper.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"
#include "twins/rank.h"

using enum SGAttrEnum;
using enum BuffValueEnum;

namespace {
// Value type 1 is a percentage and 2 a fixed amount. The group ids choose the attribute: 4 is hp,
// 5 mp, 6 dam, 69 atkSpeed, 70 moveSpeed, 71 crit and 72 critDam. The large values, such as the
// 1000 of the ring slot, make a source that counts by mistake easy to spot.
const std::map<std::string, std::string> rows = {
    {"Hero", "list { t_id: 70001 base_attr: 1 }"},
    {"Attr", "list { id: 1 grow_id: 2 attr { hp: 100 fireDef: 10 castNum: 1 } } list { id: 2 attr { hp: 10 } }"},
    {"AttrFixed", "list { t_id: 10001 buffGroup { id: 6 value_type: 2 value: 100 } }"},
    {"Gem", "list { id: 500 buffGroup { id: 4 value_type: 2 value: 7 } }"},
    {"Equip", "list { id: 9001 slot: 6 equip_type: 1 } list { id: 9002 slot: 7 }"},
    {"EquipAffix",
     "list { id: 1 t_id: 601 buffGroup { id: 69 value_type: 1 value: 1 equip_only: true } }"
     "list { id: 2 t_id: 602 buffGroup { id: 6 value_type: 1 value: 1 impact_tags: '剑' } }"
     "list { id: 3 t_id: 603 buffGroup { id: 6 value_type: 1 value: 1 impact_tags: '法杖' } }"
     "list { id: 4 t_id: 604 buffGroup { id: 6 value_type: 1 value: 1 trigger: '击中时' } }"},
    {"SlotAttr",
     "list { id: 1 slot: 'E_Weapon' buffGroup { id: 4 value_type: 2 value: 10 lvup_value: 5 } }"
     "list { id: 2 slot: 'E_Ring' buffGroup { id: 4 value_type: 2 value: 1000 } }"},
    {"PetProperty", "list { id: 1 value_type: 1 buffGroup { id: 4 } }"},
    {"Title",
     "list { id: 1 buffGroup { id: 5 value_type: 2 value: 1 } equipGroup { id: 5 value_type: 2 value: 10 } }"
     "list { id: 2 nb_title: 1 equipGroup { id: 5 value_type: 2 value: 100 } }"},
    {"Talent", "list { t_id: 1001 buffGroup { id: 5 value_type: 2 value: 1000 } }"},
    {"Monster",
     "list { t_id: 1 chip_id: 800 buffGroup { id: 71 value_type: 2 value: 2 lvup_value: 3 }"
     "buffGroup { id: 72 value_type: 2 value: 50 } }"},
    {"HeroSkin", "list { t_id: 7001 buffGroup { id: 70 value_type: 2 value: 3 } }"},
};

// A line names an affix and its rolled number, which multiplies the value in the table: 20 on a
// value of 1 makes 20 %.
Rec<SGKeyValue> Line(std::uint32_t affix, float value) { return Rec<SGKeyValue>::Make(affix, value); }

// Everything a hero can have, once.
void Equip(FakePlayer& player) {
    player.level = 5;
    player.role->hero_id = 70001;
    player.role->skin_id = 7001;
    SGRoleSlotDataCS& weapon = player.Wear(6, 9001);
    // A 0 is an empty socket. The same gem counts twice, 2 * 7 = 14.
    weapon.gem_lst = {500, 0, 500};
    // 601 acts on the weapon alone. 602 and 603 ask for different weapons, but a role takes both:
    // 100 * (1 + 0.5 + 0.5) = 200. 604 waits for a hit and stays out of the sum.
    weapon.one->wash_attr = {Line(601, 20), Line(602, 50), Line(603, 50), Line(604, 50)};
    player.Wear(7, 0);
    // The weapon slot gives 10 + 3 * 5 = 25. The ring slot was given item 0, so it adds nothing
    // whatever its level.
    player.heroes->slotLevel = {0, 0, 0, 0, 0, 3, 3, 0};
    player.pets = {{1, 10}};
    // Both titles are owned and neither is worn. The first then gives its buffGroup of 1 but not
    // its equipGroup of 10; the second gives its equipGroup of 100 all the same.
    for (std::uint32_t id : {1u, 2u}) {
        auto title = Rec<SGTitleOneCS>::Make();
        title->id = id;
        player.account->title_lst.push_back(title);
    }
    auto page = Rec<SGTalentPageCS>::Make();
    page->list = {Rec<SGTalentOneCS>::Make()};
    page->list[0]->id = 1001;
    player.talents->pages = {page};
    auto entry = Rec<SGMonsterBookOneCS>::Make();
    entry->chip_id = 800, entry->lv = 3;
    player.book->list = {entry};
    player.book->page = {Rec<SGMonsterBookPageOneCS>::Make()};
    // Of the two groups in the monster's row, the page picks crit. Level 1 is the plain value
    // here, so level 3 gives 2 + 2 * 3 = 8, unlike the slots, which count the full level.
    auto chosen = Line(71, 0);
    chosen->fixed_value = true;
    player.book->page[0]->lock_list = {chosen};
}

// The order matters. Base attributes and groups are collected first, then Init starts the sums
// from the base and would wipe out groups added earlier, and CalHeroAttr adds the groups last.
CAttr Build(const SGRolePlayerOneCS& role, const PlayerState& player) {
    SGAttrInfo base;
    GroupList groups;
    CAttr attr;
    RoleDataHelper::CalculateTableAttr(base, role, player);
    RoleDataHelper::CalHeroGrouplist(groups, role, player);
    attr.Init(base);
    RoleDataHelper::CalHeroAttr(attr, groups, role);
    return attr;
}
}  // namespace

TEST(HeroAttributes, ComeFromEverySource) {
    TestTables tables(rows);
    FakePlayer player;
    Equip(player);
    const SGAttrInfo attr = Build(*player.role, player).data;
    // 100 + 5 levels, two gems, the weapon slot at level 3 and no empty ring slot, all times the pets' 10 %.
    EXPECT_FLOAT_EQ(attr.hp, (150 + 14 + 25) * 1.1f);
    EXPECT_FLOAT_EQ(attr.mp, 1 + 100 + 1000);  // titles: one owned, one that counts unworn; a talent
    EXPECT_FLOAT_EQ(attr.atkSpeed, 1.2f);      // 20 % for this weapon alone
    EXPECT_FLOAT_EQ(attr.dam, 200);            // a role takes groups for any weapon, but none that a hit triggers
    EXPECT_FLOAT_EQ(attr.crit, 8);             // chosen in the monster book, at level 3
    EXPECT_EQ(attr.critDam, 0);                // not chosen
    EXPECT_FLOAT_EQ(attr.moveSpeed, 3);        // the skin
    EXPECT_EQ(attr.castNum, 1);

    // The groups of the tables are as they were.
    EXPECT_TRUE(Build(*player.role, player).data == attr);
}

TEST(HeroAttributes, OfTheRankListComeFromTheGivenRecords) {
    TestTables tables(rows);
    FakePlayer other;
    Equip(other);
    auto data = Rec<SGRankRoleOneCS>::Make();
    // The level is no part of the shared records, so it has to be set again. Growth depends on it:
    // 100 + 5 * 10 = 150.
    data->level = 5;
    data->account = other.account, data->rolePlayerCS = other.heroes, data->talent = other.talents;
    data->monsterbook = other.book, data->map = other.maps;
    // Built after the other one, so it is the current player. Anything read from the current
    // player instead of the given records would lower the sums below.
    FakePlayer self;  // wears nothing
    const SGAttrInfo attr = Build(*other.role, RankedPlayer(data)).data;
    EXPECT_FLOAT_EQ(attr.hp, 150 + 14 + 25);  // without pets
    EXPECT_FLOAT_EQ(attr.mp, 1 + 1000);       // only worn titles give their second groups
    EXPECT_EQ(attr.moveSpeed, 0);             // without the skin
    EXPECT_FLOAT_EQ(attr.crit, 8);
}

// Each source gets one more entry that the tables do not know. The result must stay equal to the
// one from before, so unknown entries are passed over one by one without dropping their
// neighbours.
TEST(HeroAttributes, PassOverUnknownIdsFromEverySource) {
    TestTables tables(rows);
    FakePlayer player;
    Equip(player);
    const SGAttrInfo known = Build(*player.role, player).data;
    SGRoleSlotDataCS& weapon = *player.role->slot_lst[0];
    weapon.gem_lst.push_back(599);
    weapon.one->equip_attr.push_back(Line(699, 5));
    // The affix itself exists here, but id2 points to a group that its row does not have.
    auto wrongGroup = Line(602, 5);
    wrongGroup->id2 = 7;
    weapon.one->fixed_attr.push_back(wrongGroup);
    player.Wear(99, 9999);
    player.pets.push_back({99, 10});
    auto title = Rec<SGTitleOneCS>::Make();
    title->id = 99;
    player.account->title_lst.push_back(title);
    auto talent = Rec<SGTalentOneCS>::Make();
    talent->id = 99;
    player.talents->pages[0]->list.push_back(talent);
    auto entry = Rec<SGMonsterBookOneCS>::Make();
    entry->chip_id = 99, entry->lv = 1;
    player.book->list.push_back(entry);

    // The count is shared by the whole process, so only the difference tells what this build
    // reported.
    const int told = Log::Count(LogKind::Warning);
    EXPECT_TRUE(Build(*player.role, player).data == known);
    EXPECT_GE(Log::Count(LogKind::Warning), told + 5);  // gem, affix, pet property, title, talent
    const int after = Log::Count(LogKind::Warning);
    // The same unknown ids are met again and must add no further warning.
    Build(*player.role, player);
    EXPECT_EQ(Log::Count(LogKind::Warning), after);  // once is enough

    // Now the ids on the role itself lead nowhere. Without the hero the base of 150 is gone, while
    // gems, slot and pets still count: (14 + 25) * 1.1 = 42.9. Without a page in the monster book
    // no crit is chosen.
    player.role->skin_id = player.role->hero_id = 99;
    player.role->talent_id = player.role->monster_book_id = 99;
    const SGAttrInfo lost = Build(*player.role, player).data;
    EXPECT_FLOAT_EQ(lost.hp, (14 + 25) * 1.1f);
    EXPECT_EQ(lost.crit, 0);
}

TEST(HeroAttributes, ShrinkWithTheMainLineAndMonstersGrow) {
    TestTables tables(rows);
    // The three maps of the cases have no rows, so the loss of resistance goes by the id of the
    // main map alone.
    tables.Set("Map", "list { id: 200 map_stage: 2 }");
    FakePlayer player;
    player.role->hero_id = 70001;
    struct Case {
        std::uint32_t map;
        float fireDef;
    } cases[] = {{116000, 10}, {116001, -20}, {121001, -55}};
    for (const Case& c : cases) {
        player.maps->main_map->id = c.map;
        SGAttrInfo base;
        // The second call starts from the table again. If it worked on what the first one left,
        // the loss of 30 behind map 116000 would be taken twice. No player is passed, so the
        // current one is asked.
        for (int i = 0; i < 2; ++i) RoleDataHelper::CalculateTableAttr(base, *player.role);
        EXPECT_EQ(base.fireDef, c.fireDef) << c.map;
        EXPECT_EQ(base.fireDefLimit, 75);
    }
    player.maps->main_map->id = 200;
    SGAttrInfo monster;
    monster.hp = 1000, monster.fireDef = 10;
    // On a map of stage 2 the hp triples, fireDef rises from 10 to 30 and its limit ends at 95,
    // against 75 for the hero.
    RoleDataHelper::InitAttrBase(monster, true);
    EXPECT_EQ(monster.hp, 3000);
    EXPECT_EQ(monster.fireDef, 30);
    EXPECT_EQ(monster.fireDefLimit, 95);
}
