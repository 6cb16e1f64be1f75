-- The talent tree: a root and three arms of eight. Neighbours on an arm are linked, and so are the arms at both ends.
local NORMAL, BIG = "E_TalentNormal", "E_TalentBig"
local function talent(id, name, icon, level, kind, links, ...)
  Talent { t_id = id, name = name, icon = "uis/talent/" .. icon, open_level = level, talentTypeEnum = kind,
    linkDict = links, first = id == 1001, buffGroup = { ... } }
end

talent(1001, { "守夜人之誓", "守夜人之誓", "Oath of the Watch" }, "oath", 1, BIG, "1011;1021;1031", Adds("hp", 20))

local arms = {
  { base = 1010, nodes = {
    { name = { "臂力", "臂力", "Strong Arm" }, icon = "arm", gives = { Adds("power", 8) } },
    { name = { "重击", "重擊", "Heavy Blow" }, icon = "heavy",
      gives = { Raises("dam", 4), Adds("dizzyDoorPt", 10) } },
    { name = { "厚皮", "厚皮", "Thick Skin" }, icon = "skin", gives = { Raises("hp", 5) } },
    { name = { "不动如山", "不動如山", "Steady as a Mountain" }, icon = "mountain",
      gives = { Raises("def", 12), Adds("hurtSubPt", 3) }, big = true },
    { name = { "破甲", "破甲", "Armour Breaker" }, icon = "pierce", gives = { Adds("damSubThr", 4) } },
    { name = { "放血", "放血", "Bloodletter" }, icon = "blood",
      gives = { Bleeds(20), Raises("bloodDam", 15) } },
    { name = { "巨力", "巨力", "Giant's Arm" }, icon = "arm", gives = { Adds("power", 30) } },
    { name = { "一夫当关", "一夫當關", "Holds the Gate" }, icon = "gate", gives = { Multiplies("dam", 10), Raises("hp", 10) },
      big = true },
  } },
  { base = 1020, nodes = {
    { name = { "轻步", "輕步", "Light Step" }, icon = "step", gives = { Adds("agile", 8) } },
    { name = { "准头", "準頭", "Good Aim" }, icon = "aim", gives = { Adds("crit", 3) } },
    { name = { "快手", "快手", "Quick Hands" }, icon = "hand", gives = { Raises("atkSpeed", 5) } },
    { name = { "猎手本能", "獵手本能", "Hunter's Instinct" }, icon = "hunter",
      gives = { Adds("critDam", 20), Raises("moveSpeed", 5) }, big = true },
    { name = { "闪躲", "閃躲", "Sidestep" }, icon = "dodge", gives = { Raises("miss", 15) } },
    { name = { "要害", "要害", "Weak Spot" }, icon = "weakspot", gives = { Adds("crit", 5) } },
    { name = { "疾风", "疾風", "Gale" }, icon = "step", gives = { Adds("agile", 30) } },
    { name = { "一箭两命", "一箭兩命", "Two at One Shot" }, icon = "twin", gives = { Adds("doubleHurtRatePt", 8) },
      big = true },
  } },
  { base = 1030, nodes = {
    { name = { "静心", "靜心", "Calm Mind" }, icon = "mind", gives = { Adds("intelligence", 8) } },
    { name = { "火种", "火種", "Kindled Spark" }, icon = "spark", gives = { Raises("fireDam", 8) } },
    { name = { "霜息", "霜息", "Frost Breath" }, icon = "breath",
      gives = { Raises("iceDam", 6), Adds("iceSlowDoorToTargetPt", 20) } },
    { name = { "元素亲和", "元素親和", "At Home in the Elements" }, icon = "elements",
      gives = { Adds("eleDef", 8), Raises("eleHurtPt", 8) },
      big = true },
    { name = { "节俭", "節儉", "Frugal" }, icon = "thrift", gives = { Raises("mpUse", -8) } },
    { name = { "雷引", "雷引", "Lightning Rod" }, icon = "storm",
      gives = { Raises("lightningDam", 7), Adds("lightningDefThr", 3) } },
    { name = { "明思", "明思", "Clear Thought" }, icon = "mind", gives = { Adds("intelligence", 30) } },
    { name = { "母灯的学徒", "母燈的學徒", "Apprentice of the Mother Lamp" }, icon = "apprentice",
      gives = { Adds("damEx2FirePt", 12), Raises("mp", 20) },
      big = true },
  } },
}
for index, arm in ipairs(arms) do
  local base, nodes = arm.base, arm.nodes
  local nextArm = arms[index % #arms + 1].base
  for step, node in ipairs(nodes) do
    local links = { step > 1 and base + step - 1 or 1001 }
    if step < #nodes then links[#links + 1] = base + step + 1 end
    if step == 4 or step == #nodes then links[#links + 1] = nextArm + step end
    talent(base + step, node.name, node.icon, 10 * (step - 1), node.big and BIG or NORMAL, table.concat(links, ";"),
      table.unpack(node.gives))
  end
end
