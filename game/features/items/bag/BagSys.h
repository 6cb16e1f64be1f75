#pragma once
// The page of the bag and the warehouse. What other systems ask about their contents is in BagLists.
#include <set>

#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/items/bag/BagSearch.h"
#include "game/player/items/ItemKinds.h"

class UIBagItemView;
class UIBagPageView;

class BagSys : public PageSys<BagSys, UIBagPageView>, public BagLists {
public:
    BagSys();
    ~BagSys() override;
    static void Describe(Class<BagSys>& c);
    static bool HasPackageToOpen();  // a red dot; it gives way to that of the full bag

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    void BindTabs();
    void OpenKind(ItemType kind);
    void UpdateBagPanel(bool backToStart = false);
    void ControlBagBtmBtn();
    void CloseLists();

    // Taking many pieces apart at once.
    void BindSmelting();
    void SetSmelting(bool on);
    void PickQuality(std::uint32_t quality, bool picked);
    void DrawQualities();
    void FillPick(UIBagItemView& cell, const ItemBase& piece);
    void DecomposePicks();

    void BindWareHouse();
    void OpenWareHouse();
    void UpdateWareHousePanel(bool backToStart = false);
    void UpdateSelPart();
    void UpdateOrder();

    TabSet mainTabs, kindTabs;
    BagSearch search;
    ItemType m_currentBagType = ItemType::E_All;
    bool m_smeltIsOpen = false;
    std::set<int> picks;  // guids, as wearing a piece exchanges the contents of two records
    // These two last from one opening to the next.
    ItemSlot m_selWareHouseType = ItemSlot::E_Null;
    WareHouseOrderEnum m_wareHouseOrderType = WareHouseOrderEnum::OrderByPart;
};
