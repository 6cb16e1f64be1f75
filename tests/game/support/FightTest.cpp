/*
 * Builds a fight on the meadow: sets the systems, creates the roots, loads the land and places a
 * hero at `start`, a point on its navigation mesh. StartOn clears the old roles before it builds a
 * new hero, so `hero` changes with each call while `start` stays. Places given by tests are
 * offsets from `start`, and Ground sets them down on the mesh. Time passes only in frames that the
 * test runs.
 */
#include "tests/game/support/FightTest.h"

#include "engine/world/Nav.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/ProgressSys.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/resources/UIManager.h"
#include "game/core/rules/CNav.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "twins/heroes.h"

namespace {
constexpr Vec3 openGround{-2, 0, 4};  // of the meadow: nothing stands within seven units

template <class T>
SystemRow RowOf(SystemEnum id) {
    return {id, "Sys", [](Node& node) -> CGameSystem* { return node.Add<T>(); }};
}

// Also resets the static AI switch and the joystick's state, which would otherwise carry over into
// the next fight or test.
void ClearFight() {
    SkillEvtMgr::Instance().Release();
    RoleManager::Instance()->CleanMgr();
    RoleAI::GlobalEnableAI = true;
    MoveInput::Isjoymove = false;
    MoveInput::InputMoveDir = Vec3(0);
}
}  // namespace

FightTest::FightTest(std::vector<SystemRow> more) {
    // The four systems of every fight go in front of those the test asks for.
    more.insert(more.begin(), {RowOf<RoleSys>(SystemEnum::Role), RowOf<MapSceneSys>(SystemEnum::MapScene),
                               RowOf<BattleBarSys>(SystemEnum::BattleBar), RowOf<ProgressSys>(SystemEnum::Progress)});
    CGameRoot::SetSystems(more);
    Scenes::Keep(Net().GetNode());
    Node& root = *Node::Create("CGameRoot");
    root.Add<UIManager>();
    root.Add<SceneLoader>();
    root.Add<CGameRoot>()->LoadFileData();
    RoleSys::Instance()->_SysEnter();
    // Reached through FakeAboveCore::UpdateRoles. Skill events step before the roles, and the
    // function goes with the fake when the test ends.
    FakeCore().updateRoles = [] {
        SkillEvtMgr::Instance().Update();
        Roles().UpdateImp();
    };

    Scenes::Load("meadow");
    RunFrame();
    CNav::moveLayer = Scenes::GetLayerMask({"Ground"});
    CNav::collisionLayer = Scenes::GetLayerMask({"Wall"});
    // value() throws when no point is found, so no test runs without a valid start.
    start = Nav::FindNearest(openGround, 10).value();
    StartOn(AppHelper::firstMap);
}

// The roles go first, while the nodes and tables they use still stand; ~PlayerTest clears those
// afterwards.
FightTest::~FightTest() {
    ClearFight();
    Roles().Clean();
    ResMgr::UnloadAll(true);
    CGameRoot::SetSystems({});
    CNav::moveLayer = CNav::collisionLayer = 0;
}

void FightTest::StartOn(std::uint32_t mapId) {
    ClearFight();
    Net().SetPlayMapEnter(mapId);
    MapSceneSys& scene = *MapSceneSys::Instance();
    // Both need the id: the fight reads it from the scene system, while the player's rules ask
    // FakeAbovePlayer::GetSceneMapId.
    FakePlayerPages().sceneMap = scene.mapid = mapId;
    scene.mapTab = GetRecordById<ResMapData>(mapId);
    Roles().BuildMainRole(Net().GetRolePlayer()->hero_id, start, {0, 0, 1});
    hero = Roles().mainRole;
    RoleSys::Instance()->OnChangeMap();
    hero->m_roleStateMgr->SwitchState(EState::E_Idle);
}

void FightTest::StartOn(MapTypeEnum kind) {
    const List<Rec<ResMapData>>& maps = GetAllRecord<ResMapData>();
    const auto map = std::ranges::find_if(maps, [kind](const auto& row) { return row->map_type == kind; });
    // ASSERT_NE leaves only this function: the test is marked as failed but goes on with the map
    // it had.
    ASSERT_NE(map, maps.end()) << "no map of kind " << int(kind);
    StartOn((*map)->data.id);
}

Vec3 FightTest::Ground(Vec2 place) const {
    const Vec3 wanted = start + Vec3(place.x, 0, place.y);
    // On a slope the nearest point lies aside; from its height it lies right below.
    const float height = CNav::SampleNavPosition(wanted, RoleMove::meshReach).y;
    const Vec3 found = CNav::SampleNavPosition({wanted.x, height, wanted.z}, RoleMove::meshReach);
    // Both points have the same height, so only the sideways distance counts. A mesh point 0.05
    // aside keeps the exact x and z that were asked for; one 0.4 aside is taken itself, since the
    // wanted place is then off the mesh.
    return glm::distance(Vec3(wanted.x, found.y, wanted.z), found) < 0.1f ? Vec3(wanted.x, found.y, wanted.z) : found;
}

Ref<Monster> FightTest::AddMonster(std::uint32_t id, Vec2 place, MonsterTypeEnum type, MonsterBornEnum born) {
    Node& spawn = *Node::Create("spawn");
    spawn.SetPosition(Ground(place));
    const Ref<Monster> monster = RoleManager::BuildMonster(id, spawn, type, born);
    // A monster born from fog keeps its state of birth; the others skip theirs and stand idle at
    // once.
    if (monster && born != MonsterBornEnum::E_MonsterBornFog) monster->m_roleStateMgr->SwitchState(EState::E_Idle);
    return monster;
}

Ref<Monster> FightTest::AddDummy(Vec2 place, float hp) {
    const Ref<Monster> dummy = AddMonster(mudling, place);
    dummy->m_roleSkill->Clean();
    auto& data = static_cast<MonsterData&>(*dummy->m_roleData);
    data.attrTab.hp = hp;
    // Without its own hp affixes, the monster's maximum comes from the value just set. ReBuildData
    // must run before MaxTotalHP is read, and HP is filled up last.
    std::erase_if(data.baseAffix, [](const auto& group) { return group->id == std::uint32_t(SGAttrEnum::E_hp); });
    data.ReBuildData();
    data.HP = data.MaxTotalHP();
    return dummy;
}

Ref<RoleBase> FightTest::AddPet(std::uint32_t petId) {
    EXPECT_TRUE(Net().AddPetByID(petId ? petId : GetAllRecord<ResPetData>()[0]->id));
    // Takes the last pet of the list as the one just gained, and deploys it in slot 0. Pump then
    // delivers the queued notices before petRole is read.
    Net().PetFightComeIn(0, Net().GetPets().back()->id);
    Pump();
    return hero->m_rolePet->petRole;
}

bool FightTest::RunUntil(const std::function<bool()>& condition, double seconds) {
    // The condition is checked before each frame, so one that already holds costs no time. The
    // check after the loop catches what came true in the last frame.
    for (const double end = now + seconds; now < end; RunFrame())
        if (condition()) return true;
    return condition();
}
