#pragma once
// The popup of rewards that were just granted.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class UIItemsShowView;

class ItemShowSys : public OverlapPageSys<ItemShowSys, UIItemsShowView> {
public:
    ItemShowSys();
    ~ItemShowSys() override;
    static void Describe(Class<ItemShowSys>& c);

    // Nothing when all items are empty; an open popup shows the new ones. While maps are hosted it closes by itself.
    static void OpenItemsShow(const List<ItemBase>& data);
    static void Close() { CGameRoot::CloseOverlapState(SystemEnum::ItemShow); }

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    List<ItemBase> m_cachelist;
};
