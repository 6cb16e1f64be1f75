#include "game/core/framework/CGameSystem.h"

#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/LuaManager.h"

DESCRIBED(CGameSystem);

void CGameSystem::Describe(Class<CGameSystem>& c) {
    c.base<Component>()
        .field("IsSysOk", &CGameSystem::IsSysOk)
        .field("luaScriptName", &CGameSystem::luaScriptName)
        .readOnly("IsSysEnter", &CGameSystem::IsSysEnter)
        .readOnly("IsSysInit", &CGameSystem::IsSysInit)
        .readOnly("UpdateDeltaTime", &CGameSystem::UpdateDeltaTime)
        .method("SysEnter", &CGameSystem::SysEnter)  // its own step, for scripts that add to it
        .method("SysLeave", &CGameSystem::SysLeave)
        .method("QuitGame", &CGameSystem::QuitGame);
}

bool CGameSystem::RunScript(const char* step) const {
    Ref<LuaManager> scripts = LuaManager::Instance();
    return scripts && scripts->CallFunction(luaScriptName + step);
}

void CGameSystem::_SysAwake() {
    if (awake) return;
    SysAwake();
    luaScriptName = "Lua" + GetNode().GetName();
    awake = true;
}

void CGameSystem::_SysInit(float interval) {
    if (awake) SysInit();
    updateInterval = interval;
}

void CGameSystem::_SysEnter() {
    if (!IsSysOk || !awake || entered || entering) return;
    entering = true;
    leaveWanted = false;
    Guard(luaScriptName.c_str(), [&] {
        if (!RunScript(".SysEnter")) SysEnter();
    });
    entering = false;
    entered = true;  // also after an error: what has begun can be left
    // A system may close itself while it enters: it is left as soon as the step is over.
    if (leaveWanted) _SysLeave();
}

void CGameSystem::_SysUpdate() {
    if (!entered) return;
    SysUpdate();
    if (!entered || Clock::Real() <= recordTime) return;
    recordTime = Clock::Real() + 1;
    SysUpdateOne();
}

void CGameSystem::_SysLeave() {
    if (entering) leaveWanted = true;
    if (!entered) return;
    entered = false;
    Guard(luaScriptName.c_str(), [&] {
        if (!RunScript(".SysLeave")) SysLeave();
    });
}

void CGameSystem::QuitGame() { FrameLoop::Quit(); }
