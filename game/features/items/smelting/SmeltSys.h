#pragma once
// The smelter of the town: turns materials and maps into lamp oil for coins, and sells a daily stock of both for it.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"
#include "game/player/items/ItemSmeltData.h"

class UISmeltPageView;

class SmeltSys : public PageSys<SmeltSys, UISmeltPageView> {
public:
    SmeltSys();
    ~SmeltSys() override;
    static void Describe(Class<SmeltSys>& c);
    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::Smelt); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    bool ShowsMaps() const { return tabs.GetOpen() == TabType::MapSmelt || tabs.GetOpen() == TabType::MapFort; }
    void BindSmelting();
    void BuildRows();
    void Select(int row);
    void DrawTotals();
    void DrawOffers();
    void Restock();

    TabSet tabs;
    List<ItemSmeltData> rows;  // of the open smelting tab; each keeps its chosen count
};
