/*
 * Opens the OpenAL output, or a loopback device whose samples go to a callback, and gives each
 * starting sound a voice there, or a silent one while there is no context. Sources with something
 * to do are kept in a list. The work hooked in after each frame renders the recorded samples
 * first, then updates the listed sources and drops those that report nothing left to do.
 */
#include "engine/sound/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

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
    std::function<void(std::span<const float>)> recorder;
    double unrecorded = 0;  // samples that the last frame left over
    float reach = 1;
    std::function<void(const Sound&, float)> witness;
    std::vector<Ref<SoundSource>> busy;
};
// Made at first use and never deleted, so that static initialisers and objects that go at the
// program's end can still reach it.
State& Own() {
    static State* state = new State;
    return *state;
}
}  // namespace

const bool SoundDevice::hooked = (FrameLoop::AddWork(FrameLoop::Stage::AfterFrame, &SoundDevice::Update), true);

bool SoundDevice::Open() {
    if (Own().context) return true;
    Own().device = alcOpenDevice(nullptr);
    // Many sounds that begin at once may go beyond full scale. Without this some devices cut them off with a crackle.
    constexpr int attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    return Use(attributes);
}

bool SoundDevice::Record(std::function<void(std::span<const float>)> take) {
    Close();
    Own().device = alcLoopbackOpenDeviceSOFT(nullptr);
    constexpr int attributes[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                  ALC_FLOAT_SOFT,           ALC_FREQUENCY,   recordedRate,
                                  ALC_OUTPUT_LIMITER_SOFT,  ALC_FALSE,       0};
    if (!Use(attributes)) return false;
    // RenderRecord takes a set recorder to mean that the device is a loopback one, so it is set
    // only after success and Close clears it.
    Own().recorder = std::move(take);
    return true;
}

bool SoundDevice::Use(const int* attributes) {
    if (Own().device) Own().context = alcCreateContext(Own().device, attributes);
    if (Own().context && alcMakeContextCurrent(Own().context)) return true;
    Log::Warning("no sound device: everything plays silently");
    Close();
    return false;
}

void SoundDevice::Close() {
    // Sources let go of their voices while the context still exists.
    for (const Ref<SoundSource>& source : Own().busy)
        if (source) source->Disabled();
    Own().recorder = nullptr;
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

float SoundDevice::GetReach() { return Own().reach; }

void SoundDevice::SetEar(Vec3 position, Vec3 forward, Vec3 up, float reach) {
    Own().reach = reach;
    if (!Own().context) return;
    // The library's z points towards the listener.
    const float turned[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, turned);
}

void SoundDevice::SetWitness(std::function<void(const Sound&, float)> witness) { Own().witness = std::move(witness); }

// The sound must not be null. The choice holds for the voice's whole life: one begun silently
// stays silent after Open. The volume is only for the witness here; SoundSource::Start sets it on
// the voice.
std::unique_ptr<Voice> SoundDevice::MakeVoice(std::shared_ptr<Sound> sound, bool loop, float volume, double from) {
    if (Own().witness) Own().witness(*sound, volume);
    return Own().context ? MakeOpenAlVoice(std::move(sound), loop, from)
                         : MakeSilentVoice(std::move(sound), loop, from);
}

void SoundDevice::Follow(SoundSource& source) {
    // A second entry would update the source twice a frame, and its fade and time would run at
    // double speed.
    if (std::find(Own().busy.begin(), Own().busy.end(), Ref<SoundSource>(source)) == Own().busy.end())
        Own().busy.push_back(source);
}

void SoundDevice::RenderRecord() {
    if (!Own().recorder) return;
    double count = 0;
    // The fraction carries over, so that the record keeps up with the clock: frames of 1/144 s are
    // 306.25 samples each, which gives 306 three times and then 307.
    Own().unrecorded = std::modf(Own().unrecorded + Clock::UnscaledDelta() * recordedRate, &count);
    std::vector<float> samples(std::size_t(count) * 2);
    alcRenderSamplesSOFT(Own().device, samples.data(), ALCsizei(count));
    Own().recorder(samples);
}

void SoundDevice::Update() {
    RenderRecord();
    std::erase_if(Own().busy,
                  [](const Ref<SoundSource>& source) { return !source || !source->Update(Clock::UnscaledDelta()); });
}
