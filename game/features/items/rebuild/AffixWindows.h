#pragma once
// The windows of the workbench that only show affixes: all that a piece could have, the aims of an automatic rebuild,
// and the search for one. No automatic rebuild runs; its buttons are grey.
class ItemBase;
class UIEquipRebuildView;

namespace AffixWindows {

void OpenWordPanel(UIEquipRebuildView& view, const ItemBase& piece);
void OpenAutoRebuildPanel(UIEquipRebuildView& view, const ItemBase& piece);  // aims at the locked affixes
void ShowSearchWordPanel(UIEquipRebuildView& view, const ItemBase& piece);   // runs the search that was typed

}  // namespace AffixWindows
