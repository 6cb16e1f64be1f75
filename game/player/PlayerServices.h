#pragma once
// What the authority asks of later subsystems while it loads, fills and keeps the records. Each fills in its own before
// the game starts; what stands here does without them and harms no record.
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Rec.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/types/DateTime.h"

struct SGPetOneCS;

struct PlayerServices {
    PlayerServices();
    std::function<DateTime()> now = [] { return PlatformTime::Instance()->Now(); };

    // Windows: one that is only closed, and one with a choice.
    using Action = std::function<void()>;
    std::function<void(const std::string& text, Action closed)> tell;
    std::function<void(const std::string& text, Action sure, Action cancel)> ask;
    std::function<void(std::uint32_t skillId)> tellSkill;  // it was unlocked

    // Settings from afar.
    std::function<bool()> CheckFileDB = [] { return true; };           // records are checked against their digest
    std::function<bool()> JumpFileDBUsers = [] { return false; };      // but not this player's
    std::function<bool()> OpenFileBackup = [] { return true; };        // backups are made
    std::function<std::string()> GetActivityDate = [] { return ""; };  // activities separated by "&"
    std::function<std::string()> GetActivitySwapDate = [] { return ""; };
    std::function<int()> VersionMonsterLimit = [] { return 495; };  // highest level of monsters and affixes

    std::function<void()> LogInGame = [] {};  // to the statistics

    // Rules that the first filling of the records needs.
    std::function<void()> checkEvents = [] {};     // newbie, festival, recharge, war orders, gifts
    std::function<void()> mainMapChanged = [] {};  // the offline map follows it
    std::function<void(const std::string& activity)> RefreshGiftActivity = [](auto&) {};
    std::function<void(const std::string& activity)> RefreshActivitySwap = [](auto&) {};
    std::function<void()> resetAdCounters = [] {};       // today's advertisements of every kind
    std::function<int()> adCoolDown = [] { return 0; };  // seconds
    std::function<void()> SetTalentPoint = [] {};
    std::function<void()> SetMonsterBookPoint = [] {};
    std::function<void(std::uint32_t itemId, std::int64_t count)> giveItem;  // empty: what would be paid for stays
    std::function<Rec<SGPetOneCS>(std::uint32_t petId)> GetTopPetOneCS;      // empty: old pets wait for it
    std::function<void()> FreshPetRecruitPoolOnly = [] {};
};
