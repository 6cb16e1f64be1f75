#pragma once
// Keeps the roles, the rules of the map or both still until it ends. Each page, state or routine that needs this has a
// hold of its own, so that nobody's end wakes the fight under another, and a hold never outlives its owner:
//
//     FightHold hold{FightHold::Owner::Page};
//     hold.Take(FightHold::Both);  // when the page opens
//     hold.End();                  // when it closes
//
// RoleAI::GlobalEnableAI and BattleBarSys::isBattlePause tell whether anybody holds.

class FightHold {
public:
    enum What : unsigned { Nothing = 0, Roles = 1, Rules = 2, Both = Roles | Rules };
    // What the fight itself holds may be ended by others (EndThoseOfFight), what a page holds only by the page.
    enum class Owner { Fight, Page };

    explicit FightHold(Owner owner);
    ~FightHold();
    FightHold(const FightHold&) = delete;
    FightHold& operator=(const FightHold&) = delete;

    void Take(What what) { Set(what); }  // in place of what it held
    void End() { Set(Nothing); }

    // Every role asks this in every frame.
    static bool IsHeld(What what) { return (what & Roles && rolesHeld > 0) || (what & Rules && rulesHeld > 0); }
    static void EndThoseOfFight(What what);

private:
    void Set(unsigned what);
    static inline int rolesHeld = 0, rulesHeld = 0;  // by so many
    unsigned held = Nothing;
    Owner owner;
};

// The same as a variable: it reads whether anybody holds; written, it takes or ends one hold of its own.
class FightSwitch {
public:
    FightSwitch(FightHold::What what, bool whileHeld) : what(what), whileHeld(whileHeld) {}
    operator bool() const { return FightHold::IsHeld(what) == whileHeld; }
    FightSwitch& operator=(bool on) {
        hold.Take(on == whileHeld ? what : FightHold::Nothing);
        return *this;
    }

private:
    FightHold hold{FightHold::Owner::Fight};
    FightHold::What what;
    bool whileHeld;
};
