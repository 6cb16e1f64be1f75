-- Words of the shared pieces, the item tip and the reward popups.
Texts {
  { 802000, "最大", "最大", "Max" },

  { 802010, "已穿戴", "已穿戴", "Equipped" },
  { 802011, "固定词缀", "固定詞綴", "Fixed affixes" },
  { 802012, "基础词缀", "基礎詞綴", "Base affixes" },
  { 802013, "随机词缀", "隨機詞綴", "Random affixes" },
  { 802014, "重铸", "重鑄", "Reforge" },
  { 802015, "更换", "更換", "Change" },
  { 802016, "强化", "強化", "Hone" },
  { 802017, "拆解", "拆解", "Salvage" },
  { 802018, "穿戴", "穿戴", "Equip" },
  { 802019, "存入仓库", "存入倉庫", "Stash" },
  { 802020, "取出", "取出", "Take out" },
  { 802021, "收入图鉴", "收入圖鑑", "Add to Armoury" },
  { 802022, "效果", "效果", "Effect" },
  { 802023, "去合成", "去合成", "Combine" },
  { 802025, "换上后失效：{0}", "換上後失效：{0}", "Turns off: {0}" },  -- skills that need another weapon
  { 802024, "打开", "打開", "Open" },

  { 802030, "获得物品", "獲得物品", "You Received" },
  { 802031, "点击空白处继续", "點擊空白處繼續", "Tap to continue" },
  { 802032, "奖励", "獎勵", "Rewards" },
  { 802033, "领取", "領取", "Claim" },
  { 802034, "双倍领取", "雙倍領取", "Claim double" },
  { 802035, "扫荡", "掃蕩", "Sweep" },
  { 802036, "任选一件", "任選一件", "Choose One" },
  { 802037, "勾选想要的，点图标查看详情。", "勾選想要的，點圖示查看詳情。", "Tick the one you want. Tap a picture to look at it." },
}
