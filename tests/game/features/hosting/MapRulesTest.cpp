// What stones do to an opened map, and what compounding makes of map items. No page takes part.
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/features/hosting/compounding/MapCompound.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "tests/game/support/PlayerTest.h"
#include "twins/maps.h"

using namespace MapNumbers;
using Lines = List<SGReward>;

namespace {
// The answer of Put is not looked at, so a refused line is simply missing from what is made.
MapCompound Filled(int lastChapter, const Lines& lines) {
    MapCompound compound(lastChapter);
    for (const SGReward& line : lines) compound.Put(line.id, line.count);
    return compound;
}

class ChapterMapTest : public PlayerTest {
protected:
    void Hand(std::uint32_t item, int count) { Net().AddItems(Lines{{item, count}}, false); }
    // Needs no map item in the bag. The ChapterMap looks its record up by chapter and quality when
    // asked, so two of them can stand for the same pile of opened maps.
    ChapterMap Opened(int chapter, int quality) {
        ChapterMap map(chapter, quality);
        map.OpenPaid();
        EXPECT_TRUE(map.IsOpened());
        return map;
    }
};
}  // namespace

// Nine whites of chapter 1 become three of chapter 2 and then one of chapter 3, the last chapter
// here; 81 oranges stop at nine. In the final case quality 6, chapter 4, an id that is no map and
// chapter 0 are all refused.
TEST(MapCompoundTest, ThreesClimbUpToTheLastChapterAndTheRestComesBack) {
    const struct {
        Lines put, made;
    } cases[] = {{{{600011, 3}, {600011, 6}}, {{600031, 1}}},
                 {{{600011, 5}}, {{600011, 2}, {600021, 1}}},
                 {{{600014, 6}, {600024, 1}}, {{600034, 1}}},
                 {{{600015, 81}}, {{600035, 9}}},
                 {{{600032, 4}, {600013, 1}, {600015, 1}}, {{600013, 1}, {600015, 1}, {600032, 4}}},
                 {{{600016, 3}, {600041, 3}, {210011, 3}, {600001, 3}}, {}}};
    for (const auto& [put, made] : cases) {
        EXPECT_EQ(Filled(3, put).Draw(), made) << put[0].id;
        EXPECT_EQ(Filled(3, put).GetPreview(), made) << put[0].id;
    }
}

TEST(MapCompoundTest, AMixedThreeIsShownWhiteAndDrawnByItsShares) {
    // Three blues make a blue first. The mixed three is then two pinks and a blue, and the white
    // comes back. It turns pink two times in three, about 2000 of 3000 draws; 130 is five standard
    // deviations of about 26.
    const MapCompound compound = Filled(2, {{600014, 2}, {600013, 4}, {600011, 1}});
    EXPECT_EQ(compound.GetPreview(), (Lines{{600011, 1}, {600021, 1}, {600023, 1}}));
    int pinks = 0;
    for (int draw = 0; draw < 3000; ++draw) {
        const Lines made = compound.Draw();
        const bool hasPink = made == Lines{{600011, 1}, {600023, 1}, {600024, 1}};
        ASSERT_TRUE(hasPink || made == (Lines{{600011, 1}, {600023, 2}}));
        pinks += hasPink;
    }
    EXPECT_NEAR(pinks, 2000, 130);
}

// Touch ends at pink. An orange map of chapter 12 still takes no Blood, which one of chapter 13
// does.
TEST_F(ChapterMapTest, StonesFollowQualityStageAndChapter) {
    using enum MapStone;
    EXPECT_EQ(ChapterMap(13, 3).GetStones(), (List<MapStone>{Touch, Wash}));
    EXPECT_EQ(ChapterMap(13, pink).GetStones(), List<MapStone>{Wash});
    EXPECT_EQ(ChapterMap(12, orange).GetStones(), List<MapStone>{Wash});
    EXPECT_EQ(ChapterMap(6, white).GetPrice(Touch).ToReward(),
              SGReward(211013, GameItemHelper::GetConfigValueInt(116)));
    EXPECT_EQ(ChapterMap(11, orange).GetPrice(Wash).ToReward(),
              SGReward(212004, GameItemHelper::GetConfigValueInt(1705)));
}

TEST_F(ChapterMapTest, FogTakesFourStonesAndOutlastsWashing) {
    ChapterMap map = Opened(13, orange);
    Hand(AppHelper::blood_stone, 6);
    // The fifth and sixth are refused and not charged. With two stones left, chapter 12 below
    // refuses because of its chapter and not for want of stones.
    for (int stone = 0; stone < 6; ++stone) EXPECT_EQ(map.Use(MapStone::Blood), stone < 4);
    EXPECT_EQ(Net().GetItemNum(AppHelper::blood_stone), 2);
    EXPECT_FALSE(Opened(12, orange).Use(MapStone::Blood));

    EXPECT_FALSE(map.Use(MapStone::Wash));
    Hand(AppHelper::map_wash_stone_3, GameItemHelper::GetConfigValueInt(1705));
    EXPECT_TRUE(map.Use(MapStone::Wash));
    EXPECT_EQ(Net().GetItemNum(AppHelper::map_wash_stone_3), 0);
    EXPECT_EQ(map.GetFog(), 3);
}

TEST_F(ChapterMapTest, AMapThatWasPreparedWaitsBelowTheNextOneWithAllThatWasPutIntoIt) {
    ChapterMap prepared = Opened(13, orange);
    Hand(AppHelper::blood_stone, 2);
    // Ends when the two stones are used up; as fog counts from 0, they give 1.
    while (prepared.Use(MapStone::Blood)) {
    }
    const List<Rec<SGKeyValue>> affixes = prepared.GetRecord()->affix;
    ASSERT_EQ(prepared.GetFog(), 1);

    // The newer map of the same chapter and quality lies on top, so prepared would show that one
    // too. Clearing it brings the older map back, with its affixes and fog kept over the restart.
    EXPECT_EQ(Opened(13, orange).GetFog(), ChapterMap::noFog);
    Restart();
    Net().CleanMapAffixs(RowOf(13, orange));  // as it is entered
    EXPECT_EQ(ChapterMap::Find(13).GetRecord()->affix.Count(), affixes.Count());
    EXPECT_EQ(prepared.GetFog(), 1);

    // A stone may also lift another map to the quality of an opened one.
    for (int quality = green; quality <= orange; ++quality) Opened(2, quality);
    ChapterMap map = Opened(2, white);
    Hand(AppHelper::touch_stone_1, GameItemHelper::GetConfigValueInt(116));
    // Whichever quality the stone gives, an opened map is already there. Clearing the top one must
    // leave the map beneath, so all four stay open.
    ASSERT_TRUE(map.Use(MapStone::Touch));
    EXPECT_FALSE(ChapterMap(2, white).IsOpened());
    Net().CleanMapAffixs(RowOf(2, map.GetQuality()));
    for (int quality = green; quality <= orange; ++quality) EXPECT_TRUE(ChapterMap(2, quality).IsOpened());
}
