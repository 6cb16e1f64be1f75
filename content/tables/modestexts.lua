-- The places beside the road, the town, and the page of the time away.

-- The picture of the places.
Texts {
  { 803300, "失落的古迹", "失落的古蹟", "Lost Ruins" },
  { 803301, "迷惘之塔", "迷惘之塔", "Tower of the Lost" },
  { 803302, "神祇之碑", "神祇之碑", "Gods' Monument" },
  { 803303, "首领之地", "首領之地", "Boss Grounds" },
  { 803304, "无尽之阶", "無盡之階", "Endless Stair" },
  { 803305, "远古之树", "遠古之樹", "Ancient Tree" },
  { 803306, "训练场", "訓練場", "Training Yard" },
  { 803307, "空心林", "空心林", "Hollow Grove" },
  { 803308, "红堡", "紅堡", "Crimson Castle" },
  { 803309, "离开这里，去别处？\n这一趟就此结束。", "離開這裡，去別處？\n這一趟就此結束。",
    "Leave this place for another?\nThis run ends here." },
}

-- A place that takes a ticket.
Texts {
  { 803320, "可能找到", "可能找到", "Possible loot" },
  { 803321, "这里的规矩", "這裡的規矩", "Local rules" },
  { 803322, "进入", "進入", "Enter" },
  { 803323, "托管", "託管", "Autoplay" },
  { 803324, "选一个夜晚", "選一個夜晚", "Choose a night" },
  { 803325, "和路上一样。", "和路上一樣。", "The same as on the road." },
  { 803326, "持有 {0}", "持有 {0}", "You have {0}" },
  { 803330, "挑战", "挑戰", "Fight" },
  { 803331, "快速挑战", "快速挑戰", "Quick fight" },
  { 803332, "宝箱里有", "寶箱裡有", "In its chests" },
}

-- The endless stair.
Texts {
  { 803340, "登阶记录", "登階記錄", "Best Times" },
  { 803341, "首次登上的奖励", "首次登上的獎勵", "For the first climb" },
  { 803342, "登阶", "登階", "Climb" },
  { 803343, "增加次数", "增加次數", "More tries" },
  { 803344, "先登上下面的台阶。", "先登上下面的台階。", "The steps below come first." },
  { 803345, "登上第一阶以后才能扫荡。", "登上第一階以後才能掃蕩。", "Climb the first step before you sweep." },
  { 803346, "前往", "前往", "Go" },
}

-- The time away.
Texts {
  { 803350, "灯下的收益", "燈下的收益", "Lamplight Earnings" },
  { 803351, "提高收益", "提高收益", "Earn more" },
  { 803352, "延长", "延長", "Extend" },
  { 803353, "铜币、经验+50%", "銅幣、經驗+50%", "Coins, EXP +50%" },
  { 803354, "还没攒下什么。过一会儿再来。", "還沒攢下什麼。過一會兒再來。",
    "Nothing has gathered yet.\nCome back in a while." },
}

-- The town.
Texts {
  { 803370, "本模块还在开发中，敬请期待！", "本模組還在開發中，敬請期待！", "The captain has no orders for you yet." },
  { 803371, "勇敢的冒险家", "勇敢的冒險家", "Brave Adventurer" },
  { 803372, "社区", "社群", "Forum" },
  { 803373, "公告", "公告", "News" },
  { 803374, "新人", "新人", "Starter" },
  { 803375, "活动", "活動", "Events" },
  { 803376, "战令", "戰令", "Orders" },
  { 803377, "特惠", "特惠", "Offers" },
  { 803380, "技能图鉴", "技能圖鑑", "Skill Book" },
  { 803381, "队长", "隊長", "Captain" },
  { 803382, "商店", "商店", "Shop" },
  { 803383, "宠物", "寵物", "Pets" },
  { 803384, "熔炼", "熔煉", "Smelter" },
  { 803385, "行商", "行商", "Pedlar" },
  { 803386, "怪物图鉴", "怪物圖鑑", "Bestiary" },
  { 803387, "装备图鉴", "裝備圖鑑", "Armoury" },
  { 803388, "裁缝", "裁縫", "Tailor" },
}
