#pragma once
// The parts of the battle screen. Each is made when the screen is entered, draws itself, listens until the screen is
// left, and follows the fight in Update, once a step.
#include "game/features/battle/UIBattleSys.h"
#include "game/features/battle/screen/BossBar.h"
#include "game/features/battle/screen/ChallengeButton.h"
#include "game/features/battle/screen/HeroPanel.h"
#include "game/features/battle/screen/LootPanel.h"
#include "game/features/battle/screen/MapHeader.h"
#include "game/features/battle/screen/SkillBar.h"

struct UIBattleSys::Panels {
    explicit Panels(UIBattleView& view)
        : hero(view), skills(view), map(view), boss(view), challenge(view), loot(view) {}
    HeroPanel hero;
    SkillBar skills;
    MapHeader map;
    BossBar boss;
    ChallengeButton challenge;
    LootPanel loot;
};
