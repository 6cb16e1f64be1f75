/*
 * Turns times and rates into short texts, and binds a row of buff icons anew only when an id or a
 * rounded time in the list has changed.
 */
#include "game/features/battle/screen/Figures.h"

#include "game/core/tables/Buffs.h"
#include "game/core/types/Rounding.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/common/Widgets.h"
#include "views/uiheadbar/UIHeadBarBuff.h"

namespace {
constexpr float longestShown = 1000;  // seconds: an icon has room for three digits
}  // namespace

float RoundSecondsLeft(float seconds) { return seconds < 1 ? Float1(seconds) : Float0(seconds); }

std::string GetPercentText(float rate) { return rate >= 1 ? "100%" : Format("{0:0.0}%", rate * 100); }

void FillBuff(UIHeadBarBuffView& cell, const BuffBase& buff) {
    SetPicture(cell.Icon, buff.resData->icon);
    cell.Cd->SetText(buff.leftTime < longestShown ? ToText(RoundSecondsLeft(buff.leftTime)) : "");
}

// Compares the whole list, also the buffs that have no room. As shown starts without a value, the
// first call binds and returns true even for an empty list.
bool BuffRow::Update(const BuffList& buffs) {
    now.clear();
    for (const Ref<BuffBase>& buff : buffs) now.emplace_back(buff->id, RoundSecondsLeft(buff->leftTime));
    if (shown == now) return false;
    shown = now;
    grid.BindDataSource(std::min(buffs.Count(), most), [buffs](Node& cell, int index) {
        FillBuff(*cell.Get<UIHeadBarBuffView>(), *buffs[std::size_t(index)]);
    });
    return true;
}
