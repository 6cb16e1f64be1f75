#pragma once
// What a map item holds, and entering it.
#include "game/core/framework/GameSys.h"

class MapInfoSys : public GameSys<MapInfoSys> {
public:
    static void OpenMapInfo(std::uint32_t baseRow);
    static void LikeOpenMapPanel(std::uint32_t mapItem);
};
