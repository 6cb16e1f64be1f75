/*
 * Runs the frame of the pet page: two sets of tabs, the switch between the list and one pet's
 * detail, and the red dots. BindFunc wires each part once, and the handlers read the current state
 * when they run. clicked_pet_id is the shared state: 0 means that the list side is open, anything
 * else names the pet that the inner tabs draw through runningpet(). A pet notice reaches Fresh,
 * which redraws whichever side is open.
 */
#include "game/features/pets/PetSys.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/names/SoundId.h"
#include "game/player/CNetSys.h"

namespace {
constexpr int cannotAwakenText = 100191, cannotRefineText = 100198;
}  // namespace

bool PetSys::Red() { return RedDots::Ask(LstRed) || RedDots::Ask(RecruitRed) || RedDots::Ask(RelateRed); }
bool PetSys::LstRed() { return Net().PetLstred(); }
bool PetSys::RecruitRed() { return Net().PetRecruitRed(); }
bool PetSys::RelateRed() { return Net().PetrelationRed(); }

void PetSys::OpenSys(bool openSource) {
    // While the page is already on, the flag stays as it was, so opening it again does not change
    // where Back leads.
    if (!CGameRoot::SystemIsOn(SystemEnum::Pet)) Instance()->m_openFlag = openSource;
    CGameRoot::SwitchStateSington(SystemEnum::Pet);
}

void PetSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Pet, [this] { Fresh(); });
    scope.Listen(Pb::CNetMsgID::E_Time_NewDay, [this] {  // the free calls are new
        if (rootTabs.GetOpen() == TabType::RecruitPet) UpdateRecruitUI();
    });
}

void PetSys::BindFunc() {
    Bind({{CtrlUI->BackBtn, click,
           [this] { CGameRoot::SwitchStateSington(m_openFlag ? SystemEnum::MainCity : SystemEnum::RoleEquip); }},
          {CtrlUI->ClosePetDetailPanelBtn, click, [this] { ClosePetDetailPanel(); }}});
    BindTabs();
    BindPlaces();
    BindInfo();
    BindLevelUp();
    BindStarUp();
    BindRefining();
    BindAwaken();
    BindSkins();
    BindRecruit();
    BindBook();
}

void PetSys::BindTabs() {
    const UIPetView& page = *CtrlUI;
    rootTabs.Bind(scope,
                  {{TabType::Pet, page.PetTab, page.PetPanel, [this] { UpdateDefaultUI(); }, LstRed},
                   {TabType::RecruitPet, page.RecruitTab, page.RecruitPanel, [this] { UpdateRecruitUI(); }, RecruitRed},
                   {TabType::PetBook, page.PetBookTab, page.PetBookPanel, [this] { UpdatePetBookUI(); }, RelateRed}});
    // Wraps a CNetSys rule as a red dot test. The id is read when the test runs, not when it is
    // bound, so one binding serves whichever pet is open.
    const auto red = [this](bool (CNetSys::*rule)(std::int64_t) const) {
        return [this, rule] { return (Net().*rule)(clicked_pet_id); };
    };
    const auto hasPet = [this] { return bool(runningpet()); };
    innerTabs.Bind(
        scope,
        {{TabType::Pet_Levelup, page.LvupTab, page.PetLevelUpPanel, [this] { UpdateLvupPanel(); },
          red(&CNetSys::PetLvupRed), hasPet},
         {TabType::Pet_Starup, page.StarupTab, page.PetStarUpPanel, [this] { UpdateStarupPanel(0); },
          red(&CNetSys::PetStarupRed), hasPet},
         {TabType::Pet_Refining, page.RefiningTab, page.PetRefiningPanel, [this] { UpdateRefiningPanel(); },
          red(&CNetSys::PetRefiningRed), [this] { return RefiningCheck(); }},
         {TabType::Pet_Awaken, page.AwakenTab, page.AwakenPanel, [this] { UpdateAwakenPanel(); },
          red(&CNetSys::PetAwakenRed), [this] { return AwakenFuncCheck(); }},
         {TabType::Pet_SkinChoose, page.SkinTab, page.PetSkinPanel, [this] { UpdateSkinPanel(); }, RedRule(), hasPet}});
}

void PetSys::BindClose(Widget window, Widget button, Widget ground) {
    const auto close = [window] { Show(window, false); };
    Bind({{Ref<Node>(button), click, close}, {Ref<Node>(ground), click, close}});
}

void PetSys::Draw() {
    ClosePopUps();
    Show(CtrlUI->PetDetailPanel, false);
    Show(CtrlUI->BasePanels, true);
    rootTabs.Open(TabType::Pet);
    PlayClick(SoundId::tab);
}

void PetSys::SysLeave() {
    if (CtrlUI) ClosePopUps();
    clicked_pet_id = 0;
    Page::SysLeave();
}

// Three cases: no pet chosen redraws the list; a chosen pet that still exists redraws its tab; a
// chosen pet that is gone, given up for instance, closes the detail, which also resets the id.
void PetSys::Fresh() {
    Show(CtrlUI->PetDeployDetailPanel, false);
    if (clicked_pet_id == 0)
        rootTabs.Refresh();
    else if (runningpet())
        innerTabs.Refresh();
    else
        ClosePetDetailPanel();
}

void PetSys::ClosePopUps() {
    // The star and refining results are ended through their own methods; the loop below merely
    // hides windows and clears no state.
    CloseStarupSuccessPanel();
    DropRefiningResult();
    for (Node* window : CtrlUI->PopUpPanels->GetChildren()) window->Show(false);
}

// Looked up anew at each call, so the result turns null once the player no longer has the pet.
// Callers should not keep it across a change.
Rec<SGPetOneCS> PetSys::runningpet() const { return clicked_pet_id ? Net().GetPetByUniqueID(clicked_pet_id) : nullptr; }

void PetSys::OpenPetDetailPanel(std::int64_t uid) {
    if (!Net().GetPetByUniqueID(uid)) return;
    // Must be set before innerTabs.Open, because the tab's check and its drawing find the pet
    // through this id.
    clicked_pet_id = uid;
    Show(CtrlUI->BasePanels, false);
    Show(CtrlUI->PetDetailPanel, true);
    innerTabs.Open(TabType::Pet_Levelup);
}

void PetSys::ClosePetDetailPanel() {
    ClosePopUps();
    clicked_pet_id = 0;
    Show(CtrlUI->PetDetailPanel, false);
    Show(CtrlUI->BasePanels, true);
    rootTabs.Refresh();
}

bool PetSys::RefiningCheck() const {
    const Rec<SGPetOneCS> pet = runningpet();
    // One star below PetStarMax gives the message and false; without a pet the answer is false and
    // nothing is said.
    if (pet && pet->star < PetStarMax) MessageTipSys::ShowMessage(cannotRefineText);
    return pet && pet->star >= PetStarMax;
}

bool PetSys::AwakenFuncCheck() const {
    const Rec<SGPetOneCS> pet = runningpet();
    if (pet && pet->quality < HighQuality) MessageTipSys::ShowMessage(cannotAwakenText);
    return pet && pet->quality >= HighQuality;
}
