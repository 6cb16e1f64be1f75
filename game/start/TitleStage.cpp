/*
 * Moves the camera, lights the lamps and fades in the music of the title scene. At rest the eye
 * sways without end and one lamp burns. Tell then takes over both: for each chapter it starts a
 * camera glide, a lamp sequence and the curtain's fade side by side, and its own waits set the
 * pace. Frame fits the camera's angle to the window all the while.
 */
#include "game/start/TitleStage.h"

#include "engine/device/Preferences.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Tween.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/GameItemHelper.h"

DESCRIBED(TitleStage);

namespace {
constexpr double fadeSeconds = 3;    // of the music
constexpr double cutSeconds = 0.35;  // into the dark and out of it

struct Chapter {
    int text;
    double seconds;
    int lampsBefore, lampsAfter;  // that burn, from the nearest on
};
// The seconds add up to 20, which the title page waits as storySeconds; change both together.
constexpr Chapter chapters[] = {{400131, 5.2, 13, 13}, {400132, 5.6, 13, 1}, {400133, 4.2, 1, 1}, {400134, 5, 1, 3}};
}  // namespace

void TitleStage::Describe(Class<TitleStage>& c) {
    c.base<Component>()
        .field("eye", &TitleStage::eye)
        .field("flames", &TitleStage::flames)
        .field("shots", &TitleStage::shots)
        .field("music", &TitleStage::music);
}

void TitleStage::Created() {
    for (Node* place : flames->GetChildren()) ResMgr::CreateGo("fxs/things", "flame", false, place);
    Light(1);
}

void TitleStage::Started() {
    music->SetVolume(0);
    music->Play();
    music->Fade(Preferences::GetFloat(AudioMgr::titleVolume, 1), fadeSeconds);
    Tween::MoveTo(*eye, eye->GetPosition() + Vec3(0.35f, 0.12f, 0), 9)
        .Ease(EaseKind::InOutSine)
        .Loops(-1, LoopKind::Yoyo);
}

// Screens narrower than a phone's see as much from side to side and more above and below. Wider ones see more at the
// sides, or the hero would stand behind the buttons.
void TitleStage::Frame() {
    constexpr float across = 31;                // degrees, on a phone's screen
    constexpr float usualShape = 1334 / 750.f;  // height to width
    const float shape = std::max(float(Window::GetHeight()) / float(Window::GetWidth()), usualShape);
    // At 1334 by 750 this gives 2 * atan(tan(15.5°) * 1.779), about 52.5 degrees from top to
    // bottom; a window twice as high as wide gets about 58.
    eye->Get<Camera>()->fieldOfView = 2 * glm::degrees(std::atan(std::tan(glm::radians(across / 2)) * shape));
}

void TitleStage::Light(int count) {
    for (Node* flame : flames->GetChildren()) flame->Show(count-- > 0);
}

// One after another.
Routine TitleStage::Light(int from, int to, double seconds) {
    // Both ends are shown, so there is one state more than steps: 13 to 1 makes 13 states of 5.6 /
    // 13 = 0.43 seconds. With equal ends the one state lasts the whole time.
    const int steps = std::abs(to - from);
    for (int step = 0; step <= steps; ++step) {
        Light(from + (to > from ? step : -step));
        co_await RealSeconds(seconds / (steps + 1));
    }
}

void TitleStage::Film(int chapter, double seconds) {
    // The children come in pairs: chapter 2, counted from 0, begins at child 4 and ends at child
    // 5.
    const Node &from = *shots->GetChild(chapter * 2), &to = *shots->GetChild(chapter * 2 + 1);
    // Ends the sway or the glide before it, which would pull at the same node.
    Tween::StopAll(*eye);
    Tween::Value(*eye, 0, 1, seconds,
                 [self = eye, a = from.GetPosition(), b = to.GetPosition(), turn = from.GetRotation(),
                  end = to.GetRotation()](float share) {
                     self->SetPosition(glm::mix(a, b, share));
                     self->SetRotation(glm::slerp(turn, end, share));
                 })
        .Ease(EaseKind::InOutSine);
}

Routine TitleStage::Tell(Ref<Text> words, Ref<Graphic> curtain) {
    for (int i = 0; i < int(std::size(chapters)); ++i) {
        const Chapter& chapter = chapters[i];
        Film(i, chapter.seconds);
        Light(chapter.lampsBefore, chapter.lampsAfter, chapter.seconds);
        words->SetText(GameItemHelper::GetPageValue(chapter.text));
        Tween::Fade(*curtain, 0, cutSeconds);
        // The closing fade is part of the chapter: 5.2 seconds are 4.85 of waiting and 0.35 of
        // fading.
        co_await RealSeconds(chapter.seconds - cutSeconds);
        Tween::Fade(*curtain, 1, cutSeconds);
        co_await RealSeconds(cutSeconds);
    }
}
