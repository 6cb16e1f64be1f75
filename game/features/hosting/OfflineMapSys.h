#pragma once
// The chapters that can earn while the game is closed, the richest first. From here the player goes to set a chapter's
// yield against the clock. It stands in for the offline reward page, and returns to it.
#include "game/core/resources/PageSys.h"

struct MapEccectItem;
class UIOfflineMapCellView;
class UIOfflineMapPageView;

class OfflineMapSys : public OverlapPageSys<OfflineMapSys, UIOfflineMapPageView> {
public:
    OfflineMapSys();
    ~OfflineMapSys() override;
    static void Describe(Class<OfflineMapSys>& c);

    static void OpenOfflineMap(const List<Rec<MapEccectItem>>& maps);
    static bool IsInRecordMap();
    static bool HasNewChapter();  // one to be timed, which the player has not seen here yet

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void Fill(UIOfflineMapCellView& cell, const MapEccectItem& map) const;
    Ref<Node> FindFirstButton() const;

    List<Rec<MapEccectItem>> m_cachelist;
    std::uint32_t currentMapId = 0;  // the one that earns now
    std::uint32_t newMapId = 0;      // the one that a dot has led to, or none
};
