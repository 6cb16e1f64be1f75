// Sounds: content/sounds/ui/click.txt is the sound "click" of the bundle "sounds/ui", rendered from its recipe.
#include <sndfile.h>

#include "engine/base/Strings.h"
#include "tools/packer/Packer.h"
#include "tools/packer/Parallel.h"
#include "tools/packer/sounds/Recipe.h"

namespace {
// libsndfile gets this as the opaque pointer of its callbacks. `place` is the cursor, which a seek
// may move back over bytes already written.
struct MemoryFile {
    std::string bytes;
    std::size_t place = 0;
};

SF_VIRTUAL_IO InMemory() {
    SF_VIRTUAL_IO io{};
    io.get_filelen = [](void* file) { return sf_count_t(static_cast<MemoryFile*>(file)->bytes.size()); };
    io.tell = [](void* file) { return sf_count_t(static_cast<MemoryFile*>(file)->place); };
    io.seek = [](sf_count_t offset, int from, void* data) {
        MemoryFile& file = *static_cast<MemoryFile*>(data);
        sf_count_t base = from == SEEK_SET ? 0 : sf_count_t(from == SEEK_CUR ? file.place : file.bytes.size());
        return sf_count_t(file.place = std::size_t(base + offset));
    };
    io.write = [](const void* data, sf_count_t count, void* to) {
        MemoryFile& file = *static_cast<MemoryFile*>(to);
        // The size never shrinks, so a header rewritten at the front leaves the rest in place. In
        // a file of 100 bytes, ten at place 4 keep 100, and ten at place 95 make 105.
        file.bytes.resize(std::max(file.bytes.size(), file.place + std::size_t(count)));
        std::memcpy(file.bytes.data() + file.place, data, std::size_t(count));
        file.place += std::size_t(count);
        return count;
    };
    return io;
}

std::string Encode(const std::vector<float>& samples, int channels, int format) {
    MemoryFile file;
    SF_VIRTUAL_IO io = InMemory();
    SF_INFO info{0, soundRate, channels, format, 0, 0};
    SNDFILE* writer = sf_open_virtual(&io, SFM_WRITE, &info, &file);
    if (!writer) return {};
    // The encoder takes no more than a few blocks at once.
    constexpr std::size_t block = 8192;
    bool good = true;
    for (std::size_t at = 0; at < samples.size(); at += block) {
        // This counts single samples, not frames. 8192 is a multiple of one and of two channels,
        // so no block splits a frame; 10000 samples go as 8192 and 1808.
        const sf_count_t count = sf_count_t(std::min(block, samples.size() - at));
        good = sf_write_float(writer, samples.data() + at, count) == count && good;
    }
    // Closing stands first so that it happens even after a failed write. It completes the file and
    // frees the writer, so the bytes may be taken only afterwards.
    return sf_close(writer) == 0 && good ? std::move(file.bytes) : std::string();
}

struct Rendered {
    std::vector<Recipe::Mistake> mistakes;
    std::string entry, bytes;
};

Rendered Render(const std::string& path, std::string_view text) {
    Rendered result;
    const Recipe recipe = Recipe::Read(text, result.mistakes);
    if (!result.mistakes.empty()) return result;
    const std::vector<float> samples = RenderSound(recipe);
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    if (peak > 1) result.mistakes.push_back({0, "it cannot be that loud: its loudest moment has no room"});
    // Short sounds are played often and start at once; long ones are packed small.
    constexpr double shortest = 0.4;
    // Only the notes count, not the release or the echo: 0.4 seconds of notes in a room still make
    // a .wav.
    const bool isLong = recipe.length > shortest;
    result.entry = std::filesystem::path(path).stem().string() + (isLong ? ".ogg" : ".wav");
    result.bytes = Encode(samples, recipe.GetChannels(),
                          isLong ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16);
    if (result.bytes.empty()) result.mistakes.push_back({0, "the sound cannot be encoded"});
    return result;
}

// A piece of music takes seconds, so all cores share them.
void PackSounds(PackJob& job) {
    const std::vector<std::string>& paths = job.GetSources();
    std::vector<std::string> texts;
    for (const std::string& path : paths) texts.push_back(job.Read(path).value_or(""));
    std::vector<Rendered> sounds(paths.size());
    // Each call writes only its own element of a vector that already has its full size, so no lock
    // is needed. `job` is used only outside the parallel part.
    ForAll(paths.size(), [&](std::size_t i) { sounds[i] = Render(paths[i], texts[i]); });
    for (std::size_t i = 0; i < paths.size(); ++i) {
        // Reports come in the order of the sources, whichever sound was finished first. One
        // mistake is enough to keep a sound out of the bundle.
        for (const Recipe::Mistake& mistake : sounds[i].mistakes) job.Complain(paths[i], mistake.line, mistake.text);
        if (sounds[i].mistakes.empty()) job.Add(sounds[i].entry, std::move(sounds[i].bytes));
    }
}

const bool known =
    Packer::AddStep({.folder = "sounds",
                     .ending = ".txt",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("sounds", path); },
                     .pack = PackSounds});
}  // namespace
