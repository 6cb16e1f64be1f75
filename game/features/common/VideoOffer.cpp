/*
 * Asks whether the player wants to watch a video, and runs the grant when the video's callback
 * comes.
 */
#include "game/features/common/VideoOffer.h"

#include <memory>

#include "game/core/resources/ConfirmWinSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"

void OfferVideo(std::string question, AdType purpose, std::function<void()> grant) {
    // Both callbacks share this flag and outlive the call. Once the question was left it is false,
    // so a late reward is still paid but does not close whatever confirm window is open by then.
    const auto asking = std::make_shared<bool>(true);
    const auto reward = [grant = std::move(grant), asking] {
        grant();
        if (*asking) ConfirmWinSys::Close();
    };
    ConfirmWinSys::OpenSys({.content = std::move(question),
                            .second = ConfirmTitleStr::WatchAd,
                            .onSecond = [purpose, reward] { AdController::Instance()->ShowPosAds(purpose, reward); },
                            .seconds = std::max(Net().GetAdCDLastTime(), 0),
                            .timeUp = ConfirmWinSys::TimeUp::OnlyEnds,
                            .onLeft = [asking] { *asking = false; }});
}
