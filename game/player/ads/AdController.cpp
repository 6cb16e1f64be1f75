/*
 * Takes a request for a rewarded video from the first check to the payout. A request that passes
 * the limits becomes the one in hand, and then it is free, paid by a month card or sent to the
 * video. All successful ways meet in AdComplete, which marks it as taken and starts a routine that
 * counts it, runs the callback and sets the cool-down. The limits have to be loaded before a new
 * day refills the counts from them.
 */
#include "game/player/ads/AdController.h"

#include "engine/device/RewardedVideo.h"
#include "engine/device/Service.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/account/MonthCardTerms.h"
#include "game/player/ads/AdPurposes.h"
#include "game/player/ads/AdRequest.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "game/player/platform/RemoteSetControl.h"

namespace {
namespace text {
constexpr int switchedOff = 100030, coolingDown = 100031, tooShort = 100058, daySpent = 100069, isFree = 100147;
}
constexpr const char *abnormalPreference = "AbnormalAd", *offsetPreference = "adCdOffsetNum";

// Every fourth request of a day is free, and after the 64th every third.
constexpr int earlyRequests = 64, earlyRound = 4, lateRound = 3;

// Returns false so that a check can show its reason and fail in one statement.
bool Refuse(int pageText, MessageTipSys::Args args = {}) {
    MessageTipSys::ShowMessage(pageText, args);
    return false;
}
}  // namespace

void AdController::Started() {
    Service<RewardedVideo>::Get().Start(
        [](bool good, std::string why) { Log::Info("rewarded videos {0} {1}", good ? "are ready" : "are off:", why); });
    InitMaxCount();
}

void AdController::Destroyed() {
    if (request) Service<RewardedVideo>::Get().Drop();
    TUSingleton::Destroyed();
}

bool AdController::IsFree(int completedToday) {
    const int number = completedToday + 1;
    // Requests 4, 8 and so on up to 64 are free, then 67, 70, 73: the 67th gives (67 - 64) % 3 ==
    // 0.
    return number <= earlyRequests ? number % earlyRound == 0 : (number - earlyRequests) % lateRound == 0;
}

void AdController::ShowPosAds(AdType adType, Action callback) {
    // While a reward is being paid, its request must not be replaced, because the routine still
    // reads it after each frame.
    if (reward.IsRunning() || !MayAsk(adType)) return;
    DropVideo();
    request = std::make_shared<Request>(Request{adType, std::move(callback), PlatformTime::Now()});
    const bool free = IsFree(TotalDayAd());
    Log::Info("本次免费：{0}", free ? "True" : "False");
    if (!free) return Choose(WhileAsked(&AdController::LoadAndShowRewardAd), WhileAsked(&AdController::UseCard));
    MessageTipSys::ShowMessage(text::isFree);
    AdComplete(false, false);
}

// The limits that hold for every purpose come first, so the player is told the widest reason.
// Nothing is used up here; counting waits until the request completes.
bool AdController::MayAsk(AdType adType) const {
    if (RemoteSetControl::Instance()->CloseAd) return Refuse(text::switchedOff);
    if (adLastNum() < 1) return Refuse(text::daySpent);
    if (const int wait = Net().GetAdCDLastTime(); !firstAd && wait > 0)
        return Refuse(text::coolingDown,
                      {GameItemHelper::GetStrWithColor(Format("{0}s", wait), TextColor::Quality_Orange)});
    return LastNum(adType) > 0 || Refuse(AdPurpose::Of(adType).refusalText);
}

// A button of the choice window acts once, and only on the request for which the window was opened.
AdController::Action AdController::WhileAsked(void (AdController::*step)()) {
    // Holding the old request keeps its memory in use, so a newer request cannot get the same
    // address and pass the comparison.
    return [self = Ref<AdController>(this), asked = request, step] {
        if (self && self->request == asked && asked->state == Request::State::Asked) (self.Get()->*step)();
    };
}

void AdController::Choose(Action watch, Action useCard) {
    // Without a card, or with its free uses for the day spent, there is nothing to choose and the
    // video is played.
    if (!Net().CheckIsNoAd() || Net().GetMonthCardFreeNum() == 0) return watch();
    if (Net().GetAdMonthCardType() == MonthCardType::CardForever) return useCard();
    AbovePlayer::Get().AskVideoOrCard(std::move(watch), std::move(useCard));
}

void AdController::UseCard() {
    if (CameTooSoon()) return;
    // Asked again, since the card or its last free use may have gone while the window stood open.
    const bool pays = Net().CheckIsNoAd() && Net().GetMonthCardFreeNum() > 0;
    pays ? AdComplete(true, true) : LoadAndShowRewardAd();
}

// No video is that short, so the request is given up.
bool AdController::CameTooSoon() {
    // Before any load startTime is -13, so a request right after the start of the game passes.
    if (Clock::Real() - startTime >= leastSeconds) return false;
    request->state = Request::State::Taken;
    request->callback = {};
    MessageTipSys::ShowMessage(text::tooShort);
    AbovePlayer::Get().ShowAdMask(false);
    return true;
}

void AdController::AdComplete(bool realWatch, bool usecard) {
    if (!request || request->state == Request::State::Taken) return;
    // Set before the routine starts, so a second report of the same video finds the request taken
    // and cannot pay twice.
    request->state = Request::State::Taken;
    firstAd = false;
    SetAbnormalAd(std::max(AbnormalAd() - 1, 0));
    // Keeping the routine in reward is what makes ShowPosAds turn new requests away until it ends.
    reward = AdPlayComplete(realWatch, usecard);
}

// A frame for each step, so that the return from the video does not stutter. The request stays in hand meanwhile. What
// it costs goes in the frame that brings the reward: they are saved together or not at all.
Routine AdController::AdPlayComplete(bool realWatch, bool usecard) {
    co_await NextFrame();
    if (CameTooSoon()) co_return;
    co_await NextFrame();
    if (usecard) Net().UseAdCardDayNum();
    // Counted before the callback runs, so a page that refreshes itself there already sees the
    // reduced numbers.
    Count(request->purpose);
    // Taking the callback out of the request makes sure it runs once and frees what it had
    // captured.
    if (const Action grant = std::exchange(request->callback, {})) Guard("video reward", grant);
    co_await NextFrame();
    Net().ReportProgress(AchieveEnum::E_AdNum);
    Net().TitleRecord(TitleEnum::E_TitleAd, 1);
    co_await NextFrame();
    AbovePlayer::Get().ShowAdMask(false);
    // A free request ends here: it starts no cool-down and does not add to TotalRealAd. A card use
    // does add to it, but is spared the cool-down.
    if (!realWatch) co_return;
    Net().ChangeAdCounter(AdCounter::TotalRealAd, 1);
    if (!usecard) Net().SetAdCDAndCount();
    NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_AdPlaySuccess);
}

// The count-down moves with the day's count, so that no midnight can come between the two.
void AdController::Count(AdType adType) {
    Net().ChangeAdCounter(AdCounter::AdLastNum, -1);
    Net().ChangeAdCounter(AdCounter::TotalDayAd, 1);
    // The total already includes this request. After the 64th it is 64, so the next round has
    // three steps and ends at the 67th, in line with IsFree.
    Net().ChangeAdNumOffset(-1, TotalDayAd() < earlyRequests ? earlyRound : lateRound);
    if (const auto counter = AdPurpose::Of(adType).counter) Net().ChangeAdCounter(*counter, -1);
    if (adType == AdType::Reborn) Net().RebornByAd();
    AnalyticsMgr::CompletePlayAd(adType);
}

// The request is kept after it has been paid, so this names the last purpose until another takes
// its place.
AdType AdController::currentType() const { return request ? request->purpose : AdType::All; }
int AdController::adLastNum() const { return Net().GetAdCounter(AdCounter::AdLastNum); }
int AdController::TotalDayAd() const { return Net().GetAdCounter(AdCounter::TotalDayAd); }
int AdController::TotalDayRealAd() const { return Net().GetAdCounter(AdCounter::TotalRealAd); }

int AdController::LastNum(AdType adType) const {
    return Net().GetAdCounter(AdPurpose::Of(adType).counter.value_or(AdCounter::AdLastNum));
}

int AdController::MaxNum(AdType adType) const {
    const auto own = maxima.find(adType);
    return own != maxima.end() ? own->second : adMaxNum;
}

int AdController::AbnormalAd() { return SGPrefs::GetInt(abnormalPreference, 0); }
void AdController::SetAbnormalAd(int requests) { SGPrefs::SetInt(abnormalPreference, requests); }
int AdController::adCdOffsetNum() { return SGPrefs::GetInt(offsetPreference, 0); }
void AdController::SetAdCdOffsetNum(int seconds) { SGPrefs::SetInt(offsetPreference, seconds); }

void AdController::InitMaxCount() { WaitForInit(); }

// Waits frame by frame, so it may be started before the player object exists or its data has
// loaded.
Routine AdController::WaitForInit() {
    while (!CNetSys::Instance() || !Net().InitOk()) co_await NextFrame();
    InitMaxCountFunc();
}

void AdController::InitMaxCountFunc() {
    adMaxNum = RemoteSetControl::Instance()->TodayMaxAd();
    adCdNum = RemoteSetControl::Instance()->DayAdCD;
    freeRewardMaxAdNum = Config(ConfigId::freeFastRewards);
    endBattleMaxAdNum = Config(ConfigId::towerEntries);
    // A purpose without a configured maximum gets one use a day. One without a counter is left
    // out, and MaxNum then gives the day's total.
    for (const AdPurpose& purpose : AdPurpose::All())
        if (purpose.counter) maxima[purpose.type] = purpose.maximumValue ? Config(purpose.maximumValue) : 1;
}

// Refills from the limits that InitMaxCountFunc has read; before that they are zero and the day
// would begin with nothing left.
void AdController::NewDayCome() {
    SetAbnormalAd(0);
    SetAdCdOffsetNum(0);
    Net().ResetAdCounter(AdCounter::AdNumOffset, earlyRound, false);
    Net().ResetAdCounter(AdCounter::TotalDayAd, 0, false);
    Net().ResetAdCounter(AdCounter::TotalRealAd, 0, false);
    Net().ResetAdCounter(AdCounter::FreeRewardLastAdNum, freeRewardMaxAdNum, false);
    Net().ResetAdCounter(AdCounter::EndBattleLastAdNum, endBattleMaxAdNum, false);
    for (const AdPurpose& purpose : AdPurpose::All())
        if (purpose.counter) Net().ResetAdCounter(*purpose.counter, MaxNum(purpose.type), false);
    Net().ResetAdCounter(AdCounter::AdLastNum, adMaxNum, true);
    firstAd = true;
    PayCardDiamonds();
}

void AdController::PayCardDiamonds() {
    const MonthCardTerms* card = Net().GetCardInForce();
    if (!card) return;
    // A negative setting is raised to 0 first, as the cast to unsigned would turn it into a huge
    // payment.
    const int diamonds = std::max(Config(card->diamondsValue), 0);
    Net().AddMoney(CoinType::Diamond, std::uint64_t(diamonds));
    MessageTipSys::ShowMessage(card->diamondsText, {diamonds});
}

void AdController::BuyForeverCard() {
    if (!Net().CheckIsNoAd()) return;
    // Read again, because the limit taken at login may predate the card. Only the day's total is
    // refilled; the counts of single purposes stay as they are.
    adMaxNum = RemoteSetControl::Instance()->TodayMaxAd();
    Net().ResetAdCounter(AdCounter::AdLastNum, adMaxNum, false);
}
