#pragma once
// The two parts that the workbench and the page of the main skill have in common.
#include "game/core/resources/PageSys.h"
#include "game/features/common/Widgets.h"
#include "game/player/items/ItemBase.h"

class UIEquipHeadView;
class UIMainSkillPanelView;
struct SGSkillDataOneCS;

// The piece that is worked on. Its lock locks it wherever it lies.
void FillEquipHead(UIEquipHeadView& head, const ItemBase& piece);
void PlayLockSound(bool locked);

// The main skill of a piece, and the choice of another. A member of the page's system.
class MainSkillPanel {
public:
    void Bind(Ref<UIMainSkillPanelView> view);  // the first row is chosen
    void Draw(const ItemBase& piece, bool backToStart);
    void Select(int index);  // the first row when the list is shorter
    Widget FindCell(int index) const;
    int GuidedRow() const;                      // the second, or the next whose skill no other piece has
    void Replace(const ItemBase& piece) const;  // by the chosen one

private:
    Ref<UIMainSkillPanelView> panel;
    List<Rec<SGSkillDataOneCS>> m_skillList;
    int m_selectIndex = 0;
    ItemSlot m_slot = ItemSlot::E_Null;  // of the piece
};
