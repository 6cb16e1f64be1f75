/*
 * Shows a short-lived overlay with one row for each attribute of a set that is not 0.
 * OpenEquipStreng gathers these attributes and stores them in the instance before it switches the
 * overlay on. Draw then binds the rows, fits the height of the background and starts the timer
 * that closes the window.
 */
#include "game/features/items/replace/EquipStrengSys.h"

#include "game/core/rules/RoleDataHelper.h"
#include "game/core/types/SGAttrData.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/Wordings.h"
#include "views/uiequip/RoleAttrItem.h"
#include "views/uiequip/UIEquipStrengPanel.h"

DESCRIBED(EquipStrengSys);

namespace {
constexpr double shownSeconds = 1.5;
constexpr int mostRowsSeen = 21;
constexpr float rowHeight = 60, frameHeight = 144, screenMargin = 100;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::EquipStreng); }

void FillRow(RoleAttrItemView& row, SGAttrEnum id, float value, int index) {
    // OpenEquipStreng drops values of 0, so what is not a gain here is a loss.
    const bool gain = value > 0;
    row.BgImg->Show(index % 2 == 0);
    row.AttrName->SetText(RoleDataHelper::GetAttrUIStr(id));
    row.AttrValue->SetText(GreenOrRed((gain ? "+" : "") + GameItemHelper::GetAttrValueStr(id, value), gain));
    row.ArrayUpImg->Show(gain);
    row.ArrayDownImg->Show(!gain);
}
}  // namespace

EquipStrengSys::EquipStrengSys() = default;
EquipStrengSys::~EquipStrengSys() = default;

void EquipStrengSys::Describe(Class<EquipStrengSys>& c) {
    c.base<CGameSystem>().function(
        "OpenEquipStreng", +[](Rec<SGAttrInfo> attr) {
            if (attr) OpenEquipStreng(*attr);
        });
}

void EquipStrengSys::OpenEquipStreng(const SGAttrInfo& attr) {
    List<std::pair<SGAttrEnum, float>> changed;
    for (int id = 1; id < int(SGAttrEnum::E_AttrCount); ++id)
        if (const float value = SGAttrData::GetAttrValue(attr, SGAttrEnum(id)); value != 0)
            changed.Add({SGAttrEnum(id), value});
    // Tested before Close, so a set without changes leaves an open window alone.
    if (changed.empty() || !Instance()) return;
    Close();
    Instance()->attrs = std::move(changed);
    CGameRoot::OverlapState(SystemEnum::EquipStreng);
}

void EquipStrengSys::Draw() {
    CtrlUI->AttrGrid->BindDataSource(attrs.Count(), [this](Node& row, int index) {
        FillRow(*row.Get<RoleAttrItemView>(), attrs[index].first, attrs[index].second, index);
    });
    // 3 rows want 3 * 60 + 144 = 324. From 21 rows on the wish stays at 21 * 60 + 144 = 1404, and
    // the page's height less 100 limits it further.
    const float wanted = float(std::min(attrs.Count(), mostRowsSeen)) * rowHeight + frameHeight;
    CtrlUI->bg->GetRect().SetHeight(std::min(wanted, CtrlUI->GetNode().GetRect()->GetHeight() - screenMargin));
    After(shownSeconds, Close);
}

void EquipStrengSys::SysLeave() {
    // A timer left over from a window closed early would close the next one too soon.
    CancelTimers();
    Page::SysLeave();
}
