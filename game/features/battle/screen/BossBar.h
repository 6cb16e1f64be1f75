#pragma once
// The boss's life in layers, his buffs, and the banners of his arrival and of the end of the fight.
#include "engine/base/Math.h"
#include "game/core/framework/Scope.h"
#include "game/features/battle/screen/Figures.h"

class UIBattleView;

// Life is shown in layers of equal size and changing colour. Only the first may be smaller; the last is red.
struct BossLayers {
    static constexpr std::int64_t BloodMaxHp = 10000;
    static BossLayers Of(std::int64_t hp, std::int64_t maxHp);

    std::int64_t count = 1;  // with the one that is being emptied
    float fill = 0;          // of that one
    Color top, below;        // nothing lies below the last
};

class BossBar {
public:
    explicit BossBar(UIBattleView& view);
    void Draw();
    void Update();

private:
    void DrawBanner();

    UIBattleView& view;
    Scope scope;
    BuffRow buffRow;
    LastShown<std::int64_t> layers;
    LastShown<int> boxes;
};
