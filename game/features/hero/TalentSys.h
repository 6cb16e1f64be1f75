/*
 * Looks up how many diamonds are configured for a number of talent pages.
 */
#pragma once
// The talent tree.
#include "game/core/framework/GameSys.h"

#include "game/core/rules/GameItemHelper.h"
#include "twins/heroes.h"

class TalentSys : public GameOverlapSys<TalentSys> {
public:
    // PENDING(hero)
    static void Open(Rec<SGTalentTreeCS> tree = {}, Rec<SGRolePlayerCS> suits = {}, bool onlyshow = false,
                     int page = -1, std::function<void()> onClose = nullptr) {}
    // Pages 1 to 10 read config values 1101 to 1110, so 3 reads 1103; outside that range the
    // answer is 0 without a lookup.
    static int GetDiamondCountByUnlockTalent(int pages) {
        return pages >= 1 && pages <= 10 ? GameItemHelper::GetConfigValueInt(std::uint32_t(1100 + pages)) : 0;
    }
};
