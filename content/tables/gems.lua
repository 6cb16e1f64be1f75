-- Gems: twelve kinds of twenty levels. Two of a level make one of the next.
local HEAD, BODY, HAND, LEG, SHOES, WEAPON, RING, NECKLACE = "E_Head", "E_Body", "E_Hand", "E_Leg", "E_Shoes", "E_Weapon", "E_Ring", "E_Necklace"
local HIGHEST = 20

for _, kind in ipairs {
  { 110, { "赤晶", "赤晶", "Ruby" }, "ruby", "dam", 3, { WEAPON, RING, HAND } },
  { 120, { "琥珀", "琥珀", "Amber" }, "amber", "hp", 20, { HEAD, BODY, LEG, SHOES } },
  { 130, { "铁榴石", "鐵榴石", "Garnet" }, "garnet", "def", 12, { HEAD, BODY, LEG } },
  { 140, { "鹰眼石", "鷹眼石", "Hawk's Eye" }, "hawkseye", "crit", 0.5, { WEAPON, HAND, RING } },
  { 150, { "虎目石", "虎目石", "Tiger's Eye" }, "tigerseye", "critDam", 2, { WEAPON, HAND, NECKLACE } },
  { 160, { "火蛋白石", "火蛋白石", "Fire Opal" }, "fireopal", "fireDam", 2.5, { WEAPON, RING, NECKLACE } },
  { 170, { "霜晶", "霜晶", "Frost Quartz" }, "frostquartz", "iceDam", 2.5, { WEAPON, RING, NECKLACE } },
  { 180, { "雷击石", "雷擊石", "Thunderstone" }, "thunderstone", "lightningDam", 2.5, { WEAPON, RING, NECKLACE } },
  { 190, { "月光石", "月光石", "Moonstone" }, "moonstone", "mp", 4, { HEAD, NECKLACE, RING } },
  { 200, { "血石", "血石", "Bloodstone" }, "bloodstone", "power", 2, { BODY, LEG, HAND } },
  { 201, { "翡翠", "翡翠", "Jade" }, "jade", "agile", 2, { SHOES, LEG, HAND } },
  { 202, { "青金石", "青金石", "Lapis" }, "lapis", "intelligence", 2, { HEAD, BODY, NECKLACE } },
} do
  local family, name, icon, attribute, step, slots = table.unpack(kind)
  for level = 1, HIGHEST do
    local id = 1000 * family + level
    local quality = math.min(1 + level // 4, 6)
    Goods(id, name, { "镶嵌在装备栏位上。两颗合成更高一级的一颗。", "鑲嵌在裝備欄位上。兩顆合成更高一級的一顆。", "Set into an equipment slot. Two make one of the next level." }, "gem_" .. icon, quality, { type = ITEM_GEM, stage = level, level = level })
    Gem {
      id = id, slot = table.concat(slots, ";"), buffGroup = Adds(attribute, step * level),
      comp_material = level < HIGHEST and 1 or 0, comp_count = level < HIGHEST and 2 or nil, comp_id = level < HIGHEST and id + 1 or nil,
    }
  end
end
