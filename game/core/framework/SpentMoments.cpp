/*
 * Keeps two sets of dates in the preferences, under the name with "Passed" and "Spent" added.
 * Leave notes each stamp as passed and, when the clock was set back, copies the dates now lying
 * ahead to the spent ones, which Get returns.
 */
#include "game/core/framework/SpentMoments.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/device/Preferences.h"

namespace {
constexpr std::size_t mostMoments = 100;
using Moments = std::set<DateTime>;

Moments Read(const std::string& preference) {
    Moments moments;
    const std::string text = Preferences::GetString(preference);
    for (std::string_view word : Split(text, ' '))
        if (const auto ticks = ParseInt(word)) moments.insert(DateTime(*ticks));
    return moments;
}

// Of too many, those nearest to now are kept.
void Write(const std::string& preference, Moments moments, DateTime now) {
    // The end farther from now goes first: with now at 10, earliest 1 and latest 15, the 1 is
    // dropped, as 9 > 5.
    while (moments.size() > mostMoments)
        moments.erase(now - *moments.begin() > *moments.rbegin() - now ? *moments.begin() : *moments.rbegin());
    std::string text;
    for (const DateTime moment : moments) text += Format("{0} ", moment.Ticks());
    Preferences::SetString(preference, text);
}
}  // namespace

void SpentMoments::Leave(DateTime stamp, DateTime now) const {
    if (stamp.IsNil()) return;
    Moments passed = Read(name + "Passed");
    passed.insert(stamp);
    Write(name + "Passed", passed, now);
    if (stamp <= now) return;
    Moments spent = Read(name + "Spent");
    // Takes dates after now up to and including the stamp: from 3, 5 and 8, with now 4 and stamp
    // 8, it takes 5 and 8.
    spent.insert(passed.upper_bound(now), passed.upper_bound(stamp));
    Write(name + "Spent", spent, now);
    Preferences::Save();  // before the stamp is
}

std::vector<DateTime> SpentMoments::Get() const {
    const Moments spent = Read(name + "Spent");
    return {spent.begin(), spent.end()};
}
