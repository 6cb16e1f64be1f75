#pragma once
// The record of what was gained and lost.
#include "game/core/framework/GameSys.h"

class CodeRecordSys : public GameOverlapSys<CodeRecordSys> {};
