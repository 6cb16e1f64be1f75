#include "game/fight/effects/FightSounds.h"

#include <map>

#include "game/core/resources/AudioMgr.h"

namespace {
constexpr double leastGap = 0.09;     // seconds between two equal sounds
constexpr double longestShort = 0.6;  // seconds

std::map<std::uint32_t, double> lastPlayed;
std::array<SoundHandle, 3> shortOnes;  // the oldest first

bool IsRepeat(std::uint32_t id) {
    const auto [last, isFirst] = lastPlayed.try_emplace(id);
    if (!isFirst && std::abs(Clock::Unscaled() - last->second) < leastGap) return true;
    last->second = Clock::Unscaled();
    return false;
}
}  // namespace

void FightSounds::Play(std::uint32_t id, Vec3 position) {
    if (id == 0 || IsRepeat(id)) return;
    const SoundHandle sound = AudioMgr::PlaySoundAtPos(id, position);
    if (!sound || sound->GetClip()->GetLength() > longestShort) return;
    AudioMgr::StopLoopAudio(shortOnes.front());
    std::shift_left(shortOnes.begin(), shortOnes.end(), 1);
    shortOnes.back() = sound;
}
