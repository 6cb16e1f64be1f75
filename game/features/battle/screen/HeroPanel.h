#pragma once
// The top of the battle screen: the hero's bars, level, buffs and pet, the player's money and his month card.
#include "game/core/framework/Scope.h"
#include "game/features/battle/screen/Figures.h"

class Hero;
class UIBattleView;

class HeroPanel {
public:
    explicit HeroPanel(UIBattleView& view);
    void Draw();
    void Update();
    void OpenBuffList();  // nothing while he has none
    void OpenCardDesc();

private:
    void DrawExp();
    void DrawMoney();
    void DrawMonthCard();
    void UpdateBars(const Hero& hero);
    void UpdatePet(const Hero* hero);
    void FillBuffList(const BuffList& buffs);

    UIBattleView& view;
    Scope scope;
    BuffRow buffRow;
    LastShown<float> hpRate, mpRate;
    LastShown<std::pair<std::uint32_t, int>> petAndLevel;
    LastShown<int> petSeconds;
};
