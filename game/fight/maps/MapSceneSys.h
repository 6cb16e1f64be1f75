#pragma once
// The current map: how the hero arrives, loading and entering.
#include "game/core/framework/GameSys.h"

class MapSceneSys : public GameSys<MapSceneSys> {
public:
    // The map that the player last stood on, or the first one, behind the loading page.
    void FirstEnterGame();
    bool HasEnterMap() const { return entered; }
    float GetLoadingProgress() const;

private:
    Routine LoadMap();
    void PlaceHero();
    bool entered = false;
    std::shared_ptr<class SceneLoad> loading;
};
