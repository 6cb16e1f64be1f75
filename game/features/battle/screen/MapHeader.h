#pragma once
// What the battle screen says about the map: its name, levels, wave, clock and rules, and the banner that greets it.
#include "game/core/framework/Scope.h"
#include "game/features/battle/screen/Figures.h"

class UIBattleView;

class MapHeader {
public:
    explicit MapHeader(UIBattleView& view);
    void Draw();
    void Update();
    void ShowMapName();
    void ToggleWords();

    static std::string GetChapterName();
    static std::string GetMapWords();  // what changes the rewards of the loaded map, a line each

private:
    void DrawWave();
    void DrawWords();

    UIBattleView& view;
    Scope scope;
    LastShown<int> monstersLeft, kills, seconds;
    LastShown<bool> bossBar;
    double bannerEnd = 0;  // game time
};
