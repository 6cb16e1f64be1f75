-- Goals: achievements, the tasks of the day, and the two books of goals that run by the day.
-- What is counted is a member of AchieveEnum.
local LAMP, FREE_BOX, CHEST, SLOT, REFORGE, GEM, GEM5, GEM10, GEM15, GEM20 = 1, 2, 3, 4, 6, 7, 8, 10, 11, 12
local ASSIST, SKILL, SKILL_BREAK, LOGIN, GIFT, MINUTES, KILL, BOSS = 14, 15, 16, 17, 18, 19, 20, 21
local TOWER, MAP, RUINS, SOCKET5, SOCKET6, SOCKETS, SLOT_BREAK, DYE, VIDEO, MONUMENT, BOSS_GROUNDS = 22, 23, 25, 26, 27,
  28, 29, 30, 31, 32, 33

-- %s is how many. English has words for one and for more: {one|more}.
local WORDS = {
  [FREE_BOX] = { "打开%s个免费箱子", "打開%s個免費箱子", "Open {a free box|%s free boxes}" },
  [CHEST] = { "打开%s个路边宝箱", "打開%s個路邊寶箱", "Open {a wayside chest|%s wayside chests}" },
  [SLOT] = { "强化装备栏位%s次", "強化裝備欄位%s次", "Hone equipment {once|%s times}" },
  [REFORGE] = { "重铸词缀%s次", "重鑄詞綴%s次", "Reforge affixes {once|%s times}" },
  [GEM] = { "镶嵌%s颗宝石", "鑲嵌%s顆寶石", "Set {a gem|%s gems}" },
  [GEM5] = { "合成五级宝石%s次", "合成五級寶石%s次", "Make {a gem of level 5|gems of level 5, %s times}" },
  [GEM10] = { "合成十级宝石%s次", "合成十級寶石%s次", "Make {a gem of level 10|gems of level 10, %s times}" },
  [GEM15] = { "合成十五级宝石%s次", "合成十五級寶石%s次", "Make {a gem of level 15|gems of level 15, %s times}" },
  [GEM20] = { "合成二十级宝石%s次", "合成二十級寶石%s次", "Make {a gem of level 20|gems of level 20, %s times}" },
  [ASSIST] = { "放入%s个辅助技能", "放入%s個輔助技能", "Put {an assist skill|%s assist skills} in place" },
  [SKILL] = { "升级技能%s次", "升級技能%s次", "Level up skills {once|%s times}" },
  [SKILL_BREAK] = { "突破技能%s次", "突破技能%s次", "Make {a skill breakthrough|%s skill breakthroughs}" },
  [LOGIN] = { "登录%s天", "登入%s天", "{Log in today|Log in on %s days}" },
  [GIFT] = { "领取在线奖励%s次", "領取上線獎勵%s次", "Claim {a gift|%s gifts} for time played" },
  [MINUTES] = { "在线%s分钟", "上線%s分鐘", "Play for %s minutes" },
  [KILL] = { "击败%s只怪物", "擊敗%s隻怪物", "Defeat %s monsters" },
  [BOSS] = { "击败%s个首领", "擊敗%s個首領", "Defeat {a boss|%s bosses}" },
  [TOWER] = { "进入迷惘之塔%s次", "進入迷惘之塔%s次", "Enter the Tower of the Lost{| %s times}" },
  [MAP] = { "清完%s张地图", "清完%s張地圖", "Clear {an opened map|%s opened maps}" },
  [RUINS] = { "进入失落的古迹%s次", "進入失落的古蹟%s次", "Enter the Lost Ruins{| %s times}" },
  [SOCKET5] = { "凿出五孔装备%s次", "鑿出五孔裝備%s次", "Cut five skill sockets into {a piece|%s pieces}" },
  [SOCKET6] = { "凿出六孔装备%s次", "鑿出六孔裝備%s次", "Cut six skill sockets into {a piece|%s pieces}" },
  [SOCKETS] = { "重开技能孔%s次", "重開技能孔%s次", "Cut skill sockets anew {once|%s times}" },
  [SLOT_BREAK] = { "突破装备栏位%s次", "突破裝備欄位%s次", "Make {a slot breakthrough|%s slot breakthroughs}" },
  [DYE] = { "给技能孔染色%s次", "給技能孔染色%s次", "Dye skill sockets {once|%s times}" },
  [VIDEO] = { "看%s段视频", "看%s段影片", "Watch {a video|%s videos}" },
  [MONUMENT] = { "挑战神祇之碑%s次", "挑戰神祇之碑%s次", "Face the Gods' Monument{| %s times}" },
  [BOSS_GROUNDS] = { "挑战首领之地%s次", "挑戰首領之地%s次", "Enter the Boss Grounds{| %s times}" },
}

local function words(kind, number, written)
  local text = {}
  for i, pattern in ipairs(WORDS[kind]) do text[i] = pattern:gsub("{(.-)|(.-)}",
    number == 1 and "%1" or "%2"):gsub("%%s", written or number) end
  return text
end

local function lampWords(map)
  local lamp = ("%d-%d"):format(map // 1000 % 110, map % 1000)  -- as the challenge button calls it
  return { "点亮" .. lamp, "點亮" .. lamp, "Light lamp " .. lamp }
end

-- Achievements: one of each kind is shown at a time, so they follow one another here.
local id = 0
local function achievement(kind, need, desc, reward, map)
  id = id + 1
  Achieve { id = id, task_type = 1, type = kind, need_num = need, desc = desc, rewards = Rewards { reward }, map = map }
end

for chapter = 1, #CHAPTERS do
  for _, lamp in ipairs { 5, 10 } do
    local map = MainMap(chapter, lamp)
    achievement(LAMP, 1, lampWords(map), { DIAMONDS, 10 + lamp + chapter // 2 * 2 }, map)
  end
end
for _, chain in ipairs {
  { kind = SLOT, needs = { 10, 50, 100, 200, 400, 800, 1500 }, item = WHETSTONE, count = 20 },
  { kind = SLOT_BREAK, needs = { 5, 20, 50, 100, 160 }, item = 210035, count = 10 },
  { kind = SKILL, needs = { 10, 50, 150, 400, 1000, 2000 }, item = INK, count = 20 },
  { kind = SKILL_BREAK, needs = { 3, 15, 40, 80, 150 }, item = 210036, count = 5 },
  { kind = ASSIST, needs = { 3, 10, 30 }, item = 210023, count = 1 },
  { kind = GEM, needs = { 3, 10, 30, 80 }, item = 420001, count = 1 },
  { kind = GEM5, needs = { 1, 5, 20 }, item = 420002, count = 1 },
  { kind = GEM10, needs = { 1, 5, 20 }, item = 420004, count = 1 },
  { kind = GEM15, needs = { 1, 3 }, item = 420005, count = 2 },
  { kind = GEM20, needs = { 1, 3 }, item = DIAMONDS, count = 300 },
  { kind = REFORGE, needs = { 10, 50, 200, 500, 1500 }, item = 210015, count = 2 },
  { kind = SOCKETS, needs = { 5, 30, 100, 300 }, item = 210023, count = 3 },
  { kind = SOCKET5, needs = { 1, 3 }, item = 210038, count = 1 },
  { kind = SOCKET6, needs = { 1, 3 }, item = 210051, count = 3 },
  { kind = DYE, needs = { 5, 30, 100, 300 }, item = 210021, count = 3 },
  { kind = CHEST, needs = { 3, 20, 60, 150, 400 }, item = 210013, count = 2 },
  { kind = FREE_BOX, needs = { 5, 30, 100, 300 }, item = WHISTLE, count = 3 },
  { kind = VIDEO, needs = { 5, 30, 100, 300, 1000 }, item = DIAMONDS, count = 30 },
} do
  for step, need in ipairs(chain.needs) do achievement(chain.kind, need, words(chain.kind, need),
    { chain.item, chain.count * step }) end
end

-- The tasks of the day are worth points, and a hundred open all five chests. There are more than a hundred to be had.
Goods(220025, { "点灯簿", "點燈簿", "Lamp log" }, { "记满一百格，今天的五个箱子都会打开。", "記滿一百格，今天的五個箱子都會打開。",
  "A hundred marks in it open all five chests of the day." }, "lamplog", 2, { only = 1 })
id = 2000
for _, chain in ipairs {
  { kind = LOGIN, steps = { { need = 1, points = 10 } } },
  { kind = KILL, steps = { { need = 100, points = 10 }, { need = 500, points = 10 }, { need = 1500, points = 10 } } },
  { kind = BOSS, steps = { { need = 3, points = 10 }, { need = 15, points = 10 } } },
  { kind = MINUTES, steps = { { need = 15, points = 10 }, { need = 60, points = 10 } } },
  { kind = GIFT, steps = { { need = 1, points = 5 }, { need = 3, points = 5 } } },
  { kind = SLOT, steps = { { need = 3, points = 10 } } },
  { kind = SLOT_BREAK, steps = { { need = 1, points = 5 } } },
  { kind = SKILL_BREAK, steps = { { need = 1, points = 5 } } },
  { kind = MAP, steps = { { need = 1, points = 10 }, { need = 3, points = 10 } } },
  { kind = RUINS, steps = { { need = 1, points = 10 } } },
  { kind = TOWER, steps = { { need = 1, points = 10 } } },
  { kind = MONUMENT, steps = { { need = 1, points = 10 } } },
  { kind = BOSS_GROUNDS, steps = { { need = 1, points = 10 } } },
  { kind = DYE, steps = { { need = 1, points = 5 } } },
  { kind = VIDEO, steps = { { need = 1, points = 5 }, { need = 3, points = 5 }, { need = 5, points = 5 } } },
} do
  for _, step in ipairs(chain.steps) do
    id = id + 1
    Achieve { id = id, task_type = 2, type = chain.kind, need_num = step.need, desc = words(chain.kind, step.need),
      rewards = Rewards { { 220025, step.points } } }
  end
end

-- Goals of an event. Its pages lie open from their day on, and everything that happened since the event began counts:
-- so the numbers rise from page to page.
local term = 0
local function goal(day, kind, need, reward, map)
  term = term + 1
  local desc = map and lampWords(map) or words(kind, need, "{0}")
  Term { id = term, type = kind, need_num = need, map = map, desc = desc, rewards = Rewards(reward) }
  DayTerm { id = term, t_id = day, termid = term }
end

-- The first fifteen days. Five goals a day, two points each.
local LAMP_OF_DAY = { 8, 18, 28, 36, 43, 49, 55, 60, 65, 70, 75, 80, 85, 90, 95 }
local LEARNING = {
  { first = SLOT, firstNeed = 10, second = GEM, secondNeed = 2 },
  { first = SKILL, firstNeed = 10, second = FREE_BOX, secondNeed = 2 },
  { first = REFORGE, firstNeed = 3, second = CHEST, secondNeed = 2 },
  { first = SLOT, firstNeed = 60, second = MAP, secondNeed = 2 },
  { first = SKILL, firstNeed = 60, second = RUINS, secondNeed = 2 },
  { first = GEM5, firstNeed = 1, second = TOWER, secondNeed = 3 },
  { first = SOCKETS, firstNeed = 3, second = MONUMENT, secondNeed = 3 },
  { first = SLOT, firstNeed = 150, second = BOSS_GROUNDS, secondNeed = 4 },
  { first = SKILL, firstNeed = 150, second = DYE, secondNeed = 3 },
  { first = REFORGE, firstNeed = 20, second = MAP, secondNeed = 10 },
  { first = SLOT, firstNeed = 250, second = RUINS, secondNeed = 8 },
  { first = SKILL, firstNeed = 250, second = CHEST, secondNeed = 15 },
  { first = GEM5, firstNeed = 6, second = TOWER, secondNeed = 8 },
  { first = SLOT, firstNeed = 350, second = MONUMENT, secondNeed = 8 },
  { first = SKILL, firstNeed = 350, second = BOSS_GROUNDS, secondNeed = 12 },
}
for day = 1, 15 do
  local learns = LEARNING[day]
  goal(day, LOGIN, day, { { DIAMONDS, 10 }, { WHISTLE, 1 } })
  goal(day, KILL, 1000 * day - 500, { { COINS.m30, 1 }, { WHETSTONE, 5 + day } })
  goal(day, LAMP, 1, { { DIAMONDS, 10 + day }, { EXPERIENCE.m30, 1 } }, LampOfLevel(LAMP_OF_DAY[day]))
  goal(day, learns.first, learns.firstNeed, { { INK, 10 + day }, { BERRY, 100 + 20 * day } })
  goal(day, learns.second, learns.secondNeed, { { 210009, 1 + day // 5 }, { COINS.m10, 1 } })
  Festival { id = day, t_id = 3, day = day, desc = { "前十五夜", "前十五夜", "Fifteen Nights" } }
end

-- The almanac has fifteen pages of ten goals and never closes. A goal is a point.
local ALMANAC = {
  { kind = KILL, need = 5000, reward = { COINS.h1, 1 } }, { kind = BOSS, need = 200, reward = { WHETSTONE, 20 } },
  { kind = MAP, need = 10, reward = { 210004, 3 } }, { kind = RUINS, need = 10, reward = { 210041, 3 } },
  { kind = TOWER, need = 10, reward = { 210013, 2 } },
  { kind = MONUMENT, need = 10, reward = { 420002, 1 } }, { kind = BOSS_GROUNDS, need = 10, reward = { WHISTLE, 2 } },
  { kind = SLOT, need = 80, reward = { 210035, 5 } }, { kind = SKILL, need = 80, reward = { INK, 20 } },
  { kind = LOGIN, need = 5, reward = { DIAMONDS, 20 } },
}
for page = 1, 15 do
  for _, line in ipairs(ALMANAC) do
    local item, count = table.unpack(line.reward)
    goal(100 + page, line.kind, line.need * page, { { item, count * (1 + page // 4) } })
  end
  Festival { id = 100 + page, t_id = 2, day = 100 + page, desc = { "点灯人年历", "點燈人年曆", "The Lamplighter's Almanac" },
    start_time = page == 1 and "2024-1-1" or nil, end_time = page == 1 and "2099-12-31" or nil }
end

-- Five chests for 30, 60 … 150 points.
for step, prize in ipairs {
  { { 420112, 1 }, { DIAMONDS, 50 } }, { { 410010, 1 }, { DIAMONDS, 80 } }, { { DEW, 3 }, { DIAMONDS, 120 } },
  { { 420113, 2 }, { DIAMONDS, 200 } }, { { 410011, 1 }, { DIAMONDS, 500 } },
} do
  FestivalReward { id = step, t_id = 3, score = 30 * step, rewards = Rewards(prize) }
end
for step, prize in ipairs {
  { { 420113, 1 }, { DIAMONDS, 200 } }, { { 410010, 3 }, { DIAMONDS, 300 } }, { { DEW, 10 }, { DIAMONDS, 500 } },
  { { 420114, 3 }, { DIAMONDS, 800 } }, { { 410011, 3 }, { DIAMONDS, 1500 } },
} do
  FestivalReward { id = 100 + step, t_id = 2, score = 30 * step, rewards = Rewards(prize) }
end
