#pragma once
// What every day gives anew: diamonds for videos, the sweep of the endless stair, lunch and supper. The counts of what
// is left are the account's, and the controller of videos refills them.
#include <array>

#include "engine/base/Rec.h"
#include "game/core/types/SGReward.h"

class DayWelfare {
public:
    static bool IsRed();

    static int GetDiamondViewsLeft();
    static int GetNextDiamonds();  // each view of a day brings more
    static bool IsDiamondRed();    // a view is left, and the pause between videos is over
    static void WatchForDiamonds();

    static bool IsSweepOpen();
    static int GetSweepsLeft();
    static bool IsSweepRed();  // a sweep is left, and a step that was won to sweep
    static void OfferSweep();

    // A meal is free for three hours, and costs a video from then until midnight.
    enum class Meal { Noon, Night };
    enum class Serving { NotYet, Free, ForVideo, Taken };
    void RollMeals();  // once a run, by the stage of the main line
    const List<SGReward>& GetMeal(Meal meal) const { return meals[std::size_t(meal)]; }
    static int GetMealsLeft(Meal meal);
    static Serving GetServing(Meal meal);
    static bool IsMealRed(Meal meal);
    void TakeMeal(Meal meal) const;
    void WatchForMeal(Meal meal) const;

private:
    std::array<List<SGReward>, 2> meals;
};
