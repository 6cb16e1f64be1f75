#pragma once
// What events and tasks say alike: whether a goal can be claimed, and the strip of boxes that a score opens.
#include <cstdint>
#include <functional>

class UIScoreBoxesView;

// Lists show the highest first.
enum class GoalState { Taken = 0, Short = 1, Claimable = 2 };

constexpr GoalState StateOfGoal(bool taken, std::int64_t reached, std::int64_t needed) {
    return taken ? GoalState::Taken : reached < needed ? GoalState::Short : GoalState::Claimable;
}

// Until it is open, neither goals nor the days of events are drawn.
bool AreGoalsUnlocked();

struct ScoreBoxes {
    static constexpr int count = 5;
    int step = 0;  // points from one box to the next
    std::int64_t score = 0;
    std::function<bool(int box)> isTaken;
    std::function<void(int box)> take;

    GoalState StateOf(int box) const { return StateOfGoal(isTaken(box), score, step * (box + 1)); }
    bool HasClaimable() const;
    void Show(UIScoreBoxesView& view) const;
};
