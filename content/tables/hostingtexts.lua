-- Words that stand on the world map, the pages of map items, and hosting.
Texts {
  -- The world map.
  { 804200, "地图", "地圖", "World Map" },
  { 804201, "林下", "林下", "The Holt" },
  { 804202, "黑潭", "黑潭", "The Tarn" },
  { 804203, "高地", "高地", "The Heights" },
  { 804204, "托管", "託管", "Autoplay" },

  -- A map item.
  { 804210, "展开地图", "展開地圖", "Open a Map" },
  { 804211, "展开", "展開", "Open" },
  { 804212, "点化", "點化", "Change" },
  { 804213, "重画", "重畫", "Reroll" },
  { 804214, "引雾", "引霧", "Call fog" },
  { 804215, "进入", "進入", "Enter" },

  -- The hosting page.
  { 804220, "离线托管", "離線託管", "While away" },
  { 804221, "在线托管", "線上託管", "While watching" },
  { 804222, "放入地图。游戏关着，英雄也会走完。", "放入地圖。遊戲關著，英雄也會走完。", "Your hero walks these maps even while the game is closed." },
  { 804223, "带回来的东西", "帶回來的東西", "Brought back" },
  { 804224, "英雄在路上。", "英雄在路上。", "Your hero is on the way." },
  { 804225, "加速", "加速", "Hurry" },
  { 804226, "出发", "出發", "Set out" },
  { 804227, "召回", "召回", "Call back" },
  { 804228, "收下", "收下", "Take" },
  { 804229, "要走的地图", "要走的地圖", "Maps to walk" },
  { 804230, "放入地图", "放入地圖", "Add maps" },
  { 804231, "全部取回", "全部取回", "Take back" },
  { 804232, "路上可用的物资", "路上可用的物資", "Supplies for the way" },
  { 804233, "增加", "增加", "More" },
  { 804234, "选择地图", "選擇地圖", "Choose Maps" },
  { 804235, "放入", "放入", "Add" },
  { 804236, "好了", "好了", "Done" },
  { 804237, "没有合适的地图。只能托管比你的路低几级的地图。", "沒有合適的地圖。只能託管比你的路低幾級的地圖。",
    "No map fits. Autoplay takes only maps a few levels below your road." },
  { 804238, "放入地图再出发，带回来的东西会放在这里。", "放入地圖再出發，帶回來的東西會放在這裡。",
    "Add maps above and set out.\nThe loot will wait here." },
  { 804239, "还没有地图。点下面的“放入地图”。", "還沒有地圖。點下面的「放入地圖」。",
    "No maps yet. Add some with the button below." },
  { 804240, "重画难缠的词缀", "重畫難纏的詞綴", "Reroll harsh affixes" },
  { 804241, "提升地图品质", "提升地圖品質", "Raise the quality" },
  { 804242, "倒下后用回魂币或{0}钻石复活", "倒下後用回魂幣或{0}鑽石復活", "Revive: ferryman's coin or {0} diamonds" },
  { 804243, "给橙色地图引雾", "給橙色地圖引霧", "Fog orange maps" },
  { 804245, "英雄回来了。", "英雄回來了。", "Your hero is back." },
  { 804246, "看看收获", "看看收穫", "See the loot" },
  { 804244, "这是最后一趟。", "這是最後一趟。", "This is the last run." },
  { 804247, "看一段视频，今天多托管{0}次？", "看一段影片，今天多託管{0}次？", "Watch a video for {0} more runs today?" },

  -- The hosting windows.
  { 804251, "结束托管", "結束託管", "Stop autoplay" },
  { 804252, "熄屏", "關閉螢幕", "Screen off" },
  { 804253, "灯还亮着，英雄还在走。", "燈還亮著，英雄還在走。", "The lamp still burns, and your hero walks on." },
  { 804254, "亮屏", "開啟螢幕", "Screen on" },

  -- The chapters that earn while the game is closed.
  { 804260, "各段路的收益", "各段路的收益", "What the Road Earns" },
  { 804261, "当前", "目前", "In use" },
  { 804262, "计时", "計時", "Time it" },
  { 804263, "点亮的路", "點亮的路", "Lit stretches" },
  { 804264, "还没计时", "還沒計時", "Not timed yet" },

  -- Compounding.
  { 804270, "地图合成", "地圖合成", "Combine Maps" },
  { 804271, "会得到", "會得到", "You will get" },
  { 804272, "背包里的地图", "背包裡的地圖", "Maps in your bag" },
  { 804273, "合成", "合成", "Combine" },
  { 804275, "从下面放入同一章的三张地图。", "從下面放入同一章的三張地圖。",
    "Add three maps of one chapter from below." },
  { 804274,
    "同一章的三张地图，合成下一章的一张，一直合到你走到的那一章。\n\n三张品质相同，品质不变。品质不同，就随其中一张；预览里先按白色算。\n\n凑不满三张的，原样退回。",
    "同一章的三張地圖，合成下一章的一張，一直合到你走到的那一章。\n\n三張品質相同，品質不變。品質不同，就隨其中一張；預覽裡先按白色算。\n\n湊不滿三張的，原樣退回。",
    "Three maps of a chapter make one of the next, up to the chapter you have reached.\n\nThree of one quality keep "
      .. "that quality. A mixed set takes the quality of one of its maps; the preview shows it as white.\n\nMaps left "
      .. "over come back to your bag." },
}
