-- Loot. A table is rolled when a monster's, a box's or a package's list names it. Things of the road come in three
-- grades: table n + 1, n + 2 and n + 3 are for the stages 1 to 3.
local function grade(id, stage) return id + 1000 * (stage - 1) end

-- One gem of every kind at a level.
local GEM_KINDS = { 110, 120, 130, 140, 150, 160, 170, 180, 190, 200, 201, 202 }
local function gemsOf(level)
  local entries = {}
  for i, kind in ipairs(GEM_KINDS) do entries[i] = { 1000 * kind + level, 1, 1 } end
  return entries
end

-- One of the entries by weight: { item, most, weight }.
local function oneOf(id, name, quality, entries, fields)
  local list = {}
  for i, entry in ipairs(entries) do list[i] = table.concat(entry, ";") end
  Drop(With({ id = id, name = name, quality = quality, is_circle = 1, drop_area = "1;2",
    drop = table.concat(list, "#") }, fields))
end

for stage = 1, 3 do
  local function g(id) return grade(id, stage) end
  oneOf(100 + stage, "磨石", nil, { { 210001, 2, 70 }, { 210035, 1, stage > 1 and 30 or 8 } })
  oneOf(110 + stage, "墨", nil, { { 210003, 2, 80 }, { 210036, 1, stage > 1 and 20 or 0 } })
  oneOf(120 + stage, "碎片", nil, { { g(210024), 2, 30 }, { g(210026), 2, 30 }, { g(210027), 2, 15 },
    { g(210030), 2, 15 }, { g(210031), 2, 12 }, { g(210029), 1, 10 }, { g(210033), 1, 4 },
    { 210028, 1, 3 } })
  oneOf(130 + stage, "图样", nil, { { 210041, 2, 1 }, { 210042, 2, 1 }, { 210043, 2, 1 }, { 210044, 2, 1 },
    { 210045, 2, 1 }, { 210046, 2, 1 }, { 210047, 2, 1 }, { 210048, 2, 1 } })
  oneOf(140 + stage, "灯石", nil, { { g(210004), 2, 25 }, { g(210009), 2, 25 }, { g(210013), 1, 15 },
    { g(210016), 1, 12 }, { g(210021), 1, 10 }, { g(210023), 1, 8 }, { g(210015), 1, 5 }, { g(210034), 1, 2 },
    { g(210038), 1, 2 }, { 210010, 1, 1 }, { 210011, 1, 1 }, { 210012, 1, 1 }, { 210014, 1, 1 },
    { 210017, 2, 6 }, { 210051, 1, 1 }, { 210037, 1, stage == 3 and 3 or 0 } })
  -- The Ancient Tree takes the first grade of the ruins' pass at every stage.
  oneOf(150 + stage, "路引", nil, { { g(210005), 1, 40 }, { g(210019), 1, 30 }, { g(210018), 1, 20 }, { 210032, 1, 10 },
    { 210005, 1, stage > 1 and 15 or 0 } })
  oneOf(160 + stage, "宝石", nil, gemsOf(3 * stage - 2))
  oneOf(170 + stage, "宠物口粮", nil, { { 810000, 60, 60 }, { 800000, 1, 25 }, { 810001, 1, 12 },
    { 810002, 1, stage > 1 and 3 or 1 } })
end

-- The gems of the Monument, by its degree. Only those of the last degrees lead to level 15 and 20 in a lifetime.
MONUMENT_GEMS = { 1, 2, 3, 5, 6, 8, 10, 13, 16 }
for degree, level in ipairs(MONUMENT_GEMS) do oneOf(180 + degree, "神碑宝石", nil, gemsOf(level)) end

-- Whatever the map's levels allow, in each quality.
for quality = 1, 5 do
  oneOf(200 + quality, "装备", quality, { { 510106, 1, 1 } }, { package_type = ITEM_EQUIP })
  oneOf(210 + quality, "地图", quality, { { 600010 + quality, 1, 1 } }, { package_type = ITEM_MAP })
end
oneOf(221, "技能", nil, { { 3000001, 1, 1 } }, { package_type = ITEM_SKILL })

-- What the first boss leaves for certain: the sword that the guide has the player put on.
oneOf(222, "旧铁剑", 1, { { 510000, 1, 1 } })
oneOf(223, "第一张地图", 1, { { 600012, 1, 1 } })
oneOf(224, "第一块凿孔石", nil, { { 210021, 1, 1 } })
oneOf(225, "第一块染色石", nil, { { 210023, 1, 1 } })
oneOf(226, "第一块点化石", nil, { { 210013, 1, 1 } })
oneOf(227, "第一块混沌石", nil, { { 210009, 1, 1 } })

-- Finds and monster cards of each land. Its legends (251 on) and its relic (271 on) stand in equipment.lua.
for land = 1, #LANDS do
  local finds, cards = {}, {}
  for i = 1, 5 do finds[i] = { 220000 + 5 * (land - 1) + i, 1, 1 } end
  for i, body in ipairs { 1, 2, 3, 4, 9 } do cards[i] = { 230000 + 100 * land + body, 1, body == 9 and 1 or 5 } end
  oneOf(230 + land, "路边拾遗", nil, finds)
  oneOf(240 + land, "怪物图卡", nil, cards)
end

-- table, most rolls, chance in percent. %s is the stage, %l the land.
local LISTS = {
  monster = { "10%s;1;10", "11%s;1;6", "12%s;1;3", "201;1;2.5", "202;1;1.2", "203;1;0.4", "204;1;0.06", "211;1;0.8",
    "212;1;0.3", "221;1;1.5", "17%s;1;1.2", "23%l;1;0.8", "24%l;1;1" },
  elite = { "10%s;2;40", "12%s;1;30", "202;1;15", "203;1;8", "204;1;2", "212;1;8", "213;1;3", "221;1;8", "24%l;1;10" },
  boss = { "10%s;3;100", "13%s;1;45", "14%s;1;25", "202;1;40", "203;1;18", "204;1;5", "212;1;20", "213;1;8", "214;1;2",
    "15%s;1;8", "16%s;1;20", "221;1;25", "17%s;1;25", "24%l;2;40", "25%l;1;0.4", "27%l;1;0.03" },
}
function DropsOf(kind, chapter, richer)
  local list = {}
  for i, entry in ipairs(LISTS[kind]) do
    local id, most, chance = entry:gsub("%%s", chapter.stage):gsub("%%l", chapter.land):match("(%d+);(%d+);([%d.]+)")
    list[i] = string.format("%s;%s;%g", id, most, math.min(100, chance * (richer or 1)))
  end
  return table.concat(list, "#")
end

-- Every entry by its own chance in percent; at least `least` of them.
local function several(id, name, least, most, entries, fields)
  local list = {}
  for i, entry in ipairs(entries) do list[i] = table.concat(entry, ";") end
  Drop(With(fields or {}, { id = id, name = name, drop_area = least .. ";" .. most, drop = table.concat(list, "#") }))
end

-- The Nian, while its festival runs. It sits on orange maps only, so ten of them must do for its title.
several(261, "年兽", 1, 2, { { 220023, 60, 100 }, { 220024, 2, 70 } }, { period_id = 25000 })

-- The boss area, a chest each time the boss gets up again. Its coins are minutes on the road, so they grow with it.
several(10023, "首领宝箱", 1, 3, { { 450002, 2, 20 }, { 210001, 20, 60 }, { 210035, 8, 40 }, { 800000, 2, 30 },
  { 810000, 240, 40 }, { 810002, 1, 10 }, { 210020, 1, 8 }, { 420003, 1, 10 } })

-- What is free is worth some minutes on the road: its coins, whetstones and ink, as they come in away from the game.
local function earnedIn(minutes, more)
  local entries = { { 450002, minutes // 10, 100 }, { 210001, minutes, 80 }, { 210003, minutes // 2, 80 } }
  return table.move(more, 1, #more, #entries + 1, entries)
end
-- The free boxes that fill in 2, 8 and 24 hours, then lunch and supper.
local FREE_MINUTES = { 20, 40, 90, 40, 40 }
for stage = 1, 3 do
  local function g(id) return grade(id, stage) end
  -- The five chests of the day's tasks, and what the gifts page has.
  for step = 1, 5 do
    several(87900 + 100 * stage + step, "每日宝箱", 2, 3,
      earnedIn(10 * step, { { 810000, 60 * step, 50 }, { g(210009), step, 40 }, { 210008, 5 * step, 30 } }))
    several(93900 + 100 * stage + step, "免费宝箱", 2, 3,
      earnedIn(FREE_MINUTES[step], { { g(210026), 2 * step, 40 }, { 420000 + math.min(step, 5), 1, 5 } }))
  end
end

-- Packages: caskets of gems and the gifts of the first week.
for stage = 1, 5 do
  oneOf(42000 + stage, "宝石匣", nil, gemsOf(2 * stage))
end
for step = 1, 4 do
  oneOf(42100 + step, "礼盒", nil, { { 210008, 100 * step, 1 }, { 800000, 2 * step, 2 }, { 420000 + step, 1, 2 },
    { 210015, step, 1 } })
end
