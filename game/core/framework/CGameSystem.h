#pragma once
// Base of every game system: a page, an overlay or an always-on service. The root creates each once and drives it:
// awake, initialise (records are loaded), enter, update, leave. A script function named `luaScriptName` + ".SysEnter"
// or ".SysLeave" takes over that step.
#include <string>

#include "engine/scene/Describe.h"

class CGameSystem : public Component {
public:
    static void Describe(Class<CGameSystem>& c);

    bool IsSysOk = true;  // may be entered; scripts may clear it
    bool IsSysEnter() const { return entered; }
    bool IsSysInit() const { return awake; }
    float UpdateDeltaTime() const { return updateInterval; }

    // Drivers, called by the root. Each guards its step.
    void _SysAwake();
    void _SysInit(float interval);
    void _SysEnter();
    void _SysUpdate();
    void _SysLeave();
    void QuitGame();

    // Whether entering shows a page. The playtest asks it to list the pages that it never reached.
    virtual bool HasPage() const { return false; }

    std::string luaScriptName;

protected:
    virtual void SysAwake() {}
    virtual void SysInit() {}
    virtual void SysEnter() {}
    virtual void BindFunc() {}      // by the system's own SysEnter: buttons and lists
    virtual void AddListener() {}   // by the system's own SysEnter: event listeners
    virtual void SysUpdate() {}     // each fixed step while entered
    virtual void SysUpdateOne() {}  // at most once a real second while entered
    virtual void SysLeave() {}

private:
    bool RunScript(const char* step) const;  // whether there is such a function
    bool awake = false, entered = false, entering = false, leaveWanted = false;
    float updateInterval = 0;
    double recordTime = 0;
};
