#pragma once
// A window that offers something for a video.
//
//     OfferVideo(PageText(moreText, more), AdType::EndBattleNum, [] { … the reward … });
#include <functional>
#include <string>

#include "game/player/ads/AdType.h"

// The question stays until the video was watched; the pause before the next one is only shown. The reward is paid also
// when the player has left the question meanwhile.
void OfferVideo(std::string question, AdType purpose, std::function<void()> grant);
