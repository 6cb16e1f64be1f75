/*
 * Keeps a bar of tabs in step with the game's states. One table gives each tab its state, button,
 * highlight, function and way to open; binding, drawing and the test in StateEnter all walk it.
 * SysInit hooks the page to the root's enter and leave callbacks, which bring it in and out. The
 * red dots are registered when listeners are added, and the answers that are slow to work out are
 * refreshed apart from them in SysUpdateOne.
 */
#include "game/features/modes/MainGamePageSys.h"

#include "game/features/activities/PartySys.h"
#include "game/features/activities/signin/SignSys.h"
#include "game/features/activities/tasks/AchieveSys.h"
#include "game/features/activities/tasks/TaskSys.h"
#include "game/features/activities/warorders/WarOrderSys.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/common/Gate.h"
#include "game/features/common/RedDots.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hero/RoleEquipSys.h"
#include "game/features/hero/skills/SkillSys.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/items/bag/BagSys.h"
#include "game/features/items/books/EquipBookSys.h"
#include "game/features/items/books/SkillBookSys.h"
#include "game/features/modes/HomeSys.h"
#include "game/features/modes/MainCitySys.h"
#include "game/features/shop/ActivityRechargeSys.h"

namespace {
using View = UIMainGamePageView;
constexpr int weaponSlot = int(ItemSlot::E_Weapon);

// Buttons and highlights are held as pointers to members, so the table can be constant and exist
// before there is a view; they are joined to CtrlUI at the moment of use.
struct Tab {
    SystemEnum state;
    Ref<Node> View::*button, View::*highlight;
    std::uint32_t function;
    void (*open)();        // null: the root switches to the state
    bool reopens = false;  // also while its page is the current one
};
// A state may stand in one row only: Draw lights every row whose state is the current one, so a
// second row would light a second tab.
constexpr Tab tabs[] = {
    {SystemEnum::Home, &View::Button_HomePage, &View::ui_homefx, FunctionId::home, [] { HomeSys::OpenHome(); }, true},
    {SystemEnum::RoleEquip, &View::Button_Role, &View::ui_rolefx, FunctionId::equipment, nullptr},
    {SystemEnum::RoleSkill, &View::Button_Skills, &View::ui_skillsfx, FunctionId::skills,
     [] { SkillSys::OpenSys(weaponSlot); }},
    {SystemEnum::Battle, &View::Button_Battle, &View::ui_battlefx, FunctionId::none, nullptr},
    {SystemEnum::Bag, &View::Button_Bag, &View::ui_bagfx, FunctionId::bag, nullptr},
    {SystemEnum::MainCity, &View::Button_Fourt, &View::ui_fourtfx, FunctionId::town, MainCitySys::OpenMainCity},
};

struct GuidePress {
    std::uint32_t step;
    Ref<Node> View::*button;
};
// A button may stand in several rows, since each row is offered as a step of its own. Button_Role,
// for one, serves 2001, 4001, 5001 and 6001.
constexpr GuidePress guidePresses[] = {
    {2001, &View::Button_Role},   {4001, &View::Button_Role}, {5001, &View::Button_Role},
    {5015, &View::Button_Skills}, {6001, &View::Button_Role}, {7001, &View::Button_Battle},
    {8001, &View::Button_Battle},
};

// A tap on the tab of the current state is dropped unless the row reopens. So a tap on Bag while
// in Bag does nothing, while a tap on the home tab calls HomeSys::OpenHome again even at home.
void Open(const Tab& tab) {
    if (CGameRoot::GetState() == tab.state && !tab.reopens) return;
    if (tab.open)
        tab.open();
    else
        CGameRoot::SwitchStateSington(tab.state);
}

bool HasSkillToImprove() { return SkillSys::SkillRedNode() && GameItemHelper::CheckFuncUnlock(FunctionId::skills); }
bool HasBookToFill() {
    return (EquipBookSys::EquipBookRedNode() || SkillBookSys::SkillBookRedNode()) &&
           GameItemHelper::CheckFuncUnlock(FunctionId::town);
}
}  // namespace

DESCRIBED(MainGamePageSys);

void MainGamePageSys::Describe(Class<MainGamePageSys>& c) {
    c.base<CGameSystem>()
        .method("StateEnter", &MainGamePageSys::StateEnter)
        .method("StateLeave", &MainGamePageSys::StateLeave);
}

void MainGamePageSys::SysInit() {
    // Leaving is not filtered by state, but entering is. A change from Bag to RoleEquip therefore
    // takes the bar away and brings it back, and a change to a state outside the table leaves it
    // away.
    CGameRoot::Instance()->stateLeaveCallback.Add(this, [this] { StateLeave(); });
    CGameRoot::Instance()->stateEnterCallback.Add(this, [this] { StateEnter(); });
}

void MainGamePageSys::StateEnter() {
    // GetState must already give the new state when this callback runs. The count is 1 for the
    // states in the table and 0 for others, such as an overlay's own page.
    if (std::ranges::count(tabs, CGameRoot::GetState(), &Tab::state)) _SysEnter();
}

void MainGamePageSys::BindFunc() {
    // The handler keeps a reference to its row. That holds because the table is static; rows built
    // inside this method would be gone by the time of the tap.
    for (const Tab& tab : tabs)
        Bind({Gate::Row((*CtrlUI).*tab.button, ClickSound::Button, tab.function, [&tab] { Open(tab); })});
}

void MainGamePageSys::Draw() {
    for (const Tab& tab : tabs) ((*CtrlUI).*tab.highlight)->Show(tab.state == CGameRoot::GetState());
}

void MainGamePageSys::AddListener() {
    ShowRedDots();
    OfferGuideSteps();
}

void MainGamePageSys::ShowRedDots() {
    // The lambda reads hasNewPiece whenever it is asked, so a value renewed by SysUpdateOne shows
    // without registering the dots again.
    RedDots::Show(
        scope,
        {{CtrlUI->BattleRed,
          {AchieveSys::RedPoint, TaskSys::CanCompleteHeldTask, WelfareSys::RedPoint, MapHostSys::HasHeroReturned}},
         {CtrlUI->RoleRed,
          {RoleEquipSys::HasPieceForEmptySlot, TalentSys::RedPoint, [this] { return hasNewPiece; }},
          FunctionId::equipment},
         {CtrlUI->BagFullRed, {BagSys::IsBagEquipFull}},
         {CtrlUI->BagRed, {BagSys::HasPackageToOpen}},
         {CtrlUI->SkillRed, {HasSkillToImprove}},
         {CtrlUI->FourtRed,
          {PartySys::RedHotNode, PartySys::RedNewNode, WarOrderSys::RedPoint, ActivityRechargeSys::RedPoint,
           HasBookToFill},
          FunctionId::town}});
}

void MainGamePageSys::OfferGuideSteps() {
    for (const GuidePress& press : guidePresses) GuideSteps::Offer(scope, {{press.step, (*CtrlUI).*press.button}});
}

// These take too long for every step. An open page keeps its own dot up to date.
void MainGamePageSys::SysUpdateOne() {
    if (const auto sign = SignSys::Instance()) sign->UpdateRedPoint();  // a lamp opens it, and each midnight a day
    // This stands above the return below, so the field stays current also without a view, under an
    // overlay or in the town.
    hasNewPiece = RoleEquipSys::HasNewPiece();
    if (!CtrlUI || CGameRoot::IsOverSysOn() || CGameRoot::GetState() == SystemEnum::MainCity) return;
    // Only the skill refresh is left out on the skills page; the two book refreshes still run
    // there.
    if (CGameRoot::GetState() != SystemEnum::RoleSkill) SkillSys::UpdateRedNode();
    SkillBookSys::UpdateSkillBookRedNode();
    EquipBookSys::UpdateEquipBookRedNode();
}
