// From table rows to models and fighters.
#include "engine/world/Nav.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Resources.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/Pet.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/looks/RolePos.h"
#include "game/fight/roles/looks/TakeModel.h"

namespace {
constexpr const char* roleBundle = "animations/role";
constexpr std::uint32_t arrivalEffect = 11200018;
constexpr float arrivalSeconds = 3;
constexpr float groundReach = 2;  // how far from its spawn a new monster looks for the ground

// A missing row is logged here, so callers merely return null.
Rec<ResMonsterData> FindMonsterRow(std::uint32_t id) {
    Rec<ResMonsterData> row = GetRecordById<ResMonsterData>(id);
    if (!row) Log::Error("monsterData == null {0}", id);
    return row;
}

std::uint32_t ModelOfPet(std::uint32_t petId) {
    const Rec<ResPetData> row = FindRow<ResPetData>("pet", petId);
    return row ? row->res_id : 0;
}

// Lets an empty model through, so a caller needs just one test after taking and placing it.
Ref<GopoolRes> At(Vec3 position, Ref<GopoolRes> model) {
    if (model) model->obj()->SetPosition(position);
    return model;
}

void Attach(GopoolRes& owner, std::uint32_t resourceId, Node& place, float scale = 1) {
    // The layer comes from the owner, so the same helper serves models in battle and on the UI.
    // The owner must therefore already be on its final layer.
    owner.AddChild(TakeModel(resourceId, {.parent = &place, .layer = owner.obj()->GetLayer(), .scale = scale}));
}
}  // namespace

// ---- Fighters

Ref<GopoolRes> RoleManager::BuildMainRole(std::uint32_t heroId, Vec3 position, Vec3 forward) {
    // Checked before the model is created, so an unknown id leaves nothing behind.
    if (!FindRow<ResHeroData>("hero", heroId)) return nullptr;
    const Ref<GopoolRes> model =
        At(position, PlaceModel(ResMgr::CreateGoRes(roleBundle, "jugg"), {.layer = AppHelper::Layer_Battled()}));
    if (!model) return nullptr;
    model->obj()->SetForward(forward);
    model->obj()->SetTag("Player");
    Hero& hero = *model->obj()->Add<Hero>();
    // The camp stays at its default, E_BLUE, and only this flag is set ahead of InitRole.
    hero.isHero = true;
    hero.InitRole(heroId, model);
    // Set before LoadDone, so that whatever runs during his birth already finds him as mainRole.
    mainRole = hero;
    hero.LoadDone();
    PlayEffectAt(arrivalEffect, position, arrivalSeconds);
    return model;
}

Ref<Pet> RoleManager::BuildPetRole(std::uint32_t petId, std::uint32_t modelId, Vec3 position, Vec3 forward) {
    // Built without a parent, so the pet does not hang on the hero's node. Like him it keeps the
    // default camp, which puts both on one side.
    const Ref<GopoolRes> model = BuildPet(petId, modelId, position, nullptr);
    if (!model) return nullptr;
    model->obj()->SetForward(forward);
    const Ref<Pet> pet = model->obj()->Add<Pet>();
    pet->InitRole(petId, model);
    pet->LoadDone();
    return pet;
}

Ref<GopoolRes> RoleManager::BuildMonster(Monster2D& spawn, MonsterTypeEnum type, MonsterBornEnum born) {
    // The spawn is passed twice: its node becomes the parent, and the spawn itself is kept in
    // mons_2d for DieClean.
    const Ref<Monster> monster = BuildMonster(spawn.plantId, spawn.GetNode(), type, born, spawn);
    return monster ? monster->modelRes : nullptr;
}

Ref<Monster> RoleManager::BuildMonster(std::uint32_t monsterId, Node& parent, MonsterTypeEnum type,
                                       MonsterBornEnum born, Ref<Monster2D> spawn) {
    const Rec<ResMonsterData> row = FindMonsterRow(monsterId);
    if (!row) return nullptr;
    const int layer = type == MonsterTypeEnum::E_Boss ? AppHelper::Layer_Boss() : AppHelper::Layer_Battled();
    const Vec3 above = parent.GetPosition();
    // Starts on the nearest walkable point within 2 of the spawn. If there is none, the monster
    // stands at the spawn's own position.
    const Ref<GopoolRes> model = At(Nav::FindNearest(above, groundReach).value_or(above),
                                    TakeModel(row->res_id, {.parent = &parent, .layer = layer, .scale = row->scale}));
    if (!model) return nullptr;
    // An own_fx of 0 means that the row names no extra model.
    if (row->data.own_fx) Attach(*model, row->data.own_fx, *model->obj(), row->scale);
    const Ref<Monster> monster = model->obj()->Add<Monster>();
    // These fields must be set before InitRole and LoadDone. The first derives otherCamp, so red
    // here makes blue the opponent; the second leads to Monster::OnLoadDone, which announces a
    // boss by his type.
    monster->camp = CampType::E_RED;
    monster->monsterType = type;
    monster->monsterBornType = born;
    monster->mons_2d = spawn;
    monster->InitRole(monsterId, model);
    monster->LoadDone();
    return monster;
}

// ---- Models without a role

Ref<GopoolRes> RoleManager::BuildPet(std::uint32_t petId, Vec3 position, Node* parent) {
    return BuildPet(petId, ModelOfPet(petId), position, parent);
}

Ref<GopoolRes> RoleManager::BuildPet(std::uint32_t, std::uint32_t modelId, Vec3 position, Node* parent) {
    return At(position, TakeModel(modelId, {.parent = parent, .layer = AppHelper::Layer_Battled()}));
}

Ref<GopoolRes> RoleManager::BuildWing(std::uint32_t wingId, Node* parent) {
    // Wings have their rows in the pet table, so a wing id is looked up just like a pet id.
    return TakeModel(ModelOfPet(wingId), {.parent = parent, .layer = AppHelper::Layer_Battled()});
}

Ref<GopoolRes> RoleManager::BuildNpc(std::uint32_t modelId, Vec3 position, Node& parent) {
    return BuildResource(modelId, position, &parent);
}

Ref<GopoolRes> RoleManager::BuildResource(std::uint32_t modelId, Vec3 position, Node* parent) {
    // No layer is given, so the model gets whatever TakeModel uses by default, unlike the fighters
    // above.
    return At(position, TakeModel(modelId, {.parent = parent}));
}

Ref<GopoolRes> RoleManager::BuildRoleModelUI(std::uint32_t modelId, Node& parent) {
    const Rec<SGItemOneCS> weapon = PlayerState::Current().GetCurrentSlotEquip(int(ItemSlot::E_Weapon));
    // With an empty weapon slot the id is 0, and WeaponLook::Of decides what is shown for it.
    return BuildRoleModelUI(modelId, weapon ? weapon->id : 0, 0, parent);
}

Ref<GopoolRes> RoleManager::BuildRoleModelUI(std::uint32_t modelId, std::uint32_t weaponId, std::uint32_t,
                                             Node& parent) {
    const Rec<ResGameResData> skin = FindRow<ResGameResData>("model", modelId);
    if (!skin) return nullptr;
    // The stand is an empty carrier that goes on the UI layer first; body and weapon are attached
    // to it afterwards and take over its layer.
    const Ref<GopoolRes> stand =
        PlaceModel(ResMgr::CreateGoRes(roleBundle, "showModel"), {.parent = &parent, .layer = AppHelper::Layer_UI()});
    if (!stand) return nullptr;
    // Body and weapon are separate models, and the scale from the table row applies to the body's
    // call alone.
    Attach(*stand, modelId, *stand->obj(), skin->scale);
    const Ref<HeroPos> anchors = stand->AddComponent<HeroPos>();
    // Has to follow the body, whose nodes must be there before anchors can be found among them,
    // and to precede the weapon, which is hung on the anchor for its hand.
    anchors->FindAnchors();
    const WeaponLook weapon = WeaponLook::Of(weaponId);
    Attach(*stand, weapon.model, anchors->GetPos(weapon.hand));
    return stand;
}

Ref<GopoolRes> RoleManager::BuildMonsterModelUI(std::uint32_t monsterId, Node& parent) {
    const Rec<ResMonsterData> row = FindMonsterRow(monsterId);
    // The row's scale is not passed on here, so a monster that BuildMonster enlarges for the fight
    // is shown at the default scale on the UI.
    return row ? TakeModel(row->res_id, {.parent = &parent, .layer = AppHelper::Layer_UI()}) : nullptr;
}
