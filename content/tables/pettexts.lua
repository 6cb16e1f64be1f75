-- Pets: who comes along, how they grow, and where they are found.

-- Places beside the hero.
Texts {
  { 100195, "主战", "主戰", "Fighter" },
  { 100196, "助战一", "助戰一", "First helper" },
  { 100197, "助战二", "助戰二", "Second helper" },
  { 100199, "空位", "空位", "Nobody yet" },
  { 10905, "出战 {0}", "出戰 {0}", "With you: {0}" },
  { 10906, "休息 {0}", "休息 {0}", "At home: {0}" },
  { 100200, "一起出战，英雄获得", "一起出戰，英雄獲得", "Together they give your hero" },  -- attributes follow
  { 100203, "继承英雄{0}", "繼承英雄{0}", "Takes from the hero{0}" },  -- attributes, each after a blank
  { 100204, "给予英雄{0}", "給予英雄{0}", "Gives the hero{0}" },
  { 100272, "同一种宠物只去一个。", "同一種寵物只去一個。", "Only one of a kind can come along." },
}

-- Levels, stars, awakening and skins.
Texts {
  { 10923, "类型：{0}", "類型：{0}", "Type: {0}" },  -- one of the next two
  { 10918, "普通天赋", "普通天賦", "common talent" },
  { 10919, "特殊天赋", "特殊天賦", "rare talent" },
  { 100239, "{0}级", "{0}級", "Level {0}" },
  { 100228, "材料不足。", "材料不足。", "Too few materials." },
  { 100229, "它长大了一点。", "牠長大了一點。", "It has grown a little." },
  { 100264, "它已经长足了。", "牠已經長足了。", "It is fully grown." },
  { 100206, "+{0}", "+{0}", "+{0}" },  -- what giving up a pet brings back
  { 100208, "+{0}", "+{0}", "+{0}" },  -- what making it young again brings back
  { 100205, "它正陪着你，先让它回家。", "牠正陪著你，先讓牠回家。", "It is with you right now. Let it go home first." },
  { 100207, "它还小呢。", "牠還小呢。", "It is still young." },
  { 100265, "钻石不足。", "鑽石不足。", "Too few diamonds." },

  { 100219, "又亮了一颗星。", "又亮了一顆星。", "Another star is lit." },
  { 100220, "它正陪着你，不能当材料。", "牠正陪著你，不能當材料。", "It is with you right now and cannot be given away." },
  { 100261, "星星都亮了。", "星星都亮了。", "All its stars are lit." },
  -- A warning before a pet worth keeping is given away: the first line, what it has, the last line.
  { 100266, "这只宠物不一般：", "這隻寵物不一般：", "This is no ordinary pet. It has" },
  { 100267, "· 已经{0}级", "· 已經{0}級", "· level {0}" },
  { 100268, "· 有{0}页天赋", "· 有{0}頁天賦", "· {0} pages of talents" },
  { 100269, "· 有{0}颗星", "· 有{0}顆星", "· {0} stars" },
  { 100270, "· 觉醒到{0}阶", "· 覺醒到{0}階", "· awakening {0}" },
  { 100271, "真的要把它当材料吗？", "真的要把牠當材料嗎？", "Give it away all the same?" },

  { 100191, "紫色以上的宠物才会觉醒。", "紫色以上的寵物才會覺醒。", "Only purple pets and better awaken." },
  { 100209, "已觉醒", "已覺醒", "Awake" },
  { 100210, "未觉醒", "未覺醒", "Asleep" },
  { 100211, "五星后可以觉醒（现在{0}星）", "五星後可以覺醒（現在{0}星）", "Awakens at five stars (now {0})" },
  { 100213, "觉醒{0}阶后生效", "覺醒{0}階後生效", "From awakening {0}" },
  { 100214, "技能提升：", "技能提升：", "The skill improves: " },
  { 100215, "新的天赋", "新的天賦", "A new talent" },
  { 100216, "天赋增加：", "天賦增加：", "More talents: " },
  { 100217, "共{0}个。", "共{0}個。", "{0} in all. " },
  { 100218, "英雄也会受益：", "英雄也會受益：", "And for your hero: " },
  { 100232, "它已经完全醒了。", "牠已經完全醒了。", "It is wide awake." },
  { 100233, "晨露不足。", "晨露不足。", "Too little morning dew." },
  { 100234, "它想起了一点什么。", "牠想起了一點什麼。", "Something has come back to it." },
  { 100223, "觉醒{0}阶后解锁", "覺醒{0}階後解鎖", "From awakening {0}" },
  { 100235, "换了一身毛。", "換了一身毛。", "It wears another coat." },
}

-- Talents and how they are combed out.
Texts {
  { 100198, "五星的宠物才能洗练天赋。", "五星的寵物才能洗練天賦。", "Only pets of five stars can change their talents." },
  { 100221, "至少留一个不锁。", "至少留一個不鎖。", "Leave at least one unlocked." },
  { 100222, "梳子不足。", "梳子不足。", "Too few combs." },
  { 100230, "新天赋留下了。", "新天賦留下了。", "The new talents stay." },
  { 100260, "觉醒之后会有更多天赋。", "覺醒之後會有更多天賦。", "Awakening brings more talents." },
  { 100263, "最多{0}页天赋。", "最多{0}頁天賦。", "Talent pages: {0} at most" },
}

-- Finding new ones.
Texts {
  { 100224, "必来：{0}", "必來：{0}", "Sure to come: {0}" },
  { 100225, "免费换一批（{0}）", "免費換一批（{0}）", "Others, free ({0})" },
  { 10652, "最多再换{0}批", "最多再換{0}批", "Within {0} calls" },
  { 10921, "机会 {0}", "機會 {0}", "Chance: {0}" },
  { 100231, "它跟你走了。", "牠跟你走了。", "It goes with you." },
  { 100226, "还没见过", "還沒見過", "Never seen" },
  { 100236, "还差几位没到。", "還差幾位沒到。", "Some of them are still missing." },
  { 100262, "还差几位没到。", "還差幾位沒到。", "Some of them are still missing." },
  { 100237, "已经领过了。", "已經領過了。", "Already taken." },
}
