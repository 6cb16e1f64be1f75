// What the buttons of the battle screen do, when they show, their red dots and the guide's steps on them.
#include "game/core/framework/GameConstMgr.h"
#include "game/features/account/ranks/RankSys.h"
#include "game/features/activities/events/FastRewardSys.h"
#include "game/features/activities/tasks/AchieveSys.h"
#include "game/features/activities/tasks/TaskSys.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/battle/screen/Panels.h"
#include "game/features/common/Gate.h"
#include "game/features/common/RedDots.h"
#include "game/features/common/hud/AdBuffTimer.h"
#include "game/features/common/hud/FoldOutColumn.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/OfflineMapSys.h"
#include "game/features/hosting/worldmap/MapSys.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/features/modes/OfflineRewardSys.h"
#include "game/features/shop/AdBuffSys.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "views/uibattle/UISkillDesc.h"

namespace {
constexpr int leaveMapText = 100074;
constexpr float dragTurn = 10;  // degrees a second for each pixel that the finger moves in a frame

// The press itself leaves nothing; leaving is handed to AskToLeaveMap as an action. There the
// giving up is recorded before the exit, while the course still belongs to the map that is being
// left.
void GoOut() {
    AskToLeaveMap(leaveMapText, [] {
        BattleCourse::Instance()->RecordGiveUp();
        BattleCourse::Instance()->BtnExitPlayMap();
    });
}

void LookOverHeroShoulder() {
    // Between maps there may be no hero, and the camera then stays as it is. Otherwise it takes
    // over the hero's heading, the turn about the y axis.
    if (const Ref<Hero> hero = RoleManager::Instance()->mainRole)
        CameraMotion::Instance()->RotateCamFollow(hero->m_transform->GetEuler().y, 0);
}

// The page is captured by value, because the returned action is kept by a button long after this
// call has ended.
std::function<void()> Overlay(SystemEnum system) {
    return [system] { CGameRoot::OverlapState(system); };
}
std::function<void()> AdBuffPicker(AdBuffTypeEnum kind) {
    return [kind] { AdBuffSys::OpenSys(kind); };
}
// Holds its own Ref to the panel, so it does not depend on the row or the view reference in
// BindFunc, which are gone when the button is pressed.
std::function<void()> Hide(Ref<Node> panel) {
    return [panel] { panel->Show(false); };
}
}  // namespace

// Turns a table into bound buttons. A row passes up to two layers: the Gate, if it names a
// function, and around that the closing of the skill description. A new button needs just a row
// here, but its visibility is decided elsewhere, for some of them in UpdateAutoUI. Actions that
// use panels rely on the screen being entered, as the panels exist only then.
void UIBattleSys::BindFunc() {
    enum Desc { Stays, Hides };  // the description of a skill
    struct Row {
        Widget button;
        ClickSound sound;
        Desc desc;
        std::uint32_t function;
        std::function<void()> action;
    };
    using enum ClickSound;
    using S = SystemEnum;
    const UIBattleView& v = *CtrlUI;
    const Row rows[] = {
        {v.BtnBossKill, SoundId::offline, Hides, FunctionId::none, ChallengeButton::Press},
        {v.OfflineRewardBtn, SoundId::offline, Stays, FunctionId::none,
         [] { OfflineRewardSys::OpenOfflineSys(false); }},
        {v.FastRewardBtn, SoundId::offline, Stays, FunctionId::fastReward, [] { FastRewardSys::OpenSys(); }},
        {v.BtnMapInfo, Button, Hides, FunctionId::worldMap, [] { MapSys::OpenSys(); }},
        {v.BtnAchieve, Button, Hides, FunctionId::events, [] { AchieveSys::OpenAchieveSys(); }},
        {v.BtnTask, Button, Hides, FunctionId::none, [] { TaskSys::OpenOrCloseTask(); }},
        {v.BtnAdGift, Button, Hides, FunctionId::none, Overlay(S::Welfare)},
        {v.DiamondAddBtn, Button, Hides, FunctionId::none, Overlay(S::Welfare)},
        {v.BtnDialog, Button, Hides, FunctionId::none, Overlay(S::Story)},
        {v.RankBtn, Close, Stays, FunctionId::none, [] { RankSys::OpenSys(); }},
        {v.HeadImg, Button, Hides, FunctionId::none, [] { CGameRoot::SwitchOverLapState(S::Setting); }},
        {v.BtnAdBuff->Press, None, Stays, FunctionId::none, AdBuffPicker(AdBuffTypeEnum::E_AttrBuff)},
        {v.BtnAdDropBuff->Press, None, Stays, FunctionId::none, AdBuffPicker(AdBuffTypeEnum::E_DropBuff)},
        {v.BtnGoOut, None, Stays, FunctionId::none, GoOut},
        {v.BtnCamera, Button, Stays, FunctionId::none, LookOverHeroShoulder},
        {v.MapWordBtn, Button, Hides, FunctionId::none, [this] { panels->map.ToggleWords(); }},
        {v.MapWordPanel, Close, Stays, FunctionId::none, Hide(v.MapWordPanel)},
        {v.SkillDescPanel, Button, Hides, FunctionId::none, nullptr},
        {v.BuffBtn, Button, Stays, FunctionId::none, [this] { panels->hero.OpenBuffList(); }},
        {v.CloseBuffDesc, Close, Stays, FunctionId::none, Hide(v.BuffDescPanel)},
        {v.CloseBuffDescBtn, Close, Stays, FunctionId::none, Hide(v.BuffDescPanel)},
        {v.AdCardBtn, Button, Stays, FunctionId::none, [this] { panels->hero.OpenCardDesc(); }},
        {v.CloseCardDesc, Close, Stays, FunctionId::none, Hide(v.AdMonthCardDesc)},
        {v.CloseCardDescBtn, Close, Stays, FunctionId::none, Hide(v.AdMonthCardDesc)},
    };
    for (const Row& row : rows) {
        // A row whose function is not zero gets its action from the Gate, which is given the
        // function to judge by. The others are bound directly.
        ButtonRow bound = row.function ? Gate::Row(row.button, row.sound, row.function, row.action)
                                       : ButtonRow(Ref<Node>(row.button), row.sound, row.action);
        // The description is closed by the outer layer, so it goes away whatever the Gate then
        // makes of the press. The old action is copied into the new one before it is overwritten;
        // capturing bound by reference would leave it calling itself or a dead local.
        if (row.desc == Hides)
            bound.action = [this, action = bound.action] {
                HideSkillDesc();
                // The row of SkillDescPanel has no action: a press on the description does nothing
                // but close it.
                if (action) action();
            };
        Bind({std::move(bound)});
    }
    // BtnCamera has a row above for a press; dragging it is a second use and needs listeners that
    // the table cannot express.
    BindCameraDrag();
}

// CtrlUI is used unchecked, so callers have to be sure that the screen is entered. EnterMap calls
// this too, which keeps a description from staying open on the next map.
void UIBattleSys::HideSkillDesc() { Show(CtrlUI->SkillDescPanel, false); }

void UIBattleSys::BindCameraDrag() {
    UIEventListener& drag = *UIEventListener::Get(CtrlUI->BtnCamera);
    // While the finger turns the camera, following is off, or both would move it at once. The end
    // of the drag switches it on whatever it was before.
    drag.onBeginDrag = [](Vec2) { CameraMotion::Instance()->CamAutoFollow = false; };
    drag.onEndDrag = [](Vec2) { CameraMotion::Instance()->CamAutoFollow = true; };
    drag.onDragDelta = [](Vec2 moved) {
        // Only the sideways part of the movement counts. A move of 5 pixels in a frame of 0.02
        // seconds turns the camera by 5 * 10 * 0.02 = 1 degree.
        CameraMotion::Instance()->RotateCam(moved.x * dragTurn * float(Clock::Delta()), 0, true);
    };
}

// Runs after a fold, a change of the main map and each Draw, so it must set every button both ways
// and not just show it. With the column folded and welfare unlocked, the two gift buttons are
// hidden, while BtnAchieve depends on its unlock alone.
void UIBattleSys::UpdateAutoUI() {
    const bool open = CtrlUI->RightBtns->IsOpen();
    const bool gifts = GameItemHelper::CheckFuncUnlock(FunctionId::welfare);
    Show(CtrlUI->BtnAchieve, GameItemHelper::CheckFuncUnlock(FunctionId::events));
    Show(CtrlUI->BtnAdGift, open && gifts);
    Show(CtrlUI->DiamondAddBtn, open && gifts);
    Show(CtrlUI->BtnAdBuff, open && IsAdBuffUnlocked(AdBuffTypeEnum::E_AttrBuff));
    Show(CtrlUI->BtnAdDropBuff, open && IsAdBuffUnlocked(AdBuffTypeEnum::E_DropBuff));
    // Ranks need a server, so the button is left out when no address is set.
    Show(CtrlUI->RankBtn, !GameConstMgr::serverIP().empty());
    // Fitting comes last, because the column can take its size only from buttons that are already
    // shown or hidden.
    CtrlUI->RightBtns->Fit();
}

// Called once for each entry from AddListener, not from Draw, since the dots are registered in the
// page's scope and live as long as it does. Each dot is paired with the checks that light it.
void UIBattleSys::ShowRedDots() {
    RedDots::Show(scope, {{CtrlUI->AchieveRed, {AchieveSys::RedPoint}},
                          {CtrlUI->TaskRed, {TaskSys::CanCompleteHeldTask}},
                          {CtrlUI->GiftRed, {WelfareSys::RedPoint}},
                          {CtrlUI->ArrowRed, {WelfareSys::RedPoint}},  // the column that it folds has no other dot
                          {CtrlUI->EarningsRed, {OfflineMapSys::HasNewChapter}},
                          {CtrlUI->MapRed, {MapHostSys::HasHeroReturned}}});
}

// A step whose button this map hides waits for a map that shows it.
void UIBattleSys::OfferGuideSteps() {
    // SysEnter opens the guide page for step 1001 under its own constant, so the two numbers have
    // to stay the same.
    constexpr std::uint32_t challengeStep = 1001, openMapStep = 7002, timeAwayStep = 8002;
    const std::pair<std::uint32_t, Ref<Node>> presses[] = {{challengeStep, CtrlUI->BtnBossKill},
                                                           {openMapStep, CtrlUI->BtnMapInfo},
                                                           {timeAwayStep, CtrlUI->OfflineRewardBtn}};
    // Draw comes here again for each map, so the earlier offers are withdrawn first. Otherwise a
    // step would be offered twice, or stay on a button that is now hidden.
    guideScope.End();
    // If a map hides BtnMapInfo but shows the other two, steps 1001 and 8002 are offered and 7002
    // is left for later.
    for (const auto& [step, button] : presses)
        if (button->IsActive()) GuideSteps::Offer(guideScope, {{step, button}});
}
