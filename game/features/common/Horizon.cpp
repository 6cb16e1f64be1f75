/*
 * Measures the free room under the scrolled content in each late frame and shows the picture from
 * 130 units up: a viewport of 1000 with content of 880 leaves 120 and hides it.
 */
#include "game/features/common/Horizon.h"

#include "engine/scene/Describe.h"
#include "engine/ui/ScrollView.h"
#include "game/features/common/Widgets.h"

DESCRIBED(Horizon);

void Horizon::Describe(Class<Horizon>& c) { c.base<Component>(); }

void Horizon::Started() { scroll = GetNode().GetParent()->GetBelow<ScrollView>(); }

void Horizon::LateFrame() {
    constexpr float leastRoom = 130;  // the lamps, without the peaks behind them
    if (!scroll || !scroll->content) return;
    PartOf(*this, "Picture").Show(scroll->GetViewport().GetHeight() - scroll->content->GetHeight() >= leastRoom);
}
