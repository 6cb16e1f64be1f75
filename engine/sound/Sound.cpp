/*
 * Decodes sounds with libsndfile from bytes kept in memory. Sound::Read opens them once to check
 * and note their format, without decoding the samples; each SoundReader later opens its own
 * decoder on the same bytes, so several can read one sound at different places. File gives
 * libsndfile the callbacks that make the bytes look like a file.
 */
#include "engine/sound/Sound.h"

#include <sndfile.h>

#include <cstring>

#include "engine/base/Log.h"

// The decoder with the place it reads at in the compressed bytes.
struct SoundReader::File {
    const std::string& bytes;
    sf_count_t at = 0;
    SF_INFO info{};
    SNDFILE* decoder = nullptr;

    explicit File(const std::string& bytes) : bytes(bytes) {
        SF_VIRTUAL_IO calls{&Length, &Seek, &Take, &Refuse, &Tell};
        decoder = sf_open_virtual(&calls, SFM_READ, &info, this);
    }
    ~File() {
        if (decoder) sf_close(decoder);
    }

    static sf_count_t Length(void* self) { return sf_count_t(static_cast<File*>(self)->bytes.size()); }
    static sf_count_t Tell(void* self) { return static_cast<File*>(self)->at; }
    // The write callback: the decoder is opened for reading only, so it takes nothing.
    static sf_count_t Refuse(const void*, sf_count_t, void*) { return 0; }
    static sf_count_t Seek(sf_count_t offset, int from, void* self) {
        auto& file = *static_cast<File*>(self);
        const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? file.at : Length(self);
        // With 100 bytes, -10 from the end gives 90, and 150 from the start stops at 100. Keeping
        // the place within the bytes means Take never computes a negative rest.
        return file.at = std::clamp<sf_count_t>(start + offset, 0, Length(self));
    }
    static sf_count_t Take(void* out, sf_count_t count, void* self) {
        auto& file = *static_cast<File*>(self);
        // Near the end fewer bytes are given than asked for, and none at the end itself, which is
        // how the decoder learns of it.
        count = std::min(count, Length(self) - file.at);
        std::memcpy(out, file.bytes.data() + file.at, std::size_t(count));
        file.at += count;
        return count;
    }
};

std::shared_ptr<Sound> Sound::Read(std::string bytes, std::string_view name) {
    auto sound = std::make_shared<Sound>();
    sound->bytes = std::move(bytes);
    const SoundReader reader(sound);
    const SF_INFO& info = reader.file->info;
    if (!reader.file->decoder || info.samplerate <= 0 || info.channels < 1 || info.channels > 2) {
        // A failed open leaves no decoder to ask, so the reason comes from libsndfile's global
        // error.
        Log::Error("the sound {0} cannot be read: {1}", name,
                   reader.file->decoder ? "it has too many channels" : sf_strerror(nullptr));
        return {};
    }
    sound->frames = info.frames;
    sound->rate = info.samplerate;
    sound->channels = info.channels;
    return sound;
}

SoundReader::SoundReader(std::shared_ptr<const Sound> sound)
    : sound(std::move(sound)), file(std::make_unique<File>(this->sound->bytes)) {}
SoundReader::~SoundReader() = default;

std::vector<std::int16_t> SoundReader::Read(double seconds) {
    // A frame is one sample for each channel: half a second of stereo at 44100 is 22050 frames and
    // 44100 numbers. The sound's own length caps the request, so a long one does not allocate more
    // than can be filled.
    const auto wanted = std::min<sf_count_t>(sf_count_t(seconds * sound->rate), sound->frames);
    std::vector<std::int16_t> samples(std::size_t(wanted * sound->channels));
    const sf_count_t got = file->decoder ? sf_readf_short(file->decoder, samples.data(), wanted) : 0;
    // Cut to what was decoded. An empty result means the end, a failed read or no decoder, and
    // callers take it as the end.
    samples.resize(std::size_t(std::max<sf_count_t>(got, 0) * sound->channels));
    return samples;
}

void SoundReader::Restart(double from) {
    // The place is counted in frames, whatever the number of channels: 1.5 seconds at 44100 is
    // frame 66150.
    if (file->decoder) sf_seek(file->decoder, sf_count_t(from * sound->rate), SEEK_SET);
}

// Initialising this constant registers the three endings, so no other code has to call for it.
[[maybe_unused]] static const bool known = [] {
    for (const char* ending : {".ogg", ".wav", ".flac"})
        AssetKind::Register<Sound>(ending, [](Bundle&, std::string_view name, std::string bytes) {
            return Sound::Read(std::move(bytes), name);
        });
    return true;
}();
