-- The steps that show a new player around. A step leaves a hole in the dark over what it speaks of; a tap there does
-- what the step says, and the next one follows.

-- The hole follows the widget that a page names for the step. Where it names none, the step's spot holds: the point it
-- hangs on, as a share of the screen, the distance from there, and how far above or below it the text stands.
local SPOTS = {
  challenge = { anchor = "0.5;0", x = 0, y = 310, textAbove = 250 },
  role = { anchor = "0.5;0", x = -186, y = 57, textAbove = 250 },
  skills = { anchor = "0.5;0", x = -62, y = 57, textAbove = 250 },
  battle = { anchor = "0.5;0", x = 62, y = 57, textAbove = 250 },
  weapon = { anchor = "0.5;0.5", x = -270, y = -60, textAbove = 250 },
  firstOfList = { anchor = "0.5;0.5", x = 200, y = 260, textAbove = -250 },
  workOnIt = { anchor = "0.5;0", x = -200, y = 230, textAbove = 250 },
  firstStone = { anchor = "0.5;0", x = -270, y = 330, textAbove = 250 },
  secondStone = { anchor = "0.5;0", x = -160, y = 330, textAbove = 250 },
  thirdStone = { anchor = "0.5;0", x = -50, y = 330, textAbove = 250 },
  fourthStone = { anchor = "0.5;0", x = 60, y = 330, textAbove = 250 },
  work = { anchor = "0.5;0", x = 0, y = 150, textAbove = 250 },
  secondTab = { anchor = "0.5;1", x = 100, y = -130, textAbove = -250 },
  firstTab = { anchor = "0.5;1", x = -100, y = -130, textAbove = -250 },
  close = { anchor = "1;1", x = -60, y = -60, textAbove = -250 },
  firstSocket = { anchor = "0.5;0.5", x = -120, y = 80, textAbove = 250 },
  secondSocket = { anchor = "0.5;0.5", x = 0, y = 80, textAbove = 250 },
  map = { anchor = "1;1", x = -60, y = -122, textAbove = -250 },
  chapter = { anchor = "0.5;0.5", x = -150, y = -300, textAbove = 250 },
  rest = { anchor = "1;0", x = -65, y = 310, textAbove = 250 },
  middle = { anchor = "0.5;0.5", x = 0, y = 0, textAbove = 250 },
}

-- Steps that follow each other. A chain is known by the id of its first step.
local function chain(steps)
  for i, step in ipairs(steps) do
    local id, spot = step.id, SPOTS[step.spot]
    Texts { { 900000 + id, table.unpack(step.text) } }
    Guide {
      id = id, guide_content = 900000 + id, message_id = id + 2000, next_guide_id = steps[i + 1] and steps[i + 1].id,
      anchor = spot.anchor, button_vect = ("%d;%d"):format(spot.x, spot.y),
      content_vect = ("%d;%d"):format(spot.anchor:match("^0.5") and 0 or spot.x, spot.y + spot.textAbove), x_y = "1;1",
    }
  end
end

-- Behind which lamp each begins, and what the boss there drops for certain because the chain goes on to use it. What
-- else it takes, such as a weapon that the stone works on, is the table in game/features/guide/GuideNeeds.cpp.
GUIDES = {
  [111001] = { first = 2001, drops = "222;1;100#101;3;100" },  -- the starter sword and whetstones
  [111005] = { first = 4001, drops = ("226;1;100#"):rep(3) .. "227;1;100#101;2;100" },  -- the stones of the workbench
  [111007] = { first = 5001, drops = "224;1;100#225;1;100#101;2;100" },  -- the stones that cut and dye two sockets
  [111008] = { first = 7001, drops = "223;1;100#101;3;100" },  -- a green map
  [111009] = { first = 5015 },
  [112002] = { first = 6001, drops = "227;1;100#101;3;100" },  -- a chaos stone
  [114001] = { first = 8001 },
}

chain {
  { id = 1001, spot = "challenge",
    text = { "英雄会自己战斗。点这里挑战首领，点亮第一盏灯。", "英雄會自己戰鬥。點這裡挑戰首領，點亮第一盞燈。",
      "Your hero fights by himself. Tap here to face the boss and light the first lamp." } },
}
chain {
  { id = 2001, spot = "role",
    text = { "首领留下了一件武器。打开英雄页看看。", "首領留下了一件武器。打開英雄頁看看。",
      "The boss left a weapon behind. Open the hero's page." } },
  { id = 2002, spot = "weapon", text = { "点一下武器栏。", "點一下武器欄。", "Tap the place for his weapon." } },
  { id = 2003, spot = "firstOfList",
    text = { "穿上它。它带着一个技能，战斗时点图标就能用。", "穿上它。它帶著一個技能，戰鬥時點圖示就能用。",
      "Put it on. It brings a skill: tap its icon in a fight to use it." } },
}
chain {
  { id = 4001, spot = "role",
    text = { "石头能让装备变得更好。打开英雄页。", "石頭能讓裝備變得更好。打開英雄頁。",
      "Stones make equipment better. Open the hero's page." } },
  { id = 4002, spot = "weapon", text = { "点一下你的武器。", "點一下你的武器。", "Tap your weapon." } },
  { id = 4003, spot = "workOnIt", text = { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { id = 4004, spot = "firstStone", text = { "点化石换一种品质。颜色越好，词缀越多。", "點化石換一種品質。顏色越好，詞綴越多。",
    "A touchstone changes its quality. A better colour has more affixes." } },
  { id = 4005, spot = "secondStone", text = { "混沌石留下品质，重来词缀。", "混沌石留下品質，重來詞綴。",
    "A chaos stone keeps the quality and brings new affixes." } },
  { id = 4006, spot = "work", text = { "用点化石试一次。", "用點化石試一次。", "Try the touchstone once." } },
}
chain {
  { id = 5001, spot = "role",
    text = { "技能刻在装备上，也可以换。打开英雄页。", "技能刻在裝備上，也可以換。打開英雄頁。",
      "Skills are engraved on equipment, and can be changed. Open the hero's page." } },
  { id = 5002, spot = "weapon", text = { "点一下你的武器。", "點一下你的武器。", "Tap your weapon." } },
  { id = 5003, spot = "workOnIt", text = { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { id = 5004, spot = "secondTab", text = { "这里换技能。", "這裡換技能。", "Skills are changed here." } },
  { id = 5006, spot = "secondSocket", text = { "就选这个。还没学会的，现在也能刻。", "就選這個。還沒學會的，現在也能刻。",
    "Take this one. For now you may engrave even what you have not learned." } },
  { id = 5007, spot = "work", text = { "刻上去。", "刻上去。", "Engrave it." } },
  { id = 5008, spot = "firstTab",
    text = { "再来看技能孔。回到这一页。", "再來看技能孔。回到這一頁。",
      "Now for its sockets. Go back to this tab." } },
  { id = 5009, spot = "thirdStone",
    text = { "选凿孔石，它决定有几个孔。", "選鑿孔石，它決定有幾個孔。",
      "Choose the socket stone. It decides how many there are." } },
  { id = 5010, spot = "firstSocket",
    text = { "这些就是孔，用来放辅助技能。点一下继续。", "這些就是孔，用來放輔助技能。點一下繼續。",
      "These are the sockets. They hold assist skills. Tap to go on." } },
  { id = 5011, spot = "work", text = { "凿出两个孔。", "鑿出兩個孔。", "Cut two sockets." } },
  { id = 5012, spot = "fourthStone", text = { "染色石决定颜色。颜色对了才放得进去。", "染色石決定顏色。顏色對了才放得進去。",
    "A dye stone gives them their colours. A skill fits its own colour only." } },
  { id = 5013, spot = "work", text = { "染上颜色。", "染上顏色。", "Dye them." } },
  { id = 5014, spot = "close",
    text = { "好了，关上工作台。", "好了，關上工作檯。",
      "That is all. Close the workbench." } },
}
chain {
  { id = 5015, spot = "skills",
    text = { "孔还空着。打开技能页，放点东西进去。", "孔還空著。打開技能頁，放點東西進去。",
      "The sockets are still empty. Open the skills to fill them." } },
  { id = 5017, spot = "firstSocket", text = { "点第一个孔。", "點第一個孔。", "Tap the first socket." } },
  { id = 5018, spot = "firstOfList",
    text = { "这个颜色合适，放进去。", "這個顏色合適，放進去。",
      "This one has the right colour. Put it in." } },
  { id = 5019, spot = "secondSocket", text = { "再点第二个孔。", "再點第二個孔。", "Now the second socket." } },
  { id = 5020, spot = "firstOfList",
    text = { "这个也放进去。再看看每个技能，都勾上“自动”，英雄就会自己用。", "這個也放進去。再看看每個技能，都勾上「自動」，英雄就會自己用。",
      "Put this one in too. Then see that Auto is ticked on each skill, so that he uses it by himself." } },
}
chain {
  { id = 6001, spot = "role",
    text = { "词缀不称心？可以重来。打开英雄页。", "詞綴不稱心？可以重來。打開英雄頁。",
      "Affixes that you do not like can be reforged. Open the hero's page." } },
  { id = 6002, spot = "weapon", text = { "点一下你的武器。", "點一下你的武器。", "Tap your weapon." } },
  { id = 6003, spot = "workOnIt", text = { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { id = 6004, spot = "secondStone", text = { "选混沌石。有锁石，就能先锁住想留的词缀。", "選混沌石。有鎖石，就能先鎖住想留的詞綴。",
    "Choose the chaos stone. With a lock stone, you can keep an affix." } },
}
chain {
  { id = 7001, spot = "battle",
    text = { "你捡到了一张地图。从路上出发。", "你撿到了一張地圖。從路上出發。",
      "You found a map. The way there begins on the road." } },
  { id = 7002, spot = "map", text = { "点这里打开世界地图。", "點這裡打開世界地圖。", "Tap here for the world map." } },
  { id = 7003, spot = "chapter",
    text = { "你的地图通往篱外。点一下这里。", "你的地圖通往籬外。點一下這裡。",
      "Your map leads Beyond the Hedge. Tap that land." } },
  { id = 7004, spot = "firstStone", text = { "选这一张。", "選這一張。", "Take this one." } },
  { id = 7005, spot = "work", text = { "展开它。", "展開它。", "Open it." } },
  { id = 7006, spot = "middle",
    text = { "词缀说明那里有什么：越难走，收获越多。点一下继续。", "詞綴說明那裡有什麼：越難走，收穫越多。點一下繼續。",
      "The affixes say what waits there: harder ground, richer loot. Tap to go on." } },
  { id = 7007, spot = "firstStone",
    text = { "点化石能让地图换一种品质。", "點化石能讓地圖換一種品質。", "A touchstone changes the quality of a map as well." } },
  { id = 7008, spot = "work",
    text = { "以后想换，就用这个按钮。这次先不换。", "以後想換，就用這個按鈕。這次先不換。",
      "This button does it. Tap to go on: this time the map stays as it is." } },
  { id = 7009, spot = "middle",
    text = { "地图用过就没了，一次走到底。点一下继续。", "地圖用過就沒了，一次走到底。點一下繼續。",
      "A map is gone once used, so walk it to the end. Tap to go on." } },
  { id = 7010, spot = "work", text = { "进去。", "進去。", "Go in." } },
}
chain {
  { id = 8001, spot = "battle",
    text = { "亮着的灯会替你挣钱，还能挣得更多。到路上看看。", "亮著的燈會替你掙錢，還能掙得更多。到路上看看。",
      "The lamps that burn earn for you, and could earn more. See it on the road." } },
  { id = 8002, spot = "rest",
    text = { "你不在时挣的，都在这里领。", "你不在時掙的，都在這裡領。",
      "What they earn while you are away is collected here." } },
  { id = 8005, spot = "work",
    text = { "清怪越快，挣得越多。点这里。", "清怪越快，掙得越多。點這裡。",
      "The faster you clear the road, the more it earns. Tap here." } },
  { id = 8007, spot = "firstOfList", text = { "计时一分钟。破了纪录，这段路的收益就涨。", "計時一分鐘。破了紀錄，這段路的收益就漲。",
    "One minute against the clock. Beat the record, and this stretch earns more." } },
}
