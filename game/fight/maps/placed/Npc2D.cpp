/*
 * Puts people on a map as rows of the hero table, with a model and a green name plate, and answers
 * the hero's touch with a talk. The keeper runs in a loop: planting stands him before the hero and
 * opens his talk, a yes goes through CallWave to the next wave, and OnLateUpdate plants him again
 * once no red role is left. The layout's CanSpawn ties this together, for he is planted only while
 * it is false.
 */
#include "game/fight/maps/placed/Npc2D.h"

#include "engine/draw/Animator.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/CNav.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/AboveFight.h"
#include "game/fight/display/Bars.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"

namespace {
constexpr std::uint32_t keeperRow = 90001, traderRow = 90002;
constexpr float keeperDistance = 6, keeperSearch = 20;
}  // namespace

bool Npc2D::OnCheckPlant() { return !BattleCourse::IsBossOk(); }

void Npc2D::Build(std::string_view prefix) {
    Name(prefix, id);
    const Rec<ResHeroData> row = GetRecordById<ResHeroData>(id);
    if (!row) return;
    Node& head = BuildModel(row->data.model_id);
    // BuildModel answers this node itself when no model came, so head is valid here, but nothing
    // is left to animate or name.
    if (!model) return;
    if (const Ref<Animator> body = model->GetComponentInChildren<Animator>()) body->Play("idle", 0);
    const Ref<NameBar2D> plate = ObpoolMgr::Get<NameBar2D>();
    plate->InitName(&head, "");
    plate->KeepInLanguage([plate, row] {
        if (plate) plate->SetName(GameItemHelper::GetStrWithColor(row->name(), TextColor::Normal_Green));
    });
    nameBar = plate;
}

// ---- The trader

NpcStore2D::NpcStore2D() { id = traderRow; }

bool NpcStore2D::OnCheckPlant() { return Npc2D::OnCheckPlant() && SceneLoader::Instance()->npcShaliRate; }

void NpcStore2D::OnTriggerIn() { AboveFight::Get().TalkToTrader(); }

// ---- The keeper of the waves

NpcGodArea2D::NpcGodArea2D() { id = keeperRow; }

void NpcGodArea2D::JoinMap() {
    NotifyNet::Event::Register(Pb::CNetMsgID::E_KillMonster, this, [this] { IsKillingMonster = true; });
    // Serves a keeper planted before the map was entered, when OnPlant could not open the talk. If
    // he is not planted, TiggerIn does nothing.
    NotifyNet::Event::Register(Pb::CNetMsgID::E_ChangeMap, this, [this] { TiggerIn(); });
}

// Replaces the base check instead of adding to it: the boss's state does not count for him.
bool NpcGodArea2D::OnCheckPlant() { return !SceneLoader::Layout()->CanSpawn; }

void NpcGodArea2D::OnPlant(std::uint32_t heroRow) {
    StepBeforeHero();
    Build("npcGodArea_");
    if (Maps().HasEnterMap()) TiggerIn();
}

void NpcGodArea2D::StepBeforeHero() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return;
    // With the hero at the origin facing +z, the point sampled is (0, 0, 6); if the ground is
    // found right there, the keeper stands at (0, 0.5, 6) and looks along -z, back at the hero.
    const Vec3 ground = CNav::SampleNavPosition(hero->m_position + hero->m_forward * keeperDistance, keeperSearch);
    GetNode().SetPosition(ground + Vec3(0, aboveGround, 0));
    GetNode().SetForward(-hero->m_forward);
}

void NpcGodArea2D::OnTriggerIn() {
    AboveFight::Get().TalkToWaveKeeper(Maps().WhileOnThisMap([this] { CallWave(); }));
}

void NpcGodArea2D::CallWave() {
    MapData& layout = *SceneLoader::Layout();
    if (layout.CanSpawn) return;  // he was answered already
    BattleBarSys& rules = *BattleBarSys::Instance();
    rules.updateCallBack = [keeper = Ref<NpcGodArea2D>(this)] {
        if (keeper) keeper->OnLateUpdate();
    };
    layout.CanSpawn = true;
    IsKillingMonster = false;
    // Clean keeps plantId, so this alone stops TiggerIn from opening the talk of a keeper who has
    // gone.
    CanPlant = false;
    rules.Map20Spawn();
    Clean();
}

void NpcGodArea2D::OnLateUpdate() {
    const Ref<MapData> layout = SceneLoader::Layout();
    // A wave just called may have nobody on the field yet, and zero left would look like victory.
    // So one kill must be noted first, and CallWave clears that note for each wave.
    if (!layout || !layout->CanSpawn || !IsKillingMonster || !Maps().HasEnterMap()) return;
    if (RoleManager::Instance()->GetLeftNum(CampType::E_RED) > 0) return;
    IsKillingMonster = false;
    // Must come before Plant, whose check reads it; otherwise Plant would clean him away instead
    // of building him.
    layout->CanSpawn = false;
    const std::uint32_t waveRow = AppHelper::GetConvertMapId(Maps().mapid, 0);
    Plant();
    // Comes after Plant, which has just moved this node before the hero, so the drop is handed his
    // new place.
    MapDrops::OnWaveDrop(waveRow, GetNode());
}
