/*
 * Changes the map behind the loading page and behind a fade, and checks the order of the steps and
 * the state they leave. Change hands the page three callbacks, to clean, load and finish; they
 * write to the log of a fake map, whose progress the fake core reports. One complete change leaves
 * exactly the four entries of whole.
 */
#include "game/core/resources/LoadingSys.h"
#include "game/core/resources/MaskTransfer.h"
#include "tests/game/SystemTest.h"

namespace {
// Loads a map for half a second.
struct FakeMap : Component {
    Routine Load() {
        log.push_back("load");
        // Ten steps of 0.05 seconds. Stopping at 0.99 keeps a rounding error in the sum from
        // adding an eleventh.
        for (progress = 0; progress < 0.99f; progress += 0.1f) co_await Seconds(0.05);
        log.push_back("loaded");
    }
    float progress = 0;
    std::vector<std::string> log;
};
struct Battle : GameSys<Battle> {};

struct TransitionSysTest : SystemTest {
    TransitionSysTest()
        : SystemTest({Row<LoadingSys>(SystemEnum::Loading), Row<MaskTransfer>(SystemEnum::MaskTransfer),
                      Row<Battle>(SystemEnum::Battle)}) {
        Node* node = Node::Create("map");
        // The change goes through the scene "_empty", and the map with its log has to outlive
        // that.
        Scenes::Keep(*node);
        map = node->Add<FakeMap>();
        FakeCore().progress = [this] { return map->progress; };
    }
    ~TransitionSysTest() override {}
    template <class Page>
    auto Change() {
        return Page::OnShow3([this] { map->log.push_back("clean"); }, [this] { return map->Load(); },
                             [this] { map->log.push_back("finish"); });
    }
    Ref<FakeMap> map;
    const std::vector<std::string> whole{"clean", "load", "loaded", "finish"};
};
}  // namespace

TEST_F(TransitionSysTest, LoadingEndsInTheBattle) {
    Change<LoadingSys>();
    LookAt<UILoadingView>();
    EXPECT_FALSE(Pointers::IsEnabled());
    RunSeconds(0.5);
    EXPECT_EQ(Scenes::GetCurrent(), "_empty");
    const float shown = Get<Image>("img_loadingBar").GetFill();
    EXPECT_GT(shown, 0.1f);
    // The bar trails the progress of the map and has not caught up yet.
    EXPECT_LT(shown, map->progress);
    RunSeconds(0.5);
    EXPECT_EQ(map->log, whole);
    EXPECT_EQ(CGameRoot::GetState(), SystemEnum::Battle);
    EXPECT_FALSE(Exists<UILoadingView>());
    EXPECT_TRUE(Pointers::IsEnabled());
}

TEST_F(TransitionSysTest, LoadsWhatIsAskedForMeanwhile) {
    Change<LoadingSys>();
    RunSeconds(0.3);
    // This request comes in the middle of the first and waits for it: the log shows one whole
    // change after the other.
    Change<LoadingSys>();
    RunSeconds(2);
    std::vector<std::string> twice = whole;
    twice.insert(twice.end(), whole.begin(), whole.end());
    EXPECT_EQ(map->log, twice);
    EXPECT_EQ(CGameRoot::GetState(), SystemEnum::Battle);
}

TEST_F(TransitionSysTest, FadeHidesTheChangeAndTakesOneAtATime) {
    EXPECT_TRUE(Change<MaskTransfer>());
    EXPECT_FALSE(Change<MaskTransfer>());
    LookAt<UIMaskTransferView>();
    RunSeconds(0.2);
    EXPECT_TRUE(map->log.empty());  // not before it is dark
    EXPECT_FALSE(Pointers::IsEnabled());
    RunSeconds(0.2);
    EXPECT_EQ(Get<Image>("img_bg").GetAlpha(), 1);
    EXPECT_EQ(map->log.back(), "load");
    RunSeconds(0.9);
    EXPECT_EQ(map->log, whole);
    EXPECT_FALSE(Exists<UIMaskTransferView>());
    EXPECT_TRUE(Pointers::IsEnabled());
    EXPECT_TRUE(Change<MaskTransfer>());
}

TEST_F(TransitionSysTest, AFadeThatWasClosedLeavesTheNextAlone) {
    Change<MaskTransfer>();
    RunSeconds(0.15);
    // Closed before it was dark. If the first fade ran on, it would be 0.3 seconds old at the
    // check below, or would add a second set of entries by the end.
    CGameRoot::CloseIndependentState(SystemEnum::MaskTransfer);
    Change<MaskTransfer>();
    RunSeconds(0.15);
    EXPECT_TRUE(map->log.empty());
    RunSeconds(1.2);
    EXPECT_EQ(map->log, whole);
}
