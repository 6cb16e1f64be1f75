/*
 * Measures loudness in two ways. CheckSounds loads each sound that has a recipe and compares it
 * with the loudness asked for, then compares a blow with its swish as small speakers play them.
 * CheckFight records a whole playthrough, first on the road and then against a boss, and holds
 * both stretches to the same limits. Failed measurements are marked in the printed table and make
 * the answer false, while a game that cannot get there throws.
 */
#include "tools/playtest/listen/SoundCheck.h"

#include <cstdio>
#include <map>
#include <ostream>
#include <set>

#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Monster.h"
#include "game/player/CNetSys.h"
#include "tools/packer/sounds/Loudness.h"
#include "tools/packer/sounds/Recipe.h"
#include "tools/playtest/listen/Recording.h"
#include "twins/maps.h"

namespace {
constexpr double allowance = 1.5;  // decibels beside the aim
constexpr double fightSeconds = 60, arrivalSeconds = 10, longestWay = 5 * 60;
constexpr double softestFight = -23, loudestFight = -19.5;  // LUFS; an hour keeps half a decibel further inside
constexpr const char *blow = "battle/hit", *swish = "battle/sword";

struct Heard {
    double loudness, onSmallSpeaker, peak;
};

float PeakOf(std::span<const float> samples) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

// A loop is judged by its loudness as a whole, a single sound by its strongest moment, since its
// fading end would pull the average down.
Heard Measure(const std::shared_ptr<Sound>& sound, bool isLoop) {
    std::vector<float> samples;
    // Samples are scaled so that the highest 16-bit value becomes 1, which is 0 decibels; a sound
    // that reaches it fails the demand for a peak below zero.
    for (const std::int16_t sample : SoundReader(sound).Read(sound->GetLength()))
        samples.push_back(float(sample) / float(INT16_MAX));
    const auto loudness = [&](bool smallSpeaker) {
        const Loudness of = Loudness::Of(samples, sound->GetChannels(), sound->GetRate(), smallSpeaker);
        return isLoop ? of.whole : of.strongest;
    };
    return {loudness(false), loudness(true), DecibelsOf(PeakOf(samples))};
}

Recipe ReadRecipe(const std::filesystem::path& file) {
    std::vector<Recipe::Mistake> mistakes;
    return Recipe::Read(ReadFile(file.string()).value_or(""), mistakes);
}

// The next lamp's, whom nobody has to earn here.
void MeetBoss(Session& game) {
    // Asked for anew at each use, since there may be no course for a while as the game runs on.
    const auto course = [] { return BattleCourse::Instance(); };
    // With the kills already counted as done, the challenge can start at once.
    Net().mapCS->road_kills = course()->GetKillsNeeded();
    if (course()->ChallengeMainMap() != BattleCourse::Challenge::Started ||
        !game.RunUntil([&] { return course() && course()->HasBossMusic(); }, longestWay))
        throw PlayFailure("no boss came");
}

template <class... V>
std::string Line(const char* format, V... values) {
    // Longer lines are cut at 119 characters. The values go straight to snprintf, so strings must
    // come as char pointers and types must match the format.
    char line[120];
    std::snprintf(line, sizeof line, format, values...);
    return line;
}
}  // namespace

bool SoundCheck::CheckSounds() {
    std::set<std::string> names;  // "battle/hit"
    for (const auto& file : std::filesystem::recursive_directory_iterator(recipes))
        if (file.path().extension() == ".txt")
            names.insert(relative(file.path(), recipes).replace_extension().generic_string());
    out << Line("%-22s%8s%8s%16s%8s\n", "LUFS", "aim", "is", "small speakers", "peak");
    // A folder without recipes counts as a failure, not as a pass.
    bool good = !names.empty();
    std::map<std::string, Heard> heard;
    for (const std::string& name : names) {
        const Recipe recipe = ReadRecipe(recipes / (name + ".txt"));
        const std::shared_ptr<Sound> sound = Assets::Load<Sound>("sounds/" + name);
        if (!sound) throw PlayFailure(Format("{0} is not packed", name));
        const Heard& is = heard[name] = Measure(sound, recipe.loop);
        // With an aim of -20, a sound of -21.4 fits and one of -21.6 does not.
        const bool fits = std::abs(is.loudness - recipe.loud) <= allowance && is.peak < 0;
        out << Line("%-22s%8.1f%8.1f%16.1f%8.1f%s\n", name.c_str(), recipe.loud, is.loudness, is.onSmallSpeaker,
                    is.peak, fits ? "" : "  wrong");
        good = good && fits;
    }
    // Both names must be among the recipes, as a missing one would be entered here with zeros.
    const double above = heard[blow].onSmallSpeaker - heard[swish].onSmallSpeaker;
    out << Line("On small speakers a blow is %.1f above its swish%s\n", above, above > 0 ? "" : ": wrong");
    return good && above > 0;
}

bool SoundCheck::CheckFight(const Beginning& beginning) {
    // Declared before the playthrough, so that it begins before the game and, destroyed in reverse
    // order, ends after it.
    Recording recording;
    Playthrough play(beginning, out);
    play.Begin();
    play.GetGame().RunSeconds(arrivalSeconds);
    // Throws away the sounds of the arrival, which are no part of the fight.
    recording.TakeSamples();
    play.GetGame().RunSeconds(fightSeconds);
    out << Line("Level %d\n", std::max(beginning.level, 1));
    // Kept in a variable so that the boss is met and judged even when the road was wrong.
    const bool roadFits = JudgeFight("a minute's fight", recording.TakeSamples());
    MeetBoss(play.GetGame());
    // Drops the way to the boss, which may take minutes and would blur the measurement.
    recording.TakeSamples();
    // Whether the boss falls does not matter: the recording ends with him or after 60 seconds.
    play.GetGame().RunUntil([] { return !BattleCourse::Instance()->GetBoss(); }, fightSeconds);
    return JudgeFight("a lamp's boss", recording.TakeSamples()) && roadFits;
}

bool SoundCheck::JudgeFight(const char* name, const std::vector<float>& samples) {
    const Loudness loudness = Loudness::Of(samples, 2, SoundDevice::recordedRate);
    const double peak = DecibelsOf(PeakOf(samples));
    const bool fits = loudness.whole > softestFight && loudness.whole < loudestFight && peak < 0;
    out << Line("  %s: %.1f in all, %.1f at its loudest, peak %.1f%s\n", name, loudness.whole, loudness.strongest, peak,
                fits ? "" : ": wrong");
    return fits;
}
