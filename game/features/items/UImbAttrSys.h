#pragma once
// The attributes that the monster book gives.
#include "game/core/framework/GameSys.h"
#include "game/core/rules/PlayerState.h"

class UImbAttrSys : public GameOverlapSys<UImbAttrSys> {
public:
    // PENDING(crafting): the page
    static void OpenSys(bool outside, Rec<SGMonsterBookCS> book, Rec<SGRolePlayerCS> suits, int page) {}
};
