/*
 * Takes pooled models and brings them into a known state. TakeModel creates one by resource id and
 * passes it to PlaceModel, which also serves to move a model that is already out; WeaponLook finds
 * the model and anchor for a piece of equipment.
 */
#include "game/fight/roles/looks/TakeModel.h"

#include "engine/draw/Animator.h"
#include "engine/world/NavAgent.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Items.h"
#include "game/fight/roles/looks/RoleAnimation.h"

Ref<GopoolRes> TakeModel(std::uint32_t resourceId, const ModelPlace& place) {
    return resourceId ? PlaceModel(ResMgr::CreateGoRes(resourceId), place) : nullptr;
}

Ref<GopoolRes> PlaceModel(Ref<GopoolRes> model, const ModelPlace& place) {
    if (!model) return nullptr;
    Node& node = *model->obj();
    if (place.parent) node.SetParent(place.parent, false);
    // These values are local, so they are set after the parent and count from it.
    node.SetLocalPosition(Vec3(0));
    node.SetLocalEuler(Vec3(0));
    node.SetLocalScale(place.scale);
    if (place.layer) node.SetLayer(*place.layer, true);
    if (NavAgent* agent = node.Get<NavAgent>()) agent->SetEnabled(false);
    if (Animator* animator = node.GetBelow<Animator>()) {
        animator->SetSpeed(1);
        // A fade of 0 starts the idle clip at once, with no blend from what the model played in
        // its last use.
        animator->Play(RoleAnimation::idle, 0);
    }
    return model;
}

WeaponLook WeaponLook::Of(std::uint32_t equipId) {
    const Rec<ResEquipData> row = equipId ? FindRow<ResEquipData>("equipment", equipId) : nullptr;
    return row ? WeaponLook{row->cloth_id, row->e_pos} : WeaponLook{AppHelper::default_weapon, E_RolePos::E_Weapon};
}
