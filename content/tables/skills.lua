-- Skills: what the hero learns (a stone in the bag, its text and growth, and the events of a cast), and what monsters
-- do. Lengths are in steps of the hero, times in seconds.
local ENEMY, SELF = 1, 3
local SINGLE, CIRCLE, SECTOR, SQUARE = 1, 2, 3, 4
local LINE, PARABOLA, CHAIN, BEAM, BOUNCE, LOCK, FLARE, WANDERING, GUIDE, CIRCLING, RETURN, ONE_HOP = 1, 2, 3, 4, 5, 6,
  7, 8, 9, 10, 11, 12
local ON_FLY_END, IN_FLIGHT, ON_MOVE_END = 4, 5, 6
local ON_SELF, ON_ENEMY, ON_THE_HIT = 1, 3, 5  -- who gets a triggered group
local PERCENT, FIXED = 1, 2
local HIT_FX, BEAM_HIT_FX, WOUND_FX, HIT_SOUND = 11201041, 11201028, 11201010, 99106
local AT_AIM, AT_EVENT = 1, 2
local SWORD, BOW, ROD, ANY = 6, 2, 3, 1  -- the colour of the socket that takes it
local ATTACK, NORMAL, TRAVEL, AURA, CURSE, ASSIST, PET = 11, 12, 13, 14, 15, 17, 21

local SOUND_OF = {}
for sound, effects in pairs {
  [99101] = { 11201001, 11201003, 11201004, 11201005, 11201008 },  -- steel
  [99102] = { 11201011, 11201012, 11201013, 11201014, 11201015, 11201016 },  -- arrows
  [99103] = { 11201021, 11201022, 11201025, 11201027, 11201029, 11201044 },  -- fire
  [99104] = { 11201023, 11201042, 11201046 },  -- ice, water and mud
  [99105] = { 11201024, 11201026 },  -- lightning
  [99106] = { 11201043, 11201045 },  -- a thud
  [99111] = { 11201002, 11201007, 11201047, 11201048 },  -- the ground
  [99112] = { 11201031, 11201032, 11201033, 11201034, 11201035 },  -- curses
} do for _, fx in ipairs(effects) do SOUND_OF[fx] = sound end end

-- One event of a cast. `most` of its shape limits the targets. The effect of a hit grows with its reach. What flies is
-- heard when it is shot (fire_res).
-- A blow lands three frames after its fire_time, so that lies a little before the moment at which the clip strikes.
local function event(fx, shape, base, fields)
  return With({
    evt = With({ targetEnum = ENEMY }, base), res = { fx = fx or 0, clip = not fields.fly and SOUND_OF[fx] or nil,
      follow = fx and not (base and base.posEnum) or nil, scale = fields.hit and true },
    range = { rangenum = assert(shape.kind, "a shape names its kind"), range = shape.reach,
      angle = shape.angle or shape.width, target_num = shape.most },
  }, fields)
end
local function hit(fx, shape, rate, base, fields) return event(fx, shape, base,
  { hit = With({ loop_num = 1, rate = rate }, fields) }) end
local function fly(fx, shape, flight, base) return event(fx, shape, base,
  { fly = With({ fly_enum = LINE, fly_num = 1 }, flight) }) end
local function leap(shape, way, base, fx) return event(fx, shape, base, { travel = way }) end

local function cast(id, name, tags, times, ...)
  for index, one in ipairs { ... } do
    local row = With(one, { t_id = id, tag = index == 1 and tags or nil })
    local first = { name = name, need_target = true, hit_res = { fx = HIT_FX, clip = HIT_SOUND },
      fire_res = one.fly and { clip = SOUND_OF[one.res.fx] } or nil }
    Skill(index == 1 and With(row, With(first, times)) or row)
  end
end

local INK_STONE = 210003  -- what is left of a skill that was taken apart

local onLeaves = {}

-- What a cast costs grows as fast as the hero's mana: he who casts all five skills needs gear that gives or saves some.
local COST_GROWTH = 0.055  -- of the first cost, per level

-- A skill of the hero. effect: damage in percent and its growth per level; cost: mana, and costGrowth of its own.
local function skill(id, kind, weapon, name, desc, icon, tags, times, stats, ...)
  Goods(id, name, desc, icon, weapon, {
    type = ITEM_SKILL, sub_type = kind, stack_num = 9999, level = 1, only = kind == PET and 1 or nil,
    decomp = INK_STONE, decomp_num = 2,
  })
  if kind ~= PET then onLeaves[#onLeaves + 1] = id .. ";1;1" end
  local groups = stats.groups or {}
  if stats.effect then
    table.insert(groups, 1, Adds("hurtEffectPt", stats.effect, stats.growth or stats.effect / 100, {
      enhance_value = stats.effect / 5000, desc = "造成{0:0.#}%的伤害", desc_ft = "造成{0:0.#}%的傷害",
      desc_en = "Deals {0:0.#}% damage" }))
  end
  if stats.cost then
    groups[#groups + 1] = Adds("mpUse", stats.cost, (stats.costGrowth or COST_GROWTH) * stats.cost,
      { desc = "消耗{0:0.##}点魔力", desc_ft = "消耗{0:0.##}點魔力", desc_en = "Costs {0:0.##} mana" })
  end
  SkillStone { t_id = id, skillTag = tags, assistSkillTag = stats.fits, no_assistSkillTag = stats.fitsNot,
    buffGroup = groups }
  if ... then cast(id, name, tags, times, ...) else Skill { t_id = id, name = name, tag = tags } end
end

local MELEE, SHOT, SPELL = "攻击;击中;近战;物理", "攻击;击中;投射物;箭矢;物理;变形", "法术;击中;魔法"

skill(3000020, ATTACK, ANY, { "挥击", "揮擊", "Strike" },
  { "守夜人学的第一招，也是用得最多的一招。", "守夜人學的第一招，也是用得最多的一招。", "The first thing a watchman learns, and the one he uses most." },
  "skill_strike", MELEE,
  { cd = 0, duration = 0.8, fire_time = 0.15, distance = 2.4, animation = "attack1" }, { effect = 100 },
  hit(11201001, { kind = SECTOR, reach = 2.8, angle = 120 }, 100))

-- Swords.
skill(3000001, NORMAL, SWORD, { "裂地斩", "裂地斬", "Earthsplitter" },
  { "跃起，落下，地面裂开。", "躍起，落下，地面裂開。", "Up, down, and the ground gives way." }, "skill_earthsplitter", MELEE .. ";范围;位移",
  { cd = 6, duration = 0.9, distance = 2.6, animation = "attack3" }, { effect = 260, cost = 9 },
  leap({ kind = CIRCLE, reach = 2.5 }, { dist = 4, distH = 0.9, speed = 9, duration = 0.24 }),
  hit(11201007, { kind = CIRCLE, reach = 2.8 }, 100, { trigger = ON_MOVE_END, posEnum = AT_EVENT }))
skill(3000002, NORMAL, SWORD, { "旋风", "旋風", "Whirlwind" },
  { "站在中间的人最安全。", "站在中間的人最安全。", "The safest place is in the middle." }, "skill_whirlwind", MELEE .. ";范围",
  { cd = 8, duration = 1.9, fire_time = 0.2, fire_interval = 0.4, distance = 2.4, animation = "skill3" },
  { effect = 90, cost = 12 },
  hit(11201003, { kind = CIRCLE, reach = 2.8 }, 100))
skill(3000003, NORMAL, SWORD, { "突刺", "突刺", "Lunge" },
  { "一条直线上的人都会后悔。", "一條直線上的人都會後悔。", "Everyone in the line regrets it." }, "skill_lunge", MELEE,
  { cd = 4, duration = 0.6, fire_time = 0.15, distance = 3.6, animation = "attack5" }, { effect = 190, cost = 6 },
  hit(11201004, { kind = SQUARE, reach = 4, width = 1.2 }, 100))
skill(3000010, NORMAL, SWORD, { "点名", "點名", "Roll Call" },
  { "一个一个来，旁边的也别想躲。", "一個一個來，旁邊的也別想躲。", "One after the other, and their neighbours too." }, "skill_rollcall",
  MELEE .. ";打击",
  { cd = 5, duration = 0.7, fire_time = 0.17, distance = 3, animation = "attack2",
    hit_res = { fx = 11201009, clip = HIT_SOUND },
    fire_res = { fx = 11201006, clip = 99101, follow = true } },
  { effect = 190, cost = 8, groups = { Adds("strikeTargetCount", 2), Adds("sputteringDam", 25, 0.1),
    Adds("sputteringRange", 1.3) } },
  hit(nil, { kind = SINGLE, reach = 1 }, 100))
skill(3000011, NORMAL, SWORD, { "环刃", "環刃", "Circling Blades" },
  { "三把旧剑，还记得怎么站岗。", "三把舊劍，還記得怎麼站崗。", "Three old swords that still know how to stand guard." }, "skill_circlingblades",
  "攻击;击中;投射物;物理",
  { cd = 9, duration = 0.7, fire_time = 0.32, distance = 1.9, animation = "skill2" }, { effect = 110, cost = 12 },
  fly(11201005, { kind = CIRCLE, reach = 0.8 }, { fly_enum = CIRCLING, fly_num = 3, fly_speed = 24, fly_time = 3 }))

-- Bows.
local FAN = 12  -- degrees between two shots, also for those that an assist adds
-- four waves; the first is 0.3 s in the air
local RAIN = { duration = 1.9, delay = 0.3, loop_interval = 0.39, loop_num = 0 }
skill(3000004, NORMAL, BOW, { "连珠箭", "連珠箭", "Quickfire" }, { "三支箭，一口气。", "三支箭，一口氣。", "Three arrows, one breath." },
  "skill_quickfire", SHOT,
  { cd = 3.5, duration = 0.7, fire_time = 0.36, distance = 9, animation = "attack4" }, { effect = 85, cost = 5 },
  fly(11201011, { kind = SQUARE, reach = 0.5, width = 0.6 },
    { fly_num = 3, fly_step = FAN, fly_hurtNum = 1, fly_speed = 14, fly_time = 0.8 }))
skill(3000005, NORMAL, BOW, { "穿云箭", "穿雲箭", "Cloudpiercer" },
  { "箭停下的地方，从来没有人找到过。", "箭停下的地方，從來沒有人找到過。", "Nobody has ever found where it lands." }, "skill_cloudpiercer", SHOT,
  { cd = 6, duration = 0.9, fire_time = 0.36, distance = 11, animation = "attack4" }, { effect = 250, cost = 8 },
  fly(11201015, { kind = SQUARE, reach = 0.6, width = 0.9 }, { fly_step = FAN, fly_speed = 18, fly_time = 0.8 }))
skill(3000006, NORMAL, BOW, { "箭雨", "箭雨", "Rain of Arrows" },
  { "抬头看的人，已经晚了。", "抬頭看的人，已經晚了。", "Looking up is already too late." }, "skill_arrowrain", "攻击;击中;箭矢;范围;物理",
  { cd = 9, duration = 0.8, fire_time = 0.34, distance = 9, animation = "skill2",
    indi = { show = true, duration = 0.3 } }, { effect = 80, cost = 12 },
  hit(11201012, { kind = CIRCLE, reach = 2.6 }, 100, { posEnum = AT_AIM }, RAIN))
skill(3000012, NORMAL, BOW, { "归巢", "歸巢", "Homecoming" },
  { "去的时候疼一次，回来再疼一次。", "去的時候痛一次，回來再痛一次。", "It hurts on the way out, and again on the way back." }, "skill_homecoming",
  "攻击;击中;投射物;物理",
  { cd = 6, duration = 0.8, fire_time = 0.36, distance = 7, animation = "attack4" }, { effect = 125, cost = 8 },
  fly(11201013, { kind = SQUARE, reach = 0.6, width = 1.2 },
    { fly_enum = RETURN, fly_step = FAN, fly_speed = 13, fly_time = 0.65 }))
skill(3000013, NORMAL, BOW, { "号箭", "號箭", "Signal Arrow" }, { "总有人看得见。", "總有人看得見。", "Somebody always sees it." },
  "skill_signalarrow", "攻击;击中;箭矢;范围;物理",
  { cd = 11, duration = 0.8, fire_time = 0.36, distance = 6, animation = "attack4" }, { effect = 85, cost = 14 },
  fly(11201014, { kind = SQUARE, reach = 0.6, width = 0.6 }, { fly_enum = FLARE, fly_speed = 12, fly_dist = 5.5 }),
  hit(11201016, { kind = CIRCLE, reach = 3.4 }, 100, { trigger = ON_FLY_END, posEnum = AT_EVENT }, RAIN))

-- Staffs.
skill(3000007, NORMAL, ROD, { "火球", "火球", "Fireball" }, { "最古老的点灯方式。", "最古老的點燈方式。", "The oldest way to light a lamp." },
  "skill_fireball", SPELL .. ";火焰;投射物;范围;变形",
  { cd = 4, duration = 0.8, fire_time = 0.35, distance = 8, animation = "skill1" },
  { effect = 135, cost = 9, groups = { Adds("dam2FirePt", 60) } },
  fly(11201021, { kind = SQUARE, reach = 0.6, width = 0.8 },
    { fly_step = FAN, fly_hurtNum = 1, fly_speed = 11, fly_time = 0.9 }),
  hit(11201022, { kind = CIRCLE, reach = 2.4 }, 60, { trigger = ON_FLY_END, posEnum = AT_EVENT }))
skill(3000008, NORMAL, ROD, { "霜环", "霜環", "Ring of Frost" },
  { "一圈白，谁也别动。", "一圈白，誰也別動。", "A white ring, and nobody moves." }, "skill_frostring", SPELL .. ";冰霜;范围",
  { cd = 8, duration = 0.9, fire_time = 0.35, distance = 3, animation = "skill2" },
  { effect = 300, cost = 12, groups = { Adds("dam2IcePt", 80), Adds("frozenRatePt", 15) } },
  hit(11201023, { kind = CIRCLE, reach = 3.6 }, 100))
skill(3000009, NORMAL, ROD, { "链电", "鏈電", "Chain Lightning" }, { "它自己认得路。", "它自己認得路。", "It knows the way by itself." },
  "skill_chainlightning", SPELL .. ";闪电;连锁;投射物",
  { cd = 5, duration = 0.7, fire_time = 0.35, distance = 8, animation = "skill1" },
  { effect = 200, cost = 10, groups = { Adds("dam2LightningPt", 80) } },
  fly(11201024, { kind = SINGLE, reach = 0.6 }, { fly_enum = CHAIN, fly_hurtNum = 4, fly_speed = 16, fly_time = 0.7 }))
-- Its fire_interval is the time between two ticks of the beam, and too long for a second beam.
skill(3000014, NORMAL, ROD, { "灯芯", "燈芯", "Wick Beam" },
  { "把一整夜的光，一次用完。", "把一整夜的光，一次用完。", "A whole night's light, spent at once." }, "skill_wickbeam", SPELL .. ";火焰",
  { cd = 6, duration = 0.55, fire_time = 0.35, fire_interval = 0.42, distance = 8, animation = "skill1",
    hit_res = { fx = BEAM_HIT_FX, clip = HIT_SOUND } }, { effect = 170, cost = 11, groups = { Adds("dam2FirePt", 60) } },
  fly(11201026, { kind = SQUARE, reach = 8, width = 0.8 }, { fly_enum = BEAM, fly_speed = 16, fly_time = 0.55 }))
skill(3000015, NORMAL, ROD, { "跳火", "跳火", "Skipping Ember" },
  { "像打水漂，只是不用水。", "像打水漂，只是不用水。", "Like skipping stones, without the water." }, "skill_skippingember",
  SPELL .. ";火焰;投射物;范围",
  { cd = 7, duration = 0.8, fire_time = 0.35, distance = 7, animation = "skill1" },
  { effect = 140, cost = 12, groups = { Adds("dam2FirePt", 60) } },
  fly(11201027, { kind = SQUARE, reach = 2.4, width = 0.6 },
    { fly_enum = BOUNCE, fly_step = FAN, fly_speed = 8, fly_dist = 9, fly_y = "1;1.3" }),
  hit(11201022, { kind = CIRCLE, reach = 1.5 }, 70, { trigger = ON_FLY_END, posEnum = AT_EVENT }))

-- What a level brings to a skill that strikes nobody.
local function soonerAgain() return Raises("skillCD", -1, -0.15) end

-- Dashes, one for each kind of hero. They close in on what is out of reach.
local function dash(id, weapon, name, desc, icon, way, look)
  skill(id, TRAVEL, weapon, name, desc, icon, "旅行;移动;位移",
    { cd = 3, duration = way.duration, distance = way.dist, animation = look.clip, need_target = false },
    { cost = 3, groups = { soonerAgain() } }, leap({ kind = SINGLE, reach = 1 }, way, nil, look.fx))
end
dash(3000000, SWORD, { "冲锋", "衝鋒", "Charge" }, { "犹豫的人跑不快。", "猶豫的人跑不快。", "Doubt makes you slow." }, "skill_charge",
  { dist = 5, speed = 12, duration = 0.4 }, { clip = "dash", fx = 11201051 })
dash(3600001, BOW, { "翻滚", "翻滾", "Roll" }, { "靴子里会进土。", "靴子裡會進土。", "It gets dirt in your boots." }, "skill_roll",
  { dist = 4, speed = 11, duration = 0.35 }, { clip = "roll", fx = 11201051 })
dash(3600002, ROD, { "闪现", "閃現", "Blink" }, { "人先到，帽子后到。", "人先到，帽子後到。", "You arrive first, then your hat." },
  "skill_blink", { dist = 6, speed = 40, duration = 0.15 }, { clip = "dash", fx = 11201052 })

-- Curses hang on a ring and weaken those around the hero; auras hang on a necklace and strengthen him.
local function curse(id, name, desc, icon, fx, buff)
  local widens = Say(Raises("range", 5, 0.2), "desc", { "范围+{0}%", "範圍+{0}%", "Area +{0}%" })
  -- A level gives little, so it may not cost much: by the usual growth it would weaken a hero with little mana.
  skill(id, CURSE, ANY, name, desc, icon, "诅咒;范围", { cd = 8, duration = 0.3, distance = 6, buff_group = buff },
    { cost = 8, costGrowth = 0.02, groups = { widens, soonerAgain() } },
    hit(fx, { kind = CIRCLE, reach = 4 }, 100, { posEnum = AT_AIM }))
end
curse(3100001, { "软弱", "軟弱", "Frailty" }, { "敌人造成的伤害-15%。被诅咒的人，连盾都举不稳。",
  "敵人造成的傷害-15%。被詛咒的人，連盾都舉不穩。",
  "Enemies deal 15% less damage. The cursed cannot even hold their shields." }, "skill_frailty", 11201031, "20101")
curse(3100002, { "迟缓", "遲緩", "Lethargy" }, { "敌人移速-25%、攻速-15%。脚下像踩着去年的泥。",
  "敵人移速-25%、攻速-15%。腳下像踩著去年的泥。",
  "Enemies move 25% and strike 15% slower. Like wading through last year's mud." },
  "skill_lethargy", 11201032, "20102")
curse(3100003, { "畏光", "畏光", "Lightfear" }, { "敌人受到的伤害+20%。灯照到的地方，伤口会疼。",
  "敵人受到的傷害+20%。燈照到的地方，傷口會痛。",
  "Enemies take 20% more damage. Wounds hurt where the lamp shines." }, "skill_lightfear", 11201033, "20103")

-- An aura burns until its button is pressed again, also one that the hero does not cast by himself.
local UNTIL_PRESSED = 1000000
-- Haste works in the song alone, which quickens the hero. It refuses the others by their second tag.
local LASTS, QUICKENS = "光环;持续时间", "光环"
local function aura(id, name, desc, icon, tags, fx, held, ...)
  skill(id, AURA, ANY, name, desc, icon, tags,
    { cd = 1, duration = UNTIL_PRESSED, distance = 99, is_loop = true, is_continue = true, fire_interval = 1,
      conjure_res = { fx = fx, follow = true } },
    { groups = { Adds("mpStayPt", held, 0, { desc = "占用{0}%魔力", desc_ft = "佔用{0}%魔力",
      desc_en = "Reserves {0}% of mana" }), ... } },
        hit(nil, { kind = SINGLE, reach = 1, angle = 0, most = 1 }, 100, { targetEnum = SELF }))
end
local OWN = { tgt_type = 1 }
aura(3300001, { "守夜之光", "守夜之光", "Light of the Watch" },
  { "站在光里的人，不容易倒下。", "站在光裡的人，不容易倒下。", "Those who stand in it do not fall easily." }, "skill_watchlight",
  LASTS, 11201074, 20, Raises("def", 15, 0.2, OWN), Adds("hpReply", 0.3, 0.005, OWN))
aura(3300002, { "行军歌", "行軍歌", "Marching Song" },
  { "歌词早忘了，调子还在。", "歌詞早忘了，調子還在。", "The words are forgotten, the tune is not." }, "skill_marchingsong",
  QUICKENS, 11201075, 20, Raises("atkSpeed", 8, 0.08, OWN), Raises("moveSpeed", 10, 0, OWN))
aura(3300003, { "余烬", "餘燼", "Embers" }, { "每一击都带着一点旧火。", "每一擊都帶著一點舊火。", "A little old fire in every blow." },
  "skill_embers", LASTS, 11201076, 25, Adds("damEx2FirePt", 10, 0.1, OWN))

-- Assists sit in the sockets beside a main skill and change it. fits: the tags it must have; fits.without: those that
-- it must not.
-- A coloured socket takes only assists of its colour, which is their quality.
local RED, GREEN, BLUE = 6, 2, 3
local function assist(id, colour, name, desc, icon, fits, ...)
  local tags, without = fits, nil
  if type(fits) == "table" then tags, without = fits[1], fits.without end
  skill(id, ASSIST, colour, name, desc, icon, "辅助", nil, { fits = tags, fitsNot = without, groups = { ... } })
end
-- Chains all seek the nearest enemy, so that an added one would fly inside the first.
local MORE_SHOTS = { "投射物", without = "连锁" }
local NO_AURA = { "", without = "光环" }  -- which has no cooldown and costs no mana
assist(3200001, RED, { "蓄力", "蓄力", "Might" },
  { "伤害更高。同一招，更疼一点。", "傷害更高。同一招，更痛一點。",
    "More damage. The same move, only it hurts more." },
  "assist_might", "击中", Multiplies("hurtPt", 10, 0.15))
assist(3200002, GREEN, { "迅捷", "迅捷", "Haste" },
  { "出手更快。快一步，就少挨一下。", "出手更快。快一步，就少挨一下。",
    "Quicker moves. One step faster is one blow fewer." },
  "assist_haste", { "", without = "持续时间;诅咒" }, Raises("atkSpeed", 8, 0.1))
assist(3200003, BLUE, { "广域", "廣域", "Wide Reach" },
  { "范围更大。多照顾几个。", "範圍更大。多照顧幾個。",
    "A wider area. Takes care of a few more." },
  "assist_reach", "范围",
  Raises("range", 12, 0.1))
assist(3200004, GREEN, { "穿透", "穿透", "Piercing" },
  { "投射物能穿透敌人。第一个人只是开始。", "投射物能穿透敵人。第一個人只是開始。",
    "Shots pass through. The first one is only the start." },
  "assist_piercing", { "投射物", without = "范围" }, Adds("castNumThr", 1), Adds("hurtWithThrPt", 5, 0.1))
assist(3200005, GREEN, { "多重投射", "多重投射", "Multishot" },
  { "多两个投射物，每个弱一些。一支箭，几个影子。", "多兩個投射物，每個弱一些。一支箭，幾個影子。",
    "Two more shots, each weaker. One arrow, several shadows." },
  "assist_multishot", MORE_SHOTS, Adds("castNum", 2), Multiplies("hurtPt", -20, 0.05))
assist(3200006, BLUE, { "节流", "節流", "Thrift" },
  { "少耗魔力。守夜人的油要省着用。", "少耗魔力。守夜人的油要省著用。",
    "Costs less mana. A watchman makes his oil last." },
  "assist_thrift", NO_AURA, Raises("mpUse", -15, -0.1))
assist(3200007, RED, { "汲取", "汲取", "Leech" },
  { "击中回复生命。借一点命，不打算还。", "擊中回復生命。借一點命，不打算還。",
    "Hits heal. Borrows a little life and keeps it." },
  "assist_leech", "攻击", Adds("hitTohp", 2, 0.25))
assist(3200008, RED, { "锋芒", "鋒芒", "Keen Edge" },
  { "暴击更多更重。找到缝隙，然后把它变大。", "暴擊更多更重。找到縫隙，然後把它變大。",
    "More critical hits. Finds a gap and makes it wider." },
  "assist_keenedge", "攻击", Adds("crit", 4, 0.04), Adds("critDam", 10, 0.2))
assist(3200009, BLUE, { "急智", "急智", "Quick Wits" },
  { "冷却更短。想得快，用得也快。", "冷卻更短。想得快，用得也快。",
    "A shorter cooldown. Think fast, act fast." },
  "assist_quickwits", NO_AURA, Raises("skillCD", -6, -0.05))
assist(3200011, GREEN, { "附火", "附火", "Kindling" }, { "让这一招带着火。", "讓這一招帶著火。", "Sets the move on fire." }, "assist_kindling",
  "击中", Adds("damEx2FirePt", 12, 0.15), Adds("fireRatePt", 10))
assist(3200012, BLUE, { "附霜", "附霜", "Rime" }, { "让这一招带着霜。", "讓這一招帶著霜。", "Covers the move in rime." }, "assist_rime", "击中",
  Adds("damEx2IcePt", 12, 0.15), Adds("frozenRatePt", 3))
assist(3200013, BLUE, { "附电", "附電", "Static" }, { "让这一招带着电。", "讓這一招帶著電。", "Charges the move." }, "assist_static", "击中",
  Adds("damEx2LightningPt", 12, 0.15), Adds("lightningRatePt", 10))
assist(3200020, GREEN, { "散射", "散射", "Volley" },
  { "多一个投射物。箭与箭之间留出位置。", "多一個投射物。箭與箭之間留出位置。",
    "One more shot. Leaves room between the shots." },
  "assist_volley", MORE_SHOTS, Adds("castNum", 1), Raises("hurtPt", 1, 0.05))
assist(3200024, GREEN, { "追踪", "追蹤", "Homing" },
  { "投射物会转向敌人。箭记得它要去哪里。", "投射物會轉向敵人。箭記得它要去哪裡。",
    "Shots turn towards enemies. The shot remembers where it was going." },
  "assist_homing", "投射物;变形", FromAfar(8, 0.12))
assist(3200042, RED, { "放血", "放血", "Bloodletting" },
  { "击中可能让敌人流血。伤口自己会接着干活。", "擊中可能讓敵人流血。傷口自己會接著幹活。",
    "Hits may cause bleeding. The wound goes on working by itself." },
  "assist_bloodletting", "攻击", Adds("bloodRatePt", 20, 0.1), Raises("bloodDam", 10, 0.3))

-- Auras and dashes strike nobody: what their assists add is the hero's own.
assist(3200043, RED, { "添柴", "添柴", "Stoking" },
  { "伤害更高。火旺，手就重。", "傷害更高。火旺，手就重。",
    "More damage. A good fire makes a heavy hand." },
  "assist_stoking", "光环", Multiplies("hurtPt", 2, 0.02, OWN))
assist(3200044, GREEN, { "合拍", "合拍", "Keeping Time" },
  { "出手更快。跟上拍子就好。", "出手更快。跟上拍子就好。",
    "Quicker moves. All it takes is the beat." },
  "assist_keepingtime", "光环", Raises("atkSpeed", 2, 0.02, OWN))
assist(3200045, BLUE, { "封火", "封火", "Banked Fire" },
  { "少占用魔力。盖上灰，火能过夜。", "少佔用魔力。蓋上灰，火能過夜。",
    "Reserves less mana. Under ashes a fire lasts the night." },
  "assist_bankedfire", "光环", Raises("mpStayPt", -15, -0.1))
assist(3200046, RED, { "助跑", "助跑", "Run-up" },
  { "冷却更短。退两步，才跑得远。", "冷卻更短。退兩步，才跑得遠。",
    "A shorter cooldown. Two steps back, to get further." },
  "assist_runup", "旅行", Raises("skillCD", -6, -0.05))

-- Assists that lay a buff when something happens. Without a receiver it goes to every target that is hit. It lasts as
-- long as buffs.lua says, unless a line gives another time.
local function lays(buff, trigger, receiver, desc, fields)
  return Say(With({ id = buff, trigger = trigger, tgt_type = receiver, value_type = FIXED,
    last_time = BUFF_SECONDS[buff] }, fields), "desc", desc)
end
local HITS, KILLS, CRITS, THIRD_CAST = "击中时", "击败时", "暴击时", "技能第3次使用时"
assist(3200031, GREEN, { "余勇", "餘勇", "Second Wind" },
  { "击败敌人回复生命和魔力。", "擊敗敵人回復生命和魔力。",
    "A kill gives back life and mana." },
  "assist_secondwind", "击中",
  lays(10021, KILLS, ON_SELF, { "击败时回复已损失生命的{0}%", "擊敗時回復已損失生命的{0}%", "A kill heals {0}% of the life you have lost" },
    { value = 4, lvup_value = 0.03, cd = 2 }),
  lays(10022, KILLS, ON_SELF, { "并回复相当于已损失生命{0}%的魔力", "並回復相當於已損失生命{0}%的魔力", "and returns {0}% of it as mana" },
    { value = 1, cd = 2 }))
assist(3200032, RED, { "灯罩", "燈罩", "Lampshade" },
  { "击败敌人后护体。风再大，也吹不到里面。", "擊敗敵人後護體。風再大，也吹不到裡面。",
    "A kill wards you. No wind reaches what is inside." },
  "assist_lampshade", "击中",
  lays(10008, KILLS, ON_SELF, { "击败时护体1.5秒，每15秒一次", "擊敗時護體1.5秒，每15秒一次", "A kill wards you for 1.5 s, every 15 s" },
    { last_time = 1.5, cd = 15 }),
  lays(40001, KILLS, ON_SELF, { "并回复10%生命", "並回復10%生命", "and heals 10% of your life" }, { cd = 15 }),
  Raises("hurtPt", 2, 0.1))
assist(3200033, RED, { "连环爆", "連環爆", "Chain Burst" },
  { "被击败的敌人会炸开。一个倒下，一排跟着。", "被擊敗的敵人會炸開。一個倒下，一排跟著。",
    "The slain burst. One falls, and the row follows." },
  "assist_chainburst", "击中",
  lays(10020, KILLS, ON_ENEMY, { "被击败的敌人炸开，造成其生命{0}%的伤害", "被擊敗的敵人炸開，造成其生命{0}%的傷害",
    "The slain burst for {0}% of their life" }, { value = 8, lvup_value = 0.04 }))
assist(3200034, BLUE, { "印记", "印記", "Brand" },
  { "被标记的敌人更怕疼。先记下，再算账。", "被標記的敵人更怕痛。先記下，再算帳。",
    "The marked take more damage. Note it down, settle it later." },
  "assist_brand",
  "击中",
  lays(10038, HITS, nil, { "击中留下印记，敌人受到的伤害+{0}%", "擊中留下印記，敵人受到的傷害+{0}%", "Hits leave a mark: +{0}% damage taken" },
    { value = 6, lvup_value = 0.08 }),
  lays(10039, KILLS, ON_ENEMY, { "击败时引爆附近的印记，各造成生命{0}%的伤害", "擊敗時引爆附近的印記，各造成生命{0}%的傷害",
    "A kill sets off the marks nearby, each for {0}% of its bearer's life" }, { value = 3, cd = 4 }))
assist(3200035, BLUE, { "真意", "真意", "True Edge" },
  { "附加真实伤害。盔甲挡不住实话。", "附加真實傷害。盔甲擋不住實話。",
    "Adds true damage. No armour keeps out the truth." },
  "assist_trueedge", "击中",
  lays(10030, HITS, nil, { "击中附加自身生命{0}%的真实伤害", "擊中附加自身生命{0}%的真實傷害", "Hits add {0}% of your life as true damage" },
    { value = 2, lvup_value = 0.02, value_type = PERCENT }))
assist(3200036, GREEN, { "淬毒", "淬毒", "Venom" },
  { "击中可能让敌人中毒。潭边的草，别尝。", "擊中可能讓敵人中毒。潭邊的草，別嚐。",
    "Hits may poison. Do not taste what grows by the tarn." },
  "assist_venom", { "", without = "光环;旅行" },
  lays(10043, HITS, nil, { "击中有40%几率使敌人中毒", "擊中有40%機率使敵人中毒", "Hits have a 40% chance to poison" },
    { rate = 40 }), Raises("poisonDam", 10, 0.4))
assist(3200037, GREEN, { "兽夹", "獸夾", "Snare" },
  { "把敌人夹在原地。猎人的礼貌：请留步。", "把敵人夾在原地。獵人的禮貌：請留步。",
    "Holds an enemy fast. A hunter's way of asking someone to stay." },
  "assist_snare", "击中",
  lays(10041, HITS, ON_ENEMY, { "击中时合上兽夹，每6秒一次", "擊中時合上獸夾，每6秒一次", "A hit springs a trap, every 6 s" },
    { cd = 6 }),
  lays(10012, HITS, ON_ENEMY, { "被夹住的敌人2秒内无法移动", "被夾住的敵人2秒內無法移動", "It holds the enemy in place for 2 s" },
    { last_time = 2, cd = 6 }), Raises("hurtPt", 2, 0.1))
assist(3200038, RED, { "掀翻", "掀翻", "Upheaval" },
  { "击中可能抛起敌人。脚不沾地的人，跑不了。", "擊中可能拋起敵人。腳不沾地的人，跑不了。",
    "Hits may toss enemies up. Nobody runs with his feet off the ground." },
  "assist_upheaval", "范围",
  lays(10050, HITS, nil, { "击中有30%几率把敌人抛起", "擊中有30%機率把敵人拋起", "Hits have a 30% chance to toss the enemy up" },
    { rate = 30, value = 1.2 }), Raises("hurtPt", 4, 0.1),
  -- A curse deals no damage. What levels bring to it is time.
  Say(Raises("skillCD", -1, -0.05, { impact_tags = "诅咒" }), "desc",
    { "诅咒的冷却时间{0}%", "詛咒的冷卻時間{0}%", "Cooldown of curses {0}%" }))
assist(3200039, RED, { "推搡", "推搡", "Shove" },
  { "击中可能推开敌人。请退后。", "擊中可能推開敵人。請退後。",
    "Hits may push enemies away. Stand back, please." },
  "assist_shove", "击中",
  lays(10051, HITS, nil, { "击中有25%几率把敌人推开{0}步", "擊中有25%機率把敵人推開{0}步",
    "Hits have a 25% chance to push the enemy back {0} steps" }, { rate = 25, value = 1.5 }),
    Raises("hurtPt", 4, 0.1))
assist(3200040, BLUE, { "聚萤", "聚螢", "Fireflies" },
  { "战斗中获得属性之球。打得漂亮，它们就来看。", "戰鬥中獲得屬性之球。打得漂亮，牠們就來看。",
    "Brings orbs that strengthen you. Fight well, and they come to watch." },
  "assist_fireflies", "击中",
  lays(50001, KILLS, ON_SELF, { "击败时获得力量之球", "擊敗時獲得力量之球", "A kill brings an orb of strength" }),
  lays(50002, CRITS, ON_SELF, { "暴击时获得敏捷之球", "暴擊時獲得敏捷之球", "A critical hit brings an orb of agility" }),
  lays(50003, THIRD_CAST, ON_SELF, { "每第三次施放获得智力之球", "每第三次施放獲得智力之球", "Every third cast brings an orb of wits" },
    { cd = 2 }), Adds("crit", 1, 0.02))

-- What a loose leaf holds: any of the hero's skills.
Drop { id = 228, name = "抄本残页", is_circle = 1, drop_area = "1;2", drop = table.concat(onLeaves, "#") }

-- Monsters. Their reach grows with their size.
local BLOW = "攻击;击中;近战"
local function monster(id, name, tags, times, ...)
  cast(id, name, tags, With({ hit_res = { fx = WOUND_FX, clip = HIT_SOUND } }, times), ...)
end
monster(3150001, { "扑咬", "撲咬", "Bite" }, BLOW,
  { cd = 1.6, duration = 0.7, fire_time = 0.24, distance = 1.8, animation = "attack1" },
  hit(nil, { kind = SECTOR, reach = 1.9, angle = 90, most = 1 }, 100))
monster(3150002, { "獠牙冲撞", "獠牙衝撞", "Tusk Charge" }, BLOW,
  { cd = 2, duration = 0.8, fire_time = 0.24, distance = 2.2, animation = "attack1" },
  hit(nil, { kind = SECTOR, reach = 2.3, angle = 80, most = 2 }, 110))
monster(3150003, { "短刀", "短刀", "Short Knife" }, BLOW,
  { cd = 1.3, duration = 0.6, fire_time = 0.18, distance = 1.8, animation = "attack1" },
  hit(nil, { kind = SECTOR, reach = 1.9, angle = 90, most = 1 }, 90))
monster(3150004, { "咒火", "咒火", "Hexfire" }, "法术;击中;魔法;投射物",
  { cd = 2.4, duration = 0.9, fire_time = 0.35, distance = 8, animation = "skill1" },
  fly(11201025, { kind = SQUARE, reach = 0.5, width = 0.6 }, { fly_hurtNum = 1, fly_speed = 8, fly_time = 1.2 }))
monster(3150005, { "石拳", "石拳", "Stone Fist" }, BLOW,
  { cd = 1.8, duration = 1, fire_time = 0.41, distance = 3.2, animation = "attack1" },
  hit(nil, { kind = SECTOR, reach = 3.4, angle = 110 }, 100))
monster(3150006, { "震地", "震地", "Ground Slam" }, "攻击;击中;范围",
  { cd = 9, enter_cd = 4, duration = 1.2, fire_time = 0.43, distance = 5, animation = "attack1",
  indi = { show = true, duration = 1.2 } }, hit(11201002, { kind = CIRCLE, reach = 4.2 }, 100, { posEnum = AT_AIM }))
monster(3150007, { "吐泥", "吐泥", "Mud Spit" }, "攻击;击中;投射物",
  { cd = 4, duration = 0.9, fire_time = 0.4, distance = 6, animation = "skill1" },
  fly(11201042, { kind = SQUARE, reach = 0.5, width = 0.6 }, { fly_enum = PARABOLA, fly_speed = 8 }),
  hit(11201043, { kind = CIRCLE, reach = 0.9 }, 100, { trigger = ON_FLY_END, posEnum = AT_EVENT }))
monster(3150008, { "沼火", "沼火", "Marsh Lights" }, "法术;击中;魔法;投射物",
  { cd = 11, enter_cd = 2, duration = 0.9, fire_time = 0.35, distance = 8, animation = "skill1", buff_group = "10043" },
  fly(11201044, { kind = SQUARE, reach = 0.5, width = 0.6 },
    { fly_enum = WANDERING, fly_num = 2, fly_step = 20, fly_hurtNum = 1,
    fly_speed = 4.5, fly_time = 2.6 }))

-- What the bosses and the Snuffer have of their own.
monster(3150011, { "碎石", "碎石", "Grit" }, "攻击;击中;范围",
  { cd = 7, duration = 1, fire_time = 0.35, distance = 6, animation = "skill2" },
  fly(11201047, { kind = SQUARE, reach = 1, width = 0.5 },
    { fly_enum = ONE_HOP, fly_num = 7, fly_step = 51, fly_speed = 6, fly_y = "2;3" }),
  hit(11201045, { kind = CIRCLE, reach = 1.1 }, 50, { trigger = ON_FLY_END, posEnum = AT_EVENT }))
monster(3150012, { "沉钟", "沉鐘", "The Drowned Bell" }, "法术;击中;范围",
  { cd = 8, duration = 1, fire_time = 0.35, distance = 8, animation = "skill1", buff_group = "10051;1.5",
  fire_res = { clip = 99112 }, indi = { show = true, duration = 0.8, islock = true } },
  fly(nil, { kind = SQUARE, reach = 1, width = 2.4 }, { fly_enum = GUIDE, fly_speed = 8, fly_dist = 8 },
    { dirEnum = AT_AIM }),
  hit(11201046, { kind = CIRCLE, reach = 1.2 }, 50,
    { trigger = IN_FLIGHT, tigger_fly_duration = 0.22, posEnum = AT_EVENT }))
monster(3150013, { "立石", "立石", "Raising the Stones" }, "攻击;击中;范围",
  { cd = 8, duration = 1.1, fire_time = 0.36, distance = 4, animation = "skill2", buff_group = "10050;1.5",
  indi = { show = true, duration = 0.8 } },
  hit(11201048, { kind = CIRCLE, reach = 4 }, 100))
monster(3150014, { "熄灯", "熄燈", "Lights Out" }, "法术;击中;范围;位移",
  { cd = 12, enter_cd = 2, duration = 0.9, fire_time = 0.3, distance = 8, animation = "skill2",
  conjure_res = { fx = 11201034 } },
  leap({ kind = SINGLE, reach = 1 }, { duration = 0.01 }, { posEnum = AT_AIM }),
  hit(11201034, { kind = CIRCLE, reach = 1.6 }, 100, { trigger = ON_MOVE_END, posEnum = AT_EVENT }))
monster(3150015, { "夜火", "夜火", "Night Fires" }, "法术;击中;魔法;投射物",
  { cd = 8, duration = 1, fire_time = 0.35, distance = 12, animation = "skill1" },
  fly(11201025, { kind = SQUARE, reach = 0.5, width = 0.6 },
    { fly_enum = LOCK, fly_num = 3, fly_step = 45, fly_hurtNum = 1, fly_speed = 8,
    fly_time = 2.4 }))

-- Pets: a plain bite or blow, and something of their own.
-- A pet's skills share his attributes, so what a level adds goes into each hit.
local function petSkill(id, name, desc, icon, tags, times, ...)
  local grows = Raises("hurtPt", 10, 10, { trigger = HITS, tgt_type = ON_THE_HIT, desc = "这一招的伤害+{0}%",
    desc_ft = "這一招的傷害+{0}%", desc_en = "This skill deals {0}% more damage" })
  skill(id, PET, ANY, name, desc, icon, tags, times, { groups = { grows } }, ...)
end
petSkill(3160001, { "扑击", "撲擊", "Pounce" }, { "从来不打招呼。", "從來不打招呼。", "Never says hello first." }, "pet_pounce", MELEE,
  { cd = 1.2, duration = 0.6, fire_time = 0.24, distance = 2, animation = "attack1" },
  hit(nil, { kind = SECTOR, reach = 2.2, angle = 100 }, 100))
petSkill(3160002, { "掠翼", "掠翼", "Wing Strike" }, { "影子先到，疼随后。", "影子先到，痛隨後。", "First the shadow, then the pain." },
  "pet_wing", MELEE, { cd = 1.1, duration = 0.55, fire_time = 0.22, distance = 2.4, animation = "attack1" },
  hit(nil, { kind = SECTOR, reach = 2.6, angle = 90 }, 95))
petSkill(3160003, { "狂奔", "狂奔", "Mad Dash" }, { "停不下来，也不想停。", "停不下來，也不想停。", "Cannot stop and does not want to." },
  "pet_dash", "攻击;击中;范围", { cd = 6, duration = 0.8, fire_time = 0.4, distance = 3, animation = "skill1" },
  hit(11201008, { kind = CIRCLE, reach = 2.8 }, 220))
petSkill(3160004, { "火羽", "火羽", "Burning Feather" }, { "别捡。", "別撿。", "Do not pick it up." }, "pet_feather",
  "法术;击中;投射物;火焰", { cd = 5, duration = 0.7, fire_time = 0.35, distance = 7, animation = "skill1" },
  fly(11201029, { kind = SQUARE, reach = 0.6, width = 0.8 },
    { fly_num = 3, fly_step = 14, fly_hurtNum = 1, fly_speed = 11, fly_time = 0.8 }))
petSkill(3160005, { "嚎叫", "嚎叫", "Howl" }, { "听见的人腿会软。", "聽見的人腿會軟。", "It turns knees to water." }, "pet_howl",
  "法术;击中;范围", { cd = 9, duration = 0.9, fire_time = 0.4, distance = 4, animation = "skill1", buff_group = "20101" },
  hit(11201035, { kind = CIRCLE, reach = 4 }, 360))
