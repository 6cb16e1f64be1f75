/*
 * Works out what the time away has earned and pays it. GetOfflineTime turns the last collection
 * into minutes, CalculateRewardsPackage applies them to one of the maps from CreateMapsList, and
 * TakeRewards hands the package over and restarts the time. Apart from that, a record fight runs
 * through RecordOffMap, SetOffKillNum and SetOffMap, and its count is stored under the chapter's
 * offline map.
 */
#include "game/player/maps/OfflineRewards.h"

#include "game/core/rules/FindRow.h"
#include "game/core/rules/IdTables.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Maps.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "game/player/maps/MapEccectItem.h"
#include "game/player/maps/TimeAway.h"

namespace {
// One each, when the player was away for about so many hours.
constexpr struct {
    int hours;
    std::uint32_t byStage[3];
    bool anyStage = false;
} timedTickets[] = {
    {4, {AppHelper::ticket_orange_1}, true},
    {8, {AppHelper::ticket_guji_1, AppHelper::ticket_guji_2, AppHelper::ticket_guji_3}},
    {12, {AppHelper::ticket_yuzhe}, true},
    {16, {AppHelper::ticket_wujin_1, AppHelper::ticket_wujin_2, AppHelper::ticket_wujin_3}},
    {20, {AppHelper::ticket_shenqi_1, AppHelper::ticket_shenqi_2, AppHelper::ticket_shenqi_3}},
};
constexpr int ticketEarly = 4, ticketLate = 2;  // minutes around the hour
constexpr int firstSoulMinute = 7;

void AddTickets(List<SGReward>& package, int minutes, int stage) {
    for (const auto& [hours, byStage, anyStage] : timedTickets) {
        // Each ticket draws its own threshold. For four hours it lies between 236 and 242, so 236
        // minutes bring nothing and 243 surely bring the ticket. Longer times collect the earlier
        // tickets too.
        if (Random::Range(hours * 60 - ticketEarly, hours * 60 + ticketLate) >= minutes) continue;
        // The test of the stage also guards the index: stage 0 would read before the array.
        if (anyStage || (stage >= 1 && stage <= 3)) package.Add({byStage[anyStage ? 0 : stage - 1], 1});
    }
}

// A bundle whose equipment would be lost to a full bag stays closed, and is opened from the bag later.
List<SGReward> UnpackWhatFits(const List<SGReward>& package) {
    List<SGReward> rewards;
    for (const SGReward& line : package) {
        // Opened on top of all that is already accepted, so that room is tested for the whole list
        // and not for one bundle alone. After a bundle that does not fit, later ones are still
        // tried.
        List<SGReward> opened = rewards;
        Append(opened, AppHelper::UnpackRewards({line}));
        if (Net().HasRoomFor(opened))
            rewards = std::move(opened);
        else
            rewards.Add(line);
    }
    return rewards;
}

Rec<MapEccectItem> FindMap(const List<Rec<MapEccectItem>>& maps, std::uint32_t id) {
    return RecordWith(maps, &MapEccectItem::mapid, id);
}
}  // namespace

std::uint32_t OfflineRewards::ConvertOffMapID(std::uint32_t mainmapid) {
    const auto map = FindRow<ResMapData>("map", mainmapid);
    // Chapter 3 gives 420003. An unknown map gives the bare base, which CreateMapsList never
    // makes, as its chapters start at 1.
    return offlineMapBase + (map ? map->data.chapter : 0);
}

List<Rec<MapEccectItem>> OfflineRewards::CreateMapsList() {
    const auto passed = AppHelper::GetLastMainMapData(Net().GetMainMapId());
    List<Rec<MapEccectItem>> maps;
    for (std::uint32_t chapter = 1; chapter <= (passed ? passed->data.chapter : 1); ++chapter)
        maps.Add(Rec<MapEccectItem>::Make(offlineMapBase + chapter, chapter));
    return maps;
}

Rec<MapEccectItem> OfflineRewards::GetMostRewardData() {
    const auto maps = CreateMapsList();
    // The maximum of an empty range is undefined, hence the test. Of equal yields the lowest
    // chapter wins.
    return maps.empty() ? nullptr : std::ranges::max(maps, {}, [](const auto& map) { return map->CoinEfficiency(); });
}

Rec<MapEccectItem> OfflineRewards::GetCurMapData() {
    const std::uint32_t id = Net().GetOfflineMap();  // before the list, since it may set the first record
    const auto maps = CreateMapsList();
    const Rec<MapEccectItem> own = FindMap(maps, id);
    return own || maps.empty() ? own : maps.front();
}

std::uint32_t OfflineRewards::GetMapRecordData(std::uint32_t mapid, bool recordid) {
    const Rec<MapEccectItem> map = FindMap(CreateMapsList(), recordid ? ConvertOffMapID(mapid) : mapid);
    // The usual kills answer here for a map that is not in the list; for a listed one the number
    // comes from GetMapEffectNum.
    return map ? map->monsterNum : usualKills;
}

int OfflineRewards::GetOfflineTime() const {
    const std::int64_t collected = m_lastOnlineTime != 0 ? m_lastOnlineTime : Net().GetHangupRecordTime();
    return TimeAway::CountMinutes(DateTime::FromBinary(collected), PlatformTime::Now(), Net().GetMaxOfflineTime());
}

// CountMinutes does not cut the time when no earlier collection falls into it, so the limit is
// applied here: 900 minutes with a limit of 720 pay 720.
int OfflineRewards::GetMaxOfflineTime() const { return std::min(GetOfflineTime(), Net().GetMaxOfflineTime()); }

List<SGReward> OfflineRewards::CalculateRewardsPackage(const Rec<MapEccectItem>& map, bool watchAd) const {
    if (!map || !map->mapData) return {};
    const int minutes = GetMaxOfflineTime(), stage = Net().GetMainMapStage();
    List<SGReward> package = {{AppHelper::coin_stone, map->GetTotalCoin(watchAd, minutes)},
                              {AppHelper::exp_stone, map->GetTotalExp(watchAd, minutes)}};
    for (const SGDropItem& drop : map->mapData->offline_drop) {
        // In this list the rate is the minutes for one item: 45 gives 2 items for 100 minutes. A
        // rate below 1 becomes 0 and is skipped before it can divide.
        const int minutesEach = int(drop.rate);
        if (minutesEach > 0 && minutes >= minutesEach) AddReward(package, {drop.id, minutes / minutesEach});
    }
    AddTickets(package, minutes, stage);
    const int minutesASoul = Pick({6, 4, 2}, stage, 1, 0);
    // A 0 must not reach the division; the line is then added with an amount of 0. At 4 minutes a
    // soul, 90 minutes give 22.
    if (minutes >= firstSoulMinute) package.Add({AppHelper::soul_stone, minutesASoul ? minutes / minutesASoul : 0});
    return package;
}

void OfflineRewards::TakeRewards(const List<SGReward>& package) {
    // Pays the package as it was handed in, since a new calculation could draw other tickets. It
    // has to be calculated before this call, because the next line restarts the time.
    Net().AddItems(UnpackWhatFits(package), true);
    Net().SetHangupRecordTime();
}

void OfflineRewards::RecordOffMap(bool record) {
    // Stopping clears the count as well, so SetOffMap has to come before RecordOffMap(false).
    killMonsterNum = 0;
    EnableKillMonsterStatistical = record;
}

void OfflineRewards::SetOffKillNum() {
    if (EnableKillMonsterStatistical) ++killMonsterNum;
}

void OfflineRewards::SetOffMap() {
    if (EnableKillMonsterStatistical) Net().SetMapEffect(ConvertOffMapID(Net().GetSceneMapId()), killMonsterNum);
}
