/*
 * Follows how many users each bundle has while assets are loaded, given back and left alone for a
 * time. Loads go through ResMgr, Play lets game time pass, and Refs tells the state: -1 for a
 * bundle that is not open, 0 for one that is open but unused, otherwise the number of holders. A
 * bundle in use also counts as a holder of those it depends on, so one call can move several
 * counts.
 */
#include "game/core/resources/ABManager.h"

#include "engine/script/Script.h"
#include "tests/game/core/resources/BundleFolder.h"

namespace {
class ABManagerTest : public BundleFolderTest {
protected:
    // A page needs an atlas, and both need the common pictures.
    ABManagerTest() {
        WriteBundle("page", {{"page.txt", "page"}, {"other.txt", "other"}});
        WriteBundle("atlas", {{"icons.txt", "icons"}});
        WriteBundle("common", {{"frame.txt", "frame"}});
        // Each line names a bundle and then those it needs, so common stands there with none.
        WriteManifest("page atlas common\natlas common\ncommon\n");
    }
    static std::shared_ptr<Bytes> Load(std::string_view path) { return ResMgr::LoadAsset<Bytes>(path); }
};
}  // namespace

TEST_F(ABManagerTest, AReleasedBundleStaysForAWhile) {
    std::shared_ptr<Bytes> page = Load("page/page");
    EXPECT_EQ(Load("Page/PAGE"), page);
    // Two loads of the same asset count twice on its own bundle but only once on those it needs.
    // The second path also shows that case does not matter.
    EXPECT_EQ(Refs("page"), 2);
    EXPECT_EQ(Refs("atlas"), 1);
    EXPECT_EQ(Refs("common"), 1);
    ResMgr::Unload(page);
    ResMgr::Unload(page);
    ResMgr::Unload(page);  // once too often
    // The surplus call must not push the count below zero, or the next load would bring it to 0
    // while the asset is in use.
    EXPECT_EQ(Refs("page"), 0);
    Play(29);
    // Loading within the waiting time gives the same object and ends the wait, so the 40 seconds
    // that follow change nothing.
    EXPECT_EQ(Load("page/page"), page);
    Play(40);
    EXPECT_EQ(Refs("page"), 1);
    ResMgr::Unload(page);
    Play(29.9);
    EXPECT_EQ(Refs("common"), 0);
    // 29.9 and 0.2 make 30.1 seconds since the last unload, so the wait lies between 29.9 and
    // 30.1. The dependencies go along with the page.
    Play(0.2);
    for (const char* bundle : {"page", "atlas", "common"}) EXPECT_EQ(Refs(bundle), -1) << bundle;
}

TEST_F(ABManagerTest, AScriptMayOpenAllBundlesForGood) {
    Script lua;
    EXPECT_TRUE(lua.Run("assert(not ABManager.IsBundleCacheOK()); ABManager.CacheBundleList()", "test"));
    // Neither the call for unused bundles nor a minute of waiting may close what the script
    // opened, although nobody holds it.
    ABManager::UnloadUnStay();
    Play(60);
    EXPECT_TRUE(lua.Run("assert(ABManager.IsBundleCacheOK())", "test"));
    for (const char* bundle : {"page", "atlas", "common"}) EXPECT_EQ(Refs(bundle), 0) << bundle;
}

TEST_F(ABManagerTest, GoesAtOnceWhenNobodyElseHoldsIt) {
    std::shared_ptr<Bytes> page = Load("page/page"), icons = Load("atlas/icons");
    // With true there is no waiting time. The atlas stays because icons still holds it, and common
    // stays because the atlas does.
    ResMgr::Unload(page, true);
    EXPECT_EQ(Refs("page"), -1);
    EXPECT_EQ(Refs("atlas"), 1);
    EXPECT_EQ(Refs("common"), 1);
    ResMgr::Unload(icons, true);
    EXPECT_EQ(Refs("atlas"), -1);
    EXPECT_EQ(Refs("common"), -1);
    EXPECT_EQ(page->text, "page");  // who still has it may go on using it
}

// Opened for another's sake first, a bundle holds its own dependencies as soon as it is used itself.
TEST_F(ABManagerTest, DependenciesCountTheSameWhateverTheOrder) {
    std::shared_ptr<Bytes> page = Load("page/page"), icons = Load("atlas/icons");
    // One holder is the page and the other is the atlas, which was first opened for the page and
    // now has a user of its own.
    EXPECT_EQ(Refs("common"), 2);
    ResMgr::Unload(page, true);
    EXPECT_EQ(Refs("common"), 1);
    Play(60);
    EXPECT_EQ(Refs("common"), 1);
    ResMgr::Unload(icons, true);
    EXPECT_EQ(Refs("common"), -1);
}

TEST_F(ABManagerTest, AMapChangeLeavesOnlyResidentBundles) {
    std::shared_ptr<Bytes> icons = ResMgr::LoadAsset<Bytes>("atlas", "icons", true);
    std::shared_ptr<Bytes> page = Load("page/page");
    // Three rounds show that the counts of resident bundles neither creep up nor wear down with
    // each change. The load at the end gives the next round a page to close.
    for (int change = 0; change < 3; ++change) {
        ResMgr::UnloadAll();
        EXPECT_EQ(Refs("page"), -1);
        EXPECT_EQ(Refs("atlas"), 1);
        EXPECT_EQ(Refs("common"), 1);
        Load("page/page");
    }
    ResMgr::Unload(page);  // of an earlier map: it may be the same picture as today's, or gone
    EXPECT_GE(Refs("page"), 0);
    ResMgr::UnloadAll(true);
    EXPECT_EQ(Refs("atlas"), -1);
}

TEST_F(ABManagerTest, AResidentBundleThatOnlyOthersHeldOutlivesAMapChange) {
    // This opens the bundle as resident without counting a user, so it ends at 0 and not at -1.
    ABManager::LoadAbInfo("common", true);
    Load("page/page");
    ResMgr::UnloadAll();
    Play(60);
    EXPECT_EQ(Refs("common"), 0);
}

// A map change closes it, and the resident bundle that needs it counts on it until both go.
TEST_F(ABManagerTest, ABundleThatIsGoneIsNotUnloadedWhenItsTimeIsUp) {
    Load("common/frame");
    std::shared_ptr<Bytes> icons = ResMgr::LoadAsset<Bytes>("atlas", "icons", true);
    ResMgr::UnloadAll();
    // Unloads icons twice with a load in between, so the waiting time begins twice for the same
    // bundle before everything is closed.
    for (int i = 0; i < 2; ++i) {
        ResMgr::Unload(icons);
        if (i == 0) icons = ResMgr::LoadAsset<Bytes>("atlas", "icons", true);
    }
    ResMgr::UnloadAll(true);
    ABManager::LoadAbInfo("page", false);  // one of the three lies where the other one lay
    // Longer than the wait of 30 seconds. If a wait begun for a closed bundle still counted, it
    // would close one of the newly opened ones and give -1.
    Play(31);
    for (const char* bundle : {"page", "atlas", "common"}) EXPECT_EQ(Refs(bundle), 0) << bundle;
}

TEST_F(ABManagerTest, MissingThingsCountNothing) {
    EXPECT_FALSE(Load("page/none"));
    EXPECT_TRUE(TookError("no asset none"));
    EXPECT_FALSE(Load("nowhere/page"));
    EXPECT_TRUE(TookError("nowhere does not open"));
    EXPECT_FALSE(Load("nowhere/page"));
    EXPECT_FALSE(TookError("nowhere"));  // not tried again before the map changes
    // The asset exists but is not a Prefab. The bundle was opened for these attempts, yet none of
    // them leaves a count behind.
    EXPECT_FALSE(ResMgr::LoadAsset<Prefab>("page/page"));
    EXPECT_FALSE(ResMgr::LoadAsset<Bytes>(0u));
    EXPECT_EQ(Refs("page"), 0);
}

TEST_F(ABManagerTest, SlowLoadsOfOneAssetShareARequest) {
    std::vector<std::string> got;
    auto take = [&](const std::shared_ptr<Bytes>& bytes) { got.push_back(bytes ? bytes->text : "nothing"); };
    ResMgr::LoadAssetAsyn<Bytes>("page", "page", false, take);
    ResMgr::LoadAssetAsyn<Bytes>("page", "page", false, take);
    ResMgr::LoadAssetAsyn<Bytes>("page", "none", false, take);
    EXPECT_TRUE(got.empty());
    // Sleeping gives the loading real time and Play lets the manager hand over results. The limit
    // of 1000 rounds keeps a lost answer from hanging the test.
    for (int i = 0; i < 1000 && got.size() < 3; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Play(0.1);
    }
    // The order in which the requests finish is not promised, so only the set of answers is
    // compared.
    std::sort(got.begin(), got.end());
    EXPECT_EQ(got, (std::vector<std::string>{"nothing", "page", "page"}));
    EXPECT_EQ(Refs("page"), 2);
    // The asset is loaded by now, so the callback runs before this call returns, and it counts as
    // a third user.
    ResMgr::LoadAssetAsyn<Bytes>("page", "page", false, take);
    EXPECT_EQ(got.size(), 4u);
    EXPECT_EQ(Refs("page"), 3);
}
