-- The bag and what is done with its things: equipment, gems, stones, smelting, and the books of finds.

-- The bag and the warehouse.
Texts {
  { 10002, "品质：{0}", "品質：{0}", "Quality: {0}" },
  { 10270, "{0}/{1}", "{0}/{1}", "{0}/{1}" },  -- places taken, places
  { 10274, "查找：{0}", "搜尋：{0}", "Search: {0}" },
  { 100092, "请输入两到四个汉字。", "請輸入兩到四個漢字。", "Enter a word or two of a name." },
  { 10241, "部位", "部位", "Slot" },
  { 10269, "全部部位", "全部部位", "All slots" },
  -- Orders.
  { 10242, "按部位", "依部位", "By slot" },
  { 10243, "战力从低到高", "戰力由低到高", "Lowest power" },
  { 10244, "战力从高到低", "戰力由高到低", "Highest power" },
  { 10245, "品质从低到高", "品質由低到高", "Worst quality" },
  { 10246, "品质从高到低", "品質由高到低", "Best quality" },
  { 10247, "等级从低到高", "等級由低到高", "Lowest level" },
  { 10248, "等级从高到低", "等級由高到低", "Highest level" },
  { 100028, "这里不能再大了。", "這裡不能再大了。", "This cannot be expanded any further." },
  { 100087, "背包放不下了。", "背包放不下了。", "Your bag has too little room." },
  { 100088, "仓库满了。", "倉庫滿了。", "Your stash is full." },
  { 100102, "背包满了，换下来的没处放。", "背包滿了，換下來的沒處放。", "Your bag is full. There is no room for what you take off." },
  { 100100, "先解锁，再拆解。", "先解鎖，再拆解。", "Unlock it before you salvage it." },
  { 100104, "先选一件。", "先選一件。", "Choose one first." },
}

-- One thing, looked at.
Texts {
  { 10020, "{0}级可穿戴", "{0}級可穿戴", "Needs level {0}" },
  { 10021, "{0}级", "{0}級", "Level {0}" },
  { 10022, "{0}栏位强化 {1}级", "{0}欄位強化 {1}級", "{0} slot, level {1}" },
  { 10027, "每件的词缀都不同，在背包里查看。", "每件的詞綴都不同，在背包裡查看。", "Its affixes are its own. See them in your bag." },
  { 10752, "腐化 {0} 次", "腐化 {0} 次", "Blighted {0}×" },
  { 10304, "（共用）", "（共用）", " (shared)" },  -- worn by other heroes too
  { 10033, "空宝石孔", "空寶石孔", "Empty gem socket" },
  { 10034, "空宝石孔", "空寶石孔", "Empty gem socket" },
  { 10035, "空宝石孔", "空寶石孔", "Empty gem socket" },
  { 100008, "等级不够，还穿不了。", "等級不夠，還穿不了。", "Your level is too low to wear this." },
  { 100026, "等级不够，还穿不了。", "等級不夠，還穿不了。", "Your level is too low to wear this." },
  { 100024, "栏位等级不能超过英雄。", "欄位等級不能超過英雄。", "A slot cannot outlevel its hero." },
  { 100025, "{0}不足。", "{0}不足。", "Not enough: {0}" },
  { 100179, "强化成功。", "強化成功。", "The slot is stronger." },
}

-- Working on equipment. {0} is a stone, unless a line says otherwise.
Texts {
  { 10051, "{0}：换一种品质，随机词缀重来", "{0}：換一種品質，隨機詞綴重來", "{0}: rerolls the quality and the random affixes" },
  { 10052, "{0}：随机词缀重来，锁住的留下", "{0}：隨機詞綴重來，鎖住的留下", "{0}: rerolls the random affixes that are not locked" },
  { 10053, "{0}：词缀不变，数值重来", "{0}：詞綴不變，數值重來", "{0}: keeps the affixes and rerolls their values" },
  { 10116, "{0}：技能孔数量重来，孔里的技能取下", "{0}：技能孔數量重來，孔裡的技能取下",
    "{0}: rerolls the number of skill sockets, and empties them" },
  { 10133, "{0}：技能孔颜色重来，孔里的技能取下。选定的颜色齐了会先问", "{0}：技能孔顏色重來，孔裡的技能取下。選定的顏色齊了會先問",
    "{0}: empties the sockets and rerolls their colours. Asks before it loses those you chose" },
  { 10950, "{0}：换掉基础词缀或一条随机词缀，好坏难说", "{0}：換掉基礎詞綴或一條隨機詞綴，好壞難說",
    "{0}: swaps the base affix or a random one, for better or worse" },
  { 10509, "{0}：回到腐化之前", "{0}：回到腐化之前", "{0}: back to before the blight" },
  { 100004, "先选一块石头。", "先選一塊石頭。", "Choose a stone first." },
  { 10036, "{0}不足。", "{0}不足。", "Not enough: {0}" },
  { 10043, "锁不住那么多，{0}不足。", "鎖不住那麼多，{0}不足。", "You cannot lock that many. Not enough: {0}" },
  { 10049, "锁不住那么多，{0}不足。", "鎖不住那麼多，{0}不足。", "You cannot lock that many. Not enough: {0}" },
  { 10050, "锁不住那么多，{0}不足。", "鎖不住那麼多，{0}不足。", "You cannot lock that many. Not enough: {0}" },
  { 10042, "最多锁{0}条", "最多鎖{0}條", "Affixes you can lock: {0}" },
  { 10044, "这件装备最多锁{0}条。", "這件裝備最多鎖{0}條。", "Affixes you can lock on this piece: {0}" },
  { 100171, "腐化的东西，这块石头管不了。", "腐化的東西，這塊石頭管不了。", "This stone does nothing for a blighted piece." },
  { 100172, "已经腐化到底了。", "已經腐化到底了。", "It cannot be blighted any further." },
  { 100173, "它没有腐化过。", "它沒有腐化過。", "It has never been blighted." },
  { 100190, "紫色装备才能查找词缀。", "紫色裝備才能搜尋詞綴。", "Only purple pieces have this search." },
  -- Skill sockets: how many, which colours.
  { 10183, "任意", "任意", "Any" },
  { 100054, "现在有{0}个技能孔。", "現在有{0}個技能孔。", "Skill sockets now: {0}" },
  { 100055, "孔已经开满了。", "孔已經開滿了。", "It has all the sockets it can have." },
  { 100065, "它没有那么多孔。", "它沒有那麼多孔。", "It does not have that many sockets." },
  { 10126, "这件装备有白孔，任何技能都能放。染色会失去它。继续吗？", "這件裝備有白孔，任何技能都能放。染色會失去它。繼續嗎？",
    "A white socket takes any skill, and dyeing would lose it. Go on?" },
  { 10127, "已经是你要的颜色了。还要重新染吗？", "已經是你要的顏色了。還要重新染嗎？", "It has the colours you want. Dye it again?" },
  { 10128, "现在是 {0}", "現在是 {0}", "Now: {0}" },  -- the next four, joined by "-"
  { 10129, "红", "紅", "red" },
  { 10130, "绿", "綠", "green" },
  { 10131, "蓝", "藍", "blue" },
  { 10132, "白", "白", "white" },
  -- The main skill of a piece.
  { 10079, "头部、双手和腿部的装备没有技能。", "頭部、雙手和腿部的裝備沒有技能。", "Pieces for head, hands and legs carry no skill." },
  { 10080, "这件装备还没有技能。", "這件裝備還沒有技能。", "This piece has no skill yet." },
  { 10077, "没有能换的技能。", "沒有能換的技能。", "No skill to change to." },
  { 10301, "先拿起一件武器。", "先拿起一件武器。", "Take up a weapon first." },
  { 10302, "学会更多技能，或者换一件武器。", "學會更多技能，或者換一件武器。", "Learn more skills, or take up another weapon." },
  { 100038, "技能换好了。", "技能換好了。", "The skill is changed." },
  { 100039, "先选一个技能。", "先選一個技能。", "Choose a skill first." },
}

-- Gems, and what is made of smaller things.
Texts {
  { 10448, "合成宝石", "合成寶石", "Combine Gems" },
  { 10449, "合成碎片", "合成碎片", "Combine Chips" },
  { 10450, "合成材料", "合成材料", "Combine Materials" },
  { 10785, "英雄{0}级后可用", "英雄{0}級後可用", "Usable from level {0}" },
  { 100057, "铜币不足，合不成。", "銅幣不足，合不成。", "Not enough coins to combine them." },
}

-- Smelting, and what the lamp oil buys.
Texts {
  { 10538, "今天还剩 {0}", "今天還剩 {0}", "Left today: {0}" },
  { 10541, "{0}", "{0}", "{0}" },  -- what the thing is good for
  { 10542, "购买", "購買", "Buy" },
  { 10543, "购买地图", "購買地圖", "Buy the map" },
}

-- The book of equipment and the book of monsters.
Texts {
  { 100089, "背包里没有这件装备。", "背包裡沒有這件裝備。", "There is none in your bag." },
  { 10412, "尚未记录", "尚未記錄", "Not recorded yet" },
  -- a full entry, and a pet's place that needs a higher hero
  { 100238, "受等级所限，不能再进一步。", "受等級所限，不能再進一步。", "The level allows nothing further." },
  { 100166, "已经记下。", "已經記下。", "Noted down." },
  { 100167, "没有点数了。", "沒有點數了。", "No points left." },
  { 100180, "翻到“{0}”。", "翻到「{0}」。", "Turned to {0}" },
  { 100098, "名字要两到八个字，只能用汉字、字母和数字。", "名字要兩到八個字，只能用漢字、字母和數字。",
    "Two to eight Chinese characters, letters or digits, please." },
  { 10620, "新的一页", "新的一頁", "New page" },
}
