#pragma once
// The dates at which something was given while the clock stood ahead. When the clock is set back, the stamp of the last
// gift follows it, so that nobody waits for a future that was wrong; when these dates then come again, nothing is given
// for them a second time. They tell of the device's clock and are kept in its preferences.
#include <string>
#include <vector>

#include "game/core/types/DateTime.h"

class SpentMoments {
public:
    explicit SpentMoments(std::string name) : name(std::move(name)) {}

    // Call it before the stamp moves to `now`; it notes the stamp. One that lies ahead of `now` shows that the clock
    // was set back, and the dates noted between the two count as spent. The stamp of a restored save is merely old: its
    // player has had nothing of what came after it.
    void Leave(DateTime stamp, DateTime now) const;
    std::vector<DateTime> Get() const;  // those that are spent, the earliest first

private:
    std::string name;
};
