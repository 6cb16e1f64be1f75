#pragma once
// A player as docs/world.md plans him, by the numbers of the tables and the rules of the game: he lights every lamp he
// can, otherwise fights on the lit road, wears what he finds there and spends what he earns. He knows no luck: what
// drops is what drops on average, and every affix is a middling one.
#include <map>

#include "game/core/tables/Maps.h"
#include "game/core/types/SGAttrInfo.h"
#include "tests/game/core/rules/FakePlayer.h"

class Traveller {
public:
    Traveller();

    int GetLevel() const { return int(player.level); }
    double GetMinutes() const { return minutes; }  // of fighting since the first one
    int GetSlotLevel() const;                      // of the weakest slot
    int GetSkillLevel() const;

    struct Duel {
        double won, lost;  // seconds until the other falls, and until the hero does
    };
    Duel Meet(const ResMapData& map, std::uint32_t monster, bool isBoss);
    bool CanLight(const ResMapData& map);  // kills its boss in time and lives
    void Light(const ResMapData& map);
    void RestOneLevel(const ResMapData& road);  // fights there until he rises a level

private:
    SGAttrInfo GetAttributes();
    double GetSkillDamage() const;  // of all skills, in plain blows of 100 % a second
    void Fight(const ResMapData& map, double kills);
    void Dress(const ResMapData& road);
    void Spend();
    bool Pay(const List<SGKeyValue>& costs, std::uint32_t own);
    // What so many kills drop on average.
    void Find(const List<SGDropItem>& drops, const ResMapData& map, int least, int most, double times);

    FakePlayer player;
    double minutes = 0, exp = 0;
    std::map<std::uint32_t, std::uint32_t> skillLevels = {{3000020, 0}, {3000001, 0}, {3000002, 0}, {3000003, 0}};
    std::map<std::uint32_t, double> bag;
    std::map<std::pair<std::uint32_t, bool>, std::map<std::uint32_t, double>> finds;  // by chapter, of bosses or others
};
