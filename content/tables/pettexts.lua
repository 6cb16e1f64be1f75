-- Pets: who comes along, how they grow, and where they are found.

-- Places beside the hero.
Texts {
  { 100195, "主战", "主戰", "Fighter" },
  { 100196, "助战一", "助戰一", "First helper" },
  { 100197, "助战二", "助戰二", "Second helper" },
  { 100199, "空位", "空位", "Empty" },
  { 10905, "给予加成 {0}", "給予加成 {0}", "Giving a bonus: {0}" },
  { 10906, "其他 {0}", "其他 {0}", "Others: {0}" },
  { 100200, "英雄获得", "英雄獲得", "For your hero —" },  -- attributes follow
  { 100203, "继承英雄{0}", "繼承英雄{0}", "From your hero —{0}" },  -- attributes, each after a blank
  { 100204, "给予英雄{0}", "給予英雄{0}", "For your hero —{0}" },
  { 100272, "同一种宠物只能上阵一只。", "同一種寵物只能上陣一隻。", "Only one of a kind can come along." },
}

-- Levels, stars, awakening and skins.
Texts {
  { 10923, "类型：{0}", "類型：{0}", "Type: {0}" },  -- one of the next two
  { 10918, "普通天赋", "普通天賦", "common talent" },
  { 10919, "特殊天赋", "特殊天賦", "rare talent" },
  { 100239, "{0}级", "{0}級", "Level {0}" },
  { 100228, "材料不足。", "材料不足。", "Not enough materials." },
  { 100229, "它长大了一点。", "牠長大了一點。", "It has grown a little." },
  { 100264, "它已经长足了。", "牠已經長足了。", "It is fully grown." },
  { 100206, "+{0}", "+{0}", "+{0}" },  -- what giving up a pet brings back
  { 100208, "+{0}", "+{0}", "+{0}" },  -- what making it young again brings back
  { 100205, "它正陪着你，先让它回家。", "牠正陪著你，先讓牠回家。", "It is with you right now. Let it go home first." },
  { 100207, "它还小呢。", "牠還小呢。", "It is still young." },
  { 100265, "钻石不足。", "鑽石不足。", "Not enough diamonds." },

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

  { 100191, "只有SSR和UR宠物才会觉醒。", "只有SSR和UR寵物才會覺醒。", "Only SSR and UR pets awaken." },
  { 100209, "已觉醒", "已覺醒", "Awake" },
  { 100210, "未觉醒", "未覺醒", "Asleep" },
  { 100211, "五星后可以觉醒（现在{0}星）", "五星後可以覺醒（現在{0}星）", "Awakens at five stars (now {0})" },
  { 100213, "觉醒{0}阶后生效", "覺醒{0}階後生效", "From awakening {0}" },
  { 100214, "技能提升：", "技能提升：", "Improved: " },
  { 100215, "新的天赋", "新的天賦", "A new talent" },
  { 100216, "天赋增加：", "天賦增加：", "More talents: " },
  { 100217, "共{0}个。", "共{0}個。", "{0} in all. " },
  { 100218, "英雄也会受益：", "英雄也會受益：", "For your hero —" },
  { 100232, "它已经完全醒了。", "牠已經完全醒了。", "It is wide awake." },
  { 100233, "晨露不足。", "晨露不足。", "Not enough morning dew." },
  { 100234, "它想起了一点什么。", "牠想起了一點什麼。", "Something has come back to it." },
  { 100223, "觉醒{0}阶后解锁", "覺醒{0}階後解鎖", "From awakening {0}" },
  { 100235, "换了一身毛。", "換了一身毛。", "It wears another coat." },
}

-- Talents and how they are combed out.
Texts {
  { 100198, "五星的宠物才能洗练天赋。", "五星的寵物才能洗練天賦。", "Only pets of five stars can refine their talents." },
  { 100221, "至少留一个不锁。", "至少留一個不鎖。", "Leave at least one unlocked." },
  { 100222, "梳子不足。", "梳子不足。", "Not enough combs." },
  { 100230, "新天赋留下了。", "新天賦留下了。", "The new talents stay." },
  { 100260, "觉醒之后会有更多天赋。", "覺醒之後會有更多天賦。", "Awakening brings more talents." },
  { 100263, "最多{0}页天赋。", "最多{0}頁天賦。", "Talent pages: {0} at most" },
}

-- Finding new ones.
Texts {
  { 100224, "心愿：{0}", "心願：{0}", "Wish: {0}" },
  { 100225, "免费换一批（{0}）", "免費換一批（{0}）", "Free call ({0})" },
  { 10652, "再落空{0}批后必有", "再落空{0}批後必有", "Misses until sure: {0}" },
  { 10921, "概率 {0}", "機率 {0}", "Chance: {0}" },
  { 100231, "它加入了，在家里等你。", "牠加入了，在家裡等你。", "It has joined you and waits at home." },
  { 100226, "还没见过", "還沒見過", "Not met yet" },
  { 100236, "还差几位没到。", "還差幾位沒到。", "Some of them are still missing." },
  { 100262, "还差几位没到。", "還差幾位沒到。", "Some of them are still missing." },
  { 100237, "已经领过了。", "已經領過了。", "Already claimed." },
}

-- The pet page.
Texts {
  { 803000, "宠物", "寵物", "Pets" },
  { 803001, "招募", "招募", "Recruit" },
  { 803002, "图鉴", "圖鑑", "Book" },
  { 803003, "升级", "升級", "Level up" },
  { 803004, "升星", "升星", "Star up" },
  { 803005, "洗练", "洗練", "Refine" },
  { 803006, "觉醒", "覺醒", "Awaken" },
  { 803007, "毛色", "毛色", "Coats" },
  { 803008, "还没有宠物。到“招募”去看看吧。", "還沒有寵物。到「招募」去看看吧。", "No pets yet. Look under Recruit." },
  { 803009, "你的宠物", "你的寵物", "Your pets" },
  { 803010, "已上阵", "已上陣", "With you" },
  { 803011, "上阵", "上陣", "Take along" },
  { 803012, "替换", "替換", "Swap" },
  { 803013, "放生", "放生", "Set free" },
  { 803014, "重置", "重置", "Reset" },
  { 803015, "天赋", "天賦", "Talents" },
  { 803016, "升级成功", "升級成功", "Level Up" },
  { 803017, "每五级，有一个技能提升。", "每五級，有一個技能提升。", "Every fifth level improves a skill." },
  { 803018, "升星的宠物", "升星的寵物", "Star up" },
  { 803019, "材料", "材料", "Give away" },
  { 803020, "需要另一只同种、\n未上阵的宠物。", "需要另一隻同種、\n未上陣的寵物。", "Needs a second pet of this kind, resting at home." },
  { 803021, "每颗星开启或提升一个天赋。", "每顆星開啟或提升一個天賦。", "Every star opens or raises a talent." },
  { 803022, "选择材料", "選擇材料", "Choose a Pet" },
  { 803023, "材料宠物会离开，返还部分培养材料。", "材料寵物會離開，返還部分培養材料。", "That pet leaves, and part of what it cost comes back." },
  { 803024, "升星成功", "升星成功", "New Stars" },
  { 803025, "点一下，锁住想留的天赋", "點一下，鎖住想留的天賦", "Tap the talents to keep" },
  { 803026, "现在的", "現在的", "Now" },
  { 803027, "新的", "新的", "New" },
  { 803028, "保留原来的", "保留原來的", "Keep old" },
  { 803029, "换成新的", "換成新的", "Take new" },
  { 803030, "使用中", "使用中", "Worn" },
  { 803031, "换上", "換上", "Wear" },
  { 803032, "去觉醒", "去覺醒", "Go to Awaken" },
  { 803033, "它走了就不再回来。你会得到：", "牠走了就不再回來。你會得到：", "It will not come back. You receive:" },
  { 803034, "它回到1级，星级、天赋和觉醒不变。你会得到：", "牠回到1級，星級、天賦和覺醒不變。你會得到：",
    "It starts again at level 1 and keeps its stars, talents and awakenings. You receive:" },
  { 803035, "已招募", "已招募", "Recruited" },
  { 803036, "换一批", "換一批", "Call again" },
  { 803037, "招募概率", "招募機率", "Chances" },
  { 803038, "连续20批没有UR宠物，下一批必有一只。每第七批带有UR的招募里，会有你的心愿宠物。", "連續20批沒有UR寵物，下一批必有一隻。每第七批帶有UR的招募裡，會有你的心願寵物。",
    "After 20 calls without a UR pet, the next brings one. Every seventh call with a UR pet brings the one you wish "
      .. "for." },
  { 803039, "心愿宠物", "心願寵物", "Your Wish" },
  { 803040, "每第七批带有UR的招募里，必有它。随时可以免费更换。", "每第七批帶有UR的招募裡，必有牠。隨時可以免費更換。",
    "It comes with every seventh call that brings a UR pet. You can change your wish at any time." },
  { 803041, "选一只", "選一隻", "Choose one" },
  { 803042, "领取", "領取", "Claim" },
  { 803043, "已领取", "已領取", "Claimed" },
  { 803044, "主战宠物在英雄身边战斗，继承英雄的部分属性。助战位在50级和100级开启。助战宠物不参战，只有写明“英雄”的天赋生效。", "主戰寵物在英雄身邊戰鬥，繼承英雄的部分屬性。助戰位在50級和100級開啟。助戰寵物不參戰，只有寫明「英雄」的天賦生效。",
    "The fighter goes beside your hero and takes a share of their might. Places for helpers open at levels 50 and "
      .. "100. Helpers do not fight. Of their talents, only those that name the hero count." },
  { 803045, "加成", "加成", "Bonus" },
  { 803046, "每一种宠物里，上阵的或最好的那只给英雄加成。种类越多，加成越高。", "每一種寵物裡，上陣的或最好的那隻給英雄加成。種類越多，加成越高。",
    "One pet of each kind gives your hero its bonus: the one you take along, or else the best. More kinds give more." },
  { 803047, "培养", "培養", "Growth" },
  { 803048, "灵果提升等级，同种宠物提升星级。五星之后可以洗练天赋，SSR和UR宠物还能觉醒。", "靈果提升等級，同種寵物提升星級。五星之後可以洗練天賦，SSR和UR寵物還能覺醒。",
    "Berries bring levels, pets of the same kind bring stars. At five stars talents can be refined, and SSR and UR "
      .. "pets awaken." },
  { 803049, "特殊天赋", "特殊天賦", "Rare talents" },
  { 803050, "这种宠物没有特殊天赋。", "這種寵物沒有特殊天賦。", "This kind has none of its own." },
  { 803051, "普通天赋", "普通天賦", "Common talents" },
  { 803052, "新伙伴", "新夥伴", "A New Friend" },
  { 803053, "选一只心愿宠物", "選一隻心願寵物", "Wish for a pet" },
  { 803054, "点下面的一只，看看它的技能。", "點下面的一隻，看看牠的技能。", "Tap a pet below to see its skills." },
}
