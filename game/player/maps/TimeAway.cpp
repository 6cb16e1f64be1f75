#include "game/player/maps/TimeAway.h"

#include "game/core/framework/SpentMoments.h"
#include "twins/activities.h"

namespace {
constexpr double minute = 60;

SpentMoments Collections() { return SpentMoments("OfflineRewards"); }
int WholeMinutes(double seconds) { return int(std::clamp(seconds / minute, 0.0, 2e9)); }
}  // namespace

void TimeAway::NoteCollected(DateTime lastCollected, DateTime now) { Collections().Leave(lastCollected, now); }

int TimeAway::CountMinutes(DateTime lastCollected, DateTime now, int limit) {
    const DateTime begin = std::max(lastCollected, now.AddSeconds(-limit * minute));
    double paid = 0;
    DateTime counted = begin;
    for (const DateTime collected : Collections().Get()) {
        const DateTime from = std::max(counted, collected.AddSeconds(-limit * minute)), to = std::min(collected, now);
        if (to <= from) continue;
        paid += to - from;
        counted = to;
    }
    return WholeMinutes(paid > 0 ? now - begin - paid : now - lastCollected);
}

bool TimeAway::MoveHostingBack(SGEnrollRefreshCS& hosting, DateTime lastOnline, DateTime now) {
    const DateTime start = DateTime::FromBinary(hosting.offline_last_die_time);
    if (!hosting.offline_is_on || hosting.offline_is_end || start <= now) return false;
    const double run = std::clamp(lastOnline - start, 0.0, hosting.offline_spawn_interval * minute);
    hosting.offline_last_die_time = now.AddSeconds(-run).ToBinary();
    return true;
}
