#pragma once
// What the panels of the item tip show. Which of their buttons show, and what these do, is ItemTipSys's affair.
#include <functional>

class ItemBase;
class UIEquipTipPanelView;
class UIItemTipPanelView;
class UIThingTipPanelView;

namespace TipPanels {

struct EquipOptions {
    bool lock = false;
    bool skillLevel = false;  // of the main skill in the player's own slot
    bool weaponFit = false;   // tells which skills would not work, were the piece worn
    bool gems = false;
    std::function<void(int socket)> onSocket;  // empty: the sockets cannot be tapped
};
void FillEquip(UIEquipTipPanelView& panel, const ItemBase& piece, const EquipOptions& options);
// Under the worn piece: the level of its slot, what the next one brings and what it costs.
void FillSlot(UIItemTipPanelView& tip, const ItemBase& worn);
// Gives the shown panels their width, and the height that each needs as far as the screen has it.
void FitEquipPanels(UIItemTipPanelView& tip);

void FillThing(UIThingTipPanelView& panel, const ItemBase& item);

}  // namespace TipPanels
