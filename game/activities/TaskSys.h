/*
 * Names a type of its own over GameOverlapSys, adding nothing.
 */
#pragma once
// Story tasks.
#include "game/framework/GameSys.h"

class TaskSys : public GameOverlapSys<TaskSys> {};
