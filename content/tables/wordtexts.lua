-- Words that many pages share: kinds, places, colours, numbers and times.
Texts {
  -- Kinds of things: tabs of the bag, then the line under an item's name.
  { 500, "全部", "全部", "All" },
  { 501, "装备", "裝備", "Gear" },
  { 502, "技能", "技能", "Skills" },
  { 503, "宝石", "寶石", "Gems" },
  { 504, "地图", "地圖", "Maps" },
  { 3001, "物品", "物品", "Item" },
  { 3002, "宝石", "寶石", "Gem" },
  { 3003, "技能", "技能", "Skill" },
  { 3004, "地图", "地圖", "Map" },

  -- Where equipment is worn.
  { 2001, "头部", "頭部", "Head" },
  { 2002, "身体", "身體", "Body" },
  { 2003, "双手", "雙手", "Hands" },
  { 2004, "腿部", "腿部", "Legs" },
  { 2005, "双脚", "雙腳", "Feet" },
  { 2007, "武器", "武器", "Weapon" },
  { 2009, "戒指", "戒指", "Ring" },
  { 2010, "项链", "項鍊", "Necklace" },
  { 2011, "全部", "全部", "All" },

  -- Colours of quality.
  { 10300, "白色", "白色", "White" },
  { 10295, "绿色", "綠色", "Green" },
  { 10296, "蓝色", "藍色", "Blue" },
  { 10297, "紫色", "紫色", "Purple" },
  { 10298, "橙色", "橙色", "Orange" },
  { 10299, "红色", "紅色", "Red" },
  -- The same of a map.
  { 10176, "白色", "白色", "White" },
  { 10177, "绿色", "綠色", "Green" },
  { 10178, "蓝色", "藍色", "Blue" },
  { 10179, "紫色", "紫色", "Purple" },
  { 10180, "橙色", "橙色", "Orange" },

  -- How hard a place beside the road is: eleven steps into the night.
  { 10184, "微暗", "微暗", "Dim" },
  { 10185, "黄昏", "黃昏", "Dusk" },
  { 10186, "入夜", "入夜", "Nightfall" },
  { 10187, "夜深", "夜深", "Late Night" },
  { 10188, "子夜", "子夜", "Midnight" },
  { 10351, "无月", "無月", "Moonless" },
  { 10189, "无星", "無星", "Starless" },
  { 10190, "漆黑", "漆黑", "Pitch-black" },
  { 10191, "无光", "無光", "Lightless" },
  { 10192, "长夜", "長夜", "Long Night" },
  { 10193, "永夜", "永夜", "Endless Night" },

  { 10676, "取消", "取消", "Cancel" },
  { 10838, "确定", "確定", "OK" },
  { 10265, "是", "是", "Yes" },
  { 10266, "否", "否", "No" },
  { 10024, "暂无", "暫無", "Nothing yet" },
  { 10110, "版本 {0}", "版本 {0}", "Version {0}" },

  -- Levels and counts.
  { 10054, "{0}级", "{0}級", "Level {0}" },
  { 10075, "{0}级", "{0}級", "Level {0}" },
  { 10076, "{0}级", "{0}級", "Lv.{0}" },
  { 10580, "{0}级", "{0}級", "Lv.{0}" },
  { 10026, "数量 {0}", "數量 {0}", "Count: {0}" },
  { 10065, "拥有 {0}", "擁有 {0}", "Owned: {0}" },
  { 10144, "×{0}", "×{0}", "×{0}" },  -- how many a composition gives
  { 10537, "已选 {0}", "已選 {0}", "{0} chosen" },
  { 10045, "{1}/{0}", "{1}/{0}", "{1}/{0}" },  -- {0} needed, {1} owned: enough
  -- and too few
  { 10046, "<color=#ff6a5a>{1}</color>/{0}", "<color=#ff6a5a>{1}</color>/{0}", "<color=#ff6a5a>{1}</color>/{0}" },

  -- Times. Hours and minutes come with two digits.
  { 10029, "{0}小时{1}分", "{0}小時{1}分", "{0}h {1}m" },
  { 10032, "{0}天{1}小时{2}分", "{0}天{1}小時{2}分", "{0}d {1}h {2}m" },
  { 10831, "{0}天{1}小时{2}分", "{0}天{1}小時{2}分", "{0}d {1}h {2}m" },
  { 10832, "{0}小时{1}分", "{0}小時{1}分", "{0}h {1}m" },
  { 10567, "剩余时间：{0}", "剩餘時間：{0}", "Time left: {0}" },
  { 10579, "不限", "不限", "no limit" },  -- the {0} of the line above
  { 10581, "还剩{0}天", "還剩{0}天", "Days left: {0}" },
  { 10582, "还剩{0:0.#}小时", "還剩{0:0.#}小時", "Hours left: {0:0.#}" },
  { 10583, "长期有效", "長期有效", "Always open" },
  { 10725, "第{0}天", "第{0}天", "Day {0}" },
  { 10073, "持续{0}分钟", "持續{0}分鐘", "Lasts {0} minutes" },

  -- What a tap is answered with all over the game.
  { 10005, "获得 {0}×{1}", "獲得 {0}×{1}", "Received {0} ×{1}" },
  { 100005, "门关着，里面没有人。", "門關著，裡面沒有人。", "Shut. Nobody is in." },  -- a place of the home picture that has no page
  { 806310, "新任务：{0}", "新任務：{0}", "New task: {0}" },
  { 806311, "{0}加入了。", "{0}加入了。", "{0} has joined you." },
  { 100018, "钻石不足，换不了。", "鑽石不足，換不了。", "Not enough diamonds for that." },
  { 100021, "铜币不足。", "銅幣不足。", "Not enough coins." },
  { 100022, "钻石不足。", "鑽石不足。", "Not enough diamonds." },
  { 100061, "付不起。", "付不起。", "You cannot pay for that." },
  { 100073, "尚未开启", "尚未開啟", "Not open yet" },
  { 100105, "已经领过了。", "已經領過了。", "Already claimed." },
  { 100108, "材料不足。", "材料不足。", "Not enough materials." },
  { 100117, "铜币不足。", "銅幣不足。", "Not enough coins." },
  { 100131, "新的一页已经备好。", "新的一頁已經備好。", "A new page is ready." },
  { 100144, "条件还没达到。", "條件還沒達到。", "Not earned yet." },
  { 100152, "今天的{0}已经拿满了。", "今天的{0}已經拿滿了。", "That is all for today: {0}" },
  { 100153, "零点过了，新的一天。", "零點過了，新的一天。", "Midnight has passed. A new day." },
  { 10356, "{0}不足。", "{0}不足。", "Not enough: {0}" },
  { 10357, "花{0}钻石添一页？", "花{0}鑽石添一頁？", "Add a page for {0} diamonds?" },
}
