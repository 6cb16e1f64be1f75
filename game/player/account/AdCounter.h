#pragma once
// Names one of the day's counters of videos, for tables that walk them.

enum class AdCounter : int {
#define AD_COUNTER(name, field, getter) name,
#include "game/player/account/AdCounters.inc"
#undef AD_COUNTER
};
