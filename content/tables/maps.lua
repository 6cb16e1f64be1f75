-- Maps of every kind, made from the chapters.
local function title(row, name, desc)
  row.name, row.name_ft, row.name_eng = table.unpack(name)
  if desc then row.map_desc, row.map_desc_ft, row.map_desc_en = table.unpack(desc) end
  return row
end

local function levelOf(chapter, lamp) return (chapter - 1) * LAMPS + lamp end

-- Three of a land's four kinds roam a chapter, another three the next one.
local function isAway(chapter, body) return body == 4 - (chapter.number - 1) % 4 end
local function roamers(chapter, rowOf)
  local ids = {}
  for body = 1, 4 do
    if not isAway(chapter, body) then ids[#ids + 1] = (rowOf or MonsterOf)(chapter.land, body) end
  end
  return table.concat(ids, ";")
end

-- Where the monster book says that a kind is met. The boss of a land ends each of its chapters.
function ChaptersOf(land, body)
  local ids = {}
  for _, chapter in ipairs(CHAPTERS) do
    if chapter.land == land and not isAway(chapter, body) then ids[#ids + 1] = MainMap(chapter.number, 1) end
  end
  return table.concat(ids, ";")
end
local function elderBody(chapter, lamp) return (chapter.number + lamp) % 4 + 1 end
local function boss(chapter, lamp)
  return lamp == LAMPS and MonsterOf(chapter.land, 9) or ElderOf(chapter.land, elderBody(chapter, lamp))
end

-- What all maps of a chapter share at a level.
local function basics(chapter, level)
  local found = math.min(level, LAST_LEVEL)  -- on the stair the monsters go on growing, what they carry does not
  return {
    chapter = chapter.number, map_stage = chapter.stage, map_id = chapter.scene,
    icon = "uis/mapicon/land" .. chapter.land,
    bg_clip = 99200 + chapter.land, level = level, exp = ExpPerKill(level), coin = CoinsPerKill(level),
    monster_list = roamers(chapter),
    monster_drop = DropsOf("monster", chapter), monster_drop_num = "0;2", boss_drop = DropsOf("boss", chapter),
    boss_drop_num = "1;3",
    equip_level = math.max(0, found - 30) .. ";" .. found, dropmap_level = math.max(1, found - 15) .. ";" .. found + 5,
  }
end

-- A boss also rolls what any monster does, and what exceeds his most is left out at random. A sure drop needs room.
local ROOM_FOR_ALL = "2;30"

-- Those of the first hour ask for no kills between their lamps.
local SHORT_CHAPTERS = 5

-- Beyond the Holt a boss lasts for minutes. So a stronger hero lights more lamps in an hour, and who gets too far ahead
-- of his strength is slowed down before he is stopped. The boss of a land is tougher by himself.
local function bossLife(chapter, lamp)
  local level = levelOf(chapter.number, lamp)
  local more = 300 * Ramp(level, 50, 80) + 450 * Ramp(level, 110, 200)
  return more > 0 and "300004;" .. Whole(lamp == LAMPS and 0.4 * more or more) or nil
end

-- The clock leaves a hero a third more than he is used to need: he may be weaker for a day, since he has put on the
-- wrong thing. Towards the end it leaves him more, since no hero gets above the last level.
-- By his body, one boss takes longer than another. The clock makes up for it, so that no lamp is a wall.
local TAKES = { 1.06, 1, 0.92, 1, [9] = 1 }
local function bossSeconds(chapter, lamp)
  local level = levelOf(chapter.number, lamp)
  local seconds = 70 + 130 * Ramp(level, 50, 80) + 150 * Ramp(level, 110, 200) + 100 * Ramp(level, 198, LAST_LEVEL)
  return Whole(seconds * TAKES[lamp == LAMPS and 9 or elderBody(chapter, lamp)])
end

-- The road itself. Its last lamp is the one that nobody has lit yet.
for _, chapter in ipairs(CHAPTERS) do
  local last = chapter.number == #CHAPTERS
  for lamp = 1, LAMPS + (last and 1 or 0) do
    local level, guide = levelOf(chapter.number, lamp), GUIDES[MainMap(chapter.number, lamp)] or {}
    Map(title(With(basics(chapter, level), {
      id = MainMap(chapter.number, lamp), gate = lamp,
      next_id = lamp < LAMPS and MainMap(chapter.number, lamp + 1) or not last and MainMap(chapter.number + 1, 1)
        or lamp == LAMPS and MainMap(chapter.number, lamp + 1) or 0,
      auto_boss = 2, boss_id = boss(chapter, lamp),
      boss_time = bossSeconds(chapter, lamp), map_affix = bossLife(chapter, lamp),
      spawn_duration = 0,
      open_talent_point = math.min(chapter.number, 24),
      guide_id = guide.first,
      boss_drop = guide.drops, boss_drop_num = guide.drops and ROOM_FOR_ALL or nil,
    }), chapter.name, chapter.desc))
  end
end

-- Where the hero rests and fights by himself, one for each chapter, and the same place against the clock: its record
-- says how much the road earns while the player is away.
for _, chapter in ipairs(CHAPTERS) do
  local c, level = chapter.number, levelOf(chapter.number, 5)
  local g = 1000 * (chapter.stage - 1)
  local away = { "210001;1", "210003;2", 210026 + g .. ";12", 210024 + g .. ";15", "810000;1", "210041;45",
    "210047;45", 210009 + g .. ";90", 600011 + 10 * (c - 1) .. ";120" }
  for slot = 2, 8 do  -- the patterns of the other slots
    if slot ~= 7 then away[#away + 1] = 210040 + slot .. ";90" end
  end
  -- What strength depends on comes by the hour, so that it does not depend on luck: skills, gear, stones for both.
  away[#away + 1] = ("410025;%d#410009;120#%d;120#%d;120#210005;480"):format(({ 4, 2, 1 })[chapter.stage], 210013 + g,
    210021 + g)
  if chapter.stage > 1 then away[#away + 1] = "210035;6#210036;60" end
  -- In the last land the road earns more than slots and skills can take. The monster book takes the rest, for cards.
  if chapter.land == #LANDS then away[#away + 1] = "460001;1" end
  -- The rules give passes of the Tower and the Monument only after 16 and 20 hours, more than a new player may be away.
  if c > 1 then away[#away + 1] = ("%d;600#%d;600"):format(210019 + g, 210018 + g) end
  -- A kill pays less than a watched one. The first chapter starts with a record of 100 a minute, the others reach 45.
  local paid = c == 1 and 0.2 or 0.5
  Map(title(With(basics(chapter, level), {
    id = 420000 + c, map_type = "E_OffMap", next_id = 430000 + c,
    boss_kill_num = c <= SHORT_CHAPTERS and 0 or 40,
    exp = Whole(ExpPerKill(level) * paid), coin = Whole(CoinsPerKill(level) * paid),
    boss_id = boss(chapter, 1), boss_time = 60, auto_boss = 0,
    drop = table.concat(away, "#"), spwan_num = 24, spawn_duration = 4,
  }), chapter.name, chapter.desc))
  Map(title(With(basics(chapter, level), { id = 430000 + c, map_type = "E_RecordMap", auto_boss = 0,
    boss_id = boss(chapter, 1), map_time = 60, boss_time = 60, spawn_duration = 2 }), chapter.name, chapter.desc))
end

-- Map items and the maps they open: five qualities for each chapter.
-- A finer one takes up to three times as long while the player is away, and has the more monsters then: an hour of any
-- quality pays the same.
local MONSTERS_AWAY = { 20, 55, 90, 160, 160 }
for _, chapter in ipairs(CHAPTERS) do
  local c = chapter.number
  for quality = 1, 5 do
    local level = levelOf(c, 4) + quality
    local name = chapter.name
    Goods(600000 + 10 * c + quality, { name[1] .. "地图", name[2] .. "地圖", name[3] .. " map" }, chapter.desc,
      "map" .. chapter.land, quality, {
      type = ITEM_MAP, level = levelOf(c, 5), stage = c, equip_stage = chapter.stage, smelt_id = 210040,
      smelt_value = 4 * quality * chapter.stage, smelt_coin = 200 * c,
      fort_num = quality == 1 and chapter.stage < 3 and 12 * chapter.stage or nil,
      day_fort_max = quality == 1 and chapter.stage < 3 and 5 or nil,
    })
    Map(title(With(basics(chapter, level), {
      id = 310000 + 1000 * c + quality, map_type = "E_AlineMap", auto_boss = c <= SHORT_CHAPTERS and 2 or 3,
      boss_id = MonsterOf(chapter.land, 9), boss_time = 90, spwan_num = MONSTERS_AWAY[quality],
      monster_drop = DropsOf("monster", chapter, 1 + quality / 4), monster_drop_num = "0;3",
      elite_list = roamers(chapter, EliteOf), elite_drop = DropsOf("elite", chapter, 1 + quality / 4),
      elite_drop_num = "1;2",
      boss_drop = DropsOf("boss", chapter, 1 + quality / 4), boss_drop_num = "2;5",
      monster_fog_list = roamers(chapter), elite_fog_list = roamers(chapter, EliteOf),
      boss_fog_list = tostring(MonsterOf(chapter.land, 9)),
      monster_fog_drop = DropsOf("monster", chapter, 3), elite_fog_drop = DropsOf("elite", chapter, 3),
      boss_fog_drop = DropsOf("boss", chapter, 3),
    }), name, chapter.desc))
  end
end

-- Play modes. Nine degrees, three for each stage of the road; their maps lie in the land of that level.
DEGREES = { 15, 30, 45, 60, 80, 100, 130, 170, 210 }
local function chapterAt(level) return CHAPTERS[math.min(#CHAPTERS, (level - 1) // LAMPS + 1)] end

-- From the second degree to the fifth the monsters of a place strike harder, by so many percent more with each:
-- `fiercer`. A hero who has just opened a degree may fall there, and is safe some levels later.
local function mode(id, name, desc, icon, ticket, shown, maps, fiercer)
  local degrees = {}
  for number, map in ipairs(maps) do degrees[number] = { degree = number, map_id = map,
    drops = type(shown) == "function" and shown(number) or shown,
    affixs = fiercer and number > 1 and "100003;" .. fiercer * math.min(number - 1, 4) or nil } end
  Play { id = id, name = name, name_eng = name[3], desc = desc[1], desc_ft = desc[2], desc_en = desc[3],
    icon = "uis/mapicon/" .. icon, ticket = ticket, degree = degrees }
end

local function arena(id, level, kind, name, fields)
  local chapter = chapterAt(level)
  local row = basics(chapter, level)
  Map(title(With(With(row, { id = id, chapter = 0, map_stage = 1, map_type = kind, boss_id = MonsterOf(chapter.land, 9),
    boss_time = 90, spwan_num = 24 }), fields), name))
  return id
end

local ruins, monument, tower = {}, {}, {}
local RUINS, MONUMENT, TOWER = { "失落的古迹", "失落的古蹟", "The Lost Ruins" }, { "神祇之碑", "神祇之碑", "The Gods' Monument" },
  { "迷惘之塔", "迷惘之塔", "The Tower of the Lost" }
for degree, level in ipairs(DEGREES) do
  local stage = (degree + 2) // 3
  ruins[degree] = arena(211000 + degree, level, "E_DremwickTowerMap", RUINS,
    { auto_boss = 4, monster_drop = "13" .. stage .. ";1;25#201;1;6#202;1;3", monster_drop_num = "0;3",
    boss_drop = "13" .. stage .. ";4;100#203;2;60#204;1;12", boss_drop_num = "4;8" })
  -- One row for each wave of the monument: its number is the last digit.
  local land = chapterAt(level).land
  for wave = 0, 5 do
    arena(220000 + 10 * degree + wave, level + wave, "E_Map20", MONUMENT,
      { auto_boss = 5, elite_list = tostring(EliteOf(land, wave % 4 + 1)),
      elite_drop = "16" .. stage .. ";1;30", elite_drop_num = "0;2",
      boss_drop = ("18%d;2;100#25%d;1;3#27%d;1;0.4#204;1;15"):format(degree, land, land), boss_drop_num = "2;6" })
  end
  monument[degree] = 220000 + 10 * degree
  tower[degree] = arena(212000 + degree, level, "E_BloodCastlemap", TOWER,
    { auto_boss = 1, map_time = 120, spawn_duration = 3, monster_drop = "14" .. stage .. ";1;12#12" .. stage .. ";1;25",
    monster_drop_num = "0;3", boss_drop = "14" .. stage .. ";4;100", boss_drop_num = "3;6" })
end
-- What the pages promise for a degree.
local function piecesShown(degree) return "210041#210044#210047#" .. SwordOf(DEGREES[degree]) end
local function gemsShown(degree)
  local level = MONUMENT_GEMS[degree]
  return ("%d#%d#%d"):format(110000 + level, 120000 + level, 160000 + level)
end
local function stonesShown(degree)
  local stage = (degree + 2) // 3
  return ("%d#%d#%d"):format(Graded(9, stage), Graded(13, stage), Graded(16, stage))
end
mode(10001, RUINS, { "守夜人之前，还有别人点过灯。他们的图样还在地下。", "守夜人之前，還有別人點過燈。他們的圖樣還在地下。",
  "Others lit lamps before the watch did. Their patterns are still below." }, "ruins", "210005;1",
  piecesShown, ruins, 100)
mode(10006, MONUMENT, { "碑前的老人说：再来一波。", "碑前的老人說：再來一波。", "One more wave, says the old man by the stone." }, "monument",
  "210018;1", gemsShown, monument, 100)
mode(10007, TOWER, { "塔里没有楼梯，只有两分钟。", "塔裡沒有樓梯，只有兩分鐘。", "The tower has no stairs, only two minutes." }, "tower",
  "210019;1", stonesShown, tower, 60)

local trees = {}
local TREE = { "远古之树", "遠古之樹", "The Ancient Tree" }
for degree = 1, 5 do trees[degree] = arena(213000 + degree, DEGREES[degree], "E_TreeProtectMap", TREE,
  { auto_boss = 5, monster_drop = "17" .. (degree + 1) // 2 .. ";1;" .. 10 + 2 * degree,
  boss_drop = "17" .. (degree + 1) // 2 .. ";4;100", boss_drop_num = "3;6" }) end
mode(10002, TREE, { "它结果的时候，什么都会来。", "它結果的時候，什麼都會來。", "When it bears fruit, everything comes." }, "tree", "210005;1",
  "810000#800000#810001", trees, 80)

-- The boss area: three bosses take turns, and each gets up stronger. He is alone, so that no second goes on others.
local bosses = {}
for index, id in ipairs { 260001, 260002, 260004 } do
  bosses[index] = arena(id, 12, "E_BossMap", CHAPTERS[({ 3, 7, 14 })[index]].name,
    { boss_id = MonsterOf(index, 9), auto_boss = 1, auto_level = 10, map_time = 120, boss_time = 120,
    monster_list = "", boss_drop = "101;1;100", boss_drop_num = "0;1" })
end
mode(10005, { "首领之地", "首領之地", "The Boss Grounds" },
  { "它会再站起来，一次比一次强。", "它會再站起來，一次比一次強。", "It gets up again, stronger each time." }, "boss", "210032;1",
  "210001#800000#810002", bosses)

-- The endless stair: layer n is map 250000 + n. Past the twentieth the monsters change from ten layers to ten layers.
for set, affixes in ipairs { { 100002, 100008 }, { 100003, 100009 }, { 100002, 100006 }, { 100003, 100010 },
  { 100002, 100007, 100008 } } do
  local conditions = {}
  for index, id in ipairs(affixes) do conditions[index] = { id = id, value = 20 } end
  EndlessMapAttr { id = set, attrcondition = conditions }
end
local STAIR = { "无尽之阶", "無盡之階", "The Endless Stair" }
for layer = 1, 120 do
  arena(250000 + layer, math.min(4 * layer, 480), "E_EndlessMap", STAIR, {
    auto_boss = 1, boss_time = 60, map_time = 90,
    first_pass = "210008;" .. (layer % 10 == 0 and 60 or 15) .. "#"
      .. (layer % 5 == 0 and "800000;2" or "810000;" .. 60 + 5 * layer),
    clear_award = "210001;" .. 1 + layer // 10, map_affixs = layer > 20 and layer // 10 % 5 + 1 or nil,
  })
end
Play(Say({ id = 10003, name = STAIR, name_eng = STAIR[3], icon = "uis/mapicon/stair",
  degree = { degree = 1, map_id = 250000, drops = "210008#800000", affixs = "100008;10" } }, "desc",
  { "数到一百二十以后，没有人再数过。", "數到一百二十以後，沒有人再數過。", "Nobody has counted past a hundred and twenty." }))
arena(250000, 1, "E_EndlessMap", STAIR, { auto_boss = 1, boss_time = 60, map_time = 90 })

-- Others: a boss to strike at, a banner to bring down, and a wood to walk in.
arena(410001, 1, "E_DamTestMap", { "训练场", "訓練場", "The Training Yard" },
  { auto_boss = 1, map_time = 30, boss_id = MonsterOf(1, 9), monster_list = "" })  -- or he would measure his walking
-- Each late wave brings the boss anew, and a time of his own would wind the clock up each time.
arena(270001, 60, "E_LegionMap", { "军团营地", "軍團營地", "The Legion's Camp" },
  { auto_boss = 20, boss_time = 0, map_time = 300, elite_list = tostring(EliteOf(2, 3)), elite_drop = "141;1;60",
  elite_drop_num = "1;2" })
arena(280001, 20, "E_ExploreMap", { "萤火林", "螢火林", "The Firefly Wood" }, { auto_boss = 3 })
