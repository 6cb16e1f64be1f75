/*
 * Implements small, independent components that place, turn, scale or release objects of a scene
 * or page. Describe exposes their settings, Created or Started looks up what some of them need,
 * and the work then happens in Frame, FixedStep, a pointer event or a direct call. Where a
 * followed target, a camera or a pooled object is missing, the step does nothing. ObjFollow and
 * ObjRotate share the search for the camera root and the helper that takes a place's x and z but
 * keeps the node's own height.
 */
#include "game/core/framework/SceneHelpers.h"

#include <optional>

#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"
#include "game/core/framework/CUility.h"
#include "game/core/resources/ResMgr.h"

DESCRIBED(AdapterScale);
DESCRIBED(DragAnchor);
DESCRIBED(FaceToTargetForward);
DESCRIBED(LookAtCam);
DESCRIBED(IndicatorMgr);
DESCRIBED(NoDestroyGo);
DESCRIBED(ObjectDelayDestroy);
DESCRIBED(ObjFollow);
DESCRIBED(ObjRotate);
DESCRIBED(ParticleScale);
DESCRIBED(ScrollInformation);
DESCRIBED_ENUM(ScrollInformation::MoveType, {{"horMove", 0}, {"verMove", 1}});
DESCRIBED_ENUM(ScrollInformation::Direction, {{"JustDirection", 0}, {"OppositeDirection", 1}});

static Node* FindCameraRoot() { return Scenes::Find("CGameRoot/CameraRoot"); }
static Vec3 OnHeightOf(const Node& node, Vec3 place) { return {place.x, node.GetPosition().y, place.z}; }

void AdapterScale::Describe(Class<AdapterScale>& c) {
    c.base<Component>().field("obj", &AdapterScale::obj).field("scale", &AdapterScale::scale);
}
void AdapterScale::Started() {
    Node& stretched = obj ? *obj : GetNode();
    // Measured once at the start, so a later resize changes nothing. At 1920 by 1080 with scale
    // 1.8 the node becomes 3.2 wide and 1.8 high. The lower bound of 1 avoids dividing by a height
    // of zero.
    const float shape = float(Window::GetWidth()) / float(std::max(Window::GetHeight(), 1));
    stretched.SetLocalScale(Vec3(shape * scale, scale, 1));
}

void DragAnchor::Describe(Class<DragAnchor>& c) { c.base<Component>(); }
bool DragAnchor::Takes(PointerEvent::Kind kind) const {
    return kind == PointerEvent::DragBegin || kind == PointerEvent::Drag;
}
void DragAnchor::OnPointer(const PointerEvent& event) {
    Rect* own = GetNode().GetRect();
    Canvas* canvas = GetNode().GetAbove<Canvas>();
    if (!own || !canvas) return;
    Vec2 point;
    if (event.kind == PointerEvent::DragBegin) {
        // Remembers where inside the object it was grabbed; without this its origin would jump to
        // the finger at the first drag.
        if (own->FromScreen(event.position, point)) offset = point;
        return;
    }
    Rect& room = *canvas->GetNode().GetRect();
    if (!room.FromScreen(event.position, point)) return;
    // In a canvas 1000 high, an object 200 high may move from -400 to 400. One taller than the
    // canvas gets a reach of 0 and stays in the middle, as std::clamp must not be given a lower
    // bound above the upper one.
    const float reach = std::max((room.GetHeight() - own->GetHeight()) / 2, 0.f);
    // A point in canvas space is used as a local position, so the parent is expected to share the
    // canvas's origin. Sideways there is no limit.
    GetNode().SetLocalPosition(Vec3(point.x - offset.x, std::clamp(point.y - offset.y, -reach, reach), 0));
}

void FaceToTargetForward::Describe(Class<FaceToTargetForward>& c) {
    c.base<Component>()
        .field("target", &FaceToTargetForward::target)
        .field("isLookMainCam", &FaceToTargetForward::isLookMainCam);
}
void FaceToTargetForward::Frame() {
    // The main camera is looked up each frame, so a change of camera is followed; while there is
    // none, the last target stays in use.
    if (const Camera* camera = isLookMainCam ? Camera::GetMain() : nullptr) target = &camera->GetNode();
    if (target) GetNode().SetForward(target->GetForward());
}

void LookAtCam::Describe(Class<LookAtCam>& c) {
    c.base<Component>().field("UsePosition", &LookAtCam::UsePosition).field("cam", &LookAtCam::cam);
}
void LookAtCam::Frame() {
    if (!cam) return;
    if (!UsePosition) return GetNode().SetRotation(cam->GetRotation());
    // Runs from the camera to the node, so forward points away from the camera. When both stand at
    // one place there is no direction, and the old one is kept.
    const Vec3 way = GetNode().GetPosition() - cam->GetPosition();
    if (glm::length(way) > 1e-5f) GetNode().SetForward(way);
}

void IndicatorMgr::Describe(Class<IndicatorMgr>& c) {
    c.base<Component>()
        .property("Progress", &IndicatorMgr::GetProgress, &IndicatorMgr::SetProgress)
        .property("Scale", &IndicatorMgr::GetScale, &IndicatorMgr::SetScale)
        .property("Width", &IndicatorMgr::GetWidth, &IndicatorMgr::SetWidth)
        .property("Angle", &IndicatorMgr::GetAngle, &IndicatorMgr::SetAngle);
}
// The setters all come through here. The field must be stored first, since the lines below push
// all four values whichever one changed.
void IndicatorMgr::Set(float& field, float value) {
    field = value;
    // An angle of 1 gives 0, 181 gives 0.5 and 361 gives 1; the initial 0 is clamped to 0.
    SetFloat("_Expand", std::clamp((angle - 1) / 360, 0.f, 1.f));
    GetNode().SetLocalScale(Vec3(width, 1, scale));
    SetFloat("_Fill", progress);
}
void IndicatorMgr::SetFloat(const char* property, float value) {
    if (!renderers) {
        // Searched at the first set, so renderers added below the node afterwards are not reached.
        renderers.emplace();
        for (Renderer* renderer : GetNode().GetAllBelow<Renderer>()) renderers->push_back(renderer);
    }
    for (const Ref<Renderer>& renderer : *renderers)
        if (renderer && renderer->GetMaterial()->Has(property)) renderer->OwnMaterial().SetFloat(property, value);
}

void NoDestroyGo::Describe(Class<NoDestroyGo>& c) { c.base<Component>(); }
void NoDestroyGo::Created() { Scenes::Keep(GetNode()); }

void ObjectDelayDestroy::Describe(Class<ObjectDelayDestroy>& c) {
    c.base<Component>().field("m_fDuration", &ObjectDelayDestroy::m_fDuration);
}
void ObjectDelayDestroy::Init(Ref<GopoolRes> object, float duration) {
    res = object;
    // Init with 0 at game time 10 and the default of 3 falls due at 13.
    due = Clock::Game() + (CUility::equalZero(duration) ? m_fDuration : duration);
}
void ObjectDelayDestroy::Frame() {
    if (res && Clock::Game() > due) End();
}
void ObjectDelayDestroy::End() {
    // res is emptied before the object is given back, so a second End, or a Frame after it, does
    // not release it twice.
    if (const Ref<GopoolRes> object = std::exchange(res, {})) ResMgr::UnloadCreate(object);
}

void ObjFollow::Describe(Class<ObjFollow>& c) { c.base<Component>(); }
void ObjFollow::Started() { target = FindCameraRoot(); }
void ObjFollow::Frame() {
    if (target) GetNode().SetPosition(OnHeightOf(GetNode(), target->GetPosition()));
}

void ObjRotate::Describe(Class<ObjRotate>& c) {
    c.base<Component>().field("speed", &ObjRotate::speed).field("isSelfRotate", &ObjRotate::isSelfRotate);
}
void ObjRotate::Started() { target = isSelfRotate ? &GetNode() : FindCameraRoot(); }
// When the node is its own target, the way has no length and the place does not change, so only
// the last line acts. Otherwise the node first faces the middle, level because heights are
// equalised, and then place and rotation get the same turn, so it still faces the middle from its
// new place.
void ObjRotate::FixedStep() {
    if (!target) return;
    Node& node = GetNode();
    // At a fixed step of 0.02 seconds, speed 100 turns it by 2 degrees.
    const Quat turn = glm::angleAxis(float(Clock::fixedStep) * speed * toRadians, Vec3(0, 1, 0));
    const Vec3 middle = target->GetPosition();
    const Vec3 way = OnHeightOf(node, middle) - node.GetPosition();
    if (glm::length(way) > 1e-5f) node.SetForward(way);
    node.SetPosition(middle + turn * (node.GetPosition() - middle));
    node.SetRotation(turn * node.GetRotation());
}

void ParticleScale::Describe(Class<ParticleScale>& c) {
    c.base<Component>().field("offset", &ParticleScale::offset).method("SetScale", &ParticleScale::SetScale);
}
void ParticleScale::Created() {
    particel = GetNode().Get<Particles>();
    // Kept from the untouched particles, so repeated scaling does not add up: with a start of 2
    // and offset 1, SetScale(3) gives 6 however often it is called.
    if (particel) start = particel->startSize.high;
}
void ParticleScale::SetScale(float scale) {
    if (!particel) return;
    const float size = start * scale * offset;
    // Both ends of the range get the same value, so any spread in size is lost.
    particel->startSize = {size, size};
    particel->Restart();
}

void ScrollInformation::Describe(Class<ScrollInformation>& c) {
    c.base<Component>()
        .field("moveType", &ScrollInformation::moveType)
        .field("direction", &ScrollInformation::direction)
        .field("Speed", &ScrollInformation::Speed)
        .field("OverPos", &ScrollInformation::OverPos)
        .field("StartPos", &ScrollInformation::StartPos)
        .field("Information", &ScrollInformation::Information);
}
void ScrollInformation::FixedStep() {
    if (!Information) return;
    const float step = Speed * float(Clock::fixedStep);
    Vec2 pos = Information->GetAnchoredPosition();
    // Runs towards lower x, so OverPos must lie below StartPos. With 500 and -500 and a step of 2,
    // it goes from -500 to -502 and then jumps to 500. The opposite direction climbs past StartPos
    // and jumps to OverPos.
    if (moveType == horMove && direction == JustDirection) pos.x = pos.x < OverPos ? StartPos : pos.x - step;
    if (moveType == horMove && direction == OppositeDirection) pos.x = pos.x > StartPos ? OverPos : pos.x + step;
    // Upright ones stop at their end.
    if (moveType == verMove && direction == JustDirection && pos.y <= StartPos) pos.y += step;
    // The test precedes the step, so the line rests up to one step past its end: with OverPos 0
    // and a step of 4, it goes from 2 to -2 and stays.
    if (moveType == verMove && direction == OppositeDirection && pos.y >= OverPos) pos.y -= step;
    Information->SetAnchoredPosition(pos);
}
