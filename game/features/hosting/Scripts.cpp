// What scripts see of the map pages and of hosting.
#include "game/features/hosting/HomeHostWinSys.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/MapHostWinSys.h"
#include "game/features/hosting/OfflineMapSys.h"
#include "game/features/hosting/compounding/ItemCompoundSys.h"
#include "game/features/hosting/worldmap/MapInfoCell.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "game/features/hosting/worldmap/MapSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/maps/MapEccectItem.h"
#include "views/uimap/UIMap.h"
#include "views/uimap/UIMapInfoPage.h"

// The SysEnter, SysUpdateOne and SysLeave entries are lambdas without captures that go through
// Instance(), so a script calls them without holding the page. SetMapCell, AddListener and
// BindFunc are bound as methods and need the page object. CtrlUI is read-only here: a script can
// reach the view but cannot replace it.
void MapSys::Describe(Class<MapSys>& c) {
    c.base<CGameSystem>()
        .function("OpenSys", &OpenSys)
        .function("selectStage", &selectStage)
        .method("SetMapCell", &MapSys::SetMapCell)
        .readOnly(
            "CtrlUI", +[](MapSys& page) { return page.CtrlUI; })
        .function(
            "SysEnter", +[] { Instance()->SysEnter(); })
        .function(
            "SysUpdateOne", +[] { Instance()->SysUpdateOne(); })
        .function(
            "SysLeave", +[] { Instance()->SysLeave(); })
        .method("AddListener", &MapSys::AddListener)
        .method("BindFunc", &MapSys::BindFunc);
}
DESCRIBED(MapSys);

// The script name LikeUseMapStone is bound to StartPregress, so both names start the same run with
// a map item. The C++ member called LikeUseMapStone is another function: it is private, takes no
// item and returns a Routine. Binding it here instead would change what scripts get.
void MapInfoSys::Describe(Class<MapInfoSys>& c) {
    c.base<CGameSystem>()
        .function("OpenMapInfo", &OpenMapInfo)
        .function("LikeOpenMapPanel", &LikeOpenMapPanel)
        .method("OnStoneClick", &MapInfoSys::OnStoneClick)
        .method("StartPregress", &MapInfoSys::StartPregress)
        .method("LikeUseMapStone", &MapInfoSys::StartPregress)
        .method("StopAllProgress", &MapInfoSys::StopAllProgress)
        .readOnly(
            "CtrlUI", +[](MapInfoSys& page) { return page.CtrlUI; })
        .function(
            "SysEnter", +[] { Instance()->SysEnter(); })
        .function(
            "SysLeave", +[] { Instance()->SysLeave(); })
        .method("AddListener", &MapInfoSys::AddListener)
        .method("BindFunc", &MapInfoSys::BindFunc);
}
DESCRIBED(MapInfoSys);

// The page functions and GetOfflineLeftTime are static members, so scripts need no object for
// them; the two mask calls act on an instance.
void MapHostSys::Describe(Class<MapHostSys>& c) {
    c.base<CGameSystem>()
        .function("OpenMapHost", &OpenMapHost)
        .function("OfflineMapRed", &OfflineMapRed)
        .method("OpenCleanMask", &MapHostSys::OpenCleanMask)
        .method("CloseCleanMask", &MapHostSys::CloseCleanMask)
        .function("GetOfflineLeftTime", &GetOfflineLeftTime);
}
DESCRIBED(MapHostSys);

// The strings are what scripts depend on, so a C++ rename must leave them as they are:
// isCloseScreen is answered by the getter IsCloseScreen and has no setter.
void MapHostWinSys::Describe(Class<MapHostWinSys>& c) {
    c.base<CGameSystem>()
        .function("OpenMapHostWin", &OpenMapHostWin)
        .method("UseItemMap", &MapHostWinSys::UseItemMap)
        .readOnly("isCloseScreen", &MapHostWinSys::IsCloseScreen);
}
DESCRIBED(MapHostWinSys);

// Scripts use an item here by the name UseItem, but by UseItemMap on MapHostWinSys, so the two are
// not interchangeable.
void HomeHostWinSys::Describe(Class<HomeHostWinSys>& c) {
    c.base<CGameSystem>()
        .method("UseItem", &HomeHostWinSys::UseItem)
        .readOnly("isCloseScreen", &HomeHostWinSys::IsCloseScreen);
}
DESCRIBED(HomeHostWinSys);

void OfflineMapSys::Describe(Class<OfflineMapSys>& c) {
    c.base<CGameSystem>().function("OpenOfflineMap", &OpenOfflineMap).function("IsInRecordMap", &IsInRecordMap);
}
DESCRIBED(OfflineMapSys);

// CompoundSelected returns at once while the page has no view or nothing was put in, so a script
// need not check for either.
void ItemCompoundSys::Describe(Class<ItemCompoundSys>& c) {
    c.base<CGameSystem>()
        .function("OpenPanel", &OpenPanel)
        .method("CompoundSelected", &ItemCompoundSys::CompoundSelected);
}
DESCRIBED(ItemCompoundSys);
