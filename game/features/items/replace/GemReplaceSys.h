#pragma once
// Changing the gem of a socket.
#include "game/core/framework/GameSys.h"
#include "game/core/types/TableEnums.h"

class GemReplaceSys : public GameOverlapSys<GemReplaceSys> {
public:
    // PENDING(crafting): the page
    static void OpenGemReplace(ItemSlot slot, int gemIndex, std::function<void()> callback) {}
};
