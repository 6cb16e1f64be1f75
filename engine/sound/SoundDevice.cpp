#include "engine/sound/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Voice.h"

namespace {
struct State {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::function<void(const Sound&, float)> witness;
    std::vector<Ref<SoundSource>> busy;
};
State& Own() {
    static State* state = new State;
    return *state;
}
}  // namespace

const bool SoundDevice::hooked = (FrameLoop::AddWork(FrameLoop::Stage::AfterFrame, &SoundDevice::Update), true);

bool SoundDevice::Open() {
    if (Own().context) return true;
    Own().device = alcOpenDevice(nullptr);
    if (Own().device) Own().context = alcCreateContext(Own().device, nullptr);
    if (Own().context && alcMakeContextCurrent(Own().context)) return true;
    Log::Warning("no sound device: everything plays silently");
    Close();
    return false;
}

void SoundDevice::Close() {
    for (const Ref<SoundSource>& source : Own().busy)
        if (source) source->Disabled();
    alcMakeContextCurrent(nullptr);
    if (Own().context) alcDestroyContext(std::exchange(Own().context, nullptr));
    if (Own().device) alcCloseDevice(std::exchange(Own().device, nullptr));
}

void SoundDevice::SetPaused(bool paused) {
    if (!Own().context) return;
    // A suspended context still mixes; the device itself must stop to spare the battery.
    using Change = void (*)(ALCdevice*);
    const auto change = reinterpret_cast<Change>(
        alcGetProcAddress(Own().device, paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
    if (change) change(Own().device);
}

void SoundDevice::SetEar(Vec3 position, Vec3 forward, Vec3 up) {
    if (!Own().context) return;
    // The library's z points towards the listener.
    const float turned[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, turned);
}

void SoundDevice::SetWitness(std::function<void(const Sound&, float)> witness) { Own().witness = std::move(witness); }

std::unique_ptr<Voice> SoundDevice::MakeVoice(std::shared_ptr<Sound> sound, bool loop, float volume) {
    if (Own().witness) Own().witness(*sound, volume);
    return Own().context ? MakeOpenAlVoice(std::move(sound), loop) : MakeSilentVoice(std::move(sound), loop);
}

void SoundDevice::Follow(SoundSource& source) {
    if (std::find(Own().busy.begin(), Own().busy.end(), Ref<SoundSource>(source)) == Own().busy.end())
        Own().busy.push_back(source);
}

void SoundDevice::Update() {
    std::erase_if(Own().busy,
                  [](const Ref<SoundSource>& source) { return !source || !source->Update(Clock::UnscaledDelta()); });
}
