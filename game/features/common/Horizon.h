#pragma once
// The piece "horizon". It shows only while what scrolls in its well leaves it free, so that it neither peeps out
// between cards nor stands behind words.
#include "engine/scene/Component.h"

class ScrollView;

class Horizon : public Component {
public:
    static void Describe(Class<Horizon>& c);
    void Started() override;
    void LateFrame() override;

private:
    Ref<ScrollView> scroll;
};
