/*
 * Answers what the core asks upward from plain fields that a test sets beforehand, and notes what
 * the core tells it in a flag and counters that the test reads afterwards. FakeCore() gives the
 * instance in use, so what a test sets there ends with that test.
 */
#pragma once
// Stands above the core in every test that does not start the whole game. Each test gets a new one.
#include <functional>

#include "game/core/framework/AboveCore.h"

struct FakeAboveCore : AboveCore {
    // What it answers.
    bool login = false, paused = false;
    std::optional<SoundVolumes> volumes;
    List<Rec<SGEnrollRefreshOneCS>> boxes;
    List<Rec<SGMedicineOneCS>> medicines;
    DateTime lastOnline;
    std::function<float()> progress;
    std::function<void()> updateRoles;
    // What it was told.
    bool verifiedAdult = false;
    int minutesOnline = 0, newDays = 0, backups = 0;

    bool IsLogin() override { return login; }
    std::string GetPlayerId() override { return "1234"; }
    std::optional<SoundVolumes> GetVolumes() override { return volumes; }
    // The last call counts: an adult who is not checked turns the flag back to false.
    void SetRealName(bool adult, bool checked) override { verifiedAdult = adult && checked; }
    List<Rec<SGEnrollRefreshOneCS>> GetRefreshBoxes() override { return boxes; }
    List<Rec<SGMedicineOneCS>> GetMedicines() override { return medicines; }
    DateTime GetLastOnlineTime() override { return lastOnline; }
    void ReadHangupTime() override {}
    // Writes the clock's present time into lastOnline, which GetLastOnlineTime then answers.
    void SetOfflineTime() override;
    void MarkOnline() override { ++minutesOnline; }
    void ResetForNewDay() override { ++newDays; }
    void Backup() override { ++backups; }
    void EndSaving() override {}
    void OpenNetwork(const std::string&, int) override {}
    void CloseNetwork() override {}
    bool IsPaused() override { return paused; }
    // Does nothing until a test sets updateRoles, as FightTest does to step its skill events and
    // roles.
    void UpdateRoles() override {
        if (updateRoles) updateRoles();
    }
    float GetLoadingProgress() override { return progress ? progress() : 0; }
};

FakeAboveCore& FakeCore();
