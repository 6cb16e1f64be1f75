/*
 * Plays effects on a fixed set of sources and music on one of its own. An effect's clip goes to
 * PlayAudio, which takes a free source or the oldest one and sets it up afresh; Frame then starts
 * the delayed ones and frees those that have ended. A source's turn tells whether it is busy, and
 * ReleaseAudioSource is where it becomes free and a loaded clip is given back. Music remembers the
 * second at which each piece was stopped. AudioSetter plays an effect's own clip, on its node's
 * source or through the same set.
 */
#include "game/core/resources/AudioMgr.h"

#include "engine/device/Preferences.h"
#include "engine/scene/Describe.h"
#include "engine/scene/LeftOut.h"
#include "game/core/resources/ResMgr.h"

namespace {
constexpr double returnSeconds = 0.5;  // music that goes on in the middle of a wave would begin with a click
}  // namespace

DESCRIBED(AudioMgr);
DESCRIBED(AudioSetter);

// A nil source from a script becomes an empty handle, which pausing and stopping ignore.
static SoundHandle HandleOf(const Ref<SoundSource>& source) { return source ? source->GetHandle() : SoundHandle(); }

// Scripts hold the source of a sound, which is nil while effects are off.
void AudioMgr::Describe(Class<AudioMgr>& c) {
    using Source = Ref<SoundSource>;
    c.base<Component>()
        .function(
            "PlaySound",
            +[](std::uint32_t id, bool loop, float delay) { return Source(PlaySound(id, loop, delay).Get()); })
        .function(
            "PlaySoundAtPos",
            +[](std::uint32_t id, Vec3 position) { return Source(PlaySoundAtPos(id, position).Get()); })
        .function(
            "PlayLoopAudio", +[](std::uint32_t id) { return Source(PlayLoopAudio(id).Get()); })
        .function(
            "PauseLoopAudio", +[](Source source, bool pause) { PauseLoopAudio(HandleOf(source), pause); })
        .function(
            "StopLoopAudio", +[](Source source) { StopLoopAudio(HandleOf(source)); })
        .function(
            "PlayBgAudio", +[](std::uint32_t id, OnByDefault loop) { PlayBgAudio(id, loop); })
        .function("StopBgAudio", &AudioMgr::StopBgAudio)
        .function("TurnOnBgAudio", &AudioMgr::TurnOnBgAudio)
        .function("TurnOnAudio", &AudioMgr::TurnOnAudio)
        .function("UpdateVolume", &AudioMgr::UpdateVolume)
        .function("IsAudioOn", &AudioMgr::IsAudioOn)
        .readOnly("sound", [](AudioMgr&) { return GetVolumes().sound; })
        .readOnly("music", [](AudioMgr&) { return GetVolumes().music; });
}

AudioMgr::Volumes AudioMgr::GetVolumes() { return AboveCore::Get().GetVolumes().value_or(Volumes()); }

void AudioMgr::Created() {
    TUSingleton::Created();
    // Each source has a node of its own, so placing one sound does not move the others.
    for (LoopAudio& source : sources) source.audio = Node::Create("Sound", &GetNode())->Add<SoundSource>();
    bgAudioSource = Node::Create("Music", &GetNode())->Add<SoundSource>();
}

void AudioMgr::Started() { WaitForSettings(); }

// The settings may come later than this component; until then the default volumes hold and effects
// stay on unless TurnOnAudio says otherwise.
Routine AudioMgr::WaitForSettings() {
    co_await Until([] { return AboveCore::Get().GetVolumes().has_value(); });
    mIsAudioOn = GetVolumes().sound == 1;
    Preferences::SetFloat(titleVolume, GetVolumes().music);
}

// ---- Effects

SoundHandle AudioMgr::PlaySound(std::uint32_t id, bool loop, double delay) {
    Ref<AudioMgr> self = Instance();
    if (!self || !self->mIsAudioOn || id == 0) return {};
    return self->PlayAudio(ResMgr::LoadAsset<Sound>(id), loop, delay, false, true);
}

void AudioMgr::PlaySoundOnce(std::uint32_t id) {
    Ref<AudioMgr> self = Instance();
    if (!self) return;
    Began& last = self->onces[id];
    // Three calls at 12.5 s play once: the second and third find a live handle begun at 12.5. If
    // the first gave no handle, or its source was taken since, the next call tries again.
    if (!last.sound || last.at != Clock::Unscaled()) last = {PlaySound(id), Clock::Unscaled()};
}

SoundHandle AudioMgr::PlayLoopAudio(std::uint32_t id) {
    Ref<AudioMgr> self = Instance();
    if (!self || !self->mIsAudioOn) return {};
    return self->PlayAudio(ResMgr::LoadAsset<Sound>(id, true), true, 0, true, true);
}

SoundHandle AudioMgr::PlaySoundAtPos(std::uint32_t id, Vec3 position) {
    Ref<AudioMgr> self = Instance();
    if (!self || !self->mIsAudioOn || id == 0) return {};
    return self->PlayAudio(ResMgr::LoadAsset<Sound>(id), false, 0, false, true, position);
}

SoundHandle AudioMgr::PlaySoundAtPos(std::shared_ptr<Sound> clip, Vec3 position) {
    Ref<AudioMgr> self = Instance();
    // The clip is the caller's, so needReturn is false and releasing the source does not unload
    // it.
    return self ? self->PlayAudio(std::move(clip), false, 0, false, false, position) : SoundHandle();
}

SoundHandle AudioMgr::PlayAudio(std::shared_ptr<Sound> clip, bool loop, double delay, bool music, bool needReturn,
                                std::optional<Vec3> position) {
    // Checked before a source is taken, so that a clip that failed to load does not cut off a
    // sound that plays.
    if (!clip) return {};
    LoopAudio& source = TakeSource();
    source.music = music;
    source.needReturn = needReturn;
    SoundSource& audio = *source.audio;
    audio.SetClip(std::move(clip));
    audio.SetLooping(loop);
    audio.SetVolume(music ? GetVolumes().music : GetVolumes().sound);
    // The source still has the settings of its last sound, so pitch and placing are set even where
    // the new sound asks for nothing special.
    audio.SetPitch(1);
    audio.SetPlaced(position.has_value());
    if (position) audio.GetNode().SetPosition(*position);
    if (delay <= 0) return audio.Play();
    // A delay of 0.2 at game time 10 gives 10.2, and the first Frame from then on starts it. The
    // caller gets the handle already now and can stop the sound while it waits.
    source.startAt = Clock::Game() + delay;
    return audio.GetHandle();
}

AudioMgr::LoopAudio& AudioMgr::TakeSource() {
    // Free sources have turn 0 and so come first: of the turns 7, 0, 5, 8, 6 the 0 is taken, of 7,
    // 9, 5, 8, 6 the 5. A loop can be taken like any other sound.
    LoopAudio& source = *std::min_element(sources.begin(), sources.end(),
                                          [](const LoopAudio& a, const LoopAudio& b) { return a.turn < b.turn; });
    // Before the new turn is given, since releasing goes by the old turn and the old needReturn.
    ReleaseAudioSource(source);
    source.turn = ++lastTurn;
    return source;
}

void AudioMgr::ReleaseAudioSource(LoopAudio& source) {
    // A free source has nothing to give back; without this its last clip could be unloaded twice.
    if (!source.IsBusy()) return;
    // Held here so that the clip can still be unloaded after the source has let go of it.
    std::shared_ptr<Sound> clip = source.audio->GetClip();
    source.audio->SetClip(nullptr);
    if (source.needReturn) ResMgr::Unload(clip);
    source.turn = 0;
    source.startAt = -1;
}

void AudioMgr::Frame() {
    for (LoopAudio& source : sources) {
        if (!source.IsBusy()) continue;
        // Asked before IsPlaying: a delayed sound is not playing yet and would otherwise be
        // released before it began. Loops are not freed here; they keep their source until they
        // are stopped or it is taken.
        if (source.startAt >= 0) {
            if (Clock::Game() < source.startAt) continue;
            source.startAt = -1;
            source.audio->PlayInTurn();
        } else if (!source.audio->IsLooping() && !source.audio->IsPlaying()) {
            ReleaseAudioSource(source);
        }
    }
}

void AudioMgr::PauseLoopAudio(const SoundHandle& sound, bool pause) {
    if (sound) sound->SetPaused(pause);
}

void AudioMgr::StopLoopAudio(const SoundHandle& sound) {
    Ref<AudioMgr> self = Instance();
    if (!self || !sound) return;
    for (LoopAudio& source : self->sources)
        if (source.audio == sound.Get()) self->ReleaseAudioSource(source);
}

bool AudioMgr::IsAudioOn() { return Instance() && Instance()->mIsAudioOn; }

// Turning effects off silences the busy sources but does not stop them, so a loop is heard again
// from wherever it has got to.
void AudioMgr::TurnOnAudio(bool on) {
    Ref<AudioMgr> self = Instance();
    if (!self) return;
    self->mIsAudioOn = on;
    for (LoopAudio& source : self->sources)
        if (source.IsBusy()) source.audio->SetVolume(on ? GetVolumes().sound : 0);
}

void AudioMgr::UpdateVolume() {
    Ref<AudioMgr> self = Instance();
    if (!self) return;
    Volumes volumes = GetVolumes();
    for (LoopAudio& source : self->sources)
        if (source.IsBusy()) source.audio->SetVolume(source.music ? volumes.music : volumes.sound);
    self->bgAudioSource->SetVolume(volumes.music);
    Preferences::SetFloat(titleVolume, volumes.music);
}

// ---- Music

void AudioMgr::PlayBgAudio(std::uint32_t id, bool loop) {
    Ref<AudioMgr> self = Instance();
    if (!self || id == 0) return;
    // Must come before bgAudio changes, because the stopping position is noted under the old id.
    StopBgAudio();
    self->bgAudio = id;
    SoundSource& music = *self->bgAudioSource;
    music.SetClip(ResMgr::LoadAsset<Sound>(id));
    music.SetLooping(loop);
    // A piece not heard before gets 0 here and starts at full volume. One stopped at 42 s starts
    // there, silent, and rises to the volume in half a second.
    const double from = self->bgStoppedAt[id];
    music.SetVolume(from > 0 ? 0 : GetVolumes().music);
    music.Play(from);
    if (from > 0) music.Fade(GetVolumes().music, returnSeconds);
}

void AudioMgr::StopBgAudio() {
    Ref<AudioMgr> self = Instance();
    if (!self) return;
    std::shared_ptr<Sound> clip = self->bgAudioSource->GetClip();
    // Without a clip nothing is noted, so stopping twice keeps the first position.
    if (clip) self->bgStoppedAt[self->bgAudio] = self->bgAudioSource->GetTime();
    self->bgAudioSource->SetClip(nullptr);
    ResMgr::Unload(clip);
}

void AudioMgr::RewindBgAudio(std::uint32_t id) {
    // For the piece that is playing this has no lasting effect, as the next stop notes its
    // position again.
    if (Ref<AudioMgr> self = Instance()) self->bgStoppedAt.erase(id);
}

void AudioMgr::TurnOnBgAudio(bool on) {
    if (Ref<AudioMgr> self = Instance()) self->bgAudioSource->Fade(on ? GetVolumes().music : 0, 1);
}

// ---- Sounds of effects

void AudioSetter::Describe(Class<AudioSetter>& c) {
    c.base<Component>()
        .property("clip", &AudioSetter::GetClip, &AudioSetter::SetClip)
        .field("delay", &AudioSetter::delay);
}

void AudioSetter::SetClip(const std::string& path) {
    clipPath = path;
    clip = path.empty() ? nullptr : Assets::Load<Sound>(path);
}

void AudioSetter::FindParts() {
    m_audioSource = GetNode().Get<SoundSource>();
    if (!m_audioSource) return;
    // SetSound starts a sound that does not loop, after the delay; the source must not start it
    // too when shown. A looping source is left to start by itself.
    if (!m_audioSource->IsLooping()) m_audioSource->SetPlayWhenShown(false);
    if (!clip) clip = m_audioSource->GetClip();
}

void AudioSetter::Enabled() {
    // An effect hidden and shown again within its delay would otherwise sound twice.
    CancelTimers();
    if (!m_audioSource || !m_audioSource->IsLooping()) return After(delay, [this] { SetSound(); });
    // A looping source ignores the delay and only takes the player's volume; before the settings
    // are read it keeps its own.
    std::optional<AudioMgr::Volumes> volumes = AboveCore::Get().GetVolumes();
    if (volumes) m_audioSource->SetVolume(volumes->sound);
}

void AudioSetter::SetSound() {
    // The node may have been hidden during the delay. Effects being off is checked here because
    // PlaySoundAtPos with a clip does not ask.
    if (!clip || !IsActive() || !AudioMgr::IsAudioOn()) return;
    if (!m_audioSource) return void(AudioMgr::PlaySoundAtPos(clip, GetNode().GetPosition()));
    if (m_audioSource->GetClip() != clip) m_audioSource->SetClip(clip);
    m_audioSource->Play();
}
