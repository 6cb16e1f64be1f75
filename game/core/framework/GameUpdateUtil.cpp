/*
 * Opens the connection to the message server with the first instance, if the settings give an
 * address, and closes it when no instance is left.
 */
#include "game/core/framework/GameUpdateUtil.h"

#include "engine/device/Settings.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/framework/GameConstMgr.h"

DESCRIBED(GameUpdateUtil);

void GameUpdateUtil::Describe(Class<GameUpdateUtil>& c) { c.base<Component>(); }

void GameUpdateUtil::Created() {
    TUSingleton::Created();
    // A further instance is neither kept nor opens a second connection.
    if (Instance() != this) return;
    Scenes::Keep(GetNode());
    if (const std::string address = GameConstMgr::serverIP(); !address.empty())
        AboveCore::Get().OpenNetwork(address, GameConstMgr::serverPort());
}

void GameUpdateUtil::Destroyed() {
    TUSingleton::Destroyed();
    if (!Instance()) AboveCore::Get().CloseNetwork();
}
