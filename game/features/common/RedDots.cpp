/*
 * Keeps listed dots in step with their rules. A row is painted once when it is added, then again
 * on each fixed step while its owner and dot live and the dot's parent is active. During such a
 * pass the answers of named rules are kept, so that dots sharing a function share one call.
 */
#include "game/features/common/RedDots.h"

#include <list>

#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/Scope.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/features/common/Gate.h"

namespace {
// Draws the dots of all open pages, once a step.
class RedDotPainter : public Component {
public:
    static RedDotPainter& Get();
    void Add(Ref<Object> owner, RedDots::Row row);
    bool Ask(bool (*rule)());
    void FixedStep() override;
    inline static Ref<RedDotPainter> instance;

private:
    static void Paint(const RedDots::Row& row);
    struct Dot {
        Ref<Object> owner;
        RedDots::Row row;
    };
    std::list<Dot> dots;
    std::vector<std::pair<bool (*)(), bool>> answers;  // of this step
    bool painting = false;
};

RedDotPainter& RedDotPainter::Get() {
    if (!instance) {
        instance = Node::Create("RedDots")->Add<RedDotPainter>();
        Scenes::Keep(instance->GetNode());
    }
    return *instance;
}

void RedDotPainter::Add(Ref<Object> owner, RedDots::Row row) {
    if (!row.dot) return;
    dots.push_back({owner, std::move(row)});
    Paint(dots.back().row);
}

bool RedDotPainter::Ask(bool (*rule)()) {
    // Outside a pass the kept answers may be old, since they are cleared only when the next pass
    // begins.
    if (!painting) return rule();
    for (const auto& [asked, answer] : answers)
        if (asked == rule) return answer;
    // The search is over before the rule runs, so a rule may itself ask others, which add their
    // answers to the same list.
    const bool answer = rule();
    answers.emplace_back(rule, answer);
    return answer;
}

void RedDotPainter::FixedStep() {
    dots.remove_if([](const Dot& dot) { return !dot.owner || !dot.row.dot; });
    answers.clear();
    painting = true;
    // The parent is asked rather than the dot: a dark dot is hidden itself and would never be lit
    // again.
    for (const Dot& dot : dots)
        if (dot.owner && dot.row.dot && dot.row.dot->GetParent()->IsActive()) Paint(dot.row);
    painting = false;
}

void RedDotPainter::Paint(const RedDots::Row& row) {
    Guard("red dot",
          [&] { row.dot->Show(Gate::IsOpen(row.function) && std::ranges::any_of(row.rules, &RedRule::IsOn)); });
}
}  // namespace

// A named function goes through the shared answers, a lambda runs each time, and an empty rule is
// false.
bool RedRule::IsOn() const { return named ? RedDots::Ask(named) : own && own(); }

void RedDots::Show(Scope& scope, std::vector<Row> rows) {
    for (Row& row : rows) RedDotPainter::Get().Add(scope.GetOwner(), std::move(row));
}

bool RedDots::Ask(bool (*rule)()) { return RedDotPainter::instance ? RedDotPainter::instance->Ask(rule) : rule(); }
