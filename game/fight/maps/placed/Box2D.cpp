/*
 * Runs a box from its roll on entering the map to its reward. The kind rolled is written to the
 * save when the box is planted, and later changes come back from there through OnUpdateBox.
 * Touching the box opens an offer; accepting it marks the guards below its node, calls them by an
 * event and starts a routine that waits for their end. Two events from outside drive it: the death
 * of a guard and the change of a box.
 */
#include "game/fight/maps/placed/Box2D.h"

#include "engine/draw/Animator.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Maps.h"
#include "game/fight/AboveFight.h"
#include "game/fight/display/Bars.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapBoxOffer.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/roles/RoleManager.h"
#include "game/player/CNetSys.h"

void Box2D::JoinMap() {
    // Cleared before the return, so that OnCheckPlant refuses on maps without boxes. A negative
    // roll becomes 0 and means the same.
    id = 0;
    if (!MapKind::Current().hasBoxes) return;
    id = std::uint32_t(std::max(GameItemHelper::GetMapBoxRandom(), 0));
    NotifyNet::Event::Register(Pb::CNetMsgID::E_KillBoxMonster, this, [this] { IsKillingBoxMonster = true; });
    NotifyNet::Event::Register(Pb::CNetMsgID::E_UpdateBox, this, [this] { OnUpdateBox(); });
}

bool Box2D::OnCheckPlant() { return id != 0 && !BattleCourse::IsBossOk() && SceneLoader::Instance()->monsterBoxRate; }

void Box2D::OnPlant(std::uint32_t boxId) {
    CNetSys& net = Net();
    Name("Box_", boxId);
    // A record that exists is kept. After a change OnUpdateBox plants again, and writing here
    // would undo what the player changed.
    if (!net.GetMapBox(uid)) net.SetMapBox(uid, boxId);
    const MapBoxOffer offer(uid);
    if (!offer.box) return;
    Node& anchor = BuildModel(offer.box->model_id);
    if (const Ref<Animator> lid = model ? model->GetComponentInChildren<Animator>() : nullptr) lid->Play("idle", 0);
    const Ref<BoxBar2D> plate = ObpoolMgr::Get<BoxBar2D>();
    plate->InitName(&anchor, "");
    // Captures the uid and reads the offer anew at each call, so name and affixes come from the
    // record as it is then.
    plate->KeepInLanguage([plate, chest = uid] {
        const MapBoxOffer now(chest);
        if (plate && now.box)
            plate->Refresh(GameItemHelper::GetStringColorByQuality(now.box->name(), int(now.box->quality)),
                           now.affixText);
    });
    nameBar = plate;
}

void Box2D::OnUpdateBox() {
    const Rec<SGMapBoxOneCS> record = uid ? Net().GetMapBox(uid) : nullptr;
    if (!record) return;
    Clean();
    // The change may have given the box another kind, so the id is taken from the record before
    // planting again.
    id = record->id;
    RePlant();
}

void Box2D::OnTriggerIn() {
    const CGameSystem* hosting = CGameRoot::GetSystem(SystemEnum::MapHostWin);
    if (hosting && hosting->IsSysEnter()) return;
    if (BattleBarSys::Instance()->isBossCalled) return;  // the search may set him down here, and removes all guards
    AboveFight::Get().ShowMapBox(uid, [box = Ref<Box2D>(this)] {
        // The answer may come long after the touch, so the box is tested again before it opens.
        if (box && box->CanPlant && box->uid != 0) box->Open();
    });
}

void Box2D::Open() {
    // Must precede the event below: GuardRate gives 0 to a spawn whose parentUID is 0, and no
    // guard would come.
    for (MonsterBox2D* guard : GetNode().GetAllBelow<MonsterBox2D>(false)) guard->parentUID = uid;
    if (const Ref<Animator> lid = model ? model->GetComponentInChildren<Animator>() : nullptr) lid->Play("open", 0);
    DropBar();
    // Reset before the wait begins, or a guard killed for an earlier box would already count for
    // this one.
    IsKillingBoxMonster = false;
    StopRoutines();
    PayWhenUnguarded(uid);
    ClearTigger();
    Notify::Event::Firedelay(GameMsgID::E_SpawnBoxMonster);
}

Routine Box2D::PayWhenUnguarded(int recordUid) {
    // Both conditions are needed. Right after opening no guard stands yet, so the count alone
    // would be 0 and the box would pay at once.
    co_await Until([this] { return IsKillingBoxMonster && RoleManager::Instance()->GetLeftNumBox() == 0; });
    CNetSys& net = Net();
    net.ClearMapBox(recordUid);
    MapDrops::OnBoxDrop(AppHelper::GetConvertMapId(Maps().mapid, 0), id, GetNode());
    net.ReportProgress(AchieveEnum::E_OpenAlienBoxNum);
    net.TitleRecord(TitleEnum::E_TitleOpenMapBox, 1);
    Clean();
}

void Box2D::OnClear2D() {
    Resource2D::OnClear2D();
    StopRoutines();
}
