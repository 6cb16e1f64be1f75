/*
 * Follows granted items to where they end up: stacks, the equipment bag, records of their own,
 * unlocked skills or the temporary bag for loot without room. Several tests set a limit or a
 * toggle first, grant more than fits, and check separately what was answered, shown and saved. The
 * toggles and the temporary bag live in SGPrefs.
 */
#include "game/core/records/SGPrefs.h"
#include "game/core/rules/CAttr.h"
#include "game/core/tables/Heroes.h"
#include "game/player/items/CDropTempCS.h"
#include "game/player/items/NotifyNewEquip.h"
#include "game/player/items/SkillCatalogue.h"
#include "game/player/maps/DropRoll.h"
#include "tests/game/player/items/GoodsTest.h"

namespace {
class GrantsTest : public GoodsTest {
protected:
    static List<int> Stacks() {
        List<int> counts;
        for (const auto& stack : Net().bagItemCS->array) counts.Add(stack->num);
        return counts;
    }
};
}  // namespace

TEST_F(GrantsTest, StacksFillToTheirLimitAndTheGreatestIsTakenFirst) {
    Net().AddItemMed(stone, 2, 3);
    // The limit is 3: the stack of 2 takes one more, and the other four make 3 and 1.
    Net().AddItemMed(stone, 5, 3);
    EXPECT_EQ(Stacks(), (List<int>{3, 3, 1}));
    Net().bagItemCS->array[1]->num = 4;
    // The greatest stack, now 4, goes whole and one more comes from the 3, which leaves 2 and 1.
    Net().ReduceItemOne(stone, 5);
    EXPECT_EQ(Stacks(), (List<int>{2, 1}));
    Net().AddItemMed(stone, 5'000'000'000, 0);
    EXPECT_EQ(Net().GetNum(stone), 5'000'000'003);
}

TEST_F(GrantsTest, EachKindOfItemGoesWhereItBelongs) {
    constexpr std::uint32_t chip = 230101;
    const std::uint32_t title = GetAllRecord<ResTitleData>()[0]->id;
    const auto isPet = [](const auto& row) { return row->type == ItemType::E_Pet; };
    const std::uint32_t pet = (*std::ranges::find_if(GetAllRecord<ResItemData>(), isPet))->id;
    Net().AddItems({{coins, 5}, {AppHelper::exp_stone, 6}, {sword, 2, blue}, {chip, 7}, {title, 3}, {pet, 1}, {77, 1}},
                   true);
    EXPECT_EQ(FakePlayerPages().shown.Count(), 5);  // neither the pet nor what has no row
    Restart();
    EXPECT_EQ(Net().GetCoin(), 5u);
    EXPECT_EQ(Net().GetExp(), 6u);
    ASSERT_EQ(Bag().Count(), 2);
    EXPECT_EQ(Bag()[1]->quality, blue);
    EXPECT_EQ(Net().GetmboneCS(chip)->chip_num, 7);
    EXPECT_TRUE(Net().GetTitleOne(title)->unlock);
    EXPECT_EQ(Net().rolePlayerCS->pet->pet_pools.Count(), 1);
    EXPECT_TRUE(Stacks().empty());
}

TEST_F(GrantsTest, TheFirstBookOfASkillUnlocksIt) {
    // The one book is used up by the unlocking, so the answer is false and nothing is shown or
    // kept. Of three books, as below, two remain.
    EXPECT_FALSE(Net().AddItemOne(whirlwind, 1, 0, true, true));
    EXPECT_TRUE(Net().GetRoleUnLockedSkillDataReal(whirlwind));
    EXPECT_TRUE(FakePlayerPages().shown.empty());
    EXPECT_TRUE(Net().AddItemOne(might, 3));
    EXPECT_EQ(Net().GetNum(whirlwind), 0);
    EXPECT_EQ(Net().GetNum(might), 2);
}

TEST_F(GrantsTest, TheGrantThatCrossesADayLimitIsWholeAndTheLast) {
    const int limit = Config(1201);
    Give(AppHelper::red_bag, limit - 1);
    EXPECT_FALSE(WasTold(100152));
    // One short of the limit, a grant of 3 is still given whole, to limit + 2; after that even a
    // single one is refused.
    Give(AppHelper::red_bag, 3);
    EXPECT_TRUE(WasTold(100152));
    Restart();
    EXPECT_FALSE(Net().AddItemOne(AppHelper::red_bag, 1));
    EXPECT_EQ(Net().GetNum(AppHelper::red_bag), limit + 2);
}

TEST_F(GrantsTest, ALineThatFitsInPartIsSavedButNotShown) {
    Net().bagEquipCS->capacity = 2;
    EXPECT_FALSE(Net().HasRoomFor({{sword, 2}, {helm, 1}}));
    // Two of the three swords fit. The line is neither answered nor shown because it is
    // incomplete, yet the two pieces stay in the bag.
    EXPECT_TRUE(Net().AddItemsReturn({{sword, 3}}, true).empty());
    EXPECT_TRUE(FakePlayerPages().shown.empty());
    Restart();
    EXPECT_EQ(Bag().Count(), 2);
}

TEST_F(GrantsTest, ASingleGrantHandsItsPieceToListenersAtOnce) {
    Piece heard;
    Node& listener = *Node::Create("Listener");
    NotifyNet::Event::Register(Pb::CNetMsgID::E_UpdateBagItem, &listener,
                               [&](const NotifyNewEquip* news) { heard = news ? news->piece : nullptr; });
    // There is no Pump() before the check: the notice must arrive within the call and carry the
    // very record that lies in the bag.
    Give(sword, 1);
    EXPECT_EQ(heard, Bag()[0]);
}

TEST_F(GrantsTest, AutomaticDecompositionTakesEveryPieceButThoseWithSixSockets) {
    SGPrefs::SetBool("AutoGreenToggle", true);
    SGPrefs::SetBool("SixHolesToggle", false);
    Give(helm, 1);
    Net().AddItemOne(sword, 2000, green);
    // Less the white helmet, which the toggle for green does not touch.
    const int kept = Bag().Count() - 1;
    ASSERT_GT(kept, 0);
    EXPECT_EQ(Net().GetNum(AppHelper::enh_stone), (2000 - kept) * green);
    for (const Piece& piece : Bag()) EXPECT_EQ(piece->equip_hole == 6 && piece->islock, piece->id == sword);

    const std::int64_t before = Net().GetNum(AppHelper::enh_stone);
    Net().AddItems(List<SGReward>(40, {sword, 1, green}), true);
    const ItemBase& last = FakePlayerPages().shown.back();
    EXPECT_EQ(last.ItemID, AppHelper::enh_stone) << "what is shown ends with what the pieces gave";
    EXPECT_EQ(last.ItemNum(), Net().GetNum(AppHelper::enh_stone) - before);
}

TEST_F(GrantsTest, ANewPieceHasAMainSkillThatSuitsIt) {
    EXPECT_EQ(Make(helm)->equip_skill, 0u);
    std::set<std::uint32_t> rolled, suiting;
    // The sets must be equal, so there have to be enough rolls for every suiting skill to come up.
    for (int i = 0; i < 25; ++i) rolled.insert(Make(bow)->equip_skill);
    for (const auto& row : SkillCatalogue::GetAllSkillsByType(ItemType::E_SkillNormal, SGAttrEnum::E_agile))
        suiting.insert(row->id);
    EXPECT_EQ(rolled, suiting);
    EXPECT_FALSE(rolled.contains(earthsplitter));
}

TEST_F(GrantsTest, ANewGuidIsThatOfNoPieceAnywhere) {
    const auto next = [] {
        // The same seed makes the search begin with the same number, so a fresh guid comes out
        // only if the pieces already made are found, wherever they lie.
        Random::Seed(5);
        return Net().CheckBagGuid();
    };
    std::set<int> guids;
    const auto make = [&](std::uint32_t id) {
        const int guid = next();
        EXPECT_TRUE(guids.insert(guid).second);
        const Piece piece = Make(id);
        // Make() drew a guid of its own; the piece gets the tested one so that the next search
        // meets it.
        piece->guid = guid;
        return piece;
    };
    Wear(make(sword));
    Net().PutInWareHouse(make(helm)->guid);
    Net().PutInEquipBook(make(mail)->guid);
    make(bow);
}

TEST_F(GrantsTest, TheFirstBossAlwaysLeavesTheStarterSword) {
    CAttr hero;
    hero.Init({});
    for (int i = 0; i < 200; ++i) {
        const List<SGReward> loot =
            DropRoll::OfMonster(111001, hero, {}, MonsterTypeEnum::E_Boss, MonsterBornEnum::E_MonsterBornMap);
        ASSERT_EQ(std::ranges::count(loot, SGReward(AppHelper::base_weapon, 1, white)), 1);
    }
    const Piece piece = Make(AppHelper::base_weapon);
    EXPECT_EQ(piece->hole_color, List<std::uint32_t>{1});
    EXPECT_EQ(piece->equip_skill, earthsplitter);
}

TEST_F(GrantsTest, TheTemporaryBagOutlastsTheGameUntilItIsTaken) {
    CDropTempCS::Current().Merge({{coins, 3'000'000'000}, {sword, 1, blue}, {stone, 0}});
    // Same id and quality add up, here to 3000000001 coins, beyond 32 bits; the swords differ in
    // quality and stay apart. The stone with count 0 is left out.
    CDropTempCS::Current().Merge({{sword, 1, pink}, {coins, 1}});
    EXPECT_EQ(SGPrefs::GetString("DropCS", ""),
              R"({"list":[{"id":210006,"count":3000000001,"quality":0},{"id":510106,"count":1,"quality":3},)"
              R"({"id":510106,"count":1,"quality":4}]})");
    Restart();
    CDropTempCS::Current().TakeAll(false);
    EXPECT_EQ(Net().GetCoin(), 3'000'000'001u);
    EXPECT_EQ(Bag().Count(), 2);
    EXPECT_EQ(SGPrefs::GetString("DropCS", ""), R"({"list":[]})");
}

TEST_F(GrantsTest, LootWithoutRoomWaitsForItAndTheBestComesFirst) {
    const auto take = [](int room, const List<SGReward>& found) {
        Net().bagEquipCS->capacity = Bag().Count() + room;
        CDropTempCS::Current().Merge(found);
        CDropTempCS::Current().TakeAll(false);
    };
    const auto waiting = [] { return CDropTempCS::Current().waiting; };
    // One of three swords goes in and two wait. The stones need no place in the bag.
    take(1, {{sword, 3, pink}, {stone, 5}, {helm, 1, blue}});
    Restart();
    EXPECT_EQ(Bag().Count(), 1);
    EXPECT_EQ(Net().GetNum(stone), 5);
    EXPECT_EQ(waiting(), (List<SGReward>{{sword, 2, pink}, {helm, 1, blue}}));
    // The orange helmet takes the one place. The blue helmet joins the one waiting, which makes 2,
    // and the list runs from pink to green.
    take(1, {{helm, 1, blue}, {bow, 1, green}, {helm, 1, orange}});
    EXPECT_EQ(Bag().back()->quality, orange) << "though it was found last";
    EXPECT_EQ(waiting(), (List<SGReward>{{sword, 2, pink}, {helm, 2, blue}, {bow, 1, green}}));
    EXPECT_TRUE(CDropTempCS::Current().TellWaiting().find('5') != std::string::npos);

    SGPrefs::SetBool("AutoBlueToggle", true);
    take(0, {});
    EXPECT_EQ(Net().GetNum(AppHelper::enh_stone), 2 * blue) << "what is taken apart needs no room";
    // The two swords and the green bow remain, three pieces for three places, and 2 + 3 make 5.
    take(3, {});
    EXPECT_EQ(Bag().Count(), 5);
    EXPECT_TRUE(waiting().empty() && CDropTempCS::Current().TellWaiting().empty());
}

TEST_F(GrantsTest, ATemporaryBagThatCannotBeReadBeginsEmpty) {
    // Cut off, a list in place of an object, and a wrong type in the second entry: even then the
    // readable first entry is not kept.
    for (const char* text : {"{\"list\":[{", "[1]", R"({"list":[{"id":1},{"id":"x"}]})"}) {
        SGPrefs::SetString("DropCS", text);
        EXPECT_TRUE(CDropTempCS::Get().list.empty()) << text;
        EXPECT_TRUE(TookLine(LogKind::Warning, "temporary bag"));
    }
}
