-- The talent tree: a root and three arms of eight. Neighbours on an arm are linked, and so are the arms at both ends.
local NORMAL, BIG = "E_TalentNormal", "E_TalentBig"
local function talent(id, name, icon, level, kind, links, ...)
  Talent { t_id = id, name = name, icon = "uis/talent/" .. icon, open_level = level, talentTypeEnum = kind,
    linkDict = links, first = id == 1001, buffGroup = { ... } }
end

talent(1001, { "守夜人之誓", "守夜人之誓", "Oath of the Watch" }, "oath", 1, BIG, "1011;1021;1031", Adds("hp", 20))

local arms = {
  { 1010, {
    { { "臂力", "臂力", "Strong Arm" }, "arm", Adds("power", 8) },
    { { "重击", "重擊", "Heavy Blow" }, "heavy", Raises("dam", 5) },
    { { "厚皮", "厚皮", "Thick Skin" }, "skin", Raises("hp", 5) },
    { { "不动如山", "不動如山", "Steady as a Mountain" }, "mountain", Raises("def", 12), Adds("hurtSubPt", 3), big = true },
    { { "破甲", "破甲", "Armour Breaker" }, "pierce", Adds("damSubThr", 4) },
    { { "放血", "放血", "Bloodletter" }, "blood", Adds("bloodRatePt", 10), Raises("bloodDam", 15) },
    { { "巨力", "巨力", "Giant's Arm" }, "arm", Adds("power", 30) },
    { { "一夫当关", "一夫當關", "Holds the Gate" }, "gate", Multiplies("dam", 10), Raises("hp", 10), big = true },
  } },
  { 1020, {
    { { "轻步", "輕步", "Light Step" }, "step", Adds("agile", 8) }, { { "准头", "準頭", "Good Aim" }, "aim", Adds("crit", 3) },
    { { "快手", "快手", "Quick Hands" }, "hand", Raises("atkSpeed", 5) },
    { { "猎手本能", "獵手本能", "Hunter's Instinct" }, "hunter", Adds("critDam", 20), Raises("moveSpeed", 5), big = true },
    { { "闪躲", "閃躲", "Sidestep" }, "dodge", Raises("miss", 15) },
    { { "要害", "要害", "Weak Spot" }, "weakspot", Adds("crit", 5) }, { { "疾风", "疾風", "Gale" }, "step", Adds("agile", 30) },
    { { "一箭两命", "一箭兩命", "Two at One Shot" }, "twin", Adds("doubleHurtRatePt", 8), big = true },
  } },
  { 1030, {
    { { "静心", "靜心", "Calm Mind" }, "mind", Adds("intelligence", 8) },
    { { "火种", "火種", "Kindled Spark" }, "spark", Raises("fireDam", 8) },
    { { "霜息", "霜息", "Frost Breath" }, "breath", Raises("iceDam", 8) },
    { { "元素亲和", "元素親和", "At Home in the Elements" }, "elements", Adds("eleDef", 8), Raises("eleHurtPt", 8),
      big = true },
    { { "节俭", "節儉", "Frugal" }, "thrift", Raises("mpUse", -8) },
    { { "雷引", "雷引", "Lightning Rod" }, "storm", Raises("lightningDam", 10) },
    { { "明思", "明思", "Clear Thought" }, "mind", Adds("intelligence", 30) },
    { { "母灯的学徒", "母燈的學徒", "Apprentice of the Mother Lamp" }, "apprentice", Adds("damEx2FirePt", 12), Raises("mp", 20),
      big = true },
  } },
}
for index, arm in ipairs(arms) do
  local base, nodes = arm[1], arm[2]
  local nextArm = arms[index % #arms + 1][1]
  for step, node in ipairs(nodes) do
    local links = { step > 1 and base + step - 1 or 1001 }
    if step < #nodes then links[2] = base + step + 1 end
    if step == 4 or step == #nodes then links[#links + 1] = nextArm + step end
    talent(base + step, node[1], node[2], 10 * (step - 1), node.big and BIG or NORMAL, table.concat(links, ";"),
      table.unpack(node, 3))
  end
end
