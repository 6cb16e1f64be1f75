#pragma once
// The page of the hero in use: what he wears, his attributes or those of one of his skills, and the ways to his
// talents, titles, pets and fellow heroes. A slot has a red dot while something better waits for it.
#include <map>

#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class CAttr;
class UIRoleEquipView;
struct SGSkillDetailDataCS;

class RoleEquipSys : public PageSys<RoleEquipSys, UIRoleEquipView> {
public:
    RoleEquipSys();
    ~RoleEquipSys() override;
    static void Describe(Class<RoleEquipSys>& c);

    static void ClearEquipRed(int slot);  // 0: all of them
    static bool HasPieceForEmptySlot();   // in the bag
    static bool HasNewPiece();            // a better one that he has not seen on this page; walks the bag
    bool RoleEquipRed() const;
    void UpdateRed(const ItemBase& found);  // marks its slot, also past a restart, when it beats what is worn
    void UpdateRed();                       // looks through the bag; he has then seen what is better

    static Rec<ItemBase> GetSlotEquip(int slot);  // none for an empty slot
    SGAttrInfo GetAttr(SGAttrEnum id) const;      // the set that the page takes this attribute from
    static SGAttrInfo LevelMonsterAttr();
    static std::string GetBaseSkillIcon() { return "uis/uiskill/skill_none"; }

protected:
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void UpdateEquip();
    void UpdateSkill();
    void UpdateRoleAttr();
    void UpdateBaseAttr();
    void CheckRed();
    bool IsRed(int slot) const;
    void OpenSlot(int slot);
    void Choose(Rec<SGSkillDetailDataCS> skill);

    struct Seen {
        int guid = 0;
        std::uint32_t enhanceLv = 0;
    };
    std::map<int, Seen> lastSeen;         // by slot; kept from visit to visit, so that what changed since lights up
    List<int> betterInBag;                // slots
    Rec<SGSkillDetailDataCS> checkSkill;  // none: the hero himself
    Rec<CAttr> selectedAttr;
};
