/*
 * Checks the random affixes of equipment against the item tables, and the operations that bring
 * older pieces up to date. The first tests roll many pieces and look at limits and frequencies.
 * The others damage or strip pieces in several places, run the repair and read the records back.
 */
#include <map>

#include "game/core/records/ProtoHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "tests/game/player/items/GoodsTest.h"
#include "twins/heroes.h"

using enum AffixPosEnum;
using AffixesTest = GoodsTest;

TEST_F(AffixesTest, RollsOfEveryQualityKeepTheirLimits) {
    for (std::uint32_t quality = white; quality <= orange; ++quality) {
        std::set<int> counts;
        for (int i = 0; i < 300; ++i) {
            Bag().clear();
            const Piece piece = Make(lateSword, quality);
            std::map<AffixPosEnum, int> sides;
            std::set<int> taken;  // ids and mutex groups
            for (std::uint32_t id : ProtoHelper::GetAffixIdList(piece->wash_attr)) {
                const auto affix = AppHelper::GetEquipAffixData(id);
                ++sides[affix->affixPosEnum];
                ASSERT_TRUE(taken.insert(int(id)).second);
                // Groups are entered as negative numbers so that they cannot collide with the ids
                // in the same set.
                for (int group : affix->mutex_group) ASSERT_TRUE(taken.insert(-group).second);
                ASSERT_GE(int(quality), int(affix->need_quality));
            }
            if (quality < orange) ASSERT_TRUE(sides[E_AffixPosFront] <= 3 && sides[E_AffixPosBack] <= 3);
            for (const auto& line : piece->wash_attr)
                ASSERT_EQ(CNetSys::CheckEquipAffixOne(*line, quality, E_AffixPosFront), line->value);
            ASSERT_EQ(piece->equip_attr[0]->level, 110u);
            ASSERT_EQ(piece->combat, RoleDataHelper::CallEquipCombat(*piece));
            counts.insert(ProtoHelper::GetAffixNum(piece->wash_attr));
        }
        // A single piece may roll fewer; over 300 rolls the greatest count must be exactly the
        // limit of the quality.
        EXPECT_EQ(*counts.rbegin(), GameItemHelper::GetAffixNumByQuality(int(quality)));
    }
}

TEST_F(AffixesTest, ADrawChoosesAmongTheWeightsNotAmongTheAffixes) {
    constexpr int draws = 6000;
    const Piece piece = Make(lateSword, pink);
    std::map<int, int> byPriority;
    for (int i = 0; i < draws; ++i) {
        // An empty piece for each draw keeps the earlier affix from excluding others.
        piece->wash_attr.clear();
        CNetSys::SetEquipRandomAffix(piece, 1, E_AffixPosBack, false);
        ++byPriority[AppHelper::GetEquipAffixData(piece->wash_attr[0]->id)->priority];
    }
    // Drawing evenly among the seven affixes would give shares of 3/7, 2/7 and 2/7; the expected
    // shares come from the configured weights instead. With 6000 draws the standard error is at
    // most about 0.0065, so 0.02 leaves some three of them.
    ASSERT_EQ(byPriority.size(), 3u);  // with three, two and two affixes
    const double sum = Config(703) + Config(704) + Config(705);
    for (const auto& [priority, count] : byPriority)
        EXPECT_NEAR(double(count) / draws, CNetSys::GetAffixRate(priority) / sum, 0.02) << priority;
}

TEST_F(AffixesTest, AFullPieceGetsNoFurtherAffix) {
    const Piece piece = Make(lateSword, pink);
    for (int i = 0; i < 100; ++i) CNetSys::SetEquipRandomAttr(piece, 1, false);
    EXPECT_EQ(ProtoHelper::GetAffixNum(piece->wash_attr), 6);
}

TEST_F(AffixesTest, OldPiecesAreRepairedWhereverTheyAre) {
    // One piece each for a slot, the warehouse, the book and the bag, the four that are counted at
    // the end.
    Wear(Make(sword));
    Net().PutInWareHouse(Make(sword)->guid);
    Net().PutInEquipBook(Make(sword)->guid);
    Make(sword);
    List<float> sound;
    for (const Piece& piece : Net().GetAllEquips()) {
        sound.Add(piece->wash_attr[0]->value);
        // Three kinds of damage at once: a value far too high, fewer colours than sockets, and
        // more skills than sockets. The repair brings the value down, fills the colours up with 2
        // and cuts the skills to three.
        piece->equip_attr[0]->value = 1e6;
        piece->equip_hole = 3;
        piece->hole_color = {3};
        piece->use_skill = {might, 0, 0, haste};
    }
    // Settles what was queued so far, so that the repairs have to get themselves saved to outlast
    // the restart.
    Pump();
    Net().RerollOldEquip();
    Net().ReCollectOldEquip();
    Restart();
    List<float> after;
    for (const Piece& piece : Net().GetAllEquips()) {
        after.Add(piece->wash_attr[0]->value);
        EXPECT_LT(piece->equip_attr[0]->value, 100);
        EXPECT_EQ(piece->hole_color, (List<std::uint32_t>{3, 2, 2}));
        EXPECT_EQ(piece->use_skill, (List<std::uint32_t>{might, 0, 0}));
    }
    EXPECT_EQ(after.Count(), 4);
    EXPECT_EQ(after, sound);
}

TEST_F(AffixesTest, SoAreThoseOfTheLegacyRecordAndItsSuits) {
    // Moves the piece out of the bag, so that the repair can reach it only through the legacy
    // record.
    const auto slotWith = [](const Piece& piece) {
        const auto slot = Rec<SGSlotDataCS>::Make();
        slot->one = piece;
        Bag().Remove(piece);
        slot->one->equip_attr[0]->value = 1e6;
        return slot;
    };
    const auto role = Rec<SGRoleOneCS>::Make();
    role->slot_lst = {slotWith(Make(sword)), Rec<SGSlotDataCS>::Make()};
    role->suit_lst.emplace_back(Rec<SGSuitOneCS>::Make())->slot_lst = {slotWith(Make(sword))};
    Net().roleCS->roles = {role};
    Net().roleCS->index = 0;
    Net().RerollOldEquip();
    EXPECT_LT(role->slot_lst[0]->one->equip_attr[0]->value, 100);
    EXPECT_LT(role->suit_lst[0]->slot_lst[0]->one->equip_attr[0]->value, 100);
}

// A legend found before it had an affix of its own, and a staff from before it burned.
TEST_F(AffixesTest, OldPiecesGetWhatTheirRowsHaveSinceOnce) {
    constexpr std::uint32_t staff = 510110, legend = 519022;
    const ItemBase blight(AppHelper::woer_stone_1, 1), hourSand(AppHelper::time_stone, 1);
    Give(blight.ItemID, 3);
    Give(hourSand.ItemID, 1);
    Net().expCS->level = 200;
    const auto find = [](std::uint32_t id) {
        const Piece piece = Make(id, orange);
        // Keeps the first line alone, as the piece was before its row gained more.
        piece->equip_attr.resize(1);
        return piece;
    };
    const ItemBase shared = Wear(find(staff));
    ChangeToNewSuit();
    Net().PutOnEquip(shared);
    Net().PutInWareHouse(find(legend)->guid);
    Net().PutInEquipBook(find(legend)->guid);
    const Piece blighted = find(legend);
    while (!blighted->isRot) Net().EquipRot(ItemBase(blighted), blight);
    const auto affixes = [] {
        List<SGKeyValue> all;
        for (const Piece& piece : Net().GetAllEquips())
            for (const auto& line : piece->equip_attr) all.Add(*line);
        return all;
    };
    Pump();
    Net().CompleteOldEquip();
    const List<SGKeyValue> completed = affixes();
    // A second run must find nothing to add and roll no value again.
    Net().CompleteOldEquip();
    Restart();
    EXPECT_EQ(affixes(), completed);
    // The corrupted piece was passed over; once the corruption is undone it gets its affixes too,
    // as the loop below checks.
    EXPECT_EQ(Bag()[0]->equip_attr.Count(), 1);
    Net().EquioRot_Back(ItemBase(Bag()[0]), hourSand);
    std::set<float> fires;
    for (const Piece& piece : Net().GetAllEquips()) {
        EXPECT_EQ(ProtoHelper::GetAffixIdList(piece->equip_attr), AppHelper::GetEquipData(piece->id)->equip_affixs[0]);
        EXPECT_EQ(piece->equip_attr.Count(), piece->id == legend ? 3 : 2);
        EXPECT_EQ(piece->combat, RoleDataHelper::CallEquipCombat(*piece));
        // Both suits hold a record of the staff; one distinct value means that they were given the
        // same roll.
        if (piece->id == staff) fires.insert(piece->equip_attr[1]->value);
    }
    EXPECT_EQ(fires.size(), 1u) << "the copies of a shared piece differ";
}
