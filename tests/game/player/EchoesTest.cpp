// The sound of each operation that has one, and what it tells the analytics service. A refusal does neither.
#include "tests/game/support/Echoes.h"

#include "game/core/records/SGShopRefreshCS.h"
#include "tests/game/player/items/GoodsTest.h"

namespace {
namespace sound {
// A plain enum, so that the names turn into numbers by themselves in the lists of the cases. The
// namespace keeps words as common as coin and touch apart from other names.
enum : std::uint32_t {
    claim = 11300101,
    // Answers a second request for a reward that was already given; claim belongs to the first.
    claimed = 11300105,
    diamond = 11300107,
    coin = 11300108,
    wear = 11300114,
    merge = 11300115,
    refresh = 11300119,
    touch = 11300124,
    blue = 11300125,
    reroll = 11300127,
    chaos = 11300128,
    recast = 11300129,
};
}

class EchoesTest : public GoodsTest {
protected:
    // A case that leaves sounds or reports empty demands that there be none, which is how refusals
    // are checked.
    struct Case {
        const char* name;
        std::function<void()> act;
        std::vector<std::uint32_t> sounds;
        Echoes::Reports reports = {};
    };
    // The cases build on each other.
    void Check(const std::vector<Case>& cases) {
        Echoes echoes;
        for (const Case& one : cases) {
            SCOPED_TRACE(one.name);
            one.act();
            // Taking also empties, so each case is compared with its own sounds and reports alone.
            EXPECT_EQ(echoes.TakeSounds(), Echoes::Sounds(one.sounds));
            EXPECT_EQ(echoes.TakeReports(), one.reports);
        }
    }
    // The count follows the stone's name directly: "-2" gives "stone=", the name and then "-2".
    static std::string With(const char* event, std::uint32_t stoneId, const char* count = "") {
        return Format("{0} stone={1}{2}", event, AppHelper::GetItemData(stoneId)->name(), count);
    }
};

TEST_F(EchoesTest, OfWorkOnEquipmentAndGems) {
    constexpr std::uint32_t gem = 110001, paid = AppHelper::enh_stone;
    const Piece piece = WithSockets(Make(lateSword, pink), 1);
    Net().expCS->level = 200;
    Give(coins, 10'000'000);
    Give(gem, 100);
    for (std::uint32_t item : {paid, AppHelper::gem_stone}) Net().AddFakeItems(item, 1000);
    // There are 1000 of the stone, so 2 can be paid and 5000 cannot.
    const ItemBase price(paid, 2), tooDear(paid, 5000);
    // Asked anew for each case, since the operations before it have changed the worn piece.
    const auto worn = [] { return ItemBase(Net().GetCurrentRoleSlotData(weaponSlot)); };
    const auto by = [](std::uint32_t stoneId, const char* count = "") {
        return Echoes::Reports{With("装备改造", stoneId, count)};
    };
    // "wear" has to come first, as the cases on equipment work on the worn piece, and "undo" takes
    // back the "corrupt" right before it. Changing the main skill is reported but silent, while
    // merging sounds and is not reported.
    Check({
        {"wear", [&] { Wear(piece); }, {sound::wear}},
        {"chaos", [&] { Net().EquipChaosKeep(worn(), price, price, price); }, {sound::chaos}, by(stone)},
        {"touch", [&] { Net().EquipTouch(worn(), price); }, {sound::touch}, by(paid)},
        {"touch refused", [&] { Net().EquipTouch(worn(), tooDear); }, {}},
        {"corrupt", [&] { Net().EquipRot(worn(), price); }, {sound::chaos}, by(paid, "-2")},
        {"undo", [&] { Net().EquioRot_Back(worn(), price); }, {sound::chaos}, by(paid, "-2")},
        {"values", [&] { Net().EquipWaveAttr(worn(), price); }, {sound::reroll}, by(paid)},
        {"sockets", [&] { Net().EquipHoleReset(worn(), price, true); }, {sound::reroll}, by(AppHelper::hole_stone_1)},
        {"colours", [&] { Net().GoOnChangeColor(worn(), price, true); }, {sound::reroll}, by(paid)},
        {"main skill", [&] { Net().ChangeEquipMainSkill(worn(), earthsplitter); }, {}, by(AppHelper::gem_stone)},
        {"merge", [] { Net().GemCompSome(ItemBase(gem, 1), 1); }, {sound::merge, sound::coin}},
        {"merge refused", [] { Net().GemCompSome(ItemBase(gem, 1), 1000); }, {}},
    });
}

TEST_F(EchoesTest, OfBoxesMoneyShopsAndGoals) {
    using A = AppHelper;
    constexpr int uid = 7;
    constexpr std::uint32_t greenBox = 2002;
    // One of each, so the first wash uses up its stone and the same call is refused the second
    // time.
    for (std::uint32_t item : {A::map_wash_stone_2, A::touch_stone_1, A::blue_stone_1, A::recast_stone_1})
        Give(item, 1);
    Net().SetMapBox(uid, greenBox);
    Net().ResetShopData();
    Net().ResetDealData();
    const auto by = [](std::uint32_t stoneId) { return Echoes::Reports{With("宝箱改造", stoneId)}; };
    const auto wash = [] { Net().BoxChaos(uid, greenBox, ItemBase(A::map_wash_stone_2, 1)); };
    const auto touch = [] { Net().BoxTouch(uid, greenBox, ItemBase(A::touch_stone_1, 1)); };
    // The wash pays with map_wash_stone_2 but reports the name of map_wash_stone_1. The paid
    // refresh is refused as long as there are no diamonds; after the "diamonds" case the same call
    // succeeds, so these cases must keep their order.
    Check({
        {"wash", wash, {sound::chaos}, by(A::map_wash_stone_1)},
        {"wash refused", wash, {}},
        {"raise", [] { Net().BoxQualityUp(A::blue_stone_1, 1, uid, greenBox); }, {sound::blue}, by(A::blue_stone_1)},
        {"touch", touch, {sound::touch}, by(A::touch_stone_1)},
        {"recast", [] { Net().BoxRecast(uid, greenBox); }, {sound::recast}, by(A::recast_stone_1)},
        {"refresh refused", [] { Net().GenerateShopData(false, true); }, {}},
        {"coins", [] { Give(coins, 5); }, {sound::coin}},
        {"diamonds", [] { Give(diamonds, 100'000); }, {sound::diamond}},
        {"free refresh", [] { Net().GenerateShopData(true, false); }, {sound::refresh}},
        {"shop", [] { Net().GenerateShopData(false, true); }, {sound::diamond, sound::refresh}, {"商城刷新 Num=1"}},
        {"merchant", [] { Net().GenerateDealData(false, true); }, {sound::diamond, sound::refresh}, {"商旅刷新 Num=1"}},
    });
    Echoes echoes;
    Net().TakeDailyScoreReward(1);
    // The reward may bring sounds of its own, so claim need only be among them. includes() relies
    // on both lists being sorted.
    EXPECT_TRUE(std::ranges::includes(echoes.TakeSounds(), Echoes::Sounds({sound::claim})));
    EXPECT_EQ(echoes.TakeReports(), Echoes::Reports{"达成40成就 Flag=1"});
    // The same reward again: another sound, and no second report.
    Net().TakeDailyScoreReward(1);
    EXPECT_EQ(echoes.TakeSounds(), Echoes::Sounds({sound::claimed}));
    EXPECT_TRUE(echoes.TakeReports().empty());
}
}  // namespace
