// The operations on account, maps, goals, events and shops for the test in random order.
#include <gtest/gtest.h>

#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Stories.h"
#include "game/player/activities/ActivityEntries.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/ads/AdType.h"
#include "game/player/shop/ItemFortData.h"
#include "game/player/shop/ShopCellData.h"
#include "tests/game/player/RandomOperations.h"
#include "twins/account.h"
#include "twins/maps.h"
#include "twins/settings.h"

// OP(ResetDaily) becomes Op("ResetDaily", &CNetSys::ResetDaily), without a trailing comma. A
// pointer to a member knows no default arguments, so every parameter needs a draw, such as the
// Always(Id(0)) of ReportProgress.
#define OP(name, ...) Op(#name, &CNetSys::name __VA_OPT__(, ) __VA_ARGS__)

namespace {
using enum RandomOperation::Trait;
using Id = std::uint32_t;
using Lines = List<Rec<SGKeyValue>>;

// Both ends are included: -2 to 12, so that counts below zero, zero and more than the player has
// all come up.
const auto Small = Between(-2, 12);
const auto SmallId = Between<Id>(0, 6);
const auto AnyCard = Between<MonthCardType>(0, 7);
// Begins at -1, so that a kind below the first of the enum is tried too.
const auto AnyKind = Between<AchieveEnum>(-1, 35);
const auto AnyTrack = Between<Id>(50, 53);
// Mixes amounts in fractions and whole numbers with 0 and -1. TakeWoReward draws from the same
// list.
const auto AnyAmount = OneOf<float>({-1, 0, 0.99f, 2.99f, 4.99f, 9.99f, 5, 6, 10, 18, 30, 68, 80});
const auto AnyOpenedMap = Between<Id>(311000, 311005);
const auto AnyMapItem = Between<Id>(600010, 600015);
// The 0 is there as an id that no table has, as in AnyId.
const auto AnyLamp = OneOf<Id>({0, 111001, 111005, 112001, 116001, 125003, 132010});

// Half the draws give the player's own main map. The other half goes through AnyId, where one in
// ten is bad, so about one draw in twenty is an id of no map.
Id AnyMap() { return OneIn(2) ? Net().GetMainMapId() : AnyId<ResMapData>(); }
// Takes the target from a condition of some task, so that AddTaskProgress can meet a task that
// counts it; a task without conditions gives 0.
Id AnyTaskTarget() {
    const auto& conditions = PickAny(GetAllRecord<ResTaskData>())->conditionData;
    return conditions.empty() ? 0 : PickAny(conditions).data.id;
}

// Mostly the player gets what a call will ask of him, by the same queue as any other change.
void Supply(Id item, std::int64_t count) {
    // Gives in two cases of three, so that the calls also meet a player who is short. Callers may
    // pass a zero or negative count or an unknown id, for which nothing is given.
    if (!OneIn(3) && count > 0 && AppHelper::GetItemData(item)) Net().AddItemOne(item, count);
}
const auto AnyStone = OneOf<Id>({AppHelper::map_wash_stone_1, AppHelper::touch_stone_1, AppHelper::recast_stone_1, 0});
// The count runs from -1 to 2, as Range leaves out its upper end.
ItemBase AnyStones() { return {AnyStone(), Random::Range(-1, 3)}; }

// Half the lists are empty, a quarter have one line, and so on, one line on average. The same map
// may stand in several lines, and amounts may be negative, zero or broken.
Lines AnyMapLines() {
    Lines lines;
    while (OneIn(2)) lines.Add(Rec<SGKeyValue>::Make(AnyMapItem(), OneOf<float>({-1, 0, 1, 1.5f, 2})()));
    return lines;
}
// The affixes come from the game's own rule, with 0 to 3 as its third argument, so the calls get
// lists such as play gives them.
Lines AnyAffixes() { return AppHelper::GetMapAffixList(100, 4, Random::Range(0, 4), false, false); }

// An empty shop, and one draw in ten otherwise, gives a cell around a blank line. The test for
// emptiness stands first so that PickAny gets no empty list.
ShopCellData AnyGood(const List<Rec<SGShopOneCS>>& goods) {
    return ShopCellData(goods.empty() || OneIn(10) ? Rec<SGShopOneCS>::Make() : PickAny(goods));
}
ItemFortData AnyOffer() { return ItemFortData(OneOf<Id>({0, 210001, 211009, 212013, 600011, 600012, 600121})()); }

// Without an activity, or with one that has no items, the call still takes place, with a default
// gift.
ActivityOneData AnyGift() {
    if (Net().GetActivityGiftDatas().empty()) return {};
    const auto& activity = *PickAny(Net().GetActivityGiftDatas());
    return activity.items.empty() ? ActivityOneData() : ActivityOneData(activity.version, PickAny(activity.items));
}
// The market is there only while such an activity is found; until then the exchange is a default
// one.
ActivitySwapOneData AnyExchange() {
    const auto market = Net().GetSwapActivity(AppHelper::SwapActivity_Duanwu);
    return market ? ActivitySwapOneData(market->swap_version, 0, PickAny(market->swap_items)) : ActivitySwapOneData();
}

// The families are made before main, in the order of this source, so the draws that they copy must
// stand above them. Nothing is drawn then: the draws look at Net() only when a step asks for
// arguments.
const RandomFamily account(
    {
        Op(
            "BuyPrivilege",
            [](CNetSys& net, MonthCardType card) {
                // A skipped purchase still counts as accepted, since a lambda without a result
                // answers true. The chance is taken inside the call, so the two calls of one step
                // may differ.
                if (card != MonthCardType::CardForever || OneIn(10)) net.BuyPrivilege(card);  // which ends all buying
            },
            AnyCard)
            .With(SavesAtOnce),
        OP(UseAdCardDayNum),
        OP(ResetAdMonthCardDayNum),
        OP(ResetAdMonthCardMapHost),
        OP(ResetHomeHostCount),
        OP(ResetOfflineHostDayCount, AnyBool),
        OP(ResetOnlineHostDayCount, AnyBool),
        OP(AddOfflineMaxTime),
        OP(ChangeAdCounter, Between<AdCounter>(0, 20), Between(-20, 3)),
        OP(ResetAdCounter, Between<AdCounter>(1, 20), Between(0, 9), AnyBool).With(CallerSaves),
        OP(SetDayAdclickNum),
        OP(ResetAdClickLimit),
        OP(SetAdCDAndCount),
        OP(SetAdBuffEndTime, Always(AdBuffTypeEnum::E_AttrBuff), SmallId, Always(DateTime())),
        OP(ClearAdBuff, Always(AdBuffTypeEnum::E_AttrBuff), SmallId),
        OP(SetOnlineToday, SmallId),
        OP(ResetOnline),
        OP(SetOnlineReward),
        OP(SetOnlineTotalReward),
        OP(SetOfflineTime),
        OP(SetHangupRecordTime),
        OP(SetOpcfg, SmallId),
        OP(RebornByAd),
        OP(ResetRebornAd),
        OP(OpenOrCloseMusic, AnyBool),
        OP(OpenOrCloseSound, AnyBool),
        OP(AddSearchItem, [] { return std::string(1, char(Random::Range(32, 44))); }),
        Op(
            "ChangePet", [](CNetSys& net, Id pet) { pet == 0 ? net.ChangePet() : net.ChangePet(pet); }, SmallId),
        OP(AddPetByID, AnyId<ResPetData>),
        OP(ChangeFollow, SmallId),
        OP(ChangeLeave, SmallId),
        OP(ChangeWing, SmallId),
        OP(AddCurseData, SmallId),
        OP(SetDeadCount),
        OP(RefreshDeadCount),
        OP(SetRealName, AnyBool, AnyBool),
        OP(CheckInitRecharge),
        OP(InitForeverRecharge),
        OP(RecordMoneyAdd, AnyAmount),
        OP(RechargeTakeItem, AnyAmount),
        OP(ForeverRechargeTakeItem, AnyAmount),
        OP(RechargeTime10DaysLeftMove),
        OP(BuyDiamondCallBack, AnyAmount),
        OP(RecordPrivilegeCardMoney, AnyCard),
    },
    {100017, 100140, 100162}, [](const CNetSys& net) {
        // ChangeAdCounter subtracts up to 20 at once, so a counter at 3 must not end at -17.
        for (int i = 1; i <= int(AdCounter::PetFreeLastNum); ++i) EXPECT_GE(net.GetAdCounter(AdCounter(i)), 0);
        EXPECT_GE(net.GetMonthCardFreeNum(), 0);
        // AddSearchItem draws one of twelve different characters, more than the seven that may be
        // kept, so a long run tries the limit.
        EXPECT_LE(net.Geteywords().Count(), 7);
    });

// The Supply operations are steps of their own. Were the goods given inside a call that is then
// refused, the changed bag would fail the rule that a refusal changes nothing.
const RandomFamily maps(
    {
        OP(SetMainMap, AnyLamp),
        OP(FirstSetMap).With(CallerSaves),
        OP(SetPlayMapEnter, AnyMap, AnyAffixes),
        OP(SetMapWave, AnyMap),
        Op("a kill on the road", [](CNetSys& net) { ++net.mapCS->road_kills; }).With(CallerSaves),
        OP(SetExitMap, AnyMap, AnyBool).Often(3),
        OP(SetMapComplete, SmallId, Between<MapTypeEnum>(4, 5), SmallId),
        OP(SetEndlessTower, SmallId),
        OP(SetMapBeginTime),
        OP(RecordGuidID, SmallId),
        OP(ResetVersion0_5_53),
        OP(GetOfflineMap),
        OP(SetOffMap, Between<Id>(420000, 420004)),
        OP(ExitOffMap),
        OP(SetMapEffect, Between<Id>(420000, 420004), Between<Id>(0, 200)),
        Op(
            "TakeOfflineRewards",
            [](CNetSys& net, bool video) {
                // The package is worked out anew in each call, so the second one starts from what
                // the first has left.
                OfflineRewards& offline = net.offlineRewards;
                offline.TakeRewards(offline.CalculateRewardsPackage(offline.GetCurMapData(), video));
            },
            AnyBool),
        Op("SupplyStones", [](CNetSys&) { Supply(AnyStone(), 3); }),
        OP(SetMapBox, Between(0, 2), AnyId<ResMapBoxData>).Often(3),
        OP(BoxChaos, Between(0, 2), AnyId<ResMapBoxData>, AnyStones),
        Op(
            "BoxTouch", [](CNetSys& net, int uid, Id box, ItemBase stones) { net.BoxTouch(uid, box, stones); },
            Between(0, 2), AnyId<ResMapBoxData>, AnyStones),
        OP(BoxQualityUp, AnyStone, Small, Between(0, 2), AnyId<ResMapBoxData>),
        OP(BoxRecast, Between(0, 2), AnyId<ResMapBoxData>),
        OP(ClearMapBox, Between(0, 2)),
        OP(ClearMapBoxAll),
        OP(SetMapAffixs, AnyOpenedMap, AnyOpenedMap, AnyAffixes, Small),
        OP(AddFogImpact, AnyOpenedMap),
        OP(CleanMapAffixs, AnyOpenedMap),
        OP(ResetBossAreaData),
        OP(SetBossAreaFreeNum),
        OP(AddBossAreaFreeNum),
        OP(SetBossAreaExtraNum),
        OP(SetBossAreaMaxDmg, SmallId),
        OP(SetBossAreaMaxBox, Small),
        Op("SupplyMaps", [](CNetSys&) { Supply(AnyMapItem(), 4); }).Often(3),
        OP(StartOfflineHostMaps, AnyMapLines, AnyMapLines, AnyMapLines, AnyMapLines).Often(2),
        OP(WatchOfflineHostAd),
        OP(EndOfflineHost),
        OP(TakeOutOfflineHostRewards),
        Op(
            "AddOnlineHostMaps",
            [](CNetSys& net, Lines added) { net.AddOnlineHostMaps(added, net.GetOnlineHostMaps()); }, AnyMapLines),
        OP(CleanOnlineHostMaps),
        OP(ReduceOnlineMap, AnyMapItem),
        OP(ReduceOnlineTime, AnyBool).With(CallerSaves),
        OP(WatchOnlineHostAd),
        OP(AddHomeHostCount, Small),
        OP(ReduceHomeHostCount, AnyStone),
    },
    {}, [](const CNetSys& net) {
        EXPECT_GE(std::min({net.GetBossAreaFreeNum(), net.GetOnlineLastSeconds(), net.GetLastMapHostNum()}), 0);
        // SetPlayMapEnter and SetExitMap also get ids that no table has. Neither may leave the
        // player on a map without a row.
        EXPECT_TRUE(GetRecordById<ResMapData>(net.GetCurMapId()) && GetRecordById<ResMapData>(net.GetMainMapId()));
        for (int quality = 1; quality <= 4; ++quality)
            for (const auto& line : net.GetOfflineHostMaps(quality)) EXPECT_GE(line->value, 0);
        // A line of the online list must hold at least one map, so one that is used up has to
        // leave the list. An offline line may stay at zero.
        for (const auto& line : net.GetOnlineHostMaps()) EXPECT_GE(line->value, 1);
    });

// This family names no refusal texts, so a refusal shows only in the answer or the log.
// TriggerAchieve stops at kind 19 and TriggerDaily begins at 21; kind 20 comes only through
// AnyKind. Of the two maps that SetYearmaps sets, ClearYearmap can draw only 311005.
const RandomFamily goals({
    OP(ReportProgress, AnyKind, Small, Always(Id(0))).With(CallerSaves),  // most kills wait for a later save
    OP(TriggerAchieve, Between<AchieveEnum>(-1, 19), SmallId, Small),
    OP(TriggerDaily, Between<AchieveEnum>(21, 35), SmallId, Small, AnyBool),
    OP(TriggerTerm, AnyKind, Small, AnyLamp),
    OP(AchieveComplete, AnyId<ResAchieveData>, AnyBool),
    OP(TakeDailyScoreReward, SmallId),
    OP(ResetDaily),
    OP(SetCurrentTask, AnyId<ResTaskData>),
    OP(AddTaskProgress, AnyTaskTarget, SmallId),
    OP(CompleteTask, AnyId<ResTaskData>),
    OP(Record, SmallId, Always<std::string>("a line")),
    OP(ReStartNewMonth),
    OP(MonthSignDay, Between<Id>(0, 31), AnyBool),
    OP(TakeSignTotalReward, SmallId, AnyStones),
    OP(ResetOnlineWelfare),
    OP(ResetAdWelfare),
    OP(TakeOnlineWelfare, Small),
    OP(TakeAdWelfare, Small),
    OP(SetEnrollRefresh, SmallId),
    OP(ReduceTimeInterval),
    OP(SetYearmaps, Always(List<Id>{311005, 312005})),
    OP(ClearYearmap, AnyOpenedMap),
    Op("RefreshYear", [](CNetSys&) { YearMonster::RefreshYear(14); }),
    OP(SetActivity7Day, Small),
});

// The refresh calls get well-formed texts and broken ones such as "3|x" and "||". They open what
// AnyGift and AnyExchange look for, so early steps often draw default values. In TakeActivitySwap
// 10000 stands twice and makes half the draws.
const RandomFamily events(
    {
        OP(RefreshGiftActivity, OneOf<std::string>({"200|2024-1-1|2090-1-1|2090-1-2", "300|2024-1-1|2090-1-1|2090-1-2",
                                                    "0|2024-1-1|2090-1-1|2090-1-2", "3|x"}))
            .With(CallerSaves),
        OP(RefreshActivitySwap,
           OneOf<std::string>({"10000|2024-1-1|2090-1-1", "25000|2024-1-1|2090-1-1", "25000|2024-1-1|2024-1-2", "||"}))
            .With(CallerSaves),
        OP(TakeActivityGift, AnyGift, Always(true)).With(SavesAtOnce),
        Op(
            "SupplyMaterials",
            [](CNetSys&, const ActivitySwapOneData& exchange) {
                // This exchange and the one that TakeActivitySwap gets are drawn apart. The
                // materials stay in the bag until a later step happens to draw an exchange that
                // uses them.
                for (const ItemBase& material : exchange.materials) Supply(material.ItemID, material.ItemNum());
            },
            AnyExchange),
        OP(TakeActivitySwap, OneOf<Id>({10000, 10000, 25000, 1}), AnyExchange).Often(2),
        OP(AddGiftActivityDiamondCost, Between(-50, 500)),
        OP(ResetTotalDiamondCost),
        OP(ResetDayItemGetNum),
        OP(CheckInitNewbie),
        OP(InitFestival),
        OP(TakeNewbieDayItermReward, AnyId<ResTermData>),
        OP(TakeFestivalDayItermReward, AnyId<ResTermData>),
        OP(TakeNewbieScoreReward, Small),
        OP(TakeFestivalScoreReward, Small),
        OP(CheckInitWarorder, AnyTrack),
        OP(InitWarorder, AnyTrack),
        OP(WoContinueAdd, AnyTrack),
        OP(BuyWo, AnyTrack),
        OP(TakeWoReward, AnyTrack, AnyAmount).Often(2),
        OP(Wo10DayLeftMove, AnyTrack),
        OP(WoLevelChangeRecord),
        OP(WoActiveChangeRecord, Between(-9, 90)),
        OP(WoPetChangeRecord, Small),
    },
    {100066, 100067, 100107, 100108, 100151});

// The goods are read from the shop when a step draws them, and both calls of the step get the same
// cell. The second purchase thus meets a good that the first may have sold out.
const RandomFamily shops(
    {
        OP(ResetShopData),
        OP(ResetDealData),
        OP(AutoRefreshShop),
        OP(AutoRefreshDeal),
        OP(GetDealData),
        OP(GenerateShopData, AnyBool, AnyBool),
        OP(GenerateDealData, AnyBool, AnyBool),
        OP(
            BuyShopItem, [] { return AnyGood(Net().GetShopData()); }, Small, AnyBool)
            .Often(3),
        OP(
            BuyDealItem, [] { return AnyGood(Net().shopCS->dealOne_lst); }, Small)
            .Often(2),
        Op(
            "SupplyForge",
            [](CNetSys&, const ItemFortData& offer) {
                // Pays for nine pieces, while Small asks for up to twelve: at a price of 100 the
                // player gets 900, and twelve would cost 1200. An offer without coin data, which
                // has no price to pay, gets nothing.
                if (offer.coinData) Supply(offer.coinData->id, offer.singlePrice * 9);
            },
            AnyOffer),
        OP(BuyFortItem, AnyOffer, Small),
        OP(BuyFortMap, AnyOffer, Small),
        OP(ResetFortItem),
        OP(ResetFortMap),
        OP(CheckInitWeekGift),
        OP(CheckInitDayGift),
        OP(InitDayGift),
        OP(FreshWeekGift),
        OP(BuyWeekGift, AnyAmount),
        OP(BuyDayGift, AnyAmount),
    },
    {100018, 100019}, [](const CNetSys& net) {
        // The sold-out mark and the count must agree both ways: a good with none left is marked,
        // and one with some left is not.
        for (const auto* goods : {&net.shopCS->shopOne_lst, &net.shopCS->dealOne_lst})
            for (const auto& good : *goods) EXPECT_TRUE(good->count < 100 && good->soldout == (good->count == 0));
        EXPECT_LE(std::max(net.GetLastRefreshNum(), net.GetLastRefreshDealNum()), 10u);
        // BuyFortItem and BuyFortMap are asked for up to twelve pieces at once and called twice,
        // so what is left for the day must stop at zero.
        for (const auto* stock : {&net.dailyCS->smeltlist_one, &net.dailyCS->map_smeltlist_one})
            for (const auto& line : *stock) EXPECT_GE(line->day_last, 0);
    });
}  // namespace
