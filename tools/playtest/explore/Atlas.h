#pragma once
// What an explorer has learnt of the game's pages, from nothing but pressing: which moves there are, how often each
// was made, and which moves came within reach after which. From that it finds its way to those that were tried least.
#include <map>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "tools/playtest/play/Screen.h"

// One use of a widget. The same widget is another move under another tab, or in a question that another button asked.
struct Choice {
    Target target;
    int move;
};

class Atlas {
public:
    // Once a page with this word in its name is found, the moves on other pages are only ways to it.
    explicit Atlas(std::string focus) : focus(std::move(focus)) {}
    bool IsInFocus(std::string_view page) const;

    const std::vector<Choice>& Look();  // what can be done now; learns what the last move brought
    bool SawNewMoves() const { return sawNew; }
    void Made(const Choice& choice);
    void Avoid();     // the last move ended the game or made it fail
    void TryAgain();  // moves that never led anywhere count as untried
    void LoseWay();   // the game began anew

    // The next move on the way to what was tried least; null when no way is known, and with `untriedOnly` also when
    // nothing is left. `pick` decides between equals.
    const Choice* Advise(bool untriedOnly, std::size_t pick);
    bool HasGoal() const { return goal >= 0; }
    bool HasUntried() const;
    void SeeHome();  // the last move led to the battle screen
    const Choice* FindWayHome() const { return FindWayAfter(homeAfter); }
    int TimesMade(const Choice& choice) const { return moves[std::size_t(choice.move)].made; }

    // Buttons are counted once, whatever their tab or their place in a list; hidden ones of the pages seen count too.
    int CountButtons() const { return int(buttons.size()); }
    std::vector<std::string> GetUnpressed() const;

    static std::string TabsOf(const Node& page, std::span<const Target> targets);  // those that are on

private:
    struct Move {
        std::string button;
        bool inFocus = true;
        bool wasOn = false, due = false;  // of a tab; one that has refused so far is due whenever it comes up again
        int made = 0, missed = 0;         // missed: it was a goal and was not found again
        std::map<int, int> cameAfter;     // how often, by move
    };
    bool IsAimedAt(const Move& move) const { return move.inFocus || !foundFocus; }
    int FindMove(const Node& widget, const std::string& context);
    std::string ContextOf(Node& page, std::span<const Target> targets);
    void CollectButtons(const Node& node);
    const Choice* FindChoice(int move) const;
    const Choice* FindWayAfter(const std::map<int, int>& cameAfter) const;
    void ChooseGoal(bool untriedOnly, std::size_t pick);

    std::string focus;
    std::vector<Move> moves;
    std::unordered_map<std::string, int> moveByKey;
    std::map<std::string, bool> buttons;  // whether it was pressed
    std::set<std::string> pagesSeen;
    std::map<int, int> homeAfter;                // how often, by move
    std::map<std::string, std::string> openers;  // of the pages that are open: the button that opened each

    std::vector<Choice> choices;
    std::set<int> withinReach;  // at any look since the last move, or just before it
    int last = -1, goal = -1, pressesForGoal = 0;
    bool sawNew = false, sawHome = false, wasHome = false, foundFocus = false;
};
