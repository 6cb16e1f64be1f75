/*
 * Runs the battle screen from entry to leaving and passes the drawing on to its panels.
 * AddListener builds the panels, so it has to run before Draw, which uses them unchecked; SysLeave
 * drops them. Draw shows the state anew after a map or language change, while SysUpdate keeps the
 * panels current in between. EnterMap goes through Draw too and then adds what belongs to an
 * arrival: the map's name and the page to return to.
 */
#include "game/features/battle/UIBattleSys.h"

#include "game/core/framework/DebugX.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/tables/Maps.h"
#include "game/features/account/NoticeSys.h"
#include "game/features/battle/DescriptionSys.h"
#include "game/features/battle/FightWindows.h"
#include "game/features/battle/screen/Panels.h"
#include "game/features/common/hud/AdBuffTimer.h"
#include "game/features/common/hud/FoldOutColumn.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/hosting/Hosting.h"
#include "game/features/items/bag/UIBagTempSys.h"
#include "game/features/modes/EndLessAreaSys.h"
#include "game/features/modes/OfflineRewardSys.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/platform/RemoteSetControl.h"

namespace {
// The choice is stored under this key, so another spelling would forget what players have set.
constexpr const char* autoBossPreference = "IsAutoBoss";
constexpr std::uint32_t firstOfflineMap = 420001, firstGuideStep = 1001;

// Told once and for a moment, so not while something lies over it or nobody may be looking; a later map tells it then.
void ExplainCurse() {
    constexpr SystemEnum covers[] = {SystemEnum::Notice, SystemEnum::OfflineReward, SystemEnum::AdMask};
    if (!Hosting::IsOn() && std::ranges::none_of(covers, CGameRoot::SystemIsOn)) DescriptionSys::OpenReachedCurse();
}

// Back to the page that the last map was entered from. Under Autoplay, it would close the one that prepares the next.
void OpenReturnPage() {
    const MapSceneSys& maps = *MapSceneSys::Instance();
    if (!maps.lastMapTab || maps.MapType() != MapTypeEnum::E_OffMap || Hosting::IsOn()) return;
    // A map of another type has no page to go back to, and nothing opens.
    if (maps.lastMapTab->map_type == MapTypeEnum::E_RecordMap)
        OfflineRewardSys::OpenOfflineSys(true);
    else if (maps.lastMapTab->map_type == MapTypeEnum::E_EndlessMap)
        EndLessAreaSys::OpenEndlessArea();
}

// Room for what waits is made on other pages, and autoplay ends when it likes.
void OfferLootOnTheRoad() {
    const MapSceneSys& maps = *MapSceneSys::Instance();
    const bool isOnTheRoad = maps.HasEnterMap() && maps.MapType() == MapTypeEnum::E_OffMap;
    if (isOnTheRoad && IsFightWatched()) UIBagTempSys::OpenSysTry();
}
}  // namespace

// The header only declares Panels, and unique_ptr needs the whole type to destroy it. Both bodies
// therefore stand here, where Panels.h is included.
UIBattleSys::UIBattleSys() = default;
UIBattleSys::~UIBattleSys() = default;

void UIBattleSys::SetmapFog(bool on) {
    if (CameraMotion::Instance()) CameraMotion::Instance()->ShowMap(on);
}

void UIBattleSys::OpenOrCloseBtnPanel(bool open) {
    if (CtrlUI) CtrlUI->RightBtns->SetOpen(open);
}

bool UIBattleSys::IsAutoBoss() { return SGPrefs::GetInt(autoBossPreference, 0) == 1; }
void UIBattleSys::SetAutoBoss(bool on) { SGPrefs::SetInt(autoBossPreference, on); }

// Registered at init and not in the page's scope, as the listeners of AddListener are, so that map
// changes are heard apart from a single visit to the screen.
void UIBattleSys::SysInit() { NotifyNet::Event::Register(Pb::CNetMsgID::E_ChangeMap, this, ExplainCurse); }

void UIBattleSys::SysEnter() {
    Page::SysEnter();
    SetmapFog(true);
    DebugX::Log("今日在线总时长:{0}分钟", Net().gameCfg->online_day);
    // The exchange lets the notice and the guide's resuming happen at the first entry only; later
    // entries find the flag set.
    if (!std::exchange(IsEntered, true)) {
        NoticeSys::OpenNoticePage(RemoteSetControl::Instance()->GetNotice(), true);
        GuideSys::Resume();
    }
    const CNetSys& net = Net();
    const bool noLampBurns = net.GetMainMapId() == AppHelper::firstMap;
    // The first step needs all three: the hero stands on this map, the main map is still the first
    // one, and the step is not done.
    if (MapSceneSys::Instance()->mapid == firstOfflineMap && noLampBurns && !net.GuildIsDone(firstGuideStep))
        GuideSys::OpenGuidePage(firstGuideStep);
}

void UIBattleSys::AddListener() {
    // The panels come before the listeners, whose handlers draw through them.
    panels = std::make_unique<Panels>(*CtrlUI);
    scope.Listen(GameMsgID::E_EnterMap, [this] { EnterMap(); });
    scope.Listen(GameMsgID::E_UpdateMainMap, [this] { UpdateAutoUI(); });
    scope.Listen(GameMsgID::E_Language_Set, [this] { Draw(); });
    scope.Listen(CtrlUI->RightBtns->onFolded, [this] { UpdateAutoUI(); });
    scope.Listen(AdInfo::onChanged, [this] { UpdateAdBuff(); });
    ShowRedDots();
}

void UIBattleSys::Draw() {
    panels->hero.Draw();
    panels->map.Draw();
    panels->boss.Draw();
    panels->challenge.Draw();
    UpdateAutoUI();
    UpdateAdBuff();
    // Offers look at which buttons are active, so they follow the drawing that shows or hides
    // those.
    OfferGuideSteps();
    // Skills and loot have no Draw call here; this brings them up to date at once instead of at
    // the next update.
    SysUpdate();
}

void UIBattleSys::EnterMap() {
    HideSkillDesc();
    Draw();
    panels->map.ShowMapName();
    // This comes last, so that the page it opens lies over a screen that is already drawn for the
    // new map.
    OpenReturnPage();
}

void UIBattleSys::SysUpdate() {
    if (!panels) return;
    panels->hero.Update();
    panels->skills.Update();
    panels->map.Update();
    panels->boss.Update();
    panels->challenge.Update();
    panels->loot.Update();
}

void UIBattleSys::SysUpdateOne() {
    if (!CtrlUI) return;
    UpdateAdBuff();
    // Asked again at each call and not just on arrival, so loot is still offered when the player
    // starts watching later.
    OfferLootOnTheRoad();
}

void UIBattleSys::UpdateAdBuff() {
    for (const auto& [button, kind] : {std::pair(CtrlUI->BtnAdBuff, AdBuffTypeEnum::E_AttrBuff),
                                       std::pair(CtrlUI->BtnAdDropBuff, AdBuffTypeEnum::E_DropBuff)}) {
        // A false from ShowAdBuffTime counts as a buff that has run out. Its record is then
        // cleared, unless the slot holds no buff, which is id 0. Locked kinds are passed over.
        if (!IsAdBuffUnlocked(kind) || ShowAdBuffTime(*button, kind)) continue;
        if (const AdInfo slot(kind); slot.id() != 0) slot.ClearBuffTime();
    }
}

void UIBattleSys::SysLeave() {
    // The panels go before the page does, since they hold on to its widgets: BossBar, for one,
    // keeps a reference to the view.
    panels.reset();
    guideScope.End();
    Page::SysLeave();
    SetmapFog(false);
}
