/*
 * Reads a sound's recipe, a text of rows, into voices with timed notes. RecipeReader does all its
 * work in the constructor: a row is cut into words, its first word picks what to do, and `now`
 * moves along the current voice as notes are added. Mistakes are gathered with their line and
 * reading goes on with the next row, so one run can report many.
 */
#include "tools/packer/sounds/Recipe.h"

#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"

namespace {
struct Setting {
    std::string_view name;
    double RecipeVoice::*field;
};
constexpr Setting settings[] = {
    {"volume", &RecipeVoice::volume}, {"pan", &RecipeVoice::pan},         {"attack", &RecipeVoice::attack},
    {"decay", &RecipeVoice::decay},   {"sustain", &RecipeVoice::sustain}, {"release", &RecipeVoice::release},
    {"low", &RecipeVoice::low},       {"high", &RecipeVoice::high},       {"vibrato", &RecipeVoice::vibrato},
    {"detune", &RecipeVoice::detune},
};
constexpr std::string_view waves[] = {"sine", "triangle", "saw", "square", "noise", "pluck", "bell"};

// "A4" is 440 hertz, "F#3" and "Bb3" are half tones; plain numbers are hertz. Negative when it is none of them.
double ReadPitch(std::string_view text) {
    if (auto hertz = ParseNumber(text)) return *hertz;
    // A letter's position counts half tones above C: D is 2, F is 5, A is 9. The blanks stand for
    // the black keys.
    constexpr std::string_view letters = "C D EF G A B";
    std::size_t tone = text.empty() || text[0] == ' ' ? letters.npos : letters.find(text[0]);
    if (tone == letters.npos) return -1;
    text.remove_prefix(1);
    int half = 0;
    if (StartsWith(text, "#")) half = 1;
    if (StartsWith(text, "b")) half = -1;
    if (half != 0) text.remove_prefix(1);
    auto octave = ParseInt(text);
    // A is 9 and octave 4 the base, so "A4" has exponent 0. "F#3" gives (5 + 1 - 9) / 12 + 3 - 4 =
    // -1.25 and about 185 hertz.
    return octave ? 440 * std::exp2((double(tone) + half - 9) / 12 + double(*octave) - 4) : -1;
}

class RecipeReader {
public:
    RecipeReader(std::string_view text, std::vector<Recipe::Mistake>& mistakes) : mistakes(mistakes) {
        for (std::string_view row : Split(text, '\n')) {
            ++line;
            std::size_t remark = row.find("# ");  // "F#3" is a note
            words = Split(Trim(row.substr(0, remark)), ' ');
            std::erase(words, "");
            if (!words.empty() && words[0] != "#") ReadLine();
        }
        // The end of the last note sets the length; rests are not stored, so those at the end add
        // nothing.
        for (const RecipeVoice& voice : recipe.voices)
            for (const RecipeNote& note : voice.notes)
                recipe.length = std::max(recipe.length, note.start + note.length);
        if (recipe.length <= 0) Complain("a sound has at least one note");
    }
    Recipe recipe;

private:
    void Complain(std::string text) { mistakes.push_back({line, std::move(text)}); }

    void ReadLine() {
        if (words[0] == "voice") return ReadVoice();
        if (words[0] == "loop") return void(recipe.loop = true);
        if (words[0] == "placed") return void(recipe.placed = true);
        // Seconds to a beat: 120 gives 0.5. It counts only for notes further down, and the floor
        // of 1 prevents a division by zero.
        if (words[0] == "tempo") return void(beat = 60 / std::max(1.0, NumberAt(1)));
        if (words[0] == "room") return void(recipe.room = NumberAt(1));
        if (words[0] == "loud") return void(recipe.loud = NumberAt(1));
        if (recipe.voices.empty()) return Complain("notes need a voice before them");
        if (words[0] == "repeat") return Repeat(int(NumberAt(1)));
        if (words.size() % 2) return Complain("each note has a length");
        for (std::size_t i = 0; i < words.size(); i += 2) ReadNote(words[i], NumberAt(i + 1) * beat);
    }

    // Complains about a missing or unreadable word and gives 0, so that the caller can go on.
    double NumberAt(std::size_t index) {
        auto number = index < words.size() ? ParseNumber(words[index]) : std::nullopt;
        if (!number) Complain(Format("word {0} has to be a number", index + 1));
        return number.value_or(0);
    }

    void ReadVoice() {
        RecipeVoice voice;
        voice.wave = words.size() > 1 ? words[1] : "";
        if (std::find(std::begin(waves), std::end(waves), voice.wave) == std::end(waves))
            Complain(Format("there is no wave \"{0}\"", voice.wave));
        for (std::size_t i = 2; i < words.size(); i += 2) {
            auto known = std::find_if(std::begin(settings), std::end(settings),
                                      [&](const Setting& setting) { return setting.name == words[i]; });
            if (known == std::end(settings)) return Complain(Format("a voice has no {0}", words[i]));
            voice.*known->field = NumberAt(i + 1);
        }
        recipe.voices.push_back(std::move(voice));
        // Each voice starts at the beginning, so voices sound together.
        now = 0;
    }

    // "A4+C5" starts both at once, "A4>C5" is one note with two ends, and without ">" both ends
    // are the same. Time moves on once for the whole chord, also for a rest.
    void ReadNote(std::string_view pitches, double length) {
        for (std::string_view pitch : Split(pitches, '+')) {
            if (pitch == ".") continue;
            std::vector<std::string_view> ends = Split(pitch, '>');
            RecipeNote note{ReadPitch(ends.front()), ReadPitch(ends.back()), now, length};
            if (note.from < 0 || note.to < 0) return Complain(Format("\"{0}\" is no note", pitch));
            recipe.voices.back().notes.push_back(note);
        }
        now += length;
    }

    // Repeats all the voice has so far, rests included, and `times` counts the first playing: with
    // `now` at 2, 3 adds copies at 2 and 4 and leaves `now` at 6.
    void Repeat(int times) {
        std::vector<RecipeNote>& notes = recipe.voices.back().notes;
        // A copy, because adding to `notes` while walking through it would break the walk.
        const std::vector<RecipeNote> once = notes;
        const double length = now;
        for (; times > 1; --times, now += length)
            for (RecipeNote note : once) {
                note.start += now;
                notes.push_back(note);
            }
    }

    std::vector<Recipe::Mistake>& mistakes;
    std::vector<std::string_view> words;
    int line = 0;
    double beat = 1, now = 0;
};
}  // namespace

Recipe Recipe::Read(std::string_view text, std::vector<Mistake>& mistakes) {
    return std::move(RecipeReader(text, mistakes).recipe);
}
