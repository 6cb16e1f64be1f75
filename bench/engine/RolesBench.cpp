// What a full map costs the processor besides drawing: roles that roam, their clips, and particles.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ModelView.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Scene.h"
#include "engine/world/Collider.h"
#include "engine/world/Nav.h"
#include "engine/world/NavAgent.h"

// Picks a point in a square of 60 by 60 around the origin and moves it to the nearest walkable
// place. Where none is found the point itself is returned, so callers cannot count on a walkable
// one.
static Vec3 Somewhere() {
    const Vec3 wanted{Random::Range(-30.0f, 30.0f), 0, Random::Range(-30.0f, 30.0f)};
    return Nav::FindNearest(wanted, 40).value_or(wanted);
}

// Everything that happens in a frame up to the first draw call: moves, poses of what is seen, lists for the camera and
// its shadows.
static void RolesFrame(benchmark::State& state) {
    Window::Open(Window::Mode::NoDrawing, 750, 1334);
    // The content is looked for beside the program itself, so the benchmark can be started from
    // any working directory.
    Assets::SetFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "content/gameassetbundle");
    // With a fixed seed each run draws the same sequence of places.
    Random::Seed(3);
    Scenes::Load("meadow");
    // The scene opens in a frame, so one has to run before Somewhere asks for places on the map.
    FrameLoop::Run(1 / 60.0);
    const char* kinds[] = {"mudling", "tusker", "lampthief", "hedgecrone"};
    std::vector<NavAgent*> agents;
    // The kinds take turns: 200 roles are 50 of each.
    for (int i = 0; i < state.range(0); ++i) {
        const auto prefab = Assets::Load<Prefab>(std::string("models/monsters/") + kinds[i % 4]);
        if (!prefab) return state.SkipWithError("the content is not built: cmake --build build --target content");
        Node* node = prefab->Make();
        node->SetPosition(Somewhere());
        // The loop relies on each prefab having an Animator at or below its root and a NavAgent on
        // the root itself.
        node->GetBelow<Animator>()->Play("run");
        agents.push_back(node->Get<NavAgent>());
    }
    std::vector<Particles*> systems;
    for (int i = 0; i < 10; ++i) {
        systems.push_back(Node::Create("sparks")->Add<Particles>());
        systems.back()->rate = 60, systems.back()->maximum = 50;
        systems.back()->GetNode().SetPosition({float(i), 1, 0});
    }
    // High above, so that every role is seen.
    Node* eye = Node::Create("eye");
    eye->SetPosition({0, 70, -20});
    // From a height of 70 this direction meets the ground 21 further on, at z = 1, so the view is
    // centred close to the middle of the square in which roles roam.
    eye->SetForward({0, -1, 0.3f});
    Camera* camera = eye->Add<Camera>();
    camera->fieldOfView = 70;

    DrawList list;
    for (auto _ : state) {
        // A role that has arrived gets a new goal before the frame, so the crowd does not come to
        // rest during a long measurement.
        for (NavAgent* agent : agents)
            if (!agent->IsMoving()) agent->SetDestination(Somewhere());
        FrameLoop::Run(1 / 60.0);
        // Filled after the frame has moved the roles, so the list shows where they are now. It is
        // reused by the next step, and the last one is counted below.
        camera->Fill(list);
        benchmark::DoNotOptimize(list);
    }
    int particles = 0;
    for (const Particles* system : systems) particles += system->GetCount();
    state.counters["particles"] = particles;
    state.counters["calls"] = list.CountBatches();
    // The pointers in agents and systems must not be used from here on.
    FrameLoop::Clear();
    Nav::RemoveAll();
}
BENCHMARK(RolesFrame)->Arg(200)->Unit(benchmark::kMillisecond);

// What roles ask of a map again and again.
enum Question { Nearest, Edge, Path, GroundBelow, WallAhead };
// The argument chooses the question, so each gets a time of its own on the same map and the same
// places.
static void AskMap(benchmark::State& state) {
    Window::Open(Window::Mode::NoDrawing, 750, 1334);
    Assets::SetFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "content/gameassetbundle");
    Random::Seed(3);
    Scenes::Load("meadow");
    FrameLoop::Run(1 / 60.0);
    std::vector<Vec3> places;
    // Chosen beforehand, so that neither the random numbers nor the search inside Somewhere is
    // timed.
    for (int i = 0; i < 256; ++i) places.push_back(Somewhere());
    NavPath path;
    std::size_t i = 0;
    for (auto _ : state) {
        // Each step goes from one place to the next: 0 to 1, then 1 to 2, and at the end 255 back
        // to 0.
        const Vec3 from = places[i++ % 256], to = places[i % 256];
        switch (state.range(0)) {
            case Nearest:
                benchmark::DoNotOptimize(Nav::FindNearest(from + Vec3(0, 0.3f, 0), 20));
                break;
            case Edge:
                benchmark::DoNotOptimize(Nav::FindEdge(from));
                break;
            case Path:
                benchmark::DoNotOptimize(Nav::FindPath(from, to, path));
                break;
            case GroundBelow:
                // The ray starts 3 above the place and is 10 long, so it also finds ground up to 7
                // below it. The mask has each bit set and leaves out no layer.
                benchmark::DoNotOptimize(Rays::Cast(from + Vec3(0, 3, 0), {0, -1, 0}, 10, ~0u));
                break;
            case WallAhead:
                benchmark::DoNotOptimize(Rays::Cast(from + Vec3(0, 1, 0), to - from, glm::distance(from, to), ~0u));
                break;
        }
    }
    FrameLoop::Clear();
    Nav::RemoveAll();
}
// The range runs over the values of Question, so a new question belongs between these two or the
// range must be widened.
BENCHMARK(AskMap)->DenseRange(Nearest, WallAhead)->Unit(benchmark::kMicrosecond);
