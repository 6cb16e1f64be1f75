/*
 * Plays a sound through one OpenAL source. Sounds shorter than six seconds are decoded once into a
 * buffer that is kept with the Sound and shared by its voices. Longer ones go through a queue of
 * half-second pieces: Update takes back the pieces already played, refills them from the reader
 * and queues them again, so it must be called more often than the queue runs dry.
 */
#include <AL/al.h>

#include "engine/sound/SoundDevice.h"
#include "engine/sound/Voice.h"

namespace {
constexpr double streamedFrom = 6;  // seconds; a longer sound is decoded while it plays
constexpr double pieceLength = 0.5;
constexpr int pieces = 4;  // two seconds of music last through a slow frame

struct AlBuffer {
    ALuint id = 0;
    AlBuffer() { alGenBuffers(1, &id); }
    ~AlBuffer() { alDeleteBuffers(1, &id); }
    AlBuffer(const AlBuffer&) = delete;
    void Fill(const std::vector<std::int16_t>& samples, const Sound& sound) {
        // Two formats are enough because Sound::Read accepts only one or two channels. OpenAL
        // wants the size in bytes, not samples.
        alBufferData(id, sound.GetChannels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
                     ALsizei(samples.size() * sizeof(std::int16_t)), sound.GetRate());
    }
};
}  // namespace

class OpenAlVoice : public Voice {
public:
    OpenAlVoice(std::shared_ptr<Sound> played, bool loop, double from) : sound(std::move(played)), loop(loop) {
        // Clears an older error, which would otherwise be taken for a failure to get a source.
        alGetError();
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) source = 0;
        if (!source) return;
        // Until SetPlace is called the source sits at the listener, so the sound keeps its
        // loudness wherever the listener goes.
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
        if (sound->GetLength() >= streamedFrom)
            StartStream(from);
        else
            UseWhole(from);
    }
    ~OpenAlVoice() override {
        if (!source) return;
        alSourceStop(source);
        // OpenAL refuses to delete a buffer that a source still uses. The source lets go here,
        // before the members and their buffers are destroyed.
        alSourcei(source, AL_BUFFER, 0);
        alDeleteSources(1, &source);
    }
    bool IsUsable() const { return source != 0; }

    void SetPlaying(bool on) override {
        playing = on;
        if (on)
            alSourcePlay(source);
        else
            alSourcePause(source);
    }
    bool IsPlaying() override {
        // A stream that has not ended may stop merely because the queue ran dry, and Update starts
        // it again. Only a whole sound, or a stream with nothing left to decode, is over when its
        // source stops.
        if (playing && !(reader && !ended) && State() != AL_PLAYING) playing = false;
        return playing;
    }
    void SetVolume(float volume) override { alSourcef(source, AL_GAIN, volume); }
    void SetPitch(float pitch) override { alSourcef(source, AL_PITCH, pitch); }
    void SetPlace(Vec3 place) override {
        alSourcei(source, AL_SOURCE_RELATIVE, AL_FALSE);
        // OpenAL's axes are right-handed, with the view along negative z, so z changes its sign.
        alSource3f(source, AL_POSITION, place.x, place.y, -place.z);
        alSourcef(source, AL_REFERENCE_DISTANCE, SoundDevice::GetReach());
    }
    void Update() override {
        if (!reader) return;
        ALint done = 0;
        alGetSourcei(source, AL_BUFFERS_PROCESSED, &done);
        for (; done > 0; --done) {
            ALuint id = 0;
            alSourceUnqueueBuffers(source, 1, &id);
            // OpenAL returns only an id; the search finds the buffer that owns it.
            for (const auto& buffer : stream)
                if (buffer->id == id) QueueNext(*buffer);
        }
        if (playing && !ended && State() == AL_STOPPED) alSourcePlay(source);  // a frame took too long
    }

private:
    ALint State() const {
        ALint state = AL_STOPPED;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        return state;
    }
    void UseWhole(double from) {
        if (!sound->buffer) {
            auto made = std::make_shared<AlBuffer>();
            // Reading up to the streaming limit takes in the whole sound, since only shorter ones
            // come here.
            made->Fill(SoundReader(sound).Read(streamedFrom), *sound);
            sound->buffer = made;
        }
        alSourcei(source, AL_BUFFER, ALint(static_cast<AlBuffer*>(sound->buffer.get())->id));
        alSourcei(source, AL_LOOPING, loop);
        alSourcef(source, AL_SEC_OFFSET, float(from));
    }
    void StartStream(double from) {
        reader = std::make_unique<SoundReader>(sound);
        reader->Restart(from);
        for (int i = 0; i < pieces; ++i) QueueNext(*stream.emplace_back(std::make_unique<AlBuffer>()));
    }
    void QueueNext(AlBuffer& buffer) {
        std::vector<std::int16_t> samples = reader->Read(pieceLength);
        // A looping stream starts over when the reader is empty. If even the start gives nothing,
        // it ends instead of trying forever.
        if (samples.empty() && loop) {
            reader->Restart();
            samples = reader->Read(pieceLength);
        }
        ended = samples.empty();
        if (ended) return;
        buffer.Fill(samples, *sound);
        alSourceQueueBuffers(source, 1, &buffer.id);
    }

    std::shared_ptr<Sound> sound;
    bool loop, playing = false, ended = false;
    ALuint source = 0;
    std::unique_ptr<SoundReader> reader;
    std::vector<std::unique_ptr<AlBuffer>> stream;
};

std::unique_ptr<Voice> MakeOpenAlVoice(std::shared_ptr<Sound> sound, bool loop, double from) {
    auto voice = std::make_unique<OpenAlVoice>(std::move(sound), loop, from);
    // A constructor cannot answer that no source was left, so the failure shows here as a null
    // pointer.
    return voice->IsUsable() ? std::move(voice) : nullptr;
}
