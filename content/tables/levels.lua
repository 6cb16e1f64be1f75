-- What every level needs, and how the growth of a hero's stars rises with each star.
for level = 1, 225 do
  Exp {
    id = level,
    exp = 2000 + 40 * level ^ 3 // 1,
    slot_up_m1 = 1 + level // 5,
    slot_up_m2 = level > 60 and level // 20 or 0,
    slot_break_m1 = 1 + level // 10,
    skill_up_m1 = 50 * level,
    skill_up_m2 = 1 + level // 8,
    skill_break_m1 = 2 * level,
    skill_break_m2 = 1 + level // 50,
    skill_break_m3 = level > 60 and 1 or 0,
  }
end

local growth = {}
for star = 1, 10 do growth[star] = { value = 1 + 0.15 * star } end
HeroAttrStarGrow { id = 1, attackValue = growth, defValue = growth }
