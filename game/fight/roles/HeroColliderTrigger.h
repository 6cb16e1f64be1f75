#pragma once
// On the hero's root: tells the boxes and NPCs of the map when his touch volume reaches and leaves them.
#include "engine/scene/Describe.h"

class HeroColliderTrigger : public Component {
public:
    static void Describe(Class<HeroColliderTrigger>& c);
    void Created() override;
};
