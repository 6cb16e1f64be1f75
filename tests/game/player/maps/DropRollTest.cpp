/*
 * Checks what monsters, boxes and hosted runs drop, and how bonuses, levels and global factors
 * change it. The fixture edits the loaded map row through a reference, so DropRoll works with the
 * numbers set here. A result ends with a coin line and an experience line, which Wage reads and
 * Items leaves out. Where chance plays a part, thousands of entries are rolled and the count is
 * compared within a margin.
 */
#include "game/player/maps/DropRoll.h"

#include "game/core/rules/CAttr.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/player/ProgressTest.h"
#include "twins/account.h"

namespace {
using enum MonsterTypeEnum;
using enum MonsterBornEnum;
constexpr std::uint32_t mapId = 311001;  // of level 5

class DropRollTest : public ProgressTest {
protected:
    DropRollTest() {
        // A coin range of 0 removes chance from the pay, so the tests can expect exact sums.
        hero.Init({});
        FakePlayerPages().sceneMap = mapId;
        map.dropCoin = 300, map.dropCoinRange = 0, map.dropExp = 100;
    }
    // The lines before coins and experience.
    int Items(MonsterTypeEnum type, DropBonus bonus = {}, MonsterBornEnum born = E_MonsterBornMap) {
        return DropRoll::OfMonster(mapId, hero, bonus, type, born).Count() - 2;
    }
    // A list of so many entries that each give one thing with that chance.
    static List<SGDropItem> Entries(std::size_t count, float chance) { return {count, SGDropItem{101, chance, 1, 1}}; }
    // Needs at least two lines, with coins next to last and experience last.
    static std::pair<std::int64_t, std::int64_t> Wage(const List<SGReward>& lines) {
        return {lines.end()[-2].count, lines.back().count};
    }

    ResMapData& map = *GetRecordById<ResMapData>(mapId);
    CAttr hero;
};

TEST_F(DropRollTest, CoinsAndExperienceFollowRankHeroAndMonster) {
    // The first factor multiplies, while percentages are added together first. The elite gives 100
    // * 2 * (1 + 0.25 + 0.25) = 300, the boss ten times 100 * 2 * 1.25 = 2500, and the box 250.
    hero.EditSums().more.dropExp = 2;
    hero.EditSums().precent.dropExp = 25;
    EXPECT_EQ(Wage(DropRoll::OfMonster(mapId, hero, {.exp = 25}, E_Elite, E_MonsterBornMap)), std::pair(300L, 300L));
    EXPECT_EQ(Wage(DropRoll::OfMonster(mapId, hero, {}, E_Boss, E_MonsterBornMap)), std::pair(3000L, 2500L));
    EXPECT_EQ(Wage(DropRoll::OfBox(mapId, 1001, hero, {})), std::pair(300L, 250L));
    // Without a matching row the list is empty and lacks even the pay lines.
    EXPECT_TRUE(DropRoll::OfMonster(420001, hero, {}, E_Boss, E_MonsterBornMap).empty());
    EXPECT_TRUE(DropRoll::OfBox(mapId, 5, hero, {}).empty());
}

TEST_F(DropRollTest, HighOfflineMapsPayLess) {
    map.map_type = MapTypeEnum::E_OffMap;
    for (auto [level, coinsPaid] : {std::pair(130u, 300), {131, 200}, {180, 200}, {181, 150}, {260, 150}, {261, 100}}) {
        map.data.level = level;
        // Wage reads the last kill of the run, which pays tenfold like the boss above. The levels
        // stand on both sides of the steps at 130, 180 and 260.
        EXPECT_EQ(Wage(DropRoll::OnMapOfflineDrop(mapId)).first, coinsPaid * 10) << level;
    }
}

TEST_F(DropRollTest, TheNumberFactorRoundsHalvesToEvenAndFogHasItsOwnList) {
    map.elite_drop = Entries(9, 100);
    map.elite_fog_drop = {};
    map.elite_max_area = 1;
    EXPECT_EQ(Items(E_Elite), 1);
    EXPECT_EQ(Items(E_Elite, {}, E_MonsterBornFog), 0);
    // One thing from the map's list, one from the extra list although it has three sure entries,
    // and two pay lines.
    EXPECT_EQ(DropRoll::OfMonster(mapId, hero, {}, E_Elite, E_MonsterBornMap, Entries(3, 100)).Count(), 1 + 1 + 2);
    // The area of 1 times the factor gives 2.5 and 3.5, which become 2 and 4.
    for (auto [factor, items] : {std::pair(2.5f, 2), {3.5f, 4}}) {
        RemoteSetControl::Instance()->GlobalDropNum = factor;
        EXPECT_EQ(Items(E_Elite), items);
    }
}

TEST_F(DropRollTest, ALargerAmountBringsMoreOfWhatIsNotSure) {
    constexpr int all = 2000, wage = 2;
    map.elite_drop = {};
    map.elite_max_area = all;
    const auto box = GetRecordById<ResMapBoxData>(1001);
    box->drop_max_area = all;
    const auto affix = GetAllRecord<ResMapAffixData>()[0];
    affix->buffGroup->id = std::uint32_t(SGAttrEnum::E_dropNum);
    // An amount of 40 raises a chance of 50 to 70, hence 1400 of 2000, while a sure entry stays at
    // one thing. The margin of 70 is about three standard deviations.
    for (auto [chance, amount, found] : {std::tuple(50.f, 0.f, 1000), {50.f, 40.f, 1400}, {100.f, 40.f, all}}) {
        const List<SGDropItem> entries = Entries(all, chance);
        EXPECT_NEAR(
            DropRoll::OfMonster(mapId, hero, {.num = amount}, E_Elite, E_MonsterBornMap, entries).Count() - wage, found,
            70);
        // The box gets the same amount through an affix line, whose row was pointed at the drop
        // number above.
        box->drop = entries;
        EXPECT_NEAR(DropRoll::OfBox(mapId, 1001, hero, {Line(affix->data.id, amount)}).Count() - wage, found, 70);
    }
}

TEST_F(DropRollTest, APlayerFarAboveAMapItemFindsLessOnPlainMonsters) {
    map.monster_drop = map.elite_drop = Entries(2000, 50);
    map.monster_max_area = map.elite_max_area = 2000;
    for (auto [gap, share] : {std::pair(20, 1.0), {21, 0.6}, {40, 0.6}, {41, 0.2}}) {
        // The share changes just after gaps of 20 and 40 levels, and elites keep the full rate.
        Net().expCS->level = std::uint32_t(map.level + gap);
        EXPECT_NEAR(Items(E_Normal), 1000 * share, 70) << gap;
        EXPECT_NEAR(Items(E_Elite), 1000, 70);
    }
    // A hosted map goes by its own level, also while a high one is loaded.
    FakePlayerPages().sceneMap = 322005;
    map.data.spwan_num = 5;
    // Five spawns give one plain kill. The gap of 41 from the last round still applies, so about
    // 1000 * 0.2 things are found.
    EXPECT_NEAR(DropRoll::OnMapOfflineDrop(mapId).Count(), 200, 70);
}

TEST_F(DropRollTest, BoxAffixesCountWithTheirRolledValues) {
    const auto affix = GetAllRecord<ResMapAffixData>()[0];
    affix->buffGroup->id = std::uint32_t(SGAttrEnum::E_dropExp);
    // The two values add up to 50 percent, so 100 becomes 150. The line with the id 987654 changes
    // nothing.
    const AffixLines lines = {Line(affix->data.id, 30), Line(affix->data.id, 20), Line(987654, 99)};
    EXPECT_EQ(Wage(DropRoll::OfBox(mapId, 1001, hero, lines)).second, 150);
}

TEST_F(DropRollTest, AHostedRunKillsAFifthAndPacksPlainEquipment) {
    map.data.spwan_num = 12;
    int packages = 0;
    for (int run = 0; run < 100; ++run) {
        const List<SGReward> lines = DropRoll::OnMapOfflineDrop(mapId);
        // A fifth of 12 spawns is 2 plain kills, and the closing one makes 3 experience lines.
        EXPECT_EQ(std::ranges::count(lines, AppHelper::exp_stone, &SGReward::id), 3);
        for (const SGReward& line : lines) {
            const auto item = AppHelper::GetItemData(line.id);
            // Equipment of quality 4 or lower must not appear as itself, judged by the higher of
            // the line's and the item's quality.
            EXPECT_TRUE(item->type != ItemType::E_Equip || std::max<int>(line.quality, item->quality) > 4);
            packages += line.id >= 410007 && line.id <= 410010;
        }
    }
    EXPECT_GT(packages, 10);
}
}  // namespace
