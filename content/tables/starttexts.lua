-- What the start-up and the first screen say: { id, simplified Chinese, traditional Chinese, English }.
local texts = {
  { 10795, "正在点亮前路……", "正在點亮前路……", "Lighting the road ahead…" },
  { 400004, "正在整理行囊……", "正在整理行囊……", "Packing your things…" },
  { 400005, "正在向守夜人打听消息……", "正在向守夜人打聽消息……", "Asking the watchman for news…" },
  { 400006, "正在辨认你的徽记……", "正在辨認你的徽記……", "Recognising your seal…" },
  { 400007, "无法识别此设备，游戏不能继续。", "無法識別此裝置，遊戲不能繼續。", "This device cannot be identified, so the game cannot go on." },
  { 400011, "正在核对版本……", "正在核對版本……", "Checking the version…" },
  { 400012, "当前版本过旧，请更新后再进入游戏。", "目前版本過舊，請更新後再進入遊戲。", "This version is too old. Please update the game to go on." },
  { 400014, "暂时无法确认时间，请检查网络后重试。", "暫時無法確認時間，請檢查網路後重試。",
    "The time cannot be confirmed. Please check your connection and try again." },
  { 400016, "正在翻开日志……", "正在翻開日誌……", "Opening the journal…" },
  { 400029, "正在读取存档……", "正在讀取存檔……", "Reading your save…" },
  { 400033, "正在读取存档……", "正在讀取存檔……", "Reading your save…" },
  { 400035, "正在修补旧装备……", "正在修補舊裝備……", "Mending old equipment…" },
  { 400036, "正在唤醒提灯……", "正在喚醒提燈……", "Waking the lanterns…" },
  { 400038, "启程……", "啟程……", "Setting out…" },
  { 400039, "很抱歉，游戏遇到了错误。以下内容已复制，可以发给我们：", "很抱歉，遊戲遇到了錯誤。以下內容已複製，可以傳給我們：",
    "Sorry, something went wrong. This report has been copied, so that you can send it to us:" },
  { 400040, "游戏即将关闭，进度已保存。", "遊戲即將關閉，進度已儲存。", "The game will close. Your progress is saved." },
  { 400207, "此版本暂时无法进入游戏。", "此版本暫時無法進入遊戲。", "This version cannot be played at the moment." },
  { 100901, "英雄", "英雄", "Hero" },
  { 100902, "背包", "背包", "Bag" },
  { 100907, "设置", "設定", "Settings" },
}
for _, text in ipairs(texts) do
  PageValue { id = text[1], chinese = text[2], oldchinese = text[3], english = text[4] }
end
