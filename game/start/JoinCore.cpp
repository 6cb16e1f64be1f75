/*
 * Gives the core floor its way upwards: core calls the virtual functions of AboveCore, and the
 * class here forwards them to the player's data, the maps, the roles and other systems above.
 * JoinCore registers its single object, which holds no data of its own, so an answer is read from
 * the live systems at the moment of the call. IsLogin, GetVolumes and EndSaving test that CNetSys
 * exists; the other calls through Net() count on it being there.
 */
#include "game/core/framework/AboveCore.h"
#include "game/features/account/network/NetworkLite.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/hosting/Hosting.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/ads/AdController.h"
#include "game/start/JoinFloors.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
// What a new day resets, in this order. A step that fails does not keep the others from running.
constexpr void (*newDaySteps[])() = {
    [] { Net().ResetAdMonthCardDayNum(); },
    [] { Net().ResetDaily(); },
    [] { Net().ResetOnline(); },
    [] { AdController::Instance()->NewDayCome(); },
    WelfareSys::NewDayCome,
    ActivitySys::NewDayCome,
    [] { Net().ResetHomeHostCount(); },
    [] { Net().ResetBossAreaData(); },
    [] { Net().CheckInitWeekGift(); },
    [] { Net().CheckInitDayGift(); },
    [] { Net().ReportProgress(AchieveEnum::E_DailyLogin); },  // who plays over midnight has come on both days
};

class Answers : public AboveCore {
    bool IsLogin() override { return CNetSys::Instance() && Net().IsLogin; }
    std::string GetPlayerId() override { return AccountMag::Instance()->PlayerID(); }
    std::optional<SoundVolumes> GetVolumes() override {
        // An empty optional says that there are no settings to go by yet, which is not the same as
        // the silence of {0, 0} below.
        if (!CNetSys::Instance() || !Net().settingCS || Net().settingCS->inited == 0) return {};
        if (Hosting::IsScreenOff()) return SoundVolumes{0, 0};  // also for music that begins in the dark
        return SoundVolumes{Net().settingCS->sound, Net().settingCS->music};
    }
    void SetRealName(bool adult, bool checked) override { Net().SetRealName(adult, checked); }
    List<Rec<SGEnrollRefreshOneCS>> GetRefreshBoxes() override { return Net().enrollRefreshCS->boxs; }
    List<Rec<SGMedicineOneCS>> GetMedicines() override { return Net().accountCS->medicine_lst; }

    DateTime GetLastOnlineTime() override { return DateTime::FromBinary(Net().gameCfg->last_online_record); }
    void ReadHangupTime() override { Net().offlineRewards.SetLastOnlineRecord(Net().GetHangupRecordTime()); }
    void SetOfflineTime() override { Net().SetOfflineTime(); }
    void MarkOnline() override {
        Net().SetOnlineToday(1);
        Net().TitleRecord(TitleEnum::E_TitleOnline, 1);
    }
    void ResetForNewDay() override {
        for (auto step : newDaySteps) Guard("new day", step);
    }

    void Backup() override { Net().BackupAll(); }
    void EndSaving() override {
        if (CNetSys::Instance()) Net().EndSaving();
    }

    void OpenNetwork(const std::string& address, int port) override { NetworkLite::LaunchNetwork(address, port); }
    void CloseNetwork() override { NetworkLite::CloseNetwork(); }

    bool IsPaused() override { return !RoleAI::GlobalEnableAI; }
    void UpdateRoles() override {
        // Skill events stand still until a map has been entered; the roles are updated regardless,
        // and after the events of the same call.
        if (MapSceneSys::Instance()->HasEnterMap()) SkillEvtMgr::Instance().Update();
        RoleManager::Instance()->UpdateImp();
    }
    float GetLoadingProgress() override { return MapSceneSys::Instance()->GetLoadingProgress(); }
};
}  // namespace

void JoinCore() {
    // Being static, the object outlives this function, so the pointer handed to AboveCore stays
    // good; a second call would hand over the same one.
    static Answers answers;
    AboveCore::Use(&answers);
}
