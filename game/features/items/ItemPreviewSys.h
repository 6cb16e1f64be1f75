#pragma once
// Rewards that wait to be taken, once or twice for a video.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

enum class ItemPreviewType { TotalDayReward = 1, IntervalDayReward = 2, EndlessAreaScanReward = 3, SignReward = 4, TurnTable = 5 };

class ItemPreviewSys : public GameOverlapSys<ItemPreviewSys> {
public:
    // Records the reward as taken, just before it is granted. False, as for one that was taken meanwhile, stops the grant.
    using Claim = std::function<bool()>;
    static void OpenItemsPreview(ItemPreviewType ptype, const List<ItemBase>& data, std::string type, Claim callback);
};
