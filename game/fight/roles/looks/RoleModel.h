#pragma once
// What the hero looks like: the skin below his root, and the weapon and other models that hang on it.
#include "game/fight/roles/RoleBase.h"

class ClothCombine;
class WeaponPos;

class RoleModel : public RoleComponent {
public:
    using RoleComponent::RoleComponent;
    Ref<GopoolRes> modelRes;
    std::uint32_t modelId = 0;  // the skin that is shown

    void ChangeModel(std::uint32_t skinId);
    void Clean();
};

struct Cloth {  // a piece of equipment that is shown
    int id = 0, slot = 0;
    E_RolePos epos = E_RolePos::E_Weapon;
    Ref<GopoolRes> res = {};
};

class RoleCloth : public RoleComponent {
public:
    explicit RoleCloth(RoleBase& hero);
    std::uint32_t weaponId = 0;  // the resource of the weapon that is shown
    Ref<WeaponPos> weaponPos;

    bool SwitchWeapon();  // shows the one in the weapon slot; whether that is another model
    const Cloth& GetWeaponByWeaponType() const { return weaponCloth; }
    // Hangs a model on one of his anchors, and answers that.
    Ref<Node> SetWeaponEPos(Ref<GopoolRes> model, E_RolePos anchor) const;
    void SetFirePos(const Cloth& weapon);  // his shots leave from this weapon, or from his body

    void ChangeEquip(int itemSlot, int equipId);  // 0 takes it off
    const Cloth* GetEquipBySlot(int slot) const;
    const Cloth* GetEquipById(int id) const;
    bool IsContainEquip(int id) const { return GetEquipById(id); }
    void CreateLifeWeapon(int equipId);  // a tool beside the weapon
    void DestroyLifeWeapon() { CreateLifeWeapon(0); }

    void BuildCloths(const List<int>& ids);  // merges these parts into one mesh, unless all are in it
    bool IsContainCombineCloth(int id) const { return combineCloth.Contains(id); }
    void Clean();

private:
    void Wear(Cloth& cloth, int equipId);
    void Rehang(bool parked);
    Cloth weaponCloth, lifeWeapon;
    List<Cloth> ePosCloth;
    List<int> combineCloth;
    Ref<ClothCombine> combine;
};
