/*
 * Hides a change of scene behind a fading cover. OnShow3 stores the steps and opens the system;
 * SysEnter then starts Change, which fades in, runs the steps in order, fades out and closes the
 * system.
 */
#include "game/resources/MaskTransfer.h"

bool MaskTransfer::OnShow3(std::function<void()> first, std::function<Routine()> load, std::function<void()> finish) {
    if (!Instance() || Instance()->IsSysEnter()) return false;
    steps = {std::move(first), std::move(load), std::move(finish)};
    CGameRoot::OpenIndependentState(SystemEnum::MaskTransfer);
    return true;
}

void MaskTransfer::SysEnter() {
    Transition::SysEnter();
    Change();
}

void MaskTransfer::SysLeave() {
    steps = {};
    Transition::SysLeave();
}

Routine MaskTransfer::FadeTo(float alpha) {
    if (!CtrlUI) co_return;  // somebody closed it; the change goes on
    const Tween fade = Tween::Fade(*CtrlUI->img_bg, alpha, durtion / 2);
    co_await Until([fade] { return !fade.IsRunning(); });
}

Routine MaskTransfer::Change() {
    CtrlUI->img_bg->SetAlpha(0);
    co_await FadeTo(1);
    Run(steps.unloadResCallback);
    if (steps.delegateFun) {
        co_await NextFrame();
        // The function is moved into a temporary that lives until the await ends, so SysLeave can
        // clear the steps meanwhile without destroying a closure that its coroutine still uses.
        co_await std::exchange(steps.delegateFun, nullptr)();
    }
    Run(steps.finishCallback);
    if (CtrlUI) CtrlUI->Text->SetText("");
    co_await FadeTo(0);
    CGameRoot::CloseIndependentState(SystemEnum::MaskTransfer);
}
