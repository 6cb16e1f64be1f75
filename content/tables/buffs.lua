-- Buffs. What the rules do with those below 21000 is in code; times, icons and numbers stand here.
local GAIN, HARM = 1, 2
local NO_MOVE, NO_ATTACK, NO_SKILL, IMMUNE, INTERRUPTED = 12010011, 12010012, 12010013, 12010014, 12010015

local icons = 0
local function buff(id, name, desc, sort, duration, fields)
  if fields.icon then
    icons = icons + 1
    GameRes { id = 98000 + icons, path = "uis/bufficon", name = fields.icon }
  end
  Buff(With({ t_id = id, name = name, desc = desc, buff_enum = sort, duration = duration }, With(fields, { icon = fields.icon and 98000 + icons })))
end

for _, effect in ipairs {
  { NO_MOVE, "无法移动" }, { NO_ATTACK, "无法攻击" }, { NO_SKILL, "无法施法" }, { IMMUNE, "免疫伤害" }, { INTERRUPTED, "打断" }, { 12010016, "免疫魔法伤害" },
} do BuffEffect { id = effect[1], name = effect[2] } end
local HELPLESS = table.concat({ NO_MOVE, NO_ATTACK, NO_SKILL, INTERRUPTED }, ";")

-- What elements and heavy blows do.
buff(10001, "冰缓", "行动变慢。", HARM, 2, { icon = "chill", overlay_count = 1, get_trigger = "冰缓时", buffGroup = { Raises("moveSpeed", -10), Raises("atkSpeed", -8) } })
buff(10002, "感电", "受到的伤害提高。", HARM, 2, { icon = "shock", overlay_count = 1, get_trigger = "感电时", buffGroup = Adds("hurtBePt", 10) })
buff(10004, "灼烧", "持续受到火焰伤害。", HARM, 4, { icon = "burning", buff_type = "E_BuffDamLoop", overlay_count = 3, get_trigger = "灼烧时" })
buff(10005, "流血", "持续受到物理伤害。", HARM, 4, { icon = "bleeding", buff_type = "E_BuffDamLoop", overlay_count = 5, get_trigger = "流血时" })
buff(10008, "护体", "暂时不受伤害。", GAIN, 2, { icon = "ward", overlay_count = 1, effect = tostring(IMMUNE), get_trigger = "护体时" })
buff(10009, "瘫痪", "无法移动。", HARM, 1.5, { icon = "palsy", overlay_count = 1, effect = tostring(NO_MOVE), get_trigger = "瘫痪时" })
buff(10012, "束缚", "被施法者牵制，无法移动。", HARM, 3, { icon = "snare", overlay_count = 1, effect = tostring(NO_MOVE) })
buff(10016, "眩晕", "无法行动。", HARM, 1, { icon = "stun", overlay_count = 1, effect = HELPLESS, buff_fx = 11201061 })
buff(10019, "冰冻", "冻在原地。", HARM, 1.2, { icon = "frozen", overlay_count = 1, effect = HELPLESS, get_trigger = "冰冻时" })
buff(10020, "连环爆", "倒下时炸伤周围的敌人。", HARM, 0.5, { buff_type = "E_BuffRange" })
buff(10021, "回春", "按损失的生命回复。", GAIN, 0.1, { buff_type = "E_BuffID" })
buff(10022, "回魔", "按损失的生命回复魔力。", GAIN, 0.1, { buff_type = "E_BuffID" })
buff(10030, "真伤", "无视护甲。", HARM, 0.1, { buff_type = "E_BuffID" })
buff(10038, "印记", "受到的伤害提高。", HARM, 5, { icon = "mark", buff_type = "E_BuffRecord", overlay_count = 5 })
buff(10039, "引爆", "引爆身上的印记。", HARM, 0.3, { buff_type = "E_BuffRange" })
buff(10041, "陷阱", "踩上去的人会后悔。", HARM, 4, { buff_type = "E_BuffTrap" })
buff(10043, "中毒", "持续受到混沌伤害。", HARM, 5, { icon = "poison", buff_type = "E_BuffDamLoop", overlay_count = 5 })
buff(10044, "无敌", "免疫所有伤害。", GAIN, 2, { icon = "ward", buff_type = "E_BuffID", effect = tostring(IMMUNE) })
buff(10046, "嘲讽", "只顾着生气。", HARM, 3, { icon = "taunt", buff_type = "E_BuffRecord", overlay_count = 1, get_trigger = "被嘲讽时" })
buff(10050, "净化", "除去身上的减益。", GAIN, 0.1, { buff_type = "E_BuffID", remove_ids = "10001;10002;10004;10005;10009;10043" })
buff(10051, "击退", "被推开。", HARM, 0.3, { buff_type = "E_BuffID" })

-- States that the rules put on and take off by themselves.
local STANDING = 999999
for id, state in pairs {
  [20001] = { "生命偷取中" }, [20002] = { "魔力偷取中" }, [20003] = { "满血" }, [20004] = { "消耗生命" }, [20005] = { "消耗魔力" },
  [20006] = { "濒危", "danger" }, [20007] = { "静止" }, [20008] = { "移动" }, [40001] = { "军团旗帜", "banner" }, [40004] = { "军团", "banner" },
} do
  local spent = id == 20004 or id == 20005
  buff(id, state[1], "", GAIN, spent and 4 or STANDING, { icon = state[2], overlay_count = not spent and 1 or nil, is_mask = true, buff_type = spent and "E_BuffRecord" or nil })
end

-- What curses put on those they hit; the skill says how much.
buff(20101, "软弱", "造成的伤害降低。", HARM, 6, { icon = "frailty", overlay_count = 1, buffGroup = Multiplies("hurtPt", -15) })
buff(20102, "迟缓", "行动变慢。", HARM, 6, { icon = "chill", overlay_count = 1, buffGroup = { Raises("moveSpeed", -25), Raises("atkSpeed", -15) } })
buff(20103, "畏光", "受到的伤害提高。", HARM, 6, { icon = "mark", overlay_count = 1, buffGroup = Adds("hurtBePt", 20) })

-- The orbs that some affixes gather, and what one of each is worth.
for index, orb in ipairs { { "力量之球", "orb_red", Raises("dam", 4) }, { "敏捷之球", "orb_green", Raises("atkSpeed", 3) }, { "智力之球", "orb_blue", Raises("eleHurtPt", 4) } } do
  buff(50000 + index, orb[1], "越多越强，最多三个。", GAIN, 15, { icon = orb[2], buff_type = "E_BuffBall", overlay_count = 3 })
  AttrFixed { t_id = 1000 + index, buffGroup = orb[3] }
end
