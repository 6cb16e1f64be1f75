// Month cards, and the daily allowances that they raise.
#include "game/core/resources/MessageTipSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/account/MonthCardTerms.h"
#include "game/player/ads/AdController.h"
#include "twins/account.h"
#include "twins/activities.h"

using enum Pb::CNetMsgID;

namespace {
namespace text {
constexpr int offlineAtMost = 100017, noSkipLeft = 100162, skipsLeft = 100163, skipped = 100164;
}
constexpr std::uint32_t foreverTitle = 400006;
constexpr int foreverOfflineMinutes = 240;
constexpr int mostSkipsTold = 300;

// The ends of cards are whole seconds since 1970.
bool Runs(std::int64_t end, DateTime now) { return end != 0 && GameItemHelper::SecondsToDate(end) > now; }
// Only an end of 0 becomes now. A card that has run out still returns its past date.
DateTime EndOrNow(std::int64_t end, DateTime now) { return end != 0 ? GameItemHelper::SecondsToDate(end) : now; }

// A card begins where it or a higher one ends, and the lower ones that run wait for it.
void Extend(SGAccountDataCS& account, const MonthCardTerms& card, DateTime now) {
    const std::int64_t length = std::int64_t(card.days) * DateTime::secondsADay, today = std::int64_t(now.Seconds());
    // Read before the next line moves no_ad_card, or a first purchase would already look like one
    // that stacks.
    const bool stacks = Runs(account.no_ad_card, now);
    account.no_ad_card = (stacks ? account.no_ad_card : today) + length;
    // The permanent card has no end of its own, so only the time without videos grows.
    if (card.type == MonthCardType::CardForever) return;

    std::int64_t* const ends[] = {&account.ad_card1_end, &account.ad_card2_end, &account.ad_card3_end};
    const std::size_t rank = std::size_t(card.type) - 1;
    std::int64_t& own = *ends[rank];
    // A card that still runs skips this and is lengthened from its present end.
    if (!stacks || !Runs(own, now)) {
        own = today;
        // Example with cards of 30 days: while CardTwo runs to day 20, a CardOne bought on day 0
        // begins at 20 and ends on day 50. A higher card that has run out ends before today and so
        // loses in the max.
        for (std::size_t higher = rank + 1; stacks && higher < std::size(ends); ++higher)
            own = std::max(own, *ends[higher]);
    }
    own += length;
    // The other way round, while CardOne runs to day 10, a CardTwo bought on day 0 ends on day 30
    // and CardOne moves to day 40. That is also where no_ad_card then stands. Lower cards that
    // have run out keep their old end.
    for (std::size_t lower = 0; stacks && lower < rank; ++lower)
        if (Runs(*ends[lower], now)) *ends[lower] += length;
}

}  // namespace

void CNetSys::BuyMonthCard(MonthCardType type) {
    const MonthCardTerms* card = MonthCardTerms::Of(type);
    if (!card) return Log::Warning("refused: there is no month card {0}", int(type));
    // The permanent card ends all later purchases: nothing is extended or given.
    if (accountCS->buy_forever) return;
    if (type == MonthCardType::CardForever) {
        accountCS->buy_forever = true;
        AddItemOne(foreverTitle, 1);
    }
    // The new ends must stand before the resets below, because those ask which card is in force to
    // set the allowances. The backup comes last, so that it holds all of this.
    Extend(*accountCS, *card, Now());
    ResetHomeHostCount();
    ResetAdMonthCardDayNum();
    ResetAdMonthCardMapHost();
    AdController::Instance()->BuyForeverCard();
    NotifyNet::Event::Fire(E_UpdateVIP);
    LocalSaveAccountData();
    BackupAll();
}

MonthCardType BestMonthCard(const SGAccountDataCS& account, DateTime now) {
    // The highest card that runs is the answer, although a lower one often ends later, since that
    // one waits behind it.
    if (account.buy_forever) return MonthCardType::CardForever;
    if (Runs(account.ad_card3_end, now)) return MonthCardType::CardThree;
    if (Runs(account.ad_card2_end, now)) return MonthCardType::CardTwo;
    return Runs(account.ad_card1_end, now) ? MonthCardType::CardOne : MonthCardType::None;
}

bool IsFreeOfVideos(const SGAccountDataCS& account, DateTime now) {
    return account.buy_forever || Runs(account.no_ad_card, now);
}

MonthCardType CNetSys::GetAdMonthCardType() const { return BestMonthCard(*accountCS, Now()); }
bool CNetSys::CheckIsNoAd() const { return IsFreeOfVideos(*accountCS, Now()); }

const MonthCardTerms* CNetSys::GetCardInForce() const {
    return CheckIsNoAd() ? MonthCardTerms::Of(GetAdMonthCardType()) : nullptr;
}

int CNetSys::GetMonthCardFreeNum() const { return accountCS->ad_card_day_freenum; }
DateTime CNetSys::GetNoAdEndTime() const { return EndOrNow(accountCS->no_ad_card, Now()); }
DateTime CNetSys::GetAdCardEndTimeOne() const { return EndOrNow(accountCS->ad_card1_end, Now()); }
DateTime CNetSys::GetAdCardEndTimeTwo() const { return EndOrNow(accountCS->ad_card2_end, Now()); }
DateTime CNetSys::GetAdCardEndTimeThree() const { return EndOrNow(accountCS->ad_card3_end, Now()); }

bool CNetSys::UseAdCardDayNum() {
    // Without a card this returns false silently; with a card but no skips left the player is
    // told. True means that one skip was spent.
    if (!CheckIsNoAd()) return false;
    int& left = accountCS->ad_card_day_freenum;
    if (left <= 0) {
        MessageTipSys::ShowMessage(text::noSkipLeft);
        return false;
    }
    --left;
    // The count is compared after the skip is taken: from 301 the player is told 300, from 302 no
    // number.
    if (left > mostSkipsTold)
        MessageTipSys::ShowMessage(text::skipped);
    else
        MessageTipSys::ShowMessage(text::skipsLeft, {left});
    LocalSaveAccountData();
    NotifyNet::Event::Fire(E_UpdateVIP);
    return true;
}

void CNetSys::ResetAdMonthCardDayNum() {
    const MonthCardTerms* card = GetCardInForce();
    // The allowance is set, not added, so skips left from before are not carried over, and without
    // a card it becomes 0.
    accountCS->ad_card_day_freenum = card ? card->skips : 0;
    LocalSaveAccountData();
}

void CNetSys::ResetAdMonthCardMapHost() {
    const MonthCardTerms* card = GetCardInForce();
    // Passing true adds the card's minutes to what is left of the day instead of starting the day
    // anew. CardOne gets no online time in this method.
    if (card) ResetOfflineHostDayCount(true);
    if (card && card->type != MonthCardType::CardOne) ResetOnlineHostDayCount(true);
    LocalSaveAccountData();
}

void CNetSys::ResetHomeHostCount() {
    const MonthCardTerms* card = MonthCardTerms::Of(GetAdMonthCardType());
    // Computed from the configuration each time, so a repeated call doesn't add the card's runs
    // twice.
    enrollRefreshCS->last_home_count = Config(ConfigId::homeHostRuns) + (card ? Config(card->homeValue) : 0);
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_HomeUpdate);
}

void CNetSys::ResetOfflineHostDayCount(bool buyCard) {
    int& minutes = enrollRefreshCS->offline_day_last_minutes;
    // A new day starts from the configured minutes and a purchase from what is left. With 60
    // configured, 20 left and a card of 120, the day starts at 180 and a purchase gives 140.
    if (!buyCard) minutes = Config(ConfigId::offlineHostMinutes);
    if (const MonthCardTerms* card = GetCardInForce()) minutes += card->offlineMinutes;
    LocalSaveEnrollRefreshCS();
}

void CNetSys::ResetOnlineHostDayCount(bool buyCard) {
    int& seconds = enrollRefreshCS->online_day_last_seconds;
    if (!buyCard) seconds = Config(ConfigId::onlineHostSeconds);
    if (const MonthCardTerms* card = GetCardInForce()) AddToCount(seconds, Config(card->onlineValue));
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OnlineUpdate);
}

int CNetSys::GetMaxOfflineTime() const {
    // The extra minutes of the permanent card are added on reading and never stored here, so
    // CheckOverMaxTime and GetAddedOfflineTimeNum don't count them.
    return accountCS->max_offline_time + (accountCS->buy_forever ? foreverOfflineMinutes : 0);
}

bool CNetSys::CheckOverMaxTime() const {
    // Minutes become whole hours, rounded down: with a limit of 12 hours, 719 minutes count as 11
    // and may still be raised. The last step can therefore pass the limit.
    return accountCS->max_offline_time / 60 >= Config(ConfigId::mostOfflineHours);
}

void CNetSys::AddOfflineMaxTime() {
    if (CheckOverMaxTime()) return MessageTipSys::ShowMessage(text::offlineAtMost);
    accountCS->max_offline_time += Config(ConfigId::addedOfflineMinutes);
    LocalSaveAccountData();
    Announce(E_UpdateOfflineTime);
}

int CNetSys::GetAddedOfflineTimeNum() const {
    const int each = Config(ConfigId::addedOfflineMinutes);
    // Counts the steps above the first allowance: from 480 to 600 minutes in steps of 60 makes 2.
    // A step of 0 is caught, as it would divide by zero.
    return each == 0 ? 0 : (accountCS->max_offline_time - Config(ConfigId::firstOfflineMinutes)) / each;
}
