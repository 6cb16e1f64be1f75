#pragma once
// The book of all orange and red equipment. An entry is open while a piece of its kind lies in it, and pays diamonds
// once. Pieces go in and out through the item tip.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"

class UIEquipBookPageView;
struct ResItemData;

class EquipBookSys : public PageSys<EquipBookSys, UIEquipBookPageView> {
public:
    EquipBookSys();
    ~EquipBookSys() override;
    static void Describe(Class<EquipBookSys>& c);
    static void OpenEquipBookPanel() { CGameRoot::OverlapState(SystemEnum::EquipBook); }

    static const List<Rec<ResItemData>>& GetEntries(ItemSlot slot);  // in the order of the item table
    static bool Lacks(std::uint32_t item);                           // an entry that this piece would open
    static void UpdateEquipBookRedNode();                            // one pass over the bag; asked every second
    static bool EquipBookRedNode() { return Instance() && !Instance()->redSlots.empty(); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override { tabs.Open(TabType::EquipBook_Weapon); }

private:
    void DrawTabs();
    void Redraw();

    TabSet tabs;
    List<ItemSlot> redSlots;  // where a reward waits, or a piece of the bag could open an entry
};
