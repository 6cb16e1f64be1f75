#pragma once
// Effects over all pages, for as long as their animation takes.
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/UICommon.h"

enum class EFxPos { E_Top = 0, E_Center = 1, E_Bottom = 2 };

class UICommonSys : public OverlapPageSys<UICommonSys, UICommonView> {
public:
    static void Describe(Class<UICommonSys>& c);
    static void ShowCommonUIFx(std::uint32_t resource, EFxPos place);
    static void ShowCommonUIFx(std::uint32_t resource, Ref<Node> parent, float x, float y);

private:
    void Init();
};
