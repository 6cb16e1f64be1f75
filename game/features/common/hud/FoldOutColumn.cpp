/*
 * Folds a column of buttons and resizes the ground behind it. An arrow calls SetOpen, which stores
 * the state and raises onFolded; the listener shows or hides the buttons and then calls Fit, which
 * swaps the arrows and animates the ground. Until Fit is called, neither follows the new state.
 */
#include "game/features/common/hud/FoldOutColumn.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Tween.h"
#include "game/core/resources/PageSys.h"
#include "game/features/common/names/SoundId.h"

namespace {
constexpr float arrowRoom = 44;
constexpr double foldSeconds = 0.2;
}  // namespace

DESCRIBED(FoldOutColumn);

void FoldOutColumn::Describe(Class<FoldOutColumn>& c) {
    c.base<Component>()
        .field("panel", &FoldOutColumn::panel)
        .field("ground", &FoldOutColumn::ground)
        .field("up", &FoldOutColumn::up)
        .field("down", &FoldOutColumn::down)
        .readOnly("IsOpen", &FoldOutColumn::IsOpen)
        .method("SetOpen", &FoldOutColumn::SetOpen);
}

void FoldOutColumn::Created() {
    UIEventListener::Get(up)->onClick = [this] { SetOpen(false); };
    UIEventListener::Get(down)->onClick = [this] { SetOpen(true); };
}

void FoldOutColumn::SetOpen(bool value) {
    PlayClick();
    open = value;
    onFolded.Raise();
}

void FoldOutColumn::Fit() {
    // Without a layout right now, the height could still be that of the buttons shown before.
    Layout::Now(*panel);
    const float height = panel->GetHeight();
    ground->GetNode().Show(height > 0 || !open);  // folded, it keeps the arrow that brings the buttons back
    up->Show(open);
    down->Show(!open);
    // A resize still under way would go on pulling towards the old height.
    Tween::StopAll(*ground);
    // A panel 200 high gets a ground of 244, which leaves room for the arrow.
    Tween::Resize(*ground, {ground->GetWidth(), height + arrowRoom}, foldSeconds).Ease(EaseKind::OutBack);
}
