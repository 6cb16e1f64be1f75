#pragma once
// Where sounds come out. Until Open, and where there is no device, everything plays silently and takes its time by
// the program's clock, so that a run without sound behaves the same.
#include <functional>
#include <memory>
#include <span>

#include "engine/base/Math.h"

class Sound;
class SoundSource;
class Voice;

class SoundDevice {
public:
    static bool Open();  // false and a log line when the machine has none
    // In place of a device: what would be heard, left and right in turn, as fast as the program's clock runs.
    static bool Record(std::function<void(std::span<const float> samples)> take);
    static constexpr int recordedRate = 44100;
    static void Close();
    // While the program is in the background.
    static void SetPaused(bool paused);
    // Where sounds with a place are heard from, if they have one channel. Up to so many units away they are as loud as
    // they are, at twice that half as high.
    static void SetEar(Vec3 position, Vec3 forward, Vec3 up, float reach = 1);
    static float GetReach();

    // Told of every sound that starts, with its volume: for tests.
    static void SetWitness(std::function<void(const Sound& sound, float volume)> witness);

private:
    friend class SoundSource;
    static const bool hooked;
    static std::unique_ptr<Voice> MakeVoice(std::shared_ptr<Sound> sound, bool loop, float volume, double from);
    static void Follow(SoundSource& source);  // has it updated every frame while it has something to do
    static void Update();
    static void RenderRecord();
    static bool Use(const int* attributes);
};
