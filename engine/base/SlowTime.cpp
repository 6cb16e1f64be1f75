/*
 * Lists each SlowTime from its construction to its destruction and finds the smallest scale held
 * among them.
 */
#include "engine/base/SlowTime.h"

#include <algorithm>
#include <vector>

namespace {
std::vector<const SlowTime*>& All() {
    static auto* all = new std::vector<const SlowTime*>;  // outlives those of static variables
    return *all;
}
}  // namespace

SlowTime::SlowTime() { All().push_back(this); }
SlowTime::~SlowTime() { std::erase(All(), this); }

double SlowTime::GetSlowest() {
    // Starting at 1 means no scale speeds time up: 0.5 and 2 give 0.5, 2 alone gives 1.
    double slowest = 1;
    for (const SlowTime* one : All()) slowest = std::min(slowest, one->held);
    return slowest;
}
