/*
 * Builds a graph of moves from what was seen after each press and searches it backwards for the
 * next press. Look turns the targets on the screen into moves and credits new arrivals to the last
 * move; Made then records the press and resets what counts as an arrival. Advise keeps one goal
 * across calls, chosen by cost, and returns the goal itself or a step towards it. Made relies on
 * the choices of the latest Look, and a press is credited only by a Look that follows it.
 */
#include "tools/playtest/explore/Atlas.h"

#include <queue>

#include "engine/base/Strings.h"
#include "engine/ui/Button.h"
#include "game/core/widgets/ScrollViewCell.h"

namespace {
constexpr int placesToldApart = 9;        // in a list; the cells after them are one move
constexpr int mostTargetsOfQuestion = 4;  // a page this small does what its opener asked for
constexpr int mostTabsToldApart = 2, triesOfATab = 30;
constexpr int longestWay = 14;  // presses
constexpr int missesOfUntried = 2, mostMisses = 20, costOfEnding = 8;

bool IsTab(const Node& widget) { return widget.Get<Toggle>() && widget.Get<Toggle>()->GetGroup(); }

// Nodes that are named after a row of a table are one family.
std::string WithoutId(const std::string& name) {
    constexpr std::size_t digitsOfAnId = 3;
    const std::size_t letters = name.find_last_not_of("0123456789") + 1;
    // "Item_1001" becomes "Item_*", while "Tab12" keeps its two digits.
    return name.size() - letters >= digitsOfAnId ? name.substr(0, letters) + "*" : name;
}

// From its page down.
std::string PathOf(const Node& widget, bool withPlaces) {
    std::string path;
    const Node* page = Screen::PageOf(widget);
    for (const Node* at = &widget; at && at != page; at = at->GetParent()) {
        std::string name = "/" + WithoutId(at->GetName());
        if (withPlaces) {
            const auto* cell = at->Get<ScrollViewCell>();
            // The data index names the row that a cell shows, counted here from 1. Index 0 adds
            // nothing, index 1 gives "#2", and from index 8 on every cell gets "#9".
            const int place = cell ? cell->GetDataIndex() + 1 : Screen::OrdinalOf(*at);
            if (place > 1) name += "#" + std::to_string(std::min(place, placesToldApart));
        }
        path.insert(0, name);
    }
    return (page ? page->GetName() : "") + path;
}
}  // namespace

bool Atlas::IsInFocus(std::string_view page) const { return Lower(page).find(Lower(focus)) != std::string::npos; }

std::string Atlas::TabsOf(const Node& page, std::span<const Target> targets) {
    std::string tabs;
    int count = 0;
    for (const Target& target : targets) {
        const Node& widget = *target.node;
        if (!IsTab(widget) || !widget.Get<Toggle>()->IsOn() || !widget.IsBelow(page)) continue;
        const int ordinal = Screen::OrdinalOf(widget);
        tabs += "-" + widget.GetName() + (ordinal ? std::to_string(ordinal) : "");
        if (++count == mostTabsToldApart) break;
    }
    return tabs;
}

std::string Atlas::ContextOf(Node& page, std::span<const Target> targets) {
    if (pagesSeen.insert(page.GetName()).second) CollectButtons(page);
    // The first opener stays for as long as the page is open, whatever is pressed on it. Look
    // erases the entry once the page is gone, so the next opening can record another button.
    const std::string& opener =
        openers.try_emplace(page.GetName(), last >= 0 ? moves[std::size_t(last)].button : "").first->second;
    const auto count = std::ranges::count_if(targets, [&](const Target& one) { return one.node->IsBelow(page); });
    return count <= mostTargetsOfQuestion ? opener : TabsOf(page, targets);
}

// The pattern of a list's cells is left out: its copies lie elsewhere.
void Atlas::CollectButtons(const Node& node) {
    if (!node.IsShown() && node.Get<ScrollViewCell>()) return;
    if (node.GetRect() && Screen::TakesPress(node)) buttons.emplace(PathOf(node, false), false);
    for (const Node* child : node.GetChildren()) CollectButtons(*child);
}

int Atlas::FindMove(const Node& widget, const std::string& context) {
    // A tab is keyed without its context, because pressing tabs changes that context and would
    // make the same tab a new move each time.
    const std::string key = PathOf(widget, true) + "|" + (IsTab(widget) ? "" : context);
    // The index into moves serves as the identity of a move everywhere, so moves may only grow at
    // its end.
    const auto [found, isNew] = moveByKey.try_emplace(key, int(moves.size()));
    if (!isNew) return found->second;
    moves.push_back({PathOf(widget, false), IsInFocus(key.substr(0, key.find('/')))});
    buttons.emplace(moves.back().button, false);
    sawNew = true;
    foundFocus |= moves.back().inFocus;
    return found->second;
}

const std::vector<Choice>& Atlas::Look() {
    const std::vector<Target> targets = Screen::GetTargets();
    std::map<Node*, std::string> contexts;
    choices.clear();
    sawNew = false;
    for (const Target& target : targets) {
        Node* page = Screen::PageOf(*target.node);
        if (!contexts.contains(page)) contexts[page] = ContextOf(*page, targets);
        const int move = FindMove(*target.node, contexts[page]);
        choices.push_back({target, move});
        Move& known = moves[std::size_t(move)];
        // True only if the move was not at hand just before the last press nor at an earlier look
        // since. Each press is thus credited at most once with bringing a given move, however
        // often Look runs while waiting.
        const bool isTab = IsTab(*target.node), came = withinReach.insert(move).second;
        known.wasOn |= isTab && target.node->Get<Toggle>()->IsOn();
        // A tab never seen switched on becomes due when it comes into reach and stays so until it
        // is pressed, for at most triesOfATab presses.
        known.due = isTab && !known.wasOn && (known.due || came) && known.made < triesOfATab;
        if (came && last >= 0) ++known.cameAfter[last];
    }
    const std::vector<Node*> open = Screen::GetPages();
    std::erase_if(openers, [&](const auto& one) { return std::ranges::count(open, one.first, &Node::GetName) == 0; });
    return choices;
}

void Atlas::SeeHome() {
    // Counts once for each press, and not when the screen was already home before it: a press that
    // merely stayed there shows no way home.
    if (!std::exchange(sawHome, true) && last >= 0 && !wasHome) ++homeAfter[last];
}

void Atlas::Made(const Choice& choice) {
    last = choice.move;
    ++moves[std::size_t(last)].made;
    moves[std::size_t(last)].due = false;
    // The path here has no places, so pressing one cell of a list marks the button for all its
    // cells.
    buttons[moves[std::size_t(last)].button] = true;
    if (goal == last) goal = -1;
    wasHome = std::exchange(sawHome, false);
    withinReach.clear();
    for (const Choice& one : choices) withinReach.insert(one.move);
}

void Atlas::Avoid() {
    // Comes on top of the press that Made counted. It makes the move a costly goal, lengthens ways
    // that lead through it, and keeps TryAgain from resetting it.
    if (last >= 0) moves[std::size_t(last)].made += costOfEnding;
}

void Atlas::TryAgain() {
    std::set<int> leading;
    for (const Move& move : moves)
        for (const auto& [before, times] : move.cameAfter) leading.insert(before);
    // Moves that something came after keep their counts, since FindWayAfter divides by them to get
    // the length of a step.
    for (int i = 0; Move & move : moves)
        if (!leading.contains(i++) && move.made < costOfEnding) move.made = move.missed = 0;
}

void Atlas::LoseWay() {
    last = -1;
    choices.clear();
    openers.clear();
}

const Choice* Atlas::FindChoice(int move) const {
    // The pointer leads into choices and holds until the next Look or LoseWay.
    const auto found = std::ranges::find(choices, move, &Choice::move);
    return found == choices.end() ? nullptr : &*found;
}

// Backwards from the goal. A step is as long as the number of presses that it took, on average, to bring the next move.
const Choice* Atlas::FindWayAfter(const std::map<int, int>& cameAfter) const {
    using Entry = std::pair<float, int>;
    std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
    std::vector<float> lengths(moves.size(), std::numeric_limits<float>::max());
    const auto stepBack = [&](float length, const std::map<int, int>& edges) {
        for (const auto& [before, times] : edges) {
            // A move made 6 times that brought the next one twice counts as 3 presses. The lower
            // bound of 1 keeps a step from being free when its count was reset.
            const float longer = length + std::max(float(moves[std::size_t(before)].made) / float(times), 1.f);
            if (longer >= lengths[std::size_t(before)]) continue;
            lengths[std::size_t(before)] = longer;
            open.emplace(longer, before);
        }
    };
    for (stepBack(0, cameAfter); !open.empty();) {
        const auto [length, at] = open.top();
        open.pop();
        // A shorter way to this move was found after the entry was queued, so the entry is out of
        // date.
        if (length > lengths[std::size_t(at)]) continue;
        // Entries come out shortest first, so the first move at hand begins the shortest known
        // way.
        if (const Choice* choice = FindChoice(at)) return choice;
        stepBack(length, moves[std::size_t(at)].cameAfter);
    }
    return nullptr;
}

bool Atlas::HasUntried() const {
    return std::ranges::any_of(
        moves, [this](const Move& one) { return IsAimedAt(one) && one.made == 0 && one.missed < missesOfUntried; });
}

// Of the cheapest moves one that is at hand, else the one that was found last: that lies deepest.
void Atlas::ChooseGoal(bool untriedOnly, std::size_t pick) {
    const auto costOf = [&](const Move& one) {
        if (!IsAimedAt(one) || (untriedOnly && (one.made > 0 || one.missed >= missesOfUntried))) return INT32_MAX;
        // Each miss doubles the penalty: a move made twice and missed 3 times costs 2 + 8 - 1 = 9.
        // The cap on misses keeps the shift within an int.
        return one.made + (1 << std::min(one.missed, mostMisses)) - 1;
    };
    int least = INT32_MAX;
    for (int i = 0; i < int(moves.size()); ++i) {
        const int cost = costOf(moves[std::size_t(i)]);
        // Equal costs pass, so the later of two equals becomes the goal.
        if (cost == INT32_MAX || cost > least) continue;
        least = cost;
        goal = i;
    }
    std::vector<int> atHand;
    for (const Choice& choice : choices) {
        const Move& move = moves[std::size_t(choice.move)];
        // Untried and due moves at hand qualify whatever their cost. Without the test of goal,
        // excluded moves would match when nothing was eligible, because least is then still
        // INT32_MAX.
        if (IsAimedAt(move) && (move.made == 0 || move.due || (goal >= 0 && costOf(move) == least)))
            atHand.push_back(choice.move);
    }
    if (!atHand.empty()) goal = atHand[pick % atHand.size()];
    pressesForGoal = 0;
}

const Choice* Atlas::Advise(bool untriedOnly, std::size_t pick) {
    if (goal < 0) ChooseGoal(untriedOnly, pick);
    if (goal < 0) return nullptr;
    const Choice* next = FindChoice(goal);
    if (!next) next = FindWayAfter(moves[std::size_t(goal)].cameAfter);
    // Calls are counted, not distance. The 15th call for one goal gives it up and records a miss,
    // yet still returns the step found for it.
    if (++pressesForGoal > longestWay) ++moves[std::size_t(std::exchange(goal, -1))].missed;
    return next;
}

std::vector<std::string> Atlas::GetUnpressed() const {
    std::vector<std::string> names;
    for (const auto& [name, pressed] : buttons)
        if (!pressed) names.push_back(name);
    return names;
}
