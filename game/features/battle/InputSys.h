#pragma once
// Always on: hands the joystick to the fight (MoveInput), and marks where the screen is touched. The stick is there
// only on the battle screen.
#include "game/core/resources/PageSys.h"
#include "views/uiinput/uiinput.h"

class InputSys : public OverlapPageSys<InputSys, UIInputView> {
public:
    static void Describe(Class<InputSys>& c);
    void Frame() override;

protected:
    void AddListener() override;
    void Draw() override;

private:
    void MarkTouch();

    Vec2 flickedWay{0};
    double flickEnd = 0;  // game time until which the last flick steers
};
