/*
 * Checks in each late frame whether the rows could be taller or should be lower, and resizes the
 * list only when the height differs.
 */
#include "game/features/common/FillingRows.h"

#include "engine/scene/Describe.h"
#include "game/core/widgets/ScrollViewLooper.h"

DESCRIBED(FillingRows);

void FillingRows::Describe(Class<FillingRows>& c) { c.base<Component>().field("mostHeight", &FillingRows::mostHeight); }

void FillingRows::LateFrame() {
    ScrollViewLooper& list = *Ref(GetNode().Get<ScrollViewLooper>());
    if (!list.HasItem(0)) return;
    const float gap = list.offset.y, rows = std::max(std::round(list.content->GetHeight() / list.cellHeight), 1.f);
    const float room = list.GetScrollRect()->GetViewport().GetHeight() - gap;
    const float least = list.cellPrefab->GetNode().GetRect()->GetHeight();
    // A viewport of 1000 with a gap of 10 and 4 rows gives floor(990 / 4) - 10 = 237. The prefab's
    // height wins over mostHeight.
    const float height = std::max(std::min(std::floor(room / rows) - gap, mostHeight), least);
    if (height + gap == list.cellHeight) return;
    list.cellHeight = height + gap;
    // The prefab keeps its height, since it is the lower limit in later frames.
    for (ScrollViewCell* cell : list.content->GetNode().GetAllBelow<ScrollViewCell>())
        if (cell != &*list.cellPrefab) cell->GetNode().GetRect()->SetHeight(height);
    list.UpdateView();
}
