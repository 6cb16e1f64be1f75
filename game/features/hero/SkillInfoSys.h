/*
 * Declares an overlay system whose static entry takes a skill id, four switches and an optional
 * callback.
 */
#pragma once
// One skill in detail.
#include "game/core/framework/GameSys.h"

class SkillInfoSys : public GameOverlapSys<SkillInfoSys> {
public:
    // PENDING(hero)
    static void OpenSkillInfo(std::uint32_t skillId, bool equiped, bool showBtmBtns, bool showReplace, bool unlock,
                              std::function<void()> onLeave = nullptr) {}
};
