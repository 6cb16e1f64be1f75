/*
 * Runs one bar at a time, which empties in game time, and tells its callback how it ended. OpenUI
 * stores the new bar and opens or redraws the page, SysUpdate counts down, and the ways to end it
 * all pass through Answer, which forgets the callback before calling it.
 */
#include "game/core/resources/ProgressSys.h"

#include "engine/scene/Describe.h"

DESCRIBED(ProgressSys);

void ProgressSys::Describe(Class<ProgressSys>& c) {
    c.base<CGameSystem>().function("OpenUI", &OpenUI).function("Interrupt", &Interrupt);
}

void ProgressSys::OpenUI(std::string tip, float seconds, bool canBeInterrupt, std::function<void(bool done)> callback) {
    Ref<ProgressSys> bar = Instance();
    if (!bar) return;
    if (bar->CtrlUI && bar->callback && !bar->canBeInterrupt) {
        if (callback) callback(false);
        return;
    }
    bar->Answer(false);  // of a bar that still runs
    bar->mTips = std::move(tip);
    ++bar->turn;
    bar->duration = seconds;
    bar->canBeInterrupt = canBeInterrupt;
    bar->callback = std::move(callback);
    if (bar->CtrlUI)
        bar->Draw();
    else
        CGameRoot::OpenIndependentState(SystemEnum::Progress);
}

bool ProgressSys::Interrupt(bool run) {
    Ref<ProgressSys> bar = Instance();
    if (!bar || !bar->canBeInterrupt) return false;
    // Cleared before Answer, so that a bar opened by the callback keeps its own values. If none is
    // opened, the next SysUpdate finds no time left and Finish closes the page.
    bar->m_beginTime = bar->duration = 0;
    if (!run) bar->callback = nullptr;
    bar->Answer(false);
    return true;
}

// The callback may open the next bar.
void ProgressSys::Answer(bool done) {
    if (auto once = std::exchange(callback, nullptr)) once(done);
}

void ProgressSys::Draw() {
    m_beginTime = Clock::Game();
    CtrlUI->Slider->SetFill(1);
    CtrlUI->Name->SetText(mTips);
    CtrlUI->Text->SetText("");
    if (duration == 0) Finish();
}

void ProgressSys::Finish() {
    const int own = turn;
    Answer(true);
    // If the callback opened another bar, OpenUI has raised turn, say from 4 to 5, and the page
    // must stay for it.
    if (turn == own) CGameRoot::CloseIndependentState(SystemEnum::Progress);
}

void ProgressSys::SysUpdate() {
    if (!CtrlUI) return;
    const double left = duration - (Clock::Game() - m_beginTime);
    if (left <= 0) return Finish();
    CtrlUI->Text->SetText(mTips.empty() ? ToText(std::trunc(left * 100) / 100) : Format("{0:0.0}s", left));
    CtrlUI->Slider->SetFill(float(left / duration));
}

void ProgressSys::SysLeave() {
    // The page goes first: with CtrlUI empty, a bar opened by the callback asks for the state anew
    // instead of drawing on the page that was left.
    Page::SysLeave();
    Answer(false);
}
