#pragma once
// The course of a fight beyond its waves: kills, the search for the boss, his arrival, winning, failing and leaving,
// with all that the save records of it. It runs whatever page is open; the battle screen only shows its state:
//
//     Ref<BattleCourse> course = BattleCourse::Instance();
//     scope.Listen(course->bannerChanged, [this] { DrawBanner(BattleCourse::Instance()->GetBanner()); });
//
// It plays the sounds and the music, slows the time, runs the boss close-up and asks for guide steps itself.
// BattleBarSys makes it.
#include "engine/base/Signal.h"
#include "engine/base/SlowTime.h"
#include "game/core/framework/Singleton.h"
#include "game/core/types/DateTime.h"
#include "game/fight/FightHold.h"
#include "game/fight/maps/course/DamageSums.h"
#include "game/fight/maps/course/Revives.h"

class Monster;

class BattleCourse : public TUSingleton<BattleCourse> {
public:
    enum class Banner { None, BossArrives, Won, Failed };

    // What the screen shows.
    Banner GetBanner() const { return banner; }
    Ref<Monster> GetBoss() const;                    // from his arrival to the end of the fight
    bool HasBossMusic() const { return bossMusic; }  // the same, but not of a boss who was there from the beginning
    int GetKillsNeeded() const;                      // for the challenge button; 0 where kills are not counted
    // Towards those. They last until a fight is decided or the hero goes elsewhere, also over the end of the game.
    int GetKills() const;
    std::int64_t allKills = 0;  // since the game started
    Signal<> bannerChanged, bossChanged, killsChanged;
    Signal<> fightDecided;  // won, failed or left

    // What the player does.
    enum class Challenge { Started, TooFewKills, RoadEnds };
    Challenge ChallengeMainMap();  // from an offline map to the next map of the main line
    void RecordGiveUp();           // a failed endless layer costs an entry; a boss-area fight is recorded
    void BtnExitPlayMap();         // ends the fight as failed

    // What the fight tells.
    void BeginMap();
    void FightOn();              // another wave follows, also after a win that led nowhere
    static bool IsBossOk();      // the wave of the boss has come
    void CountKill();            // at each real death of a monster
    void SetBeginBattleTimer();  // the hero is ready to fight
    void SearchBoss();           // clears the field and brings the hero before the boss's place
    void SetBossAreaBattle();
    void StopBattle();  // ends search, arrival and ending wherever they are
    int maxBoxNum = 0;  // how often the boss of a boss map has risen
    // A defeat costs what it costs from the moment the hero falls, or closing the game would undo it. He gets it back
    // when he rises, or when his pet wins while he lies.
    void ChargeFall();
    void TakeBackFall();

    DamageSums damage;
    Revives revives;

    void Created() override;

    bool IsOpen() const;  // a map is entered, and its fight is not decided yet
    bool IsDecided() const { return decided; }

private:
    void Decide(bool won);
    void OnBossAppear();
    void OnBossKill();
    void OnCountOver();
    Routine Search();
    Routine Arrive();
    Routine End(bool won);
    void RecordWin();
    void ChargeEndlessTry();
    void BattleOver(bool won);
    void CloseAsWon();
    void ShowBanner(Banner shown);

    Ref<Component> boss;
    Banner banner = Banner::None;
    bool bossMusic = false;
    bool decided = false;  // the fight has been won, failed or left
    int lostKills = 0;     // by his fall
    bool hasPaidEntry = false;
    int paidEntries = 0;  // none when he had none left
    DateTime BeginBattleTimer;
    Routine search, arrival, ending;
    FightHold hold{FightHold::Owner::Fight};  // from the search to the end of the arrival, and from the decision on
    SlowTime slow;
};
