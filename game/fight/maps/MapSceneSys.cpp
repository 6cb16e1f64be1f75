#include "game/fight/maps/MapSceneSys.h"

#include "engine/base/Log.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/world/Nav.h"
#include "game/core/resources/LoadingSys.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "twins/heroes.h"
#include "twins/maps.h"

namespace {
std::shared_ptr<SceneLoad> loading;
void PlaceHero();
constexpr Vec3 arrival{0, 0, 0};
// Where the hero is seen from: behind and above, in units and degrees.
constexpr float cameraDistance = 13, cameraPitch = 30, cameraTurn = 20, eyeHeight = 1.2f;
}  // namespace

void MapSceneSys::FirstEnterGame() {
    entered = false;
    LoadingSys::OnShow3(
        nullptr, [this] { return LoadMap(); }, [this] { entered = true; });
}

float MapSceneSys::GetLoadingProgress() const { return loading ? loading->GetProgress() : 0; }

Routine MapSceneSys::LoadMap() {
    const Rec<SGMapOneCS>& last = CNetSys::Instance()->mapCS->cur_map;
    Rec<ResMapData> map = GetRecordById<ResMapData>(last && last->id ? last->id : firstMap);
    if (!map) map = GetRecordById<ResMapData>(firstMap);
    Rec<ResGameResData> res = map ? GetRecordById<ResGameResData>(map->mapRes_id) : nullptr;
    if (!res) {
        Log::Error("map {0} has no scene", last ? last->id : firstMap);
        co_return;
    }
    mapTab = map;
    mapid = map->data.id;
    loading = Scenes::LoadSlowly(res->scene);
    co_await loading;
    PlaceHero();
}

MapTypeEnum MapSceneSys::MapType() const { return mapTab ? mapTab->map_type : MapTypeEnum::E_NormalMap; }

namespace {
void PlaceHero() {
    Rec<SGRolePlayerOneCS> player = CNetSys::Instance()->GetRolePlayer();
    Rec<ResHeroSkinData> skin = player ? GetRecordById<ResHeroSkinData>(player->skin_id) : nullptr;
    const Vec3 place = Nav::FindNearest(arrival, 40).value_or(arrival);
    if (Ref<Node> hero = skin ? ResMgr::CreateGo(skin->data.model_id) : nullptr) {
        hero->SetPosition(place);
        hero->SetEuler({0, cameraTurn + 180, 0});
        if (auto* animator = hero->GetBelow<Animator>()) animator->Play("idle", 0);
        if (Node* hand = hero->FindDeep("weapon")) ResMgr::CreateGo(AppHelper::default_weapon, false, hand);
    }
    Node* eye = Node::Create("Main Camera");
    eye->SetEuler({cameraPitch, cameraTurn, 0});
    eye->SetPosition(place + Vec3(0, eyeHeight, 0) - eye->GetForward() * cameraDistance);
    eye->Add<Camera>()->fieldOfView = 36;
}
}  // namespace
