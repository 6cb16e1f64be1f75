-- Models, effects and scenes by id. Ids of seven and eight digits up to 11200021 and from 11900001 on are named by
-- code; the others are ours.
local function list(bundle, names, fields)
  for id, name in pairs(names) do GameRes(With({ id = id, path = bundle, name = name }, fields)) end
end

list("models/heroes", { [91001] = "edwin", [91002] = "edwin_frost", [91011] = "liv", [91012] = "liv_raven" })
list("uis/portrait", { [91501] = "edwin", [91502] = "edwin_frost", [91511] = "liv", [91512] = "liv_raven",
  [95501] = "lampman", [95502] = "sally" })
list("models/weapons", { [92035] = "sword", [92036] = "bow", [92037] = "staff" })

-- Monsters of the four lands: 93000 + 100 * land + body.
list("models/monsters", {
  [93101] = "mudling", [93102] = "tusker", [93103] = "lampthief", [93104] = "hedgecrone", [93109] = "millstone",
  [93201] = "weedling", [93202] = "marshhog", [93203] = "lanternpoacher", [93204] = "mistcaller",
  [93209] = "bellkeeper",
  [93301] = "peatwalker", [93302] = "stoneback", [93303] = "bonedigger", [93304] = "crowspeaker", [93309] = "stoneking",
  [93401] = "frostcore", [93402] = "rimemane", [93403] = "snuffer", [93404] = "nightpriest", [93409] = "longnight",
  [93509] = "nian",
  [93011] = "slime_elite", [93012] = "boar_elite", [93013] = "goblin_elite", [93014] = "shaman_elite",
})
list("models/pets", {
  [94001] = "woodfox", [94002] = "greyowl", [94003] = "sandfox", [94004] = "redtail", [94005] = "reedowl",
  [94006] = "duskfox",
  [94007] = "stoneowl", [94008] = "marshlightfox", [94009] = "ravenfox", [94010] = "whitefox",
  [94011] = "motherlampowl", [94012] = "nightfox",
  [94107] = "stoneowl_awake", [94108] = "marshlightfox_awake", [94109] = "ravenfox_awake",
  [94110] = "whitefox_awake", [94111] = "motherlampowl_awake", [94112] = "nightfox_awake",
})
list("models/wings", { [94501] = "feather" })  -- for a wing's row among the pets; nothing grants one
list("models/people", { [95001] = "lampman", [95002] = "sally" })
list("models/things", { [96001] = "chest", [96002] = "chest" })
list("models/things", { [96101] = "coins", [96102] = "pouch", [96103] = "arms", [96104] = "crystal",
  [96105] = "scroll" })

-- A map is a scene and, in the same bundle, the layout of its spawns.
for id, name in pairs { [97001] = "meadow", [97002] = "tarn", [97003] = "moor", [97004] = "frostcrown" } do
  GameRes { id = id, path = "scenes/" .. name, name = name .. "_layout", scene_name = name }
end

-- Effects of skills, and how they sound.
list("fxs/skills", {
  [11201005] = "blade", [11201006] = "slash", [11201011] = "arrow", [11201015] = "pierce", [11201029] = "feather",
  [11201013] = "boomerang", [11201014] = "flare",
  [11201021] = "fireball", [11201024] = "bolt",
  [11201025] = "hexfire", [11201026] = "beam", [11201027] = "ember", [11201028] = "scorch", [11201042] = "mud",
  [11201044] = "marshlight",
  [11201047] = "stone", [11201051] = "dash", [11201052] = "blink",
  [11200018] = "born", [11200019] = "levelup", [11200021] = "bossover", [11201100] = "fallen",
  [11201101] = "bossrises",
})
list("fxs/skills", { [11201041] = "hit", [11104012] = "hit", [11201009] = "called", [11201010] = "wound" },
  { scale = 0.6, pos = "E_Foot" })
-- These grow with the reach of their skill. Beside each stands the reach that it was drawn for.
for id, effect in pairs {
  [11201001] = { name = "slash", reach = 2.3 }, [11201002] = { name = "quake", reach = 2.9 },
  [11201017] = { name = "volley", reach = 2.8 }, [11201018] = { name = "sparks", reach = 2.8 },
  [11201003] = { name = "whirl", reach = 2.8 }, [11201004] = { name = "thrust", reach = 4 },
  [11201012] = { name = "arrowrain", reach = 2.6 }, [11201022] = { name = "fireburst", reach = 2.5 },
  [11201023] = { name = "icering", reach = 3.3 }, [11201031] = { name = "curse", reach = 3.6 },
  [11201043] = { name = "splash", reach = 0.9 }, [11201045] = { name = "grit", reach = 2.9 },
  [11201046] = { name = "wave", reach = 1.2 }, [11102026] = { name = "splinters", reach = 1.3 },
  [11201007] = { name = "earthsplit", reach = 2.9 }, [11201008] = { name = "maddash", reach = 2.8 },
  [11201016] = { name = "firerain", reach = 2.6 }, [11201032] = { name = "lethargy", reach = 3.6 },
  [11201033] = { name = "lightfear", reach = 3.6 }, [11201034] = { name = "snuff", reach = 3.6 },
  [11201035] = { name = "howl", reach = 3.6 }, [11201048] = { name = "stones", reach = 2.9 },
} do GameRes { id = id, path = "fxs/skills", name = effect.name, scale = 1 / effect.reach } end
-- What hangs on somebody while a state lasts.
list("fxs/skills", { [11201061] = "stun" }, { pos = "E_Head" })
list("fxs/states", {
  [11201062] = "burning", [11201063] = "frozen", [11201064] = "chilled", [11201065] = "shocked",
  [11201066] = "bleeding", [11201067] = "poisoned", [11201068] = "warded",
  [11201069] = "marked", [11201070] = "trapped", [11201081] = "orb_red", [11201082] = "orb_green",
  [11201083] = "orb_blue",
  [11201073] = "cursed", [11201074] = "aura_light", [11201075] = "aura_song", [11201076] = "aura_embers",
}, { pos = "E_Foot" })
list("fxs/skills", { [11201091] = "heal" }, { pos = "E_Foot" })
-- a burst scales it by its radius of 5
list("fxs/skills", { [11201092] = "fireburst" }, { pos = "E_Foot", scale = 0.2 })
list("sounds/battle", { [99101] = "sword", [99102] = "arrow", [99103] = "fire", [99104] = "ice", [99105] = "lightning",
  [99106] = "hit", [99107] = "step", [99108] = "step2", [99109] = "death", [99110] = "pick_up",
  [99111] = "quake", [99112] = "curse", [99113] = "critical", [99114] = "heal" })
list("fxs/states", { [11201071] = "elite", [11201072] = "elder" })  -- around monsters of rank
-- What flies to the counters of a page, and how it lands.
list("fxs/pages", { [11000002] = "loot", [11000003] = "burst", [11000004] = "burst", [11000005] = "coin" })
-- What lies on the ground shines in the colour of its quality.
for quality = 1, 6 do GameRes { id = 11200010 + quality, path = "fxs/drops", name = "drop_" .. quality } end
list("fxs/things", { [11200001] = "portal", [12000005] = "fog" })
-- Marks on the ground: what a skill will reach, who is aimed at, and where he is.
list("fxs/marks", {
  [12000001] = "circle", [12000002] = "circle", [12000003] = "square", [12000011] = "circle", [12000012] = "square",
  [12000004] = "target", [12000006] = "arrow", [11200003] = "task",
})
list("materials", { [11900001] = "sky_day", [11900002] = "sky_noon", [11900003] = "sky_evening",
  [11900004] = "sky_frost", [11900005] = "sky_night" })
