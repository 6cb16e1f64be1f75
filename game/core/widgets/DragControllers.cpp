/*
 * Turns finger movement into rotation and zoom. The drag controllers get pointer events and rotate
 * their node themselves, with hooks for the start and end of a drag. MovePad reads the touches in
 * Frame and only reports steps, through static signals and optional callbacks, so the listener
 * keeps the resulting angle and distance. Its finger positions carry over from frame to frame and
 * are set when a pinch begins, before MoveTwo compares against them.
 */
#include "game/core/widgets/DragControllers.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Canvas.h"

namespace {
constexpr float turnPerUnit = 0.3f;  // degrees for each page unit that two fingers move
}  // namespace

DESCRIBED(DragController);
DESCRIBED(CameraDragController);
DESCRIBED(ModelDragController);
DESCRIBED(MovePad);

void DragController::Describe(Class<DragController>& c) {
    c.base<Component>()
        .field("m_cTrans", &DragController::m_cTrans)
        .field("rotateSpeed", &DragController::rotateSpeed)
        .field("isLoop", &DragController::isLoop)
        .field("left", &DragController::left)
        .field("right", &DragController::right);
}
void CameraDragController::Describe(Class<CameraDragController>& c) { c.base<DragController>(); }
void ModelDragController::Describe(Class<ModelDragController>& c) { c.base<DragController>(); }

bool DragController::Takes(PointerEvent::Kind kind) const {
    return kind == PointerEvent::DragBegin || kind == PointerEvent::Drag || kind == PointerEvent::DragEnd ||
           kind == PointerEvent::Click;
}

void DragController::OnPointer(const PointerEvent& event) {
    if (event.kind == PointerEvent::DragBegin) BeginDrag();
    if (event.kind == PointerEvent::Drag) Turn(event.delta.x);
    if (event.kind == PointerEvent::DragEnd) EndDrag();
}

void DragController::Turn(float way) {
    // With a Delta of 0.02, a way of 10 and a speed of 50 this is 0.02 * -10 * 50 = -10 degrees.
    m_Angle = {0, float(Clock::Delta()) * -way * rotateSpeed};
    if (!m_cTrans || m_Angle.y == 0) return;
    const float goal = m_cTrans->GetEuler().y + m_Angle.y;
    // A step past the limit is dropped whole, not shortened: at 118 with right at 120, a step of 5
    // does nothing. Only the limit ahead is tested, so a node outside the range can still turn
    // back.
    if (!isLoop && (m_Angle.y < 0 ? goal < left : goal > right)) return;
    const Quat turn = glm::angleAxis(m_Angle.y * toRadians, Vec3(0, 1, 0));
    m_cTrans->SetLocalRotation(glm::normalize(m_cTrans->GetLocalRotation() * turn));
}

void CameraDragController::BeginDrag() { setRayCast.Raise(false); }

// The release that ends the drag must not count as a tap on the town.
Routine CameraDragController::OpenLater() {
    co_await NextFrame();
    co_await NextFrame();
    setRayCast.Raise(true);
}

void MovePad::Describe(Class<MovePad>& c) {
    c.base<Component>().field("xSpeed", &MovePad::xSpeed).field("ySpeed", &MovePad::ySpeed);
}

void MovePad::Frame() {
    std::vector<Touch> touches = Pointers::GetTouches();
    // Lifted fingers go first, so that the count covers those still down. Lifting one of two then
    // ends the pinch, and putting it back starts a new one.
    std::erase_if(touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
    auto moves = [&](std::size_t i) { return touches[i].phase == Touch::Phase::Moved; };
    if (touches.size() == 1 && moves(0)) Move(touches[0].delta);
    const bool two = touches.size() >= 2;
    // A new pinch begins where the fingers are, so that the camera never jumps.
    if (two && !pinching) {
        // The start positions stay for the whole pinch and decide between turning and zooming; the
        // old ones advance with each step handled.
        oldPosition1 = start1 = touches[0].position;
        oldPosition2 = start2 = touches[1].position;
    } else if (two && (moves(0) || moves(1))) {
        MoveTwo(touches[0].position, touches[1].position);
    }
    pinching = two;
}

void MovePad::Move(Vec2 way) {
    constexpr float axis = 0.1f, frame = 0.02f;  // units of the look axes for a pixel, and their share in a frame
    // Ten pixels sideways at xSpeed 250 give 10 * 0.1 * 250 * 0.02 = 5. The share is a constant,
    // so the step depends on the pixels and not on the frame rate.
    const float x = way.x * axis * xSpeed * frame, y = way.y * axis * ySpeed * frame;
    if (onTouchMove) onTouchMove(x, y);
    rotateCam.Raise(x, y);
}

// Dividing by the canvas scale makes the turn the same on any resolution: 100 pixels at scale 2
// are 50 units, or 15 degrees.
void MovePad::TurnSideways(float pixels) { rotateCam.Raise(pixels / Canvas::GetScale() * turnPerUnit, 0); }

// Measured from where they began, since the moves of the two fingers may come in different frames.
void MovePad::MoveTwo(Vec2 first, Vec2 second) {
    const float together = (first.x - start1.x + second.x - start2.x) / 2;
    const float apart = glm::distance(first, second) - glm::distance(start1, start2);
    // Both fingers moving 30 to the right give together 30 and apart 0, a turn. One moving 30
    // outwards gives 15 and 30, a pinch. A tie counts as a pinch.
    if (std::abs(together) <= std::abs(apart)) return Pinch(first, second);
    TurnSideways((first.x - oldPosition1.x + second.x - oldPosition2.x) / 2);
    oldPosition1 = first;
    oldPosition2 = second;
}

void MovePad::Pinch(Vec2 first, Vec2 second) {
    const bool apart = isEnlarge(oldPosition1, oldPosition2, first, second);
    // Trembling fingers count a little less.
    if (apart && distance > 3) distance -= 0.5f;
    if (!apart) distance += 0.5f;
    if (onTouchScale) onTouchScale(distance);
    scaleCam.Raise(distance);
    oldPosition1 = first;
    oldPosition2 = second;
}

// Also stores the change in distance, which Pinch then adjusts and sends, so it has to run before
// them.
bool MovePad::isEnlarge(Vec2 old1, Vec2 old2, Vec2 new1, Vec2 new2) {
    distance = glm::distance(new1, new2) - glm::distance(old1, old2);
    return distance > 0;
}

// Takes off one full turn at most: 370 becomes 10, but 800 becomes 440 and ends at max. min must
// not exceed max, as std::clamp requires.
float MovePad::ClampAngle(float angle, float min, float max) {
    if (angle < -360) angle += 360;
    if (angle > 360) angle -= 360;
    return std::clamp(angle, min, max);
}
