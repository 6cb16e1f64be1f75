#pragma once
// The hero's plain attack is one skill whatever he holds, and its row shows a sword's cut. A bow and a staff put their
// own clip, effect and sound in its place; reach, timing and damage stay those of the row.
#include <cstdint>
#include <string_view>

class SkillInstance;

struct PlainBlow {
    static const PlainBlow* Of(const SkillInstance& skill);  // null: the skill looks as its row says

    std::uint32_t weapon;  // the resource of its model
    std::string_view animation;
    std::uint32_t fx, sound;
};
