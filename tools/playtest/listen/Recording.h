#pragma once
// What the player would hear from now on, written to a file. Begin it before the game: it takes the place of the
// machine's sound device, and what plays already falls silent.
//
//     Recording sound("fight.wav");
#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

class Recording {
public:
    explicit Recording(const std::filesystem::path& file = {});  // without one only the samples of TakeSamples remain
    ~Recording();
    Recording(const Recording&) = delete;

    std::vector<float> TakeSamples();  // since the last call; left and right in turn

private:
    std::shared_ptr<void> file;
    std::vector<float> samples;
};
