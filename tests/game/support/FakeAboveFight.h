#pragma once
// Stands above the fight in every test that does not start the whole game. Each test gets a new one.
#include "game/fight/AboveFight.h"

struct FakeAboveFight : AboveFight {
    // Roles.
    void ShowDeath(std::function<void()> giveUpAction, std::function<void()> reviveAction, int seconds) override {
        ++deaths;
        giveUp = std::move(giveUpAction);
        revive = std::move(reviveAction);
    }
    bool IsScreenDarkened() override { return false; }
    std::function<void()> giveUp, revive;
    int deaths = 0;

    // Maps. A page that was opened waits here until the test runs its action.
    void ShowBattleResult(const List<SGReward>& loot, bool won, std::function<void()> closed) override {
        results.push_back({loot, won});
        closeResult = std::move(closed);
    }
    void ShowDamageSums(std::function<void()> closed) override { closeDamageSums = std::move(closed); }
    void ShowMapBox(int uid, std::function<void()> opened) override { openBox = std::move(opened); }
    void TalkToTrader() override { ++traderTalks; }
    void TalkToWaveKeeper(std::function<void()> accepted) override { acceptWave = std::move(accepted); }
    void OfferLeftLoot() override {}
    void ShowGuide(std::uint32_t step) override { guideSteps.push_back(step); }
    void AddTaskProgress(std::uint32_t target, int count) override { taskTargets.push_back(target); }
    struct Result {
        List<SGReward> loot;
        bool won;
    };
    std::vector<Result> results;
    std::function<void()> closeResult, closeDamageSums, openBox, acceptWave;
    std::vector<std::uint32_t> guideSteps, taskTargets;
    int traderTalks = 0;
};

FakeAboveFight& FakeFightPages();
