// Where the hero is, how far he has come, and the offline map to which he returns.
#include "game/core/tables/Maps.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/maps/MapEccectItem.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "twins/maps.h"

using enum Pb::CNetMsgID;

namespace {
constexpr std::uint32_t firstChapterKills = 100;  // a minute: the record that every player starts with

void Point(SGMapOneCS& slot, std::uint32_t id, int wave) {
    slot.id = id;
    slot.wave = wave;
    // Affixes belong to the map that was in the slot before and must not pass to the next one.
    slot.affix.clear();
}

// The map with the most experience a minute; of equal ones the later.
std::uint32_t BestOf(const List<Rec<SGMapEffectOneCS>>& records) {
    // The list must hold at least one record, which SetMapEffect ensures by adding its own first.
    // A map without a row scores -1 and cannot win, so if no map is known the first id is
    // returned.
    std::uint32_t best = records[0]->id;
    std::int64_t most = 0;
    for (const Rec<SGMapEffectOneCS>& record : records) {
        const auto map = GetRecordById<ResMapData>(record->id);
        // Widened before multiplying, so that large products fit. 50 experience at 100 kills makes
        // 5000 and loses to 80 at 70 kills, which makes 5600.
        const std::int64_t exp = map ? std::int64_t(map->data.exp) * record->num_minute : -1;
        if (exp < most) continue;
        most = exp;
        best = record->id;
    }
    return best;
}

// The only fight that uses up the kills for the next lamp, however it is left. One that the end of the game cuts short
// can be fought again.
bool IsLampsFight(std::uint32_t mapId) {
    const auto map = GetRecordById<ResMapData>(mapId);
    return map && map->map_type == MapTypeEnum::E_NormalMap;
}

void PayFirstPass(CNetSys& net, const ResMapData& map, std::uint32_t layer) {
    // The search serves the statistics alone. The whole reward, diamonds included, is paid by
    // AddItems below.
    const auto diamonds = std::ranges::find(map.first_pass_reward, AppHelper::gold_stone, &SGReward::id);
    if (diamonds != map.first_pass_reward.end())
        AnalyticsMgr::AddDiamond(diamonds->count, Format("无尽-{0} 首通奖励", layer));
    AnalyticsMgr::EndlessEvent(layer);
    net.AddItems(map.first_pass_reward, true);
}
}  // namespace

std::uint32_t CNetSys::GetSceneMapId() const {
    const std::uint32_t loaded = AbovePlayer::Get().GetSceneMapId();
    return loaded != 0 ? loaded : GetMainMapId();
}

PlayerState::Yield CNetSys::GetBestYield() const {
    const Rec<MapEccectItem> best = OfflineRewards::GetMostRewardData();
    return best ? Yield{best->ExpEfficiency(), best->CoinEfficiency()} : Yield{};
}

void CNetSys::SetMainMap(std::uint32_t mapId) {
    if (!KnownRow<ResMapData>("map", mapId)) return;
    // The exchange hands back the former map, from which the offline map is derived below. At the
    // very first call there is none, and the new map itself is used.
    const std::uint32_t passed = std::exchange(mapCS->main_map->id, mapId);
    mapCS->main_map->wave = 1;
    // The offline map stays one step behind the main line.
    const std::uint32_t offline = OfflineRewards::ConvertOffMapID(passed != 0 ? passed : mapId);
    // If the offline map stays the same, it keeps the waves counted so far.
    if (offline != mapCS->cur_off_map->id) Point(*mapCS->cur_off_map, offline, 0);
    FirstSetMap();
    LocalSaveMapData();
}

int CNetSys::GetMainMapChapterTalentPoint() const {
    const auto map = GetRecordById<ResMapData>(GetMainMapId());
    return map ? map->data.open_talent_point : 0;
}

std::uint32_t CNetSys::GetCurMapId() const { return mapCS->cur_map->id; }
const List<Rec<SGKeyValue>>& CNetSys::GetCurMapAffix() const { return mapCS->cur_map->affix; }
// Puts the hero on the offline map that GetCurOffMap selects, with its wave and affixes.
void CNetSys::FirstSetMap() { CopyToCurMap(*GetCurOffMap()); }

void CNetSys::CopyToCurMap(const SGMapOneCS& map) {
    mapCS->cur_map->id = map.id;
    mapCS->cur_map->wave = map.wave;
    // The lines are copied so that the current map does not share its affix records with the slot
    // they came from.
    mapCS->cur_map->affix = CopyLines(map.affix);
}

void CNetSys::SetPlayMapEnter(std::uint32_t mapId, List<Rec<SGKeyValue>> affixes) {
    const auto map = KnownRow<ResMapData>("map", mapId);
    if (!map) return;
    // This looks at the map being left, so it has to run before CopyToCurMap overwrites the
    // current id.
    if (IsLampsFight(GetCurMapId())) mapCS->road_kills = 0;
    // Maps of type E_Map20 begin at wave 0 and the others at 1. SetMapWave then counts up from
    // there.
    CopyToCurMap({.id = mapId, .wave = map->map_type == MapTypeEnum::E_Map20 ? 0 : 1, .affix = std::move(affixes)});
    LocalSaveMapData();
}

void CNetSys::SetMapWave(std::uint32_t mapId) {
    AddToCount(mapCS->cur_map->wave, 1);
    // The current map's wave has already risen, whatever id was given. Here at most one of the two
    // slots follows it, the offline one first if both hold the same map.
    if (mapId == mapCS->cur_off_map->id)
        AddToCount(mapCS->cur_off_map->wave, 1);
    else if (mapId == mapCS->main_map->id)
        AddToCount(mapCS->main_map->wave, 1);
    LocalSaveMapData();
}

void CNetSys::SetExitMap(std::uint32_t mapId, bool success) {
    const auto won = success ? KnownRow<ResMapData>("map", mapId) : nullptr;
    // A win on an unknown map is ignored altogether, while a defeat needs no row and goes on.
    if (success && !won) return;
    ClearMapBoxAll();
    // The return for maps already passed, further down, skips the final save, so used-up kills are
    // saved here.
    if (IsLampsFight(mapId) && std::exchange(mapCS->road_kills, 0) != 0) LocalSaveMapData();
    if (won && won->map_type == MapTypeEnum::E_NormalMap) {
        // Winning a map again must not move the hero back: with the main map at 1006, a win that
        // leads to 1004 changes nothing more. A last map, whose next_id is 0, ends here as well.
        if (GetMainMapId() >= won->next_id) return;
        SetMainMap(won->next_id);
        SetTalentPoint();
        SetMonsterBookPoint();
        Notify::Event::Firedelay(GameMsgID::E_UpdateMainMap);
    } else if (won && won->next_id != 0) {
        // Just the id and the wave change, so the affixes carry over to the next map of the chain.
        mapCS->cur_map->id = won->next_id;
        mapCS->cur_map->wave = 1;
    } else {
        // After a defeat, or at the end of a chain, the hero returns to the offline map.
        FirstSetMap();
    }
    LocalSaveMapData();
}

void CNetSys::SetMapComplete(std::uint32_t id, MapTypeEnum type, std::uint32_t seconds) {
    const bool endless = type == MapTypeEnum::E_EndlessMap;
    // For endless maps the id is the layer. With 7 layers passed, finishing layer 8 pays its first
    // reward and raises the count to 8, after which 8 < 8 fails and a repeat pays nothing.
    if (endless && mapCS->endless_layer < id) {
        const auto map = KnownRow<ResMapData>("map", AbovePlayer::Get().GetSceneMapId());
        // Without the row there is no reward to pay, so the call ends before the layer or a record
        // is written.
        if (!map) return;
        PayFirstPass(*this, *map, id);
        ++mapCS->endless_layer;
    }
    Rec<SGMapTimeOneCS> record = GetEndMapOneCs(id, type);
    if (!record) {
        record = Rec<SGMapTimeOneCS>::Make(SGMapTimeOneCS{.id = id, .map_type = std::uint32_t(type)});
        mapCS->complete_record.Add(record);
    }
    // A time of 0 means that none has been set yet, so the first result is taken whatever it is.
    // Then 95 gives way to 80, but not to 97. Other map types keep 0, and their record merely
    // shows that they were completed.
    if (endless && (record->complete_time == 0 || seconds < record->complete_time)) {
        record->complete_time = seconds;
        Announce(E_Endless_Update);
    }
    LocalSaveMapData();
}

Rec<SGMapTimeOneCS> CNetSys::GetEndMapOneCs(std::uint32_t id, MapTypeEnum type) const {
    for (const Rec<SGMapTimeOneCS>& record : mapCS->complete_record)
        if (record->id == id && record->map_type == std::uint32_t(type)) return record;
    return {};
}

std::uint32_t CNetSys::GetMapCompleteTime(std::uint32_t id, MapTypeEnum type) const {
    const Rec<SGMapTimeOneCS> record = GetEndMapOneCs(id, type);
    // 0 stands both for a map never completed and for one recorded without a time.
    return record ? record->complete_time : 0;
}

void CNetSys::SetEndlessTower(std::uint32_t layer) {
    mapCS->endless_layer = layer;
    Announce(E_Endless_Update);
    LocalSaveMapData();
}

void CNetSys::SetMapBeginTime() {
    mapCS->map_begin_time = Now().ToBinary();
    LocalSaveMapData();
}

void CNetSys::RecordGuidID(std::uint32_t step) {
    AddOnce(mapCS->guid_id, step);
    LocalSaveMapData();
}

bool CNetSys::GuildIsDone(std::uint32_t step) const { return mapCS->guid_id.Contains(step); }

void CNetSys::ResetVersion0_5_53() {
    if (const auto passed = AppHelper::GetLastMainMapData(GetMainMapId())) {
        Point(*mapCS->cur_off_map, OfflineRewards::ConvertOffMapID(passed->data.id), 0);
        FirstSetMap();
    }
    // Earlier records are overwritten even if they were higher. From here on SetMapEffect can
    // raise them again.
    for (const Rec<SGMapEffectOneCS>& record : mapCS->map_effect) record->num_minute = OfflineRewards::usualKills;
    LocalSaveMapData();
}

Rec<SGMapOneCS> CNetSys::GetCurOffMap() const {
    // A map in set_off_map takes precedence. Id 0 marks that slot as empty, and then the one that
    // follows the main line applies.
    return mapCS->set_off_map->id != 0 ? mapCS->set_off_map : mapCS->cur_off_map;
}

std::uint32_t CNetSys::GetOfflineMap() {
    // This getter can write: with no map set, it stores a starting record, and SetMapEffect then
    // fills set_off_map with the best recorded map, which need not be the starting one.
    if (mapCS->set_off_map->id == 0) SetMapEffect(OfflineRewards::offlineMapBase + 1, firstChapterKills);
    return mapCS->set_off_map->id;
}

bool CNetSys::IsInOffMap(std::uint32_t mapId) const {
    return mapId == mapCS->set_off_map->id || mapId == mapCS->cur_off_map->id;
}

void CNetSys::SetOffMap(std::uint32_t mapId) {
    // Setting the same map again is no change, so its wave and affixes are kept.
    if (mapId == mapCS->set_off_map->id || !KnownRow<ResMapData>("map", mapId)) return;
    Point(*mapCS->set_off_map, mapId, 1);
    LocalSaveMapData();
}

void CNetSys::ExitOffMap() {
    if (mapCS->set_off_map->id == 0) return;
    // Emptying the slot makes GetCurOffMap fall back to the map behind the main line. The kill
    // records stay.
    Point(*mapCS->set_off_map, 0, 0);
    LocalSaveMapData();
}

void CNetSys::SetMapEffect(std::uint32_t mapId, std::uint32_t killsPerMinute) {
    if (mapId == 0 || killsPerMinute == 0 || !KnownRow<ResMapData>("map", mapId)) return;
    std::uint32_t& record = FindOrAdd(mapCS->map_effect, &SGMapEffectOneCS::id, mapId)->num_minute;
    // A slower minute never lowers a record: after 120, a result of 90 leaves 120.
    record = std::max(record, killsPerMinute);
    // The best map is chosen anew after each accepted result, even one that set no record, and
    // replaces a map set through SetOffMap.
    Point(*mapCS->set_off_map, BestOf(mapCS->map_effect), 1);
    LocalSaveMapData();
}

Rec<SGMapEffectOneCS> CNetSys::GetMapEffect(std::uint32_t mapId) const {
    return RecordWith(mapCS->map_effect, &SGMapEffectOneCS::id, mapId);
}

std::uint32_t CNetSys::GetMapEffectNum(std::uint32_t mapId) const {
    const Rec<SGMapEffectOneCS> record = GetMapEffect(mapId);
    return record && record->num_minute != 0 ? record->num_minute : OfflineRewards::usualKills;
}
