-- Models, effects and scenes by id. Ids of seven and eight digits up to 11200021 and from 11900001 on are named by code;
-- the others are ours.
local function list(bundle, names, fields)
  for id, name in pairs(names) do GameRes(With({ id = id, path = bundle, name = name }, fields)) end
end

list("models/heroes", { [91001] = "knight", [91002] = "knight", [91011] = "knight", [91012] = "knight" })
list("uis/portrait", { [91501] = "edwin", [91502] = "edwin_frost", [91511] = "liv", [91512] = "liv_raven" })
list("models/weapons", { [92035] = "sword", [92036] = "bow", [92037] = "staff" })

-- Monsters of the four lands: 93000 + 100 * land + body.
list("models/monsters", {
  [93101] = "slime", [93102] = "boar", [93103] = "goblin", [93104] = "shaman", [93109] = "golem",
  [93201] = "slime", [93202] = "boar", [93203] = "goblin", [93204] = "shaman", [93209] = "golem",
  [93301] = "slime_elite", [93302] = "boar_elite", [93303] = "goblin_elite", [93304] = "shaman_elite", [93309] = "golem",
  [93401] = "slime_elite", [93402] = "boar_elite", [93403] = "goblin_elite", [93404] = "shaman_elite", [93409] = "golem",
})
list("models/pets", {
  [94001] = "fox", [94002] = "owl", [94003] = "fox", [94004] = "fox", [94005] = "owl", [94006] = "fox",
  [94007] = "owl", [94008] = "fox", [94009] = "fox", [94010] = "fox", [94011] = "owl", [94012] = "fox",
})
list("models/people", { [95001] = "townsman", [95002] = "townsman" })
list("models/things", { [96001] = "chest", [96002] = "chest" })

-- A map is a scene and, in the same bundle, the layout of its spawns.
for id, name in pairs { [97001] = "meadow" } do
  GameRes { id = id, path = "scenes/" .. name, name = name .. "_layout", scene_name = name }
end

-- Effects of skills.
list("fxs/skills", {
  [11201001] = "slash", [11201002] = "fireburst", [11201011] = "arrow", [11201012] = "arrow", [11201021] = "fireball", [11201022] = "fireburst",
  [11201023] = "icering", [11201024] = "fireball", [11201031] = "stun", [11201041] = "hit", [11201042] = "fireball", [11201061] = "stun",
  [11102026] = "fireburst", [11104012] = "hit", [11200018] = "born", [11200019] = "levelup", [11200021] = "bossover",
  [11000003] = "hit", [11000004] = "levelup",
})
-- What lies on the ground shines in the colour of its quality.
for quality = 1, 6 do GameRes { id = 11200010 + quality, path = "fxs/drops", name = "drop_" .. quality } end
list("fxs/things", { [11200001] = "portal", [12000005] = "fireflies" })
-- Marks on the ground: what a skill will reach, who is aimed at, and where he is.
list("fxs/marks", {
  [12000001] = "circle", [12000002] = "circle", [12000003] = "square", [12000011] = "circle", [12000012] = "square",
  [12000004] = "target", [12000006] = "arrow", [11200003] = "target",
})
for sky = 1, 5 do GameRes { id = 11900000 + sky, path = "materials", name = "sky_day" } end
