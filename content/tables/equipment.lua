-- Equipment: for every twenty levels a set of seven parts and three kinds of weapon, and the affixes they can carry.
local HEAD, BODY, HAND, LEG, SHOES, WEAPON, RING, NECKLACE = 1, 2, 3, 4, 5, 6, 7, 8
local SLOTS = { "E_Head", "E_Body", "E_Hand", "E_Leg", "E_Shoes", "E_Weapon", "E_Ring", "E_Necklace" }
local SWORD, BOW, ROD = 1, 2, 3
local WHITE, GREEN, BLUE, PINK, ORANGE, RED = 1, 2, 3, 4, 5, 6

-- Affixes. An affix's value at a level is about value + growth * level, up to the level `upTo`; without growth it
-- stays. priority 1 (rare) to 5 (common) sets how often it is drawn.
local function affix(id, position, slots, group, fields)
  local names = {}
  for i, slot in ipairs(slots) do names[i] = SLOTS[slot] end
  EquipAffix(With({
    t_id = id, affix_pos = position, need_slot = table.concat(names, ";"), buffGroup = group, priority = 5,
    score = 1,
  }, fields))
end
local function upTo(level, group) return With(group, { enhance_value = level }) end
local ALWAYS = 495  -- grows with every level that a monster can have
local IN_NO_POOL = 4294967295  -- as a priority: only the rows of pieces give it

-- Base affixes: what a part is for.
affix(1001, "E_AffixBase", { HEAD }, upTo(ALWAYS, Adds("def", 6, 2)), { score = 0.4 })
affix(1002, "E_AffixBase", { BODY }, upTo(ALWAYS, Adds("def", 10, 3.5)), { score = 0.4 })
affix(1003, "E_AffixBase", { HAND }, upTo(ALWAYS, Adds("def", 4, 1.2)), { score = 0.4 })
affix(1004, "E_AffixBase", { LEG }, upTo(ALWAYS, Adds("hp", 15, 7)), { score = 0.15 })
affix(1005, "E_AffixBase", { SHOES }, upTo(ALWAYS, Adds("miss", 5, 1.5)), { score = 0.4 })
affix(1006, "E_AffixBase", { WEAPON }, upTo(ALWAYS, Adds("dam", 5, 1.4)), { score = 3 })
affix(1007, "E_AffixBase", { RING }, upTo(ALWAYS, Adds("dam", 2, 0.5)), { score = 3 })
affix(1008, "E_AffixBase", { NECKLACE }, upTo(ALWAYS, Adds("mp", 8, 0.8)), { score = 0.5 })
affix(1016, "E_AffixBase", { WEAPON }, upTo(ALWAYS, Adds("dam", 4, 1.35)), { score = 3 })
-- Too little for a base affix alone, which a blight would make of it.
affix(1017, "E_AffixBase", { WEAPON }, upTo(ALWAYS, Adds("fireDam", 1, 0.2)), { priority = IN_NO_POOL, score = 1.5 })

-- Front affixes: how a piece strikes and holds.
local ALL, ARMOUR, JEWELS, HITS = { HEAD, BODY, HAND, LEG, SHOES, WEAPON, RING, NECKLACE },
  { HEAD, BODY, HAND, LEG, SHOES }, { RING, NECKLACE }, { WEAPON, RING, HAND }
affix(2001, "E_AffixPosFront", ALL, upTo(ALWAYS, Adds("power", 2, 0.35)), { type = "E_power", score = 1 })
affix(2002, "E_AffixPosFront", ALL, upTo(ALWAYS, Adds("agile", 2, 0.35)), { type = "E_agile", score = 1 })
affix(2003, "E_AffixPosFront", ALL, upTo(ALWAYS, Adds("intelligence", 2, 0.35)), { type = "E_intelligence", score = 1 })
affix(2004, "E_AffixPosFront", ARMOUR, upTo(ALWAYS, Adds("hp", 12, 5)), { score = 0.15 })
affix(2005, "E_AffixPosFront", ARMOUR, upTo(ALWAYS, Adds("def", 5, 1.8)), { score = 0.4 })
affix(2006, "E_AffixPosFront", HITS, upTo(200, Raises("dam", 4, 0.08)), { priority = 4, score = 6, mutex_group = "1" })
affix(2007, "E_AffixPosFront", HITS, upTo(ALWAYS, Adds("fireDam", 2, 0.5)),
  { priority = 4, score = 1.5, mutex_group = "2" })
affix(2008, "E_AffixPosFront", HITS, upTo(ALWAYS, Adds("iceDam", 2, 0.5)),
  { priority = 4, score = 1.5, mutex_group = "2" })
affix(2009, "E_AffixPosFront", HITS, upTo(ALWAYS, Adds("lightningDam", 2, 0.5)),
  { priority = 4, score = 1.5, mutex_group = "2" })
affix(2010, "E_AffixPosFront", { BODY, LEG }, upTo(200, Raises("hp", 3, 0.05)),
  { priority = 3, need_quality = GREEN, score = 6 })
affix(2011, "E_AffixPosFront", { WEAPON }, upTo(200, Raises("atkSpeed", 4, 0.06)),
  { priority = 3, need_quality = GREEN, score = 8 })
affix(2012, "E_AffixPosFront", JEWELS, upTo(200,
  Raises("eleHurtPt", 4, 0.08, { desc = "元素伤害+{0}%", desc_ft = "元素傷害+{0}%", desc_en = "Elemental damage +{0}%" })),
  { priority = 3, need_quality = BLUE, score = 5 })
affix(2013, "E_AffixPosFront", { HEAD, NECKLACE }, upTo(ALWAYS, Adds("mp", 5, 0.5)), { score = 0.5 })

-- Back affixes: luck, resistance and recovery.
affix(3001, "E_AffixPosBack", ALL, upTo(150, Adds("fireDef", 4, 0.1)), { score = 2 })
affix(3002, "E_AffixPosBack", ALL, upTo(150, Adds("iceDef", 4, 0.1)), { score = 2 })
affix(3003, "E_AffixPosBack", ALL, upTo(150, Adds("lightningDef", 4, 0.1)), { score = 2 })
affix(3004, "E_AffixPosBack", JEWELS, upTo(150, Adds("darkDef", 3, 0.08)),
  { priority = 4, need_level = 40, score = 2.5 })
affix(3005, "E_AffixPosBack", { HAND, WEAPON, RING }, upTo(200, Adds("crit", 1, 0.02)), { priority = 4, score = 8 })
affix(3006, "E_AffixPosBack", { HAND, WEAPON, NECKLACE }, upTo(200, Adds("critDam", 5, 0.12)),
  { priority = 4, score = 2 })
affix(3007, "E_AffixPosBack", { BODY, LEG, NECKLACE }, upTo(200, Adds("hpReply", 0.1, 0.002)),
  { priority = 4, score = 20 })
affix(3008, "E_AffixPosBack", { HEAD, RING }, upTo(200, Adds("mpReply", 0.2, 0.004)), { priority = 4, score = 10 })
affix(3009, "E_AffixPosBack", { SHOES }, Raises("moveSpeed", 6), { priority = 4, score = 3 })
affix(3010, "E_AffixPosBack", { HEAD, SHOES, NECKLACE }, Raises("dropRate", 8),
  { priority = 3, need_quality = GREEN, score = 2 })
affix(3011, "E_AffixPosBack", { HEAD, SHOES, RING }, Raises("dropExp", 5),
  { priority = 3, need_quality = GREEN, score = 3 })
affix(3012, "E_AffixPosBack", { WEAPON, RING }, upTo(200, Adds("damSuckPt", 3, 0.04)),
  { priority = 3, need_quality = BLUE, score = 4 })
affix(3013, "E_AffixPosBack", { HAND, SHOES }, upTo(ALWAYS, Adds("miss", 4, 1.2)), { score = 0.4 })
affix(3014, "E_AffixPosBack", { BODY, HEAD }, Adds("hurtSubPt", 2), { priority = 2, need_quality = PINK, score = 10 })
affix(3015, "E_AffixPosBack", { WEAPON }, upTo(200, Bleeds(16, 0.1)),
  { priority = 3, need_quality = BLUE, score = 5 })

-- Affixes of two effects, each weaker than alone. A double lock stone keeps them.
local TWOFOLD = { priority = 2, need_quality = BLUE }
affix(2014, "E_AffixPosFront", ARMOUR, { upTo(ALWAYS, Adds("hp", 8, 3.2)), upTo(ALWAYS, Adds("def", 3, 1.2)) },
  With(TWOFOLD, { score = 0.22 }))
affix(2015, "E_AffixPosFront", HITS, { upTo(ALWAYS, Adds("power", 1, 0.24)), upTo(ALWAYS, Adds("agile", 1, 0.24)) },
  TWOFOLD)
affix(3016, "E_AffixPosBack", JEWELS, { upTo(150, Adds("fireDef", 3, 0.06)), upTo(150, Adds("iceDef", 3, 0.06)) },
  With(TWOFOLD, { score = 2 }))

-- Affixes that show where the rest of a build does: each is worth about as much as its neighbours, to the right hero.
affix(2016, "E_AffixPosFront", { WEAPON, HAND }, upTo(200, FromNear(4, 0.05)),
  { priority = 3, need_quality = BLUE, score = 4 })
affix(2017, "E_AffixPosFront", { WEAPON, RING }, upTo(200, FromAfar(5, 0.06)),
  { priority = 3, need_quality = BLUE, score = 3 })
affix(2018, "E_AffixPosFront", JEWELS, upTo(200, Adds("eleThr", 2, 0.02)),
  { priority = 3, need_quality = BLUE, score = 5 })
affix(2019, "E_AffixPosFront", { WEAPON, HAND }, Adds("tripleHurtRatePt", 1),
  { priority = 2, need_quality = PINK, score = 20 })
affix(3017, "E_AffixPosBack", { BODY, LEG }, upTo(200, Adds("dotDef", 8, 0.06)),
  { priority = 3, need_quality = GREEN, score = 1 })
affix(3018, "E_AffixPosBack", { WEAPON, NECKLACE }, upTo(200, Raises("dotDamPt", 8, 0.06)),
  { priority = 3, need_quality = BLUE, score = 2 })
affix(3019, "E_AffixPosBack", { WEAPON, NECKLACE }, upTo(200, Adds("damSuckmpPt", 1, 0.01)),
  { priority = 3, need_quality = BLUE, score = 6 })
affix(3020, "E_AffixPosBack", { HAND, RING }, Adds("hitTomp", 1), { priority = 2, need_quality = BLUE, score = 10 })
affix(3021, "E_AffixPosBack", { HEAD, LEG },
  { upTo(200, Adds("selfRateAvoidFirePt", 10, 0.1)), upTo(200, Adds("selfRateAvoidLightningPt", 10, 0.1)) },
  With(TWOFOLD, { score = 0.5 }))
affix(3022, "E_AffixPosBack", { BODY, SHOES },
  { upTo(200, Adds("selfRateAvoidDizzyPt", 10, 0.1)), upTo(200, Adds("selfRateAvoidBloodPt", 10, 0.1)) },
  With(TWOFOLD, { score = 0.5 }))
affix(3023, "E_AffixPosBack", { RING }, { upTo(200, Adds("damSuckPt", 2, 0.03)), Adds("hpSuckReplyPt", 5) },
  With(TWOFOLD, { score = 3 }))
-- Only a staff has enough of one element to make another of it.
for index, turn in ipairs { "lightningEx2FirePt", "iceEx2FirePt", "fireEx2DarkPt" } do
  affix(2020 + index, "E_AffixPosFront", { WEAPON }, upTo(200, Adds(turn, 6, 0.06)),
    With(TWOFOLD, { need_equip_type = "E_Rod", score = 3, mutex_group = "3" }))
end

-- The rarest lend the skill that sits in the piece an assist, which takes no socket. Any skill has a use for these.
local LENT_LEVEL = 20
for index, lent in ipairs {
  { assist = 3200001, name = { "蓄力", "蓄力", "Might" } }, { assist = 3200002, name = { "迅捷", "迅捷", "Haste" } },
  { assist = 3200006, name = { "节流", "節流", "Thrift" } }, { assist = 3200009, name = { "急智", "急智", "Quick Wits" } },
} do
  local cn, ft, en = table.unpack(lent.name)
  affix(2030 + index, "E_AffixPosFront", { WEAPON, BODY }, Say({ id = lent.assist, value_type = 2, value = LENT_LEVEL },
    "desc", { "主技能附带{0}级的“" .. cn .. "”", "主技能附帶{0}級的「" .. ft .. "」",
      "Adds level {0} " .. en .. " to its main skill" }),
    { priority = 1, need_quality = PINK, score = 4, mutex_group = "4" })
end


-- What grows on blighted pieces only: no quality is too low for it.
affix(4001, "E_AffixBase", { RING }, upTo(ALWAYS, Adds("darkDam", 4, 1)), { need_quality = ORANGE, score = 2 })
affix(4002, "E_AffixBase", { HEAD, BODY, HAND, LEG, SHOES, NECKLACE }, upTo(ALWAYS, Adds("hp", 20, 9)),
  { need_quality = ORANGE, score = 0.15 })

-- It is worth the physical damage whose place it takes, which a hero's talents and gear raise more. Orange pieces draw
-- base affixes at random too, so this one needs a higher quality.
affix(4003, "E_AffixBase", { WEAPON }, upTo(ALWAYS, Adds("darkDam", 10, 3.6)), { need_quality = RED, score = 1.2 })

-- Fixed affixes of legendary pieces.
affix(5001, "E_AffixFixed", { WEAPON }, Multiplies("dam", 12), { need_quality = ORANGE, score = 10 })
affix(5002, "E_AffixFixed", { BODY, LEG }, Multiplies("hp", 10), { need_quality = ORANGE, score = 10 })
affix(5003, "E_AffixFixed", { HEAD, NECKLACE },
  Adds("skillCD", -0.3, 0, { desc = "技能冷却{0}秒", desc_ft = "技能冷卻{0}秒", desc_en = "Cooldowns {0} s" }),
  { need_quality = ORANGE, score = 30 })
affix(5004, "E_AffixFixed", { HAND, RING }, Adds("critDam", 25), { need_quality = ORANGE, score = 2 })
affix(5005, "E_AffixFixed", { SHOES }, Raises("moveSpeed", 15), { need_quality = ORANGE, score = 3 })

-- The parts of a set: slot, kind of weapon, name, base affixes, hand and model, how many skills fit, who it suits.
local PARTS = {
  { slot = HEAD, name = { "盔", "盔", "Helm" }, affixes = "1001", icon = "helm" },
  { slot = BODY, name = { "甲", "甲", "Mail" }, affixes = "1002", icon = "armour", holes = 6 },
  { slot = HAND, name = { "手套", "手套", "Gloves" }, affixes = "1003", icon = "gloves" },
  { slot = LEG, name = { "护腿", "護腿", "Leggings" }, affixes = "1004", icon = "leggings" },
  { slot = SHOES, name = { "靴", "靴", "Boots" }, affixes = "1005", icon = "boots", holes = 3 },
  { slot = WEAPON, name = { "剑", "劍", "Sword" }, affixes = "1006", icon = "sword", holes = 6, weapon = SWORD,
    model = 92035 },
  { slot = RING, name = { "戒指", "戒指", "Ring" }, affixes = "1007", icon = "ring", holes = 4 },
  { slot = NECKLACE, name = { "项链", "項鍊", "Necklace" }, affixes = "1008", icon = "necklace", holes = 4 },
  { slot = WEAPON, name = { "弓", "弓", "Bow" }, affixes = "1016", icon = "bow", holes = 6, weapon = BOW, model = 92036,
    hand = "E_WeaponL" },
  { slot = WEAPON, name = { "杖", "杖", "Staff" }, affixes = "1016;1017", icon = "staff", holes = 6, weapon = ROD,
    model = 92037 },
}
local KINDS = { "E_power", "E_agile", "E_intelligence" }
local SETS = {
  { "土制", "土製", "Homemade", desc = { "母亲们做的，比看上去结实。", "母親們做的，比看上去結實。",
    "Mothers' work, and tougher than you would think." } },
  { "守夜", "守夜", "Watchman's", desc = { "守夜队的旧物，上面还留着名字。", "守夜隊的舊物，上面還留著名字。",
    "Old stock of the watch, with a name still on it." } },
  { "炭钢", "炭鋼", "Charcoal-steel", desc = { "炭窑坡的最后一炉。", "炭窯坡的最後一爐。", "The last batch from Charcoal Slope." } },
  { "缠苇", "纏葦", "Reedbound", desc = { "下雨时，苇条会自己收紧。", "下雨時，葦條會自己收緊。",
    "The reeds tighten by themselves when it rains." } },
  { "沉银", "沉銀", "Sunken-silver", desc = { "从潭底捞上来的，一直是凉的。", "從潭底撈上來的，一直是涼的。",
    "Brought up from the bottom of the tarn, and cold ever since." } },
  { "雾纹", "霧紋", "Mistmarked", desc = { "上面的花纹每天早晨都不一样。", "上面的花紋每天早晨都不一樣。",
    "The pattern is a different one every morning." } },
  { "地火", "地火", "Peatforged", desc = { "在泥炭里烧了一百年才烧成。", "在泥炭裡燒了一百年才燒成。",
    "A hundred years in burning peat." } },
  { "立石", "立石", "Standing-stone", desc = { "石圈里少了一块，就在这儿。", "石圈裡少了一塊，就在這裡。",
    "A stone is missing from the circle. This is where it went." } },
  { "白骨", "白骨", "Bonewhite", desc = { "谁的，没人问过。", "誰的，沒人問過。", "Nobody has asked whose." } },
  { "霜鬃", "霜鬃", "Rimemane", desc = { "碰到皮肤的地方会结霜。", "碰到皮膚的地方會結霜。", "Frost grows at the touch of skin." } },
  { "修院", "修院", "Priory", desc = { "上面抄满了星星的名字。", "上面抄滿了星星的名字。", "Covered in the names of stars." } },
  { "母灯", "母燈", "Mother-lamp", desc = { "在最黑的地方，它有一点亮。", "在最黑的地方，它有一點亮。",
    "A little light, where it is darkest." } },
}
-- Each set is made twice, the second time ten levels better.
local LEVELS_OF_SET, MAKES = 20, { { "", "", "" }, { "加固的", "加固的", "Reinforced " } }
local function idOf(set, make, part) return 510000 + 100 * set + 50 * (make - 1) + part end
-- The plain sword that is found at a level.
function SwordOf(level) return idOf(level // LEVELS_OF_SET + 1, level % LEVELS_OF_SET // 10 + 1, 6) end

local function piece(id, part, name, desc, quality, level, fields)
  local stage = level <= 50 and 1 or level <= 100 and 2 or 3
  Goods(id, name, desc, part.icon, quality, With({
    type = ITEM_EQUIP, sub_type = ITEM_EQUIP, stack_num = 1, level = math.max(level, 1), put_level = math.max(level, 1),
    equip_stage = stage,
    decomp = 210001, decomp_num = 1,
  }, fields))
end
local function equip(id, part, kind, fields)
  Equip(With({
    id = id, slot = part.slot, type = KINDS[kind], equip_affix = part.affixes, equip_holes = part.holes,
    equip_type = part.weapon,
    cloth_id = part.model, e_pos = part.hand or part.weapon and "E_Weapon" or nil,
  }, fields))
end

-- The sword that everybody starts with.
piece(510000, PARTS[6], { "旧铁剑", "舊鐵劍", "Old iron sword" },
  { "守夜队的剑。剑柄上刻着别人的名字。", "守夜隊的劍。劍柄上刻著別人的名字。", "A sword of the watch. The hilt bears someone else's name." }, WHITE, 0,
  { only = 1 })
equip(510000, PARTS[6], 1, { skill_list = "3000001" })

for set, title in ipairs(SETS) do
  for make, prefix in ipairs(MAKES) do
    for index, part in ipairs(PARTS) do
      local id = idOf(set, make, index)
      local name = {}
      for i = 1, 3 do name[i] = prefix[i] .. (i == 3 and make > 1 and title[3]:lower() or title[i])
        .. (i == 3 and " " .. part.name[3]:lower() or part.name[i]) end
      piece(id, part, name, title.desc, WHITE, (set - 1) * LEVELS_OF_SET + 10 * (make - 1))
      -- Armour suits each hero in turn, weapons the one who knows them.
      equip(id, part, part.weapon or (set + index) % 3 + 1)
    end
  end
end

-- What a single legend does, beside the fixed affix that it shares with others. Groups that a player could not read
-- from the attribute's name have a text of their own.
local SELF, ENEMY, THE_HIT = 1, 3, 5  -- who gets what something triggers
local PALSY, INVULNERABLE, TAUNT, RESPITE = 10009, 10044, 10046, 40001
local FIXED = 2
local function says(effect, desc) return { Say(effect, "desc", desc) } end
-- For five seconds, and not again before they are over.
local function brief(trigger, effect, desc)
  return Say(With(effect, { trigger = trigger, tgt_type = SELF, last_time = 5, cd = 5 }), "desc", desc)
end
local function lays(buff, trigger, receiver, seconds, pause, desc)
  return Say({ id = buff, value_type = FIXED, trigger = trigger, tgt_type = receiver, last_time = seconds, cd = pause },
    "desc", desc)
end

-- The spells of later monsters cannot be dodged.
local IN_THE_HOLT = says(Adds("matkmissRate", 8), { "闪避{0}%的法术，但在黑潭及更远的地图上无效",
  "閃避{0}%的法術，但在黑潭及更遠的地圖上無效", "Dodges {0}% of spells, but none on maps of the Tarn and beyond" })
local SLAYS = says(Adds("slay", 3), { "击中生命不足{0}%的敌人时将其斩杀", "擊中生命不足{0}%的敵人時將其斬殺",
  "A hit slays foes below {0}% of their life" })
local FROZEN_STEPS = says(Adds("agile10ToIceDam", 1), { "每10点敏捷增加{0}点冰霜伤害", "每10點敏捷增加{0}點冰霜傷害",
  "{0} frost damage for every 10 agility" })
local SOONER = says(Raises("dotDurPt", 8), { "你造成的持续伤害，间隔缩短{0}%", "你造成的持續傷害，間隔縮短{0}%",
  "Your lasting damage strikes at intervals {0}% shorter" })
local OWED = { brief("击败时", Raises("dam", 6), { "击败敌人后5秒内，物理伤害+{0}%", "擊敗敵人後5秒內，物理傷害+{0}%",
  "A kill gives +{0}% physical damage for 5 s" }) }
local CHASED = { brief("被伤害时", Raises("moveSpeed", 10), { "受伤后5秒内，移动速度+{0}%", "受傷後5秒內，移動速度+{0}%",
  "A wound gives +{0}% speed for 5 s" }) }
local BRACES = { Adds("block", 4), brief("格挡时", Raises("def", 20), { "格挡后5秒内，护甲+{0}%", "格擋後5秒內，護甲+{0}%",
  "A block gives +{0}% armour for 5 s" }) }
local HOLDS = { lays(PALSY, "暴击时", ENEMY, 1.5, 8, { "暴击使敌人瘫痪1.5秒，每8秒一次", "暴擊使敵人癱瘓1.5秒，每8秒一次",
  "Criticals palsy foes for 1.5 s, every 8 s" }), Adds("damByTargetPalsyPt", 10) }
local TAUNTS = { lays(TAUNT, "暴击时", ENEMY, 4, 4, { "暴击嘲讽敌人4秒，每4秒一次", "暴擊嘲諷敵人4秒，每4秒一次",
    "Criticals taunt foes for 4 s, every 4 s" }),
  Say(With(Raises("hurtPt", 20), { trigger = "攻击暴击时", tgt_type = THE_HIT, tgt_state = "嘲讽中" }), "desc",
    { "攻击暴击对仅受嘲讽的敌人伤害+{0}%", "攻擊暴擊對僅受嘲諷的敵人傷害+{0}%",
      "Critical attacks: +{0}% on foes only taunted" }) }
local UNTOUCHED = { lays(INVULNERABLE, "濒危时", SELF, 2, 60, { "生命不足20%时免疫伤害，最多2秒，每60秒一次",
  "生命不足20%時免疫傷害，最多2秒，每60秒一次", "Below 20% life nothing hurts you, for 2 s at most, every 60 s" }) }
local RESTS = { lays(RESPITE, "击败时", SELF, 1, 20, { "击败敌人时回复10%生命，每20秒一次", "擊敗敵人時回復10%生命，每20秒一次",
  "A kill heals 10% of your life, every 20 s" }) }

-- Legends, one for each slot in every land. Its bosses drop them, and an orange bundle holds those near the map's
-- level, but no weapon. Saves know them by their place in this list, so a new one goes to its end.
local LEGENDS = {
  { land = 1, part = 3, level = 10, name = { "剪芯人的手套", "剪芯人的手套", "The Wick-trimmer's Gloves" },
    desc = { "烧不着，只是一直有股焦味。", "燒不著，只是一直有股焦味。", "They never burn. They only smell of it." },
    fixed = "5004",
    own = { Adds("selfRateAvoidFirePt", 50) } },
  { land = 1, part = 7, level = 10, name = { "树篱的婚戒", "樹籬的婚戒", "The Hedge's Wedding Ring" },
    desc = { "在一根长了四十年的枝条上找到的。", "在一根長了四十年的枝條上找到的。", "Found on a branch that took forty years to grow through it." },
    fixed = "5004",
    own = IN_THE_HOLT },
  { land = 1, part = 6, level = 20, name = { "磨坊主的账本刀", "磨坊主的帳本刀", "The Miller's Reckoning" },
    desc = { "欠他的，都记在刃上。", "欠他的，都記在刃上。", "What he is owed is notched into the blade." }, fixed = "5001",
    own = OWED },
  { land = 1, part = 1, level = 20, name = { "灯匠护目盔", "燈匠護目盔", "The Lampwright's Visor" },
    desc = { "直视过母灯的人才需要它。", "直視過母燈的人才需要它。", "For those who have looked into the Mother Lamp." }, fixed = "5003",
    own = { Raises("burnDam", 15) } },
  { land = 1, part = 5, level = 20, name = { "送信人之靴", "送信人之靴", "The Messenger's Boots" },
    desc = { "信没送到，靴子到了。", "信沒送到，靴子到了。", "The letter never arrived. The boots did." }, fixed = "5005",
    own = CHASED },
  { land = 1, part = 4, level = 30, name = { "偷猎者的绑腿", "偷獵者的綁腿", "The Poacher's Gaiters" },
    desc = { "夹子合上过三次，都没夹住。", "夾子合上過三次，都沒夾住。", "Three traps have closed on them. None held." },
    fixed = "5002",
    own = { Adds("selfRateAvoidDizzyPt", 30) } },
  { land = 1, part = 8, level = 40, name = { "獠牙念珠", "獠牙念珠", "Rosary of Tusks" },
    desc = { "每一颗都是一次没跑掉。", "每一顆都是一次沒跑掉。", "One bead for each time he did not get away." },
    fixed = "5003",
    own = SLAYS },
  { land = 1, part = 2, level = 50, name = { "烧炭人的围裙", "燒炭人的圍裙", "The Charcoal Burner's Apron" },
    desc = { "原来是什么颜色，没人记得。", "原來是什麼顏色，沒人記得。", "Nobody remembers what colour it was." },
    fixed = "5002",
    own = { Adds("burnDef", 30) } },
  { land = 2, part = 9, level = 60, name = { "沉钟弦", "沉鐘弦", "String of the Drowned Bell" },
    desc = { "拉开时，水下会有人答应。", "拉開時，水下會有人答應。", "Draw it, and someone answers from under the water." }, fixed = "5001",
    own = { Raises("castFlySpeed", 15), FromAfar(5) } },
  { land = 2, part = 2, level = 60, name = { "潭心鳞甲", "潭心鱗甲", "Scales of the Tarn" },
    desc = { "不是鱼的鳞。", "不是魚的鱗。", "Not from a fish." }, fixed = "5002",
    own = { Adds("iceDefLimit", 3), Adds("iceDef", 15) } },
  { land = 2, part = 7, level = 60, name = { "渡船夫的指环", "渡船夫的指環", "The Ferryman's Ring" },
    desc = { "他从不找零。", "他從不找零。", "He never gives change." }, fixed = "5004",
    own = { Adds("mpCostReplacedByHpCost", 40) } },
  { land = 2, part = 5, level = 60, name = { "不湿的靴子", "不濕的靴子", "The Dry Boots" },
    desc = { "主人沉下去了，它们没有。", "主人沉下去了，它們沒有。", "Their owner went under. They did not." },
    fixed = "5005",
    own = { Adds("iceSlowImmune", 1) } },
  { land = 2, part = 3, level = 70, name = { "捕鳗人的手", "捕鰻人的手", "The Eel-catcher's Grip" },
    desc = { "抓住的东西，得请别人来掰开。", "抓住的東西，得請別人來掰開。", "What it takes hold of, someone else must pry loose." },
    fixed = "5004",
    own = HOLDS },
  { land = 2, part = 1, level = 80, name = { "苇中人的斗笠", "葦中人的斗笠", "Hat of the Man in the Reeds" },
    desc = { "雾从它旁边绕着走。", "霧從它旁邊繞著走。", "The fog goes round it." },
    fixed = "5003",
    own = { Raises("fogSpreadSpeed", 60), Adds("hurtSubPt", 4) } },
  { land = 2, part = 4, level = 90, name = { "涉水者的长裤", "涉水者的長褲", "The Wader's Breeches" },
    desc = { "水痕一年比一年高。", "水痕一年比一年高。", "The waterline is higher every year." },
    fixed = "5002",
    own = { Adds("poisonDef", 30) } },
  { land = 2, part = 8, level = 100, name = { "钟舌", "鐘舌", "The Bell's Tongue" },
    desc = { "钟在潭底，照样响。", "鐘在潭底，照樣響。", "The bell lies in the tarn and rings without it." },
    fixed = "5003",
    own = TAUNTS },
  { land = 3, part = 5, level = 110, name = { "泥炭工的木鞋", "泥炭工的木鞋", "The Peat-cutter's Clogs" },
    desc = { "鞋底到现在还是热的。", "鞋底到現在還是熱的。", "The soles are still warm." },
    fixed = "5005",
    own = { Adds("selfRateAvoidFrozenPt", 50) } },
  { land = 3, part = 10, level = 120, name = { "乌鸦的证词", "烏鴉的證詞", "The Crows' Testimony" },
    desc = { "它们看见了全部。", "牠們看見了全部。", "They saw all of it." }, fixed = "5001",
    own = { Adds("lightningDoorToTargetPt", 30), Shocks(10) } },
  { land = 3, part = 3, level = 120, name = { "掘骨手套", "掘骨手套", "The Digger's Gloves" },
    desc = { "指尖磨穿了，手艺还在。", "指尖磨穿了，手藝還在。", "Worn through at the tips, the skill still in them." }, fixed = "5004",
    own = { Adds("damByTargetBleedingPt", 10) } },
  { land = 3, part = 4, level = 120, name = { "石圈之胫", "石圈之脛", "Shins of the Circle" },
    desc = { "穿上就很难被推倒。", "穿上就很難被推倒。", "Hard to push over, once they are on." }, fixed = "5002",
    own = { Adds("selfDizzyDoorPt", 30), Adds("selfDizzyReplyPt", 30) } },
  { land = 3, part = 7, level = 130, name = { "数石人的指环", "數石人的指環", "The Stone-counter's Ring" },
    desc = { "他数到第二遍，就只剩这个了。", "他數到第二遍，就只剩這個了。", "He began a second count. This is what was left." },
    fixed = "5004",
    own = { Adds("tripleHurtRatePt", 1) } },
  { land = 3, part = 2, level = 140, name = { "沼中人的皮衣", "沼中人的皮衣", "The Bog Man's Jerkin" },
    desc = { "埋了一千年，针脚一个没松。", "埋了一千年，針腳一個沒鬆。", "A thousand years under, and not a stitch gone." },
    fixed = "5002",
    own = BRACES },
  { land = 3, part = 8, level = 150, name = { "鬼火坠子", "鬼火墜子", "The Wisp in Amber" },
    desc = { "它还在想把你带错路。", "它還在想把你帶錯路。", "It is still trying to lead you astray." },
    fixed = "5003",
    own = { Adds("damSuckmpPt", 2), Adds("mpSuckReplyPt", 10) } },
  { land = 3, part = 1, level = 160, name = { "青苔王冠", "青苔王冠", "The Lichen Crown" },
    desc = { "戴得越久，越不想动。", "戴得越久，越不想動。", "The longer it is worn, the less one cares to move." },
    fixed = "5003",
    own = { Adds("damBearPt", -3) } },
  { land = 4, part = 5, level = 170, name = { "先到的脚印", "先到的腳印", "Tracks That Come First" },
    desc = { "雪地上总是已经有它的脚印。", "雪地上總是已經有它的腳印。", "Their prints are always in the snow already." },
    fixed = "5005",
    own = FROZEN_STEPS },
  { land = 4, part = 6, level = 180, name = { "第一盏灯", "第一盞燈", "The First Lamp" },
    desc = { "它原来是一把剑，后来又是了。", "它原來是一把劍，後來又是了。", "It was a sword before, and is one again." }, fixed = "5001",
    own = { Adds("fireDefThr", 6) } },
  { land = 4, part = 8, level = 180, name = { "长夜之喉", "長夜之喉", "Throat of the Long Night" },
    desc = { "戴着它，听得见天亮。", "戴著它，聽得見天亮。", "Wearing it you can hear the dawn." }, fixed = "5003",
    own = UNTOUCHED },
  { land = 4, part = 2, level = 180, name = { "守夜人长官的大衣", "守夜人長官的大衣", "The Captain's Greatcoat" },
    desc = { "口袋里还有半截蜡烛。", "口袋裡還有半截蠟燭。", "Half a candle is still in the pocket." }, fixed = "5002",
    own = RESTS },
  { land = 4, part = 4, level = 190, name = { "朝圣者的护膝", "朝聖者的護膝", "The Pilgrim's Knees" },
    desc = { "最后十盏灯，他是跪着上去的。", "最後十盞燈，他是跪著上去的。", "He climbed the last ten lamps on them." },
    fixed = "5002",
    own = { Adds("eleBearPt", -3) } },
  { land = 4, part = 1, level = 200, name = { "院长的风帽", "院長的風帽", "The Prior's Cowl" },
    desc = { "回声在里面不敢开口。", "回聲在裡面不敢開口。", "Inside it the echoes hold their tongues." },
    fixed = "5003",
    own = { Adds("immuneReflectDam", 1), Adds("immuneReflecteleDam", 1) } },
  { land = 4, part = 3, level = 210, name = { "护火的手", "護火的手", "Hands Round the Flame" },
    desc = { "风试了一整夜。", "風試了一整夜。", "The wind tried all night." },
    fixed = "5004",
    own = SOONER },
  { land = 4, part = 7, level = 220, name = { "最后一滴油", "最後一滴油", "The Last Drop of Oil" },
    desc = { "留着没点，所以还在。", "留著沒點，所以還在。", "It was never lit, which is why it is still there." },
    fixed = "5004",
    own = { Adds("damSuckmpPt", 2), Adds("stillSuckByMpfull", 1) } },
}
-- No other piece rolls it: it is in no pool. What a fixed affix triggers would not be read, so it is a base one.
local function baseAffixes(id, part, effect)
  affix(id, "E_AffixBase", { part.slot }, effect, { priority = IN_NO_POOL, need_quality = ORANGE, score = 0 })
  return part.affixes .. ";" .. id
end

local legendsOfLand = { {}, {}, {}, {} }
for index, legend in ipairs(LEGENDS) do
  local id = 519000 + index
  piece(id, PARTS[legend.part], legend.name, legend.desc, ORANGE, legend.level,
    { boss_equip = PARTS[legend.part].weapon and legend.land or 0 })
  equip(id, PARTS[legend.part], PARTS[legend.part].weapon or index % 3 + 1,
    { fixed_affix = legend.fixed, equip_affix = baseAffixes(6000 + index, PARTS[legend.part], legend.own) })
  table.insert(legendsOfLand[legend.land], id .. ";1;" .. (PARTS[legend.part].weapon and 7 or 4))
end
-- What a boss of the land rolls on: one time in five it is the weapon.
for land, entries in ipairs(legendsOfLand) do
  Drop { id = 250 + land, name = "传说", quality = ORANGE, is_circle = 1, drop_area = "1;2",
    drop = table.concat(entries, "#") }
end

-- Relics, the red pieces: one for each land, which its bosses and the Monument drop. They have two fixed affixes, and
-- no stone changes the others.
local RELICS = {
  { part = 7, level = 50, name = { "不灭的炭", "不滅的炭", "The Coal That Stayed" }, fixed = "5004;5002",
    own = { Adds("damSuckPt", 4), Adds("stillSuckByHpfull", 1) },
    desc = { "灯灭的那一夜，它没有灭。", "燈滅的那一夜，它沒有滅。", "On the night when the lamps went out, it did not." } },
  { part = 8, level = 100, name = { "潭底的月亮", "潭底的月亮", "The Moon in the Tarn" }, fixed = "5003;5002",
    own = { Adds("defLimit", 2), Adds("hurtSubPt", 4) },
    desc = { "终于有人把它捞上来了。", "終於有人把它撈上來了。", "Somebody has fished it out at last." } },
  { part = 3, level = 160, name = { "立石人的手", "立石人的手", "The Stone-raiser's Hands" }, fixed = "5004;5005",
    own = { Adds("eleDefLimit", 2), Adds("dizzyTimePt", 30), Adds("hurtSubPt", 4) },
    desc = { "石圈是一个人一夜立起来的。", "石圈是一個人一夜立起來的。", "One man raised the circle, in one night." } },
  { part = 1, level = 220, name = { "吹灯人的兜帽", "吹燈人的兜帽", "Hood of the One Who Blew" }, fixed = "5003;5001",
    own = { Adds("damEx2DarkPt", 5) },
    desc = { "里面还留着一口气。", "裡面還留著一口氣。", "There is still one breath in it." } },
}
for land, relic in ipairs(RELICS) do
  local id = 519100 + land
  piece(id, PARTS[relic.part], relic.name, relic.desc, RED, relic.level)
  equip(id, PARTS[relic.part], land % 3 + 1,
    { fixed_affix = relic.fixed, equip_affix = baseAffixes(6100 + land, PARTS[relic.part], relic.own) })
  Drop { id = 270 + land, name = "遗物", quality = RED, is_circle = 1, drop_area = "1;2", drop = id .. ";1;1" }
end

-- What a slot adds by its strengthening, whatever is worn in it.
for slot, group in ipairs {
  Adds("def", 2, 1.2), Adds("hp", 8, 4), Adds("critDam", 1, 0.1), Adds("hp", 8, 4), Adds("miss", 2, 0.8),
  Adds("dam", 1, 0.9), Adds("dam", 1, 0.4), Adds("mp", 3, 0.4),
} do
  SlotAttr { id = slot, slot = SLOTS[slot], buffGroup = group }
end
