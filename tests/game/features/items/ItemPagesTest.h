/*
 * Registers the bag and workbench systems for page tests and gives those tests their pieces and
 * presses. Piece puts one item into the player's bag and hands back a wrapper of that very record,
 * so a test can change the stored piece through oneCS. Press also delivers the notices, so the
 * pages have reacted before the next check.
 */
#pragma once
// A new player with the pages of the bag and the workbench.
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/items/bag/BagSys.h"
#include "game/features/items/bag/GemCompSys.h"
#include "game/features/items/bag/UIBagTempSys.h"
#include "game/features/items/rebuild/EquipRebuildSys.h"
#include "game/features/items/rebuild/SkillRebuildSys.h"
#include "game/features/items/replace/EquipReplaceSys.h"
#include "game/features/items/replace/EquipStrengSys.h"
#include "game/features/items/replace/GemReplaceSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "tests/game/support/FeatureTest.h"
#include "views/uibag/UIItemTipPanel.h"

class ItemPagesTest : public FeatureTest {
protected:
    static constexpr std::uint32_t helm = 510101, sword = 510106, lateSword = 510656, gem = 110001;
    static constexpr std::uint32_t white = 1, green = 2, blue = 3, pink = 4, orange = 5;

    ItemPagesTest()
        : FeatureTest({Row<BagSys>(SystemEnum::Bag), Row<ItemTipSys>(SystemEnum::ItemTip),
                       Row<GemCompSys>(SystemEnum::GemComp), Row<UIBagTempSys>(SystemEnum::BagTemp),
                       Row<EquipRebuildSys>(SystemEnum::EquipRebuild), Row<SkillRebuildSys>(SystemEnum::SkillRebuild),
                       Row<EquipReplaceSys>(SystemEnum::EquipReplace), Row<EquipStrengSys>(SystemEnum::EquipStreng),
                       Row<GemReplaceSys>(SystemEnum::GemReplace), Row<GuideSys>(SystemEnum::Guide)}) {}

    static ItemBase Piece(std::uint32_t id, std::uint32_t quality = white) {
        Net().AddItemOne(id, 1, quality);
        // The piece just added stands at the end of the array.
        return ItemBase(Net().bagEquipCS->array.back());
    }
    static ItemBase Worn() { return ItemBase(Net().GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))); }
    static UIItemTipPanelView& Tip() { return *ItemTipSys::Instance()->GetView(); }
    // Writes the progress directly, without passing a lamp.
    static void OpenAllFunctions() { Net().mapCS->main_map->id = 113001; }
    // A guide step is announced by the notice numbered 2000 above it: step 7001 fires 9001.
    static void TakeGuideStep(int step) { Notify::Event::Fire(Notify::Id(step + 2000)); }
    template <class Cell>
    static Cell& RowOf(const Ref<ScrollViewLooper>& list, int index) {
        // The index counts the cells in use, not the items of the list.
        return *list->GetCellsInUse()[index]->GetNode().Get<Cell>();
    }
    // With the notices that it causes.
    void Press(Widget widget) {
        Tap(widget);
        Pump();
    }
};
