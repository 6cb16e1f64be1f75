/*
 * Runs the town page: its people, their signs, the buttons at the side and the red dots. A tap on
 * a person and a press on his sign both end in Visit, and the people table tells what opens, what
 * unlocks it and when a dot shows. MainCityController owns the scene, which SysEnter opens before
 * the page is set up and SysLeave closes after it. LateFrame keeps the signs above the people,
 * while the dots are refreshed on drawing, at intervals and when a covering page closes.
 */
#include "game/features/modes/MainCitySys.h"

#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "game/core/names/SharedId.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/widgets/DragControllers.h"
#include "game/features/account/NoticeSys.h"
#include "game/features/account/settings/SettingSys.h"
#include "game/features/activities/PartySys.h"
#include "game/features/activities/warorders/WarOrderSys.h"
#include "game/features/battle/UIBattleSys.h"
#include "game/features/common/Gate.h"
#include "game/features/common/hud/FoldOutColumn.h"
#include "game/features/common/hud/HeroFace.h"
#include "game/features/common/hud/MonthCardFrame.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hero/ChooseRoleSkinSys.h"
#include "game/features/hero/skills/SkillSys.h"
#include "game/features/items/books/EquipBookSys.h"
#include "game/features/items/books/SkillBookSys.h"
#include "game/features/items/books/UIMonsterBookSys.h"
#include "game/features/items/smelting/SmeltSys.h"
#include "game/features/modes/MainCityController.h"
#include "game/features/pets/PetSys.h"
#include "game/features/shop/ActivityRechargeSys.h"
#include "game/features/shop/DealSys.h"
#include "game/features/shop/ShopSys.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/RemoteSetControl.h"
#include "views/uimaincity/UIMainCity.h"

namespace {
constexpr const char* communitySetting = "CommunityPageUrl";
constexpr int levelText = 10580, notYetText = 803370;
constexpr int redDotSeconds = 5;
constexpr float signHeight = 2.15f;  // above the ground

struct Person {
    const char* name;  // in the town, and of his sign on the page
    void (*open)();
    bool (*red)() = nullptr;
    std::uint32_t function = FunctionId::none;
};
// Each name must exist as a child of Signs, with Lock and Red below it, since Draw and
// UpdateRedNode use what they find without a test. A row without a red function never shows a dot.
constexpr Person people[] = {
    {"SkillMaster", SkillBookSys::OpenSkillBookPanel, SkillBookSys::SkillBookRedNode},
    {"GuideMaster", [] { MessageTipSys::ShowMessage(notYetText); }},
    {"ShopMaster", ShopSys::OpenShopPanel},
    {"PetMaster", [] { PetSys::OpenSys(true); }, PetSys::Red, FunctionId::pets},
    {"JewelMaster", SmeltSys::OpenSys},
    {"TravelMaster", DealSys::OpenDealWin},
    {"MonsterMaster", UIMonsterBookSys::OpenSys, UIMonsterBookSys::CheckRed},
    {"WeaponMaster", EquipBookSys::OpenEquipBookPanel, EquipBookSys::EquipBookRedNode},
    {"SkinMaster", [] { ChooseRoleSkinSys::OpenSys(); }, nullptr, FunctionId::heroes},
};

MainCityController& Town() { return *MainCityController::Instance(); }

void Visit(const Person& person) {
    // The switch for taps is tested first, so while taps are off a locked person does not reach
    // the gate either.
    if (Town().receiveRay && Gate::Pass(person.function)) person.open();
}
}  // namespace

DESCRIBED(MainCitySys);

MainCitySys::MainCitySys() = default;
MainCitySys::~MainCitySys() = default;

void MainCitySys::Describe(Class<MainCitySys>& c) {
    c.base<CGameSystem>().function("OpenMainCity", &OpenMainCity).method("UpdateRedNode", &MainCitySys::UpdateRedNode);
}

// Town() relies on the instance that is added here, so this has to happen before the page is first
// entered.
void MainCitySys::SysInit() { GetNode().GetOrAdd<MainCityController>(); }

void MainCitySys::SysEnter() {
    // The town comes first: SetAmbientLight in HideMap does nothing while it is hidden, and
    // BindFunc needs the camera pivot that loading provides.
    Town().OpenOrClosePanel(true);
    HideMap();
    PlayMusic();
    interTime = 0;
    Page::SysEnter();
}

// Loading the town and its music together would take more than a frame.
Routine MainCitySys::PlayMusic() {
    co_await NextFrame();
    // The player may have left the town during the frame waited for, and its music must not start
    // over the next place.
    if (CGameRoot::GetState() == SystemEnum::MainCity) AudioMgr::PlayBgAudio(SharedId::townMusic);
}

// Runs on entering the town and again whenever a map is entered beneath it, because the fight goes
// on there and a new map brings its own display and light.
void MainCitySys::HideMap() {
    UIBattleSys::SetmapFog(false);
    BattleBarSys::Instance()->OpenOrClosePanel(false);
    Town().SetAmbientLight();
}

void MainCitySys::AddListener() {
    using Notice = Pb::CNetMsgID;
    for (const Notice notice : {Notice::E_UpdateExp, Notice::E_UpdateLevel, Notice::E_UpdateVIP})
        scope.Listen(notice, [this] { DrawPlayer(); });
    scope.Listen(GameMsgID::E_UpdateHero, [this] { DrawPlayer(); });
    // The level also decides which offers are shown, so it refreshes the buttons as well as the
    // figures drawn above.
    scope.Listen(Notice::E_UpdateLevel, [this] { UpdateAutoUI(); });
    scope.Listen(GameMsgID::E_EnterMap, [this] { HideMap(); });
    scope.Listen(GameMsgID::E_UpdateMainMap, [this] { Draw(); });
    scope.Listen(GameMsgID::E_Language_Set, [this] { Draw(); });
    scope.Listen(CtrlUI->RightBtns->onFolded, [this] { UpdateAutoUI(); });
}

void MainCitySys::BindFunc() {
    const UIMainCityView& v = *CtrlUI;
    const auto openNotice = [] { NoticeSys::OpenNoticePage(RemoteSetControl::Instance()->GetNotice(), false); };
    const ClickSound click = ClickSound::Button;
    // This image receives the taps meant for the town. The position is read at the click and
    // passed on as a ray into the scene.
    Bind({{v.DragImg, ClickSound::None, [this] { TapTown(UIEventListener::Get(CtrlUI->DragImg)->clickPos); }},
          {v.TapBtn, click, [] { Device::OpenAddress(Settings::Text(communitySetting)); }},
          {v.SettingBtn, click, SettingSys::OpenOrClosePanel},
          {v.NoticeBtn, click, openNotice},
          {v.BtnNewActivity, click, [] { PartySys::OpenSys(PartyType::NewerParty); }},
          {v.BtnHotActivity, click, [] { PartySys::OpenSys(PartyType::HotParty); }},
          {v.BtnFightLing, click, [] { WarOrderSys::OpenSys(); }},
          {v.BtnRechargeActivity, click, ActivityRechargeSys::OpenSys}});
    // The handlers keep a reference to the row, which stays valid because the table is constant
    // and lives as long as the program.
    for (const Person& person : people)
        Bind({{Ref<Node>(v.Signs->Find(person.name)), ClickSound::None, [&person] { Visit(person); }}});
    // The pivot is set only once the town has loaded, which SysEnter sees to before
    // Page::SysEnter.
    v.DragImg->Get<CameraDragController>()->m_cTrans = Town().cameraPovit;
}

void MainCitySys::Draw() {
    CtrlUI->TapBtn->Show(!Settings::Text(communitySetting).empty());
    for (const Person& person : people)
        CtrlUI->Signs->Find(person.name)->Find("Lock")->Show(!Gate::IsOpen(person.function));
    DrawPlayer();
    UpdateRedNode();
    UpdateAutoUI();
}

void MainCitySys::DrawPlayer() {
    const CNetSys& net = Net();
    ShowHeroFace(CtrlUI->HeadImg);
    CtrlUI->ImageSliderExp->SetFill(net.GetExpShare());
    CtrlUI->LevelText->SetText(net.IsAtHighestLevel() ? PageText(TextId::highestLevel)
                                                      : PageText(levelText, net.GetLevel()));
    ShowMonthCardFrame(*CtrlUI->MonthCard);
}

void MainCitySys::UpdateAutoUI() {
    const bool events = GameItemHelper::CheckFuncUnlock(FunctionId::events);
    // Offers need three things: events unlocked, the column unfolded and a sufficient level. If
    // CodeONSet is 10, level 9 hides them and level 10 shows them.
    const bool offers =
        events && CtrlUI->RightBtns->IsOpen() && int(Net().GetLevel()) >= RemoteSetControl::Instance()->CodeONSet;
    CtrlUI->BtnNewActivity->Show(events);
    CtrlUI->BtnHotActivity->Show(events);
    CtrlUI->BtnFightLing->Show(offers);
    CtrlUI->BtnRechargeActivity->Show(offers);
    // The column is fitted last, after the visibility of its buttons is settled.
    CtrlUI->RightBtns->Fit();
}

void MainCitySys::UpdateRedNode() {
    // The controller's OpenRayCast and the timers call this as well, so there may be no page to
    // draw on.
    if (!CtrlUI) return;
    SkillSys::UpdateRedNode();  // the Skill Book raises them, and their tab is in sight here, too
    SkillBookSys::UpdateSkillBookRedNode();
    EquipBookSys::UpdateEquipBookRedNode();
    // A dot needs a red function and an open gate; the function is asked last, so a locked
    // person's check is not run.
    for (const Person& person : people)
        CtrlUI->Signs->Find(person.name)
            ->Find("Red")
            ->Show(person.red && Gate::IsOpen(person.function) && person.red());
    CtrlUI->ActivityRed->Show(PartySys::RedNewNode());
    CtrlUI->HotActivityRed->Show(PartySys::RedHotNode());
    CtrlUI->FightLingRed->Show(WarOrderSys::RedPoint());
    CtrlUI->RechargeActivityRed->Show(ActivityRechargeSys::RedPoint());
}

// A hit on anything whose name is not in the table is ignored.
void MainCitySys::TapTown(Vec2 point) {
    const std::string name = Town().FindPerson(point);
    for (const Person& person : people)
        if (name == person.name) return Visit(person);
}

void MainCitySys::LateFrame() {
    if (!CtrlUI) return;
    // The field of view is set before the signs are placed, because their screen positions depend
    // on it.
    Town().FitCamera();
    for (Node* sign : CtrlUI->Signs->GetChildren()) {
        // A sign bears the name of its person, which is how the two are matched. It is hidden when
        // that person is not found or is behind the camera.
        const std::optional<Vec2> point = Town().FindOnScreen(sign->GetName(), signHeight);
        sign->Show(point.has_value());
        // Positions are rounded to whole units, so a sign does not rest between them while the
        // camera moves.
        if (Vec2 place; point && CtrlUI->Signs->GetRect()->FromScreen(*point, place))
            sign->GetRect()->SetAnchoredPosition(glm::round(place));
    }
}

// What was done on a page shows in the dots as soon as that closes.
void MainCitySys::SysUpdate() {
    // The exchange returns the state of the last update and stores the present one. Only a change
    // from covered to uncovered refreshes the dots: true before and false now passes, false before
    // and false now does not.
    if (std::exchange(wasCovered, CGameRoot::IsOverSysOn()) && !wasCovered) UpdateRedNode();
}

void MainCitySys::SysUpdateOne() {
    // While a page covers the town the counter is not raised, because the first test already
    // returns. The dots are refreshed on every fifth call that gets past it.
    if (CGameRoot::IsOverSysOn() || ++interTime < redDotSeconds) return;
    interTime = 0;
    UpdateRedNode();
}

// Undoes the entry: closing the town gives the map its light back, then the battle bar returns and
// the map's own music replaces the town's.
void MainCitySys::SysLeave() {
    Page::SysLeave();
    Town().OpenOrClosePanel(false);
    BattleBarSys::Instance()->OpenOrClosePanel(true);
    MapSceneSys::Instance()->PlaySceneMusic();
}
