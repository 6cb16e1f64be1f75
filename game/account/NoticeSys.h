/*
 * Adds no members; what it does comes from GameOverlapSys.
 */
#pragma once
// The notice.
#include "game/framework/GameSys.h"

class NoticeSys : public GameOverlapSys<NoticeSys> {};
