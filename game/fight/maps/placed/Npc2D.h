#pragma once
// People on a map: a row of the hero table with its name above it. They leave when the boss's wave comes.
#include "game/fight/maps/placed/Plant2D.h"

class Npc2D : public Resource2D {
public:
    static void Describe(Class<Npc2D>& c);

protected:
    bool OnCheckPlant() override;
    void OnPlant(std::uint32_t heroRow) override { Build("npc_"); }
    void Build(std::string_view prefix);
};

// The trader, on maps with her affix.
class NpcStore2D : public Npc2D {
public:
    static void Describe(Class<NpcStore2D>& c);
    NpcStore2D();

protected:
    bool OnCheckPlant() override;
    void OnPlant(std::uint32_t heroRow) override { Build("npcStore_"); }
    void OnTriggerIn() override;
};

// The keeper of the waves. While nothing spawns he stands before the hero and asks; a yes calls the next wave, and when
// that has fallen he comes back and pays for it.
class NpcGodArea2D : public Npc2D {
public:
    static void Describe(Class<NpcGodArea2D>& c);
    NpcGodArea2D();
    void JoinMap() override;

protected:
    bool OnCheckPlant() override;
    void OnPlant(std::uint32_t heroRow) override;
    void OnTriggerIn() override;

private:
    void StepBeforeHero();
    void CallWave();
    void OnLateUpdate();
    bool IsKillingMonster = false;  // one has fallen in this wave
};
