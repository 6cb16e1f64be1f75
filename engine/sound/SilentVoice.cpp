/*
 * Keeps time for a sound that is not heard, so that it ends when an audible one would. Each
 * question or change first calls Advance, which adds the time since the last look.
 */
#include "engine/base/Clock.h"
#include "engine/sound/Voice.h"

namespace {
class SilentVoice : public Voice {
public:
    SilentVoice(double length, bool loop, double from) : length(length), played(from), loop(loop) {}
    void SetPlaying(bool on) override {
        Advance();
        playing = on;
    }
    bool IsPlaying() override {
        Advance();
        return playing;
    }
    void SetVolume(float) override {}
    void SetPitch(float value) override {
        Advance();
        pitch = value;
    }
    void SetPlace(Vec3) override {}

private:
    // Must run before pitch or playing changes, so that past time counts at the old rate: two
    // seconds at pitch 1 and one at pitch 2 make 4. The clock is noted even during a pause, which
    // therefore adds nothing.
    void Advance() {
        const double now = Clock::Unscaled();
        if (playing) played += (now - seen) * pitch;
        if (played >= length && !loop) playing = false;
        seen = now;
    }
    double length, played, seen = Clock::Unscaled();
    float pitch = 1;
    bool loop, playing = false;
};
}  // namespace

std::unique_ptr<Voice> MakeSilentVoice(std::shared_ptr<Sound> sound, bool loop, double from) {
    return std::make_unique<SilentVoice>(sound->GetLength(), loop, from);
}
