/*
 * Runs the program's frames and changes its scenes. RunPassedTime splits the time since its last
 * call into one or more frames, and Run takes each through posted calls, fixed steps, input,
 * hooks, timers, routines, loading and drawing before it frees what ended. Requested scenes wait
 * in a queue whose first entry is worked on once a frame; the old scene stays until the new one is
 * fully made. All() holds the state of scenes and Loop() that of frames. Only the list of posted
 * calls is guarded by a mutex.
 */
#include "engine/scene/Scene.h"

#include <deque>
#include <mutex>

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/scene/TemplateMaker.h"
#include "engine/scene/Updates.h"

namespace {
constexpr int nodesPerFrame = 200;  // of a scene that loads slowly: about a millisecond

class Load : public SceneLoad {
public:
    Load(std::string_view name, bool atOnce) : name(name), atOnce(atOnce) {}
    // A failed load answers 1 as well, since it counts as done.
    float GetProgress() const override { return done ? 1 : maker ? maker->GetProgress() : 0; }
    bool IsDone() const override { return done; }
    bool HasFailed() const override { return failed; }
    void GoOn();

private:
    void Open();
    std::string name;
    bool atOnce, done = false, failed = false;
    // Declared before the maker, which is built from it, and so destroyed after it.
    std::shared_ptr<Template> source;
    std::unique_ptr<TemplateMaker> maker;
};

struct SceneState {
    std::string current;
    Surroundings surroundings, next;  // `next` is read from a scene that is being made
    Scenes::Loader loader;
    std::vector<std::shared_ptr<Load>> loads;
    std::vector<std::string> layers{"Default"};
};
SceneState& All() {
    static SceneState* state = new SceneState;
    return *state;
}

void Load::GoOn() {
    // The source is looked up when the load's turn comes, not when it was requested. Without a
    // loader it fails just as for an unknown name.
    if (!maker) {
        source = All().loader ? All().loader(name) : nullptr;
        done = failed = !source;
        if (failed) return Log::Error("there is no scene {0}", name);
        maker = std::make_unique<TemplateMaker>(*source, nullptr);
    }
    if (maker->MakeSome(atOnce ? INT32_MAX : nodesPerFrame)) Open();
}

void Load::Open() {
    // The old nodes go first, so whatever runs at their end still sees the old name and
    // surroundings. `done` is set last, when the new scene is finished.
    SceneTree::DestroyAll(false);
    All().current = name;
    All().surroundings = std::exchange(All().next, {});
    maker->FinishScene();
    maker = nullptr;
    done = true;
}

void ReadSurroundings(Node&, const Template::Element& element) {
    Surroundings& air = All().next;
    // Answers whether the attribute is there at all, readable or not. For `fog` that alone turns
    // the fog on.
    auto color = [&](const char* name, Color& target) {
        auto text = element.Take(name);
        if (text && !ReadColor(*text, target)) element.Complain(Format("{0}=\"{1}\" is no colour", name, *text));
        return text.has_value();
    };
    auto number = [&](const char* name, float& target) {
        auto text = element.Take(name);
        if (text && !ReadNumbers(*text, &target, 1)) element.Complain(Format("{0}=\"{1}\" is no number", name, *text));
    };
    // Back to the defaults, so that attributes left out do not keep values of an earlier reading.
    air = {};
    color("ambient", air.ambient);
    air.fog = color("fog", air.fogColor);
    number("fogStart", air.fogStart);
    number("fogEnd", air.fogEnd);
    air.sky = element.Take("sky").value_or("");
}
// Registers the builder as a side effect of initializing this constant before it is used.
[[maybe_unused]] const bool sceneKnown = Template::AddBuilder("Scene", ReadSurroundings);
}  // namespace

// Only queues the scene: it is made in one go when GoOnLoading reaches it, after any loads
// requested earlier.
void Scenes::Load(std::string_view name) { All().loads.push_back(std::make_shared<::Load>(name, true)); }
std::shared_ptr<SceneLoad> Scenes::LoadSlowly(std::string_view name) {
    All().loads.push_back(std::make_shared<::Load>(name, false));
    return All().loads.back();
}
const std::string& Scenes::GetCurrent() { return All().current; }
Surroundings& Scenes::GetSurroundings() { return All().surroundings; }
Scenes::Loader Scenes::SetLoader(Loader loader) { return std::exchange(All().loader, std::move(loader)); }

void Scenes::Keep(Node& node) {
    node.SetParent(nullptr);
    SceneTree::Keep(node);
}

std::vector<Node*> Scenes::GetRoots() { return SceneTree::Roots(); }

Node* Scenes::Find(std::string_view path) {
    std::size_t slash = path.find('/');
    for (Node* root : SceneTree::Roots()) {
        // Several roots may share a name. If the rest of the path is not below the first of them,
        // the next one is tried.
        if (root->GetName() != path.substr(0, slash)) continue;
        if (slash == path.npos) return root;
        if (Node* found = root->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Node* Scenes::FindByTag(std::string_view tag) {
    for (Node* root : SceneTree::Roots())
        if (Node* found = SceneTree::FindByTag(*root, tag)) return found;
    return nullptr;
}

// An unknown name becomes a new layer, so numbers depend on the order in which names are first
// asked for and should not be stored. The limit of 32 is that of the bits in a mask.
int Scenes::GetLayer(std::string_view name) {
    std::vector<std::string>& layers = All().layers;
    auto found = std::find(layers.begin(), layers.end(), name);
    if (found != layers.end()) return int(found - layers.begin());
    if (layers.size() == 32) {
        Log::Error("no room for the layer {0}", name);
        return 0;
    }
    layers.emplace_back(name);
    return int(layers.size()) - 1;
}

std::uint32_t Scenes::GetLayerMask(std::initializer_list<std::string_view> names) {
    std::uint32_t mask = 0;
    // If the names have the layers 1 and 2, the mask is 2 | 4 = 6.
    for (std::string_view name : names) mask |= 1u << GetLayer(name);
    return mask;
}

// ---- The frame

namespace {
struct LoopState {
    std::deque<std::function<void()>> work[5];  // one may add another while it runs
    std::vector<std::function<void()>> atQuit;
    std::mutex postMutex;
    std::vector<std::function<void()>> posted;
    double behind = 0;  // real time that fixed steps have not covered yet
    double lastFrame = -1;
    bool quitting = false;
    bool anotherFollows = false, hasOpenedScene = false;  // of this frame
};
LoopState& Loop() {
    static LoopState* state = new LoopState;
    return *state;
}

void RunWork(FrameLoop::Stage stage) {
    std::deque<std::function<void()>>& work = Loop().work[int(stage)];
    // The size is read anew each time, so work added to this stage by its own work still runs in
    // this pass. Appending to a deque leaves the running function where it is.
    for (std::size_t i = 0; i < work.size(); ++i) Guard("frame work", work[i]);
}

void RunPosted() {
    std::vector<std::function<void()>> posted;
    {
        std::lock_guard lock(Loop().postMutex);
        // The calls run after the lock is released: one that posts again would otherwise wait for
        // a mutex its own thread holds. Its new call runs in the next frame.
        posted.swap(Loop().posted);
    }
    for (auto& call : posted) Guard("posted call", call);
}

void RunFixedSteps(double delta) {
    constexpr int mostSteps = 5;
    double& behind = Loop().behind;
    // The limit of 5.5 steps lets at most five run and drops the time beyond, so slow steps cannot
    // pile up ever more work. With nothing left over, a delta of 2.3 steps runs two and keeps 0.3.
    behind = std::min(behind + delta, (mostSteps + 0.5) * Clock::fixedStep);
    for (; behind >= Clock::fixedStep - Clock::tolerance; behind -= Clock::fixedStep) {
        Clock::BeginFixedStep();
        Routines::BeginFixedStep();
        Hooks::Run(Hooks::FixedStep);
        RunWork(FrameLoop::Stage::FixedStep);
        Routines::Run(Wait::Phase::FixedStep);
        Clock::EndFixedStep();
    }
}

void GoOnLoading() {
    std::vector<std::shared_ptr<Load>>& loads = All().loads;
    Loop().hasOpenedScene = false;
    if (loads.empty()) return;
    // Held by its own pointer, because code run by the load may request others and move the
    // queue's memory.
    std::shared_ptr<Load> first = loads.front();
    Guard("scene", [&] { first->GoOn(); });
    if (first->IsDone()) Loop().hasOpenedScene = std::erase(loads, first) > 0;
}
}  // namespace

void FrameLoop::AddWork(Stage stage, std::function<void()> work) { Loop().work[int(stage)].push_back(std::move(work)); }

void FrameLoop::Post(std::function<void()> call) {
    std::lock_guard lock(Loop().postMutex);
    Loop().posted.push_back(std::move(call));
}

void FrameLoop::Run(double unscaledDelta) {
    Clock::BeginFrame(unscaledDelta);
    RunPosted();
    RunFixedSteps(unscaledDelta);
    RunWork(Stage::Input);
    Hooks::Run(Hooks::Frame);
    RunWork(Stage::AfterFrame);
    Timers::RunDue();
    Routines::Run(Wait::Phase::Frame);
    Hooks::Run(Hooks::LateFrame);
    GoOnLoading();
    RunWork(Stage::Draw);
    Routines::Run(Wait::Phase::EndOfFrame);
    RunWork(Stage::End);
    // Quit only sets a flag; the frame is completed first. The list is emptied before its calls
    // run, so each runs once.
    if (Loop().quitting)
        for (auto& work : std::exchange(Loop().atQuit, {})) Guard("quitting", work);
    Routines::FreeEnded();
    SceneTree::FreeDead();
}

void FrameLoop::RunPassedTime() {
    constexpr double longest = 1.0 / 3;
    constexpr int mostFrames = 6;  // more would only hold up the picture where the frames themselves are slow
    const double now = Clock::Real(), last = std::exchange(Loop().lastFrame, now);
    // The first call has no earlier time to compare with and runs one frame of length zero.
    const double passed = last < 0 ? 0 : std::clamp(now - last, 0.0, longest);
    // If 2.4 fixed steps have passed, two frames of 1.2 steps each run. Even less than half a step
    // gives one frame.
    const int frames = std::clamp(int(std::lround(passed / Clock::fixedStep)), 1, mostFrames);
    for (int left = frames; left > 0 && !IsQuitting(); --left) {
        Loop().anotherFollows = left > 1;
        Run(passed / frames);
    }
    Loop().anotherFollows = false;
}

// Of several frames in a row only the last is worth showing. A scene opened in this frame came
// after the Frame and LateFrame hooks, so its nodes have not been through them yet.
bool FrameLoop::IsWorthDrawing() { return !Loop().anotherFollows && !Loop().hasOpenedScene; }

void FrameLoop::Quit() { Loop().quitting = true; }
bool FrameLoop::IsQuitting() { return Loop().quitting; }
void FrameLoop::OnQuit(std::function<void()> work) { Loop().atQuit.push_back(std::move(work)); }

void FrameLoop::Clear() {
    All().loads.clear();
    // Hooks of the end may make new nodes.
    for (int round = 0; round < 10 && !SceneTree::Roots().empty(); ++round) SceneTree::DestroyAll(true);
    Timers::Clear();
    Routines::FreeEnded();
    SceneTree::FreeDead();
    {
        std::lock_guard lock(Loop().postMutex);
        Loop().posted.clear();
    }
    Loop().atQuit.clear();
    Loop().quitting = false;
    Loop().behind = 0;
    // Marks that no frame has run, so the time until the next one is not counted as passed.
    Loop().lastFrame = -1;
    All().current.clear();
    All().surroundings = {};
}
