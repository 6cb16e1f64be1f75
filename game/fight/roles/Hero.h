#pragma once
// The player's fighter. He wears what the records say and follows their changes; his attributes are RoleSys's.
#include "game/fight/FightHold.h"
#include "game/fight/roles/RoleBase.h"

class BuffBase;
class Plant2D;
class RoleCloth;
class RoleFollow;
class RoleModel;
class RolePet;
class RoleWing;
class TitleBar2D;
struct ResHeroData;

class Hero : public RoleBase {
public:
    static void Describe(Class<Hero>& c);
    Hero();
    ~Hero() override;

    Rec<ResHeroData> tableData;
    List<int> combineCloths, equipCloths;  // parts and pieces that a ModelInfo shows on him
    std::unique_ptr<RolePet> m_rolePet;
    std::unique_ptr<RoleFollow> m_roleFollow;
    std::unique_ptr<RoleWing> m_roleWing;
    std::unique_ptr<RoleModel> m_roleModel;
    std::unique_ptr<RoleCloth> m_roleCloth;
    Ref<TitleBar2D> m_roleTitle;  // while he wears one

    void HeroRevive();  // back on his feet, and unhurt for a moment
    void OnUpdateWeapon();
    void OnUpdateTitle();
    void OnUpdatePet();
    void OnUpdateWing();
    void OnUpdateFollower();
    // Lays the bonuses that videos have earned on him, in place of those he had.
    void OnUpdateBuff();
    std::string resName() const override;

    // For scripts.
    void DropAdd(Ref<Plant2D> plant) { drops.Add(plant); }  // something on the ground that is his
    void DropRemove(Ref<Plant2D> plant);                    // collects it, if it is
    void ChangeBattleState();                               // into the battle or out of it, but not in a blow

protected:
    void OnInit() override;
    void OnLoadDone() override;
    void OnUpdate() override;
    void DieHp() override;
    void OnClearDone() override;

private:
    void GiveUp();
    FightHold fallen{FightHold::Owner::Fight};
    List<Ref<BuffBase>> adBuffs;
    List<Ref<Plant2D>> drops;
};
