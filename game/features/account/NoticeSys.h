#pragma once
// The notice.
#include "game/core/framework/GameSys.h"

class NoticeSys : public GameOverlapSys<NoticeSys> {};
