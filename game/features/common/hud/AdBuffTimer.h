#pragma once
// The two buttons for buffs that videos pay (the page uibattle/UIAdBuffButton), on the battle screen and on the hosting
// windows. Once a second:
//
//     ShowAdBuffTime(*view->BtnAdBuff, AdBuffTypeEnum::E_AttrBuff);
#include "game/core/types/TableEnums.h"
#include "views/uibattle/UIAdBuffButton.h"

bool IsAdBuffUnlocked(AdBuffTypeEnum kind);
// Its name and a red dot while it is to be had, a glow and its time while it runs. Answers whether it runs.
bool ShowAdBuffTime(UIAdBuffButtonView& button, AdBuffTypeEnum kind);
