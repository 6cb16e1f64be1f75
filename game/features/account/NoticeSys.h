#pragma once
// The notice.
#include "game/core/framework/GameSys.h"

class NoticeSys : public GameOverlapSys<NoticeSys> {
public:
    static void OpenNoticePage(const std::string& content, bool goesOn) {}  // PENDING(account)
};
