#include "game/features/hosting/Hosting.h"

#include "game/features/hosting/HomeHostWinSys.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/MapHostWinSys.h"

// Fades and progress bars take the independent slot while a window stays entered, so the slot says nothing.
bool Hosting::IsOn() { return MapHostWinSys::Instance()->IsSysEnter() || HomeHostWinSys::Instance()->IsSysEnter(); }

bool Hosting::IsScreenOff() {
    return MapHostWinSys::Instance()->IsCloseScreen() || HomeHostWinSys::Instance()->IsCloseScreen();
}

bool Hosting::RevivesTheHero() {
    return (MapHostWinSys::Instance()->IsSysEnter() && MapHostSys::AutoReborn()) ||
           (HomeHostWinSys::Instance()->IsSysEnter() && HomeHostWinSys::HomeAutoReborn());
}
