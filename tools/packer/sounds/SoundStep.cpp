// Sounds: content/sounds/ui/click.txt is the sound "click" of the bundle "sounds/ui", rendered from its recipe.
#include <sndfile.h>

#include "engine/base/Strings.h"
#include "tools/packer/Packer.h"
#include "tools/packer/sounds/Recipe.h"

namespace {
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
        file.bytes.resize(std::max(file.bytes.size(), file.place + std::size_t(count)));
        std::memcpy(file.bytes.data() + file.place, data, std::size_t(count));
        file.place += std::size_t(count);
        return count;
    };
    return io;
}

std::string Encode(const std::vector<float>& samples, int format) {
    MemoryFile file;
    SF_VIRTUAL_IO io = InMemory();
    SF_INFO info{0, soundRate, 2, format, 0, 0};
    SNDFILE* writer = sf_open_virtual(&io, SFM_WRITE, &info, &file);
    if (!writer) return {};
    // The encoder takes no more than a few blocks at once.
    constexpr std::size_t block = 8192;
    bool good = true;
    for (std::size_t at = 0; at < samples.size(); at += block) {
        const sf_count_t count = sf_count_t(std::min(block, samples.size() - at));
        good = sf_write_float(writer, samples.data() + at, count) == count && good;
    }
    return sf_close(writer) == 0 && good ? std::move(file.bytes) : std::string();
}

void PackSounds(PackJob& job) {
    for (const std::string& path : job.GetSources()) {
        std::vector<Recipe::Mistake> mistakes;
        Recipe recipe = Recipe::Read(job.Read(path).value_or(""), mistakes);
        for (const Recipe::Mistake& mistake : mistakes) job.Complain(path, mistake.line, mistake.text);
        if (!mistakes.empty()) continue;
        // Short sounds are played often and start at once; long ones are packed small.
        constexpr double shortest = 0.4;
        const bool isLong = recipe.length > shortest;
        std::string bytes =
            Encode(RenderSound(recipe), isLong ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16);
        if (bytes.empty()) job.Complain(path, 0, "the sound cannot be encoded");
        job.Add(std::filesystem::path(path).stem().string() + (isLong ? ".ogg" : ".wav"), std::move(bytes));
    }
}

const bool known =
    Packer::AddStep({.folder = "sounds",
                     .ending = ".txt",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("sounds", path); },
                     .pack = PackSounds});
}  // namespace
