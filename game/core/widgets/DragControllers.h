#pragma once
// Fingers that turn something in the world: the town's camera, a hero shown on a page, the camera of a battle.
#include <functional>

#include "engine/base/Signal.h"
#include "engine/ui/Pointers.h"

// A drag area that turns a node about its upright axis.
class DragController : public Component, public PointerTarget {
public:
    static void Describe(Class<DragController>& c);
    Ref<Node> m_cTrans;  // what is turned; the page sets it when it opens
    float rotateSpeed = 50;
    bool isLoop = true;           // all the way round; off, between the two angles
    float left = 0, right = 120;  // degrees
    Vec2 m_Angle{0};              // the last turn: pitch, which stays 0, and yaw

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;

protected:
    virtual void BeginDrag() {}
    virtual void EndDrag() {}

private:
    void Turn(float way);
};

// While it is dragged, the town does not take taps.
class CameraDragController : public DragController {
public:
    static void Describe(Class<CameraDragController>& c);
    inline static Signal<bool> setRayCast;  // tells the town whether taps on its objects count

protected:
    void BeginDrag() override;
    void EndDrag() override { OpenLater(); }

private:
    Routine OpenLater();
};

class ModelDragController : public DragController {
public:
    static void Describe(Class<ModelDragController>& c);
};

// One finger turns the battle's camera. Two bring it nearer or farther, or turn it when they move sideways together.
class MovePad : public Component {
public:
    static void Describe(Class<MovePad>& c);
    // The battle's camera listens: steps of yaw and pitch in degrees, and of the distance.
    inline static Signal<float, float> rotateCam;
    inline static Signal<float> scaleCam;

    float distance = 10;  // of the last pinch
    float xSpeed = 250, ySpeed = 120;
    float yMinLimit = -20, yMaxLimit = 80;
    Vec2 oldPosition1{0}, oldPosition2{0};  // of the two fingers in the last pinch
    std::function<void(float x, float y)> onTouchMove;
    std::function<void(float step)> onTouchScale;

    bool isEnlarge(Vec2 old1, Vec2 old2, Vec2 new1, Vec2 new2);
    static float ClampAngle(float angle, float min, float max);
    static void TurnSideways(float pixels);
    void Frame() override;

private:
    void Move(Vec2 way);
    void MoveTwo(Vec2 first, Vec2 second);
    void Pinch(Vec2 first, Vec2 second);
    bool pinching = false;
    Vec2 start1{0}, start2{0};  // where the two fingers began
};
