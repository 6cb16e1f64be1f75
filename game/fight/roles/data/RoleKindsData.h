#pragma once
// Where each kind of role gets its attributes.
#include "game/fight/roles/data/RoleData.h"

class Monster;

// Shares the attributes that RoleSys computes. A new level refills him.
class HeroData : public RoleData {
public:
    using RoleData::RoleData;
    void BuildData() override;
    void ReBuildData() override;
};

// Three layers: the table row of its level, the affixes of its row, map and box, and its buffs. A rebuild renews only
// the last, and keeps its HP.
class MonsterData : public RoleData {
public:
    explicit MonsterData(Monster& monster);
    SGAttrInfo attrTab;
    float num = 0, dropExp = 0, dropNum = 0, dropRate = 0;  // percent, from affixes

    void BuildData() override;
    void ReBuildData() override;

private:
    void ReadTableRow();
    void AddFixedSets();
    void AddMapAffixes();
    void AddAffix(const SGKeyValue& affix);
    void AddTuning();
    Monster& m_monster;
};

// One table row, a share of the hero's attributes, its talents and its running skills. Every rebuild refills it.
class PetData : public RoleData {
public:
    using RoleData::RoleData;
    SGAttrInfo attrTab;

    void BuildData() override;
    void ReBuildData() override;

private:
    void Inherit();
    void AddTalents();
};
