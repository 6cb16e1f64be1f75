// The boss of the day: entries and best results.
#include "game/core/types/Counts.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "twins/maps.h"

// The list serves as a ring. With three bosses, the second is followed by the third (end minus its
// position is 2, so last[1] is read), while the third, at distance 1, leads back to the first. An
// id that is not in the list gives distance 0 and also starts at the first.
void CNetSys::ResetBossAreaData() {
    const List<std::uint32_t>& bosses = AppHelper::bossAreaIds;
    const auto last = std::ranges::find(bosses, mapCS->boss_id);
    mapCS->boss_id = bosses.end() - last > 1 ? last[1] : bosses.front();
    mapCS->free_boss_num = Config(ConfigId::freeBossEntries);
    mapCS->extra_boss_num = mapCS->today_max_box = 0;
    mapCS->today_max_dmg = 0;
    LocalSaveMapData();
}

std::uint32_t CNetSys::GetBossAreaBossMap() const { return mapCS->boss_id; }
int CNetSys::GetBossAreaFreeNum() const { return mapCS->free_boss_num; }
int CNetSys::GetBossAreaExtraNum() const { return mapCS->extra_boss_num; }
std::uint64_t CNetSys::GetBossAreaTodayMaxDmg() const { return mapCS->today_max_dmg; }
int CNetSys::GetBossAreaTodayMaxBox() const { return mapCS->today_max_box; }

void CNetSys::SetBossAreaFreeNum() {
    AddToCount(mapCS->free_boss_num, -1);
    LocalSaveMapData();
}

void CNetSys::AddBossAreaFreeNum() {
    AddToCount(mapCS->free_boss_num, 1);
    LocalSaveMapData();
}

void CNetSys::SetBossAreaExtraNum() {
    AddToCount(mapCS->extra_boss_num, 1);
    LocalSaveMapData();
}

void CNetSys::SetBossAreaMaxDmg(std::uint64_t damage) {
    // A weaker result leaves the stored best as it was, so callers may report each fight without
    // comparing first. The reset to 0 is what lets a new day's first result count.
    mapCS->today_max_dmg = std::max(mapCS->today_max_dmg, damage);
    LocalSaveMapData();
}

void CNetSys::SetBossAreaMaxBox(int count) {
    mapCS->today_max_box = std::max(mapCS->today_max_box, count);
    LocalSaveMapData();
}
