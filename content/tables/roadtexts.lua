-- On the road: fighting, the maps, the places beside the road, and what is earned while the player is away.

-- The battle screen.
Texts {
  { 10268, "落空", "落空", "Miss" },
  { 10507, "躲开", "躲開", "Dodged" },  -- a spell
  { 10263, "格挡", "格擋", "Blocked" },
  { 10264, "斩杀", "斬殺", "Slain" },
  { 10120, "站起来……", "站起來……", "Getting up…" },
  { 10320, "{0}", "{0}", "{0}" },  -- the name over a boss's life

  -- What the header says about the place.
  { 10055, "{0} {1}", "{0} {1}", "{0} {1}" },  -- a chapter's name and the number of a lamp
  { 10037, "第{0}章", "第{0}章", "Chapter {0}" },
  { 10071, "图中之地", "圖中之地", "Opened map" },
  { 10072, "路旁秘境", "路旁秘境", "Off the road" },
  { 10398, "歇脚的灯下", "歇腳的燈下", "By the lamp" },
  { 10221, "限时清剿", "限時清剿", "Against the clock" },
  { 10031, "+{0}", "+{0}", "+{0}" },  -- coins or experience for a monster
  { 10038, "地图 {0}级", "地圖 {0}級", "Map level {0}" },
  { 10039, "第{0}波", "第{0}波", "Wave {0}" },
  { 10167, "剩余 {0}", "剩餘 {0}", "Left: {0}" },
  { 10405, "本次击败 {0}", "本次擊敗 {0}", "This time: {0}" },
  { 10406, "最多击败 {0}", "最多擊敗 {0}", "Best: {0}" },
  { 10940, "挑战 {0}-{1}", "挑戰 {0}-{1}", "On to {0}-{1}" },
  { 10943, "路已点到头", "路已點到頭", "The road is lit" },
  -- Its rules, a line each.
  { 10119, "等级高于怪物：伤害提高{0}%", "等級高於怪物：傷害提高{0}%", "You outlevel the monsters: {0}% more damage" },
  { 10122, "这里的怪物太弱：掉落减少{0}%", "這裡的怪物太弱：掉落減少{0}%", "The monsters here are too weak for you: {0}% less loot" },
  { 100075, "掉落几率增加{0}%", "掉落機率增加{0}%", "{0}% better chance of loot" },
  { 100076, "掉落数量增加{0}%", "掉落數量增加{0}%", "{0}% more loot" },
  { 100155, "先清掉这里的怪物，灯才点得稳。", "先清掉這裡的怪物，燈才點得穩。", "Clear this stretch first. A lamp needs quiet." },
  { 100156, "所有的灯都亮着。", "所有的燈都亮著。", "Every lamp is burning." },
  { 100074, "离开这里，回到路上？", "離開這裡，回到路上？", "Leave this place and return to the road?" },

  -- A skill held down.
  { 10085, "冷却 {0}秒", "冷卻 {0}秒", "Cooldown: {0}s" },
  { 10086, "持续施放", "持續施放", "Keeps going" },
  { 10087, "占用{0}%魔力", "佔用{0}%魔力", "Reserves {0}% of your mana" },
  { 10088, "消耗魔力 {0}", "消耗魔力 {0}", "Costs {0} mana" },
  { 10089, "不耗魔力", "不耗魔力", "Costs no mana" },
  { 100040, "还没准备好。", "還沒準備好。", "Not ready yet." },
  { 100041, "魔力不足。", "魔力不足。", "Not enough mana." },
  { 100103, "现在用不了这个技能。", "現在用不了這個技能。", "This skill cannot be used now." },

  -- Fallen.
  { 10370, "还能站起来 {0} 次", "還能站起來 {0} 次", "Revives left: {0}" },
  { 10373, "今天还剩 {0} 次", "今天還剩 {0} 次", "Left today: {0}" },
  { 100050, "钻石不足，渡船夫不肯回头。", "鑽石不足，渡船夫不肯回頭。", "Not enough diamonds. The ferryman will not turn back." },

  -- Companions on the way.
  { 100140, "身边还没有宠物。", "身邊還沒有寵物。", "No pet walks with you yet." },
  { 100141, "{0}跟了上来。", "{0}跟了上來。", "{0} walks with you now." },
}

-- Chests on the way, and the stones that change them. {0} is the stone.
Texts {
  { 10227, "{0}：换一种品质", "{0}：換一種品質", "{0}: another quality" },
  { 10228, "{0}：换一种品质", "{0}：換一種品質", "{0}: another quality" },
  { 10229, "{0}：换一种品质", "{0}：換一種品質", "{0}: another quality" },
  { 10230, "{0}：换一种品质，里面的东西也跟着变", "{0}：換一種品質，裡面的東西也跟著變", "{0}: another quality, and other things inside" },
  { 10231, "{0}：变回白色", "{0}：變回白色", "{0}: back to white" },
  { 10232, "{0}：品质不变，词缀重来", "{0}：品質不變，詞綴重來", "{0}: keeps the quality and rerolls the affixes" },
}

-- Map items: opening, redrawing, fog.
Texts {
  { 10056, "展开后会有{0}条词缀。", "展開後會有{0}條詞綴。", "Affixes once it is opened: {0}" },
  { 10058, "选一张地图展开，才知道那里有什么。", "選一張地圖展開，才知道那裡有什麼。", "Choose a map and open it to see what waits there." },
  { 10171, "{0}：换一种品质", "{0}：換一種品質", "{0}: another quality" },
  { 10174, "{0}：品质不变，词缀重来", "{0}：品質不變，詞綴重來", "{0}: keeps the quality and rerolls the affixes" },
  { 10367, "{0}：引来浓雾。怪物更强，收获更多", "{0}：引來濃霧。怪物更強，收穫更多", "{0}: calls the fog. Stronger monsters, richer loot" },
  { 10181, "{0}不足，重画不了。", "{0}不足，重畫不了。", "Not enough to reroll it: {0}" },
  { 10368, "雾中的{0}", "霧中的{0}", "{0} in Fog" },
  { 10369, "雾中的{0} {1}", "霧中的{0} {1}", "{0} in Fog {1}" },  -- {1}: I to III
  { 100023, "手里没有这张地图。", "手裡沒有這張地圖。", "You do not have this map." },
  { 10070, "你就在这里。", "你就在這裡。", "You are here already." },
  { 100027, "灯还没有点到那里。", "燈還沒有點到那裡。", "The lamps have not reached that place yet." },
  { 100142, "雾不会再浓了。", "霧不會再濃了。", "The fog cannot grow any thicker." },
  { 100143, "无声沼以南没有雾。", "無聲沼以南沒有霧。", "There is no fog south of the Silent Mire." },
  { 400104, "点亮{0}-{1}后开启", "點亮{0}-{1}後開啟", "Light lamp {0}-{1} to open this" },
  { 100170, "那段路你还没走到。", "那段路你還沒走到。", "You have not come that far yet." },
}

-- Places beside the road.
Texts {
  { 10451, "第一程", "第一程", "First Stretch" },
  { 10452, "第二程", "第二程", "Second Stretch" },
  { 10453, "第三程", "第三程", "Third Stretch" },
  { 10059, "需要{0}。首领有时会掉落。", "需要{0}。首領有時會掉落。", "Needed: {0}. Bosses may drop one." },

  -- The Boss Grounds.
  { 10599, "今日最高伤害 {0}", "今日最高傷害 {0}", "Best damage today: {0}" },
  { 10948, "今日最多宝箱 {0}", "今日最多寶箱 {0}", "Most chests today: {0}" },
  { 10600, "免费 {0} 次", "免費 {0} 次", "Free entries: {0}" },
  { 10601, "看视频加次数 {0}/{1}", "看影片加次數 {0}/{1}", "Extra entry {0}/{1}" },
  { 100188, "{0}不足。", "{0}不足。", "Not enough: {0}" },
  { 100189, "今天先亲手打一场。", "今天先親手打一場。", "Fight it yourself once today." },

  -- The Endless Stair.
  { 10204, "第{0}阶", "第{0}階", "Step {0}" },
  { 10205, "第{0}阶", "第{0}階", "Step {0}" },
  { 10206, "第{0}阶", "第{0}階", "Step {0}" },
  { 10207, "尚未登上", "尚未登上", "Not climbed yet" },
  { 10208, "用时 {0}:{1}:{2}", "用時 {0}:{1}:{2}", "Time: {0}:{1}:{2}" },
  { 10210, "今天还能试 {0} 次，登上新的一阶不算", "今天還能試 {0} 次，登上新的一階不算",
    "Tries left today: {0} (new steps won are free)" },
  { 10371, "看一段视频，今天多试{0}次？", "看一段影片，今天多試{0}次？", "Watch a video for {0} more tries today?" },
  { 100071, "今天的扫荡次数用完了。", "今天的掃蕩次數用完了。", "No sweeps left today." },
  { 100072, "今天的次数用完了。", "今天的次數用完了。", "No tries left today." },
  { 100145, "先登上第一阶。", "先登上第一階。", "Climb the first step before you sweep it." },
}

-- Hosting: maps and places that the hero clears by himself.
Texts {
  -- While the player is away.
  { 10330, "地图等级偏低，收获会减少。", "地圖等級偏低，收穫會減少。", "This map is below your level. You will find less." },
  { 10335, "地图等级太低，收获会少很多。", "地圖等級太低，收穫會少很多。", "This map is far below your level. You will find much less." },
  { 10331, "还需 {0}", "還需 {0}", "Done in {0}" },
  { 10332, "共需 {0} 分钟", "共需 {0} 分鐘", "Takes {0} min" },
  { 10333, "托管还剩 {0} 分钟", "託管還剩 {0} 分鐘", "Autoplay left: {0} min" },
  { 10334, "每张 {0} 分钟", "每張 {0} 分鐘", "{0} min each" },
  { 10340, "正在清剿", "正在清剿", "Clearing" },  -- dots follow
  { 10360, "拥有 {0}", "擁有 {0}", "Owned: {0}" },
  { 100122, "（已放入{0}张）", "（已放入{0}張）", " ({0} added)" },
  { 100119, "英雄还在路上，先等一等。", "英雄還在路上，先等一等。", "Your hero is still on the way." },
  { 100120, "先收下带回来的东西。", "先收下帶回來的東西。", "First take what was brought back." },
  { 100121, "时间不够了，每天20点重新计算。", "時間不夠了，每天20點重新計算。", "Not enough time left. It comes back at 20:00." },
  { 100123, "你没有那么多张。", "你沒有那麼多張。", "You do not have that many." },
  { 100126, "英雄已经回来了。", "英雄已經回來了。", "Your hero is back already." },
  { 100127, "先放入一张地图。", "先放入一張地圖。", "Add a map first." },
  { 100128, "已放入 {0}", "已放入 {0}", "Added: {0}" },
  -- While he plays.
  { 100137, "先放入一张地图。", "先放入一張地圖。", "Add a map first." },
  { 100138, "地图用完了，托管结束。", "地圖用完了，託管結束。", "No maps left. Autoplay is over." },
  { 100134, "英雄正在自己走。要接手，先结束托管。", "英雄正在自己走。要接手，先結束託管。", "Autoplay is on. Stop it to take over." },
  { 10446, "今天还剩 {0} 次", "今天還剩 {0} 次", "Left today: {0}" },
  { 10447, "{0} {1}级", "{0} {1}級", "{0}, level {1}" },
  { 100168, "今天的托管次数用完了。", "今天的託管次數用完了。", "No autoplay runs left today." },
  { 100169, "进门的凭证用完了。", "進門的憑證用完了。", "You have no pass for this place." },
}

-- What the lit road earned while the player was away.
Texts {
  { 10393, "第{0}章 {1}", "第{0}章 {1}", "{0}. {1}" },
  { 10396, "每分钟击败 {0}", "每分鐘擊敗 {0}", "{0} kills a minute" },
  { 10400, "每分钟击败 {0}", "每分鐘擊敗 {0}", "{0} kills a minute" },
  { 10394, "每只 {0}，每小时 {1}", "每隻 {0}，每小時 {1}", "{0} each, {1} an hour" },  -- experience
  { 10395, "每只 {0}，每小时 {1}", "每隻 {0}，每小時 {1}", "{0} each, {1} an hour" },  -- coins
  { 10399, "{0}/小时", "{0}/小時", "{0} an hour" },
  { 10397, "攒了{0}，最多计{1}", "攢了{0}，最多計{1}", "Gathered for {0} (limit {1})" },
  { 10421, "烛光卡：收益增加10%", "燭光卡：收益增加10%", "Candle card: 10% more" },
  { 10422, "提灯卡：收益增加20%", "提燈卡：收益增加20%", "Lantern card: 20% more" },
  { 10423, "烽火卡：收益增加50%", "烽火卡：收益增加50%", "Beacon card: 50% more" },
  { 10424, "长明卡：收益增加100%", "長明卡：收益增加100%", "Everlight card: twice as much" },
  { 10425, "持有灯卡，收益更多", "持有燈卡，收益更多", "A lamp card earns more" },
  { 100017, "不能再长了，剩下的时间留给睡觉。", "不能再長了，剩下的時間留給睡覺。", "No longer than that. The rest is for sleeping." },
  { 100085, "这里正在计时。", "這裡正在計時。", "The clock is running here." },
  -- The same at once, for diamonds or a video.
  { 10401, "{0}/小时", "{0}/小時", "{0} an hour" },
  { 10402, "{0}/小时", "{0}/小時", "{0} an hour" },
  { 10404, "今天还剩 {0} 次", "今天還剩 {0} 次", "Left today: {0}" },
  { 100154, "今天的次数用完了。", "今天的次數用完了。", "None left today." },
}
