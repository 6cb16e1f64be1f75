/*
 * Weighs every channel with filters that follow the ear, adds up the squares in steps of a
 * hundredth of a second, and turns means of them into decibels. The whole uses the sum of all
 * steps; the strongest slides a window of twenty steps over them. Filters remember earlier
 * samples, so each channel gets fresh ones.
 */
#include "tools/packer/sounds/Loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace {
constexpr double window = 0.2, step = 0.01;  // seconds
constexpr double smallestHeard = 250;        // hertz, on a small speaker
constexpr double silence = 1e-10;            // of the mean square

// A filter of two samples' memory.
struct Filter {
    // The b weigh what comes in, the a what went out; `first` and `second` carry over to the next
    // samples, so calls have to follow the order of the samples.
    double b0, b1, b2, a1, a2;
    double first = 0, second = 0;
    double Next(double in) {
        const double out = b0 * in + first;
        first = b1 * in - a1 * out + second;
        second = b2 * in - a2 * out;
        return out;
    }
};

// What lies above `hertz` is louder by so many decibels: a head in the way of the sound.
Filter Shelf(double hertz, double decibels, double quality, int rate) {
    const double k = std::tan(std::numbers::pi * hertz / rate), high = std::pow(10, decibels / 20);
    const double middle = std::pow(high, 0.4996667741545416), all = 1 + k / quality + k * k;
    return {(high + middle * k / quality + k * k) / all, 2 * (k * k - high) / all,
            (high - middle * k / quality + k * k) / all, 2 * (k * k - 1) / all, (1 - k / quality + k * k) / all};
}

// With `isUnity` the highest tones pass unchanged; without it they come out louder by the factor
// `all`.
Filter HighPass(double hertz, double quality, int rate, bool isUnity) {
    const double k = std::tan(std::numbers::pi * hertz / rate), all = 1 + k / quality + k * k;
    const double gain = isUnity ? 1 / all : 1;
    return {gain, -2 * gain, gain, 2 * (k * k - 1) / all, (1 - k / quality + k * k) / all};
}

// The floor keeps the logarithm from zero: silence gives -100.691.
double ToLufs(double meanSquare) { return -0.691 + 10 * std::log10(std::max(meanSquare, silence)); }
}  // namespace

double DecibelsOf(double height) { return 20 * std::log10(std::max(height, std::sqrt(silence))); }

Loudness Loudness::Of(std::span<const float> samples, int channels, int rate, bool smallSpeaker) {
    const std::size_t sides = std::size_t(channels), frames = samples.size() / sides;
    const std::size_t perStep = std::size_t(step * rate), stepsOfWindow = std::size_t(std::lround(window / step));
    std::vector<double> steps(frames / perStep + 1);  // the squares in each
    for (std::size_t side = 0; side < sides; ++side) {
        Filter head = Shelf(1681.974450955533, 3.999843853973347, 0.7071752369554196, rate);
        Filter ear = HighPass(38.13547087602444, 0.5003270373238773, rate, false);
        Filter speaker[] = {HighPass(smallestHeard, std::numbers::sqrt2 / 2, rate, true),
                            HighPass(smallestHeard, std::numbers::sqrt2 / 2, rate, true)};
        for (std::size_t i = 0; i < frames; ++i) {
            double heard = ear.Next(head.Next(samples[i * sides + side]));
            if (smallSpeaker) heard = speaker[1].Next(speaker[0].Next(heard));
            // Channels add up and are not averaged, so the same tone on two sides is 3 decibels
            // louder than on one.
            steps[i / perStep] += heard * heard;
        }
    }
    double all = 0, running = 0, most = 0;
    for (std::size_t i = 0; i < steps.size(); ++i) {
        all += steps[i];
        running += steps[i] - (i >= stepsOfWindow ? steps[i - stepsOfWindow] : 0);
        most = std::max(most, running);
    }
    // A sound shorter than the window is still divided by all of it: a tenth of a second counts
    // half.
    return {ToLufs(all / double(std::max<std::size_t>(frames, 1))), ToLufs(most / double(perStep * stepsOfWindow))};
}
