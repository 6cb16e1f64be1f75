/*
 * Exchanges the hero's skin and keeps his weapon, tool and equipment models attached while that
 * happens. ChangeModel fires one event before the old skin is unloaded and another after the new
 * one is in place; RoleCloth listens to both, parks its models at the first and hangs them on
 * their own anchors at the second. Each shown piece is a Cloth with its id, anchor and model. Wear
 * exchanges the tool and the slot equipment, while SwitchWeapon has its own path because a new
 * weapon also moves the points that shots leave from.
 */
#include "game/fight/roles/looks/RoleModel.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Resources.h"
#include "game/fight/roles/looks/ClothCombine.h"
#include "game/fight/roles/looks/RolePos.h"
#include "game/fight/roles/looks/TakeModel.h"

// ---- The skin

void RoleModel::ChangeModel(std::uint32_t skinId) {
    if (skinId == 0 || skinId == modelId) return;
    modelId = skinId;
    const Rec<ResHeroSkinData> skin = FindRow<ResHeroSkinData>("skin", skinId);
    const Rec<ResGameResData> look = skin ? FindRow<ResGameResData>("model", skin->data.model_id) : nullptr;
    if (!look) return;  // he keeps the skin that he has
    // This has to come before the unloading, because RoleCloth moves its models off the old skin
    // in answer to it.
    m_role->OnFireRoleChangeModelBefor();
    ResMgr::UnloadCreate(modelRes);
    modelRes =
        TakeModel(look->id, {.parent = &m_role->GetNode(), .layer = AppHelper::Layer_Battled(), .scale = look->scale});
    // RoleAnimation takes the first animator it finds below the role, so the skin must precede
    // wings and other children that have one.
    if (modelRes) modelRes->obj()->SetSiblingIndex(0);
    m_role->OnFireRoleChangeModel();
}

void RoleModel::Clean() {
    modelId = 0;
    ResMgr::UnloadCreate(modelRes);
}

// ---- What hangs on it

RoleCloth::RoleCloth(RoleBase& hero) : RoleComponent(hero), combine(hero.GetNode().GetBelow<ClothCombine>()) {
    hero.roleChangeModelBeforDispatcher.Add([this] { Rehang(true); });
    hero.roleChangeModelDispatcher.Add([this] { Rehang(false); });
}

// While his skin is exchanged all waits on his body, or it would go back to the pool with the old one.
void RoleCloth::Rehang(bool parked) {
    // Parking leaves cloth.epos as it was, so the second call still knows where each piece
    // belongs.
    const auto hang = [&](const Cloth& cloth) { SetWeaponEPos(cloth.res, parked ? E_RolePos::E_Body : cloth.epos); };
    hang(weaponCloth);
    hang(lifeWeapon);
    std::ranges::for_each(ePosCloth, hang);
}

Ref<Node> RoleCloth::SetWeaponEPos(Ref<GopoolRes> model, E_RolePos anchor) const {
    if (!model) return nullptr;
    Node& place = m_role->GetPos(anchor);
    // PlaceModel also resets the model, so each rehanging puts it at the anchor's origin with
    // scale 1 and in its idle clip.
    PlaceModel(model, {.parent = &place, .layer = AppHelper::Layer_Battled()});
    return place;
}

bool RoleCloth::SwitchWeapon() {
    const Rec<SGItemOneCS> worn = PlayerState::Current().GetCurrentSlotEquip(int(ItemSlot::E_Weapon));
    const std::uint32_t equipId = worn ? worn->id : 0;
    const WeaponLook look = WeaponLook::Of(equipId);
    // The id is stored before the comparison, because two pieces of equipment may share one model:
    // the id changes then, but the model stays and the answer is false.
    weaponCloth.id = int(equipId);
    if (look.model == weaponId) return false;
    weaponId = look.model;
    ResMgr::UnloadCreate(weaponCloth.res);
    weaponCloth.epos = look.hand;
    weaponCloth.res = TakeModel(look.model, {});
    SetWeaponEPos(weaponCloth.res, look.hand);
    SetFirePos(weaponCloth);
    return true;
}

void RoleCloth::SetFirePos(const Cloth& weapon) {
    weaponPos = weapon.res ? weapon.res->GetComponent<WeaponPos>() : nullptr;
    const Ref<Node> body = m_role->GetPos(E_RolePos::E_Body);
    // Each fire point falls back by itself: a weapon with only fire set sends the second kind of
    // shot from the body.
    m_role->m_rolePos->SetPos(E_RolePos::E_Fire, weaponPos && weaponPos->fire ? weaponPos->fire : body);
    m_role->m_rolePos->SetPos(E_RolePos::E_Fire2, weaponPos && weaponPos->fire2 ? weaponPos->fire2 : body);
}

// An id of 0 or less finds no row, so the old model is unloaded and nothing takes its place. The
// slot's entry remains and is used again by the next piece.
void RoleCloth::Wear(Cloth& cloth, int equipId) {
    if (cloth.id == equipId) return;
    ResMgr::UnloadCreate(cloth.res);
    cloth.id = equipId;
    const Rec<ResEquipData> row = equipId > 0 ? FindRow<ResEquipData>("equipment", std::uint32_t(equipId)) : nullptr;
    if (!row) return;
    cloth.epos = row->e_pos;
    cloth.res = TakeModel(row->cloth_id, {});
    SetWeaponEPos(cloth.res, cloth.epos);
}

void RoleCloth::ChangeEquip(int itemSlot, int equipId) {
    const auto worn = std::ranges::find(ePosCloth, itemSlot, &Cloth::slot);
    if (worn != ePosCloth.end())
        Wear(*worn, equipId);
    else if (equipId != 0)
        Wear(ePosCloth.emplace_back(Cloth{.slot = itemSlot}), equipId);
}

void RoleCloth::CreateLifeWeapon(int equipId) { Wear(lifeWeapon, equipId); }

const Cloth* RoleCloth::GetEquipBySlot(int slot) const {
    const auto found = std::ranges::find(ePosCloth, slot, &Cloth::slot);
    return found == ePosCloth.end() ? nullptr : &*found;
}

const Cloth* RoleCloth::GetEquipById(int id) const {
    const auto found = std::ranges::find(ePosCloth, id, &Cloth::id);
    return found == ePosCloth.end() ? nullptr : &*found;
}

void RoleCloth::BuildCloths(const List<int>& ids) {
    // The test is for a subset, not for equality: with parts 1, 2 and 3 merged, a call with 1 and
    // 2 changes nothing, and neither does an empty list.
    if (std::ranges::all_of(ids, [this](int id) { return IsContainCombineCloth(id); })) return;
    combineCloth = ids;
    if (combine) combine->BuildCloth(ids);
}

void RoleCloth::Clean() {
    // With the id at 0 the next SwitchWeapon does not take the weapon that was shown before for
    // the current one.
    weaponId = 0;
    ResMgr::UnloadCreate(weaponCloth.res);
    SetFirePos(weaponCloth);
    DestroyLifeWeapon();
    for (Cloth& cloth : ePosCloth) Wear(cloth, 0);
    if (combine) combine->Clean();
}
