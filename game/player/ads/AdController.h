#pragma once
// Every reward for a watched video goes through here. The controller knows the day's limits and the cool-down, which
// request is free and which a month card pays, and has the video played. A request pays once or not at all.
//
//     AdController::Instance()->ShowPosAds(AdType::PetFree, [] { … the reward … });
//
// The callback comes frames or minutes later, when the page that asked may be closed.
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "game/core/framework/Singleton.h"
#include "game/core/types/DateTime.h"
#include "game/player/ads/AdType.h"

struct VideoNews;

class AdController : public TUSingleton<AdController> {
public:
    static void Describe(Class<AdController>& c);
    using Action = std::function<void()>;
    static constexpr double leastSeconds = 13;  // from the load of a video to any reward

    // A refusal is told to the player. The callback runs only for a request that completes.
    void ShowPosAds(AdType adType, Action callback);
    static bool IsFree(int completedToday);  // the next request needs no video
    // Runs the one that his month card calls for, or lets him choose; neither when he declines.
    static void Choose(Action watch, Action useCard);

    // What is left today, and what a day begins with. A purpose without a count of its own has the day's total.
    int LastNum(AdType adType) const;
    int MaxNum(AdType adType) const;
    int adLastNum() const;
    int TotalDayAd() const;
    int TotalDayRealAd() const;  // without the free ones
    int adMaxNum = 0;
    int adCdNum = 0;                                    // seconds between two videos
    int freeRewardMaxAdNum = 0, endBattleMaxAdNum = 0;  // uses that need no video; they are refilled with the rest

    // Of this device, until the day ends.
    static int AbnormalAd();  // so many requests load from the fallback slot
    static void SetAbnormalAd(int requests);
    static int adCdOffsetNum();  // seconds by which clicks on adverts have lengthened the cool-down
    static void SetAdCdOffsetNum(int seconds);

    void InitMaxCount();    // reads the limits anew, as soon as the account is loaded
    void NewDayCome();      // refills the counts and pays the month card's diamonds
    void BuyForeverCard();  // after any card: the day's total is the card's, in full

    void AdComplete(bool realWatch, bool usecard);  // of the request in hand; a second time does nothing
    void AdPlayError(const std::string& message);   // with a message the request is given up
    void AdVideoBarClick();
    void CheckNewDay();  // tells a midnight that the clock missed during a video

    AdType currentType() const;
    std::string currentUnit = "Default";  // reward name of the slot in use

    void Started() override;
    void Destroyed() override;

private:
    struct Request;

    bool MayAsk(AdType adType) const;
    Action WhileAsked(void (AdController::*step)());
    void UseCard();
    bool CameTooSoon();
    Routine AdPlayComplete(bool realWatch, bool usecard);
    void Count(AdType adType);
    void InitMaxCountFunc();
    Routine WaitForInit();
    void PayCardDiamonds();

    // The video (AdControllerVideo.cpp).
    void LoadAndShowRewardAd();
    void DropVideo();
    void Hear(const VideoNews& news);
    void ShowRewardVideo();
    void Verified(const VideoNews& news);
    void Closed();
    Routine CheckZeroClock(DateTime askedAt);

    std::shared_ptr<Request> request;  // the last one that passed its checks
    Routine reward;                    // while it runs, new requests are ignored
    std::map<AdType, int> maxima;
    double startTime = -leastSeconds;  // real time of the last load
    bool firstAd = false;              // a new day's first request knows no cool-down
};
