#pragma once
// What counts from a stored date, when the clock does not simply go on. Hours that were paid while it stood ahead are
// not paid again, and nobody waits for a date that was wrong.
#include <span>

#include "game/core/types/DateTime.h"

class CNetSys;

namespace TimeAway {
void NoteCollected(DateTime lastCollected, DateTime now);  // before the stamp of the offline reward moves to now
// Whole minutes since the last collection, never below 0. When some of the last `limit` minutes were paid before, only
// the rest of those.
int CountMinutes(DateTime lastCollected, DateTime now, int limit);

// Something that the player waits for, counted from dates of the save.
struct Wait {
    const char* name;
    // Puts its dates right when they lie ahead of the clock, and saves them. False when there was nothing to do.
    bool (*followClock)(CNetSys& net);
};
std::span<const Wait> Waits();
void FollowClock(CNetSys& net);  // all of them, and the purchases

// Cards and war orders that were bought while the clock stood before the first start go on with the days that they had
// left. At a start before anything is renewed.
void ResumePurchases(CNetSys& net);
}  // namespace TimeAway
