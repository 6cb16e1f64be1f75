#pragma once
// The page of one chapter's map: choosing a map item and opening it, changing it with stones, entering it. Online
// hosting has the page do all that by itself (MapInfoSysHosted.cpp), while the player may still press its buttons.
#include "game/core/resources/PageSys.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "game/features/items/rebuild/StoneCell.h"

class UIMapInfoPageView;

class MapInfoSys : public PageSys<MapInfoSys, UIMapInfoPageView> {
public:
    MapInfoSys();
    ~MapInfoSys() override;
    static void Describe(Class<MapInfoSys>& c);

    // An open page changes to that chapter. Both stop a map that is being prepared.
    static void OpenMapInfo(std::uint32_t baseRow);
    static void LikeOpenMapPanel(std::uint32_t mapItem);
    void OnStoneClick(int index);

    // Prepares and enters a map of the open page's chapter by the hosting rules. Its map item has left the bag before,
    // and goes back there when the run ends without having opened it.
    void StartPregress(std::uint32_t mapItem);
    // The same, with its page, for one that is handed over for online hosting. It is counted off only in the step that
    // opens it or gives it back, so the game may end at any moment without losing it.
    void PrepareHandedOver(std::uint32_t mapItem);
    void StopAllProgress();
    bool IsPreparing() const { return IsSysEnter() && mainMed.IsRunning(); }  // and enters the map by itself

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    static void Close();
    void DrawHead();
    void DrawChoice();
    void DrawOpened();
    void DrawCell(int index, const ItemBase& price, bool chosen);
    void PressCell(int index);
    void Use(MapStone stone);

    Routine LikeUseMapStone();
    Routine RaiseQuality();
    Routine WashAvoidedAffixes();
    Routine AddFog();
    bool HasSpare(MapStone stone) const;
    std::uint32_t TakeUnopened();
    void ReturnUnopened();

    ChapterMap map;
    MapStone m_selectStone = MapStone::Wash;
    StoneChange otherStone;
    Routine mainMed;
    std::uint32_t unopened = 0;  // the map item that the run has yet to open
    bool isHandedOver = false;   // it still stands in the list of online hosting
};
