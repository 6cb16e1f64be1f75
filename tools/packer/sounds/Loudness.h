#pragma once
// How loud a sound is to ears, which hear little of a rumble and much of a hiss: LUFS, as broadcasters measure it.
#include <span>

struct Loudness {
    double whole = 0;      // the mean of it all
    double strongest = 0;  // its strongest fifth of a second
    // Samples within -1 and 1, the channels in turn. A small speaker leaves out all below 250 hertz.
    static Loudness Of(std::span<const float> samples, int channels, int rate, bool smallSpeaker = false);
};

double DecibelsOf(double height);  // of a wave, 1 being full scale
