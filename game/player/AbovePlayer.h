#pragma once
// What the player's rules ask of the floors above them.
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Rec.h"
#include "game/core/framework/Above.h"

class ItemBase;

class AbovePlayer : public Above<AbovePlayer> {
public:
    // Windows: one that is only closed, and one with a choice. An action may be empty; `closed` follows in any case.
    using Action = std::function<void()>;
    virtual void Tell(const std::string& text, Action closed) = 0;
    virtual void Ask(const std::string& text, Action sure, Action cancel) = 0;
    // Popups: what the player has just gained, and a list that he only looks at.
    virtual void ShowItems(const List<ItemBase>& items) = 0;
    virtual void PreviewItems(const List<ItemBase>& items) = 0;
    // Videos: the mask over the game while one runs, and the window in which a month card may stand in for it.
    virtual void ShowAdMask(bool on) = 0;
    virtual void AskVideoOrCard(Action watch, Action useCard) = 0;

    virtual std::uint32_t GetSceneMapId() = 0;  // the map that is loaded, 0 without one
};
