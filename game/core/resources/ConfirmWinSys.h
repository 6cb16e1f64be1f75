#pragma once
// The window with one or two buttons that asks, warns and stops. An action closes the window itself when it should go;
// a button without an action only closes it. A count-down presses the first button, or only tells how long something
// takes yet.
#include "game/core/resources/PageSys.h"
#include "game/core/types/TextColor.h"
#include "views/uimessagetip/UIConfirmWin.h"

class ConfirmWinSys : public OverlapPageSys<ConfirmWinSys, UIConfirmWinView> {
public:
    using Action = std::function<void()>;
    enum class TimeUp { PressesFirst, OnlyEnds };
    struct Question {
        std::string content;
        ConfirmTitleStr first = ConfirmTitleStr::Cancel;
        ConfirmTitleStr second = ConfirmTitleStr::None;  // no second button
        Action onFirst, onSecond, onClose;
        int seconds = 0;  // of the count-down; 0 is none
        TimeUp timeUp = TimeUp::PressesFirst;
        Action onLeft;  // once, when the question goes: answered, replaced by another, or closed from outside
    };
    // Asked while the window is open, it shows the new question in place of the old one.
    static void OpenSys(Question question);
    // Cancel and Sure, one answer for every way out.
    static void OpenSys(std::string content, Action callback, int seconds = 0);
    static void OpenByHeroDie(Action retry, Action reborn);
    static void OpenByException(std::string content, int seconds);  // every way out ends the game
    static void Close() { CGameRoot::CloseOverlapState(SystemEnum::ConfirmWin); }

    void Frame() override;

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    void Answer(const Action& action);
    void ShowCaption(const Ref<Node>& button, const Ref<Text>& caption, ConfirmTitleStr title);
    Question question;
    double endTime = 0;  // unscaled time
    std::int64_t openedFrame = 0;
};
