/*
 * Loads the town, swaps its light with that of the map and translates between points on the screen
 * and people in the town. The town is loaded on the first opening and afterwards only shown and
 * hidden. While it shows, SetAmbientLight runs in every late frame and puts the map's surroundings
 * aside whenever they reappear; closing hands them back. The camera and the pivots are set
 * together with the city, so they are empty until it has loaded.
 */
#include "game/features/modes/MainCityController.h"

#include "engine/world/Collider.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/widgets/DragControllers.h"
#include "game/features/modes/MainCitySys.h"

namespace {
const Vec3 farFromTheMap{1000, 0, 0};
constexpr float rayLength = 100;
constexpr float shortestScreen = 1334.0f / 750;
// As at the head of content/scenes/town.xml: a template carries no light.
const Surroundings goaldAmbient{.ambient = {0.596f, 0.635f, 0.8f, 1},
                                .fog = true,
                                .fogColor = {0.812f, 0.875f, 0.91f, 1},
                                .fogStart = 40,
                                .fogEnd = 110,
                                .sky = "materials/sky_day"};

// Ambient and fog colour together serve as the mark of the town's light; the other settings are
// not compared.
bool IsTownLight(const Surroundings& air) {
    return air.ambient == goaldAmbient.ambient && air.fogColor == goaldAmbient.fogColor;
}
}  // namespace

DESCRIBED(MainCityController);

void MainCityController::Describe(Class<MainCityController>& c) {
    using M = MainCityController;
    c.base<Component>()
        .function("Instance", &M::Instance)
        .field("receiveRay", &M::receiveRay)
        .method("OpenOrClosePanel", &M::OpenOrClosePanel)
        .method("OpenRayCast", &M::OpenRayCast)
        .method("CloseRayCast", &M::CloseRayCast)
        .method("SetAmbientLight", &M::SetAmbientLight);
}

void MainCityController::Created() {
    TUSingleton::Created();
    // Dragging the camera switches the taps through this event, so receiveRay has writers outside
    // this class.
    CameraDragController::setRayCast.Add(this, [this](bool on) { receiveRay = on; });
}

void MainCityController::Load() {
    city = ResMgr::CreateGo("scenes/town", "city", true);
    // When the template cannot be made, city stays empty and the other methods do nothing or
    // return nothing. The next opening tries again.
    if (!city) return;
    Scenes::Keep(*city);
    city->SetPosition(farFromTheMap);
    cameraPovit = city->Find("cameraPovit");
    uiCameraPovit = cameraPovit->Find("uiCameraPovit");
    gameCamera = city->GetBelow<Camera>();
    // FitCamera overwrites the field of view, so the designed angle is kept here as the base for
    // each later calculation.
    plannedView = gameCamera->fieldOfView;
    sun = city->GetBelow<Sun>();
}

void MainCityController::OpenOrClosePanel(bool open) {
    if (open && !city) Load();
    if (!city) return;
    SetAmbientLight();  // a map that has just loaded is not to get the light of the one before
    city->Show(open);
    uiCameraPovit->Show(open);
    receiveRay = true;
    // On opening, the call further up may have returned at once because the town was still hidden;
    // now that it shows, the light is really exchanged. On closing, the map's surroundings are
    // given back and the store is emptied.
    if (open)
        SetAmbientLight();
    else if (cachedAmbient)
        Scenes::GetSurroundings() = *std::exchange(cachedAmbient, std::nullopt);
}

void MainCityController::SetAmbientLight() {
    if (!city || !city->IsShown()) return;
    Surroundings& air = Scenes::GetSurroundings();
    // Surroundings that are already the town's are left alone. Otherwise a second call would store
    // the town's light as the map's, and closing would restore the wrong one.
    if (!IsTownLight(air)) cachedAmbient = std::exchange(air, goaldAmbient);
    if (Sun::GetCurrent() == sun.Get()) return;
    sun->GetNode().Show(false);  // the sun that rose last shines
    sun->GetNode().Show(true);
}

void MainCityController::OpenRayCast() {
    receiveRay = true;
    MainCitySys::Instance()->UpdateRedNode();
}

void MainCityController::FitCamera() {
    if (!gameCamera) return;
    const Vec2 screen = gameCamera->GetTargetSize();
    // Compares height to width with the shortest screen. 1080 by 2340 gives about 2.17 / 1.78 =
    // 1.22, while a wider screen is held at 1 and keeps the planned angle. The inner max avoids
    // dividing by a width of 0.
    const float taller = std::max(screen.y / std::max(screen.x, 1.0f) / shortestScreen, 1.0f);
    // The visible height grows with the tangent of half the angle, so the tangent is scaled and
    // not the angle. A planned 40 degrees becomes about 48 at a factor of 1.22.
    gameCamera->fieldOfView = 2 * std::atan(std::tan(plannedView * toRadians / 2) * taller) / toRadians;
}

std::string MainCityController::FindPerson(Vec2 point) const {
    if (!gameCamera) return {};
    const Ray ray = gameCamera->GetRay(point);
    RayHit hit;
    // This is the name of whatever node the ray hits first, which need not be a person; the caller
    // compares it with its own list.
    return Rays::Cast(ray.from, ray.direction, rayLength, ~0u, &hit) ? hit.node->GetName() : "";
}

std::optional<Vec2> MainCityController::FindOnScreen(std::string_view person, float aboveGround) const {
    const Node* found = city ? city->Find(person) : nullptr;
    if (!found) return {};
    const Vec3 point = gameCamera->WorldToScreen(found->GetPosition() + Vec3(0, aboveGround, 0));
    // A point with z of 0 or less is not in front of the camera, and its x and y would put a sign
    // in the wrong place.
    return point.z > 0 ? std::optional(Vec2(point)) : std::nullopt;
}
