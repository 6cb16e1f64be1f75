/*
 * OnShow3 stores the steps and opens the page; Change then fades to black, runs them, fades back
 * and closes it. SysLeave raises `turn`, by which a Change that wakes from a wait sees that its
 * transfer is over.
 */
#include "game/core/resources/MaskTransfer.h"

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
    ++turn;
    steps = {};
    Transition::SysLeave();
}

Routine MaskTransfer::FadeTo(float alpha) {
    if (!CtrlUI) co_return;  // somebody closed it; the change goes on
    // Each direction takes half of the time, 0.25 seconds.
    const Tween fade = Tween::Fade(*CtrlUI->img_bg, alpha, durtion / 2);
    co_await Until([fade] { return !fade.IsRunning(); });
}

Routine MaskTransfer::Change() {
    const int own = turn;  // closed too early, it leaves the next one alone
    CtrlUI->img_bg->SetAlpha(0);
    co_await FadeTo(1);
    if (turn != own) co_return;
    Run(steps.unloadResCallback);
    if (steps.delegateFun) {
        co_await NextFrame();
        // The function is moved into a temporary that lives through the wait, so its captures
        // survive when SysLeave clears the steps.
        co_await std::exchange(steps.delegateFun, nullptr)();
    }
    if (turn != own) co_return;
    Run(steps.finishCallback);
    if (CtrlUI) CtrlUI->Text->SetText("");
    co_await FadeTo(0);
    if (turn == own) CGameRoot::CloseIndependentState(SystemEnum::MaskTransfer);
}
