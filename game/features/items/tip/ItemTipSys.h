#pragma once
// The popup that explains any item and offers what can be done with it where it was tapped. A piece of equipment stands
// beside the one that is worn in its slot.
//
//     ItemTipSys::OpenItemTip(piece, TipFlags::Warehouse());
#include "game/core/resources/PageSys.h"
#include "game/features/items/tip/TipFlags.h"
#include "game/player/items/ItemBase.h"

class UIItemTipPanelView;

class ItemTipSys : public OverlapPageSys<ItemTipSys, UIItemTipPanelView> {
public:
    ItemTipSys();
    ~ItemTipSys() override;
    static void Describe(Class<ItemTipSys>& c);

    // Nothing for an empty item; an open tip shows the new one. `onLeave` runs when the tip closes, and is handed on to
    // the rebuild page.
    static void OpenItemTip(const ItemBase& item, TipFlags flags = TipFlags::Reward(),
                            std::function<void()> onLeave = nullptr);
    static void Close() { CGameRoot::CloseOverlapState(SystemEnum::ItemTip); }

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    void Take(const ItemBase& item);
    void DrawEquipment();
    void DrawWorn(const TipControls& controls);
    void DrawViewed(const TipControls& controls);
    void DrawThing();

    void BindWorn();
    void BindViewed();
    void LockWorn();
    void LockViewed();
    void Enhance();
    void Rebuild(const ItemBase& piece);
    void Decompose();
    void ReplaceGem(int socket);
    void Use();

    ItemBase m_nowItem;  // the viewed one; empty after a tap on a worn slot
    ItemBase m_putItem;  // the worn one, or empty
    TipFlags flags;
    std::function<void()> OnCallback;
};
