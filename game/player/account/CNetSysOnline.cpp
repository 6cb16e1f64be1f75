// Time online and away.
#include "game/core/framework/PlatformTime.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/account/AccountMag.h"
#include "game/player/maps/TimeAway.h"
#include "twins/settings.h"

void CNetSys::SetOnlineToday(std::uint32_t oneMinute) {
    gameCfg->online_day += oneMinute;
    gameCfg->online_total += oneMinute;
    // This call also saves the configuration, so the two counters above need no save of their own.
    // Listeners hear of the minute after that.
    SetOfflineTime();
    Announce(Pb::CNetMsgID::E_Time_OneMinute);
    ReportProgress(AchieveEnum::E_OnlineTime, int(oneMinute));
}

void CNetSys::ResetOnline() {
    SGGameCfgCS& today = *gameCfg;
    // Clears what belongs to one day. The total time online is left out and goes on growing.
    today.online_day = today.day_online_reward_num = today.day_online_total_reward_num = 0;
    today.day_online_reward = today.day_online_total_reward = 0;
    today.day_adclick_num = today.day_confirm_adclick_num = 0;
    LocalSaveGameCfg();
}

std::uint32_t CNetSys::GetOnlineToday() const { return gameCfg->online_day; }
std::uint32_t CNetSys::GetOnlineTotal() const { return gameCfg->online_total; }

void CNetSys::SetOnlineReward() {
    // Notes how long the player had been online today when he took the reward, beside the number
    // of rewards taken.
    gameCfg->day_online_reward = gameCfg->online_day;
    ++gameCfg->day_online_reward_num;
    LocalSaveGameCfg();
}

void CNetSys::SetOnlineTotalReward() {
    gameCfg->day_online_total_reward = gameCfg->online_day;
    ++gameCfg->day_online_total_reward_num;
    LocalSaveGameCfg();
}

// This stamp does not follow a clock that was set back, or the next start would pass the same midnight again. What the
// player waits for does.
void CNetSys::SetOfflineTime() {
    TimeAway::FollowClock(*this);
    const DateTime last = DateTime::FromBinary(gameCfg->last_online_record);
    // The later of the two dates is kept: if the clock goes from 12:00 back to 10:00, the stamp
    // stays at 12:00 until the clock has passed it again.
    gameCfg->last_online_record = PlatformTime::Later(last, Now()).ToBinary();
    LocalSaveGameCfg();
}

void CNetSys::SetHangupRecordTime() {
    // Needs the old record, so it must run before the next line overwrites it.
    TimeAway::NoteCollected(DateTime::FromBinary(gameCfg->hangup_record), Now());
    gameCfg->hangup_record = Now().ToBinary();
    // Passes on the stored stamp rather than asking for the time again, so both hold the same
    // moment.
    offlineRewards.SetLastOnlineRecord(gameCfg->hangup_record);
    LocalSaveGameCfg();
}

std::int64_t CNetSys::GetLastOnlineTime() const { return gameCfg->last_online_record; }
std::int64_t CNetSys::GetHangupRecordTime() const { return gameCfg->hangup_record; }
DateTime CNetSys::GetFirstTime() const { return DateTime::FromBinary(gameCfg->first_login_record); }
// The text goes to the preferences of the device, not into the save.
void CNetSys::GameloginOK(DateTime loginTime) { AccountMag::Instance()->SetLoginTimeCache(loginTime.Text()); }

void CNetSys::SetOpcfg(std::uint32_t cfg) {
    gameCfg->opflag = cfg;
    LocalSaveGameCfg();
}

void CNetSys::RebornByAd() {
    // The count is unsigned, so taking one from 0 would wrap round to more than four thousand
    // million.
    if (gameCfg->deadRefresh > 0) --gameCfg->deadRefresh;
    LocalSaveGameCfg();
}

void CNetSys::ResetRebornAd() {
    // Sets the full configured number again, whatever was left.
    gameCfg->deadRefresh = std::uint32_t(Config(ConfigId::reviveVideos));
    LocalSaveGameCfg();
}
