// What scripts see of maps, boxes and hosting.
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/maps/DropRoll.h"
#include "game/player/maps/MapEccectItem.h"
#include "twins/maps.h"

SCRIPT_ARGUMENT(SGMapOneCS)

namespace {
// What CalOfflineHostRewards answers a script, which has no lists to be filled.
struct HostedRuns {
    // The quoted names are what scripts use, so a member can be renamed freely while its string
    // stays. Fields are listed by hand: a new member remains unknown to scripts until it is added
    // here.
    static void Describe(Class<HostedRuns>& c) {
        c.field("minutes", &HostedRuns::minutes)
            .field("rewards", &HostedRuns::rewards)
            .field("used", &HostedRuns::used);
    }
    int minutes = 0;  // that are left
    List<SGReward> rewards;
    // Filled through a reference during the call, like the rewards, while the minutes come from
    // the return value.
    CNetSys::MapLines used;
};

// Takes three arguments where the native function takes five: the two lists to be filled become
// part of the answer. Each call makes a new record, so the lists start empty and the results of
// two calls do not mix.
Rec<HostedRuns> PlayMaps(int minutes, CNetSys::MapLines maps, int minutesEach) {
    auto runs = Rec<HostedRuns>::Make();
    runs->minutes = CNetSys::CalOfflineHostRewards(minutes, runs->rewards, runs->used, maps, minutesEach);
    return runs;
}
}  // namespace
DESCRIBED(HostedRuns);

// Adds the maps' share of CNetSys to the description it is handed. Most entries bind the address
// of a member directly, so a changed parameter list there also changes what scripts have to pass.
void CNetSys::DescribeMaps(Class<CNetSys>& c) {
    // Bound as a function, not a method, because it needs no CNetSys object. Scripts reach
    // PlayMaps under the native name.
    c.function("CalOfflineHostRewards", &PlayMaps).method("ResetOfflineHost", &CNetSys::ResetOfflineHost);
    // A few entries differ from a plain address. GetMapBeginTime turns the stored binary date into
    // a DateTime. GetOnlineHostMapsNum answers only whether there are hosted maps, not how many.
    // BoxTouch has to name its signature, since the bare address of an overloaded method is
    // ambiguous; a method that gains an overload needs the same.
    c.method("SetMainMap", &CNetSys::SetMainMap)
        .method("GetMainMapChapterTalentPoint", &CNetSys::GetMainMapChapterTalentPoint)
        .method("GetCurMapId", &CNetSys::GetCurMapId)
        .method("GetCurMapAffix", &CNetSys::GetCurMapAffix)
        .method("CopyToCurMap", &CNetSys::CopyToCurMap)
        .method("FirstSetMap", &CNetSys::FirstSetMap)
        .method("SetPlayMapEnter", &CNetSys::SetPlayMapEnter)
        .method("SetMapWave", &CNetSys::SetMapWave)
        .method("SetExitMap", &CNetSys::SetExitMap)
        .method("SetMapComplete", &CNetSys::SetMapComplete)
        .method("GetMapCompleteTime", &CNetSys::GetMapCompleteTime)
        .method("GetEndMapOneCs", &CNetSys::GetEndMapOneCs)
        .method("SetEndlessTower", &CNetSys::SetEndlessTower)
        .method("SetMapBeginTime", &CNetSys::SetMapBeginTime)
        .method("GetMapBeginTime", [](CNetSys& net) { return DateTime::FromBinary(net.mapCS->map_begin_time); })
        .method("RecordGuidID", &CNetSys::RecordGuidID)
        .method("GuildIsDone", &CNetSys::GuildIsDone)
        .method("ResetVersion0_5_53", &CNetSys::ResetVersion0_5_53)
        .method("GetCurOffMap", &CNetSys::GetCurOffMap)
        .method("GetOfflineMap", &CNetSys::GetOfflineMap)
        .method("IsInOffMap", &CNetSys::IsInOffMap)
        .method("SetOffMap", &CNetSys::SetOffMap)
        .method("ExitOffMap", &CNetSys::ExitOffMap)
        .method("SetMapEffect", &CNetSys::SetMapEffect)
        .method("GetMapEffect", &CNetSys::GetMapEffect)
        .method("GetMapEffectNum", &CNetSys::GetMapEffectNum)
        .method("GetMapBox", &CNetSys::GetMapBox)
        .method("SetMapBox", &CNetSys::SetMapBox)
        .method("BoxChaos", &CNetSys::BoxChaos)
        .method("BoxTouch", Overload<int, std::uint32_t, const ItemBase&>(&CNetSys::BoxTouch))
        .method("BoxQualityUp", &CNetSys::BoxQualityUp)
        .method("BoxRecast", &CNetSys::BoxRecast)
        .method("ClearMapBox", &CNetSys::ClearMapBox)
        .method("ClearMapBoxAll", &CNetSys::ClearMapBoxAll)
        .method("GetAlienMapOne", &CNetSys::GetAlienMapOne)
        .method("GetMapDataByID", &CNetSys::GetMapDataByID)
        .method("GetAlienMapAffixs", &CNetSys::GetAlienMapAffixs)
        .method("GetmapAffix", &CNetSys::GetmapAffix)
        .method("SetMapAffixs", &CNetSys::SetMapAffixs)
        .method("MapAffixsAdd", &CNetSys::MapAffixsAdd)
        .method("CleanMapAffixs", &CNetSys::CleanMapAffixs)
        .method("AddFogImpact", &CNetSys::AddFogImpact)
        .method("GetFogImpact", &CNetSys::GetFogImpact)
        .method("ResetBossAreaData", &CNetSys::ResetBossAreaData)
        .method("GetBossAreaBossMap", &CNetSys::GetBossAreaBossMap)
        .method("GetBossAreaFreeNum", &CNetSys::GetBossAreaFreeNum)
        .method("SetBossAreaFreeNum", &CNetSys::SetBossAreaFreeNum)
        .method("AddBossAreaFreeNum", &CNetSys::AddBossAreaFreeNum)
        .method("GetBossAreaExtraNum", &CNetSys::GetBossAreaExtraNum)
        .method("SetBossAreaExtraNum", &CNetSys::SetBossAreaExtraNum)
        .method("GetBossAreaTodayMaxDmg", &CNetSys::GetBossAreaTodayMaxDmg)
        .method("SetBossAreaMaxDmg", &CNetSys::SetBossAreaMaxDmg)
        .method("GetBossAreaTodayMaxBox", &CNetSys::GetBossAreaTodayMaxBox)
        .method("SetBossAreaMaxBox", &CNetSys::SetBossAreaMaxBox)
        .method("StartOfflineHostMaps", &CNetSys::StartOfflineHostMaps)
        .method("WatchOfflineHostAd", &CNetSys::WatchOfflineHostAd)
        .method("EndOfflineHost", &CNetSys::EndOfflineHost)
        .function("DeleteOfflineMaterials", &CNetSys::DeleteOfflineMaterials)
        .method("TakeOutOfflineHostRewards", &CNetSys::TakeOutOfflineHostRewards)
        .method("GetOfflineHostMaps", &CNetSys::GetOfflineHostMaps)
        .method("GetOfflineHostRewards", &CNetSys::GetOfflineHostRewards)
        .method("GetHasOfflineHostRewards", &CNetSys::GetHasOfflineHostRewards)
        .method("GetInOfflineHost", &CNetSys::GetInOfflineHost)
        .method("GetEndOfflineHost", &CNetSys::GetEndOfflineHost)
        .method("GetOfflineLastMinutes", &CNetSys::GetOfflineLastMinutes)
        .method("GetInOfflineLastDieTime", &CNetSys::GetInOfflineLastDieTime)
        .method("GetInOfflineSpawnTime", &CNetSys::GetInOfflineSpawnTime)
        .method("AddOnlineHostMaps", &CNetSys::AddOnlineHostMaps)
        .method("CleanOnlineHostMaps", &CNetSys::CleanOnlineHostMaps)
        .method("ReduceOnlineMap", &CNetSys::ReduceOnlineMap)
        .method("ReduceOnlineTime", &CNetSys::ReduceOnlineTime)
        .method("SaveOnlineTime", &CNetSys::SaveOnlineTime)
        .method("WatchOnlineHostAd", &CNetSys::WatchOnlineHostAd)
        .method("GetOnlineHostMaps", &CNetSys::GetOnlineHostMaps)
        .method("GetOnlineHostMapsNum", [](CNetSys& net) { return !net.GetOnlineHostMaps().empty(); })
        .method("GetOnlineHostOwnMaps", &CNetSys::GetOnlineHostOwnMaps)
        .method("GetOnlineLastSeconds", &CNetSys::GetOnlineLastSeconds)
        .method("GetOnlineLastMinutes", &CNetSys::GetOnlineLastMinutes)
        .method("AddHomeHostCount", &CNetSys::AddHomeHostCount)
        .method("ReduceHomeHostCount", &CNetSys::ReduceHomeHostCount)
        .method("GetLastMapHostNum", &CNetSys::GetLastMapHostNum)
        .method("GetSceneMapId", &CNetSys::GetSceneMapId)
        .method("GetMainMapId", &CNetSys::GetMainMapId)
        .method("GetMainMapStage", &CNetSys::GetMainMapStage)
        .method("GetMainMapChapter", &CNetSys::GetMainMapChapter)
        .method("GetCurMapWave", &CNetSys::GetCurMapWave)
        .method("GetEndlayer", &CNetSys::GetEndlayer);
}

// The constructor takes the offline map and then its chapter. Both have the same type, so swapped
// arguments go unnoticed: (420003, 3) is right and gives the main map 113015. The yields and
// hasPass are read-only because they are computed from the fields and have no storage of their
// own. The table row is not exposed; scripts get its values through exp, coin and GetImagePath.
void MapEccectItem::Describe(Class<MapEccectItem>& c) {
    c.constructor<std::uint32_t, std::uint32_t>()
        .field("mapid", &MapEccectItem::mapid)
        .field("mainmapid", &MapEccectItem::mainmapid)
        .field("monsterNum", &MapEccectItem::monsterNum)
        .field("exp", &MapEccectItem::exp)
        .field("coin", &MapEccectItem::coin)
        .field("effectOne", &MapEccectItem::effectOne)
        .readOnly("ExpEfficiency", &MapEccectItem::ExpEfficiency)
        .readOnly("CoinEfficiency", &MapEccectItem::CoinEfficiency)
        .readOnly("hasPass", &MapEccectItem::hasPass)
        .method("GetImagePath", &MapEccectItem::GetImagePath)
        .method("GetTotalExp", &MapEccectItem::GetTotalExp)
        .method("GetTotalCoin", &MapEccectItem::GetTotalCoin);
}
DESCRIBED(MapEccectItem);

// Binds only the static questions about maps. The time away, the payment and the record fight work
// on the state of one object and are not bound here. The answers are MapEccectItem records, so
// scripts read them through the description above. GetMostRewardData and GetCurMapData can answer
// null, which a script has to test. GetCurMapData may also set the player's first record on its
// way.
void OfflineRewards::Describe(Class<OfflineRewards>& c) {
    c.function("ConvertOffMapID", &ConvertOffMapID)
        .function("CreateMapsList", &CreateMapsList)
        .function("GetMostRewardData", &GetMostRewardData)
        .function("GetCurMapData", &GetCurMapData)
        .function("GetMapRecordData", &GetMapRecordData);
}
DESCRIBED(OfflineRewards);

// Of the rolls, only the one for hosted maps is bound; it needs no hero, just the map. It answers
// a single run and grants nothing, so a script that wants ten runs calls it ten times, joins the
// lists and hands them out itself.
void DropRoll::Describe(Class<DropRoll>& c) { c.function("OnMapOfflineDrop", &OnMapOfflineDrop); }
DESCRIBED(DropRoll);
