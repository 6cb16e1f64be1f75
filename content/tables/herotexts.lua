-- Heroes, their skills, talents and titles.

-- Heroes and skins.
Texts {
  { 10040, "英雄属性", "英雄屬性", "Attributes" },
  { 10587, "天赋 第{0}页", "天賦 第{0}頁", "Talents {0}" },
  { 10586, "花{0}钻石，再添一个英雄的位置？", "花{0}鑽石，再添一個英雄的位置？", "Make room for another hero for {0} diamonds?" },
  { 100182, "炉边多了一把椅子。", "爐邊多了一把椅子。", "There is one more chair by the fire." },
  { 100183, "钻石不足。", "鑽石不足。", "Not enough diamonds." },
  { 100094, "钻石不足。", "鑽石不足。", "Not enough diamonds." },
  { 100097, "名字改好了。", "名字改好了。", "The name is changed." },
  { 100184, "先让这位英雄加入。", "先讓這位英雄加入。", "The hero has to join you first." },
  { 100185, "得到了“{0}”。", "得到了「{0}」。", "Yours now: {0}" },  -- a skin; a new hero comes with one
  { 100186, "钻石不足。", "鑽石不足。", "Not enough diamonds." },
  { 100187, "出战的英雄换上了“{0}”。", "出戰的英雄換上了「{0}」。", "Now worn in the fight: {0}" },
  { 10388, "拥有时", "擁有時", "While owned" },
  { 10389, "佩戴时", "佩戴時", "While worn" },
}

-- Skills. Damage comes as {0} a hit and {1} a second.
Texts {
  { 10006, "每击 {0}  每秒 {1}", "每擊 {0}  每秒 {1}", "{0} per hit, {1}/s" },
  { 10584, "每击 {0}  每秒 {1}", "每擊 {0}  每秒 {1}", "{0} per hit, {1}/s" },
  { 10013, "类型：{0}", "類型：{0}", "Type: {0}" },
  { 10182, "可辅助：{0}", "可輔助：{0}", "Supports: {0}" },
  { 10014, "不能辅助：{0}", "不能輔助：{0}", "Does not support: {0}" },
  { 10015, "下一级再加：\n{0}", "下一級再加：\n{0}", "The next level adds:\n{0}" },
  { 10016, "突破后再加：\n{0}", "突破後再加：\n{0}", "The breakthrough adds:\n{0}" },
  { 10017, "没有技能", "沒有技能", "No skill" },
  { 10279, "没有技能", "沒有技能", "No skill" },
  { 10090, "待突破", "待突破", "Capped" },
  { 10112, "尚未学会", "尚未學會", "Not learned yet" },
  { 10305, "（武器不合）", "（武器不合）", " (wrong weapon)" },
  { 100036, "学会了{0}。", "學會了{0}。", "Learned: {0}" },
  { 100034, "还没有学会这个技能。怪物会掉技能，首领掉得最多。", "還沒有學會這個技能。怪物會掉技能，首領掉得最多。",
    "You have not learned this skill yet. Monsters drop skills, bosses most of all." },
  { 100037, "还没有学会这个技能。怪物会掉技能，首领掉得最多。", "還沒有學會這個技能。怪物會掉技能，首領掉得最多。",
    "You have not learned this skill yet. Monsters drop skills, bosses most of all." },
  { 100080, "还没有学会这个技能。怪物会掉技能，首领掉得最多。", "還沒有學會這個技能。怪物會掉技能，首領掉得最多。",
    "You have not learned this skill yet. Monsters drop skills, bosses most of all." },
  { 100010, "{0}不足，升不了级。", "{0}不足，升不了級。", "Not enough to level up: {0}" },
  { 100007, "{0}不足，突破不了。", "{0}不足，突破不了。", "Not enough to break through: {0}" },
  { 100015, "技能等级不能超过英雄。", "技能等級不能超過英雄。", "A skill cannot outlevel its hero." },
  { 100009, "这些技能都和英雄一样高了。", "這些技能都和英雄一樣高了。", "These skills are as high as your hero." },
  { 100042, "技能要先学会，逢十级先突破，还要墨砚和铜币。", "技能要先學會，逢十級先突破，還要墨硯和銅幣。",
    "Only learned skills level up, for ink and coins, with a breakthrough at every tenth level." },
  { 100043, "技能每满十级，才能突破一次。", "技能每滿十級，才能突破一次。", "A skill breaks through at every tenth level." },
  { 100086, "把{0}回退一步？升级用掉的东西不退，突破用掉的同名技能会退。", "把{0}回退一步？升級用掉的東西不退，突破用掉的同名技能會退。",
    "Take {0} down one step? The cost of a level is lost; the copies spent on a breakthrough are returned." },
  { 100081, "已经是最低了。", "已經是最低了。", "It is as low as it can be." },
  { 100051, "{0}没有这么多技能孔。", "{0}沒有這麼多技能孔。", "This piece has fewer skill sockets: {0}" },
  { 100052, "{0}的技能孔不够，{1}没有生效。", "{0}的技能孔不夠，{1}沒有生效。", "{0} has too few sockets: {1} does nothing." },
  { 100053, "这里先要有一件装备。", "這裡先要有一件裝備。", "Wear something here first." },
}

-- Talents.
Texts {
  { 100133, "剩余点数 {0}", "剩餘點數 {0}", "Points left: {0}" },
  { 100135, "{0}不足。", "{0}不足。", "Not enough: {0}" },
  { 100136, "{0}", "{0}", "{0}" },  -- how many herbs to forget with, beside their picture
  { 100181, "换到第{0}页。", "換到第{0}頁。", "Turned to page {0}." },
}

-- Titles.
Texts {
  { 10337, "藏起来的称号", "藏起來的稱號", "A hidden title" },
  { 10338, "已到最高", "已到最高", "Highest level" },
  { 100129, "铜币不足。", "銅幣不足。", "Not enough coins." },
}
