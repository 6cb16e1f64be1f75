#include "game/features/battle/InputSys.h"

#include "game/features/battle/Joystick.h"
#include "game/fight/roles/mind/MoveInput.h"

namespace {
constexpr double markSeconds = 0.35;
constexpr float markStartScale = 0.4f;
// A dash sets off some frames after its cast, and runs at the target unless the player still steers then.
constexpr double flickHoldSeconds = 0.25;
}  // namespace

DESCRIBED(InputSys);

void InputSys::Describe(Class<InputSys>& c) {
    c.base<CGameSystem>()
        .readOnly(
            "InputMoveDir", +[](InputSys&) { return MoveInput::InputMoveDir; })
        .readOnly(
            "Isjoymove", +[](InputSys&) { return MoveInput::Isjoymove; });
}

void InputSys::AddListener() {
    scope.Listen(GameMsgID::E_EnterMap, [this] { Draw(); });
}

void InputSys::Draw() { CtrlUI->Joystick->Reset(); }

void InputSys::Frame() {
    if (!CtrlUI) return;
    MarkTouch();
    Joystick& stick = *CtrlUI->Joystick;
    if (const bool steers = CGameRoot::GetState() == SystemEnum::Battle; steers != stick.GetNode().IsShown()) {
        stick.Reset();
        stick.GetNode().Show(steers);
    }
    const std::optional<Vec2> flick = stick.TakeFlick();
    if (flick) {
        flickedWay = *flick;
        flickEnd = Clock::Game() + flickHoldSeconds;
    }
    const bool holds = Clock::Game() < flickEnd && stick.GetAxes() == Vec2(0);
    MoveInput::Steer(holds ? flickedWay : stick.GetAxes(), flick.has_value());
}

// The ring stays small under a finger, and spreads and fades once it has lifted.
void InputSys::MarkTouch() {
    if (Pointers::GetTouches().empty()) return;
    Image& ring = *CtrlUI->ClickObj;
    Node& node = ring.GetNode();
    Tween::StopAll(ring);
    Tween::StopAll(node);
    node.Show(true);
    node.SetPosition(Canvas::ToWorld(Pointers::GetPosition()));
    node.SetLocalScale(markStartScale);
    ring.SetAlpha(1);
    Tween::Scale(node, Vec3(1), markSeconds).Ease(EaseKind::OutQuad);
    Tween::Fade(ring, 0, markSeconds).Then(&node, [&node] { node.Show(false); });
}
