#pragma once
// Animations that a page template places beside what they move. Each goes from one value to another or back, shows and
// hides its node around that, and plays by itself when its node appears if autoPlay is set.
#include <functional>
#include <map>

#include "engine/base/Rec.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Tween.h"

enum class TweenAfterForward { DoNothing = 0, Enable = 1, Disable = 2 };  // what to do with the node
enum class TweenOnActive { ContinueFromCurrent = 0, RestartTween = 1 };   // where to begin

class UITweenHandler : public Component {
public:
    static void Describe(Class<UITweenHandler>& c);
    int group = 0;         // for UITweenGroupMag
    Ref<Node> attachRoot;  // shown and hidden together with this node
    float duration = 1;
    bool autoPlay = false;
    EaseKind defaultEaseType = EaseKind::Linear;
    TweenAfterForward finishAfterForward = TweenAfterForward::Enable;
    TweenAfterForward finishAfterReverse = TweenAfterForward::Disable;
    TweenAfterForward ifTargetIsDisabled = TweenAfterForward::Enable;  // before it plays
    TweenOnActive tweenOnActive = TweenOnActive::ContinueFromCurrent;
    LoopKind loopType = LoopKind::Restart;
    int loopNum = 0;
    std::function<void(bool forward)> OnFinishCallBack;  // once, at the next end

    virtual void Play(bool forward);
    virtual void Stop() {}  // when the node disappears
    virtual void Finish(bool forward);
    void AutoPlay() { Play(true); }

    void Enabled() override;
    void Disabled() override { Stop(); }

protected:
    Rect& selfTrans() const { return *GetNode().GetOrAdd<Rect>(); }
    void Run(Tween tween, bool forward);  // with the settings of this component, until it is played again
    void End();
    bool Restarts() const { return tweenOnActive == TweenOnActive::RestartTween; }

private:
    void Act(TweenAfterForward what);
    std::vector<Tween> running;
};

class UITweenAlpha : public UITweenHandler {
public:
    static void Describe(Class<UITweenAlpha>& c);
    float from = 0, to = 0;
    List<Ref<Graphic>> graphics;  // none: what the node shows when it first plays
    void Play(bool forward) override;
    void Convert() { std::swap(from, to); }
};

// The three kinds that go between two vectors.
class UITweenVector : public UITweenHandler {
public:
    static void Describe(Class<UITweenVector>& c);
    Vec3 from{0}, to{0};
    void Play(bool forward) override;
    void Convert() { std::swap(from, to); }

protected:
    virtual void Set(Vec3 value) = 0;
    virtual Tween Start(Vec3 goal) = 0;
};

class UITweenPosition : public UITweenVector {  // the anchored position
public:
    static void Describe(Class<UITweenPosition>& c);

protected:
    void Set(Vec3 value) override;
    Tween Start(Vec3 goal) override;
};

class UITweenRotate : public UITweenVector {  // degrees, through every full turn
public:
    static void Describe(Class<UITweenRotate>& c);

protected:
    void Set(Vec3 value) override { GetNode().SetLocalEuler(value); }
    Tween Start(Vec3 goal) override { return Tween::Rotate(GetNode(), goal, duration); }
};

class UITweenScale : public UITweenVector {
public:
    static void Describe(Class<UITweenScale>& c);
    void Stop() override { End(); }

protected:
    void Set(Vec3 value) override { GetNode().SetLocalScale(value); }
    Tween Start(Vec3 goal) override { return Tween::Scale(GetNode(), goal, duration); }
};

// Plays the tweens of one group on this node together.
class UITweenGroupMag : public Component {
public:
    static void Describe(Class<UITweenGroupMag>& c);
    std::map<int, List<Ref<UITweenHandler>>> m_tweenGroup;
    void Play(int group, bool forward, float delay);
    void SetFinishFunc(int group, std::function<void(bool forward)> callback);
    void Created() override;

private:
    Routine PlayLater(int group, bool forward, float delay);
};
