#pragma once
// Lists pieces of equipment with their affixes: those that could be worn in one slot, or those that could be entered
// into the book.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class UIEquipReplaceCellView;
class UIEquipReplacePanelView;

class EquipReplaceSys : public OverlapPageSys<EquipReplaceSys, UIEquipReplacePanelView> {
public:
    static constexpr int forSlot = 1, forBook = 2;  // the types of the list
    EquipReplaceSys();
    ~EquipReplaceSys() override;
    static void Describe(Class<EquipReplaceSys>& c);

    static void OpenEquipReplace(int type, ItemSlot slot, const List<ItemBase>& datas = {});  // `datas` are the book's
    static void Close() { CGameRoot::CloseOverlapState(SystemEnum::EquipReplace); }

protected:
    void BindFunc() override;
    void Draw() override { InitPanel(true); }

private:
    void InitPanel(bool backToStart);
    void FillCell(UIEquipReplaceCellView& view, int index);
    bool IsWornRow(int index) const { return index == 0 && leadsWithWorn; }

    int sysType = forSlot;
    ItemSlot slot = ItemSlot::E_Null;
    List<ItemBase> m_cachelist;
    bool leadsWithWorn = false;
};
