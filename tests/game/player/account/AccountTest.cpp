/*
 * Exercises the state that belongs to the player's account: month cards and what they raise,
 * payment totals, video counters, minutes online, searches, pets, timed buffs and small settings.
 * The tests act through Net() and then read back either its getters or the stored records behind
 * them, such as gameCfg and accountCS. Several call Restart() between the action and the checks,
 * so that those checks see what outlasts a restart and not just what is in memory. Time moves by
 * Pass() or by an argument to Restart(), in seconds, which is why spans are written as multiples
 * of day. Amounts that come from the tables are looked up with Config() or GetRecordById instead
 * of being written out.
 */
#include "engine/script/Script.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Pets.h"
#include "game/core/types/Lists.h"
#include "game/player/ads/AdType.h"
#include "tests/game/player/ProgressTest.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/heroes.h"
#include "twins/settings.h"

namespace {
using enum MonthCardType;
using Account = ProgressTest;

// Cards run one after another, the best first, whatever the order of purchase. Buying CardThree
// and then CardOne gives ends at 30 and 60 days; buying CardOne, CardTwo, CardThree still ends
// CardThree at 30, CardTwo at 60 and CardOne at 90, so a better card pushes the lesser ones back.
// The freedom from videos lasts to the latest end.
TEST_F(Account, CardsStackSoThatEachRunsItsThirtyDays) {
    const struct {
        List<MonthCardType> bought;
        std::array<int, 4> days;  // to the ends of the cards and of the freedom from videos
    } cases[] = {
        {{CardTwo}, {0, 30, 0, 30}},
        {{CardOne, CardOne}, {60, 0, 0, 60}},
        {{CardThree, CardOne}, {60, 0, 30, 60}},
        {{CardThree, CardTwo, CardOne}, {90, 60, 30, 90}},
        {{CardOne, CardTwo, CardThree}, {90, 60, 30, 90}},
        {{CardThree, CardOne, CardTwo}, {90, 60, 30, 90}},
    };
    for (const auto& [bought, days] : cases) {
        Pass(100 * day);  // what was bought before has run out
        for (MonthCardType card : bought) Net().BuyMonthCard(card);
        // Whole days until an end. An end in the past would be negative and counts as 0, which is
        // also what a card that was not bought in this case must show.
        const auto left = [](DateTime end) { return std::max(0, int((end - Now()) / day)); };
        EXPECT_EQ((std::array{left(Net().GetAdCardEndTimeOne()), left(Net().GetAdCardEndTimeTwo()),
                              left(Net().GetAdCardEndTimeThree()), left(Net().GetNoAdEndTime())}),
                  days);
    }
    Restart();
    // Goes on from the last case, whose cards end after 30, 60 and 90 days. Every step lands on
    // the moment one card ends, so that moment already belongs to the next card, and after 90 days
    // to none.
    for (MonthCardType best : {CardThree, CardTwo, CardOne, None}) {
        EXPECT_EQ(Net().GetAdMonthCardType(), best);
        EXPECT_EQ(Net().CheckIsNoAd(), best != None);
        Pass(30 * day);
    }
}

// The bonus is added to what is left at the time of purchase, not to a full allowance: one unit of
// online time is spent first, so the expected value is the base minus 1 plus the card's extra. The
// reset of the offline time that follows, with the card still running, also includes its 60.
TEST_F(Account, ACardRaisesTheAllowancesAtOnceAndAtEachRefill) {
    Net().ReduceOnlineTime(true);
    Net().BuyMonthCard(CardTwo);
    EXPECT_EQ(Net().GetMonthCardFreeNum(), 50);
    EXPECT_EQ(Net().GetOnlineLastSeconds(), Config(1008) - 1 + Config(1012));
    EXPECT_EQ(Net().GetLastMapHostNum(), Config(1305) + Config(1302));
    Net().ResetOfflineHostDayCount(false);
    EXPECT_EQ(Net().GetOfflineLastMinutes(), Config(1001) + 60);

    // After 31 days the card has run out, and the same kinds of reset bring back the bare table
    // values, with no free uses.
    Restart(31 * day);
    Net().ResetAdMonthCardDayNum();
    Net().ResetOnlineHostDayCount(false);
    Net().ResetHomeHostCount();
    EXPECT_EQ(Net().GetMonthCardFreeNum(), 0);
    EXPECT_EQ(Net().GetOnlineLastSeconds(), Config(1008));
    EXPECT_EQ(Net().GetLastMapHostNum(), Config(1305));
}

// CardOne allows 40 skips. The forty-first is refused, as is one asked for with no card at all.
TEST_F(Account, SkipsAreUsedUp) {
    EXPECT_FALSE(Net().UseAdCardDayNum());
    Net().BuyMonthCard(CardOne);
    for (int i = 0; i < 40; ++i) EXPECT_TRUE(Net().UseAdCardDayNum());
    EXPECT_TRUE(WasTold(100163));
    EXPECT_FALSE(Net().UseAdCardDayNum());
    EXPECT_TRUE(WasTold(100162));
}

// Five purchases are tried and two are charged: the first CardTwo and the first CardForever, at
// prices[1] and prices[3]. A repeated CardTwo, a repeated CardForever and a lesser card after the
// permanent one add nothing to either total of money.
TEST_F(Account, NoCardIsBoughtAfterThePermanentOne) {
    const auto& prices = GetRecordById<ResRechargeData>(AppHelper::PRIVILEGECARD)->condition_rewards;
    Net().BuyPrivilege(MonthCardType::CardTwo);
    Net().BuyPrivilege(MonthCardType::CardTwo);
    Net().BuyPrivilege(MonthCardType::CardForever);
    Net().BuyPrivilege(MonthCardType::CardForever);
    Net().BuyPrivilege(MonthCardType::CardOne);
    Restart();
    EXPECT_EQ(Net().GetAdMonthCardType(), CardForever);
    EXPECT_TRUE(Net().gameCfg->privilege->privilge4);
    EXPECT_TRUE(Net().GetTitleOne(400006u));
    EXPECT_EQ(Net().GetMaxOfflineTime(), Config(107) + 240);
    EXPECT_EQ(Net().gameCfg->recharge->money_overseas, prices[1].condition + prices[3].condition);
    EXPECT_EQ(Net().gameCfg->foreverRecharge->money_overseas, prices[1].condition + prices[3].condition);
}

// A hundred extensions are far more than the limit allows. Config(103) is multiplied by 60 to
// bring it to the unit of Config(107) and Config(123). The counter of extensions stops with the
// time, at limit minus base, divided by the step, so refused calls are not counted.
TEST_F(Account, TheTimeAwayGrowsToItsLimit) {
    for (int i = 0; i < 100; ++i) Net().AddOfflineMaxTime();
    EXPECT_TRUE(WasTold(100017));
    EXPECT_EQ(Net().GetMaxOfflineTime(), Config(103) * 60);
    EXPECT_EQ(Net().GetAddedOfflineTimeNum(), (Config(103) * 60 - Config(107)) / Config(123));
}

// Two totals of money run side by side, one with an end date and one without. Both have steps with
// rewards, and taking a step from one leaves the same step of the other to be taken.
TEST_F(Account, AStepOfEachTotalPaysOnceAndTheDatedTotalEnds) {
    const ConditionRewards& pack = GetRecordById<ResRechargeData>(AppHelper::BUYDIAMOND)->condition_rewards[0];
    // A price that matches no pack is ignored: 123.4 appears in neither total at the end of the
    // test.
    Net().BuyDiamondCallBack(123.4f);
    Net().BuyDiamondCallBack(pack.condition);
    EXPECT_TRUE(Owns(pack.rewards));
    // Takes the pack's items away again, so that the counts below show the rewards of the steps
    // alone even if both hold the same item.
    Net().ReduceItems(pack.rewards);

    const ConditionRewards& step = GetRecordById<ResRechargeData>(AppHelper::RECHARGE_INT)->condition_rewards[0];
    Net().RechargeTakeItem(step.condition);
    Restart();
    Net().RechargeTakeItem(step.condition);
    EXPECT_TRUE(Owns(step.rewards));
    Net().ForeverRechargeTakeItem(step.condition);
    EXPECT_TRUE(Owns(step.rewards, 2));

    // One second past the end of the dated total. The 30 recorded next reach only the lasting one.
    Pass(Net().GetRechargeEndTime() - Now() + 1);
    Net().RecordMoneyAdd(30);
    EXPECT_EQ(Net().gameCfg->recharge->money_overseas, pack.condition);
    EXPECT_EQ(Net().gameCfg->foreverRecharge->money_overseas, pack.condition + 30);
}

TEST_F(Account, EveryCounterOfVideosIsItsOwnAndStopsAtZero) {
    // Relies on PetFreeLastNum being the last enumerator; a counter added behind it would be left
    // out of these loops.
    constexpr int counters = int(AdCounter::PetFreeLastNum) + 1;
    // Different start values reveal counters that share storage. Counter i starts at 100 + i and
    // loses 110, leaving i - 10: counter 12 ends at 2, while counter 3 would be at -7 and stops at
    // 0.
    for (int i = 1; i < counters; ++i) Net().ResetAdCounter(AdCounter(i), 100 + i, false);
    for (int i = 1; i < counters; ++i) Net().ChangeAdCounter(AdCounter(i), -110);
    Restart();
    for (int i = 1; i < counters; ++i) EXPECT_EQ(Net().GetAdCounter(AdCounter(i)), std::max(0, i - 10));
    // The offset refills only when a change lands exactly on zero: 1 falls to 0 and becomes 4, 2
    // simply becomes 1, and 0 goes on to -1, because this counter may be negative.
    for (auto [before, after] : {std::pair(1, 4), {2, 1}, {0, -1}}) {
        Net().ResetAdCounter(AdCounter::AdNumOffset, before, false);
        Net().ChangeAdNumOffset(-1, 4);
        EXPECT_EQ(Net().GetAdCounter(AdCounter::AdNumOffset), after);
    }
}

// Five reports of one minute give 5 for the task, for the day's reward and for the total.
// ResetOnline() clears the day's values and leaves the total alone.
TEST_F(Account, EachMinuteOnlineCountsOnceForTheDaysTask) {
    for (int i = 0; i < 5; ++i) Net().SetOnlineToday(1);
    EXPECT_EQ(Net().GetAchieveOne(AchieveEnum::E_OnlineTime, true)->own, 5);
    Net().SetOnlineReward();
    EXPECT_EQ(Net().gameCfg->day_online_reward, 5u);
    Net().ResetOnline();
    Restart();
    EXPECT_EQ(Net().GetOnlineToday() + Net().gameCfg->day_online_reward_num, 0u);
    EXPECT_EQ(Net().GetOnlineTotal(), 5u);
}

TEST_F(Account, TheLatestSevenSearchesAreKept) {
    // Eight different words go into seven places, so "a" drops out when "h" arrives. The blank
    // entry must not take a place: if it did, "b" would be gone too before its second search, and
    // its count would be 1 instead of 2.
    for (const char* words : {"a", "b", "  ", "c", "d", "e", "f", "g", "h", "b"}) Net().AddSearchItem(words);
    Restart();
    EXPECT_EQ(Net().Geteywords().Count(), 7);
    EXPECT_FALSE(RecordWith(Net().Geteywords(), &SGSearchItem::words, "a"));
    EXPECT_EQ(RecordWith(Net().Geteywords(), &SGSearchItem::words, "b")->count, 2u);
}

TEST_F(Account, APetOfEverySpeciesCanBeGivenById) {
    EXPECT_FALSE(Net().AddPetByID(5));
    for (const auto& row : GetAllRecord<ResPetData>()) {
        // A failed add must stop the test here, since the next line looks at the last pet in the
        // pool and would judge the one before.
        ASSERT_TRUE(Net().AddPetByID(row->id));
        EXPECT_EQ(Net().rolePlayerCS->pet->pet_pools.back()->pet_id, row->id);
        EXPECT_TRUE(Net().rolePlayerCS->pet->unlock_petids.Contains(row->id));
    }
}

// A buff is found by its type together with its number. Setting the same pair again replaces the
// end, and clearing the pair of E_DropBuff and 7 leaves the E_AttrBuff of the same number, so one
// entry remains, with the later end.
TEST_F(Account, ABuffKeepsOneEndForEachPurpose) {
    Net().SetAdBuffEndTime(AdBuffTypeEnum::E_AttrBuff, 7, Now());
    Net().SetAdBuffEndTime(AdBuffTypeEnum::E_DropBuff, 7, Now());
    Net().SetAdBuffEndTime(AdBuffTypeEnum::E_AttrBuff, 7, Now().AddDays(1));
    Net().ClearAdBuff(AdBuffTypeEnum::E_DropBuff, 7);
    Restart();
    ASSERT_EQ(Net().accountCS->adbuff_lst.Count(), 1);
    EXPECT_EQ(DateTime::FromBinary(Net().accountCS->adbuff_lst[0]->end_time), Now().AddDays(1));
}

TEST_F(Account, ScriptsKeepTheSmallThings) {
    Net().accountCS->petlist = {430002, 430003};
    // Runs the same calls through the Lua binding, where enums, dates compared as text and record
    // fields must work too. The card's end shows the clock's start: 30 days before 2026-01-31
    // 10:00. CheckOpcfg() accepts only a number above the stored one, ChangePet() wraps from the
    // second pet to the first, and ChangeLeave() clears the follower only if it is given the
    // present one.
    EXPECT_TRUE(Script().Run(R"(
        local net = CNetSys.Instance()
        net:BuyMonthCard(MonthCardType.CardOne)
        assert(net:GetAdMonthCardType() == MonthCardType.CardOne and net:GetNoAdEndTime() == "2026-01-31 10:00:00")
        net:ResetRebornLastAdNum(3, true)  net:ChangeRebornLastAdNum(-1)
        net:ResetAdNumOffset(1, true)  net:ChangeAdNumOffset(-1, 3)
        assert(net:GetRebornLastAdNum() == 2 and net:GetAdNumOffset() == 3)
        net:SetDayAdclickNum()  assert(net:GetDayAdclickNumByConfirm() == 1)
        net:ResetAdClickLimit()  assert(net:GetDayAdclickNum() == 0 and net:GetAdCDLastTime() == net:GetASpawnInterval())
        net:SetOpcfg(5)  assert(net:CheckOpcfg(6) and not net:CheckOpcfg(5))
        net:ResetRebornAd()  for _ = 1, 9 do net:RebornByAd() end  assert(net:GetRebornNum() == 0)
        net:OpenOrCloseMusic(false)  assert(not net:GetMusicOnOff() and net:GetSoundOnOff())
        net:ChangePetTo(1)  net:ChangePetTo(2)  assert(net:GetCurrentPet() == 430003)
        net:ChangePet()  assert(net:GetCurrentPet() == 430002)
        net:ChangeFollow(4)  net:ChangeLeave(5)  assert(net.accountCS.follower == 4)
        net:ChangeLeave(4)  assert(net.accountCS.follower == 0)
        net:AddCurseData(9)  assert(net:GetCurseData(9) and not net:GetCurseData(8))
        net:SetRealName(false, true)  assert(net:GetHasCheckRealName() and not net:GetIsAdult()))",
                             "account"));
}
}  // namespace
