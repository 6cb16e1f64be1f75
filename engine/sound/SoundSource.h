#pragma once
// Plays one sound at a time from its node, and any number of short ones beside it. In templates:
//
//     <SoundSource clip="sounds/fx/hit" volume="0.8" playWhenShown="1"/>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

class Voice;
class SoundSource;

// A sound that somebody started. It reads as ended once its source plays something else.
class SoundHandle {
public:
    SoundHandle() = default;
    SoundSource* Get() const;
    SoundSource* operator->() const;
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const SoundHandle& other) const { return source == other.source && turn == other.turn; }

private:
    friend class SoundSource;
    Ref<SoundSource> source;
    std::uint32_t turn = 0;
};

class SoundSource : public Component {
public:
    static void Describe(Class<SoundSource>& c);
    SoundSource();
    ~SoundSource() override;

    const std::shared_ptr<Sound>& GetClip() const { return clip; }
    void SetClip(std::shared_ptr<Sound> sound);  // ends what played
    bool IsLooping() const { return loop; }
    void SetLooping(bool on) { loop = on; }  // from the next Play on
    float GetVolume() const { return volume; }
    void SetVolume(float value);  // ends a fade
    float GetPitch() const { return pitch; }
    void SetPitch(float value);
    void SetPlayWhenShown(bool on) { playWhenShown = on; }
    // Heard from where its node is; else the same everywhere.
    void SetPlaced(bool on) { placed = on; }

    SoundHandle Play(double from = 0);  // so many seconds behind the beginning
    double GetTime() const;             // where in its clip it plays, in seconds; 0 once it has ended
    void SetPaused(bool on);
    void PlayInTurn(double from = 0);  // the same, but a handle that was taken before stays valid: for a delayed start
    void Stop();
    bool IsPlaying() const;  // not while paused
    SoundHandle GetHandle();
    // Beside the own clip, once.
    void PlayOnce(std::shared_ptr<Sound> sound, float volumeScale = 1);
    void Fade(float toVolume, double seconds);

    void Enabled() override;
    void Disabled() override;  // ends what plays
    void Destroyed() override;

private:
    friend class SoundDevice;
    friend class SoundHandle;
    std::unique_ptr<Voice> Start(std::shared_ptr<Sound> sound, bool loops, float loudness, double from = 0);
    bool Update(double passed);  // every frame; false when nothing is left to do
    void UpdateVoice(Voice& playing);
    std::string GetClipPath() const { return clipPath; }
    void SetClipPath(const std::string& path);

    std::shared_ptr<Sound> clip;
    std::string clipPath;
    bool loop = false, placed = false, playWhenShown = false, paused = false;
    float volume = 1, pitch = 1;
    float fadeTo = 1;
    double fadeLeft = 0;
    double played = 0;  // seconds of the clip, with those before its start
    std::uint32_t turn = 0;
    std::unique_ptr<Voice> voice;
    std::vector<std::unique_ptr<Voice>> beside;
};
