#include <cmath>
#include <map>
#include <numbers>

#include "tools/packer/sounds/Loudness.h"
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

// What shrinks by the same share with every sample.
class Fading {
public:
    explicit Fading(double perSecond) : share(std::exp(-perSecond / soundRate)) {}
    double Next() { return std::exchange(now, now * share); }

private:
    double share, now = 1;
};

// One note's samples, one after the other.
class Tone {
public:
    Tone(const RecipeVoice& voice, const RecipeNote& note)
        : voice(voice),
          note(note),
          wave(WaveOf(voice.wave)),
          pitch(note.from),
          slide(note.from > 0 ? std::pow(note.to / note.from, 1 / std::max(1.0, note.length * soundRate)) : 1),
          decay(3 / std::max(0.001, voice.decay)),
          lowShare(1 - std::exp(-turn * voice.low / soundRate)),
          highShare(1 - std::exp(-turn * voice.high / soundRate)) {
        if (wave != &Tone::Pluck) return;
        string.resize(std::size_t(soundRate / std::max(20.0, note.from)) + 1);
        double mean = 0;
        for (double& sample : string) mean += (sample = noise.Next()) / double(string.size());
        for (double& sample : string) sample -= mean;  // or its beginning would thump
        stringStep = (double(string.size()) - 0.5) * note.from / soundRate;
    }

    double Next(double time) {
        double now = pitch;
        if (time < note.length) pitch *= slide;
        if (voice.vibrato > 0) now *= 1 + voice.vibrato * std::sin(turn * 5.5 * time);
        phase += now / soundRate;
        strike = struck.Next();
        double sample = (this->*wave)(phase);
        if (voice.detune > 0) sample = (sample + (this->*wave)(phase * (1 + voice.detune))) / 2;
        return Damp(sample) * Envelope(time);
    }

    double GetLength() const { return note.length + voice.release; }

private:
    using Wave = double (Tone::*)(double at);
    static Wave WaveOf(std::string_view name) {
        if (name == "sine") return &Tone::Sine;
        if (name == "triangle") return &Tone::Triangle;
        if (name == "saw") return &Tone::Saw;
        if (name == "square") return &Tone::Square;
        if (name == "noise") return &Tone::Hiss;
        if (name == "bell") return &Tone::Bell;
        return &Tone::Pluck;
    }
    static double Part(double at) { return at - std::floor(at); }
    double Sine(double at) { return std::sin(turn * Part(at)); }
    double Triangle(double at) { return 4 * std::abs(Part(at) - 0.5) - 1; }
    double Saw(double at) { return 2 * Part(at) - 1; }
    double Square(double at) { return Part(at) < 0.5 ? 0.8 : -0.8; }
    double Hiss(double) { return noise.Next(); }
    // Its overtones are strong when it is struck; more than this would drown the note itself.
    double Bell(double at) { return std::sin(turn * at + strike * std::sin(turn * at * 3.5)); }

    // A string that was set swinging at random loses its high parts first. It runs a little faster or slower than the
    // samples, since its length is whole.
    double Pluck(double) {
        for (stringTime += stringStep; stringTime >= 1; --stringTime) {
            double& here = string[place];
            if (++place == string.size()) place = 0;
            before = std::exchange(now, here);
            here = 0.4985 * (here + string[place]);
        }
        return before + (now - before) * stringTime;
    }

    double Damp(double sample) {
        lowPart += (sample - lowPart) * lowShare;
        if (voice.high <= 0) return lowPart;
        highPart += (lowPart - highPart) * highShare;
        return lowPart - highPart;
    }

    double Envelope(double time) {
        const double level =
            time < voice.attack ? time / voice.attack : voice.sustain + (1 - voice.sustain) * decay.Next();
        if (time <= note.length) return level;
        return level * std::max(0.0, 1 - (time - note.length) / std::max(0.001, voice.release));
    }

    const RecipeVoice& voice;
    const RecipeNote& note;
    Wave wave;
    double pitch, slide;
    Fading decay, struck{4};
    double lowShare, highShare;
    Noise noise;
    std::vector<double> string;
    std::size_t place = 0;
    double stringStep = 1, stringTime = 0, before = 0, now = 0;
    double phase = 0, strike = 1, lowPart = 0, highPart = 0;
};

struct Mix {
    std::vector<std::vector<double>> sides;
    bool loop = false;
    void Add(std::size_t at, const std::vector<double>& samples, double left, double right) {
        std::vector<double>& first = sides.front();
        for (const double sample : samples) {
            if (at >= first.size()) {
                if (!loop) return;
                at %= first.size();
            }
            first[at] += sample * left;
            if (sides.size() > 1) sides[1][at] += sample * right;
            ++at;
        }
    }
};

std::vector<double> PlayNote(const RecipeVoice& voice, const RecipeNote& note) {
    Tone tone(voice, note);
    std::vector<double> samples(std::size_t(tone.GetLength() * soundRate));
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = tone.Next(double(i) / soundRate);
    return samples;
}

// The same note sounds the same each time: a piece has hundreds of notes, and few that differ.
void Play(const RecipeVoice& voice, Mix& mix) {
    const double left = voice.volume * std::sqrt((1 - voice.pan) / 2),
                 right = voice.volume * std::sqrt((1 + voice.pan) / 2);
    std::map<std::array<double, 3>, std::vector<double>> played;
    for (const RecipeNote& note : voice.notes) {
        std::vector<double>& samples = played[{note.from, note.to, note.length}];
        if (samples.empty()) samples = PlayNote(voice, note);
        mix.Add(std::size_t(note.start * soundRate), samples, left, right);
    }
}

// A line of samples that come out again as many later as it is long.
class Delay {
public:
    explicit Delay(int length) : line(std::size_t(length)) {}
    double& Next() {
        if (++place >= line.size()) place = 0;
        return line[place];
    }

private:
    std::vector<double> line;
    std::size_t place = 0;
};

// Echoes at times that share no rhythm, each fed back into itself; what they make together is then smeared, so that a
// knock rings out and does not knock again.
class Room {
public:
    explicit Room(int longer) {
        for (const int length : {1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617}) echoes.emplace_back(length + longer);
        for (const int length : {556, 441, 341, 225}) smears.emplace_back(length + longer);
    }
    double Next(double dry) {
        constexpr double feedback = 0.82, smear = 0.5;
        double wet = 0;
        for (Delay& echo : echoes) {
            double& held = echo.Next();
            wet += held / double(echoes.size());
            held = dry + held * feedback;
        }
        for (Delay& delay : smears) {
            double& held = delay.Next();
            const double in = wet + held * smear;
            wet = held - in * smear;
            held = in;
        }
        return wet;
    }

private:
    std::vector<Delay> echoes, smears;
};

void AddRoom(Mix& mix, double amount) {
    constexpr int aside = 23;  // samples by which the right side's echoes are later
    int longer = 0;
    for (std::vector<double>& side : mix.sides) {
        Room room(std::exchange(longer, aside));
        // A loop is sent through twice, so that its beginning holds the echo of its end.
        if (mix.loop)
            for (const double sample : side) room.Next(sample);
        for (double& sample : side) sample += room.Next(sample) * amount;
    }
}
}  // namespace

std::vector<float> RenderSound(const Recipe& recipe) {
    double tail = 0;
    for (const RecipeVoice& voice : recipe.voices) tail = std::max(tail, voice.release);
    if (recipe.loop)
        tail = 0;
    else if (recipe.room > 0)
        tail += 1;
    const std::size_t frames = std::size_t((recipe.length + tail) * soundRate) + 1;
    const std::size_t channels = std::size_t(recipe.GetChannels());
    Mix mix{std::vector(channels, std::vector<double>(frames)), recipe.loop};
    for (const RecipeVoice& voice : recipe.voices) Play(voice, mix);
    if (recipe.room > 0) AddRoom(mix, recipe.room);
    std::vector<float> samples(frames * channels);
    for (std::size_t i = 0; i < frames; ++i)
        for (std::size_t side = 0; side < channels; ++side) samples[i * channels + side] = float(mix.sides[side][i]);
    const Loudness loudness = Loudness::Of(samples, int(channels), soundRate);
    const double missing = recipe.loud - (recipe.loop ? loudness.whole : loudness.strongest);
    for (float& sample : samples) sample *= float(std::pow(10, missing / 20));
    return samples;
}
