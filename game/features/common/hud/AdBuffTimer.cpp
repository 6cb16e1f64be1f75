/*
 * Ties the video buffs to the functions that unlock them, and switches a buff's button between
 * offered and running.
 */
#include "game/features/common/hud/AdBuffTimer.h"

#include "game/core/framework/CUility.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/features/common/names/FunctionId.h"
#include "game/player/ads/AdInfo.h"

bool IsAdBuffUnlocked(AdBuffTypeEnum kind) {
    // Any kind other than E_AttrBuff is judged by the drop buff's function.
    return GameItemHelper::CheckFuncUnlock(kind == AdBuffTypeEnum::E_AttrBuff ? FunctionId::attrBuff
                                                                              : FunctionId::dropBuff);
}

bool ShowAdBuffTime(UIAdBuffButtonView& button, AdBuffTypeEnum kind) {
    // Read once, so that glow, time, title and dot agree; at 0 the buff counts as over.
    const int left = AdInfo(kind).leftTime();
    const bool runs = left > 0;
    button.Glow->Show(runs);
    button.Time->SetText(runs ? CUility::FormatTimeSecond(left) : "");
    button.Title->Show(!runs);
    button.Red->Show(!runs);
    return runs;
}
