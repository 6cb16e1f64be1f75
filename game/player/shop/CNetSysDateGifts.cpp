// The "weekly" and the daily packs. Each new day lays them out anew, as the table has them then.
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/shop/Market.h"
#include "twins/settings.h"

namespace {
// Sells two sets of packs, the weekly and the daily, and keeps their saved state in step with the
// table and the date. Check compares that state with the set's row and today's day number and
// calls Start when they differ. Start rebuilds the list from the table and ends in Restock, which
// clears the flags, stamps the day, saves and announces. Buy marks a pack in the same state before
// it hands out the rewards.
void Restock(CNetSys& net, const DatePacks& set) {
    for (const Rec<SGDateGiftOneCS>& pack : set.State().list) pack->buy = pack->taked = false;
    set.State().datetag = net.GetWhichWeek();
    net.LocalSaveGameCfg();
    Announce(Pb::CNetMsgID::E_Recharge);
}

void Start(CNetSys& net, const DatePacks& set) {
    const auto row = FindRow<ResDateGiftData>("set of packs", set.row);
    // Without the row the old list and day tag stay as they are, so the next Check tries again.
    if (!row) return;
    SGDateGiftCS& state = set.State();
    state.activity_id = set.row;
    state.list.clear();
    for (const ConditionRewards& pack : row->rewards)
        state.list.Add(Rec<SGDateGiftOneCS>::Make(SGDateGiftOneCS{.money_overseas = pack.condition}));
    Restock(net, set);
}

void Check(CNetSys& net, const DatePacks& set) {
    const SGDateGiftCS& state = set.State();
    if (state.list.empty() || state.activity_id != set.row || state.datetag != net.GetWhichWeek()) Start(net, set);
}

// The first pack of that price which is still to be had.
void Buy(CNetSys& net, const DatePacks& set, float price) {
    for (const auto& pack : set.GetPacks()) {
        // Of two packs at one price, the first call takes the first and the next call the second.
        if (pack.stored->buy || pack.terms->condition != price) continue;
        pack.stored->buy = pack.stored->taked = true;
        net.RecordMoneyAdd(price);
        net.AddItems(pack.terms->rewards, true);
        net.LocalSaveGameCfg();
        return Announce(Pb::CNetMsgID::E_Recharge);
    }
}
}  // namespace

void CNetSys::CheckInitWeekGift() { Check(*this, DatePacks::weekly); }
void CNetSys::CheckInitDayGift() { Check(*this, DatePacks::daily); }
void CNetSys::InitWeekGift() { Start(*this, DatePacks::weekly); }
void CNetSys::InitDayGift() { Start(*this, DatePacks::daily); }
void CNetSys::FreshWeekGift() { Restock(*this, DatePacks::weekly); }
void CNetSys::FreshDayGift() { Restock(*this, DatePacks::daily); }
void CNetSys::BuyWeekGift(float price) { Buy(*this, DatePacks::weekly, price); }
void CNetSys::BuyDayGift(float price) { Buy(*this, DatePacks::daily, price); }
std::int64_t CNetSys::GetWhichWeek() const {
    // Counts whole days, not weeks: 3 January 2000 gives 2. Both sets compare against it.
    return std::int64_t((Now().Date() - *DateTime::Of(2000, 1, 1)) / DateTime::secondsADay);
}
