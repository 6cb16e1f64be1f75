#include "game/fight/effects/FightSounds.h"

#include <map>

#include "game/core/resources/AudioMgr.h"

namespace {
constexpr double leastGap = 0.09;                               // seconds between two equal sounds
constexpr double longestShort = 0.6;                            // seconds
constexpr std::array pitches{1.f, 0.94f, 1.05f, 0.97f, 1.08f};  // in turn: the same blow falls up to 100 times a minute

struct Played {
    double last = 0;
    std::size_t times = 0;
};
std::map<std::uint32_t, Played> played;
std::array<SoundHandle, 3> shortOnes;  // the oldest first

bool IsRepeat(std::uint32_t id) {
    const auto [before, isFirst] = played.try_emplace(id);
    if (!isFirst && std::abs(Clock::Unscaled() - before->second.last) < leastGap) return true;
    before->second.last = Clock::Unscaled();
    return false;
}
}  // namespace

void FightSounds::Play(std::uint32_t id, Vec3 position) {
    if (id == 0 || IsRepeat(id)) return;
    const SoundHandle sound = AudioMgr::PlaySoundAtPos(id, position);
    if (!sound || sound->GetClip()->GetLength() > longestShort) return;
    sound->SetPitch(pitches[played[id].times++ % pitches.size()]);
    AudioMgr::StopLoopAudio(shortOnes.front());
    std::shift_left(shortOnes.begin(), shortOnes.end(), 1);
    shortOnes.back() = sound;
}
