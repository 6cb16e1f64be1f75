/*
 * Sends a hero and 40 monsters wandering over the walkable ground while a camera follows the hero.
 * Each frame takes the input, gives resting walkers new goals, runs the engine and then moves the
 * camera, so that it aims at where the hero has got to. Places come from Nav, so the scene has to
 * be loaded before RunWalk starts.
 */
#include "tools/look/Walk.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ModelView.h"
#include "engine/scene/Scene.h"
#include "engine/world/Nav.h"
#include "engine/world/NavAgent.h"

namespace {

// Picks a point in a square 2 * reach wide and moves it to the nearest walkable one. If there is
// none within 40, the answer is around itself.
Vec3 Somewhere(Vec3 around, float reach) {
    const Vec3 wanted = around + Vec3(Random::Range(-reach, reach), 0, Random::Range(-reach, reach));
    return Nav::FindNearest(wanted, 40).value_or(around);
}

struct Roamer {
    NavAgent* agent;
    Animator* animator;
    double rests = 0;  // until this time
};

Roamer Enter(const char* asset, Vec3 place, float speed) {
    const std::shared_ptr<Prefab> prefab = Assets::Load<Prefab>(asset);
    // An asset that does not load becomes a bare node, so the walk goes on without that figure.
    // Roam therefore checks the animator before it plays a clip.
    Node* node = prefab ? prefab->Make() : Node::Create("missing");
    node->SetPosition(place);
    NavAgent* agent = node->GetOrAdd<NavAgent>();
    agent->speed = speed;
    return {agent, node->GetBelow<Animator>()};
}

void Roam(Roamer& roamer, float reach) {
    if (roamer.animator) roamer.animator->Play(roamer.agent->IsMoving() ? "run" : "idle", 0.15f);
    if (roamer.agent->IsMoving() || Clock::Game() < roamer.rests) return;
    // The pause counts from setting off, so after a walk of 4 seconds a pause of at most 3 is
    // already over.
    roamer.rests = Clock::Game() + Random::Range(0.5f, 3.0f);
    roamer.agent->SetDestination(Somewhere(roamer.agent->GetNode().GetPosition(), reach));
}

struct Eye {
    Node* node;
    float turn = 20, pitch = 32, distance = 13;
    bool drags = false;
    Vec2 last{0};

    void Listen() {
        for (const InputEvent& event : Window::TakeEvents()) {
            if (event.kind == InputEvent::Kind::Press) drags = true;
            if (event.kind == InputEvent::Kind::Release) drags = false;
            if (event.kind == InputEvent::Kind::Move && drags) {
                turn += (event.position.x - last.x) * 0.4f;
                pitch = std::clamp(pitch - (event.position.y - last.y) * 0.2f, 8.0f, 80.0f);
            }
            if (event.kind == InputEvent::Kind::Scroll) distance = std::clamp(distance - event.scroll.y, 4.0f, 40.0f);
            // Updated by every event, also when nothing is dragged, so a drag starts from where
            // the button went down and the view does not jump.
            last = event.position;
        }
    }
    void Follow(Vec3 place, float seconds) {
        // The turn must be set first, because GetForward() below depends on it.
        node->SetEuler({pitch, turn, 0});
        const Vec3 wanted = place + Vec3(0, 0.9f, 0) - node->GetForward() * distance;
        // At 60 frames a second this covers a tenth of the remaining way per frame. The cap at 1
        // keeps a slow frame from overshooting.
        node->SetPosition(glm::mix(node->GetPosition(), wanted, std::min(1.0f, seconds * 6)));
    }
};

}  // namespace

void RunWalk(int frames) {
    Random::Seed(5);
    std::vector<Roamer> roamers = {Enter("models/heroes/edwin", Somewhere(Vec3(0), 1), 5)};
    Node* hand = roamers[0].agent->GetNode().FindDeep("weapon");
    const std::shared_ptr<Prefab> sword = Assets::Load<Prefab>("models/weapons/sword");
    if (hand && sword) sword->Make(hand);
    const char* kinds[] = {"mudling",     "tusker",       "lampthief",  "hedgecrone",
                           "slime_elite", "goblin_elite", "boar_elite", "shaman_elite"};
    for (int i = 0; i < 40; ++i) {
        // Every tenth monster is an elite: i = 9, 19, 29 and 39 pick kinds 4 to 7, and the others
        // take turns among the first four.
        const std::string asset = std::string("models/monsters/") + kinds[i % 10 == 9 ? 4 + i / 10 : i % 4];
        roamers.push_back(Enter(asset.c_str(), Somewhere(Vec3(0), 30), Random::Range(1.5f, 3.0f)));
    }

    Eye eye{Node::Create("eye")};
    Camera* camera = eye.node->Add<Camera>();
    camera->fieldOfView = 36;
    camera->watched = roamers[0].agent->GetNode();
    double before = Clock::Real(), told = before;
    for (int frame = 0; frames == 0 ? !Window::WantsToClose() : frame < frames; ++frame) {
        const double now = Clock::Real();
        // A counted run takes steps of equal length, whatever the speed of the machine. Otherwise
        // real time counts, with at most 0.1 seconds for one frame.
        const float seconds = frames ? 1 / 60.0f : float(std::min(now - before, 0.1));
        before = now;
        eye.Listen();
        for (Roamer& roamer : roamers) Roam(roamer, &roamer == &roamers[0] ? 25 : 8);
        FrameLoop::Run(seconds);
        // The first frame passes a whole second, which puts the camera in its place at once
        // instead of letting it glide there.
        eye.Follow(roamers[0].agent->GetNode().GetPosition(), frame ? seconds : 1);
        if (now - told > 2) Log::Info("{0} draw calls", Gpu::CountDraws()), told = now;
    }
}
