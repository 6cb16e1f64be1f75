#pragma once
// On an offline map, the way to the next map of the main line. Kills burn its cover away; uncovered, it glows.
#include "game/core/framework/Scope.h"

class UIBattleView;

class ChallengeButton {
public:
    explicit ChallengeButton(UIBattleView& view);
    void Draw();
    void Update();
    static void Press();

    // A charge goes from 0 to 1.
    void SetRadius(float charge, bool atOnce);  // how far the cover is burnt away
    void SetRadiusFull(float charge);           // the glow of a full one

private:
    void DrawCharge();
    float GetCharge() const;

    UIBattleView& view;
    bool goesOn = true;  // until the last lamp is lit
    Scope scope;
};
