#pragma once
// Loot on the battle screen: the list of what a legion map has gathered, and rewards that fly to their counters.
#include "engine/base/Math.h"
#include "game/core/framework/Scope.h"

class UIBattleView;

class LootPanel {
public:
    explicit LootPanel(UIBattleView& view);
    void Update();
    void CleanmapDrop();

private:
    void SetmapDrop();
    void BattleTween(int kind, Vec3 from);

    UIBattleView& view;
    Scope scope;
};
