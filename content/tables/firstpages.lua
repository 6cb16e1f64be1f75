-- Texts of the pages that every player sees first, and of the windows that the whole game shares.
-- { id, simplified Chinese, traditional Chinese, English }
local texts = {
  { 10001, "英雄倒下了。", "英雄倒下了。", "Your hero has fallen." },
  { 10819, "提示", "提示", "Notice" },
  { 10820, "{0}秒", "{0}秒", "{0}s" },
  { 10821, "原地复活", "原地復活", "Revive here" },
  { 10825, "解锁", "解鎖", "Unlock" },
  { 10839, "重试", "重試", "Retry" },
  { 10840, "看视频", "看影片", "Watch video" },
  { 10841, "更新", "更新", "Update" },
  { 100116, "现在开始，就是一次全新的旅程。备份会留在原处。真的重新开始吗？", "現在開始，就是一次全新的旅程。備份會留在原處。真的重新開始嗎？", "This begins a new journey. The backups stay where they are. Begin anew?" },
  { 400110, "找回存档", "找回存檔", "Your backups" },
}
for _, text in ipairs(texts) do PageValue { id = text[1], chinese = text[2], oldchinese = text[3], english = text[4] } end
