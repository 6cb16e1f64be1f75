#pragma once
// What a death or an opened box pays: rolled, put into the temporary bag, and shown flying out of where it fell.
// The things on the ground are only shown; nobody has to collect them.
#include "engine/base/Signal.h"
#include "engine/scene/Node.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

struct DropBonus;

class MapDrops {
public:
    // The three bonuses are the monster's own, in percent; `own` is the drop list of its row.
    static void OnMonsterDrop(std::uint32_t mapId, float dropExp, float dropNum, float dropRate, MonsterTypeEnum type,
                              MonsterBornEnum born, const Node& body, const List<SGDropItem>& own);
    static void OnWaveDrop(std::uint32_t mapId, const Node& keeper);  // as much as a boss
    static void OnBoxDrop(std::uint32_t mapId, std::uint32_t boxId, const Node& box);
    static void OnDropShow(const List<SGReward>& rewards, const Node& from);   // into the bag, and shown
    static void OnDropShow2(const List<SGReward>& rewards, const Node& from);  // only shown

    // For the battle screen: something flies from a place in the world to its counter; gathered loot has changed.
    static constexpr int coinFlight = 1, expFlight = 3;
    inline static Signal<int, Vec3> rewardFlies;
    inline static Signal<> gathered;

private:
    static void RollAndShow(std::uint32_t mapId, const DropBonus& bonus, MonsterTypeEnum type, MonsterBornEnum born,
                            const Node& from, const List<SGDropItem>& own);
};
