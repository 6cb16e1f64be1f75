-- The pages of the settings, the account on the server and the rank lists.

Texts {
  { 804500, "没有连上服务器。", "沒有連上伺服器。", "No connection to the server." },
  { 804501, "云备份进行中，请勿频繁操作!", "雲端備份進行中，請勿頻繁操作!", "A backup is under way. Please wait for it." },
  { 804502, "备份完成。", "備份完成。", "Sync Success.." },
  { 804503, "下载完成！", "下載完成！", "Download Finished!" },
  { 804504, "已复制。", "已複製。", "Copied." },
  { 804505, "服务器上的备份不完整。请在原来的设备上重新备份一次。",
    "伺服器上的備份不完整。請在原來的裝置上重新備份一次。",
    "The backup on the server is incomplete. Back up again on the device that you played on." },
  { 804506, "\n游戏即将关闭，重新打开就能继续。", "\n遊戲即將關閉，重新開啟就能繼續。", "\nThe game closes now.\nOpen it again to go on." },
  { 804507, "正在连接服务器，请稍候。", "正在連線到伺服器，請稍候。", "Connecting to the server. Please try again in a moment." },
  { 804508, "英雄又站在路上了。", "英雄又站在路上了。", "Your hero stands on the road again." },
}

-- The settings page.
Texts {
  { 804510, "设置", "設定", "Settings" },
  { 804511, "复制", "複製", "Copy" },
  { 804512, "账号", "帳號", "Account" },
  { 804513, "声音与画面", "聲音與畫面", "Sound and picture" },
  { 804514, "音乐", "音樂", "Music" },
  { 804515, "音效", "音效", "Sounds" },
  { 804516, "伤害数字", "傷害數字", "Damage numbers" },
  { 804517, "怪物血条", "怪物血條", "Enemy life bars" },
  { 804518, "命中特效", "命中特效", "Hit effects" },
  { 804519, "屏幕常亮", "螢幕常亮", "Screen stays on" },
  { 804520, "新得的六孔装备不上锁", "新得的六孔裝備不上鎖", "Leave new six-socket gear unlocked" },
  { 804521, "显示掉落", "顯示掉落", "Drops to show" },
  { 804522, "自动拆解新装备", "自動拆解新裝備", "Salvage new gear automatically" },
  { 804523, "语言", "語言", "Language" },
  { 804524, "技能", "技能", "Skills" },
  { 804525, "距离", "距離", "Cast range" },
  { 804526, "间隔", "間隔", "Interval" },
  { 804527, "脱离卡死", "脫離卡死", "Unstick hero" },
  { 804528, "清理缓存", "清理快取", "Clear cache" },
  { 804529, "玩家群", "玩家群", "Chat" },
  { 804530, "社区", "社群", "Forum" },
  { 804531, "日志", "日誌", "Log" },
  { 804532, "装备", "裝備", "Gear" },
  { 804533, "白色", "白色", "White" },
  { 804534, "绿色", "綠色", "Green" },
  { 804535, "蓝色", "藍色", "Blue" },
  { 804536, "紫色", "紫色", "Purple" },
  { 804537, "橙色", "橙色", "Orange" },
  { 804538, "红色", "紅色", "Red" },
  { 804539, "口令", "口令", "Code" },
  -- Each language reads as it calls itself.
  { 804540, "简体中文", "简体中文", "简体中文" },
  { 804541, "繁體中文", "繁體中文", "繁體中文" },
  { 804542, "English", "English", "English" },
}

-- The login panel.
Texts {
  { 804550, "云端备份", "雲端備份", "Online backup" },
  { 804551, "账号：6到15个字母或数字", "帳號：6到15個字母或數字", "Name: 6 to 15 letters or digits" },
  { 804552, "密码：6到15个字符", "密碼：6到15個字元", "Password: 6 to 15 characters" },
  { 804553, "新账号会自动注册。在新设备上登录已获准转移的账号，会换掉这里的存档。", "新帳號會自動註冊。在新裝置上登入已獲准轉移的帳號，會換掉這裡的存檔。",
    "A new name is registered at once. An account that may move here replaces this device's save." },
  { 804554, "登录", "登入", "Log in" },
  { 804555, "换账号", "換帳號", "Switch" },
  { 804556, "申请转移", "申請轉移", "Move save" },
  { 804557, "备份", "備份", "Back up" },
  { 804558, "查看进度", "查看進度", "Check move" },
  { 804559, "账号编号", "帳號編號", "Account number" },
  { 804560, "或账号名", "或帳號名", "or account name" },
  { 804561, "下载", "下載", "Download" },
  { 804562, "通过", "通過", "Approve" },
  { 804563, "驳回", "駁回", "Reject" },
}

-- The notice and the identity check.
Texts {
  { 804570, "公告", "公告", "News" },
  { 804571, "知道了", "知道了", "Got it" },
  { 804572, "实名认证", "實名認證", "Identity check" },
  { 804573, "姓名和身份证号只用于这一次核对，不会保存。", "姓名和身分證號只用於這一次核對，不會儲存。",
    "Your name and number are not stored." },
  { 804574, "姓名", "姓名", "Legal name" },
  { 804575, "身份证号", "身分證號", "Identity number" },
  { 804576, "认证通过，一路顺风。", "認證通過，一路順風。", "All is in order. Have a good journey." },
  { 804577, "未满18岁，暂时不能进入游戏。", "未滿18歲，暫時不能進入遊戲。", "Players under 18 cannot enter the game." },
  { 804578, "退出游戏", "退出遊戲", "Quit" },
}

-- The developer page.
Texts {
  { 804580, "开发者", "開發者", "Developer" },
  { 804581, "数量", "數量", "Count" },
  { 804582, "铜币", "銅幣", "Coins" },
  { 804583, "钻石", "鑽石", "Diamonds" },
  { 804584, "经验", "經驗", "Experience" },
  { 804585, "编号", "編號", "Id" },
  { 804586, "品质", "品質", "Quality" },
  { 804587, "物品", "物品", "Item" },
  { 804588, "材料大礼包", "材料大禮包", "Big bundle" },
  { 804589, "世界地图", "世界地圖", "World map" },
}

-- The rank lists. In a place's figures {0} and {1} are its two scores.
Texts {
  { 804600, "虚位以待", "虛位以待", "Vacant" },
  { 804601, "未上榜", "未上榜", "Not ranked" },
  { 804602, "{0}阶", "{0}階", "Step {0}" },
  { 804603, "{1}秒", "{1}秒", "{1}s" },
  { 804604, "{1}/秒", "{1}/秒", "{1}/s" },
  { 804605, "{0}章", "{0}章", "Chapter {0}" },
  { 804606, "{0}/m", "{0}/m", "{0}/m" },
  { 804607, "昵称为NULL", "暱稱為NULL", "No name" },
  { 804608, "排行榜", "排行榜", "Ranks" },
  { 804609, "无尽之阶", "無盡之階", "Endless Stair" },
  { 804610, "章节", "章節", "Chapters" },
  { 804611, "我的名次", "我的名次", "My place" },
  { 804612, "后面的名次还空着。", "後面的名次還空著。", "The other places are still free." },
  { 804613, "榜上英雄", "榜上英雄", "Ranked hero" },
  { 804614, "天赋", "天賦", "Talents" },
  { 804615, "图鉴", "圖鑑", "Bestiary" },
  { 806201, "{0}(Lv.{1})", "{0}(Lv.{1})", "{0} (Lv.{1})" },
  { 806202, "未装配技能", "未裝配技能", "No skill set" },
  { 806203, "秒伤:0", "秒傷:0", "0 a second" },
}
