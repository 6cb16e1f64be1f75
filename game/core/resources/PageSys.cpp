/*
 * Ties buttons to their sounds and actions while a page is open; Release takes the handlers off
 * again, which matters because they point back to this object.
 */
#include "game/core/resources/PageSys.h"

#include "engine/base/Clock.h"
#include "game/core/resources/AudioMgr.h"

void BoundButtons::Bind(std::vector<ButtonRow> rows) {
    for (ButtonRow& row : rows) {
        if (!row.button) continue;
        bound.push_back(row.button);
        UIEventListener::Get(row.button)->onClick = [this, sound = row.sound, action = std::move(row.action)] {
            // A press during the rest is dropped without a sound, not kept for later.
            if (Clock::Unscaled() < restsUntil) return;
            if (sound != ClickSound::None) AudioMgr::PlaySound(std::uint32_t(sound));
            if (action) action();
        };
    }
}

void BoundButtons::Rest() { restsUntil = Clock::Unscaled() + restSeconds; }

void BoundButtons::Release() {
    for (const Ref<Node>& button : std::exchange(bound, {}))
        if (button) UIEventListener::Get(button)->onClick = nullptr;
}
