-- Titles: earned once, then levelled up for coins. What is worn counts on top of what is owned.
local function title(id, name, desc, kind, need, quality, fields, owned, worn)
  Goods(id, name, { "称号。获得后自动生效。", "稱號。獲得後自動生效。", "A title. It counts as soon as it is yours." }, "title", quality,
    { type = ITEM_TITLE, only = 1, stack_num = 1 })
  Title(With({
    id = id, name = name, desc = desc, title_enum = kind, title_exp = need, icon = "uis/title/ribbon" .. quality,
    quality_icon = "uis/title/frame" .. quality,
    buffGroup = owned, equipGroup = worn,
  }, fields))
end

-- Gifts: of cards, of the year monster's festival and of the market.
title(400002, { "驱年人", "驅年人", "Nian Chaser" }, { "在年兽活动中获得", "在年獸活動中獲得", "Won at the festival of the Nian" },
  "E_TitleGift", 0, 4, { is_first = true }, { Adds("dam", 8) }, { Raises("hurtPt", 2) })
title(400003, { "报春人", "報春人", "Herald of Spring" }, { "在年兽活动中获得", "在年獸活動中獲得", "Won at the festival of the Nian" },
  "E_TitleGift", 0, 3, { is_first = true }, { Adds("hp", 60) }, { Raises("hp", 3) })
title(400006, { "长明", "長明", "Everlight" }, { "持有长明卡", "持有長明卡", "Comes with the Everlight card" }, "E_TitleGift", 0, 5,
  { is_first = true, nb_title = 1 }, { Raises("dropExp", 5) }, { Raises("dropNum", 5) })
title(400010, { "翻箱倒柜的人", "翻箱倒櫃的人", "Rummager" }, { "发现藏起来的东西", "發現藏起來的東西", "For finding what was hidden" },
  "E_TitleEgg", 1, 3, { is_first = true }, { Raises("dropRate", 3) }, { Raises("dropRate", 3) })

-- Chains: the first is earned, the others cost coins too. The rules count videos, chests and minutes, and nothing else.
local function chain(first, kind, desc, need, names, owned, worn)
  for step, name in ipairs(names) do
    title(first + step - 1, name, desc, kind, need * 3 ^ (step - 1) // 1, step + 1, {
      is_first = step == 1, next_id = step < #names and first + step or nil,
      consume_coin = step < #names and Round(20000 * 12 ^ (step - 1)) or nil,
    }, { owned(step) }, { worn(step) })
  end
end
chain(400021, "E_TitleAd", { "看{0}段视频", "看{0}段影片", "Watch {0} videos" }, 10,
  { { "赞助人", "贊助人", "Patron" }, { "大赞助人", "大贊助人", "Great Patron" }, { "母灯赞助人", "母燈贊助人", "Patron of the Mother Lamp" } },
  function(step) return Adds("hp", 40 * 3 ^ (step - 1)) end, function(step) return Raises("dropNum", 2 * step) end)
chain(400041, "E_TitleOpenMapBox", { "打开{0}个路边宝箱", "打開{0}個路邊寶箱", "Open {0} wayside chests" }, 10,
  { { "开箱人", "開箱人", "Chest Opener" }, { "寻宝人", "尋寶人", "Treasure Hunter" },
  { "没有锁能拦住的人", "沒有鎖能攔住的人", "Stopped by No Lock" } },
  function(step) return Adds("def", 15 * 3 ^ (step - 1)) end, function(step) return Raises("dropRate", 2 * step) end)
chain(400051, "E_TitleOnline", { "在线{0}分钟", "上線{0}分鐘", "Play for {0} minutes" }, 60,
  { { "守灯人", "守燈人", "Lamp Keeper" }, { "不睡的人", "不睡的人", "The Sleepless" }, { "天亮的朋友", "天亮的朋友", "Friend of the Dawn" } },
  function(step) return Adds("mp", 10 * 3 ^ (step - 1)) end, function(step) return Raises("dropExp", 2 * step) end)
