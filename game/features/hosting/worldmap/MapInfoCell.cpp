/*
 * Draws one chapter of the world map from mapId, which must be set before SetMapInfo is called. A
 * chapter is reached when its white map has a row and the main line has come that far; the others
 * show only their lock.
 */
#include "game/features/hosting/worldmap/MapInfoCell.h"

#include "game/core/resources/UIManager.h"
#include "game/core/tables/Maps.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/YearMonster.h"
#include "views/uimap/UIMapInfoItem.h"

using namespace MapNumbers;

DESCRIBED(MapInfoCell);

namespace {
Rec<ResMapData> WhiteRowOf(std::uint32_t baseRow) { return ChapterMap(ChapterOfRow(baseRow), white).GetRow(); }

// Adds up all qualities: 2 white and 1 orange show as 3.
std::int64_t CountMapItems(int chapter) {
    std::int64_t count = 0;
    for (int quality = white; quality <= orange; ++quality) count += Net().GetItemNum(ItemOf(chapter, quality));
    return count;
}
}  // namespace

void MapInfoCell::Describe(Class<MapInfoCell>& c) {
    c.base<Component>().field("mapId", &MapInfoCell::mapId).method("SetMapInfo", &MapInfoCell::SetMapInfo);
}

// The row is tested as well as the chapter, because SetMapInfo dereferences it for the name.
bool MapInfoCell::IsReached() const {
    return WhiteRowOf(mapId) && ChapterOfRow(mapId) <= int(Net().GetMainMapChapter());
}

bool MapInfoCell::IsCurrent() const { return ChapterOfRow(mapId) == int(Net().GetMainMapChapter()); }

void MapInfoCell::SetMapInfo() {
    UIMapInfoItemView& view = *Ref(GetNode().Get<UIMapInfoItemView>());
    const int chapter = ChapterOfRow(mapId);
    const bool reached = IsReached();
    Show(view.NoLockImg, reached);
    Show(view.LockCover, !reached);
    Show(view.FxImage, reached && IsCurrent());
    Show(view.BossImage, reached && YearMonster::IsyearMap(RowOf(chapter, orange)));
    // Picture, name and count of an unreached chapter are not updated, and its row may not exist.
    if (!reached) return;
    ShowChapterPicture(view.MapIcon, chapter);
    view.NameText->SetText(Format("T{0}.{1}", chapter, WhiteRowOf(mapId)->true_name()));
    view.MapNumText->SetText(ToText(CountMapItems(chapter)));
}
