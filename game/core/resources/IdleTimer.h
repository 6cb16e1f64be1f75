#pragma once
// Ends what nobody has used for a while: bundles, pools, atlases. Counts game time.
#include <functional>

class IdleTimer {
public:
    // Calls `end` once, unless Stop comes first. Starting again for the same owner begins anew.
    static void Start(const void* owner, double seconds, std::function<void()> end);
    static void Stop(const void* owner);
    static void Update();  // from the root's step
};
