#pragma once
// The map of one chapter in one quality, and what can be done with it: opened with a map item, changed with stones and
// entered. The opened map itself is in the save; this is a small value that says which one is meant.
//
//     ChapterMap map = ChapterMap::Find(13);
//     if (map.Open() && map.Use(MapStone::Touch)) map.Enter();
//
// An operation that is refused changes nothing, tells the player why and answers false.
#include "game/features/hosting/MapNumbers.h"
#include "game/player/items/ItemBase.h"

struct ResMapData;
struct SGMapOneCS;

enum class MapStone { Touch, Wash, Blood };  // another quality, other affixes, more fog

class ChapterMap {
public:
    static constexpr int noFog = -1, thickestFog = 3, firstFoggyChapter = 13;

    ChapterMap() = default;
    ChapterMap(int chapter, int quality) : chapter(chapter), quality(quality) {}
    static ChapterMap Find(int chapter);  // the one that was opened last, else the white one

    int GetChapter() const { return chapter; }
    int GetQuality() const { return quality; }
    Rec<ResMapData> GetRow() const;  // none for a chapter without maps
    ItemBase GetItem() const { return {MapNumbers::ItemOf(chapter, quality), 1}; }
    Rec<SGMapOneCS> GetRecord() const;  // none until it is opened, and once it was entered
    bool IsOpened() const;              // with at least one affix
    int GetFog() const;
    std::uint32_t GetAvoidedAffix() const;  // the first that hosting washes away, or 0

    List<MapStone> GetStones() const;         // those that work on it
    ItemBase GetPrice(MapStone stone) const;  // the stone of its stage, as many as one use takes
    int CountSpare(MapStone stone) const;     // how many would be left after a use; below 0 when they are too few

    bool Open();      // for one of its map items
    void OpenPaid();  // its map item has left the bag before
    bool Use(MapStone stone);
    bool MayEnter() const;
    bool Enter() const;  // ends the present map

private:
    std::uint32_t GetRowId() const { return MapNumbers::RowOf(chapter, quality); }
    bool MayUse(MapStone stone) const;
    void PutOnTop(bool levelUp) const;
    void Roll(bool levelUp) const;

    int chapter = 0, quality = MapNumbers::white;
};
