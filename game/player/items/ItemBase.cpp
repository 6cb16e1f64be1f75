#include "game/player/heroes/HeroDataCache.h"
#include "game/player/items/ItemSmeltData.h"
#include "game/player/items/SkillCatalogue.h"
