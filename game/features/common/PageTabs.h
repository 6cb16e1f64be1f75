#pragma once
// The piece "page-tabs": one numbered tab for each page of talents or of chosen lines.
//
//     CtrlUI->Pages->Show({.owned = pages.Count(), .open = index}, [this](int page) { TurnTo(page); });
#include <functional>

#include "engine/scene/Component.h"

class PageTabs : public Component {
public:
    static void Describe(Class<PageTabs>& c);
    struct Pages {
        int owned = 0;
        int open = 0;   // counted from 0; the tabs read from 1
        int shown = 0;  // tabs beyond the owned pages carry a lock
    };
    void Show(Pages pages, std::function<void(int page)> onPress);  // locked tabs are pressed too
};
