-- Settings, backups, accounts and the check of a player's age.

-- What the settings page knows.
Texts {
  { 10091, "玩家编号 {0}", "玩家編號 {0}", "Player ID: {0}" },
  { 10870, " 烛光卡", " 燭光卡", " · Candle card" },  -- behind the line above
  { 10871, " 提灯卡", " 提燈卡", " · Lantern card" },
  { 10872, " 烽火卡", " 烽火卡", " · Beacon card" },
  { 10873, " 长明卡", " 長明卡", " · Everlight card" },
  { 10092, "设备编号 {0}", "裝置編號 {0}", "Device ID: {0}" },
  { 10093, "共在线 {0}天{1}小时{2}分", "共上線 {0}天{1}小時{2}分", "Played: {0}d {1}h {2}m" },
  { 10308, "{0}年{1}月{2}日上路，已过{3}天", "{0}年{1}月{2}日上路，已過{3}天", "Set out on {0}-{1}-{2}. Days since: {3}" },
  { 10200, "离开时最多计 {0}", "離開時最多計 {0}", "Offline earnings cap: {0}" },
  { 10225, "现在 {0}", "現在 {0}", "Now: {0}" },
  { 10494, "还没有备份", "還沒有備份", "No backup yet" },
  { 10495, "上次备份 {0}", "上次備份 {0}", "Last backup: {0}" },
  { 10433, "{0}  {1}", "{0}  {1}", "{0}  {1}" },  -- a line of the log: when, what
  { 100077, "清理好了。", "清理好了。", "Cleaned up." },
  { 100157, "请输入口令。", "請輸入口令。", "Enter the code." },
  { 100158, "口令不对。", "口令不對。", "That is not the code." },
  { 100159, "口令正确。", "口令正確。", "The code is right." },
}

-- A name on the server, and the backups that go with it.
Texts {
  { 100251, "请输入账号。", "請輸入帳號。", "Enter an account name." },
  { 100252, "请输入密码。", "請輸入密碼。", "Enter a password." },
  { 100253, "账号要6到15个字符。", "帳號要6到15個字元。", "An account name has 6 to 15 characters." },
  { 100254, "密码要6到15个字符。", "密碼要6到15個字元。", "A password has 6 to 15 characters." },
  { 100255, "账号只能用字母和数字。", "帳號只能用字母和數字。", "An account name has letters and digits only." },
  { 100256, "换个名字吧。", "換個名字吧。", "Please choose another name." },
  { 100249, "这个名字还没有人用。", "這個名字還沒有人用。", "This name is free." },
  { 100250, "这个名字已经有人用了。", "這個名字已經有人用了。", "This name is taken." },
  { 100241, "已登录。", "已登入。", "Logged in." },
  { 100242, "账号或密码不对。", "帳號或密碼不對。", "The name or the password is wrong." },
  { 100243, "已在这台新设备上登录。", "已在這台新裝置上登入。", "Logged in on this new device." },
  { 100244, "登录失败，请稍后再试。", "登入失敗，請稍後再試。", "That did not work. Please try again later." },
  { 100259, "请先登录。", "請先登入。", "Please log in first." },
  { 10887, "绑定设备 ", "綁定裝置 ", "Device: " },  -- its id follows
  { 10888, "上次备份 ", "上次備份 ", "Last backup: " },  -- a date follows
  { 100257, "17级以后才能备份到云端。", "17級以後才能備份到雲端。", "Online backups begin at level 17." },
  { 100258, "上次备份才过去{0}秒，十分钟一次就够了。", "上次備份才過去{0}秒，十分鐘一次就夠了。",
    "The last backup was {0}s ago. Once in ten minutes is enough." },
  { 100246, "正在备份……", "正在備份……", "Backing up…" },
  { 100245, "现在不能备份，请稍后再试。", "現在不能備份，請稍後再試。", "No backups at the moment. Please try again later." },
  { 100247, "备份失败，请稍后再试。", "備份失敗，請稍後再試。", "The backup failed. Please try again later." },
  -- How far the move to another device is.
  { 10881, "转移没有成功，请稍后再查。", "轉移沒有成功，請稍後再查。", "The move failed. Please look again later." },
  { 10882, "还没有可以转移的备份。", "還沒有可以轉移的備份。", "There is no backup to move yet." },
  { 10883, "申请已经送到。", "申請已經送到。", "Your request has arrived." },
  { 10884, "申请正在排队。", "申請正在排隊。", "Your request is waiting its turn." },
  { 10885, "申请正在核对。", "申請正在核對。", "Your request is being checked." },
  { 10886, "可以了。在新设备上登录，就能接着走。", "可以了。在新裝置上登入，就能接著走。", "Ready. Log in on the new device and go on." },
  -- For those who check such requests.
  { 100248, "请输入编号或账号。", "請輸入編號或帳號。", "Enter a number or a name." },
  { 10880, "编号只能是数字。", "編號只能是數字。", "A number, please." },
  { 10875, "没有这个账号的备份。", "沒有這個帳號的備份。", "This account has no backup." },
  { 10876, "取不到备份。", "取不到備份。", "The backup cannot be fetched." },
  { 10877, "已经记录。", "已經記錄。", "Noted." },
  { 10878, "找到了。", "找到了。", "Found." },
  { 10879, "没有这个账号。", "沒有這個帳號。", "There is no such account." },
}

-- The check of name and age that some countries ask for.
Texts {
  { 10157, "请输入身份证号。", "請輸入身分證號。", "Enter your identity number." },
  { 10158, "请输入姓名。", "請輸入姓名。", "Enter your name." },
  { 10159, "身份证号的格式不对。", "身分證號的格式不對。", "This is not an identity number." },
  { 10160, "姓名要两到六个汉字。", "姓名要兩到六個漢字。", "A name of two to six Chinese characters, please." },
  { 10161, "暂时核对不了，请稍后再试。", "暫時核對不了，請稍後再試。", "The check does not answer. Please try again later." },
  { 10162, "查不到这个身份证号。", "查不到這個身分證號。", "This identity number is not known." },
  { 10163, "今天核对得太多了，请明天再试。", "今天核對得太多了，請明天再試。", "Too many checks today. Please try again tomorrow." },
  { 10164, "姓名或身份证号有误。", "姓名或身分證號有誤。", "The name or the number is not right." },
  { 10165, "姓名和身份证号对不上。", "姓名和身分證號對不上。", "The name and the number do not belong together." },
}

-- Saves on the device.
Texts {
  { 10280, "这里还有你从前的存档（{0}）。要接着走吗？", "這裡還有你從前的存檔（{0}）。要接著走嗎？",
    "There is a journey of yours from before ({0}). Go on with it?" },
  { 100110, "备份存档需要存储权限，现在授权吗？", "備份存檔需要儲存權限，現在授權嗎？", "Backups need access to storage. Allow it now?" },
  { 200021, "存档文件已损坏，请联系客服。", "存檔檔案已損壞，請聯絡客服。", "A save file is damaged. Please contact support." },
  { 400101, "存档写入失败，请检查存储空间。进度尚未保存，将自动重试。", "存檔寫入失敗，請檢查儲存空間。進度尚未儲存，將自動重試。",
    "Your progress cannot be saved. Please check the free storage; the game keeps trying." },
  { 400102, "是否恢复{0}的备份？", "是否恢復{0}的備份？", "Restore the backup of {0}?" },
  { 400103, "这份备份已损坏或缺少文件，无法恢复。当前存档没有改变。", "這份備份已損壞或缺少檔案，無法恢復。目前存檔沒有改變。",
    "This backup is damaged or lacks files, and cannot be restored. Your save is unchanged." },
  { 400105, "备份已恢复。\n游戏即将关闭，重新打开就能继续。", "備份已恢復。\n遊戲即將關閉，重新開啟就能繼續。",
    "The backup is restored.\nThe game closes now.\nOpen it again to go on." },
  { 400106, "无法建立存档文件夹：\n{0}\n请检查存储空间和权限。", "無法建立存檔資料夾：\n{0}\n請檢查儲存空間和權限。",
    "The folder for your save cannot be made:\n{0}\nPlease check the free storage and your rights there." },
  { 400034, "存档已损坏，无法继续。", "存檔已損壞，無法繼續。", "The save is damaged, so the game cannot go on." },
  { 400208, "旧版本的存档不能继续使用，游戏会重新开始。", "舊版本的存檔不能繼續使用，遊戲會重新開始。",
    "Saves of that old version cannot be used any more. The game begins anew." },
}
