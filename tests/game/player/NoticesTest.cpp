// What operations tell the pages and the goals. A missing notice leaves a page stale, and no record shows it.
#include <set>

#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/tables/Pets.h"
#include "tests/game/player/items/GoodsTest.h"
#include "twins/heroes.h"

namespace {
using enum Pb::CNetMsgID;
using Goal = AchieveEnum;
using Numbers = std::set<int>;
// Only the ids from firstNotice to lastNotice get a listener. A notice numbered outside this range
// is never heard, so a case that expects one would fail, and a new kind beyond either end needs
// the range widened.
constexpr int firstNotice = int(E_UpdateSkillAttr), lastNotice = int(E_Pet);

// One operation and all that it may set off. Each list is compared as a whole, so an empty
// `achievements` or `tasks` says that no such counter may have changed.
struct Case {
    const char* name;
    std::function<void()> act;
    List<Pb::CNetMsgID> notices;  // beside the two of the goals
    List<AchieveEnum> achievements = {}, tasks = {};
};

// Check hears the notices through its listener and reads the goals from the counter lists of the
// achievement and daily records. Each case starts with both emptied.
class NoticesTest : public GoodsTest {
protected:
    // The cases pay from this stock, and one that could not pay would not show the notices of a
    // success.
    NoticesTest() {
        Net().SetExp(10'000'000);
        for (std::uint32_t item : {coins, diamonds}) Give(item, 100'000'000);
        // Coin types are left out here; coins and diamonds come from the line above.
        for (const auto& item : GetAllRecord<ResItemData>())
            if (item->type == ItemType::E_Item && !AppHelper::IsCoinType(item->id)) Net().AddFakeItems(item->id, 10000);
    }

    // A set drops order and repeats, so the lists of a case may be written in any order.
    template <class T>
    static Numbers NumbersOf(const List<T>& list) {
        Numbers numbers;
        for (T one : list) numbers.insert(int(one));
        return numbers;
    }
    // Empties the list as it reads, so that the next call finds only what has been added since.
    static Numbers TakeKinds(List<Rec<SGAchieveOneCS>>& counters) {
        Numbers kinds;
        for (const auto& counter : std::exchange(counters, {})) kinds.insert(counter->type);
        return kinds;
    }

    // The cases build on each other.
    void Check(const std::vector<Case>& cases) {
        // Lets out what the constructor and the test's own preparation left waiting, before anyone
        // listens. Otherwise the first case would be charged with it, as with the counters dropped
        // on the next line.
        Pump();
        TakeKinds(Net().achieveCS->list), TakeKinds(Net().dailyCS->list);
        Node& listener = *Node::Create("Listener");
        // Each id gets a handler of its own that keeps the number by value. A notice sent twice
        // within a case still counts once.
        for (int id = firstNotice; id <= lastNotice; ++id)
            NotifyNet::Event::Register(Pb::CNetMsgID(id), &listener, [this, id] { heard.insert(id); });
        for (const Case& one : cases) {
            SCOPED_TRACE(one.name);
            one.act();
            // What the operation left for the next frame must arrive before the comparison, or it
            // would be counted to the following case.
            Pump();
            Numbers expected = NumbersOf(one.notices);
            // Any changed goal brings the same two notices. "chaos" lists three and one
            // achievement, so five are expected; "corrupt" lists the same three and no goal, so it
            // stays at three.
            if (!one.achievements.empty() || !one.tasks.empty())
                expected.insert({int(E_UpdateAchieve), int(E_UpdateFestival)});
            // An unexpected notice fails as a missing one does. The exchange leaves `heard` empty
            // for the next case.
            EXPECT_EQ(std::exchange(heard, {}), expected);
            EXPECT_EQ(TakeKinds(Net().achieveCS->list), NumbersOf(one.achievements));
            EXPECT_EQ(TakeKinds(Net().dailyCS->list), NumbersOf(one.tasks));
        }
        // The handlers hold `this`, so they must be gone before the fixture is.
        NotifyNet::Event::Deregister(listener);
    }

    Numbers heard;
};

TEST_F(NoticesTest, OfEquipmentAndHeroes) {
    constexpr std::uint32_t gem = 110001;
    // Guids are kept instead of the pieces, which are looked up when a case runs, after others
    // have moved them.
    const int guid = WithSockets(Make(lateSword, pink), 1)->guid, spare = Make(helm)->guid;
    Net().expCS->level = 200;
    Give(gem, 100);
    Give(might, 1);
    Give(earthsplitter, 100);
    const ItemBase price(stone, 1);
    const auto slot = Net().GetCurrentRoleSlotData(weaponSlot);
    // The slot holds the sword only from the case "wear" on, so the ItemBase is made anew for
    // every use.
    const auto worn = [&] { return ItemBase(slot); };
    const List<Pb::CNetMsgID> crafted{E_UpdateBagItem, E_UpdateHero, E_UpdateEquipChoas};
    const List<Pb::CNetMsgID> moved{E_UpdateBagItem, E_UpdateWareHouseItem}, hero{E_UpdateBagItem, E_UpdateHero};
    // The order matters: the helmet must be put away before it is crafted on and taken out, and it
    // goes into the book before the book pays. All from "chaos" on that call worn() need "wear",
    // and "undo" needs "corrupt" just before it.
    Check({
        {"bag block", [] { Net().AddNewBagEquipBlock(); }, {E_UpdateBagCapacity}},
        {"warehouse block", [] { Net().AddNewWareHouseBlock(); }, {E_UpdateWareHouseCapacity}},
        {"put away", [&] { Net().PutInWareHouse(spare); }, moved},
        {"craft there",
         [&] { Net().EquipWaveAttr(ItemBase(Net().warehouseCS->array[0]), price); },
         {E_UpdateBagItem, E_UpdateWareHouseItem, E_UpdateEquipChoas}},
        {"take out", [&] { Net().TakeOutWareHouseOne(spare); }, moved},
        {"book", [&] { Net().PutInEquipBook(spare); }, {E_UpdateBagItem, E_UpdateEquipBook}},
        {"book's reward", [] { Net().TakeRewardEquipBook(helm); }, {E_UpdateCoin, E_UpdateEquipBook}},
        {"wear", [&] { Wear(Net().GetEquipByGUID(guid)); }, hero},
        {"chaos", [&] { Net().EquipChaosKeep(worn(), price, price, price); }, crafted, {Goal::E_EquipWashNum}},
        {"touch", [&] { Net().EquipTouch(worn(), price); }, crafted},
        {"corrupt", [&] { Net().EquipRot(worn(), price); }, crafted},
        {"undo", [&] { Net().EquioRot_Back(worn(), price); }, crafted},
        {"sockets", [&] { Net().EquipHoleReset(worn(), price, true); }, crafted, {Goal::E_EquipHoleNum}},
        {"colours",
         [&] { Net().GoOnChangeColor(worn(), price, true); },
         crafted,
         {Goal::E_EquipColorNum},
         {Goal::E_EquipColorNum}},
        {"main skill", [&] { Net().ChangeEquipMainSkill(worn(), earthsplitter); }, {E_UpdateHero, E_UpdateEquipChoas}},
        {"assist", [] { Net().PutOnSkill(weaponSlot, 0, might); }, {E_UpdateHero}, {Goal::E_MainSkillAssistNum}},
        {"skill level",
         [] { Net().SkillLvUpAll(weaponSlot); },
         {E_UpdateBagItem, E_UpdateHero, E_UpdateCoin},
         {Goal::E_SkillEnhNum}},
        {"strengthen",
         [&] { Net().RoleSlotStreng(slot, 1, true); },
         hero,
         {Goal::E_EquipEnhNum},
         {Goal::E_EquipEnhNum}},
        {"gem", [] { Net().PutOnGem(weaponSlot, 0, gem); }, hero, {Goal::E_GainGemNum}},
        {"merge", [] { Net().GemCompSome(ItemBase(gem, 1), 1); }, {E_UpdateBagItem, E_UpdateCoin, E_Gem_Update}},
        {"suit", ChangeToNewSuit, {E_UpdateHero, E_UpdateEquipSuit}},
        {"talents", [] { Net().SetLockTalentAll(0); }, {E_UpdateTalent}},
        {"title", [] { Net().TheTitleWear(0); }, {Pb::CNetMsgID::E_UpdateTitle}},
        {"monster book", [] { Net().Setmb_lock({}); }, {E_UpdateHero}},
    });
}

TEST_F(NoticesTest, OfTheAccountMapsShopsAndPets) {
    constexpr std::uint32_t map = 600011;
    Give(map, 5);
    Net().ResetShopData();
    Net().ResetDealData();
    // Both hostings ask for two of this map, so the five given above cover them.
    const CNetSys::MapLines maps{Rec<SGKeyValue>::Make(map, 2.f)};
    // Looked up at each call, so "recruit" has to come before the cases that use it.
    const auto pet = [] { return Net().GetPets()[0]->id; };
    // Hosting must start before it ends and end before the maps come back, and "one played" needs
    // "host online". The pet goes to place 1 and then to 0, where E_UpdatePet is expected too.
    Check({
        {"experience", [] { Net().SetExp(1); }, {E_UpdateExp}},
        {"level", [] { Net().SetExp(Net().GetExpMax(), false); }, {E_UpdateLevel, E_Warorder}},
        {"minute", [] { Net().SetOnlineToday(1); }, {E_Time_OneMinute}, {}, {Goal::E_OnlineTime}},
        {"longer away", [] { Net().AddOfflineMaxTime(); }, {E_UpdateOfflineTime}},
        {"card",
         [] { Net().BuyPrivilege(MonthCardType::CardTwo); },
         {E_UpdateVIP, E_Warorder, E_Host_HomeUpdate, E_Host_OnlineUpdate}},
        {"skip", [] { Net().UseAdCardDayNum(); }, {E_UpdateVIP}},
        {"war order", [] { Net().BuyWo(AppHelper::LEVELWO_INT); }, {E_Warorder}},
        {"host", [&] { Net().StartOfflineHostMaps(maps, {}, {}, {}); }, {E_UpdateBagItem, E_Host_OfflineUpdate}},
        {"end hosting", [] { Net().EndOfflineHost(); }, {E_Host_OfflineUpdate}},
        {"maps back", [] { Net().TakeOutOfflineHostRewards(); }, {E_UpdateBagItem, E_Host_OfflineUpdate}},
        {"host online", [&] { Net().AddOnlineHostMaps(maps, {}); }, {E_UpdateBagItem, E_Host_OnlineUpdate}},
        {"one played", [] { Net().ReduceOnlineMap(map); }, {E_Host_OnlineUpdateMap}},
        {"home run",
         [] { Net().ReduceHomeHostCount(AppHelper::ticket_guji_1); },
         {E_UpdateBagItem, E_Host_HomeUpdateMap}},
        {"tower", [] { Net().SetEndlessTower(3); }, {E_Endless_Update}},
        {"task", [] { Net().SetCurrentTask(1); }, {E_UpdateTask}},
        {"shop", [] { Net().GenerateShopData(false, true); }, {E_UpdateCoin, E_UpdateShop}},
        {"merchant", [] { Net().GenerateDealData(true, true); }, {E_UpdateDeal}},
        {"recruit", [] { Net().RecruitPet(0); }, {E_UpdateBagItem, E_Pet}},
        {"assist pet", [&] { Net().PetFightComeIn(1, pet()); }, {E_Pet}},
        {"main pet", [&] { Net().PetFightComeIn(0, pet()); }, {E_Pet, E_UpdatePet}},
        {"pet level", [&] { Net().PetLevelup(pet()); }, {E_UpdateBagItem, E_Pet}},
        {"awaken", [&] { Net().PetAwaken(pet()); }, {E_UpdateBagItem, E_Pet}},
        {"give up", [&] { Net().PetExile(pet()); }, {E_UpdateBagItem, E_Pet, E_UpdatePet}},
    });
}
}  // namespace
