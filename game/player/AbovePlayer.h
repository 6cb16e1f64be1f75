#pragma once
// What the player's rules ask of the floors above them.
#include <functional>
#include <string>

#include "game/core/framework/Above.h"

class AbovePlayer : public Above<AbovePlayer> {
public:
    // Windows: one that is only closed, and one with a choice. An action may be empty.
    using Action = std::function<void()>;
    virtual void Tell(const std::string& text, Action closed) = 0;
    virtual void Ask(const std::string& text, Action sure, Action cancel) = 0;
};
