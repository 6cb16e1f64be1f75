#pragma once
// The configuration values (content/tables/ControlVal.txtpb) that the authority and the fight ask for. Those that
// differ by month card are in MonthCardTerms.h.
//
//     const int places = Config(ConfigId::firstBagPlaces);
#include <cstdint>

#include "game/core/rules/GameItemHelper.h"

inline int Config(std::uint32_t id) { return GameItemHelper::GetConfigValueInt(id); }

namespace ConfigId {
// Shop, merchant and forge.
constexpr std::uint32_t shopRefreshPrice = 101;  // diamonds
constexpr std::uint32_t shopRefreshes = 102;     // paid ones between two free ones
constexpr std::uint32_t restockPrice = 142;      // diamonds, times the number of the day's restock

// Time away.
constexpr std::uint32_t mostOfflineHours = 103;
constexpr std::uint32_t firstOfflineMinutes = 107;  // that count for a new player
constexpr std::uint32_t addedOfflineMinutes = 123;  // by each extension

// A fallen hero.
constexpr std::uint32_t reviveVideos = 104;  // a day
constexpr std::uint32_t revivePrice = 105;   // diamonds
constexpr std::uint32_t deathPageSeconds = 106;

// Videos a day by their purpose, and what is free beside them.
constexpr std::uint32_t diamondVideos = 108;
constexpr std::uint32_t boxVideos = 111;
constexpr std::uint32_t buffVideos = 112;
constexpr std::uint32_t sweepVideos = 124;
constexpr std::uint32_t towerEntries = 125;  // a day, and again for each video
constexpr std::uint32_t fastRewardVideos = 139;
constexpr std::uint32_t freeFastRewards = 140;
constexpr std::uint32_t petVideos = 143;
constexpr std::uint32_t offlineHostVideos = 1007;
constexpr std::uint32_t onlineHostVideos = 1010;
constexpr std::uint32_t homeHostVideos = 1306;
constexpr std::uint32_t longestAdBuff = 2000;  // seconds
constexpr std::uint32_t freeBossEntries = 2301;
constexpr std::uint32_t bossVideos = 2302;

// Stones that taking equipment apart gives on top.
constexpr std::uint32_t sixSocketHoleStones = 113;
constexpr std::uint32_t sixSocketWaveStones = 114;
constexpr std::uint32_t pinkSetChaosStones = 115;
constexpr std::uint32_t pinkSetLockStones = 138;

// Books.
constexpr std::uint32_t skillBookReward = 136;  // diamonds
constexpr std::uint32_t equipBookReward = 137;  // diamonds
constexpr std::uint32_t highestMonsterBookLevel = 149;

// Suits.
constexpr std::uint32_t equipSlots = 146;
constexpr std::uint32_t levelsBetweenBreaks = 150;  // of a slot
constexpr std::uint32_t mostSuits = 2200;
constexpr std::uint32_t firstSuitPrice = 2201;  // diamonds for the third suit; those of the next three follow

// Places for equipment.
constexpr std::uint32_t firstBagPlaces = 201;
constexpr std::uint32_t mostBagPlaces = 202;
constexpr std::uint32_t placesOfBlock = 203;
constexpr std::uint32_t firstWarehousePlaces = 205;
constexpr std::uint32_t mostWarehousePlaces = 206;

// Affixes.
constexpr std::uint32_t affixWeights = 700;  // plus the affix's priority

// Hosting.
constexpr std::uint32_t offlineHostMinutes = 1001;       // a day
constexpr std::uint32_t offlineHostVideoMinutes = 1006;  // that a video skips
constexpr std::uint32_t onlineHostSeconds = 1008;        // a day
constexpr std::uint32_t onlineHostVideoSeconds = 1009;   // that a video adds
constexpr std::uint32_t homeHostRuns = 1305;             // a day

// The most of an event's item in a day.
constexpr std::uint32_t redPacketsADay = 1201;
constexpr std::uint32_t wheelTicketsADay = 1202;
constexpr std::uint32_t dragonScalesADay = 1203;

// Pets.
constexpr std::uint32_t petRefreshPrice = 2401;   // recruit stones
constexpr std::uint32_t firstPetReturn = 2402;    // level-up stones for quality 1; those of 2 to 5 follow
constexpr std::uint32_t petResetPrice = 2407;     // diamonds, times the quality
constexpr std::uint32_t petRefiningPrice = 2408;  // refining stones
constexpr std::uint32_t petLockPrice = 2409;      // more for each talent kept
}  // namespace ConfigId
