/*
 * Takes over the sound device on construction and passes what is heard either to a WAV file or to
 * a buffer that TakeSamples empties.
 */
#include "tools/playtest/listen/Recording.h"

#include <sndfile.h>

#include "engine/sound/SoundDevice.h"
#include "tools/playtest/play/Session.h"

Recording::Recording(const std::filesystem::path& path) {
    if (!path.empty()) {
        SF_INFO info{0, SoundDevice::recordedRate, 2, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 0, 0};
        SNDFILE* opened = sf_open(path.c_str(), SFM_WRITE, &info);
        if (!opened) throw PlayFailure(Format("{0} cannot be written", path.string()));
        // Without clipping, libsndfile lets samples beyond full scale wrap around when it turns
        // them into 16 bits.
        sf_command(opened, SFC_SET_CLIPPING, nullptr, SF_TRUE);
        file = {opened, sf_close};
    }
    // The callback keeps this object's address, so the recording must stay in place until its
    // destructor closes the device.
    const bool records = SoundDevice::Record([this](std::span<const float> heard) {
        if (file)
            sf_write_float(static_cast<SNDFILE*>(file.get()), heard.data(), sf_count_t(heard.size()));
        else
            samples.insert(samples.end(), heard.begin(), heard.end());
    });
    if (!records) throw PlayFailure("the sound library cannot record");
}

Recording::~Recording() { SoundDevice::Close(); }

std::vector<float> Recording::TakeSamples() { return std::exchange(samples, {}); }
