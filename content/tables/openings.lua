-- What opens behind which lamp of the road.
for _, line in ipairs {
  { id = 1002, lamp = 1 },  -- the hero's equipment
  { id = 1006, lamp = 1 },  -- the bag
  { id = 1003, lamp = 2 }, { id = 1009, lamp = 2 },  -- skills
  { id = 1004, lamp = 3 },  -- the town
  { id = 1015, lamp = 4 }, { id = 1005, lamp = 4 },  -- tasks, events, signing in
  { id = 1011, lamp = 5 },  -- working on equipment
  { id = 1014, lamp = 5 },  -- turning the camera
  { id = 1013, lamp = 6 }, { id = 1019, lamp = 6 },  -- what a video grants for a while
  { id = 1021, lamp = 6 },  -- gifts for videos
  { id = 1012, lamp = 7 },  -- changing main skills; maps that the hero clears while the player watches
  { id = 1010, lamp = 8 },  -- the map of the road, and opened maps
  { id = 1022, lamp = 9 },  -- an hour's income at once
  { id = 1024, lamp = 10 },  -- pets
  { id = 1001, lamp = 11 },  -- the places beside the road
  { id = 1023, lamp = 12 },  -- more heroes and skins
  { id = 1017, lamp = 13 },  -- making one map of several
  { id = 1020, lamp = 14 },  -- maps that the hero clears while the player is away
  { id = 2301, lamp = 20 },  -- the Boss Grounds
  { id = 2401, lamp = 18 },  -- the Endless Stair
} do
  FuncUnlock { id = line.id, unlock_map = LampOfLevel(line.lamp), message_tip = 400104 }
end
-- Nine nights of the Lost Ruins, the Tower of the Lost and the Gods' Monument; each opens when its monsters can
-- be beaten.
for night, level in ipairs(DEGREES) do
  FuncUnlock { id = 2000 + night, unlock_map = LampOfLevel(level), message_tip = 400104 }
  FuncUnlock { id = 2100 + night, unlock_map = LampOfLevel(level + 1), message_tip = 400104 }
  FuncUnlock { id = 2200 + night, unlock_map = LampOfLevel(level + 3), message_tip = 400104 }
end
-- Breakthroughs of slots and skills, one for every ten levels. They open before anybody needs them.
for step = 1, #CHAPTERS do FuncUnlock { id = 3000 + step, unlock_map = LampOfLevel(10 * step - 5 * math.min(step, 4)),
  message_tip = 400104 } end
