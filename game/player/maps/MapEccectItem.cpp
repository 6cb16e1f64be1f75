/*
 * Turns the kills a minute recorded for an offline map, and the coins and experience of each kill,
 * into hourly yields and a payout for some minutes. The constructor copies these figures once, so
 * a record set later needs a new object. Only the totals pass through WithBonuses.
 */
#include "game/player/maps/MapEccectItem.h"

#include "game/core/names/SharedId.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/account/MonthCardTerms.h"

namespace {
constexpr std::uint32_t mainMapBase = 110015;
constexpr float videoBonus = 0.5f;

std::int64_t WithBonuses(std::int64_t base, bool watchAd) {
    const MonthCardTerms* card = Net().GetCardInForce();
    // The bonuses are added, not multiplied: a video with a card of 0.25 makes 1.75, so 1000
    // becomes 1750.
    const float factor = (watchAd ? videoBonus : 0.f) + ((card ? card->yieldBonus : 0.f) + 1);
    return std::int64_t(factor * float(base));
}
}  // namespace

MapEccectItem::MapEccectItem(std::uint32_t offlineMapId, std::uint32_t chapter)
    : mapid(offlineMapId),
      mainmapid(mainMapBase + 1000 * chapter),
      monsterNum(Net().GetMapEffectNum(offlineMapId)),
      mapData(GetRecordById<ResMapData>(offlineMapId)),
      effectOne(Net().GetMapEffect(offlineMapId)) {
    // Without a row both yields stay 0.
    if (!mapData) return;
    exp = mapData->data.exp;
    coin = mapData->data.coin;
}

std::int64_t MapEccectItem::ExpEfficiency() const { return std::int64_t(exp) * monsterNum * 60; }
std::int64_t MapEccectItem::CoinEfficiency() const { return std::int64_t(coin) * monsterNum * 60; }
std::uint32_t MapEccectItem::GetImagePath() const {
    return mapData ? SharedId::chapterPictures + mapData->data.chapter : 0;
}

std::int64_t MapEccectItem::GetTotalExp(bool watchAd, int takeMinute) const {
    // Widened before the first multiplication, so the product is not formed in 32 bits.
    return WithBonuses(std::int64_t(monsterNum) * takeMinute * exp, watchAd);
}

std::int64_t MapEccectItem::GetTotalCoin(bool watchAd, int takeMinute) const {
    return WithBonuses(std::int64_t(monsterNum) * takeMinute * coin, watchAd);
}
