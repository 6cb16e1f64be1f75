#pragma once
// All sound effects and the music. Five sources play the effects: when all are busy, the one that plays for the longest
// time is taken for the new sound. The root's node carries one; without it the calls below do nothing.
#include <array>
#include <functional>
#include <map>
#include <optional>

#include "engine/sound/SoundSource.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/framework/Singleton.h"

class AudioMgr : public TUSingleton<AudioMgr> {
public:
    static constexpr int maxCount = 5;
    // The preference by which the title, before any settings are read, is as loud as the game was.
    static constexpr const char* titleVolume = "TitleVolume";
    static void Describe(Class<AudioMgr>& c);

    // Sounds are resource ids; 0 and unknown ones play nothing. The handle reads as ended once the source was taken.
    static SoundHandle PlaySound(std::uint32_t id, bool loop = false, double delay = 0);
    // For what happens many times in one frame, as payments do: all together are heard as one, not many times as loud.
    static void PlaySoundOnce(std::uint32_t id);
    static SoundHandle PlayLoopAudio(std::uint32_t id);  // at the music's volume, until it is stopped
    static SoundHandle PlaySoundAtPos(std::uint32_t id, Vec3 position);
    // A sound that belongs to somebody else; plays also while effects are off.
    static SoundHandle PlaySoundAtPos(std::shared_ptr<Sound> clip, Vec3 position);
    static void PauseLoopAudio(const SoundHandle& sound, bool pause);
    static void StopLoopAudio(const SoundHandle& sound);

    // Music, in place of the piece before it. Each piece goes on where it was last stopped.
    static void PlayBgAudio(std::uint32_t id, bool loop = true);
    static void RewindBgAudio(std::uint32_t id);  // a piece that is not playing begins anew the next time
    static void StopBgAudio();
    static void TurnOnBgAudio(bool on);  // fades within a second
    static void TurnOnAudio(bool on);
    static void UpdateVolume();  // after the player's volumes changed
    static bool IsAudioOn();

    using Volumes = SoundVolumes;

    void Created() override;
    void Started() override;
    void Frame() override;

private:
    struct LoopAudio {
        Ref<SoundSource> audio;
        bool music = false;       // follows the music's volume
        bool needReturn = false;  // the clip was loaded for this playing
        double startAt = -1;      // game time of a delayed start; -1 once it has begun
        std::uint64_t turn = 0;   // the smallest is the oldest; 0 for a free one
        bool IsBusy() const { return turn != 0; }
    };
    struct Began {
        SoundHandle sound;
        double at = 0;  // on the unscaled clock
    };
    static Volumes GetVolumes();
    SoundHandle PlayAudio(std::shared_ptr<Sound> clip, bool loop, double delay, bool music, bool needReturn,
                          std::optional<Vec3> position = {});
    LoopAudio& TakeSource();
    void ReleaseAudioSource(LoopAudio& source);
    Routine WaitForSettings();

    std::array<LoopAudio, maxCount> sources;
    std::uint64_t lastTurn = 0;
    std::map<std::uint32_t, Began> onces;  // the last of each sound of PlaySoundOnce
    Ref<SoundSource> bgAudioSource;
    std::uint32_t bgAudio = 0;                    // the piece that it plays
    std::map<std::uint32_t, double> bgStoppedAt;  // seconds from the beginning of each piece
    bool mIsAudioOn = true;
};

// On effect templates: plays the effect's own sound some time after it is shown.
//     <AudioSetter clip="audios/fx/hit" delay="0.2"/>
class AudioSetter : public Component {
public:
    static void Describe(Class<AudioSetter>& c);
    float delay = 0;

    void FindParts() override;
    void Enabled() override;

private:
    void SetSound();
    const std::string& GetClip() const { return clipPath; }
    void SetClip(const std::string& path);

    std::string clipPath;
    std::shared_ptr<Sound> clip;
    Ref<SoundSource> m_audioSource;  // on the same node, if there is one
};
