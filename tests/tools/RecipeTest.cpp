/*
 * Renders short recipes and measures the pitch, length, loudness and decay of the result. Render
 * also expects the recipe to be free of mistakes. Left and right alternate in the samples of a
 * sound without a place, so the helpers and tests read the left side at even indexes.
 */
#include "tools/packer/sounds/Recipe.h"

#include <gtest/gtest.h>

#include <cmath>
#include <complex>
#include <numbers>

#include "tools/packer/sounds/Loudness.h"

namespace {
std::vector<float> Render(std::string_view text) {
    std::vector<Recipe::Mistake> mistakes;
    Recipe recipe = Recipe::Read(text, mistakes);
    EXPECT_TRUE(mistakes.empty());
    return RenderSound(recipe);
}

// How well the left side agrees with itself so many samples later.
double Agreement(const std::vector<float>& samples, int later) {
    double sum = 0;
    // Leaves out the first 8000 samples, where the onset lies, and needs a sound that lasts beyond
    // sample 30000 + later on each side.
    for (std::size_t i = 8000; i < 30000; ++i) sum += samples[i * 2] * samples[(i + std::size_t(later)) * 2];
    return sum;
}

// How high one pitch stands in the left side, 1 for a full wave.
double ShareOf(double hertz, const std::vector<float>& samples, double seconds) {
    const std::size_t count = std::size_t(seconds * soundRate);
    std::complex<double> sum = 0;
    for (std::size_t i = 0; i < count; ++i)
        sum += double(samples[i * 2]) * std::polar(1.0, 2 * std::numbers::pi * hertz * double(i) / soundRate);
    // A real wave puts half its height on the pitch and half on the negative pitch, so the sum is
    // doubled to give 1 for a full wave.
    return 2 * std::abs(sum) / double(count);
}
}  // namespace

TEST(RecipeTest, EveryPitchedWaveIsInTune) {
    constexpr int period = 63;  // samples of 700 hertz
    for (const char* wave : {"sine", "triangle", "saw", "square", "pluck", "bell"}) {
        std::vector<float> samples = Render(std::string("voice ") + wave + " sustain 1 low 3000\n 700 1\n");
        // One sample less or more would be a pitch of about 711 or 689 hertz.
        for (int other : {period - 1, period + 1})
            EXPECT_GT(Agreement(samples, period), Agreement(samples, other)) << wave;
    }
}

TEST(RecipeTest, ALoopIsAsLongAsItsBeatsAndBeginsWithItsEcho) {
    constexpr const char* notes = "tempo 120\nvoice sine attack 0.001 release 0.5 sustain 1\n . 1  A4 1\n repeat 2\n";
    std::vector<float> once = Render(notes), loop = Render(std::string("loop\n") + notes);
    auto loudest = [](const std::vector<float>& samples, double seconds) {
        return *std::max_element(samples.begin(), samples.begin() + std::ptrdiff_t(seconds * soundRate * 2));
    };
    // At tempo 120 the rest and the note take half a second each, which repeated makes 2 seconds.
    // The plain sound is longer, as its release rings on past the last beat. The loop carries that
    // release over to its beginning, so its opening rest is not silent.
    EXPECT_NEAR(double(loop.size()) / 2 / soundRate, 2, 0.001);
    EXPECT_GT(once.size(), loop.size());
    EXPECT_EQ(loudest(once, 0.4), 0);
    EXPECT_GT(loudest(loop, 0.4), loudest(loop, 2) / 4);
}

TEST(RecipeTest, LoudnessIsWhatBroadcastersMeasure) {
    std::vector<float> samples;
    for (int i = 0; i < soundRate; ++i) samples.push_back(float(std::sin(2 * std::numbers::pi * 997 * i / soundRate)));
    EXPECT_NEAR(Loudness::Of(samples, 1, soundRate).whole, -3.01, 0.05);  // as their standard says of this tone
    EXPECT_NEAR(Loudness::Of(samples, 1, soundRate).strongest, -3.01, 0.1);
    EXPECT_NEAR(Loudness::Of(samples, 1, soundRate, true).whole, -3.01, 0.1);
    samples = Render("voice sine sustain 1\n 60 1\n");
    // With the flag low tones count far less: 60 hertz drops by more than 20, while the tone of
    // 997 above keeps its value.
    EXPECT_LT(Loudness::Of(samples, 2, soundRate, true).whole, Loudness::Of(samples, 2, soundRate).whole - 20);
}

TEST(RecipeTest, ASoundIsAsLoudAsItsRecipeAsksAndHasOneChannelWhenItHasAPlace) {
    constexpr const char* notes = "voice triangle\n 500 0.1  . 0.5\n";
    for (const char* words : {"loud -18\n", "loud -18\nplaced\n", "loud -18\nloop\n"}) {
        std::vector<Recipe::Mistake> mistakes;
        const Recipe recipe = Recipe::Read(std::string(words) + notes, mistakes);
        const Loudness loudness = Loudness::Of(RenderSound(recipe), recipe.GetChannels(), soundRate);
        // A sound that plays once goes by its strongest stretch, since the long rest after the
        // note would pull an average down. A loop goes by the whole.
        EXPECT_NEAR(recipe.loop ? loudness.whole : loudness.strongest, -18, 0.01) << words;
        EXPECT_EQ(recipe.GetChannels(), recipe.placed ? 1 : 2);
    }
}

TEST(RecipeTest, AStruckBellIsMoreItsNoteThanClatter) {
    const std::vector<float> samples = Render("voice bell decay 0.5\n 1046.5 0.2\n");
    double square = 0;
    for (int i = 0; i < soundRate / 20; ++i) square += samples[std::size_t(i) * 2] * samples[std::size_t(i) * 2];
    const double note = ShareOf(1046.5, samples, 0.05);
    // A sine of height h has a mean square of h * h / 2, so the note must hold over 40 % of the
    // power in the first twentieth of a second.
    EXPECT_GT(note * note / 2, 0.4 * square / (soundRate / 20));
}

TEST(RecipeTest, AKnockInAHallRingsOutAndDoesNotKnockAgain) {
    const std::vector<float> samples = Render("room 1\nvoice noise decay 0.004 sustain 0 release 0\n 100 0.005\n");
    constexpr double window = 0.02;
    std::vector<double> squares;
    for (double time = 0.06; time < 0.6; time += window) {
        double& sum = squares.emplace_back();
        for (int i = 0; i < int(window * soundRate); ++i) {
            const float sample = samples[std::size_t(time * soundRate + i) * 2];
            sum += sample * sample;
        }
    }
    for (std::size_t i = 1; i < squares.size(); ++i) {
        // Each window of 20 milliseconds must keep more than a sixth of the energy before it, or
        // the echo has a gap, and less than three times as much, or something strikes again.
        EXPECT_GT(squares[i], squares[i - 1] / 6) << i;
        EXPECT_LT(squares[i], squares[i - 1] * 3) << i;
    }
}
