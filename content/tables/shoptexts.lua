-- Words that stand on the pages of the shop, the merchant and the market.
Texts {
  { 805700, "商店", "商店", "Shop" },
  { 805701, "行商", "行商", "Pedlar" },
  { 805702, "换一批", "換一批", "Restock" },
  { 805703, "上新之前还能换{0}次", "補貨之前還能換{0}次", "Restocks left: {0}" },
  { 805704, "免费", "免費", "Free" },
  { 805705, "售罄", "售完", "Sold out" },
  { 805706, "购买", "購買", "Buy" },

  -- The market.
  { 805720, "充值", "儲值", "Top up" },
  { 805721, "不会扣款：这里的一切都免费，价格只计入谢礼。", "不會扣款：這裡的一切都免費，價格只計入謝禮。",
    "Nothing is charged. Prices only count towards gifts." },
  { 805722, "钻石", "鑽石", "Diamonds" },
  { 805723, "大礼包", "大禮包", "Large" },
  { 805724, "每日礼包", "每日禮包", "Daily" },
  { 805725, "灯卡", "燈卡", "Cards" },
  { 805726, "每天限购一份", "每天限購一份", "One pack a day" },
  { 805727, "已持有", "已持有", "Active" },
  { 805728, "{0} · {1}天", "{0} · {1}天", "{0}, {1} days" },
  { 805729, "{0}亮起来了。", "{0}亮起來了。", "Your {0} is lit." },
  -- What a card gives, a line each.
  { 805730, "每天免看<color=#ffce5c>{0}</color>段视频", "每天免看<color=#ffce5c>{0}</color>段影片",
    "Skips <color=#ffce5c>{0}</color> videos a day" },
  { 805731, "不用再看视频", "不用再看影片", "No more videos" },
  { 805732, "每天<color=#ffce5c>{0}</color>钻石", "每天<color=#ffce5c>{0}</color>鑽石",
    "<color=#ffce5c>{0}</color> diamonds a day" },
  { 805733, "离线铜币和经验 <color=#ffce5c>+{0}%</color>", "離線銅幣和經驗 <color=#ffce5c>+{0}%</color>",
    "<color=#ffce5c>+{0}%</color> coins and experience away" },
  { 805734, "离线托管每天 <color=#ffce5c>+{0}</color>分钟", "離線託管每天 <color=#ffce5c>+{0}</color>分鐘",
    "<color=#ffce5c>+{0}</color> min of offline autoplay a day" },
  { 805735, "在线托管每天 <color=#ffce5c>+{0}</color>分钟", "線上託管每天 <color=#ffce5c>+{0}</color>分鐘",
    "<color=#ffce5c>+{0}</color> min of watched autoplay a day" },
  { 805736, "秘境托管每天 <color=#ffce5c>+{0}</color>次", "秘境託管每天 <color=#ffce5c>+{0}</color>次",
    "<color=#ffce5c>+{0}</color> autoplay runs of Places a day" },

  -- Thanks for what was bought.
  { 805740, "灯会谢礼", "燈會謝禮", "The fair" },
  { 805741, "村里的谢礼", "村裡的謝禮", "All time" },
  { 805742, "村里记得你买过的每一样。", "村裡記得你買過的每一樣。", "The village remembers all you ever bought." },
  { 805743, "灯会已经结束。", "燈會已經結束。", "The fair is over." },
  { 805744, "去充值", "去儲值", "Top up" },
}
