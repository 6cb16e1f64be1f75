#pragma once
// What one offline map yields while the player is away. Made anew whenever it is needed, never saved.
#include <cstdint>

#include "engine/base/Rec.h"

template <class T>
class Class;
struct ResMapData;
struct SGMapEffectOneCS;

struct MapEccectItem {
    static void Describe(Class<MapEccectItem>& c);
    MapEccectItem(std::uint32_t offlineMapId, std::uint32_t chapter);

    std::uint32_t mapid, mainmapid;
    std::uint32_t monsterNum;  // kills a minute
    int exp = 0, coin = 0;     // for each kill
    Rec<ResMapData> mapData;
    Rec<SGMapEffectOneCS> effectOne;  // the player's record on this map, if he has one

    std::int64_t ExpEfficiency() const;  // an hour
    std::int64_t CoinEfficiency() const;
    bool hasPass() const { return effectOne && monsterNum != 0; }
    std::uint32_t GetImagePath() const;  // the chapter's picture
    // With the bonuses of the month card and of a video.
    std::int64_t GetTotalExp(bool watchAd, int takeMinute) const;
    std::int64_t GetTotalCoin(bool watchAd, int takeMinute) const;
};
