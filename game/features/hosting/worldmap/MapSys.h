#pragma once
// The world map: the chapters of the road in three stages, each leading to its map items, and the way to hosting.
#include "game/core/resources/PageSys.h"

class MapInfoCell;
class UIMapView;

class MapSys : public OverlapPageSys<MapSys, UIMapView> {
public:
    MapSys();
    ~MapSys() override;
    static void Describe(Class<MapSys>& c);

    static void OpenSys() { CGameRoot::SwitchOverLapState(SystemEnum::Map); }
    static int selectStage();  // the one that was looked at last, from 1; kept on the device

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    void SetMapCell(const List<Ref<MapInfoCell>>& cells);  // draws them and lets a press open their chapter
    void PressStage(int stage);
    void SetSelMapStage(int stage);
};
