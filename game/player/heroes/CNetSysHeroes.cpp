// Role players: the first one, new ones, and what earlier versions kept elsewhere.
#include "game/core/framework/NotifyNet.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "twins/account.h"
#include "twins/heroes.h"

namespace {
constexpr int skillUnlockedText = 100036;
constexpr std::uint32_t slotCountConfig = 146;
constexpr std::uint32_t mostSuitsConfig = 2200;
constexpr std::uint32_t firstSkin = 10001;
// The least length of slotLevel, both for a new hero and for a record that is carried over.
constexpr std::size_t slots = 8;  // of equipment
// Unlocked with the first hero, and without a message, because the player did nothing to earn
// them.
constexpr std::uint32_t firstSkills[] = {AppHelper::baseSkill, AppHelper::dash1, AppHelper::dash2, AppHelper::dash3};
}  // namespace

// Answers 1 while the experience record is not there yet, so early callers need no check.
std::uint32_t CNetSys::GetLevel() const { return expCS ? expCS->level : 1; }

// The role of the legacy record, which CarryOverRole reads. Null when the record is missing or its
// index points outside the list.
Rec<SGRoleOneCS> CNetSys::GetRole() const {
    const bool known = roleCS && roleCS->index >= 0 && roleCS->index < roleCS->roles.Count();
    return known ? roleCS->roles[std::size_t(roleCS->index)] : nullptr;
}

Rec<SGRolePlayerOneCS> CNetSys::GetRolePlayer(int index) const {
    const bool known = rolePlayerCS && index >= 0 && index < rolePlayerCS->roleplayers.Count();
    return known ? rolePlayerCS->roleplayers[std::size_t(index)] : nullptr;
}

// Both bounds are exclusive, and of the slots between them hands and legs hold no skills.
bool CNetSys::CheckSlotCanPutSkill(ItemSlot slot) {
    return slot > ItemSlot::E_Null && slot < ItemSlot::E_SlotCount && slot != ItemSlot::E_Hand &&
           slot != ItemSlot::E_Leg;
}

// Brings the record to its present form at start. The order matters: the record must exist before
// the first hero is put in it, and the hero before an old role is carried over onto it.
void CNetSys::InitRolePlayerCS() {
    Prepare({GameMsgID::E_CSRolePlayer});
    if (rolePlayerCS->roleplayers.empty()) MakeFirstHero();
    const bool hasPlayed = expCS->level > 1 || expCS->exp != 0;
    // The flag is set whether or not there is anything to carry over, so this happens at most once
    // per record. A player at level 1 with no experience counts as new and is only marked.
    if (!std::exchange(rolePlayerCS->new_init, true) && hasPlayed) CarryOverRole();
    PetSysOld2New();
    // PetSysOld2New fills the pools itself when it had pets to move, so this serves the remaining
    // case.
    if (rolePlayerCS->pet->recruit_pools.empty()) InitPetCS();
}

void CNetSys::MakeFirstHero() {
    SGRolePlayerCS& record = *rolePlayerCS;
    record.index = 0;
    record.slotLevel.assign(slots, 0);
    record.get_skill.clear();
    record.get_reward.clear();
    // Places 0 and 1 start at 0, and the four configured values follow for places 2 to 5.
    record.role_pose = {0, 0};
    for (std::uint32_t price : {2201, 2202, 2203, 2204})
        record.role_pose.Add(std::uint32_t(GameItemHelper::GetConfigValueInt(price)));
    record.own_hero = {AppHelper::playerID};
    record.own_skin = {firstSkin};
    // Comes after the fields above because it saves the record, which should be whole by then.
    CreatRolePlayer(0, AppHelper::playerID, "player");
    for (std::uint32_t skill : firstSkills) UnlockSkillBook(skill);
}

// Appends a role player with his default skin and one new item per slot. GetRolePlayer finds
// players by position, so the index passed in has to equal the present length of the list.
void CNetSys::CreatRolePlayer(int index, std::uint32_t hero_id, const std::string& name) {
    // At the limit nothing is made and nothing is reported; a caller must look the player up
    // afterwards, as CarryOverSuit does.
    if (index >= GameItemHelper::GetConfigValueInt(mostSuitsConfig)) return;
    auto player = Rec<SGRolePlayerOneCS>::Make();
    player->index = index;
    player->hero_id = hero_id;
    player->role_name = name;
    const Rec<ResHeroData> hero = GetRecordById<ResHeroData>(hero_id);
    if (hero && !hero->skin_lst.empty()) player->skin_id = hero->skin_lst[0];
    // Slots are numbered from 1, so slot 1 lies at position 0 of the list.
    for (int slot = 1; slot <= GameItemHelper::GetConfigValueInt(slotCountConfig); ++slot)
        player->slot_lst.Add(GameItemHelper::CreateNewOne(index, slot));
    rolePlayerCS->roleplayers.Add(player);
    LocalSaveRolePlayerCS();
}

void CNetSys::UnlockSkillBook(std::uint32_t skillId) {
    auto& owned = rolePlayerCS->get_skill;
    const bool known = std::any_of(owned.begin(), owned.end(), [&](auto& skill) { return skill->id == skillId; });
    // Calling it again for an owned skill changes nothing, and neither does 0.
    if (skillId == 0 || known) return;
    auto skill = Rec<SGSkillDataOneCS>::Make();
    skill->id = skillId;
    skill->valid = true;
    owned.Add(skill);
    LocalSaveRolePlayerCS();
    if (std::find(std::begin(firstSkills), std::end(firstSkills), skillId) == std::end(firstSkills))
        MessageTipSys::ShowMessage(skillUnlockedText, skillId, 1);
    Notify::Event::Firedelay(GameMsgID::E_UpdateSkillBook);
}

// Moves levels, skills, rewards and worn suits of the legacy role into the new record. Lists that
// the first hero filled are replaced, not merged.
void CNetSys::CarryOverRole() {
    const Rec<SGRoleOneCS> role = GetRole();
    if (!role) return;
    SGRolePlayerCS& record = *rolePlayerCS;
    record.slotLevel = role->slotLevel;
    // A shorter old list is filled up to eight, while a longer one keeps its length.
    record.slotLevel.resize(std::max<std::size_t>(record.slotLevel.size(), slots));
    record.get_skill.clear();
    // Cloned so that later level changes do not reach into the legacy record.
    for (const Rec<SGSkillDataOneCS>& skill : role->get_skill) record.get_skill.Add(skill->Clone());
    record.get_reward = role->get_reward;
    int next = 0;
    for (const Rec<SGSuitOneCS>& suit : role->suit_lst) {
        const bool worn = std::any_of(suit->slot_lst.begin(), suit->slot_lst.end(),
                                      [](const Rec<SGSlotDataCS>& slot) { return slot->one && slot->one->id != 0; });
        // The number rises only for suits with at least one item, so gaps close: if the first and
        // third are worn, they become players 0 and 1.
        if (worn) CarryOverSuit(*suit, next++);
    }
    // Turns a number that starts at 1 into a position inside the list. With two players, 2 gives
    // 1, 3 also gives 1, and 0 gives 0.
    record.index = std::max(0, std::min(int(role->suit_index), record.roleplayers.Count()) - 1);
}

void CNetSys::CarryOverSuit(const SGSuitOneCS& suit, int index) {
    // Player 0 usually exists already as the first hero and is then filled in place; others are
    // made here, as far as the limit allows.
    if (!GetRolePlayer(index)) CreatRolePlayer(index, AppHelper::playerID, suit.suit_name);
    const Rec<SGRolePlayerOneCS> player = GetRolePlayer(index);
    // The legacy record keeps what finds no place.
    if (!player) return Log::Warning("there is no place for the suit {0}", suit.suit_name);
    // A place taken by a carried-over suit gets the same 0 that the first two places start with.
    if (index < rolePlayerCS->role_pose.Count()) rolePlayerCS->role_pose[std::size_t(index)] = 0;
    // Slots are paired by position, and the shorter list decides how many are copied.
    for (std::size_t i = 0; i < std::min(suit.slot_lst.size(), player->slot_lst.size()); ++i) {
        const SGSlotDataCS& from = *suit.slot_lst[i];
        SGRoleSlotDataCS& to = *player->slot_lst[i];
        if (from.one) to.one = SGItemOneCS::CloneItemOne(from.one);
        to.gem_lst = from.gem_lst;
        auto page = std::find_if(suit.skill_lst.begin(), suit.skill_lst.end(), [&](const Rec<SGSkillDataCS>& skills) {
            return skills->page_index == int(from.slot);
        });
        // Item and gems are already copied at this point; only the skills are passed over for a
        // slot that has no page or cannot hold any.
        if (page == suit.skill_lst.end() || !CheckSlotCanPutSkill(ItemSlot(from.slot))) continue;
        to.skill_lst->main = int((*page)->main->id);
        to.skill_lst->isauto = (*page)->isauto;
        List<std::int32_t>& holes = to.skill_lst->array;
        // Only ever grows, with -1 in the new holes. If the page has two skills and the slot four
        // holes, the last two keep what they had.
        holes.resize(std::max(holes.size(), (*page)->array.size()), -1);
        for (std::size_t hole = 0; hole < (*page)->array.size(); ++hole) holes[hole] = int((*page)->array[hole]->id);
    }
}

// Pets were once a list of ids in the account.
void CNetSys::PetSysOld2New() {
    if (accountCS->petlist.empty()) return;
    SGPetCS& pets = *rolePlayerCS->pet;
    // Empties the old list while taking it, so the next start returns at the first line and adds
    // no pet twice.
    const List<std::uint32_t> old = std::exchange(accountCS->petlist, {});
    // The account stored a position, which is turned into an id here. A position outside the list
    // gives 0, meaning no current pet.
    const std::uint32_t current = accountCS->pet < old.size() ? old[accountCS->pet] : 0;
    for (std::uint32_t id : old) {
        if (!GetRecordById<ResPetData>(id)) continue;
        pets.pet_pools.Add(GetTopPetOneCS(id));
        AddUnlockPetPool(id);
    }
    // Searched by id, because pets without a table row were skipped and positions no longer match.
    auto main = std::find_if(pets.pet_pools.begin(), pets.pet_pools.end(),
                             [&](const Rec<SGPetOneCS>& pet) { return pet->pet_id == current; });
    if (current != 0 && main != pets.pet_pools.end()) {
        (*main)->pos = PetRules::mainINT;
        NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_UpdatePet);
    }
    accountCS->pet = 0;
    InitPetCS();
    // Both records are saved because the pets leave one and enter the other.
    LocalSaveAccountData();
    LocalSaveRolePlayerCS();
}

void CNetSys::InitPetCS() {
    rolePlayerCS->pet->recruit_freefreshnum_today = 0;
    FreshPetRecruitPoolOnly();
}
