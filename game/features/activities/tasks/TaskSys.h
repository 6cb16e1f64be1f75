#pragma once
// Story tasks.
#include "game/core/framework/GameSys.h"

class TaskSys : public GameOverlapSys<TaskSys> {
public:
    static void OpenOrCloseTask() {}  // PENDING(welfare)
};
