#pragma once
// What monsters, boxes and hosted maps drop. A roll only answers its lines: granting and showing them is the caller's.
//
//     List<SGReward> loot = DropRoll::OfMonster(mapId, heroAttr, {.num = 20}, MonsterTypeEnum::E_Elite, born);
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

template <class T>
class Class;
class CAttr;
struct ResMapData;

// Percentages that a monster or the affixes of boxes add to the hero's.
struct DropBonus {
    float exp = 0, num = 0, rate = 0;
};

// Multipliers of experience, of the most drops and of their chances. Hardly a kill drops the most it may, so a larger
// amount of loot raises the chances as well.
struct DropFactors {
    float exp = 1, num = 1, rate = 1;
};

class DropRoll {
public:
    static void Describe(Class<DropRoll>& c);

    // Each ends with a line of coins and one of experience. Nothing for a row that does not exist, nor for a kill on an
    // offline map. `own` is the monster's own drop list; `boxAffixes` are those of all boxes on the map.
    static List<SGReward> OfMonster(std::uint32_t mapId, const CAttr& hero, DropBonus monster, MonsterTypeEnum type,
                                    MonsterBornEnum born, const List<SGDropItem>& own = {});
    static List<SGReward> OfBox(std::uint32_t mapId, std::uint32_t boxId, const CAttr& hero,
                                const List<Rec<SGKeyValue>>& boxAffixes);
    // One run of a hosted map: a fifth of its monsters and its boss.
    static List<SGReward> OnMapOfflineDrop(std::uint32_t mapId);

    // Appends the drops of one monster. `convert` turns equipment up to pink, in the whole list, into its packages.
    static void GetmapMonsterDrop(List<SGReward>& rewards, const ResMapData& map, DropFactors factors,
                                  MonsterTypeEnum type, MonsterBornEnum born, bool convert);
    static DropFactors FactorsOf(const CAttr& hero, DropBonus bonus);  // with the remote multipliers
    // On map items the chances fall for a player far above the monsters: by this share, from 0 to 1.
    static float LevelGapCut(const ResMapData& map, int monsterLevel);
};
