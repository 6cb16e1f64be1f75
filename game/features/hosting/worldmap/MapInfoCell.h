#pragma once
// A chapter on the world map. The page says which; the cell draws itself.
#include "engine/scene/Component.h"

class MapInfoCell : public Component {
public:
    static void Describe(Class<MapInfoCell>& c);
    std::uint32_t mapId = 0;  // the chapter's base row

    bool IsReached() const;
    bool IsCurrent() const;  // the main line stands in this chapter
    void SetMapInfo();
};
