/*
 * Shows the one frame that fits a month card and hides the others, for a given card or for that of
 * the player himself.
 */
#include "game/features/common/hud/MonthCardFrame.h"

#include "game/player/CNetSys.h"

namespace {
constexpr std::pair<MonthCardType, const char*> frames[] = {{MonthCardType::CardOne, "CardFrameOne"},
                                                            {MonthCardType::CardTwo, "CardFrameTwo"},
                                                            {MonthCardType::CardThree, "CardFrameThree"},
                                                            {MonthCardType::CardForever, "CardFrameForever"}};
}  // namespace

void ShowMonthCardFrame(Node& frame, MonthCardType card) {
    frame.Show(card != MonthCardType::None);
    // All frames are set each time, so a portrait used again loses its former frame.
    for (const auto& [type, name] : frames) frame.Find(name)->Show(type == card);
}

void ShowMonthCardFrame(Node& frame) { ShowMonthCardFrame(frame, GetShownMonthCard()); }

MonthCardType GetShownMonthCard() {
    const CNetSys& net = Net();
    // While videos are not off for the player he counts as having no card, and his frame is
    // hidden.
    return net.CheckIsNoAd() ? net.GetAdMonthCardType() : MonthCardType::None;
}
