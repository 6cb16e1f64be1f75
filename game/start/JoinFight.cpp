#include "game/core/resources/MessageTipSys.h"
#include "game/features/activities/StorySys.h"
#include "game/features/activities/tasks/TaskSys.h"
#include "game/features/battle/BattleDamUISys.h"
#include "game/features/battle/BattleResultSys.h"
#include "game/features/battle/DeadSys.h"
#include "game/features/battle/FightWindows.h"
#include "game/features/battle/MapBoxSys.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/hosting/Hosting.h"
#include "game/features/items/bag/UIBagTempSys.h"
#include "game/features/shop/DealSys.h"
#include "game/fight/AboveFight.h"
#include "game/start/JoinFloors.h"

namespace {
constexpr float keeperSeconds = 2;
constexpr int keeperWaitsText = 806000;

class Answers : public AboveFight {
    // Roles.
    void ShowDeath(std::function<void()> giveUp, std::function<void()> revive, int seconds) override {
        DeadSys::OpenByHeroDie(std::move(giveUp), std::move(revive), seconds);
    }
    bool IsScreenDarkened() override { return Hosting::IsScreenOff(); }

    // Maps.
    void ShowBattleResult(const List<SGReward>& loot, bool won, std::function<void()> closed) override {
        BattleResultSys::OpenBattleResult(loot, won, std::move(closed));
    }
    void ShowDamageSums(std::function<void()> closed) override { BattleDamUISys::OpenBattleDam(std::move(closed)); }
    void ShowMapBox(int uid, std::function<void()> opened) override { MapBoxSys::OpenMapBox(uid, std::move(opened)); }
    void ShowGuide(std::uint32_t step) override { GuideSys::OpenGuidePage(step); }
    void TalkToTrader() override {
        const auto answer = [](bool yes) {
            if (yes) DealSys::OpenDealWin();
        };
        StorySys::Open(NPCType::DealNPC, answer, 0);
    }
    void TalkToWaveKeeper(std::function<void()> accepted) override {
        // A tap that was meant for another page would decline, and nobody would walk to him.
        if (!IsFightWatched()) return CGameRoot::Instance()->After(keeperSeconds, std::move(accepted));
        // A finger that was about to steer declines as well, so the player is told how to go on.
        const auto answer = [accepted = std::move(accepted)](bool yes) {
            yes ? accepted() : MessageTipSys::ShowMessage(keeperWaitsText);
        };
        StorySys::Open(NPCType::GodNPC, answer, keeperSeconds);
    }
    // A player who looks at another page gets it when he is back on the battle screen.
    void OfferLeftLoot() override {
        if (Hosting::IsOn()) return UIBagTempSys::OfferLater();
        if (CGameRoot::GetState() == SystemEnum::Battle) UIBagTempSys::OpenSysTry();
    }
    void AddTaskProgress(std::uint32_t target, int count) override {
        TaskSys::TryAddTaskProgress(target, std::uint32_t(count));
    }
};
}  // namespace

void JoinFight() {
    static Answers answers;
    AboveFight::Use(&answers);
}
