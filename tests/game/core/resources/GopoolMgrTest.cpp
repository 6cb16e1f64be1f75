/*
 * Takes objects out of the pools, gives them back and watches what becomes of node, pool and
 * bundle. ResMgr::CreateGoRes hands out a GopoolRes whose node comes from the pool of its bundle
 * and name; UnloadCreate takes it back and empties the caller's handle. A pool that is idle for
 * about ten seconds ends, and the bundle closes with its last pool. Play updates the pools by hand
 * after each frame; one test leaves that to the root.
 */
#include "game/core/resources/GopoolMgr.h"

#include <google/protobuf/text_format.h>
#include <malloc.h>

#include "game/core/framework/CGameRoot.h"
#include "game/core/tables/TableResMgr.h"
#include "schema/tables/resources.pb.h"
#include "tests/game/core/resources/BundleFolder.h"
#include "tests/game/support/FakeAboveCore.h"

namespace {
class GopoolMgrTest : public BundleFolderTest {
protected:
    GopoolMgrTest() {
        // Joined, "fxs" + "fire" and "fx" + "sfire" both read "fxsfire", which the pools must keep
        // apart.
        WriteBundle("fxs", {{"fire.xml", "<Node name=\"Fire\"/>"}, {"ice.xml", "<Node name=\"Ice\"/>"}});
        WriteBundle("fx", {{"sfire.xml", "<Node name=\"Other\"/>"}});
        WriteManifest("fxs\nfx\n");
    }
    static Ref<GopoolRes> Take(const char* name = "fire") { return ResMgr::CreateGoRes("fxs", name); }
};
}  // namespace

TEST_F(GopoolMgrTest, ObjectsAreUsedAgain) {
    Ref<GopoolRes> first = ResMgr::CreateGoRes("fxs", "fire", Vec3(1, 2, 3), Vec3(1, 0, 0));
    Ref<Node> node = first->obj();
    EXPECT_TRUE(node->IsActive());
    EXPECT_EQ(node->GetPosition(), Vec3(1, 2, 3));
    EXPECT_NEAR(node->GetForward().x, 1, 1e-5);
    node->SetParent(Node::Create("Hero"));
    ResMgr::UnloadCreate(first);
    EXPECT_FALSE(first);
    EXPECT_FALSE(node->IsActive());
    Ref<GopoolRes> second = Take();
    EXPECT_EQ(second->obj(), node);
    EXPECT_FALSE(first);
    EXPECT_EQ(Refs("fxs"), 2);
    Ref<GopoolRes> third = Take();
    EXPECT_NE(third->obj().Get(), node.Get());
    // A node may die while it is in use, and its return must not bring it back into circulation.
    // Two takes follow below, as the first may get the live node of second.
    third->obj()->Destroy();
    ResMgr::UnloadCreate(third);
    ResMgr::UnloadCreate(second);
    EXPECT_TRUE(Take()->obj()->IsActive());
    EXPECT_TRUE(Take()->obj()->IsActive());
}

TEST_F(GopoolMgrTest, AnIdlePoolGoesWithItsBundle) {
    Ref<GopoolRes> fire = Take(), ice = Take("ice");
    Ref<Node> node = fire->obj();
    ResMgr::UnloadCreate(fire);
    Play(9);
    // Taking it again restarts the wait: 18.9 seconds after the first return the node still lives,
    // and 10.1 after the second it is gone.
    fire = Take();
    ResMgr::UnloadCreate(fire);
    Play(9.9);
    EXPECT_TRUE(node);
    Play(0.2);
    EXPECT_FALSE(node);
    EXPECT_EQ(Refs("fxs"), 1);
    ResMgr::UnloadCreate(ice, true);
    EXPECT_EQ(Refs("fxs"), -1);
}

TEST_F(GopoolMgrTest, WhatIsAttachedGoesBackToo) {
    Ref<GopoolRes> model = Take(), effect = Take("ice"), inner = Take("ice");
    model->AddChild(effect);
    // An object attached to itself must not send the return round in a circle.
    model->AddChild(model);
    effect->AddChild(inner);
    effect->obj()->SetParent(model->obj().Get());
    ResMgr::UnloadCreate(model);
    EXPECT_FALSE(effect || inner);
    EXPECT_FALSE(Take()->obj()->GetChildCount());
    EXPECT_EQ(Take("ice")->obj()->GetParent(), &GopoolMgr::Instance().GetNode());
}

TEST_F(GopoolMgrTest, NamesThatJoinToTheSameTextAreTwoPools) {
    EXPECT_EQ(Take()->obj()->GetName(), "Fire");
    EXPECT_EQ(ResMgr::CreateGoRes("fx", "sfire")->obj()->GetName(), "Other");
}

TEST_F(GopoolMgrTest, AMapChangeEndsWhatIsInUse) {
    Ref<GopoolRes> fire = Take();
    Ref<Node> node = fire->obj();
    Ref<GopoolRes> returned = Take();
    ResMgr::UnloadCreate(returned);
    ResMgr::UnloadAll();
    EXPECT_FALSE(fire || node);
    EXPECT_EQ(Refs("fxs"), -1);
    EXPECT_TRUE(Take()->obj()->IsActive());
    // The object just taken was not given back, so its pool is not idle and outlasts the minute.
    Play(60);
    EXPECT_EQ(Refs("fxs"), 1);
}

TEST_F(GopoolMgrTest, TheRootEndsWhatIsIdle) {
    Node::Create("CGameRoot")->Add<CGameRoot>()->EnterGame();
    FakeCore().login = true;
    ResMgr::UnloadCreate(Take());
    RunSeconds(9.9);
    EXPECT_EQ(Refs("fxs"), 1);
    RunSeconds(0.2);
    EXPECT_EQ(Refs("fxs"), -1);
}

// An hour in which effects come and go, idle pools end and maps change.
TEST_F(GopoolMgrTest, AnHourOfPlayLeavesMemoryWhereItWas) {
    auto play = [&](int minutes) {
        for (int i = 0; i < minutes; ++i) {
            Ref<GopoolRes> fire = Take(), ice = Take("ice");
            fire->AddChild(ice);
            // Returning fire takes the attached ice along. In every third minute ice goes back
            // alone, and fire stays in use until a map change.
            ResMgr::UnloadCreate(i % 3 ? fire : ice);
            for (int second = 0; second < 60; ++second) {
                RunFrame(1);
                GopoolMgr::UpdateImp();
            }
            if (i % 5 == 4) ResMgr::UnloadAll();
        }
    };
    // What is allocated once and then kept is in the count before the measured hour begins.
    play(10);
    std::size_t before = mallinfo2().uordblks;
    play(60);
    EXPECT_LT(mallinfo2().uordblks, before + 4096);
}

TEST_F(GopoolMgrTest, ResourceIdsNameTemplates) {
    Res_Table::ResGameResList rows;
    ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(R"(list { id: 7 path: "fxs" name: "Ice" })", &rows));
    TableResMgr::Instance()->SetSource(
        [&](const std::string& asset) { return asset == "GameRes" ? rows.SerializeAsString() : std::string(); });
    EXPECT_EQ(ResMgr::CreateGoRes(7)->obj()->GetName(), "Ice");
    EXPECT_EQ(ResMgr::CreateGo(7)->GetName(), "Ice");
    EXPECT_FALSE(ResMgr::CreateGoRes(8));
    // The source refers to the local rows and must go before they do.
    TableResMgr::Instance()->SetSource({});
}
