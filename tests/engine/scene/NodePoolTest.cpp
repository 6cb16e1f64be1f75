/*
 * Checks that a pooled node comes back without traces of its last taker, that the pool bears calls
 * from inside its own work, and that long play does not grow the heap. The pool's factory makes
 * hidden sparks below the shelf, so TakeShown takes a lease and shows its node. Spark gives the
 * tests a routine to count and a hook that runs on hiding.
 */
#include "engine/scene/NodePool.h"

#include <malloc.h>

#include "engine/scene/Template.h"
#include "tests/engine/Harness.h"

namespace {
class Spark : public Component {
public:
    std::function<void()> whenHidden;
    int flashes = 0;
    void Disabled() override {
        // The hook is emptied before it runs, so a second hiding from inside it does not call it
        // again.
        if (whenHidden) std::exchange(whenHidden, nullptr)();
    }
    Routine Flash() {
        for (;; ++flashes) co_await NextFrame();
    }
};

class NodePoolTest : public EngineTest {
protected:
    Node* shelf = Node::Create("shelf");
    NodePool<> pool{*shelf, [this] {
                        Node* node = Node::Create("spark", shelf);
                        node->Show(false);
                        node->Add<Spark>();
                        return node;
                    }};
    Lease* TakeShown() {
        Lease* lease = pool.Take();
        lease->GetNode()->Show(true);
        return lease;
    }
};
}  // namespace

TEST_F(NodePoolTest, HandlesOfAReturnedNodeAreEmpty) {
    Ref<Lease> first = TakeShown();
    Ref<Node> node = first->GetNode();
    Spark* spark = node->Get<Spark>();
    spark->Flash();
    spark->After(1, [&] { ADD_FAILURE() << "a timed call outlived its taker"; });
    RunFrame();
    EXPECT_TRUE(pool.Return(*first));
    EXPECT_FALSE(first);
    Ref<Lease> second = TakeShown();
    EXPECT_EQ(second->GetNode(), node);
    EXPECT_FALSE(first);
    RunSeconds(2);
    // The one frame before the return counted once. Two seconds under the next taker add nothing,
    // so the old routine has ended and did not wake with the node.
    EXPECT_EQ(spark->flashes, 1);
    EXPECT_EQ(pool.GetCount(), 1);
}

TEST_F(NodePoolTest, ReturnsFromInsideItsOwnHooks) {
    Ref<Lease> lease = TakeShown();
    // Return empties the Ref, so the later calls need the bare pointer.
    Lease* raw = lease.Get();
    Ref<Lease> other;
    lease->GetNode()->Get<Spark>()->whenHidden = [&] {
        // The lease is already on its way back, so a second return is refused; taking another in
        // the meantime must still work.
        EXPECT_FALSE(pool.Return(*raw));
        other = TakeShown();
    };
    pool.Return(*raw);
    EXPECT_TRUE(other->GetNode()->IsActive());
    EXPECT_EQ(pool.GetUsedCount(), 1);
    EXPECT_EQ(pool.GetFreeCount(), 1);
    other->GetNode()->Destroy();
    pool.Return(*other);
    RunFrame();
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(TakeShown()->GetNode()->IsActive());
    pool.Clear();
    EXPECT_EQ(shelf->GetChildCount(), 0);
}

// An hour in which trees come and go, are copied, pooled and hidden, with routines and timed calls.
TEST_F(NodePoolTest, AnHourOfPlayLeavesMemoryWhereItWas) {
    auto page = Template::Read("<Node><Node name=\"A\"><Node name=\"B\"/></Node><Node name=\"C\"/></Node>", "page.xml");
    auto play = [&](double seconds) {
        for (double end = now + seconds; now < end;) {
            Node* tree = page->Make();
            Spark* spark = tree->Find("A/B")->Add<Spark>();
            spark->Flash();
            spark->After(3600, [] {});
            Lease* lease = TakeShown();
            RunFrame(0.1);
            tree->Copy()->Get<Spark>();
            tree->Find("A")->SetParent(nullptr);
            pool.Return(*lease);
            for (Node* root : Scenes::GetRoots())
                if (root != shelf) root->Destroy();
            RunFrame(0.1);
        }
    };
    play(60);
    // Measured after a minute, when buffers have reached their size. The hour makes about 3600 /
    // 0.2 = 18000 rounds, so even one byte lost in each would pass the 4096 allowed.
    std::size_t before = mallinfo2().uordblks;
    play(3600);
    EXPECT_LT(mallinfo2().uordblks, before + 4096);
}
