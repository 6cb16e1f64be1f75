#pragma once
// A box on an opened map. The hero who touches it may change it with stones and open it; its guards then come, and it
// pays when no guard is left on the map. Its kind and affixes are in the save, under its `uid`.
#include "game/fight/maps/placed/Plant2D.h"

class Box2D : public Resource2D {
public:
    static void Describe(Class<Box2D>& c);
    void JoinMap() override;

protected:
    bool OnCheckPlant() override;
    void OnPlant(std::uint32_t boxId) override;
    void OnTriggerIn() override;
    void OnClear2D() override;

private:
    void OnUpdateBox();
    void Open();
    Routine PayWhenUnguarded(int recordUid);
    bool IsKillingBoxMonster = false;  // a guard of any box has fallen since it was opened
};
