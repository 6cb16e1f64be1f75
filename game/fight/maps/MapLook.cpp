/*
 * Lays a look over land that is already loaded. PutOn picks a template by the kind of map or else
 * by its chapter, creates it, and lets its MapLook set the air, the ground and the props. Parts of
 * the land that are not found are passed over, so a look may fit a land only in part.
 */
#include "game/fight/maps/MapLook.h"

#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "engine/draw/ModelView.h"
#include "engine/draw/Scenery.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/display/CameraMotion.h"

namespace {
// Chapter 3 gives 97103 and map type 3 gives 97203. A chapter number of 100 or more would run into
// the ids of the kinds.
constexpr std::uint32_t chapterLooks = 97100, kindLooks = 97200;  // resource ids, before the number is added
constexpr std::string_view propFolder = "models/props/";
}  // namespace

DESCRIBED(MapLook);
// The names are the attributes that templates write, so renaming one here means renaming it there.
void MapLook::Describe(Class<MapLook>& c) {
    c.base<Component>()
        .field("ambient", &MapLook::ambient)
        .field("fog", &MapLook::fog)
        .field("haze", &MapLook::haze)
        .field("ground", &MapLook::ground)
        .field("floor", &MapLook::floor)
        .field("swaps", &MapLook::swaps);
}

Ref<GopoolRes> MapLook::PutOn(const ResMapData& map) {
    Rec<ResGameResData> row = GetRecordById<ResGameResData>(kindLooks + std::uint32_t(map.map_type));
    if (!row) row = GetRecordById<ResGameResData>(chapterLooks + map.data.chapter);
    Node* land = Scenes::Find("map/root");
    // The land is looked up before anything is created, so without it no template is left over.
    const Ref<GopoolRes> res = row && land ? ResMgr::CreateGoRes(row->id) : nullptr;
    if (const Ref<MapLook> look = res ? res->GetComponent<MapLook>() : nullptr) {
        look->DressAir();
        look->DressGround(*land);
        look->SwapProps(*land);
    }
    return res;
}

void MapLook::Frame() {
    // Only the position follows the camera; the look keeps its own turn.
    if (const Ref<CameraMotion> rig = CameraMotion::Instance()) GetNode().SetPosition(rig->GetNode().GetPosition());
}

void MapLook::DressAir() const {
    Surroundings& air = Scenes::GetSurroundings();
    air.ambient = ambient;
    air.fogColor = fog;
    air.fogStart = haze.x;
    air.fogEnd = haze.y;
    // Set both ways, so a look without a floor shows the weather again.
    if (Node* weather = Scenes::Find("weather")) weather->Show(floor.empty());
}

void MapLook::DressGround(Node& land) const {
    Node* node = land.Find("ground");
    ModelView* view = node ? node->Get<ModelView>() : nullptr;
    if (!view) return;
    // Either the tint or the new material applies: with a floor named, `ground` has no effect.
    if (floor.empty())
        view->OwnMaterial().SetColor("_Color", ground);
    else
        view->SetMaterial(Assets::Load<Material>(floor));
}

void MapLook::SwapProps(Node& land) const {
    Node* node = land.Find("props");
    Scenery* scenery = node ? node->Get<Scenery>() : nullptr;
    if (!scenery) return;
    // An empty name stays an empty path instead of becoming the bare folder; this is how "grass:"
    // takes the grass away.
    const auto pathOf = [](std::string_view prop) { return prop.empty() ? "" : Format("{0}{1}", propFolder, prop); };
    // "tree,pine:turret" becomes two swaps, tree to turret and pine to turret. A space ends an
    // entry, so none may stand inside one, and an entry without a colon is ignored.
    for (const auto& swap : Split(swaps, ' ')) {
        const std::string_view text = swap;
        const std::size_t colon = text.find(':');
        if (colon == text.npos) continue;
        for (const auto& prop : Split(text.substr(0, colon), ','))
            scenery->Swap(pathOf(prop), pathOf(text.substr(colon + 1)));
    }
}
