#include "tools/packer/sounds/Recipe.h"

#include <gtest/gtest.h>

#include <cmath>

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
    for (std::size_t i = 8000; i < 30000; ++i) sum += samples[i * 2] * samples[(i + std::size_t(later)) * 2];
    return sum;
}
}  // namespace

TEST(RecipeTest, EveryPitchedWaveIsInTune) {
    constexpr int period = 63;  // samples of 700 hertz
    for (const char* wave : {"sine", "triangle", "saw", "square", "pluck", "bell"}) {
        std::vector<float> samples = Render(std::string("voice ") + wave + " sustain 1 low 3000\n 700 1\n");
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
    EXPECT_NEAR(double(loop.size()) / 2 / soundRate, 2, 0.001);
    EXPECT_GT(once.size(), loop.size());
    EXPECT_EQ(loudest(once, 0.4), 0);
    EXPECT_GT(loudest(loop, 0.4), 0.2f);
    EXPECT_NEAR(loudest(loop, 2), 0.7, 0.01);
}
