#pragma once
// A place where monsters come into the world. At each wave its policy decides whether one comes, which, of what rank
// and how born; RoleManager builds it below this node. Its monster calls Clean when the corpse is gone, and on maps
// with a `spawn_duration` another follows.
#include "game/core/types/TableEnums.h"
#include "game/fight/maps/placed/Plant2D.h"

struct SpawnPolicy;

class Monster2D : public Plant2D {
public:
    static void Describe(Class<Monster2D>& c);
    Monster2D();
    void JoinMap() override;
    void Respawn();

    int spawn_rate = 20;   // a monster comes when a roll from 1 to 99 is below it
    bool IsSpawn = false;  // the last roll passed
    MonsterTypeEnum monsterType = MonsterTypeEnum::E_Normal;
    MonsterBornEnum impactType = MonsterBornEnum::E_MonsterBornMap;

protected:
    explicit Monster2D(const SpawnPolicy& policy) : policy(policy) {}
    bool OnCheckPlant() override;
    std::uint32_t GetPlantID() override;
    void OnPlant(std::uint32_t id) override;
    void OnClear2D() override;

private:
    const SpawnPolicy& policy;
};

// The other spawns differ only in their policy.
class MonsterElite2D : public Monster2D {
public:
    static void Describe(Class<MonsterElite2D>& c);
    MonsterElite2D();
};

class MonsterActivity2D : public Monster2D {  // the year monster
public:
    static void Describe(Class<MonsterActivity2D>& c);
    MonsterActivity2D();
};

class Boss2D : public Monster2D {
public:
    static void Describe(Class<Boss2D>& c);
    Boss2D();
    void JoinMap() override;
};

class MonsterBox2D : public Monster2D {  // a guard of the box above it; none comes before that is opened
public:
    static void Describe(Class<MonsterBox2D>& c);
    MonsterBox2D();
    void JoinMap() override;
};
