#pragma once
// The hosting page, where map items are handed over to be played without the player. Offline the authority settles them
// against the clock; online the hosting window really plays them. The page holds only the choice that is being made.
#include <array>

#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"
#include "game/features/hosting/MapChoice.h"
#include "game/features/hosting/MapNumbers.h"

class ItemBase;
class UIMapHostOfflineItemView;
class UIMapHostPageView;

class MapHostSys : public PageSys<MapHostSys, UIMapHostPageView> {
public:
    MapHostSys();
    ~MapHostSys() override;
    static void Describe(Class<MapHostSys>& c);

    static void OpenMapHost() { CGameRoot::OverlapState(SystemEnum::MapHost); }
    static bool OfflineMapRed();      // what offline hosting brought waits to be taken
    static bool HasHeroReturned();    // so it does, or its time is used up and the player has yet to settle it
    static int GetOfflineLeftTime();  // seconds

    // A mask for whoever keeps the player waiting on the open page. It goes at the latest when the maps are settled.
    void OpenCleanMask();
    void CloseCleanMask();

    // The rules of online hosting. They are kept on the device, and off at first.
    static bool AutoAvoidWords();      // wash affixes away that are hard to bear
    static bool AutoImproveQuality();  // touch a map until it is pink or orange
    static bool AutoReborn();          // pay for rising again
    static bool AutoMist();            // add all the fog that a map takes
    static void SetAutoAvoidWords(bool on);
    static void SetAutoImproveQuality(bool on);
    static void SetAutoReborn(bool on);
    static void SetAutoMist(bool on);

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;
    void SysLeave() override;

private:
    static constexpr int noTimeText = 100121;
    static void Close() { CGameRoot::CloseOverlapState(SystemEnum::MapHost); }
    bool IsOnline() const { return tabs.GetOpen() == TabType::Map_Online; }

    // The offline tab (MapHostSysOffline.cpp).
    void BindOffline();
    void OpenOfflineTab();
    void LoadBookedMaps();
    void UpdateOfflinePanel(bool backToStart);
    void RefreshOfflineTime();
    void ChooseOffline(int quality);
    void StartOffline();
    Routine CleanScenes();
    std::int64_t GetTotalCostTime() const;  // minutes
    std::int64_t CountThatFitsToday(int quality) const;

    // The online tab (MapHostSysOnline.cpp).
    void BindOnline();
    void UpdateOnlinePanel(bool backToStart);
    void SaveRealOnlineMaps();
    void StartOnline();

    // The window in which both tabs choose.
    static int GetRoadLevel();  // decides which maps are on offer
    MapChoice& GetOpenChoice();
    void ShowSelection(bool backToStart);
    void FillSelectionCell(UIMapHostOfflineItemView& cell, const ItemBase& map);
    void Put(std::uint32_t mapItem, std::int64_t count);
    void RedrawChoice();

    TabSet tabs;
    Routine dots;                                            // of the mask
    std::array<MapChoice, MapNumbers::pink> offlineChoices;  // from white; while hosting runs, what was booked
    int m_openQuality = MapNumbers::white;
    MapChoice onNewAddList;  // chosen for online hosting and not yet handed over
};
