-- Pets: four qualities, two skills each; the talents they can have, what awakening gives, and who belongs together.
local SELF = { tgt_type = 1 }

-- What the hero gains from the whole collection, and the main pet from the hero.
local function property(id, kind, name, icon, group, fields)
  PetProperty(Say(With({ id = id, value_type = kind, icon = "uis/talent/" .. icon, buffGroup = group }, fields), "name",
    name))
end
property(1, 1, { "伤害", "傷害", "Damage" }, "heavy", Multiplies("dam", 1))
property(2, 1, { "生命", "生命", "Life" }, "skin", Multiplies("hp", 1))
property(3, 1, { "护甲", "護甲", "Armour" }, "mountain", Multiplies("def", 1))

-- Ordinary talents; those of one group exclude each other. They grow by level and by quality.
local function talents(first, kind, list)
  for index, talent in ipairs(list) do
    property(first + index, kind, talent.name, talent.icon,
      (talent.form or Raises)(talent.attribute, talent.value, talent.value / 4,
        With(SELF, { enhance_value = talent.value / 20 })),
      { mutex_group = talent.group })
  end
end
talents(100, 2, {
  { name = { "利爪", "利爪", "Sharp Claws" }, icon = "claws", attribute = "dam", value = 8, group = 1 },
  { name = { "尖牙", "尖牙", "Fangs" }, icon = "fangs", attribute = "dam", value = 6, group = 1 },
  { name = { "蛮劲", "蠻勁", "Brute Force" }, icon = "arm", attribute = "dam", value = 10, group = 1 },
  { name = { "强健", "強健", "Sturdy" }, icon = "skin", attribute = "hp", value = 8, group = 2 },
  { name = { "贪吃", "貪吃", "Greedy" }, icon = "berry", attribute = "hp", value = 6, group = 2 },
  { name = { "大个子", "大個子", "Big One" }, icon = "mountain", attribute = "hp", value = 10, group = 2 },
  { name = { "厚毛", "厚毛", "Thick Coat" }, icon = "coat", attribute = "def", value = 12, group = 3 },
  { name = { "硬壳", "硬殼", "Hard Shell" }, icon = "shell", attribute = "def", value = 15, group = 3 },
  { name = { "灵活", "靈活", "Nimble" }, icon = "step", attribute = "atkSpeed", value = 4, group = 4 },
  { name = { "好动", "好動", "Restless" }, icon = "hand", attribute = "atkSpeed", value = 5, group = 4 },
  { name = { "眼尖", "眼尖", "Keen-eyed" }, icon = "aim", attribute = "aim", value = 15 },
  { name = { "机灵", "機靈", "Clever" }, icon = "mind", attribute = "miss", value = 60, form = Adds },
  { name = { "赶路", "趕路", "Fleet" }, icon = "step", attribute = "moveSpeed", value = 6 },
})
for index, talent in ipairs {
  { name = { "找弱点", "找弱點", "Finds the Soft Spot" }, icon = "weakspot", attribute = "crit", value = 3, group = 5 },
  { name = { "咬住不放", "咬住不放", "Never Lets Go" }, icon = "fangs", attribute = "crit", value = 2, group = 5 },
  { name = { "一口见血", "一口見血", "One Good Bite" }, icon = "hunter", attribute = "critDam", value = 12 },
  { name = { "带火星", "帶火星", "Throws Sparks" }, icon = "spark", attribute = "damEx2FirePt", value = 6, group = 6 },
  { name = { "带寒气", "帶寒氣", "Cold Breath" }, icon = "breath", attribute = "damEx2IcePt", value = 6, group = 6 },
  { name = { "带静电", "帶靜電", "Crackles" }, icon = "storm", attribute = "damEx2LightningPt", value = 6, group = 6 },
  { name = { "自愈", "自癒", "Quick to Heal" }, icon = "herb", attribute = "hpReply", value = 0.4 },
  { name = { "耐打", "耐打", "Hard to Hurt" }, icon = "gate", attribute = "hurtSubPt", value = 2 },
} do
  property(120 + index, 2, talent.name, talent.icon,
    Adds(talent.attribute, talent.value, talent.value / 4, With(SELF, { enhance_value = talent.value / 20 })),
    { mutex_group = talent.group })
end

-- Talents that help the hero, from a helper's place as well. They are weaker, since he may have three of each.
local FRIEND = 2
for index, talent in ipairs {
  { name = { "助威", "助威", "Cheers You On" }, icon = "heavy", attribute = "dam", value = 2,
    gives = { "物理伤害", "物理傷害", "physical damage" } },
  { name = { "暖脚", "暖腳", "Warms Your Feet" }, icon = "oath", attribute = "hp", value = 2,
    gives = { "生命", "生命", "life" } },
  { name = { "守夜", "守夜", "Keeps Watch" }, icon = "gate", attribute = "def", value = 4,
    gives = { "护甲", "護甲", "armour" } },
  { name = { "指路", "指路", "Points the Way" }, icon = "step", attribute = "moveSpeed", value = 1,
    gives = { "移动速度", "移動速度", "movement speed" } },
  { name = { "示警", "示警", "Gives Warning" }, icon = "mind", attribute = "miss", value = 4,
    gives = { "闪避", "閃避", "evasion" } },
} do
  local says = { "英雄" .. talent.gives[1] .. "+{0}%", "英雄" .. talent.gives[2] .. "+{0}%",
    "Hero's " .. talent.gives[3] .. " +{0}%" }
  local fields = Say({ tgt_type = FRIEND, enhance_value = talent.value / 20 }, "desc", says)
  property(140 + index, 2, talent.name, talent.icon, Raises(talent.attribute, talent.value, talent.value / 4, fields))
end

talents(200, 3, {
  { name = { "灯的朋友", "燈的朋友", "Friend of the Lamp" }, icon = "oath", attribute = "dam", value = 15 },
  { name = { "老林之子", "老林之子", "Child of the Old Wood" }, icon = "mountain", attribute = "hpReply", value = 0.6,
    form = Adds },
  { name = { "潭底的记忆", "潭底的記憶", "Memory of the Tarn" }, icon = "breath", attribute = "damEx2IcePt", value = 15,
    form = Adds },
  { name = { "霜冠血统", "霜冠血統", "Blood of the Frost Crown" }, icon = "hunter", attribute = "damEx2IcePt",
    value = 15, form = Adds },
})

-- The second coats of those that can awaken. The model of one is 100 after that of the first coat.
local AWAKE_COATS = {
  [800007] = { "青苔", "青苔", "Moss" },
  [800008] = { "睡莲", "睡蓮", "Water Lily" },
  [800009] = { "余烬", "餘燼", "Embers" },
  [800010] = { "极光", "極光", "Northern Lights" },
  [800011] = { "月华", "月華", "Moonlight" },
  [800012] = { "破晓", "破曉", "Daybreak" },
}

-- id, quality, name, a line, model, second skill, own talent.
local COST = { 3, 6, 15, 30 }  -- whistles. Refining and awakening need six pets of a kind
for _, pet in ipairs {
  { id = 800001, quality = 1, name = { "林狐", "林狐", "Wood Fox" },
    desc = { "偷过你的早饭，现在跟着你找晚饭。", "偷過你的早飯，現在跟著你找晚飯。", "Stole your breakfast. Now it follows you to supper." },
    model = 94001, second = 3160003 },
  { id = 800002, quality = 1, name = { "灰鸮", "灰鴞", "Grey Owl" },
    desc = { "白天假装睡觉。", "白天假裝睡覺。", "Pretends to sleep all day." }, model = 94002, second = 3160004 },
  { id = 800003, quality = 1, name = { "沙狐", "沙狐", "Sand Fox" },
    desc = { "离家很远，从不解释。", "離家很遠，從不解釋。", "A long way from home, and never says why." }, model = 94003,
    second = 3160003 },
  { id = 800004, quality = 2, name = { "赤尾", "赤尾", "Redtail" },
    desc = { "尾巴是它的灯笼。", "尾巴是牠的燈籠。", "Carries its lantern behind it." }, model = 94004, second = 3160003, own = 201 },
  { id = 800005, quality = 2, name = { "苇鸮", "葦鴞", "Reed Owl" },
    desc = { "会学渡船夫的咳嗽。", "會學渡船夫的咳嗽。", "Does the ferryman's cough to perfection." }, model = 94005, second = 3160004,
    own = 203 },
  { id = 800006, quality = 2, name = { "暮狐", "暮狐", "Dusk Fox" },
    desc = { "只在两盏灯之间出现。", "只在兩盞燈之間出現。", "Only ever seen between two lamps." }, model = 94006, second = 3160005,
    own = 201 },
  { id = 800007, quality = 3, name = { "石鸮", "石鴞", "Stone Owl" },
    desc = { "立石圈的第十三块石头，其实是它。", "立石圈的第十三塊石頭，其實是牠。", "The thirteenth of the standing stones was this owl all along." },
    model = 94007, second = 3160004, own = 202 },
  { id = 800008, quality = 3, name = { "沼火狐", "沼火狐", "Marshlight Fox" },
    desc = { "跟着它走的人，都到了该到的地方。", "跟著牠走的人，都到了該到的地方。", "Those who followed it got where they belonged." }, model = 94008,
    second = 3160005, own = 201 },
  { id = 800009, quality = 3, name = { "渡鸦狐", "渡鴉狐", "Ravenfox" },
    desc = { "乌鸦说它是自己人。", "烏鴉說牠是自己人。", "The crows say it is one of them." }, model = 94009, second = 3160003,
    own = 202 },
  { id = 800010, quality = 4, name = { "霜冠白狐", "霜冠白狐", "Frost Crown Fox" },
    desc = { "雪不记得它的脚印。", "雪不記得牠的腳印。", "The snow keeps no trace of it." }, model = 94010, second = 3160005, own = 204 },
  { id = 800011, quality = 4, name = { "母灯之鸮", "母燈之鴞", "Owl of the Mother Lamp" },
    desc = { "它的眼睛是第一盏灯的两颗火星。", "牠的眼睛是第一盞燈的兩顆火星。", "Its eyes are two sparks of the first lamp." }, model = 94011,
    second = 3160004, own = 201 },
  { id = 800012, quality = 4, name = { "长夜之狐", "長夜之狐", "Fox of the Long Night" },
    desc = { "长夜养过它，它选了你。", "長夜養過牠，牠選了你。", "The Long Night raised it. It chose you." }, model = 94012, second = 3160005,
    own = 204 },
} do
  local first = pet.second == 3160004 and 3160002 or 3160001
  local icon = "pet_" .. pet.id % 100
  Goods(pet.id, pet.name, pet.desc, icon, pet.quality + 1, { type = ITEM_PET, only = 1, stack_num = 1 })
  Pet(Say({
    id = pet.id, quality = pet.quality, recruit_cost = COST[pet.quality], model_id = pet.model,
    head_icon = "uis/itemicon/" .. icon, desc = pet.desc,
    skill_lst = first .. ";" .. pet.second, spc_talent_lst = pet.own and pet.own .. ",60" or nil,
  }, "name", pet.name))
  PetSkin { t_id = pet.id, id = 10 * pet.id, model_id = pet.model, default_unlock = 1, name = pet.name,
    icon = "uis/itemicon/" .. icon }
  if AWAKE_COATS[pet.id] then
    PetSkin {
      t_id = pet.id, id = 10 * pet.id + 1, model_id = pet.model + 100, unlock_type = 1, awaken_tier = 2,
      name = AWAKE_COATS[pet.id],
      icon = "uis/itemicon/" .. icon .. "_awake",
    }
  end
  PetSkill { t_id = pet.id, id = 10 * pet.id, skill_id = first, desc = pet.desc }
  PetSkill { t_id = pet.id, id = 10 * pet.id + 1, skill_id = pet.second, desc = pet.desc }
end

-- Ten awakenings: skills beyond what levels give, the fifth to eighth talent, and a growing bonus.
for tier, row in ipairs {
  { skill = 1, level = 6 }, { skill = 2, level = 6 }, { talent = 5 },
  { skill = 1, level = 8 }, { skill = 2, level = 8 }, { talent = 6 }, { talent = 7 },
  { skill = 1, level = 10 }, { skill = 2, level = 10 }, { talent = 8 },
} do
  PetAwaken {
    id = tier, skillPos = row.skill, skillLv = row.level, addTalentNum = row.talent, extraBonus = 2 * tier,
    desc = row.talent and { "觉醒一个新天赋", "覺醒一個新天賦", "Wakes another talent" }
      or { ("第%d个技能升至%d级"):format(row.skill, row.level), ("第%d個技能升至%d級"):format(row.skill, row.level),
        ("Skill %d rises to level %d"):format(row.skill, row.level) },
  }
end

for index, together in ipairs {
  { name = { "林中邻居", "林中鄰居", "Neighbours in the Wood" }, pets = "800001;800002", rewards = "800000;5#210008;50" },
  { name = { "水边的耳朵", "水邊的耳朵", "Ears by the Water" }, pets = "800005;800004", rewards = "800000;10#210008;80" },
  { name = { "两盏灯之间", "兩盞燈之間", "Between Two Lamps" }, pets = "800006;800008", rewards = "810000;1200#210008;120" },
  { name = { "狐狸的远亲", "狐狸的遠親", "Distant Cousins" }, pets = "800001;800003;800009", rewards = "810001;20#210008;150" },
  { name = { "鸮的会议", "鴞的會議", "Parliament of Owls" }, pets = "800002;800005;800007", rewards = "810002;5#210008;200" },
  { name = { "霜冠三灵", "霜冠三靈", "Three Spirits of the Frost Crown" }, pets = "800010;800011;800012",
    rewards = "810002;30#210008;1000" },
} do
  local name = together.name
  PetConn { id = index, conn_name = name[1], conn_name_ft = name[2], conn_name_en = name[3], petids = together.pets,
    rewards = together.rewards }
end
