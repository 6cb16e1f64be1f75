#pragma once
// One sound while it plays. Made paused, so many seconds behind its beginning; ends with its object.
#include <memory>

#include "engine/base/Math.h"
#include "engine/sound/Sound.h"

class Voice {
public:
    virtual ~Voice() = default;
    virtual void SetPlaying(bool on) = 0;
    virtual bool IsPlaying() = 0;
    virtual void SetVolume(float volume) = 0;
    virtual void SetPitch(float pitch) = 0;
    virtual void SetPlace(Vec3 place) = 0;  // without one it is heard the same everywhere
    virtual void Update() {}                // every frame
};

// Null when the device has no voice left.
std::unique_ptr<Voice> MakeOpenAlVoice(std::shared_ptr<Sound> sound, bool loop, double from);
std::unique_ptr<Voice> MakeSilentVoice(std::shared_ptr<Sound> sound, bool loop, double from);
