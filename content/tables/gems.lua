-- Gems: twelve kinds of twenty levels. Two of a level make one of the next.
local HEAD, BODY, HAND, LEG, SHOES, WEAPON, RING, NECKLACE = "E_Head", "E_Body", "E_Hand", "E_Leg", "E_Shoes",
  "E_Weapon", "E_Ring", "E_Necklace"
local HIGHEST = 20

for _, kind in ipairs {
  { family = 110, name = { "赤晶", "赤晶", "Ruby" }, icon = "ruby", attribute = "dam", step = 3,
    slots = { WEAPON, RING, HAND } },
  { family = 120, name = { "琥珀", "琥珀", "Amber" }, icon = "amber", attribute = "hp", step = 20,
    slots = { HEAD, BODY, LEG, SHOES } },
  { family = 130, name = { "铁榴石", "鐵榴石", "Garnet" }, icon = "garnet", attribute = "def", step = 12,
    slots = { HEAD, BODY, LEG } },
  { family = 140, name = { "鹰眼石", "鷹眼石", "Hawk's Eye" }, icon = "hawkseye", attribute = "crit", step = 0.5,
    slots = { WEAPON, HAND, RING } },
  { family = 150, name = { "虎目石", "虎目石", "Tiger's Eye" }, icon = "tigerseye", attribute = "critDam", step = 2,
    slots = { WEAPON, HAND, NECKLACE } },
  { family = 160, name = { "火蛋白石", "火蛋白石", "Fire Opal" }, icon = "fireopal", attribute = "fireDam", step = 2.5,
    slots = { WEAPON, RING, NECKLACE } },
  { family = 170, name = { "霜晶", "霜晶", "Frost Quartz" }, icon = "frostquartz", attribute = "iceDam", step = 2.5,
    slots = { WEAPON, RING, NECKLACE } },
  { family = 180, name = { "雷击石", "雷擊石", "Thunderstone" }, icon = "thunderstone", attribute = "lightningDam",
    step = 2.5, slots = { WEAPON, RING, NECKLACE } },
  { family = 190, name = { "月光石", "月光石", "Moonstone" }, icon = "moonstone", attribute = "mp", step = 4,
    slots = { HEAD, NECKLACE, RING } },
  { family = 200, name = { "血石", "血石", "Bloodstone" }, icon = "bloodstone", attribute = "power", step = 2,
    slots = { BODY, LEG, HAND } },
  { family = 201, name = { "翡翠", "翡翠", "Jade" }, icon = "jade", attribute = "agile", step = 2,
    slots = { SHOES, LEG, HAND } },
  { family = 202, name = { "青金石", "青金石", "Lapis" }, icon = "lapis", attribute = "intelligence", step = 2,
    slots = { HEAD, BODY, NECKLACE } },
} do
  for level = 1, HIGHEST do
    local id = 1000 * kind.family + level
    local quality = math.min(1 + level // 4, 6)
    Goods(id, kind.name, { "镶嵌在装备栏位上。两颗合成更高一级的一颗。", "鑲嵌在裝備欄位上。兩顆合成更高一級的一顆。",
      "Set into an equipment slot. Two make one of the next level." }, "gem_" .. kind.icon, quality,
      { type = ITEM_GEM, stage = level, level = level })
    Gem {
      id = id, slot = table.concat(kind.slots, ";"), buffGroup = Adds(kind.attribute, kind.step * level),
      comp_material = level < HIGHEST and 1 or 0, comp_count = level < HIGHEST and 2 or nil,
      comp_id = level < HIGHEST and id + 1 or nil,
    }
  end
end
