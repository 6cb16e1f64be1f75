#pragma once
// Pays for the time away, and counts the kills of a record fight, which set an offline map's yield. The authority owns
// the one there is: CNetSys::offlineRewards.
//
//     List<SGReward> package = offline.CalculateRewardsPackage(offline.GetCurMapData(), false);   // shown on the page
//     offline.TakeRewards(package);
#include "game/core/types/SGReward.h"

template <class T>
class Class;
struct MapEccectItem;

class OfflineRewards {
public:
    static void Describe(Class<OfflineRewards>& c);
    static constexpr std::uint32_t offlineMapBase = 420000;  // plus the chapter
    static constexpr std::uint32_t usualKills = 10;          // a minute, on a map without a record

    // The maps.
    static std::uint32_t ConvertOffMapID(std::uint32_t mainmapid);  // the offline map of that map's chapter
    static List<Rec<MapEccectItem>> CreateMapsList();               // one for each chapter that is open
    static Rec<MapEccectItem> GetMostRewardData();                  // the one with the most coins, or none
    static Rec<MapEccectItem> GetCurMapData();                      // the player's, else the first, or none
    // Kills a minute. With `recordid` the id is that of any map of the chapter.
    static std::uint32_t GetMapRecordData(std::uint32_t mapid, bool recordid);

    // The time away, in whole minutes and never below 0.
    void SetLastOnlineRecord(std::int64_t lastOnlineTime) { m_lastOnlineTime = lastOnlineTime; }
    int GetOfflineTime() const;
    int GetMaxOfflineTime() const;  // those that are paid

    // Drawn anew at each call. A video raises coins and experience. Nothing without a map.
    List<SGReward> CalculateRewardsPackage(const Rec<MapEccectItem>& map, bool watchAd) const;
    void TakeRewards(const List<SGReward>& package);  // the time away starts again

    // The record fight.
    void RecordOffMap(bool record);  // from 0
    void SetOffKillNum();            // a monster died
    void SetOffMap();                // the count becomes the record of the loaded map's chapter
    bool EnableKillMonsterStatistical = false;
    std::uint32_t killMonsterNum = 0;

private:
    std::int64_t m_lastOnlineTime = 0;  // stored date of the last collection; 0 until the login has set it
};
