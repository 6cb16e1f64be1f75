// Hosting. Offline it is idle, running or ended with its rewards waiting; online and at home the pages play the maps
// and only the stock and the day's budget are kept here. Whether the budget suffices is the pages' to test.
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/maps/DropRoll.h"
#include "twins/activities.h"

using enum Pb::CNetMsgID;
using MapLines = CNetSys::MapLines;

namespace {

// The maps that were handed over, from quality 1 to 4.
constexpr MapLines SGEnrollRefreshCS::*offlineMaps[] = {
    &SGEnrollRefreshCS::offline_cost_maps_white, &SGEnrollRefreshCS::offline_cost_maps_green,
    &SGEnrollRefreshCS::offline_cost_maps_blue, &SGEnrollRefreshCS::offline_cost_maps_pink};
constexpr int qualities = int(std::size(offlineMaps));

// Quality 1 is at index 0. The index is not checked here, so callers must stay within 1 to 4.
MapLines& MapsOf(SGEnrollRefreshCS& hosting, int quality) { return hosting.*offlineMaps[quality - 1]; }
// offline_is_on stays set after the run has ended, until the rewards are taken, so both flags are
// needed to tell a running one.
bool IsRunning(const SGEnrollRefreshCS& hosting) { return hosting.offline_is_on && !hosting.offline_is_end; }

// Minutes that have passed or were skipped by videos; may be more than the maps pay for.
std::int64_t MinutesRun(const SGEnrollRefreshCS& hosting) {
    // A clock that was set back would give negative minutes, which count as 0. The sum is widened
    // to 64 bits first so that it cannot wrap.
    return std::int64_t(hosting.offline_ad_total) + std::max(0, MinutesSince(hosting.offline_last_die_time));
}

// Copies of the lines that name at least one map, with whole counts.
MapLines WholeMaps(const MapLines& lines) {
    MapLines maps = CopyLines(lines);
    // The test is written as a negation so that a value that is not a number is dropped too. A
    // line of 0.9 goes, and one of 2.7 stays and becomes 2 below.
    std::erase_if(maps, [](const Rec<SGKeyValue>& line) { return line->id == 0 || !(line->value >= 1); });
    for (const Rec<SGKeyValue>& line : maps) line->value = std::floor(line->value);
    return maps;
}

}  // namespace

// Refills both time budgets and puts the offline run back to idle. Maps and rewards still held are
// cleared without being credited, so they must be taken out beforehand to be kept. The online maps
// and the home count are not touched.
void CNetSys::ResetOfflineHost() {
    SGEnrollRefreshCS& hosting = *enrollRefreshCS;
    hosting.offline_day_last_minutes = Config(ConfigId::offlineHostMinutes);
    hosting.online_day_last_seconds = Config(ConfigId::onlineHostSeconds);
    hosting.offline_last_die_time = 0;
    hosting.offline_spawn_interval = hosting.offline_ad_total = 0;
    hosting.offline_is_on = hosting.offline_is_end = false;
    for (const auto maps : offlineMaps) (hosting.*maps).clear();
    hosting.offline_rewards.clear();
    LocalSaveEnrollRefreshCS();
}

void CNetSys::StartOfflineHostMaps(MapLines white, MapLines green, MapLines blue, MapLines pink) {
    SGEnrollRefreshCS& hosting = *enrollRefreshCS;
    // An ended run still counts as on, so a new one cannot start before TakeOutOfflineHostRewards
    // has emptied the old one.
    if (hosting.offline_is_on || !hosting.offline_rewards.empty()) return;
    // The lines are cleaned before the price is made from them, so what is paid for is exactly
    // what is stored below.
    const MapLines given[] = {WholeMaps(white), WholeMaps(green), WholeMaps(blue), WholeMaps(pink)};
    List<SGReward> cost;
    for (const MapLines& maps : given) Append(cost, ToRewards(maps));
    // Up to here nothing in the hosting state has changed, so a failed payment needs no undoing.
    if (!Pay(cost)) return;

    int minutes = 0;
    for (int quality = 1; quality <= qualities; ++quality) {
        MapsOf(hosting, quality) = given[quality - 1];
        for (const Rec<SGKeyValue>& line : given[quality - 1])
            AddToCount(minutes, GameItemHelper::GetOfflineMapCostTime(quality) * std::int64_t(line->value));
    }
    hosting.offline_last_die_time = Now().ToBinary();
    // Despite its name the field holds the total minutes that the maps pay for. It stays fixed
    // during the run, and EndOfflineHost measures the time played against it.
    hosting.offline_spawn_interval = std::uint32_t(minutes);
    hosting.offline_ad_total = 0;
    // The whole run is charged to the day's budget in advance. EndOfflineHost gives back what was
    // not played.
    hosting.offline_day_last_minutes -= minutes;
    hosting.offline_is_on = true;
    hosting.offline_is_end = false;
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OfflineUpdate);
}

void CNetSys::WatchOfflineHostAd() {
    SGEnrollRefreshCS& hosting = *enrollRefreshCS;
    if (!IsRunning(hosting)) return;
    hosting.offline_ad_total += std::uint32_t(Config(ConfigId::offlineHostVideoMinutes));
    // A video can carry the run past its end. EndOfflineHost saves and announces by itself, so the
    // lines below are skipped.
    if (MinutesRun(hosting) >= hosting.offline_spawn_interval) return EndOfflineHost();
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OfflineUpdate);
}

void CNetSys::EndOfflineHost() {
    SGEnrollRefreshCS& hosting = *enrollRefreshCS;
    if (!IsRunning(hosting)) return;
    // Time beyond the paid minutes earns nothing: 500 minutes passed on a run of 300 count as 300.
    const int played = int(std::min<std::int64_t>(MinutesRun(hosting), hosting.offline_spawn_interval));

    List<SGReward> drops;
    // The best maps are played first, and each quality passes its unused minutes down. With 100
    // minutes and 40 for a map of quality 4, two such maps use 80 and the other 20 go on to
    // quality 3.
    for (int quality = qualities, left = played; quality >= 1; --quality) {
        MapLines used;
        const MapLines& maps = MapsOf(hosting, quality);
        left = CalOfflineHostRewards(left, drops, used, maps, GameItemHelper::GetOfflineMapCostTime(quality));
        // The played maps are taken off after the rolling, because the loop in
        // CalOfflineHostRewards uses the lines' values as its limit and would stop early if they
        // shrank meanwhile. What remains is handed back with the rewards.
        DeleteOfflineMaterials(maps, used);
    }
    hosting.offline_rewards.clear();
    for (const SGReward& line : GameItemHelper::CombineList(drops))
        if (line.id != 0 && line.count != 0) hosting.offline_rewards.Add(Rec<SGKeyValue>::Make(line));

    // Minutes not played come back, but not beyond a day's without a card.
    const int aDay = Config(ConfigId::offlineHostMinutes);
    int& budget = hosting.offline_day_last_minutes;
    // With a day of 480, a budget of 100 and a run of 300 ended after 120, the budget becomes 100
    // + 180 = 280. From 400 it would reach 580 and is held at 480. A budget already at or above
    // the day's is left alone, as the minimum would cut it down.
    if (budget < aDay) budget = std::min(aDay, budget + (int(hosting.offline_spawn_interval) - played));

    hosting.offline_is_end = true;
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OfflineUpdate);
}

// Plays the maps one by one while the minutes last, adds their drops to the rewards and counts
// each in the used list. The return value is the minutes left over: 50 minutes at 20 each play two
// maps and return 10.
int CNetSys::CalOfflineHostRewards(int minutes, List<SGReward>& rewards, MapLines& used, const MapLines& maps,
                                   int minutesEach) {
    for (const Rec<SGKeyValue>& line : maps) {
        for (int run = 0; line->id != 0 && run < int(line->value) && minutes >= minutesEach; ++run) {
            minutes -= minutesEach;
            // The lines name map items, whereas the drops are found by map, so the id is converted
            // first. The used list keeps the item's id, by which DeleteOfflineMaterials finds the
            // line again.
            Append(rewards, DropRoll::OnMapOfflineDrop(GameItemHelper::ItemMapToMap(line->id)));
            FindOrAdd(used, &SGKeyValue::id, line->id)->value += 1;
        }
    }
    return minutes;
}

void CNetSys::DeleteOfflineMaterials(const MapLines& maps, const MapLines& used) {
    for (const Rec<SGKeyValue>& played : used) {
        float open = played->value;
        for (const Rec<SGKeyValue>& line : maps) {  // one map may stand in several lines
            // Three played maps against two lines of 2 take 2 from the first and 1 from the
            // second, leaving 0 and 1. Lines that reach 0 stay in the list.
            const float taken = line->id == played->id ? std::min(open, line->value) : 0;
            line->value -= taken;
            open -= taken;
        }
    }
}

void CNetSys::TakeOutOfflineHostRewards() {
    SGEnrollRefreshCS& hosting = *enrollRefreshCS;
    // A run still in progress has to go through EndOfflineHost first, which fills the rewards and
    // sets this flag.
    if (!hosting.offline_is_end) return;
    List<SGReward> rewards = ToRewards(std::exchange(hosting.offline_rewards, {}));
    // Maps that were not played come back to the player together with the rewards. The exchange
    // empties each list while it is read, so they cannot be credited twice.
    for (int quality = qualities; quality >= 1; --quality)
        Append(rewards, ToRewards(std::exchange(MapsOf(hosting, quality), {})));
    hosting.offline_ad_total = 0;
    hosting.offline_is_on = hosting.offline_is_end = false;
    AddItems(rewards, true);
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OfflineUpdate);
}

const MapLines& CNetSys::GetOfflineHostMaps(int quality) const {
    // The function returns a reference, so the empty list has to outlive the call. The range test
    // keeps a foreign quality from reading outside the table.
    static const MapLines none;
    return quality >= 1 && quality <= qualities ? MapsOf(*enrollRefreshCS, quality) : none;
}

const List<Rec<SGKeyValue>>& CNetSys::GetOfflineHostRewards() const { return enrollRefreshCS->offline_rewards; }
bool CNetSys::GetHasOfflineHostRewards() const { return !enrollRefreshCS->offline_rewards.empty(); }
bool CNetSys::GetInOfflineHost() const { return enrollRefreshCS->offline_is_on; }
bool CNetSys::GetEndOfflineHost() const { return enrollRefreshCS->offline_is_end; }
int CNetSys::GetOfflineLastMinutes() const { return enrollRefreshCS->offline_day_last_minutes; }
std::int64_t CNetSys::GetInOfflineLastDieTime() const { return enrollRefreshCS->offline_last_die_time; }

std::uint32_t CNetSys::GetInOfflineSpawnTime() const {
    const std::uint32_t paid = enrollRefreshCS->offline_spawn_interval;
    // The paid minutes less those skipped by videos: 300 paid and 40 skipped give 260. The minimum
    // is needed because the numbers are unsigned, and 320 skipped would otherwise wrap instead of
    // giving 0.
    return paid - std::min(paid, enrollRefreshCS->offline_ad_total);
}

void CNetSys::AddOnlineHostMaps(MapLines added, MapLines kept) {
    MapLines maps = WholeMaps(added);
    if (!Pay(ToRewards(maps))) return;
    // Just the added maps are paid for, and the kept ones join them free of charge. The result
    // replaces the stored list, so a map that is in neither argument is dropped from it.
    Append(maps, WholeMaps(kept));
    enrollRefreshCS->online_cost_maps = std::move(maps);
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OnlineUpdate);
}

void CNetSys::CleanOnlineHostMaps() {
    // The list is emptied as it is read, and its maps go back to the player.
    AddItems(ToRewards(std::exchange(enrollRefreshCS->online_cost_maps, {})), true);
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OnlineUpdate);
}

void CNetSys::ReduceOnlineMap(std::uint32_t itemId) {
    const Rec<SGKeyValue> line = RecordWith(GetOnlineHostMaps(), &SGKeyValue::id, itemId);
    if (!line) return;
    // The record is shared with the stored list, so this changes the list itself. A line that
    // falls to 0 is removed, which makes GetOnlineHostOwnMaps and this function treat the map as
    // absent.
    line->value -= 1;
    if (line->value <= 0) enrollRefreshCS->online_cost_maps.Remove(line);
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OnlineUpdateMap);
}

void CNetSys::ReduceOnlineTime(bool save) {
    AddToCount(enrollRefreshCS->online_day_last_seconds, -1);
    // A countdown by single seconds need not be written each time. The caller decides when to
    // save, except at 0, which is saved in any case.
    if (save || GetOnlineLastSeconds() == 0) LocalSaveEnrollRefreshCS();
}

void CNetSys::WatchOnlineHostAd() {
    AddToCount(enrollRefreshCS->online_day_last_seconds, Config(ConfigId::onlineHostVideoSeconds));
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_OnlineUpdate);
}

const MapLines& CNetSys::GetOnlineHostMaps() const { return enrollRefreshCS->online_cost_maps; }
int CNetSys::GetOnlineLastSeconds() const { return enrollRefreshCS->online_day_last_seconds; }
// Whole minutes, rounded down: 119 seconds count as 1.
int CNetSys::GetOnlineLastMinutes() const { return GetOnlineLastSeconds() / 60; }

int CNetSys::GetOnlineHostOwnMaps(std::uint32_t itemId) const {
    const Rec<SGKeyValue> line = RecordWith(GetOnlineHostMaps(), &SGKeyValue::id, itemId);
    return line ? int(line->value) : 0;
}

void CNetSys::AddHomeHostCount(int count) {
    AddToCount(enrollRefreshCS->last_home_count, count);
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_HomeUpdate);
}

void CNetSys::ReduceHomeHostCount(std::uint32_t ticketId) {
    // The ticket and the count go down together, one for each home map.
    ReduceItemOne(ticketId, 1);
    AddToCount(enrollRefreshCS->last_home_count, -1);
    LocalSaveEnrollRefreshCS();
    Announce(E_Host_HomeUpdateMap);
}

int CNetSys::GetLastMapHostNum() const { return enrollRefreshCS->last_home_count; }
