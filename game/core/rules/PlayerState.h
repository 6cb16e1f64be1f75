#pragma once
// What the rules ask about a player. The authority answers for the one who plays, a RankedPlayer for another player's
// hero from the rank list, tests for whoever they need. They hand in the records; what is read from them stands here
// once. Without any records it is a new player who owns nothing.
#include <cstdint>

#include "engine/base/Rec.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

struct ResGroupData;
struct SGAccountDataCS;
struct SGItemOneCS;
struct SGMapCS;
struct SGMonsterBookCS;
struct SGMonsterBookOneCS;
struct SGRankRoleOneCS;
struct SGRolePlayerCS;
struct SGRolePlayerOneCS;
struct SGRoleSlotDataCS;
struct SGSkillDataOneCS;
struct SGSkillDetailDataCS;
struct SGTalentOneCS;
struct SGTalentTreeCS;
struct SGTitleOneCS;

class PlayerState {
public:
    virtual ~PlayerState() = default;
    // The one who plays. Null sets a player who owns nothing.
    static const PlayerState& Current();
    static void SetCurrent(const PlayerState* state);

    // The records. An absent one reads as empty.
    virtual std::uint32_t GetLevel() const { return 1; }
    virtual Rec<SGRolePlayerCS> RolePlayerRecord() const { return {}; }
    virtual Rec<SGAccountDataCS> AccountRecord() const { return {}; }
    virtual Rec<SGTalentTreeCS> TalentRecord() const { return {}; }
    virtual Rec<SGMonsterBookCS> MonsterBookRecord() const { return {}; }
    virtual Rec<SGMapCS> MapRecord() const { return {}; }

    // What other rules work out from them.
    virtual std::int64_t GetNum(std::uint32_t itemId) const { return 0; }  // coins and diamonds by their item ids too
    virtual List<SGKeyValue> PetAdd() const { return {}; }  // pet property and the pets' summed bonus to it
    virtual bool CheckIsInSwapActivity(std::uint32_t version) const { return false; }
    virtual std::uint32_t GetSceneMapId() const { return GetMainMapId(); }  // the map that is loaded
    struct Yield {
        std::int64_t exp = 0, coin = 0;  // an hour
    };
    virtual Yield GetBestYield() const { return {}; }           // of the best map while away; 0 without one
    virtual int GetVersionMonsterLimit() const { return 495; }  // highest level of monsters and affixes
    // Another player's hero is compared without pets, skin and the groups that every hero of the game has.
    virtual bool IsRanked() const { return false; }

    // Read from the records.
    virtual Rec<SGRolePlayerOneCS> GetRolePlayer() const;  // the current one, or none
    Rec<SGRoleSlotDataCS> GetCurrentRoleSlotData(int slot) const;
    Rec<SGItemOneCS> GetCurrentSlotEquip(int slot) const;
    Rec<SGSkillDetailDataCS> GetCurrentRoleSlotSkillData(int slot) const;
    static EquipType WeaponTypeOf(const SGRolePlayerOneCS& role);  // of the piece in the weapon slot
    EquipType GetsCurrentRoleWeaponType() const;
    std::uint32_t GetCurrentRoleSkinID() const;
    std::uint32_t GetRoleSlotEnhanceLv(int slot) const;
    Rec<SGSkillDataOneCS> GetRoleUnLockedSkillDataReal(std::uint32_t skillId) const;
    // A skill that is not unlocked reads as one of level 0, but above level 75 as none.
    Rec<SGSkillDataOneCS> GetRoleUnLockedSkillData(std::uint32_t skillId) const;
    const List<Rec<SGTitleOneCS>>& GetTitleData() const;
    const List<Rec<SGTalentOneCS>>& GetTalentPageUselst() const;
    Rec<SGMonsterBookOneCS> GetmboneCS(std::uint32_t chipId) const;
    const List<Rec<SGKeyValue>>& GetmbLockList() const;  // groups chosen on the current page of the monster book
    bool Checkmb_lock(const ResGroupData& group) const;
    static bool IsChosen(const List<Rec<SGKeyValue>>& lockList, const ResGroupData& group);
    std::uint32_t GetMainMapId() const;
    int GetMainMapStage() const;  // 0 without a map
    std::uint32_t GetMainMapChapter() const;
    int GetCurMapWave() const;
    std::uint32_t GetEndlayer() const;  // the layer of the endless tower to play next
};

// Another player's hero, from the records that the rank list delivers.
class RankedPlayer : public PlayerState {
public:
    explicit RankedPlayer(Rec<SGRankRoleOneCS> data);
    std::uint32_t GetLevel() const override;
    Rec<SGRolePlayerCS> RolePlayerRecord() const override;
    Rec<SGAccountDataCS> AccountRecord() const override;
    Rec<SGTalentTreeCS> TalentRecord() const override;
    Rec<SGMonsterBookCS> MonsterBookRecord() const override;
    Rec<SGMapCS> MapRecord() const override;
    bool IsRanked() const override { return true; }

private:
    Rec<SGRankRoleOneCS> m_data;
};
