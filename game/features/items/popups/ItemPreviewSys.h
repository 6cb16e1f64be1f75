#pragma once
// The popup of rewards that wait to be taken: once, or twice for a video. Rewards and callback belong to the opening,
// which pays at most once and always with its callback, also when the video ends after the popup was closed.
//
//     ItemPreviewSys::OpenItemsPreview(ItemPreviewType::SignReward, items, "每日签到", [day] { return Sign(day); });
#include <memory>

#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class UIItemsPreviewView;

enum class ItemPreviewType {
    TotalDayReward = 1,
    IntervalDayReward = 2,
    EndlessAreaScanReward = 3,  // taking costs one of the day's sweeps
    SignReward = 4,
    TurnTable = 5  // cannot be closed without taking
};

class ItemPreviewSys : public OverlapPageSys<ItemPreviewSys, UIItemsPreviewView> {
public:
    ItemPreviewSys();
    ~ItemPreviewSys() override;
    static void Describe(Class<ItemPreviewSys>& c);

    // Records the reward as taken, just before it is granted. False stops the grant: the same reward may have been
    // opened again and taken while the video of this opening was on its way.
    using Claim = std::function<bool()>;
    // `type` names the source for analytics. When all items are empty, nothing opens and the callback runs at once.
    static void OpenItemsPreview(ItemPreviewType ptype, const List<ItemBase>& data, std::string type, Claim callback);
    static void Close() { CGameRoot::CloseOverlapState(SystemEnum::ItemPreview); }

protected:
    void BindFunc() override;
    void Draw() override;

private:
    struct Opening;
    enum class Way { Once, Twice, Sweep };
    void TakeTwice();
    void Sweep();
    bool CheckSweepLeft();
    void Pay(std::shared_ptr<Opening> paying, Way way);

    std::shared_ptr<Opening> opening;       // the last one
    std::shared_ptr<Opening> doubledSweep;  // the last sweep for which a video was asked
};
