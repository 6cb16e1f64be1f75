// The tabs that follow the clock: the day's gifts and the free boxes.
#include "game/core/framework/GameTimeGlobal.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/modes/EndLessAreaSys.h"
#include "views/uishop/BoxCell.h"
#include "views/uishop/BoxCellTwo.h"
#include "views/uishop/UIWelfarePage.h"

namespace {
using Meal = DayWelfare::Meal;
constexpr int boxReadyText = 10063;

// The one place that ties a meal to its cell; binding, counts and states all loop over it, so they
// can't mix up noon and night.
std::array<std::pair<Meal, Ref<BoxCellTwoView>>, 2> MealCells(const UIWelfarePageView& page) {
    return {{{Meal::Noon, page.LunchWelfareCell}, {Meal::Night, page.DinnerWelfareCell}}};
}

void ShowCount(BoxCellTwoView& cell, int count) { cell.RewardCount->SetText(Format("×{0}", count)); }

// Until a step is climbed the button is grey, and says why when it is pressed.
void ShowSweep(BoxCellTwoView& cell) {
    const int rewards = EndLessAreaSys::GetEndlessClearRewards().Count();
    ShowCount(cell, rewards);
    Show(cell.RewardCount, rewards > 0);
    cell.TakeBtn->Get<Image>()->SetGrey(rewards == 0);
}

// With none left, TabkeImg replaces both buttons; otherwise exactly one button shows. For example,
// left = 2 with forVideo set shows AdBtn and hides TakeBtn. The glow is decided by the caller
// alone.
void ShowState(BoxCellTwoView& cell, int left, bool glows, bool forVideo) {
    cell.LastCount->SetText(PageText(TextId::videosLeftToday, left));
    Show(cell.BlingFx1, glows);
    Show(cell.TakeBtn, left > 0 && !forVideo);
    Show(cell.AdBtn, left > 0 && forVideo);
    Show(cell.TabkeImg, left < 1);
}
}  // namespace

void WelfareSys::BindDayWelfare() {
    Bind({{CtrlUI->DiamondWelfareCell->AdBtn, ClickSound::Button, DayWelfare::WatchForDiamonds},
          {CtrlUI->EnlessWelfareCell->TakeBtn, ClickSound::Button, DayWelfare::OfferSweep}});
    // The meal is captured by value, because the handlers run long after the loop and its array
    // are gone.
    for (const auto& [meal, cell] : MealCells(*CtrlUI))
        Bind({{cell->TakeBtn, ClickSound::Button, [this, meal] { day.TakeMeal(meal); }},
              {cell->AdBtn, ClickSound::Button, [this, meal] { day.WatchForMeal(meal); }}});
}

// Sets the reward counts of the sweep and the meals, then leaves the rest to ShowDayWelfareStates,
// which can be called on its own when only the states have to be shown anew.
void WelfareSys::UpdateDayWelfarePanel() {
    Show(CtrlUI->EnlessWelfareCell, DayWelfare::IsSweepOpen());
    if (DayWelfare::IsSweepOpen()) ShowSweep(*CtrlUI->EnlessWelfareCell);
    for (const auto& [meal, cell] : MealCells(*CtrlUI)) ShowCount(*cell, day.GetMeal(meal).Count());
    ShowDayWelfareStates();
}

void WelfareSys::ShowDayWelfareStates() {
    using enum DayWelfare::Serving;
    // The diamond count is set here and not with the other counts above, so it is renewed together
    // with the views left.
    ShowCount(*CtrlUI->DiamondWelfareCell, DayWelfare::GetNextDiamonds());
    ShowState(*CtrlUI->DiamondWelfareCell, DayWelfare::GetDiamondViewsLeft(), DayWelfare::IsDiamondRed(), true);
    ShowState(*CtrlUI->EnlessWelfareCell, DayWelfare::GetSweepsLeft(), DayWelfare::IsSweepRed(), false);
    for (const auto& [meal, cell] : MealCells(*CtrlUI)) {
        const DayWelfare::Serving serving = DayWelfare::GetServing(meal);
        // Only ForVideo swaps in the video button. A meal that is NotYet served keeps its take
        // button while any are left, and the next line turns that button grey.
        ShowState(*cell, DayWelfare::GetMealsLeft(meal), DayWelfare::IsMealRed(meal), serving == ForVideo);
        cell->TakeBtn->Get<Image>()->SetGrey(serving == NotYet);
    }
}

void WelfareSys::BindFreeBoxes() {
    Bind({{CtrlUI->BoxUpBtn, ClickSound::Button, FreeBoxes::WatchToSpeedUp}});
    // Each handler captures its own box number by value, so the loop's counter may end.
    for (int box = 0; box < FreeBoxes::count; ++box)
        Bind({{CtrlUI->Boxes[box]->TakeBtn, SoundId::chestOpen, [this, box] { boxes.Open(box); }}});
}

void WelfareSys::UpdateFreeBoxPanel() {
    for (int box = 0; box < FreeBoxes::count; ++box) {
        BoxCellView& cell = *CtrlUI->Boxes[box];
        // Asked once for each box, so that text, glow and button colour agree within one pass. A
        // box that isn't ready shows the time left in place of the ready text.
        const bool ready = FreeBoxes::IsReady(box);
        cell.LastText->SetText(ready ? PageText(boxReadyText)
                                     : GameTimeGlobal::FormatTime(FreeBoxes::GetSecondsLeft(box)));
        Show(cell.BlingFx, ready);
        cell.TakeBtn->Get<Image>()->SetGrey(!ready);
    }
}
