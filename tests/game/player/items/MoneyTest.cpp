/*
 * Exercises the player's balances, level progress and item costs, first directly and then from
 * scripts. Notices counts the messages sent during a call and WasTold asks for a notice by number,
 * so refusals are checked as well as results. Restart stands before several reads to show that a
 * change was kept. The scripts act on the same player as Net(), which lets the checks after them
 * confirm what they did.
 */
#include "engine/script/Script.h"
#include "game/core/tables/Growth.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/player/items/GoodsTest.h"

using enum Pb::CNetMsgID;
using MoneyTest = GoodsTest;

TEST_F(MoneyTest, BalancesAreSpentWholeOrNotAtAllAndStopAtTheGreatestNumber) {
    EXPECT_EQ(Notices(E_UpdateCoin, [] { Net().AddMoney(CoinType::Gold, 100, true); }), 1);
    EXPECT_FALSE(WasTold(10005));
    Net().AddMoney(CoinType::Diamond, 8, true);
    EXPECT_TRUE(WasTold(10005));
    EXPECT_EQ(Notices(E_UpdateCoin, [] { EXPECT_FALSE(Net().ReduceMoney(CoinType::Gold, 101)); }), 0);
    EXPECT_TRUE(Net().ReduceMoney(CoinType::Diamond, 8));
    Restart();
    EXPECT_EQ(Net().GetCoin(), 100u);
    EXPECT_EQ(Net().GetDiamond(), 0u);
    // Plain addition would wrap round: 100 plus the greatest number less 5 would leave 94.
    Net().AddMoney(CoinType::Gold, UINT64_MAX - 5);
    EXPECT_EQ(Net().GetCoin(), UINT64_MAX);
    // GetNum is signed, so the full balance is cut to the greatest signed number instead of
    // turning negative.
    EXPECT_EQ(Net().GetNum(coins), INT64_MAX);
}

TEST_F(MoneyTest, ExperienceRaisesSeveralLevelsAtOnceUpToTheCap) {
    // The needs of levels 1 and 2 together, so that 7 points are left over at level 3. Both levels
    // are gained with one notice.
    const std::uint64_t twoLevels = Net().GetExpMax() + AppHelper::GetExpData(2)->exp;
    EXPECT_EQ(Notices(E_UpdateLevel, [&] { Net().SetExp(twoLevels + 7); }), 1);
    EXPECT_EQ(Net().GetLevel(), 3u);
    EXPECT_EQ(Net().GetExp(), 7u);
    EXPECT_EQ(Net().GetExpMax(), AppHelper::GetExpData(3)->exp);
    EXPECT_EQ(Notices(E_UpdateExp, [] { Net().SetExp(1, false); }), 0);
    Net().SetExp(UINT64_MAX);
    EXPECT_EQ(int(Net().GetLevel()), RemoteSetControl::Instance()->VersionLevelLimit);
    EXPECT_EQ(Notices(E_UpdateExp, [] { Net().SetExp(5); }), 0);
}

TEST_F(MoneyTest, ACostIsPaidWholeOrNamesItsFirstShortItem) {
    Give(stone, 5);
    Give(coins, 10);
    // In the first cost coins and diamonds are both short, and the earlier line is named. In the
    // second the stones add up to 6 of 5. A negative count is refused and does not become a gain.
    const std::pair<List<SGReward>, std::uint32_t> refused[] = {
        {{{stone, 5}, {coins, 11}, {diamonds, 1}}, coins},
        {{{coins, 1}, {stone, 3}, {stone, 3}}, stone},  // each line alone could be paid
        {{{stone, -1}}, stone},
    };
    for (const auto& [cost, item] : refused) {
        EXPECT_EQ(Net().GetShortItem(cost), item);
        EXPECT_FALSE(Net().Pay(cost, 10036));
        EXPECT_TRUE(WasTold(10036));
    }
    Pump();
    // This works just because the refusals above took nothing. The two stone lines take 4 of 5
    // together and the coins go down to 0.
    EXPECT_TRUE(Net().Pay({{stone, 2}, {coins, 10}, {stone, 2}}));
    Restart();
    EXPECT_EQ(Net().GetNum(stone), 1);
    EXPECT_EQ(Net().GetCoin(), 0u);
}

TEST_F(MoneyTest, ScriptsChangeTheStoredListsThoughTheirOwnAreCopies) {
    Make(helm), Make(lateSword);
    Give(stone, 4);
    // The script's arrays are copies, yet the calls given them must change the player's own lists.
    // Of 25 minutes at 10 a run, two runs are used and 5 minutes remain, although 3 maps were
    // offered. Adding runs.used then puts 2 of item 600011 in the bag.
    EXPECT_TRUE(Script().Run(R"(
        local net = CNetSys.Instance()
        assert(#net:ReduceBagMed(net.bagItemCS.array, 210009, 4) == 0)
        net:SortBagList(net.bagEquipCS.array)
        assert(net:SetAchieve(true, AchieveEnum.E_AdNum, 0, 2).own == 2)
        assert(net:GetAchieveOneIn(net.dailyCS.list, AchieveEnum.E_AdNum, 0).own == 2)

        local maps = SGKeyValue()
        maps.id, maps.value = 600011, 3
        local runs = net:CalOfflineHostRewards(25, { maps }, 10)
        assert(runs.minutes == 5 and runs.used[1].value == 2 and #runs.rewards > 0)
        net:AddItemLines(runs.used, false)

        local groups = TableResMgr.GetTable(TableIdx.cIdxBuff):FindItem(10001).buffGroup
        assert(not net:Checkmb_lock(groups[1]))
        net:Setmb_lock(groups)
        assert(net:Checkmb_lock(groups[1]))
    )",
                             "lists"));
    EXPECT_EQ(Net().GetNum(600011), 2);
    EXPECT_EQ(Net().bagItemCS->array.Count(), 1);
    // The helm was made first, so the late sword in front shows that the sort reached the real
    // bag.
    EXPECT_EQ(Bag()[0]->id, lateSword);
}

TEST_F(MoneyTest, ScriptsGrantCraftAndWear) {
    Script script;
    // Script arrays count from 1, so the first bag piece is the sword just added. EquipWaveAttr is
    // handed 3 of the 4 stones, which leaves the 1 checked below.
    EXPECT_TRUE(script.Run(R"(
        local net = CNetSys.Instance()
        net:AddMoney(CoinType.Diamond, 9, false)
        local got = net:AddItemsReturn({ SGReward(510106, 1, 3), SGReward(210009, 4, 0) }, false)
        assert(#got == 2 and got[1].ItemQuality == 3 and got[2].ItemNum == 4)
        net:PutOnEquip(ItemBase.OfRecord(net.bagEquipCS.array[1]), true)
        net:EquipWaveAttr(ItemBase.OfSlot(net:GetCurrentRoleSlotData(6)), ItemBase(210009, 3, 0))
        net:TitleRecordByKind(TitleEnum.E_TitleAd, 2)
        assert(net:GetTitleOneByKind(TitleEnum.E_TitleAd).total_exp == 2 and net:GetRolePlayer().index == 0)
    )",
                           "goods"));
    EXPECT_EQ(Net().GetDiamond(), 9u);
    EXPECT_EQ(Net().GetNum(stone), 1);
    EXPECT_EQ(Net().GetCurrentSlotEquip(weaponSlot)->id, sword);
}
