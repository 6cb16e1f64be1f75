#pragma once
// What a stamp of the save has passed before the clock was set back. The stamp itself follows the clock back, so that
// nobody waits for a future that was wrong; what was given at these moments is not given again when they return. They
// tell of the device's clock and are kept in its preferences.
#include <string>
#include <vector>

#include "game/core/types/DateTime.h"

class SpentMoments {
public:
    explicit SpentMoments(std::string name) : name(std::move(name)) {}

    // Before the stamp moves to `now`. Only a step back makes the former stamps count: a save that is merely older than
    // they are, as a restored one is, has had nothing of them.
    void Leave(DateTime stamp, DateTime now) const;
    std::vector<DateTime> Get() const;  // the earliest first; empty while the clock was never set back

private:
    std::string name;
};
