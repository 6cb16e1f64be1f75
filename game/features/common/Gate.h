#pragma once
// Buttons of functions that open as the player gets along the road. While its function is locked, such a button is
// grey, shows its child "Lock" if it has one, and answers a press with what it takes to open it.
//
//     Bind({Gate::Row(CtrlUI->PetBtn, ClickSound::Button, FunctionId::pets, [] { PetSys::OpenSys(); })});
#include "game/core/resources/PageSys.h"
#include "game/features/common/Widgets.h"

class Gate : public Component {
public:
    // A row for Bind. The button's look follows the function from now on; function 0 is always open.
    static ButtonRow Row(Widget button, ClickSound sound, std::uint32_t function, std::function<void()> action);
    // The test alone, for what is no button of a page: false after the player was told.
    static bool Pass(std::uint32_t function);
    static bool IsOpen(std::uint32_t function);  // the same without a word

    void Enabled() override;
    void Disabled() override { scope.End(); }

private:
    void Draw();
    std::uint32_t function = 0;
    Scope scope;
};
