/*
 * Fills the strip of score boxes and answers whether one waits to be claimed, both by way of
 * StateOf, so dot and picture agree.
 */
#include "game/features/activities/Goals.h"

#include "game/features/common/Widgets.h"
#include "game/features/common/names/FunctionId.h"
#include "views/uiachieve/GoodsItem.h"
#include "views/uiachieve/UIScoreBoxes.h"

bool AreGoalsUnlocked() { return GameItemHelper::CheckFuncUnlock(FunctionId::events); }

bool ScoreBoxes::HasClaimable() const {
    for (int box = 0; box < count; ++box)
        if (StateOf(box) == GoalState::Claimable) return true;
    return false;
}

void ScoreBoxes::Show(UIScoreBoxesView& view) const {
    view.TotalNum->SetText(ToText(score));
    // The bar is full at the last box: with a step of 20, at 100 points. More points are cut to 1.
    view.ProgressBlider->SetFill(std::min(1.f, float(score) / float(step * count)));
    for (int box = 0; box < count; ++box) {
        GoodsItemView& cell = *view.Boxes[std::size_t(box)];
        const GoalState state = StateOf(box);
        cell.Needed->SetText(ToText(step * (box + 1)));
        cell.NormalImage->Show(state == GoalState::Short);
        cell.BlingImage->Show(state == GoalState::Claimable);
        cell.OpenTweenImage->Show(state == GoalState::Claimable);
        cell.OpenImage->Show(state == GoalState::Taken);
        // take is copied into the handler, which may outlive this ScoreBoxes.
        OnPress(cell.OpenTweenImage, ClickSound::None, [take = take, box] { take(box); });  // the take sounds
    }
}
