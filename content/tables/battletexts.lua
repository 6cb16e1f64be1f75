-- Words that stand on the battle screen, the navigation bar, and the windows that open over a fight.
Texts {
  -- The navigation bar.
  { 801700, "秘境", "秘境", "Places" },
  { 801701, "技能", "技能", "Skills" },
  { 801702, "战斗", "戰鬥", "Road" },
  { 801703, "村子", "村子", "Village" },
  { 801704, "满", "滿", "Full" },

  -- The battle screen.
  { 801710, "成就", "成就", "Goals" },
  { 801711, "福利", "福利", "Gifts" },
  { 801712, "好运", "好運", "Luck" },
  { 801713, "力量", "力量", "Might" },
  { 801714, "排行", "排行", "Ranks" },
  { 801715, "任务", "任務", "Tasks" },
  { 801716, "收益", "收益", "Earnings" },
  { 801717, "快速", "快速", "Instant" },
  { 801718, "离开", "離開", "Leave" },
  { 801719, "视角", "視角", "View" },
  { 801720, "清剿 {0}/{1}", "清剿 {0}/{1}", "Cleared: {0}/{1}" },
  { 801721, "点亮下一盏灯", "點亮下一盞燈", "Light the next lamp" },
  { 801722, "自动施放", "自動施放", "Auto-cast" },
  { 801723, "出手距离", "出手距離", "Cast range" },
  { 801724, "身上的状态", "身上的狀態", "Active Effects" },
  { 801725, "这里没有别的规矩。", "這裡沒有別的規矩。", "This place has no rules of its own." },
  { 801726, "首领现身", "首領現身", "A boss appears" },
  { 801727, "交谈", "交談", "Talk" },
  { 801728, "灯卡", "燈卡", "Lamp Card" },

  -- Chests, damage, dialogues and the guide.
  { 801740, "路边宝箱", "路邊寶箱", "A Wayside Chest" },
  { 801741, "守箱的怪物一倒下，箱子就归你。", "守箱的怪物一倒下，箱子就歸你。", "It is yours once its guards have fallen." },
  { 801742, "使用", "使用", "Use stone" },
  { 801743, "使用", "使用", "Use stone" },
  { 801744, "打开", "打開", "Open" },
  { 801745, "伤害统计", "傷害統計", "Damage Dealt" },
  { 801746, "{0}秒之后自动下一步", "{0}秒之後自動下一步", "Continues in {0}s" },
  { 801747, "三十秒里打出的伤害。磨盘不记仇。", "三十秒裡打出的傷害。磨盤不記仇。", "Dealt in 30 seconds. The stone bears no grudge." },
  { 801748, "两手空空。", "兩手空空。", "Nothing this time." },
  { 801749, "首领的时间到了。", "首領的時間到了。", "The boss's time ran out." },
  { 806000, "准备好了，就走到老人跟前。", "準備好了，就走到老人跟前。", "Walk up to the old man when you are ready." },
}
