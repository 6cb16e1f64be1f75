/*
 * Offers one action behind one button. OpenWin stores the icon path and the action, then redraws
 * the page if it is open or enters it. The button and outside callers share TryPickUp, which
 * closes the window and runs the action.
 */
#include "game/core/resources/HandleWinSys.h"

namespace {
const std::map<HandleType, std::string_view> icons = {
    {HandleType::OpenDoor, "main-interface_0021_kaimen"}, {HandleType::Collect, "main-interface_0024_caiji"},
    {HandleType::CutTree, "main-interface_0022_famu"},    {HandleType::Dig, "main-interface_0025_wakuang"},
    {HandleType::Search, "main-interface_0026_souxun"},   {HandleType::Fish, "main-interface_0023_diaoyu"}};
}  // namespace

void HandleWinSys::OpenWin(HandleType kind, std::function<void()> action) {
    // Instance() is dereferenced on the next line, so the window must be registered by the time
    // this statement ends.
    if (!Instance()) Node::Create("HandleWinSys", &CGameRoot::Instance()->GetNode())->Add<HandleWinSys>()->_SysAwake();
    HandleWinSys& window = *Instance();
    if (const auto icon = icons.find(kind); icon != icons.end())
        window.content = Format("uis/uibattle/{0}", icon->second);
    window.callback = std::move(action);
    if (window.CtrlUI)
        window.Draw();
    else
        window._SysEnter();
}

void HandleWinSys::TryPickUp() {
    if (!Instance() || !Instance()->CtrlUI) return;
    // Taken out and closed before it runs, so an action that opens the window again is not closed
    // by its own predecessor.
    const auto action = std::exchange(Instance()->callback, nullptr);
    Close();
    if (action) action();
}

void HandleWinSys::Close() {
    if (Instance()) Instance()->_SysLeave();
}

void HandleWinSys::BindFunc() {
    Bind({{CtrlUI->HandleBtn_Button, ClickSound::Button, [] { TryPickUp(); }}});
}

void HandleWinSys::Draw() { UIManager::Instance()->LoadUITextrue(*CtrlUI->Icon_Image, content); }
