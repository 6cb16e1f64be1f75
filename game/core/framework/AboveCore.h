#pragma once
// What the root, the clocks and the shared pages ask of the floors above them.
#include <optional>
#include <string>

#include "engine/base/Rec.h"
#include "game/core/framework/Above.h"
#include "game/core/types/DateTime.h"

struct SGEnrollRefreshOneCS;
struct SGMedicineOneCS;

struct SoundVolumes {
    float sound = 1, music = 1;
};

class AboveCore : public Above<AboveCore> {
public:
    // The player.
    virtual bool IsLogin() = 0;
    virtual std::string GetPlayerId() = 0;
    virtual std::optional<SoundVolumes> GetVolumes() = 0;  // nothing while his settings are not loaded
    virtual void SetRealName(bool adult, bool checked) = 0;
    virtual List<Rec<SGEnrollRefreshOneCS>> GetRefreshBoxes() = 0;
    virtual List<Rec<SGMedicineOneCS>> GetMedicines() = 0;

    // His time.
    virtual DateTime GetLastOnlineTime() = 0;
    virtual void ReadHangupTime() = 0;  // for the offline reward, before the last online time moves
    virtual void SetOfflineTime() = 0;  // the last online time becomes now
    virtual void MarkOnline() = 0;      // after each minute of play
    virtual void ResetForNewDay() = 0;

    // His save.
    virtual void Backup() = 0;
    virtual void EndSaving() = 0;  // the save is being deleted: this run writes nothing any more

    // The message server. It is only opened when the settings name one.
    virtual void OpenNetwork(const std::string& address, int port) = 0;
    virtual void CloseNetwork() = 0;

    // The fight.
    virtual bool IsPaused() = 0;  // roles stand still
    virtual void UpdateRoles() = 0;
    virtual float GetLoadingProgress() = 0;  // of the map that is being loaded, 0 to 1
};
