#pragma once
// Plays life after life of one kind of player and knows its way from one to the next. A life ends when it fails, when
// the game is quit, or when it has grown old and spent what it had. The tour and the random player say what is done in
// each turn.
#include <iosfwd>
#include <memory>
#include <random>

#include "tools/playtest/explore/Atlas.h"
#include "tools/playtest/play/Playthrough.h"

class CGameRoot;
class CGameSystem;
class ScrollView;

struct Exploration {
    Beginning beginning;
    std::string focus;             // only pages whose name holds this word are aimed at
    std::filesystem::path traces;  // where the steps of each failure are written; empty: nowhere
};

class Explorer {
public:
    Explorer(const Exploration& exploration, std::ostream& out);
    virtual ~Explorer() = default;

    std::function<void(Playthrough&)> prepare;  // if set: what each life begins with
    std::vector<std::string> failures;          // each kind once
    int presses = 0;

    int CountPages() const { return int(pages.size()); }  // the systems that have one
    std::vector<std::string> GetUnreachedPages() const;
    virtual void PrintUnreached() const;

protected:
    // Runs turns until one answers false. Failures are printed with the steps that led to them.
    void Explore(const std::function<bool()>& turn);
    void EndLife();

    void Do(const std::string& step);
    void Wait(double seconds) { Do(Format("wait {0}", seconds)); }
    const std::vector<Choice>& Look();  // waits until something can be pressed
    virtual void SeeBusyScreen() {}     // meanwhile
    void Use(const Choice& choice, std::string_view verb = "tap");
    const Choice& PickRarelyMade(const std::vector<Choice>& choices);
    static bool IsAtHome();  // the battle screen, with nothing over it
    void GoHome();
    int Roll(int below) { return int(dice() % std::uint32_t(below)); }

    std::ostream& out;
    Atlas atlas;
    std::unique_ptr<Playthrough> play;
    std::map<std::string, bool> pages;  // by system: whether it was entered
    int pressesSinceHome = 0;

private:
    void BeginLife();
    void NotePages();
    void Report(const std::string& failure);
    void Drag(const std::string& widget, const ScrollView* list);

    Exploration exploration;
    std::mt19937 dice;            // not the game's own, whose draws must be the same when the steps are played again
    std::filesystem::path diary;  // of this life; it stays after a failure, and after a crash
    std::uint64_t lives = 0;
    int pressesAtBirth = 0;
    std::set<std::string> kindsOfFailure;
    Ref<CGameRoot> root;
    std::vector<Ref<CGameSystem>> unseen;  // its systems whose page was never entered
    Object listener;
};

std::string WithoutDigits(std::string text);  // what two reports of the same fault have in common
