/*
 * Dresses a display figure like the main hero and shows its camera's picture in an image. Open
 * connects image and camera and then calls Refresh, which reads the hero's lists and rebuilds the
 * merged clothes, the hung models and the weapon in that order. The figure takes its own models
 * from the pool and keeps them in models until the next rebuild or its destruction; weapon points
 * to those among them that ChangeWeapon can place.
 */
#include "game/fight/roles/looks/spare/ModelInfo.h"

#include "engine/draw/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Items.h"
#include "game/core/widgets/DragControllers.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/looks/ClothCombine.h"
#include "game/fight/roles/looks/RoleModel.h"
#include "game/fight/roles/looks/RolePos.h"
#include "game/fight/roles/looks/TakeModel.h"

DESCRIBED(ModelInfo);

void ModelInfo::Describe(Class<ModelInfo>& c) {
    c.base<Component>()
        .method("Open", &ModelInfo::Open)
        .method("Refresh", &ModelInfo::Refresh)
        .method("ChangeWeapon", &ModelInfo::ChangeWeapon);
}

void ModelInfo::Created() {
    combine = GetNode().GetBelow<ClothCombine>();
    m_animator = GetNode().GetBelow<Animator>();
    cam = GetNode().GetBelow<Camera>();
}

void ModelInfo::Destroyed() {
    for (const Ref<GopoolRes>& model : models) ResMgr::UnloadCreate(model);
}

void ModelInfo::Open(Ref<RawImage> image) {
    if (image && cam && cam->GetTarget()) image->SetTexture(cam->GetTarget()->GetTexture());
    // Since the controller is added only once, opening the same image again just points it at this
    // figure.
    if (image && m_animator) image->GetNode().GetOrAdd<ModelDragController>()->m_cTrans = m_animator->GetNode();
    Refresh();
}

void ModelInfo::Refresh() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return;
    BuildClothes(hero->combineCloths);
    BuildEPos(hero->equipCloths);
    // This comes last because ChangeWeapon finds only the models that BuildEPos has just put into
    // weapon.
    ChangeWeapon(hero->m_roleCloth->GetWeaponByWeaponType().id);
}

void ModelInfo::BuildClothes(const List<int>& clothIds) {
    if (std::ranges::all_of(clothIds, [this](int id) { return mClothIds.Contains(id); })) return;
    mClothIds = clothIds;
    if (combine) combine->BuildCloth(clothIds);
}

void ModelInfo::BuildEPos(const List<int>& equipIds) {
    // The exchange empties the member before the old models are unloaded, and weapon is cleared
    // next because it refers to the same ones.
    for (const Ref<GopoolRes>& model : std::exchange(models, {})) ResMgr::UnloadCreate(model);
    weapon.clear();
    for (int id : equipIds) {
        const Rec<ResEquipData> row = id ? FindRow<ResEquipData>("equipment", std::uint32_t(id)) : nullptr;
        const Ref<GopoolRes> model = row ? TakeModel(row->cloth_id, {}) : nullptr;
        // An id of 0, one without a row and one without a model are passed over, and the rest of
        // the list is still hung.
        if (!model) continue;
        Hang(model, row->e_pos);
        models.Add(model);
        if (row->slot == ItemSlot::E_Weapon) weapon[id] = model;
    }
}

void ModelInfo::ChangeWeapon(int equipId) {
    // A weapon that is not among the figure's models is ignored; none is taken from the pool here.
    if (weapon.contains(equipId)) Hang(weapon[equipId], WeaponLook::Of(std::uint32_t(equipId)).hand);
}

void ModelInfo::Hang(Ref<GopoolRes> model, E_RolePos anchor) {
    // The first call adds the HeroPos if the figure has none. The model takes the figure's own
    // layer, not the battle layer that RoleCloth uses.
    PlaceModel(model, {.parent = &GetNode().GetOrAdd<HeroPos>()->GetPos(anchor), .layer = GetNode().GetLayer()});
}
