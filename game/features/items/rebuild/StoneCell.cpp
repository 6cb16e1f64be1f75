#include "game/features/items/rebuild/StoneCell.h"

#include "game/core/resources/AudioMgr.h"
#include "game/core/widgets/UIEventListener.h"
#include "game/features/common/Widgets.h"
#include "game/features/items/ItemCells.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "views/uiequiprebuild/UIStoneUseCell.h"

namespace {
constexpr int enoughText = 10045;
constexpr int tooFewText = 10046;
constexpr std::uint32_t pickSound = 11300118;
}  // namespace

void FillStoneCell(Node& cell, const SGReward& stone, bool selected, std::function<void()> onPick) {
    const UIStoneUseCellView& view = *cell.Get<UIStoneUseCellView>();
    const int owned = CNetSys::Instance()->GetItemNum(stone.id);
    ItemCells::Fill(*view.Cell, ItemBase(stone), {.showTxtInfo = false});
    view.Cell->Select_Image->Show(selected);
    view.Count->SetText(PageText(owned < stone.count ? tooFewText : enoughText, stone.count, ShortNumber(owned)));
    UIEventListener::Get(cell)->onClick = [onPick = std::move(onPick)] {
        AudioMgr::PlaySound(pickSound);
        if (onPick) onPick();
    };
}
