#include "game/core/resources/UIMaskSys.h"

void UIMaskSys::OpenSys(std::string text) {
    Ref<UIMaskSys> mask = Instance();
    if (!mask) return;
    mask->m_content = std::move(text);
    if (mask->CtrlUI)
        mask->Draw();
    else
        CGameRoot::OverlapState(SystemEnum::UIMask);
}
