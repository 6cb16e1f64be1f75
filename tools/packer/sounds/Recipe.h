#pragma once
// A sound written as text: voices that play notes side by side.
//
//     tempo 96                         lengths are beats; without it they are seconds
//     loop                             what rings on after the end is heard at the beginning
//     room 0.3                         echo of a hall, 0 to 1
//     loud -20                         LUFS: of a loop the whole, else its strongest fifth of a second
//     placed                           it is heard from where it happens, and has one channel
//     voice pluck volume 0.4 pan -0.3 decay 1.2
//         C4 1  E4 1  G4+B4 2  . 1     notes with their length, "+" for chords, "." for silence
//         880>220 0.1                  a slide, in hertz
//         repeat 4                     all notes of the voice up to here, so many times in all
#include <string>
#include <string_view>
#include <vector>

struct RecipeNote {
    double from = 0, to = 0;       // hertz
    double start = 0, length = 0;  // seconds
};

struct RecipeVoice {
    std::string wave;  // sine, triangle, saw, square, noise, pluck or bell
    double volume = 0.5, pan = 0;
    double attack = 0.005, decay = 0.15, sustain = 0.6, release = 0.08;  // seconds, and the share that is held
    double low = 20000, high = 0;                                        // what is above or below, in hertz, is damped
    double vibrato = 0, detune = 0;                                      // shares of the pitch
    std::vector<RecipeNote> notes;
};

struct Recipe {
    std::vector<RecipeVoice> voices;
    double length = 0;  // seconds to the end of the last note
    double room = 0, loud = -20;
    bool loop = false, placed = false;
    int GetChannels() const { return placed ? 1 : 2; }

    struct Mistake {
        int line;
        std::string text;
    };
    static Recipe Read(std::string_view text, std::vector<Mistake>& mistakes);
};

constexpr int soundRate = 44100;
// The channels in turn. A sound that cannot be as loud as it should within -1 and 1 goes beyond them.
std::vector<float> RenderSound(const Recipe& recipe);
