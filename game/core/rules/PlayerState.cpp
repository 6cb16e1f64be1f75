/*
 * Answers questions about a player from the records that the virtual getters hand in. Most lookups
 * go down a chain: the role player at the record's index, the slot with a given number, then the
 * item or skills in it. An absent link passes on as none, 0 or an empty list, so callers need no
 * checks in between. RankedPlayer supplies the same records from one entry of the rank list.
 */
#include "game/core/rules/PlayerState.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/LogOnce.h"
#include "twins/account.h"
#include "twins/maps.h"
#include "twins/rank.h"

namespace {
// Not owned: whoever calls SetCurrent keeps the object alive for as long as it is set. Setting
// null makes Current throw again.
const PlayerState* current = nullptr;

// The entry at an index from a save file, or none.
template <class T>
Rec<T> At(const List<Rec<T>>& list, int index, std::string_view what) {
    // The test for negatives comes before the cast, which would turn -1 into a huge index.
    if (index >= 0 && index < list.Count()) return list[std::size_t(index)];
    // An empty list gives none silently; only a wrong index into a list with entries is logged.
    if (!list.empty()) LogOnce("there is no {0} {1}", what, index);
    return {};
}

template <class T, class Test>
Rec<T> Find(const List<Rec<T>>& list, Test test) {
    // The first match wins, so a later duplicate of a slot, skill or card is not seen. Entries are
    // dereferenced as they come, so the lists must hold no null ones.
    for (const Rec<T>& one : list)
        if (test(*one)) return one;
    return {};
}

// Goes through the player it is given, not Current, so stage and chapter also work for a hero of
// the rank list.
Rec<ResMapData> MainMap(const PlayerState& player) { return GetRecordById<ResMapData>(player.GetMainMapId()); }
}  // namespace

const PlayerState& PlayerState::Current() {
    if (!current) throw Error("nobody plays");
    return *current;
}
void PlayerState::SetCurrent(const PlayerState* state) { current = state; }

Rec<SGRolePlayerOneCS> PlayerState::GetRolePlayer() const {
    auto record = RolePlayerRecord();
    return record ? At(record->roleplayers, record->index, "role player") : nullptr;
}

Rec<SGRoleSlotDataCS> PlayerState::GetCurrentRoleSlotData(int slot) const {
    auto role = GetRolePlayer();
    return role ? Find(role->slot_lst, [&](const SGRoleSlotDataCS& one) { return one.slot == slot; }) : nullptr;
}

Rec<SGItemOneCS> PlayerState::GetCurrentSlotEquip(int slot) const {
    auto data = GetCurrentRoleSlotData(slot);
    return data ? data->one : nullptr;
}

Rec<SGSkillDetailDataCS> PlayerState::GetCurrentRoleSlotSkillData(int slot) const {
    auto data = GetCurrentRoleSlotData(slot);
    return data ? data->skill_lst : nullptr;
}

// An absent slot, an empty one, an item id of 0 and an item without equipment data all end as
// E_Nil.
EquipType PlayerState::WeaponTypeOf(const SGRolePlayerOneCS& role) {
    auto slot = Find(role.slot_lst, [](const SGRoleSlotDataCS& one) { return one.slot == int(ItemSlot::E_Weapon); });
    auto equip = slot && slot->one && slot->one->id ? AppHelper::GetEquipData(slot->one->id) : nullptr;
    return equip ? equip->equipType : EquipType::E_Nil;
}

EquipType PlayerState::GetsCurrentRoleWeaponType() const {
    auto role = GetRolePlayer();
    return role ? WeaponTypeOf(*role) : EquipType::E_Nil;
}

std::uint32_t PlayerState::GetCurrentRoleSkinID() const {
    auto role = GetRolePlayer();
    return role ? role->skin_id : 0;
}

// Slots count from 1 but the list from 0: slot 3 reads slotLevel[2]. A slot outside the list has
// level 0.
std::uint32_t PlayerState::GetRoleSlotEnhanceLv(int slot) const {
    auto record = RolePlayerRecord();
    return record && slot >= 1 && slot <= record->slotLevel.Count() ? record->slotLevel[std::size_t(slot - 1)] : 0;
}

Rec<SGSkillDataOneCS> PlayerState::GetRoleUnLockedSkillDataReal(std::uint32_t skillId) const {
    auto record = RolePlayerRecord();
    return record ? Find(record->get_skill, [&](const SGSkillDataOneCS& one) { return one.id == skillId; }) : nullptr;
}

// The loan holds up to and including lastLevelOnLoan. The blank is made anew on each call and
// stands in no record, so a change to it is not kept; use GetRoleUnLockedSkillDataReal to tell
// whether a skill is really unlocked.
Rec<SGSkillDataOneCS> PlayerState::GetRoleUnLockedSkillData(std::uint32_t skillId) const {
    auto unlocked = GetRoleUnLockedSkillDataReal(skillId);
    if (unlocked || GetLevel() > SkillSteps::lastLevelOnLoan) return unlocked;
    auto blank = Rec<SGSkillDataOneCS>::Make();
    blank->id = skillId;
    return blank;
}

// The static empty list gives the reference something to point to when there is no record.
// Otherwise it points into the player's record, so don't hold it once the records may be replaced.
const List<Rec<SGTitleOneCS>>& PlayerState::GetTitleData() const {
    static const List<Rec<SGTitleOneCS>> none;
    auto record = AccountRecord();
    return record ? record->title_lst : none;
}

const List<Rec<SGTalentOneCS>>& PlayerState::GetTalentPageUselst() const {
    static const List<Rec<SGTalentOneCS>> none;
    auto record = TalentRecord();
    if (!record) return none;
    // The page belongs to the current role, through its talent_id. A ranked hero, or a player
    // without a role, falls back to the index in the talent record itself.
    auto role = IsRanked() ? nullptr : GetRolePlayer();
    auto page = At(record->pages, role ? role->talent_id : record->index, "talent page");
    return page ? page->list : none;
}

Rec<SGMonsterBookOneCS> PlayerState::GetmboneCS(std::uint32_t chipId) const {
    auto record = MonsterBookRecord();
    return record ? Find(record->list, [&](const SGMonsterBookOneCS& one) { return one.chip_id == chipId; }) : nullptr;
}

const List<Rec<SGKeyValue>>& PlayerState::GetmbLockList() const {
    static const List<Rec<SGKeyValue>> none;
    auto record = MonsterBookRecord();
    if (!record) return none;
    // Same choice as for the talent page: the role's own page first, the page index of the record
    // for a ranked hero or without a role.
    auto role = IsRanked() ? nullptr : GetRolePlayer();
    auto page = At(record->page, role ? role->monster_book_id : record->page_index, "page of the monster book");
    return page ? page->lock_list : none;
}

bool PlayerState::Checkmb_lock(const ResGroupData& group) const { return IsChosen(GetmbLockList(), group); }

// Id, multiplier flag, kind of value and tags must all agree, so a flat amount and a percentage of
// one attribute are separate choices.
bool PlayerState::IsChosen(const List<Rec<SGKeyValue>>& lockList, const ResGroupData& group) {
    const bool isFixed = group.valueType == BuffValueEnum::E_Fixed;
    return std::any_of(lockList.begin(), lockList.end(), [&](const Rec<SGKeyValue>& line) {
        return line->id == group.id && line->is_more == group.is_more && line->fixed_value == isFixed &&
               AppHelper::CheckTagEqual(line->impact_tags, group.impact_tags);
    });
}

// The id 0 stands for no main map; stage and chapter then find no row and read as 0 too.
std::uint32_t PlayerState::GetMainMapId() const {
    auto record = MapRecord();
    return record && record->main_map ? record->main_map->id : 0;
}

int PlayerState::GetMainMapStage() const {
    auto map = MainMap(*this);
    return map ? map->data.map_stage : 0;
}

std::uint32_t PlayerState::GetMainMapChapter() const {
    auto map = MainMap(*this);
    return map ? map->data.chapter : 0;
}

int PlayerState::GetCurMapWave() const {
    auto record = MapRecord();
    return record && record->cur_map ? int(record->cur_map->wave) : 0;
}

// The record holds the last layer done, so 7 gives 8, and a player without a record starts at 1.
std::uint32_t PlayerState::GetEndlayer() const {
    auto record = MapRecord();
    return (record ? record->endless_layer : 0) + 1;
}

// The entry must not be null, since each getter below dereferences it. The records inside may be
// absent, because the readers above treat those as empty.
RankedPlayer::RankedPlayer(Rec<SGRankRoleOneCS> data) : m_data(std::move(data)) {}
std::uint32_t RankedPlayer::GetLevel() const { return m_data->level; }
Rec<SGRolePlayerCS> RankedPlayer::RolePlayerRecord() const { return m_data->rolePlayerCS; }
Rec<SGAccountDataCS> RankedPlayer::AccountRecord() const { return m_data->account; }
Rec<SGTalentTreeCS> RankedPlayer::TalentRecord() const { return m_data->talent; }
Rec<SGMonsterBookCS> RankedPlayer::MonsterBookRecord() const { return m_data->monsterbook; }
Rec<SGMapCS> RankedPlayer::MapRecord() const { return m_data->map; }
