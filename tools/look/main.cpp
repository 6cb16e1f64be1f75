// Pictures of models, effects and scenes without starting the game:
//     build/tools/look OUT.png [--size 720x1280] [--clip run] [--time 0.3] [--turn 30] [--distance 6]
//     models/monsters/goblin … build/tools/look OUT.png --scene meadow --at 3,-2 --distance 14 --pitch 35
#include <cstdio>
#include <filesystem>

#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ModelView.h"
#include "engine/scene/Scene.h"
#include "engine/world/Nav.h"

struct Wishes {
    std::string out, clip = "idle", scene, held;
    int width = 720, height = 1280;
    float facing = -1, time = 0.3f, turn = 205, distance = 4, height3d = 0.8f, pitch = 14, gap = 1.5f;
    Vec3 at{0};
    std::vector<std::string> assets;
};

static Wishes Read(int count, char** words) {
    Wishes wishes;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (!StartsWith(word, "--")) {
            if (wishes.out.empty())
                wishes.out = word;
            else
                wishes.assets.push_back(word);
            continue;
        }
        const std::string value = i + 1 < count ? words[++i] : "";
        const float number = float(ParseNumber(value).value_or(0));
        if (word == "--size") std::sscanf(value.c_str(), "%dx%d", &wishes.width, &wishes.height);
        if (word == "--clip") wishes.clip = value;
        if (word == "--scene") wishes.scene = value;
        if (word == "--held") wishes.held = value;
        if (word == "--at") std::sscanf(value.c_str(), "%f,%f", &wishes.at.x, &wishes.at.z);
        if (word == "--time") wishes.time = number;
        if (word == "--facing") wishes.facing = number;
        if (word == "--turn") wishes.turn = number;
        if (word == "--pitch") wishes.pitch = number;
        if (word == "--distance") wishes.distance = number;
        if (word == "--height") wishes.height3d = number;
        if (word == "--gap") wishes.gap = number;
    }
    return wishes;
}

int main(int count, char** words) {
    const Wishes wishes = Read(count, words);
    if (wishes.out.empty()) {
        std::puts("look OUT.png [--size WxH] [--clip NAME] [--time S] [--turn DEG] [--distance D] ASSET ...");
        return 2;
    }
    if (!Window::Open(Window::Mode::Offscreen, wishes.width, wishes.height)) return 1;
    Assets::SetFolder(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() /
                      "content/gameassetbundle");

    if (wishes.scene.empty()) {
        Node* sun = Node::Create("sun");
        sun->SetEuler({48, wishes.turn + 40, 0});
        sun->Add<Sun>();
        Scenes::GetSurroundings().ambient = {0.62f, 0.66f, 0.78f, 1};
    } else {
        Scenes::Load(wishes.scene);
        FrameLoop::Run(1 / 60.0);
    }
    const float middle = (float(wishes.assets.size()) - 1) / 2;
    for (std::size_t i = 0; i < wishes.assets.size(); ++i) {
        const std::shared_ptr<Prefab> prefab = Assets::Load<Prefab>(wishes.assets[i]);
        if (!prefab) return 1;
        Node* node = prefab->Make();
        const Vec3 wanted = wishes.at + Vec3((float(i) - middle) * wishes.gap, 0, 0);
        node->SetPosition(Nav::FindNearest(wanted, 20).value_or(wanted));
        if (wishes.facing >= 0) node->SetEuler({0, wishes.facing, 0});
        if (Animator* animator = node->GetBelow<Animator>()) animator->Play(wishes.clip, 0);
        Node* hand = node->FindDeep("weapon");
        if (hand && !wishes.held.empty())
            if (const std::shared_ptr<Prefab> held = Assets::Load<Prefab>(wishes.held)) held->Make(hand);
    }
    Node* eye = Node::Create("eye");
    eye->SetEuler({wishes.pitch, wishes.turn, 0});
    const Vec3 focus = Nav::FindNearest(wishes.at, 20).value_or(wishes.at) + Vec3(0, wishes.height3d, 0);
    eye->SetPosition(focus - eye->GetForward() * wishes.distance);
    Camera* camera = eye->Add<Camera>();
    camera->fieldOfView = 32;
    camera->background = Color::FromBytes(126, 158, 110);

    for (float t = 0; t < wishes.time; t += 1 / 60.0f) FrameLoop::Run(1 / 60.0);
    DrawOrder::DrawFrame();
    return RenderTarget::Screen().Read().Save(wishes.out) ? 0 : 1;
}
