/*
 * OnShow3 stores three steps and switches to the loading state, whose entry starts the coroutine
 * Change. Change runs the first step, unloads assets, awaits the load routine and then moves on to
 * the battle and the last step. Meanwhile Frame eases the bar towards the reported progress.
 */
#include "game/core/resources/LoadingSys.h"

#include "engine/base/Random.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"

namespace {
constexpr int pictureCount = 4;
constexpr float easeSpeed = 3;       // share of the way left that the bar goes in a second
constexpr double restSeconds = 0.1;  // with the map complete
}  // namespace

void LoadingSys::OnShow3(std::function<void()> first, std::function<Routine()> load, std::function<void()> finish) {
    steps = {std::move(first), std::move(load), std::move(finish)};
    CGameRoot::SwitchStateSington(SystemEnum::Loading);
}

void LoadingSys::ShowPicture(UILoadingView& page, int picture) {
    page.img_bg->SetTexture(ResMgr::LoadAsset<Texture>(Format("uisprites/uiloading/{0}", picture)));
}

void LoadingSys::ShowTip(UILoadingView& page) {
    const List<Rec<ResLoadingData>>& tips = GetAllRecord<ResLoadingData>();
    // The index relies on Range leaving out its upper bound. An empty table gives an empty text.
    page.TextContent->SetText(tips.empty() ? "" : tips[std::size_t(Random::Range(0, tips.Count()))]->content());
}

void LoadingSys::SysEnter() {
    Transition::SysEnter();
    Change();
}

void LoadingSys::Draw() {
    ShowPicture(*CtrlUI, Random::Range(0, pictureCount));
    ShowTip(*CtrlUI);
    CtrlUI->BtnOpenLog->Show(false);
    CtrlUI->TextDesc->SetText("");
    fillAmount = 0;
}

Routine LoadingSys::Change() {
    co_await NextFrame();
    // Emptied on taking, so steps found further down can only belong to a newer request.
    TransitionSteps now = std::exchange(steps, {});
    if (now.unloadResCallback) {
        now.unloadResCallback();
        co_await NextFrame();
    }
    ResMgr::UnloadAll(false);
    if (now.delegateFun) {
        co_await Scenes::LoadSlowly("_empty");
        co_await now.delegateFun();
    }
    fillAmount = 0;
    co_await RealSeconds(restSeconds);
    if (steps.unloadResCallback || steps.delegateFun) {  // asked for meanwhile: the page stays for it
        // The finished request still gets its last step, then a new Change serves the newer one
        // without entering the battle in between.
        Run(now.finishCallback);
        Change();
        co_return;
    }
    CGameRoot::SwitchStateSington(SystemEnum::Battle);
    Run(now.finishCallback);
}

void LoadingSys::Frame() {
    if (!CtrlUI) return;
    const float progress = AboveCore::Get().GetLoadingProgress();
    // With 0.02 seconds a frame the share is 0.06, so a bar at 0.5 moves to 0.53 for a progress of
    // 1. The clamp keeps frames longer than a third of a second from overshooting.
    fillAmount += (progress - fillAmount) * std::clamp(float(Clock::UnscaledDelta()) * easeSpeed, 0.0f, 1.0f);
    CtrlUI->img_loadingBar->SetFill(fillAmount);
}
