/*
 * Fixes the order of steps for everything placed, while subclasses fill in the virtual ones. Plant
 * numbers the object, runs its check, and then either builds through RePlant or cleans. plantId is
 * set before OnPlant and outlives Clean, so touches need CanPlant as well, while Collect asks for
 * plantId alone.
 */
#include "game/fight/maps/placed/Plant2D.h"

#include "game/core/framework/Scope.h"
#include "game/core/resources/ResMgr.h"
#include "game/fight/display/Bars.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/looks/RolePos.h"

void Plant2D::Plant() {
    InitIdOnce();
    CanPlant = OnCheckPlant();
    CanPlant ? RePlant() : Clean();
}

void Plant2D::InitPlant() {
    InitIdOnce();
    plantId = GetPlantID();
    CanPlant = OnCheckPlant();
    if (!CanPlant) Clean();
}

// Numbers run from 1 over all placed objects. ClearTigger zeroes uid but not identity, so an
// object with uid 7 gets 7 again at its next planting.
void Plant2D::InitIdOnce() {
    static int last = 0;
    if (identity == 0) identity = ++last;
    uid = identity;
}

void Plant2D::RePlant() {
    if (!CanPlant) return;
    plantId = GetPlantID();
    OnPlant(plantId);
}

void Plant2D::Clean() {
    DropBar();
    OnClear2D();
}

void Plant2D::Destroy() {
    Clean();
    CancelTimers();
    StopListening(this);
}

void Plant2D::TiggerIn() {
    if (plantId != 0 && CanPlant) OnTriggerIn();
}

void Plant2D::TiggerOut() {
    if (plantId != 0 && CanPlant) OnTriggerOut();
}

void Plant2D::Collect() {
    if (plantId != 0) OnCollect();
}

void Plant2D::ClearTigger() {
    plantId = 0;
    uid = 0;
}

Vec3 Plant2D::GetPosition() { return GetNode().GetPosition() - Vec3(0, aboveGround, 0); }

void Plant2D::Name(std::string_view prefix, std::uint32_t id) {
    GetNode().Show(true);
    GetNode().SetName(Format("{0}{1}", prefix, id));
}

void Plant2D::DropBar() {
    // The field is emptied before the bar is cleaned, so a second call finds nothing to give back.
    if (const Ref<BaseBar2D> bar = std::exchange(nameBar, nullptr)) bar->Clean();
}

// ---- With one model

void Resource2D::OnClear2D() { ResMgr::UnloadCreate(std::exchange(model, nullptr)); }

Node& Resource2D::BuildModel(std::uint32_t modelId) {
    DropBar();
    // The qualified call unloads only the model; a plain one would also run a subclass's own
    // clearing in the middle of building.
    Resource2D::OnClear2D();
    model = RoleManager::BuildNpc(modelId, GetPosition(), GetNode());
    const Ref<RolePos> anchors = model ? model->AddComponent<RolePos>() : nullptr;
    return anchors ? anchors->GetPos(E_RolePos::E_Head) : GetNode();
}
