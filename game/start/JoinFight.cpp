#include "game/fight/AboveFight.h"
#include "game/start/JoinFloors.h"

namespace {
class Answers : public AboveFight {
    // Roles.
    void ShowDeath(std::function<void()> giveUp, std::function<void()> revive, int seconds) override {
        giveUp();  // PENDING(battle): DeadSys::OpenByHeroDie
    }
    bool IsScreenDarkened() override { return false; }  // PENDING(hosting): isCloseScreen of both hosting windows

    // Maps.
    // PENDING(battle): the pages of these four, and the dialogues.
    void ShowBattleResult(const List<SGReward>& loot, bool won, std::function<void()> closed) override { closed(); }
    void ShowDamageSums(std::function<void()> closed) override { closed(); }
    void ShowMapBox(int uid, std::function<void()> opened) override { opened(); }
    void ShowGuide(std::uint32_t step) override {}
    void TalkToTrader() override {}
    void TalkToWaveKeeper(std::function<void()> accepted) override { accepted(); }
    void OfferLeftLoot() override {}                                   // PENDING(items): UIBagTempSys::OpenSysTry
    void AddTaskProgress(std::uint32_t target, int count) override {}  // PENDING(welfare): TaskSys::TryAddTaskProgress
};
}  // namespace

void JoinFight() {
    static Answers answers;
    AboveFight::Use(&answers);
}
