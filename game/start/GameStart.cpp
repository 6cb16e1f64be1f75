#include "game/start/GameStart.h"

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Pointers.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/DebugConsole.h"
#include "game/core/resources/ABUpdate.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"
#include "game/start/JoinFloors.h"
#include "game/start/SystemList.h"

namespace {
void JoinContent() {
    TableResMgr::Instance()->SetSource([](std::string_view table) {
        std::shared_ptr<Bytes> bytes = ResMgr::LoadAsset<Bytes>(ABBelong::tables, table, true);
        return bytes ? std::optional<std::string>(bytes->text) : std::nullopt;
    });
}
}  // namespace

void StartGame(const std::string& scene) {
    JoinCore();
    JoinPlayer();
    JoinFight();
    ABUpdate::UseDownloaded();
    DebugConsole::Create();
    JoinContent();
    CGameRoot::SetSystems(AllSystems());
    Scenes::Load(scene);
}

std::int64_t CountKills() { return BattleCourse::Instance() ? BattleCourse::Instance()->allKills : 0; }

void EndGame() {
    Pointers::Select(nullptr);  // a name that is being typed counts, while there is somebody to take it
    if (Ref<CNetSys> net = CNetSys::Instance(); net && net->IsLogin) {
        net->LocalSaveDailyData();  // the day's kills are saved by the fifty
        net->LocalSaveMapData();    // and those on the road by the wave
        net->SaveQueued();
    }
    FrameLoop::Clear();
    Preferences::Save();  // the changes of the last second
}
