#include <cmath>
#include <numbers>

#include "tools/packer/sounds/Recipe.h"

namespace {
constexpr double turn = 2 * std::numbers::pi;

// The same noise at every rendering.
class Noise {
public:
    double Next() {
        state = state * 6364136223846793005ull + 1442695040888963407ull;
        return double(std::int32_t(state >> 32)) / 2147483648.0;
    }

private:
    std::uint64_t state = 1;
};

// One note's samples, one after the other.
class Tone {
public:
    Tone(const RecipeVoice& voice, const RecipeNote& note) : voice(voice), note(note) {
        if (voice.wave != "pluck") return;
        string.resize(std::size_t(soundRate / std::max(20.0, note.from)) + 1);
        for (double& sample : string) sample = noise.Next();
        stringStep = (double(string.size()) - 0.5) * note.from / soundRate;
    }

    double Next(double time) {
        double share = note.length > 0 ? std::min(1.0, time / note.length) : 0;
        double pitch = note.from > 0 ? note.from * std::pow(note.to / note.from, share) : 0;
        pitch *= 1 + voice.vibrato * std::sin(turn * 5.5 * time);
        phase += pitch / soundRate;
        double sample = Wave(phase, time);
        if (voice.detune > 0) sample = (sample + Wave(phase * (1 + voice.detune), time)) / 2;
        return Damp(sample) * Envelope(time);
    }

    double GetLength() const { return note.length + voice.release; }

private:
    double Wave(double at, double time) {
        const double part = at - std::floor(at);
        if (voice.wave == "sine") return std::sin(turn * part);
        if (voice.wave == "triangle") return 4 * std::abs(part - 0.5) - 1;
        if (voice.wave == "saw") return 2 * part - 1;
        if (voice.wave == "square") return part < 0.5 ? 0.8 : -0.8;
        if (voice.wave == "noise") return noise.Next();
        if (voice.wave == "bell") return std::sin(turn * at + 2.2 * std::exp(-4 * time) * std::sin(turn * at * 3.5));
        return Pluck();
    }

    // A string that was set swinging at random loses its high parts first. It runs a little faster or slower than the
    // samples, since its length is whole.
    double Pluck() {
        for (stringTime += stringStep; stringTime >= 1; --stringTime) {
            double& here = string[place];
            place = (place + 1) % string.size();
            before = std::exchange(now, here);
            here = 0.4985 * (here + string[place]);
        }
        return before + (now - before) * stringTime;
    }

    double Damp(double sample) {
        lowPart += (sample - lowPart) * (1 - std::exp(-turn * voice.low / soundRate));
        if (voice.high <= 0) return lowPart;
        highPart += (lowPart - highPart) * (1 - std::exp(-turn * voice.high / soundRate));
        return lowPart - highPart;
    }

    double Envelope(double time) const {
        double level = time < voice.attack
                           ? time / voice.attack
                           : voice.sustain + (1 - voice.sustain) *
                                                 std::exp(-3 * (time - voice.attack) / std::max(0.001, voice.decay));
        if (time <= note.length) return level;
        return level * std::max(0.0, 1 - (time - note.length) / std::max(0.001, voice.release));
    }

    const RecipeVoice& voice;
    const RecipeNote& note;
    Noise noise;
    std::vector<double> string;
    std::size_t place = 0;
    double stringStep = 1, stringTime = 0, before = 0, now = 0;
    double phase = 0, lowPart = 0, highPart = 0;
};

struct Mix {
    std::vector<double> sides[2];
    bool loop = false;
    void Add(std::size_t at, double left, double right) {
        if (at >= sides[0].size()) {
            if (!loop) return;
            at %= sides[0].size();
        }
        sides[0][at] += left;
        sides[1][at] += right;
    }
};

void Play(const RecipeVoice& voice, Mix& mix) {
    const double left = voice.volume * std::sqrt((1 - voice.pan) / 2),
                 right = voice.volume * std::sqrt((1 + voice.pan) / 2);
    for (const RecipeNote& note : voice.notes) {
        Tone tone(voice, note);
        const std::size_t start = std::size_t(note.start * soundRate),
                          count = std::size_t(tone.GetLength() * soundRate);
        for (std::size_t i = 0; i < count; ++i) {
            const double sample = tone.Next(double(i) / soundRate);
            mix.Add(start + i, sample * left, sample * right);
        }
    }
}

// Echoes at times that share no rhythm, each fed back into itself.
void AddRoom(Mix& mix, double amount) {
    constexpr int delays[2][4] = {{1557, 1617, 1491, 1422}, {1580, 1640, 1514, 1445}};
    constexpr double feedback = 0.82;
    for (int side = 0; side < 2; ++side) {
        std::vector<double>& dry = mix.sides[side];
        std::vector<double> wet(dry.size());
        for (int delay : delays[side]) {
            std::vector<double> line(std::size_t(delay) * 2);
            std::size_t place = 0;
            // A loop is sent through twice, so that its beginning holds the echo of its end.
            for (int round = mix.loop ? 0 : 1; round < 2; ++round)
                for (std::size_t i = 0; i < dry.size(); ++i, place = (place + 1) % line.size()) {
                    if (round == 1) wet[i] += line[place] / 4;
                    line[place] = dry[i] + line[place] * feedback;
                }
        }
        for (std::size_t i = 0; i < dry.size(); ++i) dry[i] += wet[i] * amount;
    }
}
}  // namespace

std::vector<float> RenderSound(const Recipe& recipe) {
    double tail = 0;
    for (const RecipeVoice& voice : recipe.voices) tail = std::max(tail, voice.release);
    if (recipe.loop)
        tail = 0;
    else if (recipe.room > 0)
        tail += 0.6;
    const std::size_t frames = std::size_t((recipe.length + tail) * soundRate) + 1;
    Mix mix{{std::vector<double>(frames), std::vector<double>(frames)}, recipe.loop};
    for (const RecipeVoice& voice : recipe.voices) Play(voice, mix);
    if (recipe.room > 0) AddRoom(mix, recipe.room);
    double peak = 1e-6;
    for (const std::vector<double>& side : mix.sides)
        for (double sample : side) peak = std::max(peak, std::abs(sample));
    std::vector<float> samples(frames * 2);
    for (std::size_t i = 0; i < frames; ++i)
        for (std::size_t side = 0; side < 2; ++side)
            samples[i * 2 + side] = float(mix.sides[side][i] / peak * recipe.loud);
    return samples;
}
