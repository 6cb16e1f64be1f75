-- What opens behind which lamp of the road: { function, level of the lamp }.
for _, line in ipairs {
  { 1002, 1 },  -- the hero's equipment
  { 1006, 1 },  -- the bag
  { 1003, 2 }, { 1009, 2 },  -- skills
  { 1004, 3 },  -- the town
  { 1015, 4 }, { 1005, 4 },  -- tasks, events, signing in
  { 1011, 5 },  -- working on equipment
  { 1014, 5 },  -- turning the camera
  { 1013, 6 }, { 1019, 6 },  -- what a video grants for a while
  { 1021, 6 },  -- gifts for videos
  { 1012, 7 },  -- changing main skills; maps that the hero clears while the player watches
  { 1010, 8 },  -- the map of the road, and opened maps
  { 1022, 9 },  -- an hour's income at once
  { 1024, 10 },  -- pets
  { 1001, 11 },  -- the places beside the road
  { 1023, 12 },  -- more heroes and skins
  { 1017, 13 },  -- making one map of several
  { 1020, 14 },  -- maps that the hero clears while the player is away
  { 2301, 20 },  -- the Boss Grounds
  { 2401, 18 },  -- the Endless Stair
} do
  FuncUnlock { id = line[1], unlock_map = LampOfLevel(line[2]), message_tip = 400104 }
end
-- Nine nights of the Lost Ruins, the Tower of the Lost and the Monument of the Gods; each opens when its monsters can be
-- beaten.
for night, level in ipairs(DEGREES) do
  FuncUnlock { id = 2000 + night, unlock_map = LampOfLevel(level), message_tip = 400104 }
  FuncUnlock { id = 2100 + night, unlock_map = LampOfLevel(level + 1), message_tip = 400104 }
  FuncUnlock { id = 2200 + night, unlock_map = LampOfLevel(level + 3), message_tip = 400104 }
end
-- Breakthroughs of slots and skills, one for every ten levels. They open before anybody needs them.
for step = 1, #CHAPTERS do FuncUnlock { id = 3000 + step, unlock_map = LampOfLevel(10 * step - 5), message_tip = 400104 } end
