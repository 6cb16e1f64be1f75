#pragma once
// The sensible player, who walks the road by real fights. He is there for an hour on the first day and three times ten
// minutes on later ones, follows the guide, collects, wears what is better and spends. Morning and evening belong to
// the road, noon to the Boss Grounds, the stair and a place. After a lost lamp he plays a place or hosts a map before
// he tries again, unless the boss had nearly fallen. He ends a fight that he has begun, and takes that time off his
// next visit. He never pays and watches no video.
//
//     Wayfarer player(play, {}, std::cout);
//     player.Walk(30);
#include <functional>
#include <set>

#include "game/core/types/TableEnums.h"
#include "tools/playtest/play/Playthrough.h"

class Wayfarer {
public:
    struct Habits {
        Res_Table::EquipType weapon = Res_Table::EquipType::E_Sword;
        bool playsLiv = false;     // he saves his diamonds for the second hero, and then plays her
        bool tellsFights = false;  // a line for each, beside the day's
    };
    Wayfarer(Playthrough& play, Habits habits, std::ostream& out) : play(play), habits(habits), out(out) {}

    void Walk(int days);  // or to the last lamp; prints a line a day
    void Visit(double minutes, int untilLamp = 0);
    std::string GetSummary() const;  // "day 30, lamp 140, longest wait 0.7 days"
    static int CountLamps();         // that are lit

    struct Fight {
        bool won = false;
        double seconds = 0;
        double leastLife = 1;  // the hero's, as a share
        double bossLife = 1;   // what the boss kept
    };
    Fight FightItOut();  // on the map that has just been asked for

    std::function<void(std::uint32_t step)> beforeGuideStep;  // may restart the game
    double longestLull = 0;  // seconds of the first hour without a lamp, a new page, a skill or a better piece
    double longestWait = 0;  // seconds from one lamp to the next

private:
    void LiveDay();
    void Stay(double minutes, bool goesOut);
    void GoAway(double untilHour);
    void TakeWhatWaits();
    void TellDay();

    void GoOut(double minutes);
    void LookAfterHero();
    bool IsSavingForLiv() const;
    bool TryLamp();
    void SetRecord();
    bool PlayPlace();
    bool PlayMap();
    void Settle();
    void Answer();
    void NoteNews(int betterPieces = 0);
    double Now() const;

    Playthrough& play;
    Habits habits;
    std::ostream& out;
    int day = 0, lamps = 0, skills = 0, losses = 0;
    int outings = 0, outingsWon = 0;  // of the day
    double played = 0;                // seconds of the day
    double overstayed = 0;            // seconds that the next visit is shorter
    std::size_t nextPlace = 0;
    double began = -1, lastLamp = 0, lastNews = 0;  // wall time
    std::set<std::string_view> opened;
};
