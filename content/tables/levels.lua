-- What each level needs, and what monsters of each level are.
local HIGHEST_MONSTER = 495

-- Stones for slots and skills: so many are found in the time that a level takes. Eight slots and as many skills share.
local function share(level, each) return math.max(1, Whole(LevelMinutes(level) * each)) end

for level = 1, LAST_LEVEL + 5 do
  local tens = level // 10 + 1
  Exp {
    id = level,
    exp = ExpOfLevel(level),
    slot_up_m1 = share(level, 0.14),
    slot_up_m2 = level > 60 and share(level, 0.02) or 0,
    -- Rows 1 to 22 also hold the price of passing the tenth, twentieth ... level.
    slot_break_m1 = 1 + math.min(level * level // 4, level),
    skill_up_m1 = Round(CoinsOfLevel(level) * 0.05),
    skill_up_m2 = share(level, 0.08),
    skill_break_m1 = 4 * level,
    skill_break_m2 = 5 * level,  -- copies of the skill: as many as undoing the step gives back
    skill_break_m3 = level > 6 and level - 5 or 0,
  }
end

-- Monsters grow a little slower than a hero who uses what he finds.
-- Those of the first hour are weaker: he meets them before he has found a whole set or slept on the road.
-- Their share goes from `first` to `last` at the level `upTo`, and is whole 14 levels later. Their blows stay soft for
-- longer than their life: the first hour ends near lamp 49, and should not end with a death.
local function eased(level, first, last, upTo)
  return first + (last - first) * Ramp(level, 1, upTo) + (1 - last) * Ramp(level, upTo, upTo + 14)
end
-- From the Tarn on a hero grows more slowly, his life most of all, and so do they, up to the end of the road.
local function slowed(level) return 64 / (math.min(math.max(level, 50), LAST_LEVEL) + 14) end
-- From there their life also asks for a hero some levels above them, who deals 5% more for each (see maps.lua).
local function gated(level)
  return 1 + 1.2 * Ramp(level, 50, 100) + 1.3 * Ramp(level, 100, 180) - 0.5 * Ramp(level, 198, LAST_LEVEL)
end
function MonsterLife(level)
  return 34 * (1 + (level - 1) / 15) ^ 2.6 * eased(level, 0.3, 0.34, 42) * slowed(level) ^ 0.4 * gated(level)
end
function MonsterDamage(level)
  return (4 + 2 * (level - 1) + 0.0018 * (level - 1) ^ 2.6) * eased(level, 0.8, 0.26, 49) * slowed(level) ^ 0.65
end

-- On the road and on opened maps the rules multiply the life of monsters by these, in the stages 1 to 3 (chapters.lua).
local function hardened(level) return level <= 50 and 1 or level <= 100 and 3 or 8 end

local function monster(id, level, life, damage)
  Attr {
    id = id,
    attr = {
      hp = Whole(MonsterLife(level) * life), dam = Whole(MonsterDamage(level) * damage * 10) / 10,
      def = Whole(8 * level),
      aim = 60 + 14 * level, miss = 5 + 3 * level, atkSpeed = 1, moveSpeed = 3.2, crit = 5, critDam = 50,
    },
  }
end

-- By kind of map: the road, play modes, and the maps that are opened from map items.
for level = 1, HIGHEST_MONSTER do
  monster(level, level, 1 / hardened(level), 1)
  monster(20000 + level, level, 1, 1 + 0.35 * Ramp(level, 45, 130))
  monster(40000 + level, level, 1.25 / hardened(level), 1)
end
-- The target of the training yard. He is of the first level, and has to stand half a minute before a hero of the last.
local TARGET_LIFE = 200000 * MonsterLife(1)
for row = 1, 3 * LAST_LEVEL do
  local level = math.min(row, HIGHEST_MONSTER)
  monster(30000 + row, level, TARGET_LIFE / MonsterLife(level), 0)
end
-- Pets take most of theirs from the hero.
-- A pet inherits no aim, so its own must last to the highest level: 19 bites in 20 at level 30, three in four at 220.
Attr { id = 50001, attr = { hp = 80, dam = 2, def = 10, aim = 2000, atkSpeed = 1, moveSpeed = 5, crit = 5,
  critDam = 50 } }
