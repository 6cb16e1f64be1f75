#include "game/features/hosting/Hosting.h"

#include "game/features/hosting/HomeHostWinSys.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/MapHostWinSys.h"

// Fades and progress bars take the independent slot while a window stays entered, so the slot says nothing.
bool Hosting::IsOn() { return MapHostWinSys::Instance()->IsSysEnter() || HomeHostWinSys::Instance()->IsSysEnter(); }

bool Hosting::IsScreenOff() {
    const auto isDark = [](const auto& window) { return window && window->IsCloseScreen(); };  // none before the start
    return isDark(MapHostWinSys::Instance()) || isDark(HomeHostWinSys::Instance());
}

bool Hosting::RevivesTheHero() {
    return (MapHostWinSys::Instance()->IsSysEnter() && MapHostSys::AutoReborn()) ||
           (HomeHostWinSys::Instance()->IsSysEnter() && HomeHostWinSys::HomeAutoReborn());
}
