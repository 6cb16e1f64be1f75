-- Buffs. What the rules do with those below 21000 is in code; times, icons and numbers stand here. Legends
-- (equipment.lua) and the assists of ward and snare (skills.lua) give their own times, and that of a stun stands in
-- BuffKinds.cpp.
local GAIN, HARM = 1, 2
local NO_MOVE, NO_ATTACK, NO_SKILL, IMMUNE, INTERRUPTED = 12010011, 12010012, 12010013, 12010014, 12010015

BUFF_SECONDS = {}  -- by id
local icons = 0
local function buff(id, name, desc, sort, duration, fields)
  if fields.icon then
    icons = icons + 1
    GameRes { id = 98000 + icons, path = "uis/bufficon", name = fields.icon }
  end
  BUFF_SECONDS[id] = duration
  Buff(With({ t_id = id, name = name, desc = desc, buff_enum = sort, duration = duration },
    With(fields, { icon = fields.icon and 98000 + icons })))
end

for _, effect in ipairs {
  { id = NO_MOVE, name = { "无法移动", "無法移動", "Cannot move" } },
  { id = NO_ATTACK, name = { "无法攻击", "無法攻擊", "Cannot attack" } },
  { id = NO_SKILL, name = { "无法施法", "無法施法", "Cannot cast" } }, { id = IMMUNE, name = { "免疫伤害", "免疫傷害", "Immune" } },
  { id = INTERRUPTED, name = { "打断", "打斷", "Interrupted" } },
  { id = 12010016, name = { "免疫魔法伤害", "免疫魔法傷害", "Immune to magic" } },
} do BuffEffect { id = effect.id, name = effect.name[1] } end
local HELPLESS = table.concat({ NO_MOVE, NO_ATTACK, NO_SKILL, INTERRUPTED }, ";")

-- What elements and heavy blows do.
buff(10001, { "冰缓", "冰緩", "Chill" }, { "行动变慢。", "行動變慢。", "Moves and attacks more slowly." }, HARM, 2,
  { icon = "chill", overlay_count = 1, get_trigger = "冰缓时",
  buffGroup = { Raises("moveSpeed", -10), Raises("atkSpeed", -8) }, buff_fx = 11201064 })
buff(10002, { "感电", "感電", "Shock" }, { "受到的伤害提高。", "受到的傷害提高。", "Takes more damage." }, HARM, 2,
  { icon = "shock", overlay_count = 1, get_trigger = "感电时", buffGroup = Adds("hurtBePt", 10), buff_fx = 11201065 })
buff(10004, { "灼烧", "灼燒", "Burning" }, { "持续受到火焰伤害。", "持續受到火焰傷害。", "Takes fire damage over time." }, HARM, 4,
  { icon = "burning", buff_type = "E_BuffDamLoop", overlay_count = 3, get_trigger = "灼烧时", buff_fx = 11201062 })
buff(10005, { "流血", "流血", "Bleeding" }, { "持续受到物理伤害。", "持續受到物理傷害。", "Takes physical damage over time." }, HARM, 4,
  { icon = "bleeding", buff_type = "E_BuffDamLoop", overlay_count = 5, get_trigger = "流血时", buff_fx = 11201066 })
buff(10008, { "护体", "護體", "Ward" }, { "暂时不受伤害。", "暫時不受傷害。", "Cannot be hurt for a moment." }, GAIN, 2,
  { icon = "ward", overlay_count = 1, effect = tostring(IMMUNE), get_trigger = "护体时", buff_fx = 11201068 })
buff(10009, { "瘫痪", "癱瘓", "Palsy" }, { "无法移动。", "無法移動。", "Cannot move." }, HARM, 1.5,
  { icon = "palsy", overlay_count = 1, effect = tostring(NO_MOVE), get_trigger = "瘫痪时" })
buff(10012, { "束缚", "束縛", "Snare" }, { "被施法者牵制，无法移动。", "被施法者牽制，無法移動。", "Held in place by the caster." }, HARM, 3,
  { icon = "snare", overlay_count = 1, effect = tostring(NO_MOVE) })
buff(10016, { "眩晕", "眩暈", "Stun" }, { "无法行动。", "無法行動。", "Cannot act." }, HARM, 1,
  { icon = "stun", buff_type = "E_BuffID", overlay_count = 1, effect = HELPLESS, buff_fx = 11201061 })
buff(10019, { "冰冻", "冰凍", "Frozen" }, { "冻在原地。", "凍在原地。", "Frozen on the spot." }, HARM, 1.2,
  { icon = "frozen", overlay_count = 1, effect = HELPLESS, get_trigger = "冰冻时", buff_fx = 11201063 })
buff(10020, { "连环爆", "連環爆", "Chain Burst" }, { "倒下时炸伤周围的敌人。", "倒下時炸傷周圍的敵人。",
  "Bursts upon death and hurts those nearby." }, HARM, 1,
  { buff_type = "E_BuffRange", overlay_count = 1, buff_fx = 11201092 })
buff(10021, { "回春", "回春", "Renewal" }, { "按损失的生命回复。", "按損失的生命回復。", "Heals by the life that was lost." }, GAIN, 0.1,
  { buff_type = "E_BuffID" })
buff(10022, { "回魔", "回魔", "Clarity" }, { "按损失的生命回复魔力。", "按損失的生命回復魔力。", "Returns mana by the life that was lost." },
  GAIN, 0.1, { buff_type = "E_BuffID" })
buff(10030, { "真伤", "真傷", "True Damage" }, { "无视护甲。", "無視護甲。", "Ignores armour." }, HARM, 0.1,
  { buff_type = "E_BuffID" })
buff(10038, { "印记", "印記", "Mark" }, { "受到的伤害提高。", "受到的傷害提高。", "Takes more damage." }, HARM, 5,
  { icon = "mark", buff_type = "E_BuffRecord", overlay_count = 1, buff_fx = 11201069 })
buff(10039, { "引爆", "引爆", "Detonation" }, { "引爆身上的印记。", "引爆身上的印記。", "Sets off the marks on the target." }, HARM, 1,
  { buff_type = "E_BuffRange", buff_fx = 11201031 })
buff(10041, { "陷阱", "陷阱", "Trap" }, { "脚下合上了一只兽夹。", "腳下合上了一隻獸夾。", "A trap has closed around the feet." }, HARM, 2,
  { buff_type = "E_BuffTrap", overlay_count = 1, buff_fx = 11201070 })
buff(10043, { "中毒", "中毒", "Poison" }, { "持续受到混沌伤害。", "持續受到混沌傷害。", "Takes chaos damage over time." }, HARM, 5,
  { icon = "poison", buff_type = "E_BuffDamLoop", overlay_count = 5, buff_fx = 11201067 })
buff(10044, { "无敌", "無敵", "Invulnerable" }, { "免疫所有伤害。", "免疫所有傷害。", "Immune to all damage." }, GAIN, 2,
  { icon = "ward", buff_type = "E_BuffID", effect = tostring(IMMUNE), buff_fx = 11201068 })
buff(10046, { "嘲讽", "嘲諷", "Taunt" }, { "只顾着生气。", "只顧著生氣。", "Too angry to think of anything else." }, HARM, 3,
  { icon = "taunt", buff_type = "E_BuffRecord", overlay_count = 1, get_trigger = "被嘲讽时" })
buff(10050, { "击飞", "擊飛", "Knock-up" }, { "被抛到空中。", "被拋到空中。", "Tossed into the air." }, HARM, 0.6,
  { buff_type = "E_BuffID", overlay_count = 1 })
buff(10051, { "击退", "擊退", "Knock-back" }, { "被推开。", "被推開。", "Pushed away." }, HARM, 0.3,
  { buff_type = "E_BuffID", overlay_count = 1 })
buff(40001, { "喘息", "喘息", "Respite" }, { "回复10%的生命。", "回復10%的生命。", "Heals a tenth of all life." }, GAIN, 1,
  { buff_type = "E_BuffID", buff_fx = 11201091, buff_clip = 99114 })

-- States that the rules put on and take off by themselves.
local STANDING = 999999
for id, state in pairs {
  [20001] = { name = { "生命偷取中", "生命偷取中", "Stealing life" } },
  [20002] = { name = { "魔力偷取中", "魔力偷取中", "Stealing mana" } }, [20003] = { name = { "满血", "滿血", "Full life" } },
  [20004] = { name = { "消耗生命", "消耗生命", "Life spent" } }, [20005] = { name = { "消耗魔力", "消耗魔力", "Mana spent" } },
  [20006] = { name = { "濒危", "瀕危", "Near death" }, icon = "danger", tells = "濒危时" },
  [20007] = { name = { "静止", "靜止", "Standing still" } }, [20008] = { name = { "移动", "移動", "Moving" } },
  [40004] = { name = { "军团", "軍團", "Legion" }, icon = "banner" },
} do
  local spent = id == 20004 or id == 20005
  buff(id, state.name, "", GAIN, spent and 4 or STANDING,
    { icon = state.icon, overlay_count = not spent and 1 or nil, is_mask = true, get_trigger = state.tells,
    buff_type = spent and "E_BuffRecord" or nil })
end

-- What curses put on those they hit. The texts of the curses in skills.lua repeat these numbers.
local CURSED = 11201073
buff(20101, { "软弱", "軟弱", "Frailty" }, { "造成的伤害降低。", "造成的傷害降低。", "Deals less damage." }, HARM, 6,
  { icon = "frailty", overlay_count = 1, buffGroup = Multiplies("hurtPt", -15), buff_fx = CURSED })
buff(20102, { "迟缓", "遲緩", "Lethargy" }, { "行动变慢。", "行動變慢。", "Moves and attacks more slowly." }, HARM, 6,
  { icon = "chill", overlay_count = 1, buffGroup = { Raises("moveSpeed", -25), Raises("atkSpeed", -15) },
    buff_fx = CURSED })
buff(20103, { "畏光", "畏光", "Lightfear" }, { "受到的伤害提高。", "受到的傷害提高。", "Takes more damage." }, HARM, 6,
  { icon = "mark", overlay_count = 1, buffGroup = Adds("hurtBePt", 20), buff_fx = CURSED })

-- The orbs that an assist gathers, and what one of each is worth.
for index, orb in ipairs { { name = { "力量之球", "力量之球", "Orb of Strength" }, icon = "orb_red", worth = Raises("dam", 4) },
  { name = { "敏捷之球", "敏捷之球", "Orb of Agility" }, icon = "orb_green", worth = Raises("atkSpeed", 3) },
  { name = { "智力之球", "智力之球", "Orb of Wits" }, icon = "orb_blue", worth = Raises("eleHurtPt", 4) } } do
  buff(50000 + index, orb.name, { "越多越强，最多三个。", "越多越強，最多三個。", "The more the better, up to three." }, GAIN, 15,
    { icon = orb.icon, buff_type = "E_BuffBall", overlay_count = 3, buff_fx = 11201080 + index })
  AttrFixed { t_id = 1000 + index, buffGroup = orb.worth }
end

-- What watching an advert grants for half an hour.
local function gift(id, kind, name, desc, icon, ...)
  local groups = { ... }
  groups[1].last_time = 1800
  AdBuff { id = id, type = kind, name = name, desc = desc, icon = "uis/bufficon/" .. icon, buffGroup = groups }
end
gift(1, "E_AttrBuff", { "远方的号角", "遠方的號角", "A Distant Horn" }, { "伤害提高20%。", "傷害提高20%。", "20% more damage." }, "horn",
  Multiplies("hurtPt", 20))
gift(2, "E_AttrBuff", { "热汤", "熱湯", "Hot Soup" },
  { "生命提高25%，回复更快。", "生命提高25%，回復更快。", "25% more life, and it returns sooner." }, "soup", Multiplies("hp", 25),
  Adds("hpReply", 0.5))
gift(3, "E_AttrBuff", { "鹰眼", "鷹眼", "Eagle Eye" }, { "暴击率提高10%。", "暴擊率提高10%。", "Critical chance rises by 10%." }, "eye",
  Adds("crit", 10))
gift(4, "E_AttrBuff", { "顺风", "順風", "Fair Wind" }, { "攻击和移动都更快。", "攻擊和移動都更快。", "Attacks and moves faster." }, "wind",
  Raises("atkSpeed", 15), Raises("moveSpeed", 15))
gift(11, "E_DropBuff", { "老师傅的话", "老師傅的話", "An Old Hand's Advice" },
  { "战斗经验提高30%，点亮的路上除外。", "戰鬥經驗提高30%，點亮的路上除外。",
    "30% more experience from fights, except on the lit road." }, "advice", Raises("dropExp", 30))
gift(12, "E_DropBuff", { "大口袋", "大口袋", "Deep Pockets" },
  { "掉落数量提高20%，点亮的路上除外。", "掉落數量提高20%，點亮的路上除外。", "20% more loot, except on the lit road." }, "pocket",
  Raises("dropNum", 20))
gift(13, "E_DropBuff", { "喜鹊", "喜鵲", "A Magpie" },
  { "掉落几率提高20%，点亮的路上除外。", "掉落機率提高20%，點亮的路上除外。",
    "Loot turns up 20% more often, except on the lit road." }, "magpie", Raises("dropRate", 20))
gift(14, "E_DropBuff", { "诱饵灯", "誘餌燈", "Decoy Lamp" }, { "怪物数量提高20%。", "怪物數量提高20%。", "20% more monsters." }, "decoy",
  Raises("mosnterNum", 20))
