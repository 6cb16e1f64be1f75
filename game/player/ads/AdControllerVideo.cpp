// The video of a request. Its news come in any order, twice, late or never.
#include "engine/device/Device.h"
#include "engine/device/RewardedVideo.h"
#include "engine/device/Service.h"
#include "engine/device/Settings.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdRequest.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "game/player/platform/RemoteSetControl.h"

namespace {
namespace text {
// Page numbers of texts; the last two have a place for a code, which Failure fills in.
constexpr int noNetwork = 100029, notLoaded = 100111, brokeOff = 100114;
}
// Stands where the other failures show news.code, since a playback failure is reported to the
// player with this fixed code.
constexpr const char* playErrorCode = "S1897";
constexpr int fallbackErrors[] = {20005, 10086};  // of a load: the usual slots have nothing for this player
// Hours are compared whole, so the repair in CheckZeroClock is open from 00:00 to 01:59.
constexpr int lastRepairHour = 1;

struct Slot {
    const char* setting;  // that holds its id
    const char* reward;
};
constexpr Slot usualSlots[] = {{"video.slot1", "AdArea-1"}, {"video.slot2", "AdArea-2"}};
constexpr Slot fallbackSlot{"video.fallbackSlot", "异常位用户"};

RewardedVideo& Video() { return Service<RewardedVideo>::Get(); }

// A template because the code is a number for a load or a verification and a text for
// playErrorCode.
template <class Code>
std::string Failure(int pageText, const Code& code) {
    return Format(GameItemHelper::GetPageValue(pageText), code);
}
}  // namespace

void AdController::LoadAndShowRewardAd() {
    if (Video().NeedsNetwork() && !Device::IsReachable()) return MessageTipSys::ShowMessage(text::noNetwork);
    // While the abnormal setting is above 0 the fallback slot is taken each time; otherwise one of
    // the usual slots is drawn at random, so that requests spread over them.
    const Slot& slot = AbnormalAd() > 0 ? fallbackSlot : usualSlots[Random::Range(0, int(std::size(usualSlots)))];
    currentUnit = slot.reward;
    startTime = Clock::Real();
    // The state has to change before Load is called: ShowRewardVideo ignores a Loaded that finds
    // any other state, and the service may answer at once.
    request->state = Request::State::Loading;
    AnalyticsMgr::OnAdReqEvent(currentType());
    AbovePlayer::Get().ShowAdMask(true);  // first, because a service may fail at once
    Video().Load({Settings::Text(slot.setting), Settings::Text("video.user"), slot.reward},
                 [self = Ref<AdController>(this), asked = request](const VideoNews& news) {
                     // The closure remembers the request it was made for. News that arrives after
                     // another request took its place fails the comparison and is dropped, so it
                     // cannot pay or end the newer one.
                     if (self && self->request == asked) self->Hear(news);
                 });
}

// Ends the video of a request that another takes the place of.
void AdController::DropVideo() {
    // While the player is still choosing, no video has been loaded for this request and no mask
    // shown for it, so there is nothing to undo.
    if (!request || request->state == Request::State::Asked) return;
    Video().Drop();
    AbovePlayer::Get().ShowAdMask(false);
}

// Turns each piece of news into a change of the request, an analytics event or both. The type is
// read once at the start, before a handler can change anything, so the event names the purpose the
// news came for.
void AdController::Hear(const VideoNews& news) {
    const AdType type = currentType();
    switch (news.kind) {
        case VideoNews::LoadFailed:
            // Takes effect with the next request, not this one: this one still fails below, and
            // LoadAndShowRewardAd then picks the fallback slot if the remote value is above 0.
            if (std::ranges::count(fallbackErrors, news.code)) SetAbnormalAd(RemoteSetControl::Instance()->AbnormalAd);
            AdPlayError(Failure(text::notLoaded, news.code));
            return AnalyticsMgr::OnAdLoadFailEvent(type, std::to_string(news.code));
        case VideoNews::Loaded:
            return ShowRewardVideo();
        case VideoNews::Shown:
            return AnalyticsMgr::OnAdPlaySuccessEvent(type, "OnAdShow");
        case VideoNews::Completed:
            return AnalyticsMgr::OnAdPlaySuccessEvent(type, "OnVideoComplete");
        case VideoNews::Failed:
            return AdPlayError(Failure(text::brokeOff, playErrorCode));
        case VideoNews::Skipped:
            // An empty message lifts the mask but leaves the state and the callback as they are.
            return AdPlayError("");
        case VideoNews::Verified:
            return Verified(news);
        case VideoNews::Closed:
            return Closed();
        case VideoNews::DownloadIdle:
            AdVideoBarClick();
            return AnalyticsMgr::OnAdClickEvent(type);
        case VideoNews::DownloadFailed:
            return Log::Warning("the advertised application was not downloaded: {0}", news.text);
        default:
            return Log::Info("news {0} of the advertised application", int(news.kind));
    }
}

void AdController::ShowRewardVideo() {
    // Lets a video start once per request. A second Loaded finds Showing, and one that comes after
    // a failure finds Taken; both are ignored.
    if (request->state != Request::State::Loading) return;
    request->state = Request::State::Showing;
    AnalyticsMgr::OnAdLoadSuccessEvent(currentType());
    Video().Show();
}

void AdController::Verified(const VideoNews& news) {
    // A verification that was refused ends the request like a failure, with the code of the
    // service in the message, and gives no reward.
    if (!news.valid) {
        AdPlayError(Failure(text::brokeOff, news.code));
        return AnalyticsMgr::OnAdPlayFailEvent(currentType(), "OnRewardVerify(false)", news.code);
    }
    AdComplete(true, false);
    AnalyticsMgr::OnAdTakeRewardEvent(currentType(), currentUnit);
}

// A reward that was verified is on its way by now, and one that was not is not coming.
void AdController::Closed() {
    // Set before the rest, so that a failure reported after the closing neither shows a message
    // nor touches the callback.
    request->state = Request::State::Taken;
    AnalyticsMgr::OnAdPlaySuccessEvent(currentType(), "OnAdClose");
    CheckNewDay();
    AdPlayError("");
    Video().Drop();
}

// The common end of everything that goes wrong. Only the first failure with a message marks the
// request Taken, empties its callback and tells the player; repeats find Taken and merely lift the
// mask.
void AdController::AdPlayError(const std::string& message) {
    if (reward.IsRunning()) return;  // the reward is earned, and its routine closes the mask
    if (!message.empty() && request && request->state != Request::State::Taken) {
        request->state = Request::State::Taken;
        request->callback = {};
        MessageTipSys::ShowMessage(message);
    }
    AbovePlayer::Get().ShowAdMask(false);
}

void AdController::AdVideoBarClick() {
    constexpr int everyClick = -1;
    CNetSys& net = Net();
    const RemoteSetControl& remote = *RemoteSetControl::Instance();
    net.SetDayAdclickNum();
    const int limit = remote.DayAdConfirmClickLimit;
    // A limit of -1 lets every click lengthen the offset, and 0 lets none. With a limit of 3, the
    // counts 3, 6 and 9 do. Zero must be ruled out before the modulo, which would divide by it.
    if (limit == everyClick || (limit != 0 && net.GetDayAdclickNum() % limit == 0))
        SetAdCdOffsetNum(adCdOffsetNum() + remote.DayAdClickInterval);
}

void AdController::CheckNewDay() {
    if (request) CheckZeroClock(request->date);
}

// Takes the date by value, because the routine sleeps for a second and the request may be replaced
// meanwhile.
Routine AdController::CheckZeroClock(DateTime askedAt) {
    co_await RealSeconds(1);
    const Ref<PlatformTime> clock = PlatformTime::Instance();
    const DateTime now = PlatformTime::Now();
    // Acts only shortly after a midnight that fell between the request and now. Asked at 23:59 and
    // closed at 00:01, the clock is set; at 00:01 on the same date, or at 02:00, nothing happens.
    if (!clock || now.Hour() > lastRepairHour || askedAt.Date() == now.Date()) co_return;
    clock->SetNow(now);  // the clock tells what it has not told yet, and each date once
}
