#include "game/fight/maps/BattleBarSys.h"

#include "game/fight/maps/course/BattleCourse.h"

void BattleBarSys::SysAwake() {
    GameSys::SysAwake();
    GetNode().Add<BattleCourse>();
}
void BattleBarSys::SysInit() {}
void BattleBarSys::SysEnter() {}
void BattleBarSys::SysLeave() {}
void BattleBarSys::SysUpdate() {}
void BattleCourse::Created() { TUSingleton::Created(); }
