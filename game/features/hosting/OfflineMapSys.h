#pragma once
// The maps that can run while the game is closed.
#include "engine/base/Rec.h"
#include "game/core/framework/GameSys.h"

struct MapEccectItem;

class OfflineMapSys : public GameOverlapSys<OfflineMapSys> {
public:
    static void OpenOfflineMap(const List<Rec<MapEccectItem>>& maps);
};
