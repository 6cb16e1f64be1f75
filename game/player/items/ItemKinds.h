#pragma once
// Small names that the operations on money and items take as arguments.

enum class CoinType : int { Gold = 1, Diamond = 2, Ad = 3, Item = 4 };  // Gold is coins

constexpr int equipSlots = 8;  // of a suit

// The sockets of a piece count from 0 and hold assists.
constexpr int mainSocket = -1;  // stands for the place of its main skill
constexpr int mostSockets = 6;

enum class WareHouseOrderEnum : int {
    OrderByPart = 0,
    OrderByPowerUp = 1,
    OrderByPowerDown = 2,
    OrderByQualityUp = 3,
    OrderByQualityDown = 4,
    OrderByLevelUp = 5,
    OrderByLevelDown = 6,
};

// What CNetSys::RoleSlotStreng answers. Any other number is the id of the first item that is short.
namespace SlotResult {
constexpr int Done = 0, AtPlayerLevel = 1, Locked = 2, Refused = 3;  // Refused: there is no such slot or level
}

// What raising and lowering a skill answer. Lowering a skill of level 0 answers Short.
enum class SkillResult : int { Done = 0, Short = 1, AtPlayerLevel = 2, NotOwned = 3, Locked = 4 };
