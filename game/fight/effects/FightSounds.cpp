#include "game/fight/effects/FightSounds.h"

#include <map>

#include "game/core/framework/CGameRoot.h"
#include "game/core/resources/AudioMgr.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Monster.h"

namespace {
constexpr double leastGap = 0.09;       // seconds between two equal sounds
constexpr double longestShort = 0.6;    // seconds
constexpr double oneBlow = 0.05;        // seconds within which its sounds begin
constexpr float besideCritical = 0.3f;  // how loud the others of a critical blow are
constexpr float atBoss = 0.8f;          // how loud blows are while a boss stands: they fall without a break
constexpr std::array pitches{1.f, 0.94f, 1.05f, 0.97f, 1.08f};  // in turn: the same blow falls up to 100 times a minute

struct Played {
    double last = 0;
    std::size_t times = 0;
};
std::map<std::uint32_t, Played> played;
struct Short {
    SoundHandle sound;
    std::uint32_t id = 0;
    double begun = 0;
};
std::array<Short, 3> shortOnes;  // the oldest first

bool IsHidden() {
    const SystemEnum page = CGameRoot::GetState();
    return page != SystemEnum::Battle && page != SystemEnum::None;
}

bool IsBossThere() {
    const Ref<BattleCourse> course = BattleCourse::Instance();
    return course && course->GetBoss();
}

bool IsRepeat(std::uint32_t id) {
    const auto [before, isFirst] = played.try_emplace(id);
    if (!isFirst && std::abs(Clock::Unscaled() - before->second.last) < leastGap) return true;
    before->second.last = Clock::Unscaled();
    return false;
}

// Together a critical blow, the stroke itself and the cry of who dies of it would go beyond full scale.
void SoftenBesideCritical() {
    const Short& last = shortOnes.back();
    for (const Short& other : shortOnes) {
        if (!other.sound || other.id == last.id || last.begun - other.begun > oneBlow) continue;
        if (last.id == FightSounds::critical) other.sound->SetVolume(besideCritical * last.sound->GetVolume());
        if (other.id == FightSounds::critical) last.sound->SetVolume(besideCritical * other.sound->GetVolume());
    }
}
}  // namespace

void FightSounds::Play(std::uint32_t id, Vec3 position) {
    if (id == 0 || IsHidden() || IsRepeat(id)) return;
    const SoundHandle sound = AudioMgr::PlaySoundAtPos(id, position);
    if (!sound || sound->GetClip()->GetLength() > longestShort) return;
    if (IsBossThere()) sound->SetVolume(atBoss * sound->GetVolume());
    sound->SetPitch(pitches[played[id].times++ % pitches.size()]);
    AudioMgr::StopLoopAudio(shortOnes.front().sound);
    std::shift_left(shortOnes.begin(), shortOnes.end(), 1);
    shortOnes.back() = {sound, id, Clock::Unscaled()};
    SoftenBesideCritical();
}
