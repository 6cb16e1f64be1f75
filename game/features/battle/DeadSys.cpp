/*
 * Asks what to do after the hero's fall and runs one of two callbacks. OpenByHeroDie stores them
 * and opens the overlay; SysEnter sets the deadline and starts either the delayed showing or the
 * decision for hosting. Giving up is nothing but closing the page, with SysLeave calling the
 * callback that is still stored. Reviving and Reset therefore empty the callbacks before they
 * close.
 */
#include "game/features/battle/DeadSys.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Tween.h"
#include "game/core/framework/CUility.h"
#include "game/core/names/SharedId.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/features/battle/FightWindows.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hosting/Hosting.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/ads/AdController.h"

namespace {
constexpr int revivesLeftText = 10370, tooFewDiamondsText = 100050;
constexpr double hostingSeconds = 1;
constexpr double fallSeconds = 0.85, fadeSeconds = 0.25;

// What lies over the page stops its count-down: the rain, a video, and the choice between a video and a card.
constexpr SystemEnum covers[] = {SystemEnum::ActivityRedRain, SystemEnum::AdMask, SystemEnum::AdSelect};
constexpr double leastSecondsForVideo = 1;  // one that is free is paid without a cover, some frames after the press

Revives& GetRevives() { return BattleCourse::Instance()->revives; }
}  // namespace

DESCRIBED(DeadSys);

void DeadSys::Describe(Class<DeadSys>& c) {
    c.base<CGameSystem>().function("OpenByHeroDie", &DeadSys::OpenByHeroDie).method("Reset", &DeadSys::Reset);
}

void DeadSys::OpenByHeroDie(ConfirmWindowCallback giveUp, ConfirmWindowCallback revive, int seconds) {
    DeadSys& page = *Instance();
    // Clears what an earlier opening left, so closing that page can't run its callbacks. The new
    // values have to be in place before the overlay opens, since SysEnter and Draw read them.
    page.Reset();
    page.GiveUpCallBack = std::move(giveUp);
    page.ReviveCallBack = std::move(revive);
    page.mLeftTime = seconds;
    CGameRoot::OverlapState(SystemEnum::Dead);
}

void DeadSys::Reset() {
    // Emptied before the page closes, or SysLeave would take the closing for giving up.
    GiveUpCallBack = ReviveCallBack = nullptr;
    CGameRoot::CloseOverlapState(SystemEnum::Dead);
}

void DeadSys::SysInit() { NotifyNet::Event::Register(Pb::CNetMsgID::E_ChangeMap, this, &DeadSys::Reset); }

void DeadSys::SysEnter() {
    AudioMgr::PlaySound(SharedId::gongSound);
    // A point in time, not a remainder: opened at 100 with 10 seconds it is 110. Unscaled time
    // keeps the count-down running at its own pace when the game is slowed.
    beginTime = Clock::Unscaled() + mLeftTime;
    Page::SysEnter();
    if (Hosting::IsOn()) {
        CtrlUI->GetNode().Show(false);  // nobody is asked
        decision = DecideForHosting();
    } else {
        showing = ShowAfterFall();
    }
}

// The page is open and counts from the first moment, but lets the fall be seen. Until then no button takes a tap.
Routine DeadSys::ShowAfterFall() {
    CanvasGroup& page = *CtrlUI->GetNode().GetOrAdd<CanvasGroup>();
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    page.alpha = 0;
    CtrlUI->ViewRoot->Show(false);
    // The delay is only for a hero who is really lying there; otherwise the page fades in at once.
    if (hero && hero->mIsDead) co_await RealSeconds(fallSeconds);
    CtrlUI->ViewRoot->Show(true);
    Rest();
    Tween::Fade(page, 1, fadeSeconds);
}

// His pet may win the fight while he lies.
void DeadSys::AddListener() {
    scope.Listen(BattleCourse::Instance()->fightDecided, [this] { Reset(); });
}

void DeadSys::BindFunc() {
    const auto letBeastGo = [this] {
        // Done before GiveUp, whose callback may already lead away from this map.
        Net().ClearYearmap(MapSceneSys::Instance()->mapid);
        GiveUp();
    };
    Bind({{CtrlUI->GiveUpBtn, ClickSound::Close, [this] { GiveUp(); }},
          {CtrlUI->GiveUpDragonBtn, ClickSound::Button, letBeastGo},
          {CtrlUI->AdBtn, ClickSound::Button, [this] { WatchVideo(); }},
          {CtrlUI->DiamondBtn, ClickSound::Button, [this] { PayForRevive(); }}});
}

void DeadSys::Draw() {
    const int left = std::max(GetRevives().lastRebornNum, 0);
    const int videos = AdController::Instance()->LastNum(AdType::Reborn);
    ShowSignature(*CtrlUI->PlayerIDText, *CtrlUI->VersionText);
    CtrlUI->GiveUpDragonBtn->Show(YearMonster::IsyearMap(MapSceneSys::Instance()->mapid));
    CtrlUI->LastDateTime->SetText(mLeftTime ? CUility::FormatTimeSecond(mLeftTime) : "");
    CtrlUI->LastRebornTime->SetText(PageText(revivesLeftText, left));
    CtrlUI->ReviveLayout->Show(left > 0);
    CtrlUI->AdBtn->Show(videos != 0);
    CtrlUI->LastTime->SetText(PageText(TextId::videosLeftToday, videos));
    DrawPrice();
}

void DeadSys::DrawPrice() {
    // A coin goes before diamonds: with at least one, the coin is shown and the diamonds are
    // hidden. The diamond price is written in either case, and is red when the revive can't be
    // paid.
    const std::int64_t coins = Revives::GetCoins();
    CtrlUI->ReviveItem->Show(coins > 0);
    CtrlUI->ReviveItemNum->SetText(Format("x1 ({0})", coins));
    CtrlUI->Diamond->Show(coins <= 0);
    const std::string price = Format("×{0}", Revives::GetPrice());
    CtrlUI->DiamondNum->SetText(GetRevives().CanPay() ? price
                                                      : GameItemHelper::GetStrWithColor(price, TextColor::Normal_Red));
}

void DeadSys::SysUpdate() {
    if (!CtrlUI || mLeftTime == 0) return;
    // Under a cover the deadline moves on by the length of the frame, just as the clock does, so
    // the time left stands still.
    if (std::ranges::any_of(covers, CGameRoot::SystemIsOn)) beginTime += UpdateDeltaTime();
    const double left = beginTime - Clock::Unscaled();
    // The fraction is cut off, so 4.7 shows as 4, and the last second shows as 0 before time is
    // up.
    if (left > 0) return CtrlUI->LastDateTime->SetText(CUility::FormatTimeSecond(int(left)));
    // Without the callback there is nothing left to give up.
    if (!GiveUpCallBack) return;
    PlayClick(ClickSound::Close);
    GiveUp();
}

Routine DeadSys::DecideForHosting() {
    const double end = Clock::Game() + hostingSeconds;
    // Waits one second of game time, but wakes early when hosting is switched off.
    co_await Until([end] { return !Hosting::IsOn() || Clock::Game() >= end; });
    if (!Hosting::IsOn()) {  // the player has stopped it to decide for himself
        CtrlUI->GetNode().Show(true);
        showing = ShowAfterFall();
        co_return;
    }
    // PayForRevive is entered only when CanPay agrees, so a hosted hero who can't pay gives up
    // instead of being left with a message.
    if (Hosting::RevivesTheHero() && GetRevives().CanPay())
        PayForRevive();
    else
        GiveUp();
}

void DeadSys::GiveUp() { CGameRoot::CloseOverlapState(SystemEnum::Dead); }

void DeadSys::WatchVideo() {
    // Lifts a shorter remainder to one second: 0.3 becomes 1, while 5 stays 5. Without it the time
    // could run out before a cover stops the count-down.
    beginTime = std::max(beginTime, Clock::Unscaled() + leastSecondsForVideo);
    AdController::Instance()->ShowPosAds(AdType::Reborn, [page = Ref<DeadSys>(this)] {
        // The page may have closed while the video ran. Then nothing is revived, and UseFree isn't
        // called for it either.
        if (!page || !page->ReviveCallBack) return;
        GetRevives().UseFree();
        page->Revive();
    });
}

void DeadSys::PayForRevive() {
    // Checked before Pay, so nothing is charged once the callback is gone.
    if (!ReviveCallBack) return;
    if (GetRevives().Pay())
        Revive();
    else
        MessageTipSys::ShowMessage(tooFewDiamondsText);
}

void DeadSys::Revive() {
    // Taken out first, because Reset empties both callbacks. The callback runs after the page has
    // closed, and can't run twice.
    const ConfirmWindowCallback revive = std::exchange(ReviveCallBack, nullptr);
    Reset();
    revive();
}

void DeadSys::SysLeave() {
    showing.Stop();
    decision.Stop();
    ReviveCallBack = nullptr;
    // Moved to a local, so the callback runs at most once and may open this page again with new
    // ones.
    const ConfirmWindowCallback giveUp = std::exchange(GiveUpCallBack, nullptr);
    Page::SysLeave();
    // Reset and Revive arrive here with no callback, and a change of map decides nothing; only a
    // real giving up is recorded and passed on.
    if (!giveUp || IsMapChanging()) return;
    BattleCourse::Instance()->RecordGiveUp();
    giveUp();
}
