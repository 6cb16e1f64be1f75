#include "game/core/framework/AboveCore.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/player/AccountMag.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "game/start/JoinFloors.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
CNetSys& Net() { return *CNetSys::Instance(); }

// What a new day resets, in this order. A step that fails does not keep the others from running.
constexpr void (*newDaySteps[])() = {
    // PENDING(progress): free views of the month card, then the day's tasks and counters
    [] { Net().ResetOnline(); },
    [] { AdController::Instance()->NewDayCome(); },
    // PENDING(activities): welfare, then the activities
    // PENDING(progress): home hosting, then the boss area
};

class Answers : public AboveCore {
    bool IsLogin() override { return CNetSys::Instance() && Net().IsLogin; }
    std::string GetPlayerId() override { return AccountMag::Instance()->PlayerID(); }
    std::optional<SoundVolumes> GetVolumes() override {
        if (!CNetSys::Instance() || !Net().settingCS || Net().settingCS->inited == 0) return {};
        return SoundVolumes{Net().settingCS->sound, Net().settingCS->music};
    }
    void SetRealName(bool adult, bool checked) override {
        // PENDING(progress): the authority's own operation
        Net().accountCS->is_adult = adult;
        Net().accountCS->check_realname = checked;
        Net().LocalSaveAccountData();
    }
    List<Rec<SGEnrollRefreshOneCS>> GetRefreshBoxes() override { return Net().enrollRefreshCS->boxs; }
    List<Rec<SGMedicineOneCS>> GetMedicines() override { return Net().accountCS->medicine_lst; }

    DateTime GetLastOnlineTime() override { return DateTime::FromBinary(Net().gameCfg->last_online_record); }
    void ReadHangupTime() override {}                            // PENDING(progress)
    void SetOfflineTime() override { Net().SetOnlineToday(0); }  // PENDING(progress)
    void MarkOnline() override { Net().SetOnlineToday(1); }      // PENDING(progress): the online title
    void ResetForNewDay() override {
        for (auto step : newDaySteps) Guard("new day", step);
    }

    void Backup() override { Net().BackupAll(); }
    void CloseSave() override {
        if (CNetSys::Instance()) Net().CloseSave();
    }

    void OpenNetwork(const std::string& address, int port) override {}  // PENDING(account)
    void CloseNetwork() override {}                                     // PENDING(account)

    bool IsPaused() override { return !RoleAI::GlobalEnableAI; }
    void UpdateRoles() override {
        if (MapSceneSys::Instance()->HasEnterMap()) SkillEvtMgr::Instance().Update();
        RoleManager::Instance()->UpdateImp();
    }
    float GetLoadingProgress() override { return MapSceneSys::Instance()->GetLoadingProgress(); }
};
}  // namespace

void JoinCore() {
    static Answers answers;
    AboveCore::Use(&answers);
}
