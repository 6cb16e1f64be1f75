/*
 * Moves the battle camera in two stages: the rig glides to the hero and turns to the wanted
 * angles, then the camera glides to a spot that a ray from the pivot has found free. Turning,
 * zooming and map changes set the wanted angles or move camCollider, and Frame closes the gap over
 * the following frames. The order in Frame matters: the last shake is taken off before anything
 * reads the camera's place, and the sight line, the boss view and the ear come last because they
 * need where things have ended up.
 */
#include "game/fight/display/CameraMotion.h"

#include "engine/sound/SoundDevice.h"
#include "engine/world/Collider.h"
#include "game/core/framework/CUility.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/CNav.h"
#include "game/core/tables/Maps.h"
#include "game/core/widgets/DragControllers.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"

namespace {
constexpr float pivotHeight = 2, nearestZoom = 2, farthestZoom = 10, steepest = 60;
constexpr float zoomPerPixel = 0.02f;  // that the fingers of a pinch move apart
constexpr int bossPictureSize = 512;
constexpr float bossCamDistance = 12;
constexpr float towardsBoss = 0.85f;        // share of the way that the rig goes to meet him
constexpr float usualShape = 750 / 1334.f;  // of the screen, width to height
constexpr float shakeSeconds = 0.45f;
constexpr Vec2 shakePace{47, 61};     // radians a second, aside and up
constexpr double ownViewSeconds = 6;  // that a turn by the player is left alone
constexpr float earshot = 20;         // units: what is seen of a fight is nearly as loud at the screen's edge

// The part of the remaining way to cover in this frame: a speed of 5 and a frame of 0.02 seconds
// give 0.1, so a glide slows down as it nears its goal. The clamp keeps a long frame from
// overshooting.
float ShareOfFrame(float speed) { return std::clamp(float(Clock::Delta()) * speed, 0.0f, 1.0f); }

// Above and behind the hero: at his own head, a blow beside him would be heard in one ear alone.
void PlaceEar(Vec3 head, const Node& eye) {
    SoundDevice::SetEar(glm::mix(head, eye.GetPosition(), 0.5f), eye.GetForward(), eye.GetUp(), earshot);
}

// An empty name adds no bits, so that layer simply drops out of the mask that DetectCollider puts
// together.
std::uint32_t MaskOf(const std::string& layer) { return layer.empty() ? 0 : Scenes::GetLayerMask({layer}); }
}  // namespace

DESCRIBED(CameraMotion);
void CameraMotion::Describe(Class<CameraMotion>& c) {
    using M = CameraMotion;
    c.base<Component>()
        .function("Instance", &M::Instance)
        .field("cam", &M::cam)
        .field("bossCam", &M::bossCam)
        .field("pivot", &M::pivot)
        .field("camCollider", &M::camCollider)
        .field("collisionLayer", &M::collisionLayer)
        .field("moveLayer", &M::moveLayer)
        .field("enableCamCollision", &M::enableCamCollision)
        .field("rootFollowSpeed", &M::rootFollowSpeed)
        .field("camFollowSpeed", &M::camFollowSpeed)
        .field("followRotateSpeed", &M::followRotateSpeed)
        .method("RotateCamFollow", &M::RotateCamFollow)
        .method("RotateCam", &M::RotateCam)
        .method("CamScale", &M::CamScale)
        .method("LockCamera", &M::LockCamera)
        .method("SetSkyBox", &M::SetSkyBox);
}

Camera* CameraMotion::Main() { return Instance() ? Instance()->cam.Get() : nullptr; }

void CameraMotion::Created() {
    TUSingleton::Created();
    // These masks are shared through CNav, and DetectCollider reads them from there, so they must
    // be set before the first ray is cast.
    CNav::collisionLayer = MaskOf(collisionLayer);
    CNav::moveLayer = MaskOf(moveLayer);
    pivot->SetLocalPosition({0, pivotHeight, 0});
    cam->layers = ~(1u << AppHelper::Layer_UI() | 1u << AppHelper::Layer_UITop());
    bossCam->layers = 1u << AppHelper::Layer_Boss();
    mBossCamScale = bossCam->size;
    usualView = cam->fieldOfView;
    // camCollider marks where the camera goes when nothing is in the way. It starts where the
    // scene has put the camera.
    camCollider->SetPosition(mCamExpectPos = cam->GetNode().GetPosition());
    // The pivot must already be at its height: CamScale later places the spot by this distance,
    // and a wrong one would make the first zoom jump.
    mCamDist = glm::distance(mCamExpectPos, pivot->GetPosition());
    m_camEnler = GetNode().GetEuler();
    UnlockBossView();
    MovePad::rotateCam.Add(this, [this](float yaw, float pitch) {
        // Only a drag starts this wait. A call of RotateCam from elsewhere leaves FollowsHero as
        // it is.
        ownViewEnd = Clock::Game() + ownViewSeconds;
        RotateCam(yaw, pitch, false);
    });
    // 50 pixels of a pinch bring the camera 1 unit closer.
    MovePad::scaleCam.Add(this, [this](float pixels) { CamScale(pixels * zoomPerPixel); });
    NotifyNet::Event::Register(Pb::CNetMsgID::E_ChangeMap, this, [this] { OnChangeMap(); });
}

// ---- Following

void CameraMotion::Frame() {
    if (!hero && !FindTarget()) return;
    FitViewToScreen();
    Node& rig = GetNode();
    // Without this the glide below would start from the shaken place and the shakes would add up.
    // The exchange leaves zero behind, so a frame without a shake has nothing to take off next
    // time.
    cam->GetNode().SetLocalPosition(cam->GetNode().GetLocalPosition() - std::exchange(shaken, Vec3(0)));
    Vec3 goal = hero->GetPos(E_RolePos::E_Model).GetPosition();
    // With the hero at x = 0 and the boss at x = 10, the rig heads for 8.5.
    if (bossCamTarget) goal = glm::mix(goal, bossCamTarget->GetPosition(), towardsBoss);
    rig.SetPosition(glm::mix(rig.GetPosition(), goal, ShareOfFrame(rootFollowSpeed)));
    rig.SetRotation(glm::slerp(rig.GetRotation(), WantedRotation(), ShareOfFrame(followRotateSpeed)));
    // While locked, neither the ray nor the glide pulls the camera away from the anchor on which
    // SetCamView has parked it, and no shake is added.
    if (!lockCam) {
        DetectCollider();
        Node& eye = cam->GetNode();
        eye.SetPosition(glm::mix(eye.GetPosition(), mCamExpectPos, ShareOfFrame(camFollowSpeed)));
        if (Clock::Game() < shakeEnd) Tremble();
    }
    sightLine.Update(*hero, cam->GetNode().GetPosition());
    UpdateBossView();
    PlaceEar(pivot->GetPosition(), cam->GetNode());
}

// A taller screen shows more ahead, not less to the sides.
void CameraMotion::FitViewToScreen() {
    // Widens the view from the one the scene was made with, not from the current one, so that
    // calling this each frame does not pile up. On a screen of 750 by 1500, `taller` is 1500 /
    // 1334, about 1.12, and a view of 60 degrees becomes about 66. Wider screens, and a width of
    // 0, keep the usual view.
    const Vec2 size = cam->GetTargetSize();
    const float taller = size.x > 0 ? std::max(usualShape * size.y / size.x, 1.f) : 1;
    cam->fieldOfView = 2 * glm::degrees(std::atan(std::tan(glm::radians(usualView / 2)) * taller));
}

void CameraMotion::Shake(float reach) {
    // A new shake replaces one that is still running, both its reach and its end.
    shakeReach = reach;
    shakeEnd = Clock::Game() + shakeSeconds;
}

// Two sines of different pace move the camera aside and up, and the reach shrinks evenly to
// nothing: with 0.225 seconds left it is half. The offset is kept in `shaken` for the next Frame
// to take off.
void CameraMotion::Tremble() {
    const float left = float(shakeEnd - Clock::Game());
    shaken = Vec3(glm::sin(shakePace * left) * shakeReach * (left / shakeSeconds), 0);
    cam->GetNode().SetLocalPosition(cam->GetNode().GetLocalPosition() + shaken);
}

// A new hero stands on a new map: the rig is set down behind him instead of flying there.
bool CameraMotion::FindTarget() {
    hero = RoleManager::Instance()->mainRole;
    if (!hero) return false;
    // Must come before WantedRotation, which reads it. The pitch stays as it was.
    m_camEnler.y = hero->GetNode().GetEuler().y;
    GetNode().SetPosition(hero->GetNode().GetPosition());
    GetNode().SetRotation(WantedRotation());
    cam->watched = &hero->GetNode();
    return true;
}

// The pitch is applied first and the yaw around the world's upright axis after it, so the horizon
// stays level at any yaw.
Quat CameraMotion::WantedRotation() const {
    return glm::angleAxis(glm::radians(m_camEnler.y), Vec3(0, 1, 0)) *
           glm::angleAxis(glm::radians(m_camEnler.x), Vec3(1, 0, 0));
}

// Finds the wanted place of the camera. Without a hit it is camCollider's, and Frame glides there.
// With a hit it is just in front of the surface, lifted off along its normal, and the camera is
// set there at once: gliding would leave it behind the wall for some frames.
void CameraMotion::DetectCollider() {
    mCamExpectPos = camCollider->GetPosition();
    const Vec3 from = pivot->GetPosition(), way = mCamExpectPos - from;
    RayHit hit;
    const std::uint32_t solid =
        CNav::moveLayer | (enableCamCollision ? CNav::collisionLayer : 0);  // never below the ground
    // RotateCam comes here even while the camera is locked. Without the test of beforeParking it
    // could pull a parked camera off its anchor.
    if (!beforeParking && Rays::Cast(from, way, glm::length(way), solid, &hit))
        cam->GetNode().SetPosition(mCamExpectPos = hit.point + hit.normal * cam->nearest);
}

// Ends the player's own view, so that the hero's walking may turn the camera again. A camera_pos
// of zero counts as none given, and the spot then stays where it was.
void CameraMotion::OnChangeMap() {
    CamAutoFollow = true;
    ownViewEnd = 0;
    const Ref<MapSceneSys> maps = MapSceneSys::Instance();
    if (hero && maps && maps->mapTab && maps->mapTab->camera_pos != Vec3(0))
        camCollider->SetLocalPosition(maps->mapTab->camera_pos);
}

// ---- Turning and zooming

void CameraMotion::RotateCamFollow(float yaw, float pitch) {
    // Only the wanted angles change here; the rig reaches them through the slerp in Frame. A
    // locked axis keeps its value.
    if (!lockRotateX) m_camEnler.y = CUility::ClampAngle360(yaw);
    if (!lockRotateY) m_camEnler.x = std::clamp(pitch, -steepest, steepest);
    DetectCollider();
}

// A turn at once starts from where the rig is, and tilts the other way round.
void CameraMotion::RotateCam(float dYaw, float dPitch, bool immediately) {
    // The gliding turn adds to the wanted angles rather than to those of the rig, so quick drags
    // add up in full while the rig still lags behind.
    if (!immediately) return RotateCamFollow(m_camEnler.y + dYaw, m_camEnler.x - dPitch);
    if (!lockRotateX) m_camEnler.y = CUility::ClampAngle360(GetNode().GetEuler().y + dYaw);
    // The remainder turns a pitch that is read as 350 into -10, to match the signed pitch that
    // RotateCamFollow keeps.
    if (!lockRotateY) m_camEnler.x = std::remainder(GetNode().GetEuler().x, 360.0f) + dPitch;
    if (!lockRotateX || !lockRotateY) GetNode().SetRotation(WantedRotation());
    DetectCollider();
}

bool CameraMotion::FollowsHero() const { return CamAutoFollow && Clock::Game() >= ownViewEnd; }

// Moves the spot along its line from the pivot, so the direction stays and only the distance
// changes. From a distance of 9, a `closer` of -3 would give 12 and is held at 10.
void CameraMotion::CamScale(float closer) {
    if (lockScale) return;
    mCamDist = std::clamp(mCamDist - closer, nearestZoom, farthestZoom);
    const Vec3 from = pivot->GetPosition();
    camCollider->SetPosition(from + glm::normalize(camCollider->GetPosition() - from) * mCamDist);
    DetectCollider();
}

// Sets all four flags, so unlocking also frees an axis that was locked on its own.
void CameraMotion::LockCamera(bool locked) { lockRotateX = lockRotateY = lockScale = lockCam = locked; }

// Parking needs a hero, and E_None changes nothing. Only the first parking stores the rotation, so
// going from anchor to anchor still leads back to the one before them all. The place is not
// stored: once unlocked, Frame lets the camera glide back to its spot.
void CameraMotion::SetCamView(E_RolePos anchor) {
    const bool parks = anchor != E_RolePos::E_Follow;
    if (anchor == E_RolePos::E_None || (parks && !hero)) return;
    Node& eye = cam->GetNode();
    if (parks) {
        if (!beforeParking) beforeParking = eye.GetLocalRotation();
        eye.SetPosition(hero->GetPos(anchor).GetPosition());
        eye.SetRotation(hero->GetPos(anchor).GetRotation());
    } else if (const auto before = std::exchange(beforeParking, std::nullopt)) {
        eye.SetLocalRotation(*before);
    }
    LockCamera(parks);
}

// ---- What it shows

void CameraMotion::SetSkyBox(std::uint32_t id) {
    // Keeps a repeated id from unloading and loading the same sky. Otherwise the old sky is given
    // up before SetSky, after which GetSky would name the new one.
    if (id == skyBoxId) return;
    if (cam->GetSky()) ResMgr::Unload(cam->GetSky());
    cam->SetSky(ResMgr::LoadAsset<Material>(id, true));
    skyBoxId = id;
}

void CameraMotion::ShowMap(bool on) { cam->GetNode().Show(on); }

// The picture is made on the first call and then kept by the camera, so later calls return the
// same one.
const std::shared_ptr<RenderTarget>& CameraMotion::GetBossPicture() {
    if (!bossCam->GetTarget())
        bossCam->SetTarget(
            std::make_shared<RenderTarget>(bossPictureSize, bossPictureSize, RenderTarget::Settings{.samples = 4}));
    return bossCam->GetTarget();
}

// Sized by how tall he is, which holds his scale and that of his model.
void CameraMotion::LockBossView(const RoleBase& boss) {
    GetBossPicture();
    bossCamTarget = boss.m_transform;
    // From his feet to his blood bar, and at least 1 in what follows. A height of 3 with a
    // mBossCamScale of 0.6 gives a size of 1.8.
    const float height = boss.GetPos(E_RolePos::E_BloodBar).GetPosition().y - boss.GetNode().GetPosition().y;
    bossHeight = std::max(height, 1.0f);
    bossCam->size = bossHeight * mBossCamScale;
    // Places the camera before it is shown, so that its first picture is not taken from where the
    // last boss stood.
    UpdateBossView();
    bossCam->GetNode().Show(true);
}

// LockBossView calls this once, and Frame keeps it up as the boss moves. The offset turns with
// him, so the camera stays on the same side of him.
void CameraMotion::UpdateBossView() {
    if (!bossCamTarget) return;
    // From a little above and aside, so that he is more than his outline.
    const Vec3 toCamera = glm::normalize(bossCamTarget->GetRotation() * Vec3(0.35f, 0.18f, 1));
    const Vec3 middle = bossCamTarget->GetPosition() + Vec3(0, bossHeight / 2, 0);
    bossCam->GetNode().SetPosition(middle + toCamera * bossCamDistance);
    bossCam->GetNode().SetForward(-toCamera);
}

// Clearing the target also sends the rig back to the hero, as Frame then no longer mixes in the
// boss. Created calls this so that the close-up starts hidden.
void CameraMotion::UnlockBossView() {
    bossCamTarget = nullptr;
    bossCam->GetNode().Show(false);
}
