#pragma once
// The layers of the endless stair and their rules. A layer is made from the tables and the save whenever it is needed.
#include "game/features/modes/RewardAndWords.h"

struct SGMapTimeOneCS;

struct EndlessMapData : RewardAndWords {
    EndlessMapData(const ResDegreeData& degree, std::uint32_t layer);
    static List<EndlessMapData> GetLayers();  // from the first to nine above the next one, as far as there are maps

    bool IsCurrentLayer() const;  // the next one to play
    bool HasComplete() const { return bool(mapCs()); }
    Rec<SGMapTimeOneCS> mapCs() const;     // the player's best time, or none
    List<SGReward> clear_rewards() const;  // what a sweep pays for it
    // It takes one of the day's entries to be let in. A passed layer costs it now, the next one only when it is failed.
    void Enter() const;

    std::uint32_t layer;
};
