-- The words that stand on the hero's pages for good.

-- Equipment and attributes.
Texts {
  { 806200, "{0} Lv.{1}", "{0} Lv.{1}", "{0} Lv.{1}" },
  { 803900, "英雄", "英雄", "Hero" },
  { 803901, "天赋", "天賦", "Talents" },
  { 803902, "称号", "稱號", "Titles" },
  { 803903, "宠物", "寵物", "Pets" },
  { 803904, "换英雄", "換英雄", "Heroes" },
  { 803906, "技能", "技能", "Skills" },
  { 803907, "攻击", "攻擊", "Attack" },
  { 803908, "防御", "防禦", "Defence" },
  { 803909, "其他", "其他", "Other" },
}

-- Skills.
Texts {
  { 803920, "整组升一级", "整組升一級", "Level up this set" },
  { 803921, "整组突破", "整組突破", "Break through" },
  { 803922, "自动", "自動", "Auto" },
  { 803923, "技能详情", "技能詳情", "Skill" },
  { 803924, "升级", "升級", "Level up" },
  { 803925, "突破", "突破", "Break through" },
  { 803926, "回退", "回退", "Level down" },
  { 803927, "替换", "替換", "Replace" },
  { 803929, "辅助技能", "輔助技能", "Assist Skills" },
  { 803930, "放入", "放入", "Insert" },
  { 803931, "取下", "取下", "Remove" },
  { 803932, "使用中", "使用中", "In use" },
  { 803933, "75级及以前，没学会的辅助技能也能放入。", "75級及以前，沒學會的輔助技能也能放入。",
    "Up to level 75 you may use assists that you have not learned." },
  { 803934, "没有适合这个孔的辅助技能。", "沒有適合這個孔的輔助技能。", "No assist skill fits this socket." },
  { 803935, "穿上带技能的装备，技能就会出现在这里。", "穿上帶技能的裝備，技能就會出現在這裡。", "Wear a piece that carries a skill, and it shows here." },
  { 803936, "效果", "效果", "Effect" },
}

-- Talents.
Texts {
  { 803950, "重置", "重置", "Reset" },
  { 803951, "搜索效果", "搜尋效果", "Search effects" },
  { 803952, "学习", "學習", "Learn" },
  { 803953, "遗忘", "遺忘", "Forget" },
  { 803954, "重置天赋", "重置天賦", "Reset Talents" },
  { 803955, "忘掉这一页的全部天赋，点数全数返还。", "忘掉這一頁的全部天賦，點數全數返還。", "Forget every talent of this page. All points come back." },
  { 803956, "80级及以前免费。", "80級及以前免費。", "Free up to level 80." },
  { 803957, "看视频重置", "看影片重置", "Watch to reset" },
  { 803958, "英雄{0}级才能学习。", "英雄{0}級才能學習。", "Opens at level {0}." },
  { 803959, "先学会一个相连的天赋。", "先學會一個相連的天賦。", "Learn a talent next to it first." },
  { 803960, "没有点数了。路上每一章给一点。", "沒有點數了。路上每一章給一點。", "No points left. Each chapter of the road brings one." },
  { 803961, "已学会。别的天赋还靠着它。", "已學會。別的天賦還靠著它。", "Learned. Other talents rest on it." },
  { 803962, "已学会。", "已學會。", "Learned." },
  { 803963, "需要1点天赋点。", "需要1點天賦點。", "Takes one point." },
}

-- Heroes, skins and titles.
Texts {
  { 803980, "英雄名册", "英雄名冊", "Heroes" },
  { 803981, "出战", "出戰", "Take over" },
  { 803983, "创建", "建立", "Create" },
  { 803984, "起个名字", "取個名字", "Enter a name" },
  { 803985, "英雄与外观", "英雄與外觀", "Wardrobe" },
  { 803986, "购买", "購買", "Buy" },
  { 803987, "使用", "使用", "Use" },
  { 803988, "已拥有", "已擁有", "Yours" },
  { 803989, "外观", "外觀", "Skins" },
  { 803990, "佩戴", "佩戴", "Wear" },
  { 803991, "佩戴中", "佩戴中", "Worn" },
  { 803992, "未佩戴", "未佩戴", "Not worn" },
  { 803993, "火边坐不下更多英雄了。", "火邊坐不下更多英雄了。", "There is no room for another hero." },
  { 803994, "还没得到这个称号。", "還沒得到這個稱號。", "You have not earned this title yet." },
  { 803995, "出战中", "出戰中", "Fighting" },
  { 803996, "免费", "免費", "Free" },
  { 803997, "图鉴 第{0}页", "圖鑑 第{0}頁", "Bestiary {0}" },
}
