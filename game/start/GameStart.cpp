#include "game/start/GameStart.h"

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/DebugConsole.h"
#include "game/core/framework/GameCountDown.h"
#include "game/core/framework/GameServices.h"
#include "game/core/resources/ABUpdate.h"
#include "game/core/resources/LoadingSys.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/RemoteSetControl.h"
#include "game/start/SystemList.h"

namespace {
// What the early folders ask of later ones.
void JoinFramework() {
    GameServices::tickTimers = [] { GameCountDown::Instance()->UpdateImp(); };
    LoadingSys::loadingProgress = [] { return MapSceneSys::Instance()->GetLoadingProgress(); };
    GameServices::showTip = [](int text) { MessageTipSys::ShowMessage(text); };
    GameServices::showMessage = [](const std::string& text) { MessageTipSys::ShowMessage(text); };
}

void JoinAuthority() {
    PlayerServices& services = CNetSys::services;
    services.CheckFileDB = [] { return RemoteSetControl::Instance()->CheckFileDB; };
    services.JumpFileDBUsers = [] { return RemoteSetControl::Instance()->JumpFileDBUsers(); };
    services.VersionMonsterLimit = [] { return RemoteSetControl::Instance()->VersionMonsterLimit; };
    services.OpenFileBackup = [] { return RemoteSetControl::Instance()->OpenFileBackup; };
    services.GetActivityDate = [] { return RemoteSetControl::Instance()->GetActivityDate(); };
    services.GetActivitySwapDate = [] { return RemoteSetControl::Instance()->GetActivitySwapDate(); };
}

void JoinContent() {
    TableResMgr::Instance()->SetSource([](std::string_view table) {
        std::shared_ptr<Bytes> bytes = ResMgr::LoadAsset<Bytes>(ABBelong::tables, table, true);
        return bytes ? std::optional<std::string>(bytes->text) : std::nullopt;
    });
}
}  // namespace

void StartGame(const std::string& scene) {
    ABUpdate::UseDownloaded();
    DebugConsole::Create();
    JoinFramework();
    JoinAuthority();
    JoinContent();
    CGameRoot::SetSystems(AllSystems());
    Scenes::Load(scene);
}

void EndGame() {
    if (Ref<CNetSys> net = CNetSys::Instance(); net && net->IsLogin) net->SaveQueued();
    FrameLoop::Clear();
}
