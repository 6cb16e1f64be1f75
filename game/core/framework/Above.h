#pragma once
// Base of the one interface through which a floor asks those above it: AboveCore, AbovePlayer, AboveFight. game/start
// implements them for the game, tests/game/support with fakes that record the calls.
//
//     AbovePlayer::Get().Tell(text, nullptr);
#include "engine/base/Error.h"

template <class Interface>
class Above {
public:
    virtual ~Above() = default;
    static Interface& Get() {
        if (!current) throw Error("the floors are not joined");
        return *current;
    }
    // The implementation must outlive its use.
    static void Use(Interface* implementation) { current = implementation; }

private:
    inline static Interface* current = nullptr;
};
