#pragma once
// Red dots. A rule is a plain function that says whether something waits for the player. A page lists its dots once,
// when it is entered, and they follow their rules from then on:
//
//     RedDots::Show(scope, {{CtrlUI->SignRed, {SignSys::SignRed}},
//                           {CtrlUI->BattleRed, {SignSys::SignRed, WelfareSys::RedPoint}}});
//
// However many dots name a function, it is asked at most once a step, and not at all for dots that cannot be seen.
#include <functional>
#include <vector>

#include "game/features/common/Widgets.h"

class Scope;

// A named function, whose answer all dots share, or a lambda for one dot.
class RedRule {
public:
    RedRule() = default;
    RedRule(bool (*named)()) : named(named) {}
    template <std::invocable F>
    requires std::is_class_v<F> RedRule(F own) : own(std::move(own)) {}
    explicit operator bool() const { return named || own; }
    bool IsOn() const;

private:
    bool (*named)() = nullptr;
    std::function<bool()> own;
};

class RedDots {
public:
    struct Row {
        Widget dot;
        std::vector<RedRule> rules;  // shown when any says so; asked in this order
        std::uint32_t function = 0;  // while this one is locked, nothing that waits can be reached: the dot is dark
    };
    static void Show(Scope& scope, std::vector<Row> rows);
    // For a rule that is made of others: while the dots are drawn, it shares their answers.
    static bool Ask(bool (*rule)());
};
