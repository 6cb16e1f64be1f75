/*
 * Enters maps with chosen affixes and checks what stands on them: spawns, boxes, gates, towers,
 * the keeper's pay and drops. A test fetches plants from the loaded layout, then lets time run for
 * a span or until a condition holds, often felling monsters while it waits. Pages are mostly
 * answered through stored callbacks; one test taps the real page instead. Results are read back
 * from the loader, the role manager and the account, so that plant, role and record have to agree.
 */
#include "engine/draw/Flats.h"
#include "engine/draw/ModelView.h"
#include "engine/script/Script.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/MapBoxOffer.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/maps/placed/Box2D.h"
#include "game/fight/maps/placed/Drop2D.h"
#include "game/fight/maps/placed/Landmarks.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/maps/placed/Npc2D.h"
#include "game/fight/maps/placed/Spawn2D.h"
#include "game/player/items/CDropTempCS.h"
#include "game/start/JoinFloors.h"
#include "tests/game/fight/maps/MapTest.h"

namespace {
using PlacedTest = MapTest;
const SGKeyValue boxes(400001, 1), fog(400002, 100), trader(500001, 1);

// Takes the first entry with this id, so an affix that was listed twice instead of summed would
// give too small a value. An absent affix reads as 0, which is how the boss is shown to be left
// out.
float ValueOf(const List<SGKeyValue>& affixes, std::uint32_t id) {
    const auto found = std::ranges::find(affixes, id, &SGKeyValue::id);
    return found == affixes.end() ? 0 : found->value;
}

TEST_F(PlacedTest, AffixesAreSummedAndSortedToWhomTheyActOn) {
    SGKeyValue richerFog(400003, 150);
    richerFog.level = 3;
    Enter(opened, {{100001, 10}, {100001, 15}, {300002, 30}, {700001, 20}, richerFog});
    SceneLoader& loader = *SceneLoader::Instance();
    // The second pass runs after the affixes have been read again: the totals must be built
    // afresh, or 25 would have become 50.
    for (int load = 0; load < 2; ++load) {
        EXPECT_EQ(loader.monsterNumEx, 25);
        EXPECT_EQ(loader.fogDropAddRate, 60);
        EXPECT_EQ(ValueOf(loader.GetBlueAffixs(), 700001), 20 + 20 + 6 + 150);  // its own row counts twice
        // The same affix reaches elites and not bosses, so the lists are kept apart by the rank of
        // the monster.
        EXPECT_EQ(ValueOf(loader.GetMonsterAffixs(MonsterTypeEnum::E_Elite), 300002), 30);
        EXPECT_EQ(ValueOf(loader.GetMonsterAffixs(MonsterTypeEnum::E_Boss), 300002), 0);
        loader.ReadAffixes(opened);
    }
    Play(0.5);
    // The sum from above, 20 + 20 + 6 + 150, has to arrive in the hero's own attributes and not
    // stay in the loader.
    EXPECT_EQ(Roles().mainRole->m_roleData->cattr->Sums().precent.dropRate, 196);
}

TEST_F(PlacedTest, SpawnsFollowTheirRatesAndTheKindOfMap) {
    const struct {
        std::uint32_t map;
        int wave, moreMonsters;
        int roamers, elites;  // of 99 tries
    } cases[] = {{road, 1, 0, 19, 0},  {road, 2, 0, 0, 0},      {opened, 1, 50, 29, 19},
                 {stair, 1, 0, 19, 0}, {legion, 10, 0, 19, 99}, {legion, 15, 0, 19, 0}};
    for (const auto& one : cases) {
        SCOPED_TRACE(Format("map {0}, wave {1}", one.map, one.wave));
        Enter(one.map, {{100001, float(one.moreMonsters)}});
        // The wave is set after entering, so that the draws below are made for it and not for the
        // wave the map began with.
        Net().mapCS->cur_map->wave = one.wave;
        const auto passes = [](Monster2D& spawn) {
            int passed = 0;
            // 9900 draws divided by 100 give passes out of 99. At a rate near a fifth the standard
            // deviation is about 0.4 on that scale, so the tolerance of 1.5 is more than three of
            // them.
            for (int tries = 0; tries < 9900; ++tries) {
                // Each call draws anew and leaves its verdict in CanPlant, which is why one spawn
                // can be tried thousands of times without planting a monster.
                spawn.InitPlant();
                passed += spawn.CanPlant;
            }
            return passed / 100.0;
        };
        const std::vector<Monster2D*> spawns = Placed<Monster2D>();
        // The exact type leaves out derived spawns, which are tried separately below, and a rate
        // under 100 picks one that depends on the draw. The layout must hold such a spawn, since
        // the result is dereferenced at once.
        Monster2D& roamer = **std::ranges::find_if(
            spawns, [](Monster2D* spawn) { return typeid(*spawn) == typeid(Monster2D) && spawn->spawn_rate < 100; });
        EXPECT_NEAR(passes(roamer), one.roamers, 1.5);
        EXPECT_NEAR(passes(*Placed<MonsterElite2D>()[0]), one.elites, 1.5);
        // The guards of a box never come with a wave, whatever the map; they wait for the box to
        // be opened.
        EXPECT_EQ(passes(*Placed<MonsterBox2D>()[0]), 0);
    }
}

TEST_F(PlacedTest, EachBoxPaysOnlyWhenItsOwnGuardsHaveFallen) {
    Enter(opened, {boxes});
    const auto isGuard = [](const RoleBase& role) { return role.monsterBornType == MonsterBornEnum::E_MonsterBornBox; };
    PlayUntil([] { return !RoleManager::IsGamePause(); });
    // The hero must stay where he is put and must not fell guards by himself, or the counts below
    // would depend on his fighting.
    Roles().mainRole->m_roleAi->EnableAI(false);
    int guards = 0;
    for (Box2D* box : {Placed<Box2D>()[0], Placed<Box2D>()[1]}) {
        // The number is copied now because it is still needed to ask for the record after the box
        // has paid.
        const int uid = box->uid;
        Roles().mainRole->SetPosition(box->GetPosition());
        ASSERT_TRUE(PlayUntil([&] { return bool(pages.openBox); }, {}, 1));
        // The callback is taken out before it is called, so a page found there later can only come
        // from a new touch.
        std::exchange(pages.openBox, nullptr)();
        Play(0.5);
        // Six at the first box and twelve at the second, although none were left in between.
        EXPECT_EQ(Roles().GetLeftNumBox(), guards += 6);  // also at the box opened before
        EXPECT_TRUE(Net().GetMapBox(uid));
        // The box is already open and its guards stand, so touching it again must not bring up the
        // page a second time.
        box->TiggerIn();
        EXPECT_FALSE(pages.openBox);
        // Only guards are felled here. The record disappearing is the sign that the box has paid,
        // and it must not need the other monsters to fall.
        ASSERT_TRUE(PlayUntil([&] { return !Net().GetMapBox(uid); }, [&] { Fell(isGuard); }, 10));
        EXPECT_EQ(Roles().GetLeftNumBox(), 0);
    }
}

// The search for the boss may set him down on one.
TEST_F(PlacedTest, ABoxThatHeTouchesWhileABossIsCalledStaysShut) {
    Enter(opened, {boxes});
    ASSERT_TRUE(PlayUntil([] { return Rules().isBossCalled; }, FellAll));
    Placed<Box2D>()[0]->TiggerIn();
    EXPECT_FALSE(pages.openBox);
    // The refused touch must not hold up the boss either: he still has to appear and the pause has
    // to end.
    EXPECT_TRUE(PlayUntil([] { return Course().GetBoss() && !RoleManager::IsGamePause(); }, {}, 10));
}

// With the real page, on which he takes his time.
TEST_F(PlacedTest, ABoxTouchedAsTheLastMonsterSinksIsReadInPeaceAndPays) {
    Enter(opened, {boxes});
    JoinFight();
    // Stops one wave before the boss comes of himself, so that felling the next monsters makes him
    // due while the box is being touched.
    ASSERT_TRUE(PlayUntil([] { return Net().GetCurMapWave() == Maps().mapTab->auto_boss - 1; }, FellAll));
    ASSERT_TRUE(PlayUntil([] { return FellAll() > 0; }));
    Box2D* box = Placed<Box2D>()[0];
    const int uid = box->uid;
    box->TiggerIn();
    ASSERT_TRUE(IsOpen(SystemEnum::MapBox));
    Play(8);
    // Eight seconds are ample for the boss to be called if the open page did not hold him back.
    EXPECT_FALSE(BattleCourse::IsBossOk());
    Tap("BtnEnter");
    ASSERT_TRUE(PlayUntil([] { return Roles().GetLeftNumBox() > 0; }, {}, 2));
    EXPECT_TRUE(PlayUntil([&] { return !Net().GetMapBox(uid); }, FellAll, 5));
    // The boss is only put off: once the box has paid and the field is cleared again, he is
    // called.
    EXPECT_TRUE(PlayUntil([] { return Rules().isBossCalled; }, FellAll, 20));
}

TEST_F(PlacedTest, AStoneChangesABoxOnlyWhenItIsThere) {
    Enter(opened, {boxes});
    const MapBoxOffer offer(Placed<Box2D>()[0]->uid);
    const SGReward wash = offer.stones.back();
    ASSERT_EQ(wash.id, AppHelper::map_wash_stone_1);
    EXPECT_FALSE(offer.Use(wash.id));
    // Exactly the price is given, so the 0 at the end shows that the whole count was spent and not
    // just one stone.
    Net().AddItemOne(wash.id, wash.count);
    EXPECT_TRUE(offer.Use(wash.id));
    EXPECT_EQ(Net().GetItemNum(wash.id), 0);
}

TEST_F(PlacedTest, ANewWaveReplacesModelsAndSinksNothing) {
    Enter(opened, {boxes, trader});
    Node& layout = SceneLoader::Layout()->GetNode();
    // The tower and the gate are put in by hand, while the box and the trader come with the
    // affixes.
    Tower2D& tower = *Node::Create("tower", &layout)->Add<Tower2D>();
    Transfer2D& gate = *Node::Create("gate", &layout)->Add<Transfer2D>();
    tower.towerID = 90001;
    gate.transferID = yard;
    for (Plant2D* plant : std::initializer_list<Plant2D*>{&tower, &gate, Placed<Box2D>()[0], Placed<NpcStore2D>()[0]}) {
        plant->Plant();
        const auto shown = plant->GetNode().GetAllBelow<Renderer>(false).size();
        const Vec3 place = plant->GetPosition();
        // A second planting stands for the next wave. An equal number of renderers means the old
        // model made way for the new one, and an equal place means the plant was not lowered to
        // the ground twice.
        plant->Plant();
        // Without this, a plant that shows nothing would pass the comparison with 0 on both sides.
        EXPECT_GT(shown, 0) << plant->GetNode().GetName();
        EXPECT_EQ(plant->GetNode().GetAllBelow<Renderer>(false).size(), shown) << plant->GetNode().GetName();
        EXPECT_EQ(plant->GetPosition(), place);
    }
}

TEST_F(PlacedTest, TransfersAndTowersBearTheirNamesAndTheHeroArrivesByHowHeCame) {
    Enter(monument);
    MapData& layout = *SceneLoader::Layout();
    Node& extra = *Template::Read(R"(<Node name="extra">
        <Node name="home" at="-2 0.5 3"><Transfer2D/></Node>
        <Node name="toCamp" at="0 0.5 4"><Transfer2D transferID="420001"/></Node>
        <Node name="toYard" at="2 0.5 3"><Transfer2D transferID="410001"/></Node>
        <Node name="watch" at="1.5 0.5 1"><Tower2D towerID="90002"/></Node></Node>)",
                                  "layout.xml")
                       ->Make(&layout.GetNode());
    // The gates are placed relative to the spawn point, so the offsets in the template are also
    // the expected arrivals, apart from their height of 0.5, which the hero does not keep.
    extra.SetPosition(layout.SpawnPoint);
    const Vec3 start = layout.SpawnPoint, toCamp = start + Vec3(0, 0, 4), toYard = start + Vec3(2, 0, 3);
    // The layout has to gather its plants again, as these were added after it was loaded.
    layout.AwakeInit();
    const struct {
        EMapLoadType how;
        std::uint32_t from, door;
        Vec3 place;
    } arrivals[] = {{EMapLoadType::E_Transfer, camp, 0, toCamp},
                    {EMapLoadType::E_Transfer, road, 0, start},
                    {EMapLoadType::E_Jump, camp, 0, start},
                    {EMapLoadType::E_Door, camp, yard, toYard},
                    {EMapLoadType::E_Door, camp, road, start}};
    for (const auto& arrival : arrivals) {
        Maps().lastMapId = arrival.from;
        Maps().transferpoint = arrival.door;
        EXPECT_LT(glm::distance(SceneLoader::Instance()->GetRoleSpawn(arrival.how), arrival.place), 0.001);
    }
    EXPECT_TRUE(TookError("transfer==null"));

    SetLanguage(Language::Chinese);
    layout.PlantMapData();
    const auto isNamed = [&](const char* node, const std::string& name) {
        return extra.Find(node)->GetBelow<TextView>()->GetText().find(name) != std::string::npos;
    };
    EXPECT_TRUE(isNamed("tranfer_0", "回到记录点"));
    // The labels already stand when the language changes, so they have to follow without being
    // planted again.
    SetLanguage(Language::English);
    Play(1);
    EXPECT_TRUE(isNamed("tranfer_410001", GetRecordById<ResMapData>(yard)->name()));
    EXPECT_TRUE(isNamed("tower_90002", "Shali"));
    Picture("landmarks");

    // Leaving a gate counts only after stepping onto it: the first DropRemove has no DropAdd
    // before it and must not change the map, while the pair after it does.
    EXPECT_TRUE(Script().Run(R"(
        local hero, gate = RoleManager.Instance().mainRole, SceneLoader.Instance().mapData:GetPlantById(410001)
        hero:DropRemove(gate)  assert(MapSceneSys.Instance().mapid ~= 410001, "it is not his yet")
        hero:DropAdd(gate)  hero:DropRemove(gate))",
                             "gate"));
    RunUntil(IsPlaying);
    EXPECT_EQ(Maps().mapid, yard);
}

TEST_F(PlacedTest, AScriptKeepsItsTaskSpawnsAndSetsAStuckHeroFree) {
    Enter(monument);
    Play(2);
    // Far from the origin and with all AI switched off he cannot come back by himself, so a
    // distance under 40 afterwards is the work of FixMapRoleBug.
    Roles().mainRole->SetPosition({50, 0, 0});
    RoleAI::GlobalEnableAI = false;
    // A spawn of 0 can be added and removed without an error. For others both numbers have to
    // match: 5, 7 is found, but neither 6, 7 nor 5, 8.
    EXPECT_TRUE(Script().Run(R"(
        local maps = MapSceneSys.Instance()
        assert(maps.mapTab.data.id == maps.mapid)
        maps:AddSpawnTask(0, 7)  maps:RemoveSpawnTask(0, 7)  maps:AddSpawnTask(5, 7)
        assert(maps:HadSpawnTask(5, 7) and not maps:HadSpawnTask(6, 7) and not maps:HadSpawnTask(5, 8))
        maps:RemoveSpawnTask(5, 7)  assert(not maps:HadSpawnTask(5, 7))
        maps:FixMapRoleBug())",
                             "maps"));
    Play(0.2);
    EXPECT_LT(glm::length(Roles().mainRole->m_position), 40);
    EXPECT_TRUE(Roles().mainRole->m_roleMove->CheckCanmove());
}

TEST_F(PlacedTest, AMapWithASpawnTimeIsEnteredOnlyWithItsFirstWave) {
    // Written into the table record before entering, since the wait is part of entering: Enter
    // comes back after more than 3 seconds, with monsters on the field.
    GetRecordById<ResMapData>(road)->spawn_time = 3;
    const double asked = now;
    Enter(road);
    EXPECT_GT(now - asked, 3);
    EXPECT_FALSE(Roles().monsterRoles.empty());
}

TEST_F(PlacedTest, TheKeeperPaysEachWaveAndHisPayLiesUntilTheNext) {
    Enter(monument);
    Play(2);
    EXPECT_TRUE(Roles().monsterRoles.empty());
    Answer();
    ASSERT_TRUE(PlayUntil([] { return FellAll() > 0; }));
    // Monsters of this map leave nothing when they fall; the pay comes once the whole wave is down
    // and the keeper offers the next.
    EXPECT_TRUE(CDropTempCS::Current().list.empty());
    ASSERT_TRUE(PlayUntil([&] { return bool(pages.acceptWave); }, FellAll));
    EXPECT_FALSE(CDropTempCS::Current().list.empty());
    // Common drops are gone after 3.2 seconds, as the next test shows, so what still lies after 6
    // is kept for the wave.
    Play(6);
    EXPECT_FALSE(SceneLoader::Layout()->mapDataDynamic.empty());
    Answer();
    Play(0.2);
    EXPECT_TRUE(SceneLoader::Layout()->mapDataDynamic.empty());
    EXPECT_EQ(Net().GetCurMapWave(), 2);
}

TEST_F(PlacedTest, DropsAreShownForAWhileAndCoinsFlyToTheirCounter) {
    Scope listening;
    int coinFlights = 0;
    listening.Listen(MapDrops::rewardFlies, [&](int kind, Vec3) { coinFlights += kind == MapDrops::coinFlight; });
    // Three rewards but two drops below, so one kind is given without anything lying on the
    // ground.
    MapDrops::OnDropShow2({{AppHelper::coin_stone, 9}, {AppHelper::exp_stone, 9}, {AppHelper::enh_stone, 5, 4}},
                          Roles().mainRole->GetNode());
    // A copy, because the layout's own list is emptied when the drops go.
    const List<Ref<Plant2D>> drops = SceneLoader::Layout()->mapDataDynamic;
    ASSERT_EQ(drops.size(), 2);
    EXPECT_TRUE(drops[0]->GetNode().GetBelow<ModelView>(false));
    // The 4 in the third reward picks the look of its drop, and its count of 5 shows in the name
    // as x5.
    EXPECT_TRUE(drops[1]->GetNode().FindDeep("drop_4"));
    EXPECT_NE(TextOf("UINameBar/TextName").find(drops[1]->plantName + "x5"), std::string::npos);
    Play(3.2);
    EXPECT_TRUE(SceneLoader::Layout()->mapDataDynamic.empty());
    EXPECT_EQ(coinFlights, 1);
}

TEST_F(PlacedTest, FogMonstersRiseAsTheClearCircleReachesThem) {
    Enter(opened, {fog});
    const auto risen = [] {
        // The list may hold empty references, so each is checked before it is read.
        return std::ranges::count_if(Roles().monsterRoles, [](auto m) { return m && m->IsReady; });
    };
    Play(2);
    EXPECT_EQ(risen(), 0);
    EXPECT_TRUE(PlayUntil([&] { return risen() > 0; }));
    // The first monster rises while the circle is still small, so they do not wait until the whole
    // map is clear.
    EXPECT_LT(Spawn2D::fogDist, 20);
}
}  // namespace
