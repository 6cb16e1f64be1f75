/*
 * Works out the final attributes of a suit and then those of each skill it uses, in that order,
 * because the skills are built on the hero's groups and table attributes. A rebuild starts in
 * ReloadHero, which settles the suit and hands over to LoadHeroData; that fills tableAttr, then
 * heroAffixs, then the hero's sums, and ends with ReloadSkill. Each SkillCache first takes its
 * record in InitData and then its numbers in Updateattr. Player data comes from the ranked player
 * held in the cache or, without one, from the current player.
 */
#include "game/player/heroes/HeroDataCache.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Calculator.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Skills.h"
#include "game/player/CNetSys.h"
#include "game/player/heroes/StrikesOfCast.h"
#include "twins/heroes.h"

namespace {
constexpr std::uint32_t firstBallRow = 1001;  // of the fixed attributes: red, then green and blue

// A player as if he had changed to one of his suits.
class InSuit : public PlayerState {
public:
    // The player is held by reference, so an InSuit must not outlive it. Here it is a local of one
    // rebuild step.
    InSuit(const PlayerState& player, Rec<SGRolePlayerOneCS> suit) : player(player), suit(std::move(suit)) {}
    // The one answer that differs: rules that ask the player for his suit get this one, even while
    // he has another in use. The answers below are passed on unchanged.
    Rec<SGRolePlayerOneCS> GetRolePlayer() const override { return suit; }

    std::uint32_t GetLevel() const override { return player.GetLevel(); }
    Rec<SGRolePlayerCS> RolePlayerRecord() const override { return player.RolePlayerRecord(); }
    Rec<SGAccountDataCS> AccountRecord() const override { return player.AccountRecord(); }
    Rec<SGTalentTreeCS> TalentRecord() const override { return player.TalentRecord(); }
    Rec<SGMonsterBookCS> MonsterBookRecord() const override { return player.MonsterBookRecord(); }
    Rec<SGMapCS> MapRecord() const override { return player.MapRecord(); }
    std::int64_t GetNum(std::uint32_t itemId) const override { return player.GetNum(itemId); }
    List<SGKeyValue> PetAdd() const override { return player.PetAdd(); }
    bool CheckIsInSwapActivity(std::uint32_t version) const override { return player.CheckIsInSwapActivity(version); }
    std::uint32_t GetSceneMapId() const override { return player.GetSceneMapId(); }
    Yield GetBestYield() const override { return player.GetBestYield(); }
    int GetVersionMonsterLimit() const override { return player.GetVersionMonsterLimit(); }
    bool IsRanked() const override { return player.IsRanked(); }

private:
    const PlayerState& player;
    Rec<SGRolePlayerOneCS> suit;
};

// Cuts off the fraction, so 12.9 gives 12. In C++ the conversion of a float outside the range of
// the integer type is undefined, hence both bounds; a NaN fails the comparison and gives 0 too.
std::uint64_t Whole(float value) {
    constexpr float greatest = 1.8e19f;  // that 64 bits hold
    return value > 0 ? std::uint64_t(std::min(value, greatest)) : 0;
}

// On average, as the fight rolls them. Calculator::CalDPSCritDam counts every strike as critical: by that a player
// would choose the wrong gems.
float WithCriticalHits(float damage, const SGAttrInfo& a) {
    // With damage 200, crit 25 and critDam 60 this is 200 * (1 + 0.25 * 0.6) = 230. Without the
    // clamp a chance above 100 would go on raising the average.
    return damage * (1 + std::clamp(a.crit, 0.f, 100.f) * 0.01f * a.critDam * 0.01f);
}

// The first match in list order, or null. The test gets a reference, so the list must hold no
// empty entry; ReloadSkill fills every place.
template <class Test>
Rec<SkillCache> FindSkill(const List<Rec<SkillCache>>& skills, Test test) {
    const auto found = std::ranges::find_if(skills, [&](const auto& skill) { return test(*skill); });
    return found == skills.end() ? nullptr : *found;
}
}  // namespace

void SkillCache::InitData(const Rec<SGSkillDetailDataCS>& one, const PlayerState& suit) {
    // The exchange stores the new id and returns the old one. Table rows and tags depend on the id
    // alone and are looked up only when it changes, while the record and its affixes are read on
    // each call, since the same skill can come with other assists.
    if (std::exchange(id, std::uint32_t(one->main)) != std::uint32_t(one->main)) {
        stoneResData = FindRow<ResSkillStoneData>("skill", id);
        resData = FindRow<ResSkillData>("skill", id);
        tagList = stoneResData ? stoneResData->tagList : List<int>();
    }
    skillCS = one;
    // The cache may have held another skill before, so its groups and assists go before the new
    // ones are read.
    skillAffixs.clear();
    assitSkill.clear();
    AppHelper::GetSkillAffixs(*one, skillAffixs, assitSkill, suit);
}

// InitData must have run, as id, tagList and skillAffixs come from it. The sums start from the
// table values, then take the hero's groups and the skill's own under the skill's tags; CalSkill
// comes last because it reads the finished result.
void SkillCache::Updateattr(const GroupList& heroAffixs, const SGAttrInfo& tableAttr, const SGRolePlayerOneCS& role,
                            const BattleRole* hero) {
    cattr->Init(tableAttr, [this](SGAttrInfo& base) { RoleDataHelper::GetskillTabAttr(base, id); });
    const List<int> tags = RoleDataHelper::GetskillTags(tagList, role);
    cattr->CombineAffix(heroAffixs, tags);
    cattr->CombineAffix(RoleDataHelper::GetSkillAttr(skillAffixs, false), tags);
    RoleDataHelper::CalSkillAttr(*cattr, id, tags, hero);
    CalSkill();
}

void SkillCache::CalSkill() {
    CalDPS();
    GetRangePrecent();
    mpUse = attrData().mpUse;
    mpStay = attrData().mpStayPt;
}

void SkillCache::CalDPS() {
    const SGAttrInfo& a = attrData();
    // One flag shuts out all three elements, dam and mDam have one each, and darkDam has none.
    // With dam 100, a forbidden mDam of 40, fireDam 20 and darkDam 10 the hit is 130.
    const float elements = a.eleDamForbid > 0 ? 0 : a.fireDam + a.iceDam + a.lightningDam;
    const float damage = (a.damForbid > 0 ? 0 : a.dam) + (a.mDamForbid > 0 ? 0 : a.mDam) + elements + a.darkDam;
    HURT = Whole(damage);
    // Reset before the early return, since a cache that is used again would otherwise keep the DPS
    // of its last skill. HURT stays valid even without a table row.
    DPS = 0;
    if (HURT == 0 || !resData) return;
    const ResSkillData::Row& row = resData->data;
    // The cool-down begins when the cast has ended. Haste shortens neither that nor the time in which a mark warns.
    const float warning = resData->indica.show ? resData->indica.duration : 0;
    // A loop with interval 0.5 at attack speed 2 strikes every 0.25 seconds. A cast with a warning
    // of 1, a duration of 1.2 at speed 1.5 and a cool-down of 3 takes 1 + 0.8 + 3 = 4.8 seconds.
    const float seconds =
        row.is_loop ? row.fire_interval / a.atkSpeed : warning + row.duration / a.atkSpeed + a.skillCD;
    const float strikes = row.is_loop ? 1 : StrikesOfCast(*resData, *cattr);
    // Uses the damage before rounding, not HURT. A time of 0 leaves DPS at 0 instead of dividing
    // by it.
    if (seconds > 0) DPS = Whole(strikes / seconds * WithCriticalHits(damage, a));
}

void SkillCache::GetRangePrecent() { rangePt = cattr->Sums().precent.range; }

HeroDataCache::HeroDataCache(Rec<SGRolePlayerOneCS> data, Rec<SGRankRoleOneCS> serverData) : roleCS(std::move(data)) {
    if (serverData)
        ReloadByOutSourceData(std::move(serverData));
    else
        ReloadHero(false);
}

const PlayerState& HeroDataCache::Player() const { return m_ranked ? *m_ranked : PlayerState::Current(); }

// Without a suit the results are emptied in place, so a holder of cattr sees zeros. A SkillCache
// handed out earlier leaves the list but keeps its last figures for whoever holds it.
void HeroDataCache::ReloadHero(bool reload, const HeroInFight& fight) {
    if (reload) roleCS = Player().GetRolePlayer();
    if (roleCS) return LoadHeroData(fight);
    tableAttr = {};
    cattr->Init(tableAttr);
    heroAffixs.clear();
    skillList.clear();
    tab = nullptr;
}

// m_ranked must be set before the reload, because Player() decides by it whose suit is fetched.
// Null data leads back to the current player.
void HeroDataCache::ReloadByOutSourceData(Rec<SGRankRoleOneCS> data) {
    m_ranked = data ? Rec<RankedPlayer>::Make(std::move(data)) : nullptr;
    ReloadHero(true);
}

// Needs a suit in roleCS. All groups must be in heroAffixs before CalHeroAttr, and ReloadSkill
// comes last since the skills combine the same list, with the map and fight groups in it.
void HeroDataCache::LoadHeroData(const HeroInFight& fight) {
    const InSuit suit(Player(), roleCS);
    tab = GetRecordById<ResHeroData>(roleCS->hero_id);
    RoleDataHelper::CalculateTableAttr(tableAttr, *roleCS, suit);
    heroAffixs.clear();
    RoleDataHelper::CalHeroGrouplist(heroAffixs, *roleCS, suit);
    Getmap(heroAffixs, fight);
    GetBuffHoleAffix(heroAffixs, fight);
    GetBallBuff(heroAffixs, fight);
    cattr->Init(tableAttr);
    RoleDataHelper::CalHeroAttr(*cattr, heroAffixs, *roleCS, fight.hero);
    ReloadSkill(fight.hero);
}

// The caches are used again by their position.
void HeroDataCache::ReloadSkill(const BattleRole* hero) {
    const InSuit suit(Player(), roleCS);
    const auto used = CNetSys::GetCurrentRoleUsedSkillLst(roleCS, true, true);
    // Surplus caches are dropped and new places start empty. A cache stands for a position, so
    // after a change of skills its holder may find another skill in it.
    skillList.resize(used.size());
    for (std::size_t i = 0; i < used.size(); ++i) {
        Rec<SkillCache>& skill = skillList[i];
        if (!skill) skill = Rec<SkillCache>::Make();
        skill->InitData(used[i], suit);
        skill->Updateattr(heroAffixs, tableAttr, *roleCS, hero);
    }
}

Rec<SkillCache> HeroDataCache::GetSkillData(std::uint32_t skillId) const {
    // Pairs compare by the number of assists first: two assists without Auto beat one with it. On
    // a tie the earlier skill stays, as only a greater rank replaces it.
    const auto rank = [](const SkillCache& skill) { return std::pair(skill.assitSkill.size(), skill.skillCS->isauto); };
    Rec<SkillCache> best;
    for (const Rec<SkillCache>& skill : skillList)
        if (skill->id == skillId && (!best || rank(*skill) > rank(*best))) best = skill;
    return best;
}

Rec<SkillCache> HeroDataCache::GetSkillData(const Rec<SGSkillDetailDataCS>& skillCS) const {
    return FindSkill(skillList, [&](const SkillCache& skill) { return skill.skillCS == skillCS; });
}

Rec<SkillCache> HeroDataCache::GetSkillDataBySlot(int slot) const {
    return FindSkill(skillList, [&](const SkillCache& skill) { return skill.skillCS->slot == slot; });
}

// Unlike the two functions below it asks for no hero, so the map's affixes count outside a fight
// too. The strength comes from the map's line, not from the table row.
void HeroDataCache::Getmap(GroupList& groups, const HeroInFight& fight) {
    for (const auto& line : fight.mapAffixes) {
        const auto affix = FindRow<ResMapAffixData>("map affix", line->id);
        if (affix && affix->buffGroup && affix->buffGroup->id != 0)
            RoleDataHelper::CombineAddKV(groups, affix->buffGroup, line->value, false);
    }
}

void HeroDataCache::GetBuffHoleAffix(GroupList& groups, const HeroInFight& fight) {
    if (!fight.hero) return;
    // A later value is summed into a group that is no table's, so those of skills and buffs join as copies.
    const auto append = [&](const GroupList& more) {
        // A group whose frompool is not set joins as it is, without a copy.
        for (const auto& group : more) groups.Add(group->frompool ? group->Clonenew() : group);
    };
    append(fight.casting);
    for (const auto& pet : fight.pets)
        for (const auto& [group, value] : PetRules::GetTalentGroups(*pet, SkillTargetTypeEnum::E_Friend))
            RoleDataHelper::CombineAddKV(groups, group, value, false);
    append(fight.buffs);
}

void HeroDataCache::GetBallBuff(GroupList& groups, const HeroInFight& fight) {
    if (!fight.hero) return;
    for (std::uint32_t colour = 0; colour < fight.balls.size(); ++colour) {
        const int count = fight.balls[colour];
        // Three buffs of colour 2 look up row 1001 + 2 = 1003 and add each of its groups at three
        // times its value. A colour without buffs is not looked up.
        const auto row = count > 0 ? FindRow<ResAttrFixedData>("fixed attributes", firstBallRow + colour) : nullptr;
        if (!row) continue;
        for (const auto& group : row->buffGroup)
            if (group->id != 0) RoleDataHelper::CombineAddKV(groups, group, group->value * float(count), false);
    }
}
