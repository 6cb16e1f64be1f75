/*
 * Plays one main clip through a voice, and one-off sounds through further voices beside it. Start
 * makes and sets up a voice and enlists the source with SoundDevice, which then calls Update every
 * frame to move a fade on, count the clip's time, drop finished voices and pass on the node's
 * place. Stop raises a turn number, by which a handle knows whether its sound is still the current
 * one.
 */
#include "engine/sound/SoundSource.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Describe.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/Voice.h"

DESCRIBED(SoundSource);

void SoundSource::Describe(Class<SoundSource>& c) {
    c.base<Component>()
        .property("clip", &SoundSource::GetClipPath, &SoundSource::SetClipPath)
        .property("loop", &SoundSource::IsLooping, &SoundSource::SetLooping)
        .property("volume", &SoundSource::GetVolume, &SoundSource::SetVolume)
        .property("pitch", &SoundSource::GetPitch, &SoundSource::SetPitch)
        .field("placed", &SoundSource::placed)
        .field("playWhenShown", &SoundSource::playWhenShown)
        .readOnly("isPlaying", &SoundSource::IsPlaying)
        .method("Stop", &SoundSource::Stop)
        .method("SetPaused", &SoundSource::SetPaused)
        .method("Fade", &SoundSource::Fade);
}

SoundSource* SoundHandle::Get() const {
    SoundSource* held = source.Get();
    // A handle taken at turn 5 gives null once Play, Stop or a new clip has made it 6. A clip that
    // runs out by itself raises nothing, so its handle still leads to the source.
    return held && held->turn == turn ? held : nullptr;
}
SoundSource* SoundHandle::operator->() const {
    if (SoundSource* held = Get()) return held;
    throw Error("a sound that has ended was followed");
}

SoundSource::SoundSource() = default;
// Defined here because the header only declares Voice, and unique_ptr needs the whole type to
// delete it.
SoundSource::~SoundSource() = default;

void SoundSource::SetClipPath(const std::string& path) {
    SetClip(path.empty() ? nullptr : Assets::Load<Sound>(path));
    // Set last, since SetClip clears it.
    clipPath = path;
}

void SoundSource::SetClip(std::shared_ptr<Sound> sound) {
    // Update asks the clip for its length whenever there is a voice, so the voice has to go before
    // the clip does.
    Stop();
    clipPath.clear();
    clip = std::move(sound);
}

void SoundSource::SetVolume(float value) {
    fadeLeft = 0;
    volume = value;
    if (voice) voice->SetVolume(volume);
}
void SoundSource::SetPitch(float value) {
    pitch = value;
    if (voice) voice->SetPitch(pitch);
}

std::unique_ptr<Voice> SoundSource::Start(std::shared_ptr<Sound> sound, bool loops, float loudness, double from) {
    auto started = sound && IsActive() ? SoundDevice::MakeVoice(std::move(sound), loops, loudness, from) : nullptr;
    if (!started) return {};
    // The voice is made paused, so these settings are in force before anything is heard.
    started->SetVolume(loudness);
    started->SetPitch(pitch);
    if (placed) started->SetPlace(GetNode().GetPosition());
    started->SetPlaying(true);
    SoundDevice::Follow(*this);
    return started;
}

void SoundSource::PlayInTurn(double from) {
    played = from;
    voice = Start(clip, loop, volume, from);
}
SoundHandle SoundSource::Play(double from) {
    Stop();
    PlayInTurn(from);
    return GetHandle();
}
void SoundSource::PlayOnce(std::shared_ptr<Sound> sound, float volumeScale) {
    // The volume is fixed here: a later SetVolume, Fade or Stop does not reach this voice, but
    // Disabled ends it.
    if (auto started = Start(std::move(sound), false, volume * volumeScale)) beside.push_back(std::move(started));
}

void SoundSource::SetPaused(bool on) {
    if (!voice || on == paused) return;
    paused = on;
    voice->SetPlaying(!on);
}
void SoundSource::Stop() {
    ++turn;
    paused = false;
    voice.reset();
}
bool SoundSource::IsPlaying() const { return voice && voice->IsPlaying(); }
double SoundSource::GetTime() const { return voice ? played : 0; }

SoundHandle SoundSource::GetHandle() {
    SoundHandle handle;
    handle.source = this;
    handle.turn = turn;
    return handle;
}

void SoundSource::Fade(float toVolume, double seconds) {
    if (seconds <= 0) return SetVolume(toVolume);
    fadeTo = toVolume;
    fadeLeft = seconds;
    SoundDevice::Follow(*this);
}

void SoundSource::Enabled() {
    if (playWhenShown) Play();
}
void SoundSource::Disabled() {
    Stop();
    beside.clear();
}
void SoundSource::Destroyed() { Disabled(); }

bool SoundSource::Update(double passed) {
    if (fadeLeft > 0) {
        const double left = fadeLeft - passed;
        // Each step takes passed / fadeLeft of the way that remains, which makes the fade even:
        // from 1 to 0 in 1 s, two steps of 0.25 s give 0.75 and then 0.5. SetVolume zeroes
        // fadeLeft, so the rest is written back afterwards.
        SetVolume(left > 0 ? Lerp(volume, fadeTo, float(passed / fadeLeft)) : fadeTo);
        fadeLeft = std::max(left, 0.0);
    }
    // A paused voice does not count as playing either; without the flag a pause would end the
    // sound.
    if (voice && !paused && !voice->IsPlaying()) voice.reset();
    if (voice && !paused && (played += passed * pitch) >= clip->GetLength()) played -= clip->GetLength();
    std::erase_if(beside, [](const auto& other) { return !other->IsPlaying(); });
    if (voice) UpdateVoice(*voice);
    for (const auto& other : beside) UpdateVoice(*other);
    return voice || !beside.empty() || fadeLeft > 0;
}

void SoundSource::UpdateVoice(Voice& playing) {
    if (placed) playing.SetPlace(GetNode().GetPosition());
    playing.Update();
}
