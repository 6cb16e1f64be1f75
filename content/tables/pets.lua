-- Pets: four qualities, two skills each; the talents they can have, what awakening gives, and who belongs together.
local SELF = { tgt_type = 1 }

-- What the hero gains from the whole collection, and the main pet from the hero.
local function property(id, kind, name, icon, group, fields)
  PetProperty(Say(With({ id = id, value_type = kind, icon = "uis/talent/" .. icon, buffGroup = group }, fields), "name", name))
end
property(1, 1, { "伤害", "傷害", "Damage" }, "heavy", Multiplies("dam", 1))
property(2, 1, { "生命", "生命", "Life" }, "skin", Multiplies("hp", 1))
property(3, 1, { "护甲", "護甲", "Armour" }, "mountain", Multiplies("def", 1))

-- Ordinary talents; those of one group exclude each other. They grow by level and by quality.
local function talents(first, kind, list)
  for index, talent in ipairs(list) do
    local name, icon, attribute, value, group = table.unpack(talent)
    property(first + index, kind, name, icon, Raises(attribute, value, value / 4, With(SELF, { enhance_value = value / 20 })), { mutex_group = group })
  end
end
talents(100, 2, {
  { { "利爪", "利爪", "Sharp Claws" }, "claws", "dam", 8, 1 }, { { "尖牙", "尖牙", "Fangs" }, "fangs", "dam", 6, 1 }, { { "蛮劲", "蠻勁", "Brute Force" }, "arm", "dam", 10, 1 },
  { { "强健", "強健", "Sturdy" }, "skin", "hp", 8, 2 }, { { "贪吃", "貪吃", "Greedy" }, "berry", "hp", 6, 2 }, { { "大个子", "大個子", "Big One" }, "mountain", "hp", 10, 2 },
  { { "厚毛", "厚毛", "Thick Coat" }, "coat", "def", 12, 3 }, { { "硬壳", "硬殼", "Hard Shell" }, "shell", "def", 15, 3 },
  { { "敏捷", "敏捷", "Nimble" }, "step", "atkSpeed", 4, 4 }, { { "好动", "好動", "Restless" }, "hand", "atkSpeed", 5, 4 },
  { { "眼尖", "眼尖", "Keen-eyed" }, "aim", "aim", 15 }, { { "机灵", "機靈", "Clever" }, "mind", "miss", 15 }, { { "赶路", "趕路", "Fleet" }, "step", "moveSpeed", 6 },
})
for index, talent in ipairs {
  { { "找弱点", "找弱點", "Finds the Soft Spot" }, "weakspot", "crit", 3, 5 }, { { "咬住不放", "咬住不放", "Never Lets Go" }, "fangs", "crit", 2, 5 },
  { { "一击必中", "一擊必中", "One Good Bite" }, "hunter", "critDam", 12 }, { { "带火星", "帶火星", "Throws Sparks" }, "spark", "damEx2FirePt", 6, 6 },
  { { "带寒气", "帶寒氣", "Cold Breath" }, "breath", "damEx2IcePt", 6, 6 }, { { "带静电", "帶靜電", "Crackles" }, "storm", "damEx2LightningPt", 6, 6 },
  { { "自愈", "自癒", "Quick to Heal" }, "herb", "hpReply", 0.4 }, { { "耐打", "耐打", "Hard to Hurt" }, "gate", "hurtSubPt", 2 },
} do
  local name, icon, attribute, value, group = table.unpack(talent)
  property(120 + index, 2, name, icon, Adds(attribute, value, value / 4, With(SELF, { enhance_value = value / 20 })), { mutex_group = group })
end
talents(200, 3, {
  { { "灯的朋友", "燈的朋友", "Friend of the Lamp" }, "oath", "dam", 15 }, { { "老林之子", "老林之子", "Child of the Old Wood" }, "mountain", "hp", 15 },
  { { "潭底的记忆", "潭底的記憶", "Memory of the Tarn" }, "breath", "iceDam", 20 }, { { "霜冠血统", "霜冠血統", "Blood of the Crown" }, "hunter", "atkSpeed", 8 },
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
local COST = { 5, 15, 40, 100 }
for _, pet in ipairs {
  { 800001, 1, { "林狐", "林狐", "Wood Fox" }, { "偷过你的早饭，现在跟着你找晚饭。", "偷過你的早飯，現在跟著你找晚飯。", "Stole your breakfast. Now it follows you to supper." }, 94001, 3160003 },
  { 800002, 1, { "灰鸮", "灰鴞", "Grey Owl" }, { "白天假装睡觉。", "白天假裝睡覺。", "Pretends to sleep all day." }, 94002, 3160004 },
  { 800003, 1, { "沙狐", "沙狐", "Sand Fox" }, { "离家很远，从不解释。", "離家很遠，從不解釋。", "A long way from home, and never says why." }, 94003, 3160003 },
  { 800004, 2, { "赤尾", "赤尾", "Redtail" }, { "尾巴是它的灯笼。", "尾巴是它的燈籠。", "Carries its lantern behind it." }, 94004, 3160003, 201 },
  { 800005, 2, { "苇鸮", "葦鴞", "Reed Owl" }, { "会学渡船夫的咳嗽。", "會學渡船夫的咳嗽。", "Does the ferryman's cough to perfection." }, 94005, 3160004, 203 },
  { 800006, 2, { "暮狐", "暮狐", "Dusk Fox" }, { "只在两盏灯之间出现。", "只在兩盞燈之間出現。", "Only ever seen between two lamps." }, 94006, 3160005, 201 },
  { 800007, 3, { "石鸮", "石鴞", "Stone Owl" }, { "立石圈的第十三块石头，其实是它。", "立石圈的第十三塊石頭，其實是它。", "The thirteenth of the standing stones was this owl all along." }, 94007, 3160004, 202 },
  { 800008, 3, { "沼火狐", "沼火狐", "Marshlight Fox" }, { "跟着它走的人，都到了该到的地方。", "跟著它走的人，都到了該到的地方。", "Those who followed it got where they belonged." }, 94008, 3160005, 201 },
  { 800009, 3, { "渡鸦狐", "渡鴉狐", "Ravenfox" }, { "乌鸦说它是自己人。", "烏鴉說它是自己人。", "The crows say it is one of them." }, 94009, 3160003, 202 },
  { 800010, 4, { "霜冠白狐", "霜冠白狐", "White Fox of the Crown" }, { "雪不记得它的脚印。", "雪不記得它的腳印。", "The snow keeps no trace of it." }, 94010, 3160005, 204 },
  { 800011, 4, { "母灯之鸮", "母燈之鴞", "Owl of the Mother Lamp" }, { "它的眼睛是第一盏灯的两颗火星。", "它的眼睛是第一盞燈的兩顆火星。", "Its eyes are two sparks of the first lamp." }, 94011, 3160004, 201 },
  { 800012, 4, { "长夜之狐", "長夜之狐", "Fox of the Long Night" }, { "长夜养过它，它选了你。", "長夜養過它，它選了你。", "The Long Night raised it. It chose you." }, 94012, 3160005, 204 },
} do
  local id, quality, name, desc, model, second, own = table.unpack(pet)
  local first = second == 3160004 and 3160002 or 3160001
  local icon = "pet_" .. id % 100
  Goods(id, name, desc, icon, quality + 1, { type = ITEM_PET, only = 1, stack_num = 1 })
  Pet(Say({
    id = id, quality = quality, recruit_cost = COST[quality], model_id = model, head_icon = "uis/itemicon/" .. icon, desc = desc,
    skill_lst = first .. ";" .. second, spc_talent_lst = own and own .. ",60" or nil,
  }, "name", name))
  PetSkin { t_id = id, id = 10 * id, model_id = model, default_unlock = 1, name = name, icon = "uis/itemicon/" .. icon }
  if AWAKE_COATS[id] then
    PetSkin {
      t_id = id, id = 10 * id + 1, model_id = model + 100, unlock_type = 1, awaken_tier = 2, name = AWAKE_COATS[id],
      icon = "uis/itemicon/" .. icon .. "_awake",
    }
  end
  PetSkill { t_id = id, id = 10 * id, skill_id = first, desc = desc }
  PetSkill { t_id = id, id = 10 * id + 1, skill_id = second, desc = desc }
end

-- Ten awakenings: skills beyond what levels give, a fifth talent, and a growing bonus.
for tier, row in ipairs {
  { 1, 6 }, { 2, 6 }, { talent = 5 }, { 1, 7 }, { 2, 7 }, { 1, 8 }, { 2, 8 }, { talent = 6 }, { 1, 10 }, { 2, 10 },
} do
  PetAwaken {
    id = tier, skillPos = row[1], skillLv = row[2], addTalentNum = row.talent, extraBonus = 2 * tier,
    desc = row.talent and { "觉醒一个新天赋", "覺醒一個新天賦", "Wakes another talent" }
      or { ("第%d个技能升至%d级"):format(row[1], row[2]), ("第%d個技能升至%d級"):format(row[1], row[2]), ("Skill %d rises to level %d"):format(row[1], row[2]) },
  }
end

for index, together in ipairs {
  { { "林中邻居", "林中鄰居", "Neighbours in the Wood" }, "800001;800002", "800000;5#210008;50" },
  { { "水边的耳朵", "水邊的耳朵", "Ears by the Water" }, "800005;800004", "800000;10#210008;80" },
  { { "两盏灯之间", "兩盞燈之間", "Between Two Lamps" }, "800006;800008", "810000;60#210008;120" },
  { { "狐狸的远亲", "狐狸的遠親", "Distant Cousins" }, "800001;800003;800009", "810001;20#210008;150" },
  { { "鸮的会议", "鴞的會議", "Parliament of Owls" }, "800002;800005;800007", "810002;5#210008;200" },
  { { "霜冠三灵", "霜冠三靈", "Three Spirits of the Crown" }, "800010;800011;800012", "810002;30#210008;1000" },
} do
  local name = together[1]
  PetConn { id = index, conn_name = name[1], conn_name_ft = name[2], conn_name_en = name[3], petids = together[2], rewards = together[3] }
end
