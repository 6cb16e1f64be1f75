-- The notice, pets without talents left, packages that are still empty, and the windows around videos.
Texts {
  { 801200,
    "守夜人告示^^只要还有一盏灯亮着，这条路就还在。^你不在时，灯也替你攒铜币和经验。^存档只在这台设备上，每天另留一份备份。",
    "守夜人告示^^只要還有一盞燈亮著，這條路就還在。^你不在時，燈也替你攢銅幣和經驗。^存檔只在這台裝置上，每天另留一份備份。",
    "From the Watch^^As long as one lamp burns, there is a road."
      .. "^While you are away, the lamps gather coins and experience for you."
      .. "^Your save lives on this device only, with a backup for each day." },
  { 801201, "它没有别的天赋可学了。", "牠沒有別的天賦可學了。", "It has no other talent left to learn." },
  { 801202, "现在打开还是空的，再往前走几章吧。", "現在打開還是空的，再往前走幾章吧。",
    "It would be empty now. Keep it for a later chapter." },
  { 801210, "看视频，还是用灯卡", "看影片，還是用燈卡", "Video or Card" },
  { 801211, "看视频", "看影片", "Watch" },
  { 801212, "用卡免看", "用卡免看", "Use the card" },
  { 801220, "战斗加持", "戰鬥加持", "Battle Boost" },
  { 801221, "掉落加持", "掉落加持", "Loot Boost" },
  { 801222, "就选这个", "就選這個", "Take this" },
  { 801223, "自动关闭", "自動關閉", "Closes in" },
  { 801224, "还够用很久，晚点再来。", "還夠用很久，晚點再來。", "It still lasts for hours. Come back later." },
}
