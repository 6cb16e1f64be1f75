#pragma once
// What the rules ask about a player. The authority answers for the one who plays, a RankedPlayer for another player's
// hero from the rank list, tests for whoever they need. They hand in the records; what is read from them stands here
// once.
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
    // The one who plays. Asking while nobody does is an error.
    static const PlayerState& Current();
    static void SetCurrent(const PlayerState* state);

    // The records. An absent one reads as empty.
    virtual std::uint32_t GetLevel() const = 0;
    virtual Rec<SGRolePlayerCS> RolePlayerRecord() const = 0;
    virtual Rec<SGAccountDataCS> AccountRecord() const = 0;
    virtual Rec<SGTalentTreeCS> TalentRecord() const = 0;
    virtual Rec<SGMonsterBookCS> MonsterBookRecord() const = 0;
    virtual Rec<SGMapCS> MapRecord() const = 0;

    // What other rules work out from them.
    virtual std::int64_t GetNum(std::uint32_t itemId) const = 0;  // coins and diamonds by their item ids too
    virtual List<SGKeyValue> PetAdd() const = 0;                  // pet property and the pets' summed bonus to it
    virtual bool CheckIsInSwapActivity(std::uint32_t version) const = 0;
    virtual std::uint32_t GetSceneMapId() const = 0;  // the map that is loaded
    struct Yield {
        std::int64_t exp = 0, coin = 0;  // an hour
    };
    virtual Yield GetBestYield() const = 0;          // of the best map while away; 0 without one
    virtual int GetVersionMonsterLimit() const = 0;  // highest level of monsters and affixes
    // Another player's hero is compared without pets, skin and the groups that every hero of the game has.
    virtual bool IsRanked() const = 0;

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

// A player who owns nothing and stands on no map: the base of those who have only some of the records.
class EmptyPlayer : public PlayerState {
public:
    std::uint32_t GetLevel() const override { return 1; }
    Rec<SGRolePlayerCS> RolePlayerRecord() const override { return {}; }
    Rec<SGAccountDataCS> AccountRecord() const override { return {}; }
    Rec<SGTalentTreeCS> TalentRecord() const override { return {}; }
    Rec<SGMonsterBookCS> MonsterBookRecord() const override { return {}; }
    Rec<SGMapCS> MapRecord() const override { return {}; }
    std::int64_t GetNum(std::uint32_t) const override { return 0; }
    List<SGKeyValue> PetAdd() const override { return {}; }
    bool CheckIsInSwapActivity(std::uint32_t) const override { return false; }
    std::uint32_t GetSceneMapId() const override { return GetMainMapId(); }
    Yield GetBestYield() const override { return {}; }
    int GetVersionMonsterLimit() const override { return 495; }
    bool IsRanked() const override { return false; }
};

// Another player's hero, from the records that the rank list delivers. He has no bag, no pets and no activities.
class RankedPlayer : public EmptyPlayer {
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
