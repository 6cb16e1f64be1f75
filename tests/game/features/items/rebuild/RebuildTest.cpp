/*
 * Works the bench that changes equipment with stones, from the rule that lists stones for a piece
 * to the buttons that spend them. Tests make or wear a piece, open the bench on it, choose a stone
 * and press, then look at both the piece's record and the stones left. A piece's fields are often
 * written directly through oneCS to bring it into the state that a test needs. Since the stones on
 * offer follow from that state, the order in which stones are used matters. Worn() is asked again
 * after a restart instead of keeping the earlier piece.
 */
#include <gmock/gmock.h>

#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/player/items/AffixLocks.h"
#include "tests/game/features/items/ItemPagesTest.h"
#include "tests/game/support/FakeAnalytics.h"
#include "views/uiequiprebuild/UIEquipRebuild.h"
#include "views/uiequiprebuild/UIEquipRebuildItem.h"
#include "views/uiequiprebuild/UIEquipRebuildWord.h"
#include "views/uiequiprebuild/UISkillRebuild.h"

namespace {
using Stone::Touch, Stone::Chaos, Stone::Wave, Stone::Blight, Stone::Hole, Stone::Time;

class RebuildTest : public ItemPagesTest {
protected:
    static UIEquipRebuildView& Open(const ItemBase& piece) {
        EquipRebuildSys::OpenEquipRebuild(piece);
        return Bench();
    }
    // Valid only after the bench has been opened, since the view is dereferenced unchecked.
    static UIEquipRebuildView& Bench() { return *EquipRebuildSys::Instance()->GetView(); }
    static UIEquipReBuildItemView& Line(int index) {
        return *Bench().Lines->Find(index)->Get<UIEquipReBuildItemView>();
    }
    // The stone's place in ListFor() is also its place in the panel: for a white sword, Wave is
    // third and so child 2. The stone must be listed for the piece, or the index points past the
    // last one.
    void Choose(Stone stone, const ItemBase& piece) {
        const List<Stone> listed = Stones::ListFor(piece);
        Press(Bench().ItemPanel->Find(int(std::ranges::find(listed, stone) - listed.begin())));
    }
    // Gives the stone's price, presses, and answers whether exactly that was taken.
    bool Use(Stone stone, const ItemBase& piece) {
        // The price is read before the press, because the press may change the piece and with it
        // the price. With 3 stones owned and a price of 2, the count goes to 5 and must return to
        // 3.
        const SGReward cost = Stones::Cost(stone, piece);
        const int before = Net().GetItemNum(cost.id);
        Net().AddItemOne(cost.id, cost.count);
        Choose(stone, piece);
        RunSeconds(0.4);
        Press(Bench().BtnRebuild);
        return Net().GetItemNum(cost.id) == before;
    }
};

TEST_F(RebuildTest, ListsTheStonesOfQualitySlotAndBlight) {
    // The order of each expected list counts as well, since Choose() turns it into a position. In
    // these cases Time is listed only for a blighted piece, which in turn no longer takes Chaos or
    // Wave.
    const struct {
        std::uint32_t id, quality;
        int blights;
        List<Stone> stones;
    } cases[] = {{sword, white, 0, {Touch, Chaos, Wave, Hole, Stone::Color}},
                 {helm, blue, 1, {Time}},
                 {helm, pink, 0, {Wave, Chaos, Blight}},
                 {sword, pink, 1, {Blight, Hole, Stone::Color, Time}},
                 {helm, orange, 0, {Wave, Blight}},
                 {helm, 6, 0, {}}};
    for (const auto& [id, quality, blights, stones] : cases) {
        const ItemBase piece = Piece(id);
        piece.oneCS->quality = quality;
        piece.oneCS->isRot_wash_num = blights;
        EXPECT_EQ(Stones::ListFor(piece), stones) << id << " " << quality;
    }
    const ItemBase late = Piece(lateSword);
    ASSERT_EQ(late.EquipStage(), 3);
    // The chaos stone has its own kind for stage 3, while the time stone is one item of which this
    // piece needs three.
    EXPECT_EQ(Stones::Cost(Chaos, late).id, AppHelper::chaos_stone_3);
    EXPECT_EQ(Stones::Cost(Time, late).id, AppHelper::time_stone);
    EXPECT_EQ(Stones::Cost(Time, late).count, 3);
}

TEST_F(RebuildTest, EveryStoneWorksOnAWornPieceAndItsResultIsSaved) {
    OpenAllFunctions();
    Net().PutOnEquip(Piece(sword));
    ItemTipSys::OpenItemTip(Worn(), TipFlags::Worn());
    Press(Tip().BtnLeftCreate);
    const ItemBase piece = Worn();
    EXPECT_TRUE(Use(Touch, piece));
    // Set by hand so as not to depend on how far one touch stone goes. The bench is then opened
    // again to list the stones of the new quality.
    piece.oneCS->quality = pink;
    Open(piece);
    // Blight has to come last: once a piece is blighted, Chaos and Wave are no longer listed for
    // it and could not be chosen.
    for (Stone stone : {Chaos, Wave, Hole, Stone::Color, Blight}) {
        piece.oneCS->hole_color.assign(piece.oneCS->hole_color.size(), 1);  // a white socket would be asked about
        const std::string name = AppHelper::GetItemData(Stones::Cost(stone, piece).id)->name();
        FakeAnalytics analytics;
        EXPECT_TRUE(Use(stone, piece)) << int(stone);
        const FakeAnalytics::Reports reports = analytics.Take();
        // Each use sends exactly one report, which names the stone. The name is fetched before the
        // use, while the piece still asks for that stone.
        EXPECT_TRUE(reports.size() == 1 && reports[0].starts_with("装备改造 stone=" + name)) << int(stone);
    }
    EXPECT_TRUE(Sees(Bench().WoerText));
    Picture("bench-blighted");
    EXPECT_TRUE(Use(Time, piece));
    EXPECT_FALSE(Sees(Bench().WoerText));
    Press(Bench().TopArea->LockClick);
    const std::string affixes = AppHelper::GetEquipWashAffixStr(*piece.oneCS);
    Restart();
    EXPECT_EQ(AppHelper::GetEquipWashAffixStr(*Worn().oneCS), affixes);
    EXPECT_TRUE(Worn().IsLock());
}

TEST_F(RebuildTest, QuickTapsDoNotSpendTheStoneThatFollowsOneWhichHasNoMoreUse) {
    OpenAllFunctions();
    Net().PutOnEquip(Piece(sword));
    const ItemBase piece = Worn();
    Open(piece);
    for (const Stone stone : {Touch, Chaos, Wave}) Net().AddItemOne(Stones::Cost(stone, piece).id, 200);
    // Counts both stones together, since either may be the one selected once Touch is no longer
    // listed.
    const auto others = [&] {
        return Net().GetItemNum(Stones::Cost(Chaos, piece).id) + Net().GetItemNum(Stones::Cost(Wave, piece).id);
    };
    const int before = others();
    const auto tap = [this] { Press(Bench().BtnRebuild); };  // three a second
    Choose(Touch, piece);
    // The limit of 200 taps keeps the loop from running forever if the quality never reaches pink.
    for (int taps = 0; piece.ItemQuality() != pink && taps < 200; ++taps) tap();
    ASSERT_EQ(piece.ItemQuality(), pink);
    // These two taps come right after the last useful one and must spend nothing. After a second's
    // pause a tap is taken as meant and spends the next stone.
    tap();
    tap();
    EXPECT_EQ(others(), before);
    RunSeconds(1);
    tap();
    EXPECT_LT(others(), before);
}

TEST_F(RebuildTest, LockedAffixesNeedLockStonesAndOutlastOneChaosStone) {
    const ItemBase piece = Piece(lateSword, pink);
    while (AppHelper::GetEquipAffixList(piece.Wash_Attr()).Count() < 4) CNetSys::SetEquipWashAffix_new(piece.oneCS);
    Net().AddItemOne(AppHelper::chaos_stone_3, 5);
    piece.oneCS->lock_attr = {1};  // of an affix that it has lost
    UIEquipRebuildView& bench = Open(piece);
    Press(bench.BtnAutoRebuild);
    EXPECT_TRUE(WasTold(803659)) << "it says which stone the search asks for";
    Choose(Chaos, piece);
    // The fourth lock is refused with a text. Just three remain in the list, so the stale lock on
    // affix 1 neither counts nor takes up a place.
    for (int i = 0; i < 4; ++i) Press(Line(i).ClickImage);
    EXPECT_TRUE(WasTold(10044));
    const List<std::uint32_t> locked = piece.Lock_Attr();
    ASSERT_EQ(locked.Count(), 3);
    Picture("bench-locks");
    Press(bench.BtnRebuild);
    EXPECT_TRUE(WasTold(10043));

    for (const SGReward& locks : Stones::LockCost(piece)) Net().AddItemOne(locks.id, 2 * locks.count);
    // Calls the handler directly, so that no time passes between the clicks. Lock stones for two
    // uses are there, yet only one chaos stone may go, from 5 to 4.
    for (int i = 0; i < 2; ++i) UIEventListener::Get(*bench.BtnRebuild)->onClick(*bench.BtnRebuild);
    EXPECT_EQ(Net().GetItemNum(AppHelper::chaos_stone_3), 4);
    for (std::uint32_t affix : locked) EXPECT_TRUE(AppHelper::GetEquipAffixList(piece.Wash_Attr()).Contains(affix));

    Press(bench.BtnAutoRebuild);
    Picture("bench-auto");
    // The three locked affixes fill targets 0 to 2. Target 3 is the free one, for which an affix
    // can be searched.
    EXPECT_TRUE(Sees(bench.Targets[2]->LockImg));
    EXPECT_FALSE(Sees(bench.Targets[3]->LockImg));
    Press(bench.Targets[3]->WordAttr);
    Press(bench.SearchWordBtn);
    const Ref<Node> row = bench.AutoWordsFrame0->Rows->Find(1);
    Press(row);
    EXPECT_TRUE(Sees(row->Get<UIEquipReBuildWordView>()->CheckImg));
    Picture("bench-search");
    // The search compares with the displayed words, so the language is set before an English word
    // is typed. Case is ignored by lowering the found text.
    SetLanguage(Language::English);
    bench.AutoWordInput->SetText("Fire");
    Press(bench.SearchWordBtn);
    EXPECT_FALSE(Sees(bench.NoWords));
    for (const Ref<UIAffixColumnView>& column : {bench.AutoWordsFrame0, bench.AutoWordsFrame1})
        for (UIEquipReBuildWordView* found : column->GetNode().GetAllBelow<UIEquipReBuildWordView>(false))
            EXPECT_THAT(Lower(found->AttrText->GetText()), testing::HasSubstr("fire"));
    bench.AutoWordInput->SetText("zzz");
    Press(bench.SearchWordBtn);
    EXPECT_TRUE(Sees(bench.NoWords));
    Press(bench.AutoWordClose);
    Press(bench.AutoRebuildClose);
    // Closing the search and the automatic panel leads back to the bench and does not close it.
    EXPECT_FALSE(Sees(bench.AutoWordsPanel) || Sees(bench.AutoRebuildPanel));
    EXPECT_TRUE(IsOpen(SystemEnum::EquipRebuild));
}

TEST_F(RebuildTest, ARelicDropsRedWithItsFixedAffixesAndNoStoneChangesIt) {
    constexpr std::uint32_t relicsOfTheLastLand = 274, red = 6;
    Net().AddItems(GameItemHelper::CallDropTabOne(*GetAllRecord<ResMapData>()[0], relicsOfTheLastLand, true), false);
    // Takes the last piece in the bag as the one just dropped, so nothing else may be added in
    // between.
    const ItemBase relic(Net().bagEquipCS->array.back());
    ASSERT_EQ(relic.ItemQuality(), red);
    EXPECT_EQ(relic.oneCS->fixed_attr.Count(), 2);
    OpenAllFunctions();
    ItemTipSys::OpenItemTip(relic, TipFlags::Bag(true));
    Picture("relic");
    Press(Tip().BtnRightCreate);
    Picture("bench-relic");
    const std::string affixes = AppHelper::GetEquipWashAffixStr(*relic.oneCS);
    // No stone is listed for quality 6, so the press has nothing to use: it gives a text and
    // leaves the affixes as they were.
    Press(Bench().BtnRebuild);
    EXPECT_TRUE(WasTold(100004));
    EXPECT_EQ(AppHelper::GetEquipWashAffixStr(*relic.oneCS), affixes);
}

TEST_F(RebuildTest, AnAffixStaysLockedOverARestart) {
    Net().PutOnEquip(Piece(sword, blue));
    // The piece is saved and loaded before its affix is read, so the lock is set on a loaded
    // record and must then outlast a second restart.
    Restart();
    const std::uint32_t affix = Worn().Wash_Attr().front()->id;
    AffixLocks::Toggle(Worn(), affix);
    Restart();
    EXPECT_TRUE(Worn().Lock_Attr().Contains(affix));
}

TEST_F(RebuildTest, NoColourIsAskedForMoreSocketsThanThereAre) {
    const ItemBase piece = Piece(sword, blue);
    piece.oneCS->equip_hole = 3;
    UIColorRequestView& red = *Open(piece).Colors[0];
    Choose(Stone::Color, piece);
    Press(red.UpBtn);
    // Counts[n] asks for n sockets of this colour. Four are refused on a piece with three, and
    // three are accepted.
    Press(red.Counts[4]);
    EXPECT_TRUE(WasTold(100065));
    Picture("bench-colours");
    Press(red.Counts[3]);
    EXPECT_EQ(red.NumText->GetText(), "3");
    // One socket is taken away behind the bench's back. The request of 3 must shrink to 2 by
    // itself, or the stone could not be used.
    piece.oneCS->equip_hole = 2;
    EXPECT_TRUE(Use(Stone::Color, piece)) << "the request follows the sockets that are left";
    EXPECT_EQ(red.NumText->GetText(), "2");
    Press(Bench().EquipWordBtn);
    Picture("bench-words");
    EXPECT_GT(Bench().WordsFrame1->Rows->Count(), 0);
}

TEST_F(RebuildTest, ARefusedSkillTabLeavesTheStonesLit) {
    OpenAllFunctions();
    UIEquipRebuildView& bench = Open(Piece(helm));
    Press(bench.ButtonSkill);
    // The helm gets no skill page. The tab that was pressed must not stay lit over the stones that
    // are still shown.
    EXPECT_TRUE(WasTold(10079));
    EXPECT_TRUE(Sees(bench.RebuildPanel));
    EXPECT_TRUE(bench.ButtonRebuild->GetNode().Get<Toggle>()->IsOn());
}

TEST_F(RebuildTest, TheGuideEngravesCutsAndDyes) {
    OpenAllFunctions();
    Net().PutOnEquip(Piece(sword));
    const std::uint32_t skill = Worn().oneCS->equip_skill;
    // Gives the price of exactly one use of each stone, so the guide has to get by with it and no
    // colour stone is left at the end.
    for (Stone stone : {Hole, Stone::Color})
        Net().AddItemOne(Stones::Cost(stone, Worn()).id, Stones::Cost(stone, Worn()).count);
    Open(Worn());
    for (int step : {5004, 5006, 5007, 5008, 5009, 5010, 5011, 5012, 5013, 5014}) {
        if (step == 5007) Picture("bench-skill");
        TakeGuideStep(step);
        Pump();
        EXPECT_TRUE(Net().GuildIsDone(step)) << step;
    }
    EXPECT_NE(Worn().oneCS->equip_skill, skill);
    EXPECT_GE(Worn().EquipHole(), 2);
    EXPECT_EQ(Net().GetItemNum(AppHelper::color_stone_1), 0);
    EXPECT_FALSE(IsOpen(SystemEnum::EquipRebuild));
}

TEST_F(RebuildTest, TheSkillPageEngravesTheChosenSkillAndTellsItsOpener) {
    Net().PutOnEquip(Piece(sword));
    int told = 0;
    SkillRebuildSys::OpenSkillRebuild(Worn(), [&] { ++told; });
    UIMainSkillPanelView& panel = *SkillRebuildSys::Instance()->GetView()->SkillPanel;
    const Ref<ScrollViewCell> second = panel.BookScrollLooper->GetCellsInUse()[1];
    // Read before the press, so that the comparison does not depend on the list staying as it is
    // after the skill is replaced.
    const std::uint32_t chosen = second->GetData<Rec<SGSkillDataOneCS>>()->id;
    Press(second);
    Press(panel.BtnReplace);
    EXPECT_EQ(Worn().oneCS->equip_skill, chosen);
    EXPECT_EQ(told, 1);
}
}  // namespace
