/*
 * Times the work of the scene tree: running frames, testing references, lending from a pool, and
 * making, copying, showing and searching a page of nodes. Two small components give the nodes
 * something to carry: one moves its node in each frame, the other holds two fields that a template
 * can fill. The benchmarks share one frame loop, so each clears it at the end and leaves no nodes
 * to slow down the next.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Describe.h"
#include "engine/scene/NodePool.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

namespace {
class Mover : public Component {
public:
    // The place is a new one in each frame, so matrices of this node and those below it cannot be
    // kept from the frame before.
    void Frame() override { GetNode().SetLocalPosition({float(++steps), 0, 0}); }
    int steps = 0;
};
class Quiet : public Component {
public:
    static void Describe(Class<Quiet>& c) {
        // These names are the attributes that PageOf250 writes, so both have to change together.
        c.base<Component>().field("Text", &Quiet::text).field("Size", &Quiet::size);
    }
    std::string text;
    Vec2 size{0};
};
DESCRIBED(Quiet);

// A tenth of the nodes moves, each with nine others below it, whose places are read as drawing would.
void FrameLogic(benchmark::State& state) {
    FrameLoop::Clear();
    std::vector<Node*> parts;
    // An argument of 10000 gives 1000 roles and 9000 parts.
    for (int i = 0; i < int(state.range(0)) / 10; ++i) {
        Node* node = Node::Create("role");
        node->Add<Mover>();
        for (int j = 0; j < 9; ++j) parts.push_back(&Node::Create("part", node)->Add<Quiet>()->GetNode());
    }
    for (auto _ : state) {
        FrameLoop::Run(1.0 / 60);
        for (Node* part : parts) benchmark::DoNotOptimize(part->GetMatrix());
    }
    FrameLoop::Clear();
}
BENCHMARK(FrameLogic)->Arg(10000)->Unit(benchmark::kMicrosecond);

void RefTest(benchmark::State& state) {
    std::vector<Ref<Node>> refs;
    for (int i = 0; i < 1000; ++i) refs.push_back(Node::Create("node"));
    // Destroys 334 of the 1000 nodes while their references stay in the list, so the loop tests
    // references to destroyed nodes as well as to living ones.
    for (std::size_t i = 0; i < refs.size(); i += 3) refs[i]->Destroy();
    std::size_t i = 0;
    int alive = 0;
    for (auto _ : state) {
        alive += bool(refs[i]);
        if (++i == refs.size()) i = 0;
    }
    benchmark::DoNotOptimize(alive);
    FrameLoop::Clear();
}
BENCHMARK(RefTest);

void PooledTake(benchmark::State& state) {
    Node* shelf = Node::Create("shelf");
    Node* prototype = Node::Create("effect", shelf);
    prototype->Show(false);
    for (int i = 0; i < 3; ++i) Node::Create("part", prototype)->Add<Quiet>();
    prototype->Add<Mover>();
    // The function refers to the local variables prototype and shelf, which therefore have to
    // outlive the pool.
    NodePool<> pool(*shelf, [&] { return prototype->Copy(shelf); });
    Node* map = Node::Create("map");
    // Made ahead of the timing. A step returns what it took, so one lease at a time is out and the
    // pool need not grow.
    pool.Fill(100);
    for (auto _ : state) {
        Lease* lease = pool.Take();
        // Moved while still hidden and shown only at its new place.
        lease->GetNode()->SetParent(map, false);
        lease->GetNode()->Show(true);
        pool.Return(*lease);
    }
    // The pool lets go of its nodes before the frame loop clears them.
    pool.Clear();
    FrameLoop::Clear();
}
BENCHMARK(PooledTake);

// One root, 25 rows and 225 cells make 251 nodes.
std::string PageOf250() {
    std::string xml = "<Node>";
    for (int i = 0; i < 25; ++i) {
        xml += "<Node name=\"Row\">";
        for (int j = 0; j < 9; ++j)
            xml += "<Node name=\"Cell\" at=\"3 4\"><Quiet Text=\"#10676\" Size=\"120 40\"/></Node>";
        xml += "</Node>";
    }
    return xml + "</Node>";
}

void TemplateMake(benchmark::State& state) {
    auto page = Template::Read(PageOf250(), "page.xml");
    for (auto _ : state) {
        // Removal is part of the time here, as it is in TreeCopy, so making from a template and
        // copying can be compared.
        page->Make()->Destroy();
        FrameLoop::Run(0);
    }
    FrameLoop::Clear();
}
BENCHMARK(TemplateMake)->Unit(benchmark::kMicrosecond);

void TreeCopy(benchmark::State& state) {
    Node* page = Template::Read(PageOf250(), "page.xml")->Make();
    for (auto _ : state) {
        page->Copy()->Destroy();
        FrameLoop::Run(0);
    }
    FrameLoop::Clear();
}
BENCHMARK(TreeCopy)->Unit(benchmark::kMicrosecond);

void TreeShow(benchmark::State& state) {
    Node* page = Template::Read(PageOf250(), "page.xml")->Make();
    for (auto _ : state) {
        page->Show(false);
        page->Show(true);
    }
    FrameLoop::Clear();
}
BENCHMARK(TreeShow)->Unit(benchmark::kMicrosecond);

void FindWidgets(benchmark::State& state) {
    Node* page = Template::Read(PageOf250(), "page.xml")->Make();
    // Each search finds the 225 cells that carry a Quiet.
    for (auto _ : state) benchmark::DoNotOptimize(page->GetAllBelow<Quiet>());
    FrameLoop::Clear();
}
BENCHMARK(FindWidgets)->Unit(benchmark::kMicrosecond);
}  // namespace
