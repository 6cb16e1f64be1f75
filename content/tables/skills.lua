-- Skills: what the hero learns (a stone in the bag, its text and growth, and the events of a cast), and what monsters do.
-- Lengths are in steps of the hero, times in seconds.
local ENEMY, SELF = 1, 3
local SINGLE, CIRCLE, SECTOR, SQUARE = 1, 2, 3, 4
local LINE, PARABOLA, CHAIN, BOUNCE, LOCK, CIRCLING, RETURN = 1, 2, 3, 5, 6, 10, 11
local ON_FLY_HIT, ON_FLY_END, ON_MOVE_END = 3, 4, 6
local AT_AIM, AT_EVENT = 1, 2
local SWORD, BOW, ROD, ANY = 6, 2, 3, 1  -- the colour of the socket that takes it
local ATTACK, NORMAL, TRAVEL, AURA, CURSE, ASSIST, PET = 11, 12, 13, 14, 15, 17, 21

local SOUND_OF = {
  [11201001] = 99101, [11201002] = 99106, [11201011] = 99102, [11201012] = 99102, [11201021] = 99103, [11201022] = 99103,
  [11201023] = 99104, [11201024] = 99105, [11201025] = 99103, [11201041] = 99106, [11201042] = 99106,
}

-- One event of a cast. shape: { kind, reach, angle or width, most targets }.
local function event(fx, shape, base, fields)
  return With({
    evt = With({ targetEnum = ENEMY }, base), res = { fx = fx or 0, clip = SOUND_OF[fx], follow = fx and not (base and base.posEnum) or nil },
    range = { rangenum = shape[1], range = shape[2], angle = shape[3], target_num = shape[4] },
  }, fields)
end
local function hit(fx, shape, rate, base, fields) return event(fx, shape, base, { hit = With({ loop_num = 1, rate = rate }, fields) }) end
local function fly(fx, shape, flight, base) return event(fx, shape, base, { fly = With({ fly_enum = LINE, fly_num = 1 }, flight) }) end
local function leap(shape, way, base, fx) return event(fx, shape, base, { travel = way }) end

local function cast(id, name, tags, times, ...)
  for index, one in ipairs { ... } do
    local row = With(one, { t_id = id, tag = index == 1 and tags or nil })
    Skill(index == 1 and With(row, With({ name = name, need_target = true }, times)) or row)
  end
end

local INK_STONE = 210003  -- what is left of a skill that was taken apart

-- A skill of the hero. effect: damage in percent and its growth per level; cost: mana and its growth.
local function skill(id, kind, weapon, name, desc, icon, tags, times, stats, ...)
  Goods(id, name, desc, icon, weapon, {
    type = ITEM_SKILL, sub_type = kind, stack_num = 9999, level = 1, only = kind == PET and 1 or nil,
    decomp = INK_STONE, decomp_num = 2,
  })
  local groups = stats.groups or {}
  if stats.effect then
    table.insert(groups, 1, Adds("hurtEffectPt", stats.effect, stats.growth or stats.effect / 100, {
      enhance_value = stats.effect / 5000, desc = "造成{0}%的伤害", desc_ft = "造成{0}%的傷害", desc_en = "Deals {0}% damage" }))
  end
  if stats.cost then
    groups[#groups + 1] = Adds("mpUse", stats.cost, stats.cost / 100, { desc = "消耗{0}点魔力", desc_ft = "消耗{0}點魔力", desc_en = "Costs {0} mana" })
  end
  SkillStone { t_id = id, skillTag = tags, assistSkillTag = stats.fits, no_assistSkillTag = stats.fitsNot, buffGroup = groups }
  if ... then cast(id, name, tags, times, ...) else Skill { t_id = id, name = name, tag = tags } end
end

local MELEE, SHOT, SPELL = "攻击;击中;近战;物理", "攻击;击中;投射物;箭矢;物理", "法术;击中;魔法"

skill(3000020, ATTACK, ANY, { "挥击", "揮擊", "Strike" }, { "守夜人学的第一招，也是用得最多的一招。", "守夜人學的第一招，也是用得最多的一招。", "The first thing a watchman learns, and the one he uses most." }, "skill_strike", MELEE,
  { cd = 0, duration = 0.8, fire_time = 0.3, distance = 2.4, animation = "attack1" }, { effect = 100 },
  hit(11201001, { SECTOR, 2.8, 120 }, 100))

-- Swords.
skill(3000001, NORMAL, SWORD, { "裂地斩", "裂地斬", "Earthsplitter" }, { "跃起，落下，地面裂开。", "躍起，落下，地面裂開。", "Up, down, and the ground gives way." }, "skill_earthsplitter", MELEE .. ";范围;位移",
  { cd = 6, duration = 0.9, fire_time = 0.2, distance = 5, animation = "attack3" }, { effect = 260, cost = 9 },
  leap({ CIRCLE, 2.5 }, { dist = 4, distH = 1.6, speed = 9, duration = 0.45 }),
  hit(11201002, { CIRCLE, 2.8 }, 100, { trigger = ON_MOVE_END, posEnum = AT_EVENT }))
skill(3000002, NORMAL, SWORD, { "旋风", "旋風", "Whirlwind" }, { "站在中间的人最安全。", "站在中間的人最安全。", "The safest place is in the middle." }, "skill_whirlwind", MELEE .. ";范围",
  { cd = 8, duration = 1.8, fire_time = 0.2, fire_interval = 0.4, distance = 2.4, animation = "skill3" }, { effect = 90, cost = 12 },
  hit(11201001, { CIRCLE, 2.8 }, 100))
skill(3000003, NORMAL, SWORD, { "突刺", "突刺", "Lunge" }, { "一条直线上的人都会后悔。", "一條直線上的人都會後悔。", "Everyone in the line regrets it." }, "skill_lunge", MELEE,
  { cd = 4, duration = 0.6, fire_time = 0.25, distance = 3.6, animation = "attack5" }, { effect = 190, cost = 6 },
  hit(11201001, { SQUARE, 4, 1.2 }, 100))

-- Bows.
skill(3000004, NORMAL, BOW, { "连珠箭", "連珠箭", "Quickfire" }, { "三支箭，一口气。", "三支箭，一口氣。", "Three arrows, one breath." }, "skill_quickfire", SHOT,
  { cd = 3.5, duration = 0.7, fire_time = 0.3, distance = 9, animation = "attack4" }, { effect = 85, cost = 5 },
  fly(11201011, { SQUARE, 0.5, 0.6 }, { fly_num = 3, fly_step = 12, fly_hurtNum = 1, fly_speed = 14, fly_time = 0.8 }))
skill(3000005, NORMAL, BOW, { "穿云箭", "穿雲箭", "Cloudpiercer" }, { "箭停下的地方，从来没有人找到过。", "箭停下的地方，從來沒有人找到過。", "Nobody has ever found where it lands." }, "skill_cloudpiercer", SHOT,
  { cd = 6, duration = 0.9, fire_time = 0.45, distance = 11, animation = "attack4" }, { effect = 220, cost = 8 },
  fly(11201011, { SQUARE, 0.6, 0.9 }, { fly_speed = 18, fly_time = 0.8 }))
skill(3000006, NORMAL, BOW, { "箭雨", "箭雨", "Rain of Arrows" }, { "抬头看的人，已经晚了。", "抬頭看的人，已經晚了。", "Looking up is already too late." }, "skill_arrowrain", "攻击;击中;箭矢;范围;物理",
  { cd = 9, duration = 0.8, fire_time = 0.4, distance = 9, animation = "skill2", indi = { show = true, duration = 0.3 } }, { effect = 70, cost = 12 },
  hit(11201012, { CIRCLE, 2.6 }, 100, { posEnum = AT_AIM }, { duration = 1.6, loop_interval = 0.4, loop_num = 0 }))

-- Staffs.
skill(3000007, NORMAL, ROD, { "火球", "火球", "Fireball" }, { "最古老的点灯方式。", "最古老的點燈方式。", "The oldest way to light a lamp." }, "skill_fireball", SPELL .. ";火焰;投射物;范围",
  { cd = 4, duration = 0.8, fire_time = 0.4, distance = 8, animation = "skill1" }, { effect = 150, cost = 9, groups = { Adds("dam2FirePt", 60) } },
  fly(11201021, { SQUARE, 0.6, 0.8 }, { fly_hurtNum = 1, fly_speed = 11, fly_time = 0.9 }),
  hit(11201022, { CIRCLE, 2.4 }, 60, { trigger = ON_FLY_END, posEnum = AT_EVENT }))
skill(3000008, NORMAL, ROD, { "霜环", "霜環", "Ring of Frost" }, { "一圈白，谁也别动。", "一圈白，誰也別動。", "A white ring, and nobody moves." }, "skill_frostring", SPELL .. ";冰霜;范围",
  { cd = 8, duration = 0.9, fire_time = 0.35, distance = 3, animation = "skill2" }, { effect = 170, cost = 12, groups = { Adds("dam2IcePt", 80), Adds("frozenRatePt", 15) } },
  hit(11201023, { CIRCLE, 3.6 }, 100))
skill(3000009, NORMAL, ROD, { "链电", "鏈電", "Chain Lightning" }, { "它自己认得路。", "它自己認得路。", "It knows the way by itself." }, "skill_chainlightning", SPELL .. ";闪电;连锁;投射物",
  { cd = 5, duration = 0.7, fire_time = 0.3, distance = 8, animation = "skill1" }, { effect = 130, cost = 10, groups = { Adds("dam2LightningPt", 80) } },
  fly(11201024, { SINGLE, 0.6 }, { fly_enum = CHAIN, fly_hurtNum = 4, fly_speed = 16, fly_time = 0.7 }))

-- Dashes, one for each kind of hero. They close in on what is out of reach.
local function dash(id, weapon, name, desc, icon, way)
  skill(id, TRAVEL, weapon, name, desc, icon, "旅行;移动;位移", { cd = 3, duration = way.duration, distance = way.dist, animation = "dash", need_target = false }, { cost = 3 }, leap({ SINGLE, 1 }, way, nil, 11201051))
end
dash(3000000, SWORD, { "冲锋", "衝鋒", "Charge" }, { "犹豫的人跑不快。", "猶豫的人跑不快。", "Doubt makes you slow." }, "skill_charge", { dist = 5, speed = 12, duration = 0.4 })
dash(3600001, BOW, { "翻滚", "翻滾", "Roll" }, { "靴子里会进土。", "靴子裡會進土。", "It gets dirt in your boots." }, "skill_roll", { dist = 4, speed = 11, duration = 0.35 })
dash(3600002, ROD, { "闪现", "閃現", "Blink" }, { "人先到，帽子后到。", "人先到，帽子後到。", "You arrive first, then your hat." }, "skill_blink", { dist = 6, speed = 40, duration = 0.15 })

-- Curses hang on a ring and weaken those around the hero; auras hang on a necklace and strengthen him.
local function curse(id, name, desc, icon, buff)
  skill(id, CURSE, ANY, name, desc, icon, "诅咒;范围", { cd = 8, duration = 0.3, distance = 6, buff_group = buff }, { cost = 8 }, hit(11201031, { CIRCLE, 4 }, 100, { posEnum = AT_AIM }))
end
curse(3100001, { "软弱", "軟弱", "Frailty" }, { "被诅咒的人，连盾都举不稳。", "被詛咒的人，連盾都舉不穩。", "The cursed cannot even hold their shields." }, "skill_frailty", "20101;15")
curse(3100002, { "迟缓", "遲緩", "Lethargy" }, { "脚下像踩着去年的泥。", "腳下像踩著去年的泥。", "Like wading through last year's mud." }, "skill_lethargy", "20102;25")
curse(3100003, { "畏光", "畏光", "Lightfear" }, { "灯照到的地方，伤口会疼。", "燈照到的地方，傷口會疼。", "Wounds hurt where the lamp shines." }, "skill_lightfear", "20103;20")

local function aura(id, name, desc, icon, held, ...)
  skill(id, AURA, ANY, name, desc, icon, "光环;持续时间", { cd = 1, duration = 1, distance = 99, is_loop = true, fire_interval = 1 },
    { groups = { Adds("mpStayPt", held, 0, { desc = "保留{0}%魔力", desc_ft = "保留{0}%魔力", desc_en = "Holds back {0}% of mana" }), ... } }, hit(nil, { SINGLE, 1, 0, 1 }, 100, { targetEnum = SELF }))
end
local OWN = { tgt_type = 1 }
aura(3300001, { "守夜之光", "守夜之光", "Light of the Watch" }, { "站在光里的人，不容易倒下。", "站在光裡的人，不容易倒下。", "Those who stand in it do not fall easily." }, "skill_watchlight", 20, Raises("def", 15, 0.2, OWN), Adds("hpReply", 0.3, 0.005, OWN))
aura(3300002, { "行军歌", "行軍歌", "Marching Song" }, { "歌词早忘了，调子还在。", "歌詞早忘了，調子還在。", "The words are forgotten, the tune is not." }, "skill_marchingsong", 20, Raises("atkSpeed", 8, 0.08, OWN), Raises("moveSpeed", 10, 0, OWN))
aura(3300003, { "余烬", "餘燼", "Embers" }, { "每一击都带着一点旧火。", "每一擊都帶著一點舊火。", "A little old fire in every blow." }, "skill_embers", 25, Adds("damEx2FirePt", 10, 0.1, OWN))

-- Assists sit in the sockets beside a main skill and change it. fits: the tags it must have.
local function assist(id, name, desc, icon, fits, ...)
  skill(id, ASSIST, ANY, name, desc, icon, "辅助", nil, { fits = fits, groups = { ... } })
end
assist(3200001, { "蓄力", "蓄力", "Might" }, { "同一招，更疼一点。", "同一招，更疼一點。", "The same move, only it hurts more." }, "assist_might", "", Multiplies("hurtPt", 10, 0.15))
assist(3200002, { "迅捷", "迅捷", "Haste" }, { "快一步，就少挨一下。", "快一步，就少挨一下。", "One step faster is one blow fewer." }, "assist_haste", "攻击", Raises("atkSpeed", 8, 0.1))
assist(3200003, { "广域", "廣域", "Wide Reach" }, { "多照顾几个。", "多照顧幾個。", "Takes care of a few more." }, "assist_reach", "范围", Raises("range", 12, 0.1))
assist(3200004, { "穿透", "穿透", "Piercing" }, { "第一个人只是开始。", "第一個人只是開始。", "The first one is only the start." }, "assist_piercing", "投射物", Adds("castNumThr", 1), Raises("hurtWithThrPt", 5, 0.1))
assist(3200005, { "多重投射", "多重投射", "Multishot" }, { "一支箭，几个影子。", "一支箭，幾個影子。", "One arrow, several shadows." }, "assist_multishot", "投射物", Adds("castNum", 2), Multiplies("hurtPt", -20, 0.05))
assist(3200006, { "节流", "節流", "Thrift" }, { "守夜人的油要省着用。", "守夜人的油要省著用。", "A watchman makes his oil last." }, "assist_thrift", "", Raises("mpUse", -15, -0.1))
assist(3200007, { "汲取", "汲取", "Leech" }, { "借一点命，不打算还。", "借一點命，不打算還。", "Borrows a little life and keeps it." }, "assist_leech", "攻击", Adds("damSuckPt", 5, 0.05))
assist(3200008, { "锋芒", "鋒芒", "Keen Edge" }, { "找到缝隙，然后把它变大。", "找到縫隙，然後把它變大。", "Finds a gap and makes it wider." }, "assist_keenedge", "攻击", Adds("crit", 4, 0.04), Adds("critDam", 10, 0.2))
assist(3200009, { "冷却", "冷卻", "Quick Wits" }, { "想得快，用得也快。", "想得快，用得也快。", "Think fast, act fast." }, "assist_quickwits", "", Raises("skillCD", -6, -0.05))
assist(3200011, { "附火", "附火", "Kindling" }, { "让这一招带着火。", "讓這一招帶著火。", "Sets the move on fire." }, "assist_kindling", "击中", Adds("damEx2FirePt", 12, 0.15), Adds("fireRatePt", 10))
assist(3200012, { "附霜", "附霜", "Rime" }, { "让这一招带着霜。", "讓這一招帶著霜。", "Covers the move in rime." }, "assist_rime", "击中", Adds("damEx2IcePt", 12, 0.15), Adds("frozenRatePt", 3))
assist(3200013, { "附电", "附電", "Static" }, { "让这一招带着电。", "讓這一招帶著電。", "Charges the move." }, "assist_static", "击中", Adds("damEx2LightningPt", 12, 0.15), Adds("lightningRatePt", 10))
assist(3200020, { "散射", "散射", "Volley" }, { "箭与箭之间留出位置。", "箭與箭之間留出位置。", "Leaves room between the shots." }, "assist_volley", "投射物", Adds("castNum", 1))
assist(3200024, { "追踪", "追蹤", "Homing" }, { "箭记得它要去哪里。", "箭記得它要去哪裡。", "The shot remembers where it was going." }, "assist_homing", "投射物", Adds("castFlyTime", 0.4))
assist(3200042, { "放血", "放血", "Bloodletting" }, { "伤口自己会接着干活。", "傷口自己會接著幹活。", "The wound goes on working by itself." }, "assist_bloodletting", "攻击", Adds("bloodRatePt", 20, 0.1), Raises("bloodDam", 10, 0.3))

-- Monsters. Their reach grows with their size.
cast(3150001, { "扑咬", "撲咬", "Bite" }, "攻击;击中;近战", { cd = 1.6, duration = 0.7, fire_time = 0.35, distance = 1.8, animation = "attack1" }, hit(11201041, { SECTOR, 1.9, 90, 1 }, 100))
cast(3150002, { "獠牙冲撞", "獠牙衝撞", "Tusk Charge" }, "攻击;击中;近战", { cd = 2, duration = 0.8, fire_time = 0.4, distance = 2.2, animation = "attack1" }, hit(11201041, { SECTOR, 2.3, 80, 2 }, 110))
cast(3150003, { "短刀", "短刀", "Short Knife" }, "攻击;击中;近战", { cd = 1.3, duration = 0.6, fire_time = 0.3, distance = 1.8, animation = "attack1" }, hit(11201041, { SECTOR, 1.9, 90, 1 }, 90))
cast(3150004, { "咒火", "咒火", "Hexfire" }, "法术;击中;魔法;投射物", { cd = 2.4, duration = 0.9, fire_time = 0.45, distance = 8, animation = "skill1" }, fly(11201025, { SQUARE, 0.5, 0.6 }, { fly_hurtNum = 1, fly_speed = 8, fly_time = 1.2 }))
cast(3150005, { "石拳", "石拳", "Stone Fist" }, "攻击;击中;近战", { cd = 1.8, duration = 1, fire_time = 0.5, distance = 3.2, animation = "attack1" }, hit(11201041, { SECTOR, 3.4, 110 }, 100))
cast(3150006, { "震地", "震地", "Ground Slam" }, "攻击;击中;范围", { cd = 9, enter_cd = 4, duration = 1.6, fire_time = 0.9, distance = 5, animation = "skill1", indi = { show = true, duration = 0.8 } }, hit(11201002, { CIRCLE, 4.2 }, 100, { posEnum = AT_AIM }))
cast(3150007, { "吐泥", "吐泥", "Mud Spit" }, "攻击;击中;投射物", { cd = 4, duration = 0.9, fire_time = 0.45, distance = 6, animation = "skill1" }, fly(11201042, { SQUARE, 0.5, 0.6 }, { fly_enum = LINE, fly_hurtNum = 1, fly_speed = 7, fly_time = 1 }))

-- Pets: a plain bite or blow, and something of their own.
local function petSkill(id, name, desc, icon, tags, times, ...) skill(id, PET, ANY, name, desc, icon, tags, times, {}, ...) end
petSkill(3160001, { "扑击", "撲擊", "Pounce" }, { "从来不打招呼。", "從來不打招呼。", "Never says hello first." }, "pet_pounce", MELEE, { cd = 1.2, duration = 0.6, fire_time = 0.3, distance = 2, animation = "attack1" }, hit(11201041, { SECTOR, 2.2, 100 }, 100))
petSkill(3160002, { "掠翼", "掠翼", "Wing Strike" }, { "影子先到，疼随后。", "影子先到，疼隨後。", "First the shadow, then the pain." }, "pet_wing", MELEE, { cd = 1.1, duration = 0.55, fire_time = 0.28, distance = 2.4, animation = "attack1" }, hit(11201041, { SECTOR, 2.6, 90 }, 95))
petSkill(3160003, { "狂奔", "狂奔", "Mad Dash" }, { "停不下来，也不想停。", "停不下來，也不想停。", "Cannot stop and does not want to." }, "pet_dash", "攻击;击中;范围", { cd = 6, duration = 0.8, fire_time = 0.4, distance = 3, animation = "skill1" }, hit(11201002, { CIRCLE, 2.8 }, 220))
petSkill(3160004, { "火羽", "火羽", "Burning Feather" }, { "别捡。", "別撿。", "Do not pick it up." }, "pet_feather", "法术;击中;投射物;火焰", { cd = 5, duration = 0.7, fire_time = 0.35, distance = 7, animation = "skill1" }, fly(11201021, { SQUARE, 0.6, 0.8 }, { fly_num = 3, fly_step = 14, fly_hurtNum = 1, fly_speed = 11, fly_time = 0.8 }))
petSkill(3160005, { "嚎叫", "嚎叫", "Howl" }, { "听见的人腿会软。", "聽見的人腿會軟。", "It turns knees to water." }, "pet_howl", "法术;击中;范围", { cd = 9, duration = 0.9, fire_time = 0.4, distance = 4, animation = "skill1", buff_group = "20101;10" }, hit(11201031, { CIRCLE, 4 }, 120))
