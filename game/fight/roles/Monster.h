#pragma once
// An enemy, built for a spawn of the map. Its level and attributes come from the map that is loaded.
#include "game/fight/roles/RoleBase.h"

class Monster2D;
struct ResMonsterData;

class Monster : public RoleBase {
public:
    static void Describe(Class<Monster>& c);

    Rec<ResMonsterData> resData;
    Ref<Monster2D> mons_2d;  // the spawn that placed it; may be empty
    std::string tags;        // of an elite or boss: the names of its fixed attribute sets, joined by "-"
    Vec3 spawnPos{0};

    float moveSpeed() const override;  // half of it outside a battle
    void Revive() override;
    void DieClean() override;
    void LegionReviveNotify();  // the fake-dead rise, all others go
    std::string resName() const override;

protected:
    void OnInit() override;
    void OnLoadDone() override;
    void OnUpdate() override;
    void DieHp() override;

private:
    void ComeBackStronger();
    void CountKill() const;
    void Drop();
};
