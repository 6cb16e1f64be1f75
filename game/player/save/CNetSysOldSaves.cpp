// What earlier versions kept elsewhere or got wrong, and how it is put right. A new save needs none of this.
#include "game/core/records/SGItemOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Pets.h"
#include "game/core/types/TextColor.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/account.h"
#include "twins/heroes.h"

using enum AffixPosEnum;

namespace {
constexpr int doubledPetPrice = 100;

void BringValuesIntoRange(const SGItemOneCS& piece) {
    const std::pair<const AffixLines&, AffixPosEnum> lists[] = {
        {piece.fixed_attr, E_AffixFixed}, {piece.equip_attr, E_AffixBase}, {piece.wash_attr, E_AffixPosFront}};
    for (const auto& [lines, position] : lists)
        for (const auto& line : lines) line->value = CNetSys::CheckEquipAffixOne(*line, piece.quality, position);
}

// The base affixes that the piece's row would give it today. None where the row leaves a choice.
AffixLines BaseAffixesToday(const Rec<SGItemOneCS>& piece) {
    const auto row = AppHelper::GetEquipData(piece->id);
    if (!row || row->equip_affixs.Count() != 1) return {};
    const auto today = SGItemOneCS::CloneItemOne(piece);
    CNetSys::SetEquipBaseAffix_new(today, false);
    return today->equip_attr;
}

// Adds what is missing in its place. The lines may go on with random affixes; others than the row's stay as they are.
void Complete(AffixLines& lines, const AffixLines& today) {
    const auto isAt = [&](std::size_t place, const SGKeyValue& line) {
        return place < lines.size() && lines[place]->id == line.id && lines[place]->id2 == line.id2;
    };
    if (today.empty() || !isAt(0, *today[0])) return;
    for (std::size_t place = 0; place < today.size(); ++place)
        if (!isAt(place, *today[place])) lines.insert(lines.begin() + std::ptrdiff_t(place), today[place]->Clonenew());
}

void SaveAllEquips(CNetSys& net) {
    net.LocalSaveWareHouseData();
    net.LocalSaveEquipBookData();
    net.LocalSaveBagEquipData();
    net.LocalSaveRolePlayerCS();
}
}  // namespace

// ---- Suits were once kept in the legacy role record

Rec<SGRoleOneCS> CNetSys::GetRole() const { return roleCS ? RecordAt(roleCS->roles, roleCS->index) : nullptr; }

void CNetSys::CarryOverRole() {
    const Rec<SGRoleOneCS> role = GetRole();
    if (!role) return;
    SGRolePlayerCS& record = *rolePlayerCS;
    record.slotLevel = role->slotLevel;
    record.slotLevel.resize(std::max<std::size_t>(record.slotLevel.size(), equipSlots));
    record.get_skill.clear();
    for (const Rec<SGSkillDataOneCS>& skill : role->get_skill) record.get_skill.Add(skill->Clone());
    record.get_reward = role->get_reward;
    int next = 0;
    for (const Rec<SGSuitOneCS>& suit : role->suit_lst) {
        const bool worn = std::ranges::any_of(
            suit->slot_lst, [](const Rec<SGSlotDataCS>& slot) { return slot->one && slot->one->id != 0; });
        if (worn) CarryOverSuit(*suit, next++);
    }
    record.index = std::max(0, std::min(int(role->suit_index), record.roleplayers.Count()) - 1);
}

void CNetSys::CarryOverSuit(const SGSuitOneCS& suit, int index) {
    if (!GetRolePlayer(index)) CreatRolePlayer(index, AppHelper::playerID, suit.suit_name);
    const Rec<SGRolePlayerOneCS> player = GetRolePlayer(index);
    // The legacy record keeps what finds no place.
    if (!player) return Log::Warning("there is no place for the suit {0}", suit.suit_name);
    if (index < rolePlayerCS->role_pose.Count()) rolePlayerCS->role_pose[std::size_t(index)] = 0;
    for (std::size_t i = 0; i < std::min(suit.slot_lst.size(), player->slot_lst.size()); ++i) {
        const SGSlotDataCS& from = *suit.slot_lst[i];
        SGRoleSlotDataCS& to = *player->slot_lst[i];
        if (from.one) to.one = SGItemOneCS::CloneItemOne(from.one);
        to.gem_lst = from.gem_lst;
        const auto page = RecordWith(suit.skill_lst, &SGSkillDataCS::page_index, int(from.slot));
        if (!page || !CheckSlotCanPutSkill(ItemSlot(from.slot))) continue;
        to.skill_lst->main = int(page->main->id);
        to.skill_lst->isauto = page->isauto;
        List<std::int32_t>& holes = to.skill_lst->array;
        holes.resize(std::max(holes.size(), page->array.size()), -1);
        for (std::size_t hole = 0; hole < page->array.size(); ++hole) holes[hole] = int(page->array[hole]->id);
    }
}

// ---- Pets

// Pets were once a list of ids in the account.
void CNetSys::PetSysOld2New() {
    if (accountCS->petlist.empty()) return;
    SGPetCS& pets = *rolePlayerCS->pet;
    const List<std::uint32_t> old = std::exchange(accountCS->petlist, {});
    const std::uint32_t current = accountCS->pet < old.size() ? old[accountCS->pet] : 0;
    for (std::uint32_t id : old) {
        if (!GetRecordById<ResPetData>(id)) continue;
        pets.pet_pools.Add(GetTopPetOneCS(id));
        AddUnlockPetPool(id);
    }
    if (const auto main = current != 0 ? RecordWith(pets.pet_pools, &SGPetOneCS::pet_id, current) : nullptr) {
        main->pos = PetRules::mainINT;
        Announce(Pb::CNetMsgID::E_UpdatePet);
    }
    accountCS->pet = 0;
    InitPetCS();
    LocalSaveAccountData();
    LocalSaveRolePlayerCS();
}

// An old fault gave one pet twice; the last of them is bought back.
void CNetSys::FindRepeatedPet(std::uint32_t id) {
    List<std::uint32_t>& pets = accountCS->petlist;
    if (std::count(pets.begin(), pets.end(), id) < 2) return;
    pets.erase(std::find(pets.rbegin(), pets.rend(), id).base() - 1);
    AddItemOne(AppHelper::dragon_item2, doubledPetPrice);
    LocalSaveAccountData();
}

// ---- Equipment

void CNetSys::RerollOldEquip() {
    for (const auto& piece : GetAllEquips()) BringValuesIntoRange(*piece);
    // The legacy record's pieces become worn ones when it is carried over.
    const auto repair = [](const List<Rec<SGSlotDataCS>>& slots) {
        for (const auto& slot : slots)
            if (slot->one) BringValuesIntoRange(*slot->one);
    };
    if (const auto role = GetRole()) {
        repair(role->slot_lst);
        for (const auto& suit : role->suit_lst) repair(suit->slot_lst);
        LocalSaveRoleCS();
    }
    SaveAllEquips(*this);
}

void CNetSys::ReCollectOldEquip() {
    for (const auto& piece : GetAllEquips()) {
        const std::size_t sockets = piece->SocketCount();
        piece->hole_color.resize(sockets, std::uint32_t(SkillHoleColor::green));
        piece->use_skill.resize(sockets, 0);
    }
    SaveAllEquips(*this);
}

// Legends and relics got affixes of their own, and scores changed.
void CNetSys::CompleteOldEquip() {
    std::map<int, AffixLines> today;  // by guid: each suit has its copy of a shared piece, and they stay equal
    for (const auto& piece : GetAllEquips()) {
        if (!today.contains(piece->guid)) today[piece->guid] = BaseAffixesToday(piece);
        const AffixLines& lines = today[piece->guid];
        if (!piece->isRot) Complete(piece->equip_attr, lines);
        Complete(piece->rot_cache_attr, lines);
        piece->combat = RoleDataHelper::CallEquipCombat(*piece);
    }
    SaveAllEquips(*this);
}
