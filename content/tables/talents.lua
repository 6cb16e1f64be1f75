-- The talent tree: a root and three arms of eight. Neighbours on an arm are linked, and so are the arms at both ends.
local NORMAL, BIG = "E_TalentNormal", "E_TalentBig"
local function talent(id, name, icon, level, kind, links, ...)
  Talent { t_id = id, name = name, icon = "uis/talent/" .. icon, open_level = level, talentTypeEnum = kind, linkDict = links, first = id == 1001, buffGroup = { ... } }
end

talent(1001, "守夜人之誓", "oath", 1, BIG, "1011;1021;1031", Adds("hp", 20))

local arms = {
  { 1010, {
    { "臂力", "arm", Adds("power", 8) }, { "重击", "heavy", Raises("dam", 5) }, { "厚皮", "skin", Raises("hp", 5) },
    { "不动如山", "mountain", Raises("def", 12), Adds("hurtSubPt", 3), big = true },
    { "破甲", "pierce", Adds("damSubThr", 4) }, { "放血", "blood", Adds("bloodRatePt", 10), Raises("bloodDam", 15) }, { "巨力", "arm", Adds("power", 30) },
    { "一夫当关", "gate", Multiplies("dam", 10), Raises("hp", 10), big = true },
  } },
  { 1020, {
    { "轻步", "step", Adds("agile", 8) }, { "准头", "aim", Adds("crit", 3) }, { "快手", "hand", Raises("atkSpeed", 5) },
    { "猎手本能", "hunter", Adds("critDam", 20), Raises("moveSpeed", 5), big = true },
    { "闪躲", "dodge", Raises("miss", 15) }, { "要害", "weakspot", Adds("crit", 5) }, { "疾风", "step", Adds("agile", 30) },
    { "一箭两命", "twin", Adds("doubleHurtRatePt", 8), big = true },
  } },
  { 1030, {
    { "静心", "mind", Adds("intelligence", 8) }, { "火种", "spark", Raises("fireDam", 8) }, { "霜息", "breath", Raises("iceDam", 8) },
    { "元素亲和", "elements", Adds("eleDef", 8), Raises("eleHurtPt", 8), big = true },
    { "节俭", "thrift", Raises("mpUse", -8) }, { "雷引", "storm", Raises("lightningDam", 10) }, { "明思", "mind", Adds("intelligence", 30) },
    { "母灯的学徒", "apprentice", Adds("damEx2FirePt", 12), Raises("mp", 20), big = true },
  } },
}
for index, arm in ipairs(arms) do
  local base, nodes = arm[1], arm[2]
  local nextArm = arms[index % #arms + 1][1]
  for step, node in ipairs(nodes) do
    local links = { step > 1 and base + step - 1 or 1001 }
    if step < #nodes then links[2] = base + step + 1 end
    if step == 4 or step == #nodes then links[#links + 1] = nextArm + step end
    talent(base + step, node[1], node[2], 10 * (step - 1), node.big and BIG or NORMAL, table.concat(links, ";"), table.unpack(node, 3))
  end
end
