-- Texts of the pages that every player sees first, and of the windows that the whole game shares.
-- Headings and their paragraphs, set apart by empty lines.
local function Page(lines)
  for i = 1, #lines, 3 do lines[i] = "<color=#ffce5c>" .. lines[i] .. "</color>" end
  return table.concat(lines, "\\n")
end
-- { id, simplified Chinese, traditional Chinese, English }
Texts {
  { 10001, "英雄倒下了。", "英雄倒下了。", "Your hero has fallen." },
  { 10819, "提示", "提示", "Notice" },
  { 10820, "{0}秒", "{0}秒", "{0}s" },
  { 10821, "原地复活", "原地復活", "Revive here" },
  { 10825, "解锁", "解鎖", "Unlock" },
  { 10839, "重试", "重試", "Retry" },
  { 10840, "看视频", "看影片", "Watch video" },
  { 10841, "更新", "更新", "Update" },
  { 100116, "现在开始，就是一次全新的旅程。备份会留在原处。真的重新开始吗？", "現在開始，就是一次全新的旅程。備份會留在原處。真的重新開始嗎？",
    "This begins a new journey. The backups stay where they are. Begin anew?" },
  { 400110, "找回存档", "找回存檔", "Your backups" },
  { 400111, "恢复", "恢復", "Restore" },
  { 400112, "重新开始", "重新開始", "Begin anew" },

  -- The title. Both agreements say what this build does: content/settings decide who is asked for what.
  { 400119, "简体 · Language", "繁體 · Language", "English · 语言" },
  { 400120, "把路点亮", "把路點亮", "Light the road" },
  { 400121, "出发", "出發", "Set out" },
  { 400122, "我已阅读并同意", "我已閱讀並同意", "I have read and accept" },
  { 400123, "用户协议", "使用者協議", "Terms of use" },
  { 400124, "隐私说明", "隱私說明", "Privacy" },
  { 400125, "出发之前，请先勾选下面的协议。", "出發之前，請先勾選下面的協議。", "Before you set out, please accept the terms below." },
  { 400126, "我已阅读，同意用户协议和隐私说明", "我已閱讀，同意使用者協議和隱私說明", "I have read and accept the terms and the privacy notice" },
  { 400127,
    Page {
      "一、这是什么", "一个人玩的游戏。不用注册，没有账号，没有网络也能玩。", "",
      "二、你的存档", "进度只保存在这台设备上，每天另留一份备份。删掉游戏，它们还在；重装后可以接着玩。", "",
      "三、你可以做什么", "随意地玩，随意地停，玩多久都行。请不要转卖这个游戏。", "",
      "四、我们能保证什么", "我们尽力不让它出错，也尽力不丢你的进度，但无法保证永远如此。备份是最好的保险。", "",
      "五、还有一件事", "路很长，灯不会跑。累了就去休息。",
    },
    Page {
      "一、這是什麼", "一個人玩的遊戲。不用註冊，沒有帳號，沒有網路也能玩。", "",
      "二、你的存檔", "進度只保存在這台裝置上，每天另留一份備份。刪掉遊戲，它們還在；重裝後可以接著玩。", "",
      "三、你可以做什麼", "隨意地玩，隨意地停，玩多久都行。請不要轉賣這個遊戲。", "",
      "四、我們能保證什麼", "我們盡力不讓它出錯，也盡力不丟你的進度，但無法保證永遠如此。備份是最好的保險。", "",
      "五、還有一件事", "路很長，燈不會跑。累了就去休息。",
    },
    Page {
      "1. What this is", "A game for one. There is nothing to sign up for, no account, and it plays without a network.",
      "",
      "2. Your progress",
      "It is kept on this device only, with a backup for each day. Both stay when the game is removed, and a new "
        .. "installation goes on with them.", "",
      "3. What you may do", "Play and stop as you like, as long as you like. Please do not sell the game to others.",
      "",
      "4. What we can promise",
      "We do our best to keep the game free of faults and your progress safe, but nobody can promise that for ever. A "
        .. "backup is the best insurance.", "",
      "5. One more thing", "The road is long, and the lamps are not going anywhere. Rest when you are tired.",
    } },
  { 400128,
    Page {
      "一、我们收集什么", "什么都不收集。没有账号，没有统计，没有广告标识。", "",
      "二、什么留在设备上", "你的存档、备份和设置，以及你同意过这两份说明。它们不会离开这台设备。", "",
      "三、什么时候用到网络", "从不。新的一天从什么时候开始，看的是这台设备的时钟。", "",
      "四、权限", "访问存储只用来保存和找回备份。不允许也能玩。", "",
      "五、怎样删除", "删掉存档文件夹 ~/.local/share/tarnholt 和旁边的 tarnholt-backup，就什么都不剩了。",
    },
    Page {
      "一、我們收集什麼", "什麼都不收集。沒有帳號，沒有統計，沒有廣告識別碼。", "",
      "二、什麼留在裝置上", "你的存檔、備份和設定，以及你同意過這兩份說明。它們不會離開這台裝置。", "",
      "三、什麼時候用到網路", "從不。新的一天從什麼時候開始，看的是這台裝置的時鐘。", "",
      "四、權限", "存取儲存空間只用來保存和找回備份。不允許也能玩。", "",
      "五、怎樣刪除", "刪掉存檔資料夾 ~/.local/share/tarnholt 和旁邊的 tarnholt-backup，就什麼都不剩了。",
    },
    Page {
      "1. What we collect", "Nothing. There is no account, no statistics, no advertising id.", "",
      "2. What stays on the device",
      "Your progress, its backups, your settings, and that you accepted these two notices. None of it leaves this "
        .. "device.", "",
      "3. When the network is used",
      "Never. A new day begins by this device's own clock.", "",
      "4. Permissions", "Access to storage is used to keep backups and to find them again. You can play without it.",
      "",
      "5. How to erase it all",
      "Delete the folder of your save, ~/.local/share/tarnholt, and tarnholt-backup beside it. Nothing else is left.",
    } },
  { 400129, "跳过", "跳過", "Skip" },
  { 400130, "允许保存备份", "允許保存備份", "Allow backups" },
  { 400131, "一条老路出了林子，绕过黑潭，一直爬到雪里。\\n路边立着两百二十盏灯。", "一條老路出了林子，繞過黑潭，一直爬到雪裡。\\n路邊立著兩百二十盞燈。",
    "An old road leaves the woods, passes a black lake and climbs to the snow. Two hundred and twenty lamps stood "
      .. "along it." },
  { 400132, "有一年秋天的傍晚，灯从高处开始，\\n一盏接一盏地灭了，像有人一边下山，一边吹。", "有一年秋天的傍晚，燈從高處開始，\\n一盞接一盞地滅了，像有人一邊下山，一邊吹。",
    "One autumn evening they went out, from the top down, one after another, as if someone were walking downhill and "
      .. "blowing." },
  { 400133, "那天夜里，守夜的人点了一遍名。\\n点到一个。", "那天夜裡，守夜的人點了一遍名。\\n點到一個。",
    "That night the watch counted its men, and came to one." },
  { 400134, "他只会做一件事：点亮下一盏灯，在旁边坐下，\\n天亮了，再点下一盏。", "他只會做一件事：點亮下一盞燈，在旁邊坐下，\\n天亮了，再點下一盞。",
    "He does the only thing a watchman can do. He lights the next lamp, sits down beside it, and in the morning "
      .. "lights the next." },
}

-- Captions of the windows after a battle and around videos.
Texts {
  { 400140, "胜利", "勝利", "Victory" },
  { 400141, "败退", "敗退", "Driven back" },
  { 400142, "英雄倒下了", "英雄倒下了", "Your hero has fallen" },
  { 400143, "看视频复活", "看影片復活", "Free revive" },
  { 400144, "复活", "復活", "Revive" },
  { 400145, "放弃", "放棄", "Give up" },
  { 400146, "放走年兽", "放走年獸", "Let the beast go" },
  { 400147, "下一段免费", "下一段免費", "The next one is free" },
  { 400148, "先算一道题", "先算一道題", "A small sum first" },
  { 400149, "写下答案", "寫下答案", "Your answer" },
  { 400151, "点一下，继续上路", "點一下，繼續上路", "Tap to continue" },
  { 400152, "这段视频看完就回来", "這段影片看完就回來", "Back as soon as the video is over" },
  { 400150, "这一路捡到的", "這一路撿到的", "What you found" },
}
