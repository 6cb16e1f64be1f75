/*
 * Follows pieces through the bag, the warehouse and the equipment book, with the limits and orders
 * these keep. Capacities are first set close to their limit, so that one more step is refused, and
 * WasTold then confirms the notice. Restart is placed between steps to show that moves, locks and
 * claimed rewards last.
 */
#include "tests/game/player/items/GoodsTest.h"

using StoresTest = GoodsTest;

TEST_F(StoresTest, BlocksAreAddedUpToTheGreatestSize) {
    // One below the limit, so the first block fits and the second is refused.
    Net().bagEquipCS->capacity = Config(202) - 1;
    Net().AddNewBagEquipBlock();
    EXPECT_FALSE(WasTold(100028));
    Net().AddNewBagEquipBlock();
    EXPECT_TRUE(WasTold(100028));
    Net().AddNewWareHouseBlock();
    Restart();
    EXPECT_EQ(Net().GetTotalBagEquipCapacity(), Config(202));
    EXPECT_EQ(Net().accountCS->hasbag, 1u);
    EXPECT_EQ(Net().GetAddedWareHouseCapacity(), Config(203));
}

TEST_F(StoresTest, APieceMovesBetweenBagAndWarehouseOnlyWhereThereIsRoom) {
    const int first = Make(sword, pink)->guid, second = Make(helm)->guid;
    Net().warehouseCS->capacity = 1;
    Net().PutInWareHouse(first);
    Net().PutInWareHouse(second);
    EXPECT_TRUE(WasTold(100088));
    FillBag();
    Net().TakeOutWareHouseOne(first);
    EXPECT_TRUE(WasTold(100087));
    // The lock is set while the piece is stored, and it must come back to the bag with the piece.
    Net().LockWareHouseEquip(first, true);
    Restart();
    Net().AddNewBagEquipBlock();
    Net().TakeOutWareHouseOne(first);
    EXPECT_FALSE(Net().GetInWareHouse(first));
    ASSERT_EQ(Bag().Count(), 2);
    EXPECT_TRUE(Bag()[1]->guid == first && Bag()[1]->islock && Bag()[1]->quality == pink);
}

TEST_F(StoresTest, SortingOrdersAndNumbersThePieces) {
    using enum WareHouseOrderEnum;
    // Combat is overwritten so that it rises as quality falls, which keeps the two orders apart.
    Make(mail, pink)->combat = 1;
    Make(lateSword, green)->combat = 2;
    Make(helm, white)->combat = 3;
    const auto ids = [] {
        List<std::uint32_t> order;
        for (const Piece& piece : Bag()) {
            // The count before adding is the piece's position, so sorting must also renumber the
            // pieces from 0.
            EXPECT_EQ(piece->index, order.Count());
            order.Add(piece->id);
        }
        return order;
    };
    const std::pair<WareHouseOrderEnum, List<std::uint32_t>> cases[] = {
        {WareHouseOrderEnum(9), {mail, lateSword, helm}}, {OrderByPart, {helm, mail, lateSword}},
        {OrderByPowerUp, {mail, lateSword, helm}},        {OrderByPowerDown, {helm, lateSword, mail}},
        {OrderByQualityDown, {mail, lateSword, helm}},    {OrderByQualityUp, {helm, lateSword, mail}},
        {OrderByLevelUp, {helm, mail, lateSword}},        {OrderByLevelDown, {lateSword, helm, mail}},
    };
    for (const auto& [order, expected] : cases) {
        // Sorts the bag in place, so a case starts from the order that the one before it left.
        CNetSys::SortWareHouseList(Bag(), order);
        EXPECT_EQ(ids(), expected) << int(order);
    }
    Net().SortBag();
    // SortBag has an order of its own, which none of the cases above gives.
    EXPECT_EQ(ids(), (List<std::uint32_t>{lateSword, mail, helm}));
}

TEST_F(StoresTest, TheBookShowsOnePieceOfAKindAndPaysForItOnce) {
    const int first = Make(sword)->guid, second = Make(sword)->guid;
    Net().PutInEquipBook(first);
    Net().PutInEquipBook(second);
    EXPECT_TRUE(Net().GetEquipByGUID(second));
    Net().PutOutEquipBook(sword);
    Net().TakeRewardEquipBook(sword);
    // The first piece had left the book before the claim, so nothing was paid.
    EXPECT_EQ(Net().GetDiamond(), 0u);
    // Both swords are shown and claimed in turn with a restart between, yet the sum below is that
    // of one reward.
    for (int guid : {second, first}) {
        Net().PutInEquipBook(guid);
        Net().TakeRewardEquipBook(sword);
        Restart();
        Net().PutOutEquipBook(sword);
    }
    EXPECT_EQ(Net().GetNum(diamonds), Config(137));
    EXPECT_EQ(Bag().Count(), 2);
    EXPECT_TRUE(Net().GetEquipItemData(sword)->islock);
}
