#pragma once
// The numbered texts that several pages show. One that a single source uses is named there.

namespace TextId {
constexpr int skillType = 10013;  // {0}: its tags
constexpr int itemLevel = 10021;
constexpr int nothing = 10024;
constexpr int hoursAndMinutes = 10029;
constexpr int mapLevel = 10038;
constexpr int monsterLevel = 10054;
constexpr int alreadyHere = 10070;
constexpr int skillLevel = 10075;
constexpr int skillLevelShort = 10076;
constexpr int cooldown = 10085;
constexpr int version = 10110;
constexpr int minutesLeft = 10333;  // of hosting
constexpr int videosLeftToday = 10373;
constexpr int noBackup = 10494;
constexpr int offersLeft = 10538;  // today
constexpr int timeLeft = 10567;
constexpr int noLimit = 10579;  // in place of a time left
constexpr int day = 10725;
constexpr int blighted = 10752;  // {0}: how often
constexpr int downloadFailed = 10876;
constexpr int chapterNotReached = 100027;
constexpr int cannotPay = 100061;
constexpr int takenAlready = 100105;
constexpr int stageNotReached = 100170;
constexpr int uploadFailed = 100247;
constexpr int ticketsHeld = 803326;
constexpr int vacantRank = 804600;
constexpr int highestLevel = 805448;
}  // namespace TextId
