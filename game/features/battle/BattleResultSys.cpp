/*
 * Shows the outcome of a fight with its rewards and goes on without the player if he does nothing.
 * OpenBattleResult fills the fields before it opens the overlay, because Draw reads them. SysEnter
 * starts the timer; a tap, the timer or leaving the map all end in SysLeave, which hands on the
 * opener's action.
 */
#include "game/features/battle/BattleResultSys.h"

#include "game/features/battle/FightWindows.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hosting/Hosting.h"
#include "game/features/items/popups/RewardPopup.h"
#include "game/player/ScriptValues.h"
#include "game/player/items/CDropTempCS.h"

namespace {
constexpr double staySeconds = 6, hurriedSeconds = 0.4;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::BattleResult); }
}  // namespace

DESCRIBED(BattleResultSys);

void BattleResultSys::Describe(Class<BattleResultSys>& c) {
    c.base<CGameSystem>().function("OpenBattleResult", &BattleResultSys::OpenBattleResult);
}

void BattleResultSys::OpenBattleResult(const List<SGReward>& rewards, bool won, std::function<void()> closed) {
    BattleResultSys& page = *Instance();
    // Emptied before Close, so that a result still open from before leaves without running its old
    // action.
    page.callback = nullptr;
    Close();
    page.m_cachelist = rewards;
    page.win = won;
    page.callback = std::move(closed);
    CGameRoot::OverlapState(SystemEnum::BattleResult);
}

void BattleResultSys::SysEnter() {
    Page::SysEnter();
    timer = CloseLater();
}

void BattleResultSys::AddListener() { scope.Listen(GameMsgID::E_LeaveMap, Close); }

void BattleResultSys::BindFunc() { Bind({{CtrlUI->CloseBg, ClickSound::Close, Close}}); }

void BattleResultSys::Draw() {
    ShowSignature(*CtrlUI->PlayerIDText, *CtrlUI->VersionText);
    CtrlUI->WinObj->Show(win);
    CtrlUI->LoseObj->Show(!win);
    RewardPopup::Fill(*CtrlUI->ScrollLooper, ItemBase::FromRewards(m_cachelist));
    CtrlUI->Waiting->SetText(CDropTempCS::Current().TellWaiting());
}

Routine BattleResultSys::CloseLater() {
    const bool hurried = Hosting::IsOn() || CGameRoot::SystemIsOn(SystemEnum::Guide);
    // The tip is looked at only when a wait ends, and then a whole wait is added: a tip open at 6
    // seconds puts the next check at 12.
    do co_await Seconds(hurried ? hurriedSeconds : staySeconds);
    while (CGameRoot::SystemIsOn(SystemEnum::ItemTip));  // the player looks at a piece of it
    // The handle is let go before Close, because SysLeave stops the timer and would otherwise stop
    // the very routine that is closing the page.
    timer = {};
    PlayClick(ClickSound::Close);
    Close();
}

void BattleResultSys::SysLeave() {
    timer.Stop();
    Page::SysLeave();
    RunClosingAction(callback);
}
