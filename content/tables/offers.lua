-- Events of the notice board, Shali's cart, the three war orders and the packs of the market.

-- Their pictures: a mark on the tab and a banner over the page.
local numberOf = {}
for number, name in ipairs { "newcomer", "road", "diamonds", "market", "nian" } do
  numberOf[name] = number
  GameRes { id = 98100 + number, path = "uis/events", name = name }
  GameRes { id = 98200 + number, path = "uis/events", name = name .. "_banner" }
end
-- What the menu of the page shows of an event; every row of an event carries it.
local function tab(name, text)
  local number = numberOf[name]
  return { menu_icon = 98100 + number, activity_bg = 98200 + number, menu_txt = text, msg_id = 98300 + number }
end

-- Gifts. An event's rows follow its number: 100, 200, 300. The second list is for those who watch a video.
local BY_DATE, BY_LAMP, BY_DIAMONDS = 1, 2, 3
local function gift(id, condition, about, name, need, list, more)
  ActivityGift(With(about, { id = id, condition = condition, name = name, mapid = need, reward = RewardParts(list),
    reward_ad = more and RewardParts(more) }))
end

local newcomer = tab("newcomer", 903001)
for day = 1, 15 do
  local prize = ({ { WHETSTONE, 10 + day }, { WHISTLE, 1 + day // 5 }, { INK, 10 + day }, { COINS.h1, 1 },
    { BERRY, 200 + 40 * day } })[(day - 1) % 5 + 1]
  gift(100 + day, BY_DATE, newcomer, { ("第%d天"):format(day), ("第%d天"):format(day), ("Day %d"):format(day) }, nil,
    { prize, { DIAMONDS, 10 } }, { prize, { DIAMONDS, 20 } })
end

-- Along the road, wherever a lamp is lit: two gifts in every chapter.
local road = tab("road", 903002)
local number = 0
for chapter = 1, #CHAPTERS do
  for half = 1, 2 do
    number = number + 1
    local stage = CHAPTERS[chapter].stage
    local list = half == 1 and { { COINS.h1, 1 }, { WHISTLE, 1 + chapter // 6 }, { Graded(9, stage), 2 } }
      or { { DIAMONDS, 20 + 5 * chapter }, { EXPERIENCE.h1, 1 }, { Graded(13, stage), 2 },
        { 420000 + math.min(5, 1 + chapter // 5), 1 } }
    gift(200 + number, BY_LAMP, road, { "点亮{0}", "點亮{0}", "Light lamp {0}" }, MainMap(chapter, 5 * half), list,
      { { COINS.h1, 1 } })
  end
end

-- For diamonds spent today.
local WHEEL_TICKET = 220022
local diamonds = tab("diamonds", 903003)
for step, line in ipairs {
  { spent = 50, gifts = { { WHETSTONE, 15 }, { WHEEL_TICKET, 1 } } },
  { spent = 150, gifts = { { WHISTLE, 2 }, { WHEEL_TICKET, 1 } } },
  { spent = 300, gifts = { { COMB, 3 }, { WHEEL_TICKET, 2 } } },
  { spent = 600, gifts = { { DEW, 1 }, { WHEEL_TICKET, 2 } } },
  { spent = 1200, gifts = { { 410010, 1 }, { WHEEL_TICKET, 3 } } },
} do
  gift(300 + step, BY_DIAMONDS, diamonds, { "今天花掉{0}钻石", "今天花掉{0}鑽石", "Spend {0} diamonds today" }, line.spent,
    line.gifts)
end

-- Exchanges. The rows of an event follow its number as well.
local function swap(id, about, title, times, prize, ...)
  ActivitySwap(With(about, { id = id, title = title, max = times, reward = RewardParts { prize },
    material = RewardParts { ... } }))
end

-- The market takes what lies about, all year round.
local market = tab("market", 903004)
local OLD_STONES = { "旧石换新石", "舊石換新石", "Old stone, new stone" }
swap(10001, market, OLD_STONES, 10, { 210013, 1 }, { 210010, 1 })
swap(10002, market, OLD_STONES, 10, { 210013, 1 }, { 210011, 1 })
swap(10003, market, OLD_STONES, 10, { 210013, 1 }, { 210012, 1 })
swap(10004, market, OLD_STONES, 10, { 210013, 1 }, { 210014, 1 })
swap(10005, market, { "老碎片", "老碎片", "Old chips" }, 20, { 210027, 1 }, { 210028, 1 })
swap(10006, market, { "没人要的灯芯", "沒人要的燈芯", "Wicks nobody wants" }, 3, { 210020, 1 }, { 210017, 5 })
swap(10007, market, { "灯匠的活计", "燈匠的活計", "Work for the lampwright" }, 3, { 210051, 1 }, { 210039, 5 }, { 210050, 3 })
swap(10008, market, { "赶路人的早饭", "趕路人的早飯", "A traveller's breakfast" }, 10, { BERRY, 200 }, { 210022, 3 })

-- The Nian comes when the month is half gone. It drops scales and whiskers; red packets fall from the evening sky.
local nian = tab("nian", 903005)
swap(25001, nian, { "驱走它的人", "驅走牠的人", "Who chased it away" }, 1, { 400002, 1 }, { 220023, 300 }, { 220024, 10 })
swap(25002, nian, { "春天的消息", "春天的消息", "News of spring" }, 1, { 400003, 1 }, { 220021, 100 })
swap(25003, nian, { "年夜饭", "年夜飯", "New year's supper" }, 10, { COINS.h4, 1 }, { 220021, 40 })
swap(25004, nian, { "鳞片上的光", "鱗片上的光", "Light on a scale" }, 10, { DEW, 1 }, { 220023, 40 })
swap(25005, nian, { "挠到它的痒处", "撓到牠的癢處", "Where it tickles" }, 3, { 410010, 1 }, { 220024, 5 })
swap(25006, nian, { "压岁钱", "壓歲錢", "Money for the young" }, 5, { DIAMONDS, 50 }, { 220021, 30 }, { 220023, 10 })
swap(25007, nian, { "箱底的东西", "箱底的東西", "From the bottom of the chest" }, 1, { 400010, 1 }, { 210017, 10 })

-- Shali's cart. She wants things for things: from `least` to `most` packs, each for `price` of `currency`.
for id, line in ipairs {
  { item = WHISTLE, least = 1, most = 3, pack = 1, currency = 210040, price = 16 },
  { item = INK, least = 1, most = 3, pack = 10, currency = 210040, price = 12 },
  { item = COMB, least = 1, most = 2, pack = 1, currency = 210040, price = 28 },
  { item = DEW, least = 1, most = 1, pack = 1, currency = 210040, price = 75 },
  { item = 210051, least = 1, most = 1, pack = 1, currency = 210040, price = 110 },
  { item = 210020, least = 1, most = 1, pack = 1, currency = 210040, price = 75 },
  { item = 460001, least = 1, most = 2, pack = 1, currency = 210040, price = 65 },
  { item = 210049, least = 1, most = 2, pack = 2, currency = 210040, price = 70 },
  { item = 210009, least = 1, most = 3, pack = 1, currency = 210026, price = 8 },
  { item = 210013, least = 1, most = 2, pack = 1, currency = 210027, price = 8 },
  { item = 210015, least = 1, most = 1, pack = 1, currency = 210029, price = 8 },
  { item = 210016, least = 1, most = 2, pack = 1, currency = 210030, price = 8 },
  { item = 210032, least = 1, most = 1, pack = 1, currency = WHETSTONE, price = 40 },
  { item = 210005, least = 1, most = 2, pack = 1, currency = INK, price = 40 },
  { item = COINS.h2, least = 1, most = 2, pack = 1, currency = DIAMONDS, price = 25 },
  { item = EXPERIENCE.h2, least = 1, most = 2, pack = 1, currency = DIAMONDS, price = 25 },
} do
  Deal { id = id, group = 1, good_id = line.item, good_num_min = line.least, good_num_max = line.most,
    per_good_num = line.pack, deal_id = line.currency, deal_price = line.price }
end

-- War orders: steps with a gift for everybody and a second one for those who bought the order.
local LEVELS, TASKS, STAIR = 51, 52, 53
local function order(id, fields, steps)
  for step, line in ipairs(steps) do
    local gifts = 1000 * id + step
    WarorderReward { id = gifts, bases = Rewards(line.everybody), more = Rewards(line.buyers) }
    Warorder(With(step == 1 and fields or {}, { id = gifts, t_id = id, condition = line.need, reward_id = gifts }))
  end
end

local steps = {}
for level = 10, 220, 10 do
  local stage = CHAPTERS[level // 10].stage
  steps[#steps + 1] = { need = level, everybody = { { COINS.h1, 1 }, { WHETSTONE, 10 + level // 4 } },
    buyers = { { DIAMONDS, 40 + level }, { Graded(9, stage), 3 }, { Graded(15, stage), 1 } } }
end
order(LEVELS, { warorder_type = 2, desc = { "守夜人之路", "守夜人之路", "The Watchman's Way" }, money = 30, money_overseas = 4.99,
  money_hongkong = 38, money_taiwan = 150 }, steps)

steps = {}
for step = 1, 30 do
  local everybody = ({ { WHETSTONE, 10 }, { INK, 10 }, { COINS.h1, 1 }, { BERRY, 300 },
    { DIAMONDS, 15 } })[(step - 1) % 5 + 1]
  local buyers = ({ { WHISTLE, 2 }, { 210013, 2 }, { COINS.h2, 1 }, { COMB, 3 }, { DIAMONDS, 60 } })[(step - 1) % 5 + 1]
  steps[step] = { need = 80 * step, everybody = { everybody },
    buyers = { buyers, step % 10 == 0 and { DEW, 2 } or { 210009, 2 } } }
end
order(TASKS, { warorder_type = 0, lastdays = 30, endcontinue = 1, desc = { "点灯簿", "點燈簿", "The Lamp Log" }, money = 30,
  money_overseas = 4.99, money_hongkong = 38, money_taiwan = 150 }, steps)

steps = {}
for step = 1, 20 do
  steps[step] = { need = 5 * step, everybody = { step % 2 == 1 and { BERRY, 400 } or { WHISTLE, 1 } },
    buyers = { { COMB, 3 }, step % 5 == 0 and { DEW, 2 } or { DIAMONDS, 20 } } }
end
order(STAIR, { warorder_type = 0, lastdays = 30, endcontinue = 1,
  desc = { "它们在台阶上等", "牠們在台階上等", "They Wait on the Stair" }, money = 18, money_overseas = 2.99, money_hongkong = 23,
  money_taiwan = 90 }, steps)

-- What can be bought, by its price in China, abroad, Hong Kong and Taiwan. Within a list every price stands once.
local PRICES = {
  { china = 6, abroad = 0.99, hongkong = 8, taiwan = 33 }, { china = 30, abroad = 4.99, hongkong = 38, taiwan = 150 },
  { china = 68, abroad = 9.99, hongkong = 78, taiwan = 300 },
  { china = 128, abroad = 19.99, hongkong = 158, taiwan = 590 },
  { china = 328, abroad = 49.99, hongkong = 388, taiwan = 1490 },
  { china = 648, abroad = 99.99, hongkong = 788, taiwan = 2990 },
  { china = 18, abroad = 2.99, hongkong = 23, taiwan = 90 },
  { china = 98, abroad = 14.99, hongkong = 118, taiwan = 450 },
}
local function recharge(id, price, desc, list, fields)
  Recharge(With(fields or {}, Say({ id = id, t_id = id // 100, condition = price.china,
    condition_oversea = price.abroad, condition_hongkong = price.hongkong, condition_taiwan = price.taiwan,
    rewards = list and Rewards(list) }, "desc", desc)))
end

for step, count in ipairs { 60, 330, 780, 1500, 4000, 8200 } do
  recharge(2300 + step, PRICES[step], { count .. "钻石", count .. "鑽石", count .. " diamonds" }, { { DIAMONDS, count } })
end
-- The four lamp cards.
for step, card in ipairs { { price = 2, name = { "烛光卡", "燭光卡", "Candle card" } },
  { price = 3, name = { "提灯卡", "提燈卡", "Lantern card" } }, { price = 4, name = { "烽火卡", "烽火卡", "Beacon card" } },
  { price = 5, name = { "长明卡", "長明卡", "Everlight card" } } } do
  recharge(100000 + step, PRICES[card.price], card.name)
end
-- Thanks for everything bought together: while the event runs, and for good.
for event, name in pairs { [51] = { "灯会期间累计充值＄{0}", "燈會期間累計儲值＄{0}", "Top up ${0} during the fair" },
  [52] = { "历史累计充值＄{0}", "歷史累計儲值＄{0}", "Top up ${0} in all" } } do
  for step, index in ipairs { 1, 2, 8, 5 } do
    recharge(100 * event + step, PRICES[index], name,
      { { DIAMONDS, 60 * step * step }, { WHISTLE, 5 * step }, { DEW, step } },
      step == 1 and { start_time = "2024-1-1", end_time = "2099-12-31" } or nil)
  end
end
-- Packs of the day and of the week.
local function pack(id, price, desc, list)
  DateGift(Say({ id = id, t_id = id // 100, money = price.china, money_overseas = price.abroad,
    rewards = Rewards(list) }, "desc", desc))
end
pack(1101, PRICES[1], { "今天的磨石", "今天的磨石", "Whetstones for today" }, { { WHETSTONE, 60 }, { DIAMONDS, 60 } })
pack(1102, PRICES[7], { "今天的墨", "今天的墨", "Ink for today" }, { { INK, 80 }, { DIAMONDS, 180 } })
pack(1103, PRICES[2], { "今天的路费", "今天的路費", "Fare for today" }, { { COINS.h8, 2 }, { DIAMONDS, 300 } })
pack(1201, PRICES[2], { "一周的灯石", "一週的燈石", "A week of lamp stones" },
  { { 210009, 30 }, { 210013, 15 }, { 210015, 5 }, { DIAMONDS, 300 } })
pack(1202, PRICES[3], { "一周的口粮", "一週的口糧", "A week of berries" },
  { { BERRY, 8000 }, { COMB, 30 }, { DEW, 10 }, { DIAMONDS, 680 } })
pack(1203, PRICES[4], { "一周的好运", "一週的好運", "A week of luck" },
  { { 410011, 1 }, { 420005, 5 }, { 210051, 5 }, { DIAMONDS, 1280 } })
