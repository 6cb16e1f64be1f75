#pragma once
// What a fight asks of the pages above it. What merely happened goes by the buses or a Signal instead.
#include <functional>

#include "game/core/framework/Above.h"
#include "game/core/types/SGReward.h"

class AboveFight : public Above<AboveFight> {
public:
    // Roles.
    // The page for a fallen hero. It runs one of the two; after so many seconds it gives up by itself.
    virtual void ShowDeath(std::function<void()> giveUp, std::function<void()> revive, int seconds) = 0;
    virtual bool IsScreenDarkened() = 0;  // by a hosting window

    // Maps. Who opens a page runs its action once, however the page is closed.
    virtual void ShowBattleResult(const List<SGReward>& loot, bool won, std::function<void()> closed) = 0;
    virtual void ShowDamageSums(std::function<void()> closed) = 0;
    virtual void ShowMapBox(int uid, std::function<void()> opened) = 0;  // only when the player opens it
    virtual void TalkToTrader() = 0;
    virtual void TalkToWaveKeeper(std::function<void()> accepted) = 0;
    virtual void OfferLeftLoot() = 0;                // what a lost fight or the last run left in the temporary bag
    virtual void ShowGuide(std::uint32_t step) = 0;  // nothing for 0 or a finished one
    virtual void AddTaskProgress(std::uint32_t target, int count) = 0;
};
