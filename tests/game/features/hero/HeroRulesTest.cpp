/*
 * Exercises the rules behind the hero's talents, guide loot, attribute sheet and titles, mostly by
 * calling them directly without opening a page. Inputs are small and built by hand, while expected
 * values lean on the game's own tables, so a change of data can fail a test as surely as a change
 * of code. The talent tests share one helper that builds a tree from a list of learned ids; the
 * others set up their own state.
 */
#include "game/core/tables/Maps.h"
#include "game/features/hero/AttrSheet.h"
#include "game/features/hero/TitleData.h"
#include "game/features/hero/talents/TalentRules.h"
#include "game/features/hero/talents/TalentTree.h"
#include "tests/game/support/PlayerTest.h"

namespace {
using Ids = List<std::uint32_t>;
using HeroRulesTest = PlayerTest;

// Builds page 0 with the root already learned, then the given ids. The root is not counted in
// use_point, so {1011} with 2 points has spent 1 and has 1 left.
TalentRules RulesWith(const Ids& learned, int points = 99) {
    const auto tree = Rec<SGTalentTreeCS>::Make();
    tree->point = points;
    SGTalentPageCS& page = *tree->pages.emplace_back(Rec<SGTalentPageCS>::Make());
    page.list.Add(Rec<SGTalentOneCS>::Make(SGTalentOneCS{CNetSys::rootTalent}));
    for (const std::uint32_t id : learned) page.list.Add(Rec<SGTalentOneCS>::Make(SGTalentOneCS{id}));
    page.use_point = learned.Count();
    return {tree, 0};
}

// The cases clear one obstacle at a time: a learned neighbour, then level 10, then a free point.
// One point with 1011 learned leaves 1 - 1 = 0, hence NoPoint.
TEST_F(HeroRulesTest, ATalentNeedsANeighbourItsLevelAndAPoint) {
    using enum TalentRules::Obstacle;
    EXPECT_EQ(RulesWith({}).WhyNotLearn(1012, 99), NoNeighbour);
    EXPECT_EQ(RulesWith({1011}).WhyNotLearn(1012, 9), Level);
    EXPECT_EQ(RulesWith({1011}, 1).WhyNotLearn(1012, 10), NoPoint);
    EXPECT_EQ(RulesWith({1011}, 2).WhyNotLearn(1012, 10), None);
    // The link is written on one side only, so neighbours must be looked up in both directions.
    EXPECT_EQ(RulesWith({1014}).WhyNotLearn(1024, 99), None) << "only 1014 lists that link";
}

TEST_F(HeroRulesTest, ATalentIsForgottenOnlyWhenTheOthersStillReachTheRoot) {
    EXPECT_FALSE(RulesWith({}).CheckCanForget(CNetSys::rootTalent));
    // 1012 hangs on 1011, so taking 1011 away would cut it off from the root.
    EXPECT_FALSE(RulesWith({1011, 1012}).CheckCanForget(1011));
    EXPECT_TRUE(RulesWith({1011, 1012}).CheckCanForget(1012));
    // With 1012 gone, 1013 is still reached the other way round, through the 102x talents and
    // 1014.
    EXPECT_TRUE(RulesWith({1011, 1012, 1013, 1014, 1024, 1023, 1022, 1021}).CheckCanForget(1012)) << "a ring";
}

TEST_F(HeroRulesTest, AWalkOfTheTreeListsEveryTalentOnceDespiteItsRings) {
    Ids ids;
    TalentGroup::GetNode(ids, CNetSys::rootTalent);
    // A talent visited twice would make the list longer than the table, and an unreachable one
    // would make it shorter.
    EXPECT_EQ(ids.size(), GetAllRecord<ResTalentData>().size());
}

TEST_F(HeroRulesTest, ADraftedNodeFindsItsNeighboursByTheNumbersInTheirNames) {
    const Ref<Node> row = Node::Create("Row"), ahead = Node::Create("Ahead");
    const auto add = [](const Ref<Node>& parent, const char* name) {
        return Ref(Node::Create(name, parent.Get())->Add<TalentItemId>());
    };
    const auto one = add(row, "Item (1)"), next = add(row, "Item (2)"), before = add(ahead, "Item (3)");
    add(ahead, "Item (4)");
    add(ahead, "Item");
    one->front = ahead;
    one->TodoBase();
    // The second run must change nothing: a neighbour already in reach is not added again.
    one->TodoBase();
    // "Item (4)" and the unnumbered "Item" stay out, although they lie under the node searched.
    EXPECT_EQ(one->reach, (List<Ref<TalentItemId>>{before, next}));
    EXPECT_EQ(next->reach, List<Ref<TalentItemId>>{one});
    next->left = row;
    one->TodoClear();
    // Linking from the other end restores the pair on both sides, and next must not hold the same
    // neighbour twice.
    next->TodoLeft();
    EXPECT_EQ(one->reach, List<Ref<TalentItemId>>{next});
    EXPECT_EQ(next->reach.Count(), 1);

    one->GetNode().Add<Rect>()->SetAnchoredPosition({30, 40});
    // The twin becomes a sibling under the same row, with the number, position and links of its
    // source.
    const Ref<TalentItemId> twin = one->TodoTanlentId();
    EXPECT_EQ(row->Find("Id (1)"), &twin->GetNode());
    EXPECT_EQ(twin->GetNode().GetRect()->GetAnchoredPosition(), Vec2(30, 40));
    EXPECT_EQ(twin->reach, one->reach);
    // Both rows were created without a parent, so the test destroys them itself.
    row->Destroy();
    ahead->Destroy();
}

TEST_F(HeroRulesTest, TheLampBeforeAChainOfTheGuideAlwaysLeavesWhatItUses) {
    constexpr std::uint32_t firstSword = 510000;
    // Maps a guide chain to the stones it uses; the lamp with that guide_id must drop each of
    // them.
    const std::map<std::uint32_t, Ids> stones = {{2001, {firstSword}},
                                                 {4001, {AppHelper::touch_stone_1, AppHelper::chaos_stone_1}},
                                                 {5001, {AppHelper::hole_stone_1, AppHelper::color_stone_1}},
                                                 {6001, {AppHelper::chaos_stone_1}}};
    // The loop below asks for one stone of each kind, which is enough only while this price is 1.
    ASSERT_EQ(GameItemHelper::GetTouchStoneNumBuQuality(1), 1) << "for the first sword";
    std::size_t lamps = 0;
    for (const auto& lamp : GetAllRecord<ResMapData>()) {
        const auto used = stones.find(lamp->data.guide_id);
        if (used == stones.end()) continue;
        ++lamps;
        // Loot is drawn at random, so a promised drop is tested over many kills.
        for (int kill = 0; kill < 2000; ++kill) {
            const List<SGReward> loot =
                GameItemHelper::CalDropsLoop(lamp->boss_drop, *lamp, 1, lamp->boss_min_area, lamp->boss_max_area);
            for (const std::uint32_t stone : used->second)
                ASSERT_GE(std::ranges::count(loot, stone, &SGReward::id), 1) << used->first;
        }
    }
    // Without this count, a guide_id missing from the map table would pass unnoticed.
    EXPECT_EQ(lamps, stones.size());
}

TEST_F(HeroRulesTest, SpecialAttributesAreShownWithTheirBoundsAndFromTheirSet) {
    using enum SGAttrEnum;
    CAttr attr;
    attr.Init({});
    // The drop rate is set in the sums, not in attr.data, so its row shows that the sheet reads
    // the right set.
    attr.EditSums().precent.dropRate = 30;
    attr.data.def = 4000, attr.data.damSubPt = 60;
    attr.data.fireDef = 90, attr.data.fireDefLimit = 75;
    attr.data.iceDef = 20, attr.data.iceDefLimit = 75;
    attr.data.skillCD = -0.5, attr.data.moveSpeed = -1;
    const AttrSheet sheet = AttrSheet::Of(attr, 1);
    const auto shown = [](const List<AttrSheet::Row>& rows, SGAttrEnum id) {
        const auto found = std::ranges::find(rows, id, &AttrSheet::Row::id);
        return found == rows.end() ? "none" : found->value;
    };
    EXPECT_EQ(shown(sheet.defence, E_def), "4000(95%)");
    // Above its limit, the resistance that counts comes first and the raw one in brackets: 90
    // against 75 gives "75%(90%)". Ice, at 20, stays below the limit and shows one number.
    EXPECT_EQ(shown(sheet.defence, E_fireDef), "75%(90%)");
    EXPECT_EQ(shown(sheet.defence, E_iceDef), "20%");
    EXPECT_TRUE(shown(sheet.other, E_dropRate).starts_with("30"));
    EXPECT_EQ(shown(sheet.defence, E_miss), "none");
    EXPECT_EQ(shown(sheet.other, E_skillCD), "-0.5") << "a shorter cooldown is no loss";
    // Both values are negative, but only the slower movement is marked red.
    EXPECT_TRUE(shown(sheet.other, E_moveSpeed).starts_with("<color=#ff0000>"));
}

TEST_F(HeroRulesTest, OwnTitlesComeFirstAndGiftsOnlyOnceGiven) {
    const auto isGift = [](const TitleData& title) { return title.Row().titleEnum == TitleEnum::E_TitleGift; };
    EXPECT_TRUE(std::ranges::none_of(TitleData::ListAll(), isGift));
    const auto gift = *std::ranges::find(GetAllRecord<ResTitleData>(), TitleEnum::E_TitleGift,
                                         [](const auto& row) { return row->titleEnum; });
    Net().TitleRecord(gift->id);
    // Once recorded, the gift is not merely listed but moves to the front.
    EXPECT_EQ(TitleData::ListAll()[0].tab, gift);
}
}  // namespace
