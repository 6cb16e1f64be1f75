/*
 * Checks the rules for talent pages, monster book pages and titles: where points come from, what a
 * step costs and what is refused. The tests act through the player's data and often restart before
 * they look, so a result has to be in the save and not just in memory.
 */
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Maps.h"
#include "tests/game/player/items/GoodsTest.h"

using PagesAndTitlesTest = GoodsTest;

TEST_F(PagesAndTitlesTest, PointsFollowTheMainMap) {
    EXPECT_EQ(Net().GetTalentLeftPoint(0), 1);
    for (const auto& [chapter, bookPoints] : {std::pair{2u, 0}, {3u, 1}, {21u, 10}}) {
        ReachChapter(chapter);
        // Filling up the experience must add no points. Talent points equal the chapter, and book
        // points fit (chapter - 1) / 2 in whole numbers: 0 for 2, 1 for 3, 10 for 21.
        Net().SetExp(Net().GetExpMax());
        EXPECT_EQ(Net().GetMonsterBookTtoalPoint(), bookPoints);
        EXPECT_EQ(Net().GetTalentLeftPoint(0), int(chapter));
    }
}

TEST_F(PagesAndTitlesTest, ForgettingATalentReturnsOnePointAndTheRootStays) {
    const std::uint32_t talent = GetAllRecord<ResTalentData>()[1]->id;
    for (int i = 0; i < 2; ++i) Net().SetUnlockTalentOne(0, talent);
    EXPECT_EQ(CNetSys::GetTalentOneCS(Net().GetTalentPageByIndex(0), talent)->level, 2);
    // Two calls take the talent from level 2 to 0. The root comes last, with no other talent left,
    // and still keeps its point; SetLockTalentAll below takes that one too.
    for (std::uint32_t id : {talent, talent, CNetSys::rootTalent}) Net().SetLockTalentOne(0, id);
    Restart();
    EXPECT_EQ(Net().GetTalentUsedPoint(0), 1);
    EXPECT_TRUE(Net().GetIsunlock(0, CNetSys::rootTalent) && !Net().GetIsunlock(0, talent));
    Net().SetLockTalentAll(0);
    EXPECT_EQ(Net().GetTalentUsedPoint(0), 0);
}

TEST_F(PagesAndTitlesTest, EachSuitChoosesItsOwnPages) {
    Net().SetNewTalentPage();
    Net().Setmb_NewPage();
    for (int suit = 0; suit < 2; ++suit) {
        EXPECT_TRUE(Net().SetChangeTalentPage(1) && Net().Setmbpage(1));
        // With two pages, -1 and 2 are out of range, and 1 is refused because it is already
        // chosen.
        for (int page : {-1, 1, 2}) EXPECT_FALSE(Net().SetChangeTalentPage(page) || Net().Setmbpage(page));
        ChangeToNewSuit();
    }
    // Removes the added talent page, so the suits that chose it must go back to 0. The choice of
    // book page is separate and stays.
    Net().ClearTalent();
    Restart();
    for (const auto& suit : Net().GetAllRolePlayers()) EXPECT_EQ(suit->talent_id, 0);
    EXPECT_EQ(Net().GetTalentPageCount(), 1);
    EXPECT_EQ(Net().GetRolePlayer(1)->monster_book_id, 1);
}

TEST_F(PagesAndTitlesTest, ChipsRaiseAnEntryUpToTheCap) {
    constexpr std::uint32_t chip = 230101;
    Give(chip, 5);
    const auto entry = Net().GetmboneCS(chip);
    EXPECT_FALSE(Net().Setmbone_update(entry, 6) || Net().Setmbone_update(entry, -1));
    // Of the 3 + 1 chips three go into the level and one is left over. A fifth is still in the
    // bag, so the refusal at the cap below isn't for want of chips.
    EXPECT_TRUE(Net().Setmbone_update(entry, 3) && Net().Setmbone_update(chip, 1));
    EXPECT_TRUE(entry->lv == 1 && entry->chip_num == 1);
    entry->lv = Config(149);
    EXPECT_FALSE(Net().Setmbone_update(entry, 1));
}

TEST_F(PagesAndTitlesTest, ChosenGroupsAreKnownAgainAfterARestart) {
    const GroupList& groups = GetAllRecord<ResTalentData>()[1]->buffGroup;
    EXPECT_FALSE(Net().Checkmb_lock(*groups[0]));
    Net().Setmb_lock({groups[0]});
    Restart();
    EXPECT_TRUE(Net().Checkmb_lock(*groups[0]));
    EXPECT_EQ(Net().monsterBookCS->point - Net().GetMonsterBookUsedPoint(0), -1);
}

TEST_F(PagesAndTitlesTest, OnlyTheFirstLevelOfATitleComesByItself) {
    constexpr TitleEnum kind = TitleEnum::E_TitleOnline;
    Net().TitleRecord(kind, 0);
    const auto title = Net().GetTitleOne(kind);
    const auto first = GetRecordById<ResTitleData>(title->next_id);
    const auto second = GetRecordById<ResTitleData>(first->data.next_id);
    Net().TitleRecord(kind, first->exp - 1);
    EXPECT_FALSE(title->unlock);
    // Together with the record before, this is 2 more than both levels cost. The first is taken at
    // once, the second waits for TitleLevelupOne and leaves 2, and the title worn moves up with
    // it.
    Net().TitleRecord(kind, second->exp + 3);
    EXPECT_EQ(title->id, first->id);
    Net().TheTitleWear(first->id);
    EXPECT_TRUE(Net().TitleLevelupOne(kind));
    EXPECT_FALSE(Net().TitleLevelupOne(kind));
    Restart();
    EXPECT_EQ(Net().GetTitleWearId(), second->id);
    EXPECT_EQ(Net().GetTitleOne(kind)->exp, 2);
    Net().TheTitleWear(0);
    EXPECT_EQ(Net().GetTitleWearId(), 0u);
}

TEST_F(PagesAndTitlesTest, AnEggTitleFillsUpOnce) {
    const auto row = *std::ranges::find_if(GetAllRecord<ResTitleData>(), [](auto& one) { return one->exp > 1; });
    const auto fill = [&] {
        // The second call fills the title: 1 + exp + 9 leaves 10 over. The 50 come after that and
        // must change neither number.
        for (int num : {1, row->exp + 9, 50}) Net().TitleEggRecord(row->id, num);
    };
    EXPECT_EQ(Notices(Pb::CNetMsgID::E_UpdateTitle, fill), 1);  // or its bonus would wait for the next change
    const auto title = Net().GetTitleOne(row->id);
    EXPECT_TRUE(title->unlock && title->exp == 10 && title->total_exp == row->exp + 10);
}
