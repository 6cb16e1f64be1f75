#pragma once
// Small components that designers put on objects of scenes and pages.
#include "engine/base/Rec.h"
#include "engine/ui/Pointers.h"

class Camera;
class GopoolRes;
class Particles;
class Rect;
class Renderer;

// Stretches an object with the screen: `scale` wide and high on a square one.
class AdapterScale : public Component {
public:
    static void Describe(Class<AdapterScale>& c);
    Ref<Node> obj;  // its own node when empty
    float scale = 1.8f;
    void Started() override;
};

// Moves with the finger, up and down only as far as the canvas reaches.
class DragAnchor : public Component, public PointerTarget {
public:
    static void Describe(Class<DragAnchor>& c);
    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;

private:
    Vec2 offset{0};  // of the finger from its own origin
};

// Looks the same way as its target, or as the camera of the world.
class FaceToTargetForward : public Component {
public:
    static void Describe(Class<FaceToTargetForward>& c);
    Ref<Node> target;
    bool isLookMainCam = false;
    void Frame() override;
};

// Turns towards a camera, or as the camera is turned.
class LookAtCam : public Component {
public:
    static void Describe(Class<LookAtCam>& c);
    bool UsePosition = false;
    Ref<Node> cam;
    void Frame() override;
};

// A ground mark that shows a sector and fills up.
class IndicatorMgr : public Component {
public:
    static void Describe(Class<IndicatorMgr>& c);
    float GetProgress() const { return progress; }
    void SetProgress(float value) { Set(progress, value); }
    float GetScale() const { return scale; }  // its length
    void SetScale(float value) { Set(scale, value); }
    float GetWidth() const { return width; }
    void SetWidth(float value) { Set(width, value); }
    float GetAngle() const { return angle; }  // degrees; 1 is closed, 361 a full circle
    void SetAngle(float value) { Set(angle, value); }

private:
    void Set(float& field, float value);
    void SetFloat(const char* property, float value);
    float progress = 0, scale = 7, width = 0, angle = 0;
    std::optional<std::vector<Ref<Renderer>>> renderers;  // below it, found once
};

class NoDestroyGo : public Component {  // lives through scene changes
public:
    static void Describe(Class<NoDestroyGo>& c);
    void Created() override;
};

// Gives a pooled object back after some seconds of game time.
class ObjectDelayDestroy : public Component {
public:
    static void Describe(Class<ObjectDelayDestroy>& c);
    float m_fDuration = 3;
    void Init(Ref<GopoolRes> object, float duration);  // 0 takes m_fDuration
    void End();
    void Frame() override;

private:
    Ref<GopoolRes> res;
    double due = 0;
};

// Follows the root of the world's camera on the ground.
class ObjFollow : public Component {
public:
    static void Describe(Class<ObjFollow>& c);
    void Started() override;
    void Frame() override;

private:
    Ref<Node> target;
};

// Circles around the root of the world's camera, facing it; or turns in its place.
class ObjRotate : public Component {
public:
    static void Describe(Class<ObjRotate>& c);
    float speed = 100;  // degrees a second
    bool isSelfRotate = true;
    void Started() override;
    void FixedStep() override;

private:
    Ref<Node> target;
};

// Starts its particles anew in another size.
class ParticleScale : public Component {
public:
    static void Describe(Class<ParticleScale>& c);
    float offset = 1;
    void Created() override;
    void SetScale(float scale);

private:
    float start = 1;
    Ref<Particles> particel;
};

// A line of news that runs through and begins again.
class ScrollInformation : public Component {
public:
    static void Describe(Class<ScrollInformation>& c);
    enum MoveType { horMove, verMove };
    enum Direction { JustDirection, OppositeDirection };
    MoveType moveType = horMove;
    Direction direction = JustDirection;
    float Speed = 0, OverPos = 0, StartPos = 0;  // units a second, units
    Ref<Rect> Information;
    void FixedStep() override;
};
