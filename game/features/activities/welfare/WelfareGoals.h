#pragma once
// Rewards for the minutes played and the videos watched today. The lists hold the rows for the player's stage and level
// at the time they were built, and the save knows a taken reward by its place in its list.
#include <string>

#include "game/player/items/ItemBase.h"

struct ResRewardData;

struct WelfareGoal {
    int index = 0;
    Rec<ResRewardData> info;
    List<ItemBase> rewards;
    int GetNeeded() const;  // minutes or videos
};

struct WelfareOnlineData : WelfareGoal {
    bool TakedFlag() const;
    bool CanTake() const;  // the minutes are reached, taken or not
    std::string GetTitle() const;
    // Opens the preview, or says why not. `onTaken` may run after the page was closed.
    void Offer(std::function<void()> onTaken) const;
};

struct WelfareAdData : WelfareGoal {
    bool TakedFlag() const;
    bool CanTake() const;  // the videos are reached, taken or not
    std::string GetTitle() const;
    void Take() const;  // or says why not
};

struct WelfareGoals {
    List<WelfareOnlineData> online;
    List<WelfareAdData> videos;

    void Build();
    void AddWheelTickets();  // during the diamond days each reward for videos holds one
    bool IsOnlineRed() const;
    bool IsVideoRed() const;
};
