-- What makes an opened map, or a chest on it, different from the last one. The value is drawn between two numbers.
local function affix(id, name, group, fields)
  MapAffix(With({ id = id, rate = 100, buffGroup = With(group,
    name and { desc = name[1], desc_ft = name[2], desc_en = name[3] }) }, fields))
end
local function between(low, high, attribute, form) return (form or Raises)(attribute, low, high) end
local ELITE, BOSS, DROP, HERO, BOX, NPC = "E_AffixElite", "E_AffixBoss", "E_AffixDrop", "E_AffixSelf", "E_AffixBox",
  "E_AffixNpc"

-- All monsters.
affix(100001, { "怪物数量+{0}%", "怪物數量+{0}%", "{0}% more monsters" }, between(15, 60, "mosnterNum"), { drop_num = 5 })
affix(100002, { "怪物生命+{0}%", "怪物生命+{0}%", "Monsters have {0}% more life" }, between(15, 50, "hp", Multiplies),
  { drop_rate = 8, rate = 80 })
affix(100003, { "怪物伤害+{0}%", "怪物傷害+{0}%", "Monsters deal {0}% more damage" }, between(10, 40, "dam", Multiplies),
  { drop_rate = 10, rate = 80, level = 10 })
-- His own blows come back to the hero, who grows in strength much faster than in life: whole percents would kill him.
affix(100004, { "怪物反射{0}%物理伤害", "怪物反射{0}%物理傷害", "Monsters reflect {0}% of physical damage" },
  between(0.2, 0.6, "damReflectPt", Adds), { drop_rate = 18, rate = 25, quality = 3, level = 30, mutex_group = 1 })
affix(100005, { "怪物反射{0}%元素伤害", "怪物反射{0}%元素傷害", "Monsters reflect {0}% of elemental damage" },
  between(0.3, 1, "eleDamReflectPt", Adds), { drop_rate = 18, rate = 25, quality = 3, level = 30, mutex_group = 1 })
affix(100006, { "怪物有{0}%几率格挡攻击", "怪物有{0}%機率格擋攻擊", "Monsters block attacks {0}% of the time" },
  between(15, 35, "atkBlock", Adds), { drop_rate = 14, rate = 30, quality = 3, level = 30, mutex_group = 2 })
affix(100007, { "怪物有{0}%几率格挡法术", "怪物有{0}%機率格擋法術", "Monsters block spells {0}% of the time" },
  between(15, 35, "matkBlock", Adds), { drop_rate = 14, rate = 30, quality = 3, level = 30, mutex_group = 2 })
affix(100008, { "怪物移动速度+{0}%", "怪物移動速度+{0}%", "Monsters are {0}% faster" }, between(10, 30, "moveSpeed"),
  { drop_rate = 5, rate = 70 })
affix(100009, { "怪物{0}%的物理伤害附加为火焰", "怪物{0}%的物理傷害附加為火焰", "Monsters add {0}% of physical damage as fire" },
  between(15, 40, "damEx2FirePt", Adds), { drop_rate = 9, rate = 50, quality = 2, mutex_group = 3 })
affix(100010, { "怪物{0}%的物理伤害附加为冰霜", "怪物{0}%的物理傷害附加為冰霜", "Monsters add {0}% of physical damage as frost" },
  between(15, 40, "damEx2IcePt", Adds), { drop_rate = 9, rate = 50, quality = 2, mutex_group = 3 })

-- The hero.
affix(200001, { "你的护甲{0}%", "你的護甲{0}%", "Your armour {0}%" }, Raises("def", -10, -30),
  { affixTarget = HERO, drop_rate = 8, rate = 60, quality = 2 })
affix(200002, { "你的移动速度+{0}%", "你的移動速度+{0}%", "You are {0}% faster" }, between(10, 20, "moveSpeed"),
  { affixTarget = HERO, rate = 50 })
for index, element in ipairs {
  { attribute = "fireDef", name = { "火焰", "火焰", "fire" } },
  { attribute = "iceDef", name = { "冰霜", "冰霜", "frost" } },
  { attribute = "lightningDef", name = { "闪电", "閃電", "lightning" } },
  { attribute = "darkDef", name = { "混沌", "混沌", "chaos" } },
} do
  local cn, ft, en = table.unpack(element.name)
  affix(200003 + index, { "你的" .. cn .. "抗性{0}%", "你的" .. ft .. "抗性{0}%", "Your " .. en .. " resistance {0}%" },
    Adds(element.attribute, -15, -35),
    { affixTarget = HERO, drop_rate = 12, rate = 25, quality = 3, level = 40, mutex_group = 4 })
end
affix(200025, { "你的生命回复效果{0}%", "你的生命回復效果{0}%", "Healing received {0}%" }, Adds("hpReplyRatePt", -30, -70),
  { affixTarget = HERO, drop_rate = 15, rate = 20, quality = 4, level = 60, mutex_group = 5 })
affix(200026, { "你的魔力回复效果{0}%", "你的魔力回復效果{0}%", "Mana received {0}%" }, Adds("mpReplyRatePt", -30, -70),
  { affixTarget = HERO, drop_rate = 15, rate = 20, quality = 4, level = 60, mutex_group = 5 })
affix(200027, { "你的暴击伤害{0}%", "你的暴擊傷害{0}%", "Your critical damage {0}%" }, Adds("critDam", -20, -60),
  { affixTarget = HERO, drop_rate = 12, rate = 20, quality = 4, level = 60, mutex_group = 5 })
affix(200028, { "你的攻击速度{0}%", "你的攻擊速度{0}%", "Your attack speed {0}%" }, Raises("atkSpeed", -10, -25),
  { affixTarget = HERO, drop_rate = 15, rate = 20, quality = 4, level = 60, mutex_group = 5 })

-- Elites, bosses, and who else turns up.
affix(300001, { "精英怪物+{0}%", "精英怪物+{0}%", "{0}% more elites" }, between(5, 20, "mosnterNum"),
  { affixTarget = ELITE, drop_rate = 6, rate = 90 })
affix(300002, { "精英生命+{0}%", "精英生命+{0}%", "Elites have {0}% more life" }, between(20, 60, "hp", Multiplies),
  { affixTarget = ELITE, drop_rate = 6, rate = 60 })
-- Only the lamps of the road have this one (maps.lua).
affix(300004, { "首领生命+{0}%", "首領生命+{0}%", "The boss has {0}% more life" }, between(100, 500, "hp", Multiplies),
  { affixTarget = BOSS, rate = 0 })
affix(300003, { "首领伤害+{0}%", "首領傷害+{0}%", "The boss deals {0}% more damage" }, between(10, 40, "dam", Multiplies),
  { affixTarget = BOSS, drop_rate = 8, rate = 60 })
affix(400001, { "路边有宝箱", "路邊有寶箱", "There are wayside chests" }, between(1, 1, "dropNum"),
  { affixTarget = DROP, rate = 99 })
affix(400002, { "浓雾弥漫", "濃霧瀰漫", "Fog lies on the map" }, between(100, 100, "dropRate"),
  { affixTarget = DROP, rate = 0, impact = "E_MonsterBornFog" })
affix(400003, { "雾中怪物更强，掉落更多：{0}%", "霧中怪物更強，掉落更多：{0}%", "What comes out of the fog is stronger and richer: {0}%" },
  between(50, 150, "dropRate"), { affixTarget = DROP, rate = 0, impact = "E_MonsterBornFog" })
affix(500001, { "莎莉在这里摆摊", "莎莉在這裡擺攤", "Shali has set up her stall here" }, between(1, 1, "dropNum"),
  { affixTarget = NPC, rate = 20, quality = 2 })
affix(700001, { "掉落几率+{0}%", "掉落機率+{0}%", "{0}% better chance of loot" }, between(10, 40, "dropRate"),
  { affixTarget = HERO, rate = 60 })
affix(700002, { "掉落数量+{0}%", "掉落數量+{0}%", "{0}% more loot" }, between(10, 30, "dropNum"),
  { affixTarget = HERO, rate = 40, quality = 2 })
affix(700003, { "经验+{0}%", "經驗+{0}%", "{0}% more experience" }, between(5, 25, "dropExp"),
  { affixTarget = HERO, rate = 60, is_lvup = true })

-- Chests: what their guards are like, and what those drop.
affix(800001, { "守卫生命+{0}%", "守衛生命+{0}%", "Guards have {0}% more life" }, between(20, 80, "hp", Multiplies),
  { affixTarget = BOX, impact = "E_MonsterBornBox" })
affix(800002, { "守卫伤害+{0}%", "守衛傷害+{0}%", "Guards deal {0}% more damage" }, between(10, 50, "dam", Multiplies),
  { affixTarget = BOX, impact = "E_MonsterBornBox" })
affix(800003, { "守卫反射{0}%物理伤害", "守衛反射{0}%物理傷害", "Guards reflect {0}% of physical damage" },
  between(1, 3, "damReflectPt", Adds), { affixTarget = BOX, impact = "E_MonsterBornBox", rate = 25, quality = 2,
  mutex_group = 11 })
affix(800004, { "守卫反射{0}%元素伤害", "守衛反射{0}%元素傷害", "Guards reflect {0}% of elemental damage" },
  between(1, 3, "eleDamReflectPt", Adds), { affixTarget = BOX, impact = "E_MonsterBornBox", rate = 25, quality = 2,
  mutex_group = 11 })
affix(800005, { "守卫有{0}%几率格挡攻击", "守衛有{0}%機率格擋攻擊", "Guards block attacks {0}% of the time" },
  between(20, 50, "atkBlock", Adds), { affixTarget = BOX, impact = "E_MonsterBornBox", rate = 25, quality = 2,
  mutex_group = 12 })
affix(800006, { "守卫有{0}%几率格挡法术", "守衛有{0}%機率格擋法術", "Guards block spells {0}% of the time" },
  between(20, 50, "matkBlock", Adds), { affixTarget = BOX, impact = "E_MonsterBornBox", rate = 25, quality = 2,
  mutex_group = 12 })
-- Guards drop by the first number, whatever was drawn, so these have only one.
affix(800011, { "守卫掉落数量+{0}%", "守衛掉落數量+{0}%", "Guards drop {0}% more" }, between(50, 50, "dropNum"),
  { affixTarget = BOX, rate = 80 })
affix(800012, { "守卫掉落几率+{0}%", "守衛掉落機率+{0}%", "Guards drop loot {0}% more often" }, between(50, 50, "dropRate"),
  { affixTarget = BOX, rate = 80 })
affix(800013, { "守卫经验+{0}%", "守衛經驗+{0}%", "Guards give {0}% more experience" }, between(150, 150, "dropExp"),
  { affixTarget = BOX, rate = 60 })

-- The chests: three woods, and the rarer iron ones. The last digit is the quality.
for family, box in ipairs {
  { name = { "朽木箱", "朽木箱", "Rotten crate" }, desc = { "里面有东西在动。", "裡面有東西在動。", "Something moves inside." },
    maker = { "钉箱子的人没有留名。", "釘箱子的人沒有留名。", "Whoever nailed it shut left no name." }, icon = "crate" },
  { name = { "铁皮箱", "鐵皮箱", "Ironbound chest" }, desc = { "锁是从里面坏的。", "鎖是從裡面壞的。", "The lock was broken from within." },
    maker = { "守夜人封存，第九十盏灯。", "守夜人封存，第九十盞燈。", "Sealed by the night watch, lamp ninety." }, icon = "chest" },
} do
  for quality = 1, 5 do
    local row = Say(Say(Say({
      id = 1000 * family + quality, quality = quality, icon = "uis/mapicon/" .. box.icon, model_id = 96000 + family,
      drop_num = family .. ";" .. 2 + family + quality // 2,
      drop_item = table.concat({ 200 + math.min(quality, 4) .. ";1;60", 210 + math.min(quality, 4) .. ";1;40",
        140 + family .. ";2;50", 160 + family .. ";1;" .. 20 * quality, 221 .. ";1;25", 170 + family .. ";2;40" }, "#"),
    }, "name", box.name), "desc", box.desc), "autor", box.maker)
    MapBox(row)
  end
end
