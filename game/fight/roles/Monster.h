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
    Vec3 spawnPos{0};

    float moveSpeed() const override;  // half of it outside a battle
    void Revive() override;
    void DieClean() override;
    void LegionReviveNotify();  // the fake-dead rise, all others go
    std::string resName() const override;
    const List<std::uint32_t>& GetRankSets() const;  // of fixed attributes; empty but for an elite or boss
    std::string tags() const;                        // their names, joined by "-"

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
