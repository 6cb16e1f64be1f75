#pragma once
// The town as a place: it stands far from the map, whose fight goes on, and shows with a light and a camera of its own.
// MainCitySys makes this component and tells it of taps; the town itself is loaded when it is first shown.
#include <optional>

#include "engine/draw/Camera.h"
#include "game/core/framework/Singleton.h"

class MainCityController : public TUSingleton<MainCityController> {
public:
    static void Describe(Class<MainCityController>& c);

    void OpenOrClosePanel(bool open);
    void SetAmbientLight();  // a light that is not the town's is the map's: it is put aside until the town closes

    // Whether taps count. Pages over the town need not switch them off: a press on a page never reaches the town.
    void OpenRayCast();
    void CloseRayCast() { receiveRay = false; }

    void FitCamera();  // a taller screen shows more, not a narrower street

    // Points are pixels of the screen.
    std::string FindPerson(Vec2 point) const;  // the name of what stands there, or nothing
    std::optional<Vec2> FindOnScreen(std::string_view person, float aboveGround) const;

    Ref<Node> city, cameraPovit, uiCameraPovit;
    Ref<Camera> gameCamera;
    bool receiveRay = true;

    void Created() override;
    void LateFrame() override { SetAmbientLight(); }

private:
    void Load();
    Ref<Sun> sun;
    float plannedView = 0;                      // degrees, on the shortest screen
    std::optional<Surroundings> cachedAmbient;  // the map's, while the town shows
};
