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

-- Behind which lamp each begins.
GUIDE_BEHIND = { [111001] = 2001, [111005] = 4001, [111007] = 5001, [111009] = 5015, [111008] = 7001, [111010] = 8001,
  [112002] = 6001 }

chain {
  { id = 1001, spot = "challenge",
    text = { "这一段清静了。去点亮下一盏灯。", "這一段清靜了。去點亮下一盞燈。", "It is quiet here now. Go and light the next lamp." } },
}
chain {
  { id = 2001, spot = "role",
    text = { "路上捡到的东西，看看哪些用得上。", "路上撿到的東西，看看哪些用得上。", "You found things on the way. See what is of use." } },
  { id = 2002, spot = "weapon", text = { "先看武器。", "先看武器。", "The weapon first." } },
  { id = 2003, spot = "firstOfList",
    text = { "换上它。旧的那把也松了口气。", "換上它。舊的那把也鬆了口氣。", "Take this one. The old one is glad to rest." } },
}
chain {
  { id = 4001, spot = "role", text = { "有些装备只是还没睡醒。", "有些裝備只是還沒睡醒。", "Some pieces are only half awake." } },
  { id = 4002, spot = "weapon", text = { "拿起你的武器。", "拿起你的武器。", "Take up your weapon." } },
  { id = 4003, spot = "workOnIt", text = { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { id = 4004, spot = "firstStone", text = { "点化石换一种品质。颜色越好，词缀越多。", "點化石換一種品質。顏色越好，詞綴越多。",
    "A touchstone changes its quality. A better colour has more affixes." } },
  { id = 4005, spot = "secondStone", text = { "混沌石留下品质，重来词缀。", "混沌石留下品質，重來詞綴。",
    "A chaos stone keeps the quality and brings new affixes." } },
  { id = 4006, spot = "work", text = { "试一次。", "試一次。", "Try it once." } },
}
chain {
  { id = 5001, spot = "role", text = { "武器决定你会哪一招。", "武器決定你會哪一招。", "What you can do depends on what you hold." } },
  { id = 5002, spot = "weapon", text = { "拿起你的武器。", "拿起你的武器。", "Take up your weapon." } },
  { id = 5003, spot = "workOnIt", text = { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { id = 5004, spot = "secondTab", text = { "这里换技能。", "這裡換技能。", "Skills are changed here." } },
  { id = 5006, spot = "secondSocket", text = { "就选这个。还没学会的，现在也能刻。", "就選這個。還沒學會的，現在也能刻。",
    "Take this one. For now you may engrave even what you have not learned." } },
  { id = 5007, spot = "work", text = { "刻上去。", "刻上去。", "Engrave it." } },
  { id = 5008, spot = "firstTab", text = { "现在给它开几个孔。", "現在給它開幾個孔。", "Now it needs some sockets." } },
  { id = 5009, spot = "thirdStone", text = { "凿孔石决定有几个。", "鑿孔石決定有幾個。", "A socket stone decides how many." } },
  { id = 5010, spot = "firstSocket",
    text = { "孔里放辅助技能，帮主技能一把。", "孔裡放輔助技能，幫主技能一把。", "Assist skills go in there and help the main one." } },
  { id = 5011, spot = "work", text = { "凿开它。", "鑿開它。", "Cut them." } },
  { id = 5012, spot = "fourthStone", text = { "染色石决定颜色。颜色对了才放得进去。", "染色石決定顏色。顏色對了才放得進去。",
    "A dye stone gives them their colours. A skill fits its own colour only." } },
  { id = 5013, spot = "work", text = { "染上颜色。", "染上顏色。", "Dye them." } },
  { id = 5014, spot = "close", text = { "好了，回去吧。", "好了，回去吧。", "That is all. Back to the road." } },
}
chain {
  { id = 5015, spot = "skills",
    text = { "孔开好了，该放点东西进去。", "孔開好了，該放點東西進去。", "The sockets are cut. Time to put something in." } },
  { id = 5017, spot = "firstSocket", text = { "第一个孔。", "第一個孔。", "The first socket." } },
  { id = 5018, spot = "firstOfList", text = { "这个合适。", "這個合適。", "This one fits." } },
  { id = 5019, spot = "secondSocket", text = { "第二个孔。", "第二個孔。", "The second socket." } },
  { id = 5020, spot = "firstOfList", text = { "再来一个。现在这一招是三个人在用。", "再來一個。現在這一招是三個人在用。",
    "And another. Now three are at work in one blow." } },
}
chain {
  { id = 6001, spot = "role",
    text = { "词缀不称心？重来就是。", "詞綴不稱心？重來就是。", "You do not like its affixes? Forge them anew." } },
  { id = 6002, spot = "weapon", text = { "拿起你的武器。", "拿起你的武器。", "Take up your weapon." } },
  { id = 6003, spot = "workOnIt", text = { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { id = 6004, spot = "secondStone", text = { "选混沌石。想留下的词缀，先锁住。", "選混沌石。想留下的詞綴，先鎖住。",
    "Choose the chaos stone. Lock what you want to keep." } },
}
chain {
  { id = 7001, spot = "battle", text = { "你捡到了一张地图。", "你撿到了一張地圖。", "You found a map." } },
  { id = 7002, spot = "map", text = { "在这里展开它。", "在這裡展開它。", "Open it here." } },
  { id = 7003, spot = "chapter",
    text = { "篱外。灯照不到的那些角落。", "籬外。燈照不到的那些角落。", "Beyond the Hedge, in the corners that no lamp reaches." } },
  { id = 7004, spot = "firstStone", text = { "选这一张。", "選這一張。", "Take this one." } },
  { id = 7005, spot = "work", text = { "展开它。", "展開它。", "Open it." } },
  { id = 7006, spot = "middle", text = { "词缀说明那里有什么。越难走，收获越多。", "詞綴說明那裡有什麼。越難走，收穫越多。",
    "The affixes say what waits there. Harder ground, richer finds." } },
  { id = 7007, spot = "firstStone",
    text = { "点化石能让地图换一种品质。", "點化石能讓地圖換一種品質。", "A touchstone changes the quality of a map as well." } },
  { id = 7008, spot = "work", text = { "愿意的话，现在就试。", "願意的話，現在就試。", "Try it now if you like." } },
  { id = 7009, spot = "middle",
    text = { "地图用过就没了。一次走到底。", "地圖用過就沒了。一次走到底。", "A map is gone once used. Walk it to the end." } },
  { id = 7010, spot = "work", text = { "进去。", "進去。", "Go in." } },
}
chain {
  { id = 8001, spot = "battle", text = { "第一章的灯都亮了。它们会替你挣钱。", "第一章的燈都亮了。它們會替你掙錢。",
    "All lamps of the first chapter burn. They earn for you now." } },
  { id = 8002, spot = "rest",
    text = { "离开多久，都记在这里。", "離開多久，都記在這裡。", "However long you are away, it is counted here." } },
  { id = 8005, spot = "work",
    text = { "挣多少，看你清得多快。", "掙多少，看你清得多快。", "How much depends on how fast you clear the road." } },
  { id = 8007, spot = "firstOfList", text = { "计时一分钟，定下这段路的收入。", "計時一分鐘，定下這段路的收入。",
    "One minute against the clock settles what this stretch earns." } },
}
