-- The pages of the smelter and of the three books.

-- The smelter.
Texts {
  { 805400, "材料熔炼", "材料熔煉", "Smelt goods" },
  { 805401, "材料凝练", "材料凝練", "Buy goods" },
  { 805402, "地图熔炼", "地圖熔煉", "Smelt maps" },
  { 805403, "地图凝练", "地圖凝練", "Buy maps" },
  { 805404, "用不上的东西熔成灯油，\n灯油再换你缺的。", "用不上的東西熔成燈油，\n燈油再換你缺的。",
    "Smelt what you do not need into lamp oil, and trade the oil for what you lack." },
  { 805405, "熔炼", "熔煉", "Smelt" },
  { 805406, "共得", "共得", "Yield" },
  { 805407, "立即补货", "立即補貨", "Restock" },
  { 805408, "每天零点补满", "每天零點補滿", "Restocked every midnight" },
  { 805409, "一阶", "一階", "First grade" },
  { 805410, "二阶", "二階", "Second grade" },
  { 805411, "售罄", "售完", "Sold out" },
  { 805412, "凝练", "凝練", "Buy" },
  { 805413, "这里没有选中可熔炼的东西", "這裡沒有選中可熔煉的東西", "Nothing chosen to smelt" },
  { 805414, "什么都不缺。", "什麼都不缺。", "Nothing is missing." },
}

-- The books of equipment and of skills.
Texts {
  { 805420, "每片土地的首领都有自己的传说装备。\n收入一件，可领一次钻石。装备随时可以取回。",
    "每片土地的首領都有自己的傳說裝備。\n收入一件，可領一次鑽石。裝備隨時可以取回。",
    "The bosses of each land drop legends of their own. Add one to earn diamonds once. You can take it back at any time." },
  { 805421, "每学会一个技能，可领一次钻石。", "每學會一個技能，可領一次鑽石。", "Each new skill you learn pays diamonds once." },
  { 805422, "主动", "主動", "Active" },
  { 805423, "增益", "增益", "Halos" },
  { 805424, "辅助", "輔助", "Assists" },
  { 805425, "战斗技能", "戰鬥技能", "Fighting skills" },
  { 805426, "光环", "光環", "Halos" },
  { 805427, "诅咒", "詛咒", "Curses" },
  { 805428, "位移技能", "位移技能", "Dashes" },
  { 805429, "辅助技能", "輔助技能", "Assist skills" },
  { 805430, "未学会", "未學會", "Not learned" },
}

-- The book of monsters.
Texts {
  { 805440, "图鉴进度", "圖鑑進度", "Progress" },
  { 805441, "生效属性", "生效屬性", "Bonuses in use" },
  { 805442, "图鉴属性", "圖鑑屬性", "Bonuses" },
  { 805443, "全部升级", "全部升級", "Level up all" },
  { 805444, "升级", "升級", "Level up" },
  { 805445, "当前", "目前", "Now" },
  { 805446, "下一级", "下一級", "Next level" },
  { 805447, "出没地点", "出沒地點", "Where to find it" },
  { 805448, "已满级", "已滿級", "Highest level" },
  { 805449, "剩余点数", "剩餘點數", "Points left" },
  { 805450, "保存", "儲存", "Save" },
  { 805451, "每条生效的属性占用一点。路上每过两章，多得一点。", "每條生效的屬性佔用一點。路上每過兩章，多得一點。",
    "Each active bonus takes a point. You gain one every two chapters." },
  { 805452, "还没有升过级的怪物条目", "還沒有升過級的怪物條目", "Level up a monster in the Bestiary to unlock its bonus." },
  { 805453, "、", "、", ", " },  -- between the names of maps
  { 805454, "给这一页起个名字", "給這一頁起個名字", "Name of this page" },
}
