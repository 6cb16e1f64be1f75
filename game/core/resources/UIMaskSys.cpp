/*
 * Puts a text up over the game, or swaps the text when the mask is already open.
 */
#include "game/core/resources/UIMaskSys.h"

#include "engine/scene/Describe.h"

DESCRIBED(UIMaskSys);

void UIMaskSys::Describe(Class<UIMaskSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("CloseSys", &CloseSys);
}

void UIMaskSys::OpenSys(std::string text) {
    Ref<UIMaskSys> mask = Instance();
    if (!mask) return;
    // Stored before either branch, because Draw takes the text from here.
    mask->m_content = std::move(text);
    if (mask->CtrlUI)
        mask->Draw();
    else
        CGameRoot::OverlapState(SystemEnum::UIMask);
}
