/*
 * Checks how long advert buffs run: videos of one type add up to a limit, time goes on during a
 * restart, and a buff that ran out leaves nothing behind. The tests start buffs from table rows
 * and read the time left through a slot for one buff type.
 */
#include "game/player/ads/AdInfo.h"

#include "game/core/tables/Buffs.h"
#include "game/core/tables/TableResMgr.h"
#include "tests/game/support/PlayerTest.h"

namespace {
class AdBuffs : public PlayerTest {
protected:
    const AdInfo slot{AdBuffTypeEnum::E_AttrBuff};
    const Rec<ResAdBuffData> horn = GetRecordById<ResAdBuffData>(1), soup = GetRecordById<ResAdBuffData>(2);
};

TEST_F(AdBuffs, VideosAddUpToTheLongestTimeWhichACardExtends) {
    const int longest = AdInfo::LongestTime();
    for (int video = 1; video <= 30; ++video) {
        AdInfo::UseAdBuff(slot.adType, horn);
        ASSERT_EQ(slot.leftTime(), std::min(video * 1800, longest));
    }
    Restart(100);
    EXPECT_EQ(slot.leftTime(), longest - 100);
    EXPECT_EQ(AdInfo(AdBuffTypeEnum::E_DropBuff).leftTime(), 0);
    Net().BuyMonthCard(MonthCardType::CardOne);
    AdInfo::UseAdBuff(slot.adType, horn);
    EXPECT_GT(slot.leftTime(), longest);

    const int before = slot.leftTime();
    // The time left now lies above the limit that holds without a card. Another video must neither
    // add to it nor cut it down to that limit.
    Net().accountCS->no_ad_card = Net().accountCS->ad_card1_end = 0;
    AdInfo::UseAdBuff(slot.adType, horn);
    EXPECT_EQ(slot.leftTime(), before) << "a card that has ended takes back nothing";
}

TEST_F(AdBuffs, ABuffThatRanOutGivesNothingAndTheNextCountsFromNow) {
    AdInfo::UseAdBuff(slot.adType, soup);
    RunFrame(800);
    ASSERT_EQ(AdInfo::RunningGroups().Count(), 2);
    // 1800 seconds less the 800 that passed. Running groups have to be copies, or the countdown
    // would eat into the table row that later buffs start from.
    EXPECT_EQ(AdInfo::RunningGroups()[1]->last_time, 1000);
    EXPECT_EQ(soup->buffGroup[0]->last_time, 1800) << "the table's own group";
    RunFrame(5000);
    EXPECT_TRUE(AdInfo::RunningGroups().empty());
    EXPECT_FALSE(AdInfo::HasInBuffState());
    AdInfo::UseAdBuff(slot.adType, horn);
    EXPECT_EQ(slot.leftTime(), 1800);
    EXPECT_EQ(Net().accountCS->adbuff_lst.Count(), 1);
    slot.ClearBuffTime();
    Restart();
    EXPECT_EQ(slot.id(), 0u);
}

TEST_F(AdBuffs, AnOfferIsShorterWhenTheTableIs) {
    // Moving this row to the other type leaves three for E_AttrBuff. The set below drops repeated
    // ids, so four ids mean four different rows.
    horn->typeEnum = AdBuffTypeEnum::E_DropBuff;
    EXPECT_EQ(AdInfo::DrawOffer(AdBuffTypeEnum::E_AttrBuff).Count(), 3);
    std::set<std::uint32_t> ids;
    for (const Rec<ResAdBuffData>& buff : AdInfo::DrawOffer(AdBuffTypeEnum::E_DropBuff)) ids.insert(buff->tab.id);
    EXPECT_EQ(ids.size(), 4u);
}
}  // namespace
