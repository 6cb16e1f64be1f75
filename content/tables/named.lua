-- Sounds and pictures by the ids that the code names.
local function list(bundle, names)
  for id, name in pairs(names) do GameRes { id = id, path = bundle, name = name } end
end

list("sounds/ui", {
  [11300017] = "page", [11300019] = "page_close", [11300101] = "reward", [11300103] = "chest_open",
  [11300104] = "close", [11300105] = "refused", [11300106] = "button", [11300107] = "diamonds",
  [11300108] = "coins", [11300109] = "drop_blue", [11300110] = "drop_orange", [11300111] = "drop_purple",
  [11300112] = "dismantle", [11300113] = "enhance", [11300114] = "wear", [11300115] = "craft",
  [11300116] = "gem", [11300117] = "skill", [11300118] = "choose", [11300119] = "shop", [11300121] = "level",
  [11300122] = "breakthrough", [11300123] = "stone_green", [11300124] = "touch", [11300125] = "stone_blue",
  [11300126] = "stone_pink", [11300127] = "reroll", [11300128] = "chaos", [11300129] = "recast",
  [11300130] = "tab", [11300131] = "lock", [11300132] = "unlock", [11300133] = "failure", [11300135] = "offline",
  [11300136] = "rise", [11300137] = "replace", [11300138] = "drop_red",
})
list("sounds/battle", {
  [11300134] = "boss_appears", [11300201] = "boss_falls", [11300202] = "victory", [11300203] = "gong",
  [11400026] = "hurt",
})
list("sounds/music", {
  [11300204] = "boss", [11300205] = "town", [99201] = "field", [99202] = "marsh", [99203] = "moor",
  [99204] = "heights",
})
list("uis/theme", {
  [11700001] = "quality1", [11700002] = "quality2", [11700003] = "quality3", [11700004] = "quality4",
  [11700005] = "quality5", [11700006] = "quality6", [11700014] = "quality1", [11700015] = "quality2",
  [11700016] = "quality3", [11700017] = "quality4", [11700018] = "quality5", [11700019] = "quality6",
  [11700271] = "quality2", [11700272] = "quality3", [11700273] = "quality4",
  [11700274] = "quality5",
})
list("uis/marks", {
  [11700007] = "skill_hole", [11700008] = "skill_curse", [11700009] = "skill_normal",
  [11700010] = "skill_assist", [11700011] = "skill_roar", [11700012] = "row_even", [11700013] = "row_odd",
  [11700020] = "skill_hole", [11700021] = "skill_curse", [11700022] = "skill_normal", [11700023] = "skill_roar",
  [11700024] = "hole_red", [11700025] = "hole_green", [11700026] = "hole_blue", [11700027] = "hole_white",
  [11700028] = "hole_none", [11700029] = "hole_red", [11700030] = "hole_green", [11700031] = "hole_blue",
  [11700032] = "hole_white", [11700033] = "hole_none", [11700038] = "skill_travel", [11700039] = "skill_attack",
  [11700040] = "skill_travel", [11700041] = "skill_attack", [11700051] = "gem1", [11700052] = "gem2",
  [11700053] = "gem3", [11700054] = "gem4", [11700055] = "gem5", [11700056] = "gem6", [11700061] = "slot_head",
  [11700062] = "slot_necklace", [11700063] = "slot_body", [11700064] = "slot_leg", [11700065] = "slot_hand",
  [11700066] = "slot_ring", [11700067] = "slot_weapon", [11700068] = "slot_shoes", [11700109] = "stage1",
  [11700110] = "stage2", [11700111] = "stage3", [11700112] = "boss_stage1", [11700113] = "boss_stage2",
  [11700114] = "boss_stage3", [11700211] = "difficulty1", [11700212] = "difficulty2", [11700213] = "difficulty3",
  [11700214] = "difficulty4", [11700215] = "difficulty5", [11700216] = "difficulty6", [11700217] = "difficulty7",
  [11700218] = "difficulty8", [11700219] = "difficulty9", [11700220] = "difficulty10",
  [11700221] = "difficulty11", [11700231] = "star0", [11700232] = "star1", [11700233] = "star2",
  [11700234] = "star3", [11700235] = "star4", [11700236] = "star5", [11700237] = "star6", [11700238] = "star7",
  [11700239] = "star8", [11700240] = "star9", [11700241] = "star10", [11700242] = "star11",
  [11700243] = "star12", [11700244] = "star13", [11700245] = "star14", [11700246] = "star15",
  [11700247] = "star16", [11700248] = "star17",
  [11700281] = "rarity1", [11700282] = "rarity2",
  [11700283] = "rarity3", [11700284] = "rarity4", [11700285] = "flag5", [11700291] = "flag1", [11700292] = "flag2",
  [11700293] = "flag3", [11700294] = "flag4", [11700295] = "flag5", [11700296] = "flag6", [11700301] = "number1",
  [11700302] = "number2", [11700303] = "number3", [11700304] = "number4", [11700305] = "number5",
  [11700306] = "number6", [11700307] = "number7", [11700308] = "number8", [11700309] = "number9",
  [11700310] = "number10", [11700321] = "grade1", [11700322] = "grade2", [11700323] = "grade3",
  [11700324] = "grade4", [11700325] = "grade5", [11700331] = "talent_born", [11700332] = "talent_learned",
})
for chapter = 1, #CHAPTERS do GameRes { id = 11500000 + chapter, path = "uis/chapters", name = tostring(chapter) } end
list("uis/people", { [11700034] = "shali", [11700035] = "old_man", [98301] = "edwin", [98302] = "liv" })
list("uis/pets", {
  [11700251] = "plate2", [11700252] = "plate3", [11700253] = "plate4", [11700254] = "plate5",
  [11700261] = "plate1", [11700262] = "plate2", [11700263] = "plate3", [11700264] = "plate4", [11700265] = "plate5",
  [11700341] = "plate_asleep", [11700342] = "plate_awake",
})
