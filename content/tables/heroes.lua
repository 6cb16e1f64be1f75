-- Heroes, their skins, and how they grow. A hero's attributes are his base row plus his growth row for every level.
local function attributes(id, grows, attr) Attr { id = id, grow_id = grows, attr = attr } end

attributes(60001, 60002, { power = 10, agile = 6, intelligence = 4, hp = 110, mp = 60, dam = 8, def = 10, aim = 60,
  miss = 10, moveSpeed = 4.6, crit = 5, critDam = 50, hpReply = 1, mpReply = 4 })
attributes(60002, nil, { power = 2, agile = 1, intelligence = 0.6, hp = 22, mp = 2, dam = 1.5, def = 4, aim = 8,
  miss = 2 })
attributes(60011, 60012, { power = 6, agile = 10, intelligence = 5, hp = 95, mp = 70, dam = 8, def = 7, aim = 80,
  miss = 20, moveSpeed = 5, crit = 8, critDam = 60, hpReply = 0.8, mpReply = 4.5 })
attributes(60012, nil, { power = 1.8, agile = 2, intelligence = 0.8, hp = 21, mp = 2.4, dam = 1.7, def = 3.5, aim = 10,
  miss = 3 })

-- What every hero has on top.
AttrFixed { t_id = 10001, buffGroup = { Adds("hpPoolReplacedByHp", 20), Adds("mpPoolReplacedByMp", 20) } }

local function skin(id, name, desc, model, price, ...)
  HeroSkin { t_id = id, name = name, desc = desc, model_id = model, icon = model + 500, price = price,
    main_skin = price == 0 and 1 or 0, buffGroup = { ... } }
end
skin(10001, { "守夜人斗篷", "守夜人斗篷", "Watchman's Cloak" }, { "红围巾是母亲织的。", "紅圍巾是母親織的。", "His mother knitted the red scarf." },
  91001, 0, Raises("hp", 3))
skin(10002, { "霜冠甲胄", "霜冠甲冑", "Armour of the Frost Crown" },
  { "从雪线上走下来的人穿过它。", "從雪線上走下來的人穿過它。", "Worn by someone who came back down from the snowline." }, 91002, 1200,
  Raises("hp", 5), Raises("iceDam", 5), Adds("iceDef", 5))
skin(10011, { "林中便装", "林中便裝", "Woodland Garb" },
  { "口袋比看上去的多。", "口袋比看上去的多。", "It has more pockets than you would think." }, 91011, 0, Adds("crit", 1))
skin(10012, { "渡鸦羽衣", "渡鴉羽衣", "Raven Feathers" },
  { "走路没有声音，只有乌鸦知道。", "走路沒有聲音，只有烏鴉知道。", "Makes no sound. Only the crows know." }, 91012, 1200, Adds("crit", 2),
  Raises("atkSpeed", 3), Raises("moveSpeed", 4))

local function hero(id, name, title, desc, model, base, price, skins)
  Hero { t_id = id, name = name, title = title, desc = desc, model_id = model, icon = model + 500,
    head_icon = model + 500, base_attr = base, price = price, skins = skins, foot_clips = price and "99107;99108",
    foot_interval = price and 0.36 }
end
hero(70001, { "艾德温", "艾德溫", "Edwin" }, { "守夜人", "守夜人", "Watchman" },
  { "塔恩霍特最后的守夜人。慢，但从不绕路。", "塔恩霍特最後的守夜人。慢，但從不繞路。",
  "The last watchman of Tarnholt. Slow, but he never takes the long way round." }, 91001, 60001, 0, "10001;10002")
hero(70002, { "莉芙", "莉芙", "Liv" }, { "偷猎者", "偷獵者", "Poacher" },
  { "认得林子里每一条不是路的路。", "認得林子裡每一條不是路的路。", "Knows every way through the wood that is not a road." }, 91011, 60011, 1500,
  "10011;10012")

-- People on the maps.
hero(90001, { "灯下老人", "燈下老人", "The Old Man under the Lamp" }, "",
  { "他坐在路灯下，好像一直在等你。", "他坐在路燈下，好像一直在等你。", "He sits under the lamp as if he had been waiting for you." }, 95001)
hero(90002, { "莎莉", "莎莉", "Shali" }, "", { "行商。价钱好说，来路别问。", "行商。價錢好說，來路別問。",
  "A pedlar. You can talk about the price, but do not ask where she got it." }, 95002)
