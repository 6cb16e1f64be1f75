#pragma once
// The page texts with which the pet operations answer.

namespace PetText {
constexpr int materialDeployed = 100220;
constexpr int noRefiningStones = 100222;
constexpr int noMaterial = 100228;
constexpr int levelRose = 100229;
constexpr int refined = 100230;
constexpr int recruited = 100231;
constexpr int fullyAwake = 100232;
constexpr int noAwakenStones = 100233;
constexpr int awakened = 100234;
constexpr int skinChanged = 100235;
constexpr int connectionIncomplete = 100236;
constexpr int connectionTaken = 100237;
constexpr int mostPages = 100263;  // with their number
constexpr int highestLevel = 100264;
constexpr int noDiamonds = 100265;
constexpr int speciesDeployed = 100272;
constexpr int noTalentLeft = 801201;
}  // namespace PetText
