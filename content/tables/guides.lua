-- The steps that show a new player around. A step leaves a hole in the dark over what it speaks of; a tap there does
-- what
-- the step says, and the next one follows.

-- The hole follows the widget that a page names for the step. Where it names none, the step's spot holds: the point it
-- hangs on, as a share of the screen, the distance from there, and how far above or below it the text stands.
local SPOTS = {
  challenge = { "0.5;0", "0;310", 250 },
  role = { "0.5;0", "-186;57", 250 }, skills = { "0.5;0", "-62;57", 250 }, battle = { "0.5;0", "62;57", 250 },
  weapon = { "0.5;0.5", "-270;-60", 250 }, firstOfList = { "0.5;0.5", "200;260", -250 },
  workOnIt = { "0.5;0", "-200;230", 250 }, firstStone = { "0.5;0", "-270;330", 250 },
  secondStone = { "0.5;0", "-160;330", 250 },
  thirdStone = { "0.5;0", "-50;330", 250 }, fourthStone = { "0.5;0", "60;330", 250 }, work = { "0.5;0", "0;150", 250 },
  secondTab = { "0.5;1", "100;-130", -250 }, firstTab = { "0.5;1", "-100;-130", -250 },
  close = { "1;1", "-60;-60", -250 },
  firstSocket = { "0.5;0.5", "-120;80", 250 }, secondSocket = { "0.5;0.5", "0;80", 250 },
  map = { "1;1", "-60;-122", -250 }, chapter = { "0.5;0.5", "-150;-300", 250 }, rest = { "1;0", "-65;310", 250 },
  middle = { "0.5;0.5", "0;0", 250 },
}

-- A chain by the number of its first step: { step, spot, text }.
local function chain(steps)
  for i, step in ipairs(steps) do
    local id, spot, text = step[1], SPOTS[step[2]], step[3]
    local x, y = spot[2]:match("(.+);(.+)")
    Texts { { 900000 + id, text[1], text[2], text[3] } }
    Guide {
      id = id, guide_content = 900000 + id, message_id = id + 2000, next_guide_id = steps[i + 1] and steps[i + 1][1],
      anchor = spot[1], button_vect = spot[2],
      content_vect = ("%d;%d"):format(spot[1]:match("^0.5") and 0 or x, y + spot[3]), x_y = "1;1",
    }
  end
end

-- Behind which lamp each begins.
GUIDE_BEHIND = { [111001] = 2001, [111005] = 4001, [111007] = 5001, [111009] = 5015, [111008] = 7001, [111010] = 8001,
  [112002] = 6001 }

chain {
  { 1001, "challenge", { "这一段清静了。去点亮下一盏灯。", "這一段清靜了。去點亮下一盞燈。", "It is quiet here now. Go and light the next lamp." } },
}
chain {
  { 2001, "role", { "路上捡到的东西，看看哪些用得上。", "路上撿到的東西，看看哪些用得上。", "You found things on the way. See what is of use." } },
  { 2002, "weapon", { "先看武器。", "先看武器。", "The weapon first." } },
  { 2003, "firstOfList", { "换上它。旧的那把也松了口气。", "換上它。舊的那把也鬆了口氣。", "Take this one. The old one is glad to rest." } },
}
chain {
  { 4001, "role", { "有些装备只是还没睡醒。", "有些裝備只是還沒睡醒。", "Some pieces are only half awake." } },
  { 4002, "weapon", { "拿起你的武器。", "拿起你的武器。", "Take up your weapon." } },
  { 4003, "workOnIt", { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { 4004, "firstStone", { "点化石换一种品质。颜色越好，词缀越多。", "點化石換一種品質。顏色越好，詞綴越多。",
    "A touchstone changes its quality. A better colour has more affixes." } },
  { 4005, "secondStone", { "混沌石留下品质，重来词缀。", "混沌石留下品質，重來詞綴。",
    "A chaos stone keeps the quality and brings new affixes." } },
  { 4006, "work", { "试一次。", "試一次。", "Try it once." } },
}
chain {
  { 5001, "role", { "武器决定你会哪一招。", "武器決定你會哪一招。", "What you can do depends on what you hold." } },
  { 5002, "weapon", { "拿起你的武器。", "拿起你的武器。", "Take up your weapon." } },
  { 5003, "workOnIt", { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { 5004, "secondTab", { "这里换技能。", "這裡換技能。", "Skills are changed here." } },
  { 5006, "secondSocket", { "就选这个。还没学会的，现在也能刻。", "就選這個。還沒學會的，現在也能刻。",
    "Take this one. For now you may engrave even what you have not learned." } },
  { 5007, "work", { "刻上去。", "刻上去。", "Engrave it." } },
  { 5008, "firstTab", { "现在给它开几个孔。", "現在給它開幾個孔。", "Now it needs some sockets." } },
  { 5009, "thirdStone", { "凿孔石决定有几个。", "鑿孔石決定有幾個。", "A socket stone decides how many." } },
  { 5010, "firstSocket", { "孔里放辅助技能，帮主技能一把。", "孔裡放輔助技能，幫主技能一把。", "Assist skills go in there and help the main one." } },
  { 5011, "work", { "凿开它。", "鑿開它。", "Cut them." } },
  { 5012, "fourthStone", { "染色石决定颜色。颜色对了才放得进去。", "染色石決定顏色。顏色對了才放得進去。",
    "A dye stone gives them their colours. A skill fits its own colour only." } },
  { 5013, "work", { "染上颜色。", "染上顏色。", "Dye them." } },
  { 5014, "close", { "好了，回去吧。", "好了，回去吧。", "That is all. Back to the road." } },
}
chain {
  { 5015, "skills", { "孔开好了，该放点东西进去。", "孔開好了，該放點東西進去。", "The sockets are cut. Time to put something in." } },
  { 5017, "firstSocket", { "第一个孔。", "第一個孔。", "The first socket." } },
  { 5018, "firstOfList", { "这个合适。", "這個合適。", "This one fits." } },
  { 5019, "secondSocket", { "第二个孔。", "第二個孔。", "The second socket." } },
  { 5020, "firstOfList", { "再来一个。现在这一招是三个人在用。", "再來一個。現在這一招是三個人在用。",
    "And another. Now three are at work in one blow." } },
}
chain {
  { 6001, "role", { "词缀不称心？重来就是。", "詞綴不稱心？重來就是。", "You do not like its affixes? Forge them anew." } },
  { 6002, "weapon", { "拿起你的武器。", "拿起你的武器。", "Take up your weapon." } },
  { 6003, "workOnIt", { "放到工作台上。", "放到工作檯上。", "Put it on the workbench." } },
  { 6004, "secondStone", { "选混沌石。想留下的词缀，先锁住。", "選混沌石。想留下的詞綴，先鎖住。",
    "Choose the chaos stone. Lock what you want to keep." } },
}
chain {
  { 7001, "battle", { "你捡到了一张地图。", "你撿到了一張地圖。", "You found a map." } },
  { 7002, "map", { "在这里展开它。", "在這裡展開它。", "Open it here." } },
  { 7003, "chapter", { "篱外。灯照不到的那些角落。", "籬外。燈照不到的那些角落。", "Beyond the Hedge, in the corners that no lamp reaches." } },
  { 7004, "firstStone", { "选这一张。", "選這一張。", "Take this one." } },
  { 7005, "work", { "展开它。", "展開它。", "Open it." } },
  { 7006, "middle", { "词缀说明那里有什么。越难走，收获越多。", "詞綴說明那裡有什麼。越難走，收穫越多。",
    "The affixes say what waits there. Harder ground, richer finds." } },
  { 7007, "firstStone", { "点化石能让地图换一种品质。", "點化石能讓地圖換一種品質。", "A touchstone changes the quality of a map as well." } },
  { 7008, "work", { "愿意的话，现在就试。", "願意的話，現在就試。", "Try it now if you like." } },
  { 7009, "middle", { "地图用过就没了。一次走到底。", "地圖用過就沒了。一次走到底。", "A map is gone once used. Walk it to the end." } },
  { 7010, "work", { "进去。", "進去。", "Go in." } },
}
chain {
  { 8001, "battle", { "第一章的灯都亮了。它们会替你挣钱。", "第一章的燈都亮了。它們會替你掙錢。",
    "All lamps of the first chapter burn. They earn for you now." } },
  { 8002, "rest", { "离开多久，都记在这里。", "離開多久，都記在這裡。", "However long you are away, it is counted here." } },
  { 8005, "work", { "挣多少，看你清得多快。", "掙多少，看你清得多快。", "How much depends on how fast you clear the road." } },
  { 8007, "firstOfList", { "计时一分钟，定下这段路的收入。", "計時一分鐘，定下這段路的收入。",
    "One minute against the clock settles what this stretch earns." } },
}
