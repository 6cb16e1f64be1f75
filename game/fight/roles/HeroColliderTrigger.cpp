/*
 * Forwards the touch volume's entered and left signals to the Resource2D on the other node and
 * ignores nodes without one. GetOrAdd keeps a volume that the node already has.
 */
#include "game/fight/roles/HeroColliderTrigger.h"

#include "engine/world/TouchVolume.h"
#include "game/fight/maps/placed/Plant2D.h"

DESCRIBED(HeroColliderTrigger);

void HeroColliderTrigger::Describe(Class<HeroColliderTrigger>& c) { c.base<Component>(); }

void HeroColliderTrigger::Created() {
    TouchVolume& volume = *GetNode().GetOrAdd<TouchVolume>();
    volume.entered.Add(this, [](Node* other) {
        if (Resource2D* thing = other->Get<Resource2D>()) thing->TiggerIn();
    });
    volume.left.Add(this, [](Node* other) {
        if (Resource2D* thing = other->Get<Resource2D>()) thing->TiggerOut();
    });
}
