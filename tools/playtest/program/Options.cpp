/*
 * Turns the words of the command line into an Options. Read goes through them once: a switch
 * stands alone, another option takes the word after it, and one bare word becomes the path.
 * Numbers and choices are checked as they are read, so a bad one throws before a game has begun.
 * When an option with a value is repeated, the last one counts.
 */
#include "tools/playtest/program/Options.h"

#include <chrono>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"

namespace {
constexpr int smallestSide = 100, largestSide = 8192;  // pixels

// Both bounds are included. The text is parsed as 64 bits and compared before the cast, so
// 3000000000 is refused and not wrapped into an int.
int Number(std::string_view text, int least, int most = INT32_MAX) {
    const std::optional<std::int64_t> number = ParseInt(text);
    if (!number || *number < least || *number > most)
        throw PlayFailure(Format("\"{0}\" is no number from {1} to {2}", text, least, most));
    return int(*number);
}

// Exactly count parts or a PlayFailure, so callers can index the result without a check. The
// example is what the message shows as the right form.
std::vector<std::string_view> Parts(std::string_view text, char between, std::size_t count, std::string_view example) {
    std::vector<std::string_view> parts = Split(text, between);
    if (parts.size() != count) throw PlayFailure(Format("write \"{0}\" like {1}", text, example));
    return parts;
}

Language ReadLanguage(std::string_view text) {
    if (text == "cn") return Language::Chinese;
    if (text == "tw") return Language::ComplexTaiWan;
    if (text == "en") return Language::English;
    throw PlayFailure("the languages are en, cn and tw");
}

Res_Table::EquipType ReadWeapon(std::string_view text) {
    if (text == "sword") return Res_Table::EquipType::E_Sword;
    if (text == "bow") return Res_Table::EquipType::E_Bow;
    if (text == "staff") return Res_Table::EquipType::E_Rod;
    throw PlayFailure("the weapons are sword, bow and staff");
}

// Seconds from the start of 1970 to noon UTC of that day: 1970-01-02 gives 86400 + 43200 = 129600.
double NoonOf(std::string_view text) {
    using namespace std::chrono;
    const auto parts = Parts(text, '-', 3, "2026-01-20");
    const sys_days date = year(Number(parts[0], 1970, 2100)) / Number(parts[1], 1, 12) / Number(parts[2], 1, 31);
    return duration<double>(date.time_since_epoch() + hours(12)).count();
}

bool TakeSwitch(Options& options, std::string_view word) {
    // The pairs hold references into options, so setting field changes the caller's object
    // although the array is const.
    const std::pair<std::string_view, bool&> switches[] = {{"--guide", options.beginning.guide},
                                                           {"--log", options.log},
                                                           {"--liv", options.habits.playsLiv},
                                                           {"--fights", options.habits.tellsFights},
                                                           {"--unreached", options.unreached}};
    for (const auto& [name, field] : switches)
        if (name == word) return field = true;
    return false;
}

// Options that need a value; a new one without a value belongs in TakeSwitch. The data folder is
// made absolute, so its meaning no longer depends on the working directory.
void TakeValue(Options& options, std::string_view word, std::string_view value) {
    if (word == "--level")
        options.beginning.level = Number(value, 1);
    else if (word == "--seed")
        options.beginning.seed = std::uint64_t(Number(value, 0));
    else if (word == "--fps")
        options.beginning.setup.framesASecond = Number(value, 12);
    else if (word == "--presses")
        options.presses = Number(value, 1);
    else if (word == "--days")
        options.days = Number(value, 1);
    else if (word == "--weapon")
        options.habits.weapon = ReadWeapon(value);
    else if (word == "--data")
        options.beginning.setup.data = std::filesystem::absolute(value);
    else if (word == "--language")
        options.beginning.setup.language = ReadLanguage(value);
    else if (word == "--date")
        options.beginning.date = NoonOf(value);
    else if (word == "--also")
        options.also = value;
    else if (word == "--sound")
        options.sound = value;
    else if (word == "--only")
        options.only = value;
    else if (word == "--size") {
        // "750x1334" gives width 750 and height 1334; the order matters, and each side is checked
        // by itself.
        const auto sides = Parts(value, 'x', 2, "750x1334");
        options.beginning.setup.width = Number(sides[0], smallestSide, largestSide);
        options.beginning.setup.height = Number(sides[1], smallestSide, largestSide);
    } else
        throw PlayFailure(Format("there is no option {0}", word));
}
}  // namespace

Options Options::Read(std::span<char*> words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string_view word = words[i];
        // Switches are tried first, or "--guide steps.txt" would swallow the file name as a value.
        if (TakeSwitch(options, word)) continue;
        // The next word is taken as the value whatever it looks like, and ++i keeps the loop from
        // reading it again. An option at the very end has no value and is refused below, as is a
        // second bare word. A single "-" does not begin with "--" and so can be the path.
        if (word.starts_with("--") && i + 1 < words.size())
            TakeValue(options, word, words[++i]);
        else if (!word.starts_with("--") && options.path.empty())
            options.path = word;
        else
            throw PlayFailure(Format("{0} is not understood here", word));
    }
    return options;
}
