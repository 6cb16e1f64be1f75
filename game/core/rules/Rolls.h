#pragma once
// Random picks that the rules share. Every roll ends: what its chances cannot meet is forced after so many passes.
#include <algorithm>
#include <functional>

#include "engine/base/Random.h"
#include "engine/base/Rec.h"
#include "game/core/types/SGReward.h"

constexpr int mostPasses = 100;

// Index of the first entry at which the running sum of weights reaches `draw`, or -1. Entries without weight are
// passed over.
template <class Entries, class WeightOf>
int PickByWeight(const Entries& entries, double draw, WeightOf weightOf) {
    double sum = 0;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const double weight = double(weightOf(entries[i]));
        if (weight <= 0) continue;
        sum += weight;
        if (sum >= draw) return int(i);
    }
    return -1;
}

// A real draw against a chance in percent.
inline bool Passes(float chance) { return chance > 0 && Random::Range(0.f, 100.f) <= chance; }

template <class T>
const T& PickAny(const List<T>& list) {
    return list[std::size_t(Random::Range(0, list.Count()))];
}
template <class T>
T TakeAny(List<T>& list) {
    const auto index = std::size_t(Random::Range(0, list.Count()));
    T taken = list[index];
    list.RemoveAt(index);
    return taken;
}

// Adds to the line of the same item, or a line of its own.
inline void AddReward(List<SGReward>& rewards, const SGReward& reward) {
    auto same = std::find_if(rewards.begin(), rewards.end(), [&](const SGReward& r) { return r.id == reward.id; });
    if (same != rewards.end())
        same->count += reward.count;
    else
        rewards.push_back(reward);
}
