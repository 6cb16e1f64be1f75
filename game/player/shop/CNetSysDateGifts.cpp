// The "weekly" and the daily packs. Both can be bought again after the first start on another day.
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/settings.h"

namespace {
struct PackSet {
    Rec<SGDateGiftCS> SGGameCfgCS::*state;
    std::uint32_t row;
    SGDateGiftCS& Of(const CNetSys& net) const { return *((*net.gameCfg).*state); }
    Rec<ResDateGiftData> Row() const { return FindRow<ResDateGiftData>("set of packs", row); }
};
constexpr PackSet weekly{&SGGameCfgCS::weekGift, AppHelper::WEEKLYGIFT_INT};
constexpr PackSet daily{&SGGameCfgCS::dayGift, AppHelper::DAYGIFT_INT};

void Restock(CNetSys& net, const PackSet& set) {
    for (const Rec<SGDateGiftOneCS>& pack : set.Of(net).list) pack->buy = pack->taked = false;
    set.Of(net).datetag = net.GetWhichWeek();
    net.LocalSaveGameCfg();
}

void Start(CNetSys& net, const PackSet& set) {
    const auto row = set.Row();
    if (!row) return;
    SGDateGiftCS& state = set.Of(net);
    state.activity_id = set.row;
    state.list.clear();
    for (const ConditionRewards& pack : row->rewards)
        state.list.Add(Rec<SGDateGiftOneCS>::Make(SGDateGiftOneCS{.money_overseas = pack.condition}));
    Restock(net, set);
}

void Check(CNetSys& net, const PackSet& set) {
    const SGDateGiftCS& state = set.Of(net);
    if (state.list.empty() || state.activity_id != set.row) return Start(net, set);
    if (state.datetag != net.GetWhichWeek()) Restock(net, set);
}

// The first pack of that price which is still to be had.
void Buy(CNetSys& net, const PackSet& set, float price) {
    const auto row = set.Row();
    if (!row || std::ranges::count(row->rewards, price, &ConditionRewards::condition) == 0) return;
    const auto& packs = set.Of(net).list;
    for (std::size_t i = 0; i < std::min(packs.size(), row->rewards.size()); ++i) {
        if (packs[i]->buy || packs[i]->money_overseas != price) continue;
        packs[i]->buy = packs[i]->taked = true;
        net.RecordMoneyAdd(price);
        net.AddItems(row->rewards[i].rewards, true);
        net.LocalSaveGameCfg();
        return Announce(Pb::CNetMsgID::E_Recharge);
    }
}
}  // namespace

void CNetSys::CheckInitWeekGift() { Check(*this, weekly); }
void CNetSys::CheckInitDayGift() { Check(*this, daily); }
void CNetSys::InitWeekGift() { Start(*this, weekly); }
void CNetSys::InitDayGift() { Start(*this, daily); }
void CNetSys::FreshWeekGift() { Restock(*this, weekly); }
void CNetSys::FreshDayGift() { Restock(*this, daily); }
void CNetSys::BuyWeekGift(float price) { Buy(*this, weekly, price); }
void CNetSys::BuyDayGift(float price) { Buy(*this, daily, price); }
std::int64_t CNetSys::GetWhichWeek() const {
    return std::int64_t((Now().Date() - *DateTime::Of(2000, 1, 1)) / DateTime::secondsADay);
}
std::int64_t CNetSys::WhichDay() const { return Now().Day(); }
