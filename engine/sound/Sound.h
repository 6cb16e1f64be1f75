#pragma once
// A piece of sound or music, as an asset. It stays compressed; whoever plays it reads through a SoundReader.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Bundle.h"

class Sound : public Asset {
public:
    // Null and a log line when it is neither Ogg, FLAC nor WAV, or has more than two channels.
    static std::shared_ptr<Sound> Read(std::string bytes, std::string_view name);

    double GetLength() const { return double(frames) / rate; }  // seconds
    int GetRate() const { return rate; }
    int GetChannels() const { return channels; }

private:
    friend class SoundReader;
    friend class OpenAlVoice;
    std::string bytes;
    std::int64_t frames = 0;
    int rate = 1, channels = 1;
    std::shared_ptr<void> buffer;  // a short sound in the form that the device plays, made at its first playing
};

class SoundReader {
public:
    explicit SoundReader(std::shared_ptr<const Sound> sound);
    ~SoundReader();
    // The next samples, channels in turn; fewer than asked for at the end.
    std::vector<std::int16_t> Read(double seconds);
    void Restart(double from = 0);  // seconds from the beginning

private:
    friend class Sound;
    struct File;
    std::shared_ptr<const Sound> sound;
    std::unique_ptr<File> file;
};
