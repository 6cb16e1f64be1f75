-- Monsters: four kinds with their elites and elders, and a boss for each land. How strong they are follows from their
-- level (levels.lua); how they
-- differ stands here.
local SLIME, BOAR, GOBLIN, SHAMAN, GOLEM = 1, 2, 3, 4, 9

-- Sets of attributes that monsters name by id.
local function set(id, tags, ...) AttrFixed { t_id = id, tags = tags, buffGroup = { ... } } end
set(10002, nil, Adds("critDam", 50))  -- every monster has this one
set(501, nil, Multiplies("hp", 8), Multiplies("dam", -5), Raises("moveSpeed", -20))
set(502, nil, Multiplies("hp", 4), Raises("moveSpeed", 15))
set(503, nil, Multiplies("hp", -5), Adds("bloodRatePt", 2), Raises("moveSpeed", 10))
set(504, nil, Multiplies("hp", -10), Multiplies("dam", -15))
set(505, nil, Adds("dam2IcePt", 25), Adds("iceDef", 20))
set(506, nil, Adds("dam2DarkPt", 8))
set(507, nil, Multiplies("dam", 20))
set(508, nil, Adds("dam2FirePt", 20))
set(509, nil, Adds("dam2LightningPt", 20))
-- Ranks. Their tags are read out when a boss arrives.
set(601, { "强壮", "強壯", "Strong" }, Multiplies("hp", 300), Multiplies("dam", 30))
set(602, { "迅捷", "迅捷", "Swift" }, Raises("atkSpeed", 30), Raises("moveSpeed", 30))
set(701, { "巨大", "巨大", "Huge" }, Multiplies("hp", 2600), Multiplies("dam", 60), Adds("dizzyImmune", 1))
set(702, { "坚硬", "堅硬", "Hard" }, Adds("damSubPt", 10))
set(703, { "寒冷", "寒冷", "Cold" }, Adds("iceDef", 30), Adds("frozenRatePt", 1), Raises("moveSpeed", 20))
set(704, { "不灭", "不滅", "Undying" }, Adds("hpReply", 0.2), Adds("eleDef", 20))

local bodies = {
  [SLIME] = { sets = "501", skills = "3150001;0;1#3150007;2;0.8", reach = 1.4, sight = 8 },
  [BOAR] = { sets = "502", skills = "3150002;0;1", reach = 1.6, sight = 9 },
  [GOBLIN] = { sets = "503", skills = "3150003;0;1", reach = 1.4, sight = 10 },
  [SHAMAN] = { sets = "504", skills = "3150004;0;1#3150008;2;0.6", reach = 7, sight = 11 },
  [GOLEM] = { sets = "", skills = "3150005;0;1#3150006;0;1.6", reach = 2.4, sight = 20 },
}

-- land, body, name, a line for the monster book, what its page in the book grants; bosses with their words and ranks.
local monsters = {
  { land = 1, body = SLIME, name = { "泥团", "泥團", "Mudling" },
    desc = { "路上的泥坑睡醒了，还有点起床气。", "路上的泥坑睡醒了，還有點起床氣。", "A puddle that got out on the wrong side of the road." },
    grants = Adds("hp", 15, 10) },
  { land = 1, body = BOAR, name = { "獠牙野猪", "獠牙野豬", "Tusker" },
    desc = { "先冲过来，再想为什么。", "先衝過來，再想為什麼。", "Charges first and wonders why later." }, grants = Adds("def", 4, 3) },
  { land = 1, body = GOBLIN, name = { "偷灯贼", "偷燈賊", "Lamp Thief" },
    desc = { "偷灯不为光，只为听灯灭的那一声。", "偷燈不為光，只為聽燈滅的那一聲。",
    "It is not the light he steals lamps for. He likes the sound when they go out." }, grants = Adds("dam", 2, 1.2) },
  { land = 1, body = SHAMAN, name = { "树篱巫婆", "樹籬巫婆", "Hedge Crone" },
    desc = { "她记得每一盏灯是谁点的，也记得是谁吹的。", "她記得每一盞燈是誰點的，也記得是誰吹的。", "She remembers who lit every lamp, and who blew it out." },
    grants = Adds("fireDef", 1, 0.2) },
  { land = 1, body = GOLEM, name = { "老磨盘", "老磨盤", "Old Millstone" },
    desc = { "磨坊主最后一次磨的不是麦子。", "磨坊主最後一次磨的不是麥子。", "The last thing the miller ground was not wheat." },
    grants = Raises("hp", 1, 0.2), words = { "它碾过的地方，什么也不长。", "它碾過的地方，什麼也不長。", "Where it has rolled, nothing grows." },
    ranks = "701;702" },
  { land = 2, body = SLIME, name = { "水苔团", "水苔團", "Weedling" },
    desc = { "摸起来像湿羊毛，闻起来也像。", "摸起來像濕羊毛，聞起來也像。", "Feels like wet wool and smells like it too." },
    grants = Adds("hpReply", 0.02, 0.01) },
  { land = 2, body = BOAR, name = { "沼猪", "沼豬", "Marsh Hog" },
    desc = { "能在水下憋气一刻钟，只为吓你一跳。", "能在水下憋氣一刻鐘，只為嚇你一跳。",
    "Holds its breath for a quarter of an hour, just to make you jump." }, grants = Raises("def", 1, 0.2) },
  { land = 2, body = GOBLIN, name = { "盗灯船夫", "盜燈船夫", "Lantern Poacher" },
    desc = { "他的船上挂满了灯，没有一盏亮着。", "他的船上掛滿了燈，沒有一盞亮著。", "His boat is hung with lamps. Not one of them is lit." },
    grants = Raises("atkSpeed", 0.5, 0.1) },
  { land = 2, body = SHAMAN, name = { "唤雾人", "喚霧人", "Mist Caller" },
    desc = { "雾是她的羊群。", "霧是她的羊群。", "The mist is her flock." }, grants = Adds("iceDef", 1, 0.2) },
  { land = 2, body = GOLEM, name = { "沉钟守者", "沉鐘守者", "Keeper of the Drowned Bell" },
    desc = { "钟沉下去那天，敲钟人没有松手。", "鐘沉下去那天，敲鐘人沒有鬆手。", "The day the bell went down, the ringer did not let go." },
    grants = Raises("dam", 1, 0.2), words = { "钟声响起时，不要应答。", "鐘聲響起時，不要應答。", "When the bell rings, do not answer." },
    ranks = "701;703" },
  { land = 3, body = SLIME, name = { "泥炭怪", "泥炭怪", "Peat Walker" },
    desc = { "肚子里有一团几百年没灭的火。", "肚子裡有一團幾百年沒滅的火。", "In its belly a fire has smouldered for centuries." },
    grants = Raises("fireDam", 1, 0.3) },
  { land = 3, body = BOAR, name = { "石背猪", "石背豬", "Stoneback" },
    desc = { "有人在它背上建过羊圈。", "有人在牠背上建過羊圈。", "Someone once built a sheepfold on its back." },
    grants = Adds("damSubPt", 0.2, 0.05) },
  { land = 3, body = GOBLIN, name = { "掘骨人", "掘骨人", "Bone Digger" },
    desc = { "他们给每根骨头都起了名字。", "他們給每根骨頭都起了名字。", "They have a name for every bone." }, grants = Adds("critDam", 1, 0.5) },
  { land = 3, body = SHAMAN, name = { "鸦语者", "鴉語者", "Crow Speaker" },
    desc = { "乌鸦说什么，她就信什么。", "烏鴉說什麼，她就信什麼。", "She believes whatever the crows say." },
    grants = Adds("lightningDef", 1, 0.2) },
  { land = 3, body = GOLEM, name = { "立石之王", "立石之王", "King of the Standing Stones" },
    desc = { "石圈里多出来的那一块。", "石圈裡多出來的那一塊。", "The one stone too many in the circle." }, grants = Raises("hp", 1, 0.2),
    words = { "再数一遍。", "再數一遍。", "Count again." }, ranks = "701;702;704" },
  { land = 4, body = SLIME, name = { "霜核", "霜核", "Frost Core" },
    desc = { "冻住的不是水，是时间。", "凍住的不是水，是時間。", "It is not water that froze here but time." },
    grants = Raises("iceDam", 1, 0.3) },
  { land = 4, body = BOAR, name = { "霜鬃兽", "霜鬃獸", "Rimemane" },
    desc = { "它的呼吸能把灯火吹成冰花。", "牠的呼吸能把燈火吹成冰花。", "Its breath turns lamplight into ice flowers." },
    grants = Adds("miss", 5, 3) },
  { land = 4, body = GOBLIN, name = { "灭灯人", "滅燈人", "Snuffer" },
    desc = { "曾是守夜人。制服还穿着，灯没了。", "曾是守夜人。制服還穿著，燈沒了。", "A watchman once. He still has the coat, but not the lamp." },
    grants = Adds("crit", 0.2, 0.05) },
  { land = 4, body = SHAMAN, name = { "长夜祭司", "長夜祭司", "Priest of the Long Night" },
    desc = { "她祈祷天不要亮。", "她祈禱天不要亮。", "She prays for the morning to stay away." }, grants = Adds("darkDef", 1, 0.2) },
  { land = 4, body = GOLEM, name = { "长夜", "長夜", "The Long Night" },
    desc = { "两百二十盏灯，一口气。", "兩百二十盞燈，一口氣。", "Two hundred and twenty lamps, one breath." },
    grants = Raises("dam", 1, 0.2), words = { "你的灯，也借我一用。", "你的燈，也借我一用。", "Lend me yours as well." },
    ranks = "701;703;704" },
}
local OWN_SKILL = {  -- beside those of its body
  [MonsterOf(1, GOLEM)] = "#3150011;0;0.8", [MonsterOf(2, GOLEM)] = "#3150012;0;1",
  [MonsterOf(3, GOLEM)] = "#3150013;0;1.2",
  [MonsterOf(4, GOLEM)] = "#3150015;0;0.6", [MonsterOf(4, GOBLIN)] = "#3150014;0;0.7",
}
local EXTRA_OF_LAND = { "", "505", "507", "506" }
local SPELLS_OF_LAND = { "508", "508", "509", "508" }  -- fire, and lightning on the High Moor

-- An elite has a model and a name of its own in all lands. An elder is one of its kind, grown large in the dark.
local ELITE_GLOW, ELDER_GLOOM = 11201071, 11201072
local ELDER_SCALE = { [SLIME] = 1.9, [BOAR] = 1.7, [GOBLIN] = 2.2, [SHAMAN] = 2.1 }  -- all tower over the hero
local ranked = {
  [SLIME] = {
    elite = { "戴冠泥王", "戴冠泥王", "Crowned Ooze" },
    words = { "咕……这盏灯，我坐着正好。", "咕……這盞燈，我坐著正好。", "Glop. This lamp is where I sit." },
  },
  [BOAR] = {
    elite = { "焰鬃猪", "焰鬃豬", "Embermane" },
    words = { "哼。这条路我拱了三十年。", "哼。這條路我拱了三十年。", "Hrrmph. Thirty years I have rooted up this road." },
  },
  [GOBLIN] = {
    elite = { "红角贼首", "紅角賊首", "Redhorn Warlord" },
    words = { "又来一个送灯的。", "又來一個送燈的。", "Look, another one bringing us a lamp." },
  },
  [SHAMAN] = {
    elite = { "夜菇巫", "夜菇巫", "Nightcap Witch" },
    words = { "小点声，黑暗刚睡着。", "小點聲，黑暗剛睡著。", "Hush. The dark has only just gone to sleep." },
  },
}

for _, monster in ipairs(monsters) do
  local form, id = bodies[monster.body], MonsterOf(monster.land, monster.body)
  local sets = {}
  for _, ids in ipairs { form.sets, monster.body == SHAMAN and SPELLS_OF_LAND[monster.land] or "",
    EXTRA_OF_LAND[monster.land] } do if ids ~= "" then sets[#sets + 1] = ids end end
  local card = 210000 + id
  Goods(card, { monster.name[1] .. "图卡", monster.name[2] .. "圖卡", "Card: " .. monster.name[3] },
    { "集够了，就能在怪物图鉴里多写一行。", "集夠了，就能在怪物圖鑑裡多寫一行。", "Enough of them add a line to the Bestiary." },
    "card_" .. monster.body, math.min(monster.land + 1, 5), { sub_type = 20, only = 1 })
  local kind = {
    res_id = 73000 + id, desc = monster.desc, star = monster.land,
    affix_id = table.concat(sets, ";"),
    attr_elite = "601;602",
    attr_boss = monster.ranks or "701", base_distance = form.reach, lock_distance = form.sight,
    skill_infos = form.skills .. (OWN_SKILL[id] or ""),
  }
  local function row(rowName, fields) Monster(Say(With(kind, fields), "name", rowName)) end
  row(monster.name, { t_id = id, words = monster.words, chip_id = card,
    map_ids = ChaptersOf(monster.land, monster.body), buffGroup = monster.grants })
  if ranked[monster.body] then
    row(ranked[monster.body].elite, { t_id = EliteOf(monster.land, monster.body), res_id = 93010 + monster.body,
      own_fx = ELITE_GLOW })
    row({ monster.name[1] .. "元老", monster.name[2] .. "元老", "Elder " .. monster.name[3] }, {
      t_id = ElderOf(monster.land, monster.body), words = ranked[monster.body].words, scale = ELDER_SCALE[monster.body],
      own_fx = ELDER_GLOOM,
      base_distance = form.reach / ELDER_SCALE[monster.body], lock_distance = bodies[GOLEM].sight,
    })
  end
end

-- Comes with the new year, to maps that the festival picks. Its life follows from rules of its own.
Monster(Say({
  t_id = 90072, res_id = 93509, base_distance = 2.4, lock_distance = 20, skill_infos = bodies[GOLEM].skills,
  attr_elite = "703", drop = "261;1;100",
  desc = { "一年只醒一次，每次都饿着。", "一年只醒一次，每次都餓著。", "Wakes once a year, always hungry." },
  words = { "爆竹？我听不见。", "爆竹？我聽不見。", "Firecrackers? I cannot hear any." },
}, "name", { "年兽", "年獸", "The Nian" }))
