#pragma once
// The tabs of a page: which is lit, which panel shows, and who draws it. A member of the page's system.
//
//     tabs.Bind(scope, {{TabType::DayTask, CtrlUI->DayTab, CtrlUI->DayPanel, [this] { DrawTasks(); }, DayTaskRed},
//                       {TabType::AchieveTask, CtrlUI->GoalTab, CtrlUI->GoalPanel, [this] { DrawGoals(); }}});
//     tabs.Open(TabType::DayTask);
//
// Tabs announce themselves on the game bus, where all open pages listen: a set heeds its own types only.
#include <functional>
#include <vector>

#include "game/core/widgets/TabTypeBtn.h"
#include "game/features/common/RedDots.h"
#include "game/features/common/names/SoundId.h"

class TabSet {
public:
    struct Row {
        TabType type;
        Ref<TabTypeBtn> button;  // the piece "tab" with bind="TabTypeBtn"; it is given the type
        Widget panel;            // may be empty, and several tabs may share one
        std::function<void()> refresh;
        RedRule red;
        std::function<bool()> mayOpen;  // for a press; tells the player itself why not
    };
    // Until the scope ends. No tab is open yet.
    void Bind(Scope& scope, std::vector<Row> rows, ClickSound sound = SoundId::tab);
    void Open(TabType type);   // by the page itself: unasked, without a sound, and drawn even if it was open
    void Press(TabType type);  // as the player does
    void Refresh() const;      // draws the open tab again
    TabType GetOpen() const { return open; }

private:
    const Row* Find(TabType type) const;
    void Light() const;

    std::vector<Row> rows;
    TabType open = TabType::Null;
    ClickSound sound = SoundId::tab;
};
