/*
 * Turns a month card's type into the path of its picture and its terms into text, keeping no state
 * of its own.
 */
#include "game/features/shop/CardLooks.h"

#include "game/features/common/Widgets.h"

namespace {
namespace text {
constexpr int skips = 805730, noVideos = 805731, diamonds = 805732, yield = 805733;
constexpr int offlineHosting = 805734, onlineHosting = 805735, hostedRuns = 805736;
}  // namespace text
}  // namespace

const char* GetCardPicture(MonthCardType card) {
    if (card == MonthCardType::CardForever) return "uis/videos/everlight";
    if (card == MonthCardType::CardThree) return "uis/videos/beacon";
    // A type without a case of its own gets the candle, just as CardOne does.
    return card == MonthCardType::CardTwo ? "uis/videos/lantern" : "uis/videos/candle";
}

std::string DescribeCard(const MonthCardTerms& card) {
    const auto config = GameItemHelper::GetConfigValueInt;
    // Each number is brought to the unit its line shows. A yield bonus of 0.29 becomes 29, rounded
    // because cutting could give 28, and an online value of 7200 becomes 120. The line about
    // videos of the lasting card also depends on its skips being above zero.
    const std::pair<int, int> lines[] = {
        {card.type == MonthCardType::CardForever ? text::noVideos : text::skips, card.skips},
        {text::diamonds, config(card.diamondsValue)},
        {text::yield, int(std::lround(card.yieldBonus * 100))},
        {text::offlineHosting, card.offlineMinutes},
        {text::onlineHosting, config(card.onlineValue) / 60},
        {text::hostedRuns, config(card.homeValue)}};
    std::string all;
    // Terms of zero or less get no line, and the line break is put only between lines, so a card
    // without terms gives an empty string.
    for (const auto& [wording, number] : lines)
        if (number > 0) all += (all.empty() ? "" : "\n") + PageText(wording, number);
    return all;
}
