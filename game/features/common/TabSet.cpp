/*
 * Switches a page between its tabs. Bind takes the rows and listens for the messages of their
 * buttons; a message leads to Press, which plays the sound and asks whether the tab may open, and
 * then to Open, which swaps the panels and draws. Bind comes first, since a type without a row is
 * ignored.
 */
#include "game/features/common/TabSet.h"

#include <set>

#include "game/core/framework/Scope.h"
#include "game/features/common/names/SoundId.h"

void TabSet::Bind(Scope& scope, std::vector<Row> newRows, ClickSound pressSound) {
    rows = std::move(newRows);
    sound = pressSound;
    open = TabType::Null;
    // Tabs often share a message. With a listener for each tab, one press would be handled several
    // times.
    std::set<GameMsgID> events;
    for (const Row& row : rows) {
        row.button->Type = row.type;
        Toggle& toggle = *Ref(row.button->GetNode().Get<Toggle>());
        // In a group, a press on the lit tab leaves it on.
        if (!toggle.GetGroup()) toggle.SetGroup(rows.front().button->GetNode().GetParent()->GetOrAdd<ToggleGroup>());
        if (row.red) RedDots::Show(scope, {{row.button->RedPoint, {row.red}}});
        events.insert(row.button->msgID);
    }
    for (GameMsgID event : events)
        scope.Listen(event, [this](const GameNotify* tab) {
            if (tab) Press(TabType(tab->intContent));
        });
}

void TabSet::Open(TabType type) {
    const Row* row = Find(type);
    if (!row) return;
    open = type;
    Light();
    // A panel shared with the new tab is left alone, so it is not hidden and shown again.
    for (const Row& other : rows)
        if (other.panel != row->panel) Show(other.panel, false);
    Show(row->panel, true);
    Refresh();
}

void TabSet::Press(TabType type) {
    const Row* row = Find(type);
    if (!row) return;
    PlayClick(sound);
    // A refused or repeated press still sets the lights, since the toggle may have changed by
    // itself under the finger.
    if (type != open && (!row->mayOpen || row->mayOpen()))
        Open(type);
    else
        Light();
}

void TabSet::Refresh() const {
    const Row* row = Find(open);
    // A copy is called, so the function outlives a refresh that binds new rows.
    if (const auto refresh = row ? row->refresh : nullptr) refresh();
}

const TabSet::Row* TabSet::Find(TabType type) const {
    const auto found = std::ranges::find(rows, type, &Row::type);
    return found == rows.end() ? nullptr : &*found;
}

void TabSet::Light() const {
    for (const Row& row : rows) {
        row.button->GetNode().Get<Toggle>()->SetOnSilently(row.type == open);
        row.button->ActiveObj(row.type == open);
    }
}
