#pragma once
// The one root of the running game. It creates every game system, knows which are open, and drives the fixed logic
// step and the frame. Systems open each other through its class-wide operations:
//
//     CGameRoot::SwitchStateSington(SystemEnum::Pet);   a full page, everything else closes
//     CGameRoot::OverlapState(SystemEnum::ItemTip);     stacked on what is open
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Signal.h"
#include "game/core/framework/CGameSystem.h"
#include "game/core/framework/Singleton.h"
#include "game/core/framework/SystemEnum.h"
#include "game/core/types/GamePlatform.h"
#include "game/core/types/Language.h"

struct SystemRow {
    SystemEnum id;
    const char* name;  // of its node; scripts find it as "Lua" + name
    CGameSystem* (*add)(Node& node);
};

class CGameRoot : public TUSingleton<CGameRoot> {
public:
    static void Describe(Class<CGameRoot>& c);
    // Filled by game/start before the root's scene loads.
    static void SetSystems(std::span<const SystemRow> rows);

    // Settings of the root object in its scene.
    int firstSystem = 0;
    GamePlatform currentPlat = GamePlatform::Platform_China;
    std::string version;        // of the application that the scene was made for; empty is any
    bool useLocalTime = false;  // the first time source, whatever the remote settings say
    Ref<Node> gameSysParent, platform;

    Signal<Language> ChangeLanguage;
    Signal<> stateLeaveCallback, stateEnterCallback;

    void SetLanguage(Language language);
    bool IsGamePause() const;  // roles stand still, or no trusted time is known yet
    void LoadFileData();       // initialises every system once the records are loaded
    void EnterGame();          // enters the always-on systems and arms the timers

    static CGameSystem* GetSystem(SystemEnum id);
    static SystemEnum GetState() { return state.current; }  // the open page; None before the first
    static SystemEnum GetPreviousState() { return state.previous; }

    // Whatever closes all overlays spares the cover of a video that still runs.
    static void SwitchState(SystemEnum id);
    static void SwitchStateSington(SystemEnum id);  // closes every overlay first
    static void OverlapState(SystemEnum id);
    static void SwitchOverLapState(SystemEnum id);  // closes the other overlays first
    static void CloseOverlapState(SystemEnum id);
    static void CloseAllOverlapState();
    // One slot beside the page and the overlays: for fades, progress bars and windows that none of them closes.
    static void OpenIndependentState(SystemEnum id);
    static void CloseIndependentState(SystemEnum id);
    static bool SystemIsOn(SystemEnum id);  // current or an overlay; the independent slot does not count
    static bool IsOverSysOn() { return !state.overlays.empty(); }

    void Created() override;
    void Started() override;
    void FixedStep() override;
    void Frame() override;

private:
    struct States {
        std::vector<std::pair<SystemEnum, Ref<CGameSystem>>> systems;  // in the order of their creation
        SystemEnum current = SystemEnum::None, previous = SystemEnum::None, independent = SystemEnum::None;
        std::vector<SystemEnum> overlays;  // oldest first
    };
    static States state;
    static void Close(SystemEnum id);
    void CreateSystems();
    void ReadLanguage();

    double nextOnlineMark = 0, nextBackup = 0;
};
