#pragma once
// Pets: kinds, talents, awakening, skins, skills and the relations between them.
#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"

namespace Res_Table {
class ResPetInfo;
class ResPetPropertyInfo;
class ResPetAwakenInfo;
class ResPetSkinInfo;
class ResPetSkillInfo;
class ResPetConnInfo;
}  // namespace Res_Table

struct ResPetData {
    static constexpr TableIdx table = TableIdx::cIdxPet;
    ResPetData(const Res_Table::ResPetInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name;
    std::string head_icon;
    std::uint32_t res_id;
    int quality, cost;
    List<std::uint32_t> skills;
    List<SGKeyValue> spc_talent_lst;  // id: talent, id2: weight in the draw
};

struct ResPetPropertyData {
    static constexpr TableIdx table = TableIdx::cIdxPetProperty;
    ResPetPropertyData(const Res_Table::ResPetPropertyInfo& row, Cells& cells);

    std::uint32_t id;
    int value_type;   // 1 base property, 2 ordinary talent, 3 special talent
    int mutex_group;  // talents of one group exclude each other; 0: no group
    LocalText name;
    std::string icon;
    std::string desc() const { return DescribeGroups(buffGroup); }
    GroupList buffGroup;
};

struct ResPetAwakenData {
    static constexpr TableIdx table = TableIdx::cIdxPetAwaken;
    ResPetAwakenData(const Res_Table::ResPetAwakenInfo& row, Cells& cells);

    int tier;
    int skillPos, skillLv;  // which skill, counted from 1, gets which level; 0: none
    int addTalentNum;
    int extraBonus;
    LocalText desc;
};

struct PetSkinData {
    int index;  // its place in the pet's list
    std::uint32_t model_id;
    bool default_unlock;
    int unlock_type;  // 1: awakening unlocks it
    int awaken_tier;
    LocalText name;
    std::string icon;
};

struct ResPetSkinData {
    static constexpr TableIdx table = TableIdx::cIdxPetSkin;
    ResPetSkinData(const Res_Table::ResPetSkinInfo& row, Cells& cells);
    void Combine(const Res_Table::ResPetSkinInfo& row, Cells& cells);

    std::uint32_t pet_id;
    List<PetSkinData> skins;
};

struct PetSkillData {
    std::uint32_t skill_id;
    LocalText desc;
};

struct ResPetSkillData {
    static constexpr TableIdx table = TableIdx::cIdxPetSkill;
    ResPetSkillData(const Res_Table::ResPetSkillInfo& row, Cells& cells);
    void Combine(const Res_Table::ResPetSkillInfo& row, Cells& cells);

    std::uint32_t pet_id;
    List<PetSkillData> skills;
};

struct ResPetConnData {
    static constexpr TableIdx table = TableIdx::cIdxPetConn;
    ResPetConnData(const Res_Table::ResPetConnInfo& row, Cells& cells);

    std::uint32_t id;
    List<std::uint32_t> pet_ids;
    LocalText conn_name;
    List<SGReward> rewards;
};
