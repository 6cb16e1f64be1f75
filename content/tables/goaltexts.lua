-- The notice board, its events, and the pages of goals and tasks.

-- The notice board: the name of each event, and what it is about.
Texts {
  { 804800, "新人活动", "新人活動", "For Newcomers" },
  { 804801, "热门活动", "熱門活動", "Current Events" },
  { 804802, "七日礼", "七日禮", "The First Week" },
  { 804803, "每天一份礼，错过也能补", "每天一份禮，錯過也能補", "A gift a day, even one you missed" },
  { 804804, "十五天，天天有得拿", "十五天，天天有得拿", "Supplies for fifteen days" },
  { 804805, "前十五夜", "前十五夜", "Fifteen Nights" },
  { 804806, "完成目标，打开五个宝箱", "完成目標，打開五個寶箱", "Reach goals, open five chests" },
  { 804807, "每五盏灯，一份谢礼", "每五盞燈，一份謝禮", "A gift for every fifth lamp" },
  { 804808, "藏在标红章节的橙色地图里", "藏在標紅章節的橙色地圖裡", "On orange maps of chapters marked red" },
  { 804809, "花钻石，拿转盘券", "花鑽石，拿轉盤券", "Spend diamonds, earn tickets" },
  { 804810, "幸运转盘", "幸運轉盤", "Lucky Wheel" },
  { 804811, "一张券，转一次", "一張券，轉一次", "One ticket, one spin" },
  { 804812, "每月签到", "每月簽到", "Monthly Sign-in" },
  { 804813, "来一天，记一天", "來一天，記一天", "Something for every day you come" },
  { 804814, "点灯人年历", "點燈人年曆", "Almanac" },
  { 804815, "十五份目标，慢慢来", "十五份目標，慢慢來", "Fifteen sets of goals, no hurry" },
  { 804816, "活动", "活動", "Events" },
}

-- What stands beside a reward.
Texts {
  { 804820, "领取", "領取", "Claim" },
  { 804821, "已领取", "已領取", "Claimed" },
  { 804822, "未达成", "未達成", "Not yet" },
  { 804823, "补领", "補領", "Claim" },
  { 804824, "再领", "再領", "More" },
  { 804825, "兑换", "兌換", "Trade" },
  { 804830, "进度：{0}/{1}", "進度：{0}/{1}", "Progress: {0}/{1}" },
  { 804831, "积分", "積分", "Points" },
  { 804832, "每日任务", "每日任務", "Today" },
  { 804833, "成就", "成就", "Achievements" },
  { 804834, "都完成了。", "都完成了。", "All done." },
}

-- The wheel, the rain and the quick reward.
Texts {
  { 804840, "转动", "轉動", "Spin" },
  { 804841, "花钻石就能得到转盘券", "花鑽石就能得到轉盤券", "Earn tickets by spending diamonds" },
  { 804842, "红包雨", "紅包雨", "Red-Packet Rain" },
  { 804843, "点中落下的红包", "點中落下的紅包", "Tap the packets as they fall" },
  { 804844, "快速收益", "快速收益", "Instant Earnings" },
  { 804845, "立即得到这段路一小时的收益", "立即得到這段路一小時的收益", "Collect an hour's earnings right now" },
  { 804846, "领取 ×1.5", "領取 ×1.5", "Claim ×1.5" },
}

-- The story's tasks.
Texts {
  { 804850, "任务已完成，请期待后续剧情发展!", "任務已完成，請期待後續劇情發展!", "This task is done. The story will go on!" },
  { 804851, "要做的事", "要做的事", "To do" },
  { 804852, "完成", "完成", "Complete" },
  { 804853, "进行中", "進行中", "In progress" },
  { 804854, "已完成", "已完成", "Completed" },
}
