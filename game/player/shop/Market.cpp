/*
 * Joins what the save remembers of packs and recharge steps with their terms in the table.
 * GetPacks and GetSteps find the set's row and hand the saved list to FindTerms, which pairs
 * entries with table lines by price. State reads the player's save anew on each call, so the
 * constants hold no player data.
 */
#include "game/player/shop/Market.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/player/CNetSys.h"
#include "twins/account.h"
#include "twins/settings.h"

namespace {
// Of several terms with one price those at the same place; the first when the table has changed since.
template <class Stored>
List<MarketEntry<Stored>> FindTerms(const List<Rec<Stored>>& list, float Stored::*price,
                                    const List<ConditionRewards>& terms) {
    List<MarketEntry<Stored>> entries;
    for (std::size_t place = 0; place < list.size(); ++place) {
        const float wanted = (*list[place]).*price;
        // The min keeps the iterator within the list when the save is longer than the table. With
        // prices 6, 6 and 30 the second 6 starts at place 1 and keeps its own terms, where a plain
        // search would give it those of place 0.
        auto found = terms.begin() + std::ptrdiff_t(std::min(place, terms.size()));
        if (found == terms.end() || found->condition != wanted)
            found = std::ranges::find(terms, wanted, &ConditionRewards::condition);
        // The pointer leads into the table's own list, so an entry must not outlive that row.
        if (found != terms.end()) entries.Add({list[place], &*found});
    }
    return entries;
}
}  // namespace

const DatePacks DatePacks::weekly{AppHelper::WEEKLYGIFT_INT, &SGGameCfgCS::weekGift, &CNetSys::BuyWeekGift};
const DatePacks DatePacks::daily{AppHelper::DAYGIFT_INT, &SGGameCfgCS::dayGift, &CNetSys::BuyDayGift};

SGDateGiftCS& DatePacks::State() const { return *((*Net().gameCfg).*state); }

List<MarketEntry<SGDateGiftOneCS>> DatePacks::GetPacks() const {
    const auto found = FindRow<ResDateGiftData>("set of packs", row);
    if (!found) return {};
    return FindTerms(State().list, &SGDateGiftOneCS::money_overseas, found->rewards);
}

const RechargeTotal RechargeTotal::fair{AppHelper::RECHARGE_INT, &SGGameCfgCS::recharge, &CNetSys::RechargeTakeItem};
const RechargeTotal RechargeTotal::forever{AppHelper::FOREVERRECHARGE_INT, &SGGameCfgCS::foreverRecharge,
                                           &CNetSys::ForeverRechargeTakeItem};

SGRechargeOneCS& RechargeTotal::State() const { return *((*Net().gameCfg).*state); }

List<MarketEntry<SGWarorderRewardOne>> RechargeTotal::GetSteps() const {
    const auto found = FindRow<ResRechargeData>("recharge", row);
    if (!found) return {};
    return FindTerms(State().list, &SGWarorderRewardOne::condition_overseas, found->condition_rewards);
}

bool RechargeTotal::IsReached(const SGWarorderRewardOne& step) const {
    // The exact sum is enough: 30 opens a step at 30.
    return step.condition_overseas <= State().money_overseas;
}

bool RechargeTotal::HasStepToTake() const {
    return std::ranges::any_of(GetSteps(),
                               [&](const auto& step) { return !step.stored->basetaked && IsReached(*step.stored); });
}
