#pragma once
// Makes the picture of an item on a page open that item's tip: <ItemClick uid="800000"/>.
#include "engine/scene/Component.h"

class ItemClick : public Component {
public:
    static void Describe(Class<ItemClick>& c);
    std::uint32_t uid = 0;  // the item; 0 leaves the picture alone

    void Click();
    void Created() override;
};
