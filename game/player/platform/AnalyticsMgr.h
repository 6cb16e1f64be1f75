#pragma once
// The one way to the analytics service. Nothing in the game relies on a report, so all of this may be called at any
// time, also without the component, which only starts the service.
#include <cstdint>
#include <string>

#include "game/core/framework/Singleton.h"
#include "game/player/ads/AdType.h"

class AnalyticsMgr : public TUSingleton<AnalyticsMgr> {
public:
    static void Describe(Class<AnalyticsMgr>& c);
    void Started() override;

    static void RegisterInGame(int age);  // after the identity check; the age is not sent
    static void LogInGame();

    // The way of a video.
    static void OnAdReqEvent(AdType type);
    static void OnAdLoadFailEvent(AdType type, const std::string& code);
    static void OnAdLoadSuccessEvent(AdType type);
    static void OnAdPlayFailEvent(AdType type, const std::string& method, int code);
    static void OnAdPlaySuccessEvent(AdType type, const std::string& method);
    static void OnAdClickEvent(AdType type);
    static void OnAdTakeRewardEvent(AdType type, const std::string& unit);

    // Plays, with the player's level and the map's name.
    static void OnDremwickAreaEvent(std::uint32_t level, const std::string& mode);
    static void OnAncientTreeEvent(std::uint32_t level, const std::string& mode);
    static void OnGodAreaEvent(std::uint32_t level, const std::string& mode);
    static void OnSkarnowAreaEvent(std::uint32_t level, const std::string& mode);
    static void OnBossAreaEvent(std::uint32_t level, std::uint32_t mode);
    static void OnHardMapEvent(std::uint32_t level, const std::string& map);  // "name-quality"
    static std::string GetLevelRange(std::uint32_t level);                    // "10-20"

    // Rebuilds, by the item id of the stone.
    static void OnEquipRebuildEvent(std::uint32_t stone);
    static void OnEquipRebuildEvent2(std::uint32_t stone, std::int64_t count);
    static void OnBoxRebuildEvent(std::uint32_t stone);
    static void OnMapRebuildEvent(std::uint32_t stone);

    static void OnShopRefreshEvent();
    static void OnDealRefreshEvent();
    static void OnDayTaskEvent(int box);  // the score box of the daily tasks, 0 to 4
    static void OnTotalTaskEvent(const std::string& name);

    // The service has no event for these yet.
    static void SetCurrentLevel(std::uint32_t level) {}
    static void CompletePlayAd(AdType type) {}
    static void AddDiamond(std::int64_t amount, const std::string& reason) {}
    static void CostDiamond(const std::string& reason, std::int64_t amount) {}
    static void EndlessEvent(std::uint32_t layer) {}
};
