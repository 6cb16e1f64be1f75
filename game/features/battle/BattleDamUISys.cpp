/*
 * Shows the damage sums kept by the running BattleCourse and lets scripts reset, feed and read
 * them. OpenBattleDam stores the opener's action and lays the page over the fight; Draw lists the
 * rows as they stand at that moment. The buttons and the leaving of the map merely close the
 * overlay, and SysLeave then runs the action.
 */
#include "game/features/battle/BattleDamUISys.h"

#include "game/core/rules/RoleDataHelper.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/battle/FightWindows.h"
#include "game/features/common/Widgets.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "views/uiequip/RoleAttrItem.h"

namespace {
constexpr float rowHeight = 60, frameHeight = 144;

DamageSums& GetSums() { return BattleCourse::Instance()->damage; }
void Close() { CGameRoot::CloseOverlapState(SystemEnum::BattleDam); }

void FillRow(RoleAttrItemView& row, const DamageSums::Row& damage, int index) {
    row.BgImg->Show(index % 2 == 0);
    row.AttrName->SetText(RoleDataHelper::GetAttrUIStr(damage.kind));
    row.AttrValue->SetText(GameItemHelper::GetStrWithColor(ShortNumber(damage.sum), TextColor::Normal_Green));
}
}  // namespace

DESCRIBED(BattleDamUISys);

void BattleDamUISys::Describe(Class<BattleDamUISys>& c) {
    c.base<CGameSystem>()
        .function("OpenBattleDam", &BattleDamUISys::OpenBattleDam)
        .function(
            "BattleDamBegin", +[] { GetSums() = {}; })
        .function(
            "AddAttrValue", +[](int kind, float amount) { GetSums().AddAttrValue(SGAttrEnum(kind), amount); })
        .function(
            "GetallHurt", +[] { return GetSums().GetallHurt(); });
}

void BattleDamUISys::OpenBattleDam(std::function<void()> closed) {
    // Without rows there is no page whose closing could run the action, so it goes through
    // RunClosingAction here and is likewise dropped while the map changes.
    if (GetSums().GetRows().empty()) return RunClosingAction(closed);
    Instance()->m_callback = std::move(closed);
    CGameRoot::OverlapState(SystemEnum::BattleDam);
}

void BattleDamUISys::AddListener() { scope.Listen(GameMsgID::E_LeaveMap, Close); }

void BattleDamUISys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close}, {CtrlUI->CloseBtn, ClickSound::Close, Close}});
}

void BattleDamUISys::Draw() {
    const std::vector<DamageSums::Row> rows = GetSums().GetRows();
    // The rows are copied into the handler, since the grid may ask for cells after Draw has
    // returned.
    CtrlUI->AttrGrid->BindDataSource(int(rows.size()), [rows](Node& cell, int index) {
        FillRow(*cell.Get<RoleAttrItemView>(), rows[std::size_t(index)], index);
    });
    // The background grows with the list: three rows give 3 * 60 + 144 = 324.
    CtrlUI->bg->GetRect().SetHeight(float(rows.size()) * rowHeight + frameHeight);
}

// The page's own leaving is finished first, so the action may open another window.
void BattleDamUISys::SysLeave() {
    Page::SysLeave();
    RunClosingAction(m_callback);
}
