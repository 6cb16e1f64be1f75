-- Events, gifts, the shop, videos and lamp cards.

-- Gifts and exchanges of the notice board.
Texts {
  { 10197, "人人有份，到期为止", "人人有份，到期為止", "For everyone, while it lasts" },
  { 10198, "走到哪里，送到哪里", "走到哪裡，送到哪裡", "The further you go, the more there is" },
  { 10319, "{0}－{1}", "{0}－{1}", "{0} – {1}" },  -- 2024.03.05 to 03.19
  { 10196, "现在走到 {0}-{1}", "現在走到 {0}-{1}", "You are at {0}-{1}" },
  { 10392, "已花钻石 {0}", "已花鑽石 {0}", "Diamonds spent: {0}" },
  { 10318, "已换 {0}/{1}", "已換 {0}/{1}", "Exchanged: {0}/{1}" },
  { 10391, "已拥有", "已擁有", "Yours already" },
  { 100066, "先点亮那盏灯。", "先點亮那盞燈。", "Light that lamp first." },
  { 100067, "还没到日子。", "還沒到日子。", "That day has not come yet." },
  { 100151, "花掉的钻石还不够。", "花掉的鑽石還不夠。", "Not enough diamonds spent yet." },
  { 100107, "换完了。", "換完了。", "That is all there was." },
  { 100109, "这里没有第{0}项交换。", "這裡沒有第{0}項交換。", "There is no exchange number {0} here." },
}

-- Signing in, festivals, the wheel and red packets.
Texts {
  { 10315, "已签到 {0} 天", "已簽到 {0} 天", "Days signed in: {0}" },
  { 100240, "第{0}天还没到。", "第{0}天還沒到。", "Day {0} is still to come." },
  { 100150, "没有转盘券了。", "沒有轉盤券了。", "You have no wheel tickets." },
}

-- Welfare: time played, videos watched, supper and free boxes.
Texts {
  { 10378, "在线 {0} 分钟", "上線 {0} 分鐘", "{0} minutes played" },
  { 10379, "在线 {0} 小时", "上線 {0} 小時", "{0} hours played" },
  { 10381, "今天在线 {0}小时{1}分", "今天已上線 {0}小時{1}分", "Played today: {0}h {1}m" },
  { 10380, "可以领取", "可以領取", "Ready" },
  { 10382, "看 {0} 段视频", "看 {0} 段影片", "Videos: {0}" },
  { 10385, "{0}/{1}", "{0}/{1}", "{0}/{1}" },
  { 10384, "还没开饭。", "還沒開飯。", "It is not time to eat yet." },
  { 10063, "可以打开", "可以打開", "Ready" },
  { 100020, "还打不开。", "還打不開。", "Not ready to open yet." },
  { 100068, "今天的箱子开完了。", "今天的箱子開完了。", "No more boxes today." },
  { 100149, "你身上没有这里收的东西。", "你身上沒有這裡收的東西。", "You carry nothing that is taken here." },
}

-- The shop and Shali's cart.
Texts {
  { 10061, "每天四点、十二点和二十点上新", "每天四點、十二點和二十點補貨", "New goods at 4:00, 12:00 and 20:00" },
  { 10066, "四点上新", "四點補貨", "New goods at 4:00" },
  { 10067, "十二点上新", "十二點補貨", "New goods at 12:00" },
  { 10068, "二十点上新", "二十點補貨", "New goods at 20:00" },
  { 10069, "明天四点上新", "明天四點補貨", "New goods at 4:00 tomorrow" },
  { 10062, "花{0}钻石换一批货？上新之前还能换{1}次。", "花{0}鑽石換一批貨？補貨之前還能換{1}次。",
    "Restock for {0} diamonds? Restocks left until the next delivery: {1}" },
  { 10060, "{0}折", "{0}折", "-{1}%" },  -- the tenths that are paid, or the percent that are saved
  { 100019, "等下一次上新吧。", "等下一次補貨吧。", "Wait for the next delivery." },
  { 10609, "<color={0}>{1}</color>/{2}", "<color={0}>{1}</color>/{2}", "<color={0}>{1}</color>/{2}" },
}

-- Videos.
Texts {
  { 10238, "看完一段视频，就能领到。", "看完一段影片，就能領到。", "Watch one video to the end and it is yours." },
  { 10239, "今天还能看 {0} 段", "今天還能看 {0} 段", "Videos left today: {0}" },
  { 10387, "再看{0}段，下一次免费", "再看{0}段，下一次免費", "Watch {0} more, skip one free" },
  { 100147, "这一次免费。", "這一次免費。", "This one is free." },
  { 100029, "没有网络，看不了视频。", "沒有網路，看不了影片。", "No network, no videos." },
  { 100030, "现在没有视频。", "現在沒有影片。", "There are no videos at the moment." },
  { 100031, "再等{0}。", "再等{0}。", "Wait another {0}." },
  { 100032, "今天的次数用完了。", "今天的次數用完了。", "None left today." },
  { 100058, "视频没有放完，领不到。", "影片沒有播完，領不到。", "The video did not play to its end." },
  { 100069, "今天的视频看完了。", "今天的影片看完了。", "You have seen all of today's videos." },
  { 100111, "视频没有打开（{0}）。", "影片沒有打開（{0}）。", "The video did not open ({0})." },
  { 100114, "视频中断了（{0}）。", "影片中斷了（{0}）。", "The video broke off ({0})." },
}

-- Lamp cards: candle, lantern, beacon, and the one that never burns down. Dates come as {0} year, {1} month, {2} day.
Texts {
  { 10413, "烛光卡，到{0}年{1}月{2}日\n每天免看40段视频", "燭光卡，到{0}年{1}月{2}日\n每天免看40段影片",
    "Candle card, until {0}-{1}-{2}\nSkips 40 videos a day" },
  { 10414, "提灯卡，到{0}年{1}月{2}日\n每天免看50段视频", "提燈卡，到{0}年{1}月{2}日\n每天免看50段影片",
    "Lantern card, until {0}-{1}-{2}\nSkips 50 videos a day" },
  { 10415, "烽火卡，到{0}年{1}月{2}日\n每天免看60段视频", "烽火卡，到{0}年{1}月{2}日\n每天免看60段影片",
    "Beacon card, until {0}-{1}-{2}\nSkips 60 videos a day" },
  { 10416, "长明卡\n不用再看视频", "長明卡\n不用再看影片", "Everlight card\nNo more videos" },
  { 10417, "长明", "長明", "Forever" },
  { 10418, "{0}天", "{0}天", "{0}d" },
  { 10419, "{0}小时", "{0}小時", "{0}h" },
  { 10430, "烛光卡，到{0}年{1}月{2}日", "燭光卡，到{0}年{1}月{2}日", "Candle card, until {0}-{1}-{2}" },
  { 10431, "提灯卡，到{0}年{1}月{2}日", "提燈卡，到{0}年{1}月{2}日", "Lantern card, until {0}-{1}-{2}" },
  { 10426, "你的烛光卡还亮着。", "你的燭光卡還亮著。", "Your candle card is still burning." },
  { 10427, "你的提灯卡还亮着。", "你的提燈卡還亮著。", "Your lantern card is still burning." },
  { 10428, "你的烽火卡还亮着。", "你的烽火卡還亮著。", "Your beacon card is still burning." },
  { 10429, "今天还能免看 {0} 段", "今天還能免看 {0} 段", "Skips left today: {0}" },
  { 100162, "今天的免看次数用完了。", "今天的免看次數用完了。", "No skips left today." },
  { 100163, "今天还能免看{0}段。", "今天還能免看{0}段。", "Skips left today: {0}" },
  { 100164, "长明卡替你看了。", "長明卡替你看了。", "Your Everlight card has watched it for you." },
  { 100175, "烛光卡：今天的{0}钻石", "燭光卡：今天的{0}鑽石", "Candle card: {0} diamonds for today" },
  { 100176, "提灯卡：今天的{0}钻石", "提燈卡：今天的{0}鑽石", "Lantern card: {0} diamonds for today" },
  { 100177, "烽火卡：今天的{0}钻石", "烽火卡：今天的{0}鑽石", "Beacon card: {0} diamonds for today" },
  { 100178, "长明卡：今天的{0}钻石", "長明卡：今天的{0}鑽石", "Everlight card: {0} diamonds for today" },
}

-- Tasks, and who is talking.
Texts {
  { 702, "路上的事", "路上的事", "Along the Road" },
  { 2006, "去和他谈谈。", "去和他談談。", "Go and talk to him." },
  { 100006, "办好了。", "辦好了。", "That is done." },
  { 10102, "莎莉", "莎莉", "Shali" },
  { 10103, "灯下老人", "燈下老人", "The Old Man under the Lamp" },
}

-- Names of the events on their tabs.
Texts {
  { 903001, "新人", "新人", "Newcomer" },
  { 903002, "一路点灯", "一路點燈", "Lamp by Lamp" },
  { 903003, "钻石日", "鑽石日", "Diamond Days" },
  { 903004, "集市", "集市", "Market" },
  { 903005, "年兽来了", "年獸來了", "The Nian" },
}
