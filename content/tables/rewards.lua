-- What is handed out by the day: signing in, time played, videos watched, the first week and the lucky wheel.

-- Thirty days of signing in, for each stage of the road. Diamonds every fifth day.
for stage = 1, 3 do
  local function g(last) return Graded(last, stage) end
  Reward { id = stage, rewards = Rewards({
    { WHETSTONE, 10 * stage }, { COINS.m30, 1 }, { INK, 10 * stage }, { WHISTLE, 2 }, { DIAMONDS, 30 },
    { g(9), 3 }, { BERRY, 300 * stage }, { COINS.h1, 1 }, { 210035, 4 * stage }, { DIAMONDS, 40 },
    { g(4), 3 }, { EXPERIENCE.h1, 1 }, { g(38), 1 }, { COMB, 3 }, { DIAMONDS, 50 },
    { g(13), 2 }, { COINS.h2, 1 }, { WHISTLE, 3 }, { g(16), 3 }, { DIAMONDS, 50 },
    { DEW, 1 }, { g(5), 2 }, { EXPERIENCE.h2, 1 }, { g(21), 2 }, { DIAMONDS, 60 },
    { g(15), 1 }, { COINS.h4, 1 }, { 460001, 1 }, { 210020, 1 }, { DIAMONDS, 120 },
  }, true) }
end

-- Rows of the welfare page: `level` is what they ask for, minutes or videos. One set for each stage.
local function welfare(first, steps)
  for stage = 1, 3 do
    for step, row in ipairs(steps) do
      local needed, list = row.need, row.gifts(stage)
      local firstItem, firstCount = table.unpack(list[1])
      Reward {
        id = first + 10 * (stage - 1) + step, stage = stage, level_min = 1, level_max = 9999, level = needed,
        rewards = Rewards(list, true), reward_num = firstCount, icon = firstItem,
      }
    end
  end
end

-- Minutes played today.
welfare(100, {
  { need = 5, gifts = function(stage) return { { WHETSTONE, 3 * stage } } end },
  { need = 15, gifts = function() return { { COINS.m10, 1 } } end },
  { need = 30, gifts = function(stage) return { { INK, 5 * stage } } end },
  { need = 60, gifts = function() return { { DIAMONDS, 10 } } end },
  { need = 90, gifts = function(stage) return { { BERRY, 160 * stage } } end },
  { need = 120, gifts = function() return { { WHISTLE, 1 } } end },
  { need = 180, gifts = function() return { { COINS.h1, 1 } } end },
  { need = 240, gifts = function() return { { DIAMONDS, 20 } } end },
})
-- Videos watched today.
welfare(1000, {
  { need = 1, gifts = function(stage) return { { WHETSTONE, 5 * stage }, { COINS.m10, 1 } } end },
  { need = 3, gifts = function(stage) return { { Graded(9, stage), 1 }, { INK, 5 * stage } } end },
  { need = 6, gifts = function(stage) return { { DIAMONDS, 20 }, { BERRY, 200 * stage } } end },
  { need = 10, gifts = function(stage) return { { WHISTLE, 2 }, { Graded(13, stage), 1 } } end },
  { need = 15, gifts = function(stage) return { { DIAMONDS, 40 }, { Graded(15, stage), 1 } } end },
  { need = 20, gifts = function() return { { DEW, 1 }, { COINS.h2, 1 } } end },
})

-- Gifts that scripts hand out for minutes played at a stretch, and for all minutes together.
for step, minutes in ipairs { 10, 20, 30, 45, 60, 90, 120, 180 } do
  Reward { id = 300 + step, level = minutes, icon = WHETSTONE,
    rewards = Rewards({ { WHETSTONE, 2 * step }, { INK, step } }, true) }
end
for step, hours in ipairs { 1, 5, 20, 50, 100, 200, 500 } do
  Reward { id = 400 + step, level = 60 * hours, icon = DIAMONDS,
    rewards = Rewards({ { DIAMONDS, 20 * step }, { WHISTLE, step } }, true) }
end

-- The first week: a gift a day. The first thing of each is what the page shows.
for day, list in ipairs {
  { { 420111, 1 }, { WHETSTONE, 20 } },
  { { WHISTLE, 5 }, { BERRY, 400 } },
  { { 420112, 1 }, { INK, 30 } },
  { { 410009, 3 }, { 210009, 5 } },
  { { 420113, 1 }, { 210013, 3 } },
  { { DEW, 2 }, { COMB, 10 } },
  { { 420114, 1 }, { DIAMONDS, 200 } },
} do
  Reward { id = 10000 + day, level = day, rewards = Rewards(list, true) }
end

-- The lucky wheel, eight fields of 45 degrees. `level` is the last number of 225 that wins the field, level_min and
-- level_max are the angles at which the wheel may stop.
local last = 0
for field, prize in ipairs {
  { weight = 52, reward = { COINS.m30, 1 } }, { weight = 10, reward = { DIAMONDS, 100 } },
  { weight = 42, reward = { WHETSTONE, 15 } }, { weight = 25, reward = { WHISTLE, 2 } },
  { weight = 38, reward = { BERRY, 400 } }, { weight = 4, reward = { 410011, 1 } },
  { weight = 34, reward = { INK, 20 } }, { weight = 20, reward = { DIAMONDS, 30 } },
} do
  last = last + prize.weight
  Reward { id = 20000 + field, level = last, level_min = 45 * (field - 1) + 6, level_max = 45 * field - 5,
    rewards = Rewards({ prize.reward }, true) }
end
