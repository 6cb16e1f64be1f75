#pragma once
// Beside a ScrollViewLooper whose few rows would leave the foot of a tall screen empty: the rows grow to fill it. What
// stands in a cell should hang on its middle.
//
//     <Use template="list" cellHeight="214"><FillingRows mostHeight="300"/> … </Use>
#include "engine/scene/Component.h"

class FillingRows : public Component {
public:
    static void Describe(Class<FillingRows>& c);
    float mostHeight = 0;  // of a cell

    void LateFrame() override;
};
