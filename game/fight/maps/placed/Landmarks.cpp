/*
 * Builds portals and hero statues with a name in the air that follows the language. Both kinds
 * clear themselves, load a model and hand WriteName a function for the text; the base class owns
 * model, name and the listener. Collecting a portal changes the map.
 */
#include "game/fight/maps/placed/Landmarks.h"

#include "engine/draw/Flats.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/looks/RolePos.h"
#include "game/player/CNetSys.h"

namespace {
constexpr std::uint32_t portalEffect = 11200001;
constexpr int backText = 801600;
constexpr Vec3 abovePortal{0, 2, 0};
}  // namespace

void Landmark2D::OnClear2D() {
    // The listener goes first, since its callback writes to the headBar that is unloaded next.
    whileNamed.reset();
    ResMgr::UnloadCreate(std::exchange(headBar, nullptr));
    ResMgr::UnloadCreate(std::exchange(model, nullptr));
}

void Landmark2D::WriteName(std::function<std::string()> name, TextColor color, Vec3 localPosition) {
    headBar = ResMgr::CreateGoRes("prefabs/map", "HeadBar");
    if (!headBar) return;
    headBar->obj()->SetParent(&GetNode(), false);
    headBar->obj()->SetLocalPosition(localPosition);
    // Used at once and again at each language change. It may capture this because whileNamed,
    // which holds the listener, is a member and ends with the landmark.
    const auto write = [this, name, color] {
        if (headBar) headBar->GetComponent<TextView>()->SetText(GameItemHelper::GetStrWithColor(name(), color));
    };
    write();
    whileNamed.emplace().Listen(GameMsgID::E_Language_Set, write);
}

void Transfer2D::OnPlant(std::uint32_t mapId) {
    // Planting again would otherwise leave the former model and name behind.
    OnClear2D();
    Name("tranfer_", mapId);
    model = RoleManager::BuildNpc(portalEffect, GetPosition(), GetNode());
    const Rec<ResMapData> map = mapId ? GetRecordById<ResMapData>(mapId) : nullptr;
    // A map without a row, as with id 0, gets the general text for the way back.
    WriteName([map] { return map ? map->name() : GameItemHelper::GetPageValue(backText); }, TextColor::Quality_White,
              abovePortal);
}

// The save is told, or the first wave that ends over there would send the hero back.
void Transfer2D::OnCollect() {
    // Only an id that has a row is written to the save; the way back to the offline map leaves it
    // alone.
    if (GetRecordById<ResMapData>(plantId)) Net().SetPlayMapEnter(plantId);
    Maps().ChangeMap(plantId, true);
    Clean();
}

void Tower2D::OnPlant(std::uint32_t heroRow) {
    OnClear2D();
    Name("tower_", heroRow);
    const Rec<ResHeroData> row = GetRecordById<ResHeroData>(heroRow);
    if (!row) return;
    model = RoleManager::BuildNpc(row->data.model_id, GetPosition(), GetNode());
    const Ref<RolePos> anchors = model ? model->AddComponent<RolePos>() : nullptr;
    // The head's world position is turned into the node's own space, as WriteName expects. If no
    // model could be built, the name sits at the node's origin.
    WriteName([row] { return row->name(); }, TextColor::Normal_Green,
              anchors ? GetNode().ToLocal(anchors->GetPos(E_RolePos::E_Head).GetPosition()) : Vec3(0));
}
