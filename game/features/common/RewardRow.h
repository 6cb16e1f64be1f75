#pragma once
// The piece "rewards": a few item cells side by side. A tap sounds and opens the item's tip.
//
//     cell.Rewards->Show(goal.rewards, {.red = claimable, .taken = record.take_flag});
#include <functional>

#include "engine/scene/Component.h"
#include "game/features/items/tip/TipFlags.h"
#include "game/player/items/ItemBase.h"

class UIBagItemView;

struct RewardOptions {
    bool red = false;     // a dot on every cell
    bool taken = false;   // darkened, with a tick
    bool showOne = true;  // off where the row only says what may be found
    TipFlags tip = TipFlags::Reward();
    std::function<void(int index)> onTap;  // in place of the tip
};

class RewardRow : public Component {
public:
    static void Describe(Class<RewardRow>& c);
    void Show(const List<SGReward>& rewards, const RewardOptions& options = {});
    void Show(const List<ItemBase>& items, const RewardOptions& options = {});  // empty ones are left out
    // The same for a single cell anywhere.
    static void Fill(UIBagItemView& cell, const ItemBase& item, const RewardOptions& options = {}, int index = 0);
};
