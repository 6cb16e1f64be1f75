// What is stored about videos. Their rules are AdController's.
#include "game/core/types/Counts.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
// This list and the enum AdCounter are both expanded from AdCounters.inc, so the value of a
// counter is also the index of its field here. A new counter belongs in that file; a line added to
// one side alone would shift the others.
const List<int SGAccountDataCS::*> counters = {
#define AD_COUNTER(name, field, getter) &SGAccountDataCS::field,
#include "game/player/account/AdCounters.inc"
#undef AD_COUNTER
};

auto IsBuff(AdBuffTypeEnum type, std::uint32_t id) {
    // The type and id are captured by value, because the returned test outlives this call.
    return [=](const Rec<SGAdBuffOneCS>& buff) { return buff->type == int(type) && buff->id == id; };
}
}  // namespace

int CNetSys::GetAdCounter(AdCounter counter) const { return (*accountCS).*counters[std::size_t(counter)]; }

void CNetSys::ChangeAdCounter(AdCounter counter, int num) {
    // The sum stays between 0 and the greatest int: a count of 2 changed by -5 becomes 0.
    AddToCount((*accountCS).*counters[std::size_t(counter)], num);
    LocalSaveAccountData();
}

void CNetSys::ResetAdCounter(AdCounter counter, int daynum, bool save) {
    (*accountCS).*counters[std::size_t(counter)] = daynum;
    // A caller that resets several counters can pass false and save once at the end.
    if (save) LocalSaveAccountData();
}

void CNetSys::ChangeAdNumOffset(int offset, int set) {
    const int next = accountCS->ad_num_offset + offset;
    // A sum of exactly 0 is replaced by set: with 2 stored and a set of 5, an offset of -2 stores
    // 5, while -1 stores 1. Unlike ChangeAdCounter this doesn't clamp, so the offset can be
    // negative.
    ResetAdCounter(AdCounter::AdNumOffset, next == 0 ? set : next, true);
}

void CNetSys::SetDayAdclickNum() {
    ++gameCfg->day_adclick_num;
    ++gameCfg->day_confirm_adclick_num;
    LocalSaveGameCfg();
}

void CNetSys::ResetAdClickLimit() {
    gameCfg->day_adclick_num = gameCfg->day_confirm_adclick_num = 0;
    // The offset is cleared first, because SetAdCDAndCount adds it to the interval that it stores.
    AdController::SetAdCdOffsetNum(0);
    SetAdCDAndCount();
    LocalSaveGameCfg();
}

int CNetSys::GetDayAdclickNum() const { return gameCfg->day_adclick_num; }

void CNetSys::SetAdCDAndCount() {
    adCDTimeCS->ad_last_die_time = Now().ToBinary();
    adCDTimeCS->ad_spawn_interval = std::uint32_t(AdController::Instance()->adCdNum + AdController::adCdOffsetNum());
    LocalSaveAdCDTimeData();
}

int CNetSys::GetAdCDLastTime() const {
    const double left = GameItemHelper::GetLaseSeconds(Now(), GetAdLastDieTime(), double(GetASpawnInterval()));
    // Converting a double that int can't hold is undefined in C++, so the value is clamped before
    // the cast.
    return int(std::clamp(left, double(INT32_MIN), double(INT32_MAX)));
}

std::int64_t CNetSys::GetAdLastDieTime() const { return adCDTimeCS->ad_last_die_time; }
std::int64_t CNetSys::GetASpawnInterval() const { return adCDTimeCS->ad_spawn_interval; }

void CNetSys::SetAdBuffEndTime(AdBuffTypeEnum type, std::uint32_t buffId, DateTime endTime) {
    auto& buffs = accountCS->adbuff_lst;
    auto buff = std::ranges::find_if(buffs, IsBuff(type, buffId));
    // The insertion may move the list's storage, so the iterator that it returns replaces the old
    // one. The next line then fills a new record or overwrites the one of the same type and id.
    if (buff == buffs.end()) buff = buffs.insert(buff, Rec<SGAdBuffOneCS>::Make());
    **buff = {.id = buffId, .end_time = endTime.ToBinary(), .type = int(type)};
    LocalSaveAccountData();
}

void CNetSys::ClearAdBuff(AdBuffTypeEnum type, std::uint32_t buffId) {
    if (std::erase_if(accountCS->adbuff_lst, IsBuff(type, buffId))) LocalSaveAccountData();
}
