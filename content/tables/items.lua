-- What lies in the bag besides equipment, skills and gems.
-- Sub types: a material of which several make one of the next grade, and a package of which the player chooses one
-- line.
local COMPOSABLE, CHOICE = 18, 22
local OIL = 210040  -- what smelting gives and offers cost

-- The three currencies.
Goods(210006, { "铜币", "銅幣", "Coins" }, { "路上的买卖都认它。", "路上的買賣都認它。", "Good anywhere along the road." }, "coins", 1,
  { only = 1 })
Goods(210007, { "经验", "經驗", "Experience" }, { "走过的路，点过的灯。", "走過的路，點過的燈。", "Roads walked and lamps lit." }, "experience",
  3, { only = 1 })
Goods(210008, { "钻石", "鑽石", "Diamonds" }, { "母灯上掉下来的碎片。", "母燈上掉下來的碎片。", "Splinters of the Mother Lamp." }, "diamond", 5,
  { only = 1 })

-- Stones in three grades, one for each stage of the road: 210nnn, 211nnn, 212nnn. The shop sells the first grade;
-- the grades above are found, or made from those below. What slots take has `oneGrade`, since no rule asks for another.
local GRADES = { { "", "", "" }, { "精良", "精良", "Fine " }, { "古老", "古老", "Ancient " } }
-- Who makes better ones of his whole stock should know when he can use them.
local MEANT_FOR = { { "用于1到50级。", "用於1到50級。", " For levels 1 to 50." },
  { "用于51到100级。", "用於51到100級。", " For levels 51 to 100." },
  { "用于101级及以上。", "用於101級及以上。", " For levels from 101 on." } }
-- By their last digits: the stones and passes that the rules know how to compose.
local COMPOSED = {}
for _, last in ipairs { 4, 5, 9, 13, 15, 16, 18, 19, 21, 23, 34, 38 } do
  COMPOSED[last] = true
end
local function graded(last, name, desc, icon, quality, fields)
  for grade, prefix in ipairs(GRADES) do
    if grade > 1 and fields and fields.oneGrade then return end
    local row = With(fields or {}, { equip_stage = grade, smelt_id = OIL, smelt_value = 2 * grade * quality,
      smelt_coin = 100 * 4 ^ grade // 1 })
    if grade > 1 then row.shop_gold, row.shop_diamond, row.shop_ad = nil, nil, nil end
    local says = grade > 1 and row.aboveFirst or desc
    if COMPOSED[last] and (grade > 1 or not row.aboveFirst) then
      local meantFor = MEANT_FOR[grade]
      says = { says[1] .. meantFor[1], says[2] .. meantFor[2], says[3] .. meantFor[3] }
    end
    row.oneGrade, row.aboveFirst = nil, nil
    if COMPOSED[last] and grade < #GRADES then row.sub_type, row.order = COMPOSABLE, 10 * last + grade end
    if grade == #GRADES then row.fort_num, row.day_fort_max = nil, nil end  -- the smelter shows two grades
    if row.fort_num then row.fort_num, row.day_fort_max = row.fort_num * grade, row.day_fort_max or 10 end
    local called = {}
    for i = 1, 3 do called[i] = prefix[i] .. (i == 3 and grade > 1 and name[i]:gsub("^%u", string.lower) or name[i]) end
    Goods(209000 + 1000 * grade + last, called, says, icon .. grade, math.min(quality + grade - 1, 5), row)
  end
end

graded(1, { "磨石", "磨石", "Whetstone" },
  { "强化装备栏位。点一件穿着的装备就能用。", "強化裝備欄位。點一件穿著的裝備就能用。",
    "Hones an equipment slot. Tap a piece that the hero wears." },
  "whetstone", 1,
  { fort_num = 8, day_fort_max = 50, shop_ad = true, shop_diamond = 5, oneGrade = true })
graded(4, { "画灯石", "畫燈石", "Lamp chalk" }, { "重新画定地图或路边宝箱上的词缀。",
  "重新畫定地圖或路邊寶箱上的詞綴。", "Rerolls the affixes of a map or a wayside chest." }, "chalk", 2, { fort_num = 30, shop_diamond = 30 })
graded(5, { "古迹路引", "古蹟路引", "Ruins pass" },
  { "进入失落的古迹或远古之树。", "進入失落的古蹟或遠古之樹。",
    "Admits you to the Lost Ruins or the Ancient Tree." },
  "pass", 3, { shop_diamond = 80,
    aboveFirst = { "进入失落的古迹。", "進入失落的古蹟。", "Admits you to the Lost Ruins." } })
graded(9, { "混沌石", "混沌石", "Chaos stone" }, { "重铸装备的随机词缀。", "重鑄裝備的隨機詞綴。", "Reforges a piece's random affixes." },
  "chaosstone", 2, { fort_num = 40, shop_diamond = 40 })
graded(13, { "点化石", "點化石", "Touchstone" }, { "改变装备、地图或路边宝箱的品质。",
  "改變裝備、地圖或路邊寶箱的品質。", "Changes the quality of equipment, maps and wayside chests." }, "touchstone", 3, { fort_num = 60, shop_diamond = 60 })
graded(15, { "锁石", "鎖石", "Lock stone" }, { "重铸时保住一条词缀。", "重鑄時保住一條詞綴。",
  "Keeps one affix while a piece is reforged." }, "lockstone", 3, { fort_num = 80, shop_diamond = 90 })
graded(16, { "波纹石", "波紋石", "Ripple stone" }, { "词缀不变，数值重来。", "詞綴不變，數值重來。",
  "Keeps the affixes and rolls their values again." }, "ripplestone", 3, { fort_num = 50, shop_diamond = 50 })
graded(18, { "神碑拓片", "神碑拓片", "Rubbing of the Monument" },
  { "进入神祇之碑。碑上缺的就是这一角。", "進入神祇之碑。碑上缺的就是這一角。",
    "Admits you to the Gods' Monument, which lacks this corner." },
  "rubbing", 4,
  { shop_diamond = 120 })
graded(19, { "迷塔铃", "迷塔鈴", "Bell of the tower" },
  { "进入迷惘之塔。跟着铃声走。", "進入迷惘之塔。跟著鈴聲走。",
    "Admits you to the Tower of the Lost. Follow its sound." },
  "towerbell", 3,
  { shop_diamond = 100 })
graded(21, { "凿孔石", "鑿孔石", "Socket stone" }, { "重新开凿装备的技能孔。", "重新開鑿裝備的技能孔。", "Cuts a piece's skill sockets anew." },
  "socketstone", 3, { fort_num = 60, shop_diamond = 70 })
graded(23, { "染色石", "染色石", "Dye stone" }, { "重新染定技能孔的颜色。", "重新染定技能孔的顏色。", "Dyes a piece's skill sockets anew." },
  "dyestone", 3, { fort_num = 50, shop_diamond = 55 })
graded(34, { "双锁石", "雙鎖石", "Double lock stone" },
  { "保住一条带有两种效果的词缀。", "保住一條帶有兩種效果的詞綴。", "Keeps an affix of two effects." }, "doublelock", 4,
  { fort_num = 120, shop_diamond = 140 })
graded(35, { "精磨石", "精磨石", "Honing stone" }, { "六十级以后的栏位强化少不了它。", "六十級以後的欄位強化少不了它。",
  "Needed to hone slots past level 60." }, "honingstone", 2, { fort_num = 20, day_fort_max = 30, oneGrade = true })
graded(38, { "腐化石", "腐化石", "Blight stone" }, { "换掉装备的基础词缀或一条随机词缀，好坏难说。只有时沙能还原。",
  "換掉裝備的基礎詞綴或一條隨機詞綴，好壞難說。只有時沙能還原。",
  "Swaps a base or random affix, for good or ill. Only hour sand undoes it." }, "blightstone", 4,
  { fort_num = 150, shop_diamond = 160 })

-- What a slot needs to pass the next ten levels, one kind for each slot.
for last, part in pairs {
  [41] = { name = { "头盔", "頭盔", "Helm" }, slot = { "头部", "頭部", "head" }, icon = "helm" },
  [42] = { name = { "项链", "項鍊", "Necklace" }, slot = { "项链", "項鍊", "necklace" }, icon = "necklace" },
  [43] = { name = { "戒指", "戒指", "Ring" }, slot = { "戒指", "戒指", "ring" }, icon = "ring" },
  [44] = { name = { "护甲", "護甲", "Mail" }, slot = { "身体", "身體", "body" }, icon = "armour" },
  [45] = { name = { "手套", "手套", "Glove" }, slot = { "双手", "雙手", "hands" }, icon = "gloves" },
  [46] = { name = { "护腿", "護腿", "Legging" }, slot = { "腿部", "腿部", "legs" }, icon = "leggings" },
  [47] = { name = { "武器", "武器", "Weapon" }, slot = { "武器", "武器", "weapon" }, icon = "sword" },
  [48] = { name = { "靴子", "靴子", "Boot" }, slot = { "双脚", "雙腳", "feet" }, icon = "boots" },
} do
  local name, slot = part.name, part.slot
  graded(last, { name[1] .. "图样", name[2] .. "圖樣", name[3] .. " pattern" },
    { "突破" .. slot[1] .. "栏位的强化上限。", "突破" .. slot[2] .. "欄位的強化上限。", "Lifts the limit of the " .. slot[3] .. " slot." },
    "pattern_" .. part.icon, 2, { fort_num = 25, shop_gold = 20000, oneGrade = true })
end

-- Chips: enough of them make a stone of the same grade.
for last, stone in pairs {
  [24] = { name = { "画灯石", "畫燈石", "Lamp chalk" }, icon = "chalk" },
  [26] = { name = { "混沌石", "混沌石", "Chaos stone" }, icon = "chaosstone" },
  [27] = { name = { "点化石", "點化石", "Touchstone" }, icon = "touchstone" },
  [29] = { name = { "锁石", "鎖石", "Lock stone" }, icon = "lockstone" },
  [30] = { name = { "波纹石", "波紋石", "Ripple stone" }, icon = "ripplestone" },
  [31] = { name = { "凿孔石", "鑿孔石", "Socket stone" }, icon = "socketstone" },
  [33] = { name = { "双锁石", "雙鎖石", "Double lock stone" }, icon = "doublelock" },
} do
  local cn, ft, en = table.unpack(stone.name)
  graded(last, { cn .. "碎片", ft .. "碎片", en .. " chip" },
    { "集齐碎片，可以合成一整块。", "集齊碎片，可以合成一整塊。", "Enough chips make a whole stone." },
    "chip_" .. stone.icon, 1)
end
Goods(210025, { "刻印石碎片", "刻印石碎片", "Engraving stone chip" },
  { "集齐碎片，可以合成一块刻印石。", "集齊碎片，可以合成一塊刻印石。", "Enough chips make one engraving stone." }, "chip_engraving", 2)

-- Single ones. Changing a main skill costs nothing, so nobody hands out engraving stones or their chips.
Goods(210002, { "刻印石", "刻印石", "Engraving stone" }, { "更换装备的主技能。", "更換裝備的主技能。", "Changes the main skill of a piece." },
  "engraving", 4)
Goods(210003, { "墨砚", "墨硯", "Ink stone" },
  { "升级技能用。", "升級技能用。",
    "Levels up skills that you have learned." },
  "inkstone", 2, { shop_gold = 3000 })
graded(10, { "绿灯石", "綠燈石", "Green lamp stone" },
  { "老式的点化石。可在福利页一换一。", "老式的點化石。可在福利頁一換一。", "An old kind of touchstone. Trade it one for one under Gifts." },
  "greenstone", 2)
graded(11, { "蓝灯石", "藍燈石", "Blue lamp stone" },
  { "老式的点化石。可在福利页一换一。", "老式的點化石。可在福利頁一換一。", "An old kind of touchstone. Trade it one for one under Gifts." },
  "bluestone", 3)
graded(12, { "粉灯石", "粉燈石", "Pink lamp stone" },
  { "老式的点化石。可在福利页一换一。", "老式的點化石。可在福利頁一換一。", "An old kind of touchstone. Trade it one for one under Gifts." },
  "pinkstone", 4)
graded(14, { "还原石", "還原石", "Recast stone" }, { "老式的点化石，边角磨圆了。可在福利页一换一。", "老式的點化石，邊角磨圓了。可在福利頁一換一。",
  "An old touchstone with worn edges. Trade it one for one under Gifts." }, "recaststone", 2)
Goods(210017, { "旧灯芯", "舊燈芯", "Old wick" },
  { "烧不着了。攒够五根，在“一路点灯”旁的集市换一枚回魂币。", "燒不著了。攢夠五根，在「一路點燈」旁的集市換一枚回魂幣。",
    "It will not burn again. Five buy a ferryman's coin at the Market, beside Lamp by Lamp." },
  "wick", 1, { only = 1 })
Goods(210020, { "回魂币", "回魂幣", "Ferryman's coin" },
  { "倒下后原地复活。", "倒下後原地復活。",
    "Revives your hero on the spot. The ferryman gives no change." },
  "ferrycoin", 4,
  { shop_diamond = 100 })
Goods(210022, { "干粮", "乾糧", "Hard bread" },
  { "在“一路点灯”旁的集市换灵果。能放十年，已经放了九年。", "在「一路點燈」旁的集市換靈果。能放十年，已經放了九年。",
    "Buys berries at the Market, beside Lamp by Lamp. Keeps for ten years. Nine have passed." },
  "bread", 1, { shop_ad = true, shop_diamond = 5 })
graded(28, { "老碎片", "老碎片", "Old chip" }, { "老式点化石的碎片。可在福利页一换一。", "老式點化石的碎片。可在福利頁一換一。",
  "A chip of an old touchstone. Trade it one for one under Gifts." }, "chip_old", 1)
Goods(210032, { "愚者之证", "愚者之證", "Fool's token" },
  { "进入首领之地。同一个首领，只有愚者才会再打一次。", "進入首領之地。同一個首領，只有愚者才會再打一次。",
    "Admits you to the Boss Grounds. Only a fool fights the same boss twice." },
  "fooltoken", 4, { shop_diamond = 130 })
Goods(210036, { "古墨砚", "古墨硯", "Old ink stone" },
  { "七十级起的技能突破，要用老墨来写。", "七十級起的技能突破，要用老墨來寫。", "Breakthroughs from level 70 on are written with old ink." }, "oldink", 4,
  { shop_diamond = 70 })
Goods(210037, { "血琥珀", "血琥珀", "Blood amber" },
  { "为第十三章起的橙色地图引来浓雾。", "為第十三章起的橙色地圖引來濃霧。", "Calls fog to the orange maps from chapter 13 on." }, "bloodamber", 5,
  { shop_diamond = 180 })
Goods(210039, { "灯匠图纸", "燈匠圖紙", "Lampwright's plan" },
  { "和萤火瓶一起，在“一路点灯”旁的集市换时沙。画的是一盏从没造出来的灯。",
    "和螢火瓶一起，在「一路點燈」旁的集市換時沙。畫的是一盞從沒造出來的燈。",
    "With jars of fireflies it buys hour sand at the Market, beside Lamp by Lamp. For a lamp that was never built." },
  "plan", 2,
  { shop_ad = true, shop_diamond = 15 })
Goods(OIL, { "灯油", "燈油", "Lamp oil" },
  { "熔炼用不着的东西得来，熔炉和行商都收。", "熔煉用不著的東西得來，熔爐和行商都收。",
    "Smelted from what you do not need. The smelter and the pedlar take it." },
  "lampoil", 2)
Goods(210049, { "忘忧草", "忘憂草", "Forget-me-well" },
  { "忘掉一个天赋，腾出地方给下一个。", "忘掉一個天賦，騰出地方給下一個。", "Forgets a talent and makes room for the next." }, "herb", 3,
  { shop_diamond = 45 })
Goods(210050, { "萤火瓶", "螢火瓶", "Jar of fireflies" },
  { "和灯匠图纸一起，在“一路点灯”旁的集市换时沙。比灯暗，比灯久。",
    "和燈匠圖紙一起，在「一路點燈」旁的集市換時沙。比燈暗，比燈久。",
    "With lampwright's plans it buys hour sand at the Market, beside Lamp by Lamp. Dimmer than a lamp, and it lasts "
      .. "longer." },
  "fireflies", 2,
  { shop_ad = true, shop_diamond = 15 })
Goods(210051, { "时沙", "時沙", "Hour sand" }, { "让装备回到腐化之前。", "讓裝備回到腐化之前。", "Takes a piece back to before its blight." },
  "hoursand", 5, { shop_diamond = 200 })

-- Events.
-- The Nian shows and packets fall only at their times (YearMonster, PlatformTime), so their finds say when and where.
Goods(220021, { "红包", "紅包", "Red packet" },
  { "活动期间，每晚八点、九点、十点整落下，在年兽活动里换奖励。年兽怕它，人人都爱它。",
    "活動期間，每晚八點、九點、十點整落下，在年獸活動裡換獎勵。年獸怕它，人人都愛它。",
    "Falls at 20:00, 21:00 and 22:00 while the festival runs, and is traded there. The Nian fears it, everyone else "
      .. "loves it." },
  "redpacket", 3, { only = 1 })
Goods(220022, { "转盘券", "轉盤券", "Wheel ticket" }, { "转一次幸运转盘。", "轉一次幸運轉盤。", "One turn of the lucky wheel." },
  "wheelticket", 3, { only = 1 })
local NIAN = { "年兽掉的。活动期间，它藏在有红色标记的章节，只在橙色地图里。", "年獸掉的。活動期間，牠藏在有紅色標記的章節，只在橙色地圖裡。",
  "Dropped by the Nian, which hides on orange maps of the chapters marked red. " }
-- Those of the last chapters never hold it, and the player finds no others any more.
local ORANGE_MAPS = { "熔炉卖的地图，偶尔会是橙色。", "熔爐賣的地圖，偶爾會是橙色。", " Maps from the smelter are sometimes orange." }
Goods(220023, { "龙鳞", "龍鱗", "Dragon scale" },
  { NIAN[1] .. "鳞片在活动里换奖励，活动每月都来。" .. ORANGE_MAPS[1],
    NIAN[2] .. "鱗片在活動裡換獎勵，活動每月都來。" .. ORANGE_MAPS[2],
    NIAN[3] .. "Traded at its festival, which comes each month." .. ORANGE_MAPS[3] },
  "dragonscale", 3, { only = 1 })
Goods(220024, { "龙须", "龍鬚", "Dragon whisker" },
  { NIAN[1] .. "龙须在活动里换奖励，比龙鳞少见，也更痒。" .. ORANGE_MAPS[1],
    NIAN[2] .. "龍鬚在活動裡換獎勵，比龍鱗少見，也更癢。" .. ORANGE_MAPS[2],
    NIAN[3] .. "Traded at its festival. Rarer than a scale, and it tickles more." .. ORANGE_MAPS[3] },
  "whisker", 4, { only = 1 })

-- Pets.
Goods(800000, { "引路哨", "引路哨", "Calling whistle" },
  { "招募宠物用。一吹就有什么跑过来。", "招募寵物用。一吹就有什麼跑過來。",
    "Calls a new pet. Blow it and something comes running." },
  "whistle", 3, { shop_diamond = 20 })
-- A pet's first level costs 100 berries and its last some thousands, so they come by the hundred.
Goods(810000, { "灵果", "靈果", "Spirit berry" }, { "宠物升级的口粮。", "寵物升級的口糧。", "What pets eat to grow." }, "berry", 2)
Goods(810001, { "梳子", "梳子", "Comb" }, { "梳掉旧脾气，长出新天赋。", "梳掉舊脾氣，長出新天賦。",
  "Combs out old habits and brings out new talents." }, "comb", 3, { shop_diamond = 35 })
Goods(810002, { "晨露", "晨露", "Morning dew" },
  { "觉醒宠物用。", "覺醒寵物用。",
    "Awakens a pet, which then remembers who it was." },
  "dew", 4, { shop_diamond = 95 })

-- Packages that the rules unpack by themselves: income of the best lamp road for some time.
for i, time in ipairs { { "10分钟", "10分鐘", "10 minutes" }, { "30分钟", "30分鐘", "30 minutes" }, { "1小时", "1小時", "1 hour" },
  { "2小时", "2小時", "2 hours" }, { "4小时", "4小時", "4 hours" }, { "8小时", "8小時", "8 hours" } } do
  local cn, ft, en = table.unpack(time)
  local quality = math.min(1 + i // 2 + 1, 5)
  Goods(449999 + 2 * i, { cn .. "经验", ft .. "經驗", en .. " of experience" },
    { "相当于最好的灯路上" .. cn .. "的经验。", "相當於最好的燈路上" .. ft .. "的經驗。", "What your best road earns in " .. en .. "." },
    "exptime", quality, { type = ITEM_PACKAGE, sub_type = ITEM_THING, only = 1 })
  Goods(450000 + 2 * i, { cn .. "铜币", ft .. "銅幣", en .. " of coins" },
    { "相当于最好的灯路上" .. cn .. "的铜币。", "相當於最好的燈路上" .. ft .. "的銅幣。", "What your best road earns in " .. en .. "." },
    "cointime", quality, { type = ITEM_PACKAGE, sub_type = ITEM_THING, only = 1 })
end
-- Both are worth the kills of control value 204.
Goods(410023, { "铜币袋", "銅幣袋", "Purse" },
  { "装着六十只怪物身上的铜币。", "裝著六十隻怪物身上的銅幣。", "The coins of sixty monsters on your road." },
  "purse", 2, { type = ITEM_PACKAGE, sub_type = ITEM_THING, only = 1, shop_ad = true, shop_diamond = 3 })
Goods(410024, { "旅人手记", "旅人手記", "Traveller's notes" },
  { "读一遍，等于在路上打倒六十只怪物。", "讀一遍，等於在路上打倒六十隻怪物。", "Reading them is as good as sixty kills on your road." },
  "notes", 2, { type = ITEM_PACKAGE, sub_type = ITEM_THING, only = 1, shop_ad = true, shop_diamond = 3 })
Goods(410025, { "抄本残页", "抄本殘頁", "Loose leaf" },
  { "风从修院吹下来的，上面抄着一招。", "風從修院吹下來的，上面抄著一招。", "The wind brought it down from the priory. A skill is copied on it." },
  "looseleaf", 2, { type = ITEM_PACKAGE, sub_type = ITEM_THING, package_id = 228, only = 1 })
Goods(460001, { "魂瓶", "魂瓶", "Soul jar" },
  { "打开后得到图鉴用的怪物图卡。", "打開後得到圖鑑用的怪物圖卡。",
    "Opens into monster cards for the bestiary." },
  "souljar", 4, { type = ITEM_PACKAGE, sub_type = ITEM_THING, only = 1, shop_diamond = 85 })

-- Equipment and maps that nobody has looked at yet: what is inside suits the furthest lamp lit.
local COLOURS = { { "白色", "白色", "White" }, { "绿色", "綠色", "Green" }, { "蓝色", "藍色", "Blue" }, { "紫色", "紫色", "Purple" },
  { "橙色", "橙色", "Orange" } }
for quality = 1, 5 do
  local cn, ft, en = table.unpack(COLOURS[quality])
  local legend = quality == 5 and { "，必是传说", "，必是傳說", ", always a legend" } or { "", "", "" }
  Goods(quality < 5 and 410006 + quality or 410011,
    { cn .. "装备包", ft .. "裝備包", "Bundle of " .. en:lower() .. " gear" },
    { "打开后得到一件" .. cn .. "装备" .. legend[1] .. "。", "打開後得到一件" .. ft .. "裝備" .. legend[2] .. "。",
      "Holds one " .. en:lower() .. " piece of equipment" .. legend[3] .. "." },
    "gear", quality, { type = ITEM_PACKAGE, sub_type = ITEM_EQUIP, only = 1, shop_ad = quality == 2 or nil,
    shop_diamond = quality == 2 and 15 or nil })
  Goods(410012 + quality, { cn .. "地图筒", ft .. "地圖筒", en .. " map case" },
    { "打开后得到一张" .. cn .. "地图。", "打開後得到一張" .. ft .. "地圖。", "Holds one " .. en:lower() .. " map." }, "mapcase", quality,
    { type = ITEM_PACKAGE, sub_type = ITEM_MAP, only = 1 })
end
for grade, prefix in ipairs(GRADES) do
  Goods(409029 + 1000 * grade, { prefix[1] .. "橙色地图券", prefix[2] .. "橙色地圖券",
    prefix[3] .. (grade == 1 and "Orange" or "orange") .. " map token" },
    { "换一张橙色地图。", "換一張橙色地圖。", "Good for an orange map." }, "maptoken", 5,
    { type = ITEM_PACKAGE, sub_type = ITEM_MAP, equip_stage = grade, only = 1 })
end

-- Caskets of gems: the number on them is the grade of what is inside.
for stage = 1, 5 do
  Goods(420000 + stage, { "宝石匣", "寶石匣", "Gem casket" },
    { "打开后得到一颗宝石，越往后越亮。", "打開後得到一顆寶石，越往後越亮。", "Holds a gem. The higher its number, the brighter." }, "casket", stage,
    { type = ITEM_PACKAGE, sub_type = ITEM_THING, package_id = 42000 + stage, stage = stage, only = 1,
    shop_ad = stage == 1 or nil, shop_diamond = stage == 1 and 25 or nil })
end
-- What the milestones of the monthly sign-in show. The player gets the gem that he chooses, never these.
for i, level in ipairs { 8, 9, 10, 12 } do
  Goods(420100 + i, { level .. "级宝石自选", level .. "級寶石自選", "Any gem of level " .. level },
    { "签满天数后，从十二种宝石里挑一颗。", "簽滿天數後，從十二種寶石裡挑一顆。",
      "Sign in on enough days, and choose one of twelve gems." }, "casket", i + 1, { only = 1 })
end
-- Milestones of the first week.
for i, box in ipairs { { "第一盏灯的礼盒", "第一盞燈的禮盒", "Gift for the first lamp" }, { "旅人的礼盒", "旅人的禮盒", "Traveller's gift" },
  { "守夜人的礼盒", "守夜人的禮盒", "Watchman's gift" }, { "灯匠的礼盒", "燈匠的禮盒", "Lampwright's gift" } } do
  local chosen = i == 4  -- the last one lets the player choose
  local desc = chosen and { "灯匠说：挑一样你用得上的。", "燈匠說：挑一樣你用得上的。", "The lampwright lets you choose one thing." }
    or { "系着村里人的丝带。", "繫著村裡人的絲帶。", "Tied with a ribbon from the village." }
  Goods(420110 + i, box, desc, "gift", i + 1,
    { type = ITEM_PACKAGE, sub_type = chosen and CHOICE or ITEM_THING, package_id = 42100 + i, only = 1 })
end

-- Finds that the village buys: one diamond each.
for i, find in ipairs {
  { "铜灯座", "銅燈座", "Copper lamp foot" }, { "裂开的灯罩", "裂開的燈罩", "Cracked lamp glass" },
  { "守夜人纽扣", "守夜人紐扣", "Watchman's button" }, { "野猪獠牙", "野豬獠牙", "Boar's tusk" },
  { "泥里的硬币", "泥裡的硬幣", "Coin from the mud" }, { "巫婆的顶针", "巫婆的頂針", "Crone's thimble" },
  { "磨盘碎块", "磨盤碎塊", "Piece of millstone" }, { "湿透的情书", "濕透的情書", "Sodden love letter" },
  { "渡船桨扣", "渡船槳扣", "Oarlock" }, { "小钟舌", "小鐘舌", "Small clapper" }, { "芦苇笛", "蘆葦笛", "Reed pipe" },
  { "沉船钉", "沉船釘", "Ship's nail" },
  { "黑泥炭", "黑泥炭", "Black peat" }, { "刻字的石片", "刻字的石片", "Carved sliver" }, { "乌鸦的收藏", "烏鴉的收藏", "Crow's treasure" },
  { "骨制路标", "骨製路標", "Bone waymark" },
  { "冰花", "冰花", "Ice flower" }, { "冻住的回声", "凍住的回聲", "Frozen echo" }, { "修士的墨点", "修士的墨點", "Monk's ink blot" },
  { "母灯的余烬", "母燈的餘燼", "Ember of the Mother Lamp" },
} do
  Goods(220000 + i, find, { "可在福利页卖成钻石。", "可在福利頁賣成鑽石。", "Sells for a diamond under Gifts." }, "find" .. i,
    1 + (i - 1) // 5)
end
