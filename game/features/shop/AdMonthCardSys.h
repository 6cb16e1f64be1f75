#pragma once
// The window in which the holder of a month card chooses between a video and one of his card's skips.
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/UIAdMonthCardWin.h"

class AdMonthCardSys : public OverlapPageSys<AdMonthCardSys, UIAdMonthCardWinView> {
public:
    static void Describe(Class<AdMonthCardSys>& c);
    using Action = std::function<void()>;
    // Opens whatever cards he has; AdController::Choose knows whom to ask. Closing it runs neither action.
    static void Ask(Action watch, Action useCard);

protected:
    void BindFunc() override;
    void Draw() override;

private:
    static void Close();
    static void Answer(Action chosen);
    Action BtnOneClick, BtnTwoClick;  // the video, the card
};
