// Gift and exchange activities. The rows of activity number V are V + 1, V + 2 and so on.
#include <charconv>

#include "engine/base/Strings.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/IdTables.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/activities/ActivityEntries.h"
#include "game/player/ads/AdController.h"
#include "game/player/platform/RemoteSetControl.h"

using enum ActivityConditionEnum;

namespace {
// The newcomer's gifts follow the player, not the schedule, and come only once.
constexpr int newcomerShownDays = 15, newcomerKeptDays = 30;
// See RefreshGiftActivity, which drops this gift from a stored list of exactly this length.
constexpr int withdrawnMapGift = 14;  // counted from 1
// A new activity looks at rows V + 1 to V + 79, one that is already stored at V + 1 to V + 19. A
// row above that range, added to the table later, reaches only activities that begin afterwards.
constexpr std::uint32_t giftRowsAtFirst = 79, giftRowsLater = 19, swapRows = 29;
// The number of the activity stands before the times, so a gift entry has four parts and an
// exchange entry three.
constexpr std::size_t giftTimes = 3, swapTimes = 2;  // in an entry of the schedule
namespace text {
constexpr int mapNotPassed = 100066, dayNotCome = 100067, tooLittleSpent = 100151;
constexpr int noExchangeLeft = 100107, noSuchExchange = 100109;
}  // namespace text

// An entry of the remote schedule.
struct Dates {
    // Zero means that no number was read; ReadEntry does not let such an entry through.
    std::uint32_t version = 0;
    List<DateTime> times;  // start, end and, for gifts, when they disappear
    // Needs the first two times, which ReadEntry guarantees. The time of disappearing plays no
    // part here.
    bool IsOpen(DateTime now) const { return GameItemHelper::CompareDateTime(now, times[0], times[1]); }
};

// Reads "number|time|time" with as many times as asked for. An empty entry or one with another
// number of parts is passed over without a warning; one with the right parts but unreadable
// content is logged.
std::optional<Dates> ReadEntry(std::string_view entry, std::size_t times) {
    const auto parts = Split(entry, '|');
    if (entry.empty() || parts.size() != times + 1) return {};
    Dates dates;
    const std::string_view number = Trim(parts[0]);
    // Reading must reach the end of the text, so "20x" is refused. A number too large for the type
    // also reaches the end but leaves version at 0, as does an empty text, and the test for 0
    // below catches both.
    const bool numbered = std::from_chars(number.begin(), number.end(), dates.version).ptr == number.end();
    // A time that cannot be parsed is not added. The count then falls short and the entry is
    // refused, so a later time cannot slip into the place of an earlier one.
    for (std::size_t i = 1; i < parts.size(); ++i)
        if (const auto time = DateTime::Parse(Trim(parts[i]))) dates.times.Add(*time);
    if (numbered && dates.version != 0 && dates.times.size() == times) return dates;
    Log::Warning("refused: the schedule has an entry that cannot be read: {0}", entry);
    return {};
}

// Counts are stored as float, which holds whole numbers exactly up to 16777216.
List<Rec<SGKeyValue>> ToLines(const List<SGReward>& rewards) {
    List<Rec<SGKeyValue>> lines;
    for (const SGReward& reward : rewards) lines.Add(Rec<SGKeyValue>::Make(reward.id, float(reward.count)));
    return lines;
}

// Copies the rewards into the stored gift, and PayGift pays from that copy. A later change of the
// table row therefore does not alter a gift that was already made.
Rec<SGActivityGiftItemCS> MakeGift(const ResActivityGiftData& row, std::uint32_t version, DateTime firstDay) {
    auto gift = Rec<SGActivityGiftItemCS>::Make();
    gift->id = row.tab_data.id;
    gift->gift_type = int(row.condition);
    // The remainder gives the day: in activity 100 the gift 101 falls on the first day and 103 two
    // days later.
    if (row.condition == E_DateTime) gift->set_time = firstDay.AddDays(int(gift->id % version) - 1).ToBinary();
    // For E_DayCostDiamond this is the amount to spend, not a map.
    if (row.condition == E_MapChapter || row.condition == E_DayCostDiamond) gift->map_id = row.tab_data.mapid;
    gift->items = ToLines(row.reward);
    gift->items_ad = ToLines(row.reward_ad);
    return gift;
}

// Stores the times, and adds the gifts of the first rows that the activity lacks.
void Update(SGActivityGiftOneCS& activity, const Dates& dates, std::uint32_t rows) {
    activity.version = dates.version;
    activity.start_time = dates.times[0].ToBinary();
    activity.end_time = dates.times[1].ToBinary();
    activity.disappear_time = dates.times[2].ToBinary();
    // Gifts added to a running activity count their days from the first stored gift, so that a
    // schedule with moved dates does not put them out of step with the older ones.
    const DateTime firstDay =
        activity.items.empty() ? dates.times[0] : DateTime::FromBinary(activity.items[0]->set_time);
    for (std::uint32_t i = 1; i <= rows; ++i) {
        const auto row = GetRecordById<ResActivityGiftData>(dates.version + i);
        // Gifts already stored are left alone, which keeps their marks. Gaps in the table's
        // numbering are skipped.
        if (row && !RecordWith(activity.items, &SGActivityGiftItemCS::id, row->tab_data.id))
            activity.items.Add(MakeGift(*row, dates.version, firstDay));
    }
}

// The schedule may move the dates of a round that runs, but no two rounds overlap.
bool IsRoundOf(const SGActivitySwapOneCS& activity, const Dates& dates) {
    // Two spans overlap when each starts before the other ends. A stored round from day 1 to 10 is
    // the same as one from 8 to 20, but not as one from 10 to 20, which begins a new round with
    // new counts.
    return activity.swap_version == dates.version && dates.times[0] < DateTime::FromBinary(activity.swap_end_time) &&
           DateTime::FromBinary(activity.swap_start_time) < dates.times[1];
}

// What was exchanged in a round still counts when a wrong clock has ended it, or had opened it ahead of its time.
void EndRound(SGShopRefreshCS& shop, SGActivitySwapOneCS& activity) {
    constexpr int kept = 24;  // a year of both exchanges
    List<Rec<SGActivitySwapOneCS>>& ended = shop.ended_swaps;
    // The copy must be made before Clean empties the record. Rounds without an exchange hold
    // nothing worth keeping and are not added.
    if (std::ranges::any_of(activity.swap_items, [](const auto& exchange) { return exchange->day_count > 0; }))
        ended.Add(Rec<SGActivitySwapOneCS>::Make(activity));
    // New rounds go to the end, so the first is the oldest. One call adds at most one, so removing
    // one is enough.
    if (ended.Count() > kept) ended.erase(ended.begin());
    activity.Clean();
}

void BeginRound(SGShopRefreshCS& shop, SGActivitySwapOneCS& activity, const Dates& dates) {
    // Must come first: it puts away the counts of the old round, which the assignment below would
    // overwrite.
    EndRound(shop, activity);
    const auto before =
        std::ranges::find_if(shop.ended_swaps, [&](const auto& ended) { return IsRoundOf(*ended, dates); });
    if (before != shop.ended_swaps.end()) {
        // The counts of the earlier round return with it, so its limits stay used up. The kept
        // copy is then removed, as the round is running again.
        activity = **before;
        shop.ended_swaps.erase(before);
    }
    // EndRound has emptied the record, and RefreshSwapActivitys removes records whose version is
    // 0.
    activity.swap_version = dates.version;
}

void Update(SGActivitySwapOneCS& activity, const Dates& dates) {
    activity.swap_start_time = dates.times[0].ToBinary();
    activity.swap_end_time = dates.times[1].ToBinary();
    for (std::uint32_t i = 1; i <= swapRows; ++i) {
        const auto row = GetRecordById<ResActivitySwapData>(dates.version + i);
        // An exchange already stored keeps its count and also its limit, even if the table's limit
        // has changed since.
        if (!row || RecordWith(activity.swap_items, &SGActivitySwapItemCS::id, row->tab_data.id)) continue;
        activity.swap_items.Add(Rec<SGActivitySwapItemCS>::Make(
            SGActivitySwapItemCS{.index = dates.version + i, .day_limit = row->tab_data.max, .id = row->tab_data.id}));
    }
}

// The stored gift, unless that reward of it was taken.
Rec<SGActivityGiftItemCS> FindOpenGift(const CNetSys& net, std::uint32_t version, std::uint32_t id, bool plain) {
    const Rec<SGActivityGiftOneCS> activity = net.GetActivityGiftData(version);
    const auto gift = activity ? RecordWith(activity->items, &SGActivityGiftItemCS::id, id) : nullptr;
    return gift && (plain ? gift->has_take_normal : gift->has_take_ad) == 0 ? gift : nullptr;
}

// Looks the gift up anew because a video may lie between the request and this call. The mark is
// set before the items are added, so a repeated call finds no open gift and pays nothing.
void PayGift(CNetSys& net, std::uint32_t version, std::uint32_t id, bool plain) {
    const Rec<SGActivityGiftItemCS> gift = FindOpenGift(net, version, id, plain);
    if (!gift) return;
    (plain ? gift->has_take_normal : gift->has_take_ad) = 1;
    net.AddItems(ToRewards(plain ? gift->items : gift->items_ad), true);
    net.LocalSaveShopData();
    net.SaveQueued();  // at once, and the mark together with what it paid
    Announce(Pb::CNetMsgID::E_Activity_GiftUpdate);
}

// An emptied record has version 0 and does not count.
bool CountsDiamonds(const SGActivityGiftOneCS& activity) {
    return activity.version != 0 && activity.gift_type() == int(E_DayCostDiamond);
}

// The entries of a schedule that count. Without the remote answer the schedule is the built-in one, whose dates are
// long past: it must not end an activity that runs, or the next answer would make it anew with nothing taken.
template <class Runs>
List<std::string> EntriesOf(const std::string& schedule, std::size_t times, Runs runs) {
    // Without an answer an entry is dropped if its dates are not open and its activity runs; the
    // stored dates then stay as they are. The caller says through runs what running means, which
    // differs between gifts and exchanges.
    const bool answered = RemoteCfg::Instance() && RemoteCfg::Instance()->hasInit;
    List<std::string> entries;
    for (std::string_view entry : Split(schedule, '&')) {
        const std::optional<Dates> dates = ReadEntry(entry, times);
        if (dates && (answered || dates->IsOpen(PlatformTime::Now()) || !runs(dates->version)))
            entries.emplace_back(entry);
    }
    // The entries are copies, so they do not depend on the schedule's text living on.
    return entries;
}

// What was taken must not be forgotten because the clock was wrong for one start: the newcomer's gifts are kept for
// good, the others until they are over. The page lists them by their dates.
bool IsKept(const Rec<SGActivityGiftOneCS>& gifts) {
    if (!gifts || gifts->version == 0) return false;
    return gifts->version == ActivityVersion::newcomer ||
           PlatformTime::Now() <= DateTime::FromBinary(gifts->disappear_time);
}
}  // namespace

void CNetSys::RefreshGiftActivitys() {
    const auto runs = [&](std::uint32_t version) { return IsKept(GetActivityGiftData(version)); };
    for (const std::string& entry : EntriesOf(RemoteSetControl::Instance()->GetActivityDate(), giftTimes, runs))
        RefreshGiftActivity(entry);
    // Comes after the entries, which may empty a record that has run out and add its next round as
    // a new one. Emptied records have version 0 and go here.
    std::erase_if(shopCS->gift_activitys, [](const auto& gifts) { return !IsKept(gifts); });
}

void CNetSys::RefreshSwapActivitys() {
    const auto runs = [&](std::uint32_t version) { return CheckIsInSwapActivity(version); };
    for (const std::string& entry : EntriesOf(RemoteSetControl::Instance()->GetActivitySwapDate(), swapTimes, runs))
        RefreshActivitySwap(entry);
    // Also reaches rounds that the schedule no longer names. EndRound empties a record but leaves
    // it in the list, so the removal has to follow this loop.
    for (const auto& swaps : shopCS->swap_activitys)
        if (!CheckIsInActivity(swaps->swap_start_time, swaps->swap_end_time)) EndRound(*shopCS, *swaps);
    std::erase_if(shopCS->swap_activitys, [](const auto& swaps) { return swaps->swap_version == 0; });
}

// Continues a stored activity or starts a new one. A stored one is updated until it disappears,
// even after its end, while a new one starts only between start and end.
void CNetSys::RefreshGiftActivity(const std::string& entry) {
    std::optional<Dates> dates = ReadEntry(entry, giftTimes);
    if (!shopCS || !dates) return;
    const bool newcomer = dates->version == ActivityVersion::newcomer;
    if (const Rec<SGActivityGiftOneCS> stored = GetActivityGiftData(dates->version)) {
        if (IsKept(stored)) {
            // The player's own dates were set when the gifts were made, and those of the schedule
            // must not replace them.
            if (newcomer) return;
            // Only the length tells that the last gift is the withdrawn one. It stays away as long
            // as the table has no row for it, since Update adds the rows it finds missing.
            if (dates->version == ActivityVersion::mainMap && stored->items.Count() == withdrawnMapGift)
                stored->items.pop_back();
            return Update(*stored, *dates, giftRowsLater);
        }
        stored->Clean();  // the schedule may name its next round already
    }
    if (newcomer) {
        // Earlier versions dropped them when they ran out.
        if (shopCS->gift_activity_versions.Contains(ActivityVersion::newcomer)) return;
        // Replaces the dates of the schedule by the player's own: gifts first made on 1 March end
        // on 16 March and disappear on 31 March.
        const DateTime today = Now().Date().AddSeconds(1);
        dates->times = {today, today.AddDays(newcomerShownDays), today.AddDays(newcomerKeptDays)};
    }
    if (!dates->IsOpen(Now())) return;
    // The record is empty when Update sees it, so the days of its gifts count from the start of
    // the activity.
    shopCS->gift_activitys.Add(Rec<SGActivityGiftOneCS>::Make());
    Update(*shopCS->gift_activitys.back(), *dates, giftRowsAtFirst);
}

void CNetSys::RefreshActivitySwap(const std::string& entry) {
    const std::optional<Dates> dates = ReadEntry(entry, swapTimes);
    if (!shopCS || !dates) return;
    if (!dates->IsOpen(Now())) {
        // Puts the counts away instead of losing them, so BeginRound can bring them back if the
        // round turns out to be open after all.
        if (const Rec<SGActivitySwapOneCS> stored = GetSwapActivity(dates->version)) EndRound(*shopCS, *stored);
        return;
    }
    const auto activity = FindOrAdd(shopCS->swap_activitys, &SGActivitySwapOneCS::swap_version, dates->version);
    // Must precede Update, which overwrites the stored times that are compared here.
    if (!IsRoundOf(*activity, *dates)) BeginRound(*shopCS, *activity, *dates);
    Update(*activity, *dates);
}

void CNetSys::TakeActivityGift(const ActivityOneData& gift, bool plain) {
    // Asked before the condition, so a gift that was already taken is passed over without a
    // message.
    if (!FindOpenGift(*this, gift.version, gift.id, plain)) return;
    if (!gift.reach_condition()) {
        // The texts stand in the order of the condition numbers from 1. A gift without a row has
        // kind 0 and gets no message.
        const int kind = gift.gift_tab ? int(gift.gift_tab->condition) : 0;
        if (const int why = Pick({text::dayNotCome, text::mapNotPassed, text::tooLittleSpent}, kind, 1, 0))
            MessageTipSys::ShowMessage(why);
        return;
    }
    if (plain) return PayGift(*this, gift.version, gift.id, true);
    // The callback holds the version and id by value, since the page's gift may be gone when the
    // video ends.
    AdController::Instance()->ShowPosAds(AdType::Activity,
                                         [self = Ref<CNetSys>(this), version = gift.version, id = gift.id] {
                                             if (self) PayGift(*self, version, id, false);
                                         });
}

// The stored entry decides by its limit, the page's copy says what is given and paid. Nothing is
// changed until all tests have passed.
void CNetSys::TakeActivitySwap(std::uint32_t version, const ActivitySwapOneData& exchange) {
    const Rec<SGActivitySwapOneCS> activity = GetSwapActivity(version);
    if (!activity || exchange.award.IsNullData()) return;
    const auto stored = RecordWith(activity->swap_items, &SGActivitySwapItemCS::id, exchange.id);
    // With a limit of 3 the fourth attempt ends here. An exchange that is not stored passes on and
    // is reported further down.
    if (stored && stored->day_count >= stored->day_limit) return MessageTipSys::ShowMessage(text::noExchangeLeft);
    List<SGReward> cost;
    for (const ItemBase& material : exchange.materials) cost.Add(material.ToReward());
    if (GetShortItem(cost) != 0) return MessageTipSys::ShowMessage(GoodsText::tooFewItems);
    if (!CheckIsInSwapActivity(version)) return;
    if (!stored) return MessageTipSys::ShowMessage(text::noSuchExchange, {exchange.id});
    const SGReward award(exchange.award.ItemID, exchange.award.ItemNum());
    // Room is tested before paying, so a full bag costs the player nothing. The exchange is
    // counted only once Pay has succeeded.
    if (!CheckRoomFor({award}) || !Pay(cost)) return;
    ++stored->day_count;
    AddItemOne(award.id, award.count, 0, true, true);
    LocalSaveShopData();
    Announce(Pb::CNetMsgID::E_Activity_SwapUpdate);
}

void CNetSys::AddGiftActivityDiamondCost(std::int64_t diamonds) {
    // Negative amounts would lower the totals and could make the subtraction below overflow.
    if (diamonds < 0) return Log::Warning("refused: {0} diamonds cannot be spent", diamonds);
    // Stops at the largest value instead of wrapping round: a total 5 below it takes only 5 of 10
    // diamonds.
    const auto add = [&](std::int64_t& total) { total += std::min(diamonds, INT64_MAX - total); };
    add(shopCS->total_day_costdiamond);
    // Activities that reward spending keep their own total beside the overall one, and
    // GetGiftTotalCostNum reads it for their conditions.
    for (const Rec<SGActivityGiftOneCS>& activity : shopCS->gift_activitys)
        if (CountsDiamonds(*activity)) add(activity->total_cost);
    LocalSaveShopData();
}

void CNetSys::ResetTotalDiamondCost() {
    if (!shopCS) return;
    shopCS->total_day_costdiamond = 0;
    for (const Rec<SGActivityGiftOneCS>& activity : shopCS->gift_activitys) {
        if (!CountsDiamonds(*activity)) continue;
        activity->total_cost = 0;
        // Both marks go together with the total, so the gifts can be earned again from zero.
        for (const Rec<SGActivityGiftItemCS>& gift : activity->items) gift->has_take_normal = gift->has_take_ad = 0;
    }
    LocalSaveShopData();
}

bool CNetSys::CheckIsInActivity(std::int64_t start, std::int64_t end) const {
    return GameItemHelper::CompareDateTime(Now(), DateTime::FromBinary(start), DateTime::FromBinary(end));
}

// An activity that is not stored counts as not running.
bool CNetSys::CheckIsInSwapActivity(std::uint32_t version) const {
    const Rec<SGActivitySwapOneCS> activity = GetSwapActivity(version);
    return activity && CheckIsInActivity(activity->swap_start_time, activity->swap_end_time);
}

// Gives an empty record when the activity is not stored, which callers test for.
Rec<SGActivityGiftOneCS> CNetSys::GetActivityGiftData(std::uint32_t version) const {
    return RecordWith(shopCS->gift_activitys, &SGActivityGiftOneCS::version, version);
}

Rec<SGActivitySwapOneCS> CNetSys::GetSwapActivity(std::uint32_t version) const {
    return shopCS ? RecordWith(shopCS->swap_activitys, &SGActivitySwapOneCS::swap_version, version) : nullptr;
}

// These are the stored lists themselves, not copies. A refresh adds and removes entries, so do not
// keep iterators into them across one.
const List<Rec<SGActivityGiftOneCS>>& CNetSys::GetActivityGiftDatas() const { return shopCS->gift_activitys; }
const List<Rec<SGActivitySwapOneCS>>& CNetSys::GetActivitySwapDatas() const { return shopCS->swap_activitys; }

// An unknown activity counts as nothing spent.
std::int64_t CNetSys::GetGiftTotalCostNum(std::uint32_t version) const {
    const Rec<SGActivityGiftOneCS> activity = GetActivityGiftData(version);
    return activity ? activity->total_cost : 0;
}
