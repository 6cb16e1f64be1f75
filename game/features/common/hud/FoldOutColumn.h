#pragma once
// A column of buttons with an arrow that folds it (the piece "fold-out"). The page says which buttons show; the ground
// follows their height, and goes with the last of them.
//
//     scope.Listen(column->onFolded, [this] { ShowButtons(); });
//     view->BtnAdGift->Show(unlocked && column->IsOpen());
//     column->Fit();
#include "engine/base/Signal.h"
#include "engine/ui/Rect.h"

class FoldOutColumn : public Component {
public:
    static void Describe(Class<FoldOutColumn>& c);

    bool IsOpen() const { return open; }
    void SetOpen(bool value);  // as if its arrow were pressed
    void Fit();                // after buttons were shown or hidden
    Signal<> onFolded;         // either way

    Ref<Rect> panel, ground;
    Ref<Node> up, down;

    void Created() override;

private:
    bool open = true;
};
