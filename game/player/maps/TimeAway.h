#pragma once
// The stamps from which time away is counted, when the clock does not simply go on. Hours that were paid while it stood
// ahead are not paid again, and all others are, from the moment it is put right.
#include "game/core/types/DateTime.h"

struct SGEnrollRefreshCS;

namespace TimeAway {
void NoteCollected(DateTime lastCollected, DateTime now);  // before the stamp of the offline reward moves to now
// Whole minutes since the last collection, never below 0. When some of the last `limit` minutes were paid before, only
// the rest of those.
int CountMinutes(DateTime lastCollected, DateTime now, int limit);
// Offline hosting that began after now goes on from here, with the time that it was seen to run. False when it did not.
bool MoveHostingBack(SGEnrollRefreshCS& hosting, DateTime lastOnline, DateTime now);
}  // namespace TimeAway
