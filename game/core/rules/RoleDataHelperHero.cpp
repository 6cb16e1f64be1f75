/*
 * Builds the attributes of a hero and the starting values of every role. CalculateTableAttr fills
 * the base set from the hero's table rows, CalHeroGrouplist gathers groups from slots, pets,
 * titles, talents and the monster book, and CalHeroAttr combines them into a CAttr and converts
 * the result. CalMonsterAffixs is the shorter way for monsters, without tags or buffs. Table
 * groups are shared, so values are changed only in copies.
 */
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/MonsterBook.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/types/Lists.h"
#include "game/core/types/SGAttrData.h"
#include "twins/account.h"
#include "twins/maps.h"

namespace {
constexpr std::uint32_t groupsOfEveryHero = 10001;                            // row of the fixed attributes
constexpr std::uint32_t firstCurseAfter = 116000, secondCurseAfter = 121000;  // maps of the main line
constexpr int weaponSlot = int(ItemSlot::E_Weapon);

Rec<ResGroupData> MakeGroup(SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore = false) {
    auto group = Rec<ResGroupData>::Make();
    group->id = std::uint32_t(id);
    group->value = value;
    group->valueType = valueType;
    group->is_more = isMore;
    return group;
}

// A hero gets this from the weapon slot in AddSlot, or from CalHeroGrouplist when no weapon is
// worn.
Rec<ResGroupData> BaseAttackSpeed() { return MakeGroup(SGAttrEnum::E_atkSpeed, 1, BuffValueEnum::E_Fixed); }

bool IsWorn(const Rec<SGItemOneCS>& item) { return item && item->id != 0; }

// Call it only for a slot with a worn item, since slot.one is dereferenced unchecked. Gems go
// straight into the hero's list, so percentages for the piece alone don't reach them.
void AddSlot(GroupList& groups, const SGRoleSlotDataCS& slot, const PlayerState& player) {
    for (std::uint32_t gem : slot.gem_lst)
        if (gem != 0)
            if (auto row = FindRow<ResGemData>("gem", gem)) Append(groups, row->buffGroup);
    GroupList own;  // percentages that act on the piece alone find its amounts here
    if (slot.slot == weaponSlot) own.push_back(BaseAttackSpeed());
    RoleDataHelper::CalEquipAffixsAttr(own, *slot.one);
    Append(groups, own);
    // The slot's own growth is added after the piece is finished, so the piece's percentages don't
    // raise it either. Level 0 adds nothing.
    const std::uint32_t level = player.GetRoleSlotEnhanceLv(slot.slot);
    auto growth = level ? AppHelper::GetSlotAttr(ItemSlot(slot.slot)) : nullptr;
    if (!growth) return;
    for (const auto& group : growth->buffGroup)
        if (group->id != 0) RoleDataHelper::CombineAddKV(groups, group, group->GrownValue(int(level)), false);
}

void AddPets(GroupList& groups, const PlayerState& player) {
    for (const SGKeyValue& bonus : player.PetAdd()) {
        auto property = bonus.value != 0 ? FindRow<ResPetPropertyData>("pet property", bonus.id) : nullptr;
        if (!property) continue;
        // The row only names the attributes; the amount is the player's summed bonus. As
        // multipliers these are not summed with ordinary percentages.
        for (const auto& group : property->buffGroup)
            groups.push_back(MakeGroup(SGAttrEnum(group->id), bonus.value, BuffValueEnum::E_Percent, true));
    }
}

void AddTitles(GroupList& groups, const PlayerState& player) {
    for (const auto& title : player.GetTitleData()) {
        auto row = title->id ? FindRow<ResTitleData>("title", title->id) : nullptr;
        if (!row) continue;
        Append(groups, row->buffGroup);
        // An owned title gives its buffGroup at any time, but its equipGroup only while worn. A
        // nonzero nb_title lifts that condition, though not for a ranked hero.
        if (title->is_wear || (row->data.nb_title != 0 && !player.IsRanked())) Append(groups, row->equipGroup);
    }
}

void AddTalents(GroupList& groups, const PlayerState& player) {
    for (const auto& talent : player.GetTalentPageUselst())
        if (talent->id != 0)
            if (auto row = FindRow<ResTalentData>("talent", talent->id)) Append(groups, row->buffGroup);
}

void AddMonsterBook(GroupList& groups, const PlayerState& player) {
    auto book = player.MonsterBookRecord();
    if (!book) return;
    std::map<std::uint32_t, int> levels;
    // Cards of level 0 give nothing. For a card listed twice the first entry with a level counts,
    // as try_emplace doesn't overwrite.
    for (const auto& entry : book->list)
        if (entry->lv > 0) levels.try_emplace(entry->chip_id, entry->lv);
    const List<Rec<SGKeyValue>>& chosen = player.GetmbLockList();
    if (levels.empty() || chosen.empty()) return;
    // Monsters that share a card each add their groups at that card's level. Groups that the
    // player hasn't chosen on the page are left out, and equal kinds are summed.
    for (const auto& monster : MonsterBook::GetmonsterbookList()) {
        auto level = levels.find(monster->data.chip_id);
        if (level == levels.end()) continue;
        for (const auto& group : monster->buffGroup)
            if (PlayerState::IsChosen(chosen, *group))
                RoleDataHelper::CombineAddKV(groups, group, group->Getvalue(level->second, 1), false);
    }
}

// Weapons without a tag of their own give 0, which callers must test for and not add to a tag
// list.
int TagOf(EquipType weapon) {
    switch (weapon) {
        case EquipType::E_Sword:
            return int(SGTagEnum::E_TagSword);
        case EquipType::E_Bow:
            return int(SGTagEnum::E_TagBow);
        case EquipType::E_Rod:
            return int(SGTagEnum::E_TagWand);
        default:
            return 0;
    }
}

// Monsters of the later stages of a map line.
struct StageBoost {
    // Health is a factor, the other two are added: {3, 20, 20} turns 1000 hp into 3000 and a fire
    // defence of 10 into 30. Dark defence is not raised.
    float hp, elementDef, sureHit;
};
void Boost(SGAttrInfo& attr, const StageBoost& boost) {
    attr.hp *= boost.hp;
    for (float* def : {&attr.fireDef, &attr.iceDef, &attr.lightningDef}) *def += boost.elementDef;
    attr.matkCantBeAvioded += boost.sureHit;
}
}  // namespace

void RoleDataHelper::CalculateTableAttr(SGAttrInfo& base, const SGRolePlayerOneCS& role, const PlayerState& player) {
    // Starts from an empty set, so a hero or row that isn't found leaves only the values of
    // InitAttrBase and the loss below.
    base = {};
    auto hero = FindRow<ResHeroData>("hero", role.hero_id);
    auto row = hero ? FindRow<ResAttrData>("attribute row", hero->data.base_attr) : nullptr;
    // Without a growth row the base attributes are the same at each player level.
    auto growth = row && row->grow_id ? FindRow<ResAttrData>("attribute row", row->grow_id) : nullptr;
    if (growth)
        SGAttrData::CalTabAttr(base, row->attr, growth->attr, int(player.GetLevel()));
    else if (row)
        base = row->attr;
    // Must follow the table values: assigning the row replaces the whole set and would wipe these
    // defaults.
    InitAttrBase(base, false);
    // The elements bite harder in the later parts of the main line.
    const std::uint32_t map = player.GetMainMapId();
    // Map 116000 itself costs nothing, 116001 costs 30, and from 121001 on the two parts add up to
    // 65. Defences may fall below 0 here.
    const float lost = (map > firstCurseAfter ? 30.f : 0.f) + (map > secondCurseAfter ? 35.f : 0.f);
    for (float* def : {&base.fireDef, &base.iceDef, &base.lightningDef, &base.darkDef}) *def -= lost;
}

// Overwrites these fields whatever they held, so run it before adding bonuses to them.
void RoleDataHelper::InitAttrBase(SGAttrInfo& attr, bool isMonster) {
    attr.protectTime = 2;
    attr.bloodDur = attr.poisonDur = attr.burnDur = 1;
    attr.repeatCount = 1;
    attr.hpReplyRatePt = attr.mpReplyRatePt = 100;
    attr.hpSuckReplyPt = attr.mpSuckReplyPt = 20;
    attr.damBearPt = attr.fireBearPt = attr.iceBearPt = attr.lightningBearPt = 100;
    attr.fogSpreadSpeed = 0.05f;
    attr.ballRedMax = attr.ballGreenMax = attr.ballBlueMax = 3;
    attr.fireDefLimit = attr.iceDefLimit = attr.lightningDefLimit = attr.darkDefLimit = isMonster ? 95 : 75;
    if (!isMonster) return;
    // Monsters take their stage from the loaded map of the current player, so Current throws if
    // nobody plays. A map without a row counts as stage 1, with no boost.
    auto map = GetRecordById<ResMapData>(PlayerState::Current().GetSceneMapId());
    const int stage = map ? map->data.map_stage : 1;
    if (stage == 2) Boost(attr, {3, 20, 20});
    // The two boosts exclude each other: stage 3 and above has 8 times the health, not 3 times 8.
    if (stage > 2) Boost(attr, {8, 40, 30});
}

// Appends to the list without clearing it, so hand in an empty one for a rebuild; otherwise the
// sources count twice.
void RoleDataHelper::CalHeroGrouplist(GroupList& groups, const SGRolePlayerOneCS& role, const PlayerState& player) {
    const bool hasWeapon = std::any_of(role.slot_lst.begin(), role.slot_lst.end(),
                                       [](const auto& slot) { return slot->slot == weaponSlot && IsWorn(slot->one); });
    if (!hasWeapon) groups.push_back(BaseAttackSpeed());
    if (!player.IsRanked())
        if (auto row = FindRow<ResAttrFixedData>("fixed attributes", groupsOfEveryHero)) Append(groups, row->buffGroup);
    for (const auto& slot : role.slot_lst)
        if (IsWorn(slot->one)) AddSlot(groups, *slot, player);
    AddPets(groups, player);
    AddTitles(groups, player);
    AddTalents(groups, player);
    AddMonsterBook(groups, player);
    // A ranked hero ends here without a skin, just as he skipped the groups of every hero above.
    if (player.IsRanked()) return;
    const std::uint32_t skin = player.GetCurrentRoleSkinID();
    if (auto row = skin ? FindRow<ResHeroSkinData>("skin", skin) : nullptr) Append(groups, row->buffGroup);
}

// Give it a list with this piece's groups alone, as AddSlot does. The search for flat amounts
// below goes through the whole list and would otherwise raise those of another piece.
void RoleDataHelper::CalEquipAffixsAttr(GroupList& groups, const SGItemOneCS& item) {
    GroupList own;
    for (const auto* lines : {&item.fixed_attr, &item.equip_attr, &item.wash_attr}) {
        for (const Rec<SGKeyValue>& line : *lines) {
            auto group = AppHelper::GetEquipBuffGroupCache(line->id, line->id2);
            // Only plain attributes count: groups that wait for a trigger, or whose id stands for
            // something else, are left out.
            if (!group || group->trigger != SGTriggerEnum::E_none ||
                AppHelper::GetTriggerIdEnum(group->id) != TriggerIdEnum::E_TriggerAttr)
                continue;
            // The value is the one rolled on the item, not the table's. Percentages of one kind
            // for this piece are summed first, so 10 and 20 give a factor of 1.3, not 1.32.
            CombineAddKV(group->equip_only ? own : groups, group, line->value, false);
        }
    }
    // A percentage for this piece alone raises its first flat amount of that attribute.
    for (std::size_t i = own.size(); i-- > 0;) {
        const ResGroupData& scale = *own[i];
        if (scale.valueType == BuffValueEnum::E_Fixed) continue;
        auto amount = std::find_if(groups.begin(), groups.end(), [&](const auto& group) {
            // Only copies are scaled, since a group without frompool may be shared with the
            // tables.
            return group->frompool && group->id == scale.id && group->valueType == BuffValueEnum::E_Fixed;
        });
        // A flat amount of 200 with a scale of 30 becomes 260. Without a matching amount the
        // percentage has no effect.
        if (amount != groups.end()) (*amount)->value *= 1 + scale.value * 0.01f;
    }
}

List<int> RoleDataHelper::GetheroTags(const SGRolePlayerOneCS& role) {
    List<int> tags{int(SGTagEnum::E_TagRole)};
    if (const int weapon = TagOf(PlayerState::WeaponTypeOf(role))) tags.push_back(weapon);
    return tags;
}

// Puts the skill tag and the weapon's tag before the skill's own, so affixes tied to the weapon
// type can reach the skill.
List<int> RoleDataHelper::GetskillTags(std::span<const int> skillTags, const SGRolePlayerOneCS& role) {
    List<int> tags{int(SGTagEnum::E_TagSkill)};
    if (const int weapon = TagOf(PlayerState::WeaponTypeOf(role))) tags.push_back(weapon);
    tags.insert(tags.end(), skillTags.begin(), skillTags.end());
    return tags;
}

void RoleDataHelper::CalHeroAttr(CAttr& attr, const GroupList& groups, const SGRolePlayerOneCS& role,
                                 const BattleRole* hero) {
    // An empty list also skips the conversion and with it CalattrFinal, so attr stays as the
    // caller set it up.
    if (groups.empty()) return;
    const List<int> tags = GetheroTags(role);
    attr.CombineAffix(groups, tags);
    ConvertAffixsToAttr(attr, 0, tags, hero);
}

void RoleDataHelper::CalMonsterAffixs(CAttr& attr, const GroupList& groups) {
    if (groups.empty()) return;
    // Monsters pass no tags and no role, so the buff bonuses in ConvertAffixsToAttr don't apply to
    // them.
    attr.CombineAffix(groups, {});
    ConvertAffixsToAttr(attr, 0, {}, nullptr);
}
