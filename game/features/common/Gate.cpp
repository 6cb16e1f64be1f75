/*
 * Ties a button's look and its press to whether a function is unlocked. Row stores the function in
 * the button's Gate, which redraws on map messages, while the press asks Pass anew and so does not
 * depend on the last drawing.
 */
#include "game/features/common/Gate.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/names/FunctionId.h"

bool Gate::IsOpen(std::uint32_t function) {
    return function == FunctionId::none || GameItemHelper::CheckFuncUnlock(function);
}

ButtonRow Gate::Row(Widget button, ClickSound sound, std::uint32_t function, std::function<void()> action) {
    if (button) {
        Gate& gate = *button->GetOrAdd<Gate>();
        gate.function = function;
        // A newly added gate still has function 0, which counts as open, so it must be drawn again
        // with the real one.
        gate.Draw();
    }
    return {Ref<Node>(button), sound, [function, action = std::move(action)] {
                if (Pass(function) && action) action();
            }};
}

bool Gate::Pass(std::uint32_t function) {
    if (IsOpen(function)) return true;
    MessageTipSys::ShowMessage(GameItemHelper::GetFuncUnlockTip(function));
    return false;
}

void Gate::Enabled() {
    scope.Listen(GameMsgID::E_UpdateMainMap, [this] { Draw(); });
    scope.Listen(GameMsgID::E_EnterMap, [this] { Draw(); });
    Draw();
}

void Gate::Draw() {
    const bool locked = !IsOpen(function);
    for (Node* part : {&GetNode(), GetNode().Find("Icon")})
        if (Image* image = part ? part->Get<Image>() : nullptr) image->SetGrey(locked);
    if (Node* lock = GetNode().Find("Lock")) lock->Show(locked);
}
