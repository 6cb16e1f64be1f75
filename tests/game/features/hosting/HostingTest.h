#pragma once
// The started game with a bag that holds only the map items that a test gives.
#include "game/features/hosting/Hosting.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "game/features/items/bag/BagSys.h"
#include "tests/game/features/modes/ModesTest.h"

class MapPagesTest : public ModesTest {
protected:
    void LaunchWith(int level, const List<SGReward>& stock) {
        Launch(level);
        for (const ItemBase& map : BagSys::GetListByType(ItemType::E_Map)) SetStock(map.ItemID, 0);
        for (const SGReward& line : stock) SetStock(line.id, int(line.count));
    }
    static int Held(std::uint32_t item) { return Net().GetItemNum(item); }
    void OpenHosting() {
        Tap("BtnMapInfo");
        Tap("MapHostBtn");
    }
    // In the first row of the window that offers maps.
    void PutAllIn() {
        Tap("BatchUse/MaxBtn");
        Tap("BtnPut");
    }
};
