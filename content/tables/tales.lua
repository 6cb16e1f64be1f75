-- What is told: the tasks along the road, who says what, and a line for every wait.

-- A dialogue is a chain of lines. Returns the first row.
local OLD_MAN = { name = { "灯下老人", "燈下老人", "The Old Man under the Lamp" }, picture = 11700035 }
local SHALI = { name = { "莎莉", "莎莉", "Shali" }, picture = 11700034 }
local ME = { name = { "我", "我", "You" }, picture = 98301 }  -- the player: on the right, with the picture of his hero
local function talk(first, lines)
  for i, line in ipairs(lines) do
    local who, text = line.who, line.says
    Story { id = first + i - 1, name = who.name, image = who.picture,
      image_vect = who == ME and "170;340" or "-170;340",
      desc = text, next_id = i < #lines and first + i or nil }
  end
  return first
end

-- What the two of them say when they are met on an opened map. One line is picked.
for i, text in ipairs {
  { "坐吧。灯下的地方，够两个人。", "坐吧。燈下的地方，夠兩個人。", "Sit down. There is room for two under a lamp." },
  { "你点的灯，我从山上数过。少一盏我都睡不着。", "你點的燈，我從山上數過。少一盞我都睡不著。",
    "I count your lamps from up the hill. One missing, and I cannot sleep." },
  { "还站着？那就好。", "還站著？那就好。", "Still on your feet? Good." },
  { "别问我多大。问这盏灯。", "別問我多大。問這盞燈。", "Do not ask how old I am. Ask the lamp." },
  { "我守过更长的夜。那时还没有你。", "我守過更長的夜。那時還沒有你。", "I have kept longer nights than this one. You were not there yet." },
} do talk(2000 + i, { { who = OLD_MAN, says = text } }) end
for i, text in ipairs {
  { "都是好东西。从哪来的？从别处来的。", "都是好東西。從哪來的？從別處來的。", "All good wares. From where? From elsewhere." },
  { "今天不还价。明天也不还。", "今天不還價。明天也不還。", "No haggling today. None tomorrow either." },
  { "轮子坏了，所以便宜。轮子好了，就是路费。", "輪子壞了，所以便宜。輪子好了，就是路費。",
    "Cheap, because a wheel is broken. Once it is mended, there is the fare." },
  { "拿着吧。上一个主人用不着了。", "拿著吧。上一個主人用不著了。", "Take it. The last owner has no more use for it." },
} do talk(2005 + i, { { who = SHALI, says = text } }) end

-- Tasks: one at a time, in this order.
local TO_DEFEAT, TO_BRING, TO_REACH = 2, 4, 9
local function reach(map) return { type = TO_REACH, id = map } end
local function defeat(land, body, count) return { type = TO_DEFEAT, id = MonsterOf(land, body), count = count } end
local function bring(item, count) return { type = TO_BRING, id = item, count = count, is_sub = true } end

local THIRTEENTH_STONE = 800007  -- an owl
local BEHIND_THE_LAST_LAMP = 132011
local tasks = {
  { name = { "篱外的泥", "籬外的泥", "Mud by the Hedge" },
    desc = { "路上的泥坑会动了。让它们安静下来。", "路上的泥坑會動了。讓它們安靜下來。", "The puddles on the road have begun to move. Quieten them." },
    counted = defeat(1, 1, 20), reward = { { WHETSTONE, 10 }, { DIAMONDS, 10 } },
    opening = { { who = OLD_MAN, says = { "灯灭的那晚，我听见有人在数数。", "燈滅的那晚，我聽見有人在數數。",
      "The night the lamps went out, I heard someone counting." } },
        { who = ME, says = { "数到几？", "數到幾？", "How far?" } },
      { who = OLD_MAN, says = { "数到你。", "數到你。", "To you." } } },
    closing = { { who = OLD_MAN,
      says = { "靴子脏了，说明路还在。", "靴子髒了，說明路還在。", "Muddy boots. So the road is still there." } } } },
  { name = { "偷灯的人", "偷燈的人", "Who Steals Lamps" },
    desc = { "有人把路灯整盏扛走。找到他们。", "有人把路燈整盞扛走。找到他們。", "Someone carries off whole lamps. Find them." },
    counted = defeat(1, 3, 30), reward = { { INK, 15 }, { COINS.m30, 1 } },
    opening = { { who = SHALI, says = { "灯？我不收灯。谁会买一盏不亮的灯？", "燈？我不收燈。誰會買一盞不亮的燈？",
      "Lamps? I do not buy lamps. Who wants one that does not burn?" } } },
    closing = { { who = SHALI, says = { "好吧，收过一盏。赚的归你。", "好吧，收過一盞。賺的歸你。",
      "All right, I bought one. Take what I made on it." } } } },
  { name = { "第十盏灯", "第十盞燈", "The Tenth Lamp" },
    desc = { "点亮篱外的最后一盏灯，然后走进老林。", "點亮籬外的最後一盞燈，然後走進老林。",
    "Light the last lamp Beyond the Hedge, then walk into the Old Wood." },
    counted = reach(112001), reward = { { DIAMONDS, 30 }, { WHISTLE, 3 } },
    opening = { { who = OLD_MAN,
      says = { "十盏灯，就看得见回家的路了。", "十盞燈，就看得見回家的路了。", "Ten lamps, and you can see the way home." } } },
    closing = { { who = OLD_MAN, says = { "有只狐狸跟了你一路。别回头，它会害羞。", "有隻狐狸跟了你一路。別回頭，牠會害羞。",
      "A fox has followed you all the way. Do not look round, it is shy." } } }, fields = { get_pet = 800001 } },
  { name = { "磨盘的声音", "磨盤的聲音", "The Sound of a Millstone" },
    desc = { "磨坊主不见了，磨盘还在走。它守着林下每章的第十盏灯，和那里展开的每张地图。",
      "磨坊主不見了，磨盤還在走。它守著林下每章的第十盞燈，和那裡展開的每張地圖。",
      "The miller is gone, and his millstone walks. It keeps every tenth lamp of the Holt, and every map opened there." },
    counted = defeat(1, 9, 3), reward = { { 210009, 5 }, { COINS.h1, 1 } },
    opening = { { who = OLD_MAN, says = { "它找的是主人。只是忘了主人长什么样。", "它找的是主人。只是忘了主人長什麼樣。",
      "It is looking for its master. It has only forgotten what he looks like." } } },
    closing = { { who = ME, says = { "磨盘底下有一只鞋。", "磨盤底下有一隻鞋。", "There was a shoe under the stone." } },
      { who = OLD_MAN, says = { "那就别告诉村里人。", "那就別告訴村裡人。", "Then do not tell the village." } } } },
  { name = { "给守夜人带的话", "給守夜人帶的話", "Word for the Watch" },
    desc = { "到黑潭去。老人说，那里的守夜小屋还亮过一次。", "到黑潭去。老人說，那裡的守夜小屋還亮過一次。",
    "Go to the Tarn. The old man says the watch hut there was lit once more." },
    counted = reach(116001), reward = { { DIAMONDS, 60 }, { DEW, 1 } },
    opening = { { who = OLD_MAN, says = { "过了断桥，灯光会变短。走近一点看路。", "過了斷橋，燈光會變短。走近一點看路。",
      "Beyond the broken bridge the light grows shorter. Keep close to the road." } } },
    closing = { { who = OLD_MAN, says = { "你听见钟了？别数它敲了几下。", "你聽見鐘了？別數它敲了幾下。",
      "You heard the bell? Do not count the strokes." } } } },
  { name = { "沉下去的钟", "沉下去的鐘", "The Drowned Bell" },
    desc = { "有人在水底敲钟。他守着黑潭每章的第十盏灯，和那里展开的每张地图。",
      "有人在水底敲鐘。他守著黑潭每章的第十盞燈，和那裡展開的每張地圖。",
      "Someone rings a bell under the lake. He keeps every tenth lamp of the Tarn, and every map opened there." },
    counted = defeat(2, 9, 5), reward = { { 210013, 5 }, { COINS.h2, 1 } },
    opening = { { who = SHALI, says = { "那口钟我出过价。他说不卖，卖了就没人知道时间。", "那口鐘我出過價。他說不賣，賣了就沒人知道時間。",
      "I made an offer for that bell. He will not sell. Nobody would know the time." } } },
    closing = { { who = ME, says = { "他一直在敲同一个时辰。", "他一直在敲同一個時辰。", "He keeps ringing the same hour." } },
      { who = SHALI, says = { "灯灭的那个。", "燈滅的那個。", "The one when the lamps went out." } } } },
  { name = { "高沼的火", "高沼的火", "Fire on the Moor" },
    desc = { "泥炭在地下烧了很久。上去看看。", "泥炭在地下燒了很久。上去看看。", "The peat has burnt underground for a long time. Go up and see." },
    counted = reach(121001), reward = { { DIAMONDS, 100 }, { COMB, 10 } },
    opening = { { who = OLD_MAN, says = { "往上走。影子会重一些，是正常的。", "往上走。影子會重一些，是正常的。",
      "Upwards. Your shadow will grow heavier. That is normal." } } },
    closing = { { who = OLD_MAN,
      says = { "从这里开始，数过的东西要再数一遍。", "從這裡開始，數過的東西要再數一遍。", "From here on, count everything twice." } },
      { who = ME, says = { "有一块石头跟着我。", "有一塊石頭跟著我。", "One of the stones is following me." } },
      { who = OLD_MAN, says = { "第十三块。别数它，它会不自在。", "第十三塊。別數它，它會不自在。",
        "The thirteenth. Do not count it, it is touchy about that." } } }, fields = { npc_follow = THIRTEENTH_STONE } },
  { name = { "立石之王", "立石之王", "King of the Standing Stones" },
    desc = { "他不许任何一块石头坐下。他守着第11到16章的第十盏灯，和那里展开的每张地图。",
      "他不許任何一塊石頭坐下。他守著第11到16章的第十盞燈，和那裡展開的每張地圖。",
      "He allows no stone to sit down. He keeps the tenth lamps of chapters 11 to 16, and every map opened there." },
    counted = defeat(3, 9, 5), reward = { { 210015, 5 }, { COINS.h4, 1 } },
    opening = { { who = OLD_MAN, says = { "他站得太久，以为站着就是活着。", "他站得太久，以為站著就是活著。",
      "He has stood for so long that he takes it for living." } } },
    closing = { { who = ME,
      says = { "他倒下以后，其余的石头都坐下了。", "他倒下以後，其餘的石頭都坐下了。", "When he fell, all the others sat down." } },
      { who = OLD_MAN, says = { "第十三块也回家了。它本来就是只鸮。", "第十三塊也回家了。牠本來就是隻鴞。",
        "The thirteenth has gone home too. It was an owl all along." } } }, fields = { npc_leave = THIRTEENTH_STONE } },
  { name = { "雪线", "雪線", "The Snowline" }, desc = { "最后一棵树上有一张名单。找到你自己的名字。", "最後一棵樹上有一張名單。找到你自己的名字。",
    "There is a roll nailed to the last tree. Find your own name on it." },
    counted = reach(127001), reward = { { DIAMONDS, 150 }, { DEW, 5 } },
    opening = { { who = OLD_MAN, says = { "名单上有两百二十个名字。一盏灯一个。", "名單上有兩百二十個名字。一盞燈一個。",
      "Two hundred and twenty names. One for each lamp." } } },
    closing = { { who = ME, says = { "最后一个名字是空的。", "最後一個名字是空的。", "The last line is empty." } },
      { who = OLD_MAN, says = { "我的字不好看。", "我的字不好看。", "My writing is not much to look at." } } } },
  { name = { "长夜", "長夜", "The Long Night" }, desc = { "去母灯那里。有人在等你把它吹灭，或者点亮。", "去母燈那裡。有人在等你把它吹滅，或者點亮。",
    "Go to the Mother Lamp. Someone waits for you to blow it out, or to light it." },
    counted = reach(BEHIND_THE_LAST_LAMP), reward = { { DIAMONDS, 500 }, { 410011, 1 } },
    opening = { { who = OLD_MAN, says = { "是我吹灭的。从上到下，一盏一盏。", "是我吹滅的。從上到下，一盞一盞。",
      "It was I who blew them out. From the top down, one by one." } },
        { who = ME, says = { "为什么？", "為什麼？", "Why?" } },
      { who = OLD_MAN, says = { "天亮了，孩子。灯该灭了。后来天又黑了，我没力气再爬一次。", "天亮了，孩子。燈該滅了。後來天又黑了，我沒力氣再爬一次。",
      "It was morning, child. One puts out the lamps in the morning. Then it grew dark again, and I had no strength "
        .. "for the hill." } } },
    closing = { { who = OLD_MAN, says = { "亮着好。我下山的时候，看得见路了。", "亮著好。我下山的時候，看得見路了。",
      "Good, they burn. I shall see the way down." } } } },
}
for number, task in ipairs(tasks) do
  Task(With(task.fields or {}, {
    id = number, name = task.name, desc = task.desc, type = 1, task_type = task.counted.type, condition = task.counted,
    reward = RewardParts(task.reward),
    begin_dialog_id = talk(100 * number + 1, task.opening), end_dialog_id = talk(100 * number + 51, task.closing),
    next_task_id = number < #tasks and number + 1 or nil,
  }))
end

-- A line for every wait.
for id, text in ipairs {
  { "新路先计个时。你不在时，只有最赚的那段在挣钱。", "新路先計個時。你不在時，只有最賺的那段在掙錢。",
    "Time every stretch you light. While you are away, only the best-paying one earns." },
  { "打不过的首领，明天再打。路不会跑。", "打不過的首領，明天再打。路不會跑。",
    "A boss you cannot beat today is one for tomorrow. The road is not going anywhere." },
  { "先强化武器的栏位。换了武器，强化还在。", "先強化武器的欄位。換了武器，強化還在。",
    "Hone the weapon's slot first. It stays when the weapon goes." },
  { "技能孔只收同色的辅助技能。颜色不对，就染。", "技能孔只收同色的輔助技能。顏色不對，就染。",
    "A socket takes assists of its own colour. A dye stone changes its mind." },
  { "两颗宝石换一颗更亮的。没有人问另一颗去了哪里。", "兩顆寶石換一顆更亮的。沒有人問另一顆去了哪裡。",
    "Two gems make a brighter one. Nobody asks where the other went." },
  { "词缀好，数值差：用波纹石。词缀差：用混沌石。", "詞綴好，數值差：用波紋石。詞綴差：用混沌石。",
    "Good affixes, poor values: a ripple stone. Poor affixes: a chaos stone." },
  { "腐化石会给，也会拿。时沙能让它还回来。", "腐化石會給，也會拿。時沙能讓它還回來。", "A blight stone gives and takes. Hour sand makes it give back." },
  { "莎莉不在白色的地图上摆摊。太安全的地方没有生意。", "莎莉不在白色的地圖上擺攤。太安全的地方沒有生意。",
    "Shali never sets up on a white map. There is no trade where it is safe." },
  { "雾里的怪物更强，口袋也更鼓。", "霧裡的怪物更強，口袋也更鼓。", "In the fog monsters are stronger, and so are their pockets." },
  { "宠物不喂也不会走。喂了灵果，会长大。", "寵物不餵也不會走。餵了靈果，會長大。", "A pet stays without berries. With them it grows." },
  { "怪物图卡凑够了，图鉴里会多一行，你也会多一分力气。", "怪物圖卡湊夠了，圖鑑裡會多一行，你也會多一分力氣。",
    "Enough cards of a monster add a line to the Bestiary and some strength to you." },
  { "用不着的石头和地图，熔成灯油。莎莉认这个。", "用不著的石頭和地圖，熔成燈油。莎莉認這個。",
    "Smelt the stones and maps that you do not need. Shali takes lamp oil." },
  { "天赋选错了也没关系。八十级及以前，重置不要钱。", "天賦選錯了也沒關係。八十級及以前，重置不要錢。",
    "A wrong talent is no tragedy. Up to level 80 a reset is free." },
  { "过了断桥，抗性会变低。不是你的错。", "過了斷橋，抗性會變低。不是你的錯。", "Beyond the broken bridge your resistances sink. It is not your fault." },
  { "钟声响起时，不要应答。也不要数。", "鐘聲響起時，不要應答。也不要數。", "When the bell rings, do not answer. Do not count, either." },
  { "芦苇动了，不一定是风。", "蘆葦動了，不一定是風。", "When the reeds move, it need not be the wind." },
  { "渡船夫认的是回魂币。没有，钻石也行。", "渡船夫認的是回魂幣。沒有，鑽石也行。", "The ferryman wants his own coin. Failing that, diamonds will do." },
  { "立石圈有十二块石头。请不要再数了。", "立石圈有十二塊石頭。請不要再數了。", "There are twelve standing stones. Please do not count again." },
  { "回声先开口的时候，让它说完。", "回聲先開口的時候，讓它說完。", "When the echo speaks first, let it finish." },
  { "灯匠说：灯芯要留一寸，留给下一个人。", "燈匠說：燈芯要留一寸，留給下一個人。", "Leave an inch of wick, says the lampwright, for whoever comes next." },
  { "守夜的人不怕黑。黑怕他。", "守夜的人不怕黑。黑怕他。", "A watchman is not afraid of the dark. It is the other way round." },
  { "累了就睡。灯亮着呢。", "累了就睡。燈亮著呢。", "Sleep when you are tired. The lamps are lit." },
} do Loading { id = id, content = text } end
