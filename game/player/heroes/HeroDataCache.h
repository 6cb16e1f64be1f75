#pragma once
// The final attributes of one suit and of each skill that it uses, worked out once for pages and combat. A rebuild
// works in place: whoever holds a `cattr` or a SkillCache sees the new values.
//
//     HeroDataCache cache(net.GetRolePlayer());  cache.ReloadHero(false, fight);  cache.GetSkillData(id)->DPS;
#include <array>

#include "game/core/rules/CAttr.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/ResGroupData.h"

template <class T>
class Class;
class BattleRole;
struct ResHeroData;
struct ResSkillData;
struct ResSkillStoneData;
struct SGPetOneCS;

// What the map and the fight add to a hero. The caches that pages build have none of it.
struct HeroInFight {
    List<Rec<SGKeyValue>> mapAffixes;  // of the loaded map, those aimed at the hero
    const BattleRole* hero = nullptr;  // only read during the rebuild; without him nothing below counts
    GroupList casting;                 // of skills being cast: his own self buffs, his side's friend buffs
    List<Rec<SGPetOneCS>> pets;        // the deployed ones
    GroupList buffs;                   // of his affix buffs, the newest first
    std::array<int, 3> balls{};        // how many red, green and blue ball buffs he has
};

class SkillCache {
public:
    static void Describe(Class<SkillCache>& c);
    // `suit` answers for the suit that uses the skill.
    void InitData(const Rec<SGSkillDetailDataCS>& one, const PlayerState& suit);
    void Updateattr(const GroupList& heroAffixs, const SGAttrInfo& tableAttr, const SGRolePlayerOneCS& role,
                    const BattleRole* hero);
    void CalSkill();  // the figures below, from the final attributes
    void CalDPS();
    void GetRangePrecent();
    bool IsContain(std::uint32_t assitSkillId) const { return assitSkill.Contains(assitSkillId); }
    const SGAttrInfo& attrData() const { return cattr->data; }

    std::uint32_t id = 0;  // the main skill
    Rec<SGSkillDetailDataCS> skillCS;
    List<std::uint32_t> assitSkill;  // the assists that suit it
    GroupList skillAffixs;           // its own groups and those of its assists
    List<int> tagList;
    Rec<CAttr> cattr = CAttr::Getnew();
    Rec<ResSkillStoneData> stoneResData;  // both are absent for a skill that is in no table
    Rec<ResSkillData> resData;
    float rangePt = 0, mpUse = 0, mpStay = 0;
    std::uint64_t HURT = 0;  // one hit, not critical
    std::uint64_t DPS = 0;   // to one enemy right before him
};

class HeroDataCache {
public:
    // A suit of the player, in use or not; with `serverData` the current suit of that ranked player instead. Without
    // any suit the cache is empty: all attributes are 0 and it has no skills.
    explicit HeroDataCache(Rec<SGRolePlayerOneCS> data, Rec<SGRankRoleOneCS> serverData = {});
    static void Describe(Class<HeroDataCache>& c);

    void ReloadHero(bool reload, const HeroInFight& fight = {});  // `reload`: for the suit that is in use now
    void ReloadByOutSourceData(Rec<SGRankRoleOneCS> data);
    void ReloadSkill(const BattleRole* hero = nullptr);  // only the skills, against the hero's groups as they are

    // Several pieces may hold one skill: the one with more assists counts, then the one on Auto. None without any.
    Rec<SkillCache> GetSkillData(std::uint32_t skillId) const;
    Rec<SkillCache> GetSkillData(const Rec<SGSkillDetailDataCS>& skillCS) const;
    Rec<SkillCache> GetSkillDataBySlot(int slot) const;
    const SGAttrInfo& roleAttr() const { return cattr->data; }

    static void Getmap(GroupList& groups, const HeroInFight& fight);
    static void GetBuffHoleAffix(GroupList& groups, const HeroInFight& fight);
    static void GetBallBuff(GroupList& groups, const HeroInFight& fight);

    Rec<SGRolePlayerOneCS> roleCS;
    Rec<CAttr> cattr = CAttr::Getnew();
    SGAttrInfo tableAttr;  // before any group
    GroupList heroAffixs;
    List<Rec<SkillCache>> skillList;  // the base attack first
    Rec<ResHeroData> tab;

private:
    void LoadHeroData(const HeroInFight& fight);
    const PlayerState& Player() const;
    Rec<RankedPlayer> m_ranked;
};
