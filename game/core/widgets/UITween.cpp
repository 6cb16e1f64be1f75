/*
 * Moves a value of a node over time and shows or hides the node before and after. A derived Play
 * first lets the base class act on the node, then stops the earlier tweens, sets the first value
 * if it is to restart, and passes the new tween to Run. Run adds easing, loops and an end handler,
 * which leads through Finish to OnFinishCallBack. UITweenGroupMag plays the components of one
 * group number after a delay.
 */
#include "game/core/widgets/UITween.h"

#include "engine/scene/Describe.h"

DESCRIBED(UITweenHandler);
DESCRIBED(UITweenAlpha);
DESCRIBED(UITweenVector);
DESCRIBED(UITweenPosition);
DESCRIBED(UITweenRotate);
DESCRIBED(UITweenScale);
DESCRIBED(UITweenGroupMag);
DESCRIBED_ENUM(TweenAfterForward, {{"DoNothing", 0}, {"Enable", 1}, {"Disable", 2}});
DESCRIBED_ENUM(TweenOnActive, {{"ContinueFromCurrent", 0}, {"RestartTween", 1}});

void UITweenHandler::Describe(Class<UITweenHandler>& c) {
    c.base<Component>()
        .field("group", &UITweenHandler::group)
        .field("attachRoot", &UITweenHandler::attachRoot)
        .field("duration", &UITweenHandler::duration)
        .field("autoPlay", &UITweenHandler::autoPlay)
        .field("defaultEaseType", &UITweenHandler::defaultEaseType)
        .field("finishAfterForward", &UITweenHandler::finishAfterForward)
        .field("finishAfterReverse", &UITweenHandler::finishAfterReverse)
        .field("ifTargetIsDisabled", &UITweenHandler::ifTargetIsDisabled)
        .field("tweenOnActive", &UITweenHandler::tweenOnActive)
        .field("loopType", &UITweenHandler::loopType)
        .field("loopNum", &UITweenHandler::loopNum)
        .field("OnFinishCallBack", &UITweenHandler::OnFinishCallBack)
        .method("Play", &UITweenHandler::Play)
        .method("AutoPlay", &UITweenHandler::AutoPlay)
        .method("Stop", &UITweenHandler::Stop);
}

void UITweenHandler::Enabled() {
    if (autoPlay) Play(true);
}

// The direction does not matter here: this part only shows or hides the node before the tween
// starts.
void UITweenHandler::Play(bool) { Act(ifTargetIsDisabled); }

void UITweenHandler::Finish(bool forward) {
    // Showing or hiding can run other code that destroys this component; the reference tells
    // whether the members may still be used.
    const Ref<UITweenHandler> self = this;
    Act(forward ? finishAfterForward : finishAfterReverse);
    if (!self) return;
    // Emptied before the call, so that it runs once and the callback can set its successor without
    // losing it.
    if (const auto call = std::exchange(OnFinishCallBack, nullptr)) call(forward);
}

void UITweenHandler::Act(TweenAfterForward what) {
    if (what == TweenAfterForward::DoNothing) return;
    const bool on = what == TweenAfterForward::Enable;
    if (attachRoot) attachRoot->Show(on);
    GetNode().Show(on);
}

void UITweenHandler::Run(Tween tween, bool forward) {
    // Each tween gets its own end handler. A fade over three graphics therefore comes to Finish
    // three times, and the first one to end uses up OnFinishCallBack.
    tween.Ease(defaultEaseType).Loops(loopNum, loopType).Then(this, [this, forward] { Finish(forward); });
    running.push_back(tween);
}

void UITweenHandler::End() {
    // The list is emptied first, so anything that runs during Stop finds no old tweens in it.
    for (Tween& tween : std::exchange(running, {})) tween.Stop();
}

void UITweenAlpha::Describe(Class<UITweenAlpha>& c) {
    c.base<UITweenHandler>()
        .field("from", &UITweenAlpha::from)
        .field("to", &UITweenAlpha::to)
        .field("graphics", &UITweenAlpha::graphics)
        .method("Convert", &UITweenAlpha::Convert);
}

void UITweenAlpha::Play(bool forward) {
    UITweenHandler::Play(forward);
    // Comes after the base call on purpose: if showing the node makes Enabled play by itself, the
    // tweens started there are stopped here too.
    End();
    if (graphics.empty())
        for (Graphic* graphic : GetNode().GetAllBelow<Graphic>(false)) graphics.Add(graphic);
    for (const Ref<Graphic>& graphic : graphics) {
        if (!graphic) continue;
        // With from 0 and to 1, a restarted reverse play jumps to 1 and fades to 0. Without a
        // restart it fades from the present alpha, say 0.4.
        if (Restarts()) graphic->SetAlpha(forward ? from : to);
        Run(Tween::Fade(*graphic, forward ? to : from, duration), forward);
    }
}

void UITweenVector::Describe(Class<UITweenVector>& c) {
    c.base<UITweenHandler>()
        .field("from", &UITweenVector::from)
        .field("to", &UITweenVector::to)
        .method("Convert", &UITweenVector::Convert);
}
void UITweenPosition::Describe(Class<UITweenPosition>& c) { c.base<UITweenVector>(); }
void UITweenRotate::Describe(Class<UITweenRotate>& c) { c.base<UITweenVector>(); }
void UITweenScale::Describe(Class<UITweenScale>& c) { c.base<UITweenVector>(); }

void UITweenVector::Play(bool forward) {
    UITweenHandler::Play(forward);
    // The old tweens must stop before Set, or they could write over the first value.
    End();
    if (Restarts()) Set(forward ? from : to);
    Run(Start(forward ? to : from), forward);
}

void UITweenPosition::Set(Vec3 value) {
    selfTrans().SetAnchoredPosition(Vec2(value));
    // Read after the anchored position is set, so that x and y keep their new values and only z is
    // replaced.
    const Vec3 place = GetNode().GetLocalPosition();
    GetNode().SetLocalPosition({place.x, place.y, value.z});
}
// The tween covers x and y; z is written by Set alone, and so only on a restart.
Tween UITweenPosition::Start(Vec3 goal) { return Tween::Move(selfTrans(), Vec2(goal), duration); }

void UITweenGroupMag::Describe(Class<UITweenGroupMag>& c) {
    c.base<Component>().method("Play", &UITweenGroupMag::Play).method("SetFinishFunc", &UITweenGroupMag::SetFinishFunc);
}

void UITweenGroupMag::Created() {
    // Sorted once by the group number each tween has now; a later change of its group field moves
    // nothing.
    for (UITweenHandler* tween : GetNode().GetAll<UITweenHandler>()) m_tweenGroup[tween->group].Add(tween);
}

void UITweenGroupMag::Play(int group, bool forward, float delay) { PlayLater(group, forward, delay); }

Routine UITweenGroupMag::PlayLater(int group, bool forward, float delay) {
    co_await Seconds(delay);
    // Plays from a copy, since Play can run code that changes the list. Tweens that are gone by
    // the end of the delay are skipped.
    for (const Ref<UITweenHandler>& tween : List<Ref<UITweenHandler>>(m_tweenGroup[group]))
        if (tween) tween->Play(forward);
}

void UITweenGroupMag::SetFinishFunc(int group, std::function<void(bool forward)> callback) {
    const auto found = m_tweenGroup.find(group);
    // The callback is put on the first tween of the group alone, so it reports the end of that
    // one, however long the others run.
    if (found != m_tweenGroup.end() && found->second[0]) found->second[0]->OnFinishCallBack = std::move(callback);
}
