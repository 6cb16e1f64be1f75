/*
 * Every way of asking ends in one Question stored in the single window, which is redrawn if it is
 * already on and opened otherwise. Button taps and the end of the count-down both go through
 * Answer, which runs the chosen action or closes the window when there is none. The hook onLeft is
 * taken out of the question before it runs, in OpenSys and in SysLeave alike, so it runs at most
 * once for each question.
 */
#include "game/core/resources/ConfirmWinSys.h"

#include "game/core/resources/AudioMgr.h"
#include "game/core/rules/GameItemHelper.h"

namespace {
constexpr int heroDiedText = 10001, countDownText = 10820;
constexpr int heroDiedSeconds = 10;
}  // namespace

void ConfirmWinSys::OpenSys(Question question) {
    Ref<ConfirmWinSys> window = Instance();
    if (!window) return;
    // The old question's hook runs while that question is still stored; emptying the slot first
    // keeps a close from inside the hook from running it again.
    if (const Action left = std::exchange(window->question.onLeft, nullptr)) left();
    window->question = std::move(question);
    // The first button is never hidden: None turns into Cancel here, while None for the second
    // button hides it.
    if (window->question.first == ConfirmTitleStr::None) window->question.first = ConfirmTitleStr::Cancel;
    if (CGameRoot::SystemIsOn(SystemEnum::ConfirmWin))
        window->Draw();
    else
        CGameRoot::OverlapState(SystemEnum::ConfirmWin);
}

void ConfirmWinSys::OpenSys(std::string content, Action callback, int seconds) {
    // The count-down runs onFirst, so the callback also answers when time runs out. An empty
    // callback makes each way out a plain close.
    OpenSys({.content = std::move(content),
             .second = ConfirmTitleStr::Sure,
             .onFirst = callback,
             .onSecond = callback,
             .onClose = callback,
             .seconds = seconds});
}

// Closing the window or letting the 10 seconds pass counts as retry; only the second button gives
// reborn.
void ConfirmWinSys::OpenByHeroDie(Action retry, Action reborn) {
    OpenSys({.content = GameItemHelper::GetPageValue(heroDiedText),
             .first = ConfirmTitleStr::Retry,
             .second = ConfirmTitleStr::ReBirth,
             .onFirst = retry,
             .onSecond = std::move(reborn),
             .onClose = retry,
             .seconds = heroDiedSeconds});
}

void ConfirmWinSys::OpenByException(std::string content, int seconds) {
    OpenSys(
        std::move(content), [] { FrameLoop::Quit(); }, seconds);
}

void ConfirmWinSys::BindFunc() {
    openedFrame = Clock::FrameCount();
    // An action may ask the next question, so it runs on a copy.
    const auto answer = [this](Action Question::*chosen) {
        // The pointer to member is resolved at the tap, so a button bound once answers for
        // whichever question is stored by then.
        return [this, chosen] {
            // The second of two taps that a slow frame took in was meant for the button that asks.
            if (Clock::FrameCount() != openedFrame) Answer(Action(question.*chosen));
        };
    };
    Bind({{CtrlUI->CancelBtn_Button, ClickSound::Button, answer(&Question::onFirst)},
          {CtrlUI->OkBtn_Button, ClickSound::Button, answer(&Question::onSecond)},
          {CtrlUI->CloseBG, ClickSound::Close, answer(&Question::onClose)},
          {CtrlUI->CloseBtn, ClickSound::Close, answer(&Question::onClose)}});
}

void ConfirmWinSys::SysLeave() {
    Page::SysLeave();
    if (const Action left = std::exchange(question.onLeft, nullptr)) left();
}

void ConfirmWinSys::Answer(const Action& action) {
    if (action)
        action();
    else
        Close();
}

void ConfirmWinSys::ShowCaption(const Ref<Node>& button, const Ref<Text>& caption, ConfirmTitleStr title) {
    button->Show(title != ConfirmTitleStr::None);
    if (title != ConfirmTitleStr::None)
        caption->SetText(GameItemHelper::GetPageValue(GameItemHelper::GetConfirmTitleStr(title)));
}

void ConfirmWinSys::Draw() {
    if (!CtrlUI) return;
    CtrlUI->Content_Label->SetText(question.content);
    ShowCaption(CtrlUI->CancelBtn_Button, CtrlUI->CancelContent_Label, question.first);
    ShowCaption(CtrlUI->OkBtn_Button, CtrlUI->OkContent_Label, question.second);
    CtrlUI->LeftTime->SetText("");
    CtrlUI->LeftTime->GetNode().Show(question.seconds > 0);
    endTime = Clock::Unscaled() + question.seconds;
}

void ConfirmWinSys::Frame() {
    if (!CtrlUI || question.seconds <= 0) return;
    const double left = endTime - Clock::Unscaled();
    if (left > 0) {
        // Rounding up makes 9.2 seconds read as 10, and the last number shown is 1, not 0.
        CtrlUI->LeftTime->SetText(Format(GameItemHelper::GetPageValue(countDownText), std::ceil(left)));
        return;
    }
    // Cleared before the action runs, because the action may ask a new question whose own seconds
    // must survive.
    question.seconds = 0;  // it presses once
    CtrlUI->LeftTime->GetNode().Show(false);
    if (question.timeUp == TimeUp::OnlyEnds) return;
    AudioMgr::PlaySound(std::uint32_t(ClickSound::Button));
    Answer(Action(question.onFirst));
}
