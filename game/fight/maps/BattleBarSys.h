#pragma once
// Always on. Runs the clock and the waves of the map, calls the boss, and leaves for the next map when the save has
// moved on. Its page is the layer that holds all head bars. What a boss and the end of a fight do is BattleCourse's.
#include <functional>

#include "game/core/framework/GameSys.h"
#include "game/fight/FightHold.h"

class UIBattleBarView;

class BattleBarSys : public GameSys<BattleBarSys> {
public:
    static void Describe(Class<BattleBarSys>& c);

    void SetCountdown(int seconds);  // 0 or less leaves the clock as it is
    void SetBattlePause(bool on) { isBattlePause = on; }
    void SetBattleOver();  // also under a fallen hero or an ending
    void SetWin(bool won) { IsBattleWin = won; }

    bool CheckMapOver();                  // also plays the legion's turns
    void Changemap(std::uint32_t mapId);  // hands out the loot on the result page, then fades to that map
    void Map20Spawn();                    // the next wave of a map whose waves an NPC calls, or its end
    void MapSpawn();                      // the next wave, now

    Ref<Node> BarCanva() const;  // empty while it is not entered
    void OpenOrClosePanel(bool shown);

    FightSwitch isBattlePause{FightHold::Rules, true};  // clock and waves stand still
    bool isBattleOver = false;
    bool isBossCalled = false;
    bool IsBattleWin = false;
    int mapCountdown = 0;                  // seconds; 0 is no clock
    std::function<void()> updateCallBack;  // runs after the rules of each step, until the map changes

protected:
    void SysAwake() override;
    void SysInit() override;
    void SysEnter() override;
    void SysLeave() override;
    void SysUpdate() override;

private:
    void MapChanged();
    void Respawn();
    void UpdateRule();
    bool RunClock();  // whether it ran out
    void NextWave();
    void RunLegion();
    int GetElapsed() const;

    Ref<UIBattleBarView> CtrlUI;
    double lastTick = 0;  // game time
    int legionInterval = 5;
    bool legionRevive = false;
    std::int64_t legionFrame = -1;              // in which the legion last looked at the counts
    FightHold leaving{FightHold::Owner::Page};  // from the result page on
};
