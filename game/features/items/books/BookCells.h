#pragma once
// What the pages of the three books share.
#include "engine/ui/Text.h"
#include "game/core/framework/CUility.h"
#include "game/core/tables/Items.h"
#include "game/features/common/Widgets.h"

struct BookCell {
    bool unlocked = false;
    std::string level;
    bool red = false;
    std::function<void()> takeReward;  // empty: there is none to take
};

// For the views of the piece "book-cell".
template <class View>
void FillBookCell(View& view, const ResItemData& item, const BookCell& cell) {
    SetPicture(view.BtmImg, GameItemHelper::GetQualityPath(int(item.quality)));
    SetItemIcon(view.Icon, item.id);
    CUility::TurnUI2Gray(view.BtmImg, !cell.unlocked);
    CUility::TurnUI2Gray(view.Icon, !cell.unlocked);
    view.Name->SetText(cell.unlocked ? GameItemHelper::GetStringColorByQuality(item.name(), int(item.quality))
                                     : GameItemHelper::GetStrWithColor(item.name(), TextColor::Normal_Gray));
    view.Level->SetText(cell.level);
    view.Lock->Show(!cell.unlocked);
    view.TupoRed->Show(cell.red);
    view.RewardCell->Show(bool(cell.takeReward));
    OnPress(view.RewardCell, cell.takeReward);
}
