/*
 * Joins the daily gifts, free boxes, goals and trades into one page of tabs and one red point.
 * SysInit rolls and builds their contents and starts listeners that work without the page;
 * BindFunc then ties each tab to its fill and its red point, and Draw opens the first. NewDayCome
 * renews the counts and goals. Later changes reach the screen through RefreshTab, which redraws a
 * tab only if it is the open one.
 */
#include "game/features/activities/welfare/WelfareSys.h"

#include "game/features/activities/welfare/MaterialTrade.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/SoundId.h"
#include "game/player/CNetSys.h"
#include "views/uishop/UIWelfarePage.h"
#include "views/uishop/WelfareTrade.h"

DESCRIBED(WelfareSys);

WelfareSys::WelfareSys() = default;
WelfareSys::~WelfareSys() = default;

void WelfareSys::Describe(Class<WelfareSys>& c) {
    // The names are plain strings, so renaming a method does not change what it is registered
    // under.
    c.base<CGameSystem>()
        .function("RedPoint", &WelfareSys::RedPoint)
        .function("FreeBoxRedNode", &FreeBoxes::IsRed)
        .function("DayWelfareRedNode", &DayWelfare::IsRed)
        .function("NewDayCome", &WelfareSys::NewDayCome);
}

bool WelfareSys::RedPoint() {
    const Ref<WelfareSys> welfare = Instance();
    // Static, so it may be asked before the system exists; that and a locked function both read as
    // no red point.
    if (!welfare || !GameItemHelper::CheckFuncUnlock(FunctionId::welfare)) return false;
    return welfare->MaterialRedNode || welfare->OldMaterialRedNode || welfare->goals.IsOnlineRed() ||
           welfare->goals.IsVideoRed() || FreeBoxes::IsRed() || DayWelfare::IsRed();
}

// The openings and the taken marks are reset before the goals are built and the page is redrawn,
// so the refresh shows the new day's state.
void WelfareSys::NewDayCome() {
    FreeBoxes::RefillOpenings();
    Net().ResetOnlineWelfare();
    Net().ResetAdWelfare();
    const Ref<WelfareSys> welfare = Instance();
    welfare->goals.Build();
    if (welfare->CtrlUI) welfare->tabs.Refresh();
}

// For when the diamond days begin after the goals were built; Build adds the tickets itself if
// they are already on.
void WelfareSys::AddWheelTickets() {
    if (!Instance()) return;
    Instance()->goals.AddWheelTickets();
    Instance()->RefreshTab(TabType::Welfare_AdReward);
}

void WelfareSys::SysInit() {
    day.RollMeals();
    boxes.RollContents();
    goals.Build();
    LookForMaterials();
    // Drops the listeners of an earlier SysInit, so that running it again does not leave two of
    // each.
    wholeRun.End();
    wholeRun.Listen(Pb::CNetMsgID::E_UpdateBagItem, [this] { LookForMaterials(); });
    // A grant may leave out the bag's notice.
    wholeRun.Listen(Pb::CNetMsgID::E_Time_OneMinute, [this] { LookForMaterials(); });
}

// Keeps the answers in two flags, because HasStock walks the bag and the red points are asked for
// far more often than the bag changes.
void WelfareSys::LookForMaterials() {
    MaterialRedNode = MaterialTrade::sale.HasStock();
    OldMaterialRedNode = MaterialTrade::heritage.HasStock();
}

void WelfareSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Time_OneMinute, [this] { RefreshTab(TabType::Welfare_Online); });
    scope.Listen(Pb::CNetMsgID::E_AdPlaySuccess, [this] { RefreshTab(TabType::Welfare_AdReward); });
}

void WelfareSys::BindFunc() {
    using enum TabType;
    // `v` names the view itself, so the handlers below may capture it by reference and outlive
    // this function, but not the view.
    const UIWelfarePageView& v = *CtrlUI;
    Bind({{v.BackBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Welfare); }}});
    BindDayWelfare();
    BindFreeBoxes();
    BindGoals();
    BindTrade(MaterialTrade::sale, *v.MaterialsSellPanel);
    BindTrade(MaterialTrade::heritage, *v.HeritageExchangePanel);
    tabs.Bind(scope,
              {
                  {Welfare_DayWelfare, v.DayWelfareTab, v.DayWelfarePanel, [this] { UpdateDayWelfarePanel(); },
                   DayWelfare::IsRed},
                  {Welfare_Online, v.OnlineRewardTab, v.OnlineRewardPanel, [this] { UpdateOnlineRewardPanel(); },
                   [this] { return goals.IsOnlineRed(); }},
                  {Welfare_FreeBox, v.FreeBoxTab, v.FreeBoxPanel, [this] { UpdateFreeBoxPanel(); }, FreeBoxes::IsRed},
                  {Welfare_AdReward, v.AdRewardTab, v.AdWelfarePanel, [this] { UpdateAdWelfarePanel(); },
                   [this] { return goals.IsVideoRed(); }},
                  {Welfare_Material, v.MaterialsTab, v.MaterialsSellPanel,
                   [&v] { ShowTrade(MaterialTrade::sale, *v.MaterialsSellPanel); }, [this] { return MaterialRedNode; }},
                  {Welfare_OldMaterial, v.OldTab, v.HeritageExchangePanel,
                   [&v] { ShowTrade(MaterialTrade::heritage, *v.HeritageExchangePanel); },
                   [this] { return OldMaterialRedNode; }},
              });
}

void WelfareSys::Draw() {
    // Comes before the tabs open, so that the two trade tabs get their red points from the bag as
    // it is now.
    LookForMaterials();
    PlayClick(SoundId::tab);
    tabs.Open(TabType::Welfare_DayWelfare);
}

void WelfareSys::SysUpdate() {
    if (!CtrlUI) return;
    // The daily tab has only its states renewed here, while the box tab is refreshed as a whole to
    // move its countdowns.
    if (tabs.GetOpen() == TabType::Welfare_DayWelfare) ShowDayWelfareStates();
    RefreshTab(TabType::Welfare_FreeBox);
}

void WelfareSys::RefreshTab(TabType type) {
    if (CtrlUI && tabs.GetOpen() == type) tabs.Refresh();
}
